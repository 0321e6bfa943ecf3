/*
 * Runs the environment with its real identity watcher and repository opener against a test cloud,
 * and checks which shop is open after each change. Each test opens an environment, enters with a
 * shop's key and waits until the published state catches up, since identity and data arrive on
 * their own time. The cloud is shared by the tests that use it, so each one creates its own shops
 * and looks only at those ids.
 */
import 'fake-indexeddb/auto';
import { collection, disableNetwork, enableNetwork, getDocsFromCache } from '@firebase/firestore';
import { afterEach, expect, test, vi } from 'vitest';
import { abrirNubeDePrueba, usarNube } from '../../../plataforma/nube/nube.prueba.ts';
import { leerCola } from '../incidencias/cola.ts';
import { atenderFallasDeLosDatos } from '../incidencias/subirIncidencias.ts';
import { obtenerApp } from '../nube/conexion.ts';
import { rutaSub } from '../nube/esquema.ts';
import { entrarConLlave } from '../nube/llave.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { abrirBaseConCopia } from '../oyente/baseConCopia.ts';
import { crearTienda } from '../tienda/tienda.ts';
import { cargarConfig } from './configLocal.ts';
import { crearEntorno } from './entorno.ts';
import { abrirRepositorio } from './repositorioDeLaPagina.ts';
import { semillasDeDemostracion } from './semillas.ts';
import { vigilarIdentidad } from './vigilarIdentidad.ts';

const nube = await abrirNubeDePrueba();

let cerrar = () => {};
// The arrow reads the variable when the test ends, so it closes the environment that abrir opened
// last; passing cerrar itself would keep the empty function.
afterEach(() => cerrar());

const hasta = (revisar: () => void) => vi.waitFor(revisar, { timeout: 15_000, interval: 10 });

function abrir() {
  const entorno = crearEntorno({
    vigilarIdentidad,
    abrirRepositorio,
    semillas: semillasDeDemostracion,
    crearTienda: (fuente) => crearTienda(fuente, crearComputadoraDePrueba()),
  });
  cerrar = entorno.empezar();
  return {
    entorno,
    // The published shop is null while loading or after an error, whatever the type says here;
    // that is why the waits below ask with ?. before looking inside.
    abierta: () => entorno.ahora().abierta!,
    t: () => entorno.ahora().abierta!.tienda.valor(),
  };
}

test('sin nube se trabaja en la tienda de demostración', () => {
  const { abierta, t } = abrir();
  // No usarNube call has run yet, so identity settles with no shop and no repository is opened.
  expect(abierta()).toMatchObject({ repositorio: null, demostracion: true });
  expect(t().productos.length).toBeGreaterThan(40);
  expect(t().ventas.length).toBeGreaterThan(1000);
  expect(t().caja.abierta).toBe(true);
  expect(t().solicitudes[0]).toMatchObject({ texto: 'Sabritas de churro', veces: 3 });
});

test('de la demostración a la tienda propia, y de una tienda a otra, sin que nada pase entre ellas', async () => {
  usarNube(nube);
  const { abierta, t } = abrir();
  // The key joins uid, shop and demonstration with bars, and a null joins as nothing: a signed-in
  // user with no shop gives "uid||true".
  await hasta(() => expect(abierta()).toMatchObject({ clave: expect.stringMatching(/^\w+\|\|true$/) }));
  expect(abierta().repositorio).toBeNull();

  const una = nube.crearTienda({ nombre: 'La Luz' });
  await entrarConLlave(una.llave);
  await hasta(() => expect(abierta()?.repositorio?.tiendaId).toBe(una.tiendaId));
  // Vinculada sin empezar: lo que se vende es de mentira; lo que se configura, no.
  expect(abierta().demostracion).toBe(true);
  expect(t().tiendaId).toBeNull();
  // Seeded records do not count as a loss; only a record whose id is not among the seeds turns
  // this true, as the product added next does.
  expect(abierta().sePierdeAlgo()).toBe(false);
  t().altaProducto({ nombre: 'De mentira', precio: 5 });
  expect(abierta().sePierdeAlgo()).toBe(true);
  t().guardarConfig('identidad', { negocio: 'La Luz' });
  await hasta(() =>
    expect(nube.leer(`tiendas/${una.tiendaId}/config/actual`)).toMatchObject({
      identidad: { negocio: 'La Luz' },
      caja: { fondoBase: 0 },
    }),
  );
  // The product lived in the in-memory source, while the configuration went through the
  // repository; only the second reaches the cloud.
  expect(nube.leerTodos(`tiendas/${una.tiendaId}/productos`)).toEqual([]);

  const deMentira = abierta().tienda;
  await abierta().repositorio!.empezar();
  await hasta(() => expect(abierta()?.demostracion).toBe(false));
  // Once started, the key ends in "false" instead of "true", so a new shop is built and the
  // invented product stays behind with the old one.
  expect(abierta().tienda).not.toBe(deMentira);
  expect(t()).toMatchObject({ tiendaId: una.tiendaId, productos: [], ventas: [] });
  expect(t().config.identidad.negocio).toBe('La Luz');
  // The repository's subscriber writes the local copy whenever a loaded configuration changes,
  // under the key of the shop remembered at that moment.
  expect(cargarConfig().identidad.negocio).toBe('La Luz');

  const otra = nube.crearTienda({ nombre: 'El Sol', iniciada: true });
  await entrarConLlave(otra.llave);
  await hasta(() => expect(abierta()?.repositorio?.tiendaId).toBe(otra.tiendaId));
  // The first shop's "La Luz" must not show up here: this one has saved no name, so it keeps the
  // initial one.
  expect(t().config.identidad.negocio).toBe('Mi tienda');
});

