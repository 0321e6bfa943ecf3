import {
  arrayUnion,
  type DocumentReference,
  deleteField,
  FieldPath,
  increment,
  type WriteBatch,
} from 'firebase/firestore';
import { esRegistro } from '../../base/registro.ts';
import type { OperacionDeCampo, OperacionDeDocumento, Ruta } from './operaciones.ts';

export interface Escritura {
  documento: DocumentReference;
  operacion: OperacionDeDocumento;
  orden: number;
  /** El documento no existía para esta computadora: lleva también su número de orden. */
  nuevo: boolean;
}

/**
 * Lo que se pone y se quita nombra sus campos exactos, para reemplazar registros enteros. Lo que se suma y
 * se une va aparte y sin nombrarlos: nombrado, la nube borraría el campo antes de sumar.
 */
export function escribirEnLote(lote: WriteBatch, { documento, operacion, orden, nuevo }: Escritura): void {
  if (operacion.tipo === 'borrar') {
    lote.delete(documento);
    return;
  }
  if (operacion.tipo === 'crear') {
    lote.set(documento, { ...(paraLaNube(operacion.datos) as object), __orden: orden });
    return;
  }
  const fijos = operacion.cambios.filter((c) => c.op === 'poner' || c.op === 'quitar');
  const sumas = operacion.cambios.filter((c) => c.op === 'sumar' || c.op === 'unir');
  if (nuevo) fijos.push({ ruta: ['__orden'], op: 'poner', valor: orden });
  if (fijos.length > 0) {
    lote.set(documento, armar(fijos), { mergeFields: fijos.map((c) => new FieldPath(...c.ruta)) });
  }
  if (sumas.length > 0) lote.set(documento, armar(sumas), { merge: true });
}

function armar(cambios: readonly OperacionDeCampo[]): Record<string, unknown> {
  const datos: Record<string, unknown> = {};
  for (const cambio of cambios) ponerEnRuta(datos, cambio.ruta, valorDe(cambio));
  return datos;
}

function valorDe(cambio: OperacionDeCampo): unknown {
  if (cambio.op === 'quitar') return deleteField();
  if (cambio.op === 'sumar') return increment(cambio.valor);
  if (cambio.op === 'unir') return arrayUnion(...cambio.valor.map(paraLaNube));
  return paraLaNube(cambio.valor);
}

function ponerEnRuta(datos: Record<string, unknown>, ruta: Ruta, valor: unknown): void {
  let lugar = datos;
  for (const campo of ruta.slice(0, -1)) {
    if (!Object.hasOwn(lugar, campo)) lugar[campo] = {};
    lugar = lugar[campo] as Record<string, unknown>;
  }
  lugar[ruta.at(-1) as string] = valor;
}

/** La nube rechaza lo que no tiene valor: se omite en los registros y es null en las listas. */
export function paraLaNube(valor: unknown): unknown {
  if (Array.isArray(valor)) return valor.map((v) => (v === undefined ? null : paraLaNube(v)));
  if (!esRegistro(valor)) return valor;
  const registro: Record<string, unknown> = {};
  for (const campo in valor) if (valor[campo] !== undefined) registro[campo] = paraLaNube(valor[campo]);
  return registro;
}
