import type { IdPermiso } from '../../reglas/configuracion/permisos.datos.ts';
import type { IdSeccion } from '../../reglas/configuracion/secciones.ts';
import type { SolicitudDeNavegacion } from '../../reglas/configuracion/solicitudes.ts';
import type { Tarea } from '../../reglas/configuracion/tareas.datos.ts';
import type { PasoDeGuia } from '../guia/pasos.ts';

export type TipoDeEntrada =
  | 'accion'
  | 'sub'
  | 'historial'
  | 'seccion'
  | 'ajuste'
  | 'producto'
  | 'cliente'
  | 'proveedor'
  /** Una explicación del Manual. */
  | 'manual';

/** Algo a lo que se puede llegar por su nombre. */
export interface EntradaDeBusqueda {
  id: string;
  tipo: TipoDeEntrada;
  titulo: string;
  /** Otras palabras con las que se busca, sin acentos. */
  k: string;
  /** Y como se pide hablando: "llegó el camión". Cuentan menos, y no traen a las que significan lo mismo. */
  dicho?: string;
  /** La sección donde está. */
  modulo: IdSeccion | null;
  /** Lo que se hace al llegar, si es una tarea. */
  tarea?: Tarea;
  /** Cómo se llega dentro de ella, con los botones de verdad. */
  pasos: readonly PasoDeGuia[];
  /** Lo mismo, sin caminar: para cuando un botón no está. */
  destino?: SolicitudDeNavegacion;
  /** El último paso no abre lo suyo: al terminar de caminar, además se pide. */
  pideDestino?: true;
  /** Lo que se alumbra al llegar. */
  ancla?: string;
  permiso?: IdPermiso;
  /** Ningún permiso lo da: su botón solo le sale al dueño. */
  soloDelDueno?: true;
  /** Solo en una tienda donde cada quien entra con su contraseña. */
  conContrasenas?: true;
  /** Lo que se dice si lo suyo no está en la pantalla. */
  falta?: string;
  /** El código de barras de un producto. */
  codigo?: string;
  /** El camino, como se lee debajo del título. */
  ruta: readonly string[];
}

export interface ResultadoDeBusqueda<E extends EntradaDeBusqueda = EntradaDeBusqueda> {
  entrada: E;
  /** Solo sirven para ordenar. */
  puntos: number;
}
