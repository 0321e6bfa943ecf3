/*
 * Builds the supply section as three tabs, each with its own screen, and puts live counts from the
 * store on two of them. A pending navigation request aimed at this section chooses the tab; the
 * screens deal with the rest of the request themselves.
 */
import { sinSurtirReciente } from '../../../reglas/proveedores/reorden.ts';
import { useNavegacionPendiente } from '../../../state/navegacion/navegacion.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { PestanasDeSeccion } from '../../componentes/comunes/PestanasDeSeccion.tsx';
import { IconNoHay, IconTruck, IconUsers } from '../../componentes/iconos/iconos.ts';
import { BotonAyuda } from '../../marco/ayuda/BotonAyuda.tsx';
import { LoQueMePidieron } from './pidieron/LoQueMePidieron.tsx';
import { Proveedores } from './proveedores/Proveedores.tsx';
import { PorSurtir } from './surtir/PorSurtir.tsx';

/** Qué hay que traer, a quién se le compra y qué pidieron que no había. */
export function Abastecimiento() {
  const porSurtir = useStore((t) => sinSurtirReciente(t.reorden, Date.now()).length);
  // Counts every request not discarded, whatever its date and even if already resolved, so the
  // badge can be higher than the rows the tab shows for its period.
  const pedidos = useStore((t) => t.solicitudes.filter((s) => !s.descartado).length);
  const solicitud = useNavegacionPendiente();
  // Falsy when the request belongs to another section or names no vista; pedida is then null and
  // no tab is asked for.
  const vista = solicitud?.modulo === 'abastecimiento' && solicitud.vista;
  return (
    <PestanasDeSeccion
      extra={<BotonAyuda seccion="abastecimiento" />}
      pedida={vista ? { id: vista, clave: solicitud.nonce } : null}
      tabs={[
        {
          id: 'surtir',
          label: 'Por surtir',
          icon: IconTruck,
          desc: 'Qué hay que traer',
          badge: porSurtir,
          Comp: PorSurtir,
        },
        {
          id: 'proveedores',
          label: 'Proveedores',
          icon: IconUsers,
          desc: 'A quién le compras y qué le debes',
          Comp: Proveedores,
        },
        {
          id: 'pidieron',
          label: 'Lo que me pidieron',
          icon: IconNoHay,
          desc: 'Productos que no tenías',
          badge: pedidos,
          Comp: LoQueMePidieron,
        },
      ]}
    />
  );
}
