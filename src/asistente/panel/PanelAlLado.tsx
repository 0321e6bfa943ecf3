import * as m from 'motion/react-m';
import type { ReactNode } from 'react';
import { Boton } from '../../ui/componentes/controles/Boton.tsx';
import { IconX } from '../../ui/componentes/iconos/iconos.ts';
import { CURVA_PRINCIPAL } from '../../ui/componentes/movimiento/presets.datos.ts';
import { AL_TOCAR_EL_PANEL, volverAPreguntar } from './volverAPreguntar.ts';
import './MarcoDelPanel.css';
import './PanelAlLado.css';

interface PropiedadesDePanelAlLado {
  titulo: string;
  /** Qué es, arriba del título. */
  clase?: string;
  /** El nombre de su botón. */
  cerrar: string;
  onClose: () => void;
  pie: string;
  /** Segundos que tarda en entrar. */
  entraEn: number;
  /** En ventana chica tapa el chat, en vez de quedarse junto a él. */
  tapaElChat?: boolean;
  children: ReactNode;
}

const FUERA = { opacity: 0, transform: 'translateX(24px)', filter: 'blur(6px)' };

/** Lo que una respuesta enseña junto al chat. */
export const PanelAlLado = ({
  titulo,
  clase,
  cerrar,
  onClose,
  pie,
  entraEn,
  tapaElChat = false,
  children,
}: PropiedadesDePanelAlLado) => (
  <m.aside
    className="panel-del-chat al-lado"
    aria-label={titulo}
    data-tapa-el-chat={tapaElChat || undefined}
    {...AL_TOCAR_EL_PANEL}
    initial={FUERA}
    animate={{
      opacity: 1,
      transform: 'translateX(0px)',
      filter: 'blur(0px)',
      transition: { duration: entraEn, ease: CURVA_PRINCIPAL },
      transitionEnd: { transform: 'none', filter: 'none' },
    }}
    exit={{ ...FUERA, transition: { duration: 0.18 } }}
  >
    <header>
      <div>
        {clase && <small>{clase}</small>}
        <h3>{titulo}</h3>
      </div>
      <Boton
        tipo="mini"
        icono={IconX}
        nombre={cerrar}
        onClick={() => {
          onClose();
          volverAPreguntar();
        }}
      />
    </header>
    {/* biome-ignore lint/a11y/noNoninteractiveTabindex: se desplaza también con el teclado */}
    <div className="al-lado-cuerpo" tabIndex={0}>
      {children}
    </div>
    <footer>{pie}</footer>
  </m.aside>
);
