import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { proveedor } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { campo, dibujar, escribir, teclear, textos, uno } from '../../ui/piezas/pruebas/dibujar.tsx';
import { DialogoGuiado } from '../../ui/temas/guiado/DialogoGuiado.tsx';
import { abrirTienda } from '../../ui/temas/pruebas/tiendaDePrueba.tsx';
import { FLUJOS } from './indice.ts';

const POCOS = ['Doña Meche', 'Don Beto', 'Chayo', 'Beto López'].map((nombre) => ({ id: nombre, nombre }));
const MUCHOS = [...POCOS, ...[1, 2, 3, 4].map((n) => ({ id: `${n}`, nombre: `Vecina ${n}` }))];

// Aquí nada se desplaza.
Element.prototype.scrollIntoView ??= () => {};

const unInstante = (ms = 60) => act(() => new Promise((seguir) => setTimeout(seguir, ms)));
const pulsar = async (...teclas: string[]) => {
  for (const tecla of teclas) {
    teclear(tecla, { code: /\d/.test(tecla) ? `Digit${tecla}` : tecla });
    await unInstante();
  }
};

async function abrir(flujo: string, personas = POCOS) {
  const clientes = personas.map((persona) => cliente({ ...persona, deuda: 85 }));
  const tienda = abrirTienda({ clientes, proveedores: personas.map((persona) => proveedor(persona)) });
  dibujar(tienda.con(<DialogoGuiado flujo={FLUJOS.get(flujo)!} onTerminar={vi.fn()} onCancelar={vi.fn()} />));
  await unInstante();
}

const elegido = () => textos('.ag-resumen li strong')[0] ?? null;

it.each([
  ['abono', 'chayo', 'Chayo'],
  ['pago_proveedor', 'Don b', 'Don Beto'],
  ['pago_proveedor', 'chelo', null],
  ['abono', 'beto', null],
])('en %s, sin buscador, "%s" y Enter eligen a %s', async (flujo, tecleado, quien) => {
  await abrir(flujo);
  await pulsar(...tecleado, 'Enter');
  expect(elegido()).toBe(quien);
  if (quien) return;
  // Lo que se tecleó mal se borra, y de dos que se llaman igual se elige con las flechas.
  await pulsar(...[...tecleado].map(() => 'Backspace'), ...'bet', 'ArrowDown', 'Enter');
  expect(elegido()).toBe('Don Beto');
});

it('con buscador, Enter va a lo que salió aunque antes se hubiera elegido a otro', async () => {
  await abrir('abono', MUCHOS);
  uno('.ag-opcion').focus();
  await pulsar('1');
  for (const buscado of ['nadie', 'chayo']) {
    campo('Busca al cliente').focus();
    escribir(campo('Busca al cliente'), buscado);
    await pulsar('Enter');
  }
  expect(elegido()).toBe('Doña Meche');
  await pulsar('Enter');
  expect(elegido()).toBe('Chayo');
});
