import type { ClienteConAtraso } from '../../../base/tipos/clientes.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../componentes/comunes/useMientrasSeVa.ts';

/**
 * El cliente del que trata una ventana, también mientras se cierra. `vez` sirve de `key` para que cada vez que
 * se abre empiece de cero.
 */
export function useCliente(
  clienteId: IdDe<'cliente'> | null,
): { cliente: ClienteConAtraso; vez: number } | null {
  const cliente = useStore((t) => (clienteId && t.clientes.find(({ id }) => id === clienteId)) || null);
  const mostrado = useMientrasSeVa(cliente, cliente && clienteId);
  return mostrado && { cliente: mostrado.valor, vez: mostrado.vez };
}
