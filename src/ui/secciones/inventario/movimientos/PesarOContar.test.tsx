/*
 * Checks stock counting while the stock itself changes, from the same store or from another till.
 * Cases cover sales before, during and after the count, corrections, weights and a shelf counted
 * in one go. One helper opens the window over a normal store; the other also controls the clock
 * and the order in which remote data arrives. Results are read from the recorded counts and the
 * final stock.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { producto } from '../../../../reglas/proveedores/ejemplos.prueba.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import {
  boton,
  campo,
  dibujar,
  escanear,
  escribir,
  textos,
  tocar,
} from '../../../componentes/pruebas/dibujar.tsx';
import { PesarOContar } from './PesarOContar.tsx';

const LECHE = producto({ id: 'l', nombre: 'Leche', codigo: '0750000000017', stock: 12, costo: 20 });
const FRIJOL = producto({
  id: 'f',
  nombre: 'Frijol',
  codigo: '0750000000024',
  unidad: 'kg',
  stock: 9,
  costo: 24,
});

function abrir(productoInicial: string | null) {
  const tienda = abrirTienda({ productos: [LECHE, FRIJOL] });
  const onClose = vi.fn();
  dibujar(tienda.con(<PesarOContar open productoInicial={productoInicial} onClose={onClose} />));
  return {
    ...tienda,
    onClose,
    // Looks the product up again on each call, so it gives the stock of that moment and not the
    // one at opening.
    existencia: (id: string) => tienda.t().getProducto(id)?.stock,
    /** Otra caja vende mientras se cuenta. */
    vender: (id: string, cantidad: number) =>
      act(async () => void tienda.t().registrarMerma(id, cantidad, 'Venta de otra caja')),
  };
}
/**
 * The message that explains why saving is held back; an empty list means nothing is pending.
 */
const falta = () => textos('.pie-falta');

test('lo que se vende mientras se cuenta no es un faltante, y se guarda lo que se preguntó', async () => {
  const { t, alDia, onClose, existencia, vender } = abrir('l');
  escribir(campo('Cuánto hay de verdad'), '11');
  await vender('l', 2);
  expect(falta()).toEqual(['Di si contaste antes o después de ese movimiento.']);
  tocar(boton('Conté antes de eso'));
  tocar(boton('Merma sin registrar'));
  tocar(boton('Guardar conteo · −1 pz'));
  // Sold after the save button was pressed, while the confirmation is still open. The question
  // keeps its −1, yet this sale must still reach the final stock.
  await vender('l', 3);
  // El Enter del lector no contesta la pregunta.
  escanear('0750000000017');
  expect(t().conteos).toEqual([]);
  tocar(boton('Corregir existencia'));
  await alDia();
  // Counted before the sales, 11 is compared with the original 12, which gives −1 and a loss of
  // 20. The final stock takes off both sales: 11 − 2 − 3 = 6.
  expect(t().conteos).toMatchObject([{ sistema: 12, real: 11, dif: -1, final: 6, perdida: 20 }]);
  expect(existencia('l')).toBe(6);
  expect(onClose).toHaveBeenCalledOnce();
});

/** Otra caja vende: lo que baja del estante se ve aquí antes que la venta. */
function abrirConOtraCaja() {
  // Arrival number of each sale by id. Ids without an entry count as 1, as if present from the
  // start.
  const llegadas = new Map<string, number>();
  const tienda = abrirTienda(
    { productos: [LECHE] },
    { horas: (_, id) => ({ llego: llegadas.get(id) ?? 1, seVe: 1 + llegadas.size }) },
  );
  const { llega, computadora } = tienda;
  // Taken a minute before the window is drawn, so a sale with this time happened before the count
  // began.
  const antes = computadora.ahora();
  computadora.pasar(60_000);
  dibujar(tienda.con(<PesarOContar open productoInicial="l" onClose={() => {}} />));
  computadora.pasar(60_000);
  return {
    ...tienda,
    antes,
    bajaDelEstante: (cantidad: number) =>
      act(async () => {
        // The first drop stores v0 with 2 and the second v1 with 3. The size then grows by one, so
        // seVe reaches the same number at the moment the lower stock is seen.
        llegadas.set(`v${llegadas.size}`, llegadas.size + 2);
        llega('productos', (lista) => lista.map((p) => ({ ...p, stock: p.stock - cantidad })));
      }),
    llegaLaVenta: (cantidad: number, hora: Date) =>
      act(async () => {
        // Takes the id of the latest drop, so each sale has to be sent after its own drop and
        // before the next one.
        const venta = { id: `v${llegadas.size - 1}`, hora, dispositivoId: 'otra' };
        const lineas = [{ productoId: 'l', cantidad }];
        llega('ventas', (lista) => [{ ...venta, lineas } as never, ...lista]);
      }),
  };
}

