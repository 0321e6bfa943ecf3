import {
  type DocumentReference,
  type Firestore,
  getDocFromServer,
  waitForPendingWrites,
} from 'firebase/firestore';
import { esLista } from '../../base/colecciones.ts';
import { esRegistro } from '../../base/registro.ts';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import { REGLAS_FUSION } from './colecciones.datos.ts';
import type { Diario, EscrituraGuardada } from './diario.ts';
import { iguales } from './iguales.ts';
import { leerDocumento } from './lectura.ts';
import { comoSumas } from './operaciones.ts';

type Valor = Record<string, unknown>;

interface Opciones {
  db: Firestore;
  diario: Diario;
  documento(campo: Coleccion, id: string): DocumentReference;
  /** Manda otra vez esas escrituras, cada una por su lado. */
  mandar(escrituras: EscrituraGuardada[]): void;
}

/**
 * Lo que salió antes de apagarse y la nube rechazó al volver. Un lote llega entero o no llega: basta buscar algo
 * que él creó.
 */
export async function recobrarRechazados({ db, diario, documento, mandar }: Opciones): Promise<void> {
  const lotes = await diario.anteriores();
  if (lotes.length === 0) return;
  await waitForPendingWrites(db);
  const leer = async ({ campo, id }: EscrituraGuardada) => {
    const leido = await getDocFromServer(documento(campo, id));
    return leido.exists() ? leerDocumento(campo, leido).valor : undefined;
  };
  for (const { clave, escrituras } of lotes) {
    const testigo = escrituras.find((escritura) => huellaDe(escritura));
    if (testigo && !huellaDe(testigo)?.(await leer(testigo))) {
      const vigentes: EscrituraGuardada[] = [];
      for (const escritura of escrituras) {
        const vigente = loQueSigueValiendo(escritura, await leer(escritura));
        if (vigente) vigentes.push(vigente);
      }
      mandar(vigentes);
    }
    diario.tachar(clave);
  }
}

/** Cómo saber, viendo el documento, que esa escritura llegó; null si no deja huella. */
function huellaDe({ campo, operacion }: EscrituraGuardada): ((datos: Valor | undefined) => boolean) | null {
  // Uno a medias, sin id, es de algo que se le sumó después.
  if (operacion.tipo === 'crear') return esLista(campo) ? (datos) => datos?.id !== undefined : null;
  if (operacion.tipo === 'borrar') return null;
  for (const cambio of operacion.cambios) {
    const entrada = cambio.op === 'unir' ? cambio.valor.find((e) => esRegistro(e) && e.id) : null;
    if (!esRegistro(entrada)) continue;
    return (datos) => {
      const lista = datos?.[cambio.ruta[0] as string];
      return Array.isArray(lista) && lista.some((e) => esRegistro(e) && e.id === entrada.id);
    };
  }
  return null;
}

/** Lo que se suma siempre vale; un valor puesto, solo si el documento sigue como estaba. */
function loQueSigueValiendo(
  escritura: EscrituraGuardada,
  actual: Valor | undefined,
): EscrituraGuardada | null {
  const { campo, operacion, antes } = escritura;
  if (operacion.tipo === 'borrar') return actual ? escritura : null;
  const regla = REGLAS_FUSION[campo];
  if (operacion.tipo === 'crear') {
    // Lo que se le sumó después sí había llegado, y dejó un documento a medias.
    const aMedias = !antes && actual && esLista(campo) && !actual.id;
    if (aMedias)
      return { ...escritura, operacion: { tipo: 'fundir', cambios: comoSumas(regla, operacion.datos) } };
    return iguales(actual, antes) ? escritura : null;
  }
  const sigue = (nombre: string) => !antes || regla?.profunda || iguales(actual?.[nombre], antes[nombre]);
  const cambios = operacion.cambios.filter(
    ({ op, ruta }) => op === 'sumar' || op === 'unir' || sigue(ruta[0] as string),
  );
  return cambios.length > 0 ? { ...escritura, operacion: { tipo: 'fundir', cambios } } : null;
}
