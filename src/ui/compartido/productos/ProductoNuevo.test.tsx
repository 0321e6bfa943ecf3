/*
 * Drives the product window as a person would, by typing, scanning, pressing keys and touching
 * buttons, and then looks at the screen, the focus and the test shop's data. The tests cover
 * registering a product, guessing how it is sold, adding a supplier on the way, leaving with
 * unsaved text and putting a withdrawn product back on sale. Each test opens its own shop, and all
 * run on a fake clock.
 */
import { act } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { Baja } from '../../../base/tipos/existencias.ts';
import {
  boton,
  campo,
  dibujar,
  escanear,
  escribir,
  teclear,
  tocar,
  uno,
} from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { ProductoNuevo } from './ProductoNuevo.tsx';

const CODIGO = '7500000712208';

/**
 * Text of the window's status footer; the first test expects it empty once quantity, cost and
 * price are filled in.
 */
const pie = () => uno('.pie-estado').textContent;

// With the clock faked, a test decides when time passes, as the 400 ms step below does. void drops
// the value returned by vi, so the hook itself returns nothing.
beforeEach(() => void vi.useFakeTimers());
// Restores the real clock so the fake one does not leak out of a test.
afterEach(() => void vi.useRealTimers());

test('se da de alta con su código y su promoción; lo que se escanea cae en el código esté donde esté el cursor', async () => {
  const tienda = abrirTienda();
  const onCreado = vi.fn();
  const onClose = vi.fn();
  dibujar(tienda.con(<ProductoNuevo open onClose={onClose} onCreado={onCreado} nombreInicial="Jitomate" />));
  // By 400 ms the name "Jitomate" has been taken as something sold by the kilo, and that puts the
  // kilo question on screen, still empty.
  act(() => vi.advanceTimersByTime(400));
  expect(campo('¿Cuántos kilos tienes?').value).toBe('');

  // El nombre propone; la persona manda.
  tocar(boton('Por pieza'));
  escribir(campo('¿Cuántas piezas tienes?'), '12');
  // This is the cost of the whole lot: 120 for 12 pieces gives the unit cost of 10 checked after
  // saving.
  escribir(campo('Por todo'), '120');
  escribir(campo('Precio al público'), '18');
  expect(pie()).toBe('');
  // Each round empties the code and scans from a different focus. The name must stay "Jitomate",
  // which shows the digits did not land in the field that had the cursor.
  for (const donde of [campo('Nombre del producto'), campo('Código de barras'), boton('Guardar producto')]) {
    escribir(campo('Código de barras'), '');
    donde.focus();
    escanear(CODIGO);
    expect([campo('Nombre del producto').value, campo('Código de barras').value]).toEqual([
      'Jitomate',
      CODIGO,
    ]);
  }
  // Matters most for the last round, where the scan arrived with the save button focused.
  expect(onClose).not.toHaveBeenCalled();

  tocar(boton('Promociones'));
  tocar(boton('3x2'));
  // At 18 each, three pieces are normally 54; with 3x2 the customer pays for two, 36.
  expect(uno('.promo-simple').textContent).toContain(
    'El cliente paga $36.00 por 3 piezas; normalmente, $54.00.',
  );
  tocar(boton('Guardar producto'));
  await tienda.alDia();
  const [nuevo] = tienda.t().productos;
  expect(nuevo).toMatchObject({
    nombre: 'Jitomate',
    codigo: CODIGO,
    stock: 12,
    costo: 10,
    precio: 18,
    unidad: 'pieza',
  });
  // The 3x2 is stored with a purchase quantity of "2", as text, and linked to the id the product
  // was given when saved.
  expect(tienda.t().promociones).toMatchObject([{ compra: [{ productoId: nuevo!.id, cantidad: '2' }] }]);
  expect(onCreado).toHaveBeenCalledWith(nuevo);
  expect(onClose).toHaveBeenCalledOnce();
});

// No time is advanced here: Enter itself must settle how the product is sold before the focus
// moves, or the kilo field would not exist yet.
test('al pasar del nombre a lo que sigue, ya se sabe cómo se vende', () => {
  dibujar(abrirTienda().con(<ProductoNuevo open onClose={() => {}} />));
  escribir(campo('Nombre del producto'), 'Jitomate');
  teclear('Enter');
  // Lo suelto no lleva código.
  expect(document.activeElement).toBe(campo('¿Cuántos kilos tienes?'));

  // The new name switches the proposal from kilo to piece, and a piece product needs its code, so
  // Enter now stops there.
  escribir(campo('Nombre del producto'), 'Atún en agua');
  campo('Nombre del producto').focus();
  teclear('Enter');
  expect(document.activeElement).toBe(campo('Código de barras'));
  // Con el código ya puesto, del nombre se llega directo.
  escribir(campo('Código de barras'), CODIGO);
  campo('Nombre del producto').focus();
  teclear('Enter');
  expect(document.activeElement).toBe(campo('¿Cuántas piezas tienes?'));
});

