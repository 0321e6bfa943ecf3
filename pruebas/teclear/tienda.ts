/*
 * Holds the products and customers the typing test works with, loads them into the page's shop and
 * reads the result back. The reading has the same keys as the book's cuentas, so the two can be
 * compared whole; a key added to one needs its match in the other.
 */
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from '../ayudas/programa.ts';

declare const tiendaDelBanco: () => ValorTienda;

const POR_PIEZA = { unidad: 'pieza', stock: 5000, empaque: { nombre: 'Caja', contiene: 24 } } as const;
const POR_KILO = { unidad: 'kg', granel: true, stock: 5000 } as const;

/**
 * Cada nombre es el único que encuentra su búsqueda. Los códigos llevan su último número correcto, como los de verdad, y
 * empiezan con los de varias secciones.
 */
export const PRODUCTOS = [
  { nombre: 'refresco', codigo: '7501055310241', costo: 12, precio: 18, ...POR_PIEZA },
  { nombre: 'jugo', codigo: '4000000000006', costo: 10, precio: 16, ...POR_PIEZA },
  { nombre: 'papas', codigo: '5012345678900', costo: 11, precio: 17, ...POR_PIEZA },
  { nombre: 'leche', codigo: '8020511329010', costo: 21, precio: 27, ...POR_PIEZA },
  { nombre: 'jabon', codigo: '1000000000009', costo: 9, precio: 14, ...POR_PIEZA },
  { nombre: 'queso', codigo: '3000000000007', costo: 110, precio: 150, ...POR_KILO },
  { nombre: 'frijol', codigo: '6000000000004', costo: 25, precio: 40, ...POR_KILO },
];
export const CLIENTES = ['chayo', 'beto', 'lety'];

/**
 * The callback runs inside the browser, where this module's constants don't exist, so both lists
 * travel as an argument.
 */
export const llenarTienda = ({ pagina }: Programa) =>
  pagina.evaluate(
    ([productos, clientes]) => {
      const { altaProducto, altaCliente } = tiendaDelBanco();
      for (const producto of productos) altaProducto({ ...producto, categoria: 'abarrotes' });
      for (const nombre of clientes) altaCliente({ nombre, limite: 0 });
    },
    [PRODUCTOS, CLIENTES] as const,
  );

/** Con los mismos nombres que el libro. */
export const loQueQuedo = ({ pagina }: Programa) =>
  pagina.evaluate(() => {
    // The first sale is compared with the last amount the book charged, so ventas has to come
    // newest first, and cortes is read the same way. While the till is closed cajon is null, which
    // can't equal the book's number, so the comparison keeps waiting until it is open again.
    const { productos, clientes, ventas, gastos, cortes, totales, caja, resumenCaja } = tiendaDelBanco();
    return {
      abiertas: document.querySelectorAll('[role="dialog"]').length,
      ticket: totales.subtotal,
      ventas: ventas.length,
      cobrado: ventas[0]?.total ?? 0,
      precios: Object.fromEntries(productos.map((p) => [p.nombre, p.precio])),
      existencias: Object.fromEntries(productos.map((p) => [p.nombre, p.stock])),
      deudas: Object.fromEntries(clientes.map((c) => [c.nombre, c.deuda])),
      gastos: gastos.reduce((suma, { monto }) => suma + monto, 0),
      cajon: caja.abierta ? resumenCaja.esperado : null,
      cortes: cortes.length,
      diferencia: cortes[0]?.diferencia ?? 0,
    };
  });
