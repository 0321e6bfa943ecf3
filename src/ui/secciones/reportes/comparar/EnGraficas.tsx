/*
 * Draws two charts that set period A beside period B, one for sales and one for money. Their
 * descriptions are built from the two ranges and the discreto flag, and GraficaDeReporte only
 * displays them. The panel titles depend on the same flags as the charts, so a change to one has
 * to be carried to the other.
 */
import { useMemo } from 'react';
import { diasDelPeriodo, type RangoFechas } from '../../../../reglas/periodo/periodo.ts';
import {
  elementoGrafica,
  periodoPersonalizado,
  serieDeTienda,
} from '../../../../reglas/taller/comparaciones.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Panel } from '../../../componentes/datos/Panel.tsx';
import { GraficaDeReporte } from './GraficaDeReporte.tsx';

interface Propiedades {
  rangoA: RangoFechas;
  rangoB: RangoFechas;
}

export function EnGraficas({ rangoA, rangoB }: Propiedades) {
  const discreto = useStore((t) => t.discreto);
  // One long period is enough: 7 days against 1 is drawn day by day, and 1 against 1 leaves this
  // false.
  const variosDias = diasDelPeriodo(rangoA) > 1 || diasDelPeriodo(rangoB) > 1;
  // A redraw with the same inputs hands the charts the same objects. hoy is taken inside, so it is
  // renewed only when a dependency changes.
  const [ventas, dinero] = useMemo((): [ElementoLienzo, ElementoLienzo] => {
    const hoy = new Date();
    const periodos = [periodoPersonalizado(rangoA, 'A', hoy), periodoPersonalizado(rangoB, 'B', hoy)];
    const metricas = discreto ? ['ventas', 'gastos'] : ['ganancia', 'gastos', 'mermas', 'neta'];
    // Spreading false adds no keys, so with single days the sales chart is requested without a
    // form or grouping of its own.
    return [
      elementoGrafica(periodos, {
        id: 'cmp-ventas',
        mostrarTitulo: false,
        series: [serieDeTienda('ventas')],
        ...(variosDias && { forma: 'lineas', agrupar: 'dia' }),
      }),
      elementoGrafica(periodos, {
        id: 'cmp-dinero',
        mostrarTitulo: false,
        series: metricas.map((metrica) => serieDeTienda(metrica)),
      }),
    ];
  }, [rangoA, rangoB, variosDias, discreto]);
  return (
    <div className="rp-ab-graficas">
      <Panel
        titulo={variosDias ? 'Ventas día por día, encimadas' : 'Lo vendido'}
        nota={
          variosDias
            ? 'El día 1 de A junto al día 1 de B, y así. Si los periodos miden distinto, el más corto se acaba antes.'
            : 'Un día contra otro.'
        }
      >
        <GraficaDeReporte el={ventas} />
      </Panel>
      <Panel
        titulo={discreto ? 'Vendido y gastos' : 'Ganancia, gastos y mermas'}
        nota="El total de cada periodo, lado a lado."
      >
        <GraficaDeReporte el={dinero} />
      </Panel>
    </div>
  );
}
