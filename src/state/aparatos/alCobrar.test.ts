/*
 * Tests what happens to the printer and the drawer around a sale: the plan, the order of tickets,
 * reprints and copies, and the drawer pulse for cash movements. A fake bridge stands in for the
 * devices, and its printer holds each job until the test answers it, so a test can act while a
 * ticket is still coming out. The business name serves as the ticket title, which lets the
 * assertions tell one sale from another.
 */
import { beforeEach, expect, it, test } from 'vitest';
import type { DocumentoTicket } from '../../base/tipos/aparatos.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import type { ValorTienda } from '../tienda/tienda.ts';
import { ajustarAparato } from './ajustes.ts';
import { aparatosAlCobrar, imprimirCopia, planAlCobrar, reimprimirUltimoTicket } from './alCobrar.ts';
import { ponerPuente } from './puente.prueba.ts';
import { pulsoCajonPorMovimiento } from './pulsoCajon.ts';
import { AJUSTES_APARATOS_INICIALES } from './sanearAjustes.ts';

const venta = (negocio: string, metodo: 'efectivo' | 'tarjeta' = 'efectivo') =>
  [
    { lineas: [], total: 10, cambio: 0, pagos: [{ metodo, monto: 10 }] } as unknown as Venta,
    { negocio },
  ] as const;

/** Qué ticket es y si dice COPIA. */
const nombreDe = ({ lineas }: DocumentoTicket) =>
  lineas
    .flatMap((linea) =>
      linea.t === 'titulo' || (linea.t === 'centro' && linea.texto.includes('COPIA')) ? [linea.texto] : [],
    )
    .join(' ');

/** Una ticketera que contesta cuando la prueba quiere. */
function ponerTicketera() {
  const enPapel: string[] = [];
  // Answers are handed out first in, first out, so the first call to contestar settles the oldest
  // pending job.
  const esperando: ((respuesta: object) => void)[] = [];
  const puente = ponerPuente({
    imprimir: ({ documento }: { documento: DocumentoTicket }) => {
      enPapel.push(nombreDe(documento));
      return new Promise((contestar) => esperando.push(contestar));
    },
  });
  return {
    puente,
    enPapel,
    async contestar(codigo?: string) {
      // A job reaches the bridge only after the promises ahead of it settle, so the queue may
      // still be empty when the test wants to answer.
      await expect.poll(() => esperando.length).toBeGreaterThan(0);
      esperando.shift()?.(codigo ? { ok: false, codigo } : { ok: true });
    },
  };
}

beforeEach(() => {
  // Clearing storage leaves the settings already in memory untouched; the calls below are what
  // reset them.
  localStorage.clear();
  const { cajon } = AJUSTES_APARATOS_INICIALES;
  ajustarAparato('ticketera', { activa: true, conexion: 'red', host: '127.0.0.1', alCobrar: true });
  ajustarAparato('cajon', { ...cajon, activo: true });
});

// The three expected flags are, in order: print, pulse inside the ticket, pulse sent separately.
// Change given opens the drawer even on a card payment, since cash leaves it.
it.each([
  ['en efectivo, el cajón abre con el ticket', {}, {}, [true, true, false]],
  ['con tarjeta no abre', { metodo: 'tarjeta' }, {}, [true, false, false]],
  ['con tarjeta y cambio sí', { metodo: 'tarjeta', cambio: 5 }, {}, [true, true, false]],
  ['sin ticket, abre aparte', {}, { ticketera: { alCobrar: false } }, [false, false, true]],
  ['en su propio puerto, abre aparte', {}, { cajon: { via: 'serie', com: 'COM4' } }, [true, false, true]],
] as const)('%s', (_, pago, cambios, esperado) => {
  const { metodo = 'efectivo', cambio = 0 } = pago as { metodo?: 'efectivo'; cambio?: number };
  if ('ticketera' in cambios) ajustarAparato('ticketera', cambios.ticketera);
  if ('cajon' in cambios) ajustarAparato('cajon', cambios.cajon);
  const plan = planAlCobrar({ cambio, pagos: [{ metodo, monto: 10 }] });
  expect([plan.imprimir, plan.cajonEnElTicket, plan.cajonAparte]).toEqual(esperado);
});

