import { esLista, queLeFalta } from '../../base/colecciones.ts';
import { iguales } from '../../base/iguales.ts';
import type { Coleccion, DatosTienda } from '../../base/tipos/tienda.ts';
import { aplicar } from '../documento/aplicar.ts';
import type { DocumentoLeido } from '../documento/lectura.ts';
import type { ConId } from '../documento/listas.ts';
import type { OperacionDeDocumento } from '../documento/operaciones.ts';
import { buscarLugar, compararPorOrden, estaEnOrden, type Ordenes } from '../documento/orden.ts';
import { type EnCamino, enDuda } from './enCamino.ts';
import type { Retrato } from './foto.ts';
import type { HorasDeLaNube } from './tipos.ts';

type Valor = Record<string, unknown>;

type LoRecibido = Pick<DocumentoLeido, 'valor' | 'orden' | 'hora' | 'llego'> &
  Partial<Pick<DocumentoLeido, 'lote'>>;

type LoteEncima = Pick<EnCamino, 'clave' | 'fase' | 'hora'>;

/** Un cambio hecho aquí que se dibuja encima de lo recibido, hasta que lo recibido ya lo trae. */
interface Encima {
  operacion: OperacionDeDocumento;
  nuevo: boolean;
  lote: LoteEncima;
}

interface Recibido extends HorasDeLaNube {
  valor: Valor;
  hora: number;
  /** Con el que se escribió. */
  lote: string | undefined;
  /** Sobre lo que se dibuja: lo último recibido de lo que se sabe qué trae de lo de aquí. */
  fondo?: Valor;
  /** De qué hora es. */
  dibujado: number;
  orden: number;
  /** Le falta algo sin lo que no se puede leer: no se muestra, y en la nube se queda como está. */
  ilegible: boolean;
  /** Las escuchas que lo entregan; cuando ninguna lo hace, se olvida. */
  de: readonly object[];
  /** Como quedó en la colección la última vez que se armó. */
  publicado?: Valor | undefined;
}

const SIN_HORAS: HorasDeLaNube = { llego: 0, seVe: 0 };

/** Es solo lo que alguien le sumó a un registro que ya no está: no se sabe ni qué era. */
export const quedoAMedias = (campo: Coleccion, valor: Valor): boolean => esLista(campo) && !valor.id;

/** Arriba de esto es más rápido recorrer la lista una vez que acomodar uno por uno. */
const MUCHOS = 200;

/** Los documentos de una colección: lo recibido, lo de aquí encima y la lista en orden que resulta. */
export class Documentos<C extends Coleccion = Coleccion> {
  readonly ordenes: Ordenes = new Map();
  private readonly recibidos = new Map<string, Recibido>();
  private readonly encima = new Map<string, readonly Encima[]>();
  /** Cómo se ve lo que tiene algo encima; sin valor, está borrado. */
  private readonly vistos = new Map<string, Valor | undefined>();
  private readonly campo: C;
  private readonly inicial: DatosTienda[C];
  /** Algún registro cambió de lugar: la lista se arma otra vez. */
  desacomodada = false;
  /** Las escuchas ya dijeron todo lo que hay: lo que no está aquí no existe. */
  completa = false;
  private readonly alApartar: (id: string, falta: string) => void;

  /** `alApartar`: algo que llegó no se puede leer, por ese campo. */
  constructor(campo: C, inicial: DatosTienda[C], alApartar: (id: string, falta: string) => void = () => {}) {
    this.campo = campo;
    this.inicial = inicial;
    this.alApartar = alApartar;
  }

  cuantos(): number {
    return this.recibidos.size;
  }

  ids(): string[] {
    return [...this.recibidos.keys()];
  }

  /** Como lo tiene la nube, sin lo de aquí encima. */
  retratar(id: string): Retrato | undefined {
    const recibido = this.recibidos.get(id);
    return (
      recibido && {
        id,
        valor: recibido.valor,
        hora: recibido.hora,
        lote: recibido.lote,
        orden: recibido.orden,
      }
    );
  }

  horas(id: string): HorasDeLaNube {
    return this.recibidos.get(id) ?? SIN_HORAS;
  }

