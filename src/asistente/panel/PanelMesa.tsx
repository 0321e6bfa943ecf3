/*
 * Draws the pieces the assistant chose inside the side panel. Each piece works out its own data
 * through usePiezaCalculada and enters a little after the one before it.
 */
import * as m from 'motion/react-m';
import type { Mesa, Pieza } from '../../reglas/piezas/tipos.ts';
import { useStore } from '../../state/publicar/useStore.tsx';
import { usePiezaCalculada } from '../../ui/compartido/mesa/vistas/usePiezaCalculada.ts';
import { PiezaDibujada } from '../../ui/compartido/mesa/vistas/VistaPieza.tsx';
import { rotuloDePieza, VISTAS_PIEZA } from '../../ui/compartido/mesa/vistas/vistasPieza.tsx';
import { Panel } from '../../ui/componentes/datos/Panel.tsx';
import { CURVA_PRINCIPAL } from '../../ui/componentes/movimiento/presets.datos.ts';
import { PanelAlLado } from './PanelAlLado.tsx';
import './PanelMesa.css';

/** Lo que el asistente eligió enseñar, con las cifras de la tienda: cambian con cada venta. */
export function PanelMesa({ mesa, alCerrar }: { mesa: Mesa; alCerrar: () => void }) {
  const { piezas = [], titulo } = mesa;
  // A table without pieces, or with an empty list, draws nothing at all, not even the frame with
  // its close button.
  if (piezas.length === 0) return null;
  return (
    <PanelAlLado
      clase="Mesa de trabajo"
      titulo={titulo}
      cerrar="Cerrar la mesa"
      onClose={alCerrar}
      entraEn={0.34}
      pie="El asistente eligió qué enseñar; las cifras las calculó Tarvi con los datos de tu tienda, y se actualizan solas mientras la mesa esté abierta."
    >
      <div className="mesa-del-chat">
        {piezas.map((pieza, lugar) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: las piezas de una mesa no cambian de lugar
          <PiezaDeMesa key={lugar} pieza={pieza} lugar={lugar} />
        ))}
      </div>
    </PanelAlLado>
  );
}

function PiezaDeMesa({ pieza, lugar }: { pieza: Pieza; lugar: number }) {
  const datos = usePiezaCalculada(pieza);
  // Both go straight to the drawn piece, so hiding figures in the store reaches this panel too.
  const tapado = useStore((t) => ({ discreto: t.discreto, oculta: t.oculta }));
  // With an error there is no view to look up, so the fallback is full width.
  const deSuVista = datos.error === undefined ? VISTAS_PIEZA[datos.tipo].tamano : 'completo';
  // A size set on the piece wins over the one from its view. The delay grows with its place: 0.08
  // s for the first, 0.14 for the second, 0.20 for the third.
  return (
    <m.div
      data-tamano={datos.tamano ?? deSuVista}
      initial={{ opacity: 0, transform: 'translateY(8px)' }}
      animate={{ opacity: 1, transform: 'translateY(0px)', transitionEnd: { transform: 'none' } }}
      transition={{ duration: 0.32, ease: CURVA_PRINCIPAL, delay: 0.08 + 0.06 * lugar }}
    >
      <Panel titulo={rotuloDePieza(datos)}>
        <PiezaDibujada datos={datos} {...tapado} />
      </Panel>
    </m.div>
  );
}
