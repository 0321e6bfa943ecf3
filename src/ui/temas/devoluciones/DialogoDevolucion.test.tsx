/*
 * Runs the return window with the keyboard, from searching for the ticket to the registered
 * return. The first test looks at where the focus lands, and the second follows the whole path
 * with Enter and checks what reached the store.
 */
import { act } from 'react';
import { expect, it } from 'vitest';
import { linea, producto, venta } from '../../../reglas/clientes/ejemplos.prueba.ts';
import { boton, dibujar, escribir, teclear, tocar, uno } from '../../piezas/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { DialogoDevolucion } from './DialogoDevolucion.tsx';

it('al elegir el ticket, el teclado llega al producto que se buscó y no al primero', () => {
  const productos = ['Tortilla', 'Refresco 2L', 'Refresco 600ml'].map((nombre) =>
    producto({ id: nombre, nombre }),
  );
  // The product searched for is last on the ticket, so a focus that simply landed on the first
  // line would fail the test.
  const lineas = productos.map(({ id, nombre }) => linea({ productoId: id, nombre }));
  const tienda = abrirTienda({ productos, ventas: [venta({ lineas })] });
  dibujar(tienda.con(<DialogoDevolucion open onClose={() => {}} />));
  escribir(uno<HTMLInputElement>('.buscador-input'), 'refresco 600ml');
  uno('.buscador-input').focus();
  teclear('Enter');
  expect(document.activeElement?.matches('.dv-renglon')).toBe(true);
  expect(document.activeElement?.textContent).toContain('Refresco 600ml');
});

// Each pair gives a reason and the destination expected from it. The test does not pick the
// destination: it accepts with Enter what the form has focused.
it.each([
  ['Estaba caducado', 'merma'],
  ['No era lo que pidió', 'estante'],
])('con solo Enter se pasa por cada pregunta: "%s" acaba en %s', async (motivo, destino) => {
  const refresco = producto({ id: 'refresco', nombre: 'Refresco' });
  const tienda = abrirTienda({
    productos: [refresco],
    ventas: [venta({ lineas: [linea({ productoId: 'refresco', nombre: 'Refresco' })] })],
  });
  dibujar(tienda.con(<DialogoDevolucion open onClose={() => {}} />));
  uno('.buscador-input').focus();
  // Imitates the browser: if nobody handled Enter and the focus is on a button, the button is
  // pressed. It then waits one animation frame inside act, so that focus changes scheduled for
  // that frame are done before the next key.
  const enter = async () => {
    const foco = document.activeElement as HTMLElement;
    if (!teclear('Enter').defaultPrevented && foco.matches('button')) tocar(foco);
    await act(() => new Promise<void>((listo) => requestAnimationFrame(() => listo())));
  };
  // The first Enter goes from the search to the product's line and the second enters the form,
  // where the focus is already on the quantity.
  await enter();
  await enter();
  escribir(document.activeElement as HTMLInputElement, '2');
  await enter();
  boton(motivo).focus();
  // El motivo, qué pasa con él, qué recibe, cuánto y de dónde sale.
  for (let vez = 0; vez < 5; vez++) await enter();
  expect(document.activeElement).toBe(boton('Registrar devolución'));
  await enter();
  // toMatchObject compares the listed fields and ignores the rest, but the array must hold exactly
  // one return.
  expect(tienda.t().devoluciones).toMatchObject([{ cantidad: 2, motivo, destino, solucion: 'dinero' }]);
});
