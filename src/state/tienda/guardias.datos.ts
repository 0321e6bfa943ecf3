import type { IdPermiso } from '../../reglas/configuracion/permisos.datos.ts';
import type { NombreDeAccion } from './dominios.ts';

/** Lo que hace cualquiera que esté adentro; lo que depende de con qué se pida lo revisa la acción misma. */
export const DE_TODOS = [
  'registrarMovimiento',
  'apuntarHistorial',
  'agregar',
  'agregarPorCodigo',
  'setCantidad',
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
  'registrarAperturaCajon',
  'marcarBajaAvisada',
  'cobrar',
  'asegurarHistorial',
  'registrarSolicitud',
  'descartarSolicitud',
  'resolverSolicitud',
  'hacerRespaldo',
  'restaurarRespaldo', // solo el dueño: lo revisan estas dos
  'cancelarRestauracion',
  'guardarConfig', // depende de la sección
  'cerrarSesion',
  'listarComputadoras',
  'toast',
  'quitarLoLogrado',
] as const satisfies readonly NombreDeAccion[];

/** El permiso que pide cada una de las demás, en el orden de los dominios. Sin él, una acción nueva no compila. */
export const PERMISO_DE_ACCION: Readonly<
  Record<Exclude<NombreDeAccion, (typeof DE_TODOS)[number]>, IdPermiso>
> = {
  setPrecioManual: 'precioCaja',
  setTotalPactado: 'precioCaja',

  abrirCaja: 'caja',
  cerrarCaja: 'caja',
  corregirConteo: 'caja',
  movimientoCaja: 'efectivo',
  salidaDeCaja: 'efectivo',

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

  apuntarCifraPrevia: 'reportes',
  quitarCifraPrevia: 'reportes',

  revertirCambios: 'editarProductos',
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
