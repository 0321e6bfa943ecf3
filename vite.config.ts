import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';
import { aligerarFirestore } from './herramientas/firestore/aligerar.ts';
import { licenciasDeTerceros } from './herramientas/licencias.mjs';

/**
 * Las hojas de estilo detienen el dibujo de todo lo que les sigue. Van después de la pantalla de carga,
 * que trae sus propios estilos, para que se vea desde el primer cuadro.
 */
const estilosDespuesDelArranque = (): Plugin => ({
  name: 'estilos-despues-del-arranque',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(html) {
      const hojas = html.match(/<link rel="stylesheet"[^>]*>/g) ?? [];
      const sinHojas = hojas.reduce((texto, hoja) => texto.replace(hoja, ''), html);
      return sinHojas.replace(
        '<div id="root">',
        `${hojas.join('\n    ').replaceAll(' crossorigin', '')}\n    <div id="root">`,
      );
    },
  },
});

export default defineConfig({
  // La ventana abre la página como archivo: las direcciones son relativas.
  base: './',
  envPrefix: ['FIREBASE_', 'ADMIN_FIREBASE_', 'TARVI_'],
  plugins: [react(), aligerarFirestore(), estilosDespuesDelArranque(), licenciasDeTerceros()],
  // Allá corre Firestore.
  worker: { format: 'es', plugins: () => [aligerarFirestore()] },
  server: { host: '127.0.0.1' },
  build: {
    target: 'chrome130',
    assetsInlineLimit: 0,
  },
});
