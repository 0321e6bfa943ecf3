/*
 * Computes the figures of a period once and shares them among the sections of the report. The
 * headline figures use them at once; the heavier detail gets range, figures and day name through a
 * deferred value. While that catches up, the detail still shows the previous period, complete and
 * consistent with itself.
 */
import { memo, useDeferredValue, useMemo } from 'react';
import { type CifrasDelRango, cifrasDelRango } from '../../../../reglas/cifras/cifrasDelRango.ts';
import { diasDelPeriodo, nombreRango, type RangoFechas } from '../../../../reglas/periodo/periodo.ts';
import { useCalculoDeTienda } from '../../../compartido/mesa/vistas/useCalculoDeTienda.ts';
import { SeccionDeReporte } from '../../../compartido/reportes/SeccionDeReporte.tsx';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { HistorialDeTickets } from '../vendido/HistorialDeTickets.tsx';
import { ComoTeFue } from './ComoTeFue.tsx';
import { CuandoVendiste } from './CuandoVendiste.tsx';
import { LoPendiente } from './LoPendiente.tsx';
import { QueSeVendio } from './QueSeVendio.tsx';

/**
 * Turns the range names that stand for one day into the lowercase form used inside titles; other
 * names aren't here and give ''.
 */
const DE_QUE_DIA = new Map([
  ['Hoy', 'hoy'],
  ['Ayer', 'ayer'],
]);

/** Un periodo completo: cómo fue, cuándo y qué se vendió, y lo que falta por cobrar y por pagar. */
export function ElPeriodo({ rango }: { rango: RangoFechas }) {
  const ahora = useAhora('hora');
  // Identifies the calculation by all it uses besides the store: both ends of the range and the
  // current time. A value used in the callback but left out of this text wouldn't tell the hook
  // that the request is another.
  const pedido = `reporte ${rango.desde.getTime()} ${rango.hasta.getTime()} ${ahora.getTime()}`;
  const cifras = useCalculoDeTienda(pedido, (tienda) => cifrasDelRango(tienda, rango, ahora));
  const dia = DE_QUE_DIA.get(nombreRango(rango, ahora)) ?? '';
  // The three travel as one object so they are deferred together, never the range of one period
  // with the figures of another. The memo keeps its identity while nothing changes; a fresh object
  // on each render would make React defer again for no reason.
  const periodo = useMemo(() => ({ rango, cifras, dia }), [rango, cifras, dia]);
  // Until React catches up this is the previous object, so `ElDetalle` gets equal props and its
  // memo skips it. The wrapper is marked with `data-de-antes` meanwhile, but only if the range
  // differs: new figures for the same range don't mark it.
  const detalle = useDeferredValue(periodo);
  return (
    <>
      <SeccionDeReporte id="rp-como" titulo="Cómo te fue">
        <ComoTeFue cifras={cifras} sufijo={conEspacio(dia)} />
      </SeccionDeReporte>
      <div className="rp-detalle" data-de-antes={detalle.rango === rango ? undefined : ''}>
        <ElDetalle {...detalle} />
      </div>
    </>
  );
}

/**
 * Brings its own space so titles can append it directly: 'hoy' gives «Vendido hoy», and '' leaves
 * «Vendido» with no trailing space.
 */
const conEspacio = (dia: string) => (dia ? ` ${dia}` : '');

interface PropiedadesDelDetalle {
  rango: RangoFechas;
  cifras: CifrasDelRango;
  /** "hoy" o "ayer", si es uno de esos. */
  dia: string;
}

/** Con otro periodo las cifras cambian en el momento, y todo esto un instante después. */
const ElDetalle = memo(function ElDetalle({ rango, cifras, dia }: PropiedadesDelDetalle) {
  return (
    <>
      <SeccionDeReporte id="rp-cuando" titulo="Cuándo vendiste">
        <CuandoVendiste rango={rango} dias={diasDelPeriodo(rango)} cifras={cifras} />
      </SeccionDeReporte>
      <SeccionDeReporte id="rp-que" titulo="Qué se vendió" alto={480}>
        <QueSeVendio rango={rango} cifras={cifras} />
      </SeccionDeReporte>
      <SeccionDeReporte
        id="rp-pendientes"
        titulo="Lo que está pendiente"
        nota="· no cambia con el rango, salvo los abonos y las mermas"
        className="rp-pendiente"
        alto={320}
      >
        <LoPendiente rango={rango} cifras={cifras} sufijo={conEspacio(dia)} />
      </SeccionDeReporte>
      <SeccionDeReporte
        id="rp-historial"
        titulo={dia ? `Tickets de ${dia}` : 'Tickets del periodo'}
        alto={700}
      >
        <HistorialDeTickets rango={rango} />
      </SeccionDeReporte>
    </>
  );
});
