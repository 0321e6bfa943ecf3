/*
 * Wraps an explanation's own steps between a walk to its section and a walk back to the Manual,
 * hands them to the tutorial runner as one tutorial, and passes on the runner's answer.
 */
import type { IdSeccion } from '../../reglas/configuracion/secciones.ts';
import { tutorialActivo } from '../../state/tutorial/tutorial.ts';
import { FRASE_DE_REGRESO, fraseDeIda } from '../comunes/idaYRegreso.ts';
import type { Explicacion, PasoDeTutorial } from '../pasos/tipos.ts';
import { iniciarTutorial } from './corredor.ts';

/** Las explicaciones del Manual: va a su sección, enseña y regresa. */

const ida = (modulo: IdSeccion): PasoDeTutorial => ({
  di: fraseDeIda(modulo),
  foco: null,
  tras: [{ menu: modulo }],
});

const REGRESO: PasoDeTutorial = { di: FRASE_DE_REGRESO, foco: null, tras: [{ ir: 'manual' }] };

/** Contesta si llegó a su final. */
export async function correrExplicacion(explicacion: Explicacion | null | undefined): Promise<boolean> {
  // With nothing to explain, or with a tutorial already running, nothing starts and the answer is
  // false.
  if (!explicacion || tutorialActivo()) return false;
  const { id, titulo, modulo, pasos, sinVolver, alEmpezar, alTerminar } = explicacion;
  return iniciarTutorial({
    id: `manual:${id}`,
    titulo,
    pasos: [
      ...(modulo && modulo !== 'manual' ? [ida(modulo)] : []),
      ...pasos,
      ...(sinVolver ? [] : [REGRESO]),
    ],
    alEmpezar,
    alTerminar,
  });
}
