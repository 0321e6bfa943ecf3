import type { ReactNode } from 'react';
import { numeroO } from '../../../reglas/configuracion/borrador.ts';
import { Entrada } from '../../piezas/controles/Campo.tsx';

interface PropiedadesDeCampoCifra {
  /** El título de su ajuste. */
  etiqueta: string;
  value: string | number;
  /** Lo tecleado tal cual: al guardar se acomoda. */
  onChange: (texto: string) => void;
  /** Lo que se salga de aquí se ajusta al dejar el campo: se ve lo que se va a guardar. */
  min?: number;
  max?: number;
  sufijo?: string;
  /** Antes de la cifra: el punto del semáforo. */
  marca?: ReactNode;
}

/** Un número de la configuración, con su unidad. */
export function CampoCifra({ etiqueta, value, onChange, marca, ...resto }: PropiedadesDeCampoCifra) {
  const { min = Number.NEGATIVE_INFINITY, max = Number.POSITIVE_INFINITY } = resto;
  const ajustar = () => {
    const cifra = numeroO(value, min);
    if (cifra < min || cifra > max) onChange(String(Math.min(Math.max(cifra, min), max)));
  };
  return (
    <span className="cfg-cifra">
      {marca}
      <Entrada
        type="number"
        inputMode="decimal"
        aria-label={etiqueta}
        // Como texto: React da por iguales "050" y 50, y no lo volvería a escribir.
        value={String(value)}
        onChange={({ target }) => onChange(target.value)}
        onBlur={ajustar}
        {...resto}
      />
    </span>
  );
}
