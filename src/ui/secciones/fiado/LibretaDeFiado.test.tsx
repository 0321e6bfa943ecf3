/*
 * Plays the credit book as a person would: each case sets up a shop with a few clients, draws a
 * component inside it, then types, taps or presses Enter and looks at the dialogs, the search box
 * or the client cards that result. Most of the weight is on the search, because what is typed
 * decides whom Enter charges a payment to, what name a new client starts with and who stays in
 * view. The last case draws the account window by itself, with callbacks that do nothing, to check
 * its subtitle.
 */
import { act } from 'react';
import { expect, it } from 'vitest';
import { abono, cargo, cliente } from '../../../reglas/clientes/ejemplos.prueba.ts';
import { abrirTienda, abrirTiendaComoEmpleado } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import {
  boton,
  campo,
  dibujar,
  escribir,
  teclear,
  textos,
  tocar,
  uno,
} from '../../componentes/pruebas/dibujar.tsx';
import { EstadoDeCuenta } from './EstadoDeCuenta.tsx';
import { LibretaDeFiado } from './LibretaDeFiado.tsx';

it.each([
  ['Cliente nuevo', 'clientes', 'Dar de alta y editar clientes'],
  ['Añadir número', 'clientes', 'Dar de alta y editar clientes'],
  ['Registrar abono', 'fiar', 'Fiar y recibir abonos'],
])('«%s» solo abre su ventana a quien la puede guardar', (nombre, permiso, falta) => {
  // Owing 50 puts the client in the list, which holds debtors only; the empty phone is there for
  // the «Añadir número» row.
  const clientes = [cliente({ deuda: 50, telefono: '' })];
  // First without permissions, where one notice and no dialog are expected, then with the one the
  // row names, where it is the reverse.
  for (const permisos of [[], [permiso]]) {
    const tienda = abrirTiendaComoEmpleado(permisos, { clientes });
    const quitar = dibujar(tienda.con(<LibretaDeFiado />));
    tocar(boton(nombre));
    expect(document.querySelector('[role="dialog"]') !== null).toBe(permisos.length > 0);
    expect(tienda.avisos()).toEqual(
      permisos.length > 0 ? [] : [`No tienes permiso para «${falta}». Pídeselo al dueño.`],
    );
    // The dialog is looked up in the whole document, so each pass has to leave it empty for the
    // next.
    quitar(null);
  }
});

it('después de atender a quien se buscó, lo que se teclee busca a otro', () => {
  const clientes = [cliente({ nombre: 'Elvia', deuda: 50 })];
  dibujar(abrirTienda({ clientes }).con(<LibretaDeFiado />));
  const buscador = campo('Buscar cliente por nombre o teléfono');
  escribir(buscador, 'elvia');
  tocar(boton('Registrar abono'));
  tocar(boton('Cancelar'));
  // With no field focused, the key has to reach the search box by itself. It must replace the old
  // search: «b», not «elviab».
  (document.activeElement as HTMLElement).blur();
  teclear('b');
  expect(buscador.value).toBe('b');
});

it.each([
  ['juan p', 'Juan Pérez'],
  // Si lo escrito no habla de uno que deba, el primer Enter solo propone.
  ['juan', null, 'Juan Pérez'],
  ['betto', null, null],
  ['rosa', null, null],
])('en la libreta, «%s» y Enter abre el abono de %s, y otro Enter, de %s', (texto, ...abren) => {
  // «juan» fits two debtors, so the first Enter opens nothing and the second goes to the one owing
  // 90. Rosa is named exactly but owes 0: she is proposed and still cannot be the target, and
  // Rosalía, who does owe, must not take her place.
  const deben = { Mariana: 500, 'Juan Pérez': 90, 'Juan Ruiz': 50, Rosalía: 40, Rosa: 0 };
  const clientes = Object.entries(deben).map(([nombre, deuda]) => cliente({ id: nombre, nombre, deuda }));
  dibujar(abrirTienda({ clientes }).con(<LibretaDeFiado />));
  const buscador = campo('Buscar cliente por nombre o teléfono');
  escribir(buscador, texto);
  buscador.focus();
  for (const quien of abren) {
    teclear('Enter');
    // A null `quien` stays null and so matches the null of having no dialog open.
    expect(document.querySelector('[role="dialog"] h3')?.textContent ?? null).toBe(
      quien && `Abonar a ${quien}`,
    );
  }
});

