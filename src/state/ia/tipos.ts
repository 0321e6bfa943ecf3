import type { LongitudDeRespuesta } from '../../base/tipos/config.ts';
import type { DatosLectura } from '../../reglas/papel/lectura/datosParaLectura.ts';
import type { Pieza } from '../../reglas/piezas/tipos.ts';

/** Lo que se le pide al asistente de la nube y lo que contesta. */

export interface FalloIA {
  ok: false;
  codigo: string;
  /** Frase para quien está frente a la pantalla; vacía si no la hay. */
  error: string;
}

export interface MensajeIA {
  rol: 'usuario' | 'asistente';
  texto: string;
  /** Lo escribió la página: cómo terminó algo que se abrió. */
  delSistema: boolean;
  /** Cuenta un cambio que sí se hizo. */
  aplicado: boolean;
}

export interface ConsultaIA {
  nombre: string;
  argumentos: Record<string, unknown>;
}

export interface AccionIA {
  herramienta: string;
  argumentos: Record<string, unknown>;
  id: string | null;
}

export interface PeticionChat {
  /** Toda la conversación; al final, la pregunta. */
  mensajes: readonly MensajeIA[];
  /** La tienda en este momento. */
  resumen: object;
  longitud: LongitudDeRespuesta;
  /** La persona dijo que sí a lo que se le preguntó con "confirmar_externo". */
  externoAutorizado: boolean;
  /** Lo que la página encontró de la consulta que pidió la respuesta anterior. */
  consultaResuelta: (ConsultaIA & { resultado: unknown }) | null;
}

/** Así la promete la función; la escribe un modelo, y cada campo se revisa donde se usa. */
export interface RespuestaIA {
  ok: true;
  texto?: string;
  /** "requiere_consulta": antes de contestar, el modelo necesita lo que dice `consulta`. */
  tipo?: string;
  consulta?: ConsultaIA;
  accion?: AccionIA;
  ordenesExtra?: AccionIA[];
  mesa?: { titulo: string; piezas: Pieza[] };
  motivoFin?: string;
  costo?: Record<string, number | null>;
}

export interface PeticionAnalisis {
  datos: DatosLectura;
  contexto: { tienda: string; periodo: string; hoy: string };
  formato: 'reporte';
}
