/*
 * Checks that each setting can be found by its title and its other words, that results respect the
 * apartados present, and that everyday phrases lead to the right place.
 */
import { expect, it } from 'vitest';
import { AJUSTES_BUSCABLES } from './ajustesBuscables.datos.ts';
import { APARTADOS } from './apartados.datos.ts';
import { buscarAjustes } from './buscarAjustes.ts';

const todos = APARTADOS.map(({ id }) => id);
const titulos = (texto: string, presentes = todos) => buscarAjustes(texto, presentes).map(({ t }) => t);

// All the words of `k` are typed at once, so the row must match every one and still fit within the
// limit of results.
it.each(AJUSTES_BUSCABLES.map(({ t, k }) => [t, k]))('«%s» sale por su nombre y por cada palabra', (t, k) => {
  expect(titulos(t.toUpperCase())).toContain(t);
  // De una palabra común salen doce; con las demás queda él.
  expect(titulos(k)).toContain(t);
});

it('busca sin acentos ni orden, y solo en lo que la persona tiene', () => {
  expect(titulos('ciegas  CORTE')).toEqual(['Corte a ciegas']);
  expect(titulos('café ¿?')).toEqual([]);
  expect(titulos('  ')).toEqual([]);
  const sinRespaldo = todos.filter((id) => id !== 'respaldo');
  // "usb" also finds "Conectar mis aparatos", so the test looks for the missing title, not for an
  // empty list.
  expect(titulos('usb', sinRespaldo)).not.toContain('Copia en una memoria USB');
});

it.each([
  ['noche', 'Tono'],
  ['fiar', 'Límite para un cliente nuevo'],
  ['morralla', 'Tu fondo de siempre'],
  ['recibo', 'Imprimir el ticket al cobrar'],
  ['traba', 'Avisarme si detecta lentitud'],
  ['escáner', 'Lector de código de barras'],
  ['idioma del teclado', 'Lector de código de barras'],
])('«%s», como lo diría quien atiende', (escrito, ajuste) => {
  expect(titulos(escrito)).toContain(ajuste);
});
