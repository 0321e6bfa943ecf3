import { deleteApp, initializeApp } from '@firebase/app';
import {
  connectAuthEmulator,
  indexedDBLocalPersistence,
  initializeAuth,
  inMemoryPersistence,
  signInAnonymously,
} from '@firebase/auth';
import {
  connectFirestoreEmulator,
  initializeFirestore,
  memoryLocalCache,
  persistentLocalCache,
  terminate,
} from '@firebase/firestore';
import {
  getFirestore as abrirDirecto,
  connectFirestoreEmulator as conectarDirecto,
  setLogLevel as contarDeDirecto,
} from '@firebase/firestore/lite';
import { connectFunctionsEmulator, getFunctions, httpsCallable } from '@firebase/functions';
import type { Nube } from './index.ts';

export type Computadora = Awaited<ReturnType<typeof abrirComputadora>>;

interface Opciones {
  /** Con un disco, lo guardado sigue ahí al apagarla y abrirla otra vez con el mismo nombre. */
  disco?: string;
}

/**
 * Una computadora para las pruebas: su propia identidad y su propia memoria, en el mismo proceso.
 * Con `tiendaId` ya está vinculada.
 */
export async function abrirComputadora(nube: Nube, tiendaId: string | null = null, { disco }: Opciones = {}) {
  const nombre = disco ?? `equipo-${crypto.randomUUID()}`;
  const app = initializeApp({ apiKey: 'local', projectId: 'tarvi-local' }, nombre);
  const auth = initializeAuth(app, { persistence: disco ? indexedDBLocalPersistence : inMemoryPersistence });
  connectAuthEmulator(auth, `http://127.0.0.1:${nube.puertos.identidad}`, { disableWarnings: true });
  const db = initializeFirestore(app, { localCache: disco ? persistentLocalCache() : memoryLocalCache() });
  connectFirestoreEmulator(db, '127.0.0.1', nube.puertos.base);
  contarDeDirecto('error'); // que la nube rechace algo es parte de lo que se prueba
  const directo = abrirDirecto(app);
  conectarDirecto(directo, '127.0.0.1', nube.puertos.base);
  const funciones = getFunctions(app, 'us-central1');
  connectFunctionsEmulator(funciones, '127.0.0.1', nube.puertos.funciones);

  await auth.authStateReady();
  const conocida = auth.currentUser;
  const user = conocida ?? (await signInAnonymously(auth)).user;
  if (tiendaId && !conocida) {
    nube.vincular(user.uid, tiendaId);
    await user.getIdToken(true);
  }
  return {
    app,
    auth,
    db,
    /** La misma base con peticiones sueltas: sin copia local y sin escuchar. */
    directo,
    uid: user.uid,
    async llamar<T = Record<string, unknown>>(funcion: string, datos: unknown): Promise<T> {
      return (await httpsCallable(funciones, funcion)(datos)).data as T;
    },
    async apagar(): Promise<void> {
      await terminate(db);
      await deleteApp(app);
    },
  };
}
