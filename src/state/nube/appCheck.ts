/*
 * Starts App Check at most once until it is forgotten, and keeps the outcome in module state that
 * callers read without waiting. iniciarAppCheck settles whether there is a usable key and a
 * suitable environment; comprobarAppCheck later asks for a real token and replaces the state with
 * what it learned. When the start left no instance, the check reports the recorded reason instead
 * of contacting the service.
 */
import type { FirebaseApp } from '@firebase/app';
import {
  type AppCheck,
  getToken,
  initializeAppCheck,
  ReCaptchaEnterpriseProvider,
} from '@firebase/app-check';
import { ajustesDeAppCheck, esReal, puertosLocales } from './ajustes.ts';

/** `token` es null mientras no se sabe. */
export interface EstadoAppCheck {
  configurado: boolean;
  token: boolean | null;
  error: string | null;
}

const SIN_EMPEZAR: EstadoAppCheck = { configurado: false, token: null, error: null };

const LLAVE_DE_EJEMPLO =
  'FIREBASE_APPCHECK_SITE_KEY tiene todavía el texto de ejemplo: App Check no tendrá pase y las funciones que lo piden contestarán 401.';
const EN_ESCRITORIO =
  'App Check no se activa en la ventana de escritorio: reCAPTCHA la congela al minimizarla o maximizarla y, con la página abierta desde un archivo, nunca daría un pase válido.';

let estado = SIN_EMPEZAR;
let empezado = false;
let instancia: AppCheck | null = null;

const mensajeDe = (error: unknown) => (error instanceof Error ? error.message : String(error));

export const appCheckAhora = (): EstadoAppCheck => estado;

export function iniciarAppCheck(app: FirebaseApp): void {
  if (empezado) return;
  // Set before the settings are looked at, so a start that was turned down is not repeated until
  // olvidarAppCheck.
  empezado = true;
  const { llave, aviso } = ajustesDeAppCheck();
  if (aviso) estado = { configurado: false, token: false, error: aviso };
  else if (llave && !esReal(llave)) {
    estado = { configurado: false, token: false, error: LLAVE_DE_EJEMPLO };
    return;
  }
  // No key, or the local cloud, is not a failure of the start, so the state stays as it was.
  if (!llave || puertosLocales()) return;
  if (window.app) {
    estado = { configurado: false, token: null, error: EN_ESCRITORIO };
    return;
  }
  try {
    const provider = new ReCaptchaEnterpriseProvider(llave);
    instancia = initializeAppCheck(app, { provider, isTokenAutoRefreshEnabled: true });
    estado = { configurado: true, token: null, error: null };
  } catch (error) {
    estado = { configurado: true, token: false, error: mensajeDe(error) };
    console.error('[firebase] App Check no arrancó:', mensajeDe(error));
  }
}

/** Pide un pase para saber si App Check funciona. */
export async function comprobarAppCheck(): Promise<EstadoAppCheck> {
  const { llave } = ajustesDeAppCheck();
  if (!instancia) {
    const sinLlave = 'No hay FIREBASE_APPCHECK_SITE_KEY.';
    // A reason recorded at the start wins; the general messages only fill in when there was none.
    const error = estado.error ?? (llave ? 'App Check no llegó a arrancar.' : sinLlave);
    estado = { configurado: llave !== '', token: false, error };
    return estado;
  }
  try {
    // False lets the library reuse a token that is still valid instead of forcing a new one.
    const { token } = await getToken(instancia, false);
    estado = { configurado: true, token: token !== '', error: null };
  } catch (error) {
    const { code } = error as { code?: string };
    const texto = code ? `${code} — ${mensajeDe(error)}` : mensajeDe(error);
    estado = { configurado: true, token: false, error: texto };
  }
  return estado;
}

export function olvidarAppCheck(): void {
  // Clears only this module's variables, which lets the next iniciarAppCheck run its checks again.
  empezado = false;
  instancia = null;
  estado = SIN_EMPEZAR;
}
