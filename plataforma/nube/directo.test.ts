/*
 * Drives the local cloud with the lite client, which sends single requests instead of opening
 * channels, so reads, queries and commits go through the request branches of Firestore.atender.
 * Every test gets its own cloud with the store t1 and one computer, and both are closed
 * afterwards. Some checks look through the client and others read the cloud directly, to tell what
 * was applied from what was answered.
 */
import {
  arrayUnion,
  collection,
  deleteDoc,
  deleteField,
  doc,
  documentId,
  getDoc,
  getDocs,
  increment,
  limit,
  orderBy,
  type QueryConstraint,
  query,
  serverTimestamp,
  setDoc,
  setLogLevel,
  startAfter,
  Timestamp,
  updateDoc,
  where,
  writeBatch,
} from '@firebase/firestore/lite';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { abrirComputadora, type Computadora } from './computadora.ts';
import { abrirNube, type Nube, PUERTOS_LIBRES } from './index.ts';

setLogLevel('silent');

let nube: Nube;
let ana: Computadora;

beforeEach(async () => {
  nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: 't1', iniciada: true });
  ana = await abrirComputadora(nube, 't1');
});

afterEach(async () => {
  await ana.apagar();
  await nube.cerrar();
});

const en = (resto: string) => doc(ana.directo, `tiendas/t1/${resto}`);
/**
 * Turns success into 'bien' and a failure into its code, so an expected rejection becomes a string
 * to compare.
 */
const codigoDe = (peticion: Promise<unknown>) =>
  peticion.then(
    () => 'bien',
    (error) => error.code,
  );

test('un lote suma, une, borra y pone la hora del servidor', async () => {
  await setDoc(en('productos/a'), { stock: 20, cambios: ['x'], viejo: 1 });
  await setDoc(en('productos/b'), { stock: 1 });
  const lote = writeBatch(ana.directo);
  lote.update(en('productos/a'), {
    stock: increment(-3),
    cambios: arrayUnion('y'),
    viejo: deleteField(),
    hora: serverTimestamp(),
  });
  lote.delete(en('productos/b'));
  await lote.commit();
  const a = (await getDoc(en('productos/a'))).data()!;
  expect(a).toEqual({ stock: 17, cambios: ['x', 'y'], hora: expect.any(Timestamp) });
  expect((await getDoc(en('productos/b'))).exists()).toBe(false);
});

test('una consulta llega filtrada, ordenada y por páginas', async () => {
  // The totals of v0 to v5 come out as 0, 3, 1, 4, 2, 0, and v2 alone is not fiada.
  nube.sembrar('tiendas/t1/ventas', 6, (i) => ({ id: `v${i}`, total: (i * 3) % 5, fiada: i !== 2 }));
  const pedir = async (...resto: QueryConstraint[]) =>
    (await getDocs(query(collection(ana.directo, 'tiendas/t1/ventas'), ...resto))).docs;
  const idsDe = (documentos: { id: string }[]) => documentos.map(({ id }) => id).join(' ');
  const porTotal = [where('total', '>', 0), orderBy('total', 'desc')];
  const primera = await pedir(...porTotal, limit(2));
  expect(idsDe(primera)).toBe('v3 v1');
  // The cut starts after v1, whose total is 3; going down, 2 and 1 remain, which are v4 and v2.
  expect(idsDe(await pedir(...porTotal, startAfter(primera[1])))).toBe('v4 v2');
  // A range over the document name needs no index, because exigirIndice takes __name__ out of the
  // ordered fields.
  expect(idsDe(await pedir(where('fiada', '==', true), where(documentId(), '<', 'v4')))).toBe('v0 v1 v3');
  // En la nube de internet, filtrar por un campo y ordenar por otro pide un índice que nadie ha creado.
  const porDos = pedir(where('fiada', '==', true), orderBy('total'));
  await expect(porDos).rejects.toThrow('necesita un índice de fiada, total');
});

test('las reglas y las condiciones valen igual', async () => {
  expect(await codigoDe(getDocs(collection(ana.directo, 'tiendas/otra/ventas')))).toBe('permission-denied');
  expect(await codigoDe(getDoc(doc(ana.directo, 'tiendas/otra')))).toBe('permission-denied');
  expect(await codigoDe(deleteDoc(en('accesos/x')))).toBe('permission-denied');
  expect(await codigoDe(updateDoc(en('productos/nadie'), { stock: 1 }))).toBe('not-found');
});

test('una prueba puede perder la respuesta de un lote ya aplicado, atrasarla o rechazarlo', async () => {
  // The increment makes repeats visible: the counter tells how many times the batch was really
  // applied, whatever the client was told.
  const sumar = () => codigoDe(setDoc(en('productos/a'), { veces: increment(1) }, { merge: true }));
  const veces = () => nube.leer('tiendas/t1/productos/a')?.veces;
  nube.estorbar(({ uid, rutas }) => ({ perder: uid === ana.uid && rutas[0] === 'tiendas/t1/productos/a' }));
  expect(await sumar()).not.toBe('bien');
  expect(veces()).toBe(1);
  // The rejection comes before the store is touched, so the counter stays at 1.
  nube.estorbar(() => ({ rechazar: 'UNAVAILABLE' }));
  expect(await sumar()).toBe('unavailable');
  expect(veces()).toBe(1);

  let contestar = () => {};
  const esperar = new Promise<void>((listo) => {
    contestar = listo;
  });
  nube.estorbar(() => ({ esperar }));
  let codigo = '';
  const tardada = sumar().then((dicho) => {
    codigo = dicho;
  });
  // The store already shows 2 while the client has no answer yet: the wait sits between applying
  // and answering.
  await vi.waitFor(() => expect(veces()).toBe(2));
  expect(codigo).toBe('');
  contestar();
  await tardada;
  expect(codigo).toBe('bien');
});
