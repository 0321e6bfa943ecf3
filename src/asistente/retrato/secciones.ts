/*
 * Builds one long text about the shop, with a heading per section, in small steps. The table fixes
 * the titles and their order; the generator runs each mapper with the same `t` and `ahora`,
 * gathers its lines and gives control back after every one. The text arrives only as the
 * generator's return value, so the caller has to keep advancing it until it is done.
 */
import { mapearDeudasProveedor, mapearFiado, mapearPedidos } from './cuentas.ts';
import { mapearEstante, mapearExistencias, mapearMermas } from './inventario.ts';
import type { Mapeador, Momento } from './momento.ts';
import { mapearCajaTurno, mapearMovimientosCaja, mapearTicket, mapearTienda } from './mostrador.ts';
import { mapearConfiguracion, mapearGastosIngresos } from './negocio.ts';
import { mapearCategorias, mapearLoVendido, mapearSemanaMes, mapearVentasHoy } from './ventas.ts';

const SECCIONES_TIENDA: readonly (readonly [titulo: string, mapear: Mapeador])[] = [
  ['LA TIENDA', mapearTienda],
  ['PUNTO DE VENTA (el ticket de ahora mismo)', mapearTicket],
  ['FLUJO DE CAJA — la caja de este turno', mapearCajaTurno],
  ['FLUJO DE CAJA — movimientos de efectivo del turno', mapearMovimientosCaja],
  ['REPORTES — ventas de hoy y comparación con ayer', mapearVentasHoy],
  ['REPORTES — semana y mes', mapearSemanaMes],
  ['REPORTES — qué se vendió (rankings)', mapearLoVendido],
  ['REPORTES — por categoría, últimos 30 días', mapearCategorias],
  ['INVENTARIO — existencia de CADA producto y márgenes ya comparados', mapearExistencias],
  ['INVENTARIO — resumen del estante', mapearEstante],
  ['INVENTARIO — mermas (producto perdido, roto o caducado)', mapearMermas],
  ['FIADO — quién TE debe a TI: tus clientes (dinero por COBRAR)', mapearFiado],
  ['A QUIÉN LE DEBES TÚ — lo que le debes a cada proveedor (dinero por PAGAR)', mapearDeudasProveedor],
  [
    'ARTÍCULOS BUSCADOS POR CLIENTES (productos que la gente pidió en el mostrador pero no teníamos en existencia — en pantalla: Abastecimiento > Lo que me pidieron)',
    mapearPedidos,
  ],
  ['GASTOS E INGRESOS', mapearGastosIngresos],
  ['CONFIGURACIÓN — ajustes que afectan las cuentas', mapearConfiguracion],
];

/** La tienda con palabras, por pasos. Una parte que falla no se lleva a las demás. */
export function* textoDeTienda(
  t: Momento,
  ahora: Date,
  secciones = SECCIONES_TIENDA,
): Generator<undefined, string> {
  // Se va sumando: juntar al final decenas de miles de renglones detendría la página.
  let texto = '';
  for (const [titulo, mapear] of secciones) {
    let renglones = '';
    try {
      for (const renglon of mapear(t, ahora)) {
        // An empty line adds nothing to the text but still reaches the yield, so a mapper can
        // pause inside a long loop without writing.
        if (renglon) renglones += `\n${renglon}`;
        yield;
      }
    } catch (error) {
      console.warn('[mapeo] la sección', titulo, 'falló:', error);
      // Assigns instead of appending: the lines gathered before the failure are dropped, so a
      // section is never shown half done.
      renglones = '\n(esta sección no se pudo leer en este momento)';
    }
    // A section without lines loses its heading too. The blank line goes only between sections,
    // because an empty `texto` yields ''.
    if (renglones) texto += `${texto && '\n\n'}## ${titulo}${renglones}`;
  }
  return texto;
}
