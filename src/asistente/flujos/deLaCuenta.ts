import type { FlujoGuiado } from '../../ui/compartido/guiado/tipos.ts';
import { FLUJO_EDITAR } from '../edicion/editar.ts';
import { FLUJO_ACCESO } from './acceso.ts';
import { FLUJO_ACTUALIZAR } from './actualizar.ts';
import { FLUJO_CONTRASENA } from './contrasena.ts';
import { FLUJO_SESION } from './sesion.ts';

/** Quién entra a la tienda, y lo que ya se tiene y se quiere cambiar. */
export const FLUJOS_DE_LA_CUENTA: readonly FlujoGuiado[] = [
  FLUJO_EDITAR,
  FLUJO_ACCESO,
  FLUJO_CONTRASENA,
  FLUJO_ACTUALIZAR,
  FLUJO_SESION,
];
