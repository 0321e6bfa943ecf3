/*
 * Checks that what a till sells or changes reaches the cloud once, whatever happens in between to
 * answers, connection, power, permissions or disk. The tests start from a simulated cloud whose
 * shop holds ten units of arroz, open tills against it with prender, change data through their
 * repo, and compare what a till shows with what the cloud stores. A till opened with a disk name
 * can be shut and opened again on that name, which plays the part of a power cut. nube, tiendaId
 * and prendidas are shared by the helpers and set up again around each test, so tests in this
 * module cannot run at the same time.
 */
import 'fake-indexeddb/auto';
import { disableNetwork, enableNetwork } from '@firebase/firestore';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { abrirComputadora } from '../../../plataforma/nube/computadora.ts';
import { abrirNube, type Nube, PUERTOS_LIBRES } from '../../../plataforma/nube/index.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { ResumenDia } from '../../base/tipos/ventas.ts';
import { abrirCajaDePrueba, type CajaDePrueba, merma, producto, venta } from './caja.prueba.ts';
import { abrirDiario, type Diario, type Lote } from './diario.ts';
import { Salida } from './salida.ts';
import type { Repositorio, SelloPerdido } from './tipos.ts';

/**
 * Both the id and the fecha of the daily summary; being fixed, the path read back from the cloud
 * does not depend on the day the tests run.
 */
const DIA = '2026-12-21';
let nube: Nube;
let tiendaId: string;
/**
 * Tills still running: prender adds them, apagar takes them out, and afterEach shuts what is left,
 * even when a test fails halfway.
 */
let prendidas: CajaDePrueba[] = [];

interface Opciones {
  /** Con disco, lo guardado sigue ahí al apagarla y abrirla otra vez con el mismo nombre. */
  disco?: string;
  /**
   * Wins over the diary that disco would open, so a test can put in one that fails to read or to
   * save.
   */
  diario?: Diario;
  enLinea?: boolean;
}

/**
 * The diary is the one given, or else one named after the disk, so reopening with the same disco
 * finds both the stored data and the unsent batches. The till is noted in prendidas before waiting
 * for it to load, so it gets shut even if loading never ends.
 */
async function prender({ disco, diario, enLinea = true }: Opciones = {}) {
  const computadora = await abrirComputadora(nube, tiendaId, disco ? { disco } : {});
  const caja = await abrirCajaDePrueba(computadora, tiendaId, {
    yaSincronizo: true,
    enLinea,
    diario: diario ?? (disco ? abrirDiario(`diario-${disco}`) : undefined),
  });
  prendidas.push(caja);
  await hasta(() => expect(caja.repo.leer().cargando).toBe(false));
  return caja;
}

/**
 * Takes the till out before waiting, so afterEach does not shut it twice. It makes a new array
 * instead of editing the old one: the loop in afterEach keeps walking its own list and skips
 * nobody.
 */
async function apagar(caja: CajaDePrueba): Promise<void> {
  prendidas = prendidas.filter((otra) => otra !== caja);
  await caja.apagar();
}

/**
 * Repeats the check until it stops throwing. The 15 s leave room for the waits in Salida, such as
 * 10 s for a first answer or 5 s to open without a diary.
 */
const hasta = (revisar: () => void) => vi.waitFor(revisar, { timeout: 15_000, interval: 5 });
const enNube = (ruta: string) => nube.leer(`tiendas/${tiendaId}/${ruta}`);
/**
 * Looks at the first product as the till shows it, pending changes included, so it only means
 * arroz while arroz heads the list; with an empty list it gives undefined.
 */
const stock = ({ repo }: CajaDePrueba) => repo.leer().datos.productos[0]?.stock;

/**
 * What it returns is the whole new list, so it must be used while arroz is the only product:
 * another one would count as deleted.
 */
const bajarUno = (repo: Repositorio) =>
  repo.cambiar('productos', ([arroz]) => [{ ...arroz!, stock: arroz!.stock - 1 }]);

/**
 * Both changes are made without waiting in between, so stock and sale travel in one batch and are
 * accepted, held or lost together.
 */
function vender(repo: Repositorio, id: string): void {
  bajarUno(repo);
  repo.cambiar('ventas', (ventas) => [venta(id, new Date()), ...ventas]);
}

