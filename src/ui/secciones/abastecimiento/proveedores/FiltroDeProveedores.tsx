import { useId } from 'react';
import type { ProveedorConCuenta } from '../../../../reglas/proveedores/listaDeProveedores.ts';
import '../../../piezas/controles/Pestanas.css';

export const FILTROS_PROVEEDORES = [
  { id: 'todos', label: 'Todos' },
  { id: 'deuda', label: 'Les debes' },
  { id: 'pendientes', label: 'Con pendientes' },
] as const;

export type IdFiltro = (typeof FILTROS_PROVEEDORES)[number]['id'];

export const pasaElFiltro = ({ deuda, atender }: ProveedorConCuenta, filtro: IdFiltro): boolean =>
  filtro === 'todos' || (filtro === 'deuda' ? deuda > 0 : atender > 0);

interface Propiedades {
  elegido: IdFiltro;
  alElegir: (filtro: IdFiltro) => void;
}

export function FiltroDeProveedores({ elegido, alElegir }: Propiedades) {
  const grupo = useId();
  return (
    <div className="mv-pestanas abas-filtro" role="radiogroup" aria-label="Qué proveedores ver">
      {FILTROS_PROVEEDORES.map(({ id, label }) => (
        <label key={id} className="mv-pestana abas-filtro-op">
          <input
            type="radio"
            className="solo-lectores"
            name={grupo}
            checked={id === elegido}
            onChange={() => alElegir(id)}
          />
          {label}
        </label>
      ))}
    </div>
  );
}
