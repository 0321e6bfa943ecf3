/*
 * Checks that sales arriving late from another register correct a count step by step, without
 * subtracting the same sale twice.
 */
import { expect, it } from 'vitest';
import type { Conteo } from '../../base/tipos/existencias.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { conteosPorCorregir, corregirConteo } from './vendidoSinVer.ts';

it('cada venta que le faltaba a lo que se contó cuenta una vez, aunque la más vieja llegue al último', () => {
  const seVeia = { dispositivoId: 'ana', cuanto: 49, hora: 1000, cuando: 100, costo: 5 };
  const datos = { id: 'ct', productoId: 'arroz', sistema: 49, real: 44, dif: -5 };
  const contado = { ...datos, motivo: 'Falta', perdida: 25, seVeia } as unknown as Conteo;
  // The stock was seen at cloud hour 1000, so "sabida" was already included. "despues" arrived
  // later but was sold at 101, after the count at 100. The sale missing from this table gets 0 and
  // is ignored.
  const llegadas: Record<string, number> = { sabida: 1000, vieja: 1001, nueva: 1002, despues: 1003 };
  const venta = (id: string, hora: number, cantidad: number) =>
    ({
      ...{ id, dispositivoId: 'luis', hora: new Date(hora) },
      lineas: [{ productoId: 'arroz', cantidad }],
    }) as Venta;
  const [sabida, vieja, nueva] = [venta('sabida', 10, 9), venta('vieja', 20, 2), venta('nueva', 30, 3)];
  const otras = [venta('despues', 101, 1), sabida, venta('de otra versión', 40, 7)];
  const corregir = (conteo: Conteo, ...ventas: Venta[]) => {
    const llegan = {
      ventas: [...ventas, ...otras],
      estaCaja: 'ana',
      llego: (id: string) => llegadas[id] ?? 0,
    };
    return conteosPorCorregir([conteo], llegan).map((falta) => corregirConteo(...falta));
  };

  // Only the 3 of "nueva" are missing: 49 - 3 = 46, and 44 - 46 = -2, at 5 each.
  const [aMedias] = corregir(contado, nueva);
  expect(aMedias).toMatchObject({ dif: -2, perdida: 10 });
  const [alFinal] = corregir(aMedias!, nueva, vieja);
  expect(alFinal).toMatchObject({ sistema: 44, dif: 0, perdida: 0, motivo: 'Cuadró' });
  // The 5 sold already equal 49 - 44, so nothing remains to correct.
  expect(corregir(alFinal!, nueva, vieja)).toEqual([]);
});
