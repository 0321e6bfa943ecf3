/*
 * Plays drawn keystroke sequences against the reader on a faked clock and compares what is left
 * with what was meant. `sortearCaso` draws a place and the timed keys, and works out from them the
 * expected value, readings, orders and Enters. `hacer` dispatches those keys and does the writing
 * a browser would do, and `fallaDe` reduces the difference to one class of failure. All cases go
 * through the single `Lector` kept in `reparto.ts`, so `hacer` must let time pass and undo its
 * listeners and field before the next one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ponerValorNativo } from '../comunes/campos.ts';
import { oirTeclas } from '../teclado/teclado.ts';
import { seEscribeEn } from './campoDeRafaga.ts';
import { alPerderLecturas, escuchar } from './reparto.ts';

/*
 * Una mano teclea y la otra pasa productos, con los ritmos de personas y lectores de verdad. Quien lo sortea sabe qué se
 * quiso hacer, y eso tiene que quedar. Con otra semilla solo cuenta las fallas de cada clase y da ejemplos:
 * SEMILLA=7 CASOS=24000 npx vitest run src/ui/componentes/lector/alAzar
 */
const { SEMILLA, CASOS = '400' } = process.env;

/** De la peor a la más leve: un caso cuenta en la primera en la que falla. */
const FALLAS = [
  'un monto que no se tecleó, y el Enter del lector lo acepta',
  'un monto o una cantidad que no se tecleó',
  'el Enter del lector aprieta algo',
  'un código que no se pasó',
  'una orden de más o perdida',
  'otro texto en el buscador, o hay que pasarlo otra vez',
  'nadie pasó nada, y lo tecleado se toma por un código o se pierde',
] as const;
type Falla = (typeof FALLAS)[number];

/**
 * The limits in `QUEDAN` belong to this seed: adding, removing or reordering a draw changes the
 * cases, and they have to be measured again. Passing SEMILLA=2026 does not repeat this run,
 * because `RITMOS` then has one more entry to draw from.
 */
const SEMILLA_FIJA = 2026;
/** Las que quedan con esa semilla: casi todas, de lectores lentos que además se atrasan o sin cifra que compruebe su código. */
const QUEDAN: Partial<Record<Falla, number>> = {
  'un monto o una cantidad que no se tecleó': 8,
  'un código que no se pasó': 3,
  'una orden de más o perdida': 8,
};

/** Milisegundos por tecla. El de 60 no se distingue de quien teclea de prisa: solo se mide. */
const RITMOS = [2, 5, 15, 30, 40, 50, ...(SEMILLA ? [60] : [])];
/** Cada cuánto le pregunta la computadora al teclado. */
const PUERTO_MS = 8;

interface Lugar {
  /** Sin campo, cada tecla es un atajo. */
  campo?: { type?: string; inputMode?: string; value?: string; esperaLecturas?: boolean };
  /**
   * `hacer` registers no listener here, so each code passed is expected as one 'perdido'.
   */
  nadieEspera?: boolean;
}
const LUGARES: Readonly<Record<string, Lugar>> = {
  cobro: { campo: { type: 'number' }, nadieEspera: true },
  'cantidad del ticket': { campo: { inputMode: 'decimal', value: '1' } },
  conteo: { campo: { type: 'number' } },
  buscador: { campo: { esperaLecturas: true } },
  'sin campo': {},
};

const CIFRAS = '0123456789';
const LETRAS = 'ABCDEFGHJKLMNPQRSTUVWXYZ';

/**
 * Multiplicative generator: the same seed gives the same draws. The state must not start at 0 or
 * at a multiple of the modulus, or it would stay at 0. The product stays far below 2^53, so the
 * remainder is exact.
 */
function sortear(semilla: number) {
  let estado = semilla;
  const numero = () => {
    estado = (estado * 48_271) % 2_147_483_647;
    return estado / 2_147_483_647;
  };
  const entre = (a: number, b: number) => a + numero() * (b - a);
  // Both ends are included: `entero(1, 3)` floors a number from 1 up to, but not reaching, 4.
  const entero = (a: number, b: number) => Math.floor(entre(a, b + 1));
  const uno = <T>(lista: ArrayLike<T>): T => lista[entero(0, lista.length - 1)]!;
  const varias = (de: string, cuantas: number) => Array.from({ length: cuantas }, () => uno(de)).join('');
  return { numero, entre, entero, uno, varias };
}
type Sorteo = ReturnType<typeof sortear>;

