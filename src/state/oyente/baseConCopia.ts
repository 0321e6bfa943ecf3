import type { FirebaseApp } from '@firebase/app';
import {
  CACHE_SIZE_UNLIMITED,
  connectFirestoreEmulator,
  type Firestore,
  getFirestore,
  initializeFirestore,
  persistentLocalCache,
  persistentMultipleTabManager,
  persistentSingleTabManager,
} from '@firebase/firestore';

interface Opciones {
  /** El de la base en la nube local; sin él, se usa la de internet. */
  puerto: number | undefined;
  /** Nadie más tiene abierta la copia. Si dice lo contrario es que a la ventana anterior la mató un apagón. */
  soloUnaVentana: boolean;
}

/** Guarda una copia en la computadora y la mantiene al día. Por aquí no se escribe nada. */
export function abrirBaseConCopia(app: FirebaseApp, { puerto, soloUnaVentana }: Opciones): Firestore {
  let db: Firestore;
  try {
    db = initializeFirestore(app, {
      localCache: persistentLocalCache({
        tabManager: soloUnaVentana
          ? persistentSingleTabManager({ forceOwnership: true })
          : persistentMultipleTabManager(),
        // Con límite, cada cinco minutos limpia la copia entera, y mientras tanto no atiende a nadie.
        cacheSizeBytes: CACHE_SIZE_UNLIMITED,
      }),
      experimentalAutoDetectLongPolling: true,
    });
  } catch {
    return getFirestore(app); // ya estaba abierta, y conectada
  }
  if (puerto !== undefined) {
    connectFirestoreEmulator(db, '127.0.0.1', puerto);
    console.info(`[firebase] Firestore apuntando al EMULADOR (127.0.0.1:${puerto})`);
  }
  return db;
}
