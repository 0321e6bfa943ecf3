/*
 * Runs the updater from search to install against a local HTTP server, with the real automatic
 * installer and a throwaway signing key. Module variables hold the temporary folder, the server,
 * what it serves, the recorded states and the count of launches; they are rebuilt before each
 * test, so no test depends on another. A test usually fills the served map with a signed version,
 * spoils some piece of it, opens an updater and then searches, downloads and installs in that
 * order. The last two tests leave that path: one exercises the log alone, the other the IPC
 * handlers.
 */
import { createHash, generateKeyPairSync } from 'node:crypto';
import { once } from 'node:events';
import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer, request, type Server } from 'node:http';
import { createRequire } from 'node:module';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { EstadoActualizacion } from '../src/base/tipos/actualizaciones.ts';
import { registrarActualizaciones } from './actualizaciones.ts';
import { type CargarInstalador, cargarInstalador, type Instalador } from './actualizaciones-instalador.ts';
import { type ManifiestoDeActualizacion, nombreInstalador } from './actualizaciones-nucleo.ts';
import { firmar } from './actualizaciones-publicar.ts';
import { crearRegistro } from './actualizaciones-registro.ts';
import { crearActualizador } from './actualizador.ts';
import { canalesSimulados } from './escritorio.simulado.ts';
import type { Escritorio } from './escritorio.ts';
import { APP_ID, PAQUETE } from './identidad.ts';

/**
 * The key type is fixed: verificarFirma refuses anything but ed25519, even when the signature
 * itself matches.
 */
const { privateKey, publicKey } = generateKeyPairSync('ed25519');
const PRIVADA = privateKey.export({ type: 'pkcs8', format: 'pem' }).toString();
const LLAVE = publicKey.export({ type: 'spki', format: 'pem' }).toString();
/**
 * 500,000 repeats of six bytes. The manifest and the feed both take their size and sha512 from
 * this buffer, so serving other bytes under the same name breaks the match.
 */
const INSTALADOR = Buffer.alloc(3_000_000, 'Tarvi ');

let datos = '';
let servidor: Server;
/** Lo publicado; un número es el estado con el que contesta el sitio. */
let sitio: Map<string, Buffer | string | number>;
let instaladores: { arrancados: number; falla?: Error };
/**
 * States in the order alCambiar delivered them, which is how progress that has already passed can
 * still be checked.
 */
let estados: EstadoActualizacion[];

/** El instalador automático de verdad; lo único de mentiras es echar a andar el programa bajado. */
const conArranqueSimulado: CargarInstalador = async (opciones) => {
  const verdadero = await cargarInstalador(opciones);
  return {
    ...verdadero,
    // Replaces only the launch, so download and checking stay real. With falla set it throws
    // before counting, and arrancados stays at 0.
    instalar() {
      if (instaladores.falla) throw instaladores.falla;
      instaladores.arrancados++;
    },
  } satisfies Instalador;
};

beforeEach(async () => {
  // crearRegistro also prints ERROR entries to the console, and several tests provoke them on
  // purpose.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  datos = mkdtempSync(join(tmpdir(), 'tarvi-actualizar-'));
  // Both variables point the per-user cache at the temporary folder, so downloads land there and
  // are deleted with it.
  vi.stubEnv('LOCALAPPDATA', datos);
  vi.stubEnv('XDG_CACHE_HOME', datos);
  sitio = new Map();
  estados = [];
  instaladores = { arrancados: 0 };
  servidor = createServer((pedido, respuesta) => {
    // Looks up by path alone, because traer appends ?t= with the time: /manifiesto.json?t=5 finds
    // manifiesto.json. A name that was not published becomes 404, which traer turns into null.
    const hallado = sitio.get(new URL(pedido.url!, 'http://x').pathname.slice(1)) ?? 404;
    respuesta.statusCode = typeof hallado === 'number' ? hallado : 200;
    respuesta.end(typeof hallado === 'number' ? '' : hallado);
  }).listen(0, '127.0.0.1');
  // Port 0 lets the system choose a free one, so the number exists only once the server is
  // listening; abrir needs it for the base address.
  await once(servidor, 'listening');
  simularElectron();
});
afterEach(async () => {
  vi.unstubAllEnvs();
  // Open keep-alive connections would hold back the close callback, so they are cut first.
  servidor.closeAllConnections();
  // The offline test has already closed the server. Closing again hands the callback an error,
  // which merely becomes the resolved value, so the wait still ends normally.
  await new Promise((listo) => servidor.close(listo));
  rmSync(datos, { recursive: true });
});

