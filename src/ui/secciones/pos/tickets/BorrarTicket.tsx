/*
 * Asks before deleting the ticket whose id it receives, and closes itself if that ticket is gone
 * from the store. The name shown doubles as the existence check.
 */
import { useEffect } from 'react';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Confirmar } from '../../../componentes/ventanas/Confirmar.tsx';

interface Propiedades {
  /** El ticket que se quiere borrar; null si ninguno. */
  id: string | null;
  onClose: () => void;
}

/** Un ticket con productos se borra preguntando. */
export function BorrarTicket({ id, onClose }: Propiedades) {
  const tirarTicket = useStore((t) => t.tirarTicket);
  const nombre = useStore((t) => {
    // The ticket may be the current one or one of those in espera, so both places are searched.
    const ticket = t.ticket.id === id ? t.ticket : t.espera.find((e) => e.id === id);
    if (!ticket) return null;
    return t.espera.length > 0 ? `Ticket ${ticket.n}` : 'este ticket';
  });
  // Closing waits for the effect because onClose changes the parent, which can't be done while
  // rendering.
  const yaNoEsta = id !== null && nombre === null;
  useEffect(() => {
    if (yaNoEsta) onClose();
  }, [yaNoEsta, onClose]);

  return (
    <Confirmar
      open={id !== null && nombre !== null}
      onClose={onClose}
      title={`¿Borrar ${nombre}?`}
      verbo="Borrar ticket"
      peligro
      alConfirmar={() => {
        if (id) tirarTicket(id);
        onClose();
      }}
    >
      Se quitan sus productos y vuelven al estante. No se cobró nada, así que el dinero no se mueve.
    </Confirmar>
  );
}
