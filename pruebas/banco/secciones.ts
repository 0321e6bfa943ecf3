import type { Programa } from '../ayudas/programa.ts';
import { compartir } from './compartidas.ts';
import { tareasAlHacer } from './tareasLargas.ts';

const SECCIONES = ['pos', 'fiado', 'inventario', 'abastecimiento', 'flujo-caja', 'reportes', 'resumen'];
const HASTA_DIBUJAR_MS = 2000;

/** Pasa por todas con su botón: en el mostrador, su tecla se escribiría en el buscador. */
async function recorrerSecciones({ pagina }: Programa): Promise<void> {
  for (const seccion of SECCIONES) {
    await pagina.locator(`.rail [data-modulo="${seccion}"]`).click();
    await pagina.waitForTimeout(HASTA_DIBUJAR_MS);
  }
}

/** Una fila de lo que la página trabaja al pasar de una sección a otra. */
export const alCambiarDeSeccion = compartir(({ programa }) =>
  tareasAlHacer(programa, () => recorrerSecciones(programa)),
);
