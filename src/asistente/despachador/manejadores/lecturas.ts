import { type Dicho, numeroDicho } from '../../../reglas/palabras/dicho.ts';
import { sinNumerosDeLosProductos } from '../../../reglas/palabras/numerosDelNombre.ts';
import { resolverEntidad } from '../../../reglas/palabras/resolverEntidad.ts';
import { textoParaBuscar } from '../../../reglas/palabras/textoBusqueda.ts';
import { numeroPositivo, valorUtil } from '../../../reglas/palabras/valorUtil.ts';
import type { ValorTienda } from '../../../state/tienda/tienda.ts';

/** Cómo se leen los argumentos de un modelo: lo que nadie dijo queda en null o vacío, y la tarea lo pregunta. */

export const cifra = (valor: unknown, dicho: Dicho | null): number | null =>
  numeroDicho(numeroPositivo(valor), dicho);

const DICE_TODO =
  /\b(?:tod[oa]s?|complet[oa]s?|enter[oa]|liquid\w*|sald\w*|a mano|(?:su|la) (?:cuenta|deuda)|lo que (?:(?:me|le) )?deb\w+)\b/;

/** Pagar todo lo que se debe tiene que haberse dicho; si también se dijo cuánto, vale esa cifra. */
export const pagaTodo = (valor: unknown, monto: number | null, dicho: Dicho | null): boolean =>
  valor === true && (!dicho || (monto === null && DICE_TODO.test(textoParaBuscar(dicho.ultimo))));

export const siNo = (valor: unknown): boolean | null => (typeof valor === 'boolean' ? valor : null);

export function correoDicho(valor: unknown, dicho: Dicho | null): string {
  const correo = valorUtil(valor);
  return !dicho || dicho.todo.toLowerCase().includes(correo.toLowerCase()) ? correo : '';
}

/** El producto del que se habla, y lo dicho sin los números de su nombre: las cantidades se buscan ahí. */
export function leerProducto({ productos }: ValorTienda, nombre: unknown, dicho: Dicho | null) {
  const cual = resolverEntidad(productos, nombre, 'producto', dicho);
  return { cual, productoId: cual.id, limpio: sinNumerosDeLosProductos(cual, dicho) };
}
