import { act, type ReactNode } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { claveDia } from '../../base/fechas.ts';
import { cifrasDelRango } from '../../reglas/cifras/cifrasDelRango.ts';
import { rangoDeHoy } from '../../reglas/periodo/periodo.ts';
import { producto, proveedor } from '../../reglas/proveedores/ejemplos.prueba.ts';
import type { Semillas } from '../../state/tienda/fuente.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { boton, campo, dibujar, escanear, escribir, tocar, uno } from '../../ui/piezas/pruebas/dibujar.tsx';
import { LoQueMePidieron } from '../../ui/secciones/abastecimiento/pidieron/LoQueMePidieron.tsx';
import { GrupoCategorias } from '../../ui/secciones/configuracion/grupos/GrupoCategorias.tsx';
import { PesarOContar } from '../../ui/secciones/inventario/movimientos/PesarOContar.tsx';
import { DialogoEditarProductos } from '../../ui/secciones/inventario/productos/DialogoEditarProductos.tsx';
import { Promociones } from '../../ui/secciones/inventario/promociones/Promociones.tsx';
import { ProductoNuevo } from '../../ui/temas/productos/ProductoNuevo.tsx';
import { abrirTienda } from '../../ui/temas/pruebas/tiendaDePrueba.tsx';
import { Reabastecer } from '../../ui/temas/surtido/Reabastecer.tsx';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJOS } from './indice.ts';

/**
 * Pedir una tarea y hacerla en su ventana dejan igual a la tienda. Cada renglón la hace de las dos maneras, en dos
 * tiendas iguales; al final se vende de todo, para que también cuente a cómo cobra la caja.
 */
interface Tarea {
  flujo: string;
  previo?: Record<string, unknown>;
  contesta?: Record<string, unknown>;
  ventana: ReactNode;
  /** Lo mismo, como lo llena una persona. */
  llenar: () => void;
}

const AHORA = new Date(2026, 11, 21, 10);

