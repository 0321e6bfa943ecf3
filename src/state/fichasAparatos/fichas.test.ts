/*
 * Exercises the report queue from storing to upload, with consent and the cloud replaced by mocks
 * that read the shared nube object. Tests steer it through acepto and falla, then look at llegaron
 * and at what is left in the queue. Folios end in a letter, so a string such as CDEB tells both
 * which reports remain and in what order.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { FichaEnCola } from './ficha.ts';
import { datosDeFicha, encolarFicha, leerColaFichas, resumenDeFicha, subirFichas } from './index.ts';
import { vigilarFichasPendientes } from './pendientes.ts';

/**
 * vi.mock factories are lifted above the imports, so what they use has to be created with
 * vi.hoisted.
 */
const nube = vi.hoisted(() => ({
  llegaron: [] as string[],
  falla: {} as Record<string, string>,
  acepto: true,
  alAceptar: () => {},
}));

vi.mock('../legal/aceptacion.ts', () => ({
  faltaAceptar: () => !nube.acepto,
  alCambiarAceptacion: (escucha: () => void) => {
    nube.alAceptar = escucha;
  },
}));
vi.mock('../nube/subida.ts', () => ({
  plataforma: () => 'Electron 45',
  quienSube: async () => ({ tiendaId: 't1' }),
  subirDocumento: async (ruta: string) => {
    const code = nube.falla[ruta.slice(-1)];
    if (code) throw Object.assign(new Error(code), { code });
    nube.llegaron.push(ruta);
  },
}));

const ficha = (letra: string, datos: object = {}) =>
  ({
    aparato: 'bascula',
    motivo: 'BasculaIlegible',
    folio: `AP-000${letra}`,
    configuracion: {},
    ...datos,
  }) as unknown as FichaEnCola;

const enCola = () =>
  leerColaFichas()
    .map(({ folio }) => folio.slice(-1))
    .join('');

beforeEach(() => {
  // encolarFicha schedules an upload with setTimeout; under fake timers it stays put until a test
  // advances them, which vi.waitFor does on each check.
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  localStorage.clear();
  Object.assign(nube, { llegaron: [], falla: {}, acepto: true });
});

test('esperan las cuatro más nuevas, cada una una vez', () => {
  // E pushes out A and leaves BCDE; the second B replaces the first and goes to the end, giving
  // CDEB.
  for (const letra of 'ABCDEB') encolarFicha(ficha(letra));
  expect(enCola()).toBe('CDEB');
  // The lowercase folio fails esFolio, so a new one is issued.
  expect(encolarFicha(ficha('A', { folio: 'AP-abcd' }))).toMatch(/^AP-[A-Z0-9]{9}$/);
});

test('nada sale antes de aceptar; una rechazada no detiene a las demás, una sin red sí', async () => {
  for (const letra of 'ABCD') encolarFicha(ficha(letra));
  nube.acepto = false;
  expect(await subirFichas()).toBe(0);
  nube.acepto = true;
  // A is rejected and leaves the queue, B goes up, and C fails for lack of network, so D is not
  // tried and waits behind it.
  nube.falla = { A: 'permission-denied', C: 'unavailable' };
  expect(await subirFichas()).toBe(1);
  expect(nube.llegaron).toEqual(['aparatos_reportes/AP-000B']);
  expect(enCola()).toBe('CD');
});

test('lo que no pudo salir sale al aceptar y al volver el internet', async () => {
  vigilarFichasPendientes();
  nube.falla = { B: 'unavailable' };
  for (const letra of 'AB') encolarFicha(ficha(letra));
  nube.alAceptar();
  await vi.waitFor(() => expect(enCola()).toBe('B'));
  nube.falla = {};
  await vi.waitFor(() => {
    window.dispatchEvent(new Event('online'));
    expect(enCola()).toBe('');
  });
});

test('una grabación enorme llega cortada, pero entera como JSON', () => {
  const grabacion = Array(20_000).fill('"ñ"\n');
  const datos = datosDeFicha(ficha('A', { grabacion }), null, { version: '1', plataforma: '' });
  expect(datos.grabacion?.length).toBeLessThanOrEqual(150_000);
  expect(JSON.parse(datos.grabacion ?? '')).toMatchObject({ recortado: true });
});

test('la ficha se lee en un renglón', () => {
  const mejor = {
    forma: { tipo: 'serie', baudios: 9600, bitsDatos: 8, paridad: 'none' },
    envio: '',
    que: '',
    legibles: 90,
    tramas: [8, 8],
  };
  expect(resumenDeFicha(ficha('A', { nombre: 'Rhino', quePaso: 'no pesa', conclusion: { mejor } }))).toBe(
    'bascula · BasculaIlegible · «Rhino» · el dueño dijo: no pesa · habló mejor en 9600 8N sin pedirle: 90% legible, tramas [8,8]',
  );
});
