import { tutorialActivo } from '../../state/tutorial/tutorial.ts';
import type { Explicacion, PasoDeTutorial } from '../pasos/tipos.ts';
import { TITULOS_DE_SECCION } from '../piezas/titulos.ts';
import { iniciarTutorial } from './corredor.ts';

/** Las explicaciones del Manual: va a su sección, enseña y regresa. */

const FRASE_DE_REGRESO = 'Eso es todo. Regreso al Manual.';

const ida = (modulo: NonNullable<Explicacion['modulo']>): PasoDeTutorial => ({
  di: `Esto se hace en ${TITULOS_DE_SECCION[modulo] ?? modulo}, en el menú de la izquierda. Vamos.`,
  foco: null,
  tras: [{ menu: modulo }],
});

const REGRESO: PasoDeTutorial = { di: FRASE_DE_REGRESO, foco: null, tras: [{ ir: 'manual' }] };

/** Contesta si llegó a su final. */
export async function correrExplicacion(explicacion: Explicacion | null | undefined): Promise<boolean> {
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