/**
 * Weights 3 and 1 alternate from the right, as `esCodigoDeBarras` expects once the digit is added.
 * "1234567" adds up to 60 and becomes "12345670"; the last `% 10` turns that 10 into 0.
 */
function conVerificador(cifras: string): string {
  const suma = [...cifras].reverse().reduce((total, cifra, i) => total + Number(cifra) * (i % 2 ? 1 : 3), 0);
  return `${cifras}${(10 - (suma % 10)) % 10}`;
}

const sortearCodigo = ({ uno, varias, entero }: Sorteo): string =>
  uno([
    () => conVerificador(`750${varias(CIFRAS, 9)}`),
    () => conVerificador(varias(CIFRAS, 12)),
    () => conVerificador(varias(CIFRAS, 7)),
    () => conVerificador(varias(CIFRAS, 11)),
    () => conVerificador(varias(CIFRAS, 13)),
    // Hay tiendas que inventan los suyos, sin la cifra que los comprueba.
    () => varias(CIFRAS, 13),
    () => varias(CIFRAS, entero(6, 10)),
    () => varias(LETRAS, entero(1, 3)) + varias(CIFRAS, entero(5, 8)),
  ])();

interface Tecla {
  key: string;
  /** Desde la anterior. */
  pausa: number;
}

/** Casi parejo, con alguna tecla que se atrasa. */
function pasar({ numero, entre, entero, uno }: Sorteo, ritmo: number, teclas: readonly string[]): Tecla[] {
  const disparejo = uno([0.1, 0.3]);
  // Never the first key, whose pause is not part of the reader's rhythm; -1 delays none.
  const seAtrasa = numero() < 0.1 ? entero(1, teclas.length - 1) : -1;
  return teclas.map((key, i) => {
    const pausa = ritmo * entre(1 - disparejo, 1 + disparejo) + (numero() < 0.05 ? entre(8, 16) : 0);
    return { key, pausa: i === seAtrasa ? entre(60, 150) : pausa };
  });
}

/** A veces, en un campo, dos teclas casi juntas o la del doble cero. */
function teclear({ numero, entre, entero }: Sorteo, texto: string, enCampo: boolean): Tecla[] {
  const teclas = [...texto].map((key) => ({ key, pausa: entre(60, 250) }));
  if (!enCampo || teclas.length < 2) return teclas;
  if (numero() < 1 / 12) teclas[entero(1, teclas.length - 1)]!.pausa = entre(2, 30);
  if (/^\d+$/.test(texto) && numero() < 1 / 3) {
    // "1250" becomes "1200". The expected value is taken from the keys returned here, not from
    // `texto`, so it follows the change.
    teclas.splice(-2, 2, { key: '0', pausa: entre(60, 250) }, { key: '0', pausa: entre(2, 30) });
  }
  return teclas;
}

/** El puerto entrega una tecla cada vez que le preguntan. */
function porElPuerto(teclas: readonly Tecla[]): Tecla[] {
  let [hora, entregada] = [0, 0];
  return teclas.map(({ key, pausa }) => {
    hora += pausa;
    const anterior = entregada;
    // The next poll after the key, but at least one poll after the previous delivery. Keys 2 ms
    // apart leave 8 ms apart, and the backlog carries over to the keys behind them.
    entregada = Math.max(Math.ceil(hora / PUERTO_MS), anterior / PUERTO_MS + 1) * PUERTO_MS;
    return { key, pausa: entregada - anterior };
  });
}

