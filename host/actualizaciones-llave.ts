/**
 * Con esta llave se reconoce una versión publicada por nosotros; cambiarla deja sin actualizaciones a quien
 * ya instaló. Todavía nadie publica: la mitad privada de esta no se guardó, y antes de la primera versión va
 * aquí la pareja de la llave de quien la firme.
 */
export const LLAVE_PUBLICA = `-----BEGIN PUBLIC KEY-----
MCowBQYDK2VwAyEA7n0aihhtLoZgXtDBLzlY8d+MiQ8VbWNXSDoaaL3nqKI=
-----END PUBLIC KEY-----
`;
