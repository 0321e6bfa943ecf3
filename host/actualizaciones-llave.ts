/** Con esta llave se reconoce una versión publicada por nosotros. Otra llave deja sin actualizaciones a quien ya instaló. */
export const LLAVE_PUBLICA = `-----BEGIN PUBLIC KEY-----
MCowBQYDK2VwAyEA7n0aihhtLoZgXtDBLzlY8d+MiQ8VbWNXSDoaaL3nqKI=
-----END PUBLIC KEY-----
`;
