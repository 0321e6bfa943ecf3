/*
 * Turns the figures of a shift into ordered rows for one place, taking names and notes from
 * CUENTA_DEL_CAJON. A part without a name there is dropped, so avisoAlDueno gets no fondo or
 * efectivo row.
 */
import { formatearPesos } from '../../base/formatos.ts';
import type { CifrasTurno } from '../../base/tipos/caja.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import { CUENTA_DEL_CAJON, type LugarDeLaCuenta, type ParteDelCajon } from './cuentaDelCajon.datos.ts';

export interface RenglonDelCajon {
  parte: ParteDelCajon;
  nombre: string;
  nota: string | null;
  monto: Pesos;
}

type Cuenta = { fondo: Pesos } & Pick<
  CifrasTurno,
  'porMetodo' | 'abonos' | 'entradas' | 'salidas' | 'salidasExternas' | 'esperado'
>;

/** Cómo se llega al efectivo que debería haber, con los nombres de ese lugar: el último renglón es el total. */
export function cuentaDelCajon(cuenta: Cuenta, lugar: LugarDeLaCuenta): RenglonDelCajon[] {
  const { fondo, porMetodo, abonos, entradas, salidas, salidasExternas, esperado } = cuenta;
  // The order here is the order shown, and esperado must stay last because it is the total.
  const partes: [ParteDelCajon, Pesos | undefined][] = [
    ['fondo', fondo],
    ['efectivo', porMetodo?.efectivo],
    ['abonos', abonos],
    ['entradas', entradas],
    ['salidas', salidas],
    ...(salidasExternas > 0 ? [['externo', salidasExternas] as [ParteDelCajon, Pesos]] : []),
    ['esperado', esperado],
  ];
  const { notas = {}, ...nombres } = CUENTA_DEL_CAJON[lugar];
  return partes.flatMap(([parte, monto = 0]) => {
    const nombre = nombres[parte];
    // The function form inserts the amount literally; in a plain replacement string, `$` can start
    // a special pattern.
    const nota = notas[parte]?.replace('$', () => formatearPesos(monto)) ?? null;
    return nombre ? [{ parte, nombre, nota, monto }] : [];
  });
}

export const comoRenglonDeTexto = ({ nombre, monto }: RenglonDelCajon): string =>
  `${nombre}: ${formatearPesos(monto)}`;
