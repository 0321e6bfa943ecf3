/*
 * Draws a bar with the count and combined total of the tickets set aside, which opens to show one
 * row per ticket with its age, its amount and buttons to resume or delete it. The list and both
 * actions come from the parent. The only state kept here is whether the bar is open and a counter
 * that forces a repaint. With an empty list nothing is drawn and no timer runs.
 */
import { useEffect, useReducer, useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import { useTeclaDeTarea } from '../../../compartido/atajos/useTeclaDeAtajo.ts';
import { callarDobleClic } from '../../../componentes/capas/callarDobleClic.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { IconChevron, IconClock, IconX } from '../../../componentes/iconos/iconos.ts';
import { antiguedadDeEspera, type TicketPendiente, totalPendiente } from './pendientes.ts';
import './TicketsPendientes.css';

interface Propiedades {
  lista: readonly TicketPendiente[];
  /** Con el ticket vacío, la tecla que aparta retoma el primero. */
  conTecla: boolean;
  retomar: (id: string) => void;
  borrar: (id: string) => void;
}

/**
 * Ages are shown in whole minutes, so a tick every half minute keeps the text at most about 30 s
 * behind.
 */
const CADA_CUANTO_MS = 30_000;

/** La barra de los clientes que fueron por algo más. */
export function TicketsPendientes({ lista, conTecla, retomar, borrar }: Propiedades) {
  const tecla = useTeclaDeTarea('espera');
  const [abierta, setAbierta] = useState(false);
  const [, volverAPintar] = useReducer((n: number) => n + 1, 0);
  const hay = lista.length > 0;
  // The age is worked out from the clock while drawing, so without this tick "hace 12 min" would
  // stay frozen until something else caused a render. Depending on hay instead of lista keeps the
  // same interval while tickets come and go.
  useEffect(() => {
    if (!hay) return;
    const reloj = setInterval(volverAPintar, CADA_CUANTO_MS);
    return () => clearInterval(reloj);
  }, [hay]);
  // Has to stay below the hooks: returning before them would change how many run from one render
  // to the next.
  if (!hay) return null;

  return (
    <section className="tk-pendientes" aria-label="Tickets pendientes">
      <button
        type="button"
        className="tk-pendientes-barra"
        aria-expanded={abierta}
        onClick={() => setAbierta(!abierta)}
      >
        <IconClock />
        <span>{contarCon(lista.length, 'ticket pendiente', 'tickets pendientes')}</span>
        <strong>{totalPendiente(lista)}</strong>
        <IconChevron size={18} />
      </button>
      {abierta && (
        <ul className="tk-pendientes-lista">
          {lista.map(({ id, nombre, desde, total }, i) => (
            <li key={id}>
              <strong>{nombre}</strong>
              <span>{antiguedadDeEspera(desde)}</span>
              <span className="tk-pendientes-total">{formatearPesos(total)}</span>
              <Boton
                tipo="renglon"
                tecla={conTecla && i === 0 ? tecla : undefined}
                onClick={() => {
                  // Queda abajo "Cobrar", y nadie lo pidió.
                  callarDobleClic();
                  retomar(id);
                }}
              >
                Retomar
              </Boton>
              <Boton tipo="mini" icono={IconX} nombre={`Borrar ${nombre}`} onClick={() => borrar(id)} />
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}
