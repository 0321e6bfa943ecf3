/*
 * Shows one legal document in a window, with a numbered index beside the text. Index and text come
 * from the same `secciones` array, so their numbers agree, and `irA` joins them by looking up
 * `data-seccion`. The same jump runs by itself when the window is opened at a section. Where the
 * desktop app offers it, the footer can also save the document as a PDF.
 */
import { useEffect, useRef, useState } from 'react';
import { fechaConAnio } from '../../../base/formatos.ts';
import type { TextoLegal } from '../../../state/legal/documentos.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Modal } from '../../componentes/ventanas/Modal.tsx';
import './Legal.css';

/** El texto ya está en su lugar cuando se busca la sección. */
const ANTES_DE_BUSCAR_MS = 60;

export interface PropiedadesDeLegal {
  /**
   * With `null` nothing is rendered, not even a closed window.
   */
  doc: TextoLegal | null;
  open: boolean;
  onClose: () => void;
  /** Cuándo se aceptó esta versión, en milisegundos. */
  aceptadoEn?: number | null;
  /** Sección en la que se abre. */
  seccion?: string;
}

/** Un documento legal con su índice; en el programa también se guarda en PDF. */
export function Legal({ doc, open, onClose, aceptadoEn, seccion }: PropiedadesDeLegal) {
  const texto = useRef<HTMLDivElement>(null);
  // Searches only inside this document's text. `CSS.escape` keeps an id with quotes or other
  // special characters from breaking the selector, and when nothing matches the call does nothing.
  const irA = (id: string | undefined, behavior: ScrollBehavior) =>
    texto.current?.querySelector(`[data-seccion="${CSS.escape(id ?? '')}"]`)?.scrollIntoView({ behavior });

  // biome-ignore lint/correctness/useExhaustiveDependencies: se busca al abrir y al cambiar de documento
  useEffect(() => {
    if (!open || !seccion) return;
    const reloj = setTimeout(() => irA(seccion, 'instant'), ANTES_DE_BUSCAR_MS);
    // Closing or changing document within the wait cancels the pending jump.
    return () => clearTimeout(reloj);
  }, [open, doc, seccion]);

  // Has to stay below the hooks: React needs the same hooks in each render, with or without a
  // document.
  if (!doc) return null;
  const aceptado = aceptadoEn ? ` · la aceptaste el ${fechaConAnio(aceptadoEn)}` : '';
  // Section titles serve as React keys, so they must be distinct within a document. The `key` on
  // `CopiaEnPDF` gives each document a fresh status, so "Copia guardada." does not carry over to
  // the next one.
  return (
    <Modal
      open={open}
      onClose={onClose}
      amplio
      className="legal"
      title={doc.titulo}
      sub={`Versión ${doc.version} · ${doc.fecha}${aceptado}`}
      footer={
        <>
          <CopiaEnPDF key={doc.id} doc={doc} />
          <Boton onClick={onClose}>Cerrar</Boton>
        </>
      }
    >
      <div className="legal-partes">
        <nav className="legal-indice" aria-label="Contenido">
          <h4>Contenido</h4>
          {doc.secciones.map(({ id, titulo }, i) => (
            <button key={titulo} type="button" onClick={() => irA(id, 'smooth')}>
              {i + 1}. {titulo}
            </button>
          ))}
        </nav>
        {/* biome-ignore lint/a11y/noNoninteractiveTabindex: con el foco aquí, el texto se recorre con las flechas */}
        <div className="legal-texto" ref={texto} tabIndex={0} data-copiable="">
          {doc.intro && <p>{doc.intro}</p>}
          {doc.secciones.map(({ id, titulo, parrafos }, i) => (
            <section key={titulo} data-seccion={id}>
              <h4>
                {i + 1}. {titulo}
              </h4>
              {parrafos.map((parrafo) =>
                Array.isArray(parrafo) ? (
                  <ul key={parrafo[0]}>
                    {parrafo.map((punto) => (
                      <li key={punto}>{punto}</li>
                    ))}
                  </ul>
                ) : (
                  <p key={parrafo}>{parrafo}</p>
                ),
              )}
            </section>
          ))}
        </div>
      </div>
    </Modal>
  );
}

const NO_SE_GUARDO = 'No se pudo guardar la copia. Inténtalo otra vez.';

function CopiaEnPDF({ doc }: { doc: TextoLegal }) {
  const [estado, setEstado] = useState('');
  const [guardando, setGuardando] = useState(false);
  // Exists only where the app provides it; elsewhere the button is not drawn.
  const legal = window.app?.legal;
  if (!legal) return null;

  const guardar = async () => {
    const { titulo, version, fecha, intro, secciones } = doc;
    setGuardando(true);
    setEstado('');
    // A rejected call becomes `null`, so the lines below still run and the button stops showing as
    // busy.
    const resultado = await legal
      .guardarPDF({ documento: { titulo, version, fecha, intro, secciones } })
      .catch(() => null);
    setGuardando(false);
    // Three outcomes: success is announced, a cancelled save leaves the status blank, and anything
    // else, including the `null` from a rejection, shows the error.
    if (resultado?.ok) setEstado('Copia guardada.');
    else if (resultado?.codigo !== 'Cancelado') setEstado(NO_SE_GUARDO);
  };
  return (
    <>
      <span className="legal-estado" role="status">
        {estado}
      </span>
      <Boton ocupado={guardando} textoOcupado="Guardando…" onClick={guardar}>
        Guardar una copia en PDF
      </Boton>
    </>
  );
}
