import { conciliarNombre } from './conciliarNombre.ts';
import { numerosDichos } from './numerosDichos.ts';
import { compartenPalabra } from './palabrasDeBusqueda.ts';
import { valorUtil } from './valorUtil.ts';

/**
 * Lo que la persona dijo con sus palabras. El modelo que la entiende a veces inventa: un valor suyo que
 * nadie dijo se quita, y la tarea lo pregunta. Sin dicho (null) nadie habló con un modelo y todo vale.
 */
export interface Dicho {
  /** Sus últimos mensajes, juntos. */
  todo: string;
  ultimo: string;
  /** Lo que sigue pendiente, si no es todo: la cantidad de algo que ya se hizo, o de otra orden, no vale para esta. */
  sinHacer?: string;
}

/** Lo mismo, con cada texto cambiado. */
export const cambiarDicho = (dicho: Dicho, cambiar: (texto: string) => string): Dicho => ({
  todo: cambiar(dicho.todo),
  ultimo: cambiar(dicho.ultimo),
  sinHacer: dicho.sinHacer && cambiar(dicho.sinHacer),
});

/** "2 mil 500" son 2500, y no un 2 y un 500. */
export const juntarMiles = (texto: string): string =>
  texto.replace(/(?<![\d.,])(\d{1,3}) mil\b(?: (\d{1,3})(?![.,]?\d))?/gi, (_, miles, resto = 0) =>
    String(Number(miles) * 1000 + Number(resto)),
  );

export const loPendiente = ({ sinHacer, todo }: Dicho): string => sinHacer ?? todo;

export function leerDicho(valor: string | Partial<Dicho> | null | undefined): Dicho | null {
  const { todo, ultimo, sinHacer } = typeof valor === 'string' ? { todo: valor } : (valor ?? {});
  return todo ? cambiarDicho({ todo, ultimo: ultimo ?? todo, sinHacer }, juntarMiles) : null;
}

/** "Súbele 2" y "bájale 2" dicen 2: el signo lo pone quien entiende la frase. */
export const numeroDicho = (valor: number | null | undefined, dicho: Dicho | null): number | null =>
  valor == null || (dicho && !numerosDichos(loPendiente(dicho)).has(Math.abs(valor))) ? null : valor;

export function textoDicho(valor: unknown, dicho: Dicho | null): string {
  const texto = valorUtil(valor);
  return !dicho || compartenPalabra(texto, loPendiente(dicho)) ? texto : '';
}

const soloCifras = (texto: string): string => texto.replace(/\D/g, '');

export function telefonoDicho(valor: unknown, dicho: Dicho | null): string {
  const telefono = valorUtil(valor);
  if (!dicho) return telefono;
  const cifras = soloCifras(telefono);
  return cifras.length >= 7 && soloCifras(loPendiente(dicho)).includes(cifras) ? telefono : '';
}

/** Un nombre nuevo sale solo del último mensaje: en los de antes se hablaba de alguien más. */
export function nombreDicho(valor: unknown, dicho: Dicho | null): string {
  const nombre = valorUtil(valor);
  if (!nombre || !dicho) return nombre;
  return conciliarNombre(nombre, dicho.ultimo, true) ?? '';
}
