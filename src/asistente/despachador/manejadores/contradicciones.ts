import { type Dicho, loPendiente } from '../../../reglas/palabras/dicho.ts';
import { numerosEnPalabras } from '../../../reglas/palabras/numerosEnPalabras.ts';
import { singular, tokensDe } from '../../../reglas/palabras/singular.ts';
import { textoParaBuscar } from '../../../reglas/palabras/textoBusqueda.ts';
import { valorUtil } from '../../../reglas/palabras/valorUtil.ts';
import type { AccionIA } from '../../../state/ia/tipos.ts';
import { leerSiNo, pideVaciar } from '../../edicion/lectura.ts';
import { siONoDicho } from '../reescribir.ts';
import { alrededorDe, EMPAQUE } from './deQueEsCadaCifra.ts';

/** Cuando el modelo entendió lo contrario de lo que se dijo. */

const SUBE = /\b(?:sub|aument|increment)\w*|\d (?:pesos? |varos )?mas\b/;
const BAJA = /\b(?:baj|rebaj|reduc|quit|descu?ent|descont)\w*|\d (?:pesos? |varos )?menos\b/;

/** Si una cifra se dijo como "a 20", que es en cuánto queda; sin decirse en ese mensaje, nada. */
function seDijoComoPrecio(cifra: number, dicho: Dicho | null): boolean | undefined {
  const lugar = alrededorDe(Math.trunc(Math.abs(cifra)), dicho);
  return lugar ? /\b(?:a|en)$/.test(lugar.antes) : undefined;
}

function dicePorciento(cifra: number, dicho: string): boolean {
  const cuanto = Math.abs(cifra);
  if (new RegExp(`(?<![\\d.,])${cuanto} ?(?:%|por ?ciento)`, 'i').test(dicho)) return true;
  const palabras = textoParaBuscar(dicho).split(' ');
  return numerosEnPalabras(palabras).some(
    ({ total, hasta }) => total === cuanto && /^por ?ciento/.test(palabras.slice(hasta + 1).join(' ')),
  );
}

/** Dijo cuánto cambia, y no en cuánto queda. */
export function pideSubirOBajar(dicho: Dicho): boolean {
  const texto = textoParaBuscar(dicho.ultimo);
  return SUBE.test(texto) !== BAJA.test(texto);
}

/** "Súbele 2" no es "ponla a 2", "bájale 2" no es subirle, y "10%" no son 10 pesos. */
export function contradiceLoDicho(cifra: number, esAjuste: boolean, dicho: Dicho | null): boolean {
  if (dicePorciento(cifra, dicho?.ultimo ?? '')) return true;
  const texto = textoParaBuscar(dicho?.ultimo);
  const sube = SUBE.test(texto);
  if (sube === BAJA.test(texto)) return false;
  const esPrecio = seDijoComoPrecio(cifra, dicho);
  return esAjuste ? esPrecio === true || cifra > 0 !== sube : esPrecio === false;
}

const DEBE = new RegExp(
  [
    /\b(?:fie|fio|fiale|fiarle|fiad[oa]s?|(?:apunta|anota|carga|pon)(?:le|selo)|prest\w+)\b/,
    /\ble (?:di|dimos|doy)\b/,
    /\bme (?:va a|debe|quedo a deber)\b/,
    /\b(?:quedo (?:de|en)|quiere|(?:va|iba) a) (?:pag|abon|liquid)\w*|\bprometio\b/,
    /\bno (?:me )?(?:ha |han )?(?:pag|abon)\w*/,
  ]
    .map(({ source }) => source)
    .join('|'),
);
const PAGO =
  /(?<!\bno )\bme (?:pag|abon|dio|dieron|liquid|traj|deposit|transfir)\w*|\b(?:un|el|su) (?:abono|pago)\b|\b(?:abono de|de abono)\b|\b(?:vino|paso) a (?:pag|abon|liquid|dej)/;

export const LUEGO =
  /\b(?:manana|luego|despues|al rato|al ratito|quincena|otra semana|el (?:lunes|martes|miercoles|jueves|viernes|sabado|domingo))\b/;
const YA_PAGO = /\bme (?:pag|abon|liquid|deposit)(?:o|aron)\b|\bme (?:dio|dieron|trajo|transfirio)\b/;

