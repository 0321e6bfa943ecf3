import { FLUJO_CORTE } from '../../exportar/flujo-corte/flujoCorte.ts';
import type { FlujoGuiado } from '../../ui/compartido/guiado/tipos.ts';
import { FLUJO_ABONO } from './abono.ts';
import { FLUJO_ABRIR_CAJA } from './abrirCaja.ts';
import { FLUJO_DEVOLUCION } from './devolucion.ts';
import { FLUJO_DIA_ANTERIOR } from './diaAnterior.ts';
import { FLUJO_ELIMINAR } from './eliminar.ts';
import { FLUJO_GASTO, FLUJO_INGRESO } from './gastoOIngreso.ts';
import { FLUJO_MERMA } from './merma.ts';
import { FLUJO_PAGO_PROVEEDOR } from './pagoProveedor.ts';
import { FLUJO_PERDONAR } from './perdonar.ts';
import { FLUJO_PRECIO } from './precio.ts';
import { FLUJO_SALIDA } from './salida.ts';

/** Lo que entra, sale o se debe. */
export const FLUJOS_DE_DINERO: readonly FlujoGuiado[] = [
  FLUJO_PRECIO,
  FLUJO_ABONO,
  FLUJO_PERDONAR,
  FLUJO_MERMA,
  FLUJO_GASTO,
  FLUJO_INGRESO,
  FLUJO_ABRIR_CAJA,
  FLUJO_SALIDA,
  FLUJO_CORTE,
  FLUJO_PAGO_PROVEEDOR,
  FLUJO_DEVOLUCION,
  FLUJO_ELIMINAR,
  FLUJO_DIA_ANTERIOR,
];
