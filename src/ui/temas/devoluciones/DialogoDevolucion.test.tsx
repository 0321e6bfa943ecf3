import { expect, it } from 'vitest';
import { linea, producto, venta } from '../../../reglas/clientes/ejemplos.prueba.ts';
import { dibujar, escribir, teclear, uno } from '../../piezas/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { DialogoDevolucion } from './DialogoDevolucion.tsx';

it('al elegir el ticket, el teclado llega al producto que se buscó y no al primero', () => {
  const productos = ['Tortilla', 'Refresco'].map((nombre) => producto({ id: nombre, nombre }));
  const lineas = productos.map(({ id, nombre }) => linea({ productoId: id, nombre }));
  const tienda = abrirTienda({ productos, ventas: [venta({ lineas })] });
  dibujar(tienda.con(<DialogoDevolucion open onClose={() => {}} />));
  escribir(uno<HTMLInputElement>('.buscador-input'), 'refre');
  uno('.buscador-input').focus();
  teclear('Enter');
  expect(document.activeElement?.matches('.dv-renglon')).toBe(true);
  expect(document.activeElement?.textContent).toContain('Refresco');
});
