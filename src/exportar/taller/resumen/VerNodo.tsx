/*
 * Modal that previews one node of the PDF: a pieza as a read-only canvas, a comun as a short
 * description, and a folder as its title, introduction and children, drawn by recursion. Only a
 * pieza gets the edit button, which hands the node back to the caller.
 */
import { SECCIONES_REPORTE } from '../../../reglas/papel/secciones.datos.ts';
import { SIN_TITULO } from '../../../reglas/taller/arbol.ts';
import { resolverPeriodoTaller } from '../../../reglas/taller/periodos.ts';
import { resumenDeNodo } from '../../../reglas/taller/resumenDeNodo.ts';
import type { HojaTaller, NodoComun, NodoTaller } from '../../../reglas/taller/tipos.ts';
import { EditorLienzo } from '../../../ui/compartido/taller/lienzo/EditorLienzo.tsx';
import { useMientrasSeVa } from '../../../ui/componentes/comunes/useMientrasSeVa.ts';
import { Boton } from '../../../ui/componentes/controles/Boton.tsx';
import { Modal } from '../../../ui/componentes/ventanas/Modal.tsx';

interface Propiedades {
  nodo: NodoTaller | null;
  onCerrar: () => void;
  onEditar: (hoja: HojaTaller) => void;
}

export function VerNodo({ nodo, onCerrar, onEditar }: Propiedades) {
  // visto can outlast nodo: when nodo turns null the modal gets open as false but still has
  // contents to show while it closes. Everything below therefore reads visto, and only open looks
  // at nodo.
  const visto = useMientrasSeVa(nodo, nodo?.id ?? null)?.valor;
  if (!visto) return null;
  return (
    <Modal
      open={nodo !== null}
      onClose={onCerrar}
      amplio
      glass
      title={visto.titulo || SIN_TITULO}
      sub={resumenDeNodo(visto, new Date())}
      footer={
        <>
          <Boton tipo="discreto" onClick={onCerrar}>
            Regresar
          </Boton>
          {visto.tipo === 'pieza' && (
            <Boton
              tipo="principal"
              onClick={() => {
                // Closes the preview first, then passes on visto, already narrowed to a pieza.
                onCerrar();
                onEditar(visto);
              }}
            >
              Editar
            </Boton>
          )}
        </>
      }
    >
      <LoQueLleva nodo={visto} nivel={0} />
    </Modal>
  );
}

/**
 * The node opened is level 0, its children 1, and so on; only folders write the level to the page.
 */
function LoQueLleva({ nodo, nivel }: { nodo: NodoTaller; nivel: number }) {
  if (nodo.tipo === 'comun') return <SeccionComun nodo={nodo} />;
  // The title is hidden only by an explicit false, and a sheet with no lienzo shows an empty
  // canvas.
  if (nodo.tipo === 'pieza')
    return (
      <section className="ver-nodo">
        {nodo.mostrarTitulo !== false && <h4>{nodo.titulo}</h4>}
        <EditorLienzo soloVer elementos={nodo.lienzo?.elementos ?? []} />
      </section>
    );
  return (
    <section className="ver-nodo" data-nivel={nivel}>
      <h4>{nodo.titulo || SIN_TITULO}</h4>
      {nodo.intro?.trim() && <p>{nodo.intro}</p>}
      {nodo.hijos.map((hijo) => (
        <LoQueLleva key={hijo.id} nodo={hijo} nivel={nivel + 1} />
      ))}
      {nodo.hijos.length === 0 && <p>Carpeta vacía.</p>}
    </section>
  );
}

function SeccionComun({ nodo: { titulo, contenido, periodo } }: { nodo: NodoComun }) {
  // May find nothing. The node's own title wins over the catalogue's.
  const seccion = SECCIONES_REPORTE.find(({ id }) => id === contenido);
  return (
    <section className="ver-nodo">
      <h4>{titulo || seccion?.titulo}</h4>
      <p>
        {seccion?.detalle}. Periodo: {resolverPeriodoTaller(periodo, new Date())?.nombre ?? '—'}. Se imprime
        con las tablas del reporte común; míralo en «Ver cómo sale la hoja».
      </p>
    </section>
  );
}
