import { FLUJO_REPORTE } from '../../exportar/flujo-reporte/flujoReporte.ts';
import type { FlujoGuiado } from '../../ui/compartido/guiado/tipos.ts';
import { FLUJO_APARATO } from './aparato.ts';
import { FLUJO_APARIENCIA } from './apariencia.ts';
import { FLUJO_CLIENTE } from './cliente.ts';
import { FLUJO_MANDAR_CORTE } from './mandarCorte.ts';
import { FLUJO_PROVEEDOR } from './proveedor.ts';
import { FLUJO_RECORDAR } from './recordar.ts';
import { FLUJO_TICKET } from './ticket.ts';

/** La gente con quien se trata, el ticket y la computadora. */
export const FLUJOS_DE_LA_TIENDA: readonly FlujoGuiado[] = [
  FLUJO_CLIENTE,
  FLUJO_PROVEEDOR,
  FLUJO_RECORDAR,
  FLUJO_TICKET,
  FLUJO_REPORTE,
  FLUJO_MANDAR_CORTE,
  FLUJO_APARIENCIA,
  FLUJO_APARATO,
];
