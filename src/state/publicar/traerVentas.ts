import { problemaDelLibro } from '../../reglas/cifras/libro.ts';
import type { ValorTienda } from '../tienda/tienda.ts';

export const TRAYENDO_VENTAS = 'Trayendo las ventas de ese periodo…';

const LLEGANDO = 'Todavía están llegando las ventas de tu tienda. Espera un momento y vuelve a intentarlo.';

/** Lo que se avisó se pinta, y la tienda se pone al día, antes de ponerse a componer. */
const UN_RESPIRO_MS = 60;

/**
 * Las ventas viejas se traen hasta que alguien las pide. Contesta la tienda que ya las tiene, o por qué no están: sin
 * ellas las formas de pago saldrían en cero.
 */
export async function traerVentasDesde(
  desde: Date | null,
  tienda: ValorTienda,
  { avisar, storeActual }: { avisar?: (aviso: string) => void; storeActual: () => ValorTienda },
  aviso = TRAYENDO_VENTAS,
): Promise<{ tienda: ValorTienda; falta: string | null }> {
  const { historialVentas, diasSumados } = tienda;
  // Sin lo de cada día, el archivo saldría con totales de menos.
  if (!diasSumados) return { tienda, falta: LLEGANDO };
  if (!desde || !historialVentas || desde >= historialVentas.desde) return { tienda, falta: null };
  avisar?.(aviso);
  // Si no llegan, `falta` lo dice.
  await Promise.resolve(tienda.asegurarHistorial(desde)).catch(() => {});
  await new Promise((seguir) => setTimeout(seguir, UN_RESPIRO_MS));
  const alDia = storeActual();
  return { tienda: alDia, falta: problemaDelLibro(alDia.historialVentas, { desde }) };
}