  conocido(id: string): boolean {
    return this.recibidos.has(id) || this.vistos.has(id);
  }

  visible(id: string): Valor | undefined {
    if (this.vistos.has(id)) return this.vistos.get(id);
    const recibido = this.recibidos.get(id);
    return recibido?.ilegible ? undefined : recibido?.valor;
  }

  /** Se ve así desde ahora, aunque todavía no se sepa cómo viajará. */
  poner(id: string, valor: Valor | undefined): void {
    this.vistos.set(id, valor);
  }

  encimar(id: string, cambio: Encima): void {
    this.encima.set(id, [...(this.encima.get(id) ?? []), cambio]);
    if (!this.vistos.has(id)) this.revisar(id);
  }

  /** Lo de ese lote no vale o ya no hace falta dibujarlo; sin lote, lo que se puso y no cambiaba nada. */
  quitarDeEncima(id: string, lote?: LoteEncima): void {
    const quedan = (this.encima.get(id) ?? []).filter((cambio) => cambio.lote !== lote);
    this.encima.set(id, quedan);
    this.vistos.delete(id);
    this.revisar(id);
  }

  tieneEncima(id: string, lote: LoteEncima): boolean {
    return this.encima.get(id)?.some((cambio) => cambio.lote === lote) === true;
  }

  /** Lo que se acaba de cambiar aquí partió de algo que ya no es lo último que se sabe. */
  seVeiaAtrasado(id: string, base: Valor | undefined): boolean {
    return (this.encima.get(id)?.length ?? 0) > 1 || this.recibidos.get(id)?.valor !== base;
  }

  /**
   * Guarda lo recibido. Si dice lo mismo que ya se veía, conserva el registro para no repintarlo. Contesta si cambió lo
   * que hay en la nube o lo que se ve.
   */
  recibir(id: string, { valor, orden, hora, lote, llego = 0 }: LoRecibido, de: object): boolean {
    const previo = this.recibidos.get(id);
    const habia = previo?.valor;
    const seVeia = this.visible(id);
    const igual = elMismo(seVeia, valor) as Valor;
    const ilegible = igual !== seVeia && queLeFalta(this.campo, id, valor) !== null;
    const lleva = { valor: igual, hora, lote, llego, orden, ilegible };
    const recibido: Recibido = Object.assign(previo ?? { dibujado: 0, seVe: 0, de: [de] }, lleva);
    if (!recibido.de.includes(de)) recibido.de = [...recibido.de, de];
    this.recibidos.set(id, recibido);
    // Lo que aquí se creó y se borró, y no valió borrarlo, se ve sin tener lugar.
    const yaSeVeia = this.ordenes.has(id) || this.vistos.get(id) !== undefined;
    this.ponerEnSuLugar(id, orden, yaSeVeia);
    this.revisar(id);
    const visible = this.visible(id);
    if (habia !== igual || !visible || recibido.publicado !== visible) return true;
    recibido.seVe = recibido.dibujado;
    return false;
  }

  /** Lo que tiene algo encima, y no se sabe qué es. */
  sinConocer(): string[] {
    return [...this.encima.keys()].filter((id) => !this.recibidos.has(id) && !this.visible(id));
  }

  /** Aunque ninguna escucha lo entregue, dice qué es lo que tiene algo encima; y solo mientras lo tenga. */
  prestar(id: string, leido: LoRecibido): void {
    if (this.encima.has(id)) this.recibir(id, leido, this.encima);
  }

  /** Contesta si ya nadie lo entrega. */
  soltar(id: string, de: object): boolean {
    const recibido = this.recibidos.get(id);
    if (!recibido) return false;
    recibido.de = recibido.de.filter((otra) => otra !== de);
    if (recibido.de.length > 0) return false;
    this.recibidos.delete(id);
    this.revisar(id);
    return true;
  }

