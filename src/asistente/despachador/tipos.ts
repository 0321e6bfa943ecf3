import type { SolicitudDeNavegacion } from '../../reglas/configuracion/solicitudes.ts';
import type { Dicho } from '../../reglas/palabras/dicho.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import type { Candidato, DatosDeFlujo } from '../../ui/compartido/guiado/tipos.ts';

/** Lo que resulta de pedir algo con palabras. Nada se ha escrito todavía en la tienda. */
export type ResultadoDespacho =
  /** No se puede; `mensaje` dice por qué. */
  | { ok: false; motivo: 'regla'; mensaje: string; destino: null; opciones: readonly Candidato[] }
  /** Se abre una tarea: le falta algo ("guiado") o solo autorizarla ("confirmar"). */
  | {
      ok: false;
      motivo: 'guiado' | 'confirmar';
      mensaje: string;
      destino: null;
      opciones: readonly Candidato[];
      flujo: string;
      previo: DatosDeFlujo;
    }
  /** Solo se va a una pantalla. */
  | {
      ok: true;
      motivo: null;
      mensaje: string;
      destino: SolicitudDeNavegacion & { etiqueta: string };
      opciones: readonly Candidato[];
      navegar: true;
    };

/** Los escribe un modelo: pueden traer cualquier cosa. */
export type Argumentos = Readonly<Record<string, unknown>>;

export type Manejador = (
  tienda: ValorTienda,
  argumentos: Argumentos,
  dicho: Dicho | null,
) => ResultadoDespacho;
