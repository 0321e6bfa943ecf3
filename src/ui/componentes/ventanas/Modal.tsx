import { AnimatePresence, useIsPresent } from 'motion/react';
import * as m from 'motion/react-m';
import {
  type CSSProperties,
  createContext,
  type MouseEvent,
  type ReactNode,
  type RefObject,
  useContext,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { abrirZona } from '../../../state/incidencias/lugar.ts';
import { EnPantalla } from '../capas/EnPantalla.ts';
import { CapaPropia } from '../capas/pilaDeCapas.ts';
import { useEscape } from '../capas/useEscape.ts';
import { useFocoDeCapa } from '../capas/useFocoDeCapa.ts';
import { Boton } from '../controles/Boton.tsx';
import { IconChevronIzquierda, IconX } from '../iconos/iconos.ts';
import { RESORTE } from '../movimiento/presets.datos.ts';
import { type CadenaDeHerramientas, ContextoHerramientas } from './ContextoHerramientas.ts';
import type { Salir } from './useSalir.tsx';
import './Modal.css';

export interface PropiedadesDeModal {
  open: boolean;
  /** Sin él, ni la X ni Escape cierran. */
  onClose?: () => void;
  /** Puede preguntar antes de cerrarse, sea con la X, la flecha o Escape. */
  salir?: Salir;
  title: string;
  sub?: ReactNode;
  /** Anchos: 560; `wide`, 780; `amplio`, 1040. */
  wide?: boolean;
  amplio?: boolean;
  glass?: boolean;
  className?: string;
  /** Cadena propia, para quien no la recibe del menú de herramientas. */
  continua?: CadenaDeHerramientas | null;
  footer?: ReactNode;
  children?: ReactNode;
}

/**
 * Una ventana abierta junto con otra que la contiene espera a que esa exista: en el documento, la última capa
 * es siempre la de encima. Y se va con ella.
 */
const CapaPuesta = createContext(true);

export function Modal({ open, ...ventana }: PropiedadesDeModal) {
  const puesta = useContext(CapaPuesta);
  // Es el mismo cada vez que se abre: así se sabe que la que regresa es la que se fue.
  const idTitulo = useId();
  return createPortal(
    <AnimatePresence>{open && puesta && <Ventana {...ventana} idTitulo={idTitulo} />}</AnimatePresence>,
    document.body,
  );
}

function Ventana({
  idTitulo,
  onClose,
  salir = (por) => por(),
  title,
  sub,
  wide,
  amplio,
  glass,
  className = '',
  continua,
  footer,
  children,
}: Omit<PropiedadesDeModal, 'open'> & { idTitulo: string }) {
  const tarjeta = useRef<HTMLDivElement>(null);
  const presente = useIsPresent();
  const [puesta, setPuesta] = useState(false);
  useLayoutEffect(() => setPuesta(true), []);

  const delMenu = useContext(ContextoHerramientas);
  const heredada = continua || className.includes('modal-mini') ? null : delMenu;
  const cadena = continua ?? heredada;

  const cerrar = (volverAlMenu: boolean) => {
    if (!onClose) return;
    salir(() => {
      cadena?.marcar(volverAlMenu);
      onClose();
    });
  };

  const cuerpo = useCuerpoDesplazable();
  const arriba = useDondeSeAbrio(tarjeta);
  useFocoDeCapa(tarjeta, presente);
  // Si algo falla aquí, el reporte dice en qué ventana fue.
  useLayoutEffect(() => (presente ? abrirZona(title) : undefined), [presente, title]);
  useEscape(presente, () => cerrar(heredada !== null));

  const tamano = amplio ? 'modal-amplio' : wide ? 'modal-wide' : '';
  const clases = ['modal', tamano, glass && 'modal-glass', cadena?.desde && 'modal-cambia', className];
  const estilo = cadena?.desde ? ({ '--cambia-desde': `${cadena.desde}px` } as CSSProperties) : undefined;

  return (
    <m.div
      className={glass ? 'scrim scrim-glass' : 'scrim'}
      data-capa=""
      data-anclada={arriba === null ? undefined : ''}
      style={arriba === null ? undefined : ({ '--arriba': arriba } as CSSProperties)}
      // Una ventana que se va ya no obedece: el segundo toque de un doble clic cobraría dos veces.
      inert={!presente}
      onMouseDown={(evento) => evento.target === evento.currentTarget && evento.preventDefault()}
      {...(!cadena && VELO)}
    >
      <EnPantalla cosa="ventana" />
      <m.div
        ref={tarjeta}
        role="dialog"
        aria-modal="true"
        aria-labelledby={idTitulo}
        tabIndex={-1}
        className={clases.filter(Boolean).join(' ')}
        style={estilo}
        {...(!cadena && TARJETA)}
      >
        <header className="modal-h">
          {heredada && (
            <Boton
              tipo="mini"
              icono={IconChevronIzquierda}
              nombre="Volver a las herramientas"
              onMouseDown={conservarCursor}
              onClick={() => cerrar(true)}
            />
          )}
          <div>
            <h3 id={idTitulo}>{title}</h3>
            {sub && <p>{sub}</p>}
          </div>
          <Boton
            tipo="mini"
            icono={IconX}
            nombre="Cerrar"
            onMouseDown={conservarCursor}
            onClick={() => cerrar(false)}
          />
        </header>
        <CapaPuesta value={puesta && presente}>
          <ContextoHerramientas value={null}>
            <CapaPropia value={tarjeta}>
              <div className="modal-b" ref={cuerpo}>
                {children}
              </div>
              {footer && <footer className="modal-f">{footer}</footer>}
            </CapaPropia>
          </ContextoHerramientas>
        </CapaPuesta>
      </m.div>
    </m.div>
  );
}

/** Quien contesta "Seguir aquí" sigue en el campo donde estaba. */
const conservarCursor = (evento: MouseEvent) => evento.preventDefault();

/** Un texto largo sin nada que tocar también se recorre con el teclado: para eso el foco tiene que llegar a él. */
function useCuerpoDesplazable(): RefObject<HTMLDivElement | null> {
  const cuerpo = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const recuadro = cuerpo.current;
    if (!recuadro) return;
    const seLee = !recuadro.querySelector('button,input,textarea,a,[tabindex]');
    if (seLee && recuadro.scrollHeight > recuadro.clientHeight) recuadro.tabIndex = 0;
    else recuadro.removeAttribute('tabindex');
  });
  return cuerpo;
}

/** A qué altura quedó centrada, como parte de la ventana: si esta cambia de tamaño, sigue en proporción. */
function useDondeSeAbrio(tarjeta: RefObject<HTMLElement | null>): string | null {
  const [arriba, setArriba] = useState<string | null>(null);
  useLayoutEffect(() => {
    const recuadro = tarjeta.current;
    const velo = recuadro?.parentElement;
    if (!recuadro || !velo) return;
    const orilla = Number.parseFloat(getComputedStyle(velo).paddingTop) || 0;
    const alto = velo.clientHeight - 2 * orilla;
    if (alto > 0) setArriba(`${(100 * (recuadro.offsetTop - orilla)) / alto}%`);
  }, [tarjeta]);
  return arriba;
}

const VELO = {
  initial: { opacity: 0 },
  animate: { opacity: 1, transition: { duration: 0.22 } },
  exit: { opacity: 0, transition: { duration: 0.12 } },
};

const TARJETA = {
  initial: { transform: 'translateY(10px) scale(0.95)' },
  animate: {
    transform: 'translateY(0px) scale(1)',
    transition: RESORTE,
    transitionEnd: { transform: 'none' },
  },
  exit: { transform: 'translateY(10px) scale(0.98)', transition: { duration: 0.14 } },
};
