import type { TextoLegal } from './documentos.ts';
import { FECHA_DOCUMENTOS_LEGALES } from './identidadLegal.ts';

/** Se lee desde la configuración; no se acepta. */
export const LICENCIAS_DE_TERCEROS: TextoLegal = {
  id: 'licencias',
  titulo: 'Licencias de software de terceros',
  articulo: 'las',
  resumen: 'Los componentes de código abierto con los que está hecho Tarvi y sus licencias.',
  cambios: '',
  version: '1',
  fecha: FECHA_DOCUMENTOS_LEGALES,
  intro: 'Tarvi está hecho con componentes de código abierto. Gracias a quienes los escriben.',
  secciones: [
    {
      id: 'componentes',
      titulo: 'Componentes principales',
      parrafos: [
        [
          'Electron — licencia MIT',
          'Chromium — licencia BSD de tres cláusulas',
          'Node.js — licencia MIT',
          'React — licencia MIT',
          'Firebase JavaScript SDK — licencia Apache 2.0',
          'Motion — licencia MIT',
          'electron-updater — licencia MIT',
          'serialport — licencia MIT',
          'echarts — licencia Apache 2.0',
          '@e965/xlsx — licencia Apache 2.0',
          'Tabler Icons — licencia MIT',
          'Letra Inter — licencia SIL Open Font 1.1',
          'Letra Archivo — licencia SIL Open Font 1.1',
        ],
      ],
    },
    {
      id: 'textos',
      titulo: 'Textos completos',
      parrafos: [
        'El texto completo de cada licencia se genera con cada versión a partir de lo que el programa incluye. Está en Configuración › Acerca de Tarvi, con el botón «Textos completos».',
      ],
    },
  ],
};
