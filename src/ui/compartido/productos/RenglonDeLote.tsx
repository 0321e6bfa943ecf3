import { memo, type ReactNode } from 'react';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconAlert, IconCheck, IconX } from '../../componentes/iconos/iconos.ts';
import type { ConProducto, EstadoDeFila, NotaDeFila } from './lote.ts';

/** Cómo se ve y cómo va un producto de la lista. */
export interface FilaDeLote extends EstadoDeFila {
  /** Una por columna, en su orden. */
  celdas: readonly ReactNode[];
  notas?: readonly NotaDeFila[];
  /** Una pregunta más, debajo del renglón. */
  extra?: ReactNode;
}

interface Propiedades {
  fila: ConProducto<FilaDeLote>;
  /** "d" si la columna va a la derecha, "i" si no: "ddi". */
  lados: string;
  alQuitar: (fila: ConProducto<FilaDeLote>) => void;
}

/** Con muchos renglones, los que no cambiaron no se vuelven a dibujar. */
export const RenglonDeLote = memo(({ fila, lados, alQuitar }: Propiedades) => {
  const { p, celdas, hecho, problema, notas = [], extra } = fila;
  return (
    <tbody data-lote={p.id} data-hecho={hecho || undefined} data-mal={problema ? '' : undefined}>
      <tr>
        <td>
          <Boton
            tipo="mini"
            icono={IconX}
            className="lote-quitar"
            nombre={`Quitar ${p.nombre} de la lista`}
            onClick={() => alQuitar(fila)}
          />
        </td>
        <th scope="row">
          {p.nombre}
          {hecho && <IconCheck size={16} />}
        </th>
        {celdas.map((celda, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: cada celda es de su columna
          <td key={i} data-lado={lados[i]}>
            {celda}
          </td>
        ))}
      </tr>
      {(problema || notas.length > 0 || extra) && (
        <tr className="lote-abajo">
          <td colSpan={celdas.length + 2}>
            {problema && (
              <p className="lote-problema">
                <IconAlert size={15} />
                {problema}
              </p>
            )}
            {notas.map((nota) => {
              const { texto, tono } = typeof nota === 'string' ? { texto: nota, tono: undefined } : nota;
              return (
                <p key={texto} data-tono={tono}>
                  {texto}
                </p>
              );
            })}
            {extra}
          </td>
        </tr>
      )}
    </tbody>
  );
});
