import type { ContenidoDeCopia, CopiaLeida, PuenteRespaldos } from '../../base/tipos/puente.ts';
import { HORAS_ENTRE_RESPALDOS } from '../../reglas/respaldo/mensajes.datos.ts';
import { guardarFirme } from '../memoriaFirme.ts';
import { guardarLocal, leerLocal } from '../memoriaLocal.ts';

/** Las copias en esta computadora. Sin la aplicación de escritorio no hay dónde guardarlas. */

const puente = (): Partial<PuenteRespaldos> | undefined => globalThis.window?.app?.respaldos;

type Falla<Codigo> = { ok: false; codigo: Codigo; error?: string };
const SIN_PUENTE: Falla<'SinPuente'> = { ok: false, codigo: 'SinPuente' };
const NO_SE_PUDO: Falla<'NoSePudo'> = { ok: false, codigo: 'NoSePudo' };

export const hayPuenteDeRespaldos = (): boolean => !!puente()?.guardar;

/** La tienda de la que esta persona puede hacer copias y restaurarlas: solo el dueño, y no en la de demostración. */
export const tiendaPorRespaldar = ({ esDueno, tiendaId }: { esDueno: boolean; tiendaId: string | null }) =>
  esDueno && hayPuenteDeRespaldos() ? tiendaId : null;

const claveDelUltimo = (tiendaId: string | null | undefined) =>
  `tarvi.respaldo.ultimo.${tiendaId || 'sin-tienda'}`;

/** La copia de hoy, si se guardó sola y nadie la ha abierto: la siguiente le toma el lugar. */
const REEMPLAZABLE = 'tarvi.respaldo.reemplazable';

/** Si ya toca un respaldo automático: después de un corte, o cuando el último tiene más de veinte horas. */
export function tocaRespaldo(
  tiendaId: string | null,
  { porCorte = false, ahora = Date.now() }: { porCorte?: boolean; ahora?: number } = {},
): boolean {
  const ultimo = Math.max(0, Number(leerLocal(claveDelUltimo(tiendaId))) || 0);
  // Uno "de mañana" se hizo con el reloj mal puesto: no dice cuándo fue.
  return porCorte || Math.abs(ahora - ultimo) > HORAS_ENTRE_RESPALDOS * 3_600_000;
}

/** Lo que contesta el escritorio, o null si no contesta o falla: una copia que no se pudo nunca tira la página. */
async function preguntar<T>(pregunta: () => Promise<T> | undefined): Promise<T | null> {
  try {
    return (await pregunta()) ?? null;
  } catch {
    return null;
  }
}

export async function guardarRespaldoLocal(
  tiendaId: string,
  contenido: ContenidoDeCopia,
  etiqueta: 'antes-de-restaurar' | 'automatica' | null = null,
) {
  const guardar = puente()?.guardar;
  if (!guardar) return SIN_PUENTE;
  const carga = { tiendaId, contenido, etiqueta, reemplaza: leerLocal(REEMPLAZABLE) };
  const respuesta = (await preguntar(() => guardar(carga))) ?? NO_SE_PUDO;
  if (respuesta.ok && etiqueta !== 'antes-de-restaurar') {
    guardarLocal(claveDelUltimo(tiendaId), String(Date.now()));
    guardarFirme(REEMPLAZABLE, etiqueta ? respuesta.nombre : '');
  }
  return respuesta;
}

export async function guardarRespaldoComo(tiendaId: string, contenido: ContenidoDeCopia) {
  const guardarComo = puente()?.guardarComo;
  if (!guardarComo) return SIN_PUENTE;
  return (await preguntar(() => guardarComo({ tiendaId, contenido }))) ?? NO_SE_PUDO;
}

export async function listarRespaldos(tiendaId: string) {
  const lista = await preguntar(() => puente()?.lista?.(tiendaId));
  return lista ?? { ok: false as const, respaldos: [] };
}

async function paraRestaurar(leer: () => Promise<CopiaLeida>) {
  const copia = (await preguntar(leer)) ?? NO_SE_PUDO;
  if (copia.ok && copia.nombre === leerLocal(REEMPLAZABLE)) guardarFirme(REEMPLAZABLE, '');
  return copia;
}

export async function leerRespaldo(tiendaId: string, nombre: string) {
  const leer = puente()?.leer;
  if (!leer) return SIN_PUENTE;
  return paraRestaurar(() => leer({ tiendaId, nombre }));
}

export async function elegirRespaldo() {
  const elegir = puente()?.elegir;
  if (!elegir) return SIN_PUENTE;
  return paraRestaurar(elegir);
}

export const abrirCarpetaDeRespaldos = (): void => void puente()?.abrirCarpeta?.();

/** Si aquí hubo una tienda, aunque el navegador ya no recuerde cuál. */
export async function huboTienda(): Promise<boolean> {
  const respuesta = await preguntar(() => puente()?.hay?.());
  return respuesta?.ok === true && respuesta.hay;
}

/** Lo que esa tienda tenía por subir, según el escritorio; null si no sabe. */
export async function leerPorSubir(tiendaId: string): Promise<string | null> {
  const respuesta = await preguntar(() => puente()?.porSubir?.(tiendaId));
  return respuesta?.ok ? respuesta.nota : null;
}

const porAnotar = new Map<string, string>();
let anotando = false;

/** De una en una: si el disco tarda, la siguiente lleva lo último. */
export async function anotarPorSubir(tiendaId: string, nota: string): Promise<void> {
  porAnotar.set(tiendaId, nota);
  if (anotando) return;
  anotando = true;
  for (const [id, ultima] of porAnotar) {
    porAnotar.delete(id);
    await preguntar(() => puente()?.anotarPorSubir?.({ tiendaId: id, nota: ultima }));
  }
  anotando = false;
}
