/**
 * Declares which data can be changed on request and derives from that one list the key types the
 * handlers are checked against. Each entry pairs a dotted key with the wording and the kind of
 * value, and the kind later decides which input is drawn. The literal types of the keys flow from
 * the list into the unions at the end, so adding an entry makes the tables typed with those unions
 * demand a matching handler. The order of the list matters, because it is the order in which the
 * data is offered. Keys must not repeat: the descriptors are stored in a map by key, where a
 * second entry would replace the first.
 */
export type TipoDeCampo =
  'texto' | 'dinero' | 'numero' | 'porcentaje' | 'telefono' | 'correo' | 'si_no' | 'opcion';

/**
 * The static half of an editable field. The descriptor merges it with a handler that knows how to
 * read and save the value, so a property of the same name in the handler would win over the one
 * declared here.
 */
export interface CampoEditable {
  /** La entidad, un punto y el dato. También es como lo nombra el asistente. */
  clave: string;
  /** Como se dice a media frase. */
  nombre: string;
  /**
   * Decides how the value is asked for: «si_no» gives two buttons, «opcion» gives one button for
   * each option, and the others give a text box unless the handler supplies choices of its own.
   */
  tipo: TipoDeCampo;
  /**
   * Ids, not display texts. They matter for the «opcion» type, where their order is the order of
   * the buttons unless the handler brings its own opcionesUI. Other types leave this undefined.
   */
  opciones?: readonly string[];
}

/**
 * The type parameter C is what keeps each key as a literal. If clave were typed as plain string,
 * the union of keys below would collapse to string and the handler tables would no longer be
 * checked for completeness. O falls back to never when no options are given.
 */
const campo = <const C extends string, const O extends string = never>(
  clave: C,
  nombre: string,
  tipo: TipoDeCampo,
  opciones?: readonly O[],
) => ({ clave, nombre, tipo, opciones });

