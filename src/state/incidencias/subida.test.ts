/*
 * Runs the reports, the acceptance record and the owner's mail against a test cloud instead of
 * mocked uploads, with fake-indexeddb standing in for the browser database. The cloud is shared
 * and nothing is cleared between tests, so order matters: the first one accepts the documents and
 * enters a store, and the later ones start from there.
 */
import 'fake-indexeddb/auto';
import { beforeEach, expect, test, vi } from 'vitest';
import { abrirNubeDePrueba, usarNube } from '../../../plataforma/nube/nube.prueba.ts';
import { mandarAvisoAlDueno } from '../correos/avisoAlDueno.ts';
import { encolarCorreo } from '../correos/colaDeCorreos.ts';
import { aceptar, registroAhora } from '../legal/aceptacion.ts';
import { DOCUMENTOS_LEGALES } from '../legal/documentosLegales.datos.ts';
import { subirAceptacion } from '../legal/subirAceptacion.ts';
import { comprobarIdentidad } from '../nube/identidad.ts';
import { entrarConLlave } from '../nube/llave.ts';
import { guardarTienda, tiendaGuardada } from '../nube/recordada.ts';
import { salidaDe } from '../nube/salidaDeLaPagina.ts';
import { leerCola, reportarIncidencia, subirIncidencias } from './incidencias.ts';

const nube = await abrirNubeDePrueba();
beforeEach(() => usarNube(nube));

/**
 * The spaces around the recipient are deliberate: the delivered mail must have them trimmed and
 * its capitals kept.
 */
const carta = { para: ' Dueno@Tienda.MX ', asunto: 'Ana abrió la caja', cuerpo: 'A las 8:05.' };

test('lo que espera a la aceptación y a la tienda sale en cuanto las hay', async () => {
  await comprobarIdentidad();
  reportarIncidencia({ mensaje: 'algo se rompió', donde: 'Caja' });
  // Nothing has been accepted yet, so the report stays in the queue for the next attempt.
  expect(await subirIncidencias()).toBe(0);

  await aceptar(DOCUMENTOS_LEGALES.map(({ id }) => id));
  expect(await subirAceptacion()).toBe(false);
  // Una falla llega a soporte aunque la computadora no tenga tienda.
  expect(await subirIncidencias()).toBe(1);
  // A null store does not hold a report back, while the acceptance record does wait for one.
  expect(nube.leerTodos('incidencias')).toMatchObject([
    { mensaje: 'algo se rompió', donde: 'Caja', tiendaId: null, estado: 'nueva', creado: expect.any(Date) },
  ]);

  const { tiendaId, llave } = nube.crearTienda();
  await entrarConLlave(llave);
  expect(await subirAceptacion()).toBe(true);
  // The first upload marked this store in subidoA, so there is nothing left to send.
  expect(await subirAceptacion()).toBe(false);
  const { id, documentos, aceptadoEn } = registroAhora()!;
  expect(nube.leer(`tiendas/${tiendaId}/consentimientos/${id}`)).toMatchObject({
    id,
    documentos,
    aceptadoEn,
  });
  expect(registroAhora()?.subidoA).toEqual({ [tiendaId]: true });
});

test('un correo queda en la cola de la tienda como lo espera quien los entrega', async () => {
  const respuesta = await encolarCorreo(carta);
  expect(respuesta).toMatchObject({ ok: true });
  // The mail may reach the cloud after encolarCorreo has answered, so this polls instead of
  // checking once.
  await vi.waitFor(() =>
    expect(nube.correos).toMatchObject([{ para: 'Dueno@Tienda.MX', asunto: 'Ana abrió la caja' }]),
  );
  // Lo que siga saliendo al terminar las pruebas ya no encontraría su página.
  await salidaDe(tiendaGuardada()!).contestado();
});

test('un aviso que no se pudo encolar llega a soporte, salvo que la computadora no tenga nube', async () => {
  // Undoes the store left by the first test, so the notice cannot be queued and becomes a report.
  guardarTienda(null);
  await mandarAvisoAlDueno(carta);
  expect(leerCola().at(-1)).toMatchObject({
    donde: 'Avisos por correo al dueño',
    mensaje: expect.stringContaining('SinTienda · Este equipo aún no está vinculado a una tienda.'),
  });
  // Taken after the first notice, so an equal length shows that the second added no entry.
  const cuantas = leerCola().length;
  history.replaceState(null, '', '/');
  await mandarAvisoAlDueno({ ...carta, asunto: 'Otro' });
  expect(leerCola()).toHaveLength(cuantas);
});
