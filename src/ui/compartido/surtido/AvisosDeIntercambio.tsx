/*
 * Two notices for pending exchanges when goods arrive: one offers to settle an exchange, the other
 * confirms that it is included and lets the user take it out. Both hold no state and hand every
 * click to the caller, which decides which of them to draw.
 */
import { formatearCantidad } from '../../../base/formatos.ts';
import type { Intercambio } from '../../../base/tipos/proveedores.ts';
import type { IntercambioAtendido } from '../../../reglas/proveedores/recepcion.ts';
import { Franja } from '../../componentes/avisos/Franja.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconActualizar, IconCheck } from '../../componentes/iconos/iconos.ts';

interface PropiedadesDePendiente {
  pendiente: Intercambio;
  /**
   * Required, unlike alAtender, whose null removes the "Atenderlo" button and leaves skipping as
   * the one choice.
   */
  alOmitir: () => void;
  /** Sin él, en este pedido no se puede. */
  alAtender: (() => void) | null;
}

/** Llegó mercancía y hay algo apartado que el proveedor puede cambiar de una vez. */
export const IntercambioPorAtender = ({ pendiente, alOmitir, alAtender }: PropiedadesDePendiente) => (
  <Franja
    icono={IconActualizar}
    tono="info"
    botones={
      <>
        <Boton tipo="renglon-discreto" onClick={alOmitir}>
          Omitir
        </Boton>
        {alAtender && (
          <Boton tipo="renglon" onClick={alAtender}>
            Atenderlo
          </Boton>
        )}
      </>
    }
  >
    Tienes un intercambio pendiente:{' '}
    <strong>
      {formatearCantidad(pendiente.cantidad, pendiente.base)} de {pendiente.nombre}
    </strong>{' '}
    con {pendiente.proveedorNombre}.
  </Franja>
);

interface PropiedadesDeIncluido {
  atendido: IntercambioAtendido;
  alQuitar: () => void;
}

/**
 * The plan's sentences are joined with spaces into a single line. The explicit space before them
 * is needed because JSX drops the line break after the tag.
 */
export const IntercambioIncluido = ({ atendido, alQuitar }: PropiedadesDeIncluido) => (
  <Franja
    icono={IconCheck}
    tono="ok"
    fuerte="Intercambio incluido:"
    botones={
      <Boton tipo="renglon-discreto" onClick={alQuitar}>
        Quitar
      </Boton>
    }
  >
    {' '}
    {atendido.plan.textos.join(' ')}
  </Franja>
);
