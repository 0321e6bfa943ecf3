/*
 * Draws the current notices inside a polite live region and animates each one in and out. The list
 * gives its container ref to useListaViva and hands the result to each Toast, which passes it to
 * useEntradaYSalida and puts the returned ref on its own div. The id stays behind as the React
 * key.
 */
import { memo, useRef } from 'react';
import { IconAlert, IconCheck, IconInfo } from '../iconos/iconos.ts';
import { type ListaViva, useEntradaYSalida, useListaViva } from '../movimiento/useEntradaYSalida.ts';
import './avisos.css';

export interface ToastVisible {
  id: string | number;
  texto: string;
  tipo: 'ok' | 'bad' | 'nota';
}

const ICONOS = { ok: IconCheck, bad: IconAlert, nota: IconInfo };

const AL_LADO = { opacity: 0, transform: 'translateX(24px)' };
const PASOS = { entra: AL_LADO, sale: AL_LADO, duracion: 220 };

export function ListaDeToasts({ toasts }: { toasts: readonly ToastVisible[] }) {
  const lista = useRef<HTMLDivElement>(null);
  const viva = useListaViva(lista);
  return (
    <div className="toasts" role="status" aria-live="polite" ref={lista}>
      {toasts.map(({ id, ...toast }) => (
        <Toast key={id} viva={viva} {...toast} />
      ))}
    </div>
  );
}

/**
 * With memo, a new notice does not redraw the others while their texto, tipo and viva stay the
 * same.
 */
const Toast = memo(({ texto, tipo, viva }: Omit<ToastVisible, 'id'> & { viva: ListaViva }) => {
  const toast = useEntradaYSalida<HTMLDivElement>(viva, PASOS);
  const Dibujo = ICONOS[tipo];
  return (
    <div ref={toast} className={`toast toast-${tipo}`}>
      <span className="sello">
        <Dibujo size={18} />
      </span>
      <span>{texto}</span>
    </div>
  );
});
