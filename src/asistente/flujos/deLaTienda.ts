import { FLUJO_REPORTE } from '../../exportar/flujo-reporte/flujoReporte.ts';
import type { FlujoGuiado } from '../../ui/temas/guiado/tipos.ts';

/** La gente con quien se trata, el ticket y la computadora. */
export const FLUJOS_DE_LA_TIENDA: readonly FlujoGuiado[] = [FLUJO_REPORTE];
