/*
 * Shows the user how to use the Manual screen: search for a word, clear it, then open and close
 * one topic. The steps are one list read from top to bottom, and the screen itself carries the
 * state between them. A step that changes the screen sets a mark and says how to undo the change;
 * a later step puts the screen back and clears that mark.
 */
import { alumbrarEn, buscado, clicEn, escribirEn } from '../pasos/armar.ts';
import type { TourDeSeccion } from '../pasos/tipos.ts';

/**
 * Filled with merma and later emptied, either by the undo of manual-buscar or by the step that
 * clears that mark, so the tour reaches the topics with no search left in the box.
 */
const BUSCADOR = '.manual-buscar input';
const EXPLICACION = '.manual-tut';
/**
 * Clicked twice: the first click opens the topic and the second closes it. The second step depends
 * on the mark manual-tema, because without the first click it would open the topic while saying
 * that it closes.
 */
const PRODUCTOS = buscado('.manual-tema', 'Productos');

export const TOUR_MANUAL: TourDeSeccion = {
  titulo: 'Manual',
  pasos: [
    {
      di: 'Aquí te enseño cualquier cosa de la tienda, hablando y en la pantalla de verdad. No tienes que acordarte de nada.',
      foco: '.manual-hero',
    },
    {
      marca: 'manual-buscar',
      deshaz: [{ escribe: BUSCADOR, valor: '' }],
      di: 'Lo más rápido es buscar, con tus palabras y como te salga. Escribo merma, y aquí está todo lo que te puedo enseñar de eso.',
      foco: '.manual-buscar',
      durante: [
        escribirEn('escribo', BUSCADOR, 'merma'),
        alumbrarEn('aquí está', buscado(EXPLICACION, undefined, { todos: true })),
      ],
    },
    {
      di: 'Cada una dice de qué tema es, en qué sección se hace y cuánto dura. La tocas, y empiezo.',
      foco: EXPLICACION,
    },
    {
      limpia: 'manual-buscar',
      di: 'Borro lo que busqué, porque también puedes ir por temas.',
      foco: '.manual-buscar',
      durante: [{ en: 'borro', escribe: BUSCADOR, valor: '' }],
    },
    {
      di: 'Aquí están: las ventas, los productos, el fiado, la caja… Cada tema dice cuántas cosas te enseña.',
      foco: buscado('.manual-tema', undefined, { todos: true }),
    },
    {
      si: PRODUCTOS,
      marca: 'manual-tema',
      deshaz: [{ clic: '.manual-tema[data-elegido]' }],
      di: 'Abro el de Productos, y aquí sale todo lo suyo. Los demás temas se quedan a un lado, por si quieres cambiar.',
      foco: PRODUCTOS,
      durante: [clicEn('productos', PRODUCTOS), alumbrarEn('aquí sale', '.manual-detalle')],
    },
    {
      cuando: 'manual-tema',
      limpia: 'manual-tema',
      di: 'Si lo toco otra vez, se cierra.',
      foco: PRODUCTOS,
      durante: [clicEn('otra vez', PRODUCTOS)],
    },
    {
      di: 'Cuando escojas algo, te llevo a su sección, lo hago frente a ti y te regreso aquí. Para ver una sección completa está su botón de Tutorial, el del triángulo.',
      foco: null,
    },
  ],
};
