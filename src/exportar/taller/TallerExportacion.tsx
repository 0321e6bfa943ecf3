/*
 * Lays out the workshop: a top bar, a body that shows either the open sheet or the section
 * browser, and the PDF summary beside them. The tree, the title and the open sheet come in through
 * `doc`; the route, the notice and the waiting exit live here. Choosing in the browser calls
 * `abrir`, which starts a sheet with a null id; `guardar` copies that sheet into the tree and
 * gives it an id; `editar` brings a copy of a tree node back as the open sheet. Leaving from the
 * bar or by editing another node passes through `salirA`, which holds the move while there are
 * changes.
 */
import { useEffect, useState } from 'react';
import { actualizarNodo, buscarNodo, tieneCambios } from '../../reglas/taller/arbol.ts';
import { nuevoIdTaller } from '../../reglas/taller/crear.ts';
import type { ContextoDeHoja, EntradaDeRuta, HojaTaller } from '../../reglas/taller/tipos.ts';
import { leerDocumentoTaller, suscribirDocumentoTaller } from '../../state/taller.ts';
import { BarraDelTaller } from './BarraDelTaller.tsx';
import { HojaDelTaller } from './hoja/HojaDelTaller.tsx';
import { NavegadorDeSecciones } from './navegador/NavegadorDeSecciones.tsx';
import { ResumenDelPDF } from './resumen/ResumenDelPDF.tsx';
import type { AbrirHoja } from './tipos.ts';
import type { DocumentoEnUso } from './useDocumentoTaller.ts';
import './TallerExportacion.css';

const AVISO_MS = 3500;

interface Propiedades {
  doc: DocumentoEnUso;
  onVerHoja: () => void;
}

/**
 * Stands in for the context of a node that carries no `origen`, so that it can still be opened for
 * editing.
 */
const DE_LA_TIENDA: ContextoDeHoja = { fuente: 'tienda', ids: ['tienda'] };

