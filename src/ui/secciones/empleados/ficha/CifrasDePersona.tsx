/*
 * Turns the figures already worked out for one person into a single block of Kpi boxes. Each box
 * is a row of a local table, and one loop draws them all. Nothing is added up here except two
 * counts taken from lists.
 */
import type { ReactNode } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { CifrasPersona } from '../../../../reglas/accesos/cifrasDePersona.ts';
import { textoDuracion } from '../../../../reglas/accesos/rangos.ts';
import { Kpi } from '../../../componentes/datos/Datos.tsx';
import type { TonoDeCifra } from '../../../componentes/dinero/Cifra.tsx';

/** Más de esto ya no son equivocaciones de un rato. */
const MUCHOS_QUITADOS = 10;

/** Las cifras de una persona, en un solo recuadro. */
export function CifrasDePersona({ cifras }: { cifras: CifrasPersona }) {
  // How many times money was taken out; the amount in the same box comes from cifras.salidas. The
  // movements list can hold other types, hence the filter.
  const salidas = cifras.movs.filter(({ tipo }) => tipo === 'salida').length;
  const quitados = cifras.quitados.length;
  // Each row is label, value, foot and tone. The label doubles as the React key, so two rows must
  // not share one. Shortages arrive as a negative number: -50 is shown as 50 pesos with the 'neg'
  // tone, and 0 gets no tone. The limit for removed products is strict: 10 stay plain, 11 turn to
  // 'warn'.
  const datos: readonly [string, ReactNode, ReactNode?, (TonoDeCifra | false)?][] = [
    [
      'Vendido',
      formatearPesos(cifras.vendido),
      `${contarCon(cifras.tickets, 'ticket', 'tickets')} · promedio ${formatearPesos(cifras.ticketPromedio)}`,
    ],
    ['Turnos cerrados', cifras.turnos, contarCon(cifras.cuadrados, 'cuadró', 'cuadraron')],
    [
      'Faltantes',
      formatearPesos(Math.abs(cifras.faltantes)),
      cifras.sobrantes > 0 ? `y sobraron ${formatearPesos(cifras.sobrantes)}` : 'sin sobrantes',
      cifras.faltantes < 0 && 'neg',
    ],
    ['Tiempo en sistema', textoDuracion(cifras.minutos), contarCon(cifras.sesiones.length, 'entrada')],
    ['Salidas de caja', formatearPesos(cifras.salidas), contarCon(salidas, 'vez')],
    ['Abonos recibidos', formatearPesos(cifras.abonos)],
    ['Devoluciones', cifras.devuelto],
    [
      'Quitado del ticket',
      formatearPesos(cifras.quitadosMonto),
      contarCon(quitados, 'producto'),
      quitados > MUCHOS_QUITADOS && 'warn',
    ],
  ];
  return (
    <div className="datos-juntos">
      {datos.map(([label, value, foot, tono]) => (
        <Kpi key={label} label={label} value={value} foot={foot} tone={tono || undefined} />
      ))}
    </div>
  );
}