// "Boing mango" is first taken as loose goods. A code turns the proposal into pieces and clearing
// it turns it back, but once the person touches "Suelto" another scan changes nothing.
test('el código dice que viene empacado, llegue antes o después del nombre; lo que se eligió se queda', () => {
  dibujar(abrirTienda().con(<ProductoNuevo open onClose={() => {}} />));
  const elegida = () => uno('.ap-forma[aria-pressed="true"] strong').textContent;
  escribir(campo('Nombre del producto'), 'Boing mango');
  teclear('Enter');
  expect(elegida()).toBe('Suelto');
  // The kilo price field goes away when the scan switches to pieces, so the focus has to pass to
  // the single price field that replaces it.
  campo('Precio de kilo').focus();
  escanear(CODIGO);
  expect(elegida()).toBe('Por pieza');
  expect(document.activeElement).toBe(campo('Precio al público'));
  escribir(campo('Código de barras'), '');
  expect(elegida()).toBe('Suelto');
  tocar(boton('Suelto'));
  escanear(CODIGO);
  expect(elegida()).toBe('Suelto');
});

// Both keys also mean something to the window around the supplier field. After either one the
// focus must be back on the selector, and the product list must still be empty.
test('el proveedor que falta se da de alta con Enter y se cancela con Escape, sin guardar ni cerrar la ventana', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<ProductoNuevo open onClose={() => {}} nombreInicial="Jitomate" />));
  const empezar = () => {
    tocar(boton('Sin proveedor asignado'));
    teclear('ArrowDown');
    teclear('Enter');
    escribir(campo('Nombre del proveedor'), 'La Central');
  };
  empezar();
  teclear('Escape');
  expect(document.activeElement).toBe(boton('Sin proveedor asignado'));
  empezar();
  teclear('Enter');
  await tienda.alDia();
  expect(tienda.t().proveedores).toMatchObject([{ nombre: 'La Central' }]);
  expect(document.activeElement).toBe(boton('La Central'));
  expect(tienda.t().productos).toEqual([]);
});

// onClose is only a counter and open stays true, so the same window remains after each close and
// the count goes on from 1 to 4.
test('Escape con algo escrito pregunta antes de perderlo; sin nada escrito, cierra', () => {
  const onClose = vi.fn();
  dibujar(abrirTienda().con(<ProductoNuevo open onClose={onClose} nombreInicial="Veladoras" />));
  teclear('Escape');
  expect(onClose).toHaveBeenCalledOnce();
  // Pasar el producto por el lector no es escribir.
  escanear(CODIGO);
  expect(campo('Código de barras').value).toBe(CODIGO);
  teclear('Escape');
  expect(onClose).toHaveBeenCalledTimes(2);
  // Borrar con lo que empezó tampoco deja nada que perder.
  escribir(campo('Código de barras'), '');
  escribir(campo('Nombre del producto'), '');
  teclear('Escape');
  expect(onClose).toHaveBeenCalledTimes(3);

  // A typed code counts as something to lose, unlike the same field filled by a scan. "Seguir
  // aquí" leaves the count at 3 and keeps the text; only "Salir" raises it to 4.
  escribir(campo('Código de barras'), '123');
  teclear('Escape');
  expect(uno('.modal-mini').textContent).toContain('Lo que escribiste de este producto se pierde.');
  tocar(boton('Seguir aquí'));
  expect(campo('Código de barras').value).toBe('123');
  expect(onClose).toHaveBeenCalledTimes(3);
  teclear('Escape');
  tocar(boton('Salir'));
  expect(onClose).toHaveBeenCalledTimes(4);
});

// The first row raises the stock to a fractional amount; the second checks that a typed "0" is
// accepted as a count and not taken for an empty field.
test.each([
  [10, '12.5'],
  [0, '0'],
])('lo que vuelve a la venta (de %s a %s) se cuenta igual y no pierde sus cambios', async (hay, cuantos) => {
  // unidad says kg while inventario counts in metres, and the window has to ask for metres. The
  // supplier id matches no supplier set up here.
  const foto = {
    ...{
      id: 'cable',
      nombre: 'Cable',
      codigo: null,
      categoria: '',
      proveedorId: 'ya-no-esta',
      precio: 8,
      costo: 5,
    },
    ...{ unidad: 'kg', inventario: { unidadBase: 'metro', factorConversion: 1 }, stock: hay, minimo: 0 },
  } as Producto;
  const doc = { id: 'cable', productoId: 'cable', activa: true, foto, salidas: [] } as unknown as Baja;
  // The product in the shop costs 9.5 and the photo in the withdrawal says 8, so the test can tell
  // which one the window starts from: it shows 9.50.
  const tienda = abrirTienda({ productos: [{ ...foto, precio: 9.5 }], bajas: [doc] });
  const onClose = vi.fn();
  const onCreado = vi.fn();
  dibujar(tienda.con(<ProductoNuevo open onClose={onClose} onCreado={onCreado} desdeBaja={{ doc, hay }} />));
  // The choice between piece and loose is not offered for a returning product.
  expect(document.querySelector('.ap-forma')).toBeNull();
  expect(campo('Precio al público').value).toBe('9.50');
  // No lleva código: Enter no se detiene en él.
  teclear('Enter');
  expect(document.activeElement).toBe(campo('¿Cuántos metros tienes?'));
  escribir(campo('¿Cuántos metros tienes?'), cuantos);
  tocar(boton('Poner en venta'));
  await tienda.alDia();
  expect(tienda.t().productos[0]).toMatchObject({
    stock: Number(cuantos),
    precio: 9.5,
    inventario: { unidadBase: 'metro' },
  });
  // Saving also closes the withdrawal, so it no longer counts as active.
  expect(tienda.t().bajas[0]!.activa).toBe(false);
  expect(tienda.avisos()).toContain('Cable vuelve a la venta.');
  expect(onCreado).toHaveBeenCalledOnce();
  expect(onClose).toHaveBeenCalledOnce();
});
