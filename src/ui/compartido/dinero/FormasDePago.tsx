/*
 * Lists the ways of paying for a delivery as check boxes, and opens under a marked loan or credit
 * the details it needs. The caller owns the state: pago comes in, and each edit sends a complete
 * new one through setPago. revision must be the result for that same pago, because it decides how
 * many forms count as marked and what each amount box shows.
 */
import { formatearPesos, SUMANDO } from '../../../base/formatos.ts';
import type { ClaveDia, Pesos } from '../../../base/tipos/comunes.ts';
import type { FuentePagoId, Proveedor } from '../../../base/tipos/proveedores.ts';
import { FUENTES_PAGO, MAX_FORMAS_PAGO } from '../../../reglas/proveedores/pagoReabasto.datos.ts';
import type { PagoReabasto, RepartoDePago } from '../../../reglas/proveedores/pagoReabasto.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { CampoDia } from '../../componentes/controles/CampoDia.tsx';
import { Casilla, ListaDeCasillas } from '../../componentes/controles/Casilla.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';

export interface PropiedadesDeFormasDePago {
  pago: PagoReabasto;
  setPago: (pago: PagoReabasto) => void;
  /** Lo que dijo `revisarPagoReabasto`. */
  revision: RepartoDePago;
  cajaAbierta: boolean;
  enCaja: Pesos;
  proveedor: Pick<Proveedor, 'nombre'> | null | undefined;
  /** Hasta cuándo fía el proveedor, si nadie escribe otra fecha. */
  fechaCredito: string | null;
  hoy: ClaveDia;
  ayudaCredito?: string;
}

/** Con qué dinero se pagó lo que llegó. Con una sola forma paga todo; con varias, cada una dice cuánto. */
export function FormasDePago(propiedades: PropiedadesDeFormasDePago) {
  const { pago, setPago, revision, cajaAbierta, enCaja } = propiedades;
  const { marcados, textos } = revision;
  // Only the entry of the given form changes; the others are carried over as they are. It starts
  // from the pago of this render, so changes that belong together should go in one call: a second
  // one in the same event would start from the old object.
  const cambiar = <F extends FuentePagoId>(id: F, cambios: Partial<PagoReabasto[F]>) =>
    setPago({ ...pago, [id]: { ...pago[id], ...cambios } });
  const sumado = useStore((t) => t.turnoSumado);
  // Until the shift has been summed, enCaja isn't shown and the SUMANDO text takes its place.
  const loQueHay = sumado ? `Hay ${formatearPesos(enCaja)} en el cajón.` : SUMANDO;
  const notaDeCaja = cajaAbierta ? loQueHay : 'La caja está cerrada.';

  return (
    <ListaDeCasillas nombre="Cómo se pagó" pide>
      {FUENTES_PAGO.map(({ id, titulo, nota }) => {
        // Marking or unmarking sets monto to null, so an amount typed before doesn't come back
        // with the form. The amount box appears only with two or more marked.
        const { on } = pago[id];
        // Only unmarked forms are blocked at the limit, so one can still be unmarked to make room
        // for another. The same goes for 'caja' with the drawer closed: it can't be marked, but if
        // it already was, it can be removed.
        const noCabe = !on && marcados.length >= MAX_FORMAS_PAGO;
        return (
          <Casilla
            key={id}
            className="reab-casilla"
            on={on}
            onChange={(marcada) => cambiar(id, { on: marcada, monto: null })}
            titulo={titulo}
            nota={id === 'caja' ? notaDeCaja : nota}
            disabled={noCabe || (id === 'caja' && !cajaAbierta && !on)}
            campo={
              on && marcados.length > 1 ? (
                <CampoDinero
                  aria-label={`Cuánto por ${titulo}`}
                  value={textos[id] ?? ''}
                  onChange={(e) => cambiar(id, { monto: e.target.value })}
                />
              ) : null
            }
          >
            {on && id === 'prestamo' && <Prestamo {...propiedades} cambiar={(c) => cambiar('prestamo', c)} />}
            {on && id === 'credito' && <Credito {...propiedades} cambiar={(c) => cambiar('credito', c)} />}
          </Casilla>
        );
      })}
    </ListaDeCasillas>
  );
}

type PropiedadesDeForma<F extends FuentePagoId> = PropiedadesDeFormasDePago & {
  /**
   * Already tied to one form, so each block below sends just the fields that change in its own
   * entry.
   */
  cambiar: (cambios: Partial<PagoReabasto[F]>) => void;
};

const Prestamo = ({ pago, hoy, cambiar }: PropiedadesDeForma<'prestamo'>) => (
  <>
    <Campo label="¿Quién prestó?">
      <input
        className="input"
        maxLength={60}
        placeholder="El compadre Toño"
        value={pago.prestamo.quien}
        onChange={(e) => cambiar({ quien: e.target.value })}
      />
    </Campo>
    <FechaLimite hoy={hoy} value={pago.prestamo.fecha} onChange={(fecha) => cambiar({ fecha })} />
  </>
);

/**
 * The date shown is fechaCredito and not the one inside pago, so the supplier's usual limit
 * appears before anyone writes another. An edit goes to the credit entry, and the caller has to
 * reflect it in fechaCredito for it to be seen. The hint prefers ayudaCredito, then the supplier's
 * name, then the request to choose one.
 */
const Credito = ({ fechaCredito, hoy, proveedor, ayudaCredito, cambiar }: PropiedadesDeForma<'credito'>) => (
  <FechaLimite
    hoy={hoy}
    value={fechaCredito ?? ''}
    onChange={(fecha) => cambiar({ fecha })}
    hint={ayudaCredito ?? (proveedor ? `A ${proveedor.nombre}.` : 'Elige al proveedor.')}
  />
);

interface PropiedadesDeFecha {
  hoy: ClaveDia;
  value: string;
  onChange: (fecha: string) => void;
  hint?: string;
}

/**
 * Shared by loan and credit. An empty value means there is no date yet, and hoy is passed as the
 * earliest day.
 */
const FechaLimite = ({ hoy, value, onChange, hint }: PropiedadesDeFecha) => (
  <Campo className="field-lado" label="Fecha límite" hint={hint}>
    <CampoDia min={hoy} value={value} alElegir={onChange} />
  </Campo>
);
