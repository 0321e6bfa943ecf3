/*
 * Drives the cut panel against a test store and reads back the open window, the figures and the
 * notices. Several tests act on the store directly to stand for another computer, then wait for
 * alDia before looking, since the panel has to receive the change first. The rest cover what
 * happens when the same person does everything here, when the shift's sales are still arriving,
 * and how returns, forgiven debts and overnight shifts are worded.
 */
import { expect, it } from 'vitest';
import { sumarDias } from '../../../../base/fechas.ts';
import { fechaDiaMes } from '../../../../base/formatos.ts';
import { CONFIG_INICIAL } from '../../../../reglas/configuracion/ajustes.datos.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, campo, dibujar, escribir, tocar } from '../../../componentes/pruebas/dibujar.tsx';
import { PanelCorte } from './PanelCorte.tsx';

/**
 * Title of a window that is not inert, or undefined when there is none, which is how the tests
 * know that a window has closed.
 */
const ventana = () => document.querySelector('.scrim:not([inert]) h3')?.textContent;

it.each([false, true])(
  'si otra computadora hace el corte mientras aquí se cuenta, se dice (a ciegas: %s)',
  async (corteCiego) => {
    const caja = { ...CONFIG_INICIAL.caja, corteCiego };
    const tienda = abrirTienda({ config: { ...CONFIG_INICIAL, caja } });
    tienda.t().abrirCaja(200);
    dibujar(tienda.con(<PanelCorte />));
    tocar(boton('Hacer corte'));
    // Closing through the store and not through the panel's own button is what makes this cut
    // count as someone else's.
    tienda.t().cerrarCaja(200);
    await tienda.alDia();
    expect(ventana()).toBeUndefined();
    expect(tienda.avisos()).toContain('Ya se hizo el corte de ese turno: no hace falta contarlo otra vez.');
  },
);

it('si otra computadora abre la caja mientras aquí se escribe el fondo, se dice con cuánto', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<PanelCorte />));
  tocar(boton('Abrir caja'));
  expect(ventana()).toBe('Apertura de caja');
  tienda.t().abrirCaja(350);
  await tienda.alDia();
  // The opening window must go away by itself: with the box already open, the amount being typed
  // no longer applies.
  expect(ventana()).toBeUndefined();
  expect(tienda.avisos().join()).toMatch(/La caja ya está abierta: la abrió .*con \$350\.00\./);
});

it.each([false, true])(
  'lo que se está contando sigue ahí si alguien cambia cómo se cuenta (empezó a ciegas: %s)',
  async (corteCiego) => {
    const caja = { ...CONFIG_INICIAL.caja, corteCiego };
    const tienda = abrirTienda({ config: { ...CONFIG_INICIAL, caja } });
    tienda.t().abrirCaja(200);
    dibujar(tienda.con(<PanelCorte />));
    tocar(boton('Hacer corte'));
    escribir(campo('$200'), '3');
    // One save flips the blind setting and also takes the 200 denomination away, so the test fails
    // if the count in progress follows either of them. The three pieces of 200 must stay and still
    // add up to 600.
    tienda.t().guardarConfig('caja', { ...caja, corteCiego: !corteCiego, denominaciones: [500] });
    await tienda.alDia();
    expect(campo('$200').value).toBe('3');
    expect(document.querySelector('.ciego-total')?.textContent).toContain('$600.00');
  },
);

it('quien abre y cierra aquí no recibe esos avisos', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<PanelCorte />));
  tocar(boton('Abrir caja'));
  tocar(boton('Abrir con'));
  await tienda.alDia();
  tocar(boton('Hacer corte'));
  tocar(boton('Corte rápido'));
  escribir(campo('Efectivo contado'), '500');
  tocar(boton('Cerrar la caja con'));
  await tienda.alDia();
  // The result may be a match or a difference, so the pattern accepts more than one title; what
  // matters is that the result window opened.
  expect(ventana()).toMatch(/cajón|Cuadró/);
  // Notices about someone else's shift contain "ya", as the tests above expect, so none may match
  // here.
  expect(tienda.avisos().filter((texto) => /ya/i.test(texto))).toEqual([]);
});

