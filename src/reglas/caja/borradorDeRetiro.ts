import { aCentavos, aPesos, pesosPositivos } from '../../base/dinero.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import { type DatosDeMovimiento, fondosSuficientes } from './movimientos.ts';

/** Lo que se va escribiendo del dinero que se lleva el dueño. */
export interface BorradorDeRetiro {
  monto: string;
  nota: string;
}

export const RETIRO_VACIO: BorradorDeRetiro = { monto: '', nota: '' };

export interface LecturaDelRetiro {
  monto: Pesos;
  alcanza: boolean;
  /** Lo que falta para guardar, o "". */
  falta: string;
  /** Lo que quedaría en el cajón. */
  queda: Pesos;
}

export function leerRetiro(borrador: BorradorDeRetiro, enCaja: Pesos): LecturaDelRetiro {
  const monto = pesosPositivos(borrador.monto) ?? 0;
  const alcanza = monto <= 0 || fondosSuficientes(monto, enCaja);
  return {
    monto,
    alcanza,
    falta: monto <= 0 ? 'Escribe cuánto' : alcanza ? '' : 'En el cajón no hay tanto',
    queda: aPesos(aCentavos(enCaja) - aCentavos(monto)),
  };
}

/** El retiro como lo pide la tienda. */
export function datosDelRetiro({ monto, nota }: BorradorDeRetiro): DatosDeMovimiento {
  const para = nota.trim();
  return {
    monto: pesosPositivos(monto) ?? 0,
    motivo: para ? `Retiro del dueño · ${para}` : 'Retiro del dueño',
    clase: 'retiro_dueno',
  };
}
