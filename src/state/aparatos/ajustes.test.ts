/*
 * Checks what the settings sanitiser makes of malformed stored values, then changes settings
 * through the live store and looks at what is saved, what listeners hear and whether the drawer
 * counts as ready. The store is shared by the whole module, so each test first puts the three
 * devices back to their initial values.
 */
import { beforeEach, expect, it, test, vi } from 'vitest';
import { ajustarAparato, leerAjustesAparatos, suscribirAjustesAparatos } from './ajustes.ts';
import { cajonListo, queFaltaAlAparato } from './listos.ts';
import { AJUSTES_APARATOS_INICIALES, sanearAjustesAparatos } from './sanearAjustes.ts';

const RED = { activa: true, conexion: 'red', host: '192.168.1.50' } as const;

beforeEach(() => {
  for (const aparato of ['ticketera', 'cajon', 'bascula'] as const)
    ajustarAparato(aparato, AJUSTES_APARATOS_INICIALES[aparato]);
});

// Each row gives a device, what was stored and the fields expected back. Port 70,000 and the
// fractional 9100.5 both fall back to 9100, while the text '19200' is accepted as a number. A
// footer of two spaces survives, but 'sí' does not count as true.
it.each([
  ['ticketera', { com: ' com3 ', puerto: 70_000 }, { com: 'COM3', puerto: 9100 }],
  ['ticketera', { com: 'COM1000', puerto: 9100.5 }, { com: '', puerto: 9100 }],
  ['ticketera', { acentos: false }, { pagina: 'ascii' }],
  ['ticketera', { acentos: false, pagina: 'pc858' }, { pagina: 'pc858', acentos: false }],
  ['ticketera', { pie: 'x'.repeat(130), host: ' 10.0.0.2\n' }, { pie: 'x'.repeat(120), host: '10.0.0.2' }],
  ['ticketera', { pie: '  ', activa: 'sí' }, { pie: '  ', activa: false }],
  ['cajon', { pin: '1', via: 'usb' }, { pin: 0, via: 'ticketera' }],
  [
    'bascula',
    { bitsDatos: '7', baudios: '19200', puerto: 0 },
    { bitsDatos: 8, baudios: 19200, puerto: 4001 },
  ],
])('%s: de %j queda %j', (aparato, guardado, queda) => {
  expect(sanearAjustesAparatos({ [aparato]: guardado })[aparato as 'ticketera']).toMatchObject(queda);
});

it.each([null, [], 'x', { ticketera: 3 }])('de %j salen los de fábrica', (valor) => {
  expect(sanearAjustesAparatos(valor)).toEqual(AJUSTES_APARATOS_INICIALES);
});

test('un cambio queda guardado y se avisa; un aparato que no existe no cambia nada', () => {
  const escucha = vi.fn();
  const dejar = suscribirAjustesAparatos(escucha);
  ajustarAparato('ticketera', RED);
  // The unknown device returns before anything is published, which is why the listener count stays
  // at one.
  ajustarAparato('impresora' as 'ticketera', { activa: false });
  dejar();
  expect(escucha).toHaveBeenCalledTimes(1);
  expect(sanearAjustesAparatos(JSON.parse(localStorage.getItem('tarvi.aparatos.v1') ?? ''))).toEqual(
    leerAjustesAparatos(),
  );
  expect(leerAjustesAparatos().ticketera).toMatchObject(RED);
});

test('el cajón cuelga de la ticketera: sin ella, o si la dibuja Windows, no abre', () => {
  ajustarAparato('cajon', { activo: true });
  expect(queFaltaAlAparato('cajon')).toMatch(/enciende primero la ticketera/);
  ajustarAparato('ticketera', RED);
  expect(cajonListo()).toBe(true);
  // The drawer still goes through the printer here, so drawing the ticket graphically leaves it
  // without a way to open.
  ajustarAparato('ticketera', { conexion: 'windows', impresora: 'POS-58', grafico: true });
  expect(cajonListo()).toBe(false);
  ajustarAparato('cajon', { via: 'serie' });
  expect(queFaltaAlAparato('cajon')).toBe('Elige el puerto del cajón.');
});