test('lo que otra caja vendió antes de que se empezara a contar no se pregunta; lo que vende mientras tanto, sí', async () => {
  const { t, computadora, alDia, antes, bajaDelEstante, llegaLaVenta } = abrirConOtraCaja();
  escribir(campo('Cuánto hay de verdad'), '7');
  await bajaDelEstante(5);
  await llegaLaVenta(5, antes);
  // The stock fell from 12 to 7, but the sale that explains it is older than the count, so there
  // is nothing to ask.
  expect(falta()).toEqual([]);
  await bajaDelEstante(2);
  await llegaLaVenta(2, computadora.ahora());
  expect(textos('.mov-momento span')).toEqual(['Mientras contabas salieron 2 pz.']);
  tocar(boton('Conté antes de eso'));
  tocar(boton('Guardar conteo'));
  await alDia();
  computadora.pasar(3000);
  // The earlier sale lowers the system amount to 7, which matches the 7 counted. The later 2 come
  // off afterwards, leaving 5, and no loss is created.
  expect(t().conteos).toMatchObject([{ sistema: 7, real: 7, dif: 0, final: 5 }]);
  expect([t().getProducto('l')?.stock, t().mermas]).toEqual([5, []]);
});

test('lo que se corrige mientras se cuenta no entró al estante', async () => {
  const { t, alDia, llega } = abrirConOtraCaja();
  escribir(campo('Cuánto hay de verdad'), '15');
  // Stock goes from 12 to 15 with the same 3 marked as adjusted, so it is not taken for goods that
  // arrived during the count.
  await act(async () => llega('productos', (lista) => lista.map((p) => ({ ...p, stock: 15, ajustado: 3 }))));
  expect(falta()).toEqual([]);
  tocar(boton('Guardar conteo'));
  await alDia();
  expect([t().getProducto('l')?.stock, t().conteos[0]?.dif]).toEqual([15, 0]);
});

test('un peso sin escribir no es cero, y lo que cuadra se anota sin preguntar', async () => {
  const { t, alDia } = abrir('f');
  const peso = campo('Peso, en kilos o gramos');
  escribir(peso, '0');
  // A written zero is a real count: all 9 kg are missing, so a reason is required. Clearing the
  // field asks for the amount instead.
  expect(falta()).toEqual(['Di por qué falta.']);
  escribir(peso, '');
  expect(falta()).toEqual(['Escribe cuánto hay de verdad.']);
  // Read as grams: 9000 becomes 9 kg, which matches the stock.
  escribir(peso, '9000');
  tocar(boton('Guardar conteo'));
  await alDia();
  expect(t().conteos).toMatchObject([{ motivo: 'Cuadró', real: 9 }]);
});

test('una repisa se cuenta junta, con un motivo para los que no cuadren', async () => {
  const { t, alDia, existencia, vender } = abrir(null);
  tocar(document.querySelector<HTMLElement>('[role="switch"]')!);
  escanear('0750000000017');
  escanear('0750000000024');
  tocar(boton('Continuar'));
  escribir(campo('Lo que hay de Leche'), '12');
  escribir(campo('Lo que hay de Frijol'), '8.5');
  // Leche matches at 12 and needs no reason; Frijol has 8.5 against 9.
  expect(falta()).toEqual(['Frijol: Di por qué falta.']);
  tocar(boton('Cada uno el suyo'));
  tocar(
    [...document.querySelectorAll<HTMLElement>('[role="option"]')].find(
      (o) => o.textContent === 'Error de captura',
    )!,
  );
  // Moves a product that already matched, which makes it pending again until the moment of the
  // count is given.
  await vender('l', 1);
  expect(falta()).toEqual(['Leche: Di si contaste antes o después de ese movimiento.']);
  tocar(boton('Conté antes de eso'));
  tocar(boton('Guardar conteo'));
  expect(textos('.modal-mini p')).toEqual(['2 productos contados: 1 cuadran y 1 con diferencia.']);
  tocar(boton('Guardar'));
  await alDia();
  expect([existencia('l'), existencia('f')]).toEqual([11, 8.5]);
  // Leche was counted before the sale, so its difference is 0 although it ends at 11. Frijol lacks
  // 0.5 kg, but the reason chosen is a capture error, so the loss is 0 and not 0.5 × 24.
  expect(t().conteos.map((c) => [c.nombre, c.dif, c.perdida])).toEqual([
    ['Frijol', -0.5, 0],
    ['Leche', 0, 0],
  ]);
});
