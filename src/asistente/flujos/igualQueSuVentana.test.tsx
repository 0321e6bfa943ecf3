/*
 * Checks that asking for a task and doing it by hand in its window leave the shop in the same
 * state. Two tables, one for merchandise and one for money, pair the data handed to the guided
 * flow with the window and the taps and typing a person would use. Each entry runs in shops opened
 * from the same seeds, with a third shop where the task is skipped, and a sale follows in all of
 * them. comoQuedo then turns each shop into plain values to compare. A last round runs the flows
 * with only the 'caja' permission and expects a refusal without changes.
 */
import { act, type ReactNode } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { claveDia } from '../../base/fechas.ts';
import type { Gasto, MovimientoCaja } from '../../base/tipos/caja.ts';
import { cifrasDelRango } from '../../reglas/cifras/cifrasDelRango.ts';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { rangoDeHoy } from '../../reglas/periodo/periodo.ts';
import { producto, proveedor, recepcion } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { useStore } from '../../state/publicar/useStore.tsx';
import type { Semillas } from '../../state/tienda/fuente.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { boton, campo, dibujar, escanear, escribir, tocar, uno } from '../../ui/piezas/pruebas/dibujar.tsx';
import { LoQueMePidieron } from '../../ui/secciones/abastecimiento/pidieron/LoQueMePidieron.tsx';
import { EditarProveedor } from '../../ui/secciones/abastecimiento/proveedores/EditarProveedor.tsx';
import { GrupoCategorias } from '../../ui/secciones/configuracion/grupos/GrupoCategorias.tsx';
import { DialogoAbono } from '../../ui/secciones/fiado/DialogoAbono.tsx';
import { DialogoPerdonarDeuda } from '../../ui/secciones/fiado/DialogoPerdonarDeuda.tsx';
import { GastosEIngresos } from '../../ui/secciones/flujo-caja/gastos/GastosEIngresos.tsx';
import {
  type VentanaDeDinero,
  VentanasDeDinero,
} from '../../ui/secciones/flujo-caja/gastos/VentanasDeDinero.tsx';
import { DeclararMerma } from '../../ui/secciones/inventario/movimientos/DeclararMerma.tsx';
import { PesarOContar } from '../../ui/secciones/inventario/movimientos/PesarOContar.tsx';
import { DialogoEditarProductos } from '../../ui/secciones/inventario/productos/DialogoEditarProductos.tsx';
import { Promociones } from '../../ui/secciones/inventario/promociones/Promociones.tsx';
import { CalendarioCifrasPrevias } from '../../ui/secciones/resumen/CalendarioCifrasPrevias.tsx';
import { DialogoDevolucion } from '../../ui/temas/devoluciones/DialogoDevolucion.tsx';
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
  /**
   * Id looked up in FLUJOS. Several entries can share one, as the deliveries, returns and
   * cancelled debts do.
   */
  flujo: string;
  previo?: Record<string, unknown>;
  contesta?: Record<string, unknown>;
  /**
   * The element is built along with the table but mounted inside the test, under the shop opened
   * for the manual route.
   */
  ventana: ReactNode;
  /** Lo mismo, como lo llena una persona. */
  llenar: () => void;
}

/**
 * Month 11 is December. The entry for yesterday's sales uses 2026-12-20, so moving this date means
 * moving that one too.
 */
const AHORA = new Date(2026, 11, 21, 10);

/**
 * Paid by transfer and with no drawer movement attached, so it adds a record to delete without
 * touching the cash count.
 */
const RENTA: Gasto = {
  ...{ id: 'renta', categoria: 'Renta', descripcion: '', monto: 90, tipo: 'unico', frecuencia: null },
  ...{ metodoPago: 'transferencia', fechaRegistro: AHORA, fechaInicio: null, activo: true, pausas: [] },
  movCajaId: null,
};

/**
 * Entries below lean on these values: 12 pieces and packs of 24 for the delivery, the debt of 300
 * for the payment, the barcodes for scanning, 'sur' and 'servilletas' as things to remove. The
 * list is shared by the shops of every test, so a change here reaches them all.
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

/** Lo que vende la caja después: tres de cada producto que alcance. */
function vender(t: () => ValorTienda): void {
  // Three is enough to bring the 2x1 on Papas into play, so a task that changes a price or a
  // promotion also shows in the money collected. A product the task has just created is sold too
  // if it has three or more.
  for (const p of t().productos) if (p.stock >= 3) t().agregar(p, 3);
  // Paying exactly the subtotal in cash makes the sale land in the drawer figure. A null result
  // would mean no sale happened, and the comparison would then lose its point.
  expect(t().cobrar({ pagos: [{ metodo: 'efectivo', monto: t().totales.subtotal }] })).not.toBeNull();
}

