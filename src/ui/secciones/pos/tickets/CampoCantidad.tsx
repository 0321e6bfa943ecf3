import { type KeyboardEvent, useRef, useState } from 'react';
import { leerNumero } from '../../../../base/dinero.ts';
import type { Cantidad } from '../../../../base/tipos/comunes.ts';

interface Propiedades {
  cantidad: Cantidad;
  /** Cómo se lee: "3 pz", "2 Medio kilo". */
  texto: string;
  fija: boolean;
  /** Lleva el nombre de una forma de venta. */
  conForma?: boolean;
  /** El id del nombre del producto. */
  describe: string;
  onCambiar: (cantidad: Cantidad) => void;
}

/** La cantidad de un renglón: se lee, y al tocarla se escribe otra. */
export function CampoCantidad({ cantidad, texto, fija, conForma, describe, onCambiar }: Propiedades) {
  const [escribiendo, setEscribiendo] = useState(false);
  const cancelado = useRef(false);

  if (!escribiendo || fija) {
    return (
      <button
        type="button"
        className="qty-n"
        data-forma={conForma ? '' : undefined}
        data-larga={!conForma && texto.length > 7 ? '' : undefined}
        title="Escribir la cantidad"
        aria-describedby={describe}
        disabled={fija}
        onClick={() => setEscribiendo(true)}
      >
        {texto}
      </button>
    );
  }

  const alTeclear = (evento: KeyboardEvent<HTMLInputElement>) => {
    if (evento.key !== 'Enter' && evento.key !== 'Escape') return;
    evento.preventDefault();
    evento.stopPropagation();
    cancelado.current = evento.key === 'Escape';
    evento.currentTarget.blur();
  };
  const alSalir = (escrito: string) => {
    const nueva = leerNumero(escrito);
    if (!cancelado.current && nueva !== null && nueva > 0 && nueva !== cantidad) onCambiar(nueva);
    cancelado.current = false;
    setEscribiendo(false);
  };
  return (
    <input
      // biome-ignore lint/a11y/noAutofocus: la persona acaba de tocar la cantidad para escribirla
      autoFocus
      // De número se tragaría el signo: «−2» acabaría en 2.
      type="text"
      inputMode="decimal"
      data-se-escribe="cantidad"
      autoComplete="off"
      className="qty-n"
      aria-label="Cantidad"
      aria-describedby={describe}
      defaultValue={cantidad}
      onFocus={(e) => e.target.select()}
      onKeyDown={alTeclear}
      onBlur={(e) => alSalir(e.target.value)}
    />
  );
}
