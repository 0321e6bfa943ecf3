/** Un reporte de falla, en la cola de esta computadora. */
export interface Incidencia {
  id: string;
  firma: string;
  gravedad: 'grave' | 'leve';
  tipo: string;
  donde: string;
  modulo: string;
  mensaje: string;
  pila: string;
  version: string;
  plataforma: string;
  repeticiones: number;
  /** Milisegundos de la primera vez. */
  ocurrio: number;
}

export const LIMITES = {
  donde: 80,
  modulo: 40,
  mensaje: 400,
  pila: 3000,
  version: 20,
  plataforma: 80,
} as const;
const LARGO_CORTO = 20;
const MAX_REPETICIONES = 9999;

export const recortar = (texto: unknown, largo: number): string =>
  String(texto ?? '')
    .trimEnd()
    .slice(0, largo);

const SIEMPRE_RUIDO =
  /resizeobserver loop|chrome-extension:\/\/|client is offline|failed to get document because/i;
const RUIDO_SIN_RED = /loading chunk \d+ failed|dynamically imported module/i;

/** Lo que no es una falla de Tarvi: avisos del navegador y lo que pasa por no tener internet. */
export const esRuido = (mensaje: unknown): boolean => {
  const texto = String(mensaje ?? '');
  return texto === '' || SIEMPRE_RUIDO.test(texto) || (!navigator.onLine && RUIDO_SIN_RED.test(texto));
};

/** La misma falla en el mismo lugar firma igual aunque cambien sus números. */
export function firmaDe(donde: string, mensaje: string): string {
  const [renglon = ''] = mensaje.split('\n', 1);
  const texto = `${donde}|${renglon}`.toLowerCase().replace(/\d+/g, '#');
  let hash = 0x811c9dc5;
  for (let i = 0; i < texto.length; i++) hash = Math.imul(hash ^ texto.charCodeAt(i), 0x01000193);
  return (hash >>> 0).toString(36);
}

const entero = (valor: unknown, siFalta: number): number =>
  typeof valor === 'number' && Number.isFinite(valor) ? Math.round(valor) : siFalta;

/** Como llega a soporte. Lo guardado pudo haberlo escrito otra versión: se vuelve a medir todo. */
export const datosParaSubir = (incidencia: Partial<Incidencia>, tiendaId: string | null) => ({
  firma: recortar(incidencia.firma, LARGO_CORTO),
  gravedad: incidencia.gravedad === 'grave' ? 'grave' : 'leve',
  tipo: recortar(incidencia.tipo, LARGO_CORTO) || 'error',
  donde: recortar(incidencia.donde, LIMITES.donde),
  modulo: recortar(incidencia.modulo, LIMITES.modulo),
  mensaje: recortar(incidencia.mensaje, LIMITES.mensaje),
  pila: recortar(incidencia.pila, LIMITES.pila),
  version: recortar(incidencia.version, LIMITES.version),
  plataforma: recortar(incidencia.plataforma, LIMITES.plataforma),
  repeticiones: Math.min(MAX_REPETICIONES, Math.max(1, entero(incidencia.repeticiones, 1))),
  ocurrio: entero(incidencia.ocurrio, Date.now()),
  tiendaId,
  estado: 'nueva',
});
