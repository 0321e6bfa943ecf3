/*
 * Describes, as plain data, how the Manual explains PDF reports, both the quick export and the
 * workshop. Two wrappers add the way in and the way out around each explanation's own steps,
 * except for two that write the whole path because they stop on the workshop's start page. The
 * targets are declared once and shared, so the same element can be a step's condition, its
 * highlight and its click. Workshop steps really add pieces to a sheet, which is why the list of
 * topics wraps these explanations with the calls that set the person's document aside and bring it
 * back.
 */
import { conVentasDeEjemplo } from '../../tutoriales/comunes/ejemplos.ts';
import {
  agregarDatos,
  cuadroDelLienzo,
  enExportador,
  PASO_ABRIR_EXPORTAR_PDF,
  PASO_ELEGIR_TALLER,
  PASO_INICIO_DEL_TALLER,
  PASO_SALIR_DEL_EXPORTADOR,
  PASO_TEMA_VENTAS,
  PASOS_ENTRAR_AL_TALLER,
  PASOS_SALIR_DEL_TALLER,
  pasosAgregarAlLienzo,
} from '../../tutoriales/comunes/taller.ts';
import { alumbrarEn, buscado, clicEn, enVentana } from '../../tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

/**
 * Lit together with FECHAS to show the two ways of choosing days. No explanation clicks it, so the
 * period already chosen in the export is not changed by these steps.
 */
const HOY = enExportador('.exp-opcion', 'Hoy');
/**
 * Same class as HOY, told apart by its text. pdf-fechas lights it when the text says to touch it
 * but does not click, so the calendar it mentions is described and not opened.
 */
const FECHAS = enExportador('.exp-opcion', 'Fechas específicas');
/**
 * All the boxes as one target. They are pointed at and never ticked here, so the person's
 * selection stays as it was.
 */
const CASILLAS = enExportador('.exp-casilla', undefined, { todos: true });
/**
 * Matched by its label, which must follow the button's text. It is lit in pdf-comun and is the
 * only target of pdf-ver; neither opens the preview.
 */
const VER_LA_HOJA = enExportador('button', 'Ver cómo sale la hoja');
/**
 * Only lit, at the word guardar: pdf-comun ends by leaving the export, without saving a file.
 */
const GUARDAR = enExportador('button', 'Guardar PDF');

/**
 * An input has no text of its own to match, so it is found by its aria-label; changing that label
 * in the screen breaks this target. The steps point at it and write nothing.
 */
const NOMBRE_DE_LA_HOJA = enExportador('[aria-label="Nombre de esta hoja"]');
/**
 * Lit at the end of the chart explanation and in the tour of the workshop, but never clicked, so
 * the example sheet is not added to the document by these steps.
 */
const AGREGAR_AL_PDF = enExportador('button', 'Agregar al PDF');
/**
 * The whole sheet, for steps that talk about it and not about one piece. taller-acomodar also uses
 * it as condition.
 */
const HOJA = enExportador('.lz-hoja');
/**
 * The same class serves the menu of Gráfica and the one of Rápido, so what it finds depends on
 * which button was clicked before. taller-rapido spreads it with opcional added, leaving this one
 * as it is for the chart shapes.
 */
const DESPLEGABLE = enExportador('.ta-desplegable');
/**
 * Kept as a selector and not as a finished target because it is combined with different texts.
 * With no text it asks whether there is any card in the menu; with Líneas, Dona or Columnas it
 * picks that one. Starting from the menu's class leaves out cards elsewhere on the screen.
 */
const FORMA = '.ta-desplegable .ta-tarjeta';
/**
 * Its click opens the shapes that the next step of taller-grafica waits for through si. That first
 * step goes through conVentasDeEjemplo, since a chart needs sales to show.
 */
const GRAFICA = enExportador('button', 'Gráfica');
/**
 * Condition, target and click of the first step of taller-lista. The two steps after it rely on
 * the window that this click opens.
 */
const LISTA = enExportador('button', 'Lista uno por uno');
/**
 * Works as a switch: one click opens the ready-made sheets and another closes them. The first step
 * of taller-rapido sets the mark rapido and keeps that second click in deshaz; the next step
 * closes the menu itself and clears the mark. If the button was not found, the mark is not set and
 * the closing step does not apply, which avoids opening the menu by mistake.
 */
