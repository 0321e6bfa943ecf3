import { afterEach, expect, it, vi } from 'vitest';
import {
  anotarConteosReales,
  ejemplosActuales,
  hayDeTipo,
  hayEjemplos,
  nombreRealDe,
  ponerEjemplo,
  quitarEjemplos,
  suscribirEjemplos,
} from './ejemplos.ts';

afterEach(quitarEjemplos);

it('pone un ejemplo de cada tipo, una sola vez, y los quita todos', () => {
  const escucha = vi.fn();
  const dejar = suscribirEjemplos(escucha);
  ponerEjemplo('ventas');
  ponerEjemplo('ventas');
  ponerEjemplo('productos');
  expect(escucha).toHaveBeenCalledTimes(1);
  expect(ejemplosActuales().productos.map((p) => [p.nombre, p.precio])).toEqual([
    ['Producto de ejemplo', 18],
    ['Segundo producto de ejemplo', 16],
    ['Tercer producto de ejemplo', 32],
  ]);
  ponerEjemplo('granel');
  ponerEjemplo('formas');
  ponerEjemplo('granel');
  expect(ejemplosActuales().productos).toHaveLength(5);
  quitarEjemplos();
  quitarEjemplos();
  expect(hayEjemplos()).toBe(false);
  expect(escucha).toHaveBeenCalledTimes(4);
  dejar();
});

it('un tutorial sabe si la tienda ya tiene de qué hablar', () => {
  expect(hayDeTipo('clientes')).toBe(false);
  ponerEjemplo('clientes');
  expect(hayDeTipo('clientes')).toBe(true);
  const nombres = { granel: 'Jitomate', formas: '' };
  anotarConteosReales({
    productos: 3,
    clientes: 0,
    proveedores: 0,
    ventas: 0,
    granel: 1,
    formas: 0,
    nombres,
  });
  expect([hayDeTipo('granel'), hayDeTipo('formas'), nombreRealDe('granel')]).toEqual([
    true,
    false,
    'Jitomate',
  ]);
});
