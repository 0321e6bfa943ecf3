import { idConHora } from '../../base/ids.ts';
import { esRegistro } from '../../base/registro.ts';
import { VERSION } from '../../base/version.ts';
import { EN_BANCO } from '../banco.ts';
import { guardarFirme } from '../memoriaFirme.ts';
import { leerRegistroLocal } from '../memoriaLocal.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { huellaDe, type TextoLegal } from './documentos.ts';
import { DOCUMENTOS_LEGALES } from './documentosLegales.datos.ts';

export interface DocumentoAceptado {
  version: string;
  /** Del texto exacto que se aceptó. */
  huella: string;
}

/** Lo que se aceptó en esta computadora. */
export interface RegistroDeAceptacion {
  id: string | null;
  documentos: Record<string, DocumentoAceptado>;
  /** Milisegundos. */
  aceptadoEn: number;
  /** La de Tarvi cuando se aceptó. */
  version: string;
  /** Las tiendas que ya tienen este registro. */
  subidoA: Record<string, true>;
}

const CLAVE = 'tarvi.legal.aceptacion.v1';
const LARGO_VERSION = 20;

const entradasDe = (valor: unknown) => (esRegistro(valor) ? Object.entries(valor) : []);

const esAceptado = (valor: unknown): valor is DocumentoAceptado =>
  esRegistro(valor) &&
  typeof valor.version === 'string' &&
  typeof valor.huella === 'string' &&
  /^[0-9a-f]{64}$/.test(valor.huella);

/** El registro guardado con solo lo que se entiende; null si no prueba nada. */
export function sanearRegistro(guardado: unknown): RegistroDeAceptacion | null {
  if (!esRegistro(guardado)) return null;
  const { id, aceptadoEn, version } = guardado;
  const documentos = entradasDe(guardado.documentos).flatMap(([doc, valor]) =>
    esAceptado(valor) ? [[doc, { version: valor.version, huella: valor.huella }] as const] : [],
  );
  const cuando = typeof aceptadoEn === 'number' && Number.isFinite(aceptadoEn) ? aceptadoEn : 0;
  if (cuando <= 0 || documentos.length === 0) return null;
  return {
    id: typeof id === 'string' && id ? id : null,
    documentos: Object.fromEntries(documentos),
    aceptadoEn: cuando,
    version: typeof version === 'string' ? version.slice(0, LARGO_VERSION) : '',
    subidoA: Object.fromEntries(
      entradasDe(guardado.subidoA).flatMap(([tienda, si]) => (si === true ? [[tienda, true as const]] : [])),
    ),
  };
}

const registro = crearValorVivo(() => sanearRegistro(leerRegistroLocal(CLAVE)));

export const registroAhora = registro.ahora;
export const alCambiarAceptacion = registro.suscribir;
export const useRegistroLegal = (): RegistroDeAceptacion | null => useValorVivo(registro);

/** Si no se puede guardar, vale mientras la página esté abierta y se vuelve a pedir en la siguiente. */
function guardar(nuevo: RegistroDeAceptacion): void {
  guardarFirme(CLAVE, JSON.stringify(nuevo));
  registro.poner(nuevo);
}

export const pendientes = (
  aceptado: RegistroDeAceptacion | null = registroAhora(),
  documentos: readonly TextoLegal[] = DOCUMENTOS_LEGALES,
): TextoLegal[] => documentos.filter(({ id, version }) => aceptado?.documentos[id]?.version !== version);

export const faltaAceptar = (aceptado = registroAhora()): boolean =>
  !EN_BANCO && pendientes(aceptado).length > 0;

/** Ya se había aceptado algo: se explica qué cambió, no de qué se trata. */
export const esActualizacion = (aceptado = registroAhora()): boolean => aceptado !== null;

/** Para revisar la pantalla sin borrar lo aceptado: `?legal`, solo mientras se desarrolla. */
export const vistaPreviaLegal = (): boolean =>
  import.meta.env.DEV && new URLSearchParams(location.search).has('legal');

/** Guarda la aceptación de todos los documentos; null si faltó marcar uno o no había nada que aceptar. */
export async function aceptar(
  marcados: readonly string[],
  { documentos = DOCUMENTOS_LEGALES, ahora = Date.now() } = {},
): Promise<RegistroDeAceptacion | null> {
  const faltan = pendientes(registroAhora(), documentos);
  if (faltan.length === 0 || faltan.some(({ id }) => !marcados.includes(id))) return null;
  try {
    const aceptados = await Promise.all(
      documentos.map(async (doc) => [doc.id, { version: doc.version, huella: await huellaDe(doc) }] as const),
    );
    const nuevo: RegistroDeAceptacion = {
      id: idConHora('acp', ahora),
      documentos: { ...registroAhora()?.documentos, ...Object.fromEntries(aceptados) },
      aceptadoEn: ahora,
      version: VERSION.slice(0, LARGO_VERSION),
      subidoA: {},
    };
    // Quien esperaba la aceptación para mandar algo está suscrito.
    guardar(nuevo);
    return nuevo;
  } catch {
    return null;
  }
}

/** El mismo registro ya llegó a esa tienda; si mientras subía se aceptó otro, ese sigue pendiente. */
export function marcarSubido(id: string, tiendaId: string): void {
  const actual = registroAhora();
  if (actual?.id === id) guardar({ ...actual, subidoA: { ...actual.subidoA, [tiendaId]: true } });
}
