import { AnimatePresence } from 'motion/react';
import { type FocusEvent, useEffect, useState } from 'react';
import { contarCon, iniciales } from '../../base/texto.ts';
import { IconCart, IconLock, type Icono } from '../componentes/iconos/iconos.ts';
import { RESORTE_FIRME } from '../componentes/movimiento/presets.datos.ts';
import { usePastilla } from '../componentes/movimiento/usePastilla.ts';
import { MenuConNombres } from './MenuConNombres.tsx';
import { useMenuAlPasar } from './useMenuAlPasar.ts';
import './Riel.css';

export interface EntradaDelMenu {
  id: string;
  nombre: string;
  icon: Icono;
  pendientes?: number;
  /** Hay algo nuevo que leer ahí, no que atender. */
  informa?: boolean;
  /** La combinación que lleva ahí, como se lee: "Ctrl + 1". */
  tecla?: string;
}

export interface PropiedadesDelRiel {
  actual: string;
  alElegir: (id: string) => void;
  /** Hay un cobro a medias: solo queda encendida la sección actual. */
  bloqueado?: boolean;
  modulos: readonly EntradaDelMenu[];
  pie: readonly EntradaDelMenu[];
  negocio: string;
  usuario: string;
  /** "Caja abierta desde 08:05" o "Caja cerrada". */
  caja: string;
  /** Solo en una tienda con contraseñas. */
  alCerrarSesion?: () => void;
  /** Un tutorial o el guía piden el menú abierto. */
  abierto?: boolean;
  /** Avisa cada vez que el menú con nombres se abre o se cierra. */
  alExtender?: (extendido: boolean) => void;
}

export function Riel(propiedades: PropiedadesDelRiel) {
  const {
    actual,
    alElegir,
    bloqueado = false,
    modulos,
    pie,
    usuario,
    alCerrarSesion,
    abierto,
    alExtender,
  } = propiedades;
  const { encima, cerrar: cerrarMenu, puntero } = useMenuAlPasar();
  const [conFoco, setConFoco] = useState<string | null>(null);
  const pastilla = usePastilla<HTMLSpanElement>(actual, RESORTE_FIRME);
  const extendido = abierto || encima || conFoco !== null;
  useEffect(() => alExtender?.(extendido), [extendido, alExtender]);

  const elegir = (id: string) => {
    cerrarMenu();
    setConFoco(null);
    alElegir(id);
  };
  const cerrarSesion =
    alCerrarSesion &&
    (() => {
      // Quien entre después no debe encontrar el foco, ni el menú abierto, donde lo dejó esta persona.
      (document.activeElement as HTMLElement | null)?.blur();
      cerrarMenu();
      setConFoco(null);
      alCerrarSesion();
    });
  // El menú tapa al riel: mientras se recorre con Tab, él marca dónde va el foco.
  const seguirFoco = ({ target }: FocusEvent<HTMLElement>) =>
    setConFoco(target.matches(':focus-visible') ? (target.dataset.modulo ?? '') : null);

  const ayudaDe = ({ id, nombre, tecla }: EntradaDelMenu): string => {
    if (bloqueado && id !== actual) return 'Hay un cobro a medias: termínalo antes de moverte';
    return tecla ? `${nombre} · tecla ${tecla}` : nombre;
  };
  const boton = (entrada: EntradaDelMenu) => {
    const esActual = entrada.id === actual;
    const pendientes = entrada.pendientes ?? 0;
    return (
      <button
        key={entrada.id}
        type="button"
        className="rail-boton"
        data-modulo={entrada.id}
        aria-label={
          pendientes > 0 ? `${entrada.nombre}, ${contarCon(pendientes, 'pendiente')}` : entrada.nombre
        }
        aria-current={esActual ? 'page' : undefined}
        title={ayudaDe(entrada)}
        disabled={bloqueado && !esActual}
        onClick={() => elegir(entrada.id)}
      >
        {esActual && <span className="rail-pastilla" ref={pastilla} />}
        <entrada.icon size={23} />
        {pendientes > 0 && <span className="rail-punto" />}
        {entrada.informa && <span className="rail-punto rail-punto-informa" />}
      </button>
    );
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: solo nota por dónde andan el puntero y el foco
    <div
      className="rail-zona"
      {...puntero}
      onFocus={seguirFoco}
      onBlur={({ currentTarget, relatedTarget }) =>
        currentTarget.contains(relatedTarget as Node | null) || setConFoco(null)
      }
    >
      <nav className="rail" aria-label="Menú principal">
        <span className="rail-marca">
          <IconCart />
        </span>
        <div className="rail-modulos">{modulos.map(boton)}</div>
        <div className="rail-foot">
          {pie.map(boton)}
          {cerrarSesion ? (
            <button
              type="button"
              className="rail-persona"
              title={`${usuario} · cerrar sesión`}
              aria-label={`Cerrar la sesión de ${usuario}`}
              onClick={cerrarSesion}
            >
              {iniciales(usuario)}
              <IconLock size={12} />
            </button>
          ) : (
            <span className="rail-persona" title={usuario}>
              {iniciales(usuario)}
            </span>
          )}
        </div>
      </nav>
      <AnimatePresence>
        {extendido && (
          <MenuConNombres
            {...propiedades}
            ayudaDe={ayudaDe}
            alElegir={elegir}
            alCerrarSesion={cerrarSesion}
            conFoco={conFoco}
          />
        )}
      </AnimatePresence>
    </div>
  );
}
