/*
 * Draws four summary figures for the credit book. The total owed comes ready from the store and
 * the customers at risk are counted here from the rows with a balance. The overdue amount and this
 * month's payments share one calculation, which can still be without a result; until it has one,
 * both cards show placeholder text and no colour tone.
 */
import { useMemo } from 'react';
import { diaLocal } from '../../../base/fechas.ts';
import { CIFRA_PENDIENTE, formatearPesos, SUMANDO_LA_LIBRETA } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import { libretaDelPeriodo } from '../../../reglas/cifras/libreta.ts';
import { clientesEnRiesgo } from '../../../reglas/clientes/riesgo.ts';
import { rangoDeDias } from '../../../reglas/periodo/periodo.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useCalculoConDescansos } from '../../compartido/mesa/vistas/useConDescansos.ts';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { DatoDeResumen } from '../../componentes/datos/Datos.tsx';
import { IconAlert, IconBook, IconCash, IconClock } from '../../componentes/iconos/iconos.ts';
import type { Libreta } from './useLibreta.ts';

export function CifrasDeLaLibreta({ libreta }: { libreta: Libreta }) {
  const {
    todos,
    lista: { filas: conSaldo },
  } = libreta;
  const porCobrar = useStore((t) => t.dineroEnEspera);
  const fiado = useStore((t) => t.config.fiado);
  const ahora = useAhora('hora');
  // Runs from day 1 of the current month to `ahora`, so on the 17th it spans the 1st to the 17th,
  // not the whole month.
  const mes = rangoDeDias(diaLocal(ahora.getFullYear(), ahora.getMonth(), 1), ahora);
  // The key spells out the two moments the callback closes over, so a new `ahora` gives a new key.
  // Another outside value used in the callback would have to go into the key as well.
  const delMes = useCalculoConDescansos(`libreta ${mes.desde.getTime()} ${ahora.getTime()}`, (tienda) =>
    libretaDelPeriodo(tienda, mes, ahora),
  );
  // The clock is read inside the memo, so the count is redone when the rows or the credit settings
  // change, not on a plain redraw.
  const enRiesgo = useMemo(() => clientesEnRiesgo(conSaldo, fiado, new Date()).length, [conSaldo, fiado]);

  // A figure of zero leaves `tono` undefined: with nobody at risk the last card shows a plain 0,
  // and with one or more it turns to 'neg'.
  return (
    <div className="cuatro-datos">
      <DatoDeResumen
        icono={<IconBook />}
        tinta={3}
        titulo="Por cobrar"
        valor={formatearPesos(porCobrar)}
        tono={porCobrar ? 'warn' : undefined}
      >
        {conSaldo.length} de {contarCon(todos.length, 'cliente')} con saldo
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconClock />}
        tinta={4}
        titulo="Vencido"
        valor={delMes ? formatearPesos(delMes.vencido) : CIFRA_PENDIENTE}
        tono={delMes?.vencido ? 'neg' : undefined}
      >
        Pasó su fecha o lleva {contarCon(fiado.diasTolerancia, 'día')} sin abonar
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconCash />}
        tinta={1}
        titulo="Abonos este mes"
        valor={delMes ? formatearPesos(delMes.abonos.total) : CIFRA_PENDIENTE}
        tono={delMes?.abonos.total ? 'pos' : undefined}
      >
        {delMes ? contarCon(delMes.abonos.veces, 'pago recibido', 'pagos recibidos') : SUMANDO_LA_LIBRETA}
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconAlert />}
        tinta={2}
        titulo="Requieren atención"
        valor={String(enRiesgo)}
        tono={enRiesgo ? 'neg' : undefined}
      >
        Pasaron su límite o están atrasados
      </DatoDeResumen>
    </div>
  );
}
