/*
 * Tests the local cloud from end to end, with simulated computers talking to it over HTTP through
 * the Firestore client or plain `fetch`. Before each test a new in-memory cloud opens with shop
 * `t1` and two computers linked to it, `ana` and `luis`. Changes arrive asynchronously, so
 * `seguir` keeps the latest snapshot in an object and `hasta` repeats the assertions until they
 * hold. `nube.escribir` and `nube.leer` go straight to the store without passing the rules, which
 * lets a test prepare or inspect what a computer could not.
 */
import { appendFileSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import {
  arrayUnion,
  collection,
  deleteDoc,
  disableNetwork,
  doc,
  enableNetwork,
  getDocs,
  increment,
  onSnapshot,
  query,
  runTransaction,
  serverTimestamp,
  setDoc,
  setLogLevel,
  Timestamp,
  updateDoc,
  where,
  writeBatch,
} from '@firebase/firestore';
import { doc as docDirecto, getDoc as getDocDirecto } from '@firebase/firestore/lite';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { abrirComputadora, type Computadora } from './computadora.ts';
import { hacerPase } from './comun.ts';
import { abrirNube, type Nube, PUERTOS_LIBRES } from './index.ts';

// Las negativas que se prueban aquí no son noticia.
setLogLevel('silent');

let nube: Nube;
let ana: Computadora;
let luis: Computadora;
const TIENDA = 't1';
/** Lo que el reloj de la nube va adelante del de las computadoras. */
let adelanto: number;

beforeEach(async () => {
  adelanto = 0;
  // The clock reads `adelanto` on each call, so a test can move the cloud's time after it has
  // opened without touching the computers' clocks.
  nube = await abrirNube({ puertos: PUERTOS_LIBRES, reloj: () => Date.now() + adelanto });
  nube.crearTienda({ id: TIENDA, iniciada: true });
  [ana, luis] = await Promise.all([abrirComputadora(nube, TIENDA), abrirComputadora(nube, TIENDA)]);
});

afterEach(async () => {
  await Promise.all([ana.apagar(), luis.apagar()]);
  await nube.cerrar();
});

const ruta = (resto: string) => `tiendas/${TIENDA}/${resto}`;
const en = (equipo: Computadora, resto: string) => doc(equipo.db, ruta(resto));

/** Lo que un equipo tiene de una colección, siempre al día. */
function seguir(equipo: Computadora, coleccion: string, ...filtros: ReturnType<typeof where>[]) {
  const visto: { datos: Record<string, unknown>; cuadros: number } = { datos: {}, cuadros: 0 };
  // The client also reports this computer's own writes before the cloud confirms them; the test
  // without internet relies on that.
  onSnapshot(query(collection(equipo.db, ruta(coleccion)), ...filtros), (cuadro) => {
    visto.cuadros += 1;
    // The whole object is replaced, so a document that leaves the query disappears from `datos`
    // too.
    visto.datos = Object.fromEntries(cuadro.docs.map((d) => [d.id, d.data()]));
  });
  return visto;
}

/** Tras un corte la página espera cada vez más; esto le avisa que ya hay internet. */
const avisarInternet = () => window.dispatchEvent(new Event('online'));

/**
 * A failed `expect` inside `revisar` means "not yet": it is tried again every 20 ms, and fails the
 * test only after 20 seconds.
 */
const hasta = (revisar: () => void) => vi.waitFor(revisar, { timeout: 20_000, interval: 20 });

describe('dos computadoras de una tienda', () => {
  test('lo que una escribe le llega a la otra, un lote como un solo cuadro', async () => {
    const visto = seguir(luis, 'productos');
    // The first, empty snapshot has to arrive before the batch is written. Otherwise both could
    // come together and the count of 2 below would prove nothing.
    await hasta(() => expect(visto.cuadros).toBe(1));
    const lote = writeBatch(ana.db);
    // In a `set`, keys are literal names and not paths, so the dot and the dash must survive the
    // round trip as part of the field's name.
    lote.set(en(ana, 'productos/a'), { nombre: 'Arroz', 'clave-rara.x': { '2026-12-21': 1 } });
    lote.set(en(ana, 'productos/b'), { nombre: 'Frijol' });
    await lote.commit();
    await hasta(() => expect(Object.keys(visto.datos)).toEqual(['a', 'b']));
    expect(visto.cuadros).toBe(2);
    expect(visto.datos.a).toEqual({ nombre: 'Arroz', 'clave-rara.x': { '2026-12-21': 1 } });
    await deleteDoc(en(ana, 'productos/a'));
    await hasta(() => expect(Object.keys(visto.datos)).toEqual(['b']));
  });

  test('las dos venden sin internet, la nube se reinicia y las existencias quedan bien', async () => {
    await setDoc(en(ana, 'productos/a'), { stock: 20, cambios: [] });
    const vistos = [seguir(ana, 'productos'), seguir(luis, 'productos')];
    await hasta(() => {
      for (const visto of vistos) expect(visto.datos.a).toMatchObject({ stock: 20 });
    });
    await Promise.all([disableNetwork(ana.db), disableNetwork(luis.db)]);
    // These promises settle only when the cloud answers, so awaiting them with the network off
    // would hang the test.
    void updateDoc(en(ana, 'productos/a'), { stock: increment(-3), cambios: arrayUnion('ana') });
    void updateDoc(en(luis, 'productos/a'), { stock: increment(-4.5), cambios: arrayUnion('luis') });
    // Ana already sees 20 - 3 = 17 from her own pending write, with nothing sent yet.
    await hasta(() => expect(vistos[0]!.datos.a).toMatchObject({ stock: 17 }));
    // The network comes back while the cloud is closed, so the computers first run into a service
    // that does not answer and must keep their pending writes until it opens.
    await nube.servicio.cerrar();
    await Promise.all([enableNetwork(ana.db), enableNetwork(luis.db)]);
    await nube.servicio.abrir();
    avisarInternet();
    await hasta(() => {
      // 20 - 3 - 4.5 = 12.5, in whichever order the two writes arrive. Sending absolute amounts
      // would have lost one sale, and applying a write twice would give another number.
      for (const visto of vistos) expect(visto.datos.a).toMatchObject({ stock: 12.5 });
    });
    expect(nube.leer(ruta('productos/a'))?.cambios).toHaveLength(2);
  });

  test('un documento sale de la consulta cuando deja de cumplirla', async () => {
    const desde = new Date('2026-12-01T06:00:00Z');
    // One millisecond before the limit, the nearest value that must stay out; `buena` sits exactly
    // on the limit and `>=` lets it in.
    const antes = Timestamp.fromMillis(desde.getTime() - 1);
    const visto = seguir(luis, 'ventas', where('hora', '>=', desde));
    const vender = (id: string, hora: unknown) => setDoc(en(ana, `ventas/${id}`), { hora });
    await vender('vieja', antes);
    // A range filter compares values of the same type, so a text does not match a date limit even
    // if it reads like a later day.
    await vender('texto', '2026-12-24');
    await vender('buena', desde);
    await hasta(() => expect(Object.keys(visto.datos)).toEqual(['buena']));
    // The document still exists but no longer matches, so the listener has to be told to drop it.
    await updateDoc(en(ana, 'ventas/buena'), { hora: antes });
    await hasta(() => expect(visto.datos).toEqual({}));
  });

  test('dos transacciones sobre lo mismo no se pisan', async () => {
    await setDoc(en(ana, 'caja/actual'), { folio: 0 });
    // If the document changes between the read and the commit, the client runs this function
    // again. The one that loses reads folio 1 and takes 2, instead of both taking 1.
    const tomarFolio = (equipo: Computadora) =>
      runTransaction(equipo.db, async (transaccion) => {
        const caja = await transaccion.get(en(equipo, 'caja/actual'));
        const folio = caja.data()!.folio + 1;
        transaccion.update(en(equipo, 'caja/actual'), { folio });
        return folio;
      });
    // Either computer may win, hence the sort.
    expect((await Promise.all([tomarFolio(ana), tomarFolio(luis)])).sort()).toEqual([1, 2]);
  });

  test('una escritura rechazada no se lleva a las que van detrás', async () => {
    // Reads still pass; only writes to the document `c` are refused.
    nube.permitir(({ ruta, escribe }) => !escribe || !ruta.endsWith('/c'));
    const escribir = (id: string) =>
      setDoc(en(ana, `mermas/${id}`), { veces: increment(1) }, { merge: true });
    // The five writes are sent without waiting for one another, so `d` and `e` are already queued
    // behind `c` when it is refused.
    const respuestas = await Promise.allSettled(['a', 'b', 'c', 'd', 'e'].map(escribir));
    expect(respuestas.map((r) => r.status)).toEqual([
      'fulfilled',
      'fulfilled',
      'rejected',
      'fulfilled',
      'fulfilled',
    ]);
    // An increment on a missing document starts from zero, so a 1 in each of the four also shows
    // that none was applied twice after the refusal.
    expect(nube.leerTodos(ruta('mermas'))).toEqual(Array(4).fill({ veces: 1 }));
  });
});

describe('quién puede qué', () => {
  const codigoDe = (escritura: Promise<unknown>) =>
    escritura.then(
      () => 'bien',
      (error) => error.code,
    );
  const correo = { para: 'a@b.mx', asunto: 'Corte', cuerpo: 'Cuadró', estado: 'pendiente', intentos: 0 };

  // Each row gives a path, the data and the expected outcome. Neighbouring rows often differ in a
  // single detail: the mail is accepted with the server's time, and refused with a fixed date or
  // with one extra field.
  test.each<[string, object, string]>([
    ['tiendas/t1', { nombre: 'La Luz' }, 'bien'],
    ['tiendas/t1', { plan: 'gratis' }, 'permission-denied'],
    ['tiendas/otra/ventas/v', { total: 1 }, 'permission-denied'],
    ['tiendas/t1/accesos/a', { rol: 'dueno' }, 'permission-denied'],
    ['tiendas/t1/entorno/estado', { iniciado: false }, 'permission-denied'],
    ['tiendas/t1/dispositivos/d', { nombre: 'Caja' }, 'bien'],
    ['tiendas/t1/dispositivos/d', { desactivada: false }, 'permission-denied'],
    ['tiendas/t1/dispositivos/nueva', { aviso: { de: 'El dueño' } }, 'permission-denied'],
    ['tiendas/t1/telemetria/2026-12-21', { usos: 1 }, 'bien'],
    ['tiendas/t1/cola_correos/c', { ...correo, creado: serverTimestamp() }, 'bien'],
    ['tiendas/t1/cola_correos/c', { ...correo, creado: new Date(0) }, 'permission-denied'],
    ['tiendas/t1/cola_correos/c', { ...correo, creado: serverTimestamp(), copia: 'x' }, 'permission-denied'],
    ['incidencias/i', { mensaje: 'x' }, 'bien'],
    ['incidencias/vieja', { mensaje: 'x' }, 'permission-denied'],
    ['servicio_tiendas/t1', { llave: 'x' }, 'permission-denied'],
  ])('escribir en %s %j: %s', async (donde, datos, esperado) => {
    // Both documents exist before the attempt. That makes `desactivada: false` an attempt to
    // reactivate a computer, and turns the write to `incidencias/vieja` into a change, while
    // `incidencias/i` is a creation.
    nube.escribir(ruta('dispositivos/d'), { desactivada: true });
    nube.escribir('incidencias/vieja', { mensaje: 'de otra tienda' });
    // With `merge`, naming the computer leaves its `desactivada` mark alone; without it, the write
    // would also erase the mark.
    expect(await codigoDe(setDoc(doc(ana.db, donde), datos, { merge: true }))).toBe(esperado);
  });

  test('una computadora desactivada lee y no escribe, aunque diga que es otra', async () => {
    // Writes in `equipos/<uid>` which computer a session says it is. The uid defaults to Ana's, so
    // when Luis calls it he is trying to speak for her.
    const decirCualEs = (quien: Computadora, computadora: string, uid = ana.uid) =>
      codigoDe(setDoc(en(quien, `equipos/${uid}`), { computadora }, { merge: true }));
    const vender = (quien: Computadora) => codigoDe(setDoc(en(quien, 'ventas/v'), { total: 1 }));
    expect(await decirCualEs(luis, 'c-luis')).toBe('permission-denied');
    // Cada vez que abre lo repite.
    expect([await decirCualEs(ana, 'c-ana'), await decirCualEs(ana, 'c-ana')]).toEqual(['bien', 'bien']);
    nube.escribir(ruta('dispositivos/c-ana'), { desactivada: true });

    expect(await vender(ana)).toBe('permission-denied');
    expect(await codigoDe(setDoc(en(ana, 'dispositivos/nueva'), { nombre: 'Nueva' }))).toBe(
      'permission-denied',
    );
    // The ways out of the block are tried in turn: registering a new computer, claiming to be
    // another one, and deleting the link. Reading still works, and Luis is not affected.
    expect(await decirCualEs(ana, 'nueva')).toBe('permission-denied');
    expect(await codigoDe(deleteDoc(en(ana, `equipos/${ana.uid}`)))).toBe('permission-denied');
    expect(await codigoDe(getDocs(collection(ana.db, ruta('accesos'))))).toBe('bien');
    expect(await vender(luis)).toBe('bien');
    nube.escribir(ruta('dispositivos/c-ana'), { desactivada: false });
    expect(await vender(ana)).toBe('bien');
    // Being active again does not free the link: repeating the same computer was accepted earlier,
    // but changing it is still refused.
    expect(await decirCualEs(ana, 'nueva')).toBe('permission-denied');
  });

  test('un sello se pone una sola vez, y el lote que lo repite no entra', async () => {
    const sellar = (id: string, hora: unknown = serverTimestamp()) => {
      // The seal and the stock travel in one batch, so refusing the seal must also leave the stock
      // untouched.
      const lote = writeBatch(ana.db);
      lote.set(en(ana, `sellos/${id}`), { hora, vence: new Date(2027, 11, 21) });
      lote.set(en(ana, 'productos/a'), { stock: increment(-1) }, { merge: true });
      return codigoDe(lote.commit());
    };
    expect(await sellar('s1')).toBe('bien');
    expect(await sellar('s1')).toBe('permission-denied');
    expect(await sellar('s2', new Date(0))).toBe('permission-denied');
    expect(await codigoDe(deleteDoc(en(ana, 'sellos/s1')))).toBe('permission-denied');
    // Three batches were tried and one got in; if the refused ones had left their half behind, the
    // stock would be -2 or -3.
    expect(nube.leer(ruta('productos/a'))).toEqual({ stock: -1 });
  });

  test('nadie lee otra tienda, ni lo que solo se manda', async () => {
    const ajeno = await abrirComputadora(nube);
    const leer = (equipo: Computadora, donde: string) => codigoDe(getDocs(collection(equipo.db, donde)));
    // This accepted read shows that the refusals below come from the rules and not from the way of
    // asking.
    expect(await leer(ana, 'tiendas/t1/accesos')).toBe('bien');
    expect(await leer(ajeno, 'tiendas/t1/ventas')).toBe('permission-denied');
    expect(await leer(ana, 'tiendas/t1/cola_correos')).toBe('permission-denied');
    expect(await leer(ana, 'servicio_equipos')).toBe('permission-denied');
    await ajeno.apagar();
  });

  test('preguntar si existe un documento también es leerlo', async () => {
    const nombre = 'projects/p/databases/(default)/documents';
    const verificar = async (ruta: string) => {
      // A `verify` changes nothing and only asks whether the document exists, so its answer alone
      // would reveal something about it.
      const writes = [{ verify: `${nombre}/${ruta}`, currentDocument: { exists: true } }];
      const respuesta = await fetch(`http://127.0.0.1:${nube.puertos.base}/v1/${nombre}:commit`, {
        method: 'POST',
        headers: { Authorization: `Bearer ${await ana.auth.currentUser!.getIdToken()}` },
        body: JSON.stringify({ writes }),
      });
      return respuesta.status;
    };
    expect(await verificar(`tiendas/${TIENDA}`)).toBe(200);
    // This document does exist, because `crearTienda` stores the key there. The 403 therefore
    // comes from the read rule and not from a failed precondition.
    expect(await verificar(`servicio_tiendas/${TIENDA}`)).toBe(403);
  });
});

test('con el pase vencido la nube no contesta: ni a lo que se pide suelto, ni a quien escucha, hasta que trae otro', async () => {
  // Passes last one hour, so two hours ahead the cloud sees the ones already issued as expired,
  // while the computers, with their own clock, still take them as current.
  adelanto = 2 * 3_600_000;
  const codigo = async (peticion: Promise<unknown>) => peticion.catch((error) => error.code);
  expect(await codigo(getDocDirecto(docDirecto(ana.directo, ruta('productos/a'))))).toBe('unauthenticated');
  expect(await codigo(ana.llamar('accesos', { accion: 'salir' }))).toBe('functions/unauthenticated');
  nube.escribir(ruta('productos/a'), { stock: 1 });
  // The listener recovers without help from the test: it has to obtain a new pass, dated by the
  // cloud's clock, before the document can reach it.
  const visto = seguir(ana, 'productos');
  await vi.waitFor(() => expect(visto.datos).toEqual({ a: { stock: 1 } }), { timeout: 10_000 });
});

test('un correo en cola se entrega una vez y queda como enviado', async () => {
  await setDoc(en(ana, 'cola_correos/c'), {
    para: 'dueno@tienda.mx',
    asunto: 'Corte',
    cuerpo: 'Cuadró',
    estado: 'pendiente',
    intentos: 0,
    creado: serverTimestamp(),
  });
  await hasta(() =>
    expect(nube.leer(ruta('cola_correos/c'))).toMatchObject({ estado: 'enviado', intentos: 1 }),
  );
  // Comparing the whole list catches a second delivery, and also queue fields leaking into the
  // mail.
  expect(nube.correos).toEqual([{ para: 'dueno@tienda.mx', asunto: 'Corte', cuerpo: 'Cuadró' }]);
});

describe('la llave de la tienda', () => {
  test('vincula un equipo nuevo; al renovarla, la anterior deja de servir', async () => {
    const nuevo = await abrirComputadora(nube);
    await expect(nuevo.llamar('llaveTienda', { accion: 'ver' })).rejects.toMatchObject({
      details: { codigo: 'SinTienda' },
    });
    const pedir = (accion: string, datos = {}) =>
      ana.llamar<{ llave: string }>('llaveTienda', { accion, datos });
    const { llave } = await pedir('ver');
    // Six groups of four from an alphabet without I, O, 0 or 1.
    expect(llave).toMatch(/^TRV(-[A-HJ-NP-Z2-9]{4}){6}$/);
    // Without `renovar`, `crear` returns the current key, so asking twice does not invalidate the
    // one already handed out.
    expect((await pedir('crear')).llave).toBe(llave);

    const entrar = (texto: string) =>
      nuevo.llamar('llaveTienda', { accion: 'entrar', datos: { llave: texto } });
    // Lower case, a leading space and spaces for dashes: `limpiar` reduces it to the same letters,
    // so it finds the same shop.
    expect(await entrar(` ${llave.toLowerCase().replaceAll('-', ' ')}`)).toEqual({
      tiendaId: TIENDA,
      nombre: 'Tienda de prueba',
    });
    // The current pass was issued before the link and does not carry the shop; forcing a renewal
    // brings one that does.
    await nuevo.auth.currentUser!.getIdToken(true);
    // The collection is empty: what matters is that the read is no longer refused.
    expect((await getDocs(collection(nuevo.db, ruta('ventas')))).size).toBe(0);

    const otra = await pedir('crear', { renovar: true });
    expect(otra.llave).not.toBe(llave);
    await expect(entrar(llave)).rejects.toMatchObject({ details: { codigo: 'LlaveInvalida' } });
    await nuevo.apagar();
  });

  test('en una hora entran diez computadoras nuevas; las que ya estaban, siempre', async () => {
    const datos = { llave: nube.llaveDe(TIENDA) };
    // The pass is made for a uid with no stored record; `vincular` creates the record when the
    // device gets in.
    const entrar = (uid: string) =>
      fetch(`http://127.0.0.1:${nube.puertos.funciones}/llaveTienda`, {
        method: 'POST',
        headers: { Authorization: `Bearer ${hacerPase({ sub: uid })}` },
        body: JSON.stringify({ data: { accion: 'entrar', datos } }),
      }).then(async (respuesta) => (await respuesta.json()).error?.details.codigo ?? 'bien');
    for (let i = 0; i < 10; i++) expect(await entrar(`nueva-${i}`)).toBe('bien');
    expect(await entrar('nueva-10')).toBe('DemasiadasComputadoras');
    // `nueva-0` is already linked to this shop, so it skips the count and gets in even with the
    // limit reached.
    expect(await entrar('nueva-0')).toBe('bien');
    expect(await entrar(ana.uid)).toBe('bien');
  });
});

describe('con una carpeta', () => {
  const carpeta = mkdtempSync(join(tmpdir(), 'nube-'));
  afterEach(() => rmSync(carpeta, { recursive: true, force: true }));

  test('al volver a abrir, cada equipo sigue vinculado y recibe solo lo que cambió', async () => {
    let guardada = await abrirNube({ puertos: PUERTOS_LIBRES, carpeta });
    // While one cloud has the folder open, a second one must refuse it.
    await expect(abrirNube({ puertos: PUERTOS_LIBRES, carpeta })).rejects.toThrow(/está usando la carpeta/);
    guardada.crearTienda({ id: TIENDA });
    guardada.sembrar(ruta('productos'), 50, (i) => ({ id: `p${i}` }));
    const equipo = await abrirComputadora(guardada, TIENDA);
    const visto = seguir(equipo, 'productos');
    await hasta(() => expect(Object.keys(visto.datos)).toHaveLength(50));
    // The ports are kept so that the last cloud opens at the address the page still listens to.
    // The one in between takes free ports and makes its changes out of the page's reach.
    const { puertos } = guardada;
    await guardada.cerrar();

    // Mientras la página no escucha cambian un producto y se borra otro.
    guardada = await abrirNube({ puertos: PUERTOS_LIBRES, carpeta });
    guardada.escribir(ruta('productos/p1'), { id: 'p1', nombre: 'Nuevo' });
    guardada.borrar(ruta('productos/p2'));
    await guardada.cerrar();

    // Así queda la carpeta si el proceso muere a media escritura.
    appendFileSync(join(carpeta, 'nube.jsonl'), '{"n":9,"d":[["tiendas/t1/productos/p4",');
    // The next opening has to succeed despite this leftover mark and the line cut short above.
    writeFileSync(join(carpeta, 'en-uso'), '999999999');

    guardada = await abrirNube({ puertos, carpeta });
    avisarInternet();
    // 50 products minus the deleted `p2`; the half-written line must not cost `p4` either.
    await hasta(() => expect(Object.keys(visto.datos)).toHaveLength(49));
    expect(visto.datos.p1).toEqual({ id: 'p1', nombre: 'Nuevo' });
    // Only `p1` is sent again, since a deletion carries no document. Starting the listener from
    // scratch would have sent 49.
    expect(guardada.contadores.documentos).toBe(1);
    // Renewal answers USER_NOT_FOUND without a stored record, so this shows that the device's
    // identity survived on disk; the write that follows does the same for its link to the shop.
    await equipo.auth.currentUser!.getIdToken(true);
    await setDoc(en(equipo, 'productos/p3'), { id: 'p3' });
    await equipo.apagar();
    await guardada.cerrar();
  });
});
