/*
 * Offers the card for writing down sales from earlier days and shows a running total of what has
 * been recorded. The calendar opens from the button or from a navigation request with the "ponte"
 * anchor, and both go through abrir so that the invitation is marked as seen in the same way.
 */
import { useMemo, useState } from 'react';
import { aCentavos } from '../../../base/dinero.ts';
import { formatearCentavos } from '../../../base/formatos.ts';
import { cifrasPreviasPorDia } from '../../../reglas/caja/cifrasPrevias.ts';
import { useAterrizar } from '../../../state/navegacion/useAterrizar.ts';
import { marcarPonteVisto } from '../../../state/ponteAlCorriente.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { tutorialActivo } from '../../../state/tutorial/tutorial.ts';
import { useMientrasSeVa } from '../../componentes/comunes/useMientrasSeVa.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { CalendarioCifrasPrevias } from './CalendarioCifrasPrevias.tsx';
import './PonteAlCorriente.css';

/** Los días que se vendieron antes de tener Tarvi, apuntados a mano. */
export function PonteAlCorriente() {
  const tiendaId = useStore((t) => t.tiendaId);
  const [abierto, setAbierto] = useState(false);
  // The calendar is mounted while ventana exists, not while abierto is true, so it can receive
  // open={false} before it goes. Its vez serves as the React key: a new value remounts the
  // calendar with fresh state.
  const ventana = useMientrasSeVa(abierto || null, abierto ? 'ponte' : null);
  const abrir = () => {
    setAbierto(true);
    // Si la abre un tutorial, nadie lo ha atendido todavía.
    if (!tutorialActivo()) marcarPonteVisto(tiendaId);
  };
  // Other anchors for this section are accepted too, but they do not open the calendar.
  useAterrizar('resumen', ({ ancla }) => {
    if (ancla === 'ponte') abrir();
    return true;
  });

  return (
    <section className="card ponte" aria-labelledby="ponte-titulo">
      <div>
        <h3 id="ponte-titulo">Ponte al corriente</h3>
        <Apuntado />
      </div>
      <Boton className="ponte-abrir" onClick={abrir}>
        Apuntar un día
      </Boton>
      {ventana && (
        <CalendarioCifrasPrevias key={ventana.vez} open={abierto} onClose={() => setAbierto(false)} />
      )}
    </section>
  );
}

function Apuntado() {
  const { cifrasPrevias, oculta } = useStore((t) => ({ cifrasPrevias: t.cifrasPrevias, oculta: t.oculta }));
  // Figures are grouped by day first, so the count below is of days and not of stored records.
  const dias = useMemo(() => [...cifrasPreviasPorDia(cifrasPrevias).values()], [cifrasPrevias]);
  // This return has to stay after the hooks, since React needs them called in the same order on
  // each render.
  if (dias.length === 0) return <p className="ponte-pie">Todavía no has apuntado ningún día.</p>;
  // Adds in whole cents to avoid decimal drift: 0.10 + 0.20 is summed as 10 + 20 = 30.
  const suma = (campo: 'vendido' | 'ganancia') =>
    oculta(formatearCentavos(dias.reduce((total, dia) => total + aCentavos(dia[campo]), 0)));
  return (
    <p className="ponte-pie">
      Llevas <strong>{dias.length}</strong> {dias.length === 1 ? 'día apuntado' : 'días apuntados'}:{' '}
      <strong>{suma('vendido')}</strong> vendidos y <strong>{suma('ganancia')}</strong> de ganancia.
    </p>
  );
}
