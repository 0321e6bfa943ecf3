/*
 * Exercises the return dialog from the outside, with a test store and simulated keys, clicks and
 * scans. Much of it follows the focus, because the whole flow has to work without a mouse: search,
 * ticket, product, questions and back to the ticket. The other cases cover when Enter must not
 * choose, when Escape must ask, and which tickets admit no return.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import type { DevolucionDeTicket } from '../../../base/tipos/devoluciones.ts';
import { cliente, hace, linea, producto, venta } from '../../../reglas/clientes/ejemplos.prueba.ts';
import {
  alObedecer,
  alRato,
  boton,
  dibujar,
  escanear,
  escribir,
  teclear,
  tocar,
  uno,
} from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { DialogoDevolucion } from './DialogoDevolucion.tsx';

it('al elegir el ticket, el teclado llega al producto que se buscó y no al primero', () => {
  // The searched product is the last of three, and another one shares the word "Refresco": focus
  // landing on the first row or on the first partial match would fail the test.
  const productos = ['Tortilla', 'Refresco 2L', 'Refresco 600ml'].map((nombre) =>
    producto({ id: nombre, nombre }),
  );
  const lineas = productos.map(({ id, nombre }) => linea({ productoId: id, nombre }));
  const tienda = abrirTienda({ productos, ventas: [venta({ lineas })] });
  dibujar(tienda.con(<DialogoDevolucion open onClose={() => {}} />));
  escribir(uno<HTMLInputElement>('.buscador-input'), 'refresco 600ml');
  // Setting the text does not move the focus, and the key goes to whatever has it.
  uno('.buscador-input').focus();
  teclear('Enter');
  expect(document.activeElement?.matches('.dv-renglon')).toBe(true);
  expect(document.activeElement?.textContent).toContain('Refresco 600ml');
});

it('si lo que se buscó ya se devolvió, Enter no lleva a otro producto del ticket', () => {
  const productos = ['Refresco', 'Agua'].map((nombre) => producto({ id: nombre, nombre }));
  const lineas = productos.map(({ id, nombre }) => linea({ productoId: id, nombre, cantidad: 1 }));
  const vendida = venta({ lineas });
  const deSuRefresco = { id: 'd1', estado: 'hecha', ventaId: vendida.id, linea: 0, cantidad: 1 };
  const devoluciones = [deSuRefresco as DevolucionDeTicket];
  const tienda = abrirTienda({ productos, ventas: [vendida], devoluciones });
  dibujar(tienda.con(<DialogoDevolucion open onClose={() => {}} />));
  const buscador = uno<HTMLInputElement>('.buscador-input');
  escribir(buscador, 'refresco');
  buscador.focus();
  teclear('Enter');
  expect(uno('.dv-renglon').textContent).toContain('ya se devolvió todo');
  // The ticket was chosen, but the focus stays in the search box instead of jumping to "Agua".
  expect(document.activeElement).toBe(buscador);
});

it('si alguien debe el ticket más nuevo y hay otro igual que no es suyo, Enter pregunta antes de elegirlo', () => {
  // Both sales carry the same default line, so only the client tells them apart. The newer one,
  // owed by Mora, comes first and is what Enter would choose.
  const ventas = [
    venta({ id: 'de mora', hora: hace(0), clienteId: 'mora', fiado: 10 }),
    venta({ id: 'de contado', hora: hace(1) }),
  ];
  const tienda = abrirTienda({ productos: [producto()], clientes: [cliente()], ventas });
  dibujar(tienda.con(<DialogoDevolucion open onClose={() => {}} />));
  const buscador = uno<HTMLInputElement>('.buscador-input');
  buscador.focus();
  // Presses Enter and tells whether any ticket ended up selected, read from aria-pressed.
  const enterElige = () => {
    teclear('Enter', { t: alRato(400) });
    return document.querySelector('[aria-pressed="true"]') !== null;
  };
  expect(enterElige()).toBe(false);
  expect(tienda.avisos()).toEqual(['Con otro Enter se elige el primero, que se le fió a Luis Mora.']);
  // Lo que se escribe después ya es otra pregunta.
  escribir(buscador, 'coca');
  // The order matters: after new text the first Enter only asks again, and the second one chooses.
  expect([enterElige(), enterElige()]).toEqual([false, true]);
});

/**
 * Lets one animation frame go by inside act, so that focus changes left for the next frame are
 * applied before the test goes on.
 */
