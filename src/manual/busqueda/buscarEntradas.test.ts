/*
 * Checks what the search returns, in what order and with how many points, on small indexes built
 * for each case. The scoring cases and the limits share one shop, while permissions and repeated
 * names build their own. The expected points are written as sums, so a change in any weight of the
 * scoring shows up here.
 */
import { expect, it } from 'vitest';
import { buscarEntradas } from './buscarEntradas.ts';
import { indiceDe } from './indice.prueba.ts';

/**
 * The name doubles as the id, which makes the expected ids readable: "Coca 1" is found as
 * "prod-Coca 1".
 */
const producto = (nombre: unknown, codigo: string | null = null) => ({ id: `${nombre}`, nombre, codigo });

/**
 * Eight products have a usable name. The last three must be dropped: one is blank once trimmed,
 * one has null for a name, and one is not a record at all.
 */
const TIENDA = indiceDe({
  productos: [
    ...['Coca 1', 'Coca 2', 'Coca 3', 'Coca 4', 'Coca 5', 'Coca 6'].map((nombre) => producto(nombre)),
    producto('Galletas de la abuela', '7501000112233'),
    producto('Mantequilla'),
    producto('  '),
    producto(null),
    'suelto',
  ],
});

const hallar = (texto: string, indice = TIENDA) =>
  buscarEntradas(indice, texto).map(({ entrada, puntos }) => [entrada.id, puntos]);
const ids = (texto: string, indice = TIENDA) => hallar(texto, indice).map(([id]) => id);

// The third text is only punctuation, which leaves no words to search, so it takes the same path
// as the empty one. The order is that of the fixed list, since all of these score 0.
it.each(['', '   ', '¡¿…?!'])('sin nada escrito (%j) ofrece lo más usado', (texto) => {
  expect(ids(texto)).toEqual([
    'inv-nuevo',
    'inv-reabastecer',
    'inv-merma',
    'fc-corte',
    'pos-devolucion',
    'rp-comparar',
  ]);
});

// In the first row each word gives 12, the phrase at the start of the title 8, having all the
// title's words 4, and being an action 3: 39. The row with "los" reaches the same 39 because that
// word is dropped and the plurals become singular. For "7501" the last 2 is half of 4: one word
// out of the two that count in the title.
it.each([
  // Dos palabras del título, la frase completa, todo el título y una acción.
  ['producto nuevo', 'inv-nuevo', 12 + 12 + 8 + 4 + 3],
  // "un" se queda en el título: la frase no es seguida.
  ['registrar gasto', 'fc-gasto', 12 + 12 + 4 + 3],
  // Con puras palabras vacías cuentan todas.
  ['de la', 'prod-Galletas de la abuela', 12 + 12 + 4 + 4],
  ['los productos nuevos', 'inv-nuevo', 39],
  ['7501', 'prod-Galletas de la abuela', 10 + 2],
  // Suena igual que una de sus palabras.
  ['vascula', 'cfg-aparatos', 4 + 4 + 1.5],
  // La última se puede estar escribiendo; una falta en título.
  ['manteqi', 'prod-Mantequilla', 3.5 + 4],
])('«%s» da a %s %d puntos', (texto, id, puntos) => {
  // Only asks that the pair be among the results, not that it come first.
  expect(hallar(texto)).toContainEqual([id, puntos]);
});

it('lo que no está completo no sale', () => {
  expect(ids('75')).not.toContain('prod-Galletas de la abuela');
  // Each word finds something by itself, but no entry has both, and a missing word brings the sum
  // to 0.
  expect(ids('manteqi coca')).toEqual([]);
  expect(ids('merma panadería')).toEqual([]);
});

it('los productos dejan lugar a lo demás, y los que no tienen nombre no están', () => {
  // Six match with equal points: the limit for products leaves four, and the tie is settled by
  // name.
  expect(ids('coca')).toEqual(['prod-Coca 1', 'prod-Coca 2', 'prod-Coca 3', 'prod-Coca 4']);
  // Nine is the default maximum of the search.
  expect(ids('co')).toHaveLength(9);
  // Counted in the index and not in the results, where the limit per type would hide how many
  // there are.
  expect(TIENDA.entradas.filter(({ tipo }) => tipo === 'producto')).toHaveLength(8);
});

it('cada quien encuentra solo lo que puede hacer', () => {
  const proveedores = [{ id: 'p1', nombre: 'Bimbo' }];
  const deNadie = indiceDe({ proveedores, puede: () => false });
  expect(ids('', deNadie)).toEqual([]);
  expect(ids('bimbo', deNadie)).toEqual([]);
  // This one asks for no permission, so seeing its section is enough.
  expect(ids('por surtir', deNadie)[0]).toBe('abas-surtir');
  expect(ids('cerrar sesión', deNadie)).toEqual(['sesion-cerrar', 'mod-cuenta']);
  const deEncargado = indiceDe({ proveedores, puede: () => true });
  expect(ids('bimbo', deEncargado)).toEqual(['prov-p1']);
  expect(ids('apariencia', deEncargado)[0]).toBe('cfg-rendimiento');
  // Looks through the whole index, because a search could leave a forbidden entry out just for its
  // low score.
  const prohibidas = deEncargado.entradas.filter(({ entrada }) =>
    /respaldo|^eq-|^suc-|^pos-fijos/.test(entrada.id),
  );
  expect(prohibidas).toEqual([]);
  // Shows that an entry the pattern above excludes does exist for someone else.
  expect(ids('accesos rápidos')[0]).toBe('pos-fijos');
  const sinContrasenasNiCopias = indiceDe({ protegido: false, conRespaldos: false });
  expect(ids('cerrar sesión', sinContrasenasNiCopias)).not.toContain('sesion-cerrar');
  expect(ids('respaldo', sinContrasenasNiCopias)).toEqual([]);
});

it('dos clientes que se llaman igual se distinguen por su referencia', () => {
  // The one without a reference takes the id "c", and its path must end in the general text
  // instead of an empty one.
  const clientes = ['el del taller', ''].map((referencia) => ({
    id: referencia || 'c',
    nombre: 'Juan Pérez',
    referencia,
  }));
  const rutas = buscarEntradas(indiceDe({ clientes }), 'juan perez').map(({ entrada }) =>
    entrada.ruta.at(-1),
  );
  expect(rutas).toEqual(['el del taller', 'Su ficha']);
});
