/*
 * Radio buttons that narrow the supplier list to all, those owed money or those with something
 * pending. The choice is kept in the lista object, which Proveedores creates with these same
 * filters, so this component only reads and sets the id.
 */
import { useId } from 'react';
import type { ProveedorConCuenta } from '../../../../reglas/proveedores/listaDeProveedores.ts';
import type { FiltroDeLista, Lista } from '../../../componentes/listas/useLista.ts';
import '../../../componentes/controles/Pestanas.css';

/**
 * Each pasa receives the supplier with its account already worked out, so a filter is a plain
 * comparison.
 */
export const FILTROS_PROVEEDORES: readonly FiltroDeLista<ProveedorConCuenta>[] = [
  { id: 'todos', label: 'Todos', pasa: () => true },
  { id: 'deuda', label: 'Les debes', pasa: ({ deuda }) => deuda > 0 },
  { id: 'pendientes', label: 'Con pendientes', pasa: ({ atender }) => atender > 0 },
];

export function FiltroDeProveedores({ lista }: { lista: Lista<ProveedorConCuenta> }) {
  // Gives the radios a shared name that is unique on the page, so they exclude each other and no
  // other group.
  const grupo = useId();
  return (
    <div className="mv-pestanas abas-filtro" role="radiogroup" aria-label="Qué proveedores ver">
      {FILTROS_PROVEEDORES.map(({ id, label }) => (
        <label key={id} className="mv-pestana abas-filtro-op">
          <input
            type="radio"
            className="solo-lectores"
            name={grupo}
            checked={id === lista.filtro}
            onChange={() => lista.filtrar(id)}
          />
          {label}
        </label>
      ))}
    </div>
  );
}