/** El instalador automático pide "electron" por su cuenta: la red es la de Node y lo demás, lo mínimo. */
function simularElectron() {
  const requerir = createRequire(import.meta.url);
  const ruta = requerir.resolve('electron');
  const app = {
    isPackaged: true,
    getVersion: () => '1.0.0',
    getName: () => 'Tarvi',
    // Reads the variable on each call, so it gives the folder of the current test rather than the
    // one present when this object was built.
    getPath: () => datos,
    whenReady: async () => {},
    once: () => {},
  };
  const exports = { app, session: { fromPartition: () => ({}) }, net: { request } };
  // Under plain Node, requiring "electron" gives the path of the binary, not its API. Seeding the
  // require cache under the resolved path makes later requires receive this object, so it has to
  // happen before the installer is loaded.
  requerir.cache[ruta] = { id: ruta, filename: ruta, loaded: true, exports } as unknown as NodeJS.Module;
  // Node does not define this property. It must stay configurable, or defining it again with the
  // next test's folder would throw.
  Object.defineProperty(process, 'resourcesPath', { value: datos, configurable: true });
  writeFileSync(join(datos, 'app-update.yml'), `updaterCacheDirName: tarvi\n`);
}

/** Publica una versión; `cambios` altera el manifiesto antes de firmarlo. */
function publicar(version: string, cambios: Partial<ManifiestoDeActualizacion> = {}) {
  // The changes go in before signing, so a wrong appId arrives with a valid signature and is
  // refused by the content checks, not by the signature.
  const sha512 = createHash('sha512').update(INSTALADOR).digest('base64');
  const archivo = nombreInstalador(version);
  const notas = { titulo: 'Más rápido', agregado: ['Cobrar con un dedo'] };
  const manifiesto: ManifiestoDeActualizacion = {
    formato: 1,
    appId: APP_ID,
    paquete: PAQUETE,
    version,
    archivo,
    sha512,
    tamano: INSTALADOR.length,
    publicada: '2026-10-08',
    visible: true,
    notas,
    historial: [version, '1.0.0'].map((v) => ({ version: v, fecha: '2026-10-08', tamano: 1, notas })),
    descargaDesde: { '1.0.0': 1000 },
    ...cambios,
  };
  // The same bytes are signed and served. Serializing again for either use could change the text
  // and invalidate the signature.
  const bytes = Buffer.from(JSON.stringify(manifiesto));
  sitio.set('manifiesto.json', bytes);
  // The trailing newline is harmless: verificarFirma trims the text before comparing it with its
  // own base64.
  sitio.set('manifiesto.json.sig', `${firmar(bytes, PRIVADA)}\n`);
  describirEnElSitio(version, archivo, sha512);
  sitio.set(archivo, INSTALADOR);
}

/** La descripción que baja el instalador automático, que nadie firma. */
function describirEnElSitio(version: string, archivo: string, sha512: string) {
  // cotejarConFeed compares the version and the first entry of files with the signed manifest, so
  // those values must agree for a good version to be offered.
  const texto = `version: ${version}
files:
  - url: ${archivo}
    sha512: ${sha512}
    size: ${INSTALADOR.length}
path: ${archivo}
sha512: ${sha512}
releaseDate: '2026-10-08T00:00:00.000Z'
`;
  // El nombre depende del sistema donde corre la prueba.
  for (const nombre of ['latest.yml', 'latest-linux.yml', 'latest-mac.yml']) sitio.set(nombre, texto);
}

/**
 * The options are spread last, so a test can swap the loader. Opening twice within one test shares
 * the folder, and the second updater finds the manifest saved by the first.
 */
async function abrir(opciones: { cargar?: CargarInstalador } = {}) {
  const permitirSalir = vi.fn();
  const actualizador = crearActualizador({
    versionActual: '1.0.0',
    carpeta: join(datos, 'actualizaciones'),
    base: `http://127.0.0.1:${(servidor.address() as AddressInfo).port}`,
    llave: LLAVE,
    fetch,
    cargar: conArranqueSimulado,
    permitirSalir,
    alCambiar: (estado) => estados.push(estado),
    ...opciones,
  });
  await actualizador.arrancar();
  return { ...actualizador, permitirSalir };
}
const registro = () => readFileSync(join(datos, 'actualizaciones/registro.log'), 'utf8');

