import { sumarDias } from '../../base/fechas.ts';
import type { Azar } from './azar.ts';
import { DIAS_HISTORIA_DEMO } from './historia.datos.ts';
import type { Jornada } from './libro.ts';

const MINUTO = 60_000;
const HORA = 60 * MINUTO;

/** Hoy se trabajó hasta hace un minuto, y al menos tres horas si el día ya las tiene. */
function horarioDeHoy(medianoche: number, ahora: number, aperturaUsual: number): [number, number] {
  let cierre = ahora - MINUTO;
  let apertura = Math.min(aperturaUsual, cierre - 3 * HORA);
  if (apertura < medianoche) {
    apertura = medianoche + Math.min(MINUTO, Math.max(0, (ahora - medianoche) / 4));
  }
  if (cierre <= apertura) cierre = Math.max(apertura + 1000, ahora - 1000);
  return [Math.floor(apertura), Math.floor(cierre)];
}

/** El horario del día que fue hace `diasAtras`, por el calendario. */
export function abrirJornada(azar: Azar, ahora: Date, diasAtras: number): Jornada {
  const dia = sumarDias(ahora, -diasAtras);
  const aLas = (hora: number, minuto: number) => new Date(dia).setHours(hora, minuto, 0, 0);
  const esHoy = diasAtras === 0;
  let apertura = aLas(7, azar.entero(0, 40));
  let cierre = aLas(21, azar.entero(10, 50));
  if (esHoy) [apertura, cierre] = horarioDeHoy(dia.getTime(), ahora.getTime(), apertura);
  return { dia, diasAtras, esHoy, apertura, cierre, largo: cierre - apertura, movs: [], ventas: [] };
}

const AJUSTE_POR_DIA: Readonly<Record<number, number>> = { 6: 1.3, 0: 1.18, 1: 0.86 };

/** Cuántos tickets hubo: más cada semana, más en fin de semana. */
export function cuantosTickets(azar: Azar, { dia, diasAtras, esHoy, largo }: Jornada): number {
  const tendencia = (30 + (DIAS_HISTORIA_DEMO - diasAtras) * 0.12) * (AJUSTE_POR_DIA[dia.getDay()] ?? 1);
  const tickets = Math.round(tendencia * azar.uniforme(0.85, 1.15));
  return esHoy ? Math.max(14, Math.round(tickets * Math.min(1, largo / (14 * HORA)))) : tickets;
}

/** Las horas de los tickets, en tres tandas: temprano, a mediodía y en la tarde. */
export function horasDeTickets(azar: Azar, { apertura, largo }: Jornada, cuantos: number): number[] {
  return Array.from({ length: cuantos }, () => {
    const tanda = azar.numero();
    const [desde, hasta]: [number, number] =
      tanda < 0.25 ? [0, 0.25] : tanda < 0.6 ? [0.35, 0.55] : [0.68, 0.96];
    return apertura + azar.uniforme(desde, hasta) * largo;
  }).sort((a, b) => a - b);
}
