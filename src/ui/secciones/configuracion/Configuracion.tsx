/*
 * Draws the settings screen: a list of sections on one side, the chosen one on the other, and a
 * bar while there are unsaved changes. The draft lives in a hook and is handed to the list and to
 * the section, so switching sections does not by itself save or discard it. A section is chosen
 * from the list, from a setting that was found or from a pending navigation request, and all three
 * go through the same function. A found setting also mounts a helper that focuses its control.
 */
import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import { useLayoutEffect, useRef, useState } from 'react';
import {
  APARTADOS,
  apartadoDeAjustes,
  type IdApartado,
} from '../../../reglas/configuracion/apartados.datos.ts';
import { GRUPOS_DE_AJUSTES, type GrupoDelBorrador } from '../../../reglas/configuracion/borrador.ts';
import type { AjusteEncontrado } from '../../../reglas/configuracion/buscarAjustes.ts';
import { alumbrarAncla } from '../../../state/navegacion/anclas.ts';
import { useNavegacionPendiente } from '../../../state/navegacion/navegacion.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { tiendaPorRespaldar } from '../../../state/respaldo/copias.ts';
import { CURVA_PRINCIPAL } from '../../componentes/movimiento/presets.datos.ts';
import { PANTALLAS_DE_APARTADO } from './apartados.tsx';
import { BarraCambiosSinGuardar } from './BarraCambiosSinGuardar.tsx';
import { ListaDeApartados } from './ListaDeApartados.tsx';
import { useBorrador } from './useBorrador.ts';
import './Configuracion.css';

/** Una lista de apartados a la izquierda y el elegido a la derecha. */
export function Configuracion() {
  const conRespaldos = useStore((t) => tiendaPorRespaldar(t) !== null);
  const { borrador, guardado, sucias, poner, guardar, descartar } = useBorrador();
  const [elegido, setElegido] = useState<IdApartado>('usuario');
  const [llegada, setLlegada] = useState<AjusteEncontrado | null>(null);
  const cuerpo = useRef<HTMLDivElement>(null);

  // The backup section is offered only when the store has something to back up.
  const presentes = APARTADOS.filter(({ id }) => id !== 'respaldo' || conRespaldos);
  // If the chosen section is no longer present, the first one is shown. The choice itself is kept,
  // so the section returns if it becomes available again.
  const actual = presentes.find(({ id }) => id === elegido) ?? presentes[0]!;

  const elegir = (pedido: string) => {
    // The request is first translated to the section it belongs to. One that matches no present
    // section is ignored and the screen stays where it was.
    const otro = presentes.find(({ id }) => id === apartadoDeAjustes(pedido));
    if (!otro) return;
    // Choosing the current section again keeps the scroll position. On a change the three possible
    // scroll boxes go back to the top, since the new content would otherwise appear partly
    // scrolled.
    if (otro.id !== actual.id) {
      const pagina = cuerpo.current?.closest('.page');
      for (const caja of [cuerpo.current, pagina, pagina?.parentElement]) if (caja) caja.scrollTop = 0;
    }
    setElegido(otro.id);
  };

  // La solicitud no se termina aquí: hay apartados que también la esperan.
  const pendiente = useNavegacionPendiente();
  // The nonce of the last request handled. As the request stays pending, this is what keeps it
  // from being applied on each render and pulling the user back after choosing another section.
  const [atendida, setAtendida] = useState(0);
  // State is set during render, which React allows when a condition stops it: on the repeated
  // render the nonces match and the block is skipped.
  if (pendiente?.modulo === 'configuracion' && pendiente.vista && pendiente.nonce !== atendida) {
    setAtendida(pendiente.nonce);
    elegir(pendiente.vista);
  }

  // A group counts as changed if at least one of its sections is dirty; two dirty sections of one
  // group give a single name in the bar.
  const conCambios = (Object.keys(GRUPOS_DE_AJUSTES) as GrupoDelBorrador[]).filter((grupo) =>
    GRUPOS_DE_AJUSTES[grupo].some((seccion) => sucias.includes(seccion)),
  );
  const hayCambios = conCambios.length > 0;
  // Runs when the changes run out, while the bar is still in the document playing its exit, so the
  // pressed button can still be found as the active element.
  useLayoutEffect(() => {
    // La barra se va con el botón que se apretó. En un campo no: las teclas de sección se escribirían ahí.
    if (!hayCambios && document.activeElement?.closest('.cfg-por-guardar'))
      document.querySelector<HTMLElement>('.cfg-lado [aria-current]')?.focus({ preventScroll: true });
  }, [hayCambios]);
  const { Contenido } = PANTALLAS_DE_APARTADO[actual.id];
  return (
    <div className="cfg">
      <ListaDeApartados
        presentes={presentes}
        actual={actual.id}
        conCambios={conCambios}
        b={borrador}
        guardado={guardado}
        alElegir={elegir}
        alAbrirAjuste={(ajuste) => {
          elegir(ajuste.s);
          // The copy makes a new object each time, so choosing the same setting twice runs the
          // effect in Llegada again.
          setLlegada({ ...ajuste });
        }}
      />
      <div className="cfg-cuerpo campos-de-cifra" ref={cuerpo}>
        <header className="cfg-cabeza">
          <h3>{actual.nombre}</h3>
          <p>
            {actual.desc}
            {actual.id in GRUPOS_DE_AJUSTES && (
              <>
                {' '}
                · lo que cambies manda <strong>de la siguiente operación en adelante</strong>.
              </>
            )}
          </p>
        </header>
        <AnimatePresence mode="wait" initial={false}>
          <m.div
            key={actual.id}
            className="cfg-contenido"
            initial={{ opacity: 0, transform: 'translateY(6px)' }}
            animate={{ opacity: 1, transform: 'translateY(0px)', transitionEnd: { transform: 'none' } }}
            exit={{ opacity: 0 }}
            transition={{ duration: 0.18, ease: CURVA_PRINCIPAL }}
          >
            <Contenido b={borrador} set={poner} guardado={guardado} sucias={sucias} />
            {llegada?.s === actual.id && <Llegada ajuste={llegada} />}
          </m.div>
        </AnimatePresence>
        <BarraCambiosSinGuardar
          nombres={conCambios.map((grupo) => APARTADOS.find(({ id }) => id === grupo)!.nombre)}
          onGuardar={guardar}
          onDescartar={descartar}
        />
      </div>
    </div>
  );
}

/** Enseña un ajuste y deja el cursor en su control, con lo que dice marcado: se teclea lo nuevo y ya. */
function Llegada({ ajuste }: { ajuste: AjusteEncontrado }) {
  // Mounted next to the section's content, so by the time this runs its controls are already in
  // the document.
  useLayoutEffect(() => {
    const ancla = `ajuste:${ajuste.t}`;
    alumbrarAncla(ancla);
    // The anchor has a colon and the setting's own text, so it is escaped before going into the
    // selector. The first enabled control wins.
    const control = document.querySelector<HTMLElement>(
      `[data-ancla="${CSS.escape(ancla)}"] .ajuste-control :is(input, button, [tabindex="0"]):not(:disabled)`,
    );
    control?.focus({ preventScroll: true });
    // Only inputs have text to select; a button just receives the focus.
    if (control instanceof HTMLInputElement) control.select();
  }, [ajuste]);
  return null;
}
