export const GRUPOS_DE_PERMISOS = [
  { id: 'caja', nombre: 'Caja y ventas' },
  { id: 'fiado', nombre: 'Fiado y clientes' },
  { id: 'inventario', nombre: 'Inventario' },
  { id: 'proveedores', nombre: 'Proveedores' },
  { id: 'numeros', nombre: 'Números del negocio' },
  { id: 'admin', nombre: 'Administración' },
] as const;

/**
 * Taken from the ids above, so a row whose `grupo` is not in that list does not compile.
 */
export type GrupoDePermisos = (typeof GRUPOS_DE_PERMISOS)[number]['id'];

/**
 * The shape each row is checked against. `id` is a plain string here because the exact ids are
 * derived from the rows afterwards; `satisfies` checks the rows without losing those literals.
 */
interface FilaDePermiso {
  id: string;
  grupo: GrupoDePermisos;
  /**
   * Also quoted inside the refusal that `textoSinPermiso` builds, so it has to read well after "No
   * tienes permiso para".
   */
  nombre: string;
  desc: string;
  /** Lo tiene todo empleado mientras el dueño no elija. */
  fabrica?: true;
  /** El editor lo marca "Delicado". */
  delicado?: true;
}

/** En este orden se guarda toda lista de permisos. */
const FILAS = [
  {
    id: 'caja',
    grupo: 'caja',
    nombre: 'Abrir la caja y hacer cortes',
    desc: 'Abrir con su fondo, contar el cajón y cerrar el turno.',
    fabrica: true,
  },
  {
    id: 'devoluciones',
    grupo: 'caja',
    nombre: 'Devoluciones de clientes',
    desc: 'Devolver dinero o cambiar un producto de un ticket.',
    fabrica: true,
  },
  {
    id: 'efectivo',
    grupo: 'caja',
    nombre: 'Meter y sacar dinero del cajón',
    desc: 'Gastos, ingresos, retiros y pagos con el dinero de la caja.',
    delicado: true,
  },
  {
    id: 'precioCaja',
    grupo: 'caja',
    nombre: 'Cambiar precios al cobrar',
    desc: 'Poner otro precio a un producto o un total pactado en el ticket.',
    delicado: true,
  },
  {
    id: 'fiar',
    grupo: 'fiado',
    nombre: 'Fiar y recibir abonos',
    desc: 'Vender a crédito y cobrar lo que deben.',
    fabrica: true,
  },
  {
    id: 'clientes',
    grupo: 'fiado',
    nombre: 'Dar de alta y editar clientes',
    desc: 'Nombre, teléfono y datos de la libreta.',
    fabrica: true,
  },
  {
    id: 'limiteFiado',
    grupo: 'fiado',
    nombre: 'Cambiar el límite de fiado',
    desc: 'Cuánto le puede deber cada cliente.',
    delicado: true,
  },
  {
    id: 'corregirFiado',
    grupo: 'fiado',
    nombre: 'Corregir abonos y perdonar deudas',
    desc: 'Arreglar un abono mal apuntado o dar una deuda por perdida.',
    delicado: true,
  },
  {
    id: 'reabastecer',
    grupo: 'inventario',
    nombre: 'Reabastecer',
    desc: 'Recibir la mercancía que llega, decir en cuánto se vende y pagarla como se pagó.',
    fabrica: true,
  },
  {
    id: 'mermas',
    grupo: 'inventario',
    nombre: 'Mermas y pesar o contar',
    desc: 'Apuntar lo que se perdió y corregir lo que hay en el estante.',
    fabrica: true,
  },
  {
    id: 'altaProductos',
    grupo: 'inventario',
    nombre: 'Dar de alta productos',
    desc: 'Registrar un producto que todavía no está en el sistema.',
    fabrica: true,
  },
  {
    id: 'editarProductos',
    grupo: 'inventario',
    nombre: 'Cambiar precios y datos de productos',
    desc: 'Precios, costos, categorías y revertir cambios.',
    delicado: true,
  },
  {
    id: 'bajas',
    grupo: 'inventario',
    nombre: 'Dar de baja e intercambios',
    desc: 'Quitar productos de la venta, apartar para el proveedor y devolverle.',
    delicado: true,
  },
  {
    id: 'promociones',
    grupo: 'inventario',
    nombre: 'Promociones',
    desc: 'Crear, cambiar y quitar promociones.',
  },
  {
    id: 'importar',
    grupo: 'inventario',
    nombre: 'Importar y exportar en Excel',
    desc: 'Traer la lista de productos o sacar el inventario a un archivo.',
  },
  {
    id: 'proveedores',
    grupo: 'proveedores',
    nombre: 'Proveedores y sus pagos',
    desc: 'Darlos de alta, editarlos y pagarles lo que se les debe.',
    delicado: true,
  },
  {
    id: 'verCifras',
    grupo: 'numeros',
    nombre: 'Ver costos, ganancias y márgenes',
    desc: 'Sin esto, esas cifras le salen tapadas en todas las pantallas.',
  },
  {
    id: 'reportes',
    grupo: 'numeros',
    nombre: 'Resumen y Reportes',
    desc: 'Ver cómo va el negocio, comparar periodos y exportar en PDF.',
  },
  {
    id: 'configuracion',
    grupo: 'admin',
    nombre: 'Configuración de la tienda',
    desc: 'Datos de la tienda, caja, fiado, aparatos y atajos.',
    delicado: true,
  },
  {
    id: 'asistente',
    grupo: 'admin',
    nombre: 'Usar el asistente',
    desc: 'El chat ve todas las cifras de la tienda, también costos y ganancias.',
  },
] as const satisfies readonly FilaDePermiso[];

