/*
 * Checks the finished manual as data, from the steps of one explanation up to the way people
 * search for it. The scripts and the topic counts are tested topic by topic, while repeated names,
 * spoken phrases and permissions are tested on one flat list of explanations. The last group feeds
 * everyday questions to the search and expects a suitable explanation near the top. Nothing is
 * changed between tests, so they can run in any order. Adding, removing or renaming an explanation
 * usually means updating the expected numbers or the ids in the question table too.
 */
import { describe, expect, it } from 'vitest';
import { puedeVerModulo } from '../../reglas/configuracion/secciones.ts';
import { fallasDeGuion } from '../../tutoriales/pasos/guion.prueba.ts';
import { buscarEntradas } from '../busqueda/buscarEntradas.ts';
import { indiceDelManual } from '../pantalla/indiceDelManual.ts';
import { DICHO_DE_EXPLICACION } from './dichos.datos.ts';
import { MANUAL_COMPLETO } from './manualCompleto.ts';

/**
 * Flattened once, in topic order. The topic itself is lost here, so checks that need it go back to
 * MANUAL_COMPLETO.
 */
const TODAS = MANUAL_COMPLETO.flatMap(({ tutoriales }) => tutoriales);

// Topics with no explanations are filtered out because Vitest reports a suite without tests as a
// failure. $titulo is filled in from each topic object, so a failure names the topic.
describe.each(MANUAL_COMPLETO.filter(({ tutoriales }) => tutoriales.length > 0))('$titulo', (tema) => {
  // One test per explanation, so a broken script doesn't hide the result of the next one.
  it.each(tema.tutoriales)('«$titulo» dice lo que hace', ({ pasos }) => {
    // Comparing with an empty list, instead of checking a length, makes the failure print the
    // faults found in the script.
    expect(fallasDeGuion(pasos)).toEqual([]);
  });
});

// Both ids and titles have to be unique over the whole manual, not just inside a topic, since the
// question table below refers to an explanation by its bare id.
it('ninguna explicación se llama como otra', () => {
  // Ids and titles are checked as two separate lists, so an id may equal a title. A name is kept
  // when its first position is not its own: in ['a', 'b', 'a'] the last 'a' has index 2 but
  // indexOf gives 0, so the failure shows ['a'].
  for (const nombres of [TODAS.map(({ id }) => id), TODAS.map(({ titulo }) => titulo)])
    expect(nombres.filter((nombre, i) => nombres.indexOf(nombre) !== i)).toEqual([]);
});

// Goes one way only: a spoken entry must belong to an explanation, but an explanation without a
// spoken entry passes.
it('lo que se dice hablando es de una explicación que existe', () => {
  const ids = TODAS.map(({ id }) => id);
  // Keys left over after renaming or deleting an explanation end up in this list, and the failure
  // prints them. The iterator is spread first to get an array to filter.
  expect([...DICHO_DE_EXPLICACION.keys()].filter((id) => !ids.includes(id))).toEqual([]);
});

/** Los temas a los que ya no les falta ninguna. */
const COMPLETOS: Record<string, number> = {
  inicio: 7,
  ventas: 31,
  productos: 27,
  mercancia: 16,
  promociones: 6,
  fiado: 16,
  proveedores: 13,
  caja: 14,
  gastos: 7,
  reportes: 15,
  pdf: 14,
  empleados: 9,
  configuracion: 24,
  cuenta: 5,
};

// Object.entries turns the table into pairs such as ['fiado', 16], which fill %s and %i and arrive
// as the two arguments. The counts add up to 204, the same total the permissions test expects, so
// a new explanation changes both places.
it.each(Object.entries(COMPLETOS))('el tema "%s" tiene sus %i explicaciones', (id, cuantas) => {
  // The length must match exactly, so one explanation too many fails as well as one too few. If
  // the id matches no topic, the optional chaining gives undefined, which has no length, and the
  // test fails too.
  expect(MANUAL_COMPLETO.find((tema) => tema.id === id)?.tutoriales).toHaveLength(cuantas);
});

