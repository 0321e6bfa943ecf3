/*
 * Shows a report as a printed sheet inside a modal. The inner component composes it once the
 * window is up and hands the result to a frame that draws it. A failure while composing, or one
 * the frame reports later through `alFallar`, goes through the same `explicar` and becomes a small
 * report of its own. That one takes precedence over the composed report, even if both are set.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import type { ReportePorPasos } from '../../base/tipos/reporte.ts';
import { enSeguida } from '../../state/conDescansos.ts';
import { Boton } from '../../ui/componentes/controles/Boton.tsx';
import { Modal } from '../../ui/componentes/ventanas/Modal.tsx';
import { MarcoDeHoja } from './MarcoDeHoja.tsx';

export interface PropiedadesDeVistaDeLaHoja {
  open: boolean;
  componer: () => Promise<ReportePorPasos>;
  onCerrar: () => void;
}

/** Así sale en papel, pintada por la misma plantilla. */
export const VistaDeLaHoja = ({ open, componer, onCerrar }: PropiedadesDeVistaDeLaHoja) => (
  <Modal
    open={open}
    onClose={onCerrar}
    wide
    glass
    title="Así sale la hoja"
    sub="Al guardar, se parte en páginas carta y cada una lleva su número."
    footer={<Boton onClick={onCerrar}>Regresar</Boton>}
  >
    <Hoja componer={componer} />
  </Modal>
);

/**
 * A failure takes the shape of a report without sections, so the same frame can draw it: the
 * headline goes in `periodo` and the reason, which may be empty, in `detallePeriodo`.
 */
const noSePudo = (motivo: string): ReportePorPasos => ({
  tienda: '',
  periodo: 'No pude componer la hoja',
  detallePeriodo: motivo,
  generado: '',
  secciones: [],
});

/** Lo que impide componer y sí conviene decir. */
export class FaltaParaComponer extends Error {}

/** Se compone una vez, al abrirse. */
function Hoja({ componer }: Pick<PropiedadesDeVistaDeLaHoja, 'componer'>) {
  const [reporte, setReporte] = useState<ReportePorPasos | null>(null);
  const [falla, setFalla] = useState<ReportePorPasos | null>(null);
  // Keeps the function from the first render. A parent that passes a new arrow function each time
  // does not cause the report to be composed again.
  const alAbrir = useRef(componer);
  const explicar = useCallback((error: unknown) => {
    // Only this class has its message shown on the sheet. Any other error goes to the console, and
    // the sheet gives no reason.
    if (error instanceof FaltaParaComponer) return setFalla(noSePudo(error.message));
    console.error('[exportador] no se pudo componer la hoja:', error);
    setFalla(noSePudo(''));
  }, []);
  useEffect(() => {
    // Checked before composing starts and again when it settles, so a sheet closed in between
    // neither starts the work nor sets state.
    let sigue = true;
    // Primero se abre la ventana.
    enSeguida(() => {
      if (!sigue) return;
      alAbrir.current().then(
        (listo) => sigue && setReporte(listo),
        (error) => sigue && explicar(error),
      );
    });
    return () => {
      sigue = false;
    };
  }, [explicar]);
  // En otro marco: este ya podía ir a la mitad.
  if (falla) return <MarcoDeHoja key="falla" reporte={falla} alFallar={explicar} />;
  if (reporte) return <MarcoDeHoja reporte={reporte} alFallar={explicar} />;
  return <p role="status">Componiendo la hoja…</p>;
}
