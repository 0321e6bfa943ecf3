/*
 * Runs the device flow against a fake bridge, with a network printer and a drawer wired through it
 * as the starting setup. The cases check that the reported outcome and the recorded cash movements
 * follow what the device answered, and that each obstacle gets a fitting reason. Every case starts
 * from cleared storage and a fresh device setup.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { ajustarAparato, aparatosAlCobrar } from '../../state/aparatos/index.ts';
import { ponerPuente } from '../../state/aparatos/puente.prueba.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { FLUJO_APARATO } from './aparato.ts';
import { pedirFlujo } from './flujo.prueba.ts';

const REFRESCO = producto();
const vender = (t: ValorTienda) => {
  t.agregar(REFRESCO);
  return t.cobrar({ pagos: [{ metodo: 'efectivo', monto: 15 }] });
};
/**
 * antes receives the store so a case can open the register or make sales beforehand; by default it
 * does nothing.
 */
const pedir = (accion?: string, antes: (t: ValorTienda) => void = () => {}) =>
  pedirFlujo(FLUJO_APARATO, { accion }, { semillas: { productos: [REFRESCO] }, antes });

const imprimir = vi.fn();
const cajon = vi.fn();

beforeEach(() => {
  localStorage.clear();
  imprimir.mockReset().mockResolvedValue({ ok: true });
  cajon.mockReset().mockResolvedValue({ ok: true });
  ponerPuente({ imprimir, cajon });
  ajustarAparato('ticketera', { activa: true, conexion: 'red', host: '10.0.0.5' });
  ajustarAparato('cajon', { activo: true, via: 'ticketera' });
});
afterEach(() => void vi.unstubAllGlobals());

it('el cajón que no abre no se anota en el turno', async () => {
  const flujo = pedir('abrir_cajon', (t) => void t.abrirCaja(0));
  expect([flujo.preguntas(), flujo.objecion()]).toEqual([[], null]);
  // One failure is queued ahead of the default success: the first attempt records no movement, the
  // second records one.
  cajon.mockResolvedValueOnce({ ok: false, codigo: 'SinRespuesta' });
  expect(await flujo.hacer()).toMatchObject({
    ok: false,
    mensaje: expect.stringMatching(/^El cajón no abrió\. ./),
  });
  expect(flujo.t().movsCaja).toEqual([]);
  expect(await flujo.hacer()).toMatchObject({ ok: true });
  expect(flujo.t().movsCaja).toHaveLength(1);
});

it('sin decir qué, se elige; una copia pide además cuál venta', async () => {
  const flujo = pedir(undefined, (t) => {
    t.abrirCaja(0);
    // Two sales, so that ventas[1] exists when it is picked below.
    for (let i = 0; i < 2; i++) vender(t);
  });
  flujo.contestar({ accion: 'reimprimir_ticket' });
  expect(flujo.faltan()).toEqual(['accion']);
  flujo.contestar({ ventaId: flujo.t().ventas[1]!.id });
  expect(flujo.faltan()).toEqual([]);
  expect((await flujo.hacer()).mensaje).toBe('Listo: mandé la copia del ticket a la ticketera.');
  expect(JSON.stringify(imprimir.mock.calls[0])).toContain('COPIA');
});

it('imprime el último ticket y el último corte', async () => {
  const ticket = pedir('imprimir_ticket', (t) => {
    t.abrirCaja(0);
    void aparatosAlCobrar(vender(t)!, { negocio: 'La Esquina' });
    // 15 is the cash taken in the sale over an opening of 0.
    t.cerrarCaja(15);
  });
  expect(ticket.objecion()).toBeNull();
  expect(await ticket.hacer()).toMatchObject({ ok: true });
  ticket.contestar({ accion: 'imprimir_corte' });
  // Queued after the ticket has printed, so the failure falls on the cut.
  imprimir.mockResolvedValueOnce({ ok: false, codigo: 'SinRespuesta' });
  expect((await ticket.hacer()).mensaje).toMatch(/^El corte no se imprimió\. ./);
});

// pedir leaves the register closed in these rows, yet those with the drawer or printer turned off
// expect the device reason, so the device is checked before the register. The undefined row shows
// that lacking the desktop app blocks even before an action is chosen.
it.each([
  ['abrir_cajon', () => {}, /^La caja está cerrada/],
  ['abrir_cajon', () => ajustarAparato('cajon', { activo: false }), /^No hay ningún cajón conectado/],
  ['abrir_cajon', () => ajustarAparato('ticketera', { activa: false }), /enciende primero la ticketera/],
  ['imprimir_corte', () => ajustarAparato('ticketera', { activa: false }), /^No hay ninguna ticketera/],
  [
    'imprimir_corte',
    () => ajustarAparato('ticketera', { host: '' }),
    /^La ticketera está a medio conectar\. ./,
  ],
  ['imprimir_corte', () => {}, /^Todavía no hay ningún corte/],
  ['reimprimir_ticket', () => {}, /^Todavía no hay ninguna venta/],
  [undefined, () => vi.stubGlobal('app', undefined), /solo se usan desde la aplicación de escritorio/],
])('%s no se puede', (accion, antes, motivo) => {
  expect(pedir(accion, antes).objecion()).toMatch(motivo);
});
