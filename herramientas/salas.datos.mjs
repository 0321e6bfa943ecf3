/**
 * Las salas del código, de abajo hacia arriba; cada una es una ruta y gana la más larga que abarque al archivo.
 * Una sala importa de sí misma y de lo que nombra. `paquetes: false`: ahí no entra ninguna librería.
 * `aparte`: cada carpeta de adentro es una sala que no ve a sus hermanas. `carpeta/*` son sus archivos sueltos.
 */
const DATOS = ['src/base', 'src/reglas', 'src/state'];
const PANTALLA = ['src/ui/componentes', 'src/ui/compartido', 'src/ui/marco', 'src/ui/secciones'];
const ALTAS = ['src/exportar', 'src/asistente', 'src/tutoriales', 'src/manual'];
const TODO_LO_DE_ABAJO = [...DATOS, ...PANTALLA];

/**
 * Las carpetas de `src/state`, de abajo hacia arriba: cada una conoce solo a las anteriores. Los archivos sueltos de
 * `src/state` no saben de ninguna, y los usan todas.
 */
const ESTADO = [
  'apariencia',
  'navegacion',
  'tutorial',
  'recuperacion',
  // Cómo se lee, se junta y se ordena un registro; quién lo oye, y dónde se escribe.
  'documento',
  'oyente',
  'repositorio',
  'respaldo',
  'nube',
  'legal',
  'incidencias',
  'sesion',
  'accesos',
  // Lo que comparten las acciones, ellas, y la tienda que las junta.
  'nucleo',
  'acciones',
  'tienda',
  'atajos',
  'ia',
  'importacion',
  'actualizaciones',
  'fichasAparatos',
  'aparatos',
  'correos',
  'dispositivos',
  // La tienda, en la pantalla.
  'publicar',
].map((carpeta) => `src/state/${carpeta}`);
const SUELTOS_DE_ESTADO = 'src/state/*';
const CARPETAS_DE_ESTADO = Object.fromEntries(
  ESTADO.map((carpeta, i) => [
    carpeta,
    { importa: ['src/base', 'src/reglas', SUELTOS_DE_ESTADO, ...ESTADO.slice(0, i)] },
  ]),
);

/** Lo que un componente sí toma de `src/state`: nada de esto sabe qué es una tienda. */
const ESTADO_SIN_TIENDA = [
  'src/state/apariencia',
  'src/state/incidencias',
  'src/state/navegacion',
  'src/state/recuperacion',
  'src/state/aplazar.ts',
  'src/state/enTiempoLibre.ts',
  'src/state/memoriaLocal.ts',
  'src/state/valorVivo.ts',
];

export const SALAS = {
  'src/base': { importa: [], paquetes: false },
  'src/reglas': { importa: ['src/base'], paquetes: false },
  'src/state': { importa: [...DATOS.slice(0, 2), 'src/state/navegacion'] },
  ...CARPETAS_DE_ESTADO,
  'src/ui/componentes': { importa: ['src/base', ...ESTADO_SIN_TIENDA] },
  'src/ui/compartido': { importa: [...DATOS, ...PANTALLA.slice(0, 1)] },
  'src/ui/marco': { importa: [...DATOS, ...PANTALLA.slice(0, 2)] },
  'src/ui/secciones': { importa: [...DATOS, ...PANTALLA.slice(0, 3)], aparte: true },
  'src/ui/muestrario': { importa: [...TODO_LO_DE_ABAJO, ...ALTAS] },
  'src/exportar': { importa: TODO_LO_DE_ABAJO },
  'src/asistente': { importa: [...TODO_LO_DE_ABAJO, 'src/exportar'] },
  'src/tutoriales': { importa: TODO_LO_DE_ABAJO },
  'src/manual': { importa: [...TODO_LO_DE_ABAJO, 'src/tutoriales'] },
  src: { importa: [...TODO_LO_DE_ABAJO, 'src/ui/muestrario', ...ALTAS] },
  host: { importa: ['src/base'] },
  plataforma: { importa: ['src/base', 'src/reglas'] },
};

export const PAQUETE_DE_ICONOS = '@tabler/icons-react';
export const CARPETA_DE_ICONOS = 'src/ui/componentes/iconos';
