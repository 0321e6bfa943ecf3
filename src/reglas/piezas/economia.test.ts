import { expect, it } from 'vitest';
import { linea } from '../clientes/ejemplos.prueba.ts';
import { CONFIG_INICIAL } from '../configuracion/ajustes.datos.ts';
import { calcular, gasto, marzo, merma, tienda, vender } from './ejemplos.prueba.ts';

const MES = { periodo: 'este_mes' } as const;

it('de lo vendido a la ganancia neta, paso por paso', () => {
  const { pasos } = calcular({ tipo: 'cascada', ...MES });
  expect(pasos.map((p) => [p.nombre, p.valor, p.clase])).toEqual([
    ['Vendido', 125, 'total'],
    ['Costo de la mercancía', -80, 'resta'],
    ['Ganancia generada', 45, 'subtotal'],
    ['Mermas', -6, 'resta'],
    ['Gastos', -25, 'resta'],
    ['Otros ingresos', 8, 'suma'],
    ['Ganancia neta', 22, 'total'],
  ]);
});

it('lo que la ganancia no alcanza a pagar lo cubren otros ingresos y, al final, es pérdida', () => {
  const de = (total: number, costo: number) => [linea({ total, costo })];
  const datos = tienda({
    ventas: [vender('a', marzo(3), de(800, 560)), vender('b', marzo(2), de(200, 140), 'fiado')],
    devoluciones: [],
    mermas: [merma({ perdida: 50 })],
    gastos: [gasto({ monto: 400 })],
    ingresos: [gasto({ monto: 100 })],
  });
  const flujo = calcular({ tipo: 'flujo', ...MES }, datos);
  expect(flujo.enlaces.map(({ de, a, valor }) => `${de} → ${a}: ${valor}`)).toEqual([
    'Cobrado → Vendido: 800',
    'Fiado → Vendido: 200',
    'Vendido → Costo de la mercancía: 700',
    'Vendido → Ganancia generada: 300',
    'Ganancia generada → Mermas: 50',
    'Ganancia generada → Gastos: 250',
    'Otros ingresos → Gastos: 100',
    'Pérdida → Gastos: 50',
  ]);
  expect(flujo).toMatchObject({ neta: -50, vacio: false });
  expect(flujo.nodos.slice(0, 3)).toEqual(['Cobrado', 'Vendido', 'Fiado']);
});

it('vender por debajo del costo no deja ganancia de la que salgan las mermas', () => {
  const ventas = [vender('a', marzo(3), [linea({ total: 10, costo: 15 })])];
  const datos = tienda({ ventas, devoluciones: [], gastos: [], ingresos: [] });
  expect(calcular({ tipo: 'flujo', ...MES }, datos).enlaces.slice(2)).toEqual([
    { de: 'Pérdida', a: 'Mermas', valor: 6 },
  ]);
});

it('un mes sin nada es un flujo vacío y una cascada de ceros', () => {
  const nada = tienda({ ventas: [], devoluciones: [], mermas: [], gastos: [], ingresos: [] });
  expect(calcular({ tipo: 'flujo', ...MES }, nada)).toMatchObject({ vacio: true, nodos: [] });
  expect(calcular({ tipo: 'cascada', ...MES }, nada).pasos.map((p) => p.valor)).toEqual(Array(7).fill(0));
});

it('el margen se mide contra el objetivo; lo demás, contra otro periodo', () => {
  const conObjetivo = (margenObjetivo: number) =>
    tienda({ config: { ...CONFIG_INICIAL, precios: { margenObjetivo } } });
  const margen = { tipo: 'medidor', metrica: 'margen', comparar: 'hoy', ...MES } as const;
  expect(calcular(margen, conObjetivo(45))).toMatchObject({
    valor: 36,
    meta: 45,
    metaNombre: 'Tu margen objetivo',
    parte: 0.8,
    escala: 54,
  });
  expect(calcular(margen, conObjetivo(0))).toMatchObject({ meta: 36, metaNombre: 'Hoy' });
  const ventas = { tipo: 'medidor', metrica: 'ventas', comparar: 'ayer' } as const;
  expect(calcular({ ...ventas, periodo: 'hoy' })).toMatchObject({ meta: 0, parte: null, escala: 72 });
  expect(calcular({ ...ventas, periodo: 'ayer' }).escala).toBe(1);
});
