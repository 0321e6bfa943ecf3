/*
 * Puts the step for the corte tab ahead of the steps it receives, passes those through siSePuede
 * with the given target, and gives the first one a closing explanation for when its content is not
 * there.
 */
import { ABRIR_CAJA } from '../../tutoriales/comunes/corte.ts';
import { PASO_PESTANA_CORTE } from '../../tutoriales/comunes/secciones.ts';
import { siSePuede } from '../../tutoriales/pasos/armar.ts';
import type { ObjetivoDeTutorial, PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { SIN_PERMISO } from './conPermiso.ts';

/**
 * Goes from blind corte to closed caja to SIN_PERMISO. enElCorte keeps a first step's own `sino`
 * and hangs this below it, replacing any `sino` nested deeper.
 */
const NO_SE_VE: PasoDeTutorial = {
  si: '.ciego',
  di: 'En tu tienda el corte es a ciegas: cuentas el dinero y escribes cuánto hay, sin ver cuánto debe haber. Por eso aquí no sale lo demás.',
  foco: '.ciego',
  sino: {
    si: ABRIR_CAJA,
    di: 'La caja está cerrada. Ábrela, y vuelve a pedirme que te enseñe.',
    foco: ABRIR_CAJA,
    sino: SIN_PERMISO,
  },
};

/** Lo que enseña algo de la pestaña del corte. Si no está a la vista, dice por qué. */
export const enElCorte = (
  puerta: ObjetivoDeTutorial,
  ...[primero, ...siguen]: readonly [PasoDeTutorial, ...PasoDeTutorial[]]
): readonly PasoDeTutorial[] => [
  PASO_PESTANA_CORTE,
  ...siSePuede(puerta, 'en-el-corte', [
    { ...primero, sino: primero.sino ? { ...primero.sino, sino: NO_SE_VE } : NO_SE_VE },
    ...siguen,
  ]),
];
