import { type IdSeccion, SECCIONES } from '../../reglas/configuracion/secciones.ts';

/** Cómo se nombra cada sección al hablar de ella: igual que en el menú. */
export const TITULOS_DE_SECCION = Object.fromEntries(
  SECCIONES.map(({ id, nombre }) => [id, nombre]),
) as Readonly<Record<IdSeccion, string>>;
