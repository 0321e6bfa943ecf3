import { type FirebaseApp, getApps, initializeApp } from '@firebase/app';
import {
  type Auth,
  browserLocalPersistence,
  connectAuthEmulator,
  getAuth,
  indexedDBLocalPersistence,
  initializeAuth,
  onIdTokenChanged,
} from '@firebase/auth';
import {
  connectFirestoreEmulator as conectarDirecta,
  setLogLevel as contarDeDirecta,
  type Firestore as Directa,
  getFirestore as obtenerDirecta,
} from '@firebase/firestore/lite';
import { connectFunctionsEmulator, type Functions, getFunctions } from '@firebase/functions';
import { estadoFirebase, opcionesDeApp, puertosLocales } from './ajustes.ts';
import { iniciarAppCheck, olvidarAppCheck } from './appCheck.ts';
import { guardarOtraVez } from './identidadGuardada.ts';

const REGION = 'us-central1';
const LOCAL = '127.0.0.1';

let app: FirebaseApp | null = null;
let directa: Directa | null = null;
let auth: Auth | null = null;
let funciones: Functions | null = null;

/** Lanza un error con el motivo cuando faltan ajustes: pregunta antes a `estadoFirebase`. */
export function obtenerApp(): FirebaseApp {
  if (app) return app;
  const { motivo } = estadoFirebase();
  if (motivo) throw new Error(motivo);
  app = getApps().find(({ name }) => name === '[DEFAULT]') ?? initializeApp(opcionesDeApp());
  iniciarAppCheck(app);
  return app;
}

/** La base sin copia local: cada lectura y cada escritura es una petición, que llega o falla. */
export function obtenerDbDirecta(): Directa {
  if (directa) return directa;
  obtenerAuth(); // sin ella abierta, las peticiones saldrían sin decir de qué equipo son
  // Que la nube rechace lo repetido es lo normal: no hay que contar en cada caso todo lo que llevaba.
  contarDeDirecta('silent');
  directa = obtenerDirecta(obtenerApp());
  const puertos = puertosLocales();
  if (puertos) conectarDirecta(directa, LOCAL, puertos.base);
  return directa;
}

export function obtenerAuth(): Auth {
  auth ??= conectarAuth(obtenerApp());
  return auth;
}

function conectarAuth(app: FirebaseApp): Auth {
  let nueva: Auth;
  try {
    nueva = initializeAuth(app, { persistence: [indexedDBLocalPersistence, browserLocalPersistence] });
  } catch {
    return getAuth(app);
  }
  onIdTokenChanged(nueva, (usuario) => guardarOtraVez(app, usuario));
  const puertos = puertosLocales();
  if (puertos) connectAuthEmulator(nueva, `http://${LOCAL}:${puertos.identidad}`, { disableWarnings: true });
  return nueva;
}

/** El único cliente de las funciones de la nube. */
export function funcionesNube(): Functions {
  if (funciones) return funciones;
  obtenerAuth(); // sin ella abierta, las llamadas saldrían sin decir de qué equipo son
  funciones = getFunctions(obtenerApp(), REGION);
  const puertos = puertosLocales();
  if (puertos) connectFunctionsEmulator(funciones, LOCAL, puertos.funciones);
  return funciones;
}

/** La próxima vez todo se vuelve a pedir. */
export function reiniciarFirebase(): void {
  app = null;
  directa = null;
  auth = null;
  funciones = null;
  olvidarAppCheck();
}
