import { PASO_CERRAR_SI_HAY_VENTANA, trasMarca } from '../../tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';

export const SIN_PERMISO: PasoDeTutorial = {
  di: 'Para esto hace falta un permiso que tú no tienes. Si te toca hacerlo, pídeselo al dueño de la tienda.',
  foco: null,
};

/**
 * Lo que empieza por un botón que no todos tienen: a quien le falta se le dice por qué no se le enseña. El primer paso
 * trae en `si` el botón y pone una `marca`; los demás la esperan.
 */
export const conPermiso = ([primero, ...siguen]: readonly PasoDeTutorial[]): readonly PasoDeTutorial[] =>
  primero?.marca === undefined
    ? []
    : [
        { ...primero, sino: primero.sino ? { ...primero.sino, sino: SIN_PERMISO } : SIN_PERMISO },
        ...siguen.map((paso) => trasMarca(primero.marca!, paso)),
      ];

/** Abre una ventana, enseña en ella lo que toca y la cierra sin guardar. */
export const enSuVentana = (
  abrir: readonly PasoDeTutorial[],
  ...pasos: readonly PasoDeTutorial[]
): readonly PasoDeTutorial[] => conPermiso([...abrir, ...pasos, PASO_CERRAR_SI_HAY_VENTANA]);
