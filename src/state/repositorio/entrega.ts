import {
  doc,
  type Firestore,
  getDoc,
  serverTimestamp,
  type WriteBatch,
  writeBatch,
} from '@firebase/firestore/lite';
import { enMicros } from '../documento/lectura.ts';
import type { ErrorDeNube } from '../errorDeNube.ts';
import type { Escritura, Lote } from './diario.ts';
import { escribirEnLote } from './escritura.ts';

/** Más de lo que una computadora pasa apagada: un sello olvidado dejaría entrar otra vez lo que ya entró. */
const DURA_UN_SELLO_MS = 366 * 86_400_000;

/** Con estas respuestas no sirve de nada insistir. */
const NEGATIVAS = new Set([
  'permission-denied',
  'failed-precondition',
  'invalid-argument',
  'not-found',
  'out-of-range',
  'unimplemented',
]);

/** La nube contestó, y dijo que no. */
export const esNegativa = (error: unknown): boolean => NEGATIVAS.has((error as ErrorDeNube).code ?? '');

/** Lo que pasó con un lote, o con cada parte si hubo que mandarlo en partes. */
export type Entrega =
  /** `yaEstaba`: lo tenía desde antes, y nadie se había enterado. */
  | { que: 'llego'; escrituras: readonly Escritura[]; hora: number; yaEstaba: boolean }
  | { que: 'rechazada'; escrituras: readonly Escritura[]; error: unknown }
  | { que: 'perdido'; sello: string }
  /** Es una venta: entra completa o no entra. */
  | { que: 'negada'; error: unknown };

interface Sello {
  nombre: string;
  hora: number;
  de: unknown;
  partido: boolean;
}

interface Opciones {
  db: Firestore;
  tiendaId: string;
  ahora(): number;
  /** A qué hora de la nube llegó algo que salió y se contestó a estas horas de aquí. */
  alSaberLaHora(deLaNube: number, salio: number, contesto: number): void;
}

/**
 * Entrega un lote una sola vez, aunque se mande varias: lleva un sello que la nube no deja poner dos veces. Falla si
 * no hubo respuesta, o si lo que falta es el permiso de esta computadora; entonces se manda otra vez, igual.
 */
export async function entregar(
  lote: Lote,
  opciones: Opciones,
  raiz = lote.clave,
  otraVez = false,
): Promise<Entrega[]> {
  const { db, tiendaId, ahora } = opciones;
  const enTienda = (...partes: [string, string]) => doc(db, 'tiendas', tiendaId, ...partes);
  const sellos = lote.sellos.length > 0 ? lote.sellos : [lote.clave];

  function armar(escrituras: readonly Escritura[], partido?: true, conEstos = sellos): WriteBatch {
    const envio = writeBatch(db);
    const vence = new Date(ahora() + DURA_UN_SELLO_MS);
    for (const sello of conEstos) {
      const datos = { hora: serverTimestamp(), vence, de: lote.clave, ...(partido && { partido }) };
      envio.set(enTienda('sellos', sello), datos);
    }
    for (const una of escrituras) escribirEnLote(envio, enTienda(una.campo, una.id), una, raiz);
    return envio;
  }

  async function leerSello(): Promise<Sello | undefined> {
    const puestos = await Promise.all(
      sellos.map(async (nombre) => {
        const { hora, de, partido } = (await getDoc(enTienda('sellos', nombre))).data() ?? {};
        return hora ? [{ nombre, hora: enMicros(hora), de, partido: partido === true }] : [];
      }),
    );
    const todos = puestos.flat();
    return todos.find(({ de }) => de !== lote.clave) ?? todos[0];
  }

  let negativa: unknown;
  try {
    const envio = armar(lote.escrituras);
    const salio = Date.now();
    await envio.commit();
    const contesto = Date.now();
    const hora = (await leerSello())?.hora ?? ahora() * 1000;
    opciones.alSaberLaHora(hora / 1000, salio, contesto);
    return [{ que: 'llego', escrituras: lote.escrituras, hora, yaEstaba: false }];
  } catch (error) {
    if (!esNegativa(error)) throw error;
    negativa = error;
  }

  const sello = await leerSello();
  if (sello && sello.de !== lote.clave) return [{ que: 'perdido', sello: sello.nombre }];
  if (sello && !sello.partido)
    return [{ que: 'llego', escrituras: lote.escrituras, hora: sello.hora, yaEstaba: true }];
  const es = (clase: string) => sellos.some((nombre) => nombre.startsWith(clase));
  if (!sello && (es('venta:') || es('restauracion:nueva:'))) {
    // Si tampoco pasa un sello cualquiera, lo que falta es el permiso.
    const prueba = await getDoc(enTienda('sellos', lote.clave));
    if (!prueba.exists()) await armar([], true, [lote.clave]).commit();
    if (es('venta:')) return [{ que: 'negada', error: negativa }];
    // Con el sello gastado, nadie podría volver a intentarla.
    return [{ que: 'rechazada', escrituras: lote.escrituras, error: negativa }];
  }
  // Un documento malo no debe llevarse a los demás. El sello va antes: sin él, el lote entero podría llegar después.
  if (!sello) await armar([], true).commit();
  const sola = lote.escrituras.length === 1;
  if (sola && otraVez) return [{ que: 'rechazada', escrituras: lote.escrituras, error: negativa }];
  // Una sola se intenta otra vez: si el sello pasó, lo que faltaba pudo ser el permiso, y ya volvió.
  const mitad = Math.ceil(lote.escrituras.length / 2);
  // Lo que movió el estante no llega después que la existencia: a quien contó viéndola, parecería que le faltaba.
  const enOrden = lote.escrituras.toSorted((a, b) => Number(esExistencia(a)) - Number(esExistencia(b)));
  const partes = sola ? [enOrden] : [enOrden.slice(0, mitad), enOrden.slice(mitad)];
  const entregas: Entrega[] = [];
  for (const [i, escrituras] of partes.entries()) {
    entregas.push(
      ...(await entregar({ clave: `${lote.clave}-${i}`, escrituras, sellos: [] }, opciones, raiz, sola)),
    );
  }
  return entregas;
}

const esExistencia = ({ campo }: Escritura): boolean => campo === 'productos';
