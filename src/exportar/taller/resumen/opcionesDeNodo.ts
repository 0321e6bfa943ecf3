/*
 * Builds the menu of a node according to its kind and whether it sits in a folder. Options that
 * change the tree are handlers that pass a function to setArbol; viewing, renaming and editing are
 * left to the caller's callbacks.
 */
import {
  actualizarNodo,
  deshacerCarpeta,
  desplazarNodo,
  duplicarNodo,
  quitarNodo,
  sacarDeCarpeta,
} from '../../../reglas/taller/arbol.ts';
import type { HojaTaller, NodoTaller } from '../../../reglas/taller/tipos.ts';
import type { GrupoDeMenu, OpcionDeMenu } from '../../../ui/componentes/listas/Menu.tsx';
import type { DocumentoEnUso } from '../useDocumentoTaller.ts';

interface Propiedades {
  nodo: NodoTaller;
  /** Está dentro de una carpeta. */
  dentro: boolean;
  setArbol: DocumentoEnUso['setArbol'];
  alVer: () => void;
  alRenombrar: () => void;
  onEditar: (hoja: HojaTaller) => void;
}

/** Lo que se puede hacer con algo del PDF. */
export function opcionesDeNodo(propiedades: Propiedades): GrupoDeMenu[] {
  const { nodo, dentro, setArbol, alVer, alRenombrar, onEditar } = propiedades;
  const { id } = nodo;
  // Returns the handler without running it, so nothing changes until the option is chosen, and the
  // change then applies to the tree of that moment.
  const cambiar = (cambio: (arbol: NodoTaller[]) => NodoTaller[]) => () => setArbol(cambio);
  const poner = (cambios: object) => cambiar((arbol) => actualizarNodo(arbol, id, cambios));

  const suyas: OpcionDeMenu[] = [{ texto: 'Ver lo que lleva', hacer: alVer }];
  if (nodo.tipo === 'pieza') suyas.push({ texto: 'Editar en el taller', hacer: () => onEditar(nodo) });
  suyas.push({ texto: 'Cambiar el nombre', hacer: alRenombrar });
  // With no introduction, a single space is stored along with the flag. The row's field trims it,
  // so it starts blank, and on leaving it saves the trimmed text and lowers the flag.
  if (nodo.tipo === 'carpeta')
    suyas.push({
      texto: nodo.intro?.trim() ? 'Editar el texto introductorio' : 'Agregar un texto introductorio',
      hacer: poner({ intro: nodo.intro || ' ', editandoIntro: true }),
    });
  if (nodo.tipo === 'pieza') {
    // An undefined mostrarTitulo counts as visible, so the first use stores false and the next one
    // true.
    const oculto = nodo.mostrarTitulo === false;
    suyas.push({
      texto: oculto ? 'Poner su título en el PDF' : 'Quitar su título del PDF',
      hacer: poner({ mostrarTitulo: oculto }),
    });
  }
  suyas.push(
    { texto: 'Duplicar', hacer: cambiar((arbol) => duplicarNodo(arbol, id)) },
    { texto: 'Subir', hacer: cambiar((arbol) => desplazarNodo(arbol, id, -1)) },
    { texto: 'Bajar', hacer: cambiar((arbol) => desplazarNodo(arbol, id, 1)) },
  );
  if (dentro)
    suyas.push({ texto: 'Sacar de la carpeta', hacer: cambiar((arbol) => sacarDeCarpeta(arbol, id)) });
  if (nodo.tipo === 'carpeta')
    suyas.push({
      texto: 'Deshacer la carpeta (deja lo de dentro)',
      hacer: cambiar((arbol) => deshacerCarpeta(arbol, id)),
    });
  // Kept out of suyas so that it forms its own last group. quitarNodo returns several things, and
  // the tree is the first.
  const quitar: OpcionDeMenu = {
    texto: nodo.tipo === 'carpeta' ? 'Quitar la carpeta y lo de dentro' : 'Quitar del PDF',
    peligro: true,
    hacer: cambiar((arbol) => quitarNodo(arbol, id)[0]),
  };
  return [{ opciones: suyas }, { opciones: [quitar] }];
}
