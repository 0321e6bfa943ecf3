import { AnimatePresence } from 'motion/react';
import type { Conversacion } from '../charla/conversacion.ts';
import { useSinPrisa } from '../charla/useSinPrisa.ts';
import { PanelMesa } from './PanelMesa.tsx';
import { PanelTabla } from './PanelTabla.tsx';

/** La mesa o la tabla de la última respuesta que trajo una. La que se va termina de irse antes de que entre la otra. */
export function LoDeAlLado({ charla, aLaVista }: { charla: Conversacion; aLaVista: boolean }) {
  const { mesaAbierta, tablaAbierta } = useSinPrisa(charla) ?? {};
  return (
    <AnimatePresence mode="wait">
      {aLaVista && mesaAbierta && (
        <PanelMesa key={mesaAbierta.id} mesa={mesaAbierta} alCerrar={charla.cerrarMesa} />
      )}
      {aLaVista && tablaAbierta && <PanelTabla key="tabla" {...tablaAbierta} alCerrar={charla.cerrarTabla} />}
    </AnimatePresence>
  );
}
