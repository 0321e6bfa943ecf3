/*
 * Draws the cards of the clients the book currently shows, or a notice when there are none. The
 * cards come from a deferred copy of the list and are cut to a count that grows as the person
 * scrolls down, or that reaches far enough to include a client someone was sent to.
 */
import { type CSSProperties, useDeferredValue } from 'react';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Vacio } from '../../componentes/datos/Vacio.tsx';
import { FichaDeCliente } from './FichaDeCliente.tsx';
import type { Libreta } from './useLibreta.ts';
import { useListaAlBajar } from './useListaAlBajar.ts';
import { useMandarAvisoFiado } from './useMandarAvisoFiado.ts';
import type { PonerVentana } from './VentanasDeLaLibreta.tsx';

interface Propiedades {
  libreta: Libreta;
  /** A quien se acaba de llegar: su ficha se dibuja aunque esté muy abajo. */
  buscado: string | null;
  poner: PonerVentana;
}

export function ListaDeClientes({ libreta, buscado, poner }: Propiedades) {
  const { objetivo } = libreta;
  const { buscando, texto } = libreta.lista;
  const fiado = useStore((t) => t.config.fiado);
  const { recordar } = useMandarAvisoFiado();
  // Lo que se teclea se ve al momento; las fichas lo alcanzan.
  const clientes = useDeferredValue(libreta.clientes);
  // It is -1 both when nobody was sought and when that client is not in the current list.
  const lugar = buscado === null ? -1 : clientes.findIndex(({ id }) => id === buscado);
  const { cuantos, orilla } = useListaAlBajar(clientes, lugar);

  // Asks the live list, not the deferred one, so the notice does not wait behind cards that are
  // about to go.
  if (libreta.clientes.length === 0) {
    return buscando ? (
      <Vacio title={`Nadie con «${texto.trim()}» en la libreta`}>
        Revisa cómo se escribe, o búscalo por su teléfono. Esc borra la búsqueda.
      </Vacio>
    ) : (
      <Vacio title="Nadie te debe nada">
        Cuando fíes una venta desde el Punto de Venta, la cuenta del cliente aparecerá aquí con su saldo y su
        historial.
      </Vacio>
    );
  }
  // The mark under the list is keyed by `cuantos`: when the count changes it is a new element and
  // `orilla` receives it again. It goes away once every card is drawn.
  return (
    <>
      <ul className="fiado-clientes">
        {clientes.slice(0, cuantos).map((cliente, i) => (
          <li key={cliente.id} style={{ '--turno': buscando ? 0 : i } as CSSProperties}>
            <FichaDeCliente
              cliente={cliente}
              fiado={fiado}
              objetivo={cliente.id === objetivo?.id}
              recordar={recordar}
              poner={poner}
            />
          </li>
        ))}
      </ul>
      {cuantos < clientes.length && <div key={cuantos} ref={orilla} />}
    </>
  );
}
