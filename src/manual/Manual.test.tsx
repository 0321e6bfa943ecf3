/*
 * Checks the Manual screen through its DOM: the switch between search results and topics, what is
 * remembered after an explanation, and which explanations an employee is offered. It also checks
 * the rounding of the durations shown beside them. The remembered search lives outside the
 * component, so it can outlast a remount within a test.
 */
import { act } from 'react';
import { expect, it } from 'vitest';
import { ponerEstadoTutorial } from '../state/tutorial/tutorial.ts';
import { abrirTienda, abrirTiendaComoEmpleado } from '../ui/compartido/pruebas/tiendaDePrueba.tsx';
import {
  boton,
  campo,
  dibujar,
  escribir,
  teclear,
  textos,
  tocar,
} from '../ui/componentes/pruebas/dibujar.tsx';
import { MANUAL_COMPLETO } from './explicaciones/manualCompleto.ts';
import { Manual } from './Manual.tsx';
import { duracionDeExplicacion } from './pantalla/duracionDeExplicacion.ts';

it('mientras hay algo escrito se ven los resultados; al borrarlo, el tema que estaba abierto', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<Manual />));
  tocar(boton('Fiado'));
  // The cards show their descriptions only while no topic is open.
  expect(textos('.manual-tema-d')).toEqual([]);
  expect(textos('.manual-tut-t')).toContain('Perdonar una deuda');

  const buscador = campo('Buscar en el Manual');
  // Como en las demás secciones, se empieza a teclear sin buscar el campo.
  teclear('c');
  expect(buscador.value).toBe('c');
  expect(document.activeElement).toBe(buscador);
  escribir(buscador, 'condonar una deuda');
  expect(textos('.manual-resultados h3')).toEqual(['Encontré 1 explicación']);
  // `\s` also matches the no-break space that the duration puts before «min».
  expect(textos('.manual-tut-d')[0]).toMatch(/^Fiado · En Fiado · \d\smin$/);
  teclear('Enter');
  expect(document.activeElement?.textContent).toMatch(/^Perdonar una deuda/);
  // «¿?» holds no word but is not blank, so it still counts as a search and gets the message for
  // no results.
  for (const nada of ['zapatos', '¿?']) {
    escribir(buscador, nada);
    expect(textos('.manual-resultados h3')[0]).toMatch(/^No encontré nada/);
  }

  // Spaces alone count as no search, and the topic opened at the start is still in state, so it
  // shows again.
  escribir(buscador, '  ');
  expect(textos('.manual-detalle h2')).toEqual(['Fiado']);
  tocar(boton('Fiado'));
  expect(textos('.manual-detalle')).toEqual([]);
});

it('al volver de una explicación sigue lo que se buscaba; quien llega por su cuenta empieza de cero', () => {
  const tienda = abrirTienda();
  const poner = dibujar(tienda.con(<Manual key="antes" />));
  // The tutorial state has to change before the remount, since the Manual reads it only when it
  // mounts. The new `key` forces that mount. An id beginning with `manual:` brings the search
  // back, and `null` starts blank.
  const llegar = (id: string | null) => {
    act(() => ponerEstadoTutorial({ activo: id !== null, id }));
    poner(tienda.con(<Manual key={id} />));
    return campo('Buscar en el Manual').value;
  };
  escribir(campo('Buscar en el Manual'), 'condonar una deuda');
  expect(llegar('manual:perdonar')).toBe('condonar una deuda');
  expect(textos('.manual-resultados h3')).toEqual(['Encontré 1 explicación']);
  expect(llegar(null)).toBe('');
});

it('a cada quien le explica solo las secciones a las que entra', async () => {
  const sinPermisos = abrirTiendaComoEmpleado([]);
  dibujar(sinPermisos.con(<Manual />));
  await sinPermisos.alDia();
  // Works out the expected number from the full manual by dropping the four modules closed to an
  // employee without permissions. Explanations with no module stay in.
  const suyas = MANUAL_COMPLETO.flatMap(({ tutoriales }) => tutoriales).filter(
    ({ modulo }) => !['reportes', 'configuracion', 'empleados', 'sucursales'].includes(modulo ?? ''),
  );
  expect(textos('.manual-hero p')[0]).toMatch(new RegExp(`^${suyas.length} explicaciones`));
  expect(textos('.manual-tema-t')).not.toContain('Empleados');
});

it.each([
  [1, '1\u00a0min'],
  [8, '1\u00a0min'],
  [9, '2\u00a0min'],
])('%i frases de diez segundos duran %s', (cuantas, dura) => {
  // At ten seconds each, eight sentences make 80 s, or 1.33 minutes, shown as 1; nine make 90 s,
  // or 1.5, shown as 2. The pair sits on either side of the rounding point. The first step has no
  // `di`, so silent steps must be accepted too.
  const paso = { di: 'a'.repeat(145) };
  expect(duracionDeExplicacion([{ foco: null }, ...Array(cuantas).fill(paso)])).toBe(dura);
});
