import { conciliarNombre } from '../../../reglas/palabras/conciliarNombre.ts';
import { cambiarDicho, type Dicho, loPendiente, numeroDicho } from '../../../reglas/palabras/dicho.ts';
import { docenasDichas, numerosDichos } from '../../../reglas/palabras/numerosDichos.ts';
import { numerosEnPalabras } from '../../../reglas/palabras/numerosEnPalabras.ts';
import { buscarParecido, type Nombrado } from '../../../reglas/palabras/resolverEntidad.ts';
import { textoParaBuscar } from '../../../reglas/palabras/textoBusqueda.ts';

/** En una frase se dicen varias cifras, y el modelo a veces toma la de otra cosa. */

const sinPartes = (dicho: Dicho, partes: readonly string[]): Dicho =>
  cambiarDicho(dicho, (texto) => partes.reduce((queda, parte) => queda.replace(parte, ' '), texto));

const diceCifras = (partes: readonly string[]): boolean => numerosDichos(partes.join(' , ')).size > 0;

/**
 * En "María me abonó 300 y Juan 200", el 300 no es de Juan. `compartida` es la que puede ser de los dos: "súbele 2 a la
 * coca y a la pepsi".
 */
export function loDichoDe<T extends Nombrado>(
  lista: readonly T[],
  uno: T | undefined,
  dicho: Dicho | null,
  compartida = false,
): Dicho | null {
  const partes = dicho?.ultimo.split(/[,;](?!\d)|\by\b/) ?? [];
  if (!dicho || !uno || partes.length < 2) return dicho;
  const deOtros = partes.filter((parte) => {
    // "Me dio 200" no nombra a Dionisio.
    const nombrados = buscarParecido(lista, parte).filter(({ nombre }) =>
      conciliarNombre(nombre, parte, true),
    );
    return nombrados.length > 0 && !nombrados.includes(uno);
  });
  const suyas = partes.filter((parte) => !deOtros.includes(parte));
  return compartida && !diceCifras(suyas) ? dicho : sinPartes(dicho, deOtros);
}

/** En "no fueron 3, fueron 2" y "no le pongas 20, mejor 22", la primera no vale. */
export function sinLoQueNoFue(dicho: Dicho | null): Dicho | null {
  const partes = dicho?.ultimo.split(/[,;](?!\d)|\b(?:sino|mejor)\b/) ?? [];
  const negadas = partes.filter((parte) => /^(?:ay |ya |que )*no\b/.test(textoParaBuscar(parte)));
  const lasDemas = partes.filter((parte) => !negadas.includes(parte));
  if (!dicho || !diceCifras(negadas) || !diceCifras(lasDemas)) return dicho;
  const sinHacer = negadas.reduce((queda, parte) => queda.replace(parte, ' '), loPendiente(dicho));
  return { ...dicho, sinHacer };
}

const FECHA =
  /\b(?:el|del|d[ií]a)(?: d[ií]a)?(?: (?:lunes|martes|mi[eé]rcoles|jueves|viernes|s[aá]bado|domingo))? \d{1,2}(?![.,]?\d|\s*(?:%|x|por|de desc|pesos))/gi;

/** En "el 24 llegaron 12", son 12. */
export const sinFechas = (dicho: Dicho | null): Dicho | null =>
  dicho && cambiarDicho(dicho, (texto) => texto.replace(FECHA, ' '));

const DEBE = /\bdeb(?:[eo]|en|emos|ia|ian|iamos)\b/;
const SE_PAGA = /\b(?:pag|abon|liquid|dio|dieron|dar|doy|di|traj)\w*/;

/**
 * En "le debo 2000 a la coca, le doy 500" y en "me pagó 300 con un billete de 500" se dicen dos cifras, y se paga una. Si
 * solo se dijo lo que se debe, eso se paga.
 */
