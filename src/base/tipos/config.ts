/*
 * Types the store's settings as one object grouped by section, with section names derived from its
 * keys.
 */
import type { Centavos, Pesos, Porcentaje } from './comunes.ts';

export interface Identidad {
  negocio: string;
  encargado: string;
  correo: string;
  telefono: string;
}

export type LongitudDeRespuesta = 'corta' | 'normal' | 'extendida';

export interface ConfigTienda {
  identidad: Identidad;
  fiado: { limiteDefault: Pesos; diasTolerancia: number; alertaLimite: Porcentaje };
  precios: { margenObjetivo: Porcentaje };
  inventario: { rojo: number; amarillo: number; diasCobertura: number };
  caja: { fondoBase: Pesos; corteCiego: boolean; denominaciones: Pesos[] };
  pos: {
    aceptaTarjeta: boolean;
    aceptaTransferencia: boolean;
    redondeoAuto: boolean;
    /**
     * In centavos, unlike the Pesos amounts around it: half a peso is 50 here but 0.5 in
     * fondoBase.
     */
    redondeoUmbral: Centavos;
  };
  /** `permisos`: por acceso, los que eligió el dueño. */
  equipo: { avisarApertura: boolean; avisarCierre: boolean; permisos: Record<string, string[]> };
  ia: { proveedor: string; longitud: LongitudDeRespuesta; telemetria: boolean };
  ui: { modoDiscreto: boolean };
  atajos: Record<string, string>;
}

/**
 * Follows ConfigTienda's keys, so adding or renaming a section changes this union too.
 */
export type SeccionConfig = keyof ConfigTienda;