beforeEach(async () => {
  tiendaId = crypto.randomUUID(); // los discos duran lo que el proceso
  nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: tiendaId, iniciada: true });
  nube.escribir(`tiendas/${tiendaId}/productos/arroz`, producto('arroz', 10));
});

// Tills go first, so that none is left sending to a cloud that has already closed.
afterEach(async () => {
  for (const caja of prendidas) await apagar(caja);
  await nube.cerrar();
});

/** La nube aplica los siguientes lotes y nadie se entera. */
function perderRespuestas(cuantas: number): void {
  // The count lives in the closure and drops with each question: with 2 it answers true, true and
  // then false for good. It stays in place until estorbar is called again.
  nube.estorbar(() => ({ perder: cuantas-- > 0 }));
}

describe('lo vendido cuenta una sola vez', () => {
  test('aunque se pierda la respuesta, y nunca se ve doble', async () => {
    const caja = await prender();
    const vistos = new Set<number | undefined>();
    // Listening starts once the till has loaded, so the initial 10 is not noted; a 10 or an 8 in
    // the set would mean the sale flickered or was counted twice.
    caja.repo.suscribir(() => vistos.add(stock(caja)));
    perderRespuestas(2);
    vender(caja.repo, 'v1');
    await caja.repo.entregado();
    await hasta(() => expect(caja.repo.alCorriente()).toBe(true));
    expect(enNube('productos/arroz')).toMatchObject({ stock: 9 });
    expect([...vistos]).toEqual([9]);
  });

  test('aunque la conexión se haya muerto sin avisar, y sale pronto por otra', async () => {
    const caja = await prender();
    const pedir = globalThis.fetch;
    let muerta = true;
    // Only the first commit hangs: its promise never settles and the request never reaches the
    // cloud. Everything else goes through the real fetch, kept in pedir.
    vi.spyOn(globalThis, 'fetch').mockImplementation((...pedido) => {
      if (!muerta || !String(pedido[0]).includes(':commit')) return pedir(...pedido);
      muerta = false;
      return new Promise(() => {});
    });
    vender(caja.repo, 'v1');
    // Nothing reports the dead request, so only Salida's patience gets it moving: 10 s for a batch
    // this small, within the 15 s of hasta.
    await hasta(() => expect(enNube('productos/arroz')).toMatchObject({ stock: 9 }));
    // Proves that a commit really was left hanging; without this the test could pass with the
    // connection intact.
    expect(muerta).toBe(false);
  });

  test('aunque la luz se vaya después de mandarlo y se abra sin internet', async () => {
    const disco = `${tiendaId}-caja`;
    const antes = await prender({ disco });
    // Far more than the attempts that fit before the shutdown, so the till closes without knowing
    // that its sale arrived.
    perderRespuestas(1000);
    vender(antes.repo, 'v1');
    await hasta(() => expect(enNube('productos/arroz')).toMatchObject({ stock: 9 }));
    await new Promise((seguir) => setTimeout(seguir, 100)); // la escucha ya lo trajo
    await apagar(antes);

    const despues = await prender({ disco, enLinea: false });
    // The sale is now in two places, the stored copy of the cloud's data and the unanswered batch
    // in the diary. Adding both would show 8.
    expect(stock(despues)).toBe(9);
    vender(despues.repo, 'v2');
    expect(stock(despues)).toBe(8);
    nube.estorbar();
    await despues.ponerEnLinea(true);
    await despues.repo.entregado();
    // 10 less one for each sale: v1 is sent again, because its answer never came, but does not
    // lower the stock a second time.
    expect(enNube('productos/arroz')).toMatchObject({ stock: 8 });
    expect(nube.leerTodos(`tiendas/${tiendaId}/ventas`)).toHaveLength(2);
  });

  test('aunque un documento malo obligue a mandarlo en partes, con respuestas perdidas y apagones', async () => {
    const disco = `${tiendaId}-caja`;
    let caja = await prender({ disco });
    const veces = [caja];
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // Only writes under clientes are refused. The sale shares the batch with one of them, so it
    // can arrive only if the batch is split.
    nube.permitir(({ ruta, escribe }) => !(escribe && ruta.includes('/clientes/')));
    vender(caja.repo, 'v1');
    caja.repo.cambiar('clientes', () => [{ id: 'c1', nombre: 'Rosa', deuda: 1, movimientos: [] } as never]);
    // Cada parte llega, se pierde su respuesta y se va la luz.
    // Si la rechazan mientras se apaga, ya no se vuelve a decir.
    const rechazadas = () => veces.flatMap((vez) => vez.rechazadas);
    nube.estorbar(() => ({ perder: true }));
    // Goes on until some till, running or already shut, has reported the rejection; that is why
    // veces keeps them all. From the fourth till on, answers are no longer lost, so the loop can
    // end.
    while (rechazadas().length === 0) {
      await new Promise((seguir) => setTimeout(seguir, 40));
      if (veces.length > 3) nube.estorbar();
      await apagar(caja);
      caja = await prender({ disco });
      veces.push(caja);
      // entregado may not finish while answers are being lost, so after 300 ms the next power cut
      // comes anyway.
      await Promise.race([caja.repo.entregado(), new Promise((seguir) => setTimeout(seguir, 300))]);
    }
    // The match also fixes the length: one rejection among all the restarts, and only for the
    // customer.
    expect(rechazadas()).toMatchObject([{ campo: 'clientes', id: 'c1' }]);
    expect(enNube('productos/arroz')).toMatchObject({ stock: 9 });
    expect(enNube('ventas/v1')).toMatchObject({ total: 10 });
  });
});

