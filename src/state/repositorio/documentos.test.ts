/*
 * Drives the documents of one collection by hand, with no cloud or disk, to fix which value and
 * which place each record ends up with. What arrives goes in through `recibir`, what is done here
 * goes on top through `encimar`, and neither reaches the list until `actualizar` is told which ids
 * were touched. Each call takes the list returned by the one before. The hours and lots passed in
 * decide whether a received document already includes a local change.
 */
import { describe, expect, test } from 'vitest';
import { Documentos } from './documentos.ts';

test('acomodar la lista no adelanta lo que está llegando junto con otras colecciones', () => {
  const documentos = new Documentos('productos', []);
  const recibir = (id: string, orden: number) =>
    documentos.recibir(id, { valor: { id, nombre: id }, orden, hora: 1 }, documentos);
  recibir('arroz', 2);
  recibir('frijol', 1);
  // Gives frijol and then arroz, by their places 1 and 2.
  const lista = documentos.actualizar([], ['arroz', 'frijol']);
  recibir('arroz', 0);
  recibir('azúcar', 3);
  // arroz moved to 0, so it goes first. azúcar has been received but not published, and sorting
  // only moves the records it is given.
  const acomodada = documentos.acomodar(lista);
  expect(acomodada.map(({ id }) => id)).toEqual(['arroz', 'frijol']);
  expect(documentos.actualizar(acomodada, ['arroz', 'azúcar']).map(({ id }) => id)).toEqual([
    'arroz',
    'frijol',
    'azúcar',
  ]);
});

test('miles que llegan juntos se reparten entre los que ya estaban', () => {
  const documentos = new Documentos('productos', []);
  const recibir = (id: string, orden: number, datos = {}) =>
    documentos.recibir(id, { valor: { id, nombre: id, ...datos }, orden, hora: 1 }, documentos);
  const pares = Array.from({ length: 300 }, (_, i) => `p${2 * i}`);
  const nones = Array.from({ length: 300 }, (_, i) => `p${2 * i + 1}`);
  for (const id of pares) recibir(id, Number(id.slice(1)));
  // 300 ids exceed the limit of 200, so this goes through the merge and not one by one.
  const lista = documentos.actualizar([], pares);

  expect(recibir('p4', 4), 'dice lo mismo').toBe(false);
  // The same list, not an equal one: screens compare by identity and would repaint.
  expect(documentos.actualizar(lista, pares)).toBe(lista);

  // Received backwards, to show that the place depends on the order number and not on arrival.
  for (const id of nones.toReversed()) recibir(id, Number(id.slice(1)));
  expect(recibir('p4', 4, { precio: 5 })).toBe(true);
  // The source has to be the same object that delivered p0; as no other delivers it, the record is
  // forgotten.
  documentos.soltar('p0', documentos);
  const completa = documentos.actualizar(lista, [...nones, 'p4', 'p0']);
  // 300 even ones less p0, plus 300 odd ones, make 599.
  expect(completa.map(({ id }) => id)).toEqual(Array.from({ length: 599 }, (_, i) => `p${i + 1}`));
  expect(completa[3]).toMatchObject({ id: 'p4', precio: 5 });
});

test('lo vendido aquí se avisa al volver de la nube, aunque ya se viera así: la foto guarda lo de allá', () => {
  const documentos = new Documentos('productos', []);
  const recibir = (stock: number, hora: number) =>
    documentos.recibir(
      'arroz',
      { valor: { id: 'arroz', nombre: 'Arroz', stock }, orden: 1, hora },
      documentos,
    );
  recibir(5, 1);
  const lista = documentos.actualizar([], ['arroz']);
  documentos.encimar('arroz', {
    operacion: { tipo: 'fundir', cambios: [{ ruta: ['stock'], op: 'sumar', valor: -1 }] },
    nuevo: false,
    lote: { clave: 'uno', fase: 'formado' as const, hora: 2 },
  });
  expect(documentos.actualizar(lista, ['arroz'])).toMatchObject([{ stock: 4 }]);
  // What is seen was already 4, but the cloud went from 5 to 4, and that is what counts. The hour
  // 2 reaches that of the lot, so the sale is not subtracted again to give 3.
  expect(recibir(4, 2)).toBe(true);
  expect(documentos.retratar('arroz')?.valor).toMatchObject({ stock: 4 });
  expect(recibir(4, 2)).toBe(false);
});

