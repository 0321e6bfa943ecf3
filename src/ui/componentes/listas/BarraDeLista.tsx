import { type ReactNode, type RefObject, useLayoutEffect, useRef } from 'react';
import { useEscribirParaBuscar } from '../comunes/useEscribirParaBuscar.ts';
import { Entrada } from '../controles/Campo.tsx';
import { Segmentos } from '../controles/Segmentos.tsx';
import { Selector } from '../controles/Selector.tsx';
import { SelectorDeOrden } from '../controles/SelectorDeOrden.tsx';
import { IconLupa, type Icono } from '../iconos/iconos.ts';
import type { Lista } from './useLista.ts';
import './BarraDeLista.css';

/** Más filtros que estos no caben a la vista. */
const FILTROS_A_LA_VISTA = 4;

export interface PropiedadesDeBuscador<Fila> {
  lista: Lista<Fila>;
  /** "Buscar producto por nombre o código": el nombre del campo para quien no lo ve. */
  buscar: string;
  placeholder?: string;
  icono?: Icono;
  /** Lo que se dice a la derecha de lo escrito: qué hará Enter. */
  sufijo?: ReactNode;
  /** Enter con algo escrito. */
  alDarEnter?: () => void;
  /** Una letra suelta empieza la búsqueda, y Enter y Escape valen sin el cursor en ella: la lista es lo principal de la pantalla y no hay nada encima. */
  alEscribir?: boolean;
  /** Para quien escriba en él lo que se lea. */
  campo?: RefObject<HTMLInputElement | null>;
}

export interface PropiedadesDeBarra<Fila> extends Omit<PropiedadesDeBuscador<Fila>, 'buscar'> {
  /** Sin él no hay buscador. */
  buscar?: string;
  /** "312 de 312" a la derecha del orden. */
  cuenta?: boolean;
  /** Los botones, a la derecha del buscador. */
  children?: ReactNode;
}

/** Lo que va arriba de una lista: el buscador, los filtros, los botones y el orden. */
export const BarraDeLista = <Fila,>({ cuenta, children, buscar, ...resto }: PropiedadesDeBarra<Fila>) => (
  <div className="barra-lista">
    {(buscar || resto.lista.filtros.length > 0 || children) && (
      <div className="barra-lista-fila">
        {buscar && <BuscadorDeLista {...resto} buscar={buscar} />}
        <Filtros lista={resto.lista} />
        {children}
      </div>
    )}
    <OrdenDeLista lista={resto.lista} cuenta={cuenta} />
  </div>
);

/** El buscador solo, para la pantalla que lo pone en otro renglón. */
export function BuscadorDeLista<Fila>(propiedades: PropiedadesDeBuscador<Fila>) {
  const { lista, buscar, placeholder, icono = IconLupa, sufijo, alDarEnter, alEscribir } = propiedades;
  const propio = useRef<HTMLInputElement>(null);
  const campo = propiedades.campo ?? propio;
  // Se abrió una ventana, casi siempre con lo que se encontró: lo que se teclee al volver es otra búsqueda. Al cerrarse,
  // otra vez: pudo buscarse lo que se agregó en ella.
  useLayoutEffect(() => {
    if (alEscribir !== undefined) campo.current?.setSelectionRange(0, campo.current.value.length);
  }, [alEscribir, campo]);

  const alTeclear = (evento: Pick<KeyboardEvent, 'key' | 'repeat' | 'preventDefault'>) => {
    if (!lista.buscando) return;
    if (evento.key === 'Escape') lista.buscar('');
    else if (evento.key === 'Enter' && alDarEnter) alDarEnter();
    else return;
    evento.preventDefault();
  };
  useEscribirParaBuscar(campo, alEscribir === true, alTeclear);
  return (
    <Entrada
      ref={campo}
      icono={icono}
      sufijo={sufijo}
      className="buscador-input"
      aria-label={buscar}
      placeholder={placeholder}
      autoComplete="off"
      spellCheck={false}
      value={lista.texto}
      onChange={({ target }) => lista.buscar(target.value)}
      onKeyDown={alTeclear}
    />
  );
}

/** En qué orden va la lista y cuántos se ven; entre los dos, lo que haga falta decir. */
export function OrdenDeLista<Fila>(
  propiedades: Pick<PropiedadesDeBarra<Fila>, 'lista' | 'cuenta' | 'children'>,
) {
  const { lista, cuenta, children } = propiedades;
  if (lista.ordenes.length === 0 && !cuenta) return null;
  const { id = '', desc = false } = lista.orden ?? {};
  return (
    <div className="barra-lista-fila">
      {lista.ordenes.length > 0 && (
        <SelectorDeOrden
          criterios={lista.ordenes}
          criterio={id}
          setCriterio={(otro) => lista.ordenar({ id: otro, desc })}
          desc={desc}
          setDesc={(alReves) => lista.ordenar({ id, desc: alReves })}
        />
      )}
      {children}
      {cuenta && (
        <span className="barra-lista-cuenta" role="status">
          {lista.filas.length.toLocaleString('es-MX')} de {lista.total.toLocaleString('es-MX')}
        </span>
      )}
    </div>
  );
}

function Filtros<Fila>({ lista: { filtros, filtro, filtrar } }: { lista: Lista<Fila> }) {
  if (filtros.length === 0) return null;
  if (filtros.length > FILTROS_A_LA_VISTA)
    return (
      <Selector
        ancho={220}
        etiqueta="Qué se ve"
        value={filtro}
        onChange={filtrar}
        opciones={filtros.map(({ id, label }) => ({ value: id, label }))}
      />
    );
  return <Segmentos nombre="Qué se ve" opciones={filtros} elegida={filtro ?? ''} alElegir={filtrar} />;
}
