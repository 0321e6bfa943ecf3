import { COLECCIONES_TIENDA } from '../../base/colecciones.ts';
import { cumplir } from '../cumplir.ts';
import type { OperacionDeCampo, OperacionDeDocumento } from '../documento/operaciones.ts';
import { abrirDiario, type Escritura, type Lote } from '../repositorio/diario.ts';

/*
 * Hasta la versión 0.0.13 lo que salía sin internet esperaba en la fila de Firestore, que vive dentro de su copia
 * local. Antes de tirar esa copia, lo que siga ahí pasa al diario. Cuando ya nadie abra con aquella versión, sobra.
 */

/** Un valor como Firestore lo guarda: `{ integerValue: '5' }`. */
type Valor = Record<string, unknown>;

interface Guardada {
  update?: { name: string; fields?: Record<string, Valor> };
  delete?: string;
  updateMask?: { fieldPaths: string[] };
  updateTransforms?: {
    fieldPath: string;
    increment?: Valor;
    appendMissingElements?: { values: Valor[] };
  }[];
}

interface LoteGuardado {
  userId: string;
  batchId: number;
  mutations: Guardada[];
}

/**
 * Pasa al diario de cada tienda lo que no había salido. Correrlo dos veces no lo repite. De cada una pasa todo o nada:
 * si no cabe, lo que falte sigue en la fila.
 */
export async function rescatarFila(base: IDBDatabase): Promise<void> {
  const porTienda = new Map<string, Lote[]>();
  for (const { userId, batchId, mutations } of await leerTodo<LoteGuardado>(base, 'mutations')) {
    const escrituras = mutations.flatMap(leerEscritura);
    const tiendaId = mutations.map(nombreDe).flatMap((nombre) => EN_TIENDA.exec(nombre)?.[1] ?? [])[0];
    if (!tiendaId) continue;
    // De antes que cualquiera del diario, y en su orden.
    const clave = `000000000-${String(batchId).padStart(8, '0')}-${userId.slice(0, 8)}`;
    porTienda.set(tiendaId, [...(porTienda.get(tiendaId) ?? []), { clave, escrituras, sellos: [] }]);
  }
  for (const [tiendaId, lotes] of porTienda) await abrirDiario(`tarvi.diario.${tiendaId}`).guardar(lotes, []);
}

const EN_TIENDA = /\/documents\/tiendas\/([^/]+)\/([^/]+)\/([^/]+)$/;
const nombreDe = (guardada: Guardada): string => guardada.update?.name ?? guardada.delete ?? '';

function leerEscritura(guardada: Guardada): Escritura[] {
  const [, , campo, id] = EN_TIENDA.exec(nombreDe(guardada)) ?? [];
  if (!campo || !id) return [];
  const { __orden, ...datos } = deCampos(guardada.update?.fields);
  const deLaTienda = (COLECCIONES_TIENDA as readonly string[]).includes(campo) && {
    orden: typeof __orden === 'number' ? __orden : 0,
    nuevo: __orden !== undefined,
  };
  return [{ campo, id, ...deLaTienda, operacion: leerOperacion(guardada, datos) }];
}

function leerOperacion(
  { update, updateMask, updateTransforms = [] }: Guardada,
  datos: Record<string, unknown>,
): OperacionDeDocumento {
  if (!update) return { tipo: 'borrar' };
  if (!updateMask && updateTransforms.length === 0) return { tipo: 'crear', datos };
  const rutas = updateMask?.fieldPaths.map(partirRuta) ?? Object.keys(datos).map((campo) => [campo]);
  const fijos = rutas
    .filter(([campo]) => campo !== '__orden')
    .map((ruta): OperacionDeCampo => {
      const valor = ruta.reduce<unknown>((dentro, parte) => (dentro as Valor | undefined)?.[parte], datos);
      return valor === undefined ? { ruta, op: 'quitar' } : { ruta, op: 'poner', valor };
    });
  return { tipo: 'fundir', cambios: [...fijos, ...updateTransforms.map(leerSuma)] };
}

function leerSuma({
  fieldPath,
  increment,
  appendMissingElements,
}: NonNullable<Guardada['updateTransforms']>[0]) {
  const ruta = partirRuta(fieldPath);
  if (increment) return { ruta, op: 'sumar', valor: Number(deValor(increment)) } as const;
  if (appendMissingElements)
    return { ruta, op: 'unir', valor: appendMissingElements.values.map(deValor) } as const;
  return { ruta, op: 'hora' } as const;
}

/** "productos.`p-1`.cantidad" → ["productos", "p-1", "cantidad"]. */
const partirRuta = (texto: string): string[] =>
  [...texto.matchAll(/`((?:[^`\\]|\\.)*)`|([^.`]+)/g)].map(
    ([, citado, simple]) => citado?.replace(/\\(.)/g, '$1') ?? simple ?? '',
  );

const deCampos = (campos: Record<string, Valor> = {}): Record<string, unknown> =>
  Object.fromEntries(Object.entries(campos).map(([nombre, valor]) => [nombre, deValor(valor)]));

function deValor(valor: Valor): unknown {
  const [[clase, dato] = []] = Object.entries(valor);
  if (clase === 'nullValue') return null;
  if (clase === 'integerValue' || clase === 'doubleValue') return Number(dato);
  if (clase === 'timestampValue') return new Date(String(dato));
  if (clase === 'arrayValue') return ((dato as { values?: Valor[] }).values ?? []).map(deValor);
  if (clase === 'mapValue') return deCampos((dato as { fields?: Record<string, Valor> }).fields);
  return dato;
}

const leerTodo = async <T>(base: IDBDatabase, almacen: string): Promise<T[]> =>
  base.objectStoreNames.contains(almacen)
    ? cumplir(base.transaction(almacen).objectStore(almacen).getAll())
    : [];
