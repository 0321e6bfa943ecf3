import { expect, it, vi } from 'vitest';
import { calcularMesa, calcularPieza } from './calcularPieza.ts';
import { AHORA, tienda } from './ejemplos.prueba.ts';
import type { Pieza } from './tipos.ts';

const NO_EXISTE = 'Esta pieza no existe en la mesa.';
const NO_SE_PUDO = 'No pude calcular esta parte con los datos de la tienda.';
const pedir = (pieza: object | null) => calcularPieza(pieza as Pieza | null, tienda(), AHORA);

it('una pieza que no existe lo dice', () => {
  expect(pedir({ tipo: 'grafica', vista: 'barras' })).toEqual({ tipo: 'grafica', error: NO_EXISTE });
  expect(pedir({ tipo: 'constructor' })).toEqual({ tipo: 'constructor', error: NO_EXISTE });
  expect(pedir(null)).toEqual({ tipo: '?', error: NO_EXISTE });
});

it.each([
  { tipo: 'cifras', periodo: 'semana', metricas: ['ventas'] },
  { tipo: 'cifras', metricas: ['ventas'] },
  { tipo: 'cifras', periodo: 'hoy' },
  { tipo: 'contraste', metricas: ['ventas'] },
  { tipo: 'dispersion', periodo: 'hoy', x: 'precio', y: 'peso' },
  { tipo: 'medidor', periodo: 'hoy', metrica: 'ventas', comparar: 'rango' },
  { tipo: 'tabla', fuente: 'gastos' },
])('lo que pidió mal el asistente no tumba la pantalla: %o', (pieza) => {
  const consola = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(pedir({ ...pieza, vista: 'barras' })).toEqual({
    tipo: pieza.tipo,
    vista: 'barras',
    error: NO_SE_PUDO,
  });
  expect(consola.mock.calls[0]?.[0]).toBe('[mesa] no se pudo calcular una pieza:');
  consola.mockRestore();
});

it.each([
  [{ tipo: 'tabla', fuente: 'toString' }, 'Esa lista no existe en el sistema.'],
  [{ tipo: 'linea_tiempo', fuente: 'margen' }, 'Ese historial no existe en el sistema.'],
  [{ tipo: 'ficha', entidad: 'pago' }, 'No sé hacer la ficha de eso.'],
  [{ tipo: 'progreso' }, 'Ese avance no existe en el sistema.'],
  [{ tipo: 'medidor', periodo: 'hoy', metrica: 'ventas' }, 'No hay contra qué medir esta cifra.'],
])('%o dice por qué no se puede', (pieza, error) => {
  expect(pedir(pieza)).toEqual({ tipo: pieza.tipo, vista: null, tamano: null, error });
});

it('una mesa calcula sus piezas en orden', () => {
  const nota = { tipo: 'nota', texto: 'Hola' } as const;
  expect(calcularMesa({ id: 'm', titulo: '', piezas: [nota, nota] }, tienda(), AHORA)).toEqual(
    Array(2).fill({ tipo: 'nota', vista: null, tamano: null, texto: 'Hola' }),
  );
  expect(calcularMesa({ id: 'm', titulo: '' }, tienda(), new Date())).toEqual([]);
});
