import type { RangoFechas } from '../../../../reglas/periodo/periodo.ts';
import {
  notaVentasDelRango,
  periodoDeRango,
  piezaVentasDelRango,
} from '../../../../reglas/reportes/cifrasDelReporte.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Panel } from '../../../piezas/datos/Panel.tsx';
import { VistaPieza } from '../../../temas/mesa/vistas/VistaPieza.tsx';

interface PropiedadesDeCuando {
  rango: RangoFechas;
  dias: number;
  hayTickets: boolean;
}

export function CuandoVendiste({ rango, dias, hayTickets }: PropiedadesDeCuando) {
  // Sin las ventas de entonces la gráfica diría que no se vendió nada.
  const vienen = useStore((t) => t.historialVentas !== null && rango.desde < t.historialVentas.desde);
  const vacio = vienen ? 'Trayendo las ventas de ese periodo…' : undefined;
  return (
    <div className="rp-dos">
      <Panel titulo={dias === 1 ? 'Ventas por hora' : 'Ventas por día'} nota={notaVentasDelRango(dias)}>
        <VistaPieza pieza={piezaVentasDelRango(rango, dias)} vacio={vacio} />
      </Panel>
      <Panel
        titulo="Cómo te pagaron"
        nota="Efectivo, tarjeta, transferencia y fiado: la misma suma del corte."
      >
        {hayTickets ? (
          <VistaPieza
            pieza={{
              tipo: 'reparto',
              entidad: 'pago',
              metrica: 'ventas',
              vista: 'dona',
              ...periodoDeRango(rango),
            }}
            vacio={vacio}
          />
        ) : (
          <p className="rp-nada">Sin ventas en este periodo.</p>
        )}
      </Panel>
    </div>
  );
}
