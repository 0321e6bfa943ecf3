/*
 * Script of the guided tour about selling from several computers: an ordered list of steps, each
 * pairing a sentence with the element to look at. The last four repeat one selector in `si` and
 * `foco`, so both must change together. In the final step, `durante` is tied to "instala", a word
 * taken from its own `di`: rewording that sentence means revisiting this argument too.
 */
import { AGREGAR_OTRA_COMPUTADORA, LA_LLAVE, TUS_COMPUTADORAS } from '../comunes/secciones.ts';
import { alumbrarEn, buscado } from '../pasos/armar.ts';
import type { TourDeSeccion } from '../pasos/tipos.ts';

export const TOUR_SUCURSALES: TourDeSeccion = {
  titulo: 'Más sucursales',
  pasos: [
    {
      di: 'Puedes cobrar en varias computadoras, por ejemplo una en la entrada y otra al fondo. Comparten el inventario, la caja y la libreta.',
      foco: buscado('.page h2', 'sucursales'),
    },
    {
      si: TUS_COMPUTADORAS,
      di: 'Aquí está cada una: cómo se llama, cuánto vendió hoy y cuándo se usó.',
      foco: TUS_COMPUTADORAS,
    },
    {
      si: '.suc2-equipo-acc',
      di: 'Le puedes cambiar el nombre, mandarle un mensaje a su pantalla, o desactivarla si te la roban. Así ya no cobra, hasta que la actives.',
      foco: '.suc2-equipo-acc',
    },
    {
      si: LA_LLAVE,
      di: 'Con la llave se abre tu tienda en otra computadora. Y si esta se descompone, todo regresa con ella. Solo tú la ves: guárdala bien.',
      foco: LA_LLAVE,
    },
    {
      si: AGREGAR_OTRA_COMPUTADORA,
      di: 'Para agregar otra computadora, instala ahí Tarvi. Al abrirlo, di que ya tienes llave, escríbela y ponle nombre. Luego sale aquí, lista para cobrar.',
      foco: AGREGAR_OTRA_COMPUTADORA,
      durante: [alumbrarEn('instala', { ...buscado('.suc2-dos'), opcional: true })],
    },
  ],
};
