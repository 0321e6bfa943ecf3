import { expect, it } from 'vitest';
import { valorMetrica } from './cifras.ts';
import { calcular, marzo, tienda } from './ejemplos.prueba.ts';
import type { MetricaPieza } from './tipos.ts';

const METRICAS: MetricaPieza[] = [
  'ventas',
  'tickets',
  'ticket_promedio',
  'unidades',
  'ganancia',
  'margen',
  'costo',
  'fiado',
];

it('las ocho cifras del mes son las que salen a mano', () => {
  const { periodo, comparar, valores } = calcular({
    tipo: 'cifras',
    periodo: 'este_mes',
    comparar: 'hoy',
    metricas: METRICAS,
  });
  expect([periodo, comparar]).toEqual(['Este mes (marzo)', 'Hoy']);
  expect(valores.map(({ metrica, valor, referencia }) => [metrica, valor, referencia])).toEqual([
    ['ventas', 135, 60],
    ['tickets', 4, 2],
    ['ticket_promedio', 33.75, 30],
    ['unidades', 7.5, 3],
    ['ganancia', 45, 18],
    ['margen', 36, 36],
    ['costo', 80, 32],
    ['fiado', 50, 50],
  ]);
});

it('un día escrito a mano cuenta en lo vendido, pero no en el ticket promedio', () => {
  const cifrasPrevias = [{ id: '2026-03-05', fecha: '2026-03-05', vendido: 1000, ganancia: 200 }];
  const { valores } = calcular(
    { tipo: 'cifras', periodo: 'este_mes', metricas: ['ventas', 'ticket_promedio', 'ganancia'] },
    tienda({ cifrasPrevias }),
  );
  expect(valores.map((v) => v.valor)).toEqual([1135, 33.75, 245]);
});

it('sin tickets no hay promedio, sin venta no hay margen, y una métrica inventada vale cero', () => {
  const vacias = { ...tienda().agregadoRango(marzo(3), marzo(3)), devueltoVenta: 0 };
  expect(valorMetrica(vacias, 'ticket_promedio')).toBe(0);
  expect(valorMetrica(vacias, 'margen')).toBe(0);
  expect(valorMetrica(vacias, 'clientes' as MetricaPieza)).toBe(0);
});

it('comparar periodos deja fuera los que no existen y pone a la misma escala cifras distintas', () => {
  const periodos = [{ periodo: 'hoy' }, { periodo: 'semana' as 'hoy' }, { periodo: 'este_mes' }] as const;
  expect(calcular({ tipo: 'comparacion', metrica: 'ventas', periodos }).barras).toEqual([
    { nombre: 'Hoy', valor: 60 },
    { nombre: 'Este mes (marzo)', valor: 135 },
  ]);
  const { grupos } = calcular({ tipo: 'contraste', metricas: ['tickets', 'fiado'], periodos });
  expect(grupos.map(({ valores, indices }) => [valores, indices])).toEqual([
    [
      [2, 4],
      [50, 100],
    ],
    [
      [50, 50],
      [100, 100],
    ],
  ]);
});
