import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { idsDadosDeBaja } from '../../../../reglas/existencias/bajas.ts';
import { detectarEncabezados, type EncabezadosDeHoja } from '../../../../reglas/productos/hojaDeCalculo.ts';
import {
  type CampoImportacion,
  COLUMNAS_IMPORTACION,
} from '../../../../reglas/productos/importacion.datos.ts';
import {
  type ResumenImportacion,
  revisarFilasImportacion,
} from '../../../../reglas/productos/importacion.ts';
import { conDescansos } from '../../../../state/conDescansos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { type HojaLeida, leerLibro } from '../../../compartido/productos/libros.ts';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';

export interface HojaElegida extends HojaLeida, EncabezadosDeHoja {
  archivo: string;
}

/** El archivo que se eligió y en qué columna viene cada dato. */
export function useHojaPorImportar(open: boolean) {
  const [captura, poner] = useCaptura(open, () => ({
    hoja: null as HojaElegida | null,
    error: null as string | null,
    leyendo: false,
  }));
  /** Cada lectura lleva su número: la de una ventana que se cerró ya no cuenta. */
  const lectura = useRef(0);
  useEffect(() => {
    if (open) return () => void lectura.current++;
  }, [open]);

  const leer = async (elegido: File) => {
    const esta = ++lectura.current;
    poner({ leyendo: true, error: null });
    const libro = await leerLibro(elegido);
    if (esta !== lectura.current) return;
    const [primera] = libro.hojas;
    const { name: archivo } = elegido;
    // Si no se pudo leer, la que ya estaba se queda.
    const hoja = primera && { ...primera, ...detectarEncabezados(primera.matriz), archivo };
    poner({ leyendo: false, error: libro.error, ...(hoja && { hoja }) });
  };
  const ponerColumna = (campo: CampoImportacion, columna: number | undefined) =>
    poner(({ hoja }) => ({ hoja: hoja && { ...hoja, mapa: { ...hoja.mapa, [campo]: columna } } }));

  return { ...captura, leer, ponerColumna };
}

export const faltaUnaColumna = ({ mapa }: HojaElegida): boolean =>
  COLUMNAS_IMPORTACION.some(({ id, obligatorio }) => obligatorio && mapa[id] === undefined);

/** Qué va a pasar con cada renglón; null mientras se revisan. Con `activa` en falso se queda como estaba. */
export function useRevisionDeHoja(hoja: HojaElegida | null, activa: boolean): ResumenImportacion | null {
  const { productos, categorias, bajas } = useStore((t) => ({
    productos: t.productos,
    categorias: t.categorias,
    bajas: t.bajas,
  }));
  const [revision, setRevision] = useState<{ de: HojaElegida; resumen: ResumenImportacion } | null>(null);
  // Antes de pintar: una lista corta se revisa sin que se alcance a ver que se revisa.
  useLayoutEffect(() => {
    if (!hoja || !activa || faltaUnaColumna(hoja)) return;
    let vigente = true;
    const catalogo = { productos, categorias, deBaja: idsDadosDeBaja(bajas) };
    void conDescansos(revisarFilasImportacion(hoja, catalogo), () => vigente).then((resumen) => {
      if (vigente && resumen) setRevision({ de: hoja, resumen });
    });
    return () => {
      vigente = false;
    };
  }, [hoja, activa, productos, categorias, bajas]);
  return revision && revision.de === hoja ? revision.resumen : null;
}
