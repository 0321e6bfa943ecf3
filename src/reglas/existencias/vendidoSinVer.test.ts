import { expect, it } from 'vitest';
import type { Conteo } from '../../base/tipos/existencias.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { corregirConteo, vendidoSinVer } from './vendidoSinVer.ts';

it('cada venta que faltaba cuenta una vez, aunque la más vieja llegue al último', () => {
  const visto = { dispositivoId: 'ana', desde: 0, hasta: 100, ventas: { luis: 10 }, costo: 5 };
  const datos = {
    id: 'ct',
    productoId: 'arroz',
    sistema: 49,
    real: 44,
    dif: -5,
    motivo: 'Falta',
    perdida: 25,
  };
  const contado = { ...datos, visto } as unknown as Conteo;
  const venta = (id: string, hora: number, cantidad: number) =>
    ({
      id,
      dispositivoId: 'luis',
      hora: new Date(hora),
      lineas: [{ productoId: 'arroz', cantidad }],
    }) as Venta;
  const [sabida, vieja, nueva, despues] = [
    venta('a', 10, 9),
    venta('b', 20, 2),
    venta('c', 30, 3),
    venta('d', 101, 1),
  ];

  const [falto] = vendidoSinVer([contado], [despues, nueva, sabida], 'ana');
  const aMedias = corregirConteo(falto!);
  expect(aMedias).toMatchObject({ dif: -2, perdida: 10 });
  const [faltaba] = vendidoSinVer([aMedias], [despues, nueva, vieja, sabida], 'ana');
  const alFinal = corregirConteo(faltaba!);
  expect(alFinal).toMatchObject({ dif: 0, perdida: 0, motivo: 'Cuadró' });
  expect(vendidoSinVer([alFinal], [despues, nueva, vieja, sabida], 'ana')).toEqual([]);
});
