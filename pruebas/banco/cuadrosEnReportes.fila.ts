/*
 * Takes the longest frame from asking for Reportes until four seconds later.
 */
import { cuadroMasLargo } from './cuadroMasLargo.ts';
import type { Fila } from './filas.ts';

const HASTA_DIBUJAR_MS = 4000;

export default {
  nombre: 'El cuadro más largo al abrir Reportes',
  unidad: 'ms',
  async medir({ programa }) {
    const { pagina } = programa;
    // Rows are repeated on the same window, so without leaving first, a later run could find
    // Reportes already open.
    await pagina.locator('.rail [data-modulo="sucursales"]').click();
    await pagina.waitForTimeout(2000);
    return cuadroMasLargo(programa, async () => {
      await pagina.locator('.rail [data-modulo="reportes"]').click();
      await pagina.waitForTimeout(HASTA_DIBUJAR_MS);
    });
  },
} satisfies Fila;
