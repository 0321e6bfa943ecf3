import { createHash, createPublicKey, verify } from 'node:crypto';
import { createReadStream } from 'node:fs';
import { pipeline } from 'node:stream/promises';
import { esRegistro } from '../src/base/registro.ts';
import type { NotasDeVersion, RenglonHistorial } from '../src/base/tipos/actualizaciones.ts';
import { APP_ID, PAQUETE } from './identidad.ts';

/** El sitio que sirve las actualizaciones y nada más. */
export const SITIO = 'tarvi-actualizaciones';
export const URL_BASE = `https://${SITIO}.web.app/win`;
export const MANIFIESTO = 'manifiesto.json';
export const FIRMA = 'manifiesto.json.sig';
/** Versión del formato del manifiesto, no del programa. */
export const FORMATO = 1;

/** Topes de lo que se pinta en la pantalla de la tienda. */
export const TOPE_TITULO = 120;
export const TOPE_RENGLON = 300;
export const TOPE_RENGLONES = 30;
const TOPE_HISTORIAL = 200;
const TOPE_TAMANO = 2 * 1024 ** 3;

/** Lo que se ofrece, dicho y firmado por quien publica. Campos de más se ignoran. */
export interface ManifiestoDeActualizacion {
  formato: number;
  appId: string;
  paquete: string;
  version: string;
  archivo: string;
  /** En base64. */
  sha512: string;
  tamano: number;
  publicada: string;
  visible: boolean;
  notas?: NotasDeVersion | null;
  historial: RenglonHistorial[];
  /** Bytes que baja quien ya tiene cierta versión. */
  descargaDesde?: Record<string, number> | null;
}

export type LecturaDeManifiesto =
  | { ok: true; manifiesto: ManifiestoDeActualizacion }
  | { ok: false; codigo: 'FirmaInvalida' | 'ManifiestoIlegible' | 'ManifiestoInvalido'; motivo: string };

/** Lo que el instalador automático dice que bajaría. */
export interface DescripcionDelFeed {
  version?: string;
  files?: { url: string; sha512: string; size?: number }[];
}

const VERSION = /^(0|[1-9]\d*)\.(0|[1-9]\d*)\.(0|[1-9]\d*)$/;

export const esVersion = (valor: unknown): valor is string =>
  typeof valor === 'string' && VERSION.test(valor);

export function compararVersiones(a: string, b: string): -1 | 0 | 1 {
  if (!esVersion(a) || !esVersion(b)) throw new Error(`Versión ilegible: ${a} / ${b}`);
  const [deA, deB] = [a.split('.').map(Number), b.split('.').map(Number)];
  const donde = deA.findIndex((parte, i) => parte !== deB[i]);
  if (donde < 0) return 0;
  return deA[donde]! < deB[donde]! ? -1 : 1;
}

export const nombreInstalador = (version: string): string => `Tarvi-Setup-${version}.exe`;

/** La firma tiene que ser el mismo texto que se escribió, no cualquiera que dé los mismos bytes. */
export function verificarFirma(bytes: Uint8Array, firma: string, llavePublica: string): boolean {
  try {
    const texto = firma.trim();
    const decodificada = Buffer.from(texto, 'base64');
    if (decodificada.length !== 64 || decodificada.toString('base64') !== texto) return false;
    const llave = createPublicKey(llavePublica);
    return llave.asymmetricKeyType === 'ed25519' && verify(null, bytes, llave, decodificada);
  } catch {
    return false;
  }
}

const esEntero = (valor: unknown, minimo: number, maximo = Number.MAX_SAFE_INTEGER): valor is number =>
  Number.isInteger(valor) && (valor as number) >= minimo && (valor as number) <= maximo;

const esFecha = (valor: unknown): boolean =>
  typeof valor === 'string' &&
  /^\d{4}-\d{2}-\d{2}(T[\d:.]+(Z|[+-]\d{2}:\d{2})?)?$/.test(valor) &&
  !Number.isNaN(Date.parse(valor));

const esTexto = (valor: unknown, tope: number): boolean =>
  typeof valor === 'string' && valor.trim() !== '' && valor.length <= tope;

const sonRenglones = (valor: unknown): boolean =>
  valor == null ||
  (Array.isArray(valor) &&
    valor.length <= TOPE_RENGLONES &&
    valor.every((uno) => esTexto(uno, TOPE_RENGLON)));

export const notasValidas = (notas: unknown): boolean =>
  notas == null ||
  (esRegistro(notas) &&
    esTexto(notas.titulo, TOPE_TITULO) &&
    sonRenglones(notas.agregado) &&
    sonRenglones(notas.corregido));

const esRenglonDeHistorial = (renglon: unknown): boolean =>
  esRegistro(renglon) &&
  esVersion(renglon.version) &&
  esFecha(renglon.fecha) &&
  esEntero(renglon.tamano, 1) &&
  renglon.notas != null &&
  notasValidas(renglon.notas);

