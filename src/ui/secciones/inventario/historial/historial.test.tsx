/*
 * Exercises the change log and the renaming window against a test store, through the same clicks
 * and keys a user would make. The cases cover reverting in order, refusals by the store, moving
 * between rows with a name half written, a wrong local clock and a rename arriving from elsewhere.
 * Most wait for the store to catch up before reading its data or notices.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { CONFIG_INICIAL } from '../../../../reglas/configuracion/ajustes.datos.ts';
import { producto } from '../../../../reglas/proveedores/ejemplos.prueba.ts';
import { aprenderLaHora } from '../../../../state/nube/reloj.ts';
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
import { HistorialDeCambios } from './HistorialDeCambios.tsx';
import { RenombrarCategorias } from './RenombrarCategorias.tsx';

const SAL = producto({
  id: 'sal',
  nombre: 'Sal',
  precio: 10,
  costo: 6,
  categoria: 'abarrotes',
  sub: 'Harinas',
});
/**
 * Returns the first row containing the text, so the text must belong to one row only: "$12"
 * appears in two of the price rows below, which is why they are picked by "$10" and "$15".
 */
const fila = (texto: string) =>
  [...document.querySelectorAll<HTMLElement>('.hc-fila')].find((f) => f.textContent.includes(texto))!;
const falta = () => uno('.pie-estado').textContent;

/**
 * Takes the old value from the store at each call, so consecutive edits chain: price 10 to 12,
 * then 12 to 15. The change text is built by hand to match what the log displays.
 */
function editar(tienda: ReturnType<typeof abrirTienda>, dato: 'precio' | 'costo', valor: number) {
  const prod = tienda.t().getProducto('sal')!;
  const campo = dato === 'precio' ? 'Precio' : 'Costo';
  const cambios = [{ campo, antes: `$${prod[dato]}`, despues: `$${valor}` }];
  tienda.t().editarProductos([{ prod, parche: { [dato]: valor }, cambios }], {
    ventana: 'Editar productos',
    accion: 'Sal',
  });
}

test('un precio regresa un cambio a la vez, y pasar un código no lo revierte', async () => {
  // Discreet mode masks the cost row as "•••" while the price rows stay readable.
  const config = { ...CONFIG_INICIAL, ui: { ...CONFIG_INICIAL.ui, modoDiscreto: true } };
  const tienda = abrirTienda({ productos: [SAL], config: config as never });
  editar(tienda, 'costo', 7);
  editar(tienda, 'precio', 12);
  editar(tienda, 'precio', 15);
  dibujar(tienda.con(<HistorialDeCambios onClose={() => {}} />));
  // Three edits were logged, yet one row shows, because only the first entry starts open.
  // Searching opens every match, and the three rows appear with the newest first.
  expect(textos('.hc-fila')).toHaveLength(1);
  escribir(campo('Buscar en el historial'), 'sal');
  expect(textos('.hc-fila > span:last-of-type')).toEqual(['$12 → $15', '$10 → $12', '••• → •••']);

  fila('$10').focus();
  tocar(fila('$10'));
  // Going back to 10 would skip the later change from 12 to 15, so the older row can't be reverted
  // alone.
  expect(falta()).toBe('Sal: después volviste a cambiar precio. Revierte también el cambio más nuevo.');
  // Con un renglón recién marcado, lo que se teclea busca otro.
  teclear('s');
  await vi.waitFor(() => expect(campo('Buscar en el historial').value).toBe('s'));
  // The filter changed but the tick remains, and so does its problem. Ticking the newer row as
  // well is what enables the button.
  expect(boton('Revertir, 1 seleccionado').disabled).toBe(true);
  tocar(fila('$15'));
  tocar(boton('Revertir, 2 seleccionados'));
  // A scanned code arrives as fast typing while the question is open. The price must still be 15
  // afterwards, proving that the scan didn't confirm.
  escanear('0750000000017');
  expect(tienda.t().getProducto('sal')?.precio).toBe(15);
  tocar(uno('.modal-mini .btn-primary'));
  await tienda.alDia();
  // Both price steps are undone, 15 to 12 to 10, and the cost stays at 7 because its row wasn't
  // ticked.
  expect(tienda.t().getProducto('sal')).toMatchObject({ precio: 10, costo: 7 });
  expect(tienda.avisos().at(-1)).toBe('2 cambios revertidos.');
  // A row that has been reverted can't be chosen again.
  expect(fila('$15').getAttribute('aria-disabled')).toBe('true');
});

