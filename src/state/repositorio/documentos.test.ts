import { expect, test } from 'vitest';
import { Documentos } from './documentos.ts';

test('acomodar la lista no adelanta lo que está llegando junto con otras colecciones', () => {
  const documentos = new Documentos('productos', []);
  const recibir = (id: string, orden: number) =>
    documentos.recibir(id, { valor: { id }, orden, hora: 1, lote: undefined }, documentos);
  recibir('arroz', 2);
  recibir('frijol', 1);
  const lista = documentos.actualizar([], ['arroz', 'frijol']);
  recibir('arroz', 0);
  recibir('azúcar', 3);
  const acomodada = documentos.acomodar(lista);
  expect(acomodada.map(({ id }) => id)).toEqual(['arroz', 'frijol']);
  expect(documentos.actualizar(acomodada, ['arroz', 'azúcar']).map(({ id }) => id)).toEqual([
    'arroz',
    'frijol',
    'azúcar',
  ]);
});
