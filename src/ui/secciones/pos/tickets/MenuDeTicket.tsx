/*
 * Builds the options of the ticket menu from how many tickets are on screen and which ones are
 * waiting. The first option adds a ticket beside this one, or renews the other one when two are
 * already shown; the second group replaces this ticket.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import { IconPlus } from '../../../componentes/iconos/iconos.ts';
import { Menu } from '../../../componentes/listas/Menu.tsx';
import type { TicketPendiente } from './pendientes.ts';

interface Propiedades {
  /** Cómo se llama este ticket. */
  nombre: string;
  dos: boolean;
  /** El otro ticket en pantalla; vacío si no hay. */
  otro: string;
  pendientes: readonly TicketPendiente[];
  /**
   * A null id asks for a new, empty ticket; otherwise it is the id of a waiting one.
   */
  onAgregar: (idEnEspera: string | null) => void;
  onNuevoEnElOtro: () => void;
  onReemplazar: (idEnEspera: string | null) => void;
}

/** Abrir otro ticket al lado, o cambiar este por uno que esperaba. */
export function MenuDeTicket(propiedades: Propiedades) {
  const { nombre, dos, otro, pendientes, onAgregar, onNuevoEnElOtro, onReemplazar } = propiedades;
  // The same waiting tickets serve both groups: with 'Por ' as prefix, "Ticket 3" reads "Por
  // Ticket 3" and its action replaces instead of adding.
  const losPendientes = (antes: string, hacer: (id: string) => void) =>
    pendientes.map((t) => ({
      texto: `${antes}${t.nombre}`,
      nota: formatearPesos(t.total),
      // Only the id travels, so the caller looks the ticket up itself.
      hacer: () => hacer(t.id),
    }));
  return (
    <Menu
      tipo="mini"
      icono={IconPlus}
      nombre="Agregar, crear o reemplazar ticket"
      className="tk-mas"
      clase="tk-menu"
      opciones={[
        dos
          ? { texto: 'Nuevo ticket', nota: `en lugar de ${otro}`, hacer: onNuevoEnElOtro }
          : {
              titulo: 'Agregar a la pantalla',
              opciones: [
                { texto: 'Ticket nuevo', hacer: () => onAgregar(null) },
                ...losPendientes('', onAgregar),
              ],
            },
        {
          titulo: dos ? `Reemplazar ${nombre}` : 'Reemplazar este ticket',
          opciones: [
            { texto: 'Por uno nuevo', hacer: () => onReemplazar(null) },
            ...losPendientes('Por ', onReemplazar),
          ],
        },
      ]}
    />
  );
}
