/*
 * Drives the guided dialog with the keyboard and the barcode reader, checking what Enter chooses
 * when options are typed, searched, scanned or proposed. Keys go one at a time to whatever has
 * focus, with short real waits so the dialog can redraw and move focus in between. Results are
 * read from the summary on screen, not from the store.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { producto, proveedor } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { DialogoGuiado } from '../../ui/compartido/guiado/DialogoGuiado.tsx';
import { abrirTienda } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import {
  alObedecer,
  boton,
  campo,
  dibujar,
  escanear,
  escribir,
  teclear,
  textos,
  tocar,
  uno,
} from '../../ui/componentes/pruebas/dibujar.tsx';
import { FLUJOS } from './indice.ts';

/**
 * Two of the four names contain 'Beto', which gives the ambiguous case below.
 */
const POCOS = ['Doña Meche', 'Don Beto', 'Chayo', 'Beto López'].map((nombre) => ({ id: nombre, nombre }));
/**
 * Eight people, enough for the dialog to show its search box; with four it does not.
 */
const MUCHOS = [...POCOS, ...[1, 2, 3, 4].map((n) => ({ id: `${n}`, nombre: `Vecina ${n}` }))];

// Aquí nada se desplaza.
Element.prototype.scrollIntoView ??= () => {};

/**
 * Waiting inside `act` lets React apply the updates that timers set off. Steps that change screen
 * use 300 ms instead of the default 60.
 */
const unInstante = (ms = 60) => act(() => new Promise((seguir) => setTimeout(seguir, ms)));
/**
 * Each key waits for the previous one to take effect; sent all at once, they would reach an
 * element that is about to lose focus.
 */
const pulsar = async (...teclas: string[]) => {
  for (const tecla of teclas) {
    teclear(tecla, { code: /\d/.test(tecla) ? `Digit${tecla}` : tecla });
    await alObedecer();
    await unInstante();
  }
};

/**
 * The same people are loaded as indebted clients and as suppliers, so one setup serves both the
 * 'abono' and 'pago_proveedor' flows.
 */
async function abrir(flujo: string, personas = POCOS) {
  const clientes = personas.map((persona) => cliente({ ...persona, deuda: 85 }));
  const tienda = abrirTienda({ clientes, proveedores: personas.map((persona) => proveedor(persona)) });
  dibujar(tienda.con(<DialogoGuiado flujo={FLUJOS.get(flujo)!} onTerminar={vi.fn()} onCancelar={vi.fn()} />));
  await unInstante();
}

const elegido = () => textos('.ag-resumen li strong')[0] ?? null;

// Typed text has to point to one person: 'Don b' fits only Don Beto, 'chelo' fits nobody, and
// 'beto' fits two, so the last two leave nothing chosen.
it.each([
  ['abono', 'chayo', 'Chayo'],
  ['pago_proveedor', 'Don b', 'Don Beto'],
  ['pago_proveedor', 'chelo', null],
  ['abono', 'beto', null],
])('en %s, sin buscador, "%s" y Enter eligen a %s', async (flujo, tecleado, quien) => {
  await abrir(flujo);
  // Spreading the string sends one key per character, spaces included.
  await pulsar(...tecleado, 'Enter');
  expect(elegido()).toBe(quien);
  if (quien) return;
  // Lo que se tecleó mal se borra, y de dos que se llaman igual se elige con las flechas.
  await pulsar(...[...tecleado].map(() => 'Backspace'), ...'bet', 'ArrowDown', 'Enter');
  expect(elegido()).toBe('Don Beto');
});

it('con buscador, Enter elige a quien salió aunque antes se hubiera elegido a otro', async () => {
  await abrir('abono', MUCHOS);
  uno('.ag-opcion').focus();
  await pulsar('1');
  // 'nadie' matches none of the eight, so the earlier choice made with key 1 stays; 'chayo' then
  // replaces it.
  for (const [buscado, quien] of [
    ['nadie', 'Doña Meche'],
    ['chayo', 'Chayo'],
  ] as const) {
    campo('Busca al cliente').focus();
    escribir(campo('Busca al cliente'), buscado);
    await pulsar('Enter');
    expect(elegido()).toBe(quien);
  }
});

