/*
 * Exercises the desktop layer against the minimal host in `anfitrion.cjs`, not the real
 * application. Tests run code inside the page, which speaks to the host through `puente`; answers
 * come back as returned values, and what the host reports on its own is awaited in `pasos`. What
 * would reach the system, such as the clipboard, links, downloads or the printer, is captured by
 * the `Programa` and printer helpers.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, expect, it } from 'vitest';
import { ponerImpresora } from '../ayudas/impresora.ts';
import { type Opciones, Programa } from '../ayudas/programa.ts';

/** Lo que la precarga de prueba publica en la página. */
declare const puente: {
  marca: { intento: number; fecha: Date };
  /**
   * `pedir` brings back an answer or a rejection, while `decir` sends and returns nothing, so its
   * effects have to be awaited through `pasos`.
   */
  pedir(canal: string, ...datos: unknown[]): Promise<unknown>;
  decir(canal: string, ...datos: unknown[]): void;
};
declare const pasos: string[];

const anfitrion = join(import.meta.dirname, 'anfitrion.cjs');
const abiertos: Programa[] = [];

async function abrir(opciones: Opciones = {}): Promise<Programa> {
  const programa = await Programa.abrir({ anfitrion, ...opciones });
  abiertos.push(programa);
  return programa;
}

// `splice(0)` empties the list while handing over its contents, so the next test starts with none
// and no program is closed again in a later round.
afterEach(() => Promise.all(abiertos.splice(0).map((programa) => programa.cerrar())));

/**
 * Looks for the text anywhere in the list, so an event that came before the wait also counts. A
 * repeated event therefore needs the list emptied in between.
 */
const paso = ({ pagina }: Programa, texto: string) =>
  pagina.waitForFunction((buscado) => pasos.includes(buscado), texto);

it('la página y el anfitrión se hablan como en Electron', async () => {
  const { pagina } = await abrir();
  expect(
    await pagina.evaluate(async () => {
      // Sending bytes and a date through `eco` checks that both come back as real types: a trip
      // through JSON would lose the array type and turn the date into text.
      const [bytes, fecha] = (await puente.pedir('eco', new Uint8Array([1, 2]), new Date(5))) as [
        Uint8Array,
        Date,
      ];
      const error = (e: Error) => e.message;
      return {
        marca: puente.marca.fecha.getTime(),
        bytes: bytes instanceof Uint8Array && bytes[1],
        fecha: fecha.getTime(),
        congelado: Object.isFrozen(puente),
        falla: await puente.pedir('falla').catch(error),
        sinManejador: await puente.pedir('nadie').catch(error),
        adentro: 'puente' in (frames[0] ?? {}),
      };
    }),
  ).toEqual({
    marca: 0,
    bytes: 2,
    fecha: 5,
    congelado: true,
    falla: "Error invoking remote method 'falla': TypeError: no se pudo",
    sinManejador: "Error invoking remote method 'nadie': Error: No handler registered for 'nadie'",
    adentro: false,
  });
});

it('la ventana no se va de su página ni abre otra', async () => {
  const programa = await abrir();
  const { pagina } = programa;
  const casa = pagina.url();
  await pagina.click('#afuera');
  await paso(programa, 'se iba a: http://127.0.0.1:9/otra');
  await pagina.click('#nueva');
  await paso(programa, 'ventana nueva: http://127.0.0.1:9/nueva');
  await expect.poll(() => pagina.context().pages().length).toBe(1);
  await pagina.evaluate(() => {
    location.href = 'about:blank';
  });
  await paso(programa, 'se iba a: about:blank');
  expect(await pagina.evaluate(() => location.href)).toBe(casa);
});

it('una página que muere vuelve en la misma ventana', async () => {
  const programa = await abrir();
  await programa.tumbarPagina();
  // The counter reads 1 because one load had finished before the crash; a freshly launched host
  // would give 0, so this also shows that the same process brought the page back.
  expect(await programa.pagina.evaluate(() => puente.marca.intento)).toBe(1);
  expect(programa.bitacora).toContain('la página terminó: crashed');
});

