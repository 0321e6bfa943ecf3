import { useMemo } from 'react';
import type { ClienteConAtraso } from '../../../base/tipos/clientes.ts';
import { buscarEnLibreta } from '../../../reglas/clientes/buscarEnLibreta.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { type Lista, useLista } from '../../componentes/listas/useLista.ts';
import { ORDENES_LIBRETA } from './ordenes.ts';

export interface Libreta {
  todos: readonly ClienteConAtraso[];
  /** Los que deben, en el orden elegido. */
  lista: Lista<ClienteConAtraso>;
  /** Los que se ven: los que deben o, con algo escrito, los que coinciden. */
  clientes: readonly ClienteConAtraso[];
  /** A quien Enter le abona: el primero que debe de los encontrados. */
  objetivo: ClienteConAtraso | null;
}

const URGENCIA = { id: 'urgencia', desc: true };

export function useLibreta(): Libreta {
  const todos = useStore((t) => t.clientes);
  const fiado = useStore((t) => t.config.fiado);
  const ordenes = useMemo(() => ORDENES_LIBRETA(fiado), [fiado]);
  const conSaldo = useMemo(() => todos.filter(({ deuda }) => deuda > 0), [todos]);
  const lista = useLista(conSaldo, { clave: ({ id }) => id, ordenes, orden: URGENCIA });
  const { filas, buscando, texto } = lista;

  // A quien ya no debe también se le encuentra: por eso no busca la lista, que solo tiene a los que deben.
  const clientes = useMemo(
    () => (buscando ? buscarEnLibreta(filas, todos, texto) : filas),
    [buscando, filas, todos, texto],
  );
  const primero = buscando ? clientes[0] : undefined;
  return { todos, lista, clientes, objetivo: primero && primero.deuda > 0 ? primero : null };
}
