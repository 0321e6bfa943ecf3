/*
 * Turns each device code into the sentence the user reads, and sorts some codes by who has to act.
 * The `Record` type requires a message for every `CodigoAparato`, so a new code does not compile
 * until it has one. The two lists share no code: one holds what the shop can solve itself, the
 * other what support needs in detail. A code such as `SeCorto` is in neither. Both are typed as
 * `readonly string[]` so that any string can be looked up, while `satisfies` still rejects a
 * misspelled code.
 */
import type { CodigoAparato } from '../../base/tipos/aparatos.ts';

/**
 * Shared by `NoSePudo` and `SoloEnWindows`, so editing it changes what is read for both.
 * `NoSePudo` is also what `interrogarAparato` returns when it cannot prepare a record, so the
 * sentence has to stay general. Other messages repeat facts kept elsewhere and must be changed
 * along with them: the network port 9100, also in `PUERTO_DE_RED`, the three drawer signals, and
 * the quoted names «Conectar mis aparatos» and «Dibujar el ticket con Windows».
 */
const NO_SE_PUDO = 'No se pudo. Revisa que el aparato esté encendido y conectado.';

/** Qué pasó y qué hacer, para cada código. Es la frase que se lee en todas las pantallas. */
export const MENSAJES_APARATO: Readonly<Record<CodigoAparato, string>> = {
  SoloEnLaApp: 'Los aparatos solo se conectan desde la aplicación de escritorio.',
  FaltaConfigurar: 'Falta terminar de configurarlo.',
  FaltaImpresora: 'Elige la impresora.',
  FaltaDireccion: 'Escribe la dirección del aparato en tu red (por ejemplo 192.168.1.50).',
  PuertoDeRedInvalido: 'Ese puerto de red no es válido. En las ticketeras casi siempre es 9100.',
  FaltaPuerto: 'Elige el puerto COM.',
  VelocidadInvalida: 'Esa velocidad no es válida.',
  ConexionInvalida: 'La conexión está incompleta.',

  Rechazada: 'Hay un equipo en esa dirección, pero no aceptó la conexión. Revisa la dirección y el puerto.',
  SinRespuesta: 'No respondió. Revisa que esté encendido, con papel y bien conectado.',
  DireccionNoExiste: 'Esa dirección no existe en tu red.',
  SeCorto: 'La conexión se cortó a medias. Inténtalo de nuevo.',
  PuertoOcupado:
    'Otro programa está usando ese puerto. Ciérralo (el programa de la báscula o de la impresora) e inténtalo de nuevo.',
  PuertoNoExiste:
    'Ese puerto ya no está. ¿Se desconectó el cable o se apagó el Bluetooth? Toca «Conectar mis aparatos».',
  PuertoDeLaBascula: 'Ese puerto es el de la báscula: dos aparatos no pueden compartir el mismo.',
  SinSoporteSerie:
    'En este equipo no se pudieron cargar los puertos COM. La red y el USB como impresora siguen funcionando.',
  NoSePudo: NO_SE_PUDO,

  SoloEnWindows: NO_SE_PUDO,
  SinColaDeWindows:
    'No se pudo usar la cola de impresión de Windows. Prueba con «Dibujar el ticket con Windows».',
  ImpresoraNoExiste:
    'Windows ya no tiene esa impresora. Toca «Conectar mis aparatos» para buscarla otra vez.',
  ImpresoraNoAceptaDirecto:
    'Esa impresora no acepta impresión directa. Enciende «Dibujar el ticket con Windows».',
  SinPermiso: 'Windows no dio permiso para usar esa impresora.',
  SinPermisoInstalar:
    'Windows no dejó instalar la ticketera: hace falta el permiso de administrador. Pídele a quien administra esta computadora que la instale con el disco o el programa que trae, y después vuelve a tocar «Conectar mis aparatos».',
  ColaAtorada:
    'Windows tiene tickets atorados y la ticketera desconectada. Revisa el cable USB y que esté encendida.',
  SeQuedoEnCola:
    'El ticket se quedó en la cola de Windows: la ticketera no lo recibió. Se canceló para que no salga después. Revisa que esté encendida y conectada, y vuelve a imprimir.',

  NadaQueImprimir: 'No hay nada que imprimir.',
  SinTicket: 'Todavía no hay una venta de esta sesión que imprimir.',
  SinCorte: 'Todavía no hay un corte cerrado que imprimir.',
  SinPapel: 'La ticketera no tiene papel. Ponle un rollo nuevo y vuelve a imprimir.',
  TapaAbierta: 'La tapa de la ticketera está abierta. Ciérrala bien y vuelve a imprimir.',
  PapelAtorado: 'El papel se atoró en la ticketera. Ábrela, acomoda el rollo y vuelve a imprimir.',
  TicketeraFueraDeLinea: 'La ticketera está fuera de línea. Revisa que tenga papel y la tapa cerrada.',
  TicketeraConError: 'La ticketera marca un error. Apágala y vuelve a encenderla.',
  TicketeraNoContesta:
    'La ticketera no contestó a ninguna velocidad. Muchas solo imprimen y no contestan: imprime la hoja de prueba para comprobarla.',
  TicketeraNoEntiende: 'La ticketera no imprime bien lo que le manda Tarvi.',
  CajonNecesitaDirecto:
    'Con el ticket dibujado por Windows, Tarvi no puede abrir el cajón. Actívalo en las preferencias de la impresora.',
  CajonNoAbre:
    'El cajón no abrió con ninguna de las tres señales. Revisa que su cable esté bien metido en la ticketera (el conector parecido al del teléfono) y que el cajón no tenga la llave puesta. Soporte ya está enterado.',

  BasculaCallada: 'La báscula no manda nada. Revisa la velocidad y cómo se le pide el peso.',
  BasculaMuda:
    'No llegó nada de la báscula, en ninguna forma. Revisa el cable, que esté encendida y que sea el puerto correcto. Hay básculas sin salida de datos.',
  BasculaIlegible: 'La báscula manda datos, pero en un formato que Tarvi todavía no reconoce.',
  PesoNegativo: 'La báscula marca bajo cero. Quítale el peso y ponla en ceros.',
  Sobrecarga: 'La báscula marca sobrecarga.',
  PesoNoCoincide: 'El peso que leyó Tarvi no es el que marca la báscula.',
};

/** Lo que la tienda arregla sola: soporte no tiene nada que hacer. */
export const CODIGOS_SIN_REPORTE: readonly string[] = [
  'SoloEnLaApp',
  'FaltaConfigurar',
  'FaltaImpresora',
  'FaltaDireccion',
  'FaltaPuerto',
  'ConexionInvalida',
  'NadaQueImprimir',
  'SinTicket',
  'SinCorte',
  'SinPapel',
  'TapaAbierta',
  'CajonNecesitaDirecto',
] satisfies CodigoAparato[];

/** Estos llegan a soporte con todo lo que contestó el aparato, no como una falla cualquiera. */
export const CODIGOS_PARA_SOPORTE: readonly string[] = [
  'BasculaIlegible',
  'PesoNoCoincide',
  'TicketeraNoEntiende',
] satisfies CodigoAparato[];
