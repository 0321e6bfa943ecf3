import type { Producto } from '../../../base/tipos/catalogo.ts';
import { type Dicho, loPendiente, numeroDicho, textoDicho } from '../../../reglas/palabras/dicho.ts';
import { sinNumerosDeLosProductos } from '../../../reglas/palabras/numerosDelNombre.ts';
import { compartenPalabra } from '../../../reglas/palabras/palabrasDeBusqueda.ts';
import { type Resolucion, resolverEntidad } from '../../../reglas/palabras/resolverEntidad.ts';
import { textoParaBuscar } from '../../../reglas/palabras/textoBusqueda.ts';
import { numeroPositivo, valorUtil } from '../../../reglas/palabras/valorUtil.ts';
import type { ValorTienda } from '../../../state/tienda/tienda.ts';
import { unaDe } from '../../../ui/compartido/guiado/lecturas.ts';
import { sonGramos, sonPiezasSueltas } from './contradicciones.ts';
import {
  esDeLosQueHabia,
  loDichoDe,
  noSeCuenta,
  noSonTantasDocenas,
  sinFechas,
  sinLoContadoDeOtros,
} from './deQueEsCadaCifra.ts';

/** Cómo se leen los argumentos de un modelo: lo que nadie dijo queda en null o vacío, y la tarea lo pregunta. */

export const cifra = (valor: unknown, dicho: Dicho | null): number | null =>
  numeroDicho(numeroPositivo(valor), dicho);

/** Lo que se apunta de un gasto o una salida, sin gente que nadie nombró: "Préstamo a Luis". */
export function notaDicha(valor: unknown, dicho: Dicho | null): string {
  const nota = textoDicho(valor, dicho);
  const nombres = nota
    .split(' ')
    .slice(1)
    .filter((palabra) => /^\p{Lu}\p{Ll}/u.test(palabra));
  return !dicho || nombres.every((nombre) => compartenPalabra(nombre, loPendiente(dicho))) ? nota : '';
}

const DICE_TODO =
  /\b(?:tod[oa]s?|complet[oa]s?|enter[oa]|liquid\w*|sald\w*|a mano|(?:su|la) (?:cuenta|deuda)|lo que (?:(?:me|le) )?deb\w+)\b/;

const SOLO_PARTE = /\b(?:mitad|parte|tercio|algo|poco|poquito|adelanto|casi|menos)\b/;

/** Pagar todo lo que se debe tiene que haberse dicho; si también se dijo cuánto, vale esa cifra. */
export function pagaTodo(valor: unknown, monto: number | null, dicho: Dicho | null): boolean {
  if (!dicho) return valor === true;
  const texto = textoParaBuscar(dicho.ultimo);
  return valor === true && monto === null && DICE_TODO.test(texto) && !SOLO_PARTE.test(texto);
}

/** De varias opciones, la que nombró la persona: el modelo a veces pone otra, y solo escoge si se nombraron varias. */
export function laQueSeDijo<T extends string>(
  opciones: Readonly<Record<T, RegExp>>,
  mandada: unknown,
  dicho = '',
): T | null {
  const texto = textoParaBuscar(dicho);
  const dichas = (Object.keys(opciones) as T[]).filter((cual) => opciones[cual].test(texto));
  return dichas.length === 1 ? dichas[0]! : unaDe(mandada, dichas);
}

export const siNo = (valor: unknown): boolean | null => (typeof valor === 'boolean' ? valor : null);

export function correoDicho(valor: unknown, dicho: Dicho | null): string {
  const correo = valorUtil(valor);
  return !dicho || loPendiente(dicho).toLowerCase().includes(correo.toLowerCase()) ? correo : '';
}

/**
 * El producto del que se habla, y lo dicho sin los números de su nombre, las fechas ni lo de otros productos: sus
 * cantidades se buscan ahí.
 */
export function leerProducto(
  { productos }: ValorTienda,
  nombre: unknown,
  dicho: Dicho | null,
  { compartida = false, estricto = false } = {},
) {
  const cual = resolverEntidad(productos, nombre, 'producto', dicho, estricto);
  const suyo = sinLoContadoDeOtros(productos, cual.uno, loDichoDe(productos, cual.uno, dicho, compartida));
  const limpio = sinNumerosDeLosProductos(cual, sinFechas(suyo));
  return { cual, productoId: cual.id, limpio };
}

/** Cuántos se dijeron, en lo que se vende: por kilo, "250 gramos" son un cuarto y "4 huevos" no se sabe. */
export function cuantoDe(
  { uno }: Resolucion<Producto>,
  valor: unknown,
  limpio: Dicho | null,
  dicho: Dicho | null,
): number | null {
  const cuanto = cifra(valor, limpio);
  if (cuanto === null || esDeLosQueHabia(cuanto, dicho) || noSeCuenta(cuanto, dicho)) return null;
  if (noSonTantasDocenas(cuanto, limpio)) return null;
  if (uno?.unidad !== 'kg') return cuanto;
  if (sonPiezasSueltas(cuanto, uno.nombre, dicho)) return null;
  return sonGramos(cuanto, dicho) ? cuanto / 1000 : cuanto;
}
