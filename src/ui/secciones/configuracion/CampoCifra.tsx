import type { ReactNode } from 'react';
import { numeroO } from '../../../reglas/configuracion/borrador.ts';
import { Entrada } from '../../componentes/controles/Campo.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';

interface PropiedadesDeCampo {
  /** El título de su ajuste. */
  etiqueta: string;
  value: string | number;
  /** Lo tecleado tal cual: al guardar se acomoda. */
  onChange: (texto: string) => void;
  /** Lo que se salga de aquí se ajusta al dejar el campo: se ve lo que se va a guardar. */
  min?: number;
  max?: number;
}

interface PropiedadesDeCampoCifra extends PropiedadesDeCampo {
  sufijo?: string;
  /** Antes de la cifra: el punto del semáforo. */
  marca?: ReactNode;
}

function ajustar({ value, onChange, min = -Infinity, max = Infinity }: Omit<PropiedadesDeCampo, 'etiqueta'>) {
  const cifra = numeroO(value, min);
  if (cifra < min || cifra > max) onChange(String(Math.min(Math.max(cifra, min), max)));
}

/** Un número de la configuración, con su unidad. */
export function CampoCifra({ etiqueta, value, onChange, marca, ...resto }: PropiedadesDeCampoCifra) {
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
        onBlur={() => ajustar({ value, onChange, ...resto })}
        {...resto}
      />
    </span>
  );
}

/** Un monto de la configuración. */
export const CampoMonto = ({ etiqueta, value, onChange, ...rango }: PropiedadesDeCampo) => (
  <CampoDinero
    aria-label={etiqueta}
    value={value}
    onChange={({ target }) => onChange(target.value)}
    onBlur={() => ajustar({ value, onChange, ...rango })}
    {...rango}
  />
);