const RAPIDO = enExportador('button', 'Rápido');

/**
 * Stays as target through the four steps of the questions, because the content changes while the
 * box remains. After a click on SIGUIENTE it is lit again, to draw attention to the new question.
 */
const PREGUNTAS = enVentana('.ta-asis-cuerpo');
/**
 * Guards and moves the chart questions. The first click leads to whom the chart is about and the
 * second to the days; the third step repeats it until GRAFICAR appears, four times at most, so the
 * whole path takes up to 1 + 1 + 4 = 6 clicks. Asking for GRAFICAR instead of a fixed number lets
 * the questions in between vary.
 */
const SIGUIENTE = enVentana('button', 'Siguiente');
/**
 * First the sign that the questions are over, then the button to click, in that order within one
 * step. Its click puts the data in the chart that the last step shows on the sheet.
 */
const GRAFICAR = enVentana('button', 'Graficar');
/**
 * Its presence tells that the list window is open, so it is the condition of both steps that
 * happen inside. It is pointed at but not clicked: the explanation ends with Cancelar, and the
 * piece stays empty on the sheet, as the text tells the person.
 */
const PONER_LA_LISTA = enVentana('button', 'Poner la lista');

/**
 * Opens the export, plays the given steps and leaves, so callers write only what is particular to
 * them: the three steps of pdf-comun become five. Both ends are single steps and go in without
 * spreading. Explanations wrapped this way must not close the export themselves, because the last
 * step does it.
 */
const enElReporteRapido = (...pasos: readonly PasoDeTutorial[]): readonly PasoDeTutorial[] => [
  PASO_ABRIR_EXPORTAR_PDF,
  ...pasos,
  PASO_SALIR_DEL_EXPORTADOR,
];

/**
 * Same idea for the workshop, but the way in and the way out are lists and need spreading. Callers
 * count on a sheet being open when their first step starts: taller-nombres points straight at the
 * sheet's name. A caller that stops on the start page cannot use this wrapper.
 */
const enElTaller = (...pasos: readonly PasoDeTutorial[]): readonly PasoDeTutorial[] => [
  ...PASOS_ENTRAR_AL_TALLER,
  ...pasos,
  ...PASOS_SALIR_DEL_TALLER,
];

/**
 * taller writes out its way in because it pauses on the start page to explain the subjects and
 * shortcuts before PASO_TEMA_VENTAS goes on to a sheet. taller-resumen stays on that start page,
 * so it leaves with PASO_SALIR_DEL_EXPORTADOR and not with the steps that leave a sheet. In
 * taller-grafica the order matters: choosing Columnas puts an empty chart on the sheet, Agregar
 * datos opens the questions, and each step checks through si for what the previous one should have
 * left. pasosAgregarAlLienzo returns a list, hence the spreads.
 */
