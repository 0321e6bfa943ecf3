/** Qué se dice de cada error con que puede terminar una llamada a la nube, por su código. */
export const FALLOS = {
  'failed-precondition': {
    codigo: 'SinTienda',
    error: 'Este equipo todavía no está vinculado a una tienda.',
  },
  unauthenticated: {
    codigo: 'SinSesion',
    error: 'No hay conexión con el servidor de Tarvi. Revisa tu internet e inténtalo otra vez.',
  },
  'not-found': {
    codigo: 'SinFuncion',
    error: 'El asistente en la nube todavía no está instalado. Avísanos a soporte.',
  },
  'deadline-exceeded': { codigo: 'TiempoAgotado', error: 'El asistente tardó demasiado en contestar.' },
  'resource-exhausted': {
    codigo: 'LimiteDePeticiones',
    error: 'Hay demasiadas preguntas a la vez. Inténtalo en un momento.',
  },
  unavailable: {
    codigo: 'SinConexion',
    error: 'No se pudo conectar con el asistente. Revisa tu internet.',
  },
} as const;

/**
 * Used by traducirFalloIA when the code, without its "functions/" prefix, has no entry in FALLOS:
 * "functions/internal" ends here, unless its message ends in "[0]", which counts as no connection.
 */
export const FALLO_DESCONOCIDO = {
  codigo: 'ErrorDesconocido',
  error: 'No se pudo hablar con el asistente. Inténtalo otra vez.',
};

/**
 * For a call that did succeed but whose data has no boolean ok, such as null or {}; llamarIA then
 * returns this instead of the data.
 */
export const RESPUESTA_INVALIDA = {
  codigo: 'RespuestaInvalida',
  error: 'El asistente contestó algo que no se pudo leer.',
};
