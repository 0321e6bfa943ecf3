/**
 * npm run dev: abre Tarvi con la página viva, que se actualiza al guardar un archivo de src/.
 * Acepta las opciones de npm start. Lo que cambie en host/ pide volver a correrlo.
 */
import { arrancar } from './ayudas/arranque.mjs';
import { correr } from './ayudas/impedimento.mjs';
import { raiz } from './ayudas/raiz.mjs';

correr(() =>
  arrancar({
    partes: ['host', 'escritorio'],
    async mostrar({ busqueda }) {
      const { createServer } = await import('vite');
      const servidor = await createServer({ root: raiz, clearScreen: false });
      await servidor.listen();
      const direccion = new URL(busqueda, servidor.resolvedUrls.local[0]).href;
      return { direccion, argumentos: ['--dev'], entorno: { TARVI_SERVIDOR_PAGINA: direccion } };
    },
  }),
);
