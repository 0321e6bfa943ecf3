import { deleteApp, initializeApp } from 'firebase/app';
import { connectAuthEmulator, initializeAuth, inMemoryPersistence, signInAnonymously } from 'firebase/auth';
import {
  connectFirestoreEmulator,
  initializeFirestore,
  memoryLocalCache,
  terminate,
} from 'firebase/firestore';
import { connectFunctionsEmulator, getFunctions, httpsCallable } from 'firebase/functions';
import type { Nube } from './index.ts';

export type Computadora = Awaited<ReturnType<typeof abrirComputadora>>;

/**
 * Una computadora para las pruebas: su propia identidad y su propia memoria, en el mismo proceso.
 * Con `tiendaId` ya está vinculada.
 */
export async function abrirComputadora(nube: Nube, tiendaId: string | null = null) {
  const app = initializeApp({ apiKey: 'local', projectId: 'tarvi-local' }, `equipo-${crypto.randomUUID()}`);
  const auth = initializeAuth(app, { persistence: inMemoryPersistence });
  connectAuthEmulator(auth, `http://127.0.0.1:${nube.puertos.identidad}`, { disableWarnings: true });
  const db = initializeFirestore(app, { localCache: memoryLocalCache() });
  connectFirestoreEmulator(db, '127.0.0.1', nube.puertos.base);
  const funciones = getFunctions(app, 'us-central1');
  connectFunctionsEmulator(funciones, '127.0.0.1', nube.puertos.funciones);

  const { user } = await signInAnonymously(auth);
  if (tiendaId) {
    nube.vincular(user.uid, tiendaId);
    await user.getIdToken(true);
  }
  return {
    app,
    auth,
    db,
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