/** Con ticket y sin él, una devolución termina de decirlo con otras palabras. */
const porQue = ({ motivo }: MovimientoCaja) => motivo.split(/:| por /)[0];

/** Todo lo que una tarea puede mover. */
function comoQuedo(t: ValorTienda) {
  // Sorting by name makes the place of a product in the list irrelevant, for instance that of one
  // just created.
  const porNombre = (uno: { nombre: string }, otro: { nombre: string }) =>
    uno.nombre.localeCompare(otro.nombre);
  // What is listed here is what counts as equal: a field that is not returned can differ without
  // failing a test. Random or per-run values such as ids stay out, while the frozen clock keeps
  // today's figures comparable.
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
    proveedores: t.proveedores.map(({ nombre }) => nombre),
    cajon: t.resumenCaja.esperado,
    movsCaja: t.movsCaja.map((m) => [m.tipo, m.monto, m.externo, porQue(m)]),
    registros: [...t.gastos, ...t.ingresos].map((r) => [r.categoria, r.descripcion, r.monto, r.frecuencia]),
    diasApuntados: t.cifrasPrevias.map(({ fecha, vendido, ganancia }) => [fecha, vendido, ganancia]),
    cifras: cifrasDelRango(t, rangoDeHoy(AHORA), AHORA),
    pidieron: t.solicitudes.map((s) => [s.texto, s.veces, s.descartado, s.resuelto]),
    categorias: t.categoriasActivas.map(({ nombre }) => nombre),
  };
}

const nada = () => {};

/**
 * Both routes must reach the same delivery from different input: the flow gets 2 packs and 6 loose
 * pieces, the window gets the total. With packs of 24 that is 2 × 24 + 6 = 54 pieces, and 675 / 54
 * = 12.50 each. contesta is spread last, so an entry can override the common answers.
 */
const reabastecer = (pago: string, contesta: Record<string, unknown>, quien?: string): Tarea => ({
  flujo: 'reabastecer',
  previo: { productoId: 'refresco' },
  contesta: { empaques: '2', sueltas: '6', total: '675', precio: '19', ...contesta },
  ventana: <Reabastecer open onClose={nada} productoInicial="refresco" />,
  llenar() {
    escribir(campo('¿Cuántas piezas'), '54');
    escribir(campo('¿Cuánto costó todo'), '675');
    escribir(campo('Precio de venta'), '19');
    // pago is the label of the payment option in the window; its counterpart for the flow travels
    // in contesta, so the two must be changed together.
    tocar(campo(pago));
    // Only the loan passes a name, and these two fields are filled in just for that case. The date
    // is typed here alone; the flow's answers carry none.
    if (quien) {
      escribir(campo('¿Quién prestó?'), quien);
      escribir(campo('Fecha límite'), '2027-01-15');
    }
    tocar(boton('Reabastecer'));
  },
});

/**
 * Common opening and closing for a new promotion; the callback fills in the middle, once the
 * product has been scanned. The code belongs to the first seeded product, the one the flow
 * receives as 'refresco'.
 */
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

/**
 * Against the 12 pieces in stock, a count of 7 is 5 short and one of 15 is 3 over. The request
 * carries the product and the count, while the window also needs a reason and a second
 * confirmation.
 */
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
    // The cost is given as a total: 100 for 12 pieces is 8.33 and a remainder, so both routes have
    // to round it the same way for the costs to be equal.
    llenar() {
      tocar(boton('Sin categoría'));
      // Takes whichever category comes last in the list, which has to be the one the flow receives
      // as 'limpieza'. Adding or reordering categories can break this step.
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
    // Papas is the product seeded with a promotion, so the button needs no further choice of
    // product.
    llenar: () => tocar(boton('Quitar')),
  },
  'un conteo al que le falta': conteo('7', 'Merma sin registrar'),
  'un conteo al que le sobra': conteo('15', 'Sobrante sin explicar'),
  'una forma de venta': {
    flujo: 'forma',
    previo: { productoId: 'refresco', forma: 'Six', cantidad: 6, precio: 99.5 },
    ventana: <DialogoEditarProductos open onClose={nada} productoInicial="refresco" />,
    // The flow gets the price as the number 99.5 and the window as the text 99.50. comoQuedo
    // compares the name, the quantity in base units and the price of each form.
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
      // Found by its accessible label, which includes the text of the request; renaming the seeded
      // one means changing this selector as well.
      tocar(uno('[aria-label="Descartar Servilletas"]'));
      tocar(boton('Sí, quitarlo'));
    },
  },
};