it('el anfitrión decide cada cierre, también el que viene de fuera', async () => {
  const programa = await abrir();
  const { pagina } = programa;
  await pagina.evaluate(() => puente.decir('cerrable', false));
  await pagina.evaluate(() => puente.decir('ventana', 'close'));
  await paso(programa, 'no se cierra');
  // Without emptying the list, the message from the first attempt would satisfy the next wait at
  // once.
  await pagina.evaluate(() => pasos.splice(0));
  await pagina.close({ runBeforeUnload: true });
  await paso(programa, 'no se cierra');

  await pagina.evaluate(() => puente.decir('cerrable', true));
  // With closing allowed, the last window goes and Electron quits by default, hence exit code 0.
  expect(await programa.finalizar(() => pagina.close({ runBeforeUnload: true }))).toBe(0);
});

it('la ventana se maximiza, se minimiza y avisa', async () => {
  const programa = await abrir();
  for (const [orden, evento] of [
    ['maximize', 'maximize'],
    ['unmaximize', 'unmaximize'],
    ['minimize', 'minimize'],
    ['restore', 'restore'],
  ] as const) {
    await programa.pagina.evaluate((o) => puente.decir('ventana', o), orden);
    await paso(programa, evento);
  }
  await programa.evento('session-end');
  await paso(programa, 'session-end');
  await programa.medir(1000, 667);
});

it('diálogos, portapapeles, enlaces y descargas llegan a quien prueba', async () => {
  const programa = await abrir();
  const { pagina } = programa;
  const pedir = (canal: string, dato?: string) =>
    pagina.evaluate(([c, d]) => puente.pedir(c!, d), [canal, dato] as const);

  // The reply is set before the request, so that the dialog finds it ready and does not wait for a
  // person.
  programa.responderDialogo('/tmp/corte.pdf');
  expect(await pedir('guardar')).toEqual({ canceled: false, filePath: '/tmp/corte.pdf' });
  programa.responderDialogo('');
  expect(await pedir('guardar')).toMatchObject({ canceled: true });
  await pedir('copiar', 'hola');
  await pedir('abrir', 'https://wa.me/52');
  expect(await programa.aviso('portapapeles')).toMatchObject({ texto: 'hola' });
  expect(await programa.aviso('abrir')).toMatchObject({ destino: 'https://wa.me/52' });

  await pagina.click('#descarga');
  const { archivo, nombre } = await programa.aviso('descarga');
  expect(nombre).toBe('lista.txt');
  expect(readFileSync(archivo, 'utf8')).toBe('jabón');
});

it('hace PDF en una ventana escondida e imprime en la impresora pedida', async () => {
  const impresora = ponerImpresora('TICKETS');
  const programa = await abrir({ entorno: impresora.entorno });
  const { pagina } = programa;
  const texto = await pagina.evaluate(async () => {
    const pdf = (await puente.pedir('pdf', '<h1>Corte</h1><p style="break-before:page">2')) as Uint8Array;
    return new TextDecoder('latin1').decode(pdf);
  });
  expect(texto).toMatch(/^%PDF/);
  expect(texto).toContain('/Count 2');
  // A5 is 148 mm wide, which is 148 / 25.4 × 72 ≈ 419.5 points, so either rounding is accepted.
  // The page break in the HTML accounts for the two pages counted above.
  expect(texto).toMatch(/\/MediaBox \[0 0 (419|420)/);

  expect(await pagina.evaluate(() => puente.pedir('imprimir', 'TICKETS'))).toEqual({
    impresoras: ['TICKETS'],
    bien: true,
    falla: '',
  });
  expect(impresora.leerPapel()).toMatch(/^-d TICKETS -n 2 -\n%PDF/);
  expect(await pagina.evaluate(() => puente.pedir('imprimir', 'OTRA'))).toMatchObject({
    bien: false,
    falla: 'Invalid deviceName provided',
  });
});

it('lo guardado sobrevive a un apagón', async () => {
  const primero = await abrir();
  await primero.pagina.evaluate(() => localStorage.setItem('venta', '12'));
  // Killing the program gives it no orderly close, so the value must already be on disk; reopening
  // with the same `datos` folder is what lets the second run find it.
  await primero.matar();
  const segundo = await abrir({ datos: primero.datos });
  expect(await segundo.pagina.evaluate(() => localStorage.getItem('venta'))).toBe('12');
});