const TIENDA: Partial<Semillas> = {
  productos: [
    producto({
      ...{ stock: 12, costo: 12, precio: 18, proveedorId: 'norte', codigo: '7500000000017' },
      empaque: { nombre: 'Caja', contiene: 24 },
    }),
    producto({ id: 'queso', nombre: 'Queso', unidad: 'kg', granel: true, stock: 6, costo: 100, precio: 160 }),
    producto({
      ...{ id: 'papas', nombre: 'Papas', stock: 9, costo: 9, precio: 15 },
      promo: { tipo: '2x1', activa: true },
    }),
  ],
  proveedores: [proveedor()],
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

/** Lo que vende la caja después: tres de cada producto que alcance. */
function vender(t: () => ValorTienda): void {
  for (const p of t().productos) if (p.stock >= 3) t().agregar(p, 3);
  expect(t().cobrar({ pagos: [{ metodo: 'efectivo', monto: t().totales.subtotal }] })).not.toBeNull();
}

/** Todo lo que una tarea puede mover. */
function comoQuedo(t: ValorTienda) {
  const porNombre = (uno: { nombre: string }, otro: { nombre: string }) =>
    uno.nombre.localeCompare(otro.nombre);
  return {
    productos: t.productos.toSorted(porNombre).map(({ nombre, stock, costo, precio, venta }) => ({
      ...{ nombre, stock, costo, precio },
      formas: venta?.formas.map((f) => [f.nombre, f.cantidadBase, f.precio]) ?? [],
    })),
    recepciones: t.recepciones.map(({ id, fechaLimitePago, ...recepcion }) => ({
      ...recepcion,
      sePagaEl: claveDia(fechaLimitePago),
    })),
    clientes: t.clientes.map(({ nombre, deuda }) => [nombre, deuda]),
    cajon: t.resumenCaja.esperado,
    movsCaja: t.movsCaja.map((m) => [m.tipo, m.monto, m.externo, m.motivo]),
    cifras: cifrasDelRango(t, rangoDeHoy(AHORA), AHORA),
    pidieron: t.solicitudes.map((s) => [s.texto, s.veces, s.descartado, s.resuelto]),
    categorias: t.categoriasActivas.map(({ nombre }) => nombre),
  };
}

const nada = () => {};

const reabastecer = (pago: string, contesta: Record<string, unknown>, quien?: string): Tarea => ({
  flujo: 'reabastecer',
  previo: { productoId: 'refresco' },
  contesta: { empaques: '2', sueltas: '6', total: '675', precio: '19', ...contesta },
  ventana: <Reabastecer open onClose={nada} productoInicial="refresco" />,
  llenar() {
    escribir(campo('¿Cuántas piezas'), '54');
    escribir(campo('¿Cuánto costó todo'), '675');
    escribir(campo('Precio de venta'), '19');
    tocar(campo(pago));
    if (quien) {
      escribir(campo('¿Quién prestó?'), quien);
      escribir(campo('Fecha límite'), '2027-01-15');
    }
    tocar(boton('Reabastecer'));
  },
});

const promocion = (contesta: Record<string, unknown>, llenar: () => void): Tarea => ({
  flujo: 'promocion',
  previo: { productoId: 'refresco' },
  contesta,
  ventana: <Promociones />,
  llenar() {
    tocar(boton('Nueva promoción'));
    escanear('7500000000017');
    llenar();
    tocar(boton('Hasta que la quite'));
    tocar(boton('Guardar promoción'));
  },
});

const conteo = (hay: string, motivo: string): Tarea => ({
  flujo: 'conteo',
  previo: { productoId: 'refresco', hay },
  ventana: <PesarOContar open onClose={nada} productoInicial="refresco" />,
  llenar() {
    escribir(campo('Cuánto hay de verdad'), hay);
    tocar(boton(motivo));
    tocar(boton('Guardar conteo'));
    tocar(boton('Corregir existencia'));
  },
});

const MERCANCIA: Record<string, Tarea> = {
  'llega un pedido que se paga del cajón': reabastecer('Dinero de caja', { yaPagado: true, fuente: 'caja' }),
  'llega un pedido que se queda a deber': reabastecer('Crédito de proveedor', { yaPagado: false }),
  'llega un pedido que alguien pagó': reabastecer(
    'Préstamo',
    { yaPagado: true, fuente: 'tercero', dueno: 'Don Beto' },
    'Don Beto',
  ),
  'un producto nuevo': {
    flujo: 'producto',
    previo: { nombre: 'Jabón', stock: 12, total: 100, precio: 12 },
    contesta: { categoria: 'limpieza' },
    ventana: <ProductoNuevo open onClose={nada} nombreInicial="Jabón" />,
    llenar() {
      tocar(boton('Sin categoría'));
      tocar(uno('[role="option"]:last-child'));
      tocar(boton('Por pieza'));
      escribir(campo('¿Cuántas piezas tienes?'), '12');
      escribir(campo('Por todo'), '100');
      escribir(campo('Precio al público'), '12');
      tocar(boton('Guardar producto'));
    },
  },
  'una promoción de 3x2': promocion({ tipo: '3x2' }, () => tocar(boton('3x2'))),
  'quitar una promoción': {
    flujo: 'promocion',
    previo: { productoId: 'papas', tipo: 'quitar' },
    ventana: <Promociones />,
    llenar: () => tocar(boton('Quitar')),
  },
  'un conteo al que le falta': conteo('7', 'Merma sin registrar'),
  'un conteo al que le sobra': conteo('15', 'Sobrante sin explicar'),
  'una forma de venta': {
    flujo: 'forma',
    previo: { productoId: 'refresco', forma: 'Six', cantidad: 6, precio: 99.5 },
    ventana: <DialogoEditarProductos open onClose={nada} productoInicial="refresco" />,
    llenar() {
      tocar(boton('Agregar forma'));
      escribir(campo('Nombre de la forma'), 'Six');
      escribir(campo('Cuánto lleva'), '6');
      escribir(campo('Precio de la forma'), '99.50');
      tocar(boton('Guardar cambios'));
    },
  },
  'una categoría': {
    flujo: 'categoria',
    previo: { nombre: 'Papelería' },
    ventana: <GrupoCategorias />,
    llenar() {
      escribir(campo('Agregar una categoría'), 'Papelería');
      tocar(boton('Agregar'));
    },
  },
  'lo que pidieron y no había': {
    flujo: 'faltante',
    previo: { texto: 'Veladoras' },
    ventana: <LoQueMePidieron />,
    llenar() {
      escribir(campo('Producto que buscó el cliente'), 'Veladoras');
      tocar(boton('Anotar'));
    },
  },
  'quitar algo que pidieron': {
    flujo: 'pedido',
    previo: { solicitudId: 'servilletas' },
    ventana: <LoQueMePidieron />,
    llenar() {
      tocar(uno('[aria-label="Descartar Servilletas"]'));
      tocar(boton('Sí, quitarlo'));
    },
  },
};

beforeEach(() => void vi.useFakeTimers({ now: AHORA, toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

const TAREAS = Object.entries({ ...MERCANCIA });

it.each(TAREAS)('%s', async (_, tarea) => {
  const pedida = pedirFlujo(FLUJOS.get(tarea.flujo)!, tarea.previo, {
    semillas: TIENDA,
    antes: (t) => t.abrirCaja(1000),
  });
  pedida.contestar(tarea.contesta ?? {});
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
  expect(comoQuedo(pedida.t())).not.toEqual(comoQuedo(sinHacerla.t()));
});

/** Cualquiera puede apuntar lo que piden, y quitarlo. */
const DE_CUALQUIERA = ['faltante', 'pedido'];

it.each(TAREAS.filter(([, { flujo }]) => !DE_CUALQUIERA.includes(flujo)))(
  '%s: sin permiso no se hace, ni se dice que sí',
  async (_, { flujo, previo, contesta = {} }) => {
    const pedida = pedirFlujo(FLUJOS.get(flujo)!, previo, {
      semillas: TIENDA,
      antes: (t) => t.abrirCaja(1000),
      permisos: ['caja'],
    });
    pedida.contestar(contesta);
    const antes = comoQuedo(pedida.t());
    expect(await pedida.hacer()).toMatchObject({ ok: false });
    expect(comoQuedo(pedida.t())).toEqual(antes);
  },
);
