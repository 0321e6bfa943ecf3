/** Dónde esperan en esta computadora. Aparte, para saber si hay alguna sin cargar lo demás. */
export const CLAVE_FICHAS = 'tarvi.aparatos.fichas.v1';
