import type { DocumentSnapshot, Timestamp } from '@firebase/firestore';
import { esRegistro, sinMarcas } from '../../base/registro.ts';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import { aplazar } from '../aplazar.ts';
import { REGLAS_FUSION } from './colecciones.datos.ts';
import { aMillonesimas } from './operaciones.ts';

/** Antes la hora no se anotaba: cualquiera es posterior. 0 es de lo que la nube todavía no tiene. */
const SIN_ANOTAR = 1;

export interface DocumentoLeido {
  orden: number;
  /** Cuándo lo escribió la nube por última vez, en millonésimas de segundo, y con qué lote. */
  hora: number;
  /** Cuándo llegó ahí por primera vez, si se sabe. */
  llego?: number;
  lote: string | undefined;
  valor: Record<string, unknown>;
  /** Los campos que casi nadie consulta, escritos: pasar un texto de un hilo a otro no toma tiempo. */
  doblados?: Readonly<Record<string, string>>;
}

/** El documento de la nube como lo usa la tienda: con fechas, con cifras limpias y sin lo que solo sirve para guardarlo. */
export function leerDocumento(campo: Coleccion, documento: DocumentSnapshot): DocumentoLeido {
  const guardado = documento.data() ?? {};
  const { __orden, __hora, __llego, __lote } = guardado;
  const datos = sinMarcas(guardado);
  const doblados: Record<string, string> = {};
  for (const union of REGLAS_FUSION[campo]?.uniones ?? []) {
    const entradas = datos[union];
    // Lo que no es un historial se queda a la vista: quien lo reciba verá que no se puede leer.
    if (!Array.isArray(entradas) || !entradas.every((entrada) => esRegistro(entrada) && tieneHora(entrada)))
      continue;
    delete datos[union];
    doblados[union] = JSON.stringify(entradas);
  }
  const valor = arreglar(campo, conFechas(datos) as Record<string, unknown>);
  if (campo === 'accesos') completarAcceso(valor, documento.id);
  return {
    orden: typeof __orden === 'number' ? __orden : 0,
    hora: enMicros(__hora) || SIN_ANOTAR,
    llego: enMicros(__llego),
    lote: typeof __lote === 'string' ? __lote : undefined,
    valor,
    doblados,
  };
}

/** Quien tiene acceso cuenta aunque su registro esté dañado: sin él, la tienda podría parecer sin contraseñas. */
function completarAcceso(valor: Record<string, unknown>, id: string): void {
  valor.id = id;
  if (typeof valor.nombre !== 'string') valor.nombre = '';
  if (!(valor.ultimaEntrada instanceof Date)) valor.ultimaEntrada = null;
}

/** El historial de casi ningún cliente se consulta: se acomoda cuando alguien lo lee. */
export function desdoblar({ valor, doblados }: DocumentoLeido): void {
  const porAbrir: Record<string, () => unknown> = {};
  for (const campo in doblados) {
    porAbrir[campo] = () => deNuevaAVieja(conFechas(JSON.parse(doblados[campo] as string)));
  }
  if (Object.keys(porAbrir).length > 0) aplazar(valor, porAbrir);
}

/** Una hora de la nube en millonésimas de segundo: dos lotes seguidos pueden caer en la misma milésima. */
export function enMicros(hora: unknown): number {
  const { seconds, nanoseconds } = (hora ?? {}) as Partial<Timestamp>;
  return seconds === undefined ? 0 : seconds * 1e6 + Math.floor((nanoseconds ?? 0) / 1000);
}

/** Lo que resulta de sumar y unir lo de varias computadoras, como se lee: se acomoda ahí mismo. */
export function arreglar(campo: Coleccion, valor: Record<string, unknown>): Record<string, unknown> {
  const regla = REGLAS_FUSION[campo];
  // La suma de incrementos deja colas binarias (0.30000000000000004).
  for (const cifra in regla?.seSuma) {
    if (regla.seSuma[cifra] && typeof valor[cifra] === 'number') valor[cifra] = aMillonesimas(valor[cifra]);
  }
  for (const campo in regla?.opcionales) valor[campo] ??= regla.opcionales[campo];
  for (const union of regla?.uniones ?? []) {
    if (union in valor) valor[union] = deNuevaAVieja(valor[union]);
  }
  if (regla?.profunda) limpiarCifras(valor);
  // Si dos computadoras pagaron cada una su parte, ninguna supo que con la otra quedaba pagada.
  if (campo === 'recepciones') valor.pagado = Number(valor.montoAbonado) >= Number(valor.total);
  return valor;
}

/** Cambia las horas de la nube por fechas ahí mismo: lo que entrega es nuevo y de nadie más. */
function conFechas(valor: unknown): unknown {
  if (typeof valor !== 'object' || valor === null) return valor;
  if (esHora(valor)) return new Date(valor.seconds * 1000 + valor.nanoseconds / 1e6);
  const partes = valor as Record<string, unknown>;
  for (const campo in partes) {
    const parte = partes[campo];
    if (typeof parte === 'object' && parte !== null) partes[campo] = conFechas(parte);
  }
  return valor;
}

/** Recién leída o desdoblada. Preguntar por su clase traería Firestore entero al hilo de la pantalla. */
const esHora = (valor: object): valor is Timestamp => 'nanoseconds' in valor && 'seconds' in valor;

const tieneHora = ({ fecha }: Record<string, unknown>): boolean =>
  typeof fecha === 'object' && fecha !== null && esHora(fecha);

function deNuevaAVieja(entradas: unknown): unknown {
  if (!Array.isArray(entradas) || entradas.length < 2) return entradas;
  const instantes = entradas.map((e) => instante(esRegistro(e) ? e.fecha : undefined));
  const enOrden = instantes.every((t, i) => i === 0 || (instantes[i - 1] as number) >= t);
  if (enOrden) return entradas;
  return entradas
    .map((entrada, i) => ({ entrada, t: instantes[i] as number }))
    .sort((a, b) => b.t - a.t)
    .map(({ entrada }) => entrada);
}

function instante(fecha: unknown): number {
  const t = fecha instanceof Date ? fecha.getTime() : new Date(fecha as string | number).getTime();
  return Number.isFinite(t) ? t : 0;
}

function limpiarCifras(registro: Record<string, unknown>): void {
  for (const campo in registro) {
    const valor = registro[campo];
    if (typeof valor === 'number') registro[campo] = aMillonesimas(valor);
    else if (esRegistro(valor)) limpiarCifras(valor);
  }
}
