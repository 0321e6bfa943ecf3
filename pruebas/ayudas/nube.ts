import { setTimeout as esperar } from 'node:timers/promises';
import { leerPase } from '../../plataforma/nube/comun.ts';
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
  let pase = await pagina.evaluate(tomarPase, 0);
  for (; !pase; pase = await pagina.evaluate(tomarPase, 0)) await esperar(100);
  const { uid } = pase;
  nube.vincular(uid, tiendaId);
  if (nombre) {
    nube.escribir(`tiendas/${tiendaId}/dispositivos/${uid}`, { nombre, creado: new Date() });
    const registro = JSON.stringify({ id: uid, nombre });
    await pagina.evaluate(
      ([clave, valor]) => localStorage.setItem(clave!, valor!),
      [`tarvi.dispositivo.${tiendaId}`, registro],
    );
  }
  await pagina.reload();
  // La página pudo guardar su pase al mismo tiempo, y el vencido se perdió: se vence otra vez.
  for (let vez = 1; leerPase((await pagina.evaluate(tomarPase, null))?.texto).tiendaId !== tiendaId; vez++) {
    await esperar(100);
    if (vez % 50 > 0) continue;
    await pagina.evaluate(tomarPase, 0);
    await pagina.reload();
  }
}

/**
 * El pase con que la página demuestra quién es; null si todavía no tiene identidad. `vence` cambia hasta cuándo
 * vale desde que se recargue: con uno nuevo, la página sabe si ya es de otra tienda.
 */
export async function tomarPase(vence: number | null): Promise<{ uid: string; texto: string } | null> {
  const BASE = 'firebaseLocalStorageDb';
  const ALMACEN = 'firebaseLocalStorage';
  type Guardado = {
    value: { uid: string; stsTokenManager?: { accessToken: string; expirationTime: number } };
  };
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
      const { uid, stsTokenManager: pase } = guardado.value;
      if (!pase) continue;
      if (vence !== null) {
        pase.expirationTime = vence;
        await cumplir(registros.put(guardado));
      }
      return { uid, texto: pase.accessToken };
    }
    return null;
  } finally {
    base.close();
  }
}
