/*
 * Draws the cards for today's sales, profit, margin and till. The first three come from the cifras
 * prop and stay behind a waiting text until the store's diasSumados flag turns true. The till card
 * follows another path: its amount comes from the store and passes through the formatter that
 * usePesosDelTurno returns. Discreet mode covers profit and margin, while cajonTapado decides
 * about the till from the settings and from whether the user is the owner.
 */
import { formatearPesos, SUMANDO } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import { type CifrasDeHoy, cajonTapado } from '../../../reglas/cifras/resumen.ts';
import {
  textoDevolucionesGanancia,
  textoDevolucionesVenta,
} from '../../../reglas/clientes/efectoDevoluciones.ts';
import { unDecimal } from '../../../reglas/piezas/formatos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { usePesosDelTurno } from '../../compartido/caja/usePesosDelTurno.ts';
import { IconCash, IconChart, IconPercent, IconTag } from '../../componentes/iconos/iconos.ts';
import { DatoPulsable } from './piezas.tsx';

const REPORTES = { modulo: 'reportes' } as const;

/**
 * Net sales decide first, then the ticket count. With 100 sold and 150 returned the net is -50, so
 * a day with tickets gets the note about returns, while a day with none is told there are no sales
 * yet.
 */
function notaDelMargen({ ventasTrasDevoluciones, tickets }: CifrasDeHoy): string {
  if (ventasTrasDevoluciones > 0) return 'De lo vendido hoy.';
  return tickets > 0 ? 'Lo devuelto pesa más que lo vendido.' : 'Todavía no hay ventas hoy.';
}

/**
 * A falsy cambio means there is nothing to compare with, so no percentage is shown. The arrow
 * already carries the direction, hence Math.abs: a pct of -12 reads as ↓ 12%.
 */
const ComparadoConAyer = ({
  cifras: { cambio, ventasAyer, tickets, devoluciones },
}: {
  cifras: CifrasDeHoy;
}) => (
  <>
    <p className="res-nota">
      {cambio ? (
        <>
          <strong data-juicio={cambio.sube ? 'pos' : 'neg'}>
            {cambio.sube ? '↑' : '↓'} {unDecimal(Math.abs(cambio.pct))}%
          </strong>{' '}
          {cambio.sube ? 'más' : 'menos'} que ayer ({formatearPesos(ventasAyer)})
        </>
      ) : (
        'Ayer no hubo ventas con qué comparar.'
      )}
    </p>
    <p className="res-nota">{contarCon(tickets, 'ticket', 'tickets')}</p>
    {devoluciones.veces > 0 && <p className="res-nota">{textoDevolucionesVenta(devoluciones)}</p>}
  </>
);

/** Las cuatro cifras con que se abre el día. */
export function DatosDeHoy({ cifras }: { cifras: CifrasDeHoy }) {
  // This is a function, called further down only when the till is open; a closed till shows a
  // fixed word.
  const enElCajon = usePesosDelTurno();
  const { discreto, caja, esperado, config, esDueno, sumado } = useStore((t) => ({
    sumado: t.diasSumados,
    discreto: t.discreto,
    caja: t.caja,
    esperado: t.resumenCaja.esperado,
    config: t.config,
    esDueno: t.esDueno,
  }));
  const { ventas, ganancia, margen, devoluciones } = cifras;
  // Gates the returns note under profit, which also needs discreet mode off because that note
  // speaks of profit.
  const hubo = devoluciones.veces > 0;
  // Swaps an already formatted figure for the waiting text, so a partial total is not read as
  // final. The green tone on profit checks sumado too, for the same reason.
  const ya = (cifra: string) => (sumado ? cifra : SUMANDO);
  return (
    <div className="res-datos">
      <DatoPulsable
        icono={IconChart}
        titulo="Vendido hoy"
        valor={ya(formatearPesos(ventas))}
        destino={REPORTES}
      >
        {sumado && <ComparadoConAyer cifras={cifras} />}
      </DatoPulsable>
      <DatoPulsable
        icono={IconTag}
        titulo="Ganancia de hoy"
        valor={ya(formatearPesos(ganancia))}
        tono={sumado && ganancia > 0 ? 'pos' : undefined}
        tapado={discreto}
        destino={REPORTES}
      >
        <p className="res-nota">
          {discreto
            ? 'En modo discreto no se enseña la ganancia.'
            : 'Ganancia generada: incluye lo que se fió.'}
        </p>
        {hubo && !discreto && <p className="res-nota">{textoDevolucionesGanancia(devoluciones)}</p>}
      </DatoPulsable>
      <DatoPulsable
        icono={IconPercent}
        titulo="Margen del día"
        valor={ya(`${unDecimal(margen)}%`)}
        tapado={discreto}
        destino={REPORTES}
      >
        {sumado && <p className="res-nota">{notaDelMargen(cifras)}</p>}
      </DatoPulsable>
      <DatoPulsable
        icono={IconCash}
        titulo="La caja"
        valor={caja.abierta ? enElCajon(esperado) : 'Cerrada'}
        tapado={caja.abierta && cajonTapado(config, esDueno)}
        destino={{ modulo: 'flujo-caja', vista: 'corte' }}
      >
        <p className="res-nota">
          {caja.abierta
            ? 'Abierta. Debería haber esto en el cajón.'
            : 'Ábrela con el fondo inicial para poder cobrar.'}
        </p>
      </DatoPulsable>
    </div>
  );
}
