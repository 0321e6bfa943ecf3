import { enVentana } from '../pasos/armar.ts';
import type { Buscado } from '../pasos/tipos.ts';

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
export const MODOS_DE_CONTAR: Buscado = enVentana(MODOS, undefined, { todos: true });
export const ARQUEO: Buscado = enVentana(MODOS, undefined, { n: 0 });
export const CORTE_RAPIDO: Buscado = enVentana(MODOS, undefined, { n: 1 });

const BILLETES = '.ciego-denom';
export const BILLETES_Y_MONEDAS: Buscado = enVentana(BILLETES, undefined, { todos: true });
/** Del más grande al más chico. */
export const billete = (n: number): Buscado => enVentana(`${BILLETES} input`, undefined, { n });
export const TOTAL_CONTADO: Buscado = enVentana('.ciego-total');
export const LO_QUE_SE_QUEDA: Buscado = enVentana('.cierre-op', undefined, { todos: true });