/** La ventana del dinero que no es venta. */
const deDinero = (ventana: VentanaDeDinero) => <VentanasDeDinero ventana={ventana} ir={nada} />;

/**
 * The base of the three returns: two pieces brought back without a ticket. The callback runs after
 * the reason is chosen and before saving, where the window asks what happens to the goods and the
 * money.
 */
const devolucion = (contesta: Record<string, unknown>, llenar: () => void): Tarea => ({
  flujo: 'devolucion',
  previo: { productoId: 'refresco', cantidad: 2 },
  contesta,
  ventana: <DialogoDevolucion open onClose={nada} />,
  llenar() {
    tocar(boton('No tiene el ticket'));
    escanear('7500000000017');
    escribir(campo('¿Cuántas piezas trajo'), '2');
    tocar(boton('Estaba caducado'));
    llenar();
    tocar(boton('Registrar devolución'));
  },
});

/**
 * A component rather than a plain element, because useStore is a hook and has to run while
 * rendering inside the shop that con provides.
 */
const Abonar = () => <DialogoAbono clienteId="mora" onClose={nada} onOk={useStore(({ abonar }) => abonar)} />;

const DINERO: Record<string, Tarea> = {
  'otro precio': {
    flujo: 'precio',
    previo: { productoId: 'refresco', ajuste: -1.5 },
    ventana: <DialogoEditarProductos open onClose={nada} productoInicial="refresco" />,
    // The flow receives a change and the window the result: 18 - 1.50 = 16.50.
    llenar() {
      escribir(campo('Precio al público'), '16.50');
      tocar(boton('Guardar cambios'));
    },
  },
  'un abono': {
    flujo: 'abono',
    previo: { clienteId: 'mora', monto: 120 },
    ventana: <Abonar />,
    // A partial payment, so the debt goes from 300 to 180 and the customer stays in the comparison
    // with a balance.
    llenar() {
      escribir(campo('Monto recibido'), '120');
      tocar(boton('Registrar abono'));
    },
  },
  'una deuda que se pierde': {
    flujo: 'perdonar',
    previo: { clienteId: 'mora', modo: 'absorber' },
    ventana: <DialogoPerdonarDeuda clienteId="mora" onClose={nada} />,
    // The first tap chooses how the debt is cancelled and the second confirms it. The next entry
    // clears the same debt with the owner's money, and the drawer and the day's figures are where
    // the two ways can differ.
    llenar() {
      tocar(boton('Absorber la pérdida'));
      tocar(boton('Absorber pérdida de'));
    },
  },
  'una deuda que paga el dueño': {
    flujo: 'perdonar',
    previo: { clienteId: 'mora', modo: 'poner' },
    ventana: <DialogoPerdonarDeuda clienteId="mora" onClose={nada} />,
    llenar() {
      tocar(boton('Yo pongo el dinero'));
      tocar(boton('y saldar'));
    },
  },
  'una merma': {
    flujo: 'merma',
    previo: { productoId: 'refresco', cantidad: 2, motivo: 'Caducado' },
    ventana: <DeclararMerma open onClose={nada} onIr={nada} />,
    // Two of the 12 pieces are written off, leaving 10 before the sale that follows.
    llenar() {
      escanear('7500000000017');
      escribir(campo('Cantidad, en piezas'), '2');
      tocar(boton('Caducado'));
      tocar(boton('Registrar merma'));
    },
  },
  'un gasto que se repite': {
    flujo: 'gasto',
    previo: { categoria: 'Luz', monto: 250, recurrente: true },
    contesta: { metodoPago: 'transferencia', frecuencia: 'semanal' },
    ventana: deDinero('gasto'),
    // A repeating expense does not move today's drawer. The frequency has to be answered because
    // the flow starts from 'mensual', and the record compared includes it.
    llenar() {
      escribir(campo('Cuánto'), '250');
      tocar(boton('Luz'));
      tocar(boton('Se repite'));
      tocar(boton('Cada semana'));
      tocar(boton('Guardar gasto'));
    },
  },
  'un gasto que paga el cajón': {
    flujo: 'gasto',
    previo: { categoria: 'Gas', monto: 250, recurrente: false, metodoPago: 'efectivo' },
    contesta: { fuente: 'caja' },
    ventana: deDinero('gasto-del-cajon'),
    // One-off, in cash and with the drawer open, so the flow asks where the money came from even
    // though 250 is well under the 1000 available. That is why the entry answers fuente, while
    // this window has nothing to tap for it.
    llenar() {
      escribir(campo('Cuánto'), '250');
      tocar(boton('Gas'));
      tocar(boton('Guardar gasto'));
    },
  },
  'un ingreso al cajón': {
    flujo: 'ingreso',
    previo: { monto: 400, recurrente: false, metodoPago: 'efectivo', alCajon: true },
    contesta: { categoria: 'Aportación del dueño' },
    ventana: deDinero('entrada'),
    // The request comes without a category, so the flow takes it from contesta. alCajon raises no
    // objection because the drawer was opened first.
    llenar() {
      escribir(campo('Cuánto'), '400');
      tocar(boton('Aportación del dueño'));
      tocar(boton('Guardar ingreso'));
    },
  },
  'sacar para un gasto': {
    flujo: 'salida',
    previo: { clase: 'gasto', monto: 45, motivo: 'Bolsas' },
    ventana: deDinero('gasto-del-cajon'),
    // Another flow, 'salida', measured against the same window as the expense paid from the
    // drawer. Its motivo has to end up as the description that is typed here under 'Otro'.
    llenar() {
      escribir(campo('Cuánto'), '45');
      tocar(boton('Otro'));
      escribir(campo('Descripción'), 'Bolsas');
      tocar(boton('Guardar gasto'));
    },
  },
  'el dueño se lleva dinero': {
    flujo: 'salida',
    previo: { clase: 'retiro_dueno', monto: 500 },
    ventana: deDinero('retiro'),
    // Half of the 1000 in the drawer goes out as a withdrawal, leaving 500 before the closing
    // sale.
    llenar() {
      escribir(campo('Cuánto'), '500');
      tocar(boton('Registrar retiro'));
    },
  },
  'pagarle a un proveedor con dinero guardado': {
    flujo: 'pago_proveedor',
    previo: { proveedorId: 'norte', monto: 60 },
    contesta: { fuente: 'guardado' },
    ventana: deDinero('pago-proveedor'),
    llenar() {
      tocar(boton('Refrescos del Norte'));
      escribir(campo('Monto a pagar'), '60');
      // The counterpart of fuente 'guardado': the supplier is paid the 60 without using the
      // drawer, so the expected cash must come out the same by both routes.
      tocar(boton('Nada del cajón'));
      tocar(boton('Registrar pago'));
    },
  },
  'devuelven algo que se tira': devolucion(
    { destino: 'merma', motivo: 'Estaba caducado', devolvioDinero: true },
    () => {
      tocar(boton('Es merma'));
      tocar(boton('Le devuelvo el dinero'));
      tocar(boton('Del cajón de hoy'));
    },
  ),
  'devuelven algo que se puede vender': devolucion({ destino: 'stock', devolvioDinero: false }, () => {
    tocar(boton('Vuelve al estante'));
    tocar(boton('No le devuelvo nada'));
  }),
  'cambian algo por otra cosa': devolucion(
    { destino: 'cambio', tipoCambio: 'otro', cambioProductoId: 'papas', cambioCantidad: '3' },
    () => {
      // At list prices, 2 × 18 = 36 comes back and 3 × 15 = 45 goes out. That leaves a difference
      // to settle, which the last tap sends to today's drawer.
      tocar(boton('Vuelve al estante'));
      tocar(boton('Se lo cambio por otro'));
      tocar(boton('Elegir qué se lleva'));
      // The second scan, with the code of Papas, picks what the customer takes, not what was
      // returned.
      escanear('7500000000024');
      escribir(campo('¿Cuántas piezas se lleva'), '3');
      tocar(boton('Al cajón de hoy'));
    },
  ),
  'borrar un gasto': {
    flujo: 'eliminar',
    previo: { que: 'gasto', id: 'renta' },
    ventana: <GastosEIngresos />,
    llenar() {
      // The record has to be opened first; the button that deletes it is then found by its label.
      tocar(boton('Renta'));
      tocar(uno('[aria-label="Borrar Renta"]'));
    },
  },
  'borrar un proveedor': {
    flujo: 'eliminar',
    previo: { que: 'proveedor', id: 'sur' },
    ventana: <EditarProveedor open proveedorId="sur" onAlta={() => null} onCreado={nada} onClose={nada} />,
    // onAlta and the other callbacks do nothing because the test looks at the shop, not at what
    // the window tells its parent.
    llenar() {
      tocar(boton('Eliminar'));
      tocar(boton('Sí, eliminar'));
    },
  },
  'lo que se vendió ayer sin el sistema': {
    flujo: 'dia_anterior',
    previo: { fecha: '2026-12-20', vendido: '1,500', ganancia: 400 },
    ventana: <CalendarioCifrasPrevias />,
    llenar() {
      // The flow is handed '1,500' with its thousands comma and the window 1500; both must be
      // noted as the same day with the same figures.
      escribir(campo('Lo que vendiste'), '1500');
      escribir(campo('Lo que te quedó'), '400');
      tocar(boton('Guardar día'));
    },
  },
};

