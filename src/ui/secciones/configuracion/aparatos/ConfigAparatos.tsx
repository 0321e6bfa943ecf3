/*
 * Shows the device settings when the desktop bridge is present, and otherwise a note pointing to
 * the desktop app. Aparatos runs one search on opening and keeps the finding in hallados, which
 * the Windows problem notes, the status group and the manual panels read. ConectarAparatos writes
 * to that same state through alHallar, so a search started there refreshes the rest of the screen
 * too. The manual panels are mounted just while aMano is true, and the simulator panel just when
 * the finding says the devices are simulated.
 */
import { lazy, type MouseEvent, Suspense, useEffect, useState } from 'react';
import type { HallazgoAparatos } from '../../../../base/tipos/aparatos.ts';
import {
  buscarAparatos,
  hayPuenteAparatos,
  MENSAJES_APARATO,
  useAjustesAparatos,
} from '../../../../state/aparatos/index.ts';
import { movimientoReducido } from '../../../../state/apariencia/rendimientoVivo.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { AjustesBascula } from './AjustesBascula.tsx';
import { AjustesCajon } from './AjustesCajon.tsx';
import { AjustesTicketera } from './AjustesTicketera.tsx';
import { AlCobrarAparatos } from './AlCobrarAparatos.tsx';
import { ERRORES_DE_WINDOWS } from './aparatos.datos.ts';
import { ConectarAparatos } from './ConectarAparatos.tsx';
import { EstadoDeAparatos } from './EstadoDeAparatos.tsx';
import './Aparatos.css';

/**
 * Loaded on demand, so the simulator's code is fetched the first time a finding has simulados set.
 * React's lazy expects a default export, hence the wrapping of the named one.
 */
const PanelSimulados = lazy(async () => ({ default: (await import('./PanelSimulados.tsx')).PanelSimulados }));

/** La ticketera, el cajón y la báscula de esta computadora. */
export const ConfigAparatos = () =>
  hayPuenteAparatos() ? (
    <Aparatos />
  ) : (
    <NotaDeEfecto>
      La ticketera, el cajón y la báscula se conectan desde la <strong>aplicación de escritorio</strong>. En
      el navegador no hay aparatos que usar.
    </NotaDeEfecto>
  );

function Aparatos() {
  const { ticketera, cajon } = useAjustesAparatos();
  // Null means no search has finished yet. Children receive it as it is or with a fallback: the
  // drawer and scale panels get an empty port list until then.
  const [hallados, setHallados] = useState<HallazgoAparatos | null>(null);
  const [buscando, setBuscando] = useState(false);
  const [aMano, setAMano] = useState(false);

  // The previous finding stays in place while a new search runs, so the panels don't vanish and
  // come back; buscando just drives the busy look of the search button.
  const buscar = async () => {
    setBuscando(true);
    setHallados(await buscarAparatos());
    setBuscando(false);
  };
  const alternarAMano = ({ currentTarget: boton }: MouseEvent) => {
    setAMano(!aMano);
    // Se abren debajo, donde a veces ya no alcanza la ventana: sin esto parece que el botón no hizo nada.
    const alInicio: ScrollIntoViewOptions = {
      block: 'start',
      behavior: movimientoReducido() ? 'instant' : 'smooth',
    };
    // Here aMano still holds the value from before the click, so !aMano means the panels are being
    // opened, and closing never scrolls. Waiting for the next animation frame lets React add the
    // panels first; without them the page may be too short to bring the group to the top.
    if (!aMano) requestAnimationFrame(() => boton.closest('.ajustes')?.scrollIntoView(alInicio));
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: una vez, al abrir
  useEffect(() => void buscar(), []);

  return (
    <>
      <ConectarAparatos alHallar={setHallados} aMano={aMano} />
      {hallados && <ProblemasDeWindows hallados={hallados} />}
      {(ticketera.activa || cajon.activo) && <AlCobrarAparatos />}
      <EstadoDeAparatos hallados={hallados} />
      <GrupoDeAjustes titulo="Ajustes a mano">
        <FilaDeAjuste
          titulo="Para un técnico"
          sub="El puerto, la velocidad, la tabla de letras y el protocolo de cada aparato. Casi nunca hace falta."
        >
          <div className="apa-botones">
            {aMano && (
              <Boton tipo="discreto" ocupado={buscando} textoOcupado="Buscando…" onClick={buscar}>
                Volver a buscar
              </Boton>
            )}
            <Boton onClick={alternarAMano}>
              {aMano ? 'Ocultar los ajustes a mano' : 'Ver los ajustes a mano'}
            </Boton>
          </div>
        </FilaDeAjuste>
      </GrupoDeAjustes>
      {aMano && (
        <>
          <AjustesTicketera hallados={hallados} />
          <AjustesCajon puertos={hallados?.puertos ?? []} />
          <AjustesBascula puertos={hallados?.puertos ?? []} />
        </>
      )}
      {hallados?.simulados && (
        <Suspense>
          <PanelSimulados />
        </Suspense>
      )}
    </>
  );
}

/** Lo que Windows ya sabe que anda mal, antes de probar nada. */
const ProblemasDeWindows = ({ hallados: { serie, problemas } }: { hallados: HallazgoAparatos }) => (
  <>
    {!serie && <NotaDeEfecto tono="warn">{MENSAJES_APARATO.SinSoporteSerie}</NotaDeEfecto>}
    {problemas.map(({ id, nombre, codigo }) => (
      <NotaDeEfecto key={id} tono="warn">
        Windows marca con problema <strong>{nombre || 'un aparato'}</strong>:{' '}
        {ERRORES_DE_WINDOWS[codigo] ?? `código ${codigo}`}.
      </NotaDeEfecto>
    ))}
  </>
);
