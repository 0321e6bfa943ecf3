import { conciliarNombre } from '../../../reglas/palabras/conciliarNombre.ts';
import { cambiarDicho, type Dicho, loPendiente, numeroDicho } from '../../../reglas/palabras/dicho.ts';
import { docenasDichas, numerosDichos } from '../../../reglas/palabras/numerosDichos.ts';
import { numerosEnPalabras } from '../../../reglas/palabras/numerosEnPalabras.ts';
import { puedeSerNombre } from '../../../reglas/palabras/otroDelQueSeHabla.ts';
import { buscarParecido, type Nombrado } from '../../../reglas/palabras/resolverEntidad.ts';
import { textoParaBuscar } from '../../../reglas/palabras/textoBusqueda.ts';

/** En una frase se dicen varias cifras, y el modelo a veces toma la de otra cosa. */

export const sinPartes = (dicho: Dicho, partes: readonly string[]): Dicho =>
  cambiarDicho(dicho, (texto) => partes.reduce((queda, parte) => queda.replace(parte, ' '), texto));

export const EMPAQUE = /^(?:caj|paquet|rej|bult|costal|charol|bols)/;
const MEDIDA = /^(?:kilo|litro|gramo|pieza|lata|botella|frasco|sobre|tira|docena|peso|varo)/;

/** De quién o de qué se habla ahí. "Me dio 200" no nombra a Dionisio, ni "20 bolsas" a las de la basura. */
function nombradosEn<T extends Nombrado>(lista: readonly T[], parte: string): T[] {
  const sinMedidas = textoParaBuscar(parte).replace(/(\d+) (\w+)/g, (todo, cuantos, cosa) =>
    EMPAQUE.test(cosa) || MEDIDA.test(cosa) ? cuantos : todo,
  );
  return buscarParecido(lista, sinMedidas).filter(({ nombre }) => conciliarNombre(nombre, parte, true));
}

/** "Lupita y Rosa me pagaron 100 cada una". */
const CADA_QUIEN = /\bcada (?:un[oa]|quien)\b/;

export const diceCifras = (partes: readonly string[]): boolean => numerosDichos(partes.join(' , ')).size > 0;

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
    const nombrados = nombradosEn(lista, parte);
    return nombrados.length > 0 && !nombrados.includes(uno);
  });
  const suyas = partes.filter((parte) => !deOtros.includes(parte));
  const deLosDos = compartida || CADA_QUIEN.test(textoParaBuscar(dicho.ultimo));
  return deLosDos && !diceCifras(suyas) ? dicho : sinPartes(dicho, deOtros);
}

