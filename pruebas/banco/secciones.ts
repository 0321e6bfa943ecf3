import type { Programa } from '../ayudas/programa.ts';

/** Punto de venta, Fiado, Inventario, Abastecimiento, Flujo de caja, Reportes y Resumen. */
const SECCIONES = ['1', '2', '3', '4', '5', '6', '8'];
const HASTA_DIBUJAR_MS = 2000;

/** Pasa por todas con su tecla. */
export async function recorrerSecciones({ pagina }: Programa): Promise<void> {
  for (const tecla of SECCIONES) {
    await pagina.keyboard.press(tecla);
    await pagina.waitForTimeout(HASTA_DIBUJAR_MS);
  }
}
