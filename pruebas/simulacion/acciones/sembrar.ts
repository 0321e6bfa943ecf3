/*
 * Stocks a shop through its own actions, passing each created product's opening stock of 60 to the
 * ledger as well.
 */
import type { ValorTienda } from '../../../src/state/tienda/tienda.ts';
import type { Apunte } from '../libro/apunte.ts';

/** Con lo que abre la tienda su primer día. */
export function sembrar(t: ValorTienda, libro: Apunte): void {
  for (let i = 1; i <= 12; i++) {
    // Products 4, 8 and 12 go by the kilo, the other nine by the piece.
    const granel = i % 4 === 0;
    const producto = t.altaProducto({
      nombre: `Surtido ${i}`,
      categoria: 'abarrotes',
      unidad: granel ? 'kg' : 'pieza',
      granel,
      precio: i * 3.35,
      costo: i * 2.15,
      stock: 60,
    });
    if (producto) libro.estante(producto.id, 60);
  }
  for (const nombre of ['Ana', 'Beto', 'Carla']) t.altaCliente({ nombre });
  for (const nombre of ['Norte', 'Sur']) t.altaProveedor({ nombre, diasCredito: 7 });
}
