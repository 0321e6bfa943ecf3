import { expect } from 'vitest';
import { PAUSA_DE_ENTER_MS } from '../../src/ui/secciones/pos/mostrador.datos.ts';
import { prueba } from '../ayudas/prueba.ts';
import { conCursor } from '../ayudas/teclado.ts';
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
    await pagina.keyboard.press('t');
    // Un Enter pegado al que abrió el cobro no cuenta.
    await pagina.waitForTimeout(PAUSA_DE_ENTER_MS);
    await pagina.keyboard.press('Enter');
    await expect.poll(() => monto.inputValue()).toBe('18.50');
    await pagina.keyboard.press('+');
    await expect.poll(() => monto.inputValue()).toBe('19.00');
    // Pegada a la cifra, como la teclea quien va de prisa.
    await pagina.keyboard.press('e');
    await caja.teclear('50');
    await pagina.getByText('Tu venta está vacía').waitFor();
    await expect
      .poll(() => nube.leerTodos(`${ruta}/ventas`))
      .toMatchObject([{ total: 19, recibido: 50, cambio: 31, pagos: [{ metodo: 'efectivo', monto: 19 }] }]);
  },
);
