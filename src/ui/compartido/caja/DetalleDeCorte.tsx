/*
 * Shows a stored corte in a wide window: its result, how the expected cash was reached, the cash
 * movements if there were some, and the counts made. The same corte feeds every section, and a
 * missing one closes the window and leaves its body empty. Headings and movement times start from
 * the opening moment, which falls back to the closing one when desde is missing.
 */
import { formatearFecha, formatearHora, formatearPesos } from '../../../base/formatos.ts';
import type { Corte } from '../../../base/tipos/caja.ts';
import { cuentaDelCajon } from '../../../reglas/caja/cuentaDelCajon.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Ficha } from '../../componentes/controles/Ficha.tsx';
import { Modal } from '../../componentes/ventanas/Modal.tsx';
import { BotonImprimirCorte } from './BotonImprimirCorte.tsx';
import { CuentaDelCajon } from './CuentaDelCajon.tsx';
import { MovimientosDeCaja } from './MovimientosDeCaja.tsx';
import { type PropiedadesDeCorteAbierto, ResultadoDelArqueo } from './ResultadoDeCorte.tsx';
import { diaDeApertura, horarioDelCorte, inicioDelCorte } from './textosDelCorte.ts';

/** Un corte de otro día, con todo lo que lo explica. */
export const DetalleDeCorte = ({ corte, onClose }: PropiedadesDeCorteAbierto) => (
  <Modal
    open={!!corte}
    onClose={onClose}
    wide
    title={corte ? `Corte del ${diaDeApertura(corte)}` : ''}
    sub={corte && `${horarioDelCorte(corte)} · ${corte.empleado}`}
    footer={
      <>
        <BotonImprimirCorte corte={corte} />
        <Boton onClick={onClose}>Cerrar</Boton>
      </>
    }
  >
    {corte && (
      <>
        <ResultadoDelArqueo corte={corte} />
        <section>
          <h4>Cómo se armó el esperado</h4>
          <CuentaDelCajon renglones={cuentaDelCajon(corte, 'corte')} />
        </section>
        {corte.movimientos?.length > 0 && (
          <section>
            <h4>Movimientos de efectivo</h4>
            <MovimientosDeCaja movimientos={corte.movimientos} dia={inicioDelCorte(corte)} />
          </section>
        )}
        <section>
          <h4>Qué se contó</h4>
          <Arqueos corte={corte} />
        </section>
      </>
    )}
  </Modal>
);

/**
 * The index after sorting decides the label, so the earliest count is 'Primer conteo' and the next
 * ones 'Corrección 1', 'Corrección 2'. toSorted returns a new array, which leaves the corte's own
 * list in its stored order; a missing list draws no items. The name depends on empleadoId:
 * undefined means cerroNombre is used, and filter(Boolean) then drops an absent name so no loose
 * separator is left at the end.
 */
const Arqueos = ({ corte: { conteos, cerroNombre } }: { corte: Corte }) => (
  <ol className="lista-corta">
    {/* El de otra caja pudo hacerse antes y llegar después. */}
    {(conteos ?? [])
      .toSorted((a, b) => +a.hora - +b.hora)
      .map(({ monto, hora, empleado, empleadoId, motivo }, i) => (
        <li key={hora.getTime()}>
          <Ficha tono={i > 0 ? 'info' : undefined}>{i === 0 ? 'Primer conteo' : `Corrección ${i}`}</Ficha>
          <div>
            <strong>{formatearPesos(monto)}</strong>
            <small>{motivo}</small>
          </div>
          <small>
            {/* Al cerrar contó quien cerró: antes se guardaba ahí a quien abrió, sin su id. */}
            {[formatearFecha(hora), formatearHora(hora), empleadoId === undefined ? cerroNombre : empleado]
              .filter(Boolean)
              .join(' · ')}
          </small>
        </li>
      ))}
  </ol>
);
