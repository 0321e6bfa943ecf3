/*
 * Draws one row of the breakdown with the name, the dates, the amount within the period, the
 * labels and the buttons of a gasto or an ingreso. The row keeps no state: it receives a record
 * already measured against the range, and its buttons send the record's id back through the
 * callbacks. The nombre it is given sets both the wording and the anchor that navigation uses to
 * find the row.
 */
import * as m from 'motion/react-m';
import { formatearFecha, formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Gasto } from '../../../../base/tipos/caja.ts';
import type { GastoOIngreso } from '../../../../reglas/caja/gastos.ts';
import { METODOS_GASTO } from '../../../../reglas/caja/recurrentes.datos.ts';
import {
  type DetalleEnRango,
  montoMensual,
  normalizarFrecuencia,
} from '../../../../reglas/caja/recurrentes.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { IconActualizar, IconCash, IconTrash } from '../../../componentes/iconos/iconos.ts';
import './FilaGastoIngreso.css';

export interface AccionesDeRegistro {
  /**
   * Goes into data-ancla as nombre:id, the same text GastosEIngresos returns when it lands on a
   * record. Changing the format in one place breaks the jump to the row.
   */
  nombre: GastoOIngreso;
  onPausar: (id: string) => void;
  onReactivar: (id: string) => void;
  onEliminar: (id: string) => void;
}

/** Un gasto o un ingreso, con lo que pesó en el periodo. */
export function FilaGastoIngreso({ d, ...acciones }: AccionesDeRegistro & { d: DetalleEnRango }) {
  // The amount here is the total for the period, while registro.monto is that of one charge. With
  // 2 charges of 100 the row shows $200.00 and then "$100.00 c/u"; with one charge the second
  // figure would repeat the first, so it is left out.
  const { registro, ocurrencias, monto } = d;
  const { nombre, onEliminar } = acciones;
  // An empty description falls back to the category, so the row and the label of its delete button
  // have a name to show.
  const quien = registro.descripcion || registro.categoria;
  return (
    <m.div
      className="fc-registro"
      data-ancla={`${nombre}:${registro.id}`}
      initial={{ opacity: 0 }}
      animate={{ opacity: 1 }}
      transition={{ duration: 0.16 }}
    >
      <div>
        <strong>{quien}</strong>
        <small>{cuandoFue(d)}</small>
      </div>
      <span className="fc-registro-monto">
        {formatearPesos(monto)}
        {ocurrencias > 1 && <small> · {formatearPesos(registro.monto)} c/u</small>}
      </span>
      <FichasDelRegistro registro={registro} />
      <div className="fc-registro-botones">
        <BotonDePausa registro={registro} {...acciones} />
        <Boton
          tipo="mini"
          icono={IconTrash}
          title={`Borrar este ${nombre}`}
          aria-label={`Borrar ${quien}`}
          onClick={() => onEliminar(registro.id)}
        />
      </div>
    </m.div>
  );
}

/**
 * Without fechas the record is dated by its own day. With them, the text gives the number of
 * charges and then the formatted days joined by a dot, so a recurrent record shows when it fell
 * within the period.
 */
function cuandoFue({ registro, ocurrencias, fechas }: DetalleEnRango): string {
  if (!fechas) return formatearFecha(registro.fechaRegistro);
  const dias = fechas.map((fecha) => formatearFecha(fecha)).join(' · ');
  return `${contarCon(ocurrencias, 'cobro')} en el periodo · ${dias}`;
}

/**
 * A cash movement takes precedence over the payment method, so the two labels don't appear
 * together. Cash without a movement gets neither. The recurrent label is independent of both and
 * loses its tone when the record is paused.
 */
function FichasDelRegistro({ registro }: { registro: Gasto }) {
  const { movCajaId, metodoPago, tipo, frecuencia, activo } = registro;
  // A method that is not in the list is shown by its raw value instead of leaving the label blank.
  const metodo = METODOS_GASTO.find(({ value }) => value === metodoPago)?.label ?? metodoPago;
  return (
    <div className="fc-registro-fichas">
      {movCajaId && (
        <span title="Movió el cajón: quedó registrado en el corte">
          <Ficha>
            <IconCash size={15} />
            Del cajón
          </Ficha>
        </span>
      )}
      {!movCajaId && metodoPago !== 'efectivo' && <Ficha>{metodo}</Ficha>}
      {tipo === 'recurrente' && (
        <Ficha tono={activo ? 'info' : undefined}>
          <IconActualizar size={15} />
          Recurrente ({normalizarFrecuencia(frecuencia)})
        </Ficha>
      )}
    </div>
  );
}

/**
 * A single record has nothing to pause and gets no button. A recurrent one gets Reactivar or
 * Pausar according to activo, so the two are not offered at once.
 */
function BotonDePausa({ registro, onPausar, onReactivar }: AccionesDeRegistro & { registro: Gasto }) {
  if (registro.tipo !== 'recurrente') return null;
  if (!registro.activo) {
    return (
      <Boton tipo="renglon-discreto" onClick={() => onReactivar(registro.id)}>
        Reactivar
      </Boton>
    );
  }
  // Worked out after the early returns, so the monthly weight is calculated just for an active
  // recurrent record.
  const pesa = formatearPesos(montoMensual(registro));
  return (
    <Boton
      tipo="renglon-discreto"
      title={`Deja de proyectarse de hoy en adelante (pesa ${pesa} al mes)`}
      onClick={() => onPausar(registro.id)}
    >
      Pausar
    </Boton>
  );
}
