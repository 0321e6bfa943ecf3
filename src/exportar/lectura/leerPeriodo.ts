/*
 * Asks the assistant for a written account of the period and splits its text into an overview and
 * blocks for the report. Missing configuration, lateness, a failed answer and unprintable text
 * each come back as a reason instead of an error, so the caller can still print the figures.
 */
import type { BloqueLectura } from '../../base/tipos/reporte.ts';
import type { PedidoDeReporte } from '../../reglas/papel/cifrasDelReporte.ts';
import { datosParaLectura } from '../../reglas/papel/lectura/datosParaLectura.ts';
import { partirLectura } from '../../reglas/papel/lectura/partirLectura.ts';
import { aTiempo } from '../../state/aTiempo.ts';
import { asistenteIA } from '../../state/ia/asistenteIA.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';

export type ResultadoLectura =
  { ok: true; panorama: string; bloques: BloqueLectura[] } | { ok: false; motivo: string };

const ESPERA_LECTURA_MS = 45_000;

const SIN_CONFIGURAR =
  'El asistente no está configurado en este equipo, así que el reporte sale con las cifras y sin la lectura escrita.';
const TARDO =
  'El asistente tardó demasiado en redactar la lectura, así que el reporte sale solo con las cifras.';
const NO_SE_PUDO = 'No se pudo redactar la lectura del periodo. Las cifras del reporte están completas.';
const NO_SE_IMPRIME = 'El asistente no devolvió una lectura que se pueda imprimir.';

const fechaDeHoy = new Intl.DateTimeFormat('es-MX', { day: '2-digit', month: 'long', year: 'numeric' });

/** Pide al asistente que cuente el periodo con palabras; si no se pudo, dice por qué. */
export async function leerPeriodo(tienda: ValorTienda, pedido: PedidoDeReporte): Promise<ResultadoLectura> {
  const sinLectura = (motivo: string): ResultadoLectura => ({ ok: false, motivo });
  if (!asistenteIA.disponible()) return sinLectura(SIN_CONFIGURAR);

  // One instant serves both the figures and the date given as today, so they cannot fall on
  // different days.
  const ahora = new Date();
  const { titulo, detalle } = pedido.periodo;
  // Left without await so that aTiempo can limit how long it takes.
  const pedida = asistenteIA.analizar({
    datos: datosParaLectura(tienda, pedido, ahora),
    contexto: {
      tienda: tienda.config.identidad.negocio || 'Mi tienda',
      periodo: `${titulo} · ${detalle}`,
      hoy: fechaDeHoy.format(ahora),
    },
    formato: 'reporte',
  });
  // Takes the shape of the assistant's own timeout answer, so a rejected wait and a reported
  // timeout both end in TARDO.
  const tarde = { ok: false, codigo: 'TiempoAgotado' } as const;
  const respuesta = await aTiempo(pedida, ESPERA_LECTURA_MS).catch(() => tarde);
  if (!respuesta.ok) return sinLectura(respuesta.codigo === tarde.codigo ? TARDO : NO_SE_PUDO);
  // A successful answer may still carry an object or nothing at all, and partirLectura needs text.
  if (typeof respuesta.texto !== 'string' || !respuesta.texto) return sinLectura(NO_SE_PUDO);

  const { panorama, bloques } = partirLectura(respuesta.texto);
  // Either part is enough to print; only when both are empty is the reading discarded.
  return panorama || bloques.length > 0 ? { ok: true, panorama, bloques } : sinLectura(NO_SE_IMPRIME);
}
