/*
 * Checks acceptance of the legal documents through what it leaves in localStorage. Every scenario
 * loads the acceptance module afresh, over storage that is either planted or left by the previous
 * load, and then asks what is pending and what was recorded. The last test covers the text
 * fingerprint alone, with a document built on the spot.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { TextoLegal } from './documentos.ts';
import { huellaDe } from './documentos.ts';
import { DOCUMENTOS_LEGALES } from './documentosLegales.datos.ts';

const CLAVE = 'tarvi.legal.aceptacion.v1';
/**
 * Has the shape of a SHA-256 digest in lower-case hex but does not come from the real texts, so a
 * recomputed fingerprint can be told apart from this one.
 */
const HUELLA = 'a'.repeat(64);
const TODOS = DOCUMENTOS_LEGALES.map(({ id }) => id);
const aceptado = (version: string, huella = HUELLA) => ({ version, huella });

/** La página abierta de nuevo, con lo que haya en esta computadora. */
async function abrir(guardado?: object) {
  // Without an argument storage stays as it was, which is how a second visit is simulated. An
  // empty list is truthy, so it does get written.
  if (guardado) localStorage.setItem(CLAVE, JSON.stringify(guardado));
  // Drops the module cache so that the import below runs the module again, with no state kept from
  // the earlier visit. Storage is filled before that.
  vi.resetModules();
  return import('./aceptacion.ts');
}

beforeEach(() => localStorage.clear());

test('aceptar exige todos los pendientes y vale para las siguientes veces', async () => {
  const primera = await abrir();
  expect(primera.faltaAceptar()).toBe(true);
  expect(primera.esActualizacion()).toBe(false);
  // Leaves out the first document, 'privacidad'. A partial acceptance gives null and must record
  // nothing, not even the documents that were ticked.
  expect(await primera.aceptar(TODOS.slice(1))).toBeNull();
  expect(primera.registroAhora()).toBeNull();

  const registro = await primera.aceptar(TODOS);
  expect(Object.keys(registro!.documentos)).toEqual(TODOS);
  expect(registro!.documentos.privacidad?.huella).toBe(await huellaDe(DOCUMENTOS_LEGALES[0]!));
  const segunda = await abrir();
  expect(segunda.registroAhora()).toEqual(registro);
  expect(segunda.faltaAceptar()).toBe(false);
  // With nothing pending there is nothing to accept, so no second record is made.
  expect(await segunda.aceptar(TODOS)).toBeNull();
});

test('un documento con otra versión se vuelve a pedir, y solo ese', async () => {
  // All three are stored at version 1 while the privacy notice is at 2, so only that one is
  // pending. The planted fingerprint does not match the terms either, yet they are not asked for
  // again: the version decides. Raising another document's version changes what this test must
  // expect.
  const documentos = { privacidad: aceptado('1'), terminos: aceptado('1'), asistente: aceptado('1') };
  const pagina = await abrir({ id: 'acp_1', documentos, aceptadoEn: 5, subidoA: { t1: true } });
  expect(pagina.pendientes().map(({ id }) => id)).toEqual(['privacidad']);
  expect(pagina.esActualizacion()).toBe(true);
  const nuevo = await pagina.aceptar(['privacidad']);
  // Es otro registro: la tienda que tenía el anterior recibe también este.
  expect(nuevo).toMatchObject({ subidoA: {}, documentos: { privacidad: { version: '2' } } });
  // The terms were not pending, but the new record carries a fingerprint of their current text
  // instead of copying the planted one.
  expect(nuevo!.documentos.terminos?.huella).not.toBe(HUELLA);
});

// Each row breaks one thing: the list is not a record, the second has a date but an upper-case
// fingerprint, and the third has a good fingerprint but no date.
test.each([
  ['una lista', []],
  ['sin documentos que sirvan', { aceptadoEn: 5, documentos: { terminos: aceptado('1', 'A'.repeat(64)) } }],
  ['sin fecha', { documentos: { terminos: aceptado('1') } }],
])('lo guardado que no prueba nada no cuenta: %s', async (_, guardado) => {
  expect((await abrir(guardado)).registroAhora()).toBeNull();
});

test('la huella cambia con el texto aceptado y no con lo que se dice de él', async () => {
  const texto: TextoLegal = {
    id: 'x',
    titulo: 'Reglas',
    articulo: 'las',
    resumen: '',
    cambios: '',
    version: '1',
    fecha: 'hoy',
    secciones: [{ titulo: 'Una', parrafos: ['Primero.', ['a', 'b']] }],
  };
  const huella = await huellaDe(texto);
  // SHA-256 de "Reglas⏎⏎Versión 1⏎⏎hoy⏎⏎Una⏎⏎Primero.⏎⏎a⏎b".
  expect(huella).toBe('b08cb9e3bb894639114ae29099d551a99b69cb78967f50705c742c1d1a383c2e');
  // Summary, change note and id are left out of the fingerprint, so they can be reworded without
  // altering what was accepted. One different letter in a paragraph, as below, is enough to change
  // it.
  expect(await huellaDe({ ...texto, resumen: 'Otro', cambios: 'Otros', id: 'y' })).toBe(huella);
  const otra = [{ titulo: 'Una', parrafos: ['Primera.', ['a', 'b']] }];
  expect(await huellaDe({ ...texto, secciones: otra })).not.toBe(huella);
});
