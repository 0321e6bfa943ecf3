import type { FlujoGuiado } from '../../ui/compartido/guiado/tipos.ts';
import { FLUJO_CATEGORIA } from './categoria.ts';
import { FLUJO_CONTEO } from './conteo.ts';
import { FLUJO_FALTANTE } from './faltante.ts';
import { FLUJO_FORMA } from './forma.ts';
import { FLUJO_PRODUCTO } from './producto.ts';
import { FLUJO_PROMOCION } from './promocion.ts';
import { FLUJO_REABASTECER } from './reabastecer.ts';
import { FLUJO_SOLICITUD } from './solicitud.ts';

/** Lo que se compra, se cuenta y se vende. */
export const FLUJOS_DE_MERCANCIA: readonly FlujoGuiado[] = [
  FLUJO_REABASTECER,
  FLUJO_PRODUCTO,
  FLUJO_PROMOCION,
  FLUJO_FALTANTE,
  FLUJO_CATEGORIA,
  FLUJO_SOLICITUD,
  FLUJO_CONTEO,
  FLUJO_FORMA,
];
