/*
 * Rows for what the printer and the cash drawer do at a sale, plus the group that gathers them.
 * Each row reads its setting and saves it by itself, so other screens can place a row alone
 * without passing values down.
 */
import { ajustarAparato, useAjustesAparatos } from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { Interruptor } from '../../../componentes/controles/Interruptor.tsx';
import { CampoTextoAjuste } from './controles.tsx';

/**
 * The hook is called inside the JSX, but on every render and under no condition, as React
 * requires.
 */
export const ImprimirAlCobrar = () => (
  <FilaDeAjuste
    titulo="Imprimir el ticket al cobrar"
    sub="Apagado, se imprime solo cuando lo pidas en la caja"
  >
    <Interruptor
      etiqueta="Imprimir el ticket al cobrar"
      on={useAjustesAparatos().ticketera.alCobrar}
      onChange={(alCobrar) => ajustarAparato('ticketera', { alCobrar })}
    />
  </FilaDeAjuste>
);

export const MensajeAlPie = () => (
  <FilaDeAjuste titulo="Mensaje al pie" sub="Sale al final de cada ticket">
    <CampoTextoAjuste
      aria-label="Mensaje al pie"
      ancho={260}
      maxLength={120}
      valor={useAjustesAparatos().ticketera.pie}
      alGuardar={(pie) => ajustarAparato('ticketera', { pie })}
    />
  </FilaDeAjuste>
);

/**
 * `titulo` changes the visible heading to suit the screen; the switch keeps the same label in both
 * places.
 */
export const AbrirConEfectivo = ({ titulo }: { titulo: string }) => (
  <FilaDeAjuste titulo={titulo} sub="Al cobrar, al abrir la caja, en abonos y al meter o sacar dinero">
    <Interruptor
      etiqueta="Abrirlo cuando entra o sale efectivo"
      on={useAjustesAparatos().cajon.alCobrar}
      onChange={(alCobrar) => ajustarAparato('cajon', { alCobrar })}
    />
  </FilaDeAjuste>
);

/** Lo que hacen los aparatos con cada venta. */
export function AlCobrarAparatos() {
  const { ticketera, cajon } = useAjustesAparatos();
  // Each row depends on its own device: with just the drawer on, the printing and footer rows are
  // left out.
  return (
    <GrupoDeAjustes titulo="Al cobrar">
      {ticketera.activa && <ImprimirAlCobrar />}
      {cajon.activo && <AbrirConEfectivo titulo="Abrir el cajón cuando entra o sale efectivo" />}
      {ticketera.activa && <MensajeAlPie />}
    </GrupoDeAjustes>
  );
}
