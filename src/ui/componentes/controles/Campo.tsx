import type { ComponentProps, ReactNode } from 'react';
import { useMarcarAlEntrar } from '../comunes/useMarcarAlEntrar.ts';
import type { QueSeEscribe } from '../dinero/leerTecleado.ts';
import { IconAlert, type Icono } from '../iconos/iconos.ts';
import './Campo.css';

export interface PropiedadesDeCampo {
  label: ReactNode;
  hint?: ReactNode;
  /** Qué pasa y, si cabe, cómo se arregla: "Estás perdiendo $3.00." Toma el lugar de la pista. */
  error?: ReactNode;
  className?: string;
  children: ReactNode;
}

export const ErrorDeCampo = ({ children }: { children: ReactNode }) => (
  <span className="field-error" role="alert">
    <IconAlert size={16} />
    {children}
  </span>
);

/** Tocar la etiqueta lleva al control: por eso va todo dentro de un `label`. */
export const Campo = ({ label, hint, error, className = '', children }: PropiedadesDeCampo) => (
  // biome-ignore lint/a11y/noLabelWithoutControl: el control llega como contenido
  <label className={`field ${className}`.trim()} data-error={error ? '' : undefined}>
    <span className="field-etiqueta">{label}</span>
    {children}
    {hint && !error && <span className="field-pista">{hint}</span>}
    {error && <ErrorDeCampo>{error}</ErrorDeCampo>}
  </label>
);

export interface PropiedadesDeEntrada extends ComponentProps<'input'> {
  icono?: Icono;
  /** Una palabra a la derecha: "kg", "%". */
  sufijo?: ReactNode;
  /** Si aquí se pasa un código por el lector, se queda con las cifras y no con su Enter. */
  recibeCodigo?: boolean;
}

/** Cuántos centavos también es dinero: ahí no hay fracciones. */
const SE_ESCRIBE: Readonly<Record<string, QueSeEscribe>> = { '%': 'porcentaje', '¢': 'pesos' };

/** Un campo con icono o sufijo; sin ellos basta `<input className="input">`. Al entrar a una cifra se marca. */
export function Entrada({ icono: Dibujo, sufijo, recibeCodigo, ...resto }: PropiedadesDeEntrada) {
  const alEntrar = useMarcarAlEntrar(resto);
  return (
    <span className="entrada">
      {Dibujo && <Dibujo />}
      <input
        data-recibe-codigo={recibeCodigo ? '' : undefined}
        data-se-escribe={SE_ESCRIBE[String(sufijo)]}
        {...resto}
        {...(resto.type === 'number' && alEntrar)}
      />
      {sufijo && <span>{sufijo}</span>}
    </span>
  );
}
