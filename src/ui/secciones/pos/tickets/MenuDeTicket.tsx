import { type ReactNode, type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { formatearPesos } from '../../../../base/formatos.ts';
import { Boton } from '../../../piezas/controles/Boton.tsx';
import { IconPlus } from '../../../piezas/iconos/iconos.ts';
import type { TicketPendiente } from './pendientes.ts';
import './MenuDeTicket.css';

interface Propiedades {
  /** Cómo se llama este ticket. */
  nombre: string;
  dos: boolean;
  disabled: boolean;
  /** El otro ticket en pantalla; vacío si no hay. */
  otro: string;
  pendientes: readonly TicketPendiente[];
  onAgregar: (idEnEspera: string | null) => void;
  onNuevoEnElOtro: () => void;
  onReemplazar: (idEnEspera: string | null) => void;
}

/** Abrir otro ticket al lado, o cambiar este por uno que esperaba. */
export function MenuDeTicket(propiedades: Propiedades) {
  const { nombre, dos, disabled, otro, pendientes, onAgregar, onNuevoEnElOtro, onReemplazar } = propiedades;
  const boton = useRef<HTMLSpanElement>(null);
  const [abierto, setAbierto] = useState(false);

  const opcion = (clave: string, hacer: () => void, texto: ReactNode) => (
    <button
      key={clave}
      type="button"
      role="menuitem"
      className="tk-menu-op"
      onClick={() => {
        setAbierto(false);
        hacer();
      }}
    >
      {texto}
    </button>
  );
  const conTotal = (texto: string, total: number) => (
    <>
      {texto} <small>{formatearPesos(total)}</small>
    </>
  );

  return (
    <span ref={boton}>
      <Boton
        tipo="mini"
        icono={IconPlus}
        nombre="Agregar, crear o reemplazar ticket"
        className="tk-mas"
        aria-haspopup="menu"
        aria-expanded={abierto}
        disabled={disabled}
        onClick={() => setAbierto(!abierto)}
      />
      {abierto && !disabled && (
        <Menu boton={boton} alCerrar={() => setAbierto(false)}>
          {dos ? (
            opcion(
              'otro',
              onNuevoEnElOtro,
              <>
                Nuevo ticket <small>en lugar de {otro}</small>
              </>,
            )
          ) : (
            <>
              <h4>Agregar a la pantalla</h4>
              {opcion('nuevo', () => onAgregar(null), 'Ticket nuevo')}
              {pendientes.map((t) => opcion(t.id, () => onAgregar(t.id), conTotal(t.nombre, t.total)))}
            </>
          )}
          <h4>{dos ? `Reemplazar ${nombre}` : 'Reemplazar este ticket'}</h4>
          {opcion('por-nuevo', () => onReemplazar(null), 'Por uno nuevo')}
          {pendientes.map((t) =>
            opcion(`por-${t.id}`, () => onReemplazar(t.id), conTotal(`Por ${t.nombre}`, t.total)),
          )}
        </Menu>
      )}
    </span>
  );
}

interface PropiedadesDelMenu {
  boton: RefObject<HTMLElement | null>;
  alCerrar: () => void;
  children: ReactNode;
}

const ORILLA = 8;
const BAJO_EL_BOTON = 6;

function Menu({ boton, alCerrar, children }: PropiedadesDelMenu) {
  const menu = useRef<HTMLDivElement>(null);
  const [sitio, setSitio] = useState<{ top: number; left: number } | null>(null);
  const cerrar = useRef(alCerrar);
  cerrar.current = alCerrar;

  useLayoutEffect(() => {
    if (!menu.current || !boton.current) return;
    const { bottom, right } = boton.current.getBoundingClientRect();
    const { offsetWidth: ancho, offsetHeight: alto } = menu.current;
    const dentro = (lugar: number, tope: number) => Math.max(ORILLA, Math.min(lugar, tope - ORILLA));
    setSitio({
      top: dentro(bottom + BAJO_EL_BOTON, window.innerHeight - alto),
      left: dentro(right - ancho, window.innerWidth - ancho),
    });
  }, [boton]);

  const medido = sitio !== null;
  useEffect(() => {
    if (medido) menu.current?.querySelector('button')?.focus();
  }, [medido]);

  useEffect(() => {
    // En captura: el mismo Escape borraría lo buscado o saldría del cobro.
    const alTeclear = (evento: KeyboardEvent) => {
      if (evento.key !== 'Escape') return;
      evento.preventDefault();
      evento.stopPropagation();
      cerrar.current();
    };
    const alApretar = ({ target }: MouseEvent) => {
      if (menu.current?.contains(target as Node) || boton.current?.contains(target as Node)) return;
      cerrar.current();
    };
    const alCambiarVentana = () => cerrar.current();
    window.addEventListener('keydown', alTeclear, true);
    document.addEventListener('mousedown', alApretar, true);
    window.addEventListener('resize', alCambiarVentana);
    return () => {
      window.removeEventListener('keydown', alTeclear, true);
      document.removeEventListener('mousedown', alApretar, true);
      window.removeEventListener('resize', alCambiarVentana);
    };
  }, [boton]);

  return createPortal(
    <div
      ref={menu}
      role="menu"
      className="tk-menu"
      style={sitio ?? { top: 0, left: 0, visibility: 'hidden' }}
      onKeyDown={(evento) => {
        const opciones = [...evento.currentTarget.querySelectorAll('button')];
        const paso = { ArrowDown: 1, ArrowUp: -1 }[evento.key];
        if (!paso) return;
        evento.preventDefault();
        opciones[opciones.indexOf(document.activeElement as HTMLButtonElement) + paso]?.focus();
      }}
    >
      {children}
    </div>,
    document.body,
  );
}