test('al abrir sin internet se ve todo lo que se le hizo a un registro, y uno borrado y repuesto una sola vez', async () => {
  const disco = `${tiendaId}-caja`;
  const antes = await prender({ disco });
  await antes.ponerEnLinea(false);
  const frijol = producto('frijol', 5);
  // Adds frijol, lowers it to 3, deletes arroz and puts it back with 1. Replayed in order this
  // gives arroz 1 and frijol 3; out of order, or with arroz applied twice, the list would differ.
  const pasos: ((lista: readonly Producto[]) => Producto[])[] = [
    (lista) => [...lista, frijol],
    ([arroz]) => [arroz!, { ...frijol, stock: 3 }],
    () => [{ ...frijol, stock: 3 }],
    ([otro]) => [producto('arroz', 1), otro!],
  ];
  for (const paso of pasos) {
    antes.repo.cambiar('productos', paso);
    // Waiting for the disk after each step keeps them as separate batches, so the reopened till
    // has to chain several changes to one record.
    await antes.repo.guardado();
  }
  const esperado = antes.repo.leer().datos.productos;
  await apagar(antes);
  const despues = await prender({ disco, enLinea: false });
  expect(despues.repo.leer().datos.productos).toEqual(esperado);
});

// Each row gives how many reads fail and the stock seen on opening. One failure is retried within
// the 5 s allowed, so v1 is already there (9); with endless failures the till opens without it
// (10).
test.each([
  ['un momento', 1, 9],
  ['más de lo que se puede esperar, y se abre sin él', Number.POSITIVE_INFINITY, 10],
])('el diario no se deja leer por %s: lo vendido antes no se pierde', async (_, veces, alAbrir) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const disco = `${tiendaId}-caja`;
  const antes = await prender({ disco });
  await antes.ponerEnLinea(false);
  vender(antes.repo, 'v1');
  await antes.repo.guardado();
  await apagar(antes);

  const diario = abrirDiario(`diario-${disco}`);
  let fallas = veces;
  const leer = async () => {
    // Infinity minus one is still Infinity, so the second row keeps failing until fallas is set to
    // 0 below.
    if (fallas-- > 0) throw new Error('no se deja');
    return diario.leer();
  };
  const despues = await prender({ disco, diario: { ...diario, leer }, enLinea: false });
  fallas = 0;
  expect(stock(despues)).toBe(alAbrir);
  vender(despues.repo, 'v2');
  // In the second row v1 comes back from a later read, behind v2. Either way both sales end up
  // counted: 10 - 2 = 8.
  await hasta(() => expect(stock(despues)).toBe(8));
  await despues.ponerEnLinea(true);
  await despues.repo.entregado();
  await hasta(() => expect(despues.repo.alCorriente()).toBe(true));
  expect([stock(despues), enNube('productos/arroz')]).toMatchObject([8, { stock: 8 }]);
  expect(nube.leerTodos(`tiendas/${tiendaId}/ventas`)).toHaveLength(2);
});