/** Todo dato que se puede cambiar a petición, en el orden en que se ofrece. */
export const CAMPOS_EDITABLES = [
  campo('producto.nombre', 'nombre', 'texto'),
  campo('producto.costo', 'lo que te cuesta', 'dinero'),
  campo('producto.categoria', 'categoría', 'texto'),
  campo('producto.minimo', 'existencia mínima (cuándo avisar)', 'numero'),
  campo('producto.codigo', 'código de barras', 'texto'),
  campo('producto.subcategoria', 'subcategoría', 'texto'),
  campo('producto.proveedor', 'proveedor', 'texto'),
  campo('producto.mayoreo', 'precio de mayoreo', 'texto'),
  campo('producto.precio_medio', 'precio del medio kilo', 'dinero'),
  campo('producto.precio_cuarto', 'precio del cuarto de kilo', 'dinero'),
  campo('producto.piezas_por_empaque', 'lo que trae cada caja o paquete', 'numero'),
  campo('producto.venta_diaria', 'lo que vendes al día (para el resurtido)', 'numero'),
  campo('producto.se_pesa', 'se pesa al recibirlo', 'si_no'),
  campo('producto.acceso_rapido', 'acceso rápido en la caja (fijo arriba, a un toque)', 'si_no'),

  campo('cliente.nombre', 'nombre', 'texto'),
  campo('cliente.telefono', 'teléfono', 'telefono'),
  campo('cliente.correo', 'correo', 'correo'),
  campo('cliente.referencia', 'referencia que lo distingue', 'texto'),
  campo('cliente.paga_el', 'fecha en que quedó de pagar', 'texto'),
  campo('cliente.limite', 'límite de crédito', 'dinero'),

  campo('proveedor.nombre', 'nombre', 'texto'),
  campo('proveedor.telefono', 'teléfono', 'telefono'),
  campo('proveedor.correo', 'correo', 'correo'),
  campo('proveedor.dias_credito', 'días de crédito', 'numero'),
  campo('proveedor.dias_visita', 'días que pasa', 'texto'),
  campo('proveedor.notas', 'notas', 'texto'),

  campo('categoria.nombre', 'nombre', 'texto'),
  campo('categoria.estado', 'estado', 'opcion', ['archivada', 'activa']),

  campo('empleado.nombre', 'nombre', 'texto'),
  campo('empleado.telefono', 'teléfono', 'telefono'),
  campo('empleado.correo', 'correo', 'correo'),
  campo('empleado.permiso', 'permiso', 'opcion', ['empleado', 'dueno']),
  campo('empleado.estado', 'acceso', 'opcion', ['sin_acceso', 'con_acceso']),

  campo('atajo.tecla', 'tecla', 'texto'),

  campo('gasto.estado', 'estado', 'opcion', ['pausado', 'activo']),
  campo('ingreso.estado', 'estado', 'opcion', ['pausado', 'activo']),

  campo('tienda.negocio', 'nombre del negocio', 'texto'),
  campo('tienda.encargado', 'quién atiende', 'texto'),
  campo('tienda.telefono', 'teléfono del negocio', 'telefono'),
  campo('tienda.margen_objetivo', 'margen objetivo', 'porcentaje'),
  campo('tienda.limite_fiado', 'límite de fiado para clientes nuevos', 'dinero'),
  campo('tienda.dias_tolerancia', 'días sin abonar para marcar en rojo', 'numero'),
  campo('tienda.alerta_limite', 'aviso al acercarse al límite de crédito', 'porcentaje'),
  campo('tienda.semaforo_rojo', 'existencia en rojo (o menos)', 'numero'),
  campo('tienda.semaforo_amarillo', 'existencia en ámbar (hasta)', 'numero'),
  campo('tienda.dias_cobertura', 'días de venta a cubrir al resurtir', 'numero'),
  campo('tienda.fondo_base', 'fondo de caja sugerido', 'dinero'),
  campo('tienda.corte_ciego', 'corte a ciegas', 'si_no'),
  campo('tienda.acepta_tarjeta', 'cobrar con tarjeta', 'si_no'),
  campo('tienda.acepta_transferencia', 'cobrar con transferencia', 'si_no'),
  campo('tienda.redondeo_auto', 'redondear al peso cada cobro', 'si_no'),
  campo('tienda.redondeo_umbral', 'centavos desde los que se redondea', 'numero'),
  campo('tienda.avisar_apertura', 'correo cuando un empleado abre la caja', 'si_no'),
  campo('tienda.avisar_cierre', 'correo cuando un empleado cierra la caja', 'si_no'),
  campo('tienda.correo', 'tu correo para los reportes', 'correo'),
  campo('tienda.modo_discreto', 'modo discreto (tapar costos y ganancias)', 'si_no'),
  campo('tienda.billetes', 'billetes y monedas que se cuentan en el corte', 'texto'),
  campo('tienda.respuestas', 'largo de mis respuestas', 'opcion', ['corta', 'normal', 'extendida']),
  campo('tienda.telemetria', 'mandar los contadores de uso del asistente', 'si_no'),

  campo('pantalla.animaciones', 'animaciones', 'si_no'),
  campo('pantalla.vidrio', 'efecto vidrio', 'si_no'),
  campo('pantalla.sombras', 'sombras y brillos', 'si_no'),
  campo('pantalla.aviso_lentitud', 'avisarme si la pantalla va lenta', 'si_no'),
  campo('pantalla.nombre_equipo', 'nombre de esta computadora', 'texto'),
  campo('pantalla.imprimir_ticket', 'imprimir el ticket al cobrar', 'si_no'),
  campo('pantalla.abrir_cajon', 'abrir el cajón cuando entra o sale efectivo', 'si_no'),
] as const satisfies readonly CampoEditable[];

/**
 * A union of the literal keys, such as 'producto.nombre' | 'producto.costo'. It depends on the
 * list being declared with «as const satisfies», which checks the shape of each entry without
 * widening it to CampoEditable.
 */
export type ClaveDeCampo = (typeof CAMPOS_EDITABLES)[number]['clave'];

/** Las claves de una entidad. */
export type ClavesDe<Entidad extends string> = Extract<ClaveDeCampo, `${Entidad}.${string}`>;

/**
 * The part of each key before the first dot: 'producto.nombre' gives 'producto', and repeated
 * entities merge into one member of the union. The «infer C» step is needed because a conditional
 * type is distributed over a union just when it tests a bare type parameter.
 */
export type IdDeEntidad = ClaveDeCampo extends infer C
  ? C extends `${infer E}.${string}`
    ? E
    : never
  : never;
