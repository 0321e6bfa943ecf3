/*
 * Builds the tour of each section that has one and expects the script checker to return an empty
 * list, one test case per section.
 */
import { expect, it } from 'vitest';
import { SECCIONES } from '../../reglas/configuracion/secciones.ts';
import { fallasDeGuion } from '../pasos/guion.prueba.ts';
import { armarTour } from '../progreso.ts';
import { hayTour } from './indice.ts';

it.each(SECCIONES.filter(({ id }) => hayTour(id)))(
  'el recorrido de $nombre dice lo que hace',
  async ({ id }) => {
    const recorrido = await armarTour(id, { repetir: false, primero: true });
    expect(fallasDeGuion(recorrido?.pasos ?? [])).toEqual([]);
  },
);
