/*
 * Exercises the product editing dialog from the outside: each test opens a shop with a few
 * products, draws the dialog, types and taps as a person would, and then looks at the screen and
 * at the shop's data. The first tests edit a single product and the last two edit several at once.
 * Many of them change the shop while the dialog is open, to check that the draft and the incoming
 * changes live together.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import {
  boton,
  campo,
  dibujar,
  escanear,
  escribir,
  teclear,
  textos,
  tocar,
  uno,
} from '../../../componentes/pruebas/dibujar.tsx';
import { DialogoEditarProductos } from './DialogoEditarProductos.tsx';

/**
 * The id doubles as the name, so a label such as 'Mínimo de Sal' can be found directly. `datos`
 * goes last and wins over the defaults; price 10 and cost 6 are the base of the amounts expected
 * below.
 */
const producto = (id: string, datos: Partial<Producto> = {}) =>
  ({
    id,
    nombre: id,
    codigo: null,
    unidad: 'pieza',
    precio: 10,
    costo: 6,
    stock: 5,
    minimo: 2,
    ...datos,
  }) as Producto;

/**
 * Shared by all the tests, so its calls have to be cleared before each one for
 * `toHaveBeenCalledOnce` to count only its own.
 */
const onClose = vi.fn();
// Only these timers are faked; the rest of the clock functions stay real.
beforeEach(() => {
  // Lo que se mueve en la pantalla sí termina de moverse.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  vi.clearAllMocks();
});
// Without this the fake clock would carry over into whatever runs next.
afterEach(() => void vi.useRealTimers());

test('se guarda solo lo que se tocó; lo demás sigue a la tienda mientras se edita', async () => {
  // The supplier 'borrado' is not among the data given to the shop. Saving must leave that id as
  // it was, because nobody touched the field.
  const tienda = abrirTienda({ productos: [producto('Jabón', { proveedorId: 'borrado' }), producto('Sal')] });
  dibujar(tienda.con(<DialogoEditarProductos open onClose={onClose} productoInicial="Jabón" />));
  expect(uno('.pie-estado').textContent).toBe('Todavía no cambias nada.');
  // Cost 6 at a 50 % margin gives 6 / 0.50 = 12.
  escribir(campo('Margen de ganancia'), '50');
  expect(campo('Precio al público').value).toBe('12.00');
  expect(uno('.mv-nota').textContent).toBe('Lo vendes en $12.00 y queda en 50 %.');
  escanear('7500000000017');

  // From here the shop changes behind the open form: the minimum goes to 8 and the loss takes the
  // stock from 5 to 4.
  tienda.t().actualizarProducto('Jabón', { minimo: 8 });
  tienda.t().registrarMerma('Jabón', 1, 'Se rompió');
  await tienda.alDia();
  // Untouched fields take the shop's new value instead of the one they had on opening.
  expect(campo('Avísame cuando queden').value).toBe('8');
  expect(uno('.edicion-nota').textContent).toContain('Hay 4 pz');
  // The list of changes names only what was edited here; the new minimum came from the shop and is
  // not part of it.
  expect(textos('.edicion-cambios dt')).toEqual(['Código', 'Precio']);

  // Names are compared without regard to case, so 'SAL' collides with 'Sal'. The original name is
  // put back afterwards so that saving is possible.
  escribir(campo('Nombre del producto'), 'SAL');
  expect(uno('.pie-estado').textContent).toBe('Ya hay otro producto que se llama «Sal».');
  escribir(campo('Nombre del producto'), 'Jabón');
  tocar(boton('Guardar cambios'));
  await tienda.alDia();
  // The saved product joins both sides: code and price from the form, minimum and stock from the
  // shop.
  expect(tienda.t().productos[0]).toMatchObject({
    ...{ codigo: '7500000000017', precio: 12, minimo: 8, stock: 4, proveedorId: 'borrado' },
  });
  expect(onClose).toHaveBeenCalledOnce();
});

