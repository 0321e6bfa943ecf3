/**
 * Las salas del código, de abajo hacia arriba. Cada una importa de sí misma y de las que nombra.
 * `paquetes: false`: ahí no entra ninguna librería.
 */
const PAGINA = ['src/base', 'src/reglas', 'src/state', 'src/ui'];
const ALTAS = ['src/exportar', 'src/asistente', 'src/services', 'src/tutoriales', 'src/manual'];

export const SALAS = {
  'src/base': { importa: [], paquetes: false },
  'src/reglas': { importa: ['src/base'], paquetes: false },
  'src/state': { importa: PAGINA.slice(0, 2) },
  'src/ui': { importa: PAGINA.slice(0, 3) },
  ...Object.fromEntries(ALTAS.map((sala) => [sala, { importa: [...PAGINA, ...ALTAS] }])),
  src: { importa: [...PAGINA, ...ALTAS] },
  host: { importa: ['src/base'] },
  plataforma: { importa: ['src/base', 'src/reglas'] },
};

/** Las carpetas de src/ui que usa cualquiera; las demás son secciones y no se importan entre sí. */
export const COMPARTIDAS = [
  'acceso',
  'avisos',
  'ayuda',
  'caja',
  'capas',
  'comunes',
  'controles',
  'devoluciones',
  'dinero',
  'estilos',
  'guiado',
  'iconos',
  'lector',
  'legal',
  'marco',
  'mesa',
  'movimiento',
  'periodo',
  'piezas',
  'productos',
  'ventanas',
];

export const PAQUETE_DE_ICONOS = '@tabler/icons-react';