test('una tienda cuya copia local se perdió espera a la nube: no se abre vacía', async () => {
  usarNube(nube);
  const { entorno, abierta } = abrir();
  const { tiendaId, llave } = nube.crearTienda({ iniciada: true });
  // Gathers every demonstration flag published for this shop, so even a brief opening as a
  // demonstration would leave a true in the set.
  const vistas = new Set<boolean>();
  entorno.suscribir(() => {
    if (abierta()?.repositorio?.tiendaId === tiendaId) vistas.add(abierta().demostracion);
  });
  const db = abrirBaseConCopia(obtenerApp(), { puerto: nube.puertos.base, soloUnaVentana: false });
  // The network is cut before entering, so that the first answer the shop gets can only come from
  // the empty copy.
  await disableNetwork(db);
  await entrarConLlave(llave);
  // Mientras, lo único que contesta es la copia, sin nada.
  await getDocsFromCache(collection(db, rutaSub(tiendaId, 'productos')));
  // Leaves time for a wrong opening to happen; without the pause the test could pass before the
  // cached answer was handled.
  await new Promise((seguir) => setTimeout(seguir, 200));
  await enableNetwork(db);
  await hasta(() => expect(abierta()?.demostracion).toBe(false));
  expect([...vistas]).toEqual([false]);
});

test('lo que la nube rechaza se conserva en la computadora y soporte se entera', async () => {
  usarNube(nube);
  atenderFallasDeLosDatos();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { entorno, abierta, t } = abrir();
  const { tiendaId, llave: deLaTienda } = nube.crearTienda({ iniciada: true });
  await entrarConLlave(deLaTienda);
  await hasta(() => expect(abierta()?.repositorio?.tiendaId).toBe(tiendaId));
  await hasta(() => expect(t().llegando).toBe(false));
  // Set only after the shop has finished arriving: reads and other writes still pass, and just
  // product writes are refused.
  nube.permitir(({ escribe, ruta }) => !escribe || !ruta.includes('/productos/'));
  const clave = `tarvi.rechazadas.${tiendaId}`;
  // One line per older rejection: 100 here plus the new one make 101, far below the size at which
  // the oldest are dropped.
  const deAntes = Array.from({ length: 100 }, (_, i) => `{"id":"viejo ${i}"}`).join('\n');
  localStorage.setItem(clave, deAntes);
  t().altaProducto({ nombre: 'Rechazado', precio: 5 });
  await hasta(() => expect(entorno.ahora().error).toMatch('No se pudieron sincronizar'));
  // An error closes the open shop, yet the refused change has to remain in local storage.
  expect(entorno.ahora().abierta).toBeNull();
  const rechazadas = localStorage.getItem(clave)!.split('\n');
  expect(rechazadas).toHaveLength(101);
  expect(rechazadas.at(-1)).toContain('"Rechazado"');
  expect(leerCola().at(-1)).toMatchObject({ gravedad: 'grave', donde: 'Datos de la tienda' });
});
