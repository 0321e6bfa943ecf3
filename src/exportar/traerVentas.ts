import { problemaDelLibro } from '../reglas/cifras/libro.ts';
import type { ValorTienda } from '../state/tienda/tienda.ts';
import type { ExtraDeEjecucion } from '../ui/temas/guiado/tipos.ts';

/** Lo que se avisó se pinta, y la tienda se pone al día, antes de ponerse a componer. */
const UN_RESPIRO_MS = 60;

/**
 * Las ventas viejas se traen hasta que alguien las pide. Contesta la tienda que ya las tiene, o por qué no están: sin
 * ellas las formas de pago saldrían en cero.
 */
export async function traerVentasDesde(
  desde: Date | null,
  tienda: ValorTienda,
  { avisar, storeActual }: Pick<ExtraDeEjecucion, 'avisar' | 'storeActual'>,
  aviso = 'Trayendo las ventas de ese periodo…',
): Promise<{ tienda: ValorTienda; falta: string | null }> {
  const { historialVentas } = tienda;
  if (!desde || !historialVentas || desde >= historialVentas.desde) return { tienda, falta: null };
  avisar(aviso);
  await tienda.asegurarHistorial(desde);
  await new Promise((seguir) => setTimeout(seguir, UN_RESPIRO_MS));
  const alDia = storeActual();
  return { tienda: alDia, falta: problemaDelLibro(alDia.historialVentas, { desde }) };
}
