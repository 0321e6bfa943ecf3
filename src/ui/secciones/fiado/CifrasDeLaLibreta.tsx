import { useMemo } from 'react';
import { diaLocal } from '../../../base/fechas.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import { abonosPorMetodo } from '../../../reglas/clientes/movimientos.ts';
import { clientesEnRiesgo, deudaAtrasada } from '../../../reglas/clientes/riesgo.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { DatoDeResumen } from '../../piezas/datos/Datos.tsx';
import { IconAlert, IconBook, IconCash, IconClock } from '../../piezas/iconos/iconos.ts';
import type { Libreta } from './useLibreta.ts';

export function CifrasDeLaLibreta({ libreta: { todos, conSaldo } }: { libreta: Libreta }) {
  const porCobrar = useStore((t) => t.dineroEnEspera);
  const fiado = useStore((t) => t.config.fiado);
  const abonos = useMemo(() => {
    const ahora = new Date();
    return abonosPorMetodo(todos, diaLocal(ahora.getFullYear(), ahora.getMonth(), 1), ahora);
  }, [todos]);
  const vencido = useMemo(() => deudaAtrasada(todos, fiado, new Date()), [todos, fiado]);
  const enRiesgo = useMemo(() => clientesEnRiesgo(conSaldo, fiado, new Date()).length, [conSaldo, fiado]);

  return (
    <div className="cuatro-datos">
      <DatoDeResumen
        icono={<IconBook />}
        titulo="Por cobrar"
        valor={formatearPesos(porCobrar)}
        tono={porCobrar ? 'warn' : undefined}
      >
        {conSaldo.length} de {todos.length} clientes con saldo
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconClock />}
        tinta={2}
        titulo="Vencido"
        valor={formatearPesos(vencido)}
        tono={vencido ? 'neg' : undefined}
      >
        Pasó su fecha o lleva {fiado.diasTolerancia} días sin abonar
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconCash />}
        tinta={3}
        titulo="Abonos este mes"
        valor={formatearPesos(abonos.total)}
        tono={abonos.total ? 'pos' : undefined}
      >
        {contarCon(abonos.veces, 'pago recibido', 'pagos recibidos')}
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconAlert />}
        tinta={4}
        titulo="Requieren atención"
        valor={String(enRiesgo)}
        tono={enRiesgo ? 'neg' : undefined}
      >
        Pasaron su límite o están atrasados
      </DatoDeResumen>
    </div>
  );
}
