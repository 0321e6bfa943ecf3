import type { FirebaseApp } from '@firebase/app';
import { type Auth, onAuthStateChanged, type User } from '@firebase/auth';
import { aTiempo } from '../aTiempo.ts';
import { cumplir } from '../cumplir.ts';
import { guardarLocal, leerLocal } from '../memoriaLocal.ts';

/*
 * Sin su identidad, la computadora ya no es de la tienda. Firebase la guarda en una base del navegador y, si ahí no la
 * encuentra, la busca en `localStorage`.
 */

const BASE = 'firebaseLocalStorageDb';
const ALMACEN = 'firebaseLocalStorage';
const claveDe = ({ name, options }: FirebaseApp) => `firebase:authUser:${options.apiKey}:${name}`;

/** Lo que tarda Firebase en tomar la que se le deja. */
const TOMARLA_MS = 10_000;
/** Se queda al recargar y se va al cerrar la ventana. */
const CLAVE_INTENTO = 'tarvi.identidad.intento';
const deLaVentana = () => sessionStorage;

/** Al abrir, Firebase borra la de `localStorage`. Si pierde la suya a medio día, esta es la que queda. */
export function guardarOtraVez(app: FirebaseApp, usuario: User | null): void {
  if (usuario) guardarLocal(claveDe(app), JSON.stringify(usuario));
}

/**
 * Con un disco lento Firebase se cansa de esperar, y dice que no hay ninguna. Va antes de darle otra a la computadora:
 * espera lo que haga falta y, si sigue ahí, se la da.
 */
export async function recuperarIdentidad(auth: Auth): Promise<void> {
  await auth.authStateReady();
  if (auth.currentUser) return;
  const clave = claveDe(auth.app);
  // Si el disco contesta que está dañada, ya no hay qué esperar.
  const guardada = await leerDelDisco(clave).catch(() => null);
  if (!guardada || auth.currentUser) return;
  guardarLocal(clave, JSON.stringify(guardada));
  const laTomo = new Promise<void>((seguir) => {
    const dejar = onAuthStateChanged(auth, (usuario) => {
      if (!usuario) return;
      seguir();
      queueMicrotask(() => dejar());
    });
  });
  // Lo que el navegador dice cuando otra ventana la cambió, y al volver a esta: según dónde la busque, con uno la lee.
  window.dispatchEvent(new StorageEvent('storage', { key: clave }));
  window.dispatchEvent(new Event('focus'));
  await aTiempo(laTomo, TOMARLA_MS).catch((error) => {
    // Si tampoco la toma al volver a cargar la página, ya no sirve.
    if (leerLocal(CLAVE_INTENTO, deLaVentana)) return;
    guardarLocal(CLAVE_INTENTO, 'sí', deLaVentana);
    throw error;
  });
}

async function leerDelDisco(clave: string): Promise<unknown> {
  // Abrirla sin que exista la crearía vacía.
  if (!(await indexedDB.databases()).some(({ name }) => name === BASE)) return null;
  const base = await cumplir(indexedDB.open(BASE));
  try {
    const registro = await cumplir<{ value: unknown } | undefined>(
      base.transaction(ALMACEN).objectStore(ALMACEN).get(clave),
    );
    return registro?.value;
  } finally {
    base.close();
  }
}
