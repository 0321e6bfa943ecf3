import { setTimeout as esperar } from 'node:timers/promises';
import { abrirNube, type Nube, type OpcionesNube, PUERTOS_LIBRES } from '../../plataforma/nube/index.ts';
import type { Programa } from './programa.ts';

/** Una nube local para una sola prueba, en puertos libres. */
export const abrirNubePropia = (opciones: OpcionesNube = {}): Promise<Nube> =>
  abrirNube({ puertos: PUERTOS_LIBRES, ...opciones });

/** Deja la computadora en esa tienda, como si alguien hubiera escrito la llave. Sin `nombre`, la tienda se lo pide. */
export async function vincular(
  { pagina }: Programa,
  nube: Nube,
  tiendaId: string,
  nombre: string | null = 'Caja',
): Promise<void> {
  let uid = await pagina.evaluate(vencerPase);
  for (; uid === null; uid = await pagina.evaluate(vencerPase)) await esperar(100);
  nube.vincular(uid, tiendaId);
  if (nombre) {
    nube.escribir(`tiendas/${tiendaId}/dispositivos/${uid}`, { nombre, creado: new Date() });
    const registro = JSON.stringify({ id: uid, nombre });
    await pagina.evaluate(
      ([llave, valor]) => localStorage.setItem(llave!, valor!),
      [`tarvi.dispositivo.${tiendaId}`, registro],
    );
  }
  await pagina.reload();
}

/**
 * Caduca el pase con que la página demuestra quién es, para que al recargar pida uno que ya diga su
 * tienda. Devuelve quién es, o null si todavía no tiene identidad.
 */
async function vencerPase(): Promise<string | null> {
  const BASE = 'firebaseLocalStorageDb';
  const ALMACEN = 'firebaseLocalStorage';
  type Guardado = { value: { uid?: string; stsTokenManager?: { expirationTime: number } } };
  const cumplir = <T>(peticion: IDBRequest<T>) =>
    new Promise<T>((listo, fallar) => {
      peticion.onsuccess = () => listo(peticion.result);
      peticion.onerror = () => fallar(peticion.error);
    });

  // Abrirla antes que su dueño la crearía vacía.
  if (!(await indexedDB.databases()).some(({ name }) => name === BASE)) return null;
  const base = await cumplir(indexedDB.open(BASE));
  try {
    const registros = base.transaction(ALMACEN, 'readwrite').objectStore(ALMACEN);
    for (const guardado of (await cumplir(registros.getAll())) as Guardado[]) {
      if (!guardado.value.stsTokenManager) continue;
      guardado.value.stsTokenManager.expirationTime = 0;
      await cumplir(registros.put(guardado));
      return guardado.value.uid ?? null;
    }
    return null;
  } finally {
    base.close();
  }
}
