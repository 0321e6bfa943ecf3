/*
 * Tells, before a task is authorised, why a person may not do it. A table gives each flow a
 * permission, 'dueno', null, or a function that decides from the answers collected so far;
 * porQueNoPuede resolves that entry and compares it with the person. Permissions of store actions
 * are read from PERMISO_DE_ACCION instead of being written again here, so both places ask for the
 * same thing.
 */
import type { SeccionConfig } from '../../base/tipos/config.ts';
import { type IdPermiso, SECCIONES_LIBRES } from '../../reglas/configuracion/permisos.datos.ts';
import { textoSinPermiso } from '../../reglas/configuracion/permisos.ts';
import { PERMISO_DE_ACCION as DE } from '../../state/tienda/guardias.datos.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import type { DatosDeFlujo } from '../../ui/compartido/guiado/tipos.ts';
import { descriptorCampo } from '../edicion/descriptor.ts';

/** null: lo hace quien pueda usar el asistente. */
type Pide = IdPermiso | 'dueno' | null;

/**
 * 'equipo' is settled first, so it belongs to the owner whatever SECCIONES_LIBRES holds.
 */
const deAjuste = (seccion: SeccionConfig): Pide => {
  if (seccion === 'equipo') return 'dueno';
  return SECCIONES_LIBRES.includes(seccion) ? null : 'configuracion';
};

/**
 * Looked up by what comes before the first dot of a field key: 'producto.costo' goes to producto.
 */
const DE_ENTIDAD: Readonly<Record<string, Pide>> = {
  producto: DE.actualizarProducto,
  cliente: DE.editarCliente,
  proveedor: DE.actualizarProveedor,
  categoria: DE.renombrarCategoria,
  gasto: DE.pausarGasto,
  ingreso: DE.pausarIngreso,
  empleado: 'dueno',
};

/**
 * From the particular to the general: the credit limit has its own permission and has to be caught
 * before the cliente entry could answer for it. Then the field's settings section decides, and
 * only without one does the entity.
 */
function deEditar({ clave }: DatosDeFlujo): Pide {
  if (clave === 'cliente.limite') return 'limiteFiado';
  const campo = descriptorCampo(clave);
  if (!campo) return null;
  return campo.seccion ? deAjuste(campo.seccion) : (DE_ENTIDAD[campo.clave.split('.')[0]!] ?? null);
}

/** Lo que la tienda va a pedir al terminar cada tarea, con lo que ya se contestó de ella. */
export const PERMISO_DE_FLUJO: Readonly<Record<string, Pide | ((datos: DatosDeFlujo) => Pide)>> = {
  reabastecer: DE.reabastecer,
  producto: DE.altaProducto,
  promocion: DE.configurarPromocion,
  faltante: null,
  categoria: DE.altaCategoria,
  pedido: null,
  conteo: DE.ajustarExistencia,
  forma: DE.actualizarProducto,

  precio: DE.actualizarProducto,
  abono: DE.abonar,
  perdonar: DE.perdonarDeuda,
  merma: DE.registrarMerma,
  gasto: DE.registrarGasto,
  ingreso: DE.registrarIngreso,
  abrir_caja: DE.abrirCaja,
  salida: DE.salidaDeCaja,
  corte_caja: DE.cerrarCaja,
  pago_proveedor: DE.abonarProveedor,
  devolucion: DE.registrarDevolucion,
  // With nothing chosen yet there is nothing to ask for; 'proveedor' has its own permission and
  // any other choice uses that of eliminarGasto.
  eliminar: ({ que }) => (que === 'proveedor' ? DE.eliminarProveedor : que ? DE.eliminarGasto : null),
  dia_anterior: DE.apuntarCifraPrevia,

  cliente: DE.altaCliente,
  proveedor: DE.altaProveedor,
  recordar: null,
  // Only a price set by hand needs permission; a missing or zero precio counts as none.
  ticket: ({ precio }) => (precio ? DE.setPrecioManual : null),
  reporte_pdf: null,
  mandar_corte: null,
  apariencia: null,
  aparato: null,

  editar: deEditar,
  acceso: 'dueno',
  contrasena: 'dueno',
  actualizar: null,
  sesion: null,
};

/** Por qué esa persona no puede hacer una tarea, dicho antes de que la autorice; null si puede. */
export function porQueNoPuede(
  { puede, esDueno }: Pick<ValorTienda, 'puede' | 'esDueno'>,
  flujo: string,
  datos: DatosDeFlujo,
): string | null {
  // A flow without an entry gives undefined and is treated like null, so a new flow needs its line
  // in the table.
  const pide = PERMISO_DE_FLUJO[flujo];
  const permiso = typeof pide === 'function' ? pide(datos) : pide;
  // 'dueno' is not a permission id, so it is settled here and never reaches puede.
  if (permiso === 'dueno') return esDueno ? null : 'Eso solo lo puede hacer el dueño.';
  return permiso && !puede(permiso) ? textoSinPermiso(permiso) : null;
}