it('mientras llegan las ventas del turno no dice cuánto debería haber, ni al cerrar', async () => {
  const ahora = new Date();
  // Sales are loaded only from now on, while the shift began a minute earlier, so its sum is
  // incomplete. The store reads this through a function, which lets the test widen the range later
  // by reassigning the variable.
  let alcance = { desde: ahora, cargando: false };
  const desde = new Date(ahora.getTime() - 60_000);
  const tienda = abrirTienda(
    { caja: { abierta: true, fondo: 746.04, desde, empleado: 'Lupita' } },
    { alcance: () => alcance, ampliar: async () => {} },
  );
  dibujar(tienda.con(<PanelCorte />));
  tocar(boton('Hacer corte'));
  const deberiaHaber = () => document.querySelector('.fc-franja-dato')?.textContent;
  expect(deberiaHaber()).toBe('Debería haber en el cajónSumando…');
  expect(document.querySelector('.caja-pie')?.textContent).toContain('contra lo que el sistema espera');
  // Even the exact amount, 746.04, is refused with null while the sum is incomplete, and so is the
  // short-drawer notice.
  expect([tienda.t().cerrarCaja(746.04), tienda.t().avisoCajonCorto(2000)]).toEqual([null, null]);

  alcance = { desde, cargando: false };
  // The copied list brings nothing new; it is an arrival that makes the store look again now that
  // the range covers the whole shift.
  tienda.llega('solicitudes', (lista) => [...lista]);
  await tienda.alDia();
  expect(deberiaHaber()).toBe('Debería haber en el cajón$746.04');
});

it('lo vendido dice que ya no trae lo devuelto, y la ganancia de lo perdonado no sigue en fiado', async () => {
  const tienda = abrirTienda();
  const { t } = tienda;
  t().abrirCaja(200);
  const pan = t().altaProducto({ nombre: 'Pan', precio: 10, costo: 6, stock: 9 })!;
  const ana = t().altaCliente({ nombre: 'Ana' })!;
  t().agregar(t().getProducto(pan.id)!, 3);
  // Three loaves at 10 sold wholly on credit leave 30 owed. Their profit is (10 − 6) × 3 = 12, the
  // figure expected as still on credit.
  t().cobrar({ pagos: [{ metodo: 'fiado', monto: 30 }], clienteId: ana.id });
  dibujar(tienda.con(<PanelCorte />));
  const cifras = () => document.querySelector('.cuatro-datos')?.textContent;
  expect(cifras()).toContain('$12.00 más sigue en fiado');

  t().perdonarDeuda(ana.id, { modo: 'absorber' });
  // One loaf of 10 goes back to stock with its money returned, so the 30 sold becomes 20, still
  // with one ticket.
  t().registrarDevolucion({
    ...{ productoId: pan.id, cantidad: 1, destino: 'stock' },
    ...{ devolvioDinero: true, montoDevuelto: 10 },
  });
  await tienda.alDia();
  expect(cifras()).toContain('$20.001 ticket · ya sin los $10.00 que devolviste');
  expect(cifras()).toContain('Lo que ya entró al cajón');
});

it('de una caja que se quedó abierta toda la noche se dice de qué día', () => {
  // Same time yesterday: the hour alone would read as today, so the line has to add the day.
  const desde = sumarDias(new Date(), -1);
  const tienda = abrirTienda({ caja: { abierta: true, fondo: 200, desde, empleado: 'Lupita' } });
  dibujar(tienda.con(<PanelCorte />));
  expect(document.querySelector('.fc-situacion')?.textContent).toContain(
    ` del ${fechaDiaMes(desde)} · Lupita`,
  );
});
