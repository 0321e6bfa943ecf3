/** La ticketera, el cajón y la báscula de esta computadora, para todas las pantallas. */
export {
  ajustarAparato,
  leerAjustesAparatos,
  suscribirAjustesAparatos,
  useAjustesAparatos,
} from './ajustes.ts';
export {
  aparatosAlCobrar,
  type FallaAlCobrar,
  imprimirCopia,
  planAlCobrar,
  reimprimirUltimoTicket,
  reimprimirVenta,
  type UltimoTicket,
  ultimoTicket,
  useUltimoTicket,
} from './alCobrar.ts';
export {
  type Arreglo,
  type SintomaTicketera,
  siguienteArreglo,
  unidadPorProporcion,
} from './arreglos.ts';
export { avisoFueraDeCatalogo } from './avisoFueraDeCatalogo.ts';
export { escucharBascula, type PesoEnVivo } from './bascula.ts';
export { pedirBitacora, ultimoResultadoAparato } from './bitacora.ts';
export { basculaDesdeHallazgo } from './candidatos.ts';
export { conectarMisAparatos, type ResultadoDeConectar } from './conectar.ts';
export { imprimirCorte, imprimirDocumento, imprimirEnTicketera, imprimirPrueba } from './imprimir.ts';
export {
  type EstadoDelReporte,
  interrogarAparato,
  interrogarConAvance,
  useSeInterroga,
} from './interrogar.ts';
export {
  basculaLista,
  cajonListo,
  dibujaWindows,
  queFaltaAlAparato,
  ticketeraLista,
  useAparatosListos,
} from './listos.ts';
export { MENSAJES_APARATO } from './mensajes.datos.ts';
export * from './opciones.datos.ts';
export {
  abrirCajonDeDinero,
  buscarAparatos,
  buscarBasculaConectada,
  imprimirPaginasPrueba,
  instalarTicketeraUSB,
  pesarAhora,
  probarDireccion,
  reconocerTicketera,
  usarTicketeraEnRed,
} from './ordenes.ts';
export { type FallaDeAparato, hayPuenteAparatos, mensajeDeAparato, puenteAparatos } from './puente.ts';
export { pulsoCajonPorMovimiento, tocaPulsoCajon } from './pulsoCajon.ts';
export { reportarFalloAparato, useReportesEnviados } from './reportes.ts';
export { resumenDeHallazgos } from './resumenDeHallazgos.ts';
export type { AjustesAparatos, AjustesBascula, AjustesCajon, AjustesTicketera } from './sanearAjustes.ts';
export { armarComprobanteAbono, armarEstadoDeCuentaTicket } from './ticketCliente.ts';
export { armarTicketCorte } from './ticketCorte.ts';
export { armarTicketVenta, type DatosDelTicket } from './ticketVenta.ts';
