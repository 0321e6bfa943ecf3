import { type DocumentReference, type Firestore, getDocFromCache, writeBatch } from 'firebase/firestore';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import { REGLAS_FUSION } from './colecciones.datos.ts';
import type { Diario, EscrituraGuardada } from './diario.ts';
import type { Documentos, Pendiente } from './documentos.ts';
import { type Escritura, escribirEnLote } from './escritura.ts';
import type { Tocados } from './llegadas.ts';
import { comoSumas, enPartes, type OperacionDeCampo, operacionDeDocumento } from './operaciones.ts';
import { recobrarRechazados } from './recobrar.ts';
import type { EscrituraRechazada } from './tipos.ts';

/** Cada documento usa a lo más dos escrituras y la nube acepta unas quinientas por lote. */
const DOCUMENTOS_POR_LOTE = 200;
/** Con internet la nube contesta antes, y no hay nada que apuntar. */
const ESPERA_DEL_DIARIO_MS = 400;

type Valor = Record<string, unknown>;

type EscrituraDe = Escritura & EscrituraGuardada;

interface Opciones {
  db: Firestore;
  documento(campo: Coleccion, id: string): DocumentReference;
  colecciones: ReadonlyMap<Coleccion, Documentos>;
  /** Un documento cualquiera: leerlo de la copia local dice que las escrituras anteriores ya se ven. */
  marca: DocumentReference;
  refrescar(tocados: Tocados): void;
  rechazadas(rechazadas: readonly EscrituraRechazada[]): void;
  diario?: Diario | undefined;
  enLinea(): boolean;
}

/** Junta los cambios de un mismo turno y los manda en lotes, que la nube aplica enteros o nada. */
export class Envios {
  private readonly opciones: Opciones;
  private porEnviar: { campo: Coleccion; id: string }[] = [];
  private ultimoLote = 0;
  /** Lotes que la nube no ha confirmado, en el orden en que salieron. */
  private readonly enVuelo = new Map<number, readonly EscrituraDe[]>();
  /** Desde que se abrió la tienda. */
  private readonly borrados = new Set<string>();

  constructor(opciones: Opciones) {
    this.opciones = opciones;
    const { db, diario, documento } = opciones;
    if (!diario) return;
    const mandar = (guardadas: EscrituraGuardada[]) => {
      for (const una of guardadas) {
        this.mandar(++this.ultimoLote, [{ ...una, documento: documento(una.campo, una.id) }]);
      }
    };
    const seBorro = ({ campo, id }: EscrituraGuardada) => this.borrados.has(`${campo}/${id}`);
    // Si no se pudo preguntar, siguen apuntados para la próxima vez.
    recobrarRechazados({ db, diario, documento, seBorro, mandar }).catch(() => {});
  }

  encolar(campo: Coleccion, id: string, valor: Valor | undefined, antes: Valor | undefined): void {
    const { pendientes } = this.documentos(campo);
    const previo = pendientes.get(id);
    const enCola = previo?.lote === null;
    // Varios cambios en un turno se miden todos desde antes del primero.
    pendientes.set(id, { id, valor, base: enCola ? previo.base : antes, lote: null });
    if (enCola) return;
    if (this.porEnviar.length === 0) queueMicrotask(() => this.enviar());
    this.porEnviar.push({ campo, id });
  }

  hayPorEnviar(): boolean {
    return this.porEnviar.length > 0 || this.enVuelo.size > 0;
  }

  enviar(): void {
    const cambios = this.porEnviar;
    this.porEnviar = [];
    for (let i = 0; i < cambios.length; i += DOCUMENTOS_POR_LOTE) {
      this.enviarLote(cambios.slice(i, i + DOCUMENTOS_POR_LOTE));
    }
  }

  private enviarLote(cambios: readonly { campo: Coleccion; id: string }[]): void {
    const lote = ++this.ultimoLote;
    const escrituras: EscrituraDe[] = [];
    const siguen: EscrituraDe[] = [];
    for (const { campo, id } of cambios) {
      const documentos = this.documentos(campo);
      const pendiente = documentos.pendientes.get(id) as Pendiente;
      pendiente.lote = lote;
      const operacion = operacionDeDocumento(REGLAS_FUSION[campo], pendiente.base, pendiente.valor);
      if (!operacion) continue;
      if (operacion.tipo === 'borrar') this.borrados.add(`${campo}/${id}`);
      const orden = documentos.ordenes.get(id) ?? 0;
      const documento = this.opciones.documento(campo, id);
      const [primera, ...demas] = enPartes(operacion).map((parte): EscrituraDe => {
        const antes = pendiente.base;
        return { campo, id, documento, operacion: parte, orden, nuevo: !antes, antes };
      });
      if (primera) escrituras.push(primera);
      siguen.push(...demas);
    }
    if (escrituras.length > 0) this.mandar(lote, escrituras);
    for (const parte of siguen) this.mandar(++this.ultimoLote, [parte]);
    this.alVerse(() => this.destapar(lote, cambios));
  }

