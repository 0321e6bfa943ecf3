/*
 * Builds the preview beside the expense or income form: the rows to be saved, the effect on
 * profit, and any notes. It keeps no state, so it follows the draft on every render. The draft
 * supplies what the user typed, and the reading supplies what the rules derived from it, such as
 * the amount, whether it repeats and what happens to the drawer.
 */
import { fechaDeClaveDia } from '../../../../base/fechas.ts';
import { formatearFecha, formatearPesos } from '../../../../base/formatos.ts';
import type { Borrador, LecturaDelBorrador } from '../../../../reglas/caja/borradorDeRegistro.ts';
import type { GastoOIngreso } from '../../../../reglas/caja/gastos.ts';
import { FRECUENCIAS, METODOS_GASTO } from '../../../../reglas/caja/recurrentes.datos.ts';
import { montoMensual } from '../../../../reglas/caja/recurrentes.ts';
import { NOTA_DEL_FLETE, TEXTOS_GASTO_INGRESO } from '../../../../reglas/caja/textosDelRegistro.datos.ts';
import { type RenglonDeResumen, Resumen } from '../../../componentes/ventanas/Columnas.tsx';

interface Propiedades {
  clase: GastoOIngreso;
  borrador: Borrador;
  lectura: LecturaDelBorrador;
  /**
   * True when the entry is made from the cash drawer; the preview then fixes the moment to now and
   * leaves out the payment method.
   */
  desdeCaja: boolean;
}

/** Lo que se va a guardar y lo que cambia con ello. */
export const AsiQueda = (propiedades: Propiedades) => {
  const { nota } = propiedades.lectura;
  return (
    <>
      <Resumen renglones={renglones(propiedades)} total={total(propiedades)} />
      {nota && (
        <p className="gi-nota">
          {nota.texto} {nota.fuerte && <strong>{nota.fuerte}</strong>}
        </p>
      )}
      {propiedades.clase === 'gasto' && <p className="gi-nota">{NOTA_DEL_FLETE}</p>}
    </>
  );
};

/** El año se dice si no es este: en el campo, "2062" se lee igual que "2026". */
const dia = (clave: string): string => {
  const fecha = fechaDeClaveDia(clave);
  // A key that yields no date shows a dash; without this exit, getFullYear would throw on it.
  if (!fecha) return '—';
  const anio = fecha.getFullYear();
  return formatearFecha(fecha) + (anio === new Date().getFullYear() ? '' : ` de ${anio}`);
};

/**
 * Optional rows are spread from an array of one or none, which keeps the order fixed and leaves no
 * gaps.
 */
function renglones({ clase, borrador, lectura, desdeCaja }: Propiedades): RenglonDeResumen[] {
  const textos = TEXTOS_GASTO_INGRESO[clase];
  const { monto, recurrente, cajon } = lectura;
  const { categoria, frecuencia } = borrador;
  // Trimmed first, so a note of nothing but spaces adds no row.
  const descripcion = borrador.descripcion.trim();
  const cadaCuanto = FRECUENCIAS.find(({ value }) => value === frecuencia)?.label;
  const metodo = METODOS_GASTO.find(({ value }) => value === borrador.metodoPago)?.label ?? '—';
  // Worked out even for a single entry, but used only in the last row, which requires a recurring
  // one with an amount above zero.
  const pesaAlMes = formatearPesos(montoMensual({ tipo: 'recurrente', frecuencia, monto }));
  // A recurring entry shows its frequency and start date in place of a single date. The payment
  // method appears only for a single entry made outside the drawer: for one from the drawer the
  // date reads "Hoy, ahora mismo" and there is no method to confirm.
  return [
    { nombre: textos.nombre, valor: categoria },
    ...(descripcion ? [{ nombre: 'Nota', valor: descripcion }] : []),
    recurrente
      ? { nombre: 'Se repite', valor: `${cadaCuanto} desde ${dia(borrador.fechaInicio)}` }
      : { nombre: textos.cuando, valor: desdeCaja ? 'Hoy, ahora mismo' : dia(borrador.fechaRegistro) },
    ...(recurrente || desdeCaja ? [] : [{ nombre: textos.metodoElegido, valor: metodo }]),
    { nombre: 'El cajón de hoy', valor: cajon },
    ...(recurrente && monto > 0 ? [{ nombre: 'Pesa al mes', valor: pesaAlMes }] : []),
  ];
}

/**
 * Shows the amount as entered, not its monthly weight. The text carries no sign, so the tone tells
 * the direction: 300 gives "$300.00" with "neg" for an expense and "pos" for an income. Zero gives
 * a dash and no tone.
 */
const total = ({ clase, lectura: { monto } }: Propiedades): RenglonDeResumen => ({
  nombre: TEXTOS_GASTO_INGRESO[clase].alaGanancia,
  valor: monto > 0 ? formatearPesos(monto) : '—',
  tono: monto > 0 ? (clase === 'gasto' ? 'neg' : 'pos') : undefined,
});
