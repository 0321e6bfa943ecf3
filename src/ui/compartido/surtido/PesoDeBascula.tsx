import { useEffect, useReducer, useRef } from 'react';
import { formatearCantidad } from '../../../base/formatos.ts';
import {
  escucharBascula,
  mensajeDeAparato,
  type PesoEnVivo,
  useAparatosListos,
} from '../../../state/aparatos/index.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconScale } from '../../componentes/iconos/iconos.ts';
import './PesoDeBascula.css';

interface PropiedadesDePeso {
  activo?: boolean;
  onTomar: (kilos: number) => void;
  /** El peso firme se toma sin tocar nada. */
  solo?: boolean;
  /** Si la báscula se pasó de su límite o marca menos de cero: lo que se tomó de ella ya no es de fiar. */
  alFallar?: (falla: boolean) => void;
}

const AVISOS = {
  negativo: 'PesoNegativo',
  sobrecarga: 'Sobrecarga',
  ilegible: 'BasculaIlegible',
} as const;

/** Lo que hay en el plato de la báscula de esta computadora; donde no hay, no se ve nada. */
export function PesoDeBascula({ activo = true, ...resto }: PropiedadesDePeso) {
  const { bascula } = useAparatosListos();
  return activo && bascula ? <Lectura {...resto} /> : null;
}

interface EnElPlato {
  lectura: PesoEnVivo | null;
  falla: boolean;
}

/** Entre un aviso y otro algunas mandan cifras que no se asientan: la falla termina con un peso firme. */
const siguiente = (antes: EnElPlato, lectura: PesoEnVivo): EnElPlato => ({
  lectura,
  falla: lectura.aviso === 'sobrecarga' || lectura.aviso === 'negativo' || (antes.falla && !lectura.estable),
});

function Lectura({ onTomar, solo = false, alFallar }: PropiedadesDePeso) {
  const [{ lectura, falla }, recibir] = useReducer(siguiente, { lectura: null, falla: false });
  useEffect(() => escucharBascula(recibir), []);

  const firme = lectura?.estable && lectura.kg !== null && lectura.kg > 0 ? lectura.kg : null;
  const tomar = useRef(onTomar);
  tomar.current = onTomar;
  useEffect(() => {
    if (firme !== null && solo) tomar.current(firme);
  }, [firme, solo]);
  useEffect(() => {
    alFallar?.(falla);
    return () => alFallar?.(false);
  }, [falla, alFallar]);

  return (
    <p className="peso-bascula" role="status" data-bascula="">
      <IconScale />
      <span>{queDice(lectura)}</span>
      {!solo && firme !== null && (
        <Boton tipo="renglon" onClick={() => onTomar(firme)}>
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
  if (aviso && aviso !== 'movimiento') return mensajeDeAparato({ codigo: AVISOS[aviso] });
  if (kg === null) return aviso ? 'moviéndose…' : 'Leyendo la báscula…';
  return `${formatearCantidad(kg, 'kg')} ${estable ? 'en la báscula' : 'moviéndose…'}`;
}
