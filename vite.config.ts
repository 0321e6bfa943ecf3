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

const AL_FINAL_DE_LA_CABEZA = 'document.head.appendChild(link)';

/**
 * Las hojas de cada sección llegan una por una, también mientras alguien escribe. Después de las de arranque solo se
 * suman; antes, la página vuelve a cargar sus letras y se acomoda entera con cada una.
 */
const estilosDeSeccionAlFinal = (): Plugin => ({
  name: 'estilos-de-seccion-al-final',
  apply: 'build',
  transform: {
    filter: { id: /vite\/preload-helper/ },
    handler(codigo) {
      if (!codigo.includes(AL_FINAL_DE_LA_CABEZA)) this.error('Vite ya no agrega así las hojas de estilo.');
      return codigo.replace(AL_FINAL_DE_LA_CABEZA, "document.getElementById('root').before(link)");
    },
  },
});

export default defineConfig({
  // La ventana abre la página como archivo: las direcciones son relativas.
  base: './',
  envPrefix: ['FIREBASE_', 'ADMIN_FIREBASE_', 'TARVI_'],
  plugins: [
    react(),
    aligerarFirestore(),
    estilosDespuesDelArranque(),
    estilosDeSeccionAlFinal(),
    licenciasDeTerceros(),
  ],
  // Allá corre Firestore.
  worker: { format: 'es', plugins: () => [aligerarFirestore()] },
  server: { host: '127.0.0.1' },
  build: {
    target: 'chrome130',
    assetsInlineLimit: 0,
    // Cada hoja que llega después hace acomodar la ventana entera otra vez, con alguien esperando en el mostrador.
    cssCodeSplit: false,
    // Anunciar cada archivo antes de pedirlo tarda más que leerlo del disco.
    modulePreload: false,
  },
});