// The number is the price this till should show once the cloud has answered only its first batch:
// 12 if the other till's change may be seen already, 10 if it must still wait.
test.each([
  ['nunca había salido: se ve en cuanto llega lo primero', 12, 'sin salir'],
  ['la nube ya tenía: espera a que conteste por todo', 10, 'en la nube'],
  ['no se pudo leer al abrir: espera, aunque llegue algo nuevo', 10, 'sin leer'],
])('lo que otra caja cambió, con algo de aquí que %s', async (_, precio, comoEstan) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const disco = `${tiendaId}-caja`;
  const antes = await prender({ disco });
  await hasta(() => expect(stock(antes)).toBe(10));
  // Lo que la nube ya tenía no alcanza a volver antes del apagón.
  const salieron = comoEstan === 'en la nube';
  // The two cuts differ: disableNetwork stops what comes in while writes still leave;
  // ponerEnLinea(false) keeps the batches here.
  await (salieron ? disableNetwork(antes.computadora.db) : antes.ponerEnLinea(false));
  for (let i = 0; i < 2; i++) {
    bajarUno(antes.repo); // una venta, al volver, diría con qué lote llegó
    // Waiting on each turn makes two batches, so later the cloud can answer one and leave the
    // other pending.
    await (salieron ? antes.repo.entregado() : antes.repo.guardado());
  }
  await apagar(antes);
  const otra = await prender();
  otra.repo.cambiar('productos', ([arroz]) => [
    { ...arroz!, precio: 12, stock: arroz!.stock + 20 },
    producto('frijol', 5),
  ]);
  await otra.repo.entregado();

  const diario = abrirDiario(`diario-${disco}`);
  let sinLeer = comoEstan === 'sin leer';
  const leer = () => (sinLeer ? Promise.reject(new Error('no se deja')) : diario.leer());
  const despues = await prender({ disco, diario: { ...diario, leer }, enLinea: false });
  if (sinLeer) bajarUno(despues.repo);
  // 10 less the two from before; when the diary could not be read, also less the one just made,
  // and that 7 is reached only after a later read brings the first two back.
  const habia = sinLeer ? 7 : 8;
  sinLeer = false;
  await hasta(() => expect(stock(despues)).toBe(habia));
  const vistos = new Set([habia]);
  despues.repo.suscribir(() => vistos.add(stock(despues)!));
  const seVen = () => despues.repo.leer().datos.productos;
  // Lo de la otra llega antes de que salga nada. Luego la nube contesta por lo primero, y con lo demás se atora.
  await enableNetwork(despues.computadora.db);
  await hasta(() => expect(seVen()).toHaveLength(2));
  let mandadas = 0;
  // The first batch goes through and the rest get UNAVAILABLE, which Salida retries without
  // dropping them.
  nube.estorbar(() => (mandadas++ === 0 ? {} : { rechazar: 'UNAVAILABLE' }));
  await despues.ponerEnLinea(true);
  await hasta(() => {
    expect(mandadas).toBeGreaterThan(1);
    expect(seVen()).toMatchObject([{ precio }, { id: 'frijol' }]);
  });
  nube.estorbar();
  await hasta(() => expect(despues.repo.alCorriente()).toBe(true));
  expect(despues.repo.leer().datos.productos[0]).toMatchObject({ precio: 12, stock: habia + 20 });
  // The stock must go in one jump, 8 to 28 or 7 to 27. Any value in between would mean that the
  // other till's 20 were shown with this till's own units missing or taken off twice.
  expect([...vistos]).toEqual([habia, habia + 20]);
});

