import { useEffect, useRef, useState } from 'react';
import { vistaPrevia } from '../../base/hoja/plantilla.ts';
import type { DocumentoReporte } from '../../base/tipos/reporte.ts';
import { Boton } from '../../ui/piezas/controles/Boton.tsx';
import { Modal } from '../../ui/piezas/ventanas/Modal.tsx';
import { MarcoDeHoja } from './MarcoDeHoja.tsx';

export interface PropiedadesDeVistaDeLaHoja {
  open: boolean;
  componer: () => Promise<DocumentoReporte>;
  onCerrar: () => void;
}

/** Así sale en papel, pintada por la misma plantilla. */
export const VistaDeLaHoja = ({ open, componer, onCerrar }: PropiedadesDeVistaDeLaHoja) => (
  <Modal
    open={open}
    onClose={onCerrar}
    wide
    glass
    className="modal-hoja"
    title="Así sale la hoja"
    sub="Al guardar, se parte en páginas carta y cada una lleva su número."
    footer={<Boton onClick={onCerrar}>Regresar</Boton>}
  >
    <Hoja componer={componer} />
  </Modal>
);

const noSePudo = (motivo: string): DocumentoReporte => ({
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
  const [html, setHtml] = useState<string | null>(null);
  const alAbrir = useRef(componer);
  useEffect(() => {
    let sigue = true;
    alAbrir
      .current()
      .catch((error: unknown) => {
        if (error instanceof FaltaParaComponer) return noSePudo(error.message);
        console.error('[exportador] no se pudo componer la hoja:', error);
        return noSePudo('');
      })
      .then((documento) => sigue && setHtml(vistaPrevia(documento)));
    return () => {
      sigue = false;
    };
  }, []);
  return html === null ? <p role="status">Componiendo la hoja…</p> : <MarcoDeHoja html={html} />;
}