const pasarUnCuadro = () => act(() => new Promise<void>((listo) => requestAnimationFrame(() => listo())));

/**
 * A simulated key does not make the browser click the focused button, so the click is added by
 * hand, unless a handler already took the key by preventing its default.
 */
async function enter(): Promise<void> {
  const foco = document.activeElement as HTMLElement;
  if (!teclear('Enter').defaultPrevented && foco.matches('button')) tocar(foco);
  await pasarUnCuadro();
}

it.each([
  ['Estaba caducado', 'e', 'merma'],
  ['No era lo que pidió', 'n', 'estante'],
])('sin ratón se pasa por cada pregunta: "%s" es la "%s" y acaba en %s', async (motivo, letra, destino) => {
  // The index is the last digit of the code: Refresco ends in 0 and Pan in 1, which is why the
  // scan at the end points to Refresco.
  const productos = ['Refresco', 'Pan'].map((nombre, i) =>
    producto({ id: nombre, nombre, codigo: `750100000001${i}` }),
  );
  const lineas = productos.map(({ id, nombre }) => linea({ productoId: id, nombre }));
  const tienda = abrirTienda({ productos, ventas: [venta({ lineas })] });
  dibujar(tienda.con(<DialogoDevolucion open onClose={() => {}} />));
  uno('.buscador-input').focus();
  // The first Enter chooses the only ticket and the second opens the focused line, leaving the
  // focus on the quantity.
  await enter();
  await enter();
  escribir(document.activeElement as HTMLInputElement, '2');
  await enter();
  teclear(letra);
  // Una letra que manda espera a saber si la sigue un código.
  await alObedecer();
  // El motivo, qué pasa con él, qué recibe y de dónde sale: cuánto es ya se sabe.
  for (let vez = 0; vez < 4; vez++) await enter();
  expect(document.activeElement).toBe(boton('Registrar devolución'));
  await enter();
  expect(tienda.t().devoluciones).toMatchObject([{ cantidad: 2, motivo, destino, solucion: 'dinero' }]);
  // The form stays in the document while it closes, so this waits until only the search window's
  // backdrop remains.
  await vi.waitFor(() => expect(document.querySelectorAll('.scrim')).toHaveLength(1));
  // Del refresco todavía queda uno, pero lo que sigue es otra cosa.
  expect(document.activeElement?.textContent).toContain('Pan');
  // Scanning with a ticket chosen marks the line still to be returned, even though that line was
  // already opened once.
  escanear('7501000000010');
  expect(document.activeElement?.textContent).toContain('Refresco');
});

it('con algo contestado, Escape pregunta antes de tirarlo', () => {
  const productos = [producto({ id: 'Pan', nombre: 'Pan' })];
  const ventas = [venta({ lineas: [linea({ productoId: 'Pan', nombre: 'Pan' })] })];
  const alCerrar = vi.fn();
  dibujar(abrirTienda({ productos, ventas }).con(<DialogoDevolucion open onClose={alCerrar} />));
  tocar(uno('.dv-ticket'));
  tocar(uno('.dv-renglon'));
  // Answering one question is enough for the form to count as having something to lose.
  tocar(boton('Venía dañado o roto'));
  teclear('Escape');
  expect(document.body.textContent).toContain('Lo que contestaste de esta devolución se pierde.');
  expect(alCerrar).not.toHaveBeenCalled();
});

it('de un ticket que se perdonó no se elige nada', () => {
  // A forgiven amount blocks the lines, not the ticket: it can still be selected, and that is how
  // the reason gets shown.
  const ventas = [venta({ lineas: [linea({ productoId: 'Pan', nombre: 'Pan' })], perdonado: 5 })];
  const tienda = abrirTienda({ productos: [producto({ id: 'Pan', nombre: 'Pan' })], ventas });
  dibujar(tienda.con(<DialogoDevolucion open onClose={() => {}} />));
  tocar(uno('.dv-ticket'));
  expect(document.body.textContent).toContain('Se perdonó: ya no admite devolución.');
  expect(uno<HTMLButtonElement>('.dv-renglon').disabled).toBe(true);
});