/** "Le fié 200", "no me ha pagado" y "mañana me paga" son lo contrario de un abono. */
export function diceQueDebe(dicho: Dicho | null): boolean {
  const texto = textoParaBuscar(dicho?.ultimo);
  if (/\bme (?:paga|abona|da|trae|liquida)n?\b/.test(texto) && LUEGO.test(texto) && !YA_PAGO.test(texto))
    return true;
  return DEBE.test(texto) && !PAGO.test(textoParaBuscar(dicho && loPendiente(dicho)));
}

const SIN_PAGARLE = /\bno (?:l[eo]s? )?(?:he |hemos )?(?:pag|abon|liquid|di)\w*/;

const LE_QUEDO_A_DEBER = /\bqued\w* a deber(?:le)?\b|\bfiad[oa]s?\b|\bme fi\w+/;
const LE_VOY_A_PAGAR = /\bles? (?:pago|abono|doy|liquido)\b/;

/** "No le he pagado los 800", "le quedé a deber 800" y "mañana le pago" no son un pago; "no le he pagado, págale" sí. */
export function diceQueNoHaPagado(dicho: Dicho | null): boolean {
  const texto = textoParaBuscar(dicho?.ultimo);
  if (LE_VOY_A_PAGAR.test(texto) && LUEGO.test(texto)) return true;
  const sinPagar = [SIN_PAGARLE, LE_QUEDO_A_DEBER].find((forma) => forma.test(texto));
  return sinPagar !== undefined && !/\b(?:pag|abon|liquid|les? di\b)\w*/.test(texto.replace(sinPagar, ''));
}

const ENTRA =
  /\b(?:met[ei]\w*|entr(?:o|aron|a|e)|recib\w+|cobr\w+)\b|\bme (?:pag|di[eo]|dej|deposit|regres|reembols|transfir|prest)\w*/;
const SALE =
  /\b(?:sac|tom)(?:[aeo]|amos|aron|ar)\b|\b(?:saqu|agarr|retir|pagu|gast|compr)\w*|(?<!\bme )\bprest\w*|\bles? (?:di|doy|pago)\b|\bme (?:llev|cobr)\w*/;

/** "Metí 200 a la caja" no es sacarlos, ni "me pagaron la renta" un gasto. */
export function vaAlReves(haciaDonde: 'entra' | 'sale', dicho: Dicho | null): boolean {
  const texto = textoParaBuscar(dicho?.ultimo);
  const [entra, sale] = [ENTRA.test(texto), SALE.test(texto)];
  return entra !== sale && (haciaDonde === 'entra') === sale;
}

/** Lo que se contó con esa cifra: en "llegaron dos cajas", "cajas". */
function contado(cifra: number | null, dicho: Dicho | null): string {
  const lugar = cifra === null ? null : alrededorDe(cifra, dicho, { laPrimera: true });
  return lugar?.despues.split(' ')[0] ?? '';
}

/** "20 pesos de jitomate" no son 20 kilos. */
export const sonPesos = (cifra: number | null, dicho: Dicho | null): boolean =>
  /^(?:pesos?|varos)$/.test(contado(cifra, dicho));

/** "2 cajas" no son 2 piezas. */
export const sonEmpaques = (cifra: number | null, dicho: Dicho | null): boolean =>
  EMPAQUE.test(contado(cifra, dicho));

/** "Dame 4 huevos", de los que se venden por kilo, no son 4 kilos. */
export function sonPiezasSueltas(cifra: number | null, nombre: string, dicho: Dicho | null): boolean {
  const cosa = contado(cifra, dicho);
  return cosa.endsWith('s') && tokensDe(nombre).includes(singular(cosa));
}

/** "250 gramos" no son 250 kilos. */
export const sonGramos = (cifra: number | null, dicho: Dicho | null): boolean =>
  /^(?:g|grs?|gramos?)$/.test(contado(cifra, dicho));

const QUITA = /\b(?:quit|borr|elimin)\w*/;
const AGREGA = /\b(?:dame|deme|agreg\w*|pon\w*|ech\w*|sum\w*)\b/;
const VACIA = /\b(?:vaci\w*|limpi\w*|cancel\w*|tod[oa]s?|de cero|(?:el|este) ticket|la venta)\b/;

/** Agregar lo que se pidió quitar se cobraría. "No le pongas papas" no es pedir que se agreguen. */
export function quitaDelTicket(quitar: unknown, dicho: Dicho | null): boolean {
  const texto = textoParaBuscar(dicho?.ultimo);
  return (
    QUITA.test(loQueSePide(dicho)) || (quitar === true && (NO_LO_HAGAS.test(texto) || !AGREGA.test(texto)))
  );
}