it('una versión buena se ofrece, se baja con su avance, se revisa otra vez y se instala', async () => {
  publicar('1.1.0');
  const { buscar, descargar, instalar, permitirSalir } = await abrir();
  // Only 1.0.0 appears in the history because historialVisible drops versions newer than the
  // installed one. The download figure of 1000 comes from descargaDesde, not from the full size.
  expect(await buscar({ manual: true })).toMatchObject({
    fase: 'disponible',
    nueva: { version: '1.1.0', tamano: INSTALADOR.length, descarga: 1000, notas: { titulo: 'Más rápido' } },
    historial: [{ version: '1.0.0' }],
  });
  expect(await descargar()).toEqual({ ok: true });
  const avances = estados.flatMap(({ progreso }) => progreso ?? []);
  expect(avances[0]).toEqual({ porcentaje: 0, bytes: 0, total: INSTALADOR.length, velocidad: 0 });
  expect(avances.at(-1)).toMatchObject({ porcentaje: 100, bytes: INSTALADOR.length });

  // Two overlapping requests both get a good answer, but permission to quit is given once and the
  // program starts once.
  expect(await Promise.all([instalar(), instalar()])).toEqual([{ ok: true }, { ok: true }]);
  expect(permitirSalir).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(instaladores.arrancados).toBe(1));
});

describe('lo que ofrece el sitio', () => {
  // Alters the title and leaves valid JSON, so the old signature is what gives the change away.
  const alterar = () => {
    const bytes = sitio.get('manifiesto.json')!.toString();
    sitio.set('manifiesto.json', bytes.replace('Más rápido', 'Más lento.'));
  };
  const describirOtra = () => describirEnElSitio('1.2.0', nombreInstalador('1.2.0'), 'x');
  // Version and file name agree with the manifest, which takes the comparison as far as the
  // sha512. The 88 characters are the length of a real one in base64.
  const describirOtroArchivo = () => describirEnElSitio('1.1.0', nombreInstalador('1.1.0'), 'x'.repeat(88));

  it.each<[string, string, string | undefined, () => unknown]>([
    ['nada todavía', 'al-dia', undefined, () => sitio.clear()],
    ['la misma versión', 'al-dia', undefined, () => publicar('1.0.0')],
    ['una más vieja', 'al-dia', undefined, () => publicar('0.9.9')],
    ['un manifiesto sin firma', 'error', 'NoVerificada', () => sitio.delete('manifiesto.json.sig')],
    ['un manifiesto alterado', 'error', 'NoVerificada', alterar],
    ['el de otro programa', 'error', 'NoVerificada', () => publicar('1.1.0', { appId: 'mx.otro' })],
    ['un error del servidor', 'error', 'Servidor', () => sitio.set('manifiesto.json', 500)],
    ['otra versión que la firmada', 'error', 'NoCoincide', describirOtra],
    ['otro archivo con el nombre firmado', 'error', 'NoCoincide', describirOtroArchivo],
  ])('%s: %s', async (_que, fase, codigo, preparar) => {
    // A good version is published first and each row then spoils or replaces it, so a row needs to
    // state only its difference.
    publicar('1.1.0');
    preparar();
    const { buscar, descargar } = await abrir();
    const estado = await buscar();
    expect(estado).toMatchObject({ fase, nueva: null });
    expect(estado.error?.codigo).toBe(codigo);
    expect(await descargar()).toEqual({ ok: false, codigo: 'NoHayActualizacion' });
  });
});

describe('el archivo bajado', () => {
  // The first file is 1,000,000 bytes instead of 3,000,000. The second has the right length, so
  // only its hash can betray it.
  it.each([
    ['cortado', () => INSTALADOR.subarray(0, 1_000_000)],
    ['cambiado por otro del mismo tamaño', () => Buffer.alloc(INSTALADOR.length, 'otro')],
  ])('%s se descarta con su frase', async (_como, traer) => {
    publicar('1.1.0');
    sitio.set(nombreInstalador('1.1.0'), traer());
    const { buscar, descargar, instalar, estado } = await abrir();
    await buscar();
    expect(await descargar()).toEqual({ ok: false, codigo: 'DescargaCorrupta' });
    expect(estado()).toMatchObject({
      fase: 'error',
      progreso: null,
      nueva: { version: '1.1.0' },
      error: { mensaje: expect.stringContaining('no coincide con la versión firmada') },
    });
    expect(await instalar()).toEqual({ ok: false, codigo: 'NoEstaLista' });
  });

  it('que alguien tocó antes de instalar no se instala, y se borra', async () => {
    publicar('1.1.0');
    let archivo = '';
    const { buscar, descargar, instalar, estado } = await abrir({
      cargar: async (opciones) => {
        const instalador = await conArranqueSimulado(opciones);
        return {
          ...instalador,
          async descargar(alAvanzar) {
            // Keeps the path of the downloaded file so the test can overwrite it after it was
            // verified and before it is installed.
            archivo = (await instalador.descargar(alAvanzar))!;
            return archivo;
          },
        };
      },
    });
    await buscar();
    await descargar();
    writeFileSync(archivo, Buffer.alloc(INSTALADOR.length, 'otro'));
    expect(await instalar()).toEqual({ ok: false, codigo: 'DescargaCorrupta' });
    expect(estado().error?.mensaje).toBe(
      'El archivo descargado cambió desde que se verificó. Vuelve a descargarlo.',
    );
    expect(existsSync(archivo)).toBe(false);
    expect(instaladores.arrancados).toBe(0);
  });

  it('que no arranca se puede volver a instalar, y queda en el diario', async () => {
    publicar('1.1.0');
    const { buscar, descargar, instalar, estado } = await abrir();
    await buscar();
    await descargar();
    instaladores.falla = new Error('bloqueado por el antivirus');
    await instalar();
    // The launch fails after instalar has answered, so the state passes through "instalando"
    // before returning to "lista".
    expect(estado().fase).toBe('instalando');
    await vi.waitFor(() => expect(estado().fase).toBe('lista'));
    expect(registro()).toContain('ERROR electron-updater bloqueado por el antivirus');
  });
});

