/*
 * Runs the registry of a store's computers against a test cloud: naming, listening, deactivation,
 * recovery of a forgotten identity and the texts shown about each one. The first test links this
 * page to a store and registers the computer; the second continues from that saved store, local
 * record and deactivated state, so the two must run in this order. The remaining tests work on
 * plain values and need no cloud.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { abrirNubeDePrueba, usarNube } from '../../../plataforma/nube/nube.prueba.ts';
import type { Dispositivo } from '../../base/tipos/accesos.ts';
import { llamarAcceso } from '../accesos/accesosNube.ts';
import { comprobarIdentidad } from '../nube/identidad.ts';
import { entrarConLlave } from '../nube/llave.ts';
import { tiendaGuardada } from '../nube/recordada.ts';
import { salidaDe } from '../nube/salidaDeLaPagina.ts';
import {
  avisoPendiente,
  cambiarDispositivo,
  dispositivoLocal,
  escucharDispositivos,
  escucharMiDispositivo,
  listarDispositivos,
  nombreLimpio,
  recordarDispositivo,
  registrarDispositivo,
  textoDeActividad,
  textoDeAviso,
  ventasPorDispositivo,
  ventasPorMandar,
} from './dispositivosTienda.ts';

const nube = await abrirNubeDePrueba();

test('una computadora se registra, otra le cambia el nombre y todas se ven en orden', async () => {
  // With no cloud in use yet, registering answers null even though a store id is given.
  expect(registrarDispositivo('t1', 'Caja')).toBeNull();
  usarNube(nube);
  await comprobarIdentidad();
  const { tiendaId, llave } = nube.crearTienda();
  await entrarConLlave(llave);

  // An empty list, not null: the cloud itself answered that there are none. Null would mean that
  // it could not be known.
  expect(await listarDispositivos(tiendaId)).toEqual([]);
  // Null says this is a new computer; undefined would say that the cloud could not tell.
  expect(await recordarDispositivo(tiendaId, [])).toBeNull();
  // Created one second after the epoch, so it sorts ahead of the computer registered below.
  nube.escribir(`tiendas/${tiendaId}/dispositivos/z`, { nombre: 'Bodega', creado: new Date(1000) });
  // A blank name makes the local record count as missing, so registering creates a fresh id
  // instead of reusing "x".
  localStorage.setItem(`tarvi.dispositivo.${tiendaId}`, '{"id":"x","nombre":" "}');
  const registro = registrarDispositivo(tiendaId, '  Caja   de la entrada ')!;
  expect(registro).toEqual({ id: expect.stringMatching(/^[0-9a-f]{32}$/), nombre: 'Caja de la entrada' });
  expect(dispositivoLocal(tiendaId)).toEqual(registro);

  let lista: Dispositivo[] | null = null;
  let mio: Dispositivo | null = null;
  const dejar = [
    escucharDispositivos(tiendaId, (llega) => {
      lista = llega;
    }),
    escucharMiDispositivo(tiendaId, (llega) => {
      mio = llega;
    }),
  ];
  await vi.waitFor(() => expect(lista).toMatchObject([{ nombre: 'Bodega' }, { id: registro.id }]));
  cambiarDispositivo(tiendaId, registro.id, { nombre: 'Caja 2' });
  // The rename has to be answered before deactivating, because a deactivated computer cannot
  // write.
  await salidaDe(tiendaId).contestado();
  expect(await llamarAcceso('desactivarComputadora', { computadoraId: registro.id })).toEqual({ ok: true });
  await vi.waitFor(() => expect(mio).toMatchObject({ nombre: 'Caja 2', desactivada: true }));
  // Nobody renamed the local record directly: escucharMiDispositivo copied the name that arrived
  // from the cloud.
  expect(dispositivoLocal(tiendaId)?.nombre).toBe('Caja 2');
  for (const dejarDeEscuchar of dejar) dejarDeEscuchar();
});

test('lo que vendió una desactivada espera aquí, y olvidar quién era no la hace otra', async () => {
  const tiendaId = tiendaGuardada()!;
  const registro = dispositivoLocal(tiendaId)!;
  const total = () => nube.leer(`tiendas/${tiendaId}/ventas/v`)?.total;
  const venta = { campo: 'ventas', id: 'v', operacion: { tipo: 'crear', datos: { total: 5 } } } as const;
  const mandado = vi.fn();
  nube.estorbar(mandado);
  salidaDe(tiendaId).mandar([{ escrituras: [venta], sellos: [] }]);
  // More than one call shows that sending did not end with the first attempt; the sale is still
  // absent from the cloud and counted as waiting.
  await vi.waitFor(() => expect(mandado.mock.calls.length).toBeGreaterThan(1));
  expect([total(), ventasPorMandar(tiendaId)]).toEqual([undefined, 1]);
  localStorage.removeItem(`tarvi.dispositivo.${tiendaId}`);
  // The local record is gone, but the cloud still links this identity to its computer, so the same
  // id and name come back.
  expect(await recordarDispositivo(tiendaId, (await listarDispositivos(tiendaId))!)).toEqual(registro);
  expect(await llamarAcceso('reactivarComputadora', { computadoraId: registro.id })).toEqual({ ok: true });
  // Nothing sends the sale again here: once the computer is reactivated, the one that was waiting
  // goes out and the count drops to zero.
  await vi.waitFor(() => expect([total(), ventasPorMandar(tiendaId)]).toEqual([5, 0]), 5000);
});

test('los textos se limpian y se recortan', () => {
  expect([nombreLimpio(' '), nombreLimpio('a'.repeat(60))]).toEqual(['Computadora', 'a'.repeat(40)]);
  expect([textoDeAviso('  '), textoDeAviso('a'.repeat(250))]).toEqual([null, 'a'.repeat(200)]);
  const aviso = { id: 'av1', texto: ' Cierra  la caja ', de: 'Luis', en: 1 };
  expect(avisoPendiente({ aviso })).toEqual({ ...aviso, texto: 'Cierra la caja' });
  // A notice stops being pending once `avisoVisto` holds its id.
  expect(avisoPendiente({ aviso, avisoVisto: 'av1' })).toBeNull();
});

test.each([
  [null, 'Sin actividad registrada'],
  [2, 'Activa ahora'],
  [59, 'Activa hace 59 min'],
  [150, 'Activa hace 2 h'],
  [1440, 'Activa por última vez el 20 de diciembre'],
])('vista hace %s minutos: %s', (minutos, texto) => {
  // Month 11 is December, so this is noon on the 21st; 1440 minutes earlier falls on the 20th, and
  // 150 minutes are shown as 2 whole hours.
  const ahora = new Date(2026, 11, 21, 12).getTime();
  expect(textoDeActividad(minutos === null ? null : ahora - minutos * 60_000, ahora)).toBe(texto);
});

test('lo vendido cuenta por computadora y desde su hora', () => {
  const venta = (dispositivoId: string | null, hora: number, total: number) => ({
    dispositivoId,
    hora: new Date(hora),
    total,
  });
  // The sale at 9 is before the starting hour and the last has no computer, so neither counts; the
  // one at exactly 10 does.
  const ventas = [venta('a', 10, 0.1), venta('a', 11, 0.2), venta('a', 9, 5), venta(null, 10, 5)];
  // In floating point 0.1 + 0.2 gives 0.30000000000000004, so expecting 0.3 also requires the sum
  // to be rounded.
  expect([...ventasPorDispositivo(ventas, 10)]).toEqual([['a', { tickets: 2, vendido: 0.3 }]]);
});
