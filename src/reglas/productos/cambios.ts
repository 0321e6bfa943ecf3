/*
 * Cleans a partial product change on a copy: a table gives certain fields a reader that returns a
 * usable value, or undefined to drop the field. Fields without a reader pass through unchanged.
 */
import { leerNumero, redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';

/** Lo que se puede escribir de unos cambios a un producto: lo que no se entiende se ignora, lo demás se guarda. */
export function limpiarCambios(cambios: Partial<Producto>): Partial<Producto> {
  const limpios: Record<string, unknown> = { ...cambios };
  for (const [campo, leer] of Object.entries(LEER_CAMPO)) {
    // Null survives only on the removable fields, where it means "clear this"; precio: null goes
    // to its reader and is dropped.
    if (!(campo in limpios) || (limpios[campo] === null && SE_PUEDEN_QUITAR.has(campo))) continue;
    const limpio = leer(limpios[campo]);
    if (limpio === undefined) delete limpios[campo];
    else limpios[campo] = limpio;
  }
  return limpios as Partial<Producto>;
}

const noNegativo = (redondear: (n: number) => number) => (valor: unknown) => {
  const n = leerNumero(valor);
  return n === null || n < 0 ? undefined : redondear(n);
};
const pesos = noNegativo(redondearPesos);
const cantidad = noNegativo(redondearCantidad);

const LEER_CAMPO: Partial<Record<keyof Producto, (valor: unknown) => unknown>> = {
  // A blank name trims to '', which || turns into undefined, so it can't overwrite the stored
  // name.
  nombre: (valor) => (typeof valor === 'string' && valor.trim()) || undefined,
  precio: pesos,
  costo: pesos,
  precioMedio: pesos,
  precioCuarto: pesos,
  stock: cantidad,
  minimo: cantidad,
  ventaDiaria: cantidad,
  mayoreo: leerMayoreo,
};

/** Un null les quita lo que tenían. */
const SE_PUEDEN_QUITAR = new Set(['precioMedio', 'precioCuarto', 'mayoreo']);

function leerMayoreo(valor: unknown) {
  const mayoreo = (valor ?? {}) as Record<string, unknown>;
  const desde = leerNumero(mayoreo.desde) ?? 0;
  const precio = redondearPesos(leerNumero(mayoreo.precio) ?? 0);
  // Both numbers must be positive or the whole mayoreo is dropped: desde 0 with precio 10 gives
  // undefined.
  return desde > 0 && precio > 0 ? { ...mayoreo, desde, precio } : undefined;
}
