/*
 * Holds the settings a shop starts with, the range each numeric setting accepts, which settings
 * are yes or no, and the answer lengths offered for the assistant. CONFIG_INICIAL must be defined
 * before BOOLEANOS_CONFIG, which is worked out from its values on load, so a new true or false
 * setting joins that list by itself. Ranges are written by hand, but the compiler compares them
 * with the type of the settings. The denominations and shortcuts are spread into new containers,
 * so the starting settings do not share the array or object of the imported constants.
 */
import type { ConfigTienda, LongitudDeRespuesta, SeccionConfig } from '../../base/tipos/config.ts';
import { ATAJOS_DE_FABRICA } from './atajos.datos.ts';
import { VALORES_DE_DENOMINACION } from './denominaciones.ts';

/** Con lo que empieza una tienda. */
export const CONFIG_INICIAL: ConfigTienda = {
  identidad: { negocio: 'Mi tienda', encargado: 'Encargado', correo: '', telefono: '' },
  fiado: { limiteDefault: 300, diasTolerancia: 21, alertaLimite: 80 },
  precios: { margenObjetivo: 30 },
  inventario: { rojo: 5, amarillo: 15, diasCobertura: 7 },
  caja: { fondoBase: 500, corteCiego: false, denominaciones: [...VALORES_DE_DENOMINACION] },
  pos: { aceptaTarjeta: true, aceptaTransferencia: true, redondeoAuto: false, redondeoUmbral: 50 },
  equipo: { avisarApertura: true, avisarCierre: true, permisos: {} },
  ia: { proveedor: 'local', longitud: 'normal', telemetria: true },
  ui: { modoDiscreto: false },
  atajos: { ...ATAJOS_DE_FABRICA },
};

/**
 * Uses the setting's own unit. A starting value must fit its range, as alertaLimite does with 80
 * between 10 and 100.
 */
export interface Rango {
  min: number;
  max: number;
}

/** Sin su renglón, un número se guardaría como el texto que alguien escribió. */
type RangosDe<Ajustes> = {
  /**
   * Mapping a key to never removes it, so only the numeric settings remain, and each of them
   * requires a Rango.
   */
  readonly [A in keyof Ajustes as Ajustes[A] extends number ? A : never]: Rango;
};
/**
 * RANGOS is declared with loose string keys for lookup, so this stricter type, applied through
 * satisfies, is what makes a forgotten or misspelled range fail to compile.
 */
type Rangos = {
  /**
   * Sections without numbers, such as ui, are dropped here, so RANGOS needs no empty entry for
   * them.
   */
  readonly [S in SeccionConfig as keyof RangosDe<ConfigTienda[S]> extends never ? never : S]: RangosDe<
    ConfigTienda[S]
  >;
};

/** Lo que admite cada número; lo que se sale se recorta al límite más cercano. */
export const RANGOS: { readonly [S in SeccionConfig]?: Readonly<Record<string, Rango>> } = {
  fiado: {
    limiteDefault: { min: 0, max: 100_000 },
    diasTolerancia: { min: 1, max: 365 },
    alertaLimite: { min: 10, max: 100 },
  },
  precios: { margenObjetivo: { min: 0, max: 95 } },
  inventario: {
    rojo: { min: 0, max: 999 },
    amarillo: { min: 0, max: 9999 },
    diasCobertura: { min: 1, max: 90 },
  },
  caja: { fondoBase: { min: 0, max: 100_000 } },
  pos: { redondeoUmbral: { min: 1, max: 99 } },
} satisfies Rangos;

/** Lo que empieza en sí o no, es de sí o no. */
export const BOOLEANOS_CONFIG: Readonly<Record<string, readonly string[]>> = Object.fromEntries(
  Object.entries(CONFIG_INICIAL).map(([seccion, ajustes]) => [
    seccion,
    Object.keys(ajustes).filter((clave) => typeof (ajustes as Record<string, unknown>)[clave] === 'boolean'),
  ]),
);

export interface LongitudAsistente {
  /**
   * CONFIG_INICIAL starts with 'normal', and that entry's detalle tells the user it is the factory
   * choice, so change both together.
   */
  id: LongitudDeRespuesta;
  nombre: string;
  desc: string;
  detalle: string;
}

/** Qué tanto escribe el asistente al contestar. */
export const LONGITUDES: readonly LongitudAsistente[] = [
  {
    id: 'corta',
    nombre: 'Corta',
    desc: 'La cifra y ya',
    detalle:
      'Te da solo la cifra, sin decirte de dónde sale. Es la que menos uso del asistente gasta y la más rápida de leer con un cliente esperando.',
  },
  {
    id: 'normal',
    nombre: 'Normal',
    desc: 'Hasta cuatro renglones',
    detalle:
      'Te da la cifra, con qué se compara y lo que valga la pena revisar. Así viene de fábrica y sirve para casi todo.',
  },
  {
    id: 'extendida',
    nombre: 'Extendida',
    desc: 'Con contexto y qué harías',
    detalle:
      'Además te dice qué haría en tu lugar. Como escribe más, cada pregunta gasta más uso del asistente que en las otras dos.',
  },
];