  /** Ve qué trae ya lo recibido, y si por eso cambia lo que se ve, lo dibuja. */
  revisar(id: string): void {
    const recibido = this.recibidos.get(id);
    // Lo recibido puede traer ya lo que va en vuelo: hasta saberlo, sumarlo otra vez se vería doble.
    const seSabe = !recibido?.fondo || !this.leFaltan(id, recibido.hora).some(({ lote }) => enDuda(lote));
    if (recibido && seSabe) {
      recibido.fondo = recibido.valor;
      recibido.dibujado = recibido.hora;
    }
    const encima = this.encima.get(id);
    if (!encima) return;
    const sobra = this.leFaltan(id, recibido?.dibujado).length < encima.length;
    if (seSabe || sobra || !this.vistos.has(id)) this.dibujar(id);
  }

  /** Se ve el fondo, con todo lo de aquí que le falta. */
  dibujar(id: string): void {
    if (!this.encima.has(id)) return;
    const recibido = this.recibidos.get(id);
    const faltan = this.leFaltan(id, recibido?.dibujado);
    if (faltan.length === 0) {
      this.encima.delete(id);
      this.vistos.delete(id);
      // Lo que se hizo aquí pudo moverlo, y no valer.
      if (recibido && this.ordenes.has(id)) this.ponerEnSuLugar(id, recibido.orden, true);
      this.soltar(id, this.encima); // lo prestado
      return;
    }
    this.encima.set(id, faltan);
    const dibujado = faltan.reduce(
      // Un cambio a algo que no se ha recibido no dice qué es.
      (valor, { operacion, nuevo }) =>
        valor || nuevo || operacion.tipo === 'crear' ? aplicar(this.campo, valor, operacion) : undefined,
      recibido?.fondo,
    );
    const seLee = dibujado && !queLeFalta(this.campo, id, dibujado);
    this.vistos.set(id, seLee ? elMismo(this.vistos.get(id) ?? recibido?.valor, dibujado) : undefined);
  }

  /** Lo de aquí que no trae el documento de esa hora. Lo que iba antes de algo que ya trae, también lo trae. */
  private leFaltan(id: string, horaDelDocumento = 0): readonly Encima[] {
    const recibido = this.recibidos.get(id);
    const encima = this.encima.get(id) ?? [];
    const loTrae = ({ lote, operacion }: Encima) => {
      const hora = lote.clave === recibido?.lote ? recibido.hora : lote.hora;
      if (hora === null) return false;
      return recibido ? horaDelDocumento >= hora : this.completa && operacion.tipo === 'borrar';
    };
    return encima.slice(encima.findLastIndex(loTrae) + 1);
  }

  /** El valor de la colección después de que cambiaron esos documentos; el mismo si nada se nota. */
  actualizar(actual: DatosTienda[C], tocados: Iterable<string>): DatosTienda[C] {
    const ids = [...new Set(tocados)];
    for (const id of ids) {
      const recibido = this.recibidos.get(id);
      if (!recibido) continue;
      recibido.publicado = this.visible(id);
      recibido.seVe = recibido.dibujado;
      if (!recibido.publicado && recibido.ilegible) this.avisarQueSeAparta(id, recibido);
    }
    if (esLista(this.campo)) {
      return this.actualizarLista(actual as unknown as ConId[], ids) as unknown as DatosTienda[C];
    }
    if (this.campo === 'resumenes') return this.actualizarMapa(actual as object, ids) as DatosTienda[C];
    return (this.visible('actual') ?? this.inicial) as DatosTienda[C];
  }

  private avisarQueSeAparta(id: string, { valor }: Recibido): void {
    const falta = queLeFalta(this.campo, id, valor);
    // Lo que quedó a medias no es falla de nadie.
    if (falta && !quedoAMedias(this.campo, valor)) this.alApartar(id, falta);
  }

