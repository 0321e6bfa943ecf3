/*
 * Builds the rows and entries of the history, each row carrying what is needed to undo it later.
 * An edit becomes one row per changed field, with the old values copied at that moment, and the
 * caller then wraps the rows in an entry. Ids come from a counter shared by rows and entries.
 */
import type { CambioCampo, Deshacer, EntradaHistorial, RenglonCambio } from '../../base/tipos/actividad.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Milisegundos } from '../../base/tipos/comunes.ts';
import { CAMPOS_DESHACER, NO_SE_DESHACE_UNIDAD } from './historial.datos.ts';

/** Los renglones de una entrada comparten el instante: la secuencia los distingue. */
let secuencia = 0;
/**
 * Both numbers go in base 36: instant 36 with the counter at 0 gives h10-0.
 */
const idDeHistorial = (ahora: Milisegundos): string => `h${ahora.toString(36)}-${(secuencia++).toString(36)}`;

/**
 * Two changes with the same key touch the same thing, so the newer must be undone before the
 * older.
 */
export const claveDeCambio = (deQue: string, campo: string): string => `${deQue}::${campo}`;

export type DatosDeRenglon = Partial<Omit<RenglonCambio, 'id' | 'clave' | 'revertido'>> & {
  nombre: string;
  campo: string;
  /** Lo que de verdad cambió, cuando de un mismo producto hay varios: cada intercambio va por su lado. */
  deQue?: string;
  ahora: Milisegundos;
};

/**
 * The key takes the first non-empty of deQue, productoId and nombre, so an empty id also falls
 * through to the next.
 */
export const renglonCambio = ({ ahora, ...datos }: DatosDeRenglon): RenglonCambio => ({
  id: idDeHistorial(ahora),
  productoId: datos.productoId ?? null,
  nombre: datos.nombre,
  campo: datos.campo,
  antes: String(datos.antes ?? ''),
  despues: String(datos.despues ?? ''),
  clave: claveDeCambio(datos.deQue || datos.productoId || datos.nombre, datos.campo),
  deshacer: datos.deshacer ?? null,
  motivoNo: datos.motivoNo ?? null,
  sensible: !!datos.sensible,
  revertido: null,
});

export interface DatosDeEntrada {
  ventana: string;
  accion: string;
  quien?: string | null;
  ahora: Milisegundos;
  renglones: RenglonCambio[];
}

export const entradaHistorial = ({
  ventana,
  accion,
  quien,
  ahora,
  renglones,
}: DatosDeEntrada): EntradaHistorial => ({
  id: idDeHistorial(ahora),
  ventana,
  accion,
  quien: quien ?? '',
  fecha: ahora,
  renglones,
});

/** Un renglón por dato editado; `producto` es como estaba antes, y `quedo`, como está ahora. */
export const renglonesDeEdicion = (
  producto: Producto,
  cambios: readonly CambioCampo[],
  { ahora, quedo }: { ahora: Milisegundos; quedo?: Producto },
): RenglonCambio[] =>
  cambios.map(({ campo, antes, despues }) => {
    // A field outside the map gets no patch, and its row carries the reason instead.
    const campos = CAMPOS_DESHACER.get(campo);
    return renglonCambio({
      productoId: producto.id,
      nombre: producto.nombre,
      campo,
      antes,
      despues,
      ahora,
      sensible: campo === 'Costo',
      deshacer: campos
        ? { parche: valoresDe(producto, campos), ...(quedo && { dejo: valoresDe(quedo, campos) }) }
        : null,
      motivoNo: campos ? null : NO_SE_DESHACE_UNIDAD,
    });
  });

/**
 * Absent values are saved as null, so the patch can tell "it had none" from a field it does not
 * cover.
 */
const valoresDe = (producto: Producto, campos: readonly (keyof Producto)[]): Deshacer['parche'] =>
  Object.fromEntries(campos.map((campo) => [campo, producto[campo] ?? null]));
