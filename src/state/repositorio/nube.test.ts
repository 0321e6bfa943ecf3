/*
 * Checks what several computers of one store see when they change the same data through their
 * repositories, losing and regaining connection in between. Before each test a new cloud with a
 * started store is set up, and abrirEquipo connects computers to it. Changes go in through
 * repo.cambiar and are checked either in a repository's snapshot or directly in the cloud. Since
 * data travels asynchronously, most expectations are retried with hasta. The equipos list is
 * shared by the whole module so that cleanup can shut down the computers before closing the cloud.
 */
import { disableNetwork, doc, getDoc } from '@firebase/firestore';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { abrirComputadora } from '../../../plataforma/nube/computadora.ts';
import { abrirNube, type Nube, PUERTOS_LIBRES } from '../../../plataforma/nube/index.ts';
import { claveDia } from '../../base/fechas.ts';
import type { Cliente, MovimientoCliente } from '../../base/tipos/clientes.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import type { ResumenDia, Resumenes } from '../../base/tipos/ventas.ts';
import { abrirCajaDePrueba, type CajaDePrueba, producto, venta } from './caja.prueba.ts';
import type { Repositorio } from './tipos.ts';

const TIENDA = 't1';
const CONFIG = { caja: { fondoBase: 0 } } as ConfigTienda;
/**
 * Months count from 0, so this is December 21, 2026 at 10:00 local time. Day keys such as
 * '2026-12-21' and the three-month sales window in the tests depend on it.
 */
const HOY = new Date(2026, 11, 21, 10).getTime();

type Equipo = CajaDePrueba;

let nube: Nube;
let equipos: Equipo[] = [];

/**
 * Waits until no collection is missing before handing the computer over. The repository ignores
 * changes while it is loading, so a test that wrote earlier could lose its write without an error.
 */
async function abrirEquipo(): Promise<Equipo> {
  const computadora = await abrirComputadora(nube, TIENDA);
  const equipo = await abrirCajaDePrueba(computadora, TIENDA, { ahora: () => HOY, config: CONFIG });
  equipos.push(equipo);
  await hasta(() => expect(equipo.repo.leer().faltan.size).toBe(0));
  return equipo;
}

/**
 * Runs the check again every 10 ms until its expects stop throwing, and fails with the last error
 * after 15 seconds.
 */
const hasta = (revisar: () => void) => vi.waitFor(revisar, { timeout: 15_000, interval: 10 });
/**
 * Reads what the cloud holds, without going through a computer's local state, so it shows whether
 * a change was really delivered.
 */
const enNube = (ruta: string) => nube.leer(`tiendas/${TIENDA}/${ruta}`);
const nombres = (lista: readonly { id: string }[]) => lista.map((r) => r.id);

/**
 * Subtracts from the stock this computer sees right now. Two offline computers therefore start
 * from the same figure, and the cloud has to add up both reductions.
 */
function vender(repo: Repositorio, id: string, cuantos: number): void {
  repo.cambiar('productos', (lista) =>
    lista.map((p) => (p.id === id ? { ...p, stock: p.stock - cuantos } : p)),
  );
}

beforeEach(async () => {
  nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: TIENDA, iniciada: true });
});

// Computers go first because they are still connected to the cloud. The list is emptied so the
// next test does not shut them down again.
afterEach(async () => {
  await Promise.all(equipos.map((equipo) => equipo.apagar()));
  equipos = [];
  await nube.cerrar();
});