it('Enter le abona a quien propuso, aunque otra caja cambie quién debe más', async () => {
  // The debts come out as 90 for Juan Ruiz and 89 for Juan Pérez.
  const clientes = ['Juan Ruiz', 'Juan Pérez'].map((nombre, i) =>
    cliente({ id: nombre, nombre, deuda: 90 - i }),
  );
  const tienda = abrirTienda({ clientes });
  dibujar(tienda.con(<LibretaDeFiado />));
  const buscador = campo('Buscar cliente por nombre o teléfono');
  escribir(buscador, 'juan');
  buscador.focus();
  teclear('Enter');
  const propuesto = uno('.fiado-enter').textContent;
  // The order is turned around and the first drops from 90 to 10, so a proposal worked out again
  // could land on the other. He still owes something, which he must to remain the target.
  await act(async () => tienda.llega('clientes', ([primero, otro]) => [otro!, { ...primero!, deuda: 10 }]));
  expect(uno('.fiado-enter').textContent).toBe(propuesto);
  // Con otra letra se busca a otro.
  escribir(buscador, 'jua');
  // Writing forgets the proposal, and two clients still fit «jua», so nobody is offered.
  expect(textos('.fiado-enter')).toEqual([]);
});

it('a quien se buscó y no estaba se le da de alta con lo escrito, y queda a la vista aunque no deba', () => {
  const clientes = [cliente({ nombre: 'Elvia', deuda: 50 })];
  dibujar(abrirTienda({ clientes }).con(<LibretaDeFiado />));
  const buscador = campo('Buscar cliente por nombre o teléfono');
  escribir(buscador, 'tomasa');
  tocar(boton('Cliente nuevo'));
  escribir(campo('Referencia'), 'la de las flores');
  tocar(boton('Agregar a la libreta'));
  // A new client owes nothing and would not be among the debtors; the card shows because the
  // screen searches for the name just saved.
  expect(document.querySelector('.ficha-cliente')?.textContent).toContain('tomasa (la de las flores)');
  (document.activeElement as HTMLElement).blur();
  teclear('b');
  expect(buscador.value).toBe('b');
});

// Saving rewrites the search with the new name; left at «chayo», it would no longer find Rosario.
it('a quien se le cambia el nombre se le sigue viendo, aunque ya no sea lo que se buscó', () => {
  dibujar(abrirTienda({ clientes: [cliente({ nombre: 'Chayo', deuda: 50 })] }).con(<LibretaDeFiado />));
  escribir(campo('Buscar cliente por nombre o teléfono'), 'chayo');
  for (const nombre of ['Ver cuenta', 'Editar datos']) tocar(boton(nombre));
  escribir(campo('Nombre o apodo'), 'Rosario');
  tocar(boton('Guardar datos'));
  expect(document.querySelector('.ficha-cliente')?.textContent).toContain('Rosario');
});

// With «hoy» the date comes from the movements, and with none there is nothing to say; any other
// text is repeated as it stands. Month 10 is November, since months count from zero.
it.each([
  [
    'hoy',
    [abono(), cargo({ fecha: new Date(2025, 10, 3, 12) })],
    ' · en la libreta desde el 3 de noviembre de 2025',
  ],
  ['hoy', [], ''],
  ['hace 2 años', [cargo()], ' · en la libreta desde hace 2 años'],
])('un cliente apuntado «%s» dice desde cuándo está en la libreta', (desde, movimientos, dice) => {
  const clientes = [cliente({ desde, movimientos })];
  const nada = () => {};
  const hacer = { onAbonar: nada, onEditar: nada, onDevolver: nada, onPerdonar: nada, onCorregir: nada };
  const cuenta = <EstadoDeCuenta clienteId="mora" onClose={nada} {...hacer} />;
  dibujar(abrirTienda({ clientes }).con(cuenta));
  expect(textos('.modal-h p')).toEqual([`Sin teléfono${dice}`]);
});