beforeEach(() => void vi.useFakeTimers({ now: AHORA, toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

/**
 * The tables are merged by name, so a name repeated in both would silently keep only the DINERO
 * entry. Each name also becomes the title of its test.
 */
const TAREAS = Object.entries({ ...MERCANCIA, ...DINERO });

it.each(TAREAS)('%s', async (_, tarea) => {
  const pedida = pedirFlujo(FLUJOS.get(tarea.flujo)!, tarea.previo, {
    semillas: TIENDA,
    antes: (t) => t.abrirCaja(1000),
  });
  pedida.contestar(tarea.contesta ?? {});
  // The two results are checked in one go so that a failure shows both the steps still missing and
  // the objection.
  expect([pedida.faltan(), pedida.objecion()]).toEqual([[], null]);
  expect(await pedida.hacer()).toMatchObject({ ok: true });

  // A separate shop, opened with the same 1000, because the flow has already changed its own.
  const aMano = abrirTienda(TIENDA);
  aMano.t().abrirCaja(1000);
  dibujar(aMano.con(tarea.ventana));
  tarea.llenar();
  await aMano.alDia();

  const sinHacerla = abrirTienda(TIENDA);
  sinHacerla.t().abrirCaja(1000);
  // The sale comes after the task in all three shops, so prices and promotions are compared by
  // what they charge and not just by how they are stored.
  for (const { t } of [pedida, aMano, sinHacerla]) await act(async () => vender(t));
  expect(comoQuedo(pedida.t())).toEqual(comoQuedo(aMano.t()));
  // Guards against a task with no effect: if neither route did anything, the comparison above
  // would still hold.
  expect(comoQuedo(pedida.t())).not.toEqual(comoQuedo(sinHacerla.t()));
});

/** Lo que la tienda no le niega a nadie. */
const DE_CUALQUIERA = ['faltante', 'pedido', 'dia_anterior'];

// These flows have to be refused to someone holding just 'caja'. The filter looks at flujo, so an
// entry added to the tables under another flow gets this test too.
it.each(TAREAS.filter(([, { flujo }]) => !DE_CUALQUIERA.includes(flujo)))(
  '%s: sin permiso no se hace, ni se dice que sí',
  async (_, { flujo, previo, contesta = {} }) => {
    const pedida = pedirFlujo(FLUJOS.get(flujo)!, previo, {
      semillas: TIENDA,
      // The drawer is open here as well, so a closed one cannot be the cause of the refusal.
      antes: (t) => t.abrirCaja(1000),
      permisos: ['caja'],
    });
    pedida.contestar(contesta);
    const antes = comoQuedo(pedida.t());
    // Both halves matter: the reply must not claim success, and the shop must stay as it was.
    expect(await pedida.hacer()).toMatchObject({ ok: false });
    expect(comoQuedo(pedida.t())).toEqual(antes);
  },
);
