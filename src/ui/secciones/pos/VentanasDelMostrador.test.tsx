/*
 * Mounts the counter windows against a test shop and works them through the labels on screen, as a
 * cashier would. The cases cover a save the shop cannot take yet, an employee stopped before
 * counting the shelf, and a price window accepted without edits. Results are read from the shop's
 * notices or totals, or from what is left on screen.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { producto } from '../../../reglas/proveedores/ejemplos.prueba.ts';
import { abrirTienda, abrirTiendaComoEmpleado } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, campo, dibujar, escribir, tocar } from '../../componentes/pruebas/dibujar.tsx';
import { type VentanaDelMostrador, VentanasDelMostrador } from './VentanasDelMostrador.tsx';

it.each<[VentanaDelMostrador, string, string]>([
  [{ tipo: 'faltante' }, 'Producto', 'Anotar'],
  [{ tipo: 'cuanto', productoId: 'refresco' }, 'Lo que queda en el estante', 'Corregir y seguir'],
])('lo que la tienda todavía no puede guardar se queda escrito (%o)', (ventana, donde, guardar) => {
  const tienda = abrirTienda(
    { productos: [producto({ stock: 0 })] },
    { faltan: () => new Set(['recepciones']) },
  );
  const cerrar = vi.fn();
  dibujar(tienda.con(<VentanasDelMostrador {...{ ventana, cerrar }} alAgregado={vi.fn()} />));
  if (ventana.tipo === 'cuanto') tocar(boton('¿En el estante sí hay?'));
  escribir(campo(donde), '12');
  tocar(boton(guardar));
  // One notice and no call to cerrar go together: closing here would throw away the 12 that the
  // last expectation still looks for in the field.
  expect(tienda.avisos()).toEqual([expect.stringContaining('todavía están llegando')]);
  expect(cerrar).not.toHaveBeenCalled();
  expect(campo(donde).value).toBe('12');
});

it('quien no puede corregir existencias lo sabe antes de contar el estante', () => {
  const tienda = abrirTiendaComoEmpleado([], { productos: [producto({ stock: 0 })] });
  const ventana = { tipo: 'cuanto', productoId: 'refresco' } as const;
  dibujar(tienda.con(<VentanasDelMostrador ventana={ventana} cerrar={vi.fn()} alAgregado={vi.fn()} />));
  tocar(boton('¿En el estante sí hay?'));
  // The notice has to come from the first button; the correction form must not appear, or the
  // employee would count for nothing.
  expect(tienda.avisos()).toEqual([expect.stringContaining('«Mermas y pesar o contar»')]);
  expect(document.body.textContent).not.toContain('Corregir y seguir');
});

// With a price of 20, two pieces under 2x1 pay for one, 20.00, and without a promotion 40.00. The
// last row tells a fixed amount from a computed one: 0.333 × 20 would be 6.66, yet the line must
// stay at 7.00.
it.each([
  ['una promoción', { promo: { tipo: '2x1', activa: true } }, 2, {}, '20.00'],
  ['su precio de lista', {}, 2, {}, '40.00'],
  ['lo que pidió por dinero', {}, 0.333, { montoFijo: 7 }, '7.00'],
])('abrir «otro precio» y dar Enter no le quita %s a un renglón', (_, datos, cantidad, opciones, total) => {
  const tienda = abrirTienda({
    productos: [producto({ precio: 20, stock: 9, ...datos } as Partial<Producto>)],
  });
  act(() => tienda.t().agregar(tienda.t().productos[0], cantidad, opciones));
  const [linea] = tienda.t().carrito;
  // The line is read back from the ticket because the window writes by its uid, which exists once
  // agregar has run.
  const renglon = { linea: linea!, prod: tienda.t().productos[0]! };
  const ventana = { tipo: 'precio', renglon } as const;
  dibujar(tienda.con(<VentanasDelMostrador ventana={ventana} cerrar={vi.fn()} alAgregado={vi.fn()} />));
  tocar(boton(`Aplicar $${total}`));
  expect(tienda.t().totales.subtotal).toBe(Number(total));
});
