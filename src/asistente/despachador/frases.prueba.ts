/**
 * Lo que dice quien atiende una tienda, lo que entendió el modelo (a veces mal, a veces inventando) y con qué debe
 * abrirse la tarea. Un null o un texto vacío es algo que la tarea pregunta.
 */
export interface FraseDeTienda {
  dice: string;
  /** Lo que dijo en sus mensajes anteriores. */
  antes?: string;
  /**
   * The tool and its raw arguments, passed to the dispatcher as they are, with the snake_case
   * names the tools receive. They may agree with the words, contradict them or add something
   * nobody said. "la coca de 600 ponla a 20" appears with two different answers: with `ajuste: 2`
   * the seeded price of 18 gives 18 + 2 = 20, which matches what was said, so `precioNuevo`
   * becomes 20; with `ajuste: 5` the result would be 23, so both `ajuste` and `precioNuevo` end up
   * null and the task asks.
   */
  modelo: [herramienta: string, argumentos: Record<string, unknown>];
  /**
   * Compared with `flujo` in the result. It is written apart from the tool because the words and
   * the shop's data can lead to a different task. `reabastecer` for "Escobas", which is not among
   * the seeded products, opens `producto` to register it first. `crear_categoria` with "pasa el
   * jitomate a bebidas" opens `editar`, since the category exists and what changes is the product.
   * `cerrar_caja` opens `editar` for "haz el corte a ciegas", a setting, but `corte_caja` for "el
   * corte a ciegas", so a small change in wording can move a case to another task.
   */
  abre: string;
  /**
   * Matched against `previo` with `toMatchObject`, so a key left out is not checked at all, while
   * null or an empty text is a firm expectation that the value was discarded. When the point of a
   * case is that something must not be believed, the key has to be written. In "se rompió una coca
   * de 600", `cantidad` stays 1 because "una" supports it, and `motivo` is listed as empty because
   * nobody said "Caducado". Keys follow the task's own names, so `precio_nuevo` turns into
   * `precioNuevo`, and ids such as `coca600` must exist in the seeds of the test that runs the
   * list.
   */
  con: Record<string, unknown>;
  /** Entre cuáles se le da a escoger. */
  entre?: string[];
}

/**
 * Keeps the four required parts positional so that a case reads in order: what was said, what the
 * model sent, what opens and with what. `mas` is limited to `antes` and `entre`, so its spread
 * cannot replace the other four, and when it is left out those keys do not exist in the result.
 * The runner then uses an empty text for `antes` and skips the check on choices. `entre` is
 * compared in order: for "súbele 3 a la coca" with Pepsi from the model, the product is null and
 * the choices must be exactly `coca600` and then `coca25`.
 */
export const frase = (
  dice: string,
  modelo: FraseDeTienda['modelo'],
  abre: string,
  con: Record<string, unknown>,
  mas: Pick<FraseDeTienda, 'antes' | 'entre'> = {},
): FraseDeTienda => ({ dice, modelo, abre, con, ...mas });

/**
 * Spread into a new argument object in each case, so no case can alter another through it. The
 * text has to match the name of the seeded product `coca600`. It is used so often because the name
 * carries a number that is easily mistaken for an amount: 600 sent as a price in "ponle precio a
 * la coca de 600", as units in "llegaron cocas de 600" or as a quantity in "dame cocas de 600"
 * must be dropped in all three, while the product itself is still recognised.
 */
export const COCA = { producto: 'Coca-Cola 600 ml' };

/**
 * Many phrases come in pairs, with the same or nearly the same words and a different answer from
 * the model, so one shows what is accepted and the other what is not: "doce cincuenta" supports
 * 12.5 but not 62. `antes` has limits that are also fixed here. After "llegaron 24 cocas de 600",
 * a following "pagué 340" keeps the 24 units because it continues the same order; after "pagué 300
 * de luz", "Milagros me abonó" must not pick up that 300, because it belonged to something else.
 * When adding a case, check its names against the seeds, since a similar name there changes what
 * counts as ambiguous.
 */
