/*
 * Holds the wording for recording an expense or an external income, one full set for each kind,
 * plus three notes on what does and does not reach the drawer. The texts make promises about the
 * accounts, so they have to change together with the rules that move the cash and compute the
 * profit.
 */
import type { GastoOIngreso } from './gastos.ts';
import { CATEGORIAS_GASTO, CATEGORIAS_INGRESO } from './recurrentes.datos.ts';

interface TextosDelRegistro {
  /**
   * porCategoria groups expenses by the CATEGORIAS_GASTO list by default, so an expense saved
   * under a name no longer in it drops out of that breakdown.
   */
  categorias: readonly string[];
  titulo: string;
  sub: string;
  guardar: string;
  placeholder: string;
  nombre: string;
  deQue: string;
  cuando: string;
  metodo: string;
  metodoElegido: string;
  delCajon: string;
  efectivoHoy: string;
  otroDinero: string;
  faltaElCajon: string;
  /**
   * The reason is in the expected cash: with 500 in the drawer and 100 spent, the linked exit
   * lowers the expected amount to 400. Without it, counting 400 would show 100 missing.
   */
  efectivoNota: string;
  desdeCajaSub: string;
  ligado: string;
  mueve: string;
  /**
   * Has to agree with gananciaNeta, which subtracts expenses and adds incomes.
   */
  alaGanancia: string;
}

/** Un gasto y un ingreso se escriben en la misma ventana; cambian las palabras. */
export const TEXTOS_GASTO_INGRESO: Readonly<Record<GastoOIngreso, TextosDelRegistro>> = {
  gasto: {
    categorias: CATEGORIAS_GASTO,
    titulo: 'Registrar gasto',
    sub: 'Lo que cuesta tener abierta la tienda, no la mercancía.',
    guardar: 'Guardar gasto',
    placeholder: 'Foco fundido en el refrigerador',
    nombre: 'Gasto',
    deQue: '¿En qué se fue?',
    cuando: 'Cuándo se pagó',
    metodo: 'Con qué lo pagaste',
    metodoElegido: 'Pagado con',
    delCajon: '¿Lo sacaste del cajón de hoy?',
    efectivoHoy: 'Salió del cajón hoy',
    otroDinero: 'No, fue de otro dinero',
    faltaElCajon: 'Di si salió del cajón',
    efectivoNota:
      'Se registra también como salida de efectivo en el corte de la caja abierta, para que no aparezca como faltante.',
    desdeCajaSub: 'Sale del cajón ahora mismo y queda anotado en el corte de este turno.',
    ligado: 'Queda ligado a este turno: si lo borras, la salida se va con él.',
    mueve: 'Salen',
    alaGanancia: 'Se resta de la ganancia neta',
  },
  ingreso: {
    categorias: CATEGORIAS_INGRESO,
    titulo: 'Registrar ingreso externo',
    sub: 'Dinero que entra sin ser venta de productos.',
    guardar: 'Guardar ingreso',
    placeholder: 'Renta de la máquina de chicles',
    nombre: 'Ingreso',
    deQue: '¿De dónde vino?',
    cuando: 'Cuándo se cobró',
    metodo: 'Cómo lo cobraste',
    metodoElegido: 'Cobrado en',
    delCajon: '¿Lo metiste al cajón de hoy?',
    efectivoHoy: 'Entró al cajón hoy',
    otroDinero: 'No, se guardó aparte',
    faltaElCajon: 'Di si entró al cajón',
    efectivoNota:
      'Se registra también como entrada de efectivo en el corte de la caja abierta, en “Otras entradas”.',
    desdeCajaSub: 'Entra al cajón ahora mismo y queda anotado en el corte de este turno.',
    ligado: 'Queda ligado a este turno: si lo borras, la entrada se va con él.',
    mueve: 'Entran',
    alaGanancia: 'Se suma a la ganancia neta',
  },
};

/**
 * A freight of 50 entered in both places would lower the profit by 100: once through the cost of
 * the pieces and again as an expense.
 */
export const NOTA_DEL_FLETE =
  '¿Es flete o acarreo de un pedido? No va aquí: ese costo va en el total al reabastecer y se reparte en cada pieza. Anotarlo en los dos lados lo restaría dos veces.';
export const NOTA_SIN_EFECTIVO = 'Solo el efectivo mueve el cajón: este no sale en ningún corte.';
/**
 * With the drawer closed the record is saved with no linked movement, so there is nothing for a
 * corte to add up.
 */
export const NOTA_SIN_CAJA = 'No hay caja abierta: se anota igual, pero no sale en ningún corte.';
