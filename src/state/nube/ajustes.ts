import { leerPuertos, PUERTOS_NUBE, type PuertosNube } from '../../base/puertosNube.ts';

/**
 * De dónde salen los ajustes de la nube:
 *
 * - Al construir la página, de las variables `FIREBASE_*` y `ADMIN_FIREBASE_*` (`.env.ejemplo` las lista).
 *   Con `FIREBASE_EMULADORES=true` se usa la nube local, en los puertos de `FIREBASE_PUERTOS`.
 * - Al abrirla, de su dirección: `?nube=8080-9099-5001` usa la nube local en esos puertos (base de datos,
 *   identidad y funciones) y no hace falta ningún otro ajuste.
 */
const NECESARIOS = [
  'FIREBASE_API_KEY',
  'FIREBASE_AUTH_DOMAIN',
  'FIREBASE_PROJECT_ID',
  'FIREBASE_STORAGE_BUCKET',
  'FIREBASE_MESSAGING_SENDER_ID',
  'FIREBASE_APP_ID',
] as const;

type Necesario = (typeof NECESARIOS)[number];
type Opcional =
  | 'FIREBASE_APPCHECK_SITE_KEY'
  | 'FIREBASE_EMULADORES'
  | 'FIREBASE_PUERTOS'
  | 'ADMIN_FIREBASE_APP_ID'
  | 'ADMIN_FIREBASE_APPCHECK_SITE_KEY';

const MARCAS_DE_EJEMPLO = /^(tu[-_]|cambia|reemplaza|pon[-_]|your[-_]|xxx|todo\b|<)/i;

const escrito = (nombre: Necesario | Opcional): string => String(import.meta.env[nombre] ?? '').trim();

/** Lleno y sin el texto de ejemplo. */
export const esReal = (valor: string): boolean => valor !== '' && !MARCAS_DE_EJEMPLO.test(valor);

/** Solo en el programa o en esta misma máquina: un enlace de internet no puede cambiar de nube a nadie. */
function puertosDeLaDireccion(): PuertosNube | null {
  const { protocol, hostname, search } = globalThis.location ?? {};
  const deAqui = protocol === 'file:' || hostname === '127.0.0.1' || hostname === 'localhost';
  return deAqui ? leerPuertos(new URLSearchParams(search).get('nube')) : null;
}

/** Los puertos de la nube local, o null si la página usa la de internet. */
export function puertosLocales(): PuertosNube | null {
  const pedidos = puertosDeLaDireccion();
  if (pedidos) return pedidos;
  return escrito('FIREBASE_EMULADORES') === 'true'
    ? (leerPuertos(escrito('FIREBASE_PUERTOS')) ?? PUERTOS_NUBE)
    : null;
}

const ajuste = (nombre: Necesario): string =>
  escrito(nombre) || (puertosDeLaDireccion() ? 'tarvi-local' : '');

export interface EstadoFirebase {
  listo: boolean;
  faltan: string[];
  motivo: string | null;
}

export function estadoFirebase(): EstadoFirebase {
  const faltan = NECESARIOS.filter((nombre) => !ajuste(nombre));
  const motivo = `Falta configurar Firebase. Copia .env.ejemplo como .env.local y llena ${faltan.join(', ')}.`;
  return faltan.length === 0 ? { listo: true, faltan, motivo: null } : { listo: false, faltan, motivo };
}

const ADMIN_INCOMPLETO =
  'Los ajustes de administración están incompletos o tienen el texto de ejemplo, así que se usan los del punto de venta. En la versión de administración App Check no tendrá pase y sus funciones contestarán 401.';

/** La versión de administración cambia la aplicación y su llave de App Check juntas, o ninguna. */
function ajustesDeAplicacion() {
  const appId = escrito('ADMIN_FIREBASE_APP_ID');
  const llave = escrito('ADMIN_FIREBASE_APPCHECK_SITE_KEY');
  if (esReal(appId) && esReal(llave)) return { appId, llave, aviso: null };
  return {
    appId: ajuste('FIREBASE_APP_ID'),
    llave: escrito('FIREBASE_APPCHECK_SITE_KEY'),
    aviso: appId || llave ? ADMIN_INCOMPLETO : null,
  };
}

export const opcionesDeApp = () => ({
  apiKey: ajuste('FIREBASE_API_KEY'),
  authDomain: ajuste('FIREBASE_AUTH_DOMAIN'),
  projectId: ajuste('FIREBASE_PROJECT_ID'),
  storageBucket: ajuste('FIREBASE_STORAGE_BUCKET'),
  messagingSenderId: ajuste('FIREBASE_MESSAGING_SENDER_ID'),
  appId: ajustesDeAplicacion().appId,
});

/** `llave`: la de App Check, vacía si no hay; `aviso`: lo que está mal en los ajustes de administración. */
export function ajustesDeAppCheck(): { llave: string; aviso: string | null } {
  const { llave, aviso } = ajustesDeAplicacion();
  return { llave, aviso };
}
