import { enVentana } from '../pasos/armar.ts';
import type { Pieza } from '../pasos/tipos.ts';

/** La pestaña del corte y la ventana donde se cuenta el cajón. */

export const ABRIR_CAJA = '[data-guia=fc-abrir]';
export const HACER_CORTE = '[data-guia=fc-corte]';
/** Con el corte a ciegas no se ve: explicaría la cifra que esconde. */
export const CAJA_ABIERTA = '.fc-estado';
export const SACAR = '[data-guia=fc-sacar]';
export const METER = '[data-guia=fc-meter]';
export const DESGLOSE = '.fc-desglose';
export const CORTES = '.fc-historial';

const MODOS = '.cierre-modo';
export const MODOS_DE_CONTAR: Pieza = enVentana(MODOS, undefined, { todos: true });
export const ARQUEO: Pieza = enVentana(MODOS, undefined, { n: 0 });
export const CORTE_RAPIDO: Pieza = enVentana(MODOS, undefined, { n: 1 });

const BILLETES = '.ciego-denom';
export const BILLETES_Y_MONEDAS: Pieza = enVentana(BILLETES, undefined, { todos: true });
/** Del más grande al más chico. */
export const billete = (n: number): Pieza => enVentana(`${BILLETES} input`, undefined, { n });
export const TOTAL_CONTADO: Pieza = enVentana('.ciego-total');
export const LO_QUE_SE_QUEDA: Pieza = enVentana('.cierre-op', undefined, { todos: true });