test('lo que le cambia a un lote mientras se guarda también queda en el diario', async () => {
  const guardados: Lote[][] = [];
  let terminar = () => {};
  // A save stays open until terminar is called, which lets the test change the batch while it is
  // being written.
  const diario: Diario = {
    leer: async () => [],
    guardar: (lotes) => {
      // Copied because the batch is changed later; otherwise the first save could appear to hold
      // the rejection too.
      guardados.push(structuredClone([...lotes]));
      return new Promise((seguir) => {
        terminar = seguir;
      });
    },
  };
  const salida = new Salida({
    ...{ db: {} as never, tiendaId, diario, ahora: Date.now, alSaberLaHora() {} },
    conexion: { enLinea: () => false, alCambiar: () => () => {} },
  });
  salida.poner('cola_correos', 'c1', { estado: 'pendiente' });
  await hasta(() => expect(guardados).toHaveLength(1));
  const [lote] = salida.enCamino();
  // enCamino hands out the very object Salida holds, so this changes the real batch. reescribir
  // gives it a new mark, and the end of the first save, which carries the old mark, cannot count
  // it as saved.
  lote!.escrituras[0]!.rechazada = true;
  salida.reescribir(lote!);
  terminar();
  await hasta(() => expect(guardados[1]).toMatchObject([{ escrituras: [{ rechazada: true }] }]));
  terminar();
  expect(await salida.guardado()).toBe('disco');
  salida.cerrar();
});

test('una venta vieja que otra caja cobró deja de verse como fiada', async () => {
  const disco = `${tiendaId}-caja`;
  const antes = await prender({ disco });
  const fiada = venta('v1', new Date(2020, 0, 1), 5);
  antes.repo.cambiar('ventas', (ventas) => [fiada, ...ventas]);
  await antes.repo.entregado();
  await apagar(antes); // su diario todavía la recuerda
  // Written with the till shut, so on reopening the diary still says there is a debt and only the
  // cloud knows it was paid.
  nube.escribir(`tiendas/${tiendaId}/ventas/v1`, { ...fiada, fiado: 0 });
  const { repo } = await prender({ disco });
  await hasta(() => expect(repo.alCorriente()).toBe(true));
  expect(repo.leer().datos.ventas).toEqual([]);
});

test('lo que otra caja borró antes de que volviera deja de verse, aunque una tercera lo siga vendiendo', async () => {
  const caja = await prender();
  await disableNetwork(caja.computadora.db); // lo que escribe sale; lo que hacen las demás tarda
  caja.repo.cambiar('productos', (lista) => [...lista, producto('frijol', 5)]);
  await caja.repo.entregado();
  // Plays a third till whose sale lands after the deletion: what is left has a stock of -1 and
  // nothing else of the product, and must not be drawn as one.
  nube.escribir(`tiendas/${tiendaId}/productos/frijol`, { stock: -1 });
  await enableNetwork(caja.computadora.db);
  await hasta(() => expect(caja.repo.leer().datos.productos).toMatchObject([{ id: 'arroz' }]));
});

test('sin permiso por un rato, todo espera y luego llega', async () => {
  const caja = await prender();
  nube.permitir(({ escribe }) => !escribe);
  vender(caja.repo, 'v1');
  await new Promise((seguir) => setTimeout(seguir, 100));
  expect(stock(caja)).toBe(9);
  // With all writes refused, no single document is to blame, so nothing may be given up as
  // rejected.
  expect(caja.rechazadas).toEqual([]);
  nube.permitir();
  await caja.repo.entregado();
  expect(enNube('productos/arroz')).toMatchObject({ stock: 9 });
});

test('si el permiso vuelve a medio rechazo, lo que se había rechazado llega', async () => {
  const caja = await prender();
  let veces = 0;
  // The counter moves only on writes to productos, because && stops earlier for the rest: the
  // first is refused and the next ones pass.
  nube.permitir(({ escribe, ruta }) => !(escribe && ruta.includes('/productos/') && veces++ < 1));
  caja.repo.cambiar('productos', ([arroz]) => [{ ...arroz!, stock: 4 }]);
  await caja.repo.entregado();
  expect(caja.rechazadas).toEqual([]);
  expect(enNube('productos/arroz')).toMatchObject({ stock: 4 });
});