test('una subcategoría cambia de nombre en su lugar; si ya no se puede regresar, se dice y nada más', async () => {
  const onClose = vi.fn();
  const tienda = abrirTienda({ productos: [SAL] });
  const quitar = dibujar(tienda.con(<RenombrarCategorias onClose={onClose} />));
  const empezar = () => tocar(uno('[aria-label="Renombrar Harinas"]'));
  empezar();
  escribir(campo('Nombre nuevo'), 'aceite');
  // "aceite" clashes with "Aceite", so the check ignores case.
  expect(uno('.ca-edicion [role="alert"]').textContent).toBe('Ya hay una subcategoría «Aceite» aquí.');
  teclear('Escape');
  // Escape closes the form and not the window: onClose has no calls and the form is gone.
  expect([onClose.mock.calls.length, document.querySelector('.ca-edicion')]).toEqual([0, null]);
  empezar();
  escribir(campo('Nombre nuevo'), ' Harinas finas ');
  tocar(boton('Guardar'));
  await tienda.alDia();
  expect(tienda.t().getProducto('sal')?.sub).toBe('Harinas finas');
  expect(tienda.avisos()).toEqual(['Nombre cambiado.']);

  // Draws the log over the same store, so the rename just saved is the entry it shows.
  quitar(tienda.con(<HistorialDeCambios onClose={onClose} />));
  // Calls the store action directly, without the hook that writes to the log. The name no longer
  // matches the one the logged change left behind.
  tienda.t().renombrarSubcategoria('abarrotes', 'Harinas finas', 'Polvos');
  tocar(fila('Harinas finas'));
  tocar(boton('Revertir, 1'));
  tocar(uno('.modal-mini .btn-primary'));
  await tienda.alDia();
  // The question could be opened and confirmed; the refusal comes from the store as a notice, and
  // the row can still be ticked.
  expect(tienda.avisos().at(-1)).toMatch(/^Subcategoría: después volviste a cambiar nombre/);
  expect(fila('Harinas finas').getAttribute('aria-disabled')).toBe('false');
});

test('renombrar otra guarda el nombre que se dejó escrito; si no se puede, se queda para corregirlo', async () => {
  const tienda = abrirTienda({ productos: [SAL] });
  dibujar(tienda.con(<RenombrarCategorias onClose={() => {}} />));
  tocar(uno('[aria-label="Renombrar Harinas"]'));
  escribir(campo('Nombre nuevo'), 'aceite');
  tocar(uno('[aria-label="Renombrar Abarrotes"]'));
  // The duplicate keeps its form open with the text intact and the focus back in the box, although
  // another row was clicked.
  expect([campo('Nombre nuevo').value, document.activeElement]).toEqual(['aceite', campo('Nombre nuevo')]);
  escribir(campo('Nombre nuevo'), 'Polvos');
  tocar(uno('[aria-label="Renombrar Abarrotes"]'));
  await tienda.alDia();
  expect(tienda.t().getProducto('sal')?.sub).toBe('Polvos');
  // The valid name was saved by the click itself, and the form now open is the one for the
  // category.
  expect([campo('Nombre nuevo').value, document.activeElement]).toEqual(['Abarrotes', campo('Nombre nuevo')]);
});

test('con la hora de esta computadora mal, el cambio de nombre se apunta con la de la tienda', async () => {
  const TRES_DIAS = 3 * 86_400_000;
  const aqui = Date.now();
  // Puts the shared clock three days ahead of this machine's, so an entry dated with the local
  // time would fail the last check.
  aprenderLaHora(aqui + TRES_DIAS, aqui, aqui);
  // The learned time outlives the test, so it is set back to the local one for those that follow.
  onTestFinished(() => aprenderLaHora(Date.now(), Date.now(), Date.now()));
  const tienda = abrirTienda({ productos: [SAL] });
  dibujar(tienda.con(<RenombrarCategorias onClose={() => {}} />));
  tocar(uno('[aria-label="Renombrar Harinas"]'));
  escribir(campo('Nombre nuevo'), 'Polvos');
  tocar(boton('Guardar'));
  await tienda.alDia();
  expect(tienda.t().historialCambios[0]!.fecha).toBeGreaterThanOrEqual(aqui + TRES_DIAS);
});

test('guardar un nombre sin teclearlo no regresa el que otra caja le acaba de cambiar', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<RenombrarCategorias onClose={() => {}} />));
  tocar(uno('[aria-label="Renombrar Abarrotes"]'));
  // Stands for a rename made at another register while the form is open. As nothing was typed, the
  // box follows the new name, and saving finds no difference to write.
  tienda.t().renombrarCategoria('abarrotes', 'Despensa');
  await tienda.alDia();
  expect(campo('Nombre nuevo').value).toBe('Despensa');
  tocar(boton('Guardar'));
  expect(tienda.t().nombreCategoria('abarrotes')).toBe('Despensa');
});
