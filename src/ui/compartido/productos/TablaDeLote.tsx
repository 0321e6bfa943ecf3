import { type CSSProperties, useEffect, useRef } from 'react';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { regresarCursor } from '../../componentes/capas/enfocables.ts';
import { useListaProgresiva } from '../../componentes/comunes/useListaProgresiva.ts';
import { Rotulo } from '../../componentes/dinero/Cifra.tsx';
import type { ConProducto } from './lote.ts';
import { type FilaDeLote, RenglonDeLote } from './RenglonDeLote.tsx';
import './TablaDeLote.css';

export interface ColumnaDeLote {
  titulo: string;
  /** Va a la derecha, como toda cifra. */
  num?: boolean;
  /** En pixeles; el nombre del producto se queda con lo demás. */
  ancho: number;
}

export interface TotalDeLote {
  nombre: string;
  valor: string;
}

/** Otro objeto es otra vez: se puede pedir dos veces el mismo renglón. */
export interface RenglonPorMostrar {
  id: string;
}

interface Propiedades {
  columnas: readonly ColumnaDeLote[];
  filas: readonly ConProducto<FilaDeLote>[];
  porMostrar: RenglonPorMostrar | null;
  total?: TotalDeLote;
  /** El renglón donde se está escribiendo. */
  alEnfocar: (productoId: IdDe<'producto'>) => void;
  alQuitar: (fila: ConProducto<FilaDeLote>) => void;
}

/** Cada renglón lleva varios campos: al abrir bastan los que se ven. */
const TANDAS = { primero: 20, tanda: 30 };
const EMPIEZA_EN = ':is(input,button):enabled:not(.lote-quitar)';

export function TablaDeLote({ columnas, filas, porMostrar, total, alEnfocar, alQuitar }: Propiedades) {
  const tabla = useRef<HTMLTableElement>(null);
  const incluir = porMostrar ? filas.findIndex(({ p }) => p.id === porMostrar.id) : -1;
  const dibujadas = useListaProgresiva(filas.length, { incluir, ...TANDAS });
  const lados = columnas.map(({ num }) => (num ? 'd' : 'i')).join('');
  const anchos = columnas.map(({ ancho }) => `calc(${ancho}px * var(--lote-ajuste))`).join(' ');

  // En cuanto su renglón esté dibujado: lo que se teclea después del código es para él.
  const mostrado = useRef<RenglonPorMostrar>(null);
  useEffect(() => {
    if (!porMostrar || porMostrar === mostrado.current) return;
    const renglones = tabla.current?.tBodies ?? [];
    const renglon = [...renglones].find(({ dataset }) => dataset.lote === porMostrar.id);
    if (!renglon) return;
    mostrado.current = porMostrar;
    renglon.scrollIntoView?.({ block: 'center' });
    regresarCursor(renglon.querySelector<HTMLElement>(EMPIEZA_EN));
  });

  return (
    <div
      className="lote campos-chicos campos-de-cifra"
      style={{ '--lote-columnas': anchos } as CSSProperties}
    >
      <table
        ref={tabla}
        aria-label="Productos de la lista"
        aria-rowcount={filas.length + 1}
        onFocus={({ target }) => {
          const id = target.closest<HTMLElement>('[data-lote]')?.dataset.lote;
          if (id) alEnfocar(id);
        }}
      >
        <thead>
          <tr>
            <td />
            <th scope="col">Producto</th>
            {columnas.map(({ titulo }, i) => (
              <th key={titulo} scope="col" data-lado={lados[i]}>
                {titulo}
              </th>
            ))}
          </tr>
        </thead>
        {filas.slice(0, dibujadas).map((fila) => (
          <RenglonDeLote key={fila.p.id} fila={fila} lados={lados} alQuitar={alQuitar} />
        ))}
      </table>
      {total && (
        <div className="lote-total">
          <div className="corte" />
          <p>
            {total.nombre}
            <Rotulo>{total.valor}</Rotulo>
          </p>
        </div>
      )}
    </div>
  );
}
