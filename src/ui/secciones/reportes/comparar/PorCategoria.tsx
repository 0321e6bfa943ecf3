/*
 * Lists the sales of each category in A and in B with the difference, and opens any row to show
 * its best sellers in both periods. Rows come from A's array, and B's entry is found by position,
 * not by id. What is open is kept as a set of ids, so several categories can be open at once.
 */
import { useState } from 'react';
import { redondearPesos } from '../../../../base/dinero.ts';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Pesos } from '../../../../base/tipos/comunes.ts';
import type { VentasDeCategoria } from '../../../../reglas/cifras/comparacion.ts';
import { Letra } from './Letra.tsx';

interface PropiedadesDeCategorias {
  a: readonly VentasDeCategoria[];
  /** En el mismo orden que las de A. */
  b: readonly VentasDeCategoria[];
}

export function PorCategoria({ a, b }: PropiedadesDeCategorias) {
  const [abiertas, setAbiertas] = useState<ReadonlySet<string>>(new Set());
  const alternar = (id: string) => {
    // Works on a copy because React skips a state update that receives the same object. delete
    // returns true if the id was there, so a single call closes an open category and tells whether
    // one has to be added.
    const otras = new Set(abiertas);
    if (!otras.delete(id)) otras.add(id);
    setAbiertas(otras);
  };
  return (
    <div className="card rp-categorias">
      <header>
        <span>Categoría</span>
        <Letra de="A" />
        <Letra de="B" />
        <span>Diferencia</span>
      </header>
      {a.map((enA, i) => {
        // If B has nothing at this position, A's id and name are reused with sales at zero: 120 in
        // A then shows a difference of +120.
        const enB = b[i] ?? { ...enA, total: 0, cuantos: 0, top: [] };
        const abierta = abiertas.has(enA.id);
        return (
          <div key={enA.id}>
            <button type="button" aria-expanded={abierta} onClick={() => alternar(enA.id)}>
              <strong>
                {abierta ? '▾' : '▸'} {enA.nombre}
              </strong>
              <span>{formatearPesos(enA.total)}</span>
              <span>{formatearPesos(enB.total)}</span>
              <Diferencia monto={redondearPesos(enA.total - enB.total)} />
            </button>
            {abierta && (
              <div className="rp-categoria-abierta">
                <LoMejor letra="A" ventas={enA} />
                <LoMejor letra="B" ventas={enB} />
              </div>
            )}
          </div>
        );
      })}
    </div>
  );
}

function Diferencia({ monto }: { monto: Pesos }) {
  // The caller rounds the subtraction first. Otherwise a floating-point residue, as in 0.1 + 0.2 −
  // 0.3, would miss this test and show a sign in place of the dash.
  if (monto === 0) return <span>—</span>;
  return (
    <span data-juicio={monto > 0 ? 'pos' : 'neg'}>
      {monto > 0 ? '+' : '−'}
      {formatearPesos(Math.abs(monto))}
    </span>
  );
}

function LoMejor({ letra, ventas }: { letra: 'A' | 'B'; ventas: VentasDeCategoria }) {
  const { cuantos, top } = ventas;
  const titulo =
    cuantos === 0
      ? 'Nada de esta categoría se vendió.'
      : cuantos > top.length
        ? `Los 5 que más vendieron, de ${cuantos}`
        : 'Todo lo que se vendió';
  return (
    <section>
      <small>
        <Letra de={letra} /> {titulo}
      </small>
      {top.map(({ productoId, nombre, ingreso }) => (
        <p key={productoId}>
          <span>{nombre}</span>
          <span>{formatearPesos(ingreso)}</span>
        </p>
      ))}
    </section>
  );
}
