// @vitest-environment node
import { afterAll, beforeAll, expect, test } from 'vitest';
import { hacerPase } from './comun.ts';
import { abrirNube, type Nube, PUERTOS_LIBRES } from './index.ts';
import type { Valor } from './valores.ts';

/**
 * One cloud serves the whole table, so documents written by one row are still there for the next.
 */
let nube: Nube;

beforeAll(async () => {
  nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: 't1' });
});
afterAll(() => nube.cerrar());

const BASE = 'projects/p/databases/(default)/documents';
const name = `${BASE}/tiendas/t1/productos/a`;

/** Sin el paquete de la base de datos, que no deja salir casi nada de esto. */
async function confirmar(writes: object[]): Promise<string> {
  const respuesta = await fetch(`http://127.0.0.1:${nube.puertos.base}/v1/${BASE}:commit`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${hacerPase({ sub: 'u', tiendaId: 't1' })}` },
    body: JSON.stringify({ writes }),
  });
  // Acceptance and refusal both come back as a word, so the table can compare them the same way.
  return respuesta.ok ? 'bien' : (await respuesta.json()).error.status;
}

const conCampos = (fields: object) => [{ update: { name, fields } }];
const conValor = (valor: object) => conCampos({ x: valor });
/**
 * "ñ" takes two bytes in UTF-8: 524,000 letters are 1,048,000 bytes, 576 below the limit of
 * 1,048,576, while 525,000 letters are 1,050,000 and go past it.
 */
const texto = (letras: number) => ({ stringValue: 'ñ'.repeat(letras) });
/**
 * Each level is one map around the next: `anidado(2)` is a map holding a map holding null. The
 * null itself adds no depth.
 */
const anidado = (niveles: number): Valor =>
  niveles === 0 ? { nullValue: null } : { mapValue: { fields: { a: anidado(niveles - 1) } } };
const lista = (cuantos: number, valor: object) => ({ arrayValue: { values: Array(cuantos).fill(valor) } });
/**
 * Deletes carry no fields, so the number of writes is what decides here.
 */
const borrados = (cuantos: number) =>
  Array.from({ length: cuantos }, (_, i) => ({ delete: `${BASE}/tiendas/t1/productos/p${i}` }));
const conCalculo = (calculo: object) => [
  { update: { name }, updateTransforms: [{ fieldPath: 'x', ...calculo }] },
];

// Each row holds a name, a batch that fits and one that does not. In the 10 MiB row each write is
// within the document limit by itself: nine add up to about 9.4 million bytes and eleven to about
// 11.5 million, against 10,485,760.
test.each<[string, object[], object[]]>([
  ['1 MiB por documento', conValor(texto(524_000)), conValor(texto(525_000))],
  ['20 niveles', conValor(anidado(20)), conValor(anidado(21))],
  [
    '40,000 apuntes en índices',
    conValor(lista(40_000, { nullValue: null })),
    conValor(lista(40_001, { nullValue: null })),
  ],
  ['500 escrituras por lote', borrados(500), borrados(501)],
  [
    '10 MiB por lote',
    Array(9).fill(conValor(texto(524_000))[0]),
    Array(11).fill(conValor(texto(524_000))[0]),
  ],
  [
    'enteros de 64 bits',
    conValor({ integerValue: '9223372036854775807' }),
    conValor({ integerValue: '9223372036854775808' }),
  ],
  ['números', conValor({ doubleValue: '-0' }), conValor({ doubleValue: 'doce' })],
  [
    'horas',
    conValor({ timestampValue: '2026-12-21T18:00:00.123456789Z' }),
    conValor({ timestampValue: '21/12/2026' }),
  ],
  ['un solo valor', conValor({ booleanValue: true }), conValor({ booleanValue: true, stringValue: 'a' })],
  ['valores enteros', conCampos({}), conCampos({ x: null })],
  ['listas que lo son', conValor({ arrayValue: {} }), conValor({ arrayValue: { values: 'ab' } })],
  ['listas sin listas adentro', conValor(lista(1, anidado(1))), conValor(lista(1, lista(1, anidado(0))))],
  ['nombres de campo', conCampos({ __orden: texto(1) }), conCampos({ __orden__: texto(1) })],
  ['campos con nombre', conCampos({ ' ': texto(1) }), conCampos({ '': texto(1) })],
  [
    'rutas de campo',
    [{ update: { name }, updateMask: { fieldPaths: ['a.`b-c`'] } }],
    [{ update: { name }, updateMask: { fieldPaths: ['a.b-c'] } }],
  ],
  ['sumas', conCalculo({ increment: { doubleValue: 1.5 } }), conCalculo({ increment: { stringValue: '1' } })],
  ['nombres de documento', [{ delete: `${name}.` }], [{ delete: `${BASE}/tiendas/t1/productos/..` }]],
])('%s', async (_, cabe, sobra) => {
  // The accepted batch goes first: it shows that this kind of request is understood, so the
  // refusal that follows comes from what changed between the two.
  expect(await confirmar(cabe)).toBe('bien');
  expect(await confirmar(sobra)).toBe('INVALID_ARGUMENT');
});
