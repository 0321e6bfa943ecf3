/*
 * Checks that one `Canal` hands over its messages once and in order, through a replaced hanging
 * response and a repeated POST.
 */
import { PassThrough } from 'node:stream';
import { setImmediate } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { Canal } from './canal.ts';
import type { Respuesta } from './comun.ts';

const respuesta = () => Object.assign(new PassThrough(), { writeHead: () => {} }) as unknown as Respuesta;

test('cada mensaje de la página se atiende una vez, aunque repita sus peticiones', async () => {
  const canal = new Canal(() => {});
  const recibidos: unknown[] = [];
  canal.atender({ recibir: (mensaje) => recibidos.push(mensaje) });
  const pedido = (ofs: number, ...datos: unknown[]) =>
    new URLSearchParams([
      ['ofs', String(ofs)],
      ['count', String(datos.length)],
      ...datos.map((dato, i): [string, string] => [`req${i}___data__`, JSON.stringify(dato)]),
    ]);
  // Nothing is hanging yet, so this waits inside the channel.
  canal.recibir(pedido(0, 'saludo'));
  // Cuando la página cree que algo retiene la primera respuesta, la suelta y pide otra enseguida.
  canal.colgar(respuesta(), 0, false);
  canal.colgar(respuesta(), 0, true);
  // The first `colgar` scheduled the waiting message with `setImmediate`; this one runs after it.
  await setImmediate();
  canal.recibir(pedido(1, 'uno', 'dos'));
  // From offset 1, three messages are numbers 1 to 3; 1 and 2 were already seen, so only `tres`
  // passes.
  canal.recibir(pedido(1, 'uno', 'dos', 'tres'));
  expect(recibidos).toEqual(['saludo', 'uno', 'dos', 'tres']);
  canal.terminar();
});
