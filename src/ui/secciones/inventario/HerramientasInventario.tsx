/*
 * Draws the tools menu of the inventory and the windows that take its place. The parent owns which
 * view is open; this component decides whether closing a window returns to the menu or closes
 * everything. A window says which by calling marcar before onClose. At each switch the width of
 * the outgoing window is measured and shared for a moment through the Modal and the context, so
 * the next one can start from it.
 */
import { useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import type { Baja } from '../../../base/tipos/existencias.ts';
import { TAREAS } from '../../../reglas/configuracion/tareas.datos.ts';
import { useTeclaDeTarea } from '../../compartido/atajos/useTeclaDeAtajo.ts';
import { useTareas } from '../../compartido/tareas/useTareas.ts';
import { Tecla } from '../../componentes/controles/Boton.tsx';
import { AzulejoIcono } from '../../componentes/datos/Datos.tsx';
import { IconChevronDerecha } from '../../componentes/iconos/iconos.ts';
import { ContextoHerramientas } from '../../componentes/ventanas/ContextoHerramientas.ts';
import { Modal } from '../../componentes/ventanas/Modal.tsx';
import { HERRAMIENTAS_INVENTARIO, type HerramientaDeInventario } from './acciones.datos.ts';
import { Dialogo } from './dialogos.tsx';
import type { VistaDeHerramientas } from './useInventario.ts';
import './HerramientasInventario.css';

interface Propiedades {
  vista: VistaDeHerramientas | null;
  setVista: (vista: VistaDeHerramientas | null) => void;
  productoId: IdDe<'producto'> | null;
  bajaVista: 'elegir' | 'almacen';
  onExportar: () => void;
  onPonerEnVenta: (baja: Baja, hay: number) => void;
}

/** El menú de herramientas y las ventanas que se abren en su lugar y vuelven a él. */
export function MenuHerramientasInventario(propiedades: Propiedades) {
  const { vista, setVista, productoId, bajaVista, onExportar, onPonerEnVenta } = propiedades;
  const { puedeHacer } = useTareas();
  const [desde, medir] = useAnchoDeAntes();
  // A ref and not state: marcar and cerrar can run within the same event, and cerrar has to read
  // the new value at once, without waiting for a render.
  const alMenu = useRef(false);
  const marcar = (volver: boolean) => {
    alMenu.current = volver;
  };
  const cerrar = () => {
    // Measuring comes before setVista, while the outgoing window is still in the document. When
    // everything closes there is no next window, so nothing is measured.
    if (alMenu.current) medir();
    // The mark is cleared right after it is used; otherwise the next close would go back to the
    // menu without being asked.
    setVista(alMenu.current ? 'menu' : null);
    alMenu.current = false;
  };
  const elegir = (id: HerramientaDeInventario['id']) => {
    // Exporting has no window of its own: the menu closes first and the parent does the work. The
    // early return also narrows id to the views that setVista accepts.
    if (id === 'exportar') {
      setVista(null);
      onExportar();
      return;
    }
    medir();
    setVista(id);
  };
  return (
    <>
      <Modal
        open={vista === 'menu'}
        onClose={cerrar}
        title="Herramientas"
        sub="Elige qué quieres hacer."
        className="modal-herramientas"
        continua={desde === null ? null : { desde, marcar }}
      >
        <nav className="herr-lista" aria-label="Herramientas de inventario">
          {HERRAMIENTAS_INVENTARIO.filter(({ id }) => puedeHacer(id)).map((herramienta, i) => (
            <Herramienta key={herramienta.id} {...herramienta} empieza={i === 0} alElegir={elegir} />
          ))}
        </nav>
      </Modal>
      <ContextoHerramientas value={{ desde, marcar }}>
        {vista === 'categorias' && <Dialogo de="RenombrarCategorias" onClose={cerrar} />}
        {vista === 'historial' && <Dialogo de="HistorialDeCambios" onClose={cerrar} />}
        <Dialogo de="ImportarProductos" open={vista === 'importar'} onClose={cerrar} />
        <Dialogo
          de="VentanaDeBajas"
          open={vista === 'baja'}
          onClose={cerrar}
          productoId={productoId}
          vistaInicial={bajaVista}
          onPonerEnVenta={onPonerEnVenta}
        />
      </ContextoHerramientas>
    </>
  );
}

/**
 * Kept at module level so that its identity is stable. React would call an inline ref again on
 * every render, pulling the focus back to the first tool. On unmount it receives null, hence the
 * optional call.
 */
const enfocar = (boton: HTMLElement | null) => boton?.focus();

interface PropiedadesDeHerramienta extends HerramientaDeInventario {
  /** El teclado empieza en ella. */
  empieza: boolean;
  alElegir: (id: HerramientaDeInventario['id']) => void;
}

function Herramienta(propiedades: PropiedadesDeHerramienta) {
  const { id, detalle, Icono, empieza, alElegir } = propiedades;
  const tecla = useTeclaDeTarea(id);
  return (
    <button
      ref={empieza ? enfocar : undefined}
      type="button"
      className="herr-item"
      data-herramienta={id}
      onClick={() => alElegir(id)}
    >
      <AzulejoIcono>
        <Icono />
      </AzulejoIcono>
      <span>
        <strong>{TAREAS[id].nombre}</strong>
        <small>{detalle}</small>
      </span>
      {tecla && <Tecla>{tecla}</Tecla>}
      <IconChevronDerecha size={17} />
    </button>
  );
}

/** Lo que tarda una ventana en tomar el ancho de la siguiente, y un poco más. */
const CAMBIO_MS = 260 + 40;

/** El ancho de la ventana que estaba, mientras la nueva lo alcanza. */
function useAnchoDeAntes(): [number | null, () => void] {
  const [desde, setDesde] = useState<number | null>(null);
  // The width lasts only for the change: a window 560 px wide leaves desde at 560 for 300 ms, then
  // it returns to null. A different width in the meantime cancels the old timer and starts a new
  // one.
  useEffect(() => {
    if (desde === null) return;
    const reloj = setTimeout(() => setDesde(null), CAMBIO_MS);
    return () => clearTimeout(reloj);
  }, [desde]);
  const medir = () => {
    // With several dialogs in the document, the last one is measured. With none, desde becomes
    // null and there is no width to start from.
    const ventana = [...document.querySelectorAll<HTMLElement>('.scrim [role="dialog"]')].at(-1);
    // La que se va ya lo sabe cuando se quita: no se desvanece encima de la nueva.
    flushSync(() => setDesde(ventana?.offsetWidth ?? null));
  };
  return [desde, medir];
}