export const TEMA_PDF: TemaDelManual = {
  id: 'pdf',
  titulo: 'Reportes en PDF',
  desc: 'La exportación común y el taller avanzado',
  tutoriales: [
    crearExplicacion(
      'pdf-comun',
      'Hacer un reporte en PDF',
      'reportes',
      'pdf reporte imprimir documento exportar hago saco imprimo guardar ventas hoja contador mandar mando enviar',
      enElReporteRapido(
        {
          di: 'Primero escoges de qué días. Puede ser hoy, o las fechas que tú quieras.',
          foco: [HOY, FECHAS],
        },
        {
          di: 'Luego marcas lo que quieres que lleve. Con Marcar todo, las escoges de un toque.',
          foco: CASILLAS,
          durante: [alumbrarEn('con marcar', enExportador('button', 'Marcar todo'))],
        },
        {
          di: 'Le pones nombre al archivo, y ves cómo queda. Si te gusta, tocas Guardar PDF.',
          foco: enExportador('[aria-label="Nombre del archivo"]'),
          durante: [alumbrarEn('ves cómo', VER_LA_HOJA), alumbrarEn('guardar', GUARDAR)],
        },
      ),
    ),
    crearExplicacion(
      'taller',
      'El taller de PDF avanzado',
      'reportes',
      'pdf avanzado taller grafica a la medida armar armo reporte propio hacer hago',
      [
        PASO_ABRIR_EXPORTAR_PDF,
        PASO_ELEGIR_TALLER,
        PASO_INICIO_DEL_TALLER,
        {
          di: 'Primero escoges de qué va la hoja: de toda la tienda, de unos productos, de tus clientes, de tus proveedores…',
          foco: enExportador('.ta-seccion-cab', undefined, { todos: true }),
        },
        {
          di: 'Estos botones te llevan directo a lo más usado, como las ventas o los gastos.',
          foco: enExportador('.mv-chip', undefined, { todos: true }),
        },
        PASO_TEMA_VENTAS,
        {
          di: 'Arriba le pones nombre a la hoja. Cuando ya esté, tocas Agregar al PDF.',
          foco: NOMBRE_DE_LA_HOJA,
          durante: [alumbrarEn('agregar', AGREGAR_AL_PDF)],
        },
        {
          di: 'Con estos botones la llenas: gráficas, tablas, listas o notas. Si traes prisa, Rápido la llena por ti.',
          foco: [
            GRAFICA,
            ...['Tabla', 'Cifras'].map((texto) => enExportador('button', texto)),
            LISTA,
            ...['Cuadro de texto', 'Cuadros ya hechos'].map((texto) => enExportador('button', texto)),
            RAPIDO,
          ],
          durante: [alumbrarEn('rápido', RAPIDO)],
        },
        ...PASOS_SALIR_DEL_TALLER,
      ],
    ),
    crearExplicacion(
      'taller-grafica',
      'Crear una gráfica en el taller',
      'reportes',
      'grafica crear taller pdf linea barras creo hacer hago poner pongo dona columnas',
      enElTaller(
        conVentasDeEjemplo(
          {
            di: 'Toco Gráfica, y me pregunta de qué forma la quiero.',
            foco: GRAFICA,
            durante: [clicEn('toco', GRAFICA)],
          },
          { hay: 'ventas' },
        ),
        {
          si: enExportador(FORMA),
          di: 'Con líneas ves cómo sube y baja. Con la dona, qué parte pone cada quien. Y las columnas son para comparar: escojo esas.',
          foco: DESPLEGABLE,
          durante: [
            alumbrarEn('líneas', enExportador(FORMA, 'Líneas')),
            alumbrarEn('la dona', enExportador(FORMA, 'Dona')),
            alumbrarEn('las columnas', enExportador(FORMA, 'Columnas')),
            clicEn('escojo', enExportador(FORMA, 'Columnas')),
          ],
        },
        {
          si: cuadroDelLienzo('grafica'),
          di: 'Ya está en la hoja, pero vacía. Toco Agregar datos.',
          foco: cuadroDelLienzo('grafica'),
          durante: [clicEn('toco', agregarDatos('grafica'))],
        },
        {
          si: enVentana('.ta-metrica'),
          di: 'Son unas preguntas, y arriba dice en cuál vas. La primera es qué quieres ver. Tomo la que está primero.',
          foco: PREGUNTAS,
          durante: [
            alumbrarEn('arriba', enVentana('.ta-pasos')),
            clicEn('tomo', enVentana('.ta-metrica', undefined, { n: 0 })),
          ],
        },
        {
          si: SIGUIENTE,
          di: 'Toco Siguiente. Ahora me pregunta de quién. Como esta hoja es de toda la tienda, ya viene escogido.',
          foco: PREGUNTAS,
          durante: [clicEn('toco', SIGUIENTE), alumbrarEn('de quién', PREGUNTAS)],
        },
        {
          si: SIGUIENTE,
          di: 'Otra vez Siguiente, y escoges de qué días. Si pones otros más, salen juntos para compararlos.',
          foco: PREGUNTAS,
          durante: [clicEn('siguiente', SIGUIENTE), alumbrarEn('escoges', PREGUNTAS)],
        },
        {
          si: SIGUIENTE,
          di: 'Avanzo, y me enseña cómo va a quedar. Si está bien, toco Graficar.',
          foco: PREGUNTAS,
          durante: [clicEn('avanzo', SIGUIENTE, { hasta: GRAFICAR, max: 4 }), clicEn('toco', GRAFICAR)],
        },
        {
          si: cuadroDelLienzo('grafica'),
          di: 'Ahí está tu gráfica. La arrastras para moverla, y de una esquina la haces más grande. Con Agregar al PDF se queda la hoja.',
          foco: cuadroDelLienzo('grafica'),
          durante: [alumbrarEn('con agregar', AGREGAR_AL_PDF)],
        },
      ),
    ),
    crearExplicacion(
      'taller-nombres',
      'Cambiar los nombres en el taller',
      'reportes',
      'nombre titulo renombrar texto taller pdf cambio pongo poner hoja grafica tabla',
      enElTaller(
        { di: 'El nombre de la hoja lo cambias aquí arriba.', foco: NOMBRE_DE_LA_HOJA },
        {
          di: 'Adentro de la hoja, tocas dos veces un título y lo escribes a tu manera. También los nombres de una gráfica o de una tabla.',
          foco: HOJA,
        },
        {
          di: 'Y aquí va el título de todo el documento.',
          foco: enExportador('[aria-label="Título del documento"]'),
        },
      ),
    ),
    crearExplicacion(
      'taller-texto',
      'Agregar notas y texto al PDF',
      'reportes',
      'texto nota escribir cuadro de texto agrego escribo pongo poner comentario hoja',
      enElTaller(
        ...pasosAgregarAlLienzo(
          'Cuadro de texto',
          'texto',
          'Para escribir algo en la hoja, pongo un cuadro de texto.',
          'Aquí escribes tu nota. Si la pones encima de una gráfica, las letras se acomodan a su alrededor.',
          [],
        ),
      ),
    ),
    crearExplicacion(
      'taller-rapido',
      'Armar un reporte con un toque',
      'reportes',
      'rapido plantilla automatico taller armo hacer hago pdf facil listo solo',
      enElTaller(
        {
          si: RAPIDO,
          marca: 'rapido',
          deshaz: [{ clic: RAPIDO }],
          di: 'Toco Rápido, y salen unas hojas ya hechas. Escoges una y se llena sola. Después le cambias lo que quieras.',
          foco: RAPIDO,
          durante: [clicEn('toco', RAPIDO), alumbrarEn('escoges', { ...DESPLEGABLE, opcional: true })],
        },
        {
          cuando: 'rapido',
          limpia: 'rapido',
          di: 'Ahorita no uso ninguna: las cierro.',
          foco: RAPIDO,
          durante: [clicEn('las cierro', RAPIDO)],
        },
      ),
    ),
    crearExplicacion(
      'pdf-secciones',
      'Elegir qué va en tu reporte',
      'reportes',
      'elijo escoger escojo quitar quito poner pongo partes pdf ventas gastos fiado inventario',
      enElReporteRapido({
        di: 'Cada casilla es una parte del reporte. Marcas las que quieras que salgan, y quitas las demás.',
        foco: CASILLAS,
      }),
    ),
    crearExplicacion(
      'pdf-fechas',
      'Un reporte de fechas que tú elijas',
      'reportes',
      'pdf dias mes semana pasado periodo calendario escoger escojo elegir elijo cambiar hacer hago',
      enElReporteRapido({
        di: 'Aquí escoges de qué días. Si los quieres de tal fecha a tal fecha, tocas Fechas específicas y sale un calendario.',
        foco: [HOY, FECHAS],
        durante: [alumbrarEn('tocas', FECHAS)],
      }),
    ),
    crearExplicacion(
      'pdf-ver',
      'Ver cómo sale la hoja antes de guardarla',
      'reportes',
      'veo pdf reporte revisar reviso vista previa imprimir imprimo queda quedo',
      enElReporteRapido({
        di: 'Con este botón ves la hoja tal como va a salir. Así la revisas antes de guardarla o de imprimirla.',
        foco: VER_LA_HOJA,
      }),
    ),
    crearExplicacion(
      'taller-tabla',
      'Poner una tabla en el taller',
      'reportes',
      'pongo agregar agrego hacer hago crear creo pdf columnas renglones productos',
      enElTaller(
        ...pasosAgregarAlLienzo(
          'Tabla',
          'tabla',
          'Toco este botón, y pongo una tabla en la hoja.',
          'Todavía está vacía. Con Agregar datos escoges qué lleva. Después, a cada columna le cambias el nombre si quieres.',
        ),
      ),
    ),
    crearExplicacion(
      'taller-cifras',
      'Poner cifras grandes en el taller',
      'reportes',
      'pongo numeros total totales agregar agrego pdf hoja cantidad ventas resumen',
      enElTaller(
        ...pasosAgregarAlLienzo(
          'Cifras',
          'cifras',
          'Toco este botón, y pongo las cuentas en grande. Es lo primero que se ve en la hoja.',
          'Con Agregar datos escoges cuáles: lo vendido, la ganancia, los gastos. Cada una lleva su nombre.',
        ),
      ),
    ),
    crearExplicacion(
      'taller-lista',
      'Hacer una lista producto por producto',
      'reportes',
      'lista uno por uno taller pdf producto ficha renglon ventas mermas surtidos hago poner pongo',
      enElTaller(
        {
          si: LISTA,
          di: 'Toco Lista uno por uno. Sirve para ver cada venta, cada merma o cada pedido en su renglón.',
          foco: LISTA,
          durante: [clicEn('toco', LISTA)],
        },
        {
          si: PONER_LA_LISTA,
          di: 'Dices de qué: de toda la tienda, o de unos productos. Escojo las mermas. Y de este lado, de cuándo.',
          foco: enVentana('.modal-h'),
          durante: [
            alumbrarEn('de toda', enVentana('button', 'Toda la tienda')),
            clicEn('escojo', enVentana('button', 'Mermas, una por una')),
            alumbrarEn('de este lado', enVentana('button', 'Últimos 30 días', { opcional: true })),
          ],
        },
        {
          si: PONER_LA_LISTA,
          di: 'Con este botón la lista queda en la hoja. Esta la cancelo: su cuadro se queda vacío, y lo borras con Quitar.',
          foco: PONER_LA_LISTA,
          durante: [clicEn('la cancelo', enVentana('button', 'Cancelar'))],
        },
      ),
    ),
    crearExplicacion(
      'taller-acomodar',
      'Acomodar las piezas en la hoja',
      'reportes',
      'acomodo mover muevo arrastrar hacer hago mas grande chico tamaño agrandar dibujo ordenar pdf taller grafica',
      enElTaller(
        ...pasosAgregarAlLienzo(
          'Cifras',
          'cifras',
          'De ejemplo, pongo unas cifras.',
          'Para moverlas, las arrastras. Para hacerlas más grandes, las jalas de una esquina. Así como las dejes, salen en el PDF.',
          [alumbrarEn('una esquina', buscado('.exp .lz-el-cifras .lz-asa', undefined, { opcional: true }))],
        ),
        {
          si: HOJA,
          di: 'Si pones mucho y no cabe en una hoja de papel, sigue en la otra. Nada sale cortado.',
          foco: HOJA,
        },
      ),
    ),
    crearExplicacion(
      'taller-resumen',
      'Ordenar las hojas de tu documento',
      'reportes',
      'ordeno acomodar acomodo mover muevo quitar quito borrar carpeta pdf taller reporte',
      [
        PASO_ABRIR_EXPORTAR_PDF,
        PASO_ELEGIR_TALLER,
        PASO_INICIO_DEL_TALLER,
        {
          di: 'Aquí están las hojas de tu PDF, como van a salir. Las arrastras para cambiarlas de lugar. También las juntas en carpetas, o las quitas.',
          foco: enExportador('.rs-cab'),
          durante: [
            alumbrarEn(
              'las arrastras',
              enExportador(':is(.rs-arbol, .rs-vacia)', undefined, { opcional: true }),
            ),
          ],
        },
        PASO_SALIR_DEL_EXPORTADOR,
      ],
    ),
  ],
};