describe('varias computadoras de una tienda', () => {
  test('venden lo mismo sin internet y al volver las existencias y la deuda suman las dos', async () => {
    const ana = await abrirEquipo();
    ana.repo.cambiar('productos', () => [producto('arroz', 20)]);
    ana.repo.cambiar('clientes', () => [
      { id: 'c1', nombre: 'Rosa', deuda: 0, movimientos: [] } as unknown as Cliente,
    ]);
    const luis = await abrirEquipo();
    // fiar takes the first customer without checking that it exists, so Rosa has to have reached
    // luis before he goes offline.
    await hasta(() => expect(luis.repo.leer().datos.clientes).toHaveLength(1));

    // Makes one credit sale as three separate changes: stock, customer debt and the day's summary.
    // The same monto serves as quantity and as money, which is why stock falls by 3.3 while debt
    // and sales rise by 3.3.
    const fiar = ({ repo }: Equipo, id: string, monto: number) => {
      vender(repo, 'arroz', monto);
      // The digit in the id becomes milliseconds after HOY, so h3 is the newest. That fixes the
      // merged order as h3, h2, h1 even though h2 comes from the other computer.
      const cargo = { id, fecha: new Date(HOY + Number(id.slice(1))), monto } as MovimientoCliente;
      repo.cambiar('clientes', ([c]) => [
        { ...c!, deuda: c!.deuda + monto, movimientos: [cargo, ...c!.movimientos] },
      ]);
      repo.cambiar('resumenes', (dias) => {
        const dia =
          dias['2026-12-21'] ?? ({ fecha: '2026-12-21', vendido: 0, productos: {} } as unknown as ResumenDia);
        const renglon = dia.productos.arroz ?? { cantidad: 0 };
        const productos = {
          arroz: { ...renglon, cantidad: renglon.cantidad + monto },
        } as ResumenDia['productos'];
        return { ...dias, '2026-12-21': { ...dia, vendido: dia.vendido + monto, productos } };
      });
    };
    // Both are cut off before selling, so neither sees the other's sales and each writes from
    // stock 20 and debt 0.
    await Promise.all([ana.ponerEnLinea(false), luis.ponerEnLinea(false)]);
    fiar(ana, 'h1', 0.1);
    fiar(luis, 'h2', 0.2);
    fiar(ana, 'h3', 3);
    await Promise.all([ana.ponerEnLinea(true), luis.ponerEnLinea(true)]);

    await hasta(() => {
      for (const { repo } of [ana, luis]) {
        const { productos, clientes, resumenes } = repo.leer().datos;
        // 20 - 0.1 - 0.2 - 3 = 16.7. toBe compares exactly, so a binary leftover like the one in
        // 0.1 + 0.2 = 0.30000000000000004 would fail here and in the debt below.
        expect(productos[0]?.stock).toBe(16.7);
        expect(clientes[0]?.deuda).toBe(3.3);
        expect(nombres(clientes[0]!.movimientos)).toEqual(['h3', 'h2', 'h1']);
        expect(resumenes['2026-12-21']).toMatchObject({
          vendido: 3.3,
          productos: { arroz: { cantidad: 3.3 } },
        });
      }
    });
  });

  test('un ticket de cientos de productos no borra del día lo que vendió la otra', async () => {
    const [ana, luis] = [await abrirEquipo(), await abrirEquipo()];
    const vendio = (productos: Record<string, { cantidad: number }>) => (dias: Resumenes) => {
      const dia = dias['2026-12-21'] ?? ({ productos: {} } as ResumenDia);
      return { '2026-12-21': { ...dia, productos: { ...dia.productos, ...productos } } as ResumenDia };
    };
    await Promise.all([ana.ponerEnLinea(false), luis.ponerEnLinea(false)]);
    luis.repo.cambiar('resumenes', vendio({ arroz: { cantidad: 2 } }));
    const muchos = Array.from({ length: 900 }, (_, i) => [`p${i}`, { cantidad: 1 }] as const);
    ana.repo.cambiar('resumenes', vendio(Object.fromEntries(muchos)));
    // luis returns first so his rice is already in the cloud when ana's 900 rows arrive. Ana's day
    // was built without rice; if it replaced the stored day, 900 products would remain instead of
    // 901.
    await luis.ponerEnLinea(true);
    await ana.ponerEnLinea(true);
    await hasta(() => {
      for (const { repo } of [ana, luis]) {
        expect(Object.keys(repo.leer().datos.resumenes['2026-12-21']?.productos ?? {})).toHaveLength(901);
      }
    });
  });

  test('un renglón del día que ya estaba en ceros no se puede quitar, y se sigue viendo', async () => {
    const ana = await abrirEquipo();
    const dia = { fecha: '2026-12-21', productos: { arroz: { cantidad: 0 } } } as unknown as ResumenDia;
    ana.repo.cambiar('resumenes', () => ({ '2026-12-21': dia }));
    // The zero row has to be delivered first, so that the next change is a removal of something
    // the cloud already has.
    await hasta(() => expect(ana.repo.alCorriente()).toBe(true));
    ana.repo.cambiar('resumenes', () => ({ '2026-12-21': { ...dia, productos: {} } }));
    // The change is published at once without the row, so this waits for the row to come back.
    await hasta(() => expect(ana.repo.leer().datos.resumenes['2026-12-21']).toEqual(dia));
  });

  test('un permiso que quitó un dueño no vuelve con lo que otro guardó sin internet', async () => {
    // The key 'a.b' contains a dot, which Firestore treats as a separator in a string field path,
    // so it also tests that removing a permission reaches the right key.
    const equipo = {
      avisarCierre: true,
      avisarApertura: true,
      permisos: { luis: ['fiar'], 'a.b': ['caja'] },
    };
    const ana = await abrirEquipo();
    ana.repo.cambiar('config', (config) => ({ ...config, equipo }));
    const marta = await abrirEquipo();
    await hasta(() => expect(marta.repo.leer().datos.config).toMatchObject({ equipo }));
    await marta.ponerEnLinea(false);
    ana.repo.cambiar('config', (config) => ({ ...config, equipo: { ...equipo, permisos: { luis: [] } } }));
    // Marta's value still carries the old permissions, because she never saw ana's change. Only
    // avisarCierre differs from what she had, and only that may reach the cloud.
    marta.repo.cambiar('config', (config) => ({ ...config, equipo: { ...equipo, avisarCierre: false } }));
    // Ana's removal must be stored before marta returns; that makes marta's older copy the last to
    // arrive, which is the case under test.
    await hasta(() => expect(enNube('config/actual')).toMatchObject({ equipo: { permisos: { luis: [] } } }));
    await marta.ponerEnLinea(true);
    await hasta(() => {
      for (const { repo } of [ana, marta]) {
        // toEqual, unlike toMatchObject, also fails if the 'a.b' permission reappears.
        expect(repo.leer().datos.config).toEqual({
          ...CONFIG,
          equipo: { avisarCierre: false, avisarApertura: true, permisos: { luis: [] } },
        });
      }
    });
  });

  test('lo nuevo queda al frente en todas y cambiar de orden una lista no escribe nada', async () => {
    const ana = await abrirEquipo();
    const luis = await abrirEquipo();
    for (const id of ['a', 'b', 'c']) ana.repo.cambiar('productos', (lista) => [producto(id, 1), ...lista]);
    ana.repo.cambiar('productos', (lista) => [...lista, producto('ultimo', 1)]);
    await hasta(() => expect(nombres(luis.repo.leer().datos.productos)).toEqual(['c', 'b', 'a', 'ultimo']));
    const antes = nube.contadores.documentos;
    // The reversal is a real change locally but must not count as a write. Luis's removal of b
    // then gives ana something to wait for: once it arrives, her list is back in the shared order.
    ana.repo.cambiar('productos', (lista) => [...lista].reverse());
    luis.repo.cambiar('productos', (lista) => lista.filter((p) => p.id !== 'b'));
    await hasta(() => expect(nombres(ana.repo.leer().datos.productos)).toEqual(['c', 'a', 'ultimo']));
    expect(nube.contadores.documentos).toBe(antes);
  });

  test('entre mandar un cambio y verlo de regreso nunca se asoma el valor viejo', async () => {
    const ana = await abrirEquipo();
    ana.repo.cambiar('productos', () => [producto('arroz', 100), producto('frijol', 100)]);
    const luis = await abrirEquipo();
    const vistos: number[] = [];
    // Records rice stock on each notification, including those caused by luis's beans, so repeated
    // values are expected.
    ana.repo.suscribir(() => vistos.push(ana.repo.leer().datos.productos[0]!.stock));
    for (let i = 0; i < 30; i++) {
      vender(ana.repo, 'arroz', 1);
      vender(luis.repo, 'frijol', 1);
      // The short pause lets answers from the cloud arrive between sales, when an old value could
      // show through.
      await new Promise((seguir) => setTimeout(seguir, 3));
    }
    await hasta(() => expect(ana.repo.leer().datos.productos[1]?.stock).toBe(70));
    // Sorting a copy from high to low must change nothing. A sequence such as 98, 99, 98 would
    // mean the old stock came back for a moment.
    expect(vistos).toEqual([...vistos].sort((a, b) => b - a));
    await hasta(() => expect(enNube('productos/arroz')).toMatchObject({ stock: 70 }));
  });
});

