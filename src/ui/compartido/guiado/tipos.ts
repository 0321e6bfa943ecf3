import type { ReactNode } from 'react';
import type { SolicitudDeNavegacion } from '../../../reglas/configuracion/solicitudes.ts';
import type { ValorTienda } from '../../../state/tienda/tienda.ts';
import type { ContextoFlujo } from './contexto.ts';

/**
 * Una tarea que se llena por pasos, se revisa y solo entonces se hace. Es un registro sin estado: todo menos `ejecutar`
 * se calcula, y se calcula muchas veces.
 */

/**
 * Lo que se lleva contestado. Cada flujo elige sus claves; las que empiezan con dos guiones bajos son de los campos. Puede
 * llevar contraseñas: nunca se escribe en un registro.
 */
export type DatosDeFlujo = Record<string, unknown>;

export interface FlujoGuiado<Datos extends object = DatosDeFlujo, D = unknown> {
  id: string;
  titulo: string;
  /** Si al abrirse no le falta nada, solo se autoriza. */
  rapido: boolean;
  /** "Cambio guardado". */
  exito: string;
  /** En su lugar, si se hizo lo contrario: "Promoción quitada". */
  otroExito?(d: D): string | null;
  pasos: readonly PasoFlujo<Datos, D>[];
  /** `previo`: lo que ya se sabía al pedirlo. */
  inicial(previo: DatosDeFlujo, ctx: ContextoFlujo): Datos;
  /** Lo que los demás leen: registros, cifras, lo que falta. */
  derivar(datos: Datos, ctx: ContextoFlujo): D;
  resumen(datos: Datos, d: D, ctx: ContextoFlujo): readonly RenglonResumen[];
  /** Por qué no se puede hacer, dicho también antes de abrirse; null si se puede. */
  objecion?(datos: Datos, d: D, ctx: ContextoFlujo): string | null;
  ejecutar(
    tienda: ValorTienda,
    datos: Datos,
    d: D,
    extra: ExtraDeEjecucion,
  ): ResultadoFlujo | Promise<ResultadoFlujo>;
  /** Bajo `exito`, cuando ya se hizo. */
  hecho?(datos: Datos, d: D, ctx: ContextoFlujo): string;
  /** El cambio en pocas palabras, para autorizarlo. */
  propuesta?(datos: Datos, d: D, ctx: ContextoFlujo): string;
}

export interface PasoFlujo<Datos extends object = DatosDeFlujo, D = unknown> {
  id: string;
  /** La pregunta: "¿De cuánto?" */
  titulo: string;
  ayuda: string;
  /** Si se pregunta; se decide una vez, al abrirse. */
  aplica(datos: Datos, d: D, ctx: ContextoFlujo): boolean;
  /** Lo contestado alcanza para seguir. */
  completo(datos: Datos, d: D, ctx: ContextoFlujo): boolean;
  /** Un componente. Se escribe como función para que cualquier flujo, con sus datos, quepa en la misma lista. */
  Campo?(propiedades: PropiedadesDePaso<Datos, D>): ReactNode;
}

/** Cambia una respuesta o varias. */
export type PonerDatos<Datos extends object = DatosDeFlujo> = {
  <C extends keyof Datos & string>(clave: C, valor: Datos[C]): void;
  (cambios: Partial<Datos>): void;
};

/** Los registros entre los que se dudó al pedirlo. */
export interface Candidato {
  id: string;
  nombre: string;
}

export interface PropiedadesDePaso<Datos extends object = DatosDeFlujo, D = unknown> {
  datos: Datos;
  set: PonerDatos<Datos>;
  d: D;
  ctx: ContextoFlujo;
  opciones: readonly Candidato[];
}

export interface RenglonResumen {
  /** El paso del que es respuesta; sin ella no se enseña. */
  clave: string;
  etiqueta: string;
  /** Vacío, no se enseña. */
  valor: string | number | null | undefined;
  detalle?: string;
  tono?: 'ok' | 'warn';
  fuerte?: boolean;
}

export interface ResultadoFlujo {
  ok: boolean;
  mensaje: string;
  /** Dónde se ve el cambio; `etiqueta` lo nombra. */
  destino: (SolicitudDeNavegacion & { etiqueta: string }) | null;
  /** "Cancelado": se cerró la ventana de guardar; no pasó nada y se puede volver a intentar. */
  codigo?: string;
}

export const seHizo = (mensaje: string, destino: ResultadoFlujo['destino'] = null): ResultadoFlujo => ({
  ok: true,
  mensaje,
  destino,
});

export const noSeHizo = (mensaje: string): ResultadoFlujo => ({ ok: false, mensaje, destino: null });

/** No se sabe qué pasó, o ya lo dijo la tienda. */
export const FALLO_AL_GUARDAR = noSeHizo(
  'Algo salió mal al guardar, así que no apliqué nada. Inténtalo desde la pantalla.',
);

/** Lo borraron mientras se revisaba. */
export const SIN_ESE_PRODUCTO = noSeHizo('Ya no encuentro ese producto, así que no toqué nada.');

export interface ExtraDeEjecucion extends Partial<ContextoFlujo> {
  /** Qué se está haciendo, mientras tarda. */
  avisar(texto: string): void;
  /** La tienda de ahora, para lo que tuvo que esperar. */
  storeActual(): ValorTienda;
}

export const pasosQueAplican = <Datos extends object, D>(
  flujo: FlujoGuiado<Datos, D>,
  datos: Datos,
  ctx: ContextoFlujo,
): PasoFlujo<Datos, D>[] => {
  const d = flujo.derivar(datos, ctx);
  return flujo.pasos.filter((paso) => paso.aplica(datos, d, ctx));
};
