/*
 * Prints sample tickets from the page of the real program and checks what reaches the printer. One
 * test sends them to a simulated network printer and reads back its text and raw bytes; the other
 * puts fake print commands in the program's environment and measures the PDF they capture.
 * Whatever a test opens goes into a shared list that is emptied after it.
 */
import { afterEach, expect, it } from 'vitest';
import { ponerImpresora } from '../ayudas/impresora.ts';
import { Programa } from '../ayudas/programa.ts';
import { encenderTicketera } from './ticketera.ts';

const alTerminar: (() => Promise<unknown>)[] = [];
afterEach(async () => {
  // Emptying the list first keeps the next test from closing these again; reversed, the printer
  // shuts before the program using it.
  for (const cerrar of alTerminar.splice(0).reverse()) await cerrar();
});

async function abrir(entorno?: NodeJS.ProcessEnv) {
  const programa = await Programa.abrir({ entorno });
  alTerminar.push(() => programa.cerrar());
  return programa;
}

/** Con todo lo que a una ticketera barata le cuesta trabajo. */
const VENTA = {
  lineas: [
    { t: 'titulo' as const, texto: 'Abarrotes Doña Chonita' },
    { t: 'item' as const, nombre: 'Jamón de pavo', detalle: '0.385 kg x $120.00', importe: '$46.20' },
    { t: 'par' as const, izq: 'Descuento', der: '−$5.00' },
    { t: 'total' as const, izq: 'TOTAL', der: '$41.20' },
  ],
};

it('desde la ventana, el cajón abre y el ticket sale con sus acentos; sin papel se dice', async () => {
  const { pagina } = await abrir();
  const ticketera = await encenderTicketera({ columnas: 42 });
  alTerminar.push(ticketera.apagar);
  const imprimir = () =>
    pagina.evaluate(
      ([conexion, documento]) =>
        window.app!.aparatos.imprimir({ conexion, documento, opciones: { papel: '80b' }, cajon: 0 }),
      [ticketera.conexion, VENTA] as const,
    );
  expect(await imprimir()).toEqual({ ok: true });
  // Amounts end at column 42: 20 characters plus 22, 9 plus 33, 5 plus 37. The typographic minus
  // of the sale is expected as a plain hyphen.
  expect((await ticketera.texto()).trimEnd().split('\n')).toEqual([
    'Abarrotes Doña',
    'Chonita',
    'Jamón de pavo',
    `  0.385 kg x $120.00${'$46.20'.padStart(22)}`,
    `Descuento${'-$5.00'.padStart(33)}`,
    `TOTAL${'$41.20'.padStart(37)}`,
  ]);
  // In latin1 each byte is one character, so string positions are byte offsets.
  const bytes = ticketera.bytes().toString('latin1');
  expect(bytes.indexOf('\x1bp\0')).toBeLessThan(bytes.indexOf('Abarrotes'));
  ticketera.estado.sinPapel = true;
  expect(await imprimir()).toMatchObject({ ok: false, codigo: 'SinPapel' });
});

it('dibujado por Windows, el papel mide lo que el ticket', async () => {
  const impresora = ponerImpresora('Láser de la oficina');
  // The environment is fixed when the process starts, so the fake printer must exist before.
  const { pagina } = await abrir(impresora.entorno);
  const imprimir = (nombre: string, articulos: number) =>
    pagina.evaluate(
      ([impresora, lineas]) =>
        window.app!.aparatos.imprimir({
          conexion: { tipo: 'windows', impresora, grafico: true },
          documento: { lineas },
        }),
      [nombre, Array.from({ length: articulos }, () => VENTA.lineas).flat()] as const,
    );
  const altos: number[] = [];
  for (const articulos of [1, 10]) {
    expect(await imprimir('Láser de la oficina', articulos)).toEqual({ ok: true, cajonOmitido: false });
    const pdf = impresora.leerPapel();
    expect(pdf).toContain('/Count 1');
    const medidas = /MediaBox \[0 0 ([\d.]+) ([\d.]+)\]/.exec(pdf)?.slice(1).map(Number) ?? [];
    // Points to millimetres: 164.4 × 25.4 / 72 rounds to 58. Without a MediaBox both stay 0 and
    // the width check fails.
    const [ancho = 0, alto = 0] = medidas.map((puntos) => Math.round((puntos * 25.4) / 72));
    expect(ancho).toBe(58);
    altos.push(alto);
  }
  // Paper of fixed height would give a ratio of 1.
  expect(altos[1]! / altos[0]!).toBeGreaterThan(5);
  expect(await imprimir('Otra', 1)).toMatchObject({ ok: false, codigo: 'ImpresoraNoExiste' });
});
