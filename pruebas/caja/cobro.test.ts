/*
 * Drives the checkout by keyboard through three awkward sales: a card payment that ends up in
 * cash, a page crash halfway through a split payment, and a click that could steal the cursor.
 * Each test scans one product, waits for it on the ticket and opens the checkout with Enter. The
 * first two then read the stored sale from the cloud, and the last one looks only at the screen.
 */
import { expect } from 'vitest';
import { LEER_MS } from '../../src/ui/componentes/teclado/enter.ts';
import { prueba } from '../ayudas/prueba.ts';
import { conCursor, irASeccion } from '../ayudas/teclado.ts';
import { abrirTurno, LA_ESQUINA, REFRESCO } from '../ayudas/tienda.ts';

prueba(
  'la tarjeta no pasa y paga con un billete: lo que se teclea toma el lugar del monto exacto',
  async ({ abrirTienda }) => {
    const productos = [{ ...REFRESCO, precio: 18.5 }];
    const { nube, ruta, abrirCaja } = await abrirTienda({ config: LA_ESQUINA, productos });
    const caja = await abrirCaja({ banco: '' });
    const { pagina } = caja;
    await abrirTurno(caja);
    await conCursor(pagina.getByLabel('Buscar producto'));
    await caja.escanear(REFRESCO.codigo);
    await pagina.getByText('1 producto', { exact: true }).waitFor();
    await pagina.keyboard.press('Enter');

    const monto = pagina.getByLabel('Monto recibido');
    await conCursor(monto);
    // The t key chooses card, and the Enter below fills in the exact amount, 18.50.
    await pagina.keyboard.press('t');
    // Un Enter pegado al que abrió el cobro no cuenta.
    await pagina.waitForTimeout(LEER_MS);
    await pagina.keyboard.press('Enter');
    await expect.poll(() => monto.inputValue()).toBe('18.50');
    // The plus key raises the charge itself, not just the field: 18.50 becomes 19.00, and the sale
    // is stored with a total of 19.
    await pagina.keyboard.press('+');
    await expect.poll(() => monto.inputValue()).toBe('19.00');
    // Pegada a la cifra, como la teclea quien va de prisa.
    await pagina.keyboard.press('e');
    // The field still holds 19.00, so the 50 has to replace it. Change is 50 - 19 = 31, and the
    // payment is stored as 19, not as the 50 handed over.
    await caja.teclear('50');
    await pagina.getByText('Tu venta está vacía').waitFor();
    await expect
      .poll(() => nube.leerTodos(`${ruta}/ventas`))
      .toMatchObject([{ total: 19, recibido: 50, cambio: 31, pagos: [{ metodo: 'efectivo', monto: 19 }] }]);
  },
);

prueba(
  'la página se cae con la mitad pagada: al volver solo falta lo que faltaba',
  async ({ abrirTienda }) => {
    const productos = [{ ...REFRESCO, precio: 18.5 }];
    const { nube, ruta, abrirCaja } = await abrirTienda({ config: LA_ESQUINA, productos });
    const caja = await abrirCaja({ banco: '' });
    await abrirTurno(caja);
    await conCursor(caja.pagina.getByLabel('Buscar producto'));
    await caja.escanear(REFRESCO.codigo);
    await caja.pagina.getByText('1 producto', { exact: true }).waitFor();
    await caja.pagina.keyboard.press('Enter');
    await conCursor(caja.pagina.getByLabel('Monto recibido'));
    // Pays 10 of 18.50, which leaves the checkout open with 8.50 to go.
    await caja.teclear('10');
    await caja.pagina.getByText('Efectivo $10.00').waitFor();
    // Lo que se guarda espera un momento.
    await caja.pagina.waitForTimeout(500);
    await caja.tumbarPagina();

    const { pagina } = caja;
    await pagina.getByText('Efectivo $10.00').waitFor();
    await conCursor(pagina.getByLabel('Monto recibido'));
    await pagina.keyboard.press('t');
    // 10 in cash plus 8.50 by card makes 18.50, so the sale closes only if the first payment
    // outlived the crash.
    await caja.teclear('8.50');
    await pagina.getByText('Tu venta está vacía').waitFor();
    const pagos = [
      { metodo: 'efectivo', monto: 10 },
      { metodo: 'tarjeta', monto: 8.5 },
    ];
    await expect.poll(() => nube.leerTodos(`${ruta}/ventas`)).toMatchObject([{ total: 18.5, pagos }]);

    // Ya cobrado, el siguiente ticket igual empieza de cero.
    await caja.escanear(REFRESCO.codigo);
    await pagina.getByText('1 producto', { exact: true }).waitFor();
    await pagina.keyboard.press('Enter');
    await conCursor(pagina.getByLabel('Monto recibido'));
    // count() does not wait, so the cursor check above is what makes sure the new checkout is
    // already open.
    expect(await pagina.getByText('Cobro en curso').count()).toBe(0);
  },
);

prueba('tocar otra cosa del cobro no se lleva el cursor: lo que se teclea es el monto', async ({ abrir }) => {
  const caja = await abrir({ banco: 'abierta' });
  const { pagina } = caja;
  await irASeccion(pagina, 'pos');
  await caja.escanear('7501055310241');
  await pagina.getByText('1 producto', { exact: true }).waitFor();
  await pagina.keyboard.press('Enter');
  const monto = pagina.getByLabel('Monto recibido');
  await conCursor(monto);
  // The heading takes no typing, and nothing puts the cursor back afterwards: the keys below must
  // still reach the amount.
  await pagina.getByRole('heading', { name: 'Cobrar' }).click();
  await pagina.keyboard.press('t');
  // Por tarjeta no se da cambio: de más se queda en lo que falta.
  await pagina.keyboard.type('2000', { delay: 60 });
  // The 2000 typed is cut to the 18.00 owed.
  expect(await monto.inputValue()).toBe('18.00');
  await pagina.getByRole('button', { name: /^Efectivo/ }).click();
  // La diagonal está arriba del 8: se rozó.
  await caja.teclear('8/00');
  await pagina.getByText('pagó $800.00').waitFor();
});
