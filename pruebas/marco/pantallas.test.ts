import { expect } from 'vitest';
import { revisarAccesibilidad } from '../ayudas/accesibilidad.ts';
import { contarEnters, escanearAlVuelo, revisarLecturas } from '../ayudas/lecturas.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import { recorrer } from './recorrido.ts';

// Cada sección es un proyecto de pruebas/vitest.config.ts: así corren una al lado de otra.
const seccion = process.env.SECCION!;

prueba(
  `${seccion}: en todas sus pantallas, un código que no se espera no cambia nada y cualquiera puede leer y tocar`,
  { timeout: 600_000 },
  async ({ abrir }) => {
    const programa = await abrir({ banco: 'abierta', entorno: { TARVI_APARATOS_ESCALA: '0.1' } });
    programa.responderDialogo('');
    await contarEnters(programa);
    const revisiones = [revisarLecturas, ({ pagina }: Programa) => revisarAccesibilidad(pagina)];
    const fallas = await recorrer(programa, seccion, revisiones, escanearAlVuelo);
    expect(fallas).toEqual([]);
  },
);