function sortearCaso(sorteo: Sorteo) {
  const { numero, entre, entero, uno, varias } = sorteo;
  const nombre = uno(Object.keys(LUGARES));
  const { campo, nadieEspera } = LUGARES[nombre]!;
  const deTexto = campo?.esperaLecturas === true;
  // Letters only where they can be text or orders; the amount and quantity places get digits.
  const letras = (deTexto || !campo) && numero() < 0.3;
  const deAlguien = (cuantas: number) =>
    teclear(sorteo, varias(letras ? LETRAS.toLowerCase() : CIFRAS, cuantas), campo !== undefined);
  const texto = (teclas: readonly Tecla[]) => teclas.map(({ key }) => key).join('');
  const llegar = numero() < 0.25 ? porElPuerto : (teclas: Tecla[]) => teclas;

  if (numero() < 0.2) {
    const tecleado = deAlguien(entero(1, 14));
    return {
      nombre,
      ritmo: 'nadie pasó nada',
      teclas: llegar([...tecleado, { key: 'Enter', pausa: entre(60, 250) }]),
      debe: {
        valor: campo ? texto(tecleado) : '',
        leidos: [],
        ordenes: campo ? '' : texto(tecleado),
        enters: 1,
      },
    };
  }

  const antes = deAlguien(entero(0, 5));
  const final = uno([['Enter'], ['Enter'], ['Enter'], ['Enter', 'Enter'], ['Tab'], []]);
  const codigos = [sortearCodigo(sorteo)];
  // Without a final key, two codes would run together as one.
  if (final.length > 0 && numero() < 0.1) codigos.push(sortearCodigo(sorteo));
  const ritmo = uno(RITMOS);
  const delLector = codigos.flatMap((codigo) => pasar(sorteo, ritmo, [...codigo, ...final]));
  // The reader starts at a person's distance from what was typed before. A second code gets no
  // such gap: it follows the first at the reader's own rhythm.
  delLector[0]!.pausa = entre(50, 400);
  const despues = deAlguien(uno([0, 0, 1, 2, 3]));
  if (despues[0]) despues[0].pausa = final.length > 0 ? entre(100, 400) : entre(300, 600);

  // Sin Enter, en un campo de texto el código se queda escrito.
  const escrito = deTexto && final.length === 0 ? codigos.join('') : '';
  const tecleado = texto(antes) + escrito + texto(despues);
  return {
    nombre,
    ritmo: `${ritmo} ms por tecla`,
    teclas: llegar([...antes, ...delLector, ...despues]),
    debe: {
      valor: campo ? tecleado || (campo.value ?? '') : '',
      leidos: escrito ? [] : nadieEspera ? codigos.map(() => 'perdido') : codigos,
      ordenes: campo ? '' : tecleado,
      enters: 0,
    },
  };
}
type Caso = ReturnType<typeof sortearCaso>;

/** Cómo quedó todo después de teclearlo, como lo haría el navegador. */
function hacer({ nombre, teclas }: Caso) {
  const { campo: como, nadieEspera } = LUGARES[nombre]!;
  const leidos: string[] = [];
  let ordenes = '';
  let enters = 0;
  const dejar = [
    alPerderLecturas(() => leidos.push('perdido')),
    oirTeclas('seccion', ({ key, target }) => {
      // Enter and Tab both count as `enters`. A letter on a number field is an order, just as it
      // is with no field at all.
      if (key.length > 1) enters++;
      else if (!(target instanceof HTMLInputElement && seEscribeEn(target, key))) ordenes += key;
    }),
  ];
  // `capa: null` is the section itself, which is the one that reads while no layer is open.
  if (!nadieEspera) dejar.push(escuchar({ capa: null, opciones: () => ({ onScan: (c) => leidos.push(c) }) }));
  const campo = como && document.body.appendChild(document.createElement('input'));
  if (campo) {
    if (como.type) campo.type = como.type;
    if (como.inputMode) campo.setAttribute('inputmode', como.inputMode);
    if (como.esperaLecturas) campo.dataset.esperaLecturas = '';
    campo.value = como.value ?? '';
    campo.focus();
    campo.select();
  }
  // The shared `Lector` still remembers the last key of the previous case; this separates the two.
  vi.advanceTimersByTime(1_000);
  for (const { key, pausa } of teclas) {
    vi.advanceTimersByTime(pausa);
    const code = key.length > 1 ? key : `${/\d/.test(key) ? 'Digit' : 'Key'}${key.toUpperCase()}`;
    const evento = new KeyboardEvent('keydown', { key, code, bubbles: true, cancelable: true });
    // `Lector` measures pauses with `timeStamp`, so it has to advance with the faked clock.
    Object.defineProperty(evento, 'timeStamp', { value: performance.now() });
    const libre = (document.activeElement ?? document.body).dispatchEvent(evento);
    // A key the reader swallowed is not written now; if it was only held, the reader delivers it
    // later.
    if (!libre || !campo || key.length > 1 || !seEscribeEn(campo, key)) continue;
    // Number fields give no cursor position, so there the key goes at the end. Elsewhere it
    // replaces the selection: the initial "1" of the ticket quantity disappears with the first
    // key.
    const desde = campo.selectionStart ?? campo.value.length;
    ponerValorNativo(
      campo,
      campo.value.slice(0, desde) + key + campo.value.slice(campo.selectionEnd ?? desde),
    );
    if (campo.selectionStart !== null) campo.setSelectionRange(desde + 1, desde + 1);
  }
  // Lets the reader's timers run out, so held keys arrive and codes without Enter are decided
  // before the value is read and the listeners go.
  vi.advanceTimersByTime(1_000);
  const valor = campo?.value ?? '';
  campo?.remove();
  for (const ya of dejar) ya();
  return { valor, leidos, ordenes, enters };
}

