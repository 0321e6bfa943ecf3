import { sumarPesos } from '../../../base/dinero.ts';
import { formatearPesos, horaVistaDesde, pesosConSigno } from '../../../base/formatos.ts';
import type { MovimientoCaja } from '../../../base/tipos/caja.ts';
import './MovimientosDeCaja.css';

/** Lo que ese movimiento cambió en el cajón. */
export function MontoDeMovimiento({ m }: { m: MovimientoCaja }) {
  if ((m.externo ?? 0) > 0 && m.monto === 0) return <span className="monto-movido">{formatearPesos(0)}</span>;
  if (m.tipo === 'apertura') return <span className="monto-movido">sin dinero</span>;
  const sale = m.tipo === 'salida';
  return (
    <span className="monto-movido" data-tono={sale ? 'neg' : 'pos'}>
      {pesosConSigno(sale ? -m.monto : m.monto, ' ')}
    </span>
  );
}

/** Lo que se pagó con dinero que no estaba en este cajón; nada si todo salió de él. */
export function DetalleExterno({ m }: { m: MovimientoCaja }) {
  const externo = m.externo ?? 0;
  if (externo <= 0) return null;
  const total = formatearPesos(m.total ?? sumarPesos([m.monto, externo]));
  return (
    <small>
      {m.monto > 0
        ? `Total pagado: ${total} · ${formatearPesos(m.monto)} de este cajón + ${formatearPesos(externo)} de otro lado`
        : `Total pagado: ${total} sin tocar este cajón`}
      {m.fuente && ` · ${m.fuente}`}
    </small>
  );
}

export interface PropiedadesDeMovimientos {
  movimientos: readonly MovimientoCaja[];
  /** De qué día se habla: un turno puede pasar de la medianoche. */
  dia: Date;
  /** Se puede llegar a cada uno desde otra sección. */
  conAncla?: boolean;
}

export const MovimientosDeCaja = ({ movimientos, dia, conAncla }: PropiedadesDeMovimientos) => (
  <ul className="lista-corta movimientos-de-caja">
    {movimientos.map((m) => (
      <li key={m.id} data-ancla={conAncla ? `movimiento:${m.id}` : undefined}>
        <div>
          <strong>{m.motivo}</strong>
          <DetalleExterno m={m} />
          <small>
            {horaVistaDesde(dia, m.hora)} · {m.empleado}
          </small>
        </div>
        <MontoDeMovimiento m={m} />
      </li>
    ))}
  </ul>
);