describe('ventas cargadas', () => {
  test('llegan tres meses y lo que se debe; lo demás, cuando se pide', async () => {
    const dia = (mes: number, n = 5) => new Date(2026, mes, n);
    // With today in December the window opens on September 1. 'sep' falls exactly on that limit
    // and is included, 'ago' stays out, and 'debe' is from February but loads because it is still
    // owed.
    const guardadas = [
      venta('dic', dia(11)),
      venta('sep', dia(8, 1)),
      venta('ago', dia(7)),
      venta('debe', dia(1), 5),
    ];
    nube.sembrar(`tiendas/${TIENDA}/ventas`, guardadas.length, (i) => guardadas[i]!);
    const { repo, ...ana } = await abrirEquipo();
    const cargadas = () => nombres(repo.leer().datos.ventas).sort();
    expect(cargadas()).toEqual(['debe', 'dic', 'sep']);

    await repo.ampliar('ventas', dia(10));
    // November was already covered, so the window keeps its earlier start instead of shrinking.
    expect(repo.leer().ventanas.ventas.desde).toEqual(new Date(2026, 8, 1));

    await ana.ponerEnLinea(false);
    await repo.ampliar('ventas', dia(6, 20));
    // Offline, the request finishes without moving the start or leaving cargando on; otherwise
    // July would look loaded and empty.
    expect(repo.leer().ventanas.ventas).toEqual({ desde: new Date(2026, 8, 1), cargando: false });

    await ana.ponerEnLinea(true);
    await repo.ampliar('ventas', dia(6, 20));
    // Asking for July 20 opens the window from the first of that month.
    expect(repo.leer().ventanas.ventas).toEqual({ desde: new Date(2026, 6, 1), cargando: false });
    expect(cargadas()).toEqual(['ago', 'debe', 'dic', 'sep']);
  });

  test('las que la nube no entregó antes de que se fuera el internet siguen faltando', async () => {
    nube.escribir(`tiendas/${TIENDA}/ventas/jun`, venta('jun', new Date(2026, 5, 10)));
    const { repo, ...ana } = await abrirEquipo();
    await disableNetwork(ana.computadora.db); // callada, con el equipo creyéndose en línea
    const pedidas = repo.ampliar('ventas', new Date(2026, 5, 1));
    await new Promise((seguir) => setTimeout(seguir, 100));
    await ana.ponerEnLinea(false);
    await pedidas;
    expect(repo.leer().ventanas.ventas.desde).toEqual(new Date(2026, 8, 1));
    await ana.ponerEnLinea(true);
    // No second ampliar is made: the pending request completes by itself once the connection
    // returns.
    await hasta(() => expect(repo.leer().ventanas.ventas.desde).toEqual(new Date(2026, 5, 1)));
    expect(nombres(repo.leer().datos.ventas)).toEqual(['jun']);
  });

  test('años de ventas llegan por partes', async () => {
    const guardadas = [venta('hoy', new Date(HOY)), venta('antes', new Date(2024, 5, 10))];
    nube.sembrar(`tiendas/${TIENDA}/ventas`, guardadas.length, (i) => guardadas[i]!);
    // The oldest summary tells the repository which day sales begin, so a request reaching back to
    // 1970 has a known first day, 2024-06-10.
    nube.sembrar(`tiendas/${TIENDA}/resumenes`, 1, () => ({ id: '2024-06-10', vendido: 10 }));
    const { repo } = await abrirEquipo();
    const desde = new Set<string>();
    repo.suscribir(() => desde.add(claveDia(repo.leer().ventanas.ventas.desde)));
    await repo.ampliar('ventas', new Date(0));
    expect(nombres(repo.leer().datos.ventas).sort()).toEqual(['antes', 'hoy']);
    // The start moves back in six-month steps from September 2026. arrayContaining checks these
    // intermediate stops and allows others.
    expect([...desde]).toEqual(expect.arrayContaining(['2026-03-01', '2025-09-01', '2025-03-01']));
  });
});

