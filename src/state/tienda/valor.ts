import type { IdPermiso } from '../../reglas/configuracion/permisos.datos.ts';
import { textoSinPermiso } from '../../reglas/configuracion/permisos.ts';
import { tieneEjemplo } from '../../reglas/tutorial/ejemplos.ts';
import { type Consulta, derivar, type Funcion } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import { hayEjemplos } from '../tutorial/ejemplos.ts';
import type { NombreDeAccion } from './dominios.ts';
import { AL_ABRIR, CON_EJEMPLOS, PERMISO_DE_ACCION } from './guardias.datos.ts';

/**
 * Lo que cada dominio de la tienda ofrece: valores (funciones que dan lo actual), consultas (funciones que
 * leen con argumentos) y acciones (las únicas que escriben).
 */
export interface Dominio {
  valores?: Record<string, () => unknown>;
  consultas?: Record<string, Consulta<Funcion>>;
  acciones?: Record<string, Funcion>;
  /** Lo que hace solo desde que abre la tienda; contesta con qué dejar de hacerlo. */
  empezar?: () => () => void;
}

type Parte<D, K extends keyof Dominio> = D extends { [P in K]: infer T } ? T : unknown;

/** Acomodarla en su lugar la desacomodaría para todos, y el producto que se busca ya no estaría donde estaba. */
type SoloLeer<V> = V extends readonly (infer R)[] ? readonly R[] : V;

/** Cómo se ve un dominio ya publicado. */
export type Publicado<D extends Dominio> = {
  readonly [K in keyof Parte<D, 'valores'>]: Parte<D, 'valores'>[K] extends () => infer V
    ? SoloLeer<V>
    : never;
} & { readonly [K in keyof Parte<D, 'consultas'>]: ConFirma<Parte<D, 'consultas'>[K]> } & {
  readonly [K in keyof Parte<D, 'acciones'>]: K extends (typeof AL_ABRIR)[number]
    ? Parte<D, 'acciones'>[K]
    : ONada<Parte<D, 'acciones'>[K]>;
};

/** Lo que espera a que llegue todo da null, ya avisado, si se pide antes. */
type ONada<F> = F extends (...argumentos: infer A) => infer R ? (...argumentos: A) => R | null : never;

type ConFirma<C> = C extends Consulta<infer F> ? F : never;

const ACEPTAN_EJEMPLOS = new Set<NombreDeAccion>(CON_EJEMPLOS);
const PERMISOS: Partial<Record<NombreDeAccion, IdPermiso>> = PERMISO_DE_ACCION;
const DESDE_QUE_ABRE = new Set<NombreDeAccion>(AL_ABRIR);
export const LLEGANDO =
  'Los datos de tu tienda todavía están llegando. Ya puedes cobrar; esto, en un momento.';
const ES_EJEMPLO = 'Eso es un ejemplo del tutorial: no se guarda.';

/**
 * Las claves del valor publicado: cada lectura da lo actual y se calcula solo si alguien la pide. Las acciones
 * llevan sus guardias puestas una vez; preguntan por el permiso y los ejemplos en el momento de la llamada.
 */
export function armarClaves(
  nucleo: Nucleo,
  dominios: readonly Dominio[],
  carrito: () => unknown,
): PropertyDescriptorMap {
  const claves: PropertyDescriptorMap = {};
  for (const { valores = {}, consultas = {}, acciones = {} } of dominios) {
    for (const [clave, valor] of Object.entries(valores)) claves[clave] = { get: valor, enumerable: true };
    for (const [clave, leer] of Object.entries(consultas)) {
      const publicada = derivar(
        () => leer.entradas(),
        () =>
          (...argumentos: unknown[]) =>
            leer(...argumentos),
      );
      claves[clave] = { get: publicada, enumerable: true };
    }
    for (const [clave, accion] of Object.entries(acciones) as [NombreDeAccion, Funcion][]) {
      const guardada = conTodo(nucleo, clave, sinEjemplos(nucleo, clave, accion, carrito));
      claves[clave] = { value: conPermiso(nucleo, clave, guardada), enumerable: true };
    }
  }
  return claves;
}

function sinEjemplos(
  nucleo: Nucleo,
  nombre: NombreDeAccion,
  accion: Funcion,
  carrito: () => unknown,
): Funcion {
  if (ACEPTAN_EJEMPLOS.has(nombre)) return accion;
  const tocaElTicket = nombre === 'cobrar' || nombre === 'ponerEnEspera';
  return (...argumentos) => {
    const esEjemplo =
      hayEjemplos() &&
      (nombre === 'restaurarRespaldo' ||
        tieneEjemplo(argumentos) ||
        (tocaElTicket && tieneEjemplo(carrito())));
    if (!esEjemplo) return accion(...argumentos);
    nucleo.rechazar(ES_EJEMPLO);
    return null;
  };
}

/** Con la libreta a medias, un cliente que falta parecería no deber nada. */
function conTodo(nucleo: Nucleo, nombre: NombreDeAccion, accion: Funcion): Funcion {
  if (DESDE_QUE_ABRE.has(nombre)) return accion;
  return (...argumentos) => {
    if (nucleo.fuente.faltan().size === 0) return accion(...argumentos);
    nucleo.rechazar(LLEGANDO);
    return null;
  };
}

function conPermiso(nucleo: Nucleo, nombre: NombreDeAccion, accion: Funcion): Funcion {
  const permiso = PERMISOS[nombre];
  if (!permiso) return accion;
  return (...argumentos) => {
    if (nucleo.puede(permiso)) return accion(...argumentos);
    nucleo.rechazar(textoSinPermiso(permiso));
    return null;
  };
}
