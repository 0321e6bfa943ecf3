/*
 * Does the arithmetic and the wording of closing the cash drawer, without touching the store.
 * `derivarCorte` compares the count with the cash the context expects, and the summary, the
 * objection and the closing phrase all read from that result. Two conditions rule what may be
 * said: in a blind count the expected amount is not shown, and until the shift is fully summed no
 * difference is given.
 */
import { aCentavos, aPesos, redondearPesos } from '../../base/dinero.ts';
import { formatearPesos, SUMANDO } from '../../base/formatos.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import { totalArqueo } from '../../reglas/configuracion/denominaciones.ts';
import type { Arqueo } from '../../ui/compartido/caja/RejillaDenominaciones.tsx';
import { denominacionesDe } from '../../ui/compartido/guiado/campos/ContarBilletes.tsx';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import type { RenglonResumen } from '../../ui/compartido/guiado/tipos.ts';

/** Lo que se contesta para cerrar la caja, y lo que de ahí se sabe. */

export type DatosCorte = {
  /**
   * Pieces per denomination, as typed: { '20': '5' } is five notes of 20, 100 pesos.
   */
  conteo: Arqueo;
  motivo: string;
  /**
   * Empty means not answered yet, which is different from 'no'.
   */
  pdf: 'si' | 'no' | '';
  /** Lo que debía haber al empezar a contar; null si todavía no se sabía. */
  esperadoAlAbrir: Pesos | null;
};

export interface CorteDerivado {
  contado: Pesos;
  esperado: Pesos;
  /**
   * Counted minus expected: negative is money missing, positive is money left over.
   */
  diferencia: Pesos;
  /** Ya se escribió algo, aunque sea cero. */
  conto: boolean;
  motivo: string;
  quierePDF: boolean;
  cajaAbierta: boolean;
  /** Ya llegó todo lo que suma el turno: lo esperado es de verdad. */
  sumado: boolean;
  /** Entró o salió dinero del cajón mientras se contaba. */
  movioseDurante: boolean;
  /** Quien cuenta no debe saber cuánto tendría que haber. */
  ciego: boolean;
}

export function derivarCorte(datos: DatosCorte, ctx: ContextoFlujo): CorteDerivado {
  const contado = totalArqueo(datos.conteo, denominacionesDe(ctx));
  const esperado = redondearPesos(ctx.efectivoEnCaja);
  // The subtraction is done in centavos to avoid decimal residue, because later code compares with
  // exactly 0. With 80 counted and 100 expected: 8000 − 10000 = −2000, that is −20 pesos. A typed
  // '0' makes `conto` true; blanks do not. `movioseDurante` stays false when the starting amount
  // was unknown, as there is nothing to compare with.
  return {
    contado,
    esperado,
    diferencia: aPesos(aCentavos(contado) - aCentavos(esperado)),
    conto: Object.values(datos.conteo).some((piezas) => String(piezas).trim() !== ''),
    motivo: datos.motivo.trim(),
    quierePDF: datos.pdf === 'si',
    cajaAbierta: ctx.caja.abierta,
    sumado: ctx.turnoSumado,
    movioseDurante: datos.esperadoAlAbrir !== null && redondearPesos(datos.esperadoAlAbrir) !== esperado,
    ciego: ctx.config.caja.corteCiego,
  };
}

export function resumenCorte(datos: DatosCorte, d: CorteDerivado): RenglonResumen[] {
  const contado: RenglonResumen[] = d.conto
    ? [{ clave: 'conteo', etiqueta: 'Contado', valor: formatearPesos(d.contado), fuerte: true }]
    : [];
  // In a blind count only the counted row goes in: the expected amount, or the difference, would
  // give away the figure.
  return [
    ...(d.ciego ? contado : contraLoEsperado(d, contado)),
    {
      clave: 'pdf',
      etiqueta: 'Resumen en PDF',
      valor: datos.pdf && (d.quierePDF ? 'Sí' : 'No'),
    },
  ];
}

function contraLoEsperado(d: CorteDerivado, contado: RenglonResumen[]): RenglonResumen[] {
  // With sales still arriving, the expected amount would be too early to compare, so a placeholder
  // goes in its place and neither difference nor explanation is listed.
  if (!d.sumado) return [{ clave: 'esperado', etiqueta: 'Debería haber', valor: SUMANDO }, ...contado];
  const cuadra = d.diferencia === 0;
  const diferencia: RenglonResumen = cuadra
    ? { clave: 'diferencia', etiqueta: 'Cuadra', valor: 'Exacto', tono: 'ok' }
    : {
        clave: 'diferencia',
        etiqueta: d.diferencia < 0 ? 'Falta' : 'Sobra',
        valor: formatearPesos(Math.abs(d.diferencia)),
        tono: 'warn',
      };
  // The difference waits until something has been counted; otherwise an untouched form would
  // report the whole drawer as missing. The explanation is null when it balances.
  return [
    { clave: 'esperado', etiqueta: 'Debería haber', valor: formatearPesos(d.esperado) },
    ...contado,
    ...(d.conto ? [diferencia] : []),
    { clave: 'conciliacion', etiqueta: 'Explicación', valor: cuadra ? null : d.motivo },
  ];
}

/**
 * The closed drawer is checked first, since waiting for sales makes no sense without a shift. Null
 * means it can be closed.
 */
export function objecionCorte(_: DatosCorte, { cajaAbierta, sumado }: CorteDerivado): string | null {
  if (!cajaAbierta)
    return 'No hay ninguna caja abierta, así que no hay turno que cerrar. Si acabas de cerrarla, su corte ya está guardado en Flujo de caja.';
  return sumado ? null : 'Todavía están llegando las ventas de este turno. En un momento lo puedes cerrar.';
}

/** "$1,200.00 · faltan $20.00". */
export function comoQuedo(_: DatosCorte, { contado, diferencia, ciego }: CorteDerivado): string {
  const cuanto = formatearPesos(contado);
  // Must come before the comparisons: even "cuadrado" would tell what was expected.
  if (ciego) return cuanto;
  if (diferencia === 0) return `${cuanto}, cuadrado`;
  return `${cuanto} · ${diferencia < 0 ? 'faltan' : 'sobran'} ${formatearPesos(Math.abs(diferencia))}`;
}
