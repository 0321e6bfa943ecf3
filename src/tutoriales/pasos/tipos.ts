import type { IdSeccion } from '../../reglas/configuracion/secciones.ts';
import type { TipoDeEjemplo } from '../../state/tutorial/ejemplos.ts';

/** Un recorrido son datos: pasos que dicen una frase, alumbran algo de la pantalla de verdad y lo aprietan. */

/** Lo que se busca en la pantalla, o una condición. En `foco`, una lista son varias luces; en `si`, todas deben estar. */
export type ObjetivoDeTutorial =
  | string
  | Buscado
  | { hay: TipoDeEjemplo }
  | { nohay: TipoDeEjemplo }
  | { sin: ObjetivoDeTutorial }
  | readonly ObjetivoDeTutorial[];

export interface Buscado {
  /** Un selector. Con una ventana abierta, lo de la ventana va primero. */
  sel: string;
  /** Lo que dice: si ninguno dice exactamente eso, uno que lo contenga. */
  texto?: string;
  /** Solo el que está en ese lugar, desde 0. */
  n?: number;
  todos?: boolean;
  /** Se busca solo adentro de este. */
  dentro?: ObjetivoDeTutorial;
  /** También detrás de la ventana abierta. */
  fuera?: boolean;
  /** Al alumbrarlo, si no está no se espera ni se anota. */
  opcional?: boolean;
}

/** La línea de una gráfica, o una de sus partes, de la que se está hablando. */
export interface ResaltadoDeGrafica {
  /** La gráfica, o lo que la contiene. */
  en: ObjetivoDeTutorial;
  i?: number;
  /** En lugar de `i`: el nombre de la línea. */
  linea?: string;
  /** Una sola parte: una rebanada, una barra. */
  nombre?: string;
  opcional?: boolean;
  /** Sin la nota de su punto más alto. */
  globo?: false;
}

/** Lo que se teclea: tal cual, o el principio de algo que ya está en la pantalla o en la tienda. */
export type ValorTecleado =
  | string
  | { de: ObjetivoDeTutorial; letras?: number }
  | { nombreDe: 'granel' | 'formas'; letras?: number }
  /** Lo que el campo traía antes de que la mano escribiera en él. */
  | { comoEstaba: true };

/** Una acción lleva una sola de estas claves; si trae varias, vale la primera de esta lista. */
export type AccionDeTutorial =
  | { espera: number }
  | { simula: TipoDeEjemplo }
  /** Le quita el cursor. */
  | { suelta: ObjetivoDeTutorial }
  /** Abre el menú de la izquierda, o lo deja cerrarse. */
  | { menuAbierto: boolean }
  | { serie: ResaltadoDeGrafica }
  | { foco: ObjetivoDeTutorial | null }
  | AccionDeClic
  | { ir: IdSeccion }
  /** Va a la sección por el menú, como lo haría una mano. */
  | { menu: IdSeccion }
  | { escribe: ObjetivoDeTutorial; valor: ValorTecleado; lento?: number; despues?: number }
  | { tecla: string; despues?: number }
  | { cerrar: true }
  | { desplaza: ObjetivoDeTutorial; bloque?: ScrollLogicalPosition }
  | { esperaEl: ObjetivoDeTutorial; ms?: number };

export interface AccionDeClic {
  clic: ObjetivoDeTutorial;
  /** Lo aprieta otra vez hasta que esto aparezca, `max` veces a lo más. */
  hasta?: ObjetivoDeTutorial;
  max?: number;
  antes?: number;
  despues?: number;
  /** Lo aprieta aunque diga "Dar de baja" o algo así: ahí no guarda nada. */
  seguro?: boolean;
}

/** Cuándo se hace: al llegar a unas palabras de la frase, o a una parte de ella (0.5, a la mitad). */
export interface Momento {
  en?: string;
  a?: number;
}

export type AccionEnFrase = AccionDeTutorial & Momento;

export interface PasoDeTutorial {
  si?: ObjetivoDeTutorial;
  /** Lo que se dice en lugar de este paso si `si` no se cumple. */
  sino?: PasoDeTutorial;
  /** Solo si ya se vio el paso con esa `marca`. */
  cuando?: string;
  marca?: string;
  /** Cómo dejar la pantalla como estaba, si el tutorial termina o regresa antes del paso que trae `limpia`. */
  deshaz?: readonly AccionDeTutorial[];
  /** Antes de hablar. */
  haz?: readonly AccionDeTutorial[];
  /** Sin `foco` sigue alumbrado lo anterior; con null, nada. */
  foco?: ObjetivoDeTutorial | null;
  serie?: ResaltadoDeGrafica;
  di?: string;
  durante?: readonly AccionEnFrase[];
  /** Casi al terminar la frase. */
  tras?: readonly AccionEnFrase[];
  /** La marca cuyo `deshaz` ya no hace falta: este paso lo dejó como estaba. */
  limpia?: string;
  /** Aquí se acaba todo. */
  fin?: boolean;
}

/** Lo que una sección aporta a su recorrido: `export const TOUR_FIADO: TourDeSeccion`. */
export interface TourDeSeccion {
  titulo: string;
  pasos: readonly PasoDeTutorial[];
}

export interface Recorrido {
  id: string;
  titulo?: string;
  pasos?: readonly PasoDeTutorial[];
  alEmpezar?: () => void;
  /** Lo espera para darse por terminado. */
  alTerminar?: () => void | Promise<void>;
}

/** Una explicación del Manual: enseña una sola cosa, en su sección. */
export interface Explicacion {
  id: string;
  titulo: string;
  modulo?: IdSeccion;
  /** Con qué palabras se busca. */
  palabras: string;
  pasos: readonly PasoDeTutorial[];
  alEmpezar?: () => void;
  alTerminar?: () => void;
  /** Al terminar se queda donde está. */
  sinVolver?: boolean;
}
