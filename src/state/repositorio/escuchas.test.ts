/*
 * Checks how answers from the cloud turn into published changes. `escuchar` joins a real oido to a
 * real `Escuchas` over two empty collections; each test hands partes to `llegar`, then looks at
 * what was published or which documents remain. Timers are fake, so a publication only comes out
 * when `llegar` advances the clock. Ventas is opened before productos, so parte 1 answers ventas
 * and parte 2 answers productos.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import type { Aviso, Parte, Pedido } from '../oyente/mensajes.ts';
import { crearOido } from '../oyente/oido.ts';
import { Documentos } from './documentos.ts';
import { Escuchas } from './escuchas.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const parte = (id: number, ...ids: string[]): Parte => ({
  id,
  documentos: ids.map((id) => ({ id, valor: { id }, orden: 0, hora: 1, lote: undefined, seFue: false })),
  deLaNube: true,
  esLaUltima: true,
});

function escuchar() {
  const pedidos: Pedido[] = [];
  const { oido, recibir, preguntarDeNuevo } = crearOido((pedido) => pedidos.push(pedido));
  const colecciones = {
    ventas: new Documentos('ventas', []),
    productos: new Documentos('productos', []),
  } as Record<Coleccion, Documentos>;
  // One entry per publication: two collections shown together leave a single joined text, not two.
  const publicado: string[] = [];
  const escuchas = new Escuchas({
    oido,
    documentosDe: (campo) => colecciones[campo],
    seConoce: () => true,
    copia: () => 'la de siempre',
    seConforma: () => false,
    reconocer() {},
    alLlegar: (tocados) => publicado.push([...tocados.keys()].join(' y ')),
    alFallar() {},
  });
  for (const campo of ['ventas', 'productos'] as const) escuchas.abrir(campo, { ruta: campo }, () => {});
  const llegar = async (partes: Parte[], sigue = false) => {
    recibir((): Aviso => ({ tipo: 'llego', partes, sigue }));
    await vi.advanceTimersByTimeAsync(20);
  };
  return { colecciones, escuchas, llegar, pedidos, preguntarDeNuevo, publicado };
}

test('una venta de muchos productos no se ve hasta que llega también lo que bajó del estante', async () => {
  const { escuchas, llegar, publicado } = escuchar();
  await llegar([parte(1, 'v1')], true);
  expect(publicado).toEqual([]);
  expect(escuchas.hayPorVer()).toBe(true);
  await llegar([parte(2, 'agua')]);
  expect(publicado).toEqual(['ventas y productos']);
  expect(escuchas.hayPorVer()).toBe(false);
});

test('lo que una colección no puede recibir no detiene a las demás', async () => {
  const reportar = vi.fn();
  vi.stubGlobal('reportError', reportar);
  const { llegar, publicado } = escuchar();
  // A null document throws while being taken apart, before ventas is noted as arrived, so only
  // productos gets published.
  await llegar([{ ...parte(1), documentos: [null as never] }, parte(2, 'agua')]);
  expect(publicado).toEqual(['productos']);
  expect(reportar).toHaveBeenCalledOnce();
  vi.unstubAllGlobals();
});

test('al preguntar de nuevo, lo que se borró mientras tanto se va cuando la nube contesta', async () => {
  const { colecciones, llegar, pedidos, preguntarDeNuevo } = escuchar();
  await llegar([parte(2, 'agua', 'pan')]);
  const preguntado = pedidos.splice(0);
  preguntarDeNuevo();
  expect(pedidos).toEqual(preguntado);
  // The local copy answers without pan, but only the cloud can prove it gone, so the earlier
  // delivery still counts.
  await llegar([{ ...parte(2, 'agua'), deLaNube: false }]);
  expect(colecciones.productos.ids()).toEqual(['agua', 'pan']);
  // The cloud's answer releases the earlier delivery: agua is also held by the newer one, pan by
  // none.
  await llegar([parte(2)]);
  expect(colecciones.productos.ids()).toEqual(['agua']);
});
