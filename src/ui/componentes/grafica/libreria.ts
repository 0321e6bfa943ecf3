/** La librería de gráficas con solo lo que se usa. Pesa: se llega a ella por `cargarLibreriaGraficas`. */
import {
  BarChart,
  CustomChart,
  FunnelChart,
  GaugeChart,
  HeatmapChart,
  LineChart,
  PieChart,
  RadarChart,
  SankeyChart,
  ScatterChart,
  SunburstChart,
  TreemapChart,
} from 'echarts/charts';
import {
  CalendarComponent,
  GraphicComponent,
  GridComponent,
  MarkLineComponent,
  MarkPointComponent,
  RadarComponent,
  TitleComponent,
  TooltipComponent,
  VisualMapContinuousComponent,
} from 'echarts/components';
import { LabelLayout } from 'echarts/features';
import { getInstanceByDom, init, use } from './nucleo.ts';

// Runs while the module is evaluated, so whoever receives `init` from here already has these parts
// registered. The SVG renderer and the text measuring were set up before, when `nucleo.ts` was
// evaluated. A chart type added to `OpcionGrafica` has to be registered here too, or it will not
// be drawn.
use([
  BarChart,
  CustomChart,
  FunnelChart,
  GaugeChart,
  HeatmapChart,
  LineChart,
  PieChart,
  RadarChart,
  SankeyChart,
  ScatterChart,
  SunburstChart,
  TreemapChart,
  CalendarComponent,
  GraphicComponent,
  GridComponent,
  MarkLineComponent,
  MarkPointComponent,
  RadarComponent,
  TitleComponent,
  TooltipComponent,
  VisualMapContinuousComponent,
  LabelLayout,
]);

/**
 * Same functions as in `nucleo.ts`, but reached after the registration above.
 */
export { getInstanceByDom, init };
