/*
 * Joins the static list of editable fields with their handlers and their entity, and offers lookup
 * by key to the rest of the editing flow. The map is built once when the module loads, so fields
 * are fixed from then on while the values are read later through the handlers.
 */
import type { Candidato } from '../../ui/compartido/guiado/tipos.ts';
import { DE_ATAJO } from './ajustes/atajo.ts';
import { DE_COMPUTADORA } from './ajustes/computadora.ts';
import { DE_TIENDA } from './ajustes/tienda.ts';
import { CAMPOS_EDITABLES, type ClaveDeCampo, type IdDeEntidad } from './campos.datos.ts';
import { ENTIDADES_EDITABLES } from './entidades.ts';
import { DE_CATEGORIA } from './registros/categoria.ts';
import { DE_CLIENTE } from './registros/cliente.ts';
import { DE_EMPLEADO } from './registros/empleado.ts';
import { DE_FIJOS } from './registros/fijo.ts';
import { DE_PRODUCTO } from './registros/producto.ts';
import { DE_PROVEEDOR } from './registros/proveedor.ts';
import type { DescriptorCampo, Editable, ManejadorCampo, TiendaLeida } from './tipos.ts';

/**
 * The entity tables are merged flat, which works because the keys carry their entity as a prefix.
 * The Record type makes a missing key a type error.
 */
const MANEJADORES_CAMPO: Readonly<Record<ClaveDeCampo, ManejadorCampo>> = {
  ...DE_PRODUCTO,
  ...DE_CLIENTE,
  ...DE_PROVEEDOR,
  ...DE_CATEGORIA,
  ...DE_EMPLEADO,
  ...DE_ATAJO,
  ...DE_FIJOS,
  ...DE_TIENDA,
  ...DE_COMPUTADORA,
};

const entidadDe = (clave: ClaveDeCampo) => ENTIDADES_EDITABLES[clave.split('.')[0] as IdDeEntidad];

/** Un mapa, porque la clave llega de fuera. */
const DESCRIPTORES: ReadonlyMap<string, DescriptorCampo> = new Map(
  CAMPOS_EDITABLES.map((campo) => [
    campo.clave,
    { ...campo, ...MANEJADORES_CAMPO[campo.clave], entidad: entidadDe(campo.clave) },
  ]),
);

/**
 * Accepts any value: undefined becomes the text 'undefined', which is not a key, and the result is
 * null.
 */
export const descriptorCampo = (clave: unknown): DescriptorCampo | null =>
  DESCRIPTORES.get(String(clave)) ?? null;

/** Es de toda la tienda o de esta computadora: no hay que decir de cuál. */
export const esAjusteGeneral = (clave: string): boolean => /^(tienda|pantalla)\./.test(clave);

export const registroDeAjuste = (clave: string, { config }: Pick<TiendaLeida, 'config'>): Editable =>
  clave.startsWith('pantalla.')
    ? { id: 'pantalla', nombre: 'Este equipo' }
    : { id: 'tienda', nombre: config.identidad.negocio || 'Tu tienda' };

/** "Producto · lo que te cuesta". */
export const OPCIONES_DATO: readonly Candidato[] = CAMPOS_EDITABLES.map(({ clave, nombre }) => ({
  id: clave,
  nombre: `${entidadDe(clave).rotulo} · ${nombre}`,
}));
