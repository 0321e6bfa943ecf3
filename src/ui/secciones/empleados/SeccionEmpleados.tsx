import { useStore } from '../../../state/publicar/useStore.tsx';
import { ProtegeTuCaja } from './accesos/ProtegeTuCaja.tsx';
import { PaginaEquipo } from './PaginaEquipo.tsx';

/** Sin contraseñas no hay equipo que ver: primero el dueño protege su caja. */
export const SeccionEmpleados = () => (useStore((t) => t.protegido) ? <PaginaEquipo /> : <ProtegeTuCaja />);
