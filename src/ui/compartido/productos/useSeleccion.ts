import { useState } from 'react';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import {
  agregarConTope,
  alternarEnLista,
  MAX_SELECCION,
  todosSeleccionados,
} from '../../../reglas/productos/seleccion.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useRechazarLectura } from './useRechazarLectura.ts';

/** Por qué ese producto no puede ir con los demás. */
export type NoEnVarios = (producto: Producto) => string | null | undefined;

const NO_CABEN = `Caben ${MAX_SELECCION} productos a la vez`;
export const avisoDeTope = (fuera: number): string => `${NO_CABEN}: ${fuera} se quedaron fuera.`;

/** Los productos que se van juntando para una operación de varios. */
export function useSeleccion(noEnVarios: NoEnVarios) {
  const toast = useStore((t) => t.toast);
  const rechazar = useRechazarLectura();
  const [ids, setIds] = useState<readonly string[]>([]);

  const agregar = (nuevos: readonly string[]) => {
    const { ids: juntos, fuera } = agregarConTope(ids, nuevos);
    setIds(juntos);
    return fuera;
  };

  return {
    ids,
    vaciar: () => setIds([]),
    tiene: (producto: Producto) => ids.includes(producto.id),

    alternar(producto: Producto) {
      if (noEnVarios(producto)) return;
      if (!ids.includes(producto.id) && ids.length >= MAX_SELECCION) toast(`${NO_CABEN}.`, 'bad');
      else setIds(alternarEnLista(ids, producto.id));
    },

    /** Con el lector solo se agrega: pasar dos veces el mismo no lo quita. */
    escanear(producto: Producto) {
      const motivo = noEnVarios(producto);
      if (motivo) rechazar(`${producto.nombre}: ${motivo.toLowerCase()}.`);
      else if (ids.includes(producto.id)) toast(`${producto.nombre} ya está en la lista.`);
      else if (agregar([producto.id]) > 0) toast(`${NO_CABEN}.`, 'bad');
      else toast(`${producto.nombre} agregado`);
    },

    /** El botón que toma o suelta todo lo que pasó el filtro; null si nada de eso se puede elegir. */
    todos(hallados: readonly Producto[]): { texto: string; tocar: () => void } | null {
      const posibles = hallados.filter((p) => !noEnVarios(p)).map(({ id }) => id);
      if (posibles.length === 0) return null;
      if (todosSeleccionados(ids, hallados, noEnVarios)) {
        const quitar = new Set(posibles);
        return { texto: 'Quitar selección', tocar: () => setIds(ids.filter((id) => !quitar.has(id))) };
      }
      return {
        texto: posibles.length === 1 ? 'Seleccionar este' : `Seleccionar los ${posibles.length}`,
        tocar() {
          const fuera = agregar(posibles);
          if (fuera > 0) toast(avisoDeTope(fuera), 'bad');
        },
      };
    },
  };
}
