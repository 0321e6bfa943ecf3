import { useMemo } from 'react';
import type { NombresDeEdicion } from '../../../../reglas/productos/edicionCambios.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';

/** Cómo se llaman la categoría y el proveedor en la lista de lo que cambia. */
export function useNombresDeEdicion(): Required<NombresDeEdicion> {
  const { nombreCategoria, proveedores } = useStore((t) => ({
    nombreCategoria: t.nombreCategoria,
    proveedores: t.proveedores,
  }));
  return useMemo(() => {
    const porId = new Map(proveedores.map(({ id, nombre }) => [id, nombre]));
    return {
      categoria: (id) => (id ? nombreCategoria(id) : 'Sin categoría'),
      proveedor: (id) => porId.get(id) ?? 'Otro',
    };
  }, [nombreCategoria, proveedores]);
}
