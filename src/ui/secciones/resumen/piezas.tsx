/*
 * Holds the building blocks of the summary screen: figure cards, general cards, labelled groups
 * and rows. What they share is navigation: a tap calls pedirNavegacion with the destination given
 * by the caller. A clickable card takes its role, label and key handling from abrirSeccionAlTocar,
 * while a row delegates drawing and tapping to RenglonDeCifra.
 */
import type { KeyboardEvent, ReactNode } from 'react';
import { OCULTO } from '../../../base/formatos.ts';
import type { SolicitudDeNavegacion } from '../../../reglas/configuracion/solicitudes.ts';
import { pedirNavegacion } from '../../../state/navegacion/navegacion.ts';
import {
  claseDeCifra,
  type PropiedadesDeRenglonDeCifra,
  RenglonDeCifra,
} from '../../compartido/reportes/RenglonDeCifra.tsx';
import { AzulejoIcono } from '../../componentes/datos/Datos.tsx';
import { Rotulo, type TonoDeCifra } from '../../componentes/dinero/Cifra.tsx';
import { IconChevronDerecha, type Icono } from '../../componentes/iconos/iconos.ts';

/**
 * Only looks like a button. It is hidden from screen readers because the card around it already
 * announces its action.
 */
const Ver = ({ children }: { children: ReactNode }) => (
  <span className="res-boton res-ver" aria-hidden="true">
    <span>{children}</span>
    <IconChevronDerecha size={16} />
  </span>
);

/** Toda la tarjeta es la puerta a su sección. */
const abrirSeccionAlTocar = (destino: SolicitudDeNavegacion, titulo: string) => ({
  role: 'button',
  tabIndex: 0,
  'aria-label': `${titulo}: abrir su sección`,
  onClick: () => pedirNavegacion(destino),
  // An article has no keyboard behaviour of its own, so Enter and space are handled here.
  // preventDefault stops space from scrolling the page.
  onKeyDown: (evento: KeyboardEvent) => {
    if (evento.key !== 'Enter' && evento.key !== ' ') return;
    evento.preventDefault();
    pedirNavegacion(destino);
  },
});

interface PropiedadesDeDato {
  icono: Icono;
  titulo: string;
  /**
   * Already formatted text; claseDeCifra picks a class from it.
   */
  valor: string;
  tono?: TonoDeCifra;
  /**
   * Covers the amount and also drops its tone and class, since a green icon would reveal a profit
   * that the text hides.
   */
  tapado?: boolean;
  destino: SolicitudDeNavegacion;
  children: ReactNode;
}

export const DatoPulsable = ({
  icono: Dibujo,
  titulo,
  valor,
  tono,
  tapado,
  destino,
  children,
}: PropiedadesDeDato) => (
  <article className="res-panel res-pulsable res-dato" {...abrirSeccionAlTocar(destino, titulo)}>
    <header className="res-dato-cabeza">
      <AzulejoIcono tono={tapado ? undefined : tono}>
        <Dibujo />
      </AzulejoIcono>
      <h4>{titulo}</h4>
      <Ver>Ver</Ver>
    </header>
    <Rotulo
      tamano="tarjeta"
      tono={tapado ? undefined : tono}
      className={`res-cifra ${tapado ? '' : claseDeCifra(valor)}`.trim()}
    >
      {tapado ? OCULTO : valor}
    </Rotulo>
    {children}
  </article>
);

interface PropiedadesDeTarjeta {
  titulo: string;
  /**
   * Without it the card is neither focusable nor clickable and shows no button. EstadoDelNegocio
   * relies on this because its rows have their own destinations.
   */
  destino?: SolicitudDeNavegacion;
  boton?: string;
  className?: string;
  children: ReactNode;
}

export const TarjetaResumen = ({
  titulo,
  destino,
  boton = 'Ver reportes',
  className = '',
  children,
}: PropiedadesDeTarjeta) => (
  <article
    className={`res-panel res-tarjeta ${destino ? 'res-pulsable' : ''} ${className}`.trim()}
    {...(destino && abrirSeccionAlTocar(destino, titulo))}
  >
    <header className="res-dato-cabeza">
      <h4>{titulo}</h4>
      {destino && <Ver>{boton}</Ver>}
    </header>
    {children}
  </article>
);

export const GrupoDelResumen = ({
  id,
  titulo,
  children,
}: {
  /**
   * Links the group to its heading for screen readers, so it must be unique on the page.
   */
  id: string;
  titulo: string;
  children: ReactNode;
}) => (
  // biome-ignore lint/a11y/useSemanticElements: no es un formulario
  <div className="res-grupo" role="group" aria-labelledby={id}>
    <h5 id={id}>{titulo}</h5>
    {children}
  </div>
);

/**
 * Removes the two props that FilaDeResumen supplies itself, so a caller cannot pass them by
 * mistake.
 */
interface PropiedadesDeFila extends Omit<PropiedadesDeRenglonDeCifra, 'alTocar' | 'children'> {
  destino: SolicitudDeNavegacion;
  boton: string;
}

/**
 * alTocar comes after the spread, so the row's tap leads to destino.
 */
export const FilaDeResumen = ({ destino, boton, ...renglon }: PropiedadesDeFila) => (
  <RenglonDeCifra {...renglon} alTocar={() => pedirNavegacion(destino)}>
    <Ver>{boton}</Ver>
  </RenglonDeCifra>
);
