import { useMemo, useState } from 'react';
import { ordenarSegun } from '../../../base/orden.ts';
import type { ClienteConAtraso } from '../../../base/tipos/clientes.ts';
import { buscarEnLibreta } from '../../../reglas/clientes/buscarEnLibreta.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { ORDENES_LIBRETA, type OrdenDeLibreta } from './ordenes.ts';

export interface Libreta {
  todos: readonly ClienteConAtraso[];
  conSaldo: readonly ClienteConAtraso[];
  /** Los que se ven: los que deben o, con algo escrito, los que coinciden. */
  clientes: readonly ClienteConAtraso[];
  /** A quien Enter le abona: el primero que debe de los encontrados. */
  objetivo: ClienteConAtraso | null;
  texto: string;
  buscando: boolean;
  buscar: (texto: string) => void;
  ordenes: ReturnType<typeof ORDENES_LIBRETA>;
  orden: { id: OrdenDeLibreta; desc: boolean };
  ordenar: (cambio: Partial<Libreta['orden']>) => void;
}

export function useLibreta(): Libreta {
  const todos = useStore((t) => t.clientes);
  const fiado = useStore((t) => t.config.fiado);
  const [texto, buscar] = useState('');
  const [orden, setOrden] = useState<Libreta['orden']>({ id: 'urgencia', desc: true });
  const ordenes = useMemo(() => ORDENES_LIBRETA(fiado), [fiado]);

  const conSaldo = useMemo(() => {
    const deben = todos.filter((c) => c.deuda > 0);
    return ordenarSegun(deben, ordenes, orden.id, orden.desc);
  }, [todos, ordenes, orden]);
  const buscando = texto.trim() !== '';
  const clientes = useMemo(
    () => (buscando ? buscarEnLibreta(conSaldo, todos, texto) : conSaldo),
    [buscando, conSaldo, todos, texto],
  );
  const primero = buscando ? clientes[0] : undefined;

  return {
    todos,
    conSaldo,
    clientes,
    objetivo: primero && primero.deuda > 0 ? primero : null,
    texto,
    buscando,
    buscar,
    ordenes,
    orden,
    ordenar: (cambio) => setOrden((antes) => ({ ...antes, ...cambio })),
  };
}
