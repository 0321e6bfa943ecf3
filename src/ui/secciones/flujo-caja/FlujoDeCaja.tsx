/*
 * Draws the cash section as a row of tabs whose contents depend on the person's permissions and on
 * whether the cash box is open. When a task is requested from elsewhere, the landing callback
 * checks it against those same permissions and stops the ones this person cannot do.
 */
import { TAREAS } from '../../../reglas/configuracion/tareas.datos.ts';
import { useNavegacionPendiente } from '../../../state/navegacion/navegacion.ts';
import { useAterrizar } from '../../../state/navegacion/useAterrizar.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useTareas } from '../../compartido/tareas/useTareas.ts';
import { type PestanaDeSeccion, PestanasDeSeccion } from '../../componentes/comunes/PestanasDeSeccion.tsx';
import { IconCash, IconClock, IconTag } from '../../componentes/iconos/iconos.ts';
import { BotonAyuda } from '../../marco/ayuda/BotonAyuda.tsx';
import { PestanaCorte } from './corte/PestanaCorte.tsx';
import { GastosEIngresos } from './gastos/GastosEIngresos.tsx';
import { HistorialMovimientosCaja } from './movimientos/HistorialMovimientosCaja.tsx';

/** Por dónde entró y salió el dinero. */
export function FlujoDeCaja() {
  const { abierta, haceCortes, veEfectivo } = useStore((t) => ({
    abierta: t.caja.abierta,
    haceCortes: t.puede('caja'),
    veEfectivo: t.puede('efectivo'),
  }));
  const { dejaPasar } = useTareas();
  const solicitud = useNavegacionPendiente();
  useAterrizar('flujo-caja', ({ accion }) => {
    // A task whose vista is gastos needs the efectivo permission and the rest need caja. So
    // someone with caja but not efectivo can ask for cerrar-caja, yet is refused gasto. Returning
    // null leaves a permitted request, or one without an action, to go on its way.
    if (!accion || (TAREAS[accion].vista === 'gastos' ? veEfectivo : haceCortes)) return null;
    // Nadie la va a abrir: la tecla no haría nada, nadie sabría por qué, y las que siguen la esperarían.
    dejaPasar(accion);
    return true;
  });
  // Todo lo que se pide hacer aquí se hace en la misma pestaña.
  const pedida = solicitud?.modulo === 'flujo-caja' && (solicitud.vista ?? (solicitud.accion && 'gastos'));

  // Kept apart from the list because it is spread in only for those with efectivo; without it the
  // tabs are the cut and the movements.
  const gastos: PestanaDeSeccion = {
    id: 'gastos',
    label: 'Gastos e ingresos',
    icon: IconTag,
    desc: 'Renta, luz y todo lo que no es venta de productos',
    Comp: GastosEIngresos,
  };
  return (
    <PestanasDeSeccion
      extra={<BotonAyuda seccion="flujo-caja" />}
      pedida={pedida ? { id: pedida, clave: solicitud.nonce } : null}
      tabs={[
        {
          id: 'corte',
          label: 'Corte de caja',
          icon: IconCash,
          desc: abierta
            ? 'Lo que debería haber en el cajón ahora mismo'
            : 'La caja está cerrada: aquí se abre',
          Comp: PestanaCorte,
        },
        ...(veEfectivo ? [gastos] : []),
        {
          id: 'movimientos',
          label: 'Movimientos',
          icon: IconClock,
          desc: 'El historial de todo lo que se movió',
          Comp: HistorialMovimientosCaja,
        },
      ]}
    />
  );
}
