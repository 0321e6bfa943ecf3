/*
 * Builds the guided steps that open the PDF exporter, enter the workshop where a sheet is put
 * together, add a box to the sheet and leave again. The steps are plain data: phrase, element to
 * highlight and clicks, so nothing here touches the page by itself. Selectors that go through
 * `enExportador` match inside `.exp` and ignore similar buttons elsewhere. The entry list ends
 * with a topic's sheet open, which is where the exit list begins.
 */
import { alumbrarEn, buscado, clicEn } from '../pasos/armar.ts';
import type { AccionEnFrase, Buscado, PasoDeTutorial } from '../pasos/tipos.ts';

/** Sacar un PDF desde Reportes, y el taller donde se arma una hoja. */

export const enExportador: typeof buscado = (sel, texto, extra) => buscado(`.exp ${sel}`, texto, extra);

export const ABRIR_PDF = '[data-guia=rp-pdf]';
export const COMUN = '[data-guia=tab-comun]';
export const TALLER = '[data-guia=tab-avanzada]';
const ATRAS = enExportador('button', 'Atrás');
const TEMAS = enExportador('.ta-seccion-cab');
const PREGUNTA = enExportador('.ta-salir');
export const REGRESAR = enExportador('button', 'Regresar');
const VENTAS = enExportador('.mv-chip', 'Ventas');

/**
 * The second click picks the `tab-comun` tab, so the next step starts from the same tab whichever
 * one the exporter opened on.
 */
export const PASO_ABRIR_EXPORTAR_PDF: PasoDeTutorial = {
  di: 'Abro Exportar a PDF.',
  foco: ABRIR_PDF,
  tras: [{ clic: ABRIR_PDF }, { clic: COMUN, antes: 150 }],
};

export const PASO_ELEGIR_TALLER: PasoDeTutorial = {
  di: 'Elijo la exportación avanzada, que es un taller para armar tu hoja.',
  foco: TALLER,
  tras: [{ clic: TALLER }],
};

/**
 * With `hasta`, the click repeats until the topic headings show, so it climbs out from any depth
 * within the press limit.
 */
export const PASO_INICIO_DEL_TALLER: PasoDeTutorial = {
  si: ATRAS,
  di: 'Primero regreso al inicio del taller.',
  foco: ATRAS,
  tras: [{ clic: ATRAS, hasta: TEMAS }],
};

/** Cada "Atrás" sube un nivel; con una hoja a medias, antes pregunta. */
export const PASO_ATRAS_A_TEMAS: PasoDeTutorial = {
  si: ATRAS,
  di: 'Con Atrás regresas a los temas.',
  foco: ATRAS,
  tras: [{ clic: ATRAS, hasta: buscado('.exp :is(.ta-seccion-cab, .ta-salir)') }],
};

/**
 * The second action presses Atrás just while the topics are not showing; if the first click
 * already led there, it presses nothing.
 */
export const PASO_SALIR_SIN_AGREGAR: PasoDeTutorial = {
  si: PREGUNTA,
  di: 'Como esta hoja no está en el PDF, te pregunto: la agregas, te quedas o sales sin ella. Era de ejemplo, así que salgo sin agregarla.',
  foco: PREGUNTA,
  durante: [
    clicEn('salgo', enExportador('.ta-salir button', 'Salir sin agregar')),
    { en: 'sin agregarla', clic: ATRAS, hasta: TEMAS },
  ],
};

export const PASO_SALIR_DEL_EXPORTADOR: PasoDeTutorial = {
  di: 'Y de aquí sales con Regresar, o con la tecla Escape.',
  foco: REGRESAR,
  tras: [{ clic: REGRESAR }],
};

export const PASO_TEMA_VENTAS: PasoDeTutorial = {
  di: 'Elijo un tema, por ejemplo las ventas, y se abre su hoja.',
  foco: VENTAS,
  tras: [{ clic: VENTAS }],
};

export const PASOS_ENTRAR_AL_TALLER: readonly PasoDeTutorial[] = [
  PASO_ABRIR_EXPORTAR_PDF,
  PASO_ELEGIR_TALLER,
  PASO_INICIO_DEL_TALLER,
  PASO_TEMA_VENTAS,
];

/**
 * Order matters: Atrás stops at the topics or at the question, the middle step answers the
 * question if it came up, and the exporter closes last.
 */
export const PASOS_SALIR_DEL_TALLER: readonly PasoDeTutorial[] = [
  PASO_ATRAS_A_TEMAS,
  PASO_SALIR_SIN_AGREGAR,
  PASO_SALIR_DEL_EXPORTADOR,
];

/**
 * `tipo` is pasted into the class name, so it must match the suffix the canvas uses.
 */
export const cuadroDelLienzo = (tipo: string): Buscado => enExportador(`.lz-el-${tipo}`);
/** Está en el cuadro vacío; con datos dice otra cosa. */
export const agregarDatos = (tipo: string): Buscado => enExportador(`.lz-el-${tipo} button`, 'Agregar datos');

/** `poner` dice "pongo"; `explicar`, "agregar datos", si no se dan otras acciones. `tipo`: grafica, tabla, cifras, texto. */
export const pasosAgregarAlLienzo = (
  boton: string,
  tipo: string,
  poner: string,
  explicar: string,
  durante: readonly AccionEnFrase[] = [
    alumbrarEn('agregar datos', { ...agregarDatos(tipo), opcional: true }),
  ],
): PasoDeTutorial[] => {
  const agregar = enExportador('button', boton);
  return [
    { si: agregar, di: poner, foco: agregar, durante: [clicEn('pongo', agregar)] },
    { si: cuadroDelLienzo(tipo), di: explicar, foco: cuadroDelLienzo(tipo), durante },
  ];
};
