import { useCallback, useEffect, useMemo, useState } from 'react';
import type { DocumentoTaller } from '../../reglas/taller/tipos.ts';
import { guardarDocumentoTaller, leerDocumentoTaller, suscribirDocumentoTaller } from '../../state/taller.ts';

type Cambio<T> = T | ((antes: T) => T);

export interface DocumentoEnUso extends DocumentoTaller {
  setArbol: (cambio: Cambio<DocumentoTaller['arbol']>) => void;
  setTitulo: (titulo: string) => void;
  setTaller: (cambio: Cambio<DocumentoTaller['taller']>) => void;
}

/** El documento del taller. Se guarda al cambiarlo, no después: un tutorial pudo haberlo apartado para entonces. */
export function useDocumentoTaller(): DocumentoEnUso {
  const [documento, setDocumento] = useState(leerDocumentoTaller);
  useEffect(() => suscribirDocumentoTaller(setDocumento), []);

  const cambiar = useCallback(
    <C extends keyof DocumentoTaller>(campo: C, cambio: Cambio<DocumentoTaller[C]>) => {
      const antes = leerDocumentoTaller();
      const valor =
        typeof cambio === 'function'
          ? (cambio as (antes: DocumentoTaller[C]) => DocumentoTaller[C])(antes[campo])
          : cambio;
      const nuevo = { ...antes, [campo]: valor };
      guardarDocumentoTaller(nuevo);
      setDocumento(nuevo);
    },
    [],
  );
  return useMemo(
    () => ({
      ...documento,
      setArbol: (cambio) => cambiar('arbol', cambio),
      setTitulo: (titulo) => cambiar('titulo', titulo),
      setTaller: (cambio) => cambiar('taller', cambio),
    }),
    [documento, cambiar],
  );
}
