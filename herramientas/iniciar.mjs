/**
 * npm start: instala lo que falte, construye y abre Tarvi.
 *
 *   npm start                        la tienda de demostración
 *   npm start -- --nube              una tienda en la nube local
 *   npm start -- --datos CARPETA     como si fuera otra computadora
 */
import { join } from 'node:path';
import { arrancar } from './ayudas/arranque.mjs';
import { correr } from './ayudas/impedimento.mjs';
import { raiz } from './ayudas/raiz.mjs';
import { servir } from './ayudas/servir.mjs';

const PUERTO = 5180;

correr(() =>
  arrancar({
    async mostrar({ conPantalla, busqueda }) {
      if (conPantalla) return {};
      return { direccion: (await servir(join(raiz, 'construido/pagina'), PUERTO)) + busqueda };
    },
  }),
);
