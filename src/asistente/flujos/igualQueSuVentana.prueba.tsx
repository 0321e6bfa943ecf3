/*
 * Registers tests showing that a task done through its guided flow leaves the shop as its window
 * would. The caller supplies a table of tasks, and each one runs in shops opened from the same
 * seeds: one by flow, one by hand and one where the task is skipped. After a sale in each,
 * comoQuedo reduces them to comparable values; the first two must match and the third must differ.
 * A second round repeats the tasks with a reduced set of permissions and expects a refusal that
 * changes nothing.
 */
import { act, type ReactNode } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { claveDia } from '../../base/fechas.ts';
import type { Gasto, MovimientoCaja } from '../../base/tipos/caja.ts';
import { cifrasDelRango } from '../../reglas/cifras/cifrasDelRango.ts';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { rangoDeHoy } from '../../reglas/periodo/periodo.ts';
import { producto, proveedor, recepcion } from '../../reglas/proveedores/ejemplos.prueba.ts';
import type { Semillas } from '../../state/nucleo/fuente.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { abrirTienda } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { dibujar } from '../../ui/componentes/pruebas/dibujar.tsx';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJOS } from './indice.ts';

/**
 * Pedir una tarea y hacerla en su ventana dejan igual a la tienda. Cada renglón la hace de las dos maneras, en dos
 * tiendas iguales; al final se vende de todo, para que también cuente a cómo cobra la caja.
 */
export interface Tarea {
  flujo: string;
  /**
   * previo is what the request already brings when the flow opens; contesta holds the answers
   * given afterwards. Either can be left out.
   */
  previo?: Record<string, unknown>;
  contesta?: Record<string, unknown>;
  ventana: ReactNode;
  /** Lo mismo, como lo llena una persona. */
  llenar: () => void;
}

/**
 * Months count from zero, so this is 21 December 2026 at ten in the morning, local time.
 */
const AHORA = new Date(2026, 11, 21, 10);

const RENTA: Gasto = {
  ...{ id: 'renta', categoria: 'Renta', descripcion: '', monto: 90, tipo: 'unico', frecuencia: null },
  ...{ metodoPago: 'transferencia', fechaRegistro: AHORA, fechaInicio: null, activo: true, pausas: [] },
  movCajaId: null,
};

/**
 * Seeds that give tasks something to act on: stock, a running promotion, a debt of 300, a delivery
 * due today, an expense and a pending request. Changing a figure here can alter what the tasks in
 * the caller's table expect.
 */
const TIENDA: Partial<Semillas> = {
  productos: [
    producto({
      ...{ stock: 12, costo: 12, precio: 18, proveedorId: 'norte', codigo: '7500000000017' },
      empaque: { nombre: 'Caja', contiene: 24 },
    }),
    producto({ id: 'queso', nombre: 'Queso', unidad: 'kg', granel: true, stock: 6, costo: 100, precio: 160 }),
    producto({
      ...{ id: 'papas', nombre: 'Papas', stock: 9, costo: 9, precio: 15, codigo: '7500000000024' },
      promo: { tipo: '2x1', activa: true },
    }),
  ],
  proveedores: [proveedor(), proveedor({ id: 'sur', nombre: 'Dulces del Sur' })],
  recepciones: [recepcion({ fechaLimitePago: AHORA })],
  clientes: [cliente({ deuda: 300 })],
  gastos: [RENTA],
  solicitudes: [
    {
      ...{
        id: 'servilletas',
        texto: 'Servilletas',
        clave: 'servilletas',
        menciones: [AHORA],
        productoId: null,
      },
      ...{ descartado: false, descartadoEn: null, resuelto: false, resueltoEn: null },
    },
  ],
};

export const nada = () => {};

/** Lo que vende la caja después: tres de cada producto que alcance. */
function vender(t: () => ValorTienda): void {
  // A task may have closed the drawer. It is opened again with the same 500 in whichever shop
  // needs it, so the sale can go through.
  if (!t().caja.abierta) t().abrirCaja(500);
  // The seeded stocks of 12, 6 and 9 all reach three. t() is called again for each step so that
  // the subtotal below is read after the products were added.
  for (const p of t().productos) if (p.stock >= 3) t().agregar(p, 3);
  expect(t().cobrar({ pagos: [{ metodo: 'efectivo', monto: t().totales.subtotal }] })).not.toBeNull();
}

/** Con ticket y sin él, una devolución termina de decirlo con otras palabras. */
const porQue = ({ motivo }: MovimientoCaja) => motivo.split(/:| por /)[0];