/** Se elige qué poner, se arma en una hoja y se acomoda en el PDF. */
export function TallerExportacion({ doc, onVerHoja }: Propiedades) {
  const { arbol, setArbol, titulo, setTitulo, taller: hoja, setTaller } = doc;
  const [ruta, setRuta] = useState<EntradaDeRuta[]>(hoja?.ruta ?? []);
  const [aviso, setAviso] = useState('');
  /** A dónde se iba cuando se preguntó por los cambios. */
  const [pendiente, setPendiente] = useState<(() => void) | null>(null);

  // When the store notifies, the route follows the sheet it reports and a waiting exit is dropped,
  // because that exit was prepared for the earlier state. What the subscription returns is handed
  // to React as the effect's cleanup.
  useEffect(
    () =>
      suscribirDocumentoTaller(({ taller }) => {
        setRuta(taller?.ruta ?? []);
        setPendiente(null);
      }),
    [],
  );
  // A different notice cancels the previous timer, so an old one cannot erase a newer text early.
  useEffect(() => {
    if (!aviso) return;
    const reloj = setTimeout(() => setAviso(''), AVISO_MS);
    return () => clearTimeout(reloj);
  }, [aviso]);

  // The null id marks a sheet that has no node in the tree yet. A request without `fuente` or
  // `ids` falls back to the whole store.
  const abrir: AbrirHoja = (peticion, suRuta, elementos = []) => {
    const { titulo: nombre, fuente, ids, sugerencia = [] } = peticion;
    setTaller({
      id: null,
      titulo: nombre || 'Hoja nueva',
      contexto: { fuente: fuente ?? 'tienda', ids: ids ?? ['tienda'], sugerencia },
      lienzo: { elementos },
      ruta: suRuta,
      cambios: false,
    });
    setRuta(suRuta);
  };

  /** Se pudo quitar del resumen con ella abierta. */
  const yaEsta = typeof hoja?.id === 'string' && buscarNodo(arbol, hoja.id) !== null;
  // A sheet with a null id and one whose node was removed from the summary both take the insert
  // branch and get a new id; only a node still in the tree is updated in place.
  const guardar = () => {
    if (!hoja) return;
    // The tree gets its own copy, so it shares no objects with the sheet that stays open.
    const lienzo = structuredClone(hoja.lienzo);
    const id = yaEsta ? hoja.id! : nuevoIdTaller('n');
    if (yaEsta) setArbol((antes) => actualizarNodo(antes, id, { titulo: hoja.titulo, lienzo }));
    else {
      const nodo: HojaTaller = {
        id,
        tipo: 'pieza',
        titulo: hoja.titulo || 'Hoja',
        mostrarTitulo: true,
        lienzo,
        origen: { contexto: hoja.contexto, ruta },
      };
      setArbol((antes) => [...antes, nodo]);
    }
    // The open sheet takes the node's id here; without it, a second save would append another node
    // instead of updating this one.
    setTaller({ ...hoja, id, cambios: false });
    setPendiente(null);
    setAviso(yaEsta ? 'Cambios guardados en el PDF.' : 'Agregado al PDF: está en el resumen, a la derecha.');
  };

  /** Una hoja con cambios no se cierra sin preguntar. */
  const salirA = (ir: () => void) => {
    // React calls a function passed to a setter, so `ir` is wrapped: passing it bare would run the
    // exit at once and store its result.
    if (tieneCambios(hoja)) setPendiente(() => ir);
    else ir();
  };
  const irA = (otra: EntradaDeRuta[]) =>
    salirA(() => {
      setTaller(null);
      setRuta(otra);
    });
  const editar = ({ id }: HojaTaller) =>
    salirA(() => {
      // Como está ahora: puede ser la misma que se acaba de agregar.
      const nodo = buscarNodo(leerDocumentoTaller().arbol, id);
      if (nodo?.tipo !== 'pieza') return;
      const { contexto = DE_LA_TIENDA, ruta: suRuta = [] } = nodo.origen ?? {};
      // The sheet works on a clone of the node's canvas, so the tree keeps the saved one until
      // `guardar` runs.
      setTaller({
        id,
        titulo: nodo.titulo,
        contexto,
        lienzo: structuredClone(nodo.lienzo ?? { elementos: [] }),
        ruta: suRuta,
        cambios: false,
      });
      setRuta(suRuta);
    });

  const cerrarPregunta = (alFinal: (() => void) | null) => {
    setPendiente(null);
    alFinal?.();
  };
  return (
    <div className="taller">
      <div className="taller-izquierda">
        <BarraDelTaller
          ruta={ruta}
          hoja={hoja}
          irA={irA}
          aviso={aviso}
          preguntando={pendiente !== null}
          alQuedarse={() => cerrarPregunta(null)}
          alAgregar={() => {
            // Saving comes first because the exit may close or replace the sheet. `pendiente` is
            // this render's value, so it still holds the exit although `guardar` has just cleared
            // the state.
            guardar();
            cerrarPregunta(pendiente);
          }}
          alSalir={() => cerrarPregunta(pendiente)}
        />
        <div className="taller-cuerpo">
          {hoja ? (
            <HojaDelTaller taller={hoja} yaEsta={yaEsta} setTaller={setTaller} onAgregar={guardar} />
          ) : (
            <NavegadorDeSecciones
              ruta={ruta}
              setRuta={setRuta}
              abrir={abrir}
              setArbol={setArbol}
              setAviso={setAviso}
            />
          )}
        </div>
      </div>
      <ResumenDelPDF
        arbol={arbol}
        setArbol={setArbol}
        titulo={titulo}
        setTitulo={setTitulo}
        setTaller={setTaller}
        abierta={hoja?.id ?? null}
        onEditar={editar}
        onVerHoja={onVerHoja}
      />
    </div>
  );
}