const SE_ACABA = /\b(?:quit|borr|elimin|cancel|termin|acab|desactiv)\w*|\b(?:ya no|sin|deja de)\b/;

/** Pidió "3x2", y el modelo entendió "2x1". */
export function esOtraPromocion(tipo: string | null, dicho: Dicho | null): boolean {
  const dicha = /\b\dx\d\b/.exec(textoParaBuscar(dicho?.ultimo))?.[0];
  return dicha !== undefined && tipo !== dicha;
}

const AGREGA_MAS = /\b(?:dame|deme|ponme|agreg\w*|ech\w*|sum\w*|mas)\b/;

/** "Ponme 3 más" no es dejarlo en 3. */
export const seDejaEnEso = (exacta: unknown, dicho: Dicho | null): boolean =>
  exacta === true && !(dicho && AGREGA_MAS.test(textoParaBuscar(dicho.ultimo)));

/** Una promoción o una forma de venta se quita solo si eso se pidió. */
export const pideQuitarla = (dicho: Dicho | null): boolean =>
  !dicho || SE_ACABA.test(textoParaBuscar(loPendiente(dicho)));

/** Quitar una cosa no es vaciar el ticket. */
export const vaciaElTicket = (vaciar: unknown, dicho: Dicho | null): boolean =>
  vaciar === true && (!dicho || VACIA.test(textoParaBuscar(dicho.ultimo)));

const SE_ARREPINTIO =
  /^(?:(?:no|ya|mejor|siempre|gracias|ay|bueno|pues|ah|oye|perdon) )*(?:no(?: quiero)?|nel|esper(?:a|ate)|aguanta|dej[ae]l[oa]|olvidal[oa]|cancelal[oa]|no l[oa] (?:hagas|toques)|no hagas nada|me equivoque)(?: (?:asi|gracias|por favor|porfa))*$/;

const LE = '(?:me |se )?(?:l[eoa]s? )?';
const HAGAS =
  '(?:subas|bajes|cambies|pongas|borres|quites|apuntes|registres|cobres|agregues|perdones|mandes|saques|pagues|elimines|' +
  'abras|cierres|canceles|imprimas|des)';
const HICIERAS =
  '(?:(?:sub|pus|hic)ieras|(?:baj|cambi|borr|quit|apunt|cobr|agreg|perdon|mand|sac|pag|elimin)aras)';
const NO_TE_PEDI = '(?:no (?:quiero|te (?:dije|pedi))|nunca (?:te )?(?:dije|pedi)) que';

/** En "María me abonó 300, no le cobres más" sí hay algo que apuntar. */
const DE_QUE_SE_HABLA = '(?:(?:a|al|el|la|los|las|ya|no|mejor|oye|ay|pero) (?:(?!me )\\w+ ){0,5})?';

/** "No le subas", "a la coca no le subas", "no quiero que le subas", "nunca dije que le subieras". */
const NO_LO_HAGAS = new RegExp(`^${DE_QUE_SE_HABLA}(?:n[oi]|${NO_TE_PEDI}) ${LE}(?:${HAGAS}|${HICIERAS})\\b`);
const LO_QUE_SI =
  /\b(?:(?:mejor|sino|solo|nomas) \w+|dal[eoa]s? de baja|(?:sube|(?<!\bde )baja|pon|cambia|borra|quita|apunta|registra|cobra|agrega|manda|saca|paga|imprime|abre|cierra|elimina|recuerda|dame|haz)(?:me)?(?:l[eoa]s?)?)\b/;

/** "A Marinela no la borres": el "no" también es de lo que va antes. */
const A_QUIEN_NO = 'al? (?:(?!me |no )\\w+ ){1,5}';
const OTRA_COSA = new RegExp(
  `(?=\\b${A_QUIEN_NO}n[oi]\\b)|(?<!\\b${A_QUIEN_NO})(?=\\bn[oi]\\b)|(?=${LO_QUE_SI.source})`,
);

/** "No le pagues a Marinela, elimínala" son dos, con coma o sin ella: cada "no" habla de lo suyo. */
const partesDe = (dicho: Dicho | null): string[] =>
  (dicho?.ultimo ?? '')
    .split(/[,.;:!?]|\bpero\b/i)
    .flatMap((parte) => textoParaBuscar(parte).split(OTRA_COSA));