  private mandar(lote: number, escrituras: readonly EscrituraDe[]): void {
    this.enVuelo.set(lote, escrituras);
    const entrega = this.escribir(escrituras).then(
      () => void this.enVuelo.delete(lote),
      () => this.reenviar(lote),
    );
    if (this.opciones.diario) this.apuntarSiTarda(this.opciones.diario, entrega, escrituras);
  }

  /** Se apunta cuando la base de datos ya lo guardó: antes, un apagón dejaría una venta que nadie más recuerda. */
  private apuntarSiTarda(diario: Diario, entrega: Promise<void>, escrituras: readonly EscrituraDe[]): void {
    const clave = Date.now() * 1000 + (this.ultimoLote % 1000);
    let entregado = false;
    const apuntar = () => {
      if (entregado) return;
      diario.apuntar({ clave, escrituras: escrituras.map(({ documento: _, ...una }) => una) });
      entrega.finally(() => diario.tachar(clave));
    };
    entrega.finally(() => {
      entregado = true;
    });
    this.alGuardarse(() => {
      if (this.opciones.enLinea()) setTimeout(apuntar, ESPERA_DEL_DIARIO_MS);
      else apuntar();
    });
  }

  /** La copia local atiende en orden: cuando contesta esta lectura, lo escrito antes ya está guardado. */
  private alGuardarse(seguir: () => void): void {
    getDocFromCache(this.opciones.marca).then(seguir, seguir);
  }

  private escribir(escrituras: readonly Escritura[]): Promise<void> {
    // Una falla al armar el lote es una falla del lote: nunca sale a medias.
    try {
      const lote = writeBatch(this.opciones.db);
      for (const escritura of escrituras) escribirEnLote(lote, escritura);
      return lote.commit();
    } catch (error) {
      return Promise.reject(error);
    }
  }

  /**
   * Para entonces las escuchas ya tienen lo escrito en camino. Llega con un temporizador sin espera, así que aquí
   * se espera otro igual: uno más largo puede adelantársele si la computadora se atora. El segundo es por los
   * navegadores, que alargan los que van encadenados.
   */
  private alVerse(seguir: () => void): void {
    this.alGuardarse(() => setTimeout(() => setTimeout(seguir, 5), 0));
  }

  /** Lo que ya devolvió la copia local deja de taparse, salvo que haya vuelto a cambiar. */
  private destapar(lote: number, cambios: readonly { campo: Coleccion; id: string }[]): void {
    const tocados = new Map<Coleccion, Set<string>>();
    for (const { campo, id } of cambios) {
      const { pendientes } = this.documentos(campo);
      if (pendientes.get(id)?.lote !== lote) continue;
      pendientes.delete(id);
      tocados.set(campo, (tocados.get(campo) ?? new Set()).add(id));
    }
    this.opciones.refrescar(tocados);
  }

  /**
   * La nube rechazó el lote y no aplicó nada de él. Un solo documento malo no debe llevarse los demás: se
   * mandan uno por uno y solo se aparta lo que de verdad no pasa.
   */
  private async reenviar(lote: number): Promise<void> {
    const escrituras = this.enVuelo.get(lote) ?? [];
    // Todas salen en este momento: si la computadora se apaga, ya están guardadas para cuando vuelva.
    const intentos = escrituras.map((escritura) =>
      this.escribir([this.sinLoQueCambioDespues(lote, escritura)]),
    );
    const rechazadas = (await Promise.allSettled(intentos)).flatMap((intento, i): EscrituraRechazada[] => {
      if (intento.status === 'fulfilled') return [];
      const { campo, id, operacion } = escrituras[i] as EscrituraDe;
      return [{ campo, id, operacion, error: intento.reason }];
    });
    this.enVuelo.delete(lote);
    if (rechazadas.length > 0) this.opciones.rechazadas(rechazadas);
  }

  /** Reenviar tarde no debe regresar un campo que un lote posterior ya cambió. Lo que se suma, se suma. */
  private sinLoQueCambioDespues(lote: number, escritura: EscrituraDe): EscrituraDe {
    const posteriores = [...this.enVuelo]
      .filter(([otro]) => otro > lote)
      .flatMap(([, escrituras]) => escrituras)
      .filter((otra) => otra.campo === escritura.campo && otra.id === escritura.id);
    if (posteriores.length === 0 || escritura.operacion.tipo === 'borrar') return escritura;
    const tocados = new Set(
      posteriores.flatMap(({ operacion }) =>
        operacion.tipo === 'fundir' ? operacion.cambios.filter(esFijo).map((c) => c.ruta.join('\n')) : [],
      ),
    );
    const cambios =
      escritura.operacion.tipo === 'fundir'
        ? escritura.operacion.cambios
        : comoSumas(REGLAS_FUSION[escritura.campo], escritura.operacion.datos);
    return {
      ...escritura,
      operacion: {
        tipo: 'fundir',
        cambios: cambios.filter((c) => !esFijo(c) || !tocados.has(c.ruta.join('\n'))),
      },
    };
  }

  private documentos(campo: Coleccion): Documentos {
    return this.opciones.colecciones.get(campo) as Documentos;
  }
}

const esFijo = (cambio: OperacionDeCampo): boolean => cambio.op === 'poner' || cambio.op === 'quitar';
