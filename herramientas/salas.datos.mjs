/**
 * Las salas del código, de abajo hacia arriba; cada una es una ruta y gana la más larga que abarque al archivo.
 * Una sala importa de sí misma y de lo que nombra. `paquetes: false`: ahí no entra ninguna librería.
 * `aparte`: cada carpeta de adentro es una sala que no ve a sus hermanas.
 */
const DATOS = ['src/base', 'src/reglas', 'src/state'];
const PANTALLA = ['src/ui/piezas', 'src/ui/temas', 'src/ui/marco', 'src/ui/secciones'];
const ALTAS = ['src/exportar', 'src/asistente', 'src/tutoriales', 'src/manual'];
const TODO_LO_DE_ABAJO = [...DATOS, ...PANTALLA];

/** Lo que una pieza sí toma de `src/state`: nada de esto sabe qué es una tienda. */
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
  'src/state': { importa: DATOS.slice(0, 2) },
  'src/ui/piezas': { importa: ['src/base', ...ESTADO_SIN_TIENDA] },
  'src/ui/temas': { importa: [...DATOS, ...PANTALLA.slice(0, 1)] },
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
export const CARPETA_DE_ICONOS = 'src/ui/piezas/iconos';
