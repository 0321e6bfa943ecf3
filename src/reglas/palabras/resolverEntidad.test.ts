/*
 * Exercises the path from a name proposed by the model to a stored record, a choice or a refusal,
 * always weighed against what the person said. The two large tables run resolverEntidad over a
 * product list and, in strict mode, over a list of people. Later cases cover the search done ahead
 * of time, new names, phones and reasons, and the cleaning of raw values. The lists are shared
 * between cases, and the search caches are keyed by the array itself, so their identity and order
 * matter.
 */
import { expect, it } from 'vitest';
import { deCorrido } from '../../base/deCorrido.ts';
import { leerDicho, nombreDicho, telefonoDicho, textoDicho } from './dicho.ts';
import { sinNumerosDeLosProductos } from './numerosDelNombre.ts';
import { adelantarBusqueda, buscarParecido, type Nombrado, resolverEntidad } from './resolverEntidad.ts';
import { numeroFinito, valorUtil } from './valorUtil.ts';

const lista = (...nombres: string[]): Nombrado[] => nombres.map((nombre) => ({ id: nombre, nombre }));

/**
 * The order counts: a later case expects Pepsi at index 2. Only Sabritas has a code, and its 13
 * digits pass the six-digit minimum for a lookup by code.
 */
const PRODUCTOS: Nombrado[] = [
  ...lista('Coca-Cola 600 ml', 'Coca-Cola 2.5 L', 'Pepsi 600 ml', 'Jitomate', 'Queso'),
  { id: 'Sabritas', nombre: 'Sabritas', codigo: '7501011115279' },
];
const GENTE = lista('María López', 'Marisol Pérez', 'Mariana Soto', 'Milagros Ruiz', 'Juana González', 'Ana');

/** Quién es, entre quiénes se escoge, o qué se le dice. */
const hallado = (...args: Parameters<typeof resolverEntidad>) => {
  const { id, opciones, nota } = resolverEntidad(...args);
  // The note hides the options that come with it, so an expected "Hay 2..." says nothing about
  // which two. An empty array means no id, no note and nothing to choose from.
  return id ?? (nota || opciones.map(({ nombre }) => nombre));
};

// With "coca de 600", the 600 follows "de" and so is not taken as a quantity: Coca-Cola 600 ml
// shares two words, Pepsi 600 ml only one, and the model's Pepsi loses. In the last row, "que"
// must not count as the beginning of "Queso".
it.each<[string, string, ReturnType<typeof hallado>]>([
  ['súbele 2 a la coca de 600', 'Coca Cola 600ml', 'Coca-Cola 600 ml'],
  ['súbele 2 a la coca de 600', 'Pepsi 600', ['Coca-Cola 600 ml']],
  ['súbele 2 a la coca', 'Coca-Cola 2.5 L', 'Coca-Cola 2.5 L'],
  ['súbele 2 a la coca', 'coca', 'Hay 2 que coinciden con "coca".'],
  ['súbele 2 a las cocas', 'un producto', ['Coca-Cola 600 ml', 'Coca-Cola 2.5 L']],
  ['súbele 2', 'Jitomate', []],
  ['el 7501011115279 a 18', '7501011115279', 'Sabritas'],
  ['súbele al jabón zote', 'constructor', []],
  ['llegó jitomate saladet', 'jitomate', 'Jitomate'],
  ['súbele al que no trajeron', 'Jitomate', []],
])('productos: «%s», y el modelo entendió «%s»', (dicho, nombre, esperado) => {
  expect(hallado(PRODUCTOS, nombre, 'producto', leerDicho(dicho))).toEqual(esperado);
});

// "María" finds two because "mariana soto" also contains "maria", while "marisol" does not. "mil"
// begins "Milagros", so she is offered as a choice but never picked outright.
it.each<[string, string, ReturnType<typeof hallado>]>([
  ['María López me abonó 300', 'María López Hernández', 'María López'],
  ['María me abonó 300', 'María López', 'Hay 2 que coinciden con "María".'],
  ['doña Mari me abonó 300', 'María López', 'Hay 3 que coinciden con "Mari".'],
  ['la señora López me abonó 300', 'María López', 'María López'],
  ['Mariana me abonó 300', 'María López', ['María López', 'Mariana Soto']],
  ['me pagó mil', 'Milagros Ruiz', ['Milagros Ruiz']],
  ['Martha me abonó 300', 'María López', []],
  ['juana gonzales me pagó', 'Juana González', 'Juana González'],
  ['Rosa Vela me pagó', 'Rosa Vela', 'No encontré ningún cliente que se llame "Rosa Vela".'],
])('personas: «%s», y el modelo entendió «%s»', (dicho, nombre, esperado) => {
  expect(hallado(GENTE, nombre, 'cliente', leerDicho(dicho), true)).toEqual(esperado);
});

