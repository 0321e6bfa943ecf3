/*
 * Asks the assistant questions through the real client code and a test cloud, and checks the
 * answer or failure that reaches the page. The tests share one cloud and depend on their order:
 * the first configures it and enters with a store key, the table needs that session, and the last
 * closes the service.
 */
import 'fake-indexeddb/auto';
import { expect, it } from 'vitest';
import { abrirNubeDePrueba, usarNube } from '../../../plataforma/nube/nube.prueba.ts';
import { entrarConLlave } from '../nube/llave.ts';
import { asistenteIA } from './asistenteIA.ts';

const nube = await abrirNubeDePrueba();

const preguntar = (texto: string) =>
  asistenteIA.chatear({
    mensajes: [{ rol: 'usuario', texto, delSistema: false, aplicado: false }],
    resumen: {},
    longitud: 'normal',
    externoAutorizado: false,
    consultaResuelta: null,
  });

it('sin nube configurada no se le pregunta a nadie', async () => {
  expect(asistenteIA.disponible()).toBe(false);
  expect(await preguntar('hola')).toMatchObject({ ok: false, codigo: 'SinConfigurar' });
  usarNube(nube);
  expect(asistenteIA.disponible()).toBe(true);
  // The cloud is now configured but no key has been entered, so the code changes from
  // SinConfigurar to SinTienda.
  expect(await preguntar('hola')).toMatchObject({ ok: false, codigo: 'SinTienda' });
  await entrarConLlave(nube.crearTienda().llave);
});

const falla = (codigo: string, frase: RegExp): [string, object] => [
  codigo,
  { ok: false, codigo, error: expect.stringMatching(frase) },
];

// ErrorRaro ends with an empty error because recibir replaces one that is not text, and SinFin
// keeps 200 letters of its endless word because recortarPalabras drops the rest.
it.each<[string, object]>([
  ['¿Cómo voy?', { ok: true, texto: expect.stringContaining('¿Cómo voy?') }],
  ['Hazme una tabla', { ok: true, texto: expect.stringContaining('| --- |') }],
  ['ErrorRaro', { ok: false, error: '' }],
  ['SinFin', { ok: true, texto: expect.stringMatching(/^Esto no \w{200}$/) }],
  ['Usa una herramienta', { ok: true, accion: { herramienta: 'generar_reporte_pdf' } }],
  falla('SinTienda', /vinculado a una tienda/),
  falla('SinSesion', /servidor de Tarvi/),
  falla('SinFuncion', /todavía no está instalado/),
  falla('TiempoAgotado', /tardó demasiado/),
  falla('LimiteDePeticiones', /demasiadas preguntas/),
  falla('SinConexion', /Revisa tu internet/),
  falla('RespuestaInvalida', /no se pudo leer/),
  falla('ErrorDesconocido', /^No se pudo hablar con el asistente/),
])('a «%s» contesta lo suyo', async (pregunta, respuesta) => {
  expect(await preguntar(pregunta)).toMatchObject(respuesta);
});

it('si nadie contesta, dice que se revise el internet', async () => {
  await nube.servicio.cerrar();
  expect(await preguntar('hola')).toMatchObject({ ok: false, codigo: 'SinConexion' });
});
