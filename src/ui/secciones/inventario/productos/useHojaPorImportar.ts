import { useEffect, useRef, useState } from 'react';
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
import { porTurnos } from '../../../../state/porTurnos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useAlAbrir } from '../../../piezas/comunes/useAlAbrir.ts';
import { type HojaLeida, leerLibro } from '../../../temas/productos/libros.ts';

export interface HojaElegida extends HojaLeida, EncabezadosDeHoja {
  archivo: string;
}

/** El archivo que se eligió y en qué columna viene cada dato. */
export function useHojaPorImportar(open: boolean) {
  const [hoja, setHoja] = useState<HojaElegida | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [leyendo, setLeyendo] = useState(false);
  /** Cada lectura lleva su número: la de una ventana que se cerró ya no cuenta. */
  const lectura = useRef(0);
  useAlAbrir(open, () => {
    setHoja(null);
    setError(null);
    setLeyendo(false);
  });
  useEffect(() => {
    if (open) return () => void lectura.current++;
  }, [open]);

  const leer = async (archivo: File) => {
    const esta = ++lectura.current;
    setLeyendo(true);
    setError(null);
    const libro = await leerLibro(archivo);
    if (esta !== lectura.current) return;
    setLeyendo(false);
    const [primera] = libro.hojas;
    if (primera) setHoja({ ...primera, ...detectarEncabezados(primera.matriz), archivo: archivo.name });
    else setError(libro.error);
  };
  const ponerColumna = (campo: CampoImportacion, columna: number | undefined) =>
    setHoja((antes) => antes && { ...antes, mapa: { ...antes.mapa, [campo]: columna } });

  return { hoja, error, leyendo, leer, ponerColumna };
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
  useEffect(() => {
    if (!hoja || !activa || faltaUnaColumna(hoja)) return;
    let vigente = true;
    const catalogo = { productos, categorias, deBaja: idsDadosDeBaja(bajas) };
    void porTurnos(revisarFilasImportacion(hoja, catalogo), () => vigente).then((resumen) => {
      if (vigente && resumen) setRevision({ de: hoja, resumen });
    });
    return () => {
      vigente = false;
    };
  }, [hoja, activa, productos, categorias, bajas]);
  return revision && revision.de === hoja ? revision.resumen : null;
}
