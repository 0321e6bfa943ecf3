/*
 * Exercises the summary screen against a test store: waiting texts, links that match their
 * figures, the first-product invitation and the catch-up card. The tests render real components,
 * act through buttons or store changes and then read the page text, the pending navigation or
 * localStorage. Several results are calculated later, in idle time, so those tests retry with
 * waitFor instead of checking once. Clock and tutorial changes are undone through onTestFinished
 * so they do not leak into the next test.
 */
import { act } from 'react';
import { beforeAll, expect, it, onTestFinished, vi } from 'vitest';
import type { Solicitud } from '../../../base/tipos/catalogo.ts';
import type { Coleccion } from '../../../base/tipos/tienda.ts';
import { linea, venta } from '../../../reglas/clientes/ejemplos.prueba.ts';
import { producto } from '../../../reglas/proveedores/ejemplos.prueba.ts';
import { enTiempoLibre } from '../../../state/enTiempoLibre.ts';
import { navegacionPendiente } from '../../../state/navegacion/navegacion.ts';
import { ponerEstadoTutorial } from '../../../state/tutorial/tutorial.ts';
import { abrirTienda } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, dibujar, textos, tocar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { RielDeNavegacion } from '../../marco/RielDeNavegacion.tsx';
import { EstadoDelNegocio } from './EstadoDelNegocio.tsx';
import { Resumen } from './Resumen.tsx';

beforeAll(() => {
  // The replacement never calls back, so components here get no size changes. It has just the two
  // methods below; a component calling unobserve would throw.
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
});

/**
 * Returns the text of the whole panel, not just its number. A title that is not found gives '',
 * which makes the first "Sumando…" check fail.
 */
const cifra = (titulo: string) =>
  [...document.querySelectorAll('.res-panel')].find((p) => p.querySelector('h4')?.textContent === titulo)
    ?.textContent ?? '';

it('mientras llegan las ventas de hoy dice "Sumando…", y no cifras a medias', async () => {
  const ahora = new Date();
  // The shift opened a minute ago and the sale happened one second ago, so the sale falls inside
  // the shift.
  const desde = new Date(ahora.getTime() - 60_000);
  // Starts with a range that begins now, later than the sale, so today is not yet covered. This
  // and faltan are declared with let because the store reads them through functions and sees the
  // values assigned later.
  let alcance = { desde: ahora, cargando: false };
  let faltan = new Set<Coleccion>(['resumenes', 'movsCaja']);
  const tienda = abrirTienda(
    {
      caja: { abierta: true, fondo: 500, desde, empleado: 'Lupita' },
      ventas: [
        venta({
          hora: new Date(ahora.getTime() - 1000),
          lineas: [linea({ total: 120 })],
          total: 120,
          sesion: desde,
          pagos: [{ metodo: 'efectivo', monto: 120 }],
        }),
      ],
    },
    { alcance: () => alcance, faltan: () => faltan, ampliar: async () => {} },
  );
  dibujar(tienda.con(<Resumen />));
  const titulos = ['Vendido hoy', 'Ganancia de hoy', 'La caja', 'Hoy, hora por hora', 'Cómo te pagaron hoy'];
  for (const titulo of titulos) expect(cifra(titulo)).toMatch(/Sumando…/);

  // Moves the start of the range five days back, which now covers today and yesterday.
  alcance = { desde: new Date(ahora.getTime() - 5 * 86_400_000), cargando: false };
  faltan = new Set();
  // Same content in a new array: the store gets an arrival to react to after the two variables
  // above have changed.
  tienda.llega('solicitudes', (lista) => [...lista]);
  await tienda.alDia();
  await vi.waitFor(async () => {
    await tienda.alDia();
    for (const titulo of titulos) expect(cifra(titulo)).not.toMatch(/Sumando…/);
  });
  // 500 of opening cash plus the 120 cash sale.
  expect(cifra('La caja')).toContain('$620.00');
});

