/*
 * Lists the assistant's tools by group and lets one be picked with the mouse, the arrows or by
 * typing its name. What can be used depends on whether the till is open and whether a question is
 * in progress. That same condition feeds both the disabled buttons and the titles for the search
 * by name. Choosing only calls alElegir; running the tool and closing the menu are left to the
 * parent.
 */
import * as m from 'motion/react-m';
import { useEffect, useRef } from 'react';
import { useValorVivo } from '../../state/valorVivo.ts';
import { usePorNombre } from '../../ui/compartido/guiado/campos/usePorNombre.ts';
import { EnPantalla } from '../../ui/componentes/capas/EnPantalla.ts';
import { Boton } from '../../ui/componentes/controles/Boton.tsx';
import { Ficha } from '../../ui/componentes/controles/Ficha.tsx';
import { IconX } from '../../ui/componentes/iconos/iconos.ts';
import { CURVA_PRINCIPAL } from '../../ui/componentes/movimiento/presets.datos.ts';
import type { Conversacion } from '../charla/conversacion.ts';
import { GRUPOS_HERRAMIENTAS, type HerramientaMenu } from '../despachador/menu.datos.ts';
import { moverseEntre } from './moverseEntre.ts';
import { AL_TOCAR_EL_PANEL } from './volverAPreguntar.ts';
import './MarcoDelPanel.css';
import './MenuHerramientas.css';

/**
 * Returns null when the tool can be used, otherwise the reason to show. With the till closed, a
 * tool marked abierta gives "Caja cerrada"; with it open, one marked cerrada gives "Ya está
 * abierta". A tool with neither mark is available in both cases.
 */
export function motivoNoDisponible({ caja }: HerramientaMenu, cajaAbierta: boolean): string | null {
  if (caja === 'abierta' && !cajaAbierta) return 'Caja cerrada';
  return caja === 'cerrada' && cajaAbierta ? 'Ya está abierta' : null;
}

interface PropiedadesDeMenu {
  charla: Conversacion;
  cajaAbierta: boolean;
  alElegir: (herramienta: HerramientaMenu) => void;
  alCerrar: () => void;
}

/**
 * Shared by the first focus, the search by name and the arrows, so all three skip the disabled
 * buttons.
 */
const QUE_SE_PUEDEN = 'button:enabled';

/**
 * The menu comes in from here and leaves to here; only the timing differs.
 */
const FUERA = { opacity: 0.4, transform: 'translateX(-100%)' };

/** Todo lo que se le puede pedir al asistente, sin escribirlo. Se elige con las flechas o tecleando su nombre. */
export function MenuHerramientas({ charla, cajaAbierta, alElegir, alCerrar }: PropiedadesDeMenu) {
  const { ocupado } = useValorVivo(charla.estado);
  const grupos = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // Once, on opening: the first usable button takes the focus. While a question is in progress
    // there is none, and the container is tried instead.
    (grupos.current?.querySelector<HTMLElement>(QUE_SE_PUEDEN) ?? grupos.current)?.focus();
  }, []);
  // Must leave out exactly the tools whose buttons are disabled, and keep the order in which they
  // are drawn. Otherwise the titles and the enabled buttons found by the selector would no longer
  // match one to one.
  const disponibles = GRUPOS_HERRAMIENTAS.flatMap(({ herramientas }) => herramientas).filter(
    (una) => !ocupado && motivoNoDisponible(una, cajaAbierta) === null,
  );
  const { lista, duda } = usePorNombre({
    titulos: disponibles.map(({ nombre }) => nombre),
    opciones: QUE_SE_PUEDEN,
  });
  return (
    <m.nav
      className="herramientas"
      aria-label="Herramientas del asistente"
      {...AL_TOCAR_EL_PANEL}
      initial={FUERA}
      animate={{
        opacity: 1,
        transform: 'translateX(0%)',
        transition: { duration: 0.3, ease: CURVA_PRINCIPAL },
        transitionEnd: { transform: 'none' },
      }}
      exit={{ ...FUERA, transition: { duration: 0.18 } }}
    >
      <EnPantalla cosa="herramientas" />
      <header>
        <h3>Herramientas</h3>
        <small role="status">{duda}</small>
        <Boton tipo="mini" icono={IconX} nombre="Cerrar las herramientas" onClick={alCerrar} />
      </header>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: las teclas son de toda la lista */}
      <div
        className="herramientas-grupos"
        ref={grupos}
        {...lista}
        onKeyDown={(evento) => {
          // This handler comes after the spread and replaces the one in lista, so it has to be
          // called by hand. It goes first: if it takes the key and prevents the default, the
          // arrows do not act on it as well.
          lista.onKeyDown(evento);
          if (!evento.defaultPrevented) moverseEntre(QUE_SE_PUEDEN, evento);
        }}
      >
        {GRUPOS_HERRAMIENTAS.map(({ id, nombre, herramientas }) => (
          <section key={id} aria-labelledby={`herramientas-${id}`}>
            <h4 id={`herramientas-${id}`}>{nombre}</h4>
            {herramientas.map((herramienta) => {
              // Being busy also disables the button but gives no reason, so the badge appears only
              // for the state of the till.
              const motivo = motivoNoDisponible(herramienta, cajaAbierta);
              const { nombre: suNombre, icono: Dibujo } = herramienta;
              return (
                <button
                  key={suNombre}
                  type="button"
                  title={motivo ? `${suNombre}: ${motivo.toLowerCase()}` : suNombre}
                  disabled={ocupado || motivo !== null}
                  onClick={() => alElegir(herramienta)}
                >
                  <Dibujo size={17} />
                  <span>
                    <span>{suNombre}</span>
                    {motivo && <Ficha>{motivo}</Ficha>}
                  </span>
                </button>
              );
            })}
          </section>
        ))}
      </div>
    </m.nav>
  );
}
