import type { Dicho } from '../../reglas/palabras/dicho.ts';
import { recortarPalabras } from '../../state/ia/recortarPalabras.ts';
import type { MensajeIA } from '../../state/ia/tipos.ts';
import type { ResultadoFlujo } from '../../ui/compartido/guiado/tipos.ts';

/** Un renglón de la conversación. */
export interface MensajeChat {
  id: number;
  rol: MensajeIA['rol'];
  texto: string;
  /** Cuándo, en ISO. */
  hora: string;
  /** Dónde se ve lo que se hizo. */
  destino?: ResultadoFlujo['destino'];
  /** Lo escribió la página, no el modelo. */
  delSistema?: boolean;
  /** Cuenta un cambio que sí se hizo. */
  aplicado?: boolean;
  /** La herramienta de la que salió. */
  accion?: string;
  /** Es una pregunta que no se pudo contestar. */
  fallo?: boolean;
}

let ultimoId = 0;

export function nuevoMensaje(
  rol: MensajeChat['rol'],
  texto: string,
  extra: Omit<MensajeChat, 'id' | 'rol' | 'texto' | 'hora'> = {},
): MensajeChat {
  ultimoId += 1;
  return { id: ultimoId, rol, texto: recortarPalabras(texto), hora: new Date().toISOString(), ...extra };
}

export const mensajesParaEnviar = (mensajes: readonly MensajeChat[]): MensajeIA[] =>
  mensajes.map(({ rol, texto, delSistema = false, aplicado = false }) => ({
    rol,
    texto,
    delSistema,
    aplicado,
  }));

const MENSAJES_RECIENTES = 6;

/** Lo que la persona dijo: contra esto se revisa cada valor que trae el modelo. */
export function dichoReciente(mensajes: readonly MensajeChat[]): Dicho {
  const loSuyo = (desde: number) =>
    mensajes
      .slice(desde)
      .filter(({ rol }) => rol === 'usuario')
      .slice(-MENSAJES_RECIENTES)
      .map(({ texto }) => texto);
  const suyos = loSuyo(0);
  const sinHacer = loSuyo(mensajes.findLastIndex(({ aplicado }) => aplicado) + 1);
  return { todo: suyos.join(' '), ultimo: suyos.at(-1) ?? '', sinHacer: sinHacer.join(' ') };
}
