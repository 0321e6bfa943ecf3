import type { Fila } from './filas.ts';
import { hastaVerse } from './mostrador.ts';

export default {
  nombre: 'De ir a Inventario a ver sus productos',
  unidad: 'ms',
  async medir({ programa }) {
    const { pagina } = programa;
    await pagina.locator('.rail [data-modulo="cuenta"], .rail [data-modulo="sucursales"]').first().click();
    await pagina.waitForTimeout(2000);
    return hastaVerse(programa, { tecla: '3', donde: '.inv-tabla' }, () => pagina.keyboard.press('3'));
  },
} satisfies Fila;
