/** Lo que los equipos de una tienda escriben en su documento; lo demás es del servicio. */
export const CAMPOS_DE_LA_TIENDA = [
  'nombre',
  'encargado',
  'correo_propietario',
  'ultimoMovimientoLocal',
] as const;
