const NO_SE_ADMITE = /[\\/:*?"<>|]/g;
const LARGO = 80;

interface OpcionesDeNombre {
  /** Lo que ocupa el lugar de cada signo que no se admite. */
  por?: '_' | ' ';
  /** Cómo se llama si no queda nada. */
  sinNombre?: string;
}

/** El nombre sin lo que Windows no admite en un archivo; todavía sin extensión. */
export const nombreDeArchivo = (
  nombre: string,
  { por = '_', sinNombre = '' }: OpcionesDeNombre = {},
): string =>
  nombre.trim().replace(NO_SE_ADMITE, por).replace(/\s+/g, ' ').trim().slice(0, LARGO) || sinNombre;
