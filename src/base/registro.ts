/** Si es un objeto común, de campos: ni lista, ni fecha, ni nada con clase propia. */
export function esRegistro(valor: unknown): valor is Record<string, unknown> {
  if (typeof valor !== 'object' || valor === null) return false;
  const prototipo = Object.getPrototypeOf(valor);
  return prototipo === Object.prototype || prototipo === null;
}

/** Sus campos; ninguno si no es un registro. */
export const comoRegistro = (valor: unknown): Record<string, unknown> => (esRegistro(valor) ? valor : {});

/**
 * Lo que es de la tienda. Los campos que empiezan con "__" solo le sirven a la nube para guardarlo, y una versión más
 * nueva puede ponerle otros.
 */
export function sinMarcas<R extends object>(registro: R): R {
  const suyo = {} as R;
  for (const campo in registro) if (!campo.startsWith('__')) suyo[campo] = registro[campo];
  return suyo;
}

/** Cada campo es el mismo; los registros que lleven dentro no se comparan por su contenido. */
export function mismosCampos(a: object, b: object): boolean {
  const claves = Object.keys(a) as (keyof typeof a)[];
  return claves.length === Object.keys(b).length && claves.every((k) => Object.is(a[k], b[k]));
}
