/*
 * Exercises `window.app`, the bridge from the page to the host program, against real files. Each
 * test has a temporary folder whose only entry at the start is `datos`, so anything that appears
 * beside it was written out of place. The tests send hostile values through the bridge, kill the
 * program after a backup, and save a very long report. The hooks share `programa` with the tests,
 * so a test that kills it must leave a newly opened one there for the closing hook.
 */
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { DocumentoReporte } from '../../src/base/tipos/reporte.ts';
import { Programa } from '../ayudas/programa.ts';

let carpeta = '';
let datos = '';
let programa: Programa;

beforeEach(async () => {
  carpeta = mkdtempSync(join(tmpdir(), 'tarvi-host-'));
  datos = join(carpeta, 'datos');
  programa = await Programa.abrir({ datos });
});
afterEach(async () => {
  await programa.cerrar();
  // The program is closed first because it may hold files open; the retries cover locks that take
  // a moment to clear.
  rmSync(carpeta, { recursive: true, force: true, maxRetries: 10 });
});

/** Lo que ninguna página nuestra mandaría. RAIZ es una carpeta de verdad, junto a la de datos. */
const HOSTILES: unknown[] = [
  null,
  '',
  'a'.repeat(100_000),
  '../../../fuera',
  'C:\\Windows\\System32\\calc.exe',
  'file:///etc/passwd',
  'javascript:alert(1)',
  '\0',
  -1,
  [],
  [[]],
  {},
  { toString: 1, length: 9 },
  {
    tiendaId: '../../fuera',
    contenido: 'fuera',
    nota: 'fuera',
    etiqueta: '../../fuera',
    nombre: '../../fuera',
  },
  { tiendaId: { toString: 1 }, contenido: ['fuera'], nombre: {} },
  { ruta: 'RAIZ/fuera.pdf', nombre: 'RAIZ/fuera', documento: { secciones: [null, 5, { tipo: 'lienzo' }] } },
  { ruta: 'fuera.pdf', documento: { titulo: {}, secciones: 'x' } },
  { conexion: { tipo: 'red', host: '127.0.0.1; touch RAIZ/fuera', puerto: 1e9 }, documento: null, pin: 9 },
  { conexion: { tipo: 'serie', com: 'RAIZ/fuera' }, aparato: '__proto__', puerto: 'USB1; touch RAIZ/fuera' },
];

it('ningún valor, por ningún canal, toca algo fuera de la carpeta de datos ni tumba el programa', async () => {
  const preguntas = 100;
  // Answers are queued beforehand, so a channel that opens a dialog does not wait for a person.
  for (let i = 0; i < preguntas; i++) programa.responderDialogo('');

  const lanzaron = await programa.pagina.evaluate(
    async ([valores, raiz]) => {
      const mensajes: string[] = [];
      // Walks nested objects and builds the channel's name on the way, such as
      // `respaldos.guardar`. `ventana.cerrar` is left out because it would end the program halfway
      // through.
      const probar = async (parte: object, donde: string): Promise<void> => {
        for (const [nombre, miembro] of Object.entries(parte)) {
          const canal = `${donde}${nombre}`;
          if (typeof miembro === 'object' && miembro) await probar(miembro, `${canal}.`);
          // Los que empiezan con "al" solo escuchan.
          if (typeof miembro !== 'function' || /^al[A-Z]/.test(nombre) || canal === 'ventana.cerrar')
            continue;
          await Promise.all(
            valores.map(async (valor) => {
              try {
                // Going through JSON gives each call its own copy and puts the real folder where
                // RAIZ stands, so an escaped write would show up in the listing checked below.
                await miembro(JSON.parse(JSON.stringify(valor).replaceAll('RAIZ', raiz)));
              } catch (error) {
                mensajes.push(`${canal}: ${error}`);
              }
            }),
          );
        }
      };
      await probar(window.app!, '');
      return mensajes;
    },
    [HOSTILES, carpeta] as const,
  );

  // Bad input has to be answered without a rejection; each message collected names the channel
  // that threw.
  expect(lanzaron).toEqual([]);
  expect(readdirSync(carpeta)).toEqual(['datos']);
  expect(existsSync('fuera.pdf')).toBe(false);
  const copias = readdirSync(join(datos, 'respaldos'));
  // A backup with shop id '../../fuera' is saved, but its name is reduced to `fuera` and it stays
  // inside `respaldos`.
  expect(copias).toEqual([expect.stringMatching(/^tarvi-fuera-\d{4}-\d{2}-\d{2}\.json\.gz$/)]);
  const abiertos = programa.avisos.flatMap((aviso) => (aviso.aviso === 'abrir' ? aviso.destino : []));
  // Several calls may open the folder, so the set removes repeats: what matters is that no other
  // destination was opened.
  expect(new Set(abiertos)).toEqual(new Set([join(datos, 'respaldos')]));
  expect(programa.terminado).toBe(false);
});

it('la copia de la tienda sobrevive a un apagón y se vuelve a leer', async () => {
  // Tan larga que cruza en pedazos, de ida y de vuelta.
  const contenido = JSON.stringify({ clientes: ['Doña Lupe', 'Beto'], notas: '🧼"'.repeat(500_000) });
  // Once escaped, each soap and quote takes 4 + 2 = 6 bytes in UTF-8, so the text is about 3 MB.
  const guardar = (texto: string) => window.app!.respaldos.guardar({ tiendaId: 'abc', contenido: texto });
  expect(await programa.pagina.evaluate(guardar, contenido)).toMatchObject({ ok: true });
  // Killing skips an orderly close, so the backup must already be on disk once `guardar` has
  // answered.
  await programa.matar();
  programa = await Programa.abrir({ datos });
  const leida = await programa.pagina.evaluate(async () => {
    const { respaldos } = window.app!;
    const [copia] = (await respaldos.lista('abc')).respaldos;
    return respaldos.leer({ tiendaId: 'abc', nombre: copia!.nombre });
  });
  expect(leida).toMatchObject({ ok: true, contenido });
});

it('un reporte largo se guarda en PDF donde se eligió', async () => {
  // 'dibujo ' has 7 characters, so 400,000 repeats make a drawing of 2.8 million.
  const documento: DocumentoReporte = {
    tienda: 'Abarrotes Doña Lupe',
    periodo: '2026',
    detallePeriodo: '',
    generado: '',
    // Pasa de los 2 MB que caben en una dirección.
    secciones: [
      {
        tipo: 'svg',
        titulo: 'Ventas',
        svg: `<svg viewBox="0 0 9 9"><desc>${'dibujo '.repeat(400_000)}</desc></svg>`,
      },
    ],
  };
  // The chosen path has no extension; the host has to add `.pdf` and return the final path and
  // name.
  const ruta = join(carpeta, 'año');
  programa.responderDialogo(ruta);
  const guardar = (reporte: DocumentoReporte) =>
    window.app!.reportes.guardarPDF({ nombre: 'año', documento: reporte });
  expect(await programa.pagina.evaluate(guardar, documento)).toEqual({
    ok: true,
    ruta: `${ruta}.pdf`,
    nombre: 'año.pdf',
  });
  expect(readFileSync(`${ruta}.pdf`, 'latin1').slice(0, 4)).toBe('%PDF');
});
