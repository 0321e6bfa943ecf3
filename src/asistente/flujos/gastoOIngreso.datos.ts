/*
 * Holds the wording and choices that let one set of questions serve both expenses and external
 * income. TEXTOS is indexed by the kind of record, and its categories, titles, tone and profit
 * label change together, so the steps need no branches of their own. The payment methods are
 * shared by both kinds.
 */
import type { GastoOIngreso } from '../../reglas/caja/gastos.ts';
import {
  CATEGORIAS_GASTO,
  CATEGORIAS_INGRESO,
  type METODOS_GASTO,
} from '../../reglas/caja/recurrentes.datos.ts';
import type { OpcionGuiada } from '../../ui/compartido/guiado/campos/Elegir.tsx';

/**
 * Taken from the values of METODOS_GASTO, so the ids below follow that list. A method added there
 * still needs its own entry in METODOS to be offered.
 */
export type MetodoDeRegistro = (typeof METODOS_GASTO)[number]['value'];

export const METODOS: readonly OpcionGuiada<MetodoDeRegistro>[] = [
  { id: 'efectivo', titulo: 'Efectivo', detalle: 'Toca el cajón' },
  { id: 'transferencia', titulo: 'Transferencia', detalle: 'De la cuenta del negocio' },
  { id: 'otro', titulo: 'Otro', detalle: 'Tarjeta, vale, lo que sea' },
];

/**
 * Both kinds must fill in all of these. tono and aLaGanancia go side by side on the same line, so
 * they have to tell the same story: 'warn' for what is subtracted, 'ok' for what is added.
 */
export interface TextosDeRegistro {
  titulo: string;
  exito: string;
  categorias: readonly string[];
  deQue: string;
  deQueAyuda: string;
  ejemplo: string;
  aLaGanancia: string;
  tono: 'ok' | 'warn';
  metodo: string;
  etiqueta: string;
  etiquetaMetodo: string;
}

/** Un gasto y un ingreso se preguntan igual; cambian las palabras. */
export const TEXTOS: Readonly<Record<GastoOIngreso, TextosDeRegistro>> = {
  gasto: {
    titulo: 'Gasto del negocio',
    exito: 'Gasto registrado',
    categorias: CATEGORIAS_GASTO,
    deQue: '¿De qué es el gasto?',
    deQueAyuda:
      'De aquí sale el desglose del mes. Lo que le pagas al proveedor NO va aquí: eso ya entró al costo al recibir la mercancía.',
    ejemplo: 'Recibo de agosto',
    aLaGanancia: 'Se resta de la ganancia neta',
    tono: 'warn',
    metodo: '¿Cómo lo pagaste?',
    etiqueta: 'Gasto',
    etiquetaMetodo: 'Pagado con',
  },
  ingreso: {
    titulo: 'Ingreso externo',
    exito: 'Ingreso registrado',
    categorias: CATEGORIAS_INGRESO,
    deQue: '¿De dónde viene ese dinero?',
    deQueAyuda: 'Solo lo que entra sin ser venta ni abono de fiado: esos ya tienen su lugar.',
    ejemplo: 'Renta del local de al lado',
    aLaGanancia: 'Suma a la ganancia neta',
    tono: 'ok',
    metodo: '¿Cómo entró?',
    etiqueta: 'Ingreso',
    etiquetaMetodo: 'Entró por',
  },
};
