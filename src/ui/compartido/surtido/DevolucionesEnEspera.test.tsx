/*
 * Exercises the waiting supplier returns on screen against an in-memory store: credit against a
 * debt, money back priced by the kilo, and goods the supplier refused. Each test opens the same
 * setup, acts through buttons and fields, and then reads the screen or the store. Where the store
 * is read after a click, alDia is awaited first so that pending updates are applied.
 */
import { expect, test } from 'vitest';
import type { Baja } from '../../../base/tipos/existencias.ts';
import type { DevolucionProveedor } from '../../../base/tipos/proveedores.ts';
import { producto, proveedor, recepcion } from '../../../reglas/proveedores/ejemplos.prueba.ts';
import {
  boton,
  campo,
  dibujar,
  escribir,
  teclear,
  textos,
  tocar,
  uno,
} from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { DevolucionesEnEspera } from './DevolucionesEnEspera.tsx';

const devolucion = (id: string, datos: Partial<DevolucionProveedor> = {}): DevolucionProveedor => ({
  id,
  estado: 'pendiente',
  proveedorId: 'norte',
  proveedorNombre: 'Norte',
  creado: 0,
  quien: 'Ana',
  renglones: [
    { productoId: 'refresco', nombre: 'Refresco', base: 'pieza', cantidad: 12, costo: 10, valor: 120 },
  ],
  valor: 120,
  ...datos,
});

/**
 * The double cast lets this stand for a full Baja with four fields; code that reads another one
 * gets undefined.
 */
const BAJA = { id: 'bj', productoId: 'refresco', activa: true, salidas: [] } as unknown as Baja;

/**
 * Stock starts at 0, so any units found later came from the return. The second return belongs to
 * another supplier and must stay out of the list and untouched.
 */
function abrir(norte: Partial<DevolucionProveedor> = {}, bajas = [BAJA]) {
  const tienda = abrirTienda({
    productos: [producto({ stock: 0 })],
    proveedores: [proveedor({ nombre: 'Norte' })],
    bajas,
    recepciones: [recepcion({ total: 100 })],
    devolucionesProveedor: [
      devolucion('a', norte),
      devolucion('b', { proveedorId: 'sur', proveedorNombre: 'Sur' }),
    ],
  });
  dibujar(tienda.con(<DevolucionesEnEspera proveedorId="norte" />));
  return tienda;
}

test('lo que acredita baja la deuda, lo demás queda a favor y se dice si se ganó', async () => {
  const { t, alDia } = abrir();
  expect(textos('h4')).toEqual(['Norte']);
  tocar(boton('Registrar lo que devolvió'));
  expect(document.activeElement).toBe(boton('Me dio el dinero'));
  tocar(boton('Me lo acredita'));
  expect(document.activeElement).toBe(campo('Por todo'));
  escribir(campo('Por todo'), '150');
  tocar(boton('Me lo paga aparte'));
  // The 150 credited first covers the 100 owed, which leaves 50 in the shop's favour. The gain is
  // measured against the cost instead: 150 - 120 = 30.
  expect(textos('.pie-estado p')).toEqual([
    'Te baja $100.00 de lo que le debes.',
    'Norte te queda debiendo $50.00: te lo paga aparte.',
    'Ganas $30.00: te costó $120.00 y te devolvió $150.00.',
  ]);
  tocar(uno('.btn-primary'));
  await alDia();
  expect(t().devolucionesProveedor.map((d) => d.estado)).toEqual(['cerrada', 'pendiente']);
  expect(t().recepciones[0]!.pagado).toBe(true);
  expect(t().intercambios).toMatchObject([{ estado: 'hecho', plan: { aFavor: 50, cobro: 'aparte' } }]);
});

test('lo que se pesa se cobra por kilo, y salir con una cifra escrita pregunta', () => {
  const queso = {
    productoId: 'q',
    nombre: 'Queso',
    base: 'kilo',
    cantidad: 2,
    costo: 60,
    valor: 120,
  } as const;
  abrir({ renglones: [queso] });
  tocar(boton('Registrar lo que devolvió'));
  tocar(boton('Me dio el dinero'));
  escribir(campo('Por kilo'), '50');
  // The total follows from the price per kilo: 50 × 2 kg.
  expect(campo('Por todo').value).toBe('100.00');
  // With a figure typed, Escape must ask before leaving, and focus lands on the button that stays.
  teclear('Escape');
  expect(boton('Seguir aquí')).toBe(document.activeElement);
});

// Whether the baja is still active decides the message, but the 12 units return to stock in both
// cases.
test.each([
  ['a la bodega', [BAJA], 'Regresó a «Aún en almacén», en Dar de baja.'],
  ['a la venta, si ya se volvió a vender', [{ ...BAJA, activa: false }], 'Regresó a la venta.'],
])('lo que no aceptó regresa %s', async (_, bajas, dicho) => {
  const { t, avisos, alDia } = abrir({}, bajas);
  tocar(boton('No lo aceptó'));
  tocar(boton('Sí, no lo aceptó'));
  await alDia();
  expect(t().getProducto('refresco')!.stock).toBe(12);
  expect(avisos()).toEqual([dicho]);
});
