import { expect } from 'vitest';
import { SECCIONES } from '../../src/reglas/configuracion/secciones.ts';
import { revisarAccesibilidad } from '../ayudas/accesibilidad.ts';
import { contarEnters, escanearAlVuelo, revisarLecturas } from '../ayudas/lecturas.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import { recorrer } from './recorrido.ts';

// Lo que se agregue después también se recorre: nadie tiene que anotarse aquí. El dueño no tiene "Mi cuenta".
for (const { id, nombre } of SECCIONES.filter((seccion) => seccion.id !== 'cuenta')) {
  prueba(
    `${nombre}: en todas sus pantallas, un código que no se espera no cambia nada y cualquiera puede leer y tocar`,
    { timeout: 600_000 },
    async ({ abrir }) => {
      const programa = await abrir({ banco: 'abierta', entorno: { TARVI_APARATOS_ESCALA: '0.1' } });
      programa.responderDialogo('');
      await contarEnters(programa);
      const revisiones = [revisarLecturas, ({ pagina }: Programa) => revisarAccesibilidad(pagina)];
      const fallas = await recorrer(programa, id, revisiones, escanearAlVuelo);
      expect(fallas).toEqual([]);
    },
  );
}
