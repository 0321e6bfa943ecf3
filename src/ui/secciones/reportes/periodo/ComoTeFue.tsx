/*
 * Shows the five headline figures of a period: sold, profit, net profit, average ticket and
 * margin. The amounts arrive already computed in `cifras`; here they are formatted, given a tone
 * and explained with a note. Those that reveal profit are covered in discreet mode, while sales
 * and average ticket stay visible. The note helpers tell apart a period without sales, one with
 * only noted days and one where returns outweigh sales.
 */
import type { ReactNode } from 'react';
import { formatearPesos, OCULTO } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { CifrasDelRango } from '../../../../reglas/cifras/cifrasDelRango.ts';
import {
  textoDevolucionesGanancia,
  textoDevolucionesVenta,
} from '../../../../reglas/clientes/efectoDevoluciones.ts';
import { unDecimal } from '../../../../reglas/piezas/formatos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { DatoDeResumen } from '../../../componentes/datos/Datos.tsx';
import type { TonoDeCifra } from '../../../componentes/dinero/Cifra.tsx';
import { IconCart, IconChart, type Icono, IconTag } from '../../../componentes/iconos/iconos.ts';

/**
 * Exported so that the pending section covers its losses with the same words.
 */
export const POR_EL_MODO_DISCRETO = 'Oculto por el modo discreto';

interface PropiedadesDeCifra {
  icono: Icono;
  titulo: string;
  valor: string;
  /**
   * Accepts false so callers can write `condition && 'pos'`; it ends up as no tone.
   */
  tono?: TonoDeCifra | false;
  tapado?: boolean;
  nota: ReactNode;
}

/**
 * Covering replaces value and note and drops the tone, since the note repeats amounts and the
 * colour would tell gain from loss.
 */
const CifraReporte = ({ icono: Dibujo, titulo, valor, tono, tapado, nota }: PropiedadesDeCifra) => (
  <DatoDeResumen
    icono={<Dibujo />}
    titulo={titulo}
    valor={tapado ? OCULTO : valor}
    tono={tapado ? undefined : tono || undefined}
  >
    {tapado ? POR_EL_MODO_DISCRETO : nota}
  </DatoDeResumen>
);

/**
 * Noted days bring sales but no tickets, so zero tickets doesn't by itself mean nothing was sold:
 * with 0 tickets and 1 noted day, the note says that such entries carry none.
 */
function notaDelTicket({ tickets, diasApuntados }: CifrasDelRango): string {
  if (tickets > 0) return `${contarCon(tickets, 'ticket', 'tickets')} · lo que deja cada cliente`;
  return diasApuntados > 0
    ? 'Lo apuntado en Ponte al corriente no trae tickets'
    : 'Sin ventas en este periodo';
}

/**
 * The order matters. A period with neither tickets nor noted days also has nothing sold, and
 * without the first check it would be explained as returns outweighing sales. With 1000.55 sold,
 * 300.25 earned and no returns, it reads «$300.25 de ganancia sobre $1,000.55».
 */
function notaDelMargen({ tickets, diasApuntados, vendido, ganancia, dev }: CifrasDelRango): string {
  if (tickets === 0 && diasApuntados === 0) return 'Sin ventas en este periodo';
  if (vendido <= 0) return 'Lo devuelto pesa más que lo vendido';
  // Added only when there were returns, to say that both amounts already have them taken out.
  const sinLoDevuelto = dev.veces > 0 ? ', ya sin lo devuelto' : '';
  return `${formatearPesos(ganancia)} de ganancia sobre ${formatearPesos(vendido)}${sinLoDevuelto}`;
}

export function ComoTeFue({ cifras, sufijo }: { cifras: CifrasDelRango; sufijo: string }) {
  const discreto = useStore((t) => t.discreto);
  // `vendido` serves the margin, while the first card shows `vendidoEnTickets` and tells the
  // returns apart in its note.
  const { dev, ganancia, neta, vendido } = cifras;
  const hubo = dev.veces > 0;
  return (
    <div className="rp-cifras">
      <CifraReporte
        icono={IconCart}
        titulo={`Vendido${sufijo}`}
        valor={formatearPesos(cifras.vendidoEnTickets)}
        nota={
          <>
            <CambioContraAnterior cifras={cifras} />
            {hubo && (
              <>
                <br />
                {textoDevolucionesVenta(dev)}
              </>
            )}
          </>
        }
      />
      <CifraReporte
        icono={IconChart}
        titulo={`Ganancia generada${sufijo}`}
        valor={formatearPesos(ganancia)}
        tono={ganancia > 0 && 'pos'}
        tapado={discreto}
        nota={`Costó ${formatearPesos(cifras.costo)} lo que vendiste · incluye lo fiado${
          hubo ? ` · ${textoDevolucionesGanancia(dev)}` : ''
        }`}
      />
      <CifraReporte
        icono={IconTag}
        titulo="Ganancia neta (real)"
        valor={formatearPesos(neta)}
        tono={neta < 0 ? 'neg' : 'pos'}
        tapado={discreto}
        nota={`${formatearPesos(ganancia)} − ${formatearPesos(cifras.mermas)} de mermas − ${formatearPesos(
          cifras.gastos,
        )} de gastos + ${formatearPesos(cifras.ingresosExtra)} de ingresos extra`}
      />
      <CifraReporte
        icono={IconTag}
        titulo="Ticket promedio"
        valor={formatearPesos(cifras.ticketPromedio)}
        nota={notaDelTicket(cifras)}
      />
      <CifraReporte
        icono={IconChart}
        titulo="Margen"
        valor={vendido > 0 ? `${unDecimal(cifras.margen)}%` : '0%'}
        tono={vendido > 0 && cifras.margen >= 0 && 'pos'}
        tapado={discreto}
        nota={notaDelMargen(cifras)}
      />
    </div>
  );
}

/**
 * Compares sales with the previous period, and always names that period so the reader knows
 * against what.
 */
function CambioContraAnterior({ cifras }: { cifras: CifrasDelRango }) {
  const { cambio, previo, vendidoPrevio } = cifras;
  const antes = `${previo.nombre} (${formatearPesos(vendidoPrevio)})`;
  // Null means there is nothing to compare with, which is different from a change of 0.
  if (cambio === null) return `Sin datos de ${previo.nombre} para comparar`;
  // `cambio` is in percent. Anything under 0.05 either way counts as equal, as it would round to
  // zero at one decimal: 0.04 reads «Igual que», while -8 gets the down arrow and an 8 without its
  // sign.
  if (Math.abs(cambio) < 0.05) return `Igual que ${antes}`;
  return (
    <>
      <strong data-juicio={cambio > 0 ? 'pos' : 'neg'}>
        {cambio > 0 ? '↑ +' : '↓ '}
        {unDecimal(Math.abs(cambio))}%
      </strong>{' '}
      contra {antes}
    </>
  );
}