function fallaDe({ nombre, debe }: Caso, quedo: ReturnType<typeof hacer>): Falla | undefined {
  // Only cases where nobody scanned expect an Enter. Comparing as JSON needs `hacer` and `debe` to
  // list their properties in the same order.
  if (debe.enters > 0) return JSON.stringify(quedo) === JSON.stringify(debe) ? undefined : FALLAS.at(-1);
  const porLeer: string[] = [...debe.leidos];
  // Each reading uses up the expected list as far as its own code; one not found removes nothing
  // and is extra. With A and B expected, B alone is not extra, only short by one, but B followed
  // by A is.
  const deMas = quedo.leidos.some((codigo) => porLeer.splice(0, porLeer.indexOf(codigo) + 1).length === 0);
  const otroValor = quedo.valor !== debe.valor;
  const otroMonto = otroValor && nombre !== 'buscador';
  // Same order as `FALLAS`, whose index is used below. If none is true, `indexOf` gives -1 and the
  // result is undefined.
  const fallas = [
    otroMonto && quedo.enters > 0,
    otroMonto,
    quedo.enters > 0,
    deMas,
    quedo.ordenes !== debe.ordenes,
    otroValor || quedo.leidos.length < debe.leidos.length,
  ];
  return FALLAS[fallas.indexOf(true)];
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('lo que se teclea y lo que se pasa por el lector no se mezclan', { timeout: 600_000, retry: 0 }, () => {
  const cuentas: Record<string, number> = {};
  const ejemplos: string[] = [];
  for (let i = 1; i <= Number(CASOS); i++) {
    // Each case has its own generator, so one can be repeated without running those before it.
    // Case 1 with the fixed seed starts at 202,613,997.
    const caso = sortearCaso(sortear(Number(SEMILLA ?? SEMILLA_FIJA) * 100_003 + i * 7_919));
    const quedo = hacer(caso);
    const falla = fallaDe(caso, quedo);
    if (!falla) continue;
    for (const cual of [falla, caso.ritmo]) cuentas[cual] = (cuentas[cual] ?? 0) + 1;
    const teclas = caso.teclas.map(({ key, pausa }) => `${Math.round(pausa)} ${key}`).join(', ');
    if (cuentas[falla]! <= 3)
      ejemplos.push(`${falla}, en ${caso.nombre}: ${teclas}\n${JSON.stringify({ debe: caso.debe, quedo })}`);
  }
  if (SEMILLA) console.log(ejemplos.join('\n\n'), cuentas);
  else
    for (const falla of FALLAS)
      expect(cuentas[falla] ?? 0, ejemplos.join('\n')).toBeLessThanOrEqual(QUEDAN[falla] ?? 0);
});
