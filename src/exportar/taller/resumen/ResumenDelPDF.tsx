/*
 * Shows the whole PDF tree in order and is where its rows, the grouping form, the drag and the
 * preview meet. The tree and title come from outside and are changed through their setters, while
 * the ticked ids and the previewed node are local. Rows report ticks, views and drops upwards;
 * drops end in moverNodo, and the form's actions run over the ticked nodes and then clear the
 * ticks.
 */
import { type DragEvent, useState } from 'react';
import {
  agruparEnCarpeta,
  buscarNodo,
  moverNodo,
  quitarNodo,
  SIN_TITULO,
  sacarDeCarpeta,
} from '../../../reglas/taller/arbol.ts';
import type { HojaTaller, NodoTaller } from '../../../reglas/taller/tipos.ts';
import { Boton } from '../../../ui/componentes/controles/Boton.tsx';
import { IconEye } from '../../../ui/componentes/iconos/iconos.ts';
import type { DocumentoEnUso } from '../useDocumentoTaller.ts';
import { AgruparElegidos } from './AgruparElegidos.tsx';
import { RenglonDeNodo } from './RenglonDeNodo.tsx';
import { useArrastre } from './useArrastre.ts';
import { VerNodo } from './VerNodo.tsx';
import './ResumenDelPDF.css';

interface Propiedades
  extends Pick<DocumentoEnUso, 'arbol' | 'setArbol' | 'titulo' | 'setTitulo' | 'setTaller'> {
  /** La que se está armando en el taller. */
  abierta: string | null;
  /**
   * Reached from a row's menu and from the preview, in both cases only for nodes of kind pieza.
   */
  onEditar: (hoja: HojaTaller) => void;
  onVerHoja: () => void;
}

/** El PDF como va a salir, en orden. */
export function ResumenDelPDF({
  arbol,
  setArbol,
  titulo,
  setTitulo,
  setTaller,
  abierta,
  onEditar,
  onVerHoja,
}: Propiedades) {
  // Ids in the order they were ticked. It may still hold ids of nodes that have since left the
  // tree, so read elegidos instead.
  const [marcados, setMarcados] = useState<readonly string[]>([]);
  // Holds the node itself, not its id, so the preview shows it as it was when it was opened.
  const [visto, setVisto] = useState<NodoTaller | null>(null);
  // A null destination comes from the strip at the end of the list; from a row it is that row's
  // id.
  const arrastre = useArrastre((id, destino, zona) =>
    setArbol((antes) => moverNodo(antes, id, destino, zona)),
  );
  // Drops ids that are no longer in the tree: with a and b ticked, removing b from its own menu
  // leaves only a, and the form counts one.
  const elegidos = marcados.filter((id) => buscarNodo(arbol, id));

  const conCadaUno = (cambio: (arbol: NodoTaller[], id: string) => NodoTaller[]) => {
    // Chains the change through the chosen ids in a single setArbol. For a and b it is
    // cambio(cambio(antes, a), b), so each step receives the tree the previous one left.
    setArbol((antes) => elegidos.reduce(cambio, antes));
    // With no ticks left, the grouping form disappears together with its drafts.
    setMarcados([]);
  };
  const alFinal = {
    // The browser fires drop only on elements that cancel dragover.
    onDragOver: (evento: DragEvent) => evento.preventDefault(),
    onDrop: (evento: DragEvent) => {
      evento.preventDefault();
      // Null means no target row; the strip using these handlers exists only while something is
      // being dragged.
      arrastre.soltar(null);
    },
  };
  return (
    <aside className="card rs" aria-label="Resumen del PDF">
      <header className="rs-cab">
        <h3>Resumen del PDF</h3>
        <input
          className="input"
          aria-label="Título del documento"
          placeholder="Título del documento: Reporte a la medida"
          maxLength={70}
          value={titulo}
          onChange={({ target }) => setTitulo(target.value)}
        />
      </header>
      {elegidos.length > 0 && (
        <AgruparElegidos
          cuantos={elegidos.length}
          alAgrupar={(nombre, intro) => {
            // The introduction may be empty, but the name may not: a blank one becomes SIN_TITULO.
            // Only the arbol part of the result is kept.
            setArbol((antes) => agruparEnCarpeta(antes, elegidos, nombre || SIN_TITULO, intro).arbol);
            setMarcados([]);
          }}
          alSacar={() => conCadaUno(sacarDeCarpeta)}
          alQuitar={() => conCadaUno((antes, id) => quitarNodo(antes, id)[0])}
          alCancelar={() => setMarcados([])}
        />
      )}
      <div className="rs-cuerpo">
        {arbol.length === 0 ? (
          <p className="rs-vacia">
            Todavía no has agregado nada. Arma una hoja en el taller y pulsa «Agregar al PDF».
          </p>
        ) : (
          <ul className="rs-arbol">
            {arbol.map((nodo) => (
              <RenglonDeNodo
                key={nodo.id}
                nodo={nodo}
                nivel={0}
                abierta={abierta}
                setArbol={setArbol}
                setTaller={setTaller}
                elegidos={elegidos}
                alMarcar={(id) =>
                  setMarcados(
                    elegidos.includes(id) ? elegidos.filter((otro) => otro !== id) : [...elegidos, id],
                  )
                }
                arrastre={arrastre}
                alVer={setVisto}
                onEditar={onEditar}
              />
            ))}
          </ul>
        )}
        {arrastre.llevado && (
          <p className="rs-final" {...alFinal}>
            Suelta aquí para ponerlo al final, fuera de las carpetas
          </p>
        )}
      </div>
      <footer className="rs-pie">
        <p>Arrastra para ordenar. Marca varias para agruparlas en una carpeta.</p>
        <Boton icono={IconEye} disabled={arbol.length === 0} onClick={onVerHoja}>
          Ver cómo sale la hoja
        </Boton>
      </footer>
      <VerNodo nodo={visto} onCerrar={() => setVisto(null)} onEditar={onEditar} />
    </aside>
  );
}
