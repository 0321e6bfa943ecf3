/*
 * Builds a table of shop-counter sentences, pairing what was said with the tool call a model made
 * of it and the values expected to remain. Compact rows pass through `filas`, which turns each
 * into a `frase` call checking a single field; cases that check several fields, or something other
 * than the figure the model supplied, call `frase` directly. Everything is spread into one flat
 * array while the module loads, so the helper and the shared product constant have to be defined
 * above it.
 */
import { type FraseDeTienda, frase } from './frases.prueba.ts';

/** Frases con varias cifras, o con un verbo que dice otra cosa: qué cifra puso el modelo y cuál queda. */
type Fila = [dice: string, delModelo: number, queda: number | null | '', antes?: string];

/**
 * Expands rows that share one tool into full cases. `argumento` is the key the model's figure goes
 * in under and `dato` the key it is expected under, given separately because they can differ. With
 * `precio_nuevo` and `precioNuevo`, the row `['las papas a 23.50', 50, null]` sends `precio_nuevo:
 * 50` beside the product and expects `precioNuevo: null`. The figure is written after the spread,
 * so it replaces a same-named key in `argumentos`. Only `dato` goes into the expectation, so a row
 * states nothing about other fields. A three-item row leaves `antes` undefined.
 */
const filas = (
  [herramienta, argumento]: [string, string],
  argumentos: Record<string, unknown>,
  [abre, dato]: [string, string],
  frases: Fila[],
): FraseDeTienda[] =>
  frases.map(([dice, delModelo, queda, antes]) =>
    frase(dice, [herramienta, { ...argumentos, [argumento]: delModelo }], abre, { [dato]: queda }, { antes }),
  );

/**
 * Product arguments shared by several blocks. Each use spreads them into a new object, so adding
 * `unidades` or `cantidad` for one case doesn't leak into the others.
 */
const PAPAS = { producto: 'Papas Sabritas' };

/**
 * A sentence may appear twice to pin both sides: "pedí 20 papas y llegaron 18" expects null when
 * the model took 20, and 18 when it took 18. A dropped figure is expected as null, except
 * `ganancia`, where it is an empty string. The fourth item is an earlier message that supplies
 * context: "fueron 340" after "llegaron 20 papas" still keeps 20 units. Direct `frase` cases cover
 * what one figure can't express, such as "2 por 30", where the model swapped pieces and price and
 * both must come back in place, or a phone number given earlier for another person, which must end
 * up empty.
 */