test('lo que pierde se dice mientras se teclea, también de una forma de venta o del medio kilo', () => {
  // Costs 6 per kilo and is sold by the kilo or the half, so each portion's cost is a fraction of
  // that 6.
  const queso = producto('Queso', { unidad: 'kg', granel: true, modosVenta: ['kg', 'medio'] });
  const tienda = abrirTienda({ productos: [queso] });
  dibujar(tienda.con(<DialogoEditarProductos open onClose={onClose} productoInicial="Queso" />));
  tocar(boton('Agregar forma'));
  // 1.5 kg cost 1.5 × 6 = 9.00; sold at 5 they lose 4.00.
  escribir(campo('Cuánto lleva'), '1.5');
  escribir(campo('Precio de la forma'), '5');
  expect(textos('.edicion-formas small')).toEqual(['Pierdes $4.00: 1.5 kg te cuestan $9.00.']);
  // Half a kilo costs 3.00, so at 2 it loses 1.00 even though the kilo still sells at 10.
  escribir(campo('Precio de medio kilo'), '2');
  expect(uno('.mv-nota').textContent).toBe('A este precio pierdes $1.00 por medio kilo.');
});

test('del nombre, Enter va al precio aunque el producto no tenga código', () => {
  const tienda = abrirTienda({ productos: [producto('Jabón')] });
  dibujar(tienda.con(<DialogoEditarProductos open onClose={onClose} productoInicial="Jabón" />));
  campo('Nombre del producto').focus();
  teclear('Enter');
  // The code field sits between the two and is empty, but it is optional and Enter passes over it.
  expect(document.activeElement).toBe(campo('Precio al público'));
});

test('un acceso rápido dado de baja no le quita lugar a otro', async () => {
  // Twelve products take places 1 to 12, which is the limit, so the one being edited would be the
  // thirteenth.
  const fijados = Array.from({ length: 12 }, (_, i) => producto(`Fijo ${i}`, { fijo: i + 1 }));
  const tienda = abrirTienda({ productos: [producto('Jabón'), ...fijados] });
  dibujar(tienda.con(<DialogoEditarProductos open onClose={onClose} productoInicial="Jabón" />));
  tocar(boton('Acceso rápido en la caja'));
  expect(uno('.pie-estado').textContent).toBe('Caben 12 accesos rápidos: quita uno en la caja.');
  // Retiring one of the twelve frees its place while the form is open, and saving becomes possible
  // without touching the draft again.
  tienda.t().registrarBaja({ items: [{ prod: fijados[0]!, salida: null }], destino: 'queda', ventana: '' });
  await tienda.alDia();
  expect(boton('Guardar cambios').disabled).toBe(false);
});

test('elegir la misma categoría no le quita su subcategoría', () => {
  const botanas = { id: 'bot', nombre: 'Botanas', subs: ['Frituras'], oculta: false };
  const papas = producto('Papas', { categoria: 'bot', sub: 'Frituras' });
  const tienda = abrirTienda({ productos: [papas], categorias: [botanas] });
  dibujar(tienda.con(<DialogoEditarProductos open onClose={onClose} productoInicial="Papas" />));
  // Opens the category list with the current one already chosen, and Enter confirms it. If that
  // cleared 'Frituras', the footer would report a change.
  tocar(boton('Botanas'));
  teclear('Enter');
  expect(uno('.pie-estado').textContent).toBe('Todavía no cambias nada.');
});

test('Escape con un precio escrito pregunta antes de perderlo', () => {
  const tienda = abrirTienda({ productos: [producto('Jabón')] });
  dibujar(tienda.con(<DialogoEditarProductos open onClose={onClose} productoInicial="Jabón" />));
  // Kept exactly as the field shows it, so that writing it back leaves the draft with no changes.
  const { value: antes } = campo('Precio al público');
  escribir(campo('Precio al público'), '15');
  teclear('Escape');
  expect(onClose).not.toHaveBeenCalled();
  tocar(boton('Seguir aquí'));
  expect(campo('Precio al público').value).toBe('15');
  // With the original price back there is nothing to lose, so the second Escape closes without
  // asking.
  escribir(campo('Precio al público'), antes);
  teclear('Escape');
  expect(onClose).toHaveBeenCalledOnce();
});