test('una venta que la nube no acepta se queda entera, se ve, y espera con lo suyo sin detener a las demás', async () => {
  const disco = `${tiendaId}-caja`;
  let caja = await prender({ disco });
  nube.permitir(({ escribe, ruta }) => !(escribe && ruta.endsWith('/ventas/v1')));
  // Seal, sale, stock and summary are changed without a pause, so they form one batch that is held
  // back whole if the sale is refused.
  const cobrar = (id: string) => {
    caja.repo.sellar(`venta:${id}`);
    vender(caja.repo, id);
    caja.repo.cambiar('resumenes', ({ [DIA]: dia }) => {
      // The quantity builds on what the till shows, so v2 writes 2 here; while v1 is held, the
      // cloud must end up with 1.
      const arroz = { nombre: 'Arroz', cantidad: 1 + (dia?.productos.arroz?.cantidad ?? 0) };
      return { [DIA]: { fecha: DIA, productos: { arroz } } as unknown as ResumenDia };
    });
  };
  const lasVentas = () => [...caja.repo.leer().datos.ventas].sort((a, b) => (a.id < b.id ? -1 : 1));
  cobrar('v1');
  await caja.repo.entregado();
  // Mientras la nube contesta se junta lo demás.
  let contestar = () => {};
  const espera = new Promise<void>((seguir) => {
    contestar = seguir;
  });
  // The cloud keeps its answer until contestar is called, so the three changes that follow pile up
  // behind it as separate batches.
  nube.estorbar(() => ({ esperar: espera }));
  cobrar('v2');
  await caja.repo.guardado();
  caja.repo.cambiar('mermas', () => [merma('m1')]);
  await caja.repo.guardado();
  caja.repo.cambiar('ventas', (lista) => lista.map((v) => (v.id === 'v1' ? { ...v, perdonado: 4 } : v)));
  await caja.repo.guardado();
  contestar();
  await caja.repo.entregado();
  const comoQuedo = [{ id: 'v1', total: 10, perdonado: 4 }, { id: 'v2' }];
  // The same state is checked before and after a restart; only the first till reports the refusal,
  // since the diary remembers it was already told.
  for (const negadas of [['venta:v1'], []]) {
    await hasta(() => expect(enNube('ventas/v2')).toMatchObject({ total: 10 }));
    expect([enNube('ventas/v1'), enNube('productos/arroz')]).toMatchObject([null, { stock: 9 }]);
    // Cómo se llama lo vendido lo decía la primera.
    const suDia = { fecha: DIA, productos: { arroz: { nombre: 'Arroz', cantidad: 1 } } };
    expect(enNube(`resumenes/${DIA}`)).toMatchObject(suDia);
    await new Promise((seguir) => setTimeout(seguir, 100)); // la escucha ya trajo la otra
    // The till shows 8, counting both sales, while the cloud has 9, because v1's unit waits along
    // with its sale.
    expect([stock(caja), lasVentas()]).toMatchObject([8, comoQuedo]);
    expect([caja.rechazadas, caja.negadas]).toEqual([[], negadas]);
    await apagar(caja);
    caja = await prender({ disco });
    await caja.repo.entregado();
  }
  await apagar(caja);
  nube.permitir();
  caja = await prender({ disco });
  await hasta(() => expect(caja.repo.alCorriente()).toBe(true));
  expect([enNube('ventas/v1'), enNube('productos/arroz')]).toMatchObject([comoQuedo[0], { stock: 8 }]);
  expect([stock(caja), lasVentas()]).toMatchObject([8, comoQuedo]);
});

