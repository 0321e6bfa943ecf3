import { leerMonto } from '../../base/dinero.ts';
import { sinAcentos } from '../../base/texto.ts';
import { type Dicho, loPendiente } from './dicho.ts';
import { NUMEROS_EN_PALABRAS } from './numerosEnPalabras.datos.ts';
import { numerosEnPalabras } from './numerosEnPalabras.ts';
import { textoParaBuscar } from './textoBusqueda.ts';

const DIA_EN_PALABRAS = [...NUMEROS_EN_PALABRAS]
  .filter(([, valor]) => valor >= 1 && valor <= 31)
  .map(([palabra]) => palabra);
const DIA = `(?:\\d{1,2}|treinta y uno|${DIA_EN_PALABRAS.join('|')})`;
const MES = '(?:enero|febrero|marzo|abril|mayo|junio|julio|agosto|sep?tiembre|octubre|noviembre|diciembre)';
/** Que la fecha no se lleve un pedazo de una cantidad: "ese día 12,500". */
const EMPIEZA = '(?<![\\w.,/-])';
const TERMINA = '(?![\\w/-]|[.,]\\d)';

const FECHAS = [
  '\\d{4}-\\d{2}-\\d{2}',
  '\\d{1,2}([/-])\\d{1,2}\\1\\d{4}',
  `${DIA}(?: de)? ${MES}(?:(?: del?)? (?:19|20)\\d{2}${TERMINA})?`,
  '(?:dia|fecha) \\d{1,2}',
].map((fecha) => new RegExp(EMPIEZA + fecha + TERMINA, 'g'));

const MONTO_ESCRITO = /[+-]?\$?\d+(?:[.,]\d+)*/g;

/** Las cantidades completas: ni sus partes, ni las que llevan "menos", ni las de una fecha. */
function montosDichos(dicho: string): Set<number | null> {
  const sinFechas = FECHAS.reduce(
    (texto, fecha) => texto.replace(fecha, ' '),
    sinAcentos(dicho).replace(/\s+/g, ' '),
  );
  const palabras = textoParaBuscar(sinFechas).split(' ');
  return new Set([
    ...(sinFechas.match(MONTO_ESCRITO) ?? []).map(leerMonto),
    ...numerosEnPalabras(palabras)
      .filter(({ desde }) => palabras[desde - 1] !== 'menos')
      .map(({ total }) => total),
  ]);
}

/** Para lo que se apunta de un día pasado, donde nadie revisa contra el cajón: solo la cantidad exacta. */
export const cifraDicha = (valor: number | null, dicho: Dicho | null): number | null =>
  valor === null || !dicho || montosDichos(loPendiente(dicho)).has(valor) ? valor : null;
