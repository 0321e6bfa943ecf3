import { doc, getDoc } from 'firebase/firestore/lite';
import { cumplir } from '../cumplir.ts';
import { guardarLocal } from '../memoriaLocal.ts';
import { obtenerDbDirecta } from './conexion.ts';
import { hayQueTirarla, pedirOtraCopia, yaSeTiro } from './copiaPorTirar.ts';
import { rutaTienda } from './esquema.ts';
import { rescatarFila } from './rescate.ts';
import { tiendaGuardada } from './tienda.ts';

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
  const bases = await indexedDB.databases();
  const vigente = bases.some(({ name, version }) => name === MARCA && version === FORMATO);
  // La que hay sigue sirviendo mientras no se pueda bajar otra.
  if (vigente && !(hayQueTirarla() && (await contestaLaNube()))) return;
  for (const { name } of bases) {
    if (name?.startsWith('tarvi.envios.')) indexedDB.deleteDatabase(name); // el diario de la 0.0.13
    if (!name?.startsWith('firestore/')) continue;
    const base = await cumplir(indexedDB.open(name));
    await rescatarFila(base).finally(() => base.close());
    await cumplir(indexedDB.deleteDatabase(name));
  }
  guardarLocal('tarvi.recibidas', null);
  yaSeTiro();
  (await cumplir(indexedDB.open(MARCA, FORMATO))).close();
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
  const { usage = 0 } = await navigator.storage.estimate();
  if (usage > TOPE_BYTES) pedirOtraCopia();
}