/** En "2 pepsis 3 doritos", sin comas, el 3 es de los doritos. */
export function sinLoContadoDeOtros<T extends Nombrado>(
  lista: readonly T[],
  uno: T | undefined,
  dicho: Dicho | null,
): Dicho | null {
  if (!dicho || !uno) return dicho;
  const contados = dicho.ultimo.match(/(?<![\d.,]|\bde )\d+ \p{L}{4,}/gu) ?? [];
  const deOtros = contados.filter((parte) => {
    const nombrados = nombradosEn(lista, parte);
    return nombrados.length > 0 && !nombrados.includes(uno);
  });
  return sinPartes(dicho, deOtros);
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
  /(?<!\b(?:descuento|rebaja|aumento) )\b(?:el|del|d[ií]a)(?: d[ií]a)?(?: (?:lunes|martes|mi[eé]rcoles|jueves|viernes|s[aá]bado|domingo))? \d{1,2}(?![.,]?\d|\s*(?:%|x|por|de desc|pesos))/gi;

/** En "el 24 llegaron 12", son 12. */
export const sinFechas = (dicho: Dicho | null): Dicho | null =>
  dicho && cambiarDicho(dicho, (texto) => texto.replace(FECHA, ' '));

const DEBE = /\bdeb(?:[eo]|er|en|emos|ia|ian|iamos)\b|\bfiad|\bles? (?:qued|falt)/;
const SE_PAGA = /\b(?:pag|abon|liquid|dio|dieron|dar|doy|di|traj)\w*/;
const LE_DI_CAMBIO = /\bde (?:cambio|vuelto)\b|\ble (?:regres|devolv|devuelv)\w*/;

/**
 * En "le debo 2000 a la coca, le doy 500" y en "me pagó 300 con un billete de 500" se dicen dos cifras, y se paga una. Si
 * solo se dijo lo que se debe, eso se paga. Y si hubo cambio, lo que dio no es lo que pagó.
 */
export function sinLoQueDebe(dicho: Dicho | null): Dicho | null {
  if (!dicho) return null;
  const partes = dicho.ultimo.split(/[,;](?!\d)|\b(?:y|pero|con|de l[oa]s)\b/);
  if (LE_DI_CAMBIO.test(textoParaBuscar(dicho.ultimo)))
    return sinPartes(
      dicho,
      partes.filter((parte) => !/\b(?:pag|abon|liquid)/.test(textoParaBuscar(parte))),
    );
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

/** Si esa cifra es de otra cosa: en "vendí 2500 y gasté 600", el 600 no es lo que se ganó. */
export const seDijoDe = (cifra: number | null, otraCosa: RegExp, dicho: Dicho | null): boolean =>
  cifra !== null && otraCosa.test(alrededorDe(cifra, dicho)?.antes ?? '');

const DE_CADA_UNO =
  /^(?:\d\d )?(?:pesos? |varos )?(?:c u\b|cada\b|(?:el|la|por) (?:kilo|litro|pieza|caja|paquete|un))/;

/** "A 20 el kilo": es lo de uno, no lo de todos. */
const esDeCadaUno = (cifra: number, dicho: Dicho | null): boolean => {
  const lugar = alrededorDe(cifra, dicho);
  return lugar !== null && (/\ba$/.test(lugar.antes) || DE_CADA_UNO.test(lugar.despues));
};

/** "Me la dejaron en 13", "me subieron el huevo a 38". "Me la dejas en 20" es lo que se pide. */
const LE_CUESTA =
  /\b(?:me (?:l[oa]s? )?(?:cuest\w+|costo|costaron|sal[eio]\w*|llego|llegaron|(?:dej|baj|cobr)(?:o|aron)|(?:d|vend|sub)(?:io|ieron))|pagu\w*|compr\w*)(?: (?:el|la|los|las) \w+)?(?: en| a)?$/;
const DE_OTRA_MEDIDA = /^(?:pesos? |varos )?(?:el|la|por) (?:medi|cuart|caj|paquet|docen)/;

/** "Me cuesta 30", "2 por 35" y "15 el medio kilo" no son a cómo se vende uno. */
export function noEsElPrecio(cifra: number, dicho: Dicho | null): boolean {
  const { antes = '', despues = '' } = alrededorDe(cifra, dicho) ?? {};
  return (
    LE_CUESTA.test(antes) ||
    /\b(?:\d+|dos|tres|cuatro) por$|(?<!\bde )\b\d+ en$/.test(antes) ||
    DE_OTRA_MEDIDA.test(despues)
  );
}

/** De "dos docenas" el modelo entendió 2. */
export function noSonTantasDocenas(cifra: number, limpio: Dicho | null): boolean {
  const docenas = docenasDichas(limpio?.ultimo ?? '');
  return docenas.length > 0 && !docenas.includes(cifra);
}

/** En "tiré 3 de los 10 que llegaron" y en "de 10 tiré 3", son 3. */
export const esDeLosQueHabia = (cifra: number, dicho: Dicho | null): boolean =>
  /\bde l[oa]s$|^de$/.test(alrededorDe(cifra, dicho)?.antes ?? '');

const SE_COBRO = /\b(?:pagu|cobr|cost|gast)\w*(?: en| de| por)?$|(?<!\bde )\b\d+ en$/;
/** "Cobra 3 cocas" sí; "cobra 50 de jamón" son pesos. */
const COBRA_TANTOS = /\bcobra[rs]?(?:me|l[ea]s?)? #(?! ?(?:(?:de|por|el|l[ao]s?|cada|pesos?|varos)\b|$))/;
const SIGUE_EL_NUMERO = /^(?:(?:kilos?|litros?) )?y (?:medi[oa]|cuarto)\b|^cuartos?\b/;

/** "Me cobraron 340", "24 cada caja" y el 3 de "tres cuartos" no dicen cuántos son. */
export function noSeCuenta(cifra: number | null, dicho: Dicho | null): boolean {
  const lugar = cifra === null ? null : alrededorDe(cifra, dicho);
  if (!lugar || !Number.isInteger(cifra)) return false;
  return (
    (SE_COBRO.test(lugar.antes) && !COBRA_TANTOS.test(`${lugar.antes} # ${lugar.despues}`)) ||
    /^cada (?:un|caj|paq)/.test(lugar.despues) ||
    SIGUE_EL_NUMERO.test(lugar.despues)
  );
}

/** En "2 por 40" son dos piezas y cuarenta pesos, aunque el modelo los haya puesto al revés. */
export const ordenDelPaquete = (valor: number | null, piezas: number | null, dicho: Dicho | null) =>
  valor !== null && seDijoDe(piezas, /\b(?:por|x)$/, dicho)
    ? { valor: piezas, piezas: valor }
    : { valor, piezas };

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
  return esDeCadaUno(total, dicho) || seCuentan(total, dicho) ? null : numeroDicho(total, limpio);
}

const LLEGARON = /\b(?:lleg|traj|recib|surt)\w*$/;

/** "3 bolsas" y "llegaron 10" no son dinero, si también se dijo cuánto fue. */
function seCuentan(cifra: number, dicho: Dicho): boolean {
  const { antes = '', despues = '' } = alrededorDe(cifra, dicho) ?? {};
  const seDijoOtra = [...numerosDichos(dicho.ultimo)].some((otra) => otra > 1 && otra !== cifra);
  const cosa = despues.split(' ')[0] ?? '';
  return seDijoOtra && ((cosa.endsWith('s') && puedeSerNombre(cosa)) || LLEGARON.test(antes));
}

const SOLO_UNA_PARTE = /\b(?:menos|de a|mitad de|(?:\d+|dos|tres|cuatro|cinco) de)$/;

/**
 * "Todo menos 100", "la mitad de 100" y "con tres de a cien" no son 100. En "3 bolsas de hielo, fueron 90" tampoco son 3
 * pesos.
 */
export const noEsLoPagado = (cifra: number | null, dicho: Dicho | null): boolean =>
  cifra !== null &&
  dicho !== null &&
  (SOLO_UNA_PARTE.test(alrededorDe(cifra, dicho)?.antes ?? '') || seCuentan(cifra, dicho));