const NO_HAY_QUE_HACERLO = new RegExp(
  `^${DE_QUE_SE_HABLA}no ${LE}(?:(?:quiero|hay que|(?:voy|vamos|vayas) a) )?\\w+[aei]r(?:l[eoa]s?)?\\b`,
);
const pideQueNo = (parte: string): boolean =>
  [SE_ARREPINTIO, NO_LO_HAGAS, NO_HAY_QUE_HACERLO].some((forma) => forma.test(parte.trim()));

const loQueSePide = (dicho: Dicho | null): string =>
  partesDe(dicho)
    .filter((parte) => !pideQueNo(parte))
    .join(', ');

/** En "no borres a Marinela, borra a Bimbo" se habla de Bimbo. */
export const sinLoQueNoSePide = (dicho: Dicho | null): Dicho | null =>
  dicho && { ...dicho, ultimo: loQueSePide(dicho) || dicho.ultimo };

/** Las que se piden siempre con el mismo verbo: se sabe si el "no" era de ellas. */
const SE_PIDE_CON: ReadonlyMap<string, RegExp> = new Map([
  ['eliminar_registro', /\b(?:elimin|borr|quit)\w*|\bde baja\b/],
  ['quitar_pedido', QUITA],
  ['pagar_proveedor', /(?<!\bme )\bpag(?!ad|o\b)\w*/],
  ['perdonar_deuda', /\bperdon\w*/],
]);
/** "No borres a Bimbo, mejor a Marinela". */
const ESTE_SI = /^(?:mejor|sino|solo|nomas) (?:al?|el|l[ao]s? de|\d+)\b/;

const DEJA_DE_HACERSE =
  /\b(?:cobres|des(?!.* de baja)|apuntes|imprimas|abras|mandes|pongas(?!.* en pausa)|cierres)\b/;
const QUE_QUITAN = ['eliminar_registro', 'quitar_pedido', 'perdonar_deuda'];

/** Lo que se va a hacer es apagar, quitar o perdonar. Sin valor, un dato toma el "no" de la frase. */
const quitaAlgo = (
  { herramienta, argumentos: { valor, quitar, tipo } }: AccionIA,
  dicho: Dicho | null,
): boolean =>
  QUE_QUITAN.includes(herramienta) ||
  quitar === true ||
  tipo === 'quitar' ||
  (herramienta === 'editar_dato' &&
    (leerSiNo(valor) === false ||
      pideVaciar(String(valor)) ||
      valor === 'pausado' ||
      (valor === 'empleado' && pideQueMande(dicho)) ||
      (!valorUtil(valor) && siONoDicho(textoParaBuscar(dicho?.ultimo)) === 'no')));

/**
 * "Mejor no", "a la coca no le subas": lo que se pide es que no se haga. Si además se pide otra cosa, esa sí. Y "ya no
 * cobres con tarjeta" es pedir que se apague.
 */
export function seArrepintio(dicho: Dicho | null, accion: AccionIA): boolean {
  const texto = textoParaBuscar(dicho?.ultimo);
  if (SE_ARREPINTIO.test(texto)) return true;
  const verbo = SE_PIDE_CON.get(accion.herramienta);
  const suyas = verbo ? partesDe(dicho).filter((parte) => verbo.test(parte) || ESTE_SI.test(parte)) : [];
  if (suyas.length > 0) return suyas.every(pideQueNo);
  const loDemas = loQueSePide(dicho);
  if (!NO_LO_HAGAS.test(texto) || LO_QUE_SI.test(loDemas) || PAGO.test(loDemas)) return false;
  return !(DEJA_DE_HACERSE.test(texto) && quitaAlgo(accion, dicho));
}

/** "No quiero la promoción": se pide quitarla, no ponerla. */
export const noLaQuiere = (dicho: Dicho | null): boolean =>
  /^(?:ya )?no quiero\b/.test(textoParaBuscar(dicho?.ultimo));

const REGRESO_DINERO =
  /\b(?:regres|reembols)\w*|\bdinero\b|\bles? (?:di|devolvi|pague)\b|\b(?:pesos?|varos)\b/;

/** Que trajeran algo de vuelta no dice que salió dinero del cajón. */
export const diceQueDevolvioDinero = (dicho: Dicho | null): boolean =>
  !dicho || REGRESO_DINERO.test(textoParaBuscar(dicho.ultimo));

const MANDA = /\b(?:duen|soci|administra|encargad)\w*|\b(?:todo|igual que yo)\b/;

/** Un acceso de dueño lo puede todo: tiene que pedirse. */
export const pideQueMande = (dicho: Dicho | null): boolean =>
  !dicho || MANDA.test(textoParaBuscar(dicho.ultimo));
