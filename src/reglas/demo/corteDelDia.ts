/*
 * Closes the simulated day's drawer. Both steps start from cifrasDeJornada, which works out the
 * shift from its sales and cash movements; retirarGanancia may take out part of the surplus, and
 * hacerCorte files the count. The figures are recalculated on each call, so movements have to be
 * in jornada.movs before hacerCorte runs.
 */
import { sumarPesos } from '../../base/dinero.ts';
import type { CifrasTurno } from '../../base/tipos/caja.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import { cifrasDelTurno } from '../caja/turno.ts';
import { FONDO_DEMO } from './historia.datos.ts';
import { type Jornada, type Libro, sacarDelCajon } from './libro.ts';

/** Las cuentas del turno como estaban al cerrar: lo fiado seguía sin pagarse. */
const cifrasDeJornada = ({ ventas, movs }: Jornada): CifrasTurno =>
  cifrasDelTurno(FONDO_DEMO, {
    ventas: ventas.map((v) => ({
      ...v,
      fiado: v.fiadoOriginal,
      cobrado: sumarPesos([v.total, -v.fiadoOriginal]),
    })),
    movimientos: movs,
    devoluciones: [],
  });

export function retirarGanancia(libro: Libro, jornada: Jornada): void {
  if (libro.azar.numero() >= 0.35) return;
  const sobra = cifrasDeJornada(jornada).esperado - FONDO_DEMO;
  if (sobra <= 1500) return;
  // Takes 60 % of the surplus, rounded down to hundreds: 2340 gives 1404 and then 1400.
  sacarDelCajon(libro, jornada, Math.floor((sobra * 0.6) / 100) * 100, {
    hora: new Date(jornada.cierre - 20 * 60_000),
    motivo: 'Retiro del dueño',
    clase: 'retiro_dueno',
  });
}

/** De vez en cuando faltan o sobran unas monedas. */
function diferenciaAlContar({ azar }: Libro): Pesos {
  // One draw covers three outcomes: below 0.1 the drawer is 5 to 40 short, from there to 0.16 it
  // is 5 to 20 over, and otherwise it matches.
  const suerte = azar.numero();
  if (suerte < 0.1) return -5 * azar.entero(1, 8);
  return suerte < 0.16 ? 5 * azar.entero(1, 4) : 0;
}

export function hacerCorte(libro: Libro, jornada: Jornada): void {
  const cifras = cifrasDeJornada(jornada);
  const diferencia = diferenciaAlContar(libro);
  // The count is derived from the expected amount, so contado minus esperado gives diferencia
  // back.
  const contado = sumarPesos([cifras.esperado, diferencia]);
  const hasta = new Date(jornada.cierre);
  const { empleado } = libro.firma;
  const motivo = diferencia < 0 ? 'Conteo al cerrar · faltaron unas monedas' : 'Conteo al cerrar';
  libro.cortes.push({
    id: libro.nuevoId('k'),
    ...libro.firma,
    cerroNombre: empleado,
    cerroId: null,
    desde: new Date(jornada.apertura),
    hasta,
    fondo: FONDO_DEMO,
    ...cifras,
    movimientos: jornada.movs,
    contado,
    diferencia,
    desglose: null,
    ciego: false,
    bloqueado: false,
    queda: FONDO_DEMO,
    retirado: Math.max(0, sumarPesos([contado, -FONDO_DEMO])),
    conteos: [{ monto: contado, hora: hasta, empleado, motivo }],
  });
}