describe('sin internet', () => {
  it('la búsqueda automática deja todo como estaba y la pedida lo dice', async () => {
    publicar('1.1.0');
    const { buscar } = await abrir();
    await buscar();
    // Cutting the kept connections as well stops the next search from reusing one that is still
    // open.
    servidor.closeAllConnections();
    servidor.close();
    expect(await buscar()).toMatchObject({ fase: 'disponible', nueva: { version: '1.1.0' }, error: null });
    const pedida = await buscar({ manual: true });
    expect(pedida).toMatchObject({
      fase: 'error',
      nueva: null,
      error: { codigo: 'SinRed', mensaje: 'No hay conexión con el servidor de actualizaciones.' },
    });
    // Seis horas después la pantalla sigue diciendo qué pasó.
    expect(await buscar()).toEqual(pedida);
  });

  it('se lee lo que trajo la versión instalada, salvo que alguien haya tocado el archivo', async () => {
    publicar('1.1.0');
    await (await abrir()).buscar();
    // No search is made here: the history comes from the saved manifest and its signature,
    // verified again when read.
    expect((await abrir()).estado().historial).toHaveLength(1);
    const cache = join(datos, 'actualizaciones/manifiesto.json');
    writeFileSync(cache, readFileSync(cache, 'utf8').replace('Más rápido', 'Más lento.'));
    expect((await abrir()).estado().historial).toEqual([]);
  });
});

it('sin instalador automático no hay actualizaciones', async () => {
  const { estado, buscar } = await abrir({ cargar: () => Promise.reject(new Error('falta un archivo')) });
  // Checks identity, not just equality: the search returns the current state object untouched.
  expect(await buscar({ manual: true })).toBe(estado());
  expect(estado().fase).toBe('no-disponible');
});

it('el diario no crece sin fin', async () => {
  const ruta = join(datos, 'actualizaciones/registro.log');
  const anotar = crearRegistro(ruta);
  // This first entry also creates the folder, without which the direct write below would fail.
  anotar('INFO', 'primera');
  // One byte over the limit, since trimming happens only when the size exceeds 256 KB.
  writeFileSync(ruta, 'x'.repeat(256 * 1024 + 1));
  anotar('WARN', 'última', new Error('falla'));
  // What remains is the last 65,536 characters plus the new line. An ISO date has a fixed length,
  // so the one written here serves for any day.
  expect(registro()).toHaveLength(64 * 1024 + '2026-12-21T00:00:00.000Z WARN última falla\n'.length);
});

it('sin instalar el programa, cada petición contesta que aquí no hay actualizaciones', async () => {
  const { ipcMain, pedir } = canalesSimulados();
  // An unpackaged app returns before starting the updater or its timers, so nothing keeps running
  // after the test.
  registrarActualizaciones(
    {
      ipcMain,
      app: { isPackaged: false, getVersion: () => '1.0.0', getPath: () => datos },
      BrowserWindow: { getAllWindows: () => [] },
    } as unknown as Escritorio,
    { permitirSalir: () => {} },
  );
  expect(await pedir('actualizaciones:buscar')).toMatchObject({
    fase: 'no-disponible',
    versionActual: '1.0.0',
  });
  // The handler answers at once without waiting for the download, so ok means only that the
  // request was received; the outcome shows in the state.
  expect(await pedir('actualizaciones:descargar')).toEqual({ ok: true });
  expect(await pedir('actualizaciones:instalar')).toEqual({ ok: false, codigo: 'NoEstaLista' });
  expect(await pedir('actualizaciones:estado')).toMatchObject({ fase: 'no-disponible', error: null });
});
