/*
 * Merges four action tables into one; a key repeated in a later table replaces the earlier.
 */
import type { Acciones } from './accion.ts';
import { ALMACEN } from './almacen.ts';
import { DINERO } from './dinero.ts';
import { MOSTRADOR } from './mostrador.ts';
import { PROVEEDORES } from './proveedores.ts';

export const ACCIONES: Acciones = { ...MOSTRADOR, ...DINERO, ...ALMACEN, ...PROVEEDORES };
