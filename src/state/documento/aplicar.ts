/*
 * Predicts a document's content after a write operation. Deleting and creating resolve at once; a
 * merge applies its changes in order to a copy, with `queda` computing each new leaf from the
 * current one, and `arreglar` then normalizes the result for the collection.
 */
import { iguales } from '../../base/iguales.ts';
import { esRegistro } from '../../base/registro.ts';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import { arreglar } from './lectura.ts';
import { aMillonesimas, type OperacionDeCampo, type OperacionDeDocumento } from './operaciones.ts';

type Registro = Record<string, unknown>;

/** El documento como lo dejará la nube cuando le llegue esa operación. */
export function aplicar(
  campo: Coleccion,
  actual: Registro | undefined,
  operacion: OperacionDeDocumento,
): Registro | undefined {
  if (operacion.tipo === 'borrar') return undefined;
  if (operacion.tipo === 'crear') return operacion.datos;
  const valor = { ...actual };
  // Objects copied during this call. A second change under the same parent reuses its copy, while
  // objects belonging to `actual` are cloned before a change is written into them.
  const propios = new Set<object>([valor]);
  for (const cambio of operacion.cambios) {
    const dentro = cambio.ruta.slice(0, -1).reduce<Registro>((padre, parte) => {
      const hijo = padre[parte];
      if (esRegistro(hijo) && propios.has(hijo)) return hijo;
      const copia = esRegistro(hijo) ? { ...hijo } : {};
      propios.add(copia);
      padre[parte] = copia;
      return copia;
    }, valor);
    const nombre = cambio.ruta.at(-1) as string;
    if (cambio.op === 'quitar') delete dentro[nombre];
    else dentro[nombre] = queda(cambio, dentro[nombre]);
  }
  return arreglar(campo, valor);
}

function queda(cambio: Exclude<OperacionDeCampo, { op: 'quitar' }>, actual: unknown): unknown {
  if (cambio.op === 'hora') return new Date();
  if (cambio.op === 'poner') return cambio.valor;
  if (cambio.op === 'sumar') {
    return aMillonesimas((typeof actual === 'number' ? actual : 0) + cambio.valor);
  }
  const lista = Array.isArray(actual) ? actual : [];
  // Entries equal to one already present are skipped: [a, b] joined with [b, c] gives [a, b, c].
  return [...lista, ...cambio.valor.filter((nuevo) => !lista.some((otro) => iguales(otro, nuevo)))];
}
