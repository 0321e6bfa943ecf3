import type { DocumentoTaller, HojaAbierta, HojaTaller, NodoTaller } from '../reglas/taller/tipos.ts';
import { guardarFirme } from './memoriaFirme.ts';
import { leerRegistroLocal } from './memoriaLocal.ts';
import { crearValorVivo, useValorVivo } from './valorVivo.ts';

/** Lo que se arma en el taller de exportación: un documento por computadora. */

const CLAVE = 'tarvi.exportador.v1';

const vacio = (): DocumentoTaller => ({ arbol: [], titulo: '', taller: null });

/** El de la persona, mientras un tutorial trabaja con otro. */
let apartado: DocumentoTaller | null = null;
const oyentes = new Set<(documento: DocumentoTaller) => void>();

const completarHoja = <Hoja extends HojaAbierta | HojaTaller>(hoja: Hoja): Hoja => ({
  ...hoja,
  titulo: hoja.titulo ?? '',
  lienzo: { elementos: hoja.lienzo?.elementos ?? [] },
});

/** Una hoja a medias tumbaría el taller, y al volver a abrirlo también. */
function completar(arbol: readonly NodoTaller[] = []): NodoTaller[] {
  return arbol.flatMap((nodo) => {
    if (nodo?.tipo === 'carpeta') return { ...nodo, titulo: nodo.titulo ?? '', hijos: completar(nodo.hijos) };
    if (nodo?.tipo === 'pieza') return completarHoja(nodo);
    return nodo?.tipo === 'comun' ? nodo : [];
  });
}

function leerGuardado(): DocumentoTaller | null {
  const guardado = leerRegistroLocal(CLAVE) as Partial<DocumentoTaller> | null;
  if (!Array.isArray(guardado?.arbol)) return null;
  const { arbol, taller } = guardado;
  return {
    ...vacio(),
    ...guardado,
    arbol: completar(arbol),
    taller: taller?.contexto ? completarHoja(taller) : null,
  };
}

const vivo = crearValorVivo<DocumentoTaller>(() => leerGuardado() ?? vacio());

export const leerDocumentoTaller = vivo.ahora;
export const useDocumentoGuardado = (): DocumentoTaller => useValorVivo(vivo);

export function guardarDocumentoTaller(documento: DocumentoTaller): void {
  vivo.poner(documento);
  if (!apartado) guardarFirme(CLAVE, JSON.stringify(documento));
}

/** Solo avisa cuando un tutorial aparta o devuelve el documento. */
export function suscribirDocumentoTaller(oyente: (documento: DocumentoTaller) => void): () => void {
  oyentes.add(oyente);
  return () => oyentes.delete(oyente);
}

/** Sin guardar: lo que está en el disco siempre fue lo de la persona. */
function cambiarPor(documento: DocumentoTaller): void {
  vivo.poner(documento);
  for (const oyente of [...oyentes]) oyente(documento);
}

export function apartarDocumentoTaller(): void {
  if (apartado) return;
  apartado = structuredClone(leerDocumentoTaller());
  cambiarPor(vacio());
}

export function restaurarDocumentoTaller(): void {
  if (!apartado) return;
  const suyo = apartado;
  apartado = null;
  cambiarPor(suyo);
}

export function agregarAlPDF(nodo: NodoTaller): void {
  const documento = leerDocumentoTaller();
  guardarDocumentoTaller({ ...documento, arbol: [...documento.arbol, nodo] });
}