/** Lo primero que no cuadra en el manifiesto, o null cuando todo está bien. */
function quePasaCon(m: unknown, appId: string, paquete: string): string | null {
  if (!esRegistro(m)) return 'vacío';
  const decir = (valor: unknown) => (typeof valor === 'string' ? valor : JSON.stringify(valor));
  if (m.formato !== FORMATO) return `formato ${decir(m.formato)} (se esperaba ${FORMATO})`;
  // Un manifiesto bueno de otro programa, firmado con la misma llave, no se instala aquí.
  if (m.appId !== appId) return `appId ${decir(m.appId)}`;
  if (m.paquete !== paquete) return `paquete ${decir(m.paquete)}`;
  if (!esVersion(m.version)) return `versión ${decir(m.version)}`;
  // Con su versión en el nombre, un manifiesto viejo no puede acompañar al archivo de otra.
  if (m.archivo !== nombreInstalador(m.version)) return `archivo ${decir(m.archivo)}`;
  if (typeof m.sha512 !== 'string' || !/^[A-Za-z\d+/]{86}==$/.test(m.sha512)) return 'sha512';
  const { tamano } = m;
  if (!esEntero(tamano, 1, TOPE_TAMANO)) return 'tamaño';
  if (!esFecha(m.publicada)) return 'fecha';
  if (typeof m.visible !== 'boolean') return 'visible';
  if (m.visible !== (m.notas != null) || !notasValidas(m.notas)) return 'notas';
  if (!Array.isArray(m.historial) || m.historial.length > TOPE_HISTORIAL) return 'historial';
  if (!m.historial.every(esRenglonDeHistorial)) return 'renglón del historial';
  const desde = m.descargaDesde ?? {};
  if (!esRegistro(desde)) return 'descargaDesde';
  const bien = Object.entries(desde).every(
    ([version, bytes]) => esVersion(version) && esEntero(bytes, 0, tamano),
  );
  return bien ? null : 'descargaDesde';
}

/** De los bytes bajados y su firma a un manifiesto en el que se puede confiar, o el motivo para no hacerlo. */
export function leerManifiesto(
  bytes: Uint8Array,
  firma: string,
  llavePublica: string,
  { appId = APP_ID, paquete = PAQUETE }: { appId?: string; paquete?: string } = {},
): LecturaDeManifiesto {
  if (!verificarFirma(bytes, firma, llavePublica))
    return { ok: false, codigo: 'FirmaInvalida', motivo: 'La firma del manifiesto no es válida.' };
  let manifiesto: unknown;
  try {
    manifiesto = JSON.parse(Buffer.from(bytes).toString('utf8'));
  } catch {
    return { ok: false, codigo: 'ManifiestoIlegible', motivo: 'El manifiesto no es un JSON.' };
  }
  const motivo = quePasaCon(manifiesto, appId, paquete);
  return motivo === null
    ? { ok: true, manifiesto: manifiesto as ManifiestoDeActualizacion }
    : { ok: false, codigo: 'ManifiestoInvalido', motivo };
}

/** Nadie firma la descripción del instalador automático: tiene que decir lo mismo que el manifiesto. */
export function cotejarConFeed(
  manifiesto: ManifiestoDeActualizacion,
  feed: DescripcionDelFeed | null | undefined,
): { ok: true } | { ok: false; motivo: string } {
  const no = (motivo: string) => ({ ok: false as const, motivo });
  if (feed?.version !== manifiesto.version)
    return no(`el servidor ofrece ${feed?.version ?? 'nada'} y lo firmado es ${manifiesto.version}`);
  // Baja el primero de la lista.
  const archivo = feed.files?.[0];
  if (!archivo) return no('el servidor no dice qué archivo bajar');
  if (archivo.url !== manifiesto.archivo) return no(`archivo ${archivo.url}`);
  if (archivo.sha512 !== manifiesto.sha512) return no('el sha512 no coincide con el firmado');
  if (archivo.size != null && archivo.size !== manifiesto.tamano)
    return no('el tamaño no coincide con el firmado');
  return { ok: true };
}

/** Lo publicado hasta la versión instalada, lo más nuevo primero. */
export function historialVisible(
  manifiesto: ManifiestoDeActualizacion | null | undefined,
  instalada: string,
): RenglonHistorial[] {
  if (!Array.isArray(manifiesto?.historial) || !esVersion(instalada)) return [];
  return manifiesto.historial
    .filter(({ version }) => esVersion(version) && compararVersiones(version, instalada) <= 0)
    .sort((a, b) => compararVersiones(b.version, a.version));
}

/** Bytes que bajará esta computadora, que ya tiene parte del instalador. */
export function bytesADescargar(manifiesto: ManifiestoDeActualizacion, instalada: string): number {
  const parcial = manifiesto.descargaDesde?.[instalada];
  return Number.isInteger(parcial) ? parcial! : (manifiesto.tamano ?? 0);
}

/** Por partes: el instalador pesa unos 100 MB. */
export async function sha512DeArchivo(ruta: string): Promise<string> {
  const resumen = createHash('sha512');
  await pipeline(createReadStream(ruta), resumen);
  return resumen.digest('base64');
}
