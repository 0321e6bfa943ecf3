/*
 * Runs the opening of a shop against a local test cloud and checks when the repository may stop
 * loading. One cloud serves the tests in this file, and each path placed in a shared set gets an
 * answer that never comes, which simulates a download cut halfway. The first test restarts a
 * computer on the same disk, the middle ones open with a damaged access record or with no network,
 * and the last one drives the listener by hand to control which collections have been answered.
 */
import 'fake-indexeddb/auto';
import { disableNetwork } from '@firebase/firestore';
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest';
import { abrirComputadora } from '../../../plataforma/nube/computadora.ts';
import { abrirNube, type Nube, PUERTOS_LIBRES } from '../../../plataforma/nube/index.ts';
import { COLECCIONES_TIENDA } from '../../base/colecciones.ts';
import { TANDAS_AL_ABRIR } from '../documento/colecciones.datos.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDeNube } from '../nucleo/fuente.ts';
import { crearOido } from '../oyente/oido.ts';
import { crearTienda } from '../tienda/tienda.ts';
import { abrirCajaDePrueba, type CajaDePrueba, producto } from './caja.prueba.ts';

/**
 * The first batch is the one `traerTienda` waits for before it can open, so the cases below follow
 * that list if it changes.
 */
const [PARA_ABRIR = []] = TANDAS_AL_ABRIR;
const IDENTIDAD = { negocio: 'La Esquina' };

let nube: Nube;
/** Lo que la nube no alcanza a mandar. */
const atoradas = new Set<string>();

beforeAll(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  // The set is consulted on each call, so a test blocks a path by adding it and unblocks it by
  // deleting it; the promise for a blocked path never settles.
  nube.demorar((ruta) => (atoradas.has(ruta) ? new Promise(() => {}) : undefined));
});
afterAll(() => nube.cerrar());

const hasta = (revisar: () => void) => vi.waitFor(revisar, { timeout: 20_000 });

describe('si se va la red mientras baja la tienda, no abre sin contraseñas ni ajustes', () => {
  // The cases run at once over one cloud; each creates its own shop, so the blocked paths don't
  // collide.
  test.concurrent.each([...PARA_ABRIR, 'entorno/estado'])('sin %s', async (falta) => {
    const { tiendaId } = nube.crearTienda({ iniciada: true });
    const ruta = `tiendas/${tiendaId}`;
    nube.escribir(`${ruta}/config/actual`, { identidad: IDENTIDAD });
    nube.escribir(`${ruta}/accesos/lupita`, { id: 'lupita', nombre: 'Lupita', tieneContrasena: true });
    nube.escribir(`${ruta}/productos/arroz`, producto('arroz', 1));
    atoradas.add(`${ruta}/${falta}`);

    // Shared by both sessions, like the disk name below, so the second one starts with what the
    // first one noted as complete.
    const recibidas = new Set<string>();
    const alAbrir: object[] = [];
    const abrir = async (enLinea: boolean) => {
      const computadora = await abrirComputadora(nube, tiendaId, { disco: tiendaId });
      const caja = await abrirCajaDePrueba(computadora, tiendaId, { enLinea, recibidas });
      caja.repo.suscribir(() => {
        const { cargando, iniciado, datos } = caja.repo.leer();
        const { accesos, productos, config } = datos;
        const cuantos = { accesos: accesos.length, productos: productos.length };
        // Stays empty until a snapshot is no longer loading, so its first entry shows exactly what
        // was there on opening.
        if (!cargando) alAbrir.push({ iniciado, ...cuantos, identidad: config.identidad });
      });
      return caja;
    };
    // Spreading `alAbrir` makes the comparison fail if the shop opened even once, besides
    // requiring the error.
    const diceQueFalta = ({ repo }: CajaDePrueba) =>
      hasta(() =>
        expect([repo.leer().error, ...alAbrir]).toEqual([expect.stringMatching('no está la copia')]),
      );

    const ayer = await abrir(true);
    // Either list will do, because one of them may be the blocked one: without productos the sum
    // is still 0 + 1.
    await hasta(() => {
      const { productos, accesos } = ayer.repo.leer().datos;
      expect(productos.length + accesos.length).toBeGreaterThan(0);
    });
    await ayer.ponerEnLinea(false);
    await diceQueFalta(ayer);
    await ayer.apagar();

    const hoy = await abrir(false);
    await diceQueFalta(hoy);
    atoradas.delete(`${ruta}/${falta}`);
    await hoy.ponerEnLinea(true);
    await hasta(() => expect(alAbrir).not.toEqual([]));
    expect(alAbrir[0]).toEqual({ iniciado: true, accesos: 1, productos: 1, identidad: IDENTIDAD });
    await hoy.apagar();
  });
});

