import { esLista } from '../../base/colecciones.ts';
import type { Coleccion, DatosTienda } from '../../base/tipos/tienda.ts';
import { iguales } from './iguales.ts';
import type { ConId } from './listas.ts';
import { buscarLugar, compararPorOrden, type Ordenes } from './orden.ts';

type Valor = Record<string, unknown>;

/** Cambio hecho aquí que la nube todavía no devuelve: tapa al documento recibido. */
export interface Pendiente {
  id: string;
  /** Sin valor: está borrado. */
  valor?: Valor;
  /** Desde dónde se mide lo que se escribe. */
  base?: Valor;
  /** El lote en que salió; null mientras espera su turno. */
  lote: number | null;
}

interface Recibido {
  valor: Valor;
  /** Las escuchas que lo entregan; cuando ninguna lo hace, se olvida. */
  de: Set<object>;
}

/** Arriba de esto es más rápido armar la lista otra vez que acomodar uno por uno. */
const MUCHOS = 200;

/** Los documentos de una colección: lo recibido, lo pendiente encima y la lista en orden que resulta. */
export class Documentos<C extends Coleccion = Coleccion> {
  readonly ordenes: Ordenes = new Map();
  readonly pendientes = new Map<string, Pendiente>();
  private readonly recibidos = new Map<string, Recibido>();
  private readonly campo: C;
  private readonly inicial: DatosTienda[C];
  /** Algún registro cambió de lugar: la lista se arma otra vez. */
  desacomodada = false;

  constructor(campo: C, inicial: DatosTienda[C]) {
    this.campo = campo;
    this.inicial = inicial;
  }

  recibido(id: string): boolean {
    return this.recibidos.has(id);
  }

  visible(id: string): Valor | undefined {
    const pendiente = this.pendientes.get(id);
    return pendiente ? pendiente.valor : this.recibidos.get(id)?.valor;
  }

  /** Guarda lo recibido. Si dice lo mismo que ya se veía, conserva el registro para no repintarlo. */
  recibir(id: string, valor: Valor, orden: number, de: object): void {
    const previo = this.recibidos.get(id);
    const aLaVista = this.visible(id);
    const igual = aLaVista && iguales(aLaVista, valor) ? aLaVista : valor;
    if (previo) {
      previo.valor = igual;
      previo.de.add(de);
    } else this.recibidos.set(id, { valor: igual, de: new Set([de]) });
    const ordenPrevio = this.ordenes.get(id);
    if (ordenPrevio !== undefined && ordenPrevio !== orden) this.desacomodada = true;
    this.ordenes.set(id, orden);
  }

  soltar(id: string, de: object): void {
    const recibido = this.recibidos.get(id);
    if (!recibido) return;
    recibido.de.delete(de);
    if (recibido.de.size === 0) this.recibidos.delete(id);
  }

  /** El valor de la colección después de que cambiaron esos documentos; el mismo si nada se nota. */
  actualizar(actual: DatosTienda[C], tocados: Iterable<string>): DatosTienda[C] {
    const ids = [...new Set(tocados)];
    if (esLista(this.campo)) {
      return this.actualizarLista(actual as unknown as ConId[], ids) as unknown as DatosTienda[C];
    }
    if (this.campo === 'resumenes') return this.actualizarMapa(actual as object, ids) as DatosTienda[C];
    return (this.visible('actual') ?? this.inicial) as DatosTienda[C];
  }

  private actualizarMapa(actual: object, ids: readonly string[]): object {
    const mapa: Record<string, unknown> = { ...actual };
    let cambio = false;
    for (const id of ids) {
      const valor = this.visible(id);
      if (mapa[id] === valor) continue;
      cambio = true;
      if (valor) mapa[id] = valor;
      else delete mapa[id];
    }
    return cambio ? mapa : actual;
  }

  private actualizarLista(actual: readonly ConId[], ids: readonly string[]): readonly ConId[] {
    if (this.desacomodada || ids.length > MUCHOS) return this.listaCompleta();
    let lista = actual;
    // Se copia solo si algo cambia: las pantallas comparan listas por identidad.
    const editar = (lugar: number, quitar: number, ...poner: ConId[]) => {
      if (lista === actual) lista = [...actual];
      (lista as ConId[]).splice(lugar, quitar, ...poner);
    };
    for (const id of ids) {
      const valor = this.visible(id) as ConId | undefined;
      const lugar = buscarLugar(lista, this.ordenes, id);
      if (!valor) {
        if (lugar >= 0) editar(lugar, 1);
        this.ordenes.delete(id);
      } else if (lugar < 0) editar(~lugar, 0, valor);
      else if (lista[lugar] !== valor) editar(lugar, 1, valor);
    }
    return lista;
  }

  private listaCompleta(): ConId[] {
    this.desacomodada = false;
    const lista: ConId[] = [];
    for (const id of new Set([...this.recibidos.keys(), ...this.pendientes.keys()])) {
      const valor = this.visible(id);
      if (valor) lista.push(valor as unknown as ConId);
      else this.ordenes.delete(id);
    }
    return lista.sort((a, b) => compararPorOrden(this.ordenes, a, b));
  }
}
