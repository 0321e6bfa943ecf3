/*
 * Holds the steps that wrap a section's own tour: a welcome placed before a person's first one,
 * and three closings. `armarTour` loads them on demand and picks one closing: the Manual's own for
 * that section, otherwise the first-tour or the ordinary one. A tour asked for again gets neither
 * welcome nor closing.
 */
import {
  ADELANTAR,
  BARRA,
  BUSCADOR_GENERAL as BUSCADOR,
  DEJAR_EL_BUSCADOR,
  PAUSA,
  RETROCEDER,
  TERMINAR,
} from '../comunes/marco.ts';
import { alumbrarEn, escribirEn } from '../pasos/armar.ts';
import type { PasoDeTutorial } from '../pasos/tipos.ts';

/** Lo que se dice una sola vez a cada persona, antes de su primer recorrido, y con lo que termina cada uno. */

const EMPECEMOS: PasoDeTutorial = {
  di: 'Cada sección tiene arriba su botón de Tutorial, el del triángulo, para oírme otra vez cuando quieras. Empecemos por esta.',
  // Con la caja cerrada, el punto de venta todavía no lo enseña.
  foco: { sel: '[data-guia=tutorial]', opcional: true },
};

/**
 * What a step changes on screen is put back within the run: the menu opens at "se abre así" and
 * closes at "en el teclado", and the word typed in the search box is cleared by
 * `DEJAR_EL_BUSCADOR`. That runs in the last step's `haz`, before it speaks, or as `deshaz` if the
 * tour stops earlier. Without a search box, the last step falls to its `sino`, the same sentence
 * with no cleanup.
 */
export const PASOS_DE_BIENVENIDA: readonly PasoDeTutorial[] = [
  {
    si: '.aviso-prueba',
    di: 'Hola. Esta es la tienda de prueba: todo es inventado, para que practiques. Te enseño Tarvi paso a paso: alumbro lo que explico y lo aprieto frente a ti.',
    foco: null,
    sino: {
      di: 'Hola. Te voy a enseñar Tarvi paso a paso. Alumbro lo que te explico y lo aprieto frente a ti, como si fuera tu mano.',
      foco: null,
    },
  },
  {
    di: 'Aquí en la esquina está mi barra. Con este botón me pones en pausa, y con el mismo sigo. La barra espaciadora hace lo mismo.',
    foco: PAUSA,
  },
  {
    di: 'Con la flecha izquierda repito lo que dije, y con la derecha paso a lo que sigue. Para ya no oírme, toca Terminar o la tecla Escape.',
    foco: [RETROCEDER, ADELANTAR, TERMINAR],
    durante: [
      alumbrarEn('la flecha izquierda', RETROCEDER),
      alumbrarEn('con la derecha', ADELANTAR),
      alumbrarEn('terminar', TERMINAR),
    ],
  },
  {
    di: 'Mientras explico, la barra se encoge para no estorbar. Pásale el ratón y regresan sus botones. Si tapa lo que te enseño, se sube sola.',
    foco: BARRA,
  },
  {
    di: 'Con Tarvi cobras con el lector y llevas inventario, fiado, proveedores y caja. Te digo cómo va la tienda. Sin internet todo sigue igual, y luego se sube solo.',
    foco: null,
  },
  {
    di: 'A la izquierda está el menú. Al pasar el ratón se abre así, con los nombres. Muchas secciones tienen también su número en el teclado.',
    foco: '.rail',
    durante: [
      { en: 'se abre así', menuAbierto: true },
      alumbrarEn('con los nombres', '.cajon'),
      { en: 'en el teclado', menuAbierto: false },
    ],
  },
  {
    si: BUSCADOR,
    marca: 'intro-buscar',
    deshaz: DEJAR_EL_BUSCADOR,
    di: 'Si no sabes dónde está algo, escríbelo aquí con tus palabras. Por ejemplo, merma. Te digo dónde está, y si lo tocas te llevo.',
    foco: '[data-guia=buscador]',
    durante: [escribirEn('por ejemplo', BUSCADOR, 'merma'), alumbrarEn('te digo', '.bg-lista')],
  },
  {
    ...EMPECEMOS,
    cuando: 'intro-buscar',
    si: BUSCADOR,
    limpia: 'intro-buscar',
    haz: DEJAR_EL_BUSCADOR,
    sino: EMPECEMOS,
  },
];

/**
 * `as const` keeps 'manual' as a literal; as a plain string it wouldn't fit the `IdSeccion` that
 * `menu` asks for. Both closings that use it must keep "te llevo" in their sentence, since that is
 * the cue.
 */
const TE_LLEVO = { en: 'te llevo', menu: 'manual' } as const;

export const CIERRE_PRIMER_TOUR: readonly PasoDeTutorial[] = [
  {
    di: 'Eso es todo por aquí. En el Manual te explico cada cosa más despacio: la buscas con tus palabras, o por tema. Te llevo para que lo conozcas.',
    foco: null,
    durante: [TE_LLEVO],
  },
];

export const CIERRE_DE_TOUR: readonly PasoDeTutorial[] = [
  {
    di: 'Listo. Si luego quieres repasar algo, búscalo en el Manual. Te llevo.',
    foco: null,
    durante: [TE_LLEVO],
  },
];

/**
 * No trip through the menu here, because this tour already ends in the Manual.
 */
export const CIERRE_TOUR_MANUAL: readonly PasoDeTutorial[] = [
  { di: 'Eso es todo. Cuando tengas una duda, el Manual está aquí, a un toque.', foco: null },
];
