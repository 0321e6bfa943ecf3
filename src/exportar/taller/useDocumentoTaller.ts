/*
 * Joins the saved workshop document with setters for its three editable fields. Each change reads
 * the stored document, replaces one field and saves it at once.
 */
import type { DocumentoTaller } from '../../reglas/taller/tipos.ts';
import { guardarDocumentoTaller, leerDocumentoTaller, useDocumentoGuardado } from '../../state/taller.ts';

type Cambio<T> = T | ((antes: T) => T);

function cambiar<C extends keyof DocumentoTaller>(campo: C, cambio: Cambio<DocumentoTaller[C]>): void {
  // Read at the moment of the change, not taken from the last render, so two changes in a row do
  // not overwrite each other.
  const antes = leerDocumentoTaller();
  const valor =
    typeof cambio === 'function'
      ? (cambio as (antes: DocumentoTaller[C]) => DocumentoTaller[C])(antes[campo])
      : cambio;
  guardarDocumentoTaller({ ...antes, [campo]: valor });
}

/**
 * Created once outside the hook, so the setters keep the same identity between renders.
 */
const CAMBIOS = {
  setArbol: (cambio: Cambio<DocumentoTaller['arbol']>) => cambiar('arbol', cambio),
  setTitulo: (titulo: string) => cambiar('titulo', titulo),
  setTaller: (cambio: Cambio<DocumentoTaller['taller']>) => cambiar('taller', cambio),
};

export type DocumentoEnUso = DocumentoTaller & typeof CAMBIOS;

/** El documento del taller. Se guarda al cambiarlo, no después: un tutorial pudo haberlo apartado para entonces. */
export const useDocumentoTaller = (): DocumentoEnUso => ({ ...useDocumentoGuardado(), ...CAMBIOS });
