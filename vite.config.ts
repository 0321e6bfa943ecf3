import react from '@vitejs/plugin-react';
import { defineConfig, loadEnv, type Plugin } from 'vite';
import { ajustesDeLaPagina } from './herramientas/ayudas/ajustesDeLaPagina.mjs';
import { raiz } from './herramientas/ayudas/raiz.mjs';
import { aligerarFirestore } from './herramientas/firestore/aligerar.ts';
import { licenciasDeTerceros } from './herramientas/licencias.mjs';

/**
 * A la página, que cualquiera puede leer, solo entran los ajustes que `.env.ejemplo` nombra: quien construye puede tener
 * a la mano otros parecidos que administran la nube de todas las tiendas.
 */
const soloSusAjustes = (): Plugin => ({
  name: 'solo-sus-ajustes',
  config(_, { mode }) {
    const nombres = ajustesDeLaPagina();
    const dichos = loadEnv(mode, raiz, nombres);
    const define = Object.fromEntries(
      nombres.map((nombre) => [`import.meta.env.${nombre}`, JSON.stringify(dichos[nombre] ?? '')]),
    );
    return { envPrefix: [], define };
  },
});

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

/** Lo que se carga siempre al abrir, con todo lo suyo: en cincuenta archivos, pedir cada uno detendría la página. */
const PRIMERAS = /[\\/](Resumen|PuntoDeVenta|BuscadorGlobal|CapaDeGuia|ExportarPDF)\.tsx$/;

export default defineConfig({
  // La ventana abre la página como archivo: las direcciones son relativas.
  base: './',
  plugins: [
    soloSusAjustes(),
    react(),
    aligerarFirestore(),
    estilosDespuesDelArranque(),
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
    // Anunciar cada archivo antes de pedirlo tarda más que leerlo del disco; solo se anuncia lo que pide el primero.
    modulePreload: {
      polyfill: false,
      resolveDependencies: (_, archivos, { hostType }) => (hostType === 'html' ? archivos : []),
    },
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            // Cada uno se queda con lo que también usen los que siguen.
            { name: 'datos', tags: ['$initial'], priority: 2 },
            { name: 'ventana', test: /[\\/]src[\\/]ventana\.tsx$/, priority: 1 },
            { name: 'primeras', test: PRIMERAS },
          ],
        },
      },
    },
  },
});
