/*
 * Listens to the scale and turns its readings into a quantity for the sale. Each reading lands in
 * lectura, and a stable one above zero becomes firme, which an effect sends to alPesar as text.
 * With aMano set nothing is sent by itself: the same weight waits behind a button.
 */
import { useEffect, useRef, useState } from 'react';
import { escribirCantidad, formatearCantidad } from '../../../../base/formatos.ts';
import { escucharBascula, mensajeDeAparato, type PesoEnVivo } from '../../../../state/aparatos/index.ts';
import { Boton } from '../../../piezas/controles/Boton.tsx';
import { IconScale } from '../../../piezas/iconos/iconos.ts';

interface Propiedades {
  aMano: boolean;
  alPesar: (kilos: string) => void;
}

const AVISOS = {
  negativo: 'PesoNegativo',
  sobrecarga: 'Sobrecarga',
  ilegible: 'BasculaIlegible',
} as const;

/** El peso del plato cae solo en los kilos, hasta que alguien escriba otro. */
export function Bascula({ aMano, alPesar }: Propiedades) {
  const [lectura, setLectura] = useState<PesoEnVivo | null>(null);
  useEffect(() => escucharBascula(setLectura), []);

  // A moving, empty, zero or negative plate gives null. Passing through null lets the same weight
  // fire the effect again when it is put back.
  const firme = lectura?.estable && lectura.kg !== null && lectura.kg > 0 ? lectura.kg : null;
  // The ref holds the latest callback, so a new alPesar on a render does not resend the weight.
  const pesar = useRef(alPesar);
  pesar.current = alPesar;
  useEffect(() => {
    if (firme !== null && !aMano) pesar.current(escribirCantidad(firme));
  }, [firme, aMano]);

  return (
    <p className="vender-bascula" role="status">
      <IconScale />
      <span>{queDice(lectura)}</span>
      {aMano && firme !== null && (
        <Boton tipo="renglon" onClick={() => alPesar(escribirCantidad(firme))}>
          Usar este peso
        </Boton>
      )}
    </p>
  );
}

function queDice(lectura: PesoEnVivo | null): string {
  if (!lectura) return 'Leyendo la báscula…';
  const { error, aviso, kg, estable } = lectura;
  if (error) return mensajeDeAparato({ codigo: error });
  // AVISOS has no entry for movimiento, so it must be set apart before the lookup.
  if (aviso && aviso !== 'movimiento') return mensajeDeAparato({ codigo: AVISOS[aviso] });
  if (kg === null) return aviso ? 'moviéndose…' : 'Leyendo la báscula…';
  return `${formatearCantidad(kg, 'kg')} ${estable ? 'en la báscula' : 'moviéndose…'}`;
}
