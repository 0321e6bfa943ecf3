import {
  arrayUnion,
  type DocumentReference,
  deleteField,
  FieldPath,
  increment,
  serverTimestamp,
  type WriteBatch,
} from '@firebase/firestore/lite';
import { esRegistro } from '../../base/registro.ts';
import type { OperacionDeCampo, Ruta } from '../documento/operaciones.ts';
import type { Escritura } from './diario.ts';

/**
 * Lo que se pone y se quita nombra sus campos exactos, para reemplazar registros enteros. Lo que se suma y
 * se une va aparte y sin nombrarlos: nombrado, la nube borraría el campo antes de sumar.
 */
export function escribirEnLote(
  lote: WriteBatch,
  documento: DocumentReference,
  { operacion, orden, nuevo }: Escritura,
  clave: string,
): void {
  if (operacion.tipo === 'borrar') {
    lote.delete(documento);
    return;
  }
  const crea = operacion.tipo === 'crear';
  // Los registros de la tienda dicen qué traen ya, para quien los reciba.
  const marcas = orden !== undefined && {
    __hora: serverTimestamp(),
    __lote: clave,
    ...((crea || nuevo) && { __orden: orden, __llego: serverTimestamp() }),
  };
  if (crea) {
    lote.set(documento, { ...(paraLaNube(operacion.datos) as object), ...marcas });
    return;
  }
  const seSuma = ({ op }: OperacionDeCampo) => op === 'sumar' || op === 'unir';
  const sumas = operacion.cambios.filter(seSuma);
  const fijos = operacion.cambios.filter((cambio) => !seSuma(cambio));
  if (fijos.length > 0) {
    lote.set(documento, armar(fijos), { mergeFields: fijos.map((c) => new FieldPath(...c.ruta)) });
  }
  if (sumas.length > 0 || marcas) lote.set(documento, { ...armar(sumas), ...marcas }, { merge: true });
}

function armar(cambios: readonly OperacionDeCampo[]): Record<string, unknown> {
  const datos: Record<string, unknown> = {};
  for (const cambio of cambios) ponerEnRuta(datos, cambio.ruta, valorDe(cambio));
  return datos;
}

function valorDe(cambio: OperacionDeCampo): unknown {
  if (cambio.op === 'quitar') return deleteField();
  if (cambio.op === 'hora') return serverTimestamp();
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
function paraLaNube(valor: unknown): unknown {
  if (Array.isArray(valor)) return valor.map((v) => (v === undefined ? null : paraLaNube(v)));
  if (!esRegistro(valor)) return valor;
  const registro: Record<string, unknown> = {};
  for (const campo in valor) if (valor[campo] !== undefined) registro[campo] = paraLaNube(valor[campo]);
  return registro;
}
