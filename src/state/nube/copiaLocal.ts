import { doc, getDoc } from '@firebase/firestore/lite';
import { cumplir } from '../cumplir.ts';
import {
  abrirLugarAparte,
  type LugarDeLaCopia,
  lugarComun,
  lugarDeLaCopia,
  usarLugar,
} from '../oyente/lugarDeLaCopia.ts';
import { obtenerDbDirecta } from './conexion.ts';
import { hayQueTirarla, pedirOtraCopia, yaSeTiro } from './copiaPorTirar.ts';
import { rutaTienda } from './esquema.ts';
import { leerRecibidas } from './recibidas.ts';
import { tiendaGuardada } from './recordada.ts';
import { rescatarFila } from './rescate.ts';

/*
 * La copia local de la nube no guarda nada que no esté en otra parte: si la dejó una versión que la escribía de otro
 * modo, está dañada o ya ocupa demasiado, se tira entera y la tienda se baja de nuevo.
 */

/** Sube cuando cambia cómo escribe Firestore en el disco. Es la versión de una base vacía, que se lee sin abrirla. */
const FORMATO = 2;
const MARCA = 'tarvi.copia';

const TOPE_BYTES = 2e9;
/** Lo que se espera a la nube antes de abrir con la copia que hay. */
const PACIENCIA_MS = 4_000;

/** Va antes de que nadie abra la base de datos. */
export async function prepararCopia(): Promise<void> {
  const comun = lugarComun();
  // En un navegador la escucha el hilo de la pantalla, donde Firestore solo abre las del lugar común.
  const suyo = (window.app && (await abrirLugarAparte())) || comun;
  const lugar = await elegirLugar(suyo, comun);
  usarLugar(lugar);
  await leerRecibidas(lugar);
}

async function elegirLugar(suyo: LugarDeLaCopia, comun: LugarDeLaCopia): Promise<LugarDeLaCopia> {
  // La que hay sigue sirviendo mientras no se pueda bajar otra.
  if (await estaVigente(suyo)) {
    if (!(hayQueTirarla() && (await contestaLaNube()))) return suyo;
  } else if (suyo !== comun && (await estaVigente(comun)) && !(await contestaLaNube())) return comun;
  for (const { bases } of new Set([comun, suyo])) await tirarCopia(bases);
  if (suyo !== comun) await tirarBases(comun.bases, 'tarvi.foto.');
  yaSeTiro();
  (await cumplir(suyo.bases.open(MARCA, FORMATO))).close();
  return suyo;
}

const estaVigente = async ({ bases }: LugarDeLaCopia): Promise<boolean> =>
  (await bases.databases()).some(({ name, version }) => name === MARCA && version === FORMATO);

async function tirarCopia(bases: IDBFactory): Promise<void> {
  await tirarBases(bases, MARCA);
  await tirarBases(bases, 'tarvi.envios.'); // el diario de la 0.0.13
  await tirarBases(bases, 'firestore/', rescatarFila);
}

async function tirarBases(
  bases: IDBFactory,
  prefijo: string,
  antes?: (base: IDBDatabase) => Promise<void>,
): Promise<void> {
  for (const { name = '' } of await bases.databases()) {
    if (!name.startsWith(prefijo)) continue;
    if (antes) {
      const base = await cumplir(bases.open(name));
      await antes(base).finally(() => base.close());
    }
    await cumplir(bases.deleteDatabase(name));
  }
}

/** Estar en una red no es tener internet: el módem sigue prendido cuando falla el servicio. */
async function contestaLaNube(): Promise<boolean> {
  const tiendaId = tiendaGuardada();
  if (!tiendaId || !navigator.onLine) return false;
  const contesto = getDoc(doc(obtenerDbDirecta(), rutaTienda(tiendaId))).then(() => true);
  const tardo = new Promise<false>((seguir) => setTimeout(() => seguir(false), PACIENCIA_MS));
  return Promise.race([contesto, tardo]).catch(() => false);
}

/** Tirarla con la tienda abierta la cerraría: se hace la próxima vez. */
export async function pesarCopia(): Promise<void> {
  const { usage = 0 } = await lugarDeLaCopia().pesar();
  if (usage > TOPE_BYTES) pedirOtraCopia();
}