  /**
   * Los mismos registros en su lugar, y una sola vez lo que se puso aunque ya estaba: un ticket que volvió después de un
   * apagón y se cobró de nuevo. Lo que está llegando se verá completo, no solo lo de esta colección.
   */
  acomodar(lista: DatosTienda[C]): DatosTienda[C] {
    this.desacomodada = false;
    if (!esLista(this.campo)) return lista;
    const registros = lista as unknown as readonly ConId[];
    const acomodados = registros.toSorted((a, b) => compararPorOrden(this.ordenes, a, b));
    return acomodados.filter(({ id }, i) => id !== acomodados[i - 1]?.id) as unknown as DatosTienda[C];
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
    if (!this.desacomodada && ids.length > MUCHOS) return this.mezclar(actual, ids);
    if (this.desacomodada) {
      const completa = this.listaCompleta();
      const seNota = completa.length !== actual.length || completa.some((uno, i) => uno !== actual[i]);
      return seNota ? completa : actual;
    }
    let lista = actual;
    // Se copia solo si algo cambia: las pantallas comparan listas por identidad.
    const editar = (lugar: number, quitar: number, ...poner: ConId[]) => {
      if (lista === actual) lista = [...actual];
      (lista as ConId[]).splice(lugar, quitar, ...poner);
    };
    for (const id of ids) {
      const valor = this.visible(id) as ConId | undefined;
      if (valor) this.recordarLugar(id);
      const lugar = buscarLugar(lista, this.ordenes, id);
      if (!valor) {
        if (lugar >= 0) editar(lugar, 1);
        this.ordenes.delete(id);
      } else if (lugar < 0) editar(~lugar, 0, valor);
      else if (lista[lugar] !== valor) editar(lugar, 1, valor);
    }
    return lista;
  }

  private ponerEnSuLugar(id: string, orden: number, yaSeVeia: boolean): void {
    if (yaSeVeia && this.ordenes.get(id) !== orden) this.desacomodada = true;
    this.ordenes.set(id, orden);
  }

  /** Lo que se borró aquí perdió su lugar, y vuelve si lo que se hizo no valió. */
  private recordarLugar(id: string): void {
    const recibido = this.recibidos.get(id);
    if (recibido && !this.ordenes.has(id)) this.ordenes.set(id, recibido.orden);
  }

  /** Cambia los que ya estaban y reparte los nuevos en su lugar, sin ordenar otra vez todo lo demás. */
  private mezclar(actual: readonly ConId[], ids: readonly string[]): readonly ConId[] {
    const porPoner = new Set(ids);
    const quedan: ConId[] = [];
    let seNota = false;
    for (const uno of actual) {
      const valor = porPoner.delete(uno.id) ? (this.visible(uno.id) as ConId | undefined) : uno;
      seNota ||= valor !== uno;
      if (valor) quedan.push(valor);
      else this.ordenes.delete(uno.id);
    }
    const nuevos: ConId[] = [];
    for (const id of porPoner) {
      const valor = this.visible(id) as ConId | undefined;
      if (valor) {
        this.recordarLugar(id);
        nuevos.push(valor);
      } else this.ordenes.delete(id);
    }
    if (nuevos.length === 0) return seNota ? quedan : actual;
    // De la foto y de cada semana de ventas llegan ya en orden.
    if (!estaEnOrden(nuevos, this.ordenes)) nuevos.sort((a, b) => compararPorOrden(this.ordenes, a, b));
    if (quedan.length === 0) return nuevos;
    const lista: ConId[] = [];
    let puestos = 0;
    for (const nuevo of nuevos) {
      const lugar = ~buscarLugar(quedan, this.ordenes, nuevo.id);
      while (puestos < lugar) lista.push(quedan[puestos++] as ConId);
      lista.push(nuevo);
    }
    while (puestos < quedan.length) lista.push(quedan[puestos++] as ConId);
    return lista;
  }

  private listaCompleta(): ConId[] {
    this.desacomodada = false;
    const lista: ConId[] = [];
    for (const id of new Set([...this.recibidos.keys(), ...this.vistos.keys()])) {
      const valor = this.visible(id);
      if (valor) {
        this.recordarLugar(id);
        lista.push(valor as unknown as ConId);
      } else this.ordenes.delete(id);
    }
    return lista.sort((a, b) => compararPorOrden(this.ordenes, a, b));
  }
}

/** Lo nuevo; si dice lo mismo, el de antes: las pantallas comparan registros por identidad. */
const elMismo = (antes: Valor | undefined, nuevo: Valor | undefined): Valor | undefined =>
  antes && nuevo && iguales(antes, nuevo) ? antes : nuevo;
