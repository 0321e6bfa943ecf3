/*
 * Draws one row per sale measure, each with its label, an optional note, a price field and a
 * button that turns the measure on or off. It keeps no state: the computed rows come in through
 * precios, what the person typed through entradas, and each edit goes out through onChange as a
 * whole new entradas object. The parent has to feed that object back for the change to show.
 */
import type { ReactNode } from 'react';
import { escribirPesos } from '../../../base/formatos.ts';
import type { EntradaPorParte, ParteId, PreciosPorParte } from '../../../reglas/productos/preciosPorParte.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import './PreciosPorMedida.css';

export interface PropiedadesDePreciosPorMedida {
  precios: PreciosPorParte;
  entradas: EntradaPorParte;
  onChange: (entradas: EntradaPorParte) => void;
  /** Lo que deja cada una, bajo su nombre. */
  notaDe?: (parte: ParteId) => { texto: ReactNode; pierde: boolean } | null;
}

/** El precio del kilo, del medio y del cuarto; lo que no se ofrece se marca "No aplica". */
export const PreciosPorMedida = ({ precios, entradas, onChange, notaDe }: PropiedadesDePreciosPorMedida) => (
  <div className="precios-medida campos-chicos campos-de-cifra">
    {precios.partes.map(({ id, etiqueta, fuera, tocado, texto, numero }) => {
      // An excluded measure gets no note, and notaDe is not even called for it.
      const nota = fuera ? null : notaDe?.(id);
      // Merges a change into one measure and copies the rest. Typing sends only valor and the
      // button only fuera, so a typed price is still in entradas after the measure is turned off
      // and on again.
      const cambiar = (cambio: Partial<EntradaPorParte[ParteId]>) =>
        onChange({ ...entradas, [id]: { ...entradas[id], ...cambio } });
      return (
        <div key={id} data-fuera={fuera || undefined}>
          <p>
            <strong>{etiqueta}</strong>
            {nota && <small data-tono={nota.pierde ? 'warn' : undefined}>{nota.texto}</small>}
          </p>
          {fuera ? (
            <span>No se ofrece</span>
          ) : (
            <CampoDinero
              aria-label={`Precio de ${etiqueta.toLowerCase()}`}
              data-calculado={tocado ? undefined : ''}
              value={tocado || numero === null ? texto : escribirPesos(numero)}
              onChange={({ target }) => cambiar({ valor: target.value })}
            />
          )}
          <Boton
            tipo="renglon-discreto"
            aria-label={`${fuera ? 'Sí aplica' : 'No aplica'}: ${etiqueta.toLowerCase()}`}
            onClick={() => cambiar({ fuera: !fuera })}
          >
            {fuera ? 'Sí aplica' : 'No aplica'}
          </Boton>
        </div>
      );
    })}
  </div>
);
