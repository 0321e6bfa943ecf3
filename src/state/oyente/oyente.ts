import {
  collection,
  type DocumentSnapshot,
  doc,
  type Firestore,
  getDoc,
  getDocFromCache,
  getDocs,
  getDocsFromCache,
  onSnapshot,
  type Query,
  type QuerySnapshot,
  query,
  where,
} from '@firebase/firestore';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import { leerDocumento } from '../documento/lectura.ts';
import { leerIdDeLaCopia } from './idDeLaCopia.ts';
import type { Aviso, DocumentoEscuchado, Falla, Parte, Pedido, Pregunta, Respuesta } from './mensajes.ts';

/** Tantos, que recibirlos no detenga a quien cobra en una computadora lenta. */
const DOCUMENTOS_POR_AVISO = 50;
/** El resumen de un día trae cientos de productos: cuenta como varios documentos. */
const CUENTA_COMO: Partial<Record<string, number>> = { resumenes: 5 };

/**
 * Le pregunta a Firestore lo que le pidan, y avisa de lo que llega. Con otras ventanas en la misma copia, él les contesta
 * también a ellas, y necesita lo que ya entregó aquí.
 */
export function crearOyente(
  db: Firestore,
  avisar: (aviso: Aviso) => void,
  { soloUnaVentana } = { soloUnaVentana: true },
): (pedido: Pedido) => void {
  const escuchas = new Map<number, () => void>();
  let porAvisar: { id: number; respuesta: Llegada }[] = [];
  // Firestore contesta en orden: se sabe antes que cualquier respuesta.
  void leerIdDeLaCopia(db).then((copia) => avisar({ tipo: 'copia', copia }));

  /**
   * Lo que trae una misma respuesta de la nube llega en un aviso por escucha, cada uno con un plazo de cero: con el
   * mismo plazo, este les toca después y los manda juntos.
   */
  function juntar(id: number, respuesta: Llegada): void {
    if (porAvisar.length === 0) setTimeout(avisarDeTodo, 0);
    porAvisar.push({ id, respuesta });
  }

  function avisarDeTodo(): void {
    const llegaron = porAvisar;
    porAvisar = [];
    let partes: Parte[] = [];
    let caben = DOCUMENTOS_POR_AVISO;
    const mandar = (sigue: boolean) => {
      avisar({ tipo: 'llego', partes, sigue });
      partes = [];
      caben = DOCUMENTOS_POR_AVISO;
    };
    try {
      for (const { id, respuesta } of llegaron) {
        const { deLaNube, leer } = respuesta;
        const cambios = respuesta.cambios();
        const cuenta = CUENTA_COMO[cambios[0]?.documento.ref.parent.id ?? ''] ?? 1;
        let i = 0;
        do {
          const documentos = cambios.slice(i, i + Math.ceil(caben / cuenta)).map(leer);
          i += documentos.length;
          caben -= documentos.length * cuenta;
          partes.push({ id, documentos, deLaNube, esLaUltima: i >= cambios.length });
          if (caben <= 0) mandar(true);
        } while (i < cambios.length);
      }
    } finally {
      mandar(false); // sin él, la pantalla seguiría esperando lo que falta
    }
  }

  function escuchar(id: number, pregunta: Pregunta): void {
    const { ruta, unica } = pregunta;
    const leer = unica && soloUnaVentana ? leerYSoltar(pregunta) : leerCambio;
    const alFallar = (error: unknown) => avisar({ tipo: 'fallo', id, error: contar(error) });
    // Sin los avisos de procedencia no habría segunda respuesta cuando la nube confirma sin novedades.
    const opciones = { includeMetadataChanges: true };
    const dejar = esDocumento(ruta)
      ? onSnapshot(doc(db, ruta), opciones, (uno) => juntar(id, llegadaDeUno(uno)), alFallar)
      : onSnapshot(consulta(db, pregunta), opciones, (todos) => juntar(id, llegada(todos, leer)), alFallar);
    escuchas.set(id, dejar);
  }

  return (pedido) => {
    const { id } = pedido;
    if (pedido.tipo === 'escuchar') escuchar(id, pedido.pregunta);
    else if (pedido.tipo === 'dejar') {
      escuchas.get(id)?.();
      escuchas.delete(id);
      porAvisar = porAvisar.filter((una) => una.id !== id);
    } else {
      leer(db, pedido.pregunta, pedido.soloCopia).then(
        (respuesta) => avisar({ tipo: 'leido', id, respuesta }),
        (error) => avisar({ tipo: 'fallo', id, error: contar(error) }),
      );
    }
  };
}

interface Cambio {
  documento: DocumentSnapshot;
  seFue: boolean;
}

interface Llegada {
  cambios(): Cambio[];
  leer(cambio: Cambio): DocumentoEscuchado;
  deLaNube: boolean;
}

const llegada = (respuesta: QuerySnapshot, leer = leerCambio): Llegada => ({
  cambios: () =>
    respuesta.docChanges().map(({ type, doc }) => ({ documento: doc, seFue: type === 'removed' })),
  leer,
  deLaNube: !respuesta.metadata.fromCache,
});

const llegadaDeUno = (documento: DocumentSnapshot): Llegada => ({
  cambios: () => [{ documento, seFue: !documento.exists() }],
  leer: leerCambio,
  deLaNube: !documento.metadata.fromCache,
});

const NADA = { orden: 0, hora: 0, lote: undefined, valor: {} };

const leerCambio = ({ documento, seFue }: Cambio): DocumentoEscuchado => ({
  ...(seFue ? NADA : leerDocumento(documento.ref.parent.id as Coleccion, documento)),
  id: documento.id,
  seFue,
});

/** Lo agregan los cambios a Firestore (`herramientas/firestore`). */
interface Soltable {
  _document: { soltar?(menos: readonly string[]): void };
}

/** Firestore recordaría entera una tienda que la página ya tiene. */
function leerYSoltar({ donde = [] }: Pregunta): Llegada['leer'] {
  const campos = donde.map(([campo]) => campo);
  return (cambio) => {
    const leido = leerCambio(cambio);
    if (!cambio.seFue) (cambio.documento as unknown as Soltable)._document.soltar?.(campos);
    return leido;
  };
}

async function leer(db: Firestore, pregunta: Pregunta, soloCopia: boolean): Promise<Respuesta> {
  const { cambios, deLaNube } = esDocumento(pregunta.ruta)
    ? llegadaDeUno(await (soloCopia ? getDocFromCache : getDoc)(doc(db, pregunta.ruta)))
    : llegada(await (soloCopia ? getDocsFromCache : getDocs)(consulta(db, pregunta)));
  return { documentos: cambios().map(leerCambio), deLaNube };
}

const consulta = (db: Firestore, { ruta, donde = [] }: Pregunta): Query =>
  query(collection(db, ruta), ...donde.map(([campo, como, valor]) => where(campo, como, valor)));

/** En una ruta van colección, documento, colección… */
const esDocumento = (ruta: string): boolean => ruta.split('/').length % 2 === 0;

const contar = (error: unknown): Falla => {
  const { code = 'unknown', message = String(error) } = (error ?? {}) as Partial<Falla>;
  return { code, message };
};
