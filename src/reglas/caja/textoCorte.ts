/*
 * Turns a closed shift into the plain-text message sent by mail. cartaDelCorte settles the shop
 * name and passes it to textoCorte, which lays out the drawer account, the amount sold, the
 * counted cash and the verdict. The address is worked out separately, with the owner's as
 * fallback.
 */
import { type CorreoPorEnviar, normalizarCorreo } from '../../base/contacto.ts';
import { aCentavos } from '../../base/dinero.ts';
import { formatearFecha, formatearHora, formatearPesos, horaVistaDesde } from '../../base/formatos.ts';
import { contarCon } from '../../base/texto.ts';
import type { Corte } from '../../base/tipos/caja.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import { textoYaConDevoluciones } from '../clientes/efectoDevoluciones.ts';
import { comoRenglonDeTexto, cuentaDelCajon } from './cuentaDelCajon.ts';

/**
 * A missing difference reads as an exact match. The sign is tested in centavos, so -0.1 gives -10
 * and reports a shortage of 0.10.
 */
function veredicto(diferencia: number | null | undefined): string {
  const diferenciaC = aCentavos(diferencia ?? 0);
  const cuanto = formatearPesos(Math.abs(diferencia ?? 0));
  if (diferenciaC === 0) return 'El cajón cuadró exacto.';
  return diferenciaC > 0
    ? `SOBRARON ${cuanto} sobre lo esperado.`
    : `FALTARON ${cuanto} respecto a lo esperado.`;
}

export const quienCerro = ({ cerroNombre, empleado }: Pick<Corte, 'cerroNombre' | 'empleado'>): string =>
  cerroNombre || empleado || 'sin registrar';

/** El corte como mensaje, para mandarlo por correo. */
export function textoCorte(corte: Corte, negocio: string): string {
  // Without an opening time the closing time stands in, so the date and both ends of the range
  // still print.
  const desde = corte.desde ?? corte.hasta;
  // The order of these rows matters: the first goes above the sales line, the last stands alone
  // after a blank line, and the rest fall between.
  const cajon = cuentaDelCajon(corte, 'correo').map(comoRenglonDeTexto);
  // The shift keeps returns as a positive amount, so the sign is flipped back to that of a sale
  // adjustment; an empty text adds no suffix.
  const devuelto = textoYaConDevoluciones({ venta: -corte.devuelto });
  return [
    `Corte de caja de ${negocio}`,
    `${formatearFecha(desde)} · de ${formatearHora(desde)} a ${horaVistaDesde(desde, corte.hasta)}`,
    `Cerró: ${quienCerro(corte)}`,
    '',
    cajon[0],
    `Vendido: ${formatearPesos(corte.vendido)} en ${contarCon(corte.tickets, 'ticket', 'tickets')}${devuelto && `, ${devuelto}`}`,
    ...cajon.slice(1, -1),
    '',
    cajon.at(-1),
    `Contado en el cajón: ${formatearPesos(corte.contado)}`,
    veredicto(corte.diferencia),
  ].join('\n');
}

export function cartaDelCorte(corte: Corte, nombre: string): Pick<CorreoPorEnviar, 'asunto' | 'cuerpo'> {
  const negocio = nombre || 'Mi tienda';
  return {
    asunto: `Corte de caja · ${negocio} · ${formatearFecha(corte.desde ?? corte.hasta)}`,
    cuerpo: textoCorte(corte, negocio),
  };
}

/** A dónde van los reportes: el correo de la tienda o, si no sirve, el que el dueño dejó en la nube; o "". */
export const correoParaReportes = (
  config: { identidad?: Partial<ConfigTienda['identidad']> | null },
  correoPropietario?: string | null,
): string => normalizarCorreo(config.identidad?.correo) || normalizarCorreo(correoPropietario);
