/*
 * Walks the import window from choosing a file to seeing the products in the shop, with real sheet
 * reading and real timers. The parts of the test share one window and one shop, so their order
 * matters: review of a mixed list, then a large import, then closing in the middle of a read.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, dibujar, textos, tocar, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { ImportarProductos } from './ImportarProductos.tsx';

// Swaps the loader for a direct import of the sheet module. Vitest hoists this call above the
// imports, so the component already gets the replacement.
vi.mock('../../../compartido/productos/cargarHojas.ts', () => ({
  cargarHojas: () => import('../../../compartido/productos/hojas.ts'),
}));

const onClose = vi.fn();
const SAL = { id: 'sal', nombre: 'Sal', codigo: null, precio: 9, stock: 1, costo: 5 } as Producto;

/** Como si la persona eligiera ese archivo. */
function elegir(contenido: string): void {
  const campo = uno<HTMLInputElement>('input[type="file"]');
  const archivo = new File([contenido], 'lista.csv');
  // `files` can't be filled from a plain array, so an own property covers it; `configurable` lets
  // the next call define it again.
  Object.defineProperty(campo, 'files', { value: [archivo], configurable: true });
  act(() => campo.dispatchEvent(new Event('change', { bubbles: true })));
}

const unRato = () => act(() => new Promise((seguir) => setTimeout(seguir, 60)));
const esperar = (listo: () => void) =>
  vi.waitFor(
    async () => {
      // Each try lets 60 ms pass inside `act` so that pending state settles; if `listo` throws,
      // `waitFor` tries again until the timeout.
      await unRato();
      listo();
    },
    { timeout: 15_000 },
  );

test('dice qué renglón no entra y por qué, y mete los demás en su orden', async () => {
  const tienda = abrirTienda({ productos: [SAL] });
  const ventana = (open: boolean) => tienda.con(<ImportarProductos open={open} onClose={onClose} />);
  const otraVez = dibujar(ventana(true));
  // The blank second line still counts, so the nameless product is row 3. Atún is new, SAL matches
  // the existing Sal despite the capitals, and the other two fail: 1, 1 and 2.
  elegir('Producto,Precio,Existencia\n\n,5\nAtún,"$1,250.50",8.5\nSAL,8\nVela,gratis\n');
  await esperar(() => uno('.imp-cuentas'));
  expect(textos('.imp-cuentas strong')).toEqual(['1', '1', '2']);
  expect(textos('.imp-malos li')).toEqual([
    'Renglón 3(sin nombre)no tiene nombre',
    'Renglón 6Velano tiene precio de venta',
  ]);
  expect(textos('.imp-renglones:not(.imp-malos) li')).toEqual([
    'Renglón 4Atúnla existencia trae decimales y se vende por pieza: se redondea hacia abajo',
    'Renglón 5SAL',
  ]);
  expect(uno('.imp-notas').textContent).not.toContain('sin existencia');

  // Más de un grupo.
  const muchos = Array.from({ length: 600 }, (_, i) => `Dulce ${i},${i + 1}`);
  elegir(['Producto,Precio', ...muchos].join('\n'));
  await esperar(() => expect(uno('.imp-cuentas strong').textContent).toBe('600'));
  expect(uno('.imp-notas').textContent).toContain('600 productos entran sin existencia: no se pueden vender');
  tocar(boton('Importar 600 productos'));
  expect(uno('.avance small').textContent).toBe('250 de 600');
  // The mock is not reset anywhere, so this also proves that nothing called `onClose` earlier in
  // the test.
  await esperar(() => expect(onClose).toHaveBeenCalledOnce());
  const { productos } = tienda.t();
  expect(productos.map(({ nombre }) => nombre)).toEqual([...muchos.map((fila) => fila.split(',')[0]), 'Sal']);
  expect(tienda.avisos()).toEqual(['600 productos importados']);

  // Lo que se estaba leyendo al cerrar ya no aparece.
  elegir('Producto,Precio\nPan,3');
  otraVez(ventana(false));
  await unRato();
  otraVez(ventana(true));
  expect(uno('.imp-inicio').textContent).toContain('Elegir archivo');
});