test('a todos les sube lo mismo, menos a quien no tiene precio; lo escrito para otra cosa no se pierde', async () => {
  // Té has no price, so a percentage has nothing to raise; Sal and Café show the normal case.
  const productos = [producto('Sal'), producto('Té', { precio: 0 }), producto('Café', { precio: 50 })];
  const tienda = abrirTienda({ productos });
  dibujar(tienda.con(<DialogoEditarProductos open onClose={onClose} productoInicial={null} />));
  tocar(uno('[aria-label="Seleccionar varios productos"]'));
  tocar(boton('Seleccionar'));
  tocar(boton('Continuar'));
  // Quien trae una lista de precios la teclea de corrido.
  expect(document.activeElement).toBe(campo('Cambiar el precio de Sal'));

  // Opens a dropdown and picks the option by its exact text. The mode selector has an aria-label
  // and the action selector does not, which is how the calls below tell them apart.
  const elegir = (selector: string, opcion: string) => {
    tocar(uno(`[role="combobox"]${selector}`));
    tocar(
      [...document.querySelectorAll<HTMLElement>('[role="option"]')].find((o) => o.textContent === opcion)!,
    );
  };
  // Raising 10 % writes 11 for Sal and 55 for Café, and leaves Té out, hence the notice for one
  // product.
  elegir('[aria-label="Cómo cambia"]', 'Subir %');
  escribir(campo('Valor para todos'), '10');
  tocar(boton('Aplicar a todos'));
  expect(tienda.avisos().at(-1)).toBe('A 1 producto no se le pudo aplicar: revísalo en la lista.');
  // Mientras se va por más productos, esta ventana se quita de la pantalla.
  tocar(boton('Agregar productos'));
  // With fake timers on, `vi.waitFor` advances them at each attempt, so the closing can finish.
  // Seeing the field gone first proves that the rule found afterwards was kept while the window
  // was away.
  await vi.waitFor(() => expect(document.querySelector('[aria-label="Valor para todos"]')).toBeNull());
  teclear('Escape');
  expect([campo('Valor para todos').value, boton('Subir %')]).toEqual(['10', expect.anything()]);
  // Writes a minimum for Sal and returns to prices; what was written under each action has to
  // survive the trip.
  elegir(':not([aria-label])', 'Cambiar el aviso de mínimo');
  escribir(campo('Mínimo de Sal'), '9');
  elegir(':not([aria-label])', 'Cambiar el precio');
  // Typing in the line replaces the 55 that the rule had written.
  escribir(campo('Cambiar el precio de Café'), '54');

  tocar(uno('.modal-f .btn-primary'));
  // A line left without a change does not block saving, but it is named in a confirmation first.
  expect(uno('.modal-mini h3').textContent).toBe('A Té no le cambiaste el precio');
  tocar(boton('Guardar'));
  await tienda.alDia();
  // Sal takes the rule's 11, Té keeps its 0 and Café the 54 typed by hand.
  expect(tienda.t().productos.map(({ precio }) => precio)).toEqual([11, 0, 54]);
  // The minimum written for Sal is still unsaved, so the window stays open, with the price lines
  // already cleared.
  expect(onClose).not.toHaveBeenCalled();
  expect(campo('Cambiar el precio de Sal').value).toBe('');
});

test('si otra caja cambia el precio después de escribirlo, no se reemplaza sin decirlo', async () => {
  const tienda = abrirTienda({ productos: [producto('Sal'), producto('Té')] });
  dibujar(tienda.con(<DialogoEditarProductos open onClose={onClose} productoInicial={null} />));
  tocar(uno('[aria-label="Seleccionar varios productos"]'));
  tocar(boton('Seleccionar'));
  tocar(boton('Continuar'));
  escribir(campo('Valor para todos'), '12');
  tocar(boton('Aplicar a todos'));

  // Sal moves from 10 to 30 after 12 was written for it, while Té stays as it was.
  tienda.t().actualizarProducto('Sal', { precio: 30 });
  await tienda.alDia();
  expect(document.body.textContent).toContain('Cuando lo escribiste estaba en $10.00.');
  tocar(uno('.modal-f .btn-primary'));
  expect(uno('.modal-mini').textContent).toContain(
    'Mientras editabas, alguien cambió el precio de Sal. Si guardas, queda el que escribiste.',
  );
  tocar(boton('Revisar'));
  // Going back to check saves nothing: Sal keeps the other till's 30 and Té its 10.
  expect(tienda.t().productos.map(({ precio }) => precio)).toEqual([30, 10]);

  // Escrito otra vez, ya con el precio nuevo a la vista.
  escribir(campo('Cambiar el precio de Sal'), '33');
  // Writing the price again counts as having seen the 30, so this time it saves without a
  // confirmation.
  tocar(uno('.modal-f .btn-primary'));
  await tienda.alDia();
  expect(tienda.t().productos.map(({ precio }) => precio)).toEqual([33, 12]);
});
