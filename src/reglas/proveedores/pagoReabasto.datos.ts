import type { FuentePagoId } from '../../base/tipos/proveedores.ts';

export interface FuentePago {
  id: FuentePagoId;
  titulo: string;
  nota: string;
}

/** De dónde sale el dinero de una compra, en el orden en que se ofrece. */
export const FUENTES_PAGO: readonly FuentePago[] = [
  {
    id: 'generado',
    titulo: 'Dinero generado por la tienda',
    nota: 'Ventas guardadas: del cajón no sale nada.',
  },
  { id: 'caja', titulo: 'Dinero de caja', nota: 'Sale del cajón, si alcanza.' },
  {
    id: 'externo',
    titulo: 'Dinero externo a la tienda',
    nota: 'Vino de otro lado: no se debe ni se resta de las ventas.',
  },
  { id: 'prestamo', titulo: 'Préstamo', nota: 'Alguien prestó el dinero y la tienda se lo debe.' },
  {
    id: 'credito',
    titulo: 'Crédito de proveedor',
    nota: 'El proveedor deja la mercancía para pagar después.',
  },
];

/** Formas que se pueden combinar en un mismo pago. */
export const MAX_FORMAS_PAGO = 3;
