/*
 * Draws three lists for a person's card: shift cuts, system sessions and cash taken from the
 * drawer. Each receives its records from the caller, shows a limited number of them and has no
 * button to see more. With nothing to show, the first two say so and the third disappears.
 */
import { formatearFecha, formatearHora, pesosConSigno } from '../../../../base/formatos.ts';
import type { Corte, MovimientoCaja } from '../../../../base/tipos/caja.ts';
import type { RegistroSesion } from '../../../../base/tipos/sesiones.ts';
import { minutosEntre, textoDuracion } from '../../../../reglas/accesos/rangos.ts';
import { TablaTurnos } from '../../../compartido/caja/TablaTurnos.tsx';
import { Suceso, Sucesos } from '../../../componentes/datos/Sucesos.tsx';

/**
 * Limits what is drawn, not what is counted: the figures elsewhere in the card can cover more
 * records than these lists show.
 */
const CORTES_A_LA_VISTA = 30;
const RENGLONES_A_LA_VISTA = 20;

/**
 * Takes the first 30 in the order received, without sorting, so that order decides which cuts are
 * left out.
 */
export const SusCortes = ({ cortes }: { cortes: readonly Corte[] }) => (
  <section>
    <h4 className="ap-titulo">Sus cortes</h4>
    {cortes.length > 0 ? (
      <TablaTurnos cortes={cortes.slice(0, CORTES_A_LA_VISTA)} ocultarQuien />
    ) : (
      <p className="tp-nada">Sin cortes en este rango.</p>
    )}
  </section>
);

/**
 * Sorting comes before the cut, so the 20 rows kept are the latest entries. toSorted returns a
 * copy, which leaves the caller's readonly list alone. A session without an exit is shown as still
 * inside, and the current time is passed along for working out its duration.
 */
export const EntradasYSalidas = ({ sesiones }: { sesiones: readonly RegistroSesion[] }) => (
  <section>
    <h4 className="ap-titulo">Entradas y salidas del sistema</h4>
    {sesiones.length === 0 && <p className="tp-nada">Sin entradas en este rango.</p>}
    <Sucesos nombre="Entradas y salidas del sistema">
      {sesiones
        .toSorted((a, b) => b.entrada.getTime() - a.entrada.getTime())
        .slice(0, RENGLONES_A_LA_VISTA)
        .map(({ id, entrada, salida, modo, motivoSalida }) => (
          <Suceso key={id} cuando={formatearFecha(entrada)}>
            {formatearHora(entrada)} →{' '}
            {salida ? formatearHora(salida) : <strong data-juicio="pos">sigue dentro</strong>}
            <small>
              {' '}
              · {textoDuracion(minutosEntre(entrada, salida, new Date()))}
              {modo === 'sin conexión' && ' · sin internet'}
              {motivoSalida && ` · ${motivoSalida.toLowerCase()}`}
            </small>
          </Suceso>
        ))}
    </Sucesos>
  </section>
);

/**
 * Accepts movements of any type and keeps the withdrawals. Amounts are negated for display, so a
 * withdrawal of 200 reads as minus 200. As with the cuts, the order received decides which 20
 * appear.
 */
export function DineroQueSaco({ movimientos }: { movimientos: readonly MovimientoCaja[] }) {
  const salidas = movimientos.filter(({ tipo }) => tipo === 'salida');
  if (salidas.length === 0) return null;
  return (
    <section>
      <h4 className="ap-titulo">Dinero que sacó del cajón</h4>
      <Sucesos nombre="Dinero que sacó del cajón">
        {salidas.slice(0, RENGLONES_A_LA_VISTA).map(({ id, hora, monto, motivo }) => (
          <Suceso key={id} cuando={`${formatearFecha(hora)} · ${formatearHora(hora)}`}>
            <strong data-juicio="neg">{pesosConSigno(-monto)}</strong> <small>{motivo || 'sin motivo'}</small>
          </Suceso>
        ))}
      </Sucesos>
    </section>
  );
}