it('lo que se adelanta mientras el modelo contesta es lo que se habría encontrado', () => {
  const dicho = 'súbele 2 a la coca';
  // The copy is a different cache key, so this result is computed without the advance search and
  // can serve as the reference.
  const sinAdelantar = buscarParecido([...PRODUCTOS], dicho);
  // The result is stored only after the last step; a generator left halfway would leave nothing to
  // reuse.
  deCorrido(adelantarBusqueda(PRODUCTOS, dicho));
  expect(buscarParecido(PRODUCTOS, dicho)).toEqual(sinAdelantar);
  // A term other than the stored one must be searched afresh instead of returning the cocas.
  expect(buscarParecido(PRODUCTOS, 'la pepsi')).toEqual([PRODUCTOS[2]]);
});

it('si solo hay una Mari, "doña Mari" es ella', () => {
  const libreta = lista('María López', 'Juan Ruiz');
  expect(hallado(libreta, 'María López', 'cliente', leerDicho('doña Mari me abonó 300'), true)).toBe(
    'María López',
  );
});

it('quien no dijo nada, porque la tarea se abrió del menú, no respalda ni desmiente', () => {
  // "mariana soto" and "juana gonzalez" contain "ana" too, but a name equal to the term wins over
  // those that merely include it.
  expect(hallado(GENTE, 'Ana', 'cliente', null, true)).toBe('Ana');
});

// Only the part of the model's name that was said survives, and none of it if nothing was. "de la"
// stays inside a full name, but the "la" of "a la María" does not bring "de la Luz" with it.
it.each([
  ['apunta a Juan Pérez', 'Juan Pérez García', 'Juan Pérez'],
  ['apunta a María de la Luz', 'María de la Luz', 'María de la Luz'],
  ['apunta a la María', 'María de la Luz', 'María'],
  ['apunta a don Beto', 'Don Beto', 'Don Beto'],
  ['da de alta un cliente', 'Juan Pérez', ''],
])('un nombre nuevo: «%s», y el modelo entendió «%s»', (dicho, nombre, queda) => {
  expect(nombreDicho(nombre, leerDicho(dicho))).toBe(queda);
});

it('un teléfono y un motivo se quedan si se dijeron', () => {
  const dicho = leerDicho('su cel es 55 1234 5678 y se me rompieron dos');
  expect(telefonoDicho('55-1234-5678', dicho)).toBe('55-1234-5678');
  expect(telefonoDicho('5599999999', dicho)).toBe('');
  // Being a piece of the number that was said is not enough.
  expect(telefonoDicho('1234', dicho)).toBe('');
  expect(textoDicho('rompió', dicho)).toBe('rompió');
  expect(textoDicho('caducó', dicho)).toBe('');
});

it('el tamaño de un producto no es una cantidad', () => {
  const dicho = leerDicho('dame 3 cocas de 600')!;
  const resolucion = resolverEntidad(PRODUCTOS, 'Coca-Cola 600 ml', 'producto', dicho);
  // The 600 goes because "cocas", within the three words before it, shares its root with the
  // product name; the 3 matches no number in that name.
  expect(sinNumerosDeLosProductos(resolucion, dicho)?.todo.match(/\d+/g)).toEqual(['3']);
});

it.each([
  ['un cliente nuevo', ''],
  ['0', ''],
  ['¿?', ''],
  [{ nombre: 'Ana' }, ''],
  [600, '600'],
  [' la coca ', 'la coca'],
])('de %j queda «%s»', (valor, util) => {
  expect(valorUtil(valor)).toBe(util);
});

it('lo que no dice un número no es un cero', () => {
  // Plain Number() would turn null, blanks and the empty array into 0, and true into 1. map also
  // passes the index, so a second parameter on numeroFinito would receive it.
  expect([null, '', ' ', true, [], '12.5'].map(numeroFinito)).toEqual([null, null, null, null, null, 12.5]);
});