test('se sabe de qué hora es lo que se ve, aunque haya llegado algo más nuevo', () => {
  const documentos = new Documentos('productos', []);
  const recibir = (stock: number, hora: number) =>
    documentos.recibir(
      'arroz',
      { valor: { id: 'arroz', nombre: 'Arroz', stock }, orden: 1, hora },
      documentos,
    );
  let lista = documentos.actualizar([], []);
  // Publishes before reading the hour, because `seVe` speaks of what is in the list, not of what
  // has arrived.
  const seVe = () => {
    lista = documentos.actualizar(lista, ['arroz']);
    return [lista[0]?.stock, documentos.horas('arroz').seVe];
  };
  recibir(49, 1);
  expect(documentos.horas('arroz').seVe).toBe(0);
  expect(seVe()).toEqual([49, 1]);
  // In flight and without an hour: it is not known whether the cloud applied it. The same object
  // is kept inside, so giving it an hour later is enough for `revisar` to notice.
  const lote = { clave: 'uno', fase: 'enVuelo' as const, hora: null as number | null };
  const operacion = {
    tipo: 'fundir' as const,
    cambios: [{ ruta: ['stock'], op: 'sumar' as const, valor: -1 }],
  };
  documentos.encimar('arroz', { operacion, nuevo: false, lote });
  expect(seVe()).toEqual([48, 1]);
  recibir(43, 3);
  // Drawing on 43 could give 42 and count the sale twice, so it stays on the 49 of hour 1.
  expect(seVe(), 'puede traer ya lo de aquí, o no').toEqual([48, 1]);
  lote.hora = 2;
  // Confirmed at hour 2, the sale is already in the 43 of hour 3 and nothing is left to draw on
  // top.
  documentos.revisar('arroz');
  expect(documentos.horas('arroz').seVe).toBe(1);
  expect(seVe()).toEqual([43, 3]);
  recibir(43, 5);
  // Nothing to repaint, so the hour advances without going through `actualizar`.
  expect(documentos.horas('arroz').seVe, 'dice lo mismo').toBe(5);

  // Se cambia lo que se ve, y lo que acaba de llegar también cuenta.
  recibir(40, 7);
  documentos.poner('arroz', { id: 'arroz', nombre: 'Arroz', stock: 42 });
  expect(documentos.horas('arroz').seVe).toBe(5);
  documentos.encimar('arroz', {
    operacion,
    nuevo: false,
    lote: { clave: 'uno', fase: 'enVuelo', hora: null },
  });
  // `encimar` does not redraw what already had a value put by hand. This does, and subtracts from
  // the 40 received: 39, not the 42 that was put.
  documentos.dibujar('arroz');
  expect(seVe()).toEqual([39, 7]);
});

describe('lo que se hizo aquí y no valió', () => {
  const lote = { clave: 'uno', fase: 'formado' as const, hora: null };
  const leido = (id: string, orden: number) => ({ valor: { id, nombre: id }, orden, hora: 1 });
  const ver = (lista: readonly { id: string }[]) => lista.map(({ id }) => id);

  test('borrado y puesto otra vez en otro lugar, regresa al suyo', () => {
    const documentos = new Documentos('productos', []);
    documentos.recibir('arroz', leido('arroz', 1), documentos);
    documentos.recibir('frijol', leido('frijol', 2), documentos);
    // Moves it as a local change would, without marking the list as out of order.
    documentos.ordenes.set('arroz', 3);
    const datos = { id: 'arroz', nombre: 'Arroz', precio: 5 };
    documentos.encimar('arroz', { operacion: { tipo: 'crear', datos }, nuevo: true, lote });
    const lista = documentos.actualizar([], ['arroz', 'frijol']);
    expect(ver(lista)).toEqual(['frijol', 'arroz']);
    // The lot is compared by identity. Once removed, arroz recovers the place 1 it was received
    // with, and the list is rebuilt although only one id is touched.
    documentos.quitarDeEncima('arroz', lote);
    expect(ver(documentos.actualizar(lista, ['arroz']))).toEqual(['arroz', 'frijol']);
  });

  test('creado y borrado, si solo valió crearlo está una vez', () => {
    const documentos = new Documentos('productos', []);
    documentos.recibir('frijol', leido('frijol', -2), documentos);
    const borrado = { clave: 'otro', fase: 'formado' as const, hora: null };
    documentos.ordenes.set('arroz', -5);
    const datos = { id: 'arroz', nombre: 'Arroz' };
    documentos.encimar('arroz', { operacion: { tipo: 'crear', datos }, nuevo: true, lote });
    documentos.encimar('arroz', { operacion: { tipo: 'borrar' }, nuevo: false, lote: borrado });
    // A record deleted here loses its place, and since it was never received there is nowhere to
    // recover it from.
    documentos.ordenes.delete('arroz');
    documentos.revisar('arroz');
    let lista = documentos.actualizar([], ['arroz', 'frijol']);
    documentos.quitarDeEncima('arroz', borrado);
    lista = documentos.actualizar(lista, ['arroz']);
    // It was visible without a place, so receiving one forces a rebuild. Looking for it at -5 in
    // the existing list could miss it and insert it twice.
    documentos.recibir('arroz', leido('arroz', -5), documentos);
    expect(ver(documentos.actualizar(lista, ['arroz']))).toEqual(['arroz', 'frijol']);
  });
});