test('dos ventas seguidas: la que no salió se vuelve a imprimir sin decir que es copia', async () => {
  const ticketera = ponerTicketera();
  const primera = aparatosAlCobrar(...venta('Uno'));
  const segunda = aparatosAlCobrar(...venta('Dos'));
  await ticketera.contestar();
  await ticketera.contestar('SinPapel');
  expect(await primera).toEqual([]);
  // The pulse travelled inside the ticket that failed, so the failure also reports the drawer.
  expect(await segunda).toEqual([{ ok: false, codigo: 'SinPapel', aparato: 'ticketera', conCajon: true }]);
  // The first pass prints the same document because 'Dos' never came out; its success marks the
  // ticket as printed, so the second pass yields a copy.
  for (let i = 0; i < 2; i++) {
    const otra = reimprimirUltimoTicket();
    await ticketera.contestar();
    expect(await otra).toEqual({ ok: true });
  }
  expect(ticketera.enPapel).toEqual(['Uno', 'Dos', 'Dos', 'Dos — COPIA —']);
});

test('volver a imprimir un ticket que va saliendo da una copia, no dos originales', async () => {
  const ticketera = ponerTicketera();
  void aparatosAlCobrar(...venta('Uno'));
  // Asked for while the original is pending, so it must wait for that result before choosing
  // between original and copy.
  const otra = reimprimirUltimoTicket();
  await ticketera.contestar();
  await ticketera.contestar();
  await otra;
  expect(ticketera.enPapel).toEqual(['Uno', 'Uno — COPIA —']);
});

test('un cajón lento no cambia el orden de los tickets', async () => {
  ajustarAparato('cajon', { via: 'serie', com: 'COM4' });
  const ticketera = ponerTicketera();
  // The promise executor runs at once and replaces this placeholder, so abrir already settles the
  // drawer when it is called below.
  let abrir = (_: object) => {};
  ticketera.puente.cajon.mockReturnValue(new Promise((contestar) => (abrir = contestar)));
  // The card sale does not use the drawer, yet its ticket waits behind the first sale's pulse. A
  // drawer that answers with a failure still releases both tickets.
  const fallas = [aparatosAlCobrar(...venta('Uno')), aparatosAlCobrar(...venta('Dos', 'tarjeta'))];
  abrir({ ok: false, codigo: 'PuertoOcupado' });
  await ticketera.contestar();
  await ticketera.contestar();
  expect((await Promise.all(fallas)).flat()).toMatchObject([{ aparato: 'cajon', codigo: 'PuertoOcupado' }]);
  expect(ticketera.enPapel).toEqual(['Uno', 'Dos']);
});

test('el dinero que entra o sale abre el cajón una vez, y lo vuelve a intentar si no abrió', async () => {
  const { cajon } = ponerPuente();
  const avisos: string[] = [];
  // The time is passed in, so the repeat window is tested without waiting: a move at 1000 is
  // refused after one at 0, and one at 3000 tries again.
  const mover = (ahora: number, tipo: 'fondo' | 'apertura' = 'fondo', monto = 500) =>
    pulsoCajonPorMovimiento({ tipo, monto }, { ahora, avisar: (texto) => avisos.push(texto) });
  expect(await mover(0, 'fondo', 0)).toEqual({ abrio: false, motivo: 'NoToca' });
  expect(await mover(0, 'apertura')).toEqual({ abrio: false, motivo: 'NoToca' });
  expect(await Promise.all([mover(0), mover(1000)])).toEqual([
    { abrio: true },
    { abrio: false, motivo: 'YaAbrio' },
  ]);
  cajon.mockResolvedValueOnce({ ok: false, codigo: 'SinRespuesta' });
  expect(await mover(3000)).toEqual({ abrio: false, motivo: 'SinRespuesta' });
  expect(avisos).toEqual([expect.stringContaining('ábrelo a mano. No respondió.')]);
  // Only 100 ms after the last attempt, but that one failed and so does not block this one.
  expect(await mover(3100)).toEqual({ abrio: true });
});

test('la copia de un fiado nombra al cliente como el original, sin su referencia', async () => {
  const { imprimir } = ponerPuente();
  const tienda = {
    config: { identidad: { negocio: 'La Luz', telefono: '' } },
    clientes: [{ id: 'juan', nombre: 'Juan Pérez', referencia: 'el de la esquina' }],
    getProducto: () => null,
  } as unknown as ValorTienda;
  await imprimirCopia({ ...venta('La Luz')[0], fiado: 10, clienteId: 'juan' }, tienda);
  const { lineas } = imprimir.mock.calls[0]![0].documento as DocumentoTicket;
  // The text must match in full, so a reference appended to the name would fail here.
  expect(lineas).toContainEqual(expect.objectContaining({ texto: 'Queda a deber: Juan Pérez' }));
});