it('lo que pasa por el lector queda elegido, y Enter sigue con eso aunque el cursor estuviera en otro', async () => {
  const productos = ['Atún', 'Sopa', 'Arroz'].map((nombre, i) =>
    producto({ id: nombre, nombre, codigo: `750000000000${i}` }),
  );
  // Only Atún and Sopa are offered. The code scanned below belongs to Arroz, so a scan must be
  // able to choose outside the offered options.
  const entre = productos.slice(0, 2).map(({ id, nombre }) => ({ id, nombre }));
  const suyo = { flujo: FLUJOS.get('conteo')!, opciones: entre, onTerminar: vi.fn(), onCancelar: vi.fn() };
  dibujar(abrirTienda({ productos }).con(<DialogoGuiado {...suyo} />));
  await unInstante();
  // Confirms that focus is on another product before scanning; otherwise the final check would not
  // show that the scan wins over the cursor.
  expect(document.activeElement?.textContent).toContain('Atún');
  escanear('7500000000002');
  await unInstante(300);
  await pulsar('Enter');
  await unInstante(300);
  expect(elegido()).toBe('Arroz');
  expect(uno('.ag-vista header small').textContent).toBe('Paso 2 de 2');
});

const abrirCon = async (flujo: string, previo = {}) => {
  const productos = [producto({ id: 'sopa', nombre: 'Sopa', stock: 5 })];
  const suyo = { flujo: FLUJOS.get(flujo)!, previo, onTerminar: vi.fn(), onCancelar: vi.fn() };
  dibujar(abrirTienda({ productos }).con(<DialogoGuiado {...suyo} />));
  await unInstante();
};

it('en un campo vacío, Enter pone la cantidad que propone', async () => {
  await abrirCon('devolucion', { productoId: 'sopa' });
  await pulsar('Enter');
  expect(elegido()).toBe('1 de Sopa');
});

it('donde se marcan varias y no hay ninguna, Enter marca en la que está', async () => {
  await abrirCon('reporte_pdf');
  await pulsar('Enter');
  // Se va un paso, y luego el otro toma el foco.
  await unInstante(300);
  await unInstante();
  await pulsar('Enter');
  expect(document.activeElement?.getAttribute('aria-pressed')).toBe('true');
});

it('las sueltas van después de las cajas; al corregir de qué producto eran, ni las cajas ni el precio se le quedan', async () => {
  const productos = [
    { id: 'refresco', nombre: 'Refresco', precio: 18, empaque: { nombre: 'Caja', contiene: 24 } },
    { id: 'sopa', nombre: 'Sopa', precio: 9 },
  ].map((uno) => producto({ ...uno, proveedorId: proveedor().id }));
  const suyo = { flujo: FLUJOS.get('reabastecer')!, onTerminar: vi.fn(), onCancelar: vi.fn() };
  dibujar(abrirTienda({ productos, proveedores: [proveedor()] }).con(<DialogoGuiado {...suyo} />));
  // Answers whatever has focus: a text field is filled in one go, and anything else receives the
  // answer as a single key. Enter then moves on, and the pause at the top lets the next step take
  // focus.
  const contestar = async (...respuestas: string[]) => {
    for (const respuesta of respuestas) {
      await unInstante(300);
      const enfocado = document.activeElement;
      if (enfocado instanceof HTMLInputElement) escribir(enfocado, respuesta);
      else await pulsar(respuesta);
      await pulsar('Enter');
    }
    await unInstante(300);
  };
  await contestar('refresco', '2', '3', '600', '20', '2', '2');
  // Two boxes of 24 plus 3 loose pieces: 2 × 24 + 3 = 51.
  expect(textos('.ag-resumen li strong')).toContain('51 pz');
  expect(textos('.ag-resumen li strong')).toContain('$20.00');

  tocar(boton('Editar'));
  await unInstante(300);
  tocar(uno('.ag-opcion'));
  await contestar('sopa');
  // Sopa has no box, so the question must be the plain quantity, with nothing left over from the
  // previous product.
  expect(uno('.ag-vista h3').textContent).toBe('¿Cuánto llegó?');
  await contestar('50');
  expect(uno('.ag-vista h3').textContent).toBe('Revisa antes de guardar');
  // Back to Sopa's own price of 9; the 20 typed for Refresco must not carry over.
  expect(textos('.ag-resumen li strong')).toContain('$9.00');
});
