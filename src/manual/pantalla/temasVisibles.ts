import { recordarUltima } from '../../base/alDia.ts';
import { type Puede, puedeVerModulo } from '../../reglas/configuracion/secciones.ts';
import type { TemaDelManual } from '../explicaciones/crearExplicacion.ts';
import { MANUAL_COMPLETO } from '../explicaciones/manualCompleto.ts';

/** Lo que a esta persona le sirve: lo de las secciones a las que puede entrar. */
export const temasVisibles = recordarUltima((esDueno: boolean, puede: Puede): TemaDelManual[] =>
  MANUAL_COMPLETO.map((tema) => ({
    ...tema,
    tutoriales: tema.tutoriales.filter(({ modulo }) => !modulo || puedeVerModulo(modulo, esDueno, puede)),
  })).filter(({ tutoriales }) => tutoriales.length > 0),
);
