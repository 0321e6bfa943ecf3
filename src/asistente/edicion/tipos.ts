import type { SeccionConfig } from '../../base/tipos/config.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import type { OpcionGuiada } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import type { ResultadoFlujo } from '../../ui/compartido/guiado/tipos.ts';
import type { CampoEditable } from './campos.datos.ts';

/** Lo que se lee para cambiar un dato; lo tienen la tienda y el contexto de una tarea guiada. */
export type TiendaLeida = Pick<
  ContextoFlujo,
  | 'productos'
  | 'proveedores'
  | 'clientes'
  | 'categorias'
  | 'categoriasActivas'
  | 'gastos'
  | 'ingresos'
  | 'accesos'
  | 'config'
  | 'usuario'
  | 'nombreCategoria'
>;

/** Aquello de lo que se cambia un dato. */
export interface Editable {
  id: string;
  nombre: string;
}

/** Por qué lo dicho no puede ser el valor nuevo. */
export interface NoSirve {
  error: string;
}

export const esNoSirve = (valor: unknown): valor is NoSirve =>
  typeof valor === 'object' && valor !== null && 'error' in valor;

/** Lo que se entendió. null quita lo que había; undefined es que todavía no se dice nada. */
export type Entendido<V> = V | null | undefined | NoSirve;

/** `false`, o un motivo, si no se guardó. */
export type Respuesta = boolean | { ok: boolean; motivo?: string };

export type Destino = ResultadoFlujo['destino'];

/** Lee los números que alguien dijo con palabras. */
export type LectorDeNumeros = (texto: string) => Iterable<number>;

/** Cómo se lee, se revisa y se escribe un dato. Lo que falte sale de su tipo. */
export interface ManejadorCampo<R extends Editable = Editable, V = unknown> {
  leer(registro: R, tienda: TiendaLeida): V | null | undefined;
  /** De lo dicho o tecleado al valor. */
  leerCrudo?(texto: string): Entendido<V>;
  /** La opción que nombran unas palabras sueltas, ya en minúsculas y sin acentos. */
  leerOpcion?(dicho: string): V | undefined;
  /** A como se guarda: de un nombre a su id, por ejemplo. */
  traducir?(valor: never, tienda: TiendaLeida, registro: R): Entendido<V>;
  /** Por qué no se puede, o null. */
  validar(valor: V, registro: R, tienda: TiendaLeida): string | null;
  /** Lo que de verdad quedará, si la tienda lo acomoda. */
  comoQueda?(valor: V, tienda: TiendaLeida): V;
  /** Se puede, pero conviene saberlo. */
  aviso?(valor: V, registro: R, tienda: TiendaLeida): string | null;
  mostrarValor?(valor: V | null | undefined, tienda: TiendaLeida): string;
  /** Las respuestas de un dato de opciones. */
  opcionesUI?: readonly OpcionGuiada[];
  /** Cómo se lee cada opción ya elegida. */
  etiquetas?: Readonly<Record<string, string>>;
  /** De dónde elegir en vez de escribir. */
  elegir?(tienda: TiendaLeida, registro: R): readonly OpcionGuiada[];
  /** Lo que propone el asistente salió de las palabras de la persona. */
  dichoOk?(valor: string, dicho: string, numeros: LectorDeNumeros): boolean;
  ejemplo?: string;
  /** De qué parte de los ajustes es; de ella depende quién lo cambia. */
  seccion?: SeccionConfig;
  /** Dónde se ve; sin esto, lo dice su entidad. */
  destino?: Destino;
  aplicar(tienda: ValorTienda, registro: R, valor: V): Respuesta | Promise<Respuesta>;
}

export interface EntidadEditable {
  /** Como se nombra a media frase. */
  que: string;
  /** Como se nombra en el resumen. */
  rotulo: string;
  /** "Todavía no tienes <plural>." */
  plural?: string;
  lista(tienda: TiendaLeida): readonly Editable[];
  /** Lo que lo distingue de otro que se llama igual. */
  senas?(registro: Editable): string;
  destino(registro: Editable): Destino;
}

export type DescriptorCampo = CampoEditable & ManejadorCampo & { entidad: EntidadEditable };
