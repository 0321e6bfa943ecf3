import type { ComponentProps, MouseEvent, ReactNode } from 'react';
import type { Icono } from '../iconos/iconos.ts';
import './Boton.css';

/**
 * principal: lo que sigue por hacer, uno por vista · sereno: las demás acciones · discreto: cabeceras y
 * "Cancelar" · peligro: solo en la confirmación · renglon y renglon-discreto: en tablas y tarjetas · mini:
 * quitar, cerrar.
 */
export type TipoDeBoton =
  'principal' | 'sereno' | 'discreto' | 'peligro' | 'renglon' | 'renglon-discreto' | 'mini';

const CLASES: Record<TipoDeBoton, string> = {
  principal: 'btn-primary',
  sereno: 'btn-sereno',
  discreto: 'btn-discreto',
  peligro: 'btn-peligro',
  renglon: 'res-boton',
  'renglon-discreto': 'res-boton es-discreto',
  mini: 'btn-mini',
};

const CHICOS: readonly TipoDeBoton[] = ['renglon', 'renglon-discreto', 'mini'];

export interface PropiedadesDeBoton extends ComponentProps<'button'> {
  tipo?: TipoDeBoton;
  icono?: Icono;
  /** Un botón sin texto necesita nombre; también es su ayuda al pasar. */
  nombre?: string;
  /** La tecla que hace lo mismo. */
  tecla?: string;
  /** Más grande que los demás: "entrada" en lo que tapa la tienda; "cobrar", lo que mueve dinero en el mostrador. */
  tamano?: 'entrada' | 'cobrar';
  ocupado?: boolean;
  /** "Guardando…": el botón conserva el ancho al cambiar de texto. */
  textoOcupado?: string;
}

export function Boton({
  tipo = 'sereno',
  icono: Dibujo,
  nombre,
  tecla,
  tamano,
  ocupado = false,
  textoOcupado,
  className = '',
  children,
  onClick,
  ...resto
}: PropiedadesDeBoton) {
  const clases = [CLASES[tipo], !children && 'btn-solo-icono', className].filter(Boolean).join(' ');
  // Ocupado no se apaga: perdería el foco. Solo deja de obedecer, para no guardar dos veces.
  const alTocar = (evento: MouseEvent<HTMLButtonElement>) =>
    ocupado ? evento.preventDefault() : onClick?.(evento);

  return (
    <button
      type="button"
      title={nombre}
      aria-label={nombre}
      aria-busy={ocupado || undefined}
      data-tamano={tamano}
      aria-disabled={ocupado || undefined}
      className={clases}
      onClick={alTocar}
      {...resto}
    >
      {Dibujo && <Dibujo size={CHICOS.includes(tipo) ? 17 : 20} />}
      {textoOcupado ? (
        <DosTextos normal={children} ocupado={textoOcupado} viendoOcupado={ocupado} />
      ) : (
        children
      )}
      {tecla && <Tecla>{tecla}</Tecla>}
    </button>
  );
}

interface PropiedadesDeDosTextos {
  normal: ReactNode;
  ocupado: string;
  viendoOcupado: boolean;
}

const DosTextos = ({ normal, ocupado, viendoOcupado }: PropiedadesDeDosTextos) => (
  <span className="btn-textos">
    <span data-oculto={viendoOcupado || undefined}>{normal}</span>
    <span data-oculto={!viendoOcupado || undefined}>{ocupado}</span>
  </span>
);

/** Una tecla del teclado, como se ve en él. No es parte del nombre del botón. */
export const Tecla = ({ children }: { children: ReactNode }) => (
  <span className="tecla" aria-hidden="true">
    {children}
  </span>
);
