/*
 * Checks the usage log in both places where it is kept: local storage, with its limits, and a test
 * cloud reached after entering with a store's key. The IndexedDB substitute is imported first so
 * that it is in place before the other modules load.
 */
import 'fake-indexeddb/auto';
import { beforeEach, expect, it, vi } from 'vitest';
import { abrirNubeDePrueba, usarNube } from '../../../plataforma/nube/nube.prueba.ts';
import { claveDia } from '../../base/fechas.ts';
import { leerListaLocal, leerRegistroLocal } from '../../state/memoriaLocal.ts';
import { entrarConLlave } from '../../state/nube/llave.ts';
import { anotarUsoIA } from './usoIA.ts';

const nube = await abrirNubeDePrueba();
beforeEach(() => localStorage.clear());

/**
 * The negative count shows that a bad figure adds 0 to the month and does not lower it.
 */
const COSTO = { totalMxn: 0.04, tokensEntrada: 100, tokensSalida: -5, segundosAudio: 2 };
const registros = () => leerListaLocal('tarvi.auditoria.v1.demo');
const meses = () => leerRegistroLocal('tarvi.auditoria.meses.v1.demo') ?? {};

it('guarda los últimos 300 usos y los últimos 12 meses, aunque lo de antes esté dañado', () => {
  localStorage.setItem('tarvi.auditoria.v1.demo', '{"no":"es lista"}');
  const viejos = Array.from({ length: 12 }, (_, i) => [
    `2020-${String(i + 1).padStart(2, '0')}`,
    { chat: 1 },
  ]);
  // Twelve old months plus the current one make thirteen, so `2020-01` has to drop out.
  localStorage.setItem('tarvi.auditoria.meses.v1.demo', JSON.stringify(Object.fromEntries(viejos)));
  for (let i = 0; i < 302; i++) anotarUsoIA('texto', COSTO, false);
  // With no total in pesos this call leaves no trace: the month stays at 302 chats and 302 × 100 =
  // 30,200 input tokens.
  anotarUsoIA('texto', { tokensEntrada: 1 }, false);
  expect(registros()).toHaveLength(300);
  expect(registros()[0]).toMatchObject({ tipo: 'texto', totalMxn: 0.04, pollyUsd: 0, tipoCambio: null });
  expect(Object.keys(meses())).toHaveLength(12);
  expect(meses()['2020-01']).toBeUndefined();
  expect(meses()[claveDia(new Date()).slice(0, 7)]).toMatchObject({
    chat: 302,
    voz: 0,
    tokensEntrada: 30_200,
    tokensSalida: 0,
  });
});

it('en la nube cada uso se suma a los del día, si la tienda lo comparte', async () => {
  usarNube(nube);
  const { tiendaId, llave } = nube.crearTienda();
  await entrarConLlave(llave);
  anotarUsoIA('texto', COSTO, true);
  anotarUsoIA('texto', COSTO, false);
  anotarUsoIA('voz', COSTO, true);
  const dia = claveDia(new Date());
  // The upload is not awaited by its caller, so the test polls until the sums arrive. Two of the
  // three uses are shared, which gives 2 requests, 200 tokens and 4 seconds.
  await vi.waitFor(() =>
    expect(nube.leer(`tiendas/${tiendaId}/telemetria/${dia}`)).toMatchObject({
      fecha: dia,
      mes: dia.slice(0, 7),
      peticiones: 2,
      peticionesVoz: 1,
      tokensEntrada: 200,
      segundosAudio: 4,
      actualizado: expect.any(Date),
    }),
  );
});
