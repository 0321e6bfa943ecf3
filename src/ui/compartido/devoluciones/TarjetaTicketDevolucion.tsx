/*
 * Draws one sale as a button with its date, total and product names, putting the lines that match
 * the search first and in bold. A click hands back the sale id together with the same set of
 * matches it received.
 */
import { Fragment, memo } from 'react';
import { formatearHora, formatearPesos } from '../../../base/formatos.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import type { Venta } from '../../../base/tipos/ventas.ts';
import { diaYHora } from '../../../reglas/clientes/buscarTickets.ts';
import { Rotulo } from '../../componentes/dinero/Cifra.tsx';

interface Propiedades {
  venta: Venta;
  /** Los renglones que coinciden con lo buscado. */
  marcadas: ReadonlySet<number>;
  elegido: boolean;
  onElegir: (ventaId: IdDe<'venta'>, marcadas: ReadonlySet<number>) => void;
}

/**
 * memo compares props by reference, so the parent must keep marcadas and onElegir stable to save
 * renders; a new Set with the same numbers draws the card again.
 */
export const TarjetaTicketDevolucion = memo(({ venta, marcadas, elegido, onElegir }: Propiedades) => {
  // The position is saved before reordering because marcadas refers to places in venta.lineas.
  // With lines A, B, C and marcadas holding 2, the names read C, A, B.
  const lineas = venta.lineas.map(({ nombre }, i) => ({ i, nombre, marcada: marcadas.has(i) }));
  const ordenadas = [...lineas.filter((l) => l.marcada), ...lineas.filter((l) => !l.marcada)];
  return (
    <button
      type="button"
      className="dv-ticket"
      aria-pressed={elegido}
      onClick={() => onElegir(venta.id, marcadas)}
    >
      <span className="dv-cuando">{diaYHora(venta, formatearHora, new Date())}</span>
      <Rotulo tamano="renglon">{formatearPesos(venta.total)}</Rotulo>
      <span className="dv-productos">
        {ordenadas.map(({ i, nombre, marcada }, lugar) => (
          <Fragment key={i}>
            {lugar > 0 && ', '}
            {marcada ? <strong>{nombre}</strong> : nombre}
          </Fragment>
        ))}
      </span>
    </button>
  );
});