/** Todo lo que una tarea puede mover. */
function comoQuedo(t: ValorTienda) {
  const porNombre = (uno: { nombre: string }, otro: { nombre: string }) =>
    uno.nombre.localeCompare(otro.nombre);
  // Ids are left out and due dates are cut down to the day, so two separate runs can be equal.
  // Products are sorted by name; the other lists keep their order, which therefore counts in the
  // comparison.
  return {
    productos: t.productos.toSorted(porNombre).map(({ nombre, stock, costo, precio, venta }) => ({
      ...{ nombre, stock, costo, precio },
      formas: venta?.formas.map((f) => [f.nombre, f.cantidadBase, f.precio]) ?? [],
    })),
    recepciones: t.recepciones.map(({ id, fechaLimitePago, ...recepcion }) => ({
      ...recepcion,
      sePagaEl: claveDia(fechaLimitePago),
    })),
    clientes: t.clientes.map((c) => [c.nombre, c.telefono, c.deuda, c.limite]),
    proveedores: t.proveedores.map((p) => [p.nombre, p.telefono, p.diasCredito]),
    cajon: t.resumenCaja.esperado,
    cortes: t.cortes.map((c) => [c.esperado, c.contado, c.diferencia, c.retirado]),
    movsCaja: t.movsCaja.map((m) => [m.tipo, m.monto, m.externo, porQue(m)]),
    registros: [...t.gastos, ...t.ingresos].map((r) => [r.categoria, r.descripcion, r.monto, r.frecuencia]),
    diasApuntados: t.cifrasPrevias.map(({ fecha, vendido, ganancia }) => [fecha, vendido, ganancia]),
    cifras: cifrasDelRango(t, rangoDeHoy(AHORA), AHORA),
    pidieron: t.solicitudes.map((s) => [s.texto, s.veces, s.descartado, s.resuelto]),
    categorias: t.categoriasActivas.map(({ nombre }) => nombre),
  };
}

/** Lo que hace cualquiera que pueda abrir la caja. */
const DE_CUALQUIERA = ['faltante', 'pedido', 'ticket', 'corte_caja'];

/**
 * Call it while the test file is being loaded, not inside a test, because it registers hooks and
 * tests.
 */
export function probarIgualQueSuVentana(porNombre: Readonly<Record<string, Tarea>>): void {
  const tareas = Object.entries(porNombre);
  // Faking just Date holds the clock still and leaves real timers running, so the awaited steps
  // can finish.
  beforeEach(() => void vi.useFakeTimers({ now: AHORA, toFake: ['Date'] }));
  afterEach(() => void vi.useRealTimers());

  it.each(tareas)('%s', async (_, tarea) => {
    // The ! hides the undefined that get returns for an unknown id, so a misspelt flujo shows up
    // when the test runs, not when types are checked.
    const pedida = pedirFlujo(FLUJOS.get(tarea.flujo)!, tarea.previo, {
      semillas: TIENDA,
      antes: (t) => t.abrirCaja(1000),
    });
    pedida.contestar(tarea.contesta ?? {});
    // Nothing left to ask and no objection: otherwise the run below would not be testing a
    // complete request.
    expect([pedida.faltan(), pedida.objecion()]).toEqual([[], null]);
    expect(await pedida.hacer()).toMatchObject({ ok: true });

    const aMano = abrirTienda(TIENDA);
    aMano.t().abrirCaja(1000);
    dibujar(aMano.con(tarea.ventana));
    tarea.llenar();
    await aMano.alDia();

    const sinHacerla = abrirTienda(TIENDA);
    sinHacerla.t().abrirCaja(1000);
    for (const { t } of [pedida, aMano, sinHacerla]) await act(async () => vender(t));
    expect(comoQuedo(pedida.t())).toEqual(comoQuedo(aMano.t()));
    // Without this check, a task that did nothing by either route would pass, since two untouched
    // shops are equal.
    expect(comoQuedo(pedida.t())).not.toEqual(comoQuedo(sinHacerla.t()));
  });

  // The exception goes by flujo, not by test name, so several tasks of one flow are left out
  // together.
  it.each(tareas.filter(([, { flujo }]) => !DE_CUALQUIERA.includes(flujo)))(
    '%s: sin permiso no se hace, ni se dice que sí',
    async (_, { flujo, previo, contesta = {} }) => {
      const pedida = pedirFlujo(FLUJOS.get(flujo)!, previo, {
        semillas: TIENDA,
        antes: (t) => t.abrirCaja(1000),
        permisos: ['caja'],
      });
      pedida.contestar(contesta);
      // The snapshot is taken after answering and before running, so a difference can come only
      // from the refused attempt.
      const antes = comoQuedo(pedida.t());
      expect(await pedida.hacer()).toMatchObject({ ok: false });
      expect(comoQuedo(pedida.t())).toEqual(antes);
    },
  );
}
