/*
 * Draws the wide menu that Riel lays over its narrow rail, with the same entries plus their names.
 * It holds no state: Riel passes the selection, the focused entry, the help text and the handlers,
 * already wrapped so that choosing an entry or signing out also closes the menu. Modules and foot
 * entries go through one helper, and the person button is drawn apart.
 */
import * as m from 'motion/react-m';
import { iniciales } from '../../base/texto.ts';
import { IconCart, IconLock } from '../componentes/iconos/iconos.ts';
import { LISTA_ESCALONADA } from '../componentes/movimiento/presets.datos.ts';
import type { EntradaDelMenu, PropiedadesDelRiel } from './Riel.tsx';

/**
 * In conFoco, null means no entry has keyboard focus, while an empty string means the focus is on
 * a rail element without data-modulo, such as the person button. The two must stay distinct, since
 * the empty string is what highlights that button below.
 */
interface PropiedadesDelMenu extends PropiedadesDelRiel {
  /** Entrada del riel que tiene el foco del teclado. */
  conFoco: string | null;
  /** Lo que se lee al pasar: su tecla, o por qué está apagada. */
  ayudaDe: (entrada: EntradaDelMenu) => string;
}

/**
 * El menú con nombres. Repite el riel, con los iconos en el mismo lugar, así que ni el lector de pantalla ni
 * Tab entran en él.
 */
export function MenuConNombres(propiedades: PropiedadesDelMenu) {
  const { actual, alElegir, bloqueado, modulos, pie, negocio, usuario, caja, alCerrarSesion } = propiedades;
  const { conFoco, ayudaDe } = propiedades;

  // The maps below call this through a small arrow function so that their index can't arrive as
  // enPie. With 3 in pendientes the entry shows the number 3, where the rail shows just a dot;
  // with 0 or none it shows no count.
  const entrada = (opcion: EntradaDelMenu, enPie = false) => {
    const { id, nombre, icon: Dibujo, pendientes = 0, informa } = opcion;
    return (
      <button
        key={id}
        type="button"
        tabIndex={-1}
        className="cajon-item"
        data-guia={`menu-${id}`}
        data-modulo={enPie ? undefined : id}
        data-actual={id === actual || undefined}
        data-foco={id === conFoco || undefined}
        title={ayudaDe(opcion)}
        disabled={bloqueado && id !== actual}
        onClick={() => alElegir(id)}
      >
        <Dibujo size={23} />
        <m.span className="cajon-nombre" variants={LISTA_ESCALONADA.renglon}>
          {nombre}
        </m.span>
        {pendientes > 0 && <span className="cajon-cuenta">{pendientes}</span>}
        {informa && <span className="rail-punto rail-punto-informa" />}
      </button>
    );
  };

  // The 'fuera' and 'dentro' labels set here pass down to the names, whose variants share them, so
  // the spans need no initial or animate of their own. The exit fade gets to run because Riel
  // mounts this inside AnimatePresence.
  return (
    <m.div
      className="cajon"
      aria-hidden="true"
      variants={LISTA_ESCALONADA.lista}
      initial="fuera"
      animate="dentro"
      exit={{ opacity: 0, transition: { duration: 0.12 } }}
    >
      <div className="cajon-cabeza">
        <span className="rail-marca">
          <IconCart />
        </span>
        <div>
          <strong>Tarvi</strong>
          <small>{negocio}</small>
        </div>
        <span className="cajon-menu">Menú</span>
      </div>
      <div className="rail-modulos">{modulos.map((modulo) => entrada(modulo))}</div>
      <div className="rail-foot">
        {pie.map((modulo) => entrada(modulo, true))}
        <button
          type="button"
          tabIndex={-1}
          className="cajon-persona"
          data-foco={conFoco === '' || undefined}
          disabled={!alCerrarSesion}
          title={alCerrarSesion && `${usuario} · cerrar sesión`}
          onClick={alCerrarSesion}
        >
          <span className="rail-persona">
            {iniciales(usuario)}
            {alCerrarSesion && <IconLock size={12} />}
          </span>
          <span>
            <strong>{usuario}</strong>
            <small>{caja}</small>
          </span>
        </button>
      </div>
    </m.div>
  );
}