export const FRASES_DE_MOSTRADOR: readonly FraseDeTienda[] = [
  ...filas(
    ['abonar_deuda', 'monto'],
    { cliente: 'Milagros Soto' },
    ['abono', 'monto'],
    [
      ['Milagros abonó cien pesos y quedó a deber 50', 50, null],
      ['Milagros me pagó 80 y le quedan 120', 120, null],
      ['Milagros pagó 80, le faltan 120', 120, null],
      ['Milagros me dio 3 de 50', 50, null],
      ['Milagros dijo que iba a pagar 80', 80, null],
      ['sí, apúntaselo a Milagros', 80, 80, 'me pagaron 80'],
      ['Milagros se llevó 80 de fiado y me abonó 50', 80, null],
      ['Milagros me dio un billete de 200 y le di 50 de cambio', 200, null],
      ['Milagros me dio 200 y le regresé 50', 50, null],
      ['Milagros me pagó 150 con uno de 200 y le regresé 50', 150, 150],
      ['Milagros pagó 3 refrescos con 100', 3, null],
      ['Milagros me pidió prestados 100', 100, null],
      ['Milagros ya me pagó los 80 que le presté', 80, 80],
      ['le di 100 a Milagros', 100, null],
      ['ponle 100 a la cuenta de Milagros', 100, null],
      ['apúntale 80 de abono a Milagros', 80, 80],
      ['Milagros y María me pagaron 100 cada una', 100, 100],
    ],
  ),
  ...['ayer en la tarde me pagó 200', 'pasó a dejarme 200', 'su hijo me trajo 200'].map((dice) =>
    frase(
      dice,
      ['abonar_deuda', { cliente: 'María López', monto: 200 }],
      'abono',
      { clienteId: 'maria' },
      {
        antes: '¿cuánto me debe María?',
      },
    ),
  ),
  ...filas(
    ['pagar_proveedor', 'monto'],
    { proveedor: 'Bimbo' },
    ['pago_proveedor', 'monto'],
    [
      ['le quedé a deber 500 a Bimbo', 500, null],
      ['Bimbo me dejó 500 de pan fiado', 500, null],
      ['mañana le pago 500 a Bimbo', 500, null],
      ['le di 500 a los de Bimbo', 500, 500],
    ],
  ),
  ...filas(
    ['registrar_gasto', 'monto'],
    { categoria: 'Otro' },
    ['gasto', 'monto'],
    [
      ['compré 3 bolsas de hielo, fueron 90', 3, null],
      ['compré 3 bolsas de hielo, fueron 90', 90, 90],
      ['pagué 2 mil 500 de renta', 2500, 2500],
      ['la luz llegó de 1,250.50', 50, null],
      ['me pagaron 500 de renta', 500, null],
      ['perdón, fueron 350', 300, null, 'pagué 300 de luz'],
      ['no, era de agua', 300, 300, 'pagué 300 de luz'],
    ],
  ),
  ...filas(['sacar_efectivo', 'monto'], {}, ['salida', 'monto'], [['metí 200 a la caja', 200, null]]),
  ...filas(
    ['apuntar_dia_anterior', 'ganancia'],
    { fecha: '2026-03-03' },
    ['dia_anterior', 'ganancia'],
    [
      ['vendí 2500 y gasté 600', 600, ''],
      ['vendí 2500 y me quedaron 600', 600, 600],
    ],
  ),

  ...filas(
    ['actualizar_precio', 'precio_nuevo'],
    PAPAS,
    ['precio', 'precioNuevo'],
    [
      ['las papas a 23 con 50', 23.5, 23.5],
      ['las papas a 23.50', 50, null],
      ['deja las papas en 20', 20, 20],
      ['ponle lo mismo a las papas', 24, 24, 'el zote a 24'],
      ['me subieron las papas a 16', 16, null],
      ['las papas me llegaron a 16', 16, null],
      ['las papas me las dan a 14, ponlas a 19.50', 19.5, 19.5],
    ],
  ),
  ...filas(
    ['actualizar_precio', 'ajuste'],
    PAPAS,
    ['precio', 'ajuste'],
    [
      ['sube las papas un peso cincuenta', 1.5, 1.5],
      ['súbele 50 centavos a las papas', 50, null],
    ],
  ),
  frase(
    'pon las papas 2 por 30',
    ['configurar_promocion', { ...PAPAS, tipo: 'paquete', piezas: 30, valor: 2 }],
    'promocion',
    { piezas: 2, valor: 30 },
  ),
  ...filas(
    ['reabastecer', 'unidades'],
    PAPAS,
    ['reabastecer', 'unidades'],
    [
      ['pedí 20 papas y llegaron 18', 20, null],
      ['pedí 20 papas y llegaron 18', 18, 18],
      ['mañana llegan 20 papas', 20, null],
      ['no llegaron las 20 papas', 20, null],
      ['me surtieron 20 papas y me cobraron 340', 340, null],
      ['llegaron 3 cajas de papas con 24 cada una', 24, null],
      ['agrega 20 papas al inventario', 20, 20],
      ['llegaron las papas, 20 bolsas, fueron 340', 20, 20],
      ['son 20', 20, 20, 'llegaron papas'],
      ['fueron 340', 20, 20, 'llegaron 20 papas'],
      ['conté 14 papas', 14, null],
    ],
  ),
  ...filas(
    ['reabastecer', 'total'],
    { ...PAPAS, unidades: 20 },
    ['reabastecer', 'total'],
    [
      ['me surtieron 20 papas y me cobraron 340', 20, null],
      ['me surtieron 20 papas y me cobraron 340', 340, 340],
    ],
  ),
  ...filas(
    ['registrar_merma', 'cantidad'],
    PAPAS,
    ['merma', 'cantidad'],
    [
      ['de 10 papas tiré 4', 10, null],
      ['llegaron 20 papas y 3 venían rotas', 3, 3],
      ['casi se me caen 3 papas', 3, null],
      ['vendí 3 papas', 3, null],
    ],
  ),
  ...filas(
    ['contar_existencia', 'hay'],
    PAPAS,
    ['conteo', 'hay'],
    [
      ['el sistema dice 10 papas pero hay 4', 10, null],
      ['vendí 3 papas y quedan 12', 12, 12],
      ['faltan 4 papas', 4, null],
      ['dame 2 papas', 2, null],
    ],
  ),
  ...filas(
    ['armar_ticket', 'cantidad'],
    PAPAS,
    ['ticket', 'cantidad'],
    [
      ['2 zotes 3 papas', 2, null],
      ['2 zotes 3 papas', 3, 3],
      ['no, 5', 3, null, 'dame 3 papas'],
    ],
  ),
  ...filas(
    ['armar_ticket', 'cantidad'],
    { producto: 'Jitomate' },
    ['ticket', 'cantidad'],
    [['tres cuartos de jitomate', 3, null]],
  ),
  frase(
    'apunta a Rosa Vela',
    ['alta_cliente', { nombre: 'Rosa Vela', telefono: '5512345678' }],
    'cliente',
    { telefono: '' },
    {
      antes: 'apunta a Beto Ruiz, su cel es 55 1234 5678',
    },
  ),
  // El número de otro producto no lo nombra
  frase(
    'pagué 600',
    ['reabastecer', { ...PAPAS, unidades: 20, total: 600 }],
    'reabastecer',
    { productoId: 'papas', total: 600 },
    { antes: 'llegaron 20 papas' },
  ),
];
