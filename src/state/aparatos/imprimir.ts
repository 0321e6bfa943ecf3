/*
 * Everything printed here ends in `imprimirDocumento`, which checks for the bridge and complete
 * settings before sending the job. Tickets and cash counts go through `imprimirEnTicketera`, which
 * also passes the result to the failure report, while the test page skips that step. Settings can
 * be handed in, so a screen can print with values it has not saved yet.
 */
import type { DocumentoTicket, ResultadoAparato } from '../../base/tipos/aparatos.ts';
import type { Corte } from '../../base/tipos/caja.ts';
import { leerAjustesAparatos } from './ajustes.ts';
import { armarHojaDePrueba } from './hojaDePrueba.ts';
import { cajonPorTicketera, conexionTicketera } from './listos.ts';
import { columnasDePapel } from './opciones.datos.ts';
import { faltaConfigurar } from './ordenes.ts';
import { hayPuenteAparatos, pedirAAparatos, SOLO_EN_LA_APP } from './puente.ts';
import { reportarSiFalla } from './reportes.ts';
import { armarTicketCorte } from './ticketCorte.ts';

/** Manda un documento a la ticketera; con `cajon`, lleva adentro la señal que lo abre. */
export async function imprimirDocumento(
  documento: DocumentoTicket,
  { cajon = false, ajustes = leerAjustesAparatos() } = {},
): Promise<ResultadoAparato> {
  if (!hayPuenteAparatos()) return SOLO_EN_LA_APP;
  const falta = faltaConfigurar('ticketera', ajustes);
  if (falta) return falta;
  const { papel, acentos, pagina, cortar, estado } = ajustes.ticketera;
  // Accents are turned off when the page is `ascii`, whatever the switch says. The drawer pin is
  // sent only if the caller asked for it and the drawer is ready and wired through the ticketera;
  // otherwise null means no pulse.
  return pedirAAparatos('imprimir', {
    conexion: conexionTicketera(ajustes.ticketera),
    documento,
    opciones: { papel, acentos: acentos && pagina !== 'ascii', pagina, cortar, estado },
    cajon: cajon && cajonPorTicketera(ajustes) ? ajustes.cajon.pin : null,
  });
}

export function imprimirPrueba(ajustes = leerAjustesAparatos()): Promise<ResultadoAparato> {
  const { papel, cortar } = ajustes.ticketera;
  // The same `ajustes` give the row width and the connection, so the sheet measures the paper
  // being tested.
  return imprimirDocumento(armarHojaDePrueba({ columnas: columnasDePapel(papel), cortar }), { ajustes });
}

/** Un comprobante o un estado de cuenta, ya armado. */
export const imprimirEnTicketera = async (
  documento: DocumentoTicket,
  ajustes = leerAjustesAparatos(),
): Promise<ResultadoAparato> => reportarSiFalla('ticketera')(await imprimirDocumento(documento, { ajustes }));

export async function imprimirCorte(
  corte: Corte | null | undefined,
  datos: { negocio?: string } = {},
  ajustes = leerAjustesAparatos(),
): Promise<ResultadoAparato> {
  // `== null` covers a missing cash count and one without a counted amount. A count of 0 is valid
  // and does print.
  if (corte?.contado == null) return { ok: false, codigo: 'SinCorte' };
  return imprimirEnTicketera(armarTicketCorte(corte, datos), ajustes);
}
