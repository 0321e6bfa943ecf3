import { ATAJOS, type Atajo, COMBOS_RESERVADOS, TECLAS_CON_CTRL } from './atajos.datos.ts';
import type { Tarea } from './tareas.datos.ts';

export interface TeclaPulsada {
  key: string;
  ctrlKey?: boolean;
  metaKey?: boolean;
  altKey?: boolean;
  shiftKey?: boolean;
}

/** Solas no piden nada: acompañan a otra, cambian lo que escriben las demás o, como "´", esperan a su letra. */
const MODIFICADORAS = new Set([
  'Control',
  'Shift',
  'Alt',
  'Meta',
  'AltGraph',
  'CapsLock',
  'NumLock',
  'ScrollLock',
  'Dead',
]);

/** Copiar, pegar, deshacer, borrar una palabra, marcar hasta la orilla. */
const SOBRE_LO_ESCRITO =
  /^Ctrl\+(Shift\+)?[ACVXYZ]$|^(Ctrl\+|Alt\+|Shift\+)+(Izquierda|Derecha|Home|End|Backspace|Delete|Insert)$/;

const NOMBRES_DE_TECLA = new Map([
  [' ', 'Espacio'],
  ['ArrowUp', 'Arriba'],
  ['ArrowDown', 'Abajo'],
  ['ArrowLeft', 'Izquierda'],
  ['ArrowRight', 'Derecha'],
]);

/** "Ctrl+Shift+R"; null mientras solo haya teclas modificadoras. */
export function comboDeTecla(tecla: TeclaPulsada): string | null {
  const { key } = tecla;
  if (!key || MODIFICADORAS.has(key)) return null;
  const partes = [NOMBRES_DE_TECLA.get(key) ?? (key.length === 1 ? key.toUpperCase() : key)];
  if (tecla.shiftKey) partes.unshift('Shift');
  if (tecla.altKey) partes.unshift('Alt');
  if (tecla.ctrlKey || tecla.metaKey) partes.unshift('Ctrl');
  return partes.join('+');
}

/** "Ctrl + K"; la tecla "+" queda al final como está. */
export const mostrarCombo = (combo: string | null | undefined): string =>
  (combo ?? '').replace(/\+(?=.)/g, ' + ');

/** Una tecla que también escribe en los campos. */
export const esTeclaSola = (combo: string | null | undefined): boolean =>
  combo === 'Espacio' || (combo?.length === 1 && combo !== '+');

/** Lo que esas teclas hacen dentro de un campo es más urgente que cualquier atajo. */
export const cambiaLoEscrito = (combo: string | null): boolean => SOBRE_LO_ESCRITO.test(combo ?? '');

/** Por qué esa combinación no puede ser un atajo, o null si puede. */
export function validarAtajo(combo: string | null | undefined): string | null {
  if (!combo) return 'No se leyó ninguna tecla.';
  const reservado = COMBOS_RESERVADOS.get(combo);
  if (reservado) return reservado;
  if (TECLAS_CON_CTRL.has(combo)) {
    return `${combo} sola mueve la pantalla y el cursor dentro de los campos. Combínala con Ctrl.`;
  }
  if (combo.length === 1 && !/\d/.test(combo)) {
    return 'Una letra sola se confundiría con lo que escribes. Combínala con Ctrl.';
  }
  return null;
}

/** El mapa completo de una tienda: una tecla por acción, "" donde no sirve o ya la tomó otra anterior. */
export function normalizarAtajos(mapa: unknown): Record<string, string> {
  const elegidas = (typeof mapa === 'object' && mapa !== null ? mapa : {}) as Record<string, unknown>;
  const tomadas = new Set<string>();
  return Object.fromEntries(
    ATAJOS.map(({ id, tecla }) => {
      const elegida = elegidas[id];
      const combo = typeof elegida === 'string' ? elegida.trim() : tecla;
      if (validarAtajo(combo) || tomadas.has(combo)) return [id, ''];
      tomadas.add(combo);
      return [id, combo];
    }),
  );
}

export const accionDeTecla = (
  mapa: Readonly<Record<string, string>> | null | undefined,
  combo: string | null,
): Atajo | null => (combo && ATAJOS.find((a) => mapa?.[a.id] === combo)) || null;

/** "Shift+A" también se escribe. */
export const comboQueSeEscribe = (combo: string | null): boolean =>
  esTeclaSola(combo?.replace(/^Shift\+/, ''));

/** Un atajo que no se puede confundir con lo que se teclea. */
export function abreSinEscribir(mapa: Readonly<Record<string, string>>, tecla: TeclaPulsada): boolean {
  const combo = comboDeTecla(tecla);
  return accionDeTecla(mapa, combo) !== null && !comboQueSeEscribe(combo);
}

/** El atajo que abre esa tarea, si alguno la abre. */
export const atajoDeTarea = (tarea: Tarea): string | undefined =>
  ATAJOS.find((atajo) => atajo.tipo === 'destino' && atajo.tarea === tarea)?.id;
