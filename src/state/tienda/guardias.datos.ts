import type { IdPermiso } from '../../reglas/configuracion/permisos.datos.ts';
import type { NombreDeAccion } from './dominios.ts';

/**
 * El permiso que pide cada acción, en el orden de los dominios; null si la hace cualquiera que esté adentro. Una
 * acción nueva no compila hasta que esté aquí.
 */
export const PERMISO_DE_ACCION: Readonly<Record<NombreDeAccion, IdPermiso | null>> = {
  registrarMovimiento: null,
  apuntarHistorial: null,

  agregar: null,
  agregarPorCodigo: null,
  setCantidad: null,
  setPrecioManual: 'precioCaja',
  setTotalPactado: 'precioCaja',
  quitarLinea: null,
  limpiarCarrito: null,
  ponerEnEspera: null,
  retomarEspera: null,
  seleccionarTicket: null,
  agregarTicket: null,
  reemplazarTicket: null,
  ocultarTicket: null,
  tirarTicket: null,
  descartarEspera: null,
  ticketCobrado: null,
  setCobroEnCurso: null,

  abrirCaja: 'caja',
  cerrarCaja: 'caja',
  corregirConteo: 'caja',
  movimientoCaja: 'efectivo',
  salidaDeCaja: 'efectivo',
  registrarAperturaCajon: null,

  registrarGasto: 'efectivo',
  pausarGasto: 'efectivo',
  reactivarGasto: 'efectivo',
  eliminarGasto: 'efectivo',
  registrarIngreso: 'efectivo',
  pausarIngreso: 'efectivo',
  reactivarIngreso: 'efectivo',
  eliminarIngreso: 'efectivo',

  altaCategoria: 'editarProductos',
  renombrarCategoria: 'editarProductos',
  renombrarSubcategoria: 'editarProductos',
  archivarCategoria: 'editarProductos',

  altaProducto: 'altaProductos',
  actualizarProducto: 'editarProductos',
  editarProductos: 'editarProductos',

  importarProductos: 'importar',

  configurarPromocion: 'promociones',
  guardarPromocion: 'promociones',
  quitarPromocion: 'promociones',

  registrarMermas: 'mermas',
  registrarMerma: 'mermas',

  ajustarExistencia: 'mermas',
  registrarConteos: 'mermas',

  registrarBaja: 'bajas',
  ponerEnVenta: 'bajas',
  marcarBajaAvisada: null,

  altaCliente: 'clientes',
  editarCliente: 'clientes',
  abonar: 'fiar',
  corregirAbono: 'corregirFiado',
  perdonarDeuda: 'corregirFiado',

  altaProveedor: 'proveedores',
  actualizarProveedor: 'proveedores',
  eliminarProveedor: 'proveedores',
  abonarProveedor: 'proveedores',

  apartarParaIntercambio: 'bajas',
  regresarIntercambio: 'bajas',
  intercambioSinCambio: 'bajas',

  hacerIntercambio: 'bajas',

  cobrarSaldoProveedor: 'proveedores',
  perderSaldoProveedor: 'proveedores',
  cambiarCobroSaldo: 'proveedores',

  rechazarDevolucion: 'bajas',
  cerrarDevolucionProveedor: 'bajas',

  recibirPedido: 'reabastecer',
  reabastecer: 'reabastecer',

  registrarDevolucion: 'devoluciones',
  devolverDeTicket: 'devoluciones',
  resolverDevolucion: 'devoluciones',

  cobrar: null,

  asegurarHistorial: null,

  apuntarCifraPrevia: 'reportes',
  quitarCifraPrevia: 'reportes',

  registrarSolicitud: null,
  descartarSolicitud: null,
  resolverSolicitud: null,

  revertirCambios: 'editarProductos',

  hacerRespaldo: null,

  restaurarRespaldo: null, // ellas mismas exigen que sea el dueño
  cancelarRestauracion: null,

  guardarConfig: null, // depende de la sección: lo revisa ella

  cerrarSesion: null,

  listarComputadoras: null,

  toast: null,
  quitarLoLogrado: null,
};

/** Lo que se puede hacer desde que abre la tienda. Lo demás espera a que llegue todo, que casi siempre ya llegó. */
export const AL_ABRIR = [
  'registrarMovimiento',
  'apuntarHistorial',
  'agregar',
  'agregarPorCodigo',
  'setCantidad',
  'setPrecioManual',
  'setTotalPactado',
  'quitarLinea',
  'limpiarCarrito',
  'ponerEnEspera',
  'retomarEspera',
  'seleccionarTicket',
  'agregarTicket',
  'reemplazarTicket',
  'ocultarTicket',
  'tirarTicket',
  'descartarEspera',
  'ticketCobrado',
  'setCobroEnCurso',
  'cobrar',
  'abrirCaja',
  'registrarAperturaCajon',
  'asegurarHistorial',
  'guardarConfig',
  'cerrarSesion',
  'listarComputadoras',
  'toast',
  'quitarLoLogrado',
] as const satisfies readonly NombreDeAccion[];

/** Lo que corre aunque traiga un ejemplo de un tutorial. Lo demás lo rechaza, también lo que se agregue después. */
export const CON_EJEMPLOS = [
  'agregar',
  'agregarPorCodigo',
  'setCantidad',
  'setPrecioManual',
  'setTotalPactado',
  'quitarLinea',
  'limpiarCarrito',
  'retomarEspera',
  'seleccionarTicket',
  'agregarTicket',
  'reemplazarTicket',
  'ocultarTicket',
  'tirarTicket',
  'descartarEspera',
  'ticketCobrado',
  'setCobroEnCurso',
  'abrirCaja',
  'cerrarCaja',
  'registrarAperturaCajon',
  'pausarGasto',
  'reactivarGasto',
  'eliminarGasto',
  'pausarIngreso',
  'reactivarIngreso',
  'eliminarIngreso',
  'asegurarHistorial',
  'descartarSolicitud',
  'resolverSolicitud',
  'hacerRespaldo',
  'cancelarRestauracion',
  'guardarConfig',
  'cerrarSesion',
  'listarComputadoras',
  'toast',
  'quitarLoLogrado',
] as const satisfies readonly NombreDeAccion[];