it.each([
  ['Ver gastos', { modulo: 'flujo-caja', vista: 'gastos', desde: new Date(2026, 11, 1) }],
  ['Ver pedidos', { modulo: 'abastecimiento', vista: 'pidieron', desde: new Date(2026, 9, 5) }],
])('«%s» enseña desde el día que cuenta su cifra', (puerta, destino) => {
  // Only Date is faked, so real timers keep running. Months count from 0: this is 21 December
  // 2026, which is why the expenses link is expected to start on 1 December.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 21, 10) });
  onTestFinished(() => void vi.useRealTimers());
  const pedido = (id: string, menciones: Date[], resuelto = false) =>
    ({ id, clave: id, texto: id, menciones, resuelto, descartado: false }) as Solicitud;
  // The earliest open mention is 5 October. The request from February is resolved; if it counted,
  // the link would start on 1 February.
  const solicitudes = [
    pedido('pan de muerto', [new Date(2026, 9, 5), new Date(2026, 10, 2)]),
    pedido('velas', [new Date(2026, 10, 1)]),
    pedido('pilas', [new Date(2026, 1, 1)], true),
  ];
  dibujar(abrirTienda({ solicitudes }).con(<EstadoDelNegocio />));
  tocar(boton(puerta));
  expect(navegacionPendiente()).toMatchObject(destino);
});

it('Resumen y el menú cuentan lo que enseña «Ver qué surtir»: sin lo que acaba de llegar', async () => {
  // Bought just now: Pan sells 5 a day with 1 left, yet this purchase keeps it off the restocking
  // list, leaving Sal alone.
  const ultimaCompra = { fecha: new Date(), unidades: 1, costoUnitario: 1, total: 1 };
  const productos = [
    producto({ id: 'pan', nombre: 'Pan', stock: 1, ventaDiaria: 5, ultimaCompra }),
    producto({ id: 'sal', nombre: 'Sal', stock: 2 }),
  ];
  const tienda = abrirTienda({ productos });
  dibujar(
    tienda.con(
      <>
        <RielDeNavegacion actual="resumen" ir={() => {}} />
        <EstadoDelNegocio />
      </>,
    ),
  );
  await vi.waitFor(async () => {
    // Waits for an idle turn inside act, so deferred calculations finish and React applies their
    // updates before the text is read.
    await act(() => new Promise<void>((listo) => void enTiempoLibre(listo)));
    const fila = textos('.res-renglon').find((texto) => texto?.startsWith('Por resurtir'));
    // Title, note, figure and button text run together because textContent adds no separators; the
    // 1 is the count.
    expect(fila).toBe('Por resurtirEmpezando por Sal1Ver qué surtir');
    expect(uno('.rail-boton:has(.rail-punto)').ariaLabel).toBe('Abastecimiento, 1 pendiente');
  });
});

it('mientras no hay productos, lo primero es registrar uno', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<Resumen />));
  const lugar = boton('Registrar producto').compareDocumentPosition(document.querySelector('#res-hoy')!);
  // compareDocumentPosition returns a bit mask; this bit is set when #res-hoy comes after the
  // button.
  expect(lugar & Node.DOCUMENT_POSITION_FOLLOWING).toBeTruthy();
  tocar(boton('Registrar producto'));
  expect(navegacionPendiente()).toMatchObject({ modulo: 'inventario', accion: 'nuevo' });

  tienda.t().altaProducto({ nombre: 'Jabón Zote', precio: 18 });
  await tienda.alDia();
  expect(document.body.textContent).not.toContain('Registrar producto');
});

it.each([
  [true, null],
  [false, '1'],
])('abrir «Ponte al corriente» con un tutorial corriendo (%s) deja la invitación en %s', (activo, visto) => {
  // The storage key includes the store id, so a different one per case keeps the first from
  // affecting the second.
  const tiendaId = `tienda-${activo}`;
  ponerEstadoTutorial({ activo });
  onTestFinished(() => ponerEstadoTutorial({ activo: false }));
  dibujar(abrirTienda({}, { tiendaId }).con(<Resumen />));
  tocar(boton('Apuntar un día'));
  expect(localStorage.getItem(`tarvi.ponteAlCorriente.visto.${tiendaId}`)).toBe(visto);
});
