/*
 * Turns a device report into the flat record of strings that goes to the cloud. datosDeFicha is
 * the last step: plain fields pass through texto and nested ones through json, both held to
 * LIMITES_FICHA, while resumenDeFicha condenses the report into one line that is then cut like any
 * other text. The folio comes earlier, since datosDeFicha expects a FichaEnCola that already
 * carries one.
 */
import type { FichaAparato, FormaDeHablar } from '../../base/tipos/aparatos.ts';

/** El reporte de un aparato que Tarvi no conoce, como lo recibe soporte. */

export interface FichaConAjustes extends FichaAparato {
  configuracion: Record<string, unknown>;
  folio?: string;
}
export interface FichaEnCola extends FichaConAjustes {
  folio: string;
}

const FOLIO = /^AP-[A-Z0-9]{4,16}$/;

export const esFolio = (valor: unknown): valor is string => typeof valor === 'string' && FOLIO.test(valor);

/** "AP-K3F9QZ7XB": se puede dictar por teléfono. */
export function nuevoFolio(ahora = Date.now()): string {
  // Math.random() can give few digits or none: 0.5 is "0.i" in base 36, which leaves "i" and is
  // padded to "iXX". The padding keeps the folio at nine characters after the prefix, inside what
  // FOLIO accepts.
  const azar = Math.random().toString(36).slice(2, 5).padEnd(3, 'X');
  return `AP-${ahora.toString(36).slice(-6)}${azar}`.toUpperCase();
}

/**
 * The return type of datosDeFicha is derived from this list, so a name added here without a value
 * there stops compiling.
 */
export const CAMPOS_FICHA = [
  'folio',
  'aparato',
  'motivo',
  'nombre',
  'via',
  'resumen',
  'identidad',
  'conclusion',
  'grabacion',
  'version',
  'plataforma',
  'tiendaId',
  'estado',
  'creado',
] as const;

export const LIMITES_FICHA = {
  folio: 20,
  aparato: 12,
  motivo: 40,
  nombre: 120,
  via: 80,
  resumen: 600,
  identidad: 8_000,
  conclusion: 6_000,
  grabacion: 150_000,
  version: 20,
  plataforma: 80,
} as const satisfies Partial<Record<(typeof CAMPOS_FICHA)[number], number>>;

// biome-ignore lint/suspicious/noControlCharactersInRegex: son justo los que se quitan
const CONTROLES = /[\x00-\x08\x0b\x0c\x0e-\x1f]/g;

const texto = (campo: keyof typeof LIMITES_FICHA, valor: unknown): string =>
  String(valor ?? '')
    .replace(CONTROLES, ' ')
    .slice(0, LIMITES_FICHA[campo]);

/** Cortado a la mitad dejaría de ser JSON: lo que no cabe va como su principio. */
function json(campo: keyof typeof LIMITES_FICHA, valor: unknown): string {
  const tope = LIMITES_FICHA[campo];
  const completo = JSON.stringify(valor);
  if (completo.length <= tope) return completo;
  // Stringifying the cut text escapes its quotes and backslashes again, so the result can outgrow
  // the limit even with 60 characters set aside; each try keeps 80% of the previous length. With a
  // limit of 6,000 the tries are 5,940, 4,752, 3,801 and so on.
  for (let largo = tope - 60; largo > 0; largo = Math.floor(largo * 0.8)) {
    const recortado = JSON.stringify({ recortado: true, inicio: completo.slice(0, largo) });
    if (recortado.length <= tope) return recortado;
  }
  return JSON.stringify({ recortado: true });
}

const formaDe = (forma: FormaDeHablar): string =>
  forma.tipo === 'serie'
    ? `${forma.baudios} ${forma.bitsDatos}${(forma.paridad ?? 'none').charAt(0).toUpperCase()}`
    : forma.tipo;

function comoHablo({ conclusion }: FichaAparato): string {
  const mejor = conclusion?.mejor;
  if (!mejor) return 'no contestó en ninguna forma';
  const pidiendo = mejor.envio ? `al pedirle ${mejor.que}` : 'sin pedirle';
  const tramas = JSON.stringify(mejor.tramas ?? []);
  return `habló mejor en ${formaDe(mejor.forma)} ${pidiendo}: ${mejor.legibles}% legible, tramas ${tramas}`;
}

/** La ficha en un renglón, para leerla sin abrirla. */
export const resumenDeFicha = (ficha: FichaAparato): string =>
  [
    `${ficha.aparato ?? '?'} · ${ficha.motivo || '?'}`,
    ficha.nombre && `«${ficha.nombre}»`,
    ficha.via,
    ficha.quePaso && `el dueño dijo: ${ficha.quePaso}`,
    comoHablo(ficha),
    ficha.error && `error: ${ficha.error}`,
  ]
    .filter(Boolean)
    .join(' · ');

/** Todo menos `creado`, que lo pone la nube. */
export function datosDeFicha(
  ficha: FichaEnCola,
  tiendaId: string | null,
  { version, plataforma }: { version: string; plataforma: string },
): Record<Exclude<(typeof CAMPOS_FICHA)[number], 'creado'>, string | null> {
  // JSON.stringify(undefined) gives undefined, whose length json could not read, hence the empty
  // array; the null defaults keep their keys in the JSON, where undefined ones would vanish.
  const { identidad, configuracion = null, conclusion, grabacion = [] } = ficha;
  const { quePaso = '', nombres = [], windows = null, error = null, cuando = null } = ficha;
  return {
    folio: texto('folio', ficha.folio),
    aparato: texto('aparato', ficha.aparato),
    motivo: texto('motivo', ficha.motivo),
    nombre: texto('nombre', ficha.nombre),
    via: texto('via', ficha.via),
    resumen: texto('resumen', resumenDeFicha(ficha)),
    identidad: json('identidad', { ...identidad, configuracion }),
    conclusion: json('conclusion', { ...conclusion, quePaso, nombres, windows, error, cuando }),
    grabacion: json('grabacion', grabacion),
    version: texto('version', version),
    plataforma: texto('plataforma', plataforma),
    tiendaId,
    estado: 'nueva',
  };
}
