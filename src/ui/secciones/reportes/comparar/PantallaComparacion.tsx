/*
 * Compares two periods on one page: a sentence naming the winner, a card per figure, the charts
 * and the breakdown by category. The figures of A and B are computed separately by
 * useCifrasDelPeriodo, and those two objects feed the verdict, the cards and the categories; the
 * charts get the ranges instead and build their own series. With discreto on, the cards for
 * profit, margin and mermas are covered and the verdict speaks only of sales.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import {
  type CifrasComparables,
  cifrasDelPeriodo,
  veredicto,
} from '../../../../reglas/cifras/comparacion.ts';
import type { RangoFechas } from '../../../../reglas/periodo/periodo.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useCalculoDeTienda } from '../../../compartido/mesa/vistas/useCalculoDeTienda.ts';
import { SeccionDeReporte } from '../../../compartido/reportes/SeccionDeReporte.tsx';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { EnGraficas } from './EnGraficas.tsx';
import { Letra } from './Letra.tsx';
import { PorCategoria } from './PorCategoria.tsx';
import { TarjetaCifraAB } from './TarjetaCifraAB.tsx';
import './Comparar.css';

function useCifrasDelPeriodo(rango: RangoFechas): CifrasComparables {
  const ahora = useAhora('hora');
  // Carries what the callback reads besides tienda: both limits of the range and ahora, in
  // milliseconds. If the callback comes to depend on something else, add it here too, so that two
  // different requests don't share the same text.
  const pedido = `comparar ${rango.desde.getTime()} ${rango.hasta.getTime()} ${ahora.getTime()}`;
  return useCalculoDeTienda(pedido, (tienda) => cifrasDelPeriodo(tienda, rango, ahora));
}

/** Dos periodos lado a lado: quién ganó, en qué y con qué. */
export function PantallaComparacion({ rangoA, rangoB }: { rangoA: RangoFechas; rangoB: RangoFechas }) {
  const discreto = useStore((t) => t.discreto);
  const a = useCifrasDelPeriodo(rangoA);
  const b = useCifrasDelPeriodo(rangoB);
  // A refund in either period is enough to put the note on the cards that use it, because each
  // card shows A and B together.
  const sinLoDevuelto = a.dev.venta || b.dev.venta ? 'Ya con las devoluciones' : undefined;
  return (
    <>
      <Veredicto a={a} b={b} />
      <SeccionDeReporte id="rp-ab-cifras" titulo="Cifra por cifra">
        <div className="rp-ab-cifras">
          <TarjetaCifraAB titulo="Vendido" a={a.vendido} b={b.vendido} nota={sinLoDevuelto} />
          <TarjetaCifraAB
            titulo="Ganancia generada"
            a={a.gananciaGenerada}
            b={b.gananciaGenerada}
            tapado={discreto}
          />
          <TarjetaCifraAB
            titulo="Ganancia neta"
            a={a.neta}
            b={b.neta}
            tapado={discreto}
            nota="Después de mermas, gastos e ingresos externos"
          />
          <TarjetaCifraAB titulo="Tickets" a={a.tickets} b={b.tickets} formato="entero" />
          <TarjetaCifraAB
            titulo="Ticket promedio"
            a={a.ticketPromedio}
            b={b.ticketPromedio}
            nota={sinLoDevuelto}
          />
          <TarjetaCifraAB titulo="Margen" a={a.margen} b={b.margen} formato="porcentaje" tapado={discreto} />
          <TarjetaCifraAB titulo="Gastos" a={a.gastos} b={b.gastos} menosEsMejor />
          <TarjetaCifraAB titulo="Mermas" a={a.mermas} b={b.mermas} menosEsMejor tapado={discreto} />
        </div>
      </SeccionDeReporte>
      <SeccionDeReporte id="rp-ab-graficas" titulo="En gráficas">
        <EnGraficas rangoA={rangoA} rangoB={rangoB} />
      </SeccionDeReporte>
      <SeccionDeReporte id="rp-ab-categorias" titulo="Por categoría">
        <PorCategoria a={a.categorias} b={b.categorias} />
      </SeccionDeReporte>
    </>
  );
}

interface PropiedadesAB {
  a: CifrasComparables;
  b: CifrasComparables;
}

function Veredicto({ a, b }: PropiedadesAB) {
  const discreto = useStore((t) => t.discreto);
  // Without a winner the two periods tie on gananciaGenerada, which is why the last sentence
  // quotes only A's amount. discreto is tested before that, so no profit is written in that mode.
  const ganador = veredicto(a, b);
  // The final undefined matters: React would write a false as data-neutro="false", and a style
  // that looks only for the attribute would still match. With undefined the attribute is left out.
  return (
    <div className="card rp-veredicto" data-neutro={discreto || !ganador || undefined}>
      <div>
        <small>El veredicto</small>
        <p>
          {discreto ? (
            <>
              A vendió <strong>{formatearPesos(a.vendido)}</strong> y B{' '}
              <strong>{formatearPesos(b.vendido)}</strong>.
            </>
          ) : ganador ? (
            <>
              El <strong>periodo {ganador.gana}</strong> dejó{' '}
              <strong data-juicio="pos">{formatearPesos(ganador.porCuanto)}</strong> más de ganancia generada
              que el {ganador.pierde}.
            </>
          ) : (
            `Los dos periodos dejaron la misma ganancia (${formatearPesos(a.gananciaGenerada)}).`
          )}
        </p>
      </div>
      <ul>
        <li>
          <Letra de="A" /> {a.etiqueta} · {contarCon(a.dias, 'día')}
        </li>
        <li>
          <Letra de="B" /> {b.etiqueta} · {contarCon(b.dias, 'día')}
        </li>
      </ul>
    </div>
  );
}
