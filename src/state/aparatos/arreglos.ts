/*
 * Proposes the next setting to change after a failed printer or drawer test, and works out a
 * scale's unit from two weights. For a symptom it builds an ordered list of fixes and returns the
 * first whose key has not been tried. Nothing is applied or remembered here: the caller merges the
 * patch and passes back the keys already used.
 */
import type { PinCajon, UnidadBascula } from '../../base/tipos/aparatos.ts';
import type { IdPagina } from './opciones.datos.ts';
import type { AjustesAparatos, AjustesCajon, AjustesTicketera } from './sanearAjustes.ts';

/** Cuando una prueba sale mal, qué cambiar antes de volver a probar. Lo que ya se probó no se repite. */

export type SintomaTicketera = 'simbolos' | 'nada' | 'angosta';

export interface Arreglo<Ajustes> {
  clave: string;
  parche: Partial<Ajustes>;
  /** Lo que se acaba de hacer. */
  di: string;
}

/**
 * The order matters: the search only moves forward from the current page, so 'ascii', which gives
 * up accents, comes last.
 */
export const ORDEN_PAGINAS: readonly IdPagina[] = ['pc850', 'pc858', 'wpc1252', 'ascii'];
const PINES: readonly PinCajon[] = [0, 1, 2];

export function siguienteArreglo(
  aparato: 'ticketera',
  sintoma: SintomaTicketera,
  ajustes: AjustesAparatos,
  probados: readonly string[],
): Arreglo<AjustesTicketera> | null;
export function siguienteArreglo(
  aparato: 'cajon',
  sintoma: 'noAbrio',
  ajustes: AjustesAparatos,
  probados: readonly string[],
): Arreglo<AjustesCajon> | null;
export function siguienteArreglo(
  aparato: 'ticketera' | 'cajon',
  sintoma: SintomaTicketera | 'noAbrio',
  { ticketera, cajon }: AjustesAparatos,
  probados: readonly string[],
): Arreglo<AjustesTicketera> | Arreglo<AjustesCajon> | null {
  const arreglos =
    aparato === 'cajon'
      ? sintoma === 'noAbrio'
        ? otraSenal(cajon)
        : []
      : sintoma === 'simbolos'
        ? [...otraTabla(ticketera), ...dibujada(ticketera, 'Imprimí otra hoja, ahora dibujada por Windows.')]
        : sintoma === 'nada'
          ? dibujada(ticketera, 'Imprimí otra hoja, ahora dibujada por el controlador de Windows.')
          : sintoma === 'angosta'
            ? otroPapel(ticketera)
            : [];
  // Null means that every fix for this symptom has been tried, or that there was none.
  return arreglos.find(({ clave }) => !probados.includes(clave)) ?? null;
}

const otraTabla = ({ pagina }: AjustesTicketera): Arreglo<AjustesTicketera>[] =>
  ORDEN_PAGINAS.slice(ORDEN_PAGINAS.indexOf(pagina) + 1).map((id) => ({
    clave: `pagina:${id}`,
    parche: { pagina: id, acentos: id !== 'ascii' },
    di:
      id === 'ascii'
        ? 'Imprimí otra hoja, ahora sin acentos.'
        : 'Imprimí otra hoja con otra tabla de letras.',
  }));

const dibujada = ({ conexion, grafico }: AjustesTicketera, di: string): Arreglo<AjustesTicketera>[] =>
  conexion === 'windows' && !grafico ? [{ clave: 'grafico', parche: { grafico: true }, di }] : [];

function otroPapel({ papel: actual }: AjustesTicketera): Arreglo<AjustesTicketera>[] {
  const papel = actual === '58' ? '80' : '58';
  // The key leaves out the width, so once 58 has become 80 the fix counts as tried and does not
  // flip back.
  return [{ clave: 'papel', parche: { papel }, di: `Imprimí otra hoja para papel de ${papel} mm.` }];
}

/** Solo si lo abre la ticketera: el que va a la computadora abre con cualquier señal. */
const otraSenal = ({ via, pin: actual }: AjustesCajon): Arreglo<AjustesCajon>[] =>
  via === 'ticketera'
    ? PINES.filter((pin) => pin !== actual).map((pin) => ({
        clave: `pin:${pin}`,
        parche: { pin },
        di: pin === 2 ? 'Mandé la señal de las ticketeras Star.' : 'Mandé la otra señal de apertura.',
      }))
    : [];

const LIBRAS_POR_KILO = 2.20462;
/**
 * Relative and exclusive: a ratio counts as 1000 when it lies between 970 and 1030.
 */
const TOLERANCIA = 0.03;

/** La unidad en que habla una báscula, por lo que leyó Tarvi y lo que marca de verdad, en kilos. */
export function unidadPorProporcion(leido: unknown, dicho: unknown): Exclude<UnidadBascula, 'auto'> | null {
  // Null and empty text become 0 and undefined becomes NaN; the positive check below rejects them
  // all, which also prevents a division by zero.
  const [a, b] = [Number(leido), Number(dicho)];
  if (!(a > 0 && b > 0)) return null;
  const cerca = (valor: number, de: number) => Math.abs(valor - de) / de < TOLERANCIA;
  // Reading 500 for 0.5 kg gives 1000, so 'g'; 4.41 for 2 kg gives 2.205, so 'lb'; 0.002 for 2 kg
  // gives 'kg' through the inverse ratio.
  if (cerca(a / b, 1000)) return 'g';
  if (cerca(a / b, LIBRAS_POR_KILO)) return 'lb';
  return cerca(b / a, 1000) ? 'kg' : null;
}
