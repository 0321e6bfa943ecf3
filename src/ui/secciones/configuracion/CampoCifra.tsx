import type { ReactNode } from 'react';
import { Entrada } from '../../piezas/controles/Campo.tsx';

interface PropiedadesDeCampoCifra {
  /** El título de su ajuste. */
  etiqueta: string;
  value: string | number;
  /** Lo tecleado tal cual: al guardar se acomoda. */
  onChange: (texto: string) => void;
  min?: number;
  max?: number;
  sufijo?: string;
  /** Antes de la cifra: el punto del semáforo. */
  marca?: ReactNode;
}

/** Un número de la configuración, con su unidad. */
export const CampoCifra = ({ etiqueta, value, onChange, marca, ...resto }: PropiedadesDeCampoCifra) => (
  <span className="cfg-cifra">
    {marca}
    <Entrada
      type="number"
      inputMode="decimal"
      aria-label={etiqueta}
      // Como texto: React da por iguales "050" y 50, y no lo volvería a escribir.
      value={String(value)}
      onChange={({ target }) => onChange(target.value)}
      {...resto}
    />
  </span>
);