export function sinLoQueDebe(dicho: Dicho | null): Dicho | null {
  if (!dicho) return null;
  const partes = dicho.ultimo.split(/[,;](?!\d)|\b(?:y|pero|con|de l[oa]s)\b/);
  const deDeuda = partes.filter((parte) => {
    const texto = textoParaBuscar(parte);
    return /^(?:un |uno )?billete\b/.test(texto) || (DEBE.test(texto) && !SE_PAGA.test(texto));
  });
  const lasDemas = partes.filter((parte) => !deDeuda.includes(parte));
  return deDeuda.length > 0 && diceCifras(lasDemas) ? sinPartes(dicho, deDeuda) : dicho;
}

/** Las palabras de antes y de después de una cifra, la última vez que se dijo; null si no está en ese mensaje. */
export function alrededorDe(
  cifra: number,
  dicho: Dicho | null,
  { laPrimera = false } = {},
): { antes: string; despues: string } | null {
  const palabras = textoParaBuscar(dicho?.ultimo).split(' ');
  const dicha = numerosEnPalabras(palabras).find(({ total }) => total === cifra);
  const escrita = String(Math.trunc(cifra));
  const enCifras = laPrimera ? palabras.indexOf(escrita) : palabras.lastIndexOf(escrita);
  const { desde, hasta } = dicha ?? { desde: enCifras, hasta: enCifras };
  if (desde < 0) return null;
  return { antes: palabras.slice(0, desde).join(' '), despues: palabras.slice(hasta + 1).join(' ') };
}

const DE_CADA_UNO =
  /^(?:\d\d )?(?:pesos? |varos )?(?:c u\b|cada\b|(?:el|la|por) (?:kilo|litro|pieza|caja|paquete|un))/;

/** "A 20 el kilo": es lo de uno, no lo de todos. */
const esDeCadaUno = (cifra: number, dicho: Dicho | null): boolean => {
  const lugar = alrededorDe(cifra, dicho);
  return lugar !== null && (/\ba$/.test(lugar.antes) || DE_CADA_UNO.test(lugar.despues));
};

const LE_CUESTA = /\b(?:me (?:l[oa]s? )?(?:cost|cuest|sal|dej|dier|vend|cobr)|pagu|compr)\w*(?: en| a)?$/;
const DE_OTRA_MEDIDA = /^(?:pesos? |varos )?(?:el|la|por) (?:medi|cuart|caj|paquet|docen)/;

/** "Me cuesta 30", "2 por 35" y "15 el medio kilo" no son a cómo se vende uno. */
export function noEsElPrecio(cifra: number, dicho: Dicho | null): boolean {
  const { antes = '', despues = '' } = alrededorDe(cifra, dicho) ?? {};
  return (
    LE_CUESTA.test(antes) || /\b(?:\d+|dos|tres|cuatro) por$/.test(antes) || DE_OTRA_MEDIDA.test(despues)
  );
}

/** De "dos docenas" el modelo entendió 2. */
export function noSonTantasDocenas(cifra: number, limpio: Dicho | null): boolean {
  const docenas = docenasDichas(limpio?.ultimo ?? '');
  return docenas.length > 0 && !docenas.includes(cifra);
}

/** En "tiré 3 de los 10 que llegaron", son 3. */
export const esDeLosQueHabia = (cifra: number, dicho: Dicho | null): boolean =>
  /\bde l[oa]s$/.test(alrededorDe(cifra, dicho)?.antes ?? '');

/** Lo que costó una entrega. De "30 kilos a 20 el kilo" el modelo saca 600, y está bien; los 20 no son el total. */
export function totalDicho(
  total: number | null,
  unidades: number | null,
  limpio: Dicho | null,
  dicho: Dicho | null,
): number | null {
  if (total === null || !dicho || !limpio) return total;
  const deUno = unidades ? total / unidades : 0;
  if (numerosDichos(limpio.ultimo).has(deUno) && esDeCadaUno(deUno, dicho)) return total;
  return esDeCadaUno(total, dicho) ? null : numeroDicho(total, limpio);
}

/** "Todo menos 100" y "con tres de a cien" no son 100. */
export const noEsLoPagado = (cifra: number | null, dicho: Dicho | null): boolean =>
  cifra !== null && /\b(?:menos|de a)$/.test(alrededorDe(cifra, dicho)?.antes ?? '');