// Guards against an explanation being assigned to the wrong section, which would show it to, or
// hide it from, an employee without anyone noticing.
it('un empleado sin permisos ve solo las de sus secciones', () => {
  // An explanation without a modulo belongs to no section and is counted for everybody. The
  // undefined check comes first so that puedeVerModulo is asked only about a real value.
  const suyas = TODAS.filter(({ modulo }) => modulo === undefined || puedeVerModulo(modulo, false));
  // Both numbers are compared in one array so that a failure shows them together. With 204 in
  // total and 136 visible, 68 stay hidden from this employee. If only the second number moves, an
  // explanation changed section or the permission rule did.
  expect([TODAS.length, suyas.length]).toEqual([204, 136]);
});

/** Como pregunta la gente, y la explicación que quería. */
const PREGUNTAS: readonly [string, ...string[]][] = [
  ['cuánto doy de cambio', 'cambio'],
  ['pago con tarjeta', 'formas-pago'],
  ['hacer un descuento', 'otro-precio'],
  ['vender con báscula', 'granel'],
  ['guardar una venta', 'espera'],
  ['atender dos clientes', 'dos-tickets'],
  ['cancelar una venta', 'quitar-producto'],
  ['no me deja vender', 'no-alcanza'],
  ['vender sin mouse', 'teclado-caja'],
  ['recibir un abono', 'abono'],
  ['me pagó una parte', 'abono-parcial'],
  ['quién me debe', 'cifras-fiado'],
  ['cobrar por whatsapp', 'recordar'],
  ['subir el límite', 'limite'],
  ['hacer el corte', 'corte'],
  ['abrir la caja', 'abrir-caja'],
  ['conté mal el dinero', 'corregir-corte'],
  ['pagar la renta', 'gasto-fijo'],
  ['cuánto gané hoy', 'neta'],
  ['qué se vende más', 'mas-vendido'],
  ['imprimir un reporte', 'pdf-comun'],
  ['cambiar de sección', 'menu'],
  ['se fue el internet', 'sin-internet'],
  ['callar la voz', 'herramienta-tutorial'],
  ['poner una contraseña', 'proteger'],
  ['agregar un cajero', 'acceso'],
  ['cuánto vendió un empleado', 'turnos-empleado'],
  ['instalar la impresora', 'ticketera'],
  ['la computadora se traba', 'lento'],
  ['cambiar el color', 'tono'],
  ['guardar una copia', 'respaldo'],
  ['cambiar el nombre del negocio', 'nombre-negocio'],
  ['me robaron la computadora', 'desactivar-compu'],
  ['perdí la llave', 'llave'],
  ['cuánto debe haber en el cajón', 'desglose'],
  ['cerrar el día', 'corte'],
  ['quitar dinero de la caja', 'sacar'],
  ['me faltó dinero', 'desglose'],
  ['cuánto dejo para mañana', 'dejar-cajon'],
  ['pagué el gas', 'gasto'],
  ['ya no pago renta', 'pausar-gasto'],
  ['gastos del mes pasado', 'gastos-periodo'],
  ['gané con recargas', 'ingreso'],
  ['qué no se vende', 'dinero-parado'],
  ['a qué hora hay más gente', 'ventas-hora'],
  ['ventas con tarjeta', 'como-pagaron'],
  ['buscar un ticket viejo', 'reimprimir'],
  ['pasar a Excel', 'excel'],
  ['reporte para el contador', 'pdf-comun'],
  ['poner una gráfica', 'taller-grafica'],
  ['hacer más grande el dibujo', 'taller-acomodar'],
  ['buscar algo', 'buscador'],
  ['quitar la tienda de ejemplo', 'demo'],
  ['qué hizo mi cajera', 'lo-que-hizo'],
  ['me voy de vacaciones', 'encargado'],
  ['cambiar mi contraseña', 'mi-cuenta'],
  ['que no vea las ganancias', 'discreto'],
  ['no imprime el ticket', 'ticketera'],
  ['cobrar con terminal', 'aceptar-tarjeta'],
  ['quitar los centavos', 'redondeo-auto'],
  ['poner otra caja', 'otra-compu'],
  ['mandar un recado', 'mensaje-compu'],
  ['me equivoqué al cobrar', 'devolucion', 'quitar-producto'],
  ['cobrar sin lector', 'buscar-producto', 'teclado-caja'],
  ['vender medio kilo', 'granel-medio', 'granel'],
  ['veinte pesos de jamón', 'deme-dinero', 'granel'],
  ['paga con dos billetes', 'cambio', 'formas-pago'],
  ['dar más barato', 'otro-precio'],
  ['quiere factura', 'imprimir'],
  ['se le olvidó algo', 'espera', 'retomar'],
  ['me regresó un producto', 'devolucion'],
  ['cigarros sueltos', 'formas-venta', 'forma-venta-caja'],
  ['meter productos nuevos', 'alta'],
  ['subió de precio', 'precio', 'compara-costo'],
  ['llegó la coca', 'reabastecer'],
  ['se echaron a perder', 'merma'],
  ['contar lo que tengo', 'contar', 'conteo-varios'],
  ['me comí unas papas', 'consumo'],
  ['se robaron algo', 'merma', 'merma-motivos'],
  ['ya no voy a vender', 'baja', 'vender-hasta-agotar'],
  ['pasar mi lista', 'importar'],
  ['hacer una oferta', 'promo-crear'],
  ['dos por uno', 'promo-2x1'],
  ['apuntar a un vecino', 'cliente', 'fiar'],
  ['no me quiere pagar', 'perdonar', 'recordar'],
  ['qué le pido al proveedor', 'lista-compra'],
  ['le debo al de la leche', 'pagar-proveedor'],
  ['salió defectuoso', 'apartar', 'intercambio', 'devolver-proveedor'],
  ['empezar a trabajar', 'abrir-caja'],
  ['no me cuadra', 'desglose', 'corregir-corte', 'corte'],
  ['agarrar para mis gastos', 'retiro', 'sacar'],
  ['pagar la luz', 'gasto', 'gasto-fijo'],
  ['cuánto vendí ayer', 'periodo', 'vendido'],
  ['me conviene vender', 'mas-vendido', 'bajo-margen', 'margen'],
  ['mandar al contador', 'excel', 'pdf-comun'],
  ['contratar a un muchacho', 'acceso'],
  ['que no toque el dinero', 'permisos'],
  ['no prende la impresora', 'ticketera', 'estado-aparatos'],
  ['se descompuso la computadora', 'respaldo', 'otra-compu', 'llave'],
  ['letras muy chicas', 'tono', 'lento'],
  ['vender en dos tiendas', 'otra-compu'],
  ['pagué de más', 'corregir-abono', 'borrar-gasto', 'pagos-proveedor', 'pagar-proveedor'],
  ['correr a un empleado', 'permisos', 'acceso'],
  ['vender por gramos', 'granel', 'deme-dinero'],
  ['cobrar con transferencia', 'formas-pago', 'aceptar-tarjeta'],
  ['dar fiado', 'fiar'],
  ['el código no pasa', 'lector', 'codigo'],
  ['quitar algo del ticket', 'quitar-producto'],
  ['imprimir otro ticket', 'imprimir', 'reimprimir'],
  ['registrar un refresco nuevo', 'alta'],
  ['cambiar muchos precios', 'editar-varios'],
  ['poner precio por caja', 'mayoreo'],
  ['ver cuánto queda', 'contar', 'agotados', 'ordenar', 'columnas'],
  ['borrar producto', 'baja'],
  ['se cayó un frasco', 'merma'],
  ['leche caducada', 'merma', 'merma-varios'],
  ['pagarle al proveedor después', 'pago-reabasto', 'pagar-proveedor'],
  ['oferta de fin de semana', 'promo-fechas', 'promo-crear'],
  ['quitar una oferta', 'promo-quitar'],
  ['alguien quiere fiado', 'cliente', 'fiar', 'limite'],
  ['abonó cincuenta pesos', 'abono', 'abono-parcial'],
  ['mandar la cuenta', 'estado-cuenta-pdf', 'recordar', 'cuenta'],
  ['qué comprar mañana', 'lista-compra'],
  ['cuánto le debo al proveedor', 'pagar-proveedor', 'filtrar-proveedores', 'pagos-proveedor'],
  ['cerrar la caja', 'corte'],
  ['sobró dinero', 'desglose', 'corregir-corte'],
  ['sacar para el banco', 'sacar', 'retiro'],
  ['apuntar la renta', 'gasto', 'gasto-fijo'],
  ['borrar un gasto', 'borrar-gasto'],
  ['ventas del mes', 'periodo', 'mes-pasado', 'vendido'],
  ['gané o perdí', 'neta'],
  ['hacer una gráfica', 'taller-grafica'],
  ['guardar en pdf', 'pdf-comun'],
  ['ponerle contraseña', 'proteger'],
  ['darle permiso a mi hijo', 'permisos', 'acceso'],
  ['cuánto vendió mi empleada', 'turnos-empleado', 'lo-que-hizo'],
  ['conectar la báscula', 'bascula'],
  ['cambiar la pantalla', 'tono'],
  ['hacer una copia', 'respaldo'],
  ['actualizar el programa', 'actualizar'],
  ['usar en mi celular', 'otra-compu'],
  ['¿cómo le hago para cancelar una venta?', 'quitar-producto', 'devolucion'],
  ['no me deja cobrar', 'no-alcanza', 'abrir-caja'],
  ['se me fue de más', 'quitar-producto', 'devolucion'],
  ['me regresaron una leche', 'devolucion'],
  ['cambiarle el precio a la coca', 'precio'],
  ['se echó a perder el jitomate', 'merma'],
  ['llegó el camión de bimbo', 'reabastecer'],
  ['le debo a sabritas', 'pagar-proveedor'],
  ['cuánto tengo de azúcar', 'buscar-inventario'],
  ['que mi empleado no vea las ganancias', 'discreto', 'permisos'],
  ['se acabó el papel', 'ticketera'],
  // A media venta, con alguien esperando.
  ['puse efectivo y era tarjeta', 'formas-pago'],
  ['le falta dinero al cliente', 'pago-parcial'],
  ['sale otro precio', 'precio'],
  ['no me deja hacer la devolución', 'devolucion'],
  ['ya llegó a su límite', 'limite'],
  ['le apunté de más', 'devolucion-fiado'],
  ['faltan 50 pesos', 'desglose'],
  ['se me olvidó cerrar la caja', 'corte'],
  ['dónde quedó el ticket que dejé en espera', 'retomar'],
  ['ya no está la venta que hice', 'tickets-dia'],
  ['imprime letras raras', 'ticketera'],
  // Lo que el propio programa avisó.
  ['código no reconocido', 'codigo', 'alta'],
  ['la caja está cerrada', 'abrir-caja'],
  ['no está en tus permisos', 'permisos'],
];

// Each row is spread into arguments: the first is the question and the rest are the ids that count
// as a good answer. For 'me equivoqué al cobrar', buenas is ['devolucion', 'quitar-producto'].
it.each(PREGUNTAS)('«%s» encuentra su explicación entre las primeras tres', (pregunta, ...buenas) => {
  // The index is built from the complete manual, so every explanation competes for the three
  // places. New keywords in one topic can therefore push out the answer to a question about
  // another.
  const hallados = buscarEntradas(indiceDelManual(MANUAL_COMPLETO).deCorrido(), pregunta, 3);
  // One match is enough: it passes when at least one id in buenas is among those found, whatever
  // its position. If the search gives 'corte', 'abrir-caja' and 'desglose', the row 'me faltó
  // dinero' passes thanks to 'desglose'. An empty result always fails.
  expect(buenas).toContainEqual(expect.toBeOneOf(hallados.map(({ entrada }) => entrada.tut.id)));
});