describe('cuando la nube no acepta algo', () => {
  test('un documento malo no se lleva la venta que iba con él', async () => {
    const ana = await abrirEquipo();
    ana.repo.cambiar('productos', () => [producto('arroz', 10)]);
    await hasta(() => expect(enNube('productos/arroz')).toBeTruthy());
    const callar = vi.spyOn(console, 'error').mockImplementation(() => {});
    // Refuses only writes to customers, so the stock and the sale made alongside can still be
    // accepted.
    nube.permitir(({ ruta, escribe }) => !(escribe && ruta.includes('/clientes/')));

    vender(ana.repo, 'arroz', 2);
    ana.repo.cambiar('ventas', (lista) => [venta('v1', new Date(HOY)), ...lista]);
    ana.repo.cambiar('clientes', () => [
      { id: 'c1', nombre: 'Rosa', deuda: 20, movimientos: [] } as unknown as Cliente,
    ]);

    await hasta(() => expect(ana.rechazadas.map((r) => r.campo)).toEqual(['clientes']));
    expect(enNube('productos/arroz')).toMatchObject({ stock: 8 });
    expect(enNube('ventas/v1')).toMatchObject({ total: 10 });
    // While this error is set the repository accepts no more changes, so it has to be checked
    // after the sale.
    expect(ana.repo.leer().error).toMatch(/No se pudieron sincronizar/);
    callar.mockRestore();
  });

  test('sin permiso por un rato se sigue vendiendo, y después se sabe lo que hicieron las demás', async () => {
    const [ana, luis] = [await abrirEquipo(), await abrirEquipo()];
    luis.repo.cambiar('productos', () => [producto('arroz', 10)]);
    await hasta(() => expect(ana.repo.leer().datos.productos).toHaveLength(1));
    nube.permitir(({ uid }) => uid !== ana.computadora.uid);
    await ana.ponerEnLinea(false);
    await ana.ponerEnLinea(true); // la nube le pregunta quién es
    await new Promise((seguir) => setTimeout(seguir, 200));
    vender(ana.repo, 'arroz', 1);
    vender(luis.repo, 'arroz', 2);
    // Luis's sale must be answered by the cloud first, so that ana's 9 below proves she is not
    // hearing it: 10 - 1, without his 2.
    await luis.repo.entregado();
    // A refused listener is an error only while the store is loading; once open, it retries and
    // selling goes on.
    expect(ana.repo.leer()).toMatchObject({ error: null, iniciado: true });
    expect([ana.repo.leer().datos.productos[0]?.stock, ana.repo.alCorriente()]).toEqual([9, false]);
    nube.permitir();
    await hasta(() => expect(ana.repo.alCorriente()).toBe(true));
    expect(ana.repo.leer()).toMatchObject({ error: null, iniciado: true });
    // Both sales count once permission returns: 10 - 1 - 2 = 7.
    expect(ana.repo.leer().datos.productos[0]?.stock).toBe(7);
  });
});

test('una tienda empieza una sola vez y antes de cargar no se escribe nada', async () => {
  // Overwrites the started state set up before each test, so this store opens as not yet begun.
  nube.escribir(`tiendas/${TIENDA}/entorno/estado`, {});
  const { repo, computadora } = await abrirEquipo();
  expect(repo.leer().iniciado).toBe(false);
  await repo.empezar();
  await hasta(() => expect(repo.leer().iniciado).toBe(true));
  const estado = doc(computadora.db, 'tiendas', TIENDA, 'entorno', 'estado');
  const empezo = (await getDoc(estado)).data()?.iniciadoEn;
  // A second call must keep the original start time.
  await repo.empezar();
  expect((await getDoc(estado)).data()?.iniciadoEn).toEqual(empezo);

  repo.cerrar();
  // After closing, cambiar returns before running the update, so the list stays empty.
  repo.cambiar('productos', () => [producto('tarde', 1)]);
  expect(repo.leer().datos.productos).toEqual([]);
});
