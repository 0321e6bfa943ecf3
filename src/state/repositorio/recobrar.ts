import {
  type DocumentReference,
  type Firestore,
  getDocFromCache,
  getDocFromServer,
  waitForPendingWrites,
} from 'firebase/firestore';
import { esLista } from '../../base/colecciones.ts';
import { esRegistro } from '../../base/registro.ts';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import { REGLAS_FUSION } from './colecciones.datos.ts';
import type { Diario, EscrituraGuardada, LoteGuardado } from './diario.ts';
import { iguales } from './iguales.ts';
import { leerDocumento } from './lectura.ts';
import { comoSumas, type Ruta } from './operaciones.ts';

type Valor = Record<string, unknown>;

interface Opciones {
  db: Firestore;
  diario: Diario;
  documento(campo: Coleccion, id: string): DocumentReference;
  /** Ese documento se borró desde que se abrió la tienda: ya no hay qué reponer en él. */
  seBorro(escritura: EscrituraGuardada): boolean;
  /** Manda otra vez esas escrituras, cada una por su lado. */
  mandar(escrituras: EscrituraGuardada[]): void;
}

/**
 * Lo que salió antes de apagarse y la nube rechazó al volver. Un lote llega entero o no llega: basta buscar algo
 * que él agregó.
 */
export async function recobrarRechazados({
  db,
  diario,
  documento,
  seBorro,
  mandar,
}: Opciones): Promise<void> {
  const lotes = sinLoQueSeDeshizo(await diario.anteriores());
  if (lotes.length === 0) return;
  const sinContestar = await Promise.all(
    lotes.map(
      ({ escrituras }) => escrituras[0] && sigueEnFila(documento(escrituras[0].campo, escrituras[0].id)),
    ),
  );
  await waitForPendingWrites(db);
  const leer = async ({ campo, id }: EscrituraGuardada) => {
    const leido = await getDocFromServer(documento(campo, id));
    return leido.exists() ? leerDocumento(campo, leido).valor : undefined;
  };
  for (const [i, { clave, escrituras: guardadas }] of lotes.entries()) {
    const escrituras = guardadas.filter((escritura) => !seBorro(escritura));
    const llego = await buscarHuella(escrituras, leer);
    // Sin huella no se sabe: puede reponerse lo que se puso, pero sumar otra vez sería arriesgarse a sumar doble.
    if (llego === false || (llego === null && sinContestar[i])) {
      const vigentes: EscrituraGuardada[] = [];
      for (const escritura of escrituras) {
        const vigente = loQueSigueValiendo(escritura, await leer(escritura), llego === false);
        if (vigente) vigentes.push(vigente);
      }
      mandar(vigentes);
    }
    diario.tachar(clave);
  }
}

/**
 * Algo que se agregó y luego se borró no está en la nube, pero sí había llegado: buscarlo ahí lo haría volver. Y lo
 * que se borró y luego regresó no se borra otra vez.
 */
function sinLoQueSeDeshizo(lotes: readonly LoteGuardado[]): LoteGuardado[] {
  const despues = new Map<string, 'borrar' | 'crear'>();
  return lotes
    .toReversed()
    .map(({ clave, escrituras }) => {
      const quedan = escrituras.filter(({ campo, id, operacion }) => {
        const luego = despues.get(`${campo}/${id}`);
        return !luego || (luego === 'borrar') === (operacion.tipo === 'borrar');
      });
      for (const { campo, id, operacion, nuevo } of escrituras) {
        if (operacion.tipo === 'borrar') despues.set(`${campo}/${id}`, 'borrar');
        else if (nuevo) despues.set(`${campo}/${id}`, 'crear');
      }
      return { clave, escrituras: quedan };
    })
    .toReversed();
}

/** Al abrir, la nube todavía no contestaba: lo que ya se había contestado no se vuelve a poner. */
const sigueEnFila = (documento: DocumentReference): Promise<boolean> =>
  getDocFromCache(documento).then(
    (guardado) => !guardado.exists() || guardado.metadata.hasPendingWrites,
    () => false,
  );

type Leer = (escritura: EscrituraGuardada) => Promise<Valor | undefined>;

/** Si ese lote llegó, viendo lo que hay en la nube; null si no agregó nada que buscar. */
async function buscarHuella(escrituras: readonly EscrituraGuardada[], leer: Leer): Promise<boolean | null> {
  const huellas = escrituras.flatMap((escritura) => {
    const huella = huellaDe(escritura);
    return huella ? [{ escritura, ...huella }] : [];
  });
  const conId = huellas.filter((huella) => huella.conId);
  // Después alguien más pudo borrar una: con que quede cualquiera, llegó.
  for (const { escritura, esta } of conId.length > 0 ? conId : huellas) {
    if (esta(await leer(escritura))) return true;
  }
  return huellas.length > 0 ? false : null;
}

interface Huella {
  /** Dos computadoras pueden agregar lo mismo, si no lleva id. */
  conId: boolean;
  esta(datos: Valor | undefined): boolean;
}

function huellaDe({ campo, operacion }: EscrituraGuardada): Huella | null {
  // Uno a medias, sin id, es de algo que se le sumó después.
  if (operacion.tipo === 'crear')
    return esLista(campo) ? { conId: true, esta: (datos) => datos?.id !== undefined } : null;
  if (operacion.tipo === 'borrar') return null;
  for (const cambio of operacion.cambios) {
    if (cambio.op !== 'unir' || cambio.valor.length === 0) continue;
    const entrada = cambio.valor[0];
    const id = esRegistro(entrada) ? entrada.id : undefined;
    const esLaMisma = (otra: unknown) =>
      id === undefined ? iguales(otra, entrada) : esRegistro(otra) && otra.id === id;
    return {
      conId: id !== undefined,
      esta(datos) {
        const lista = datos?.[cambio.ruta[0] as string];
        return Array.isArray(lista) && lista.some(esLaMisma);
      },
    };
  }
  return null;
}

/** Un valor puesto vale si el documento sigue como estaba; lo que se suma, si se sabe que no llegó (`conSumas`). */
function loQueSigueValiendo(
  escritura: EscrituraGuardada,
  actual: Valor | undefined,
  conSumas: boolean,
): EscrituraGuardada | null {
  const { campo, operacion, antes } = escritura;
  if (operacion.tipo === 'borrar') return actual ? escritura : null;
  const regla = REGLAS_FUSION[campo];
  if (operacion.tipo === 'crear') {
    if (!antes && actual && esLista(campo) && !actual.id) {
      // Lo que se le hizo después sí había llegado, y dejó un documento a medias: eso ya no se toca.
      const cambios = comoSumas(regla, operacion.datos).filter(
        ({ op, ruta }) => op !== 'poner' || actual[ruta[0] as string] === undefined,
      );
      return { ...escritura, operacion: { tipo: 'fundir', cambios } };
    }
    return iguales(actual, antes) ? escritura : null;
  }
  const sigue = (ruta: Ruta) => regla?.profunda || iguales(valorEn(actual, ruta), valorEn(antes, ruta));
  const cambios = operacion.cambios.filter(({ op, ruta }) =>
    op === 'sumar' || op === 'unir' ? conSumas : sigue(ruta),
  );
  return cambios.length > 0 ? { ...escritura, operacion: { tipo: 'fundir', cambios } } : null;
}

const valorEn = (datos: Valor | undefined, ruta: Ruta): unknown =>
  ruta.reduce<unknown>((valor, campo) => (esRegistro(valor) ? valor[campo] : undefined), datos);
