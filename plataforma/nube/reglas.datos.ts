/** Lo que cualquier equipo de la tienda lee y escribe. */
export const COLECCIONES_LIBRES = [
  'productos',
  'clientes',
  'categorias',
  'solicitudes',
  'ventas',
  'mermas',
  'cancelaciones',
  'devoluciones',
  'gastos',
  'ingresos',
  'proveedores',
  'recepciones',
  'movimientos',
  'cortes',
  'movsCaja',
  'cifrasPrevias',
  'sesiones',
  'intercambios',
  'promociones',
  'bajas',
  'conteos',
  'devolucionesProveedor',
  'historialCambios',
  'resumenes',
  'caja',
  'config',
];

/** Los campos del documento de la tienda que escriben sus propios equipos. */
export const CAMPOS_DE_LA_TIENDA = ['nombre', 'encargado', 'correo_propietario', 'ultimoMovimientoLocal'];

export const CAMPOS_DE_CORREO = ['para', 'asunto', 'cuerpo', 'estado', 'intentos', 'creado'];
