/*
 * Shows a past corte in a window: the result of the count, how the expected cash was reached, the
 * cash movements if there were any, and each count made. The corte itself is the opening signal:
 * with null the Modal stays mounted but closed, and its content is not drawn. cuentaDelCorte
 * translates the stored figures into rows for CuentaDelCajon, and Conteos lists the counts.
 */
import { formatearFecha, formatearHora, formatearPesos } from '../../../base/formatos.ts';
import type { Corte } from '../../../base/tipos/caja.ts';
import { Boton } from '../../piezas/controles/Boton.tsx';
import { Ficha } from '../../piezas/controles/Ficha.tsx';
import { Modal } from '../../piezas/ventanas/Modal.tsx';
import { BotonImprimirCorte } from './BotonImprimirCorte.tsx';
import { CuentaDelCajon, type RenglonDeCuenta } from './CuentaDelCajon.tsx';
import { MovimientosDeCaja } from './MovimientosDeCaja.tsx';
import { type PropiedadesDeCorteAbierto, ResultadoDelConteo } from './ResultadoDeCorte.tsx';
import { diaDelCorte, horarioDelCorte } from './textosDelCorte.ts';

/** Un corte de otro día, con todo lo que lo explica. */
export const DetalleDeCorte = ({ corte, onClose }: PropiedadesDeCorteAbierto) => (
  <Modal
    open={!!corte}
    onClose={onClose}
    wide
    title={corte ? `Corte del ${diaDelCorte(corte)}` : ''}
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
        <ResultadoDelConteo corte={corte} />
        <section>
          <h4>Cómo se armó el esperado</h4>
          <CuentaDelCajon renglones={cuentaDelCorte(corte)} />
        </section>
        {corte.movimientos?.length > 0 && (
          <section>
            <h4>Movimientos de efectivo</h4>
            <MovimientosDeCaja movimientos={corte.movimientos} />
          </section>
        )}
        <section>
          <h4>Qué se contó</h4>
          <Conteos corte={corte} />
        </section>
      </>
    )}
  </Modal>
);

/**
 * Nothing is added up here: esperado is read from the corte like the other figures, so the rows
 * explain the total but do not produce it. The names must not repeat, because CuentaDelCajon uses
 * them as keys.
 */
function cuentaDelCorte(corte: Corte): RenglonDeCuenta[] {
  const { fondo, porMetodo, abonos, entradas, salidas, salidasExternas, esperado } = corte;
  // The value is a fixed zero because this money did not leave the drawer; the real amount goes in
  // the note. With 250 in salidasExternas, the row reads zero and the note mentions the 250.
  const externas: RenglonDeCuenta = {
    nombre: 'Pagado sin tocar el cajón',
    nota: `${formatearPesos(salidasExternas)} que no salieron de este cajón.`,
    valor: formatearPesos(0),
    tenue: true,
  };
  // The order matters, since the last row is read as the total. The row for external payments is
  // inserted before it when there is something to tell.
  return [
    { nombre: 'Fondo inicial', valor: formatearPesos(fondo) },
    { nombre: 'Ventas en efectivo', valor: `+ ${formatearPesos(porMetodo?.efectivo)}` },
    { nombre: 'Abonos de fiado', valor: `+ ${formatearPesos(abonos)}` },
    { nombre: 'Otras entradas', valor: `+ ${formatearPesos(entradas)}` },
    { nombre: 'Salidas', valor: `− ${formatearPesos(salidas)}` },
    ...(salidasExternas > 0 ? [externas] : []),
    { nombre: 'Esperado', valor: formatearPesos(esperado) },
  ];
}

/**
 * Position gives the label: index 0 is the first count and index 2 is "Corrección 2", so conteos
 * must come from oldest to newest. The time in milliseconds is the key, which requires two counts
 * not to share it.
 */
const Conteos = ({ corte }: { corte: Corte }) => (
  <ol className="lista-corta">
    {(corte.conteos ?? []).map(({ monto, hora, empleado, motivo }, i) => (
      <li key={hora.getTime()}>
        <Ficha tono={i > 0 ? 'info' : undefined}>{i === 0 ? 'Primer conteo' : `Corrección ${i}`}</Ficha>
        <div>
          <strong>{formatearPesos(monto)}</strong>
          <small>{motivo}</small>
        </div>
        <small>
          {formatearFecha(hora)} · {formatearHora(hora)} · {empleado}
        </small>
      </li>
    ))}
  </ol>
);
