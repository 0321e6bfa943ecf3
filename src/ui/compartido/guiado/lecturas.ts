import { aCentavos, aPesos, enterosSiPieza, leerNumero, problemaDeCifra } from '../../../base/dinero.ts';
import { aMedianoche, claveDia, diasEntre, fechaDeClaveDia } from '../../../base/fechas.ts';
import { fechaConAnio, fechaSinAnio } from '../../../base/formatos.ts';
import type { Cantidad, Centavos, ClaveDia, Pesos } from '../../../base/tipos/comunes.ts';
import { partesDelPago } from '../../../reglas/caja/repartoDelPago.ts';
import { type ConUnidad, unidadBaseProducto } from '../../../reglas/productos/unidades.ts';
import type { DatosDeFlujo } from './tipos.ts';

/** Cómo se lee lo que se contesta en una tarea guiada. */

export const textoDe = (valor: unknown): string => {
  if (typeof valor === 'number') return Number.isFinite(valor) ? String(valor) : '';
  return typeof valor === 'string' ? valor.trim() : '';
};

/** De lo que ya se sabía al pedirlo: a quién o a qué se refiere; null si no se dijo. */
export const idDe = (valor: unknown): string | null => (typeof valor === 'string' && valor ? valor : null);

/** De lo que ya se sabía: una de las respuestas que hay; cualquier otra cosa se pregunta. */
export const unaDe = <T extends string>(valor: unknown, respuestas: readonly T[]): T | null =>
  respuestas.find((respuesta) => respuesta === valor) ?? null;

/** null si no es un número, o no puede ser. */
export function numeroEscrito(escrito: unknown): number | null {
  const texto = textoDe(escrito).replace(',', '.');
  return problemaDeCifra(texto) ? null : leerNumero(texto);
}

/** "12,5" es doce y medio; 0 si no es un número. */
export const leerDecimal = (escrito: unknown): number => numeroEscrito(escrito) ?? 0;

/** Cuánto se escribió de un producto. Lo que no es un número, o parte una pieza, es null: se vuelve a preguntar. */
export function leerCantidad(escrito: unknown, producto: ConUnidad | null | undefined): Cantidad | null {
  const cantidad = numeroEscrito(escrito);
  return cantidad !== null && enterosSiPieza(unidadBaseProducto(producto), cantidad) ? cantidad : null;
}

/** Todavía puede ser el principio de un número: "-", ".". */
const POR_EMPEZAR = /^\s*[-+.,]?\s*$/;

/** Por qué lo escrito no se entiende; null si se entiende, o apenas empieza. */
export const problemaDeLoEscrito = (escrito: unknown): string | null =>
  numeroEscrito(escrito) !== null || POR_EMPEZAR.test(textoDe(escrito))
    ? null
    : (problemaDeCifra(escrito) ?? 'Escribe solo el número.');

/** De dónde salió el dinero: del cajón, parte de él, de lo guardado, o lo puso alguien. */
export type FuenteDePago = 'caja' | 'mixto' | 'guardado' | 'tercero';

export interface PartesDelPago {
  montoDesdeCaja: Pesos;
  montoExterno: Pesos;
}

export function repartirPago(fuente: unknown, monto: Pesos, enCaja: Pesos): PartesDelPago {
  const modo = fuente === 'caja' || fuente === 'mixto' ? fuente : 'externo';
  const totalC = aCentavos(monto);
  const topeC: Centavos = Math.min(totalC, Math.max(0, aCentavos(enCaja)));
  const { desdeCajaC, externoC } = partesDelPago(modo, { totalC, topeC });
  return { montoDesdeCaja: aPesos(desdeCajaC), montoExterno: aPesos(externoC) };
}

export function etiquetaFuente(fuente: unknown, dueno?: unknown): string | null {
  if (fuente === 'caja') return 'Del cajón de hoy';
  if (fuente === 'mixto') return 'Parte del cajón, parte de lo guardado';
  if (fuente === 'guardado') return 'De ventas guardadas de otros días';
  return fuente === 'tercero' ? `Lo puso ${textoDe(dueno) || 'alguien'}` : null;
}

export function fuenteCompleta(datos: DatosDeFlujo, monto: Pesos, enCaja: Pesos, clave = 'fuente'): boolean {
  const fuente = datos[clave];
  if (!fuente) return false;
  if (fuente === 'caja') return monto <= enCaja;
  return fuente !== 'tercero' || textoDe(datos.dueno) !== '';
}

export const diaISO = (fecha: unknown): ClaveDia | '' =>
  fecha instanceof Date && !Number.isNaN(fecha.getTime()) ? claveDia(fecha) : '';

export const leerDiaISO = (valor: unknown): Date | null => fechaDeClaveDia(textoDe(valor));

export const inicioDeHoy = (): Date => aMedianoche(new Date());

export const diasDelRango = (desde: Date | null, hasta: Date | null): number =>
  desde && hasta ? diasEntre(desde, hasta) + 1 : 0;

/** "Del 3 al 15 de noviembre"; el año solo si no es este. */
export function textoDeRango(desdeISO: unknown, hastaISO: unknown, ahora: Date = new Date()): string {
  const desde = leerDiaISO(desdeISO);
  const hasta = leerDiaISO(hastaISO);
  if (!desde) return '';
  const deOtroAnio = [desde, hasta].some((dia) => dia && dia.getFullYear() !== ahora.getFullYear());
  const escribir = deOtroAnio ? fechaConAnio : fechaSinAnio;
  if (!hasta) return `Desde el ${escribir(desde)}`;
  if (claveDia(desde) === claveDia(hasta)) return `El ${escribir(desde)}`;
  const mismoMes = desde.getMonth() === hasta.getMonth() && desde.getFullYear() === hasta.getFullYear();
  return `Del ${mismoMes ? desde.getDate() : escribir(desde)} al ${escribir(hasta)}`;
}
