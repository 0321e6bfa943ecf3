import { useCallback, useMemo } from 'react';
import type { ClienteConAtraso } from '../../../base/tipos/clientes.ts';
import { buscarEnLibreta } from '../../../reglas/clientes/buscarEnLibreta.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { pitidoDeError } from '../../componentes/lector/pitido.ts';
import { type Lista, useLista } from '../../componentes/listas/useLista.ts';
import { useSegundoEnter } from '../../componentes/teclado/useSegundoEnter.ts';
import { ORDENES_LIBRETA } from './ordenes.ts';

export interface Libreta {
  todos: readonly ClienteConAtraso[];
  /** Los que deben, en el orden elegido. */
  lista: Lista<ClienteConAtraso>;
  /** Los que se ven: los que deben o, con algo escrito, los que coinciden. */
  clientes: readonly ClienteConAtraso[];
  /** A quien Enter le abona: de quien habla lo escrito, si debe. */
  objetivo: ClienteConAtraso | null;
  /** Sin objetivo, Enter suena y propone al más cercano que debe. */
  proponer: () => void;
}

const URGENCIA = { id: 'urgencia', desc: true };
const debe = ({ deuda }: ClienteConAtraso): boolean => deuda > 0;

export function useLibreta(): Libreta {
  const todos = useStore((t) => t.clientes);
  const fiado = useStore((t) => t.config.fiado);
  const ordenes = useMemo(() => ORDENES_LIBRETA(fiado), [fiado]);
  const conSaldo = useMemo(() => todos.filter(debe), [todos]);
  const lista = useLista(conSaldo, { clave: ({ id }) => id, ordenes, orden: URGENCIA });
  const { filas, buscando, texto, buscar: escribir } = lista;
  const { preguntado, preguntar } = useSegundoEnter();
  const buscar = useCallback(
    (escrito: string) => {
      escribir(escrito);
      preguntar(null);
    },
    [escribir, preguntar],
  );

  // A quien ya no debe también se le encuentra: por eso no busca la lista, que solo tiene a los que deben.
  const { encontrados, nombrado } = useMemo(
    () => buscarEnLibreta(buscando ? [...filas, ...todos.filter((c) => !debe(c))] : filas, texto),
    [buscando, filas, todos, texto],
  );
  const elegido = preguntado ? encontrados.find(({ id }) => id === preguntado) : nombrado;
  return {
    todos,
    lista: { ...lista, buscar },
    clientes: encontrados,
    objetivo: elegido && debe(elegido) ? elegido : null,
    proponer() {
      pitidoDeError();
      preguntar((nombrado ?? encontrados.find(debe))?.id ?? null);
    },
  };
}