test.each([
  ['su última entrada no es una fecha', { id: 'lupita', nombre: 'Lupita', ultimaEntrada: 5 }],
  ['solo dice que tiene contraseña', {}],
  ['lo dice de otra manera', { id: 'lupita', nombre: 'Lupita', tieneContrasena: 'sí' }],
])('con el registro de su única persona dañado, la tienda sigue protegida: %s', async (_, registro) => {
  const { tiendaId } = nube.crearTienda({ iniciada: true });
  // `registro` is spread last, so 'sí' replaces `true` in the third case, while the other two keep
  // `true`.
  nube.escribir(`tiendas/${tiendaId}/accesos/lupita`, { tieneContrasena: true, ...registro });
  const { repo, apartados, apagar } = await abrirCajaDePrueba(
    await abrirComputadora(nube, tiendaId),
    tiendaId,
  );
  await hasta(() => expect(repo.leer().cargando).toBe(false));
  expect(crearTienda(crearFuenteDeNube(repo), crearComputadoraDePrueba()).valor().protegido).toBe(true);
  expect([repo.leer().datos.accesos[0]?.id, apartados]).toEqual(['lupita', []]);
  await apagar();
});

test.each([
  ['sin red', false],
  ['con el módem prendido, pero sin internet', true],
])(
  'la que se actualizó abre %s, aunque la versión nueva pida una lista que nunca ha tenido',
  async (_, enLinea) => {
    const { tiendaId } = nube.crearTienda({ iniciada: true });
    const recibidas = new Set<string>(COLECCIONES_TIENDA.filter((campo) => campo !== 'promociones'));
    const computadora = await abrirComputadora(nube, tiendaId);
    // Cuts Firestore itself, so the case with `enLinea` true believes it has a connection and
    // still receives nothing.
    await disableNetwork(computadora.db);
    const caja = await abrirCajaDePrueba(computadora, tiendaId, { enLinea, recibidas });
    await hasta(() => expect(caja.repo.leer().cargando).toBe(false));
    await caja.apagar();
  },
);

test('si la copia se tira con la tienda abierta, en la nueva no se cree hasta que vuelve a bajar lo que hace falta para abrir', async () => {
  const porContestar = new Map<number, string>();
  const { oido, recibir, preguntarDeNuevo } = crearOido((pedido) => {
    if (pedido.tipo === 'escuchar') porContestar.set(pedido.id, pedido.pregunta.ruta);
  });
  // Answers each pending listen except those whose path ends in `salvo`; only productos carries
  // documents, the rest get an empty final answer.
  const contestar = (salvo: string, ...productos: string[]) => {
    for (const [id, ruta] of porContestar) {
      if (ruta.endsWith(salvo)) continue;
      porContestar.delete(id);
      const documentos = (ruta.endsWith('productos') ? productos : []).map((cual) => ({
        id: cual,
        valor: { ...producto(cual, 1) },
        orden: 0,
        hora: 1,
        lote: undefined,
        seFue: false,
      }));
      const parte = { id, documentos, deLaNube: true, esLaUltima: true };
      recibir(() => ({ tipo: 'llego', partes: [parte], sigue: false }));
    }
  };
  const caja = await abrirCajaDePrueba(await abrirComputadora(nube), 't1', { oido });
  // Answering is repeated inside the wait because later batches are only asked for once earlier
  // ones have arrived.
  await hasta(() => {
    contestar('nada');
    expect(caja.repo.leer().faltan.size).toBe(0);
  });
  const recibidas = caja.tirarCopia();
  // Answered listens were removed from the map, so they must be asked again before `contestar` has
  // anything to answer.
  preguntarDeNuevo();
  contestar('accesos', 'arroz');
  // Seeing the product proves the answers were processed, so the empty set below isn't just a
  // check made too early.
  await hasta(() => expect(caja.repo.leer().datos.productos).toHaveLength(1));
  expect([...recibidas]).toEqual([]);
  contestar('nada');
  await hasta(() => expect([...recibidas]).toEqual(expect.arrayContaining([...PARA_ABRIR])));
  await caja.apagar();
});