describe('lo que solo puede pasar una vez', () => {
  const atender = ({ repo }: CajaDePrueba, sello = 'apartado-1') => {
    repo.sellar(sello);
    repo.cambiar('productos', ([arroz]) => [{ ...arroz!, stock: arroz!.stock + 3 }]);
    // A random id keeps the records of two tills apart, so finding just one merma shows that the
    // loser's was dropped and not overwritten.
    repo.cambiar('mermas', (lista) => [merma(`m-${Math.random()}`), ...lista]);
  };
  const escuchar = ({ repo }: CajaDePrueba) => {
    const perdidos: SelloPerdido[] = [];
    repo.alPerderSello((perdido) => perdidos.push(perdido));
    return perdidos;
  };

  test('de dos cajas que no se ven, vale la primera, y la otra se entera aunque se haya apagado', async () => {
    const ana = await prender();
    const disco = `${tiendaId}-luis`;
    let luis = await prender({ disco });
    await luis.ponerEnLinea(false);
    atender(luis);
    await luis.repo.guardado();
    vender(luis.repo, 'v1');
    // The wait before this sale put it in a batch of its own, without the seal, so it survives
    // when the sealed one is lost.
    await luis.repo.guardado();
    await apagar(luis);
    atender(ana);
    await ana.repo.entregado();

    luis = await prender({ disco, enLinea: false });
    // 10 + 3 - 1, as luis does not yet know that ana used the seal. It is 12 again at the end, but
    // then the 3 are ana's.
    expect(stock(luis)).toBe(12);
    await luis.ponerEnLinea(true);
    await luis.repo.entregado();
    // Listening starts after the loss has been answered, so a notice with nobody to hear it has to
    // be kept.
    const perdidos = escuchar(luis);
    await hasta(() => expect(perdidos).toHaveLength(1));
    expect(perdidos[0]).toMatchObject({
      sello: 'apartado-1',
      escrituras: [
        { campo: 'productos', id: 'arroz', valor: { stock: 13 } },
        { campo: 'mermas', valor: { id: expect.any(String) } },
      ],
    });
    expect(enNube('productos/arroz')).toMatchObject({ stock: 12 });
    for (const caja of [ana, luis]) await hasta(() => expect(stock(caja)).toBe(12));
    await hasta(() => expect(luis.repo.leer().datos.mermas).toHaveLength(1));
  });

  test('la misma caja tampoco lo hace dos veces, aunque lo primero siga sin salir', async () => {
    const ana = await prender();
    const perdidos: [string, number | undefined][] = [];
    ana.repo.alPerderSello(({ sello }) => perdidos.push([sello, stock(ana)]));
    await ana.ponerEnLinea(false);
    for (const sello of ['apartado-1', 'apartado-2', 'apartado-1']) {
      atender(ana, sello);
      await ana.repo.guardado();
    }
    // Cuando se avisa ya no se ve.
    expect(perdidos).toEqual([['apartado-1', 16]]);
  });

  test('un ticket que ya estaba cobrado se ve una sola vez aunque se cobre otra vez', async () => {
    const [ana, luis] = [await prender(), await prender()];
    for (const id of ['v1', 'v2']) {
      vender(ana.repo, id);
      ana.repo.sellar(`venta:${id}`);
      await ana.repo.guardado();
    }
    const susVentas = () => luis.repo.leer().datos.ventas.map(({ id }) => id);
    await hasta(() => expect(susVentas()).toEqual(['v2', 'v1']));
    const perdidos = escuchar(luis);
    for (const id of ['v1', 'v2']) {
      vender(luis.repo, id);
      // Sealing after the sale works as well as before it, as long as nothing is awaited in
      // between.
      luis.repo.sellar(`venta:${id}`);
      expect(susVentas()).toEqual(['v2', 'v1']);
      await luis.repo.guardado();
    }
    await hasta(() => expect(perdidos).toHaveLength(2));
    // 8 are ana's two sales; the units luis took off for the same tickets are given back.
    expect([susVentas(), stock(luis)]).toEqual([['v2', 'v1'], 8]);
  });

  test('lo que se borró aquí vuelve a su lugar si otra caja se adelantó', async () => {
    const poner = (id: string, orden: number) =>
      nube.escribir(`tiendas/${tiendaId}/productos/${id}`, { ...producto(id, 1), __orden: orden });
    poner('arroz', -5);
    poner('frijol', -1);
    const [ana, luis] = [await prender(), await prender()];
    await luis.ponerEnLinea(false);
    luis.repo.sellar('apartado:1:6');
    luis.repo.cambiar('productos', ([, frijol]) => [frijol!]);
    ana.repo.sellar('apartado:1:6');
    ana.repo.cambiar('mermas', () => [merma('m1')]);
    await ana.repo.entregado();
    await luis.ponerEnLinea(true);
    await luis.repo.entregado();
    // Order counts here: arroz has to return ahead of frijol, not at the end of the list.
    await hasta(() =>
      expect(luis.repo.leer().datos.productos).toMatchObject([{ id: 'arroz' }, { id: 'frijol' }]),
    );
  });

  test('que algo falle al enterarse no deja a nadie esperando', async () => {
    const [ana, luis] = [await prender(), await prender()];
    await luis.ponerEnLinea(false);
    atender(luis);
    atender(ana);
    await ana.repo.entregado();
    luis.repo.alPerderSello(() => {
      throw new Error('a propósito');
    });
    // Asked for before the connection returns, so it is truly waiting when the listener throws. If
    // the error cut the notice short, this promise would never finish and the test would time out.
    const entregado = luis.repo.entregado();
    await luis.ponerEnLinea(true);
    await entregado;
  });

  test('con lo que se perdió se pierde lo que después se le hizo a lo mismo', async () => {
    const [ana, luis] = [await prender(), await prender()];
    await luis.ponerEnLinea(false);
    for (const sello of ['apartado:1:6', 'apartado:2:6', 'apartado:1:4', 'apartado:1:1']) {
      atender(luis, sello);
      await luis.repo.guardado();
    }
    atender(ana, 'apartado:1:6');
    await ana.repo.entregado();
    const perdidos = escuchar(luis);
    await luis.ponerEnLinea(true);
    await luis.repo.entregado();
    // The later changes to apartado:1 fall with its first one, while apartado:2:6 stands. Hence 16
    // in the cloud: 10, plus 3 from ana, plus 3 from that one.
    expect(perdidos.map(({ sello }) => sello)).toEqual(['apartado:1:6', 'apartado:1:4', 'apartado:1:1']);
    expect(enNube('productos/arroz')).toMatchObject({ stock: 16 });
  });

  test('y lo que se le hizo a algo que puso, también si se apaga enseguida', async () => {
    const ana = await prender();
    const disco = `${tiendaId}-luis`;
    let luis = await prender({ disco });
    await luis.ponerEnLinea(false);
    luis.repo.cambiar('intercambios', () => [{ id: 'ic_1', cantidad: 2 } as never]);
    atender(luis, 'revision:1');
    await luis.repo.guardado();
    luis.repo.cambiar('intercambios', () => [{ id: 'ic_1', cantidad: 1 } as never]);
    // This seal is nobody else's, but its batch changes ic_1, which the revision:1 batch created;
    // when that one is lost, this one has nothing to stand on.
    atender(luis, 'apartado:ic_1:1');
    atender(ana, 'revision:1');
    await ana.repo.entregado();
    const perdidos = escuchar(luis);
    await luis.ponerEnLinea(true);
    await luis.repo.entregado();
    expect(perdidos.map(({ sello }) => sello)).toEqual(['revision:1', 'apartado:ic_1:1']);
    await luis.repo.guardado();
    await apagar(luis);
    luis = await prender({ disco });
    await luis.repo.entregado();
    // 13 is ana's 3 alone: reopening must not send the fallen batches again from the diary.
    expect(enNube('productos/arroz')).toMatchObject({ stock: 13 });
  });

  test('si lo cambiado de corrido no cabe en un lote, se pierden todos', async () => {
    const [ana, luis] = [await prender(), await prender()];
    await luis.ponerEnLinea(false);
    luis.repo.sellar('corte-1');
    luis.repo.cambiar('mermas', () => Array.from({ length: 450 }, (_, i) => merma(`m${i}`)));
    atender(ana, 'corte-1');
    await ana.repo.entregado();
    const perdidos = escuchar(luis);
    await luis.ponerEnLinea(true);
    await luis.repo.entregado();
    // The batches behind the sealed one point to it through con, so they fall too, and a single
    // notice brings all 450 records. The one left in the cloud is ana's.
    expect(perdidos[0]?.escrituras).toHaveLength(450);
    expect(nube.leerTodos(`tiendas/${tiendaId}/mermas`)).toHaveLength(1);
  });
});

test('sin lugar en el disco se sigue vendiendo, y se sabe dónde quedó la venta', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const lleno = () => Promise.reject(new DOMException('', 'QuotaExceededError'));
  const caja = await prender({ diario: { leer: async () => [], guardar: lleno } });
  vender(caja.repo, 'v1');
  // With the disk refusing, guardado waits up to 5 s for the cloud's answer; offline there is
  // nothing to wait for, and the next sale is only in memory.
  expect(await caja.repo.guardado()).toBe('nube');
  await caja.ponerEnLinea(false);
  vender(caja.repo, 'v2');
  expect(await caja.repo.guardado()).toBe('memoria');
  expect(stock(caja)).toBe(8);
});
