/*
 * Renders the card of customer returns for the open shift. The panel takes returns, cancellations
 * and the register from the store, lists the first returns and turns the remainder into a count.
 * Each row receives one return and works out its own net effect on cash. Products taken off
 * tickets before payment are counted apart, because they moved no money and would distort the list
 * if mixed in.
 */
import { aCentavos, aPesos } from '../../../../base/dinero.ts';
import { formatearPesos, horaVistaDesde, pesosConSigno } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Devolucion } from '../../../../base/tipos/devoluciones.ts';
import { delTurno } from '../../../../reglas/caja/turno.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { destinoDeDevolucion } from '../../../compartido/devoluciones/destinos.datos.ts';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';

/**
 * The rest collapses into a count: 9 returns give 6 rows and "Y 3 más, de antes." The rows come
 * from the head of the list, so that wording relies on the newest returns coming first.
 */
const A_LA_VISTA = 6;

/** Lo que regresaron los clientes desde que se abrió la caja. */
export function PanelDevolucionesDelTurno() {
  const { devoluciones, cancelaciones, caja } = useStore((t) => ({
    devoluciones: t.devolucionesDelTurno,
    cancelaciones: t.cancelaciones,
    caja: t.caja,
  }));
  // The returns are used as the store gives them, while cancellations are narrowed here against
  // the current register.
  const quitados = delTurno(cancelaciones, caja).length;
  return (
    <section className="card">
      <h3>Devoluciones</h3>
      {devoluciones.length === 0 ? (
        <p className="fc-nota">Sin devoluciones en este turno.</p>
      ) : (
        <ul className="lista-corta">
          {devoluciones.slice(0, A_LA_VISTA).map((d) => (
            <RenglonDeDevolucion key={d.id} devolucion={d} />
          ))}
        </ul>
      )}
      {devoluciones.length > A_LA_VISTA && (
        <p className="fc-nota">Y {devoluciones.length - A_LA_VISTA} más, de antes.</p>
      )}
      {quitados > 0 && (
        <p className="fc-nota">
          Aparte, se quitaron {contarCon(quitados, 'producto')} de tickets antes de cobrarlos. Eso no movió
          dinero.
        </p>
      )}
    </section>
  );
}

function RenglonDeDevolucion({ devolucion }: { devolucion: Devolucion }) {
  const discreto = useStore((t) => t.discreto);
  const ahora = useAhora('hora');
  const { producto, hora, empleado, perdida, dineroDentro, dineroFuera } = devolucion;
  const { label, chip } = destinoDeDevolucion(devolucion);
  // Subtracting in centavos keeps floating-point residue out of the result: 50.30 in and 80.10 out
  // is 5030 - 8010 = -2980, so -29.80 with the "neg" tone. Equal amounts give 0, shown as a dash
  // without a tone.
  const neto = aPesos(aCentavos(dineroDentro) - aCentavos(dineroFuera));
  return (
    <li>
      <div>
        <strong>{producto}</strong>
        <small>
          <span className={`chip ${chip}`}>{label}</span> {horaVistaDesde(ahora, hora)} · {empleado}
          {perdida > 0 && !discreto && ` · perdiste ${formatearPesos(perdida)}`}
        </small>
      </div>
      <span className="monto-movido" data-tono={neto === 0 ? undefined : neto > 0 ? 'pos' : 'neg'}>
        {neto === 0 ? '—' : pesosConSigno(neto, ' ')}
      </span>
    </li>
  );
}