/**
 * The union of the literal ids above. Renaming one breaks the compilation of the task tables that
 * name it, but saved lists give no such warning: `sanearPermisos` drops an id that is no longer in
 * the catalogue, and the employee loses that permission.
 */
export type IdPermiso = (typeof FILAS)[number]['id'];

/**
 * Narrows `id` from any string to the known ids, while `fabrica` and `delicado` stay optional for
 * all rows.
 */
export interface Permiso extends FilaDePermiso {
  id: IdPermiso;
}

/**
 * The same array as `FILAS` under a wider type, not a copy.
 */
export const PERMISOS: readonly Permiso[] = FILAS;

/**
 * What an owner gets. `sanearPermisos` filters this list, not the saved one, which is why
 * ['mermas', 'caja'] comes back as ['caja', 'mermas'].
 */
export const TODOS_LOS_PERMISOS: readonly IdPermiso[] = PERMISOS.map((p) => p.id);
/**
 * The fallback of `permisosDe` for an employee with no readable list of their own; a saved empty
 * list stays empty. Marking another row with `fabrica` therefore grants it at once to the
 * employees who rely on this fallback.
 */
export const PERMISOS_DE_FABRICA: readonly IdPermiso[] = PERMISOS.filter((p) => p.fabrica).map((p) => p.id);

/**
 * The presets point to the lists above, so a new row joins 'encargado' by itself. Lists already
 * saved do not gain it, since cleaning them removes ids and does not add any.
 */
export const PRESETS_PERMISOS = [
  {
    id: 'fabrica',
    nombre: 'Lo de fábrica',
    desc: 'Cobra, fía, surte y apunta mermas. No ve costos ni ganancias.',
    permisos: PERMISOS_DE_FABRICA,
  },
  {
    id: 'encargado',
    nombre: 'Encargado: control total',
    desc: 'Para cuando no vas a estar. Todo menos lo reservado al dueño.',
    permisos: TODOS_LOS_PERMISOS,
  },
] as const;

/** Lo que ningún permiso da. */
export const SOLO_DEL_DUENO: readonly string[] = [
  'Crear o quitar accesos y cambiar permisos',
  'Las contraseñas de los demás',
  'La llave de la tienda y otras sucursales',
  'Restaurar una copia de seguridad',
  'Los avisos por correo y este registro',
];

/** Secciones de la configuración que cualquiera puede cambiar. */
export const SECCIONES_LIBRES: readonly string[] = ['pos', 'ui'];
