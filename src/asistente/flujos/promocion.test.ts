import { expect, it } from 'vitest';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJO_PROMOCION } from './promocion.ts';

const PRODUCTOS = [
  producto({ promo: { tipo: '2x1', activa: true } }),
  producto({ id: 'papas', nombre: 'Papas', precio: 15, costo: 10 }),
  producto({ id: 'queso', nombre: 'Queso', unidad: 'kg', granel: true, precio: 160, costo: 100 }),
];
const poner = (productoId: string, previo: Record<string, unknown>) =>
  pedirFlujo(FLUJO_PROMOCION, { productoId, ...previo }, { semillas: { productos: PRODUCTOS } });

it.each([
  ['papas', { tipo: '2x1' }, '2x1', 7.5],
  ['papas', { tipo: '3x2' }, '3x2', 10],
  ['papas', { tipo: 'descuento', valor: 15 }, '−15%', 12.75],
  ['papas', { tipo: 'paquete', valor: 40, piezas: 3 }, '3 × $40.00', 13.33],
  ['queso', { tipo: 'precio', valor: 150 }, 'A $150.00', 150],
])('en %s, %o se lee %s y le sale a %s', (id, previo, etiqueta, efectivo) => {
  const flujo = poner(id, previo);
  expect(flujo.d()).toMatchObject({ etiqueta, efectivo, valido: true });
  expect(flujo.faltan()).toEqual([]);
});

it.each([
  ['papas', { tipo: 'precio', valor: 25 }],
  ['papas', { tipo: 'paquete', valor: 45, piezas: 3 }],
  ['papas', { tipo: 'paquete', valor: 20, piezas: 2.5 }],
  ['papas', { tipo: 'quitar' }],
  ['queso', { tipo: '2x1' }],
  ['queso', { tipo: 'constructor' }],
])('la caja no aplicaría en %s %o: no se sigue', (id, previo) => {
  expect(poner(id, previo).faltan()).toEqual(['tipo']);
});

it('se dice lo que quedó: con su plazo, bajo el costo, o que no se pudo', async () => {
  const flujo = poner('papas', { tipo: '2x1' });
  flujo.contestar({ vigencia: 'hoy' });
  expect((await flujo.hacer()).mensaje).toBe(
    'Activé 2x1 en Papas solo hoy: al cliente le sale cada pieza en $7.50. Ojo, queda por debajo de tu costo ($10.00).',
  );
  expect(flujo.t().getProducto('papas')?.promo).toMatchObject({ etiqueta: '2x1 solo hoy', activa: true });
  expect(await poner('papas', { tipo: 'descuento', valor: 100 }).hacer()).toMatchObject({ ok: false });

  const quitar = poner('refresco', { tipo: 'quitar' });
  expect(quitar.preguntas()).toEqual(['tipo']);
  expect(quitar.resumen()).toEqual(['Producto: Refresco', 'Se quita: Vuelve al precio normal']);
  expect((await quitar.hacer()).mensaje).toBe('Quité la promoción de Refresco: vuelve a $15.00.');
  expect(quitar.t().getProducto('refresco')?.promo).toBeNull();
});
