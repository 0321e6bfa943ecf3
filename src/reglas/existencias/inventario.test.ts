/*
 * Checks the stock traffic light at its limits and the inventory export read column by column. The
 * export's products mix units, a missing category, a zero cost and a negative stock.
 */
import { expect, it } from 'vitest';
import { producto } from '../proveedores/ejemplos.prueba.ts';
import { filasInventario } from './filasInventario.ts';
import { semaforoStock } from './semaforoStock.ts';

it('el semáforo compara la existencia con lo que la tienda considera poco', () => {
  // Both limits are inclusive: 5 is still red and 15 still yellow, while 5.5 has already left red.
  const textos = [-1, 0, 5, 5.5, 15, 16].map(
    (stock) => semaforoStock({ stock }, { rojo: 5, amarillo: 15 }).texto,
  );
  expect(textos).toEqual(['Agotado', 'Agotado', '5 o menos', 'Va bajando', 'Va bajando', 'Bien surtido']);
});

it('el inventario se exporta en orden, con su unidad y sin contar como valor lo que se debe', () => {
  const datos = {
    productos: [
      producto({ nombre: 'Zanahoria', unidad: 'kg', precio: 12, costo: 8, stock: 2.5 }),
      producto({ nombre: 'Ábaco', codigo: '', categoria: null, precio: 30, costo: 20, stock: -2, minimo: 1 }),
      producto({
        nombre: 'aceite a granel',
        unidad: 'kg',
        inventario: { unidadBase: 'litro', factorConversion: 1 },
        precio: 40,
        costo: 0,
        stock: 3,
      }),
    ],
    nombreCategoria: (id: string | null) => id && `De ${id}`,
  };
  const [hoja] = filasInventario(datos);
  const columna = (titulo: string) => {
    // Looks the column up by title, so these checks survive a change of column order.
    const lugar = hoja!.filas[0]!.indexOf(titulo);
    return hoja!.filas.slice(1).map((fila) => fila[lugar]);
  };
  expect(columna('Producto')).toEqual(['Ábaco', 'aceite a granel', 'Zanahoria']);
  expect(columna('Unidad')).toEqual(['pz', 'litro', 'kg']);
  expect(columna('Existencia')).toEqual([-2, 3, 2.5]);
  expect(columna('Margen %')).toEqual([33.3, 100, 33.3]);
  // The stock of -2 is worth 0 instead of subtracting; the carrots give 2.5 × 8 = 20.
  expect(columna('Valor a costo')).toEqual([0, 0, 20]);
  expect(columna('Valor a precio de venta')).toEqual([0, 120, 30]);
  // Eleven columns less the three of cost leave eight, in the titles and in each product row.
  const [sinCostos] = filasInventario({ ...datos, conCostos: false });
  expect(sinCostos!.filas.map(({ length }) => length)).toEqual([8, 8, 8, 8]);
});
