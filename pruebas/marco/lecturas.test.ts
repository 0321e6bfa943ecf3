import { expect } from 'vitest';
import { SECCIONES } from '../../src/reglas/configuracion/secciones.ts';
import { prueba } from '../ayudas/prueba.ts';
import { recorrerConLector } from './recorrido.ts';

// Lo que se agregue después también se recorre: nadie tiene que anotarse aquí. El dueño no tiene "Mi cuenta".
for (const { id, nombre } of SECCIONES.filter((seccion) => seccion.id !== 'cuenta')) {
  prueba(
    `${nombre}: un código escaneado no cambia nada donde no se espera`,
    { timeout: 600_000 },
    async ({ abrir }) => {
      const programa = await abrir({ banco: 'abierta', entorno: { TARVI_APARATOS_ESCALA: '0.1' } });
      programa.responderDialogo('');
      expect(await recorrerConLector(programa, id)).toEqual([]);
    },
  );
}