export const FRASES: readonly FraseDeTienda[] = [
  // Precios
  frase('súbele 2 pesos a la coca de 600', ['actualizar_precio', { ...COCA, ajuste: 2 }], 'precio', {
    productoId: 'coca600',
    ajuste: 2,
  }),
  frase('súbele a la coca de 600', ['actualizar_precio', { ...COCA, ajuste: 2 }], 'precio', {
    productoId: 'coca600',
    ajuste: null,
    precioNuevo: null,
  }),
  frase('ponle precio a la coca de 600', ['actualizar_precio', { ...COCA, precio_nuevo: 600 }], 'precio', {
    productoId: 'coca600',
    precioNuevo: null,
  }),
  frase('la coca de 600 ponla a 20', ['actualizar_precio', { ...COCA, ajuste: 2 }], 'precio', {
    productoId: 'coca600',
    precioNuevo: 20,
  }),
  frase('la coca de 600 ponla a 20', ['actualizar_precio', { ...COCA, ajuste: 5 }], 'precio', {
    ajuste: null,
    precioNuevo: null,
  }),
  frase('ponle 18.50 a la coca de 600', ['actualizar_precio', { ...COCA, precio_nuevo: 18.5 }], 'precio', {
    productoId: 'coca600',
    precioNuevo: 18.5,
  }),
  frase(
    'el jabón zote déjalo en $1,234.50',
    ['actualizar_precio', { producto: 'Jabón Zote', precio_nuevo: 1234.5 }],
    'precio',
    { productoId: 'zote', precioNuevo: 1234.5 },
  ),
  frase(
    'el jabón zote déjalo en $1,234.50',
    ['actualizar_precio', { producto: 'Jabón Zote', precio_nuevo: 234.5 }],
    'precio',
    { productoId: 'zote', precioNuevo: null },
  ),
  frase(
    'bájale cincuenta centavos al jabón zote',
    ['actualizar_precio', { producto: 'Jabón Zote', ajuste: -0.5 }],
    'precio',
    { productoId: 'zote', ajuste: -0.5 },
  ),
  frase('súbele .50 al zote', ['actualizar_precio', { producto: 'Zote', ajuste: 50 }], 'precio', {
    productoId: 'zote',
    ajuste: null,
  }),
  frase('súbele 3 a la coca', ['actualizar_precio', { producto: 'Coca-Cola 2.5 L', ajuste: 3 }], 'precio', {
    productoId: 'coca25',
  }),
  frase(
    'súbele 3 a la coca',
    ['actualizar_precio', { producto: 'Pepsi 600 ml', ajuste: 3 }],
    'precio',
    { productoId: null },
    { entre: ['coca600', 'coca25'] },
  ),
  frase('súbele 3 pesos', ['actualizar_precio', { producto: 'Jitomate', ajuste: 3 }], 'precio', {
    productoId: null,
    ajuste: 3,
  }),
  frase(
    'el 7501011115279 a 25',
    ['actualizar_precio', { producto: '7501011115279', precio_nuevo: 25 }],
    'precio',
    { productoId: 'papas', precioNuevo: 25 },
  ),
  frase(
    'mejor a 22',
    ['actualizar_precio', { producto: 'Jabón Zote', precio_nuevo: 22 }],
    'precio',
    { productoId: 'zote', precioNuevo: 22 },
    { antes: '¿a cómo tengo el jabón zote?' },
  ),

  // El modelo entendió lo contrario: "a 2" por "2 más", subir por bajar
  frase('súbele dos pesos al zote', ['actualizar_precio', { producto: 'Zote', precio_nuevo: 2 }], 'precio', {
    productoId: 'zote',
    precioNuevo: null,
  }),
  frase('súbele a 25 el zote', ['actualizar_precio', { producto: 'Zote', ajuste: 25 }], 'precio', {
    ajuste: null,
  }),
  frase('bájale 2 al zote', ['actualizar_precio', { producto: 'Zote', ajuste: 2 }], 'precio', {
    ajuste: null,
  }),
  frase(
    'el zote a doce cincuenta',
    ['actualizar_precio', { producto: 'Zote', precio_nuevo: 12.5 }],
    'precio',
    {
      precioNuevo: 12.5,
    },
  ),
  frase('el zote a doce cincuenta', ['actualizar_precio', { producto: 'Zote', precio_nuevo: 62 }], 'precio', {
    precioNuevo: null,
  }),
  frase(
    'súbele 2 a la coca de 3 litros',
    ['actualizar_precio', { ...COCA, ajuste: 2 }],
    'precio',
    { productoId: null, ajuste: 2 },
    { entre: ['coca600', 'coca25'] },
  ),
  frase('sube la coca de 18 a 20', ['actualizar_precio', { ...COCA, precio_nuevo: 20 }], 'precio', {
    productoId: 'coca600',
    precioNuevo: 20,
  }),

  frase('súbele 10% al zote', ['actualizar_precio', { producto: 'Zote', ajuste: 10 }], 'precio', {
    ajuste: null,
  }),

  // Lo que llega, se echa a perder y se cuenta
  frase(
    'llegaron 24 cocas de 600, pagué 340',
    ['reabastecer', { ...COCA, unidades: 24, total: 340 }],
    'reabastecer',
    { productoId: 'coca600', unidades: 24, total: 340, proveedorId: 'femsa' },
  ),
  frase('llegaron 2 cajas de coca de 600', ['reabastecer', { ...COCA, unidades: 2 }], 'reabastecer', {
    productoId: 'coca600',
    unidades: null,
  }),
  frase('llegaron cocas de 600', ['reabastecer', { ...COCA, unidades: 600, total: 9000 }], 'reabastecer', {
    productoId: 'coca600',
    unidades: null,
    total: null,
  }),
  frase('llegaron 10 escobas', ['reabastecer', { producto: 'Escobas', unidades: 10 }], 'producto', {
    nombre: 'Escobas',
  }),
  frase(
    'llegaron dos kilos y medio de jitomate',
    ['reabastecer', { producto: 'Jitomate', unidades: 2.5 }],
    'reabastecer',
    { productoId: 'jitomate', unidades: 2.5 },
  ),
  frase(
    'se me echaron a perder 0.250 kg de jitomate',
    ['registrar_merma', { producto: 'Jitomate', cantidad: 0.25, motivo: 'Se echó a perder' }],
    'merma',
    { productoId: 'jitomate', cantidad: 0.25, motivo: 'Se echó a perder' },
  ),
  frase(
    'se me echaron a perder 0.250 kg de jitomate',
    ['registrar_merma', { producto: 'Jitomate', cantidad: 250 }],
    'merma',
    { productoId: 'jitomate', cantidad: null },
  ),
  frase(
    'se rompió una coca de 600',
    ['registrar_merma', { ...COCA, cantidad: 1, motivo: 'Caducado' }],
    'merma',
    { productoId: 'coca600', cantidad: 1, motivo: '' },
  ),
  frase(
    'registra una merma de papas',
    ['registrar_merma', { producto: 'Papas Sabritas', cantidad: 1 }],
    'merma',
    { productoId: 'papas', cantidad: null },
  ),
  frase('ya no hay jitomate', ['contar_existencia', { producto: 'Jitomate', hay: 0 }], 'conteo', {
    productoId: 'jitomate',
    hay: 0,
  }),
  frase('conté el jitomate', ['contar_existencia', { producto: 'Jitomate', hay: 0 }], 'conteo', {
    productoId: 'jitomate',
    hay: null,
  }),
  frase('quedan 0.5 kilos de jitomate', ['contar_existencia', { producto: 'Jitomate', hay: 0 }], 'conteo', {
    hay: null,
  }),
  frase('ya no quedan 3 papas', ['contar_existencia', { producto: 'Papas', hay: 0 }], 'conteo', {
    hay: null,
  }),
  frase('llegaron 14 papas', ['contar_existencia', { producto: 'Papas Sabritas', hay: 14 }], 'conteo', {
    hay: null,
  }),
  frase('conté 14 papas', ['contar_existencia', { producto: 'Papas Sabritas', hay: 14 }], 'conteo', {
    productoId: 'papas',
    hay: 14,
  }),
  frase(
    'da de alta el cloro a 25 pesos',
    ['alta_producto', { nombre: 'Cloro Cloralex', precio: 25, cantidad: 12 }],
    'producto',
    { nombre: 'Cloro', precio: 25, stock: null },
  ),
  frase('da de alta un producto', ['alta_producto', { nombre: 'producto nuevo' }], 'producto', {
    nombre: '',
  }),
  frase('me pidieron pilas', ['registrar_faltante', { producto: 'Pilas AA' }], 'faltante', {
    texto: 'Pilas AA',
  }),
  frase('me pidieron algo que no tenía', ['registrar_faltante', { producto: 'Cigarros' }], 'faltante', {
    texto: '',
  }),
  frase('ya traje las veladoras', ['quitar_pedido', { producto: 'Veladoras', ya_lo_tengo: true }], 'pedido', {
    solicitudId: 'veladoras',
    yaLoTengo: true,
  }),
  frase(
    'pon las papas al 2x1',
    ['configurar_promocion', { producto: 'Papas Sabritas', tipo: '2x1', valor: 15 }],
    'promocion',
    { productoId: 'papas', tipo: '2x1', valor: null },
  ),
  frase('pasa el jitomate a bebidas', ['crear_categoria', { nombre: 'Bebidas' }], 'editar', {
    clave: 'producto.categoria',
    id: 'jitomate',
    valor: 'Bebidas',
  }),
  frase('crea la categoría mascotas', ['crear_categoria', { nombre: 'Mascotas' }], 'categoria', {
    nombre: 'Mascotas',
  }),

  // Fiado
  frase(
    'doña Mari me abonó 300',
    ['abonar_deuda', { cliente: 'María López', monto: 300, metodo: 'efectivo' }],
    'abono',
    { clienteId: 'maria', monto: 300 },
  ),
  frase('María me abonó 300', ['abonar_deuda', { cliente: 'María López', monto: 300, todo: true }], 'abono', {
    monto: 300,
    todo: false,
  }),
  frase('María me abonó', ['abonar_deuda', { cliente: 'María López', todo: true }], 'abono', { todo: false }),
  frase('le fié 200 a María', ['abonar_deuda', { cliente: 'María López', monto: 200 }], 'abono', {
    monto: null,
  }),
  frase('María liquidó su cuenta', ['abonar_deuda', { cliente: 'María López', todo: true }], 'abono', {
    clienteId: 'maria',
    todo: true,
  }),
  frase(
    'pedro me abonó 100',
    ['abonar_deuda', { cliente: 'María López', monto: 100 }],
    'abono',
    { clienteId: null, monto: 100 },
    { antes: '¿cuánto me debe María?' },
  ),
  frase('María me abonó', ['abonar_deuda', { cliente: 'María López', monto: 300 }], 'abono', {
    clienteId: 'maria',
    monto: null,
  }),
  frase('me abonaron 300', ['abonar_deuda', { cliente: 'María López', monto: 300 }], 'abono', {
    clienteId: null,
    monto: 300,
  }),
  frase('Martha me abonó 300', ['abonar_deuda', { cliente: 'María López', monto: 300 }], 'abono', {
    clienteId: null,
  }),
  frase(
    'Juan me pagó mil',
    ['abonar_deuda', { cliente: 'Juan Pérez', monto: 1000 }],
    'abono',
    { clienteId: null, monto: 1000 },
    { entre: ['juanp', 'juanr'] },
  ),
  frase('Juan Ruiz me pagó 1,500', ['abonar_deuda', { cliente: 'Juan Ruiz', monto: 1500 }], 'abono', {
    clienteId: 'juanr',
    monto: 1500,
  }),
  frase(
    'Juan Ruiz me pagó 200',
    ['abonar_deuda', { cliente: 'María López', monto: 200 }],
    'abono',
    { clienteId: null },
    { entre: ['juanr'] },
  ),
  frase('un abono de 300 de María', ['abonar_deuda', { cliente: 'María', monto: 1 }], 'abono', {
    clienteId: 'maria',
    monto: null,
  }),
  frase(
    'ahora sí me pagó 100',
    ['abonar_deuda', { cliente: 'María López', monto: 100 }],
    'abono',
    { clienteId: 'maria', monto: 100 },
    { antes: '¿cuánto me debe María?' },
  ),
  frase(
    'me acaba de dar 200',
    ['abonar_deuda', { cliente: 'María López', monto: 200 }],
    'abono',
    { clienteId: 'maria', monto: 200 },
    { antes: '¿cuánto me debe María?' },
  ),
  frase('le presté 100 a Milagros', ['abonar_deuda', { cliente: 'Milagros Soto', monto: 100 }], 'abono', {
    clienteId: 'milagros',
    monto: null,
  }),
  frase('perdónale la deuda a Milagros', ['perdonar_deuda', { cliente: 'Milagros Soto' }], 'perdonar', {
    clienteId: 'milagros',
    modo: null,
  }),
  frase('perdónale los mil', ['perdonar_deuda', { cliente: 'Milagros Soto' }], 'perdonar', {
    clienteId: null,
  }),
  frase(
    'apunta a Rosa Vela, su cel es 55 1234 5678',
    ['alta_cliente', { nombre: 'Rosa Vela Cruz', telefono: '5512345678', limite: 500 }],
    'cliente',
    { nombre: 'Rosa Vela', telefono: '5512345678', limite: null },
  ),
  frase('apunta a Rosa Vela', ['alta_cliente', { nombre: 'Rosa Vela', telefono: '5500000000' }], 'cliente', {
    nombre: 'Rosa Vela',
    telefono: '',
  }),
  frase('mándale recordatorio a don Juan Pérez', ['recordar_cobro', { cliente: 'Juan Pérez' }], 'recordar', {
    clienteId: 'juanp',
  }),

  // Lo que se pidió antes y no se hizo
  frase(
    'Milagros me abonó',
    ['abonar_deuda', { cliente: 'Milagros Soto', monto: 300 }],
    'abono',
    { clienteId: 'milagros', monto: null },
    { antes: 'pagué 300 de luz' },
  ),
  frase(
    'conté las papas',
    ['contar_existencia', { producto: 'Papas Sabritas', hay: 0 }],
    'conteo',
    { productoId: 'papas', hay: null },
    { antes: 'ya no hay jitomate' },
  ),
  frase(
    'no, la de 2.5 litros',
    ['actualizar_precio', { producto: 'Coca-Cola 2.5 L', ajuste: 3 }],
    'precio',
    { productoId: 'coca25', ajuste: 3 },
    { antes: 'súbele 3 a la coca de 600' },
  ),
  frase(
    'me pidieron algo que no tenía',
    ['registrar_faltante', { producto: 'Pilas AA' }],
    'faltante',
    { texto: '' },
    { antes: 'me pidieron pilas' },
  ),
  frase(
    'pagué 340',
    ['reabastecer', { ...COCA, unidades: 24, total: 340 }],
    'reabastecer',
    { productoId: 'coca600', unidades: 24, total: 340 },
    { antes: 'llegaron 24 cocas de 600' },
  ),

  // Dinero y proveedores
  frase(
    'le pagué 800 a los de la coca',
    ['pagar_proveedor', { proveedor: 'Coca-Cola FEMSA', monto: 800 }],
    'pago_proveedor',
    { proveedorId: 'femsa', monto: 800 },
  ),
  frase('págale al proveedor', ['pagar_proveedor', { proveedor: 'Bimbo', monto: 500 }], 'pago_proveedor', {
    proveedorId: null,
    monto: null,
  }),
  frase(
    'pagué la luz, fueron cuatrocientos veinte',
    ['registrar_gasto', { categoria: 'Luz', descripcion: 'Recibo de luz', monto: 420 }],
    'gasto',
    { categoria: 'Luz', descripcion: 'Recibo de luz', monto: 420, recurrente: null },
  ),
  frase('apunta un gasto de la renta', ['registrar_gasto', { categoria: 'Renta', monto: 5000 }], 'gasto', {
    monto: null,
  }),
  frase(
    'saqué 200 para las tortillas',
    ['sacar_efectivo', { monto: 200, motivo: 'Tortillas', clase: 'gasto' }],
    'salida',
    { monto: 200, motivo: 'Tortillas' },
  ),
  frase('saca dinero', ['sacar_efectivo', { monto: 100, motivo: 'Cambio' }], 'salida', {
    monto: null,
    motivo: '',
  }),
  frase(
    'el 3 de marzo vendí 2500 y gané seiscientos',
    ['apuntar_dia_anterior', { fecha: '2026-03-03', vendido: '2,500', ganancia: 600 }],
    'dia_anterior',
    { fecha: '2026-03-03', vendido: 2500, ganancia: 600 },
  ),
  frase(
    'el 3 de marzo vendí dos mil quinientos',
    ['apuntar_dia_anterior', { fecha: '2026-03-03', vendido: 2000, ganancia: 3 }],
    'dia_anterior',
    { vendido: '', ganancia: '' },
  ),

  // El mostrador
  frase('dame 3 cocas de 600', ['armar_ticket', { ...COCA, cantidad: 3 }], 'ticket', {
    productoId: 'coca600',
    cantidad: 3,
  }),
  frase('dame 3 papas', ['armar_ticket', { producto: 'Papas', cantidad: 3, quitar: true }], 'ticket', {
    quitar: false,
  }),
  frase('dame veinte pesos de jitomate', ['armar_ticket', { producto: 'Jitomate', cantidad: 20 }], 'ticket', {
    cantidad: null,
    pesos: 20,
  }),
  frase('dame cocas de 600', ['armar_ticket', { ...COCA, cantidad: 600 }], 'ticket', {
    productoId: 'coca600',
    cantidad: null,
  }),
  frase(
    'agrega tres cuartos de jitomate',
    ['armar_ticket', { producto: 'Jitomate', cantidad: 0.75 }],
    'ticket',
    { productoId: 'jitomate', cantidad: 0.75 },
  ),
  frase(
    'me devolvieron unas papas y se llevó un jabón zote',
    [
      'registrar_devolucion',
      { producto: 'Papas Sabritas', cantidad: 2, destino: 'cambio', cambio_por: 'Jabón Zote' },
    ],
    'devolucion',
    { productoId: 'papas', cantidad: null, tipoCambio: 'otro', cambioProductoId: 'zote' },
  ),
  frase(
    'me devolvieron unas papas',
    ['registrar_devolucion', { producto: 'Papas Sabritas', destino: 'cambio', cambio_por: 'Jabón Zote' }],
    'devolucion',
    { productoId: 'papas', tipoCambio: null, cambioProductoId: null },
  ),

  // Datos que ya existen, y lo que suena a abrir o cerrar la caja
  frase(
    'el cel de María ahora es 5587654321',
    ['editar_dato', { campo: 'cliente.telefono', cual: 'María López', valor: '5587654321' }],
    'editar',
    { clave: 'cliente.telefono', id: 'maria', valor: '5587654321' },
  ),
  frase(
    'cámbiale el código a las papas por 7501011115222',
    ['editar_dato', { campo: 'producto.codigo', cual: 'Papas Sabritas', valor: '7501011119999' }],
    'editar',
    { clave: 'producto.codigo', id: 'papas', valor: null },
  ),
  frase(
    'fíale hasta mil a Juan Ruiz',
    ['editar_dato', { campo: 'cliente.limite', cual: 'Juan Ruiz', valor: 1500 }],
    'editar',
    { clave: 'cliente.limite', id: 'juanr', valor: null },
  ),
  frase(
    'súbele 200 al límite de Juan Ruiz',
    ['editar_dato', { campo: 'cliente.limite', cual: 'Juan Ruiz', valor: 200 }],
    'editar',
    { clave: 'cliente.limite', id: 'juanr', valor: null },
  ),
  frase(
    'a las papas sabritas ponles de nombre Zote salado',
    ['editar_dato', { campo: 'producto.nombre', cual: 'Papas Sabritas', valor: 'Zote salado' }],
    'editar',
    { clave: 'producto.nombre', id: 'papas', valor: 'Zote salado' },
  ),
  frase('borra un proveedor', ['eliminar_registro', { que: 'proveedor', cual: 'Bimbo' }], 'eliminar', {
    que: 'proveedor',
    id: null,
  }),
  frase('cámbiale la contraseña a Luisito', ['contrasena_empleado', { persona: 'Luisa' }], 'contrasena', {
    accesoId: null,
  }),
  frase('cámbiale la contraseña a Luis', ['contrasena_empleado', { persona: 'Luis Mora' }], 'contrasena', {
    accesoId: 'luis',
  }),
  frase('quiero amanecer con 1,500 siempre', ['abrir_caja', {}], 'editar', {
    clave: 'tienda.fondo_base',
    valor: 1500,
  }),
  frase('haz el corte a ciegas', ['cerrar_caja', {}], 'editar', { clave: 'tienda.corte_ciego', valor: 'sí' }),
  frase('el corte a ciegas', ['cerrar_caja', {}], 'corte_caja', {}),
  frase(
    'dale acceso a Beto',
    ['crear_acceso', { nombre: 'Beto', rol: 'empleado', correo: 'beto@ejemplo.mx' }],
    'acceso',
    { nombre: 'Beto', rol: 'empleado', correo: '' },
  ),
];
