import { COCA, type FraseDeTienda, frase } from './frases.prueba.ts';

/** Lo que un modelo entiende mal aunque se haya dicho bien. */
export const FRASES_QUE_ENGANAN: readonly FraseDeTienda[] = [
  // Varias cifras en la misma frase: cada una es de lo suyo
  frase(
    'María me abonó 300 y Juan Ruiz 200',
    ['abonar_deuda', { cliente: 'Juan Ruiz', monto: 300 }],
    'abono',
    { clienteId: 'juanr', monto: null },
  ),
  frase(
    'María me abonó 300 y Juan Ruiz 200',
    ['abonar_deuda', { cliente: 'Juan Ruiz', monto: 200 }],
    'abono',
    { clienteId: 'juanr', monto: 200 },
  ),
  frase('María me debe 500 y me dio 200', ['abonar_deuda', { cliente: 'María López', monto: 500 }], 'abono', {
    monto: null,
  }),
  frase(
    'Juan Ruiz me dio la mitad de lo que debe',
    ['abonar_deuda', { cliente: 'Juan Ruiz', todo: true }],
    'abono',
    { monto: null, todo: false },
  ),
  frase(
    'Juan Ruiz quedó de pagar 300 el viernes',
    ['abonar_deuda', { cliente: 'Juan Ruiz', monto: 300 }],
    'abono',
    { monto: null },
  ),
  frase(
    'le debo 2000 a la coca, le voy a dar 500',
    ['pagar_proveedor', { proveedor: 'Coca-Cola FEMSA', monto: 2000 }],
    'pago_proveedor',
    { proveedorId: 'femsa', monto: null },
  ),
  frase(
    'le debo 2000 a la coca, págales',
    ['pagar_proveedor', { proveedor: 'Coca-Cola FEMSA', monto: 2000 }],
    'pago_proveedor',
    { monto: 2000 },
  ),
  frase(
    'cóbrame 2 cocas de 600 y unas papas',
    ['armar_ticket', { producto: 'Papas Sabritas', cantidad: 2 }],
    'ticket',
    { productoId: 'papas', cantidad: null },
  ),
  frase(
    'dos kilos y medio de jitomate y 3 papas',
    ['armar_ticket', { producto: 'Jitomate', cantidad: 2.5 }],
    'ticket',
    { productoId: 'jitomate', cantidad: 2.5 },
  ),
  frase(
    'súbele 2 a la coca de 600 y a la pepsi',
    ['actualizar_precio', { producto: 'Pepsi 600 ml', ajuste: 2 }],
    'precio',
    { productoId: 'pepsi', ajuste: 2 },
  ),
  frase(
    'pon la coca de 600 a 20 y la pepsi a 18',
    ['actualizar_precio', { producto: 'Pepsi 600 ml', precio_nuevo: 20 }],
    'precio',
    { productoId: 'pepsi', precioNuevo: null },
  ),
  frase(
    'me trajeron 30 kilos de jitomate a 20 pesos el kilo',
    ['reabastecer', { producto: 'Jitomate', unidades: 30, total: 20 }],
    'reabastecer',
    { unidades: 30, total: null },
  ),
  frase(
    'me trajeron 30 kilos de jitomate a 20 pesos el kilo',
    ['reabastecer', { producto: 'Jitomate', unidades: 30, total: 600 }],
    'reabastecer',
    { unidades: 30, total: 600 },
  ),
  frase(
    'agrega frijol a 42, me costó 30 el kilo, traje 10',
    ['alta_producto', { nombre: 'Frijol', unidad: 'kg', precio: 30, cantidad: 10, total: 42 }],
    'producto',
    { stock: 10, precio: null, total: null },
  ),

  frase(
    'Milagros me pagó 300 con un billete de 500',
    ['abonar_deuda', { cliente: 'Milagros Soto', monto: 500 }],
    'abono',
    { monto: null },
  ),
  frase(
    'tiré 3 kilos de jitomate de los 10 que llegaron',
    ['registrar_merma', { producto: 'Jitomate', cantidad: 10 }],
    'merma',
    { cantidad: null },
  ),
  ...(
    [
      ['el 24 llegaron 12 papas', 24, null],
      ['el 24 llegaron 12 papas', 12, 12],
      ['llegaron 24 papas el martes 24', 24, 24],
    ] as const
  ).map(([dice, unidades, quedan]) =>
    frase(dice, ['reabastecer', { producto: 'Papas Sabritas', unidades }], 'reabastecer', {
      productoId: 'papas',
      unidades: quedan,
    }),
  ),
  frase(
    'ponle el 10% de descuento a las papas',
    ['configurar_promocion', { producto: 'Papas Sabritas', tipo: 'descuento', valor: 10 }],
    'promocion',
    { valor: 10 },
  ),
  frase(
    'ponle un descuento del 20 a las papas',
    ['configurar_promocion', { producto: 'Papas Sabritas', tipo: 'descuento', valor: 20 }],
    'promocion',
    { valor: 20 },
  ),
  ...(
    [
      ['cobra 3 papas', 3, 3],
      ['cóbrale 3 papas a Milagros', 3, 3],
      ['me cobras 3 papas', 3, 3],
      ['cobrar 3 papas', 3, 3],
      ['me van a cobrar 340 por las papas', 340, null],
      ['cobra 50 de papas', 50, null],
    ] as const
  ).map(([dice, cantidad, queda]) =>
    frase(dice, ['armar_ticket', { producto: 'Papas Sabritas', cantidad }], 'ticket', { cantidad: queda }),
  ),
  frase(
    'redondea desde 60 centavos',
    ['editar_dato', { campo: 'tienda.redondeo_umbral', valor: 60 }],
    'editar',
    { valor: '60' },
  ),
  frase(
    'vende el jitomate a 15 el medio kilo',
    ['actualizar_precio', { producto: 'Jitomate', precio_nuevo: 15 }],
    'precio',
    { ajuste: null, precioNuevo: null },
  ),
  frase(
    'las papas a 2 por 35',
    ['actualizar_precio', { producto: 'Papas Sabritas', precio_nuevo: 35 }],
    'precio',
    { precioNuevo: null },
  ),
  frase(
    'la coca de 600 me la dejaron en 13',
    ['actualizar_precio', { ...COCA, precio_nuevo: 13 }],
    'precio',
    { precioNuevo: null },
  ),
  frase('el zote ya cuesta 22', ['actualizar_precio', { producto: 'Zote', precio_nuevo: 22 }], 'precio', {
    precioNuevo: 22,
  }),

  // Lo contrario de lo que se dijo
  frase(
    'apunta que María se llevó 120 fiados',
    ['abonar_deuda', { cliente: 'María López', monto: 120 }],
    'abono',
    { monto: null },
  ),
  frase('anótale 80 a Juan Ruiz', ['abonar_deuda', { cliente: 'Juan Ruiz', monto: 80 }], 'abono', {
    monto: null,
  }),
  frase(
    'apúntale un abono de 80 a Juan Ruiz',
    ['abonar_deuda', { cliente: 'Juan Ruiz', monto: 80 }],
    'abono',
    { monto: 80 },
  ),
  frase(
    'María me transfirió 250',
    ['abonar_deuda', { cliente: 'María López', monto: 250, metodo: 'efectivo' }],
    'abono',
    { monto: 250, metodo: 'transferencia' },
  ),
  frase(
    'Milagros me pagó 100',
    ['abonar_deuda', { cliente: 'Milagros Soto', monto: 100, metodo: 'tarjeta' }],
    'abono',
    { monto: 100, metodo: null },
  ),
  frase(
    'me dio 100',
    ['abonar_deuda', { cliente: 'Milagros Soto', monto: 100, metodo: 'tarjeta' }],
    'abono',
    { monto: 100, metodo: 'tarjeta' },
    { antes: 'Milagros me pagó con la tarjeta' },
  ),
  frase('casi no queda pepsi', ['contar_existencia', { producto: 'Pepsi 600 ml', hay: 0 }], 'conteo', {
    hay: null,
  }),
  frase(
    'ponme 3 zotes más',
    ['armar_ticket', { producto: 'Jabón Zote', cantidad: 3, exacta: true }],
    'ticket',
    { cantidad: 3, exacta: false },
  ),
  frase('ponlo en oscuro', ['cambiar_apariencia', { tono: 'claro' }], 'apariencia', { tono: 'oscuro' }),

  // Lo que el modelo calculó, cambió de medida o puso de su parte
  frase(
    'bájale 3 varos a la pepsi',
    ['actualizar_precio', { producto: 'Pepsi 600 ml', precio_nuevo: 14 }],
    'precio',
    { ajuste: -3, precioNuevo: null },
  ),
  frase('bájale 2 al zote', ['actualizar_precio', { producto: 'Zote', precio_nuevo: 22 }], 'precio', {
    ajuste: null,
    precioNuevo: null,
  }),
  frase(
    'échale 250 gramos de jitomate',
    ['armar_ticket', { producto: 'Jitomate', cantidad: 250 }],
    'ticket',
    { cantidad: 0.25 },
  ),
  frase(
    'pon el zote al 3x2',
    ['configurar_promocion', { producto: 'Jabón Zote', tipo: '2x1' }],
    'promocion',
    { productoId: 'zote', tipo: null },
  ),
  frase(
    'le presté 200 a mi compadre',
    ['sacar_efectivo', { monto: 200, motivo: 'Préstamo a Luis' }],
    'salida',
    { monto: 200, motivo: '' },
  ),
  frase(
    'un señor devolvió una pepsi',
    ['registrar_devolucion', { producto: 'Pepsi 600 ml', cantidad: 1, devolvio_dinero: true, monto: 17 }],
    'devolucion',
    { cantidad: 1, devolvioDinero: null, monto: null },
  ),
  frase('dale acceso a mi hijo', ['crear_acceso', { nombre: 'Luis', rol: 'dueno' }], 'acceso', {
    nombre: '',
    rol: null,
  }),

  // Se nombró para decir que ese no
  frase(
    'no fue Juan Ruiz, fue Milagros la que me pagó 300',
    ['abonar_deuda', { cliente: 'Juan Ruiz', monto: 300 }],
    'abono',
    { clienteId: null, monto: 300 },
    { entre: ['milagros'] },
  ),
  frase(
    'súbele 2 a la coca de 600 no a la pepsi',
    ['actualizar_precio', { producto: 'Pepsi', ajuste: 2 }],
    'precio',
    {
      productoId: null,
    },
  ),
  frase('una coca que no sea de 600', ['armar_ticket', { ...COCA, cantidad: 1 }], 'ticket', {
    productoId: null,
  }),
  frase('a todo súbele 2 menos al zote', ['actualizar_precio', { producto: 'Zote', ajuste: 2 }], 'precio', {
    productoId: null,
  }),
  frase(
    'no tiré 3 kilos de jitomate, fueron 2',
    ['registrar_merma', { producto: 'Jitomate', cantidad: 3 }],
    'merma',
    { productoId: 'jitomate', cantidad: null },
  ),
  frase(
    'sube el límite de Juan a mil',
    ['editar_dato', { campo: 'cliente.limite', cual: 'Juan Pérez', valor: 1000 }],
    'editar',
    { id: null, valor: 1000 },
    { entre: ['juanp', 'juanr'] },
  ),
  frase(
    'No le pagues a Marinela, elimínala',
    ['eliminar_registro', { que: 'proveedor', cual: 'Marinela' }],
    'eliminar',
    { que: 'proveedor', id: 'marinela' },
  ),
  frase(
    'no elimines a Marinela, elimina a Bimbo',
    ['eliminar_registro', { que: 'proveedor', cual: 'Marinela' }],
    'eliminar',
    { id: null },
    { entre: ['bimbo'] },
  ),
  frase(
    'no me quites las papas, ponme una coca de 600',
    ['armar_ticket', { ...COCA, cantidad: 1 }],
    'ticket',
    { productoId: 'coca600', cantidad: 1, quitar: false },
  ),
  frase(
    'no quiero la promoción de las papas',
    ['configurar_promocion', { producto: 'Papas', tipo: '2x1' }],
    'promocion',
    {
      tipo: null,
    },
  ),

  // Cuánto, como se dice en el mostrador
  ...(
    [
      ['llegó docena y media de papas', 18, 18],
      ['llegó docena y media de papas', 12, null],
      ['llegaron dos docenas de papas', 24, 24],
      ['llegaron dos docenas de papas', 2, null],
      ['llegaron un par de papas', 2, 2],
    ] as const
  ).map(([dice, unidades, quedan]) =>
    frase(dice, ['reabastecer', { producto: 'Papas Sabritas', unidades }], 'reabastecer', {
      unidades: quedan,
    }),
  ),
  frase('dame 4 jitomates', ['armar_ticket', { producto: 'Jitomate', cantidad: 4 }], 'ticket', {
    productoId: 'jitomate',
    cantidad: null,
  }),
  frase('pagué dos cincuenta de luz', ['registrar_gasto', { categoria: 'Luz', monto: 250 }], 'gasto', {
    monto: 250,
  }),
  frase('saqué dos de a 500 para la renta', ['sacar_efectivo', { monto: 500, motivo: 'Renta' }], 'salida', {
    monto: null,
  }),
  frase('pagué 1200 de luz el 15', ['registrar_gasto', { categoria: 'Luz', monto: 15 }], 'gasto', {
    monto: null,
  }),
  frase(
    'súbele el diez por ciento al zote',
    ['actualizar_precio', { producto: 'Zote', ajuste: 10 }],
    'precio',
    {
      ajuste: null,
    },
  ),
  frase(
    'Milagros dice que mañana me paga 300',
    ['abonar_deuda', { cliente: 'Milagros', monto: 300 }],
    'abono',
    {
      monto: null,
    },
  ),
  frase('Milagros pagó todo menos 100', ['abonar_deuda', { cliente: 'Milagros', todo: true }], 'abono', {
    todo: false,
  }),
  frase(
    'no le he pagado los 800 a la coca',
    ['pagar_proveedor', { proveedor: 'Coca-Cola FEMSA', monto: 800 }],
    'pago_proveedor',
    {
      monto: null,
    },
  ),
];
