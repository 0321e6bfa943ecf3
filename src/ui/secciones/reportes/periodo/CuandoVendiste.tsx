/*
 * Puts two charts of a period side by side: sales over time, and how they were paid. Both share
 * one `vacio` text, chosen here, that explains why there may be nothing to draw.
 */
import {
  type CifrasDelRango,
  notaVentasDelRango,
  periodoDeRango,
  piezaVentasDelRango,
} from '../../../../reglas/cifras/cifrasDelRango.ts';
import type { RangoFechas } from '../../../../reglas/periodo/periodo.ts';
import { VistaPieza } from '../../../compartido/mesa/vistas/VistaPieza.tsx';
import { useHistorialDesde } from '../../../compartido/periodo/useHistorialDesde.ts';
import { PanelDeReporte } from '../PanelDeReporte.tsx';

const SIN_VENTAS = 'Sin ventas en este periodo.';
const SOLO_APUNTADO = 'En Ponte al corriente no se apunta a qué hora vendiste ni cómo te pagaron.';

/** El de la dona de al lado con su lista. */
const ALTO = 274;

interface PropiedadesDeCuando {
  rango: RangoFechas;
  /**
   * Decides the scale: a single day is titled by hour, a longer range by day.
   */
  dias: number;
  cifras: CifrasDelRango;
}

export function CuandoVendiste({ rango, dias, cifras }: PropiedadesDeCuando) {
  // Sin todas las ventas de entonces las gráficas dirían que se vendió menos, o nada.
  const faltan = useHistorialDesde(rango.desde);
  const hayTickets = cifras.tickets > 0;
  // Missing history comes first, since without it no claim about sales would hold. Next, 0 tickets
  // with 1 noted day explains that such days have no hour or payment, and 0 with 0 says there were
  // no sales. The payment chart needs tickets and complete history; otherwise its panel shows this
  // text alone.
  const vacio = faltan ?? (!hayTickets && cifras.diasApuntados > 0 ? SOLO_APUNTADO : SIN_VENTAS);
  return (
    <div className="rp-dos">
      <PanelDeReporte
        titulo={dias === 1 ? 'Ventas por hora' : 'Ventas por día'}
        nota={notaVentasDelRango(dias)}
      >
        <VistaPieza pieza={piezaVentasDelRango(rango, dias)} vacio={vacio} alto={ALTO} />
      </PanelDeReporte>
      <PanelDeReporte
        titulo="Cómo te pagaron"
        nota="Efectivo, tarjeta, transferencia y fiado: la misma suma del corte."
      >
        {hayTickets && !faltan ? (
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
          <p className="rp-nada" role="status">
            {vacio}
          </p>
        )}
      </PanelDeReporte>
    </div>
  );
}
