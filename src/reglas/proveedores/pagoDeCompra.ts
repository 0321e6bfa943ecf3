import { aCentavos, aPesos } from '../../base/dinero.ts';
import { formatearCentavos } from '../../base/formatos.ts';
import type { Centavos, Pesos } from '../../base/tipos/comunes.ts';
import type { DatosPago } from '../../base/tipos/proveedores.ts';

/** Lo que de verdad se pagó por una compra. Lo que quedó a crédito no es un pago. */
export interface PagoDeCompra {
  /** Salió del cajón. */
  desdeCaja: Pesos;
  /** Vino de otro dinero. */
  externo: Pesos;
  total: Pesos;
  /** De dónde vino lo externo; null si todo salió del cajón. */
  fuente: string | null;
  /** Cómo se cuenta en la bitácora. */
  detalle: string;
}

/** `aQuien`: "Pagado a Refrescos del Norte". null si no se pagó nada. */
export function pagoDeCompra(
  { montos = {}, quien, fechaPrestamo }: DatosPago,
  aQuien: string,
): PagoDeCompra | null {
  const [cajaC, generadoC, externoC, prestamoC] = [
    aCentavos(montos.caja),
    aCentavos(montos.generado),
    aCentavos(montos.externo),
    aCentavos(montos.prestamo),
  ];
  const fueraC: Centavos = generadoC + externoC + prestamoC;
  if (cajaC + fueraC <= 0) return null;
  const plazo = fechaPrestamo ? `, a pagar antes del ${fechaPrestamo}` : '';
  const fuentes = [
    generadoC > 0 && `${formatearCentavos(generadoC)} generado por la tienda`,
    externoC > 0 && `${formatearCentavos(externoC)} de dinero externo`,
    prestamoC > 0 && `${formatearCentavos(prestamoC)} de ${quien?.trim() || 'alguien sin anotar'}${plazo}`,
  ].filter((texto) => texto !== false);
  const partes = [...(cajaC > 0 ? [`${formatearCentavos(cajaC)} del cajón de hoy`] : []), ...fuentes];
  return {
    desdeCaja: aPesos(cajaC),
    externo: aPesos(fueraC),
    total: aPesos(cajaC + fueraC),
    fuente: fueraC > 0 ? fuentes.join(' · ') : null,
    detalle: `${aQuien}: ${partes.join(' · ')}${prestamoC > 0 ? ' · la tienda debe ese préstamo' : ''}`,
  };
}
