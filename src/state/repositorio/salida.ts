import { doc, type Firestore, getDoc, runTransaction, serverTimestamp } from '@firebase/firestore/lite';
import { aTiempo } from '../aTiempo.ts';
import { ponerCampos } from '../documento/operaciones.ts';
import type { ErrorDeNube } from '../errorDeNube.ts';
import { type Diario, type Escritura, type Lote, momentoDe } from './diario.ts';
import {
  conLosSuyos,
  type EnCamino,
  loNecesita,
  ponerEnCamino,
  porMandar,
  sinContestar,
  sinElNoVale,
  soloElLote,
} from './enCamino.ts';
import { type Entrega, entregar, esNegativa } from './entrega.ts';
import type { Conexion, Guardado } from './tipos.ts';

/**
 * Lo que se espera una respuesta, cada vez más. Un corte puede dejar muerta la conexión sin que nadie lo note: lo que
 * se da por perdido se manda otra vez, por una nueva, y el sello cuida que cuente una.
 */
const PACIENCIA_MS = { primera: 10_000, maxima: 45_000 };
/** Más que esto pesa: en una línea lenta, mandarlo otra vez tan pronto la haría más lenta. */
const ESCRITURAS_DE_UNA_VENTA = 50;
/** Lo que se espera para volver a intentar, cada vez más: el internet puede volver pronto; un permiso, no tanto. */
const REINTENTO_MS = { primero: 250, sinRespuesta: 5_000, conNegativa: 30_000 };
/** Tachar no corre prisa: lo que se mande de más, la nube lo rechaza. */
const TACHAR_CADA_MS = 10_000;
/** Un diario que no se deja leer suele ser cosa de un momento. Después se abre sin él, y se sigue intentando. */
const LEER_MS = { cada: 500, paraAbrir: 5_000, despues: 5_000 };
/** Sin lugar en el disco, lo que espera quien cobró a que la venta esté en la nube. */
const ESPERA_SIN_DISCO_MS = 5_000;

/** Quien dibuja lo que va en camino. Él dice cuándo se puede tachar lo de la tienda. */
export interface Seguimiento {
  alContestar(lote: EnCamino, entregas: readonly Entrega[]): void;
  /** Otra computadora se adelantó: no vale ninguno de esos lotes. */
  alPerder(sello: string, lotes: readonly EnCamino[]): void;
  /** Van a llegar después que todos los demás. */
  alFormarse(lotes: readonly EnCamino[]): void;
  /** Ya se sabe si lo recibido los trae. */
  revisar(lotes: readonly EnCamino[]): void;
}

interface Opciones {
  db: Firestore;
  tiendaId: string;
  conexion: Conexion;
  ahora(): number;
  /** Sin diario, lo que no alcanza a salir se pierde al cerrar. */
  diario?: Diario | undefined;
  alSaberLaHora(deLaNube: number, salio: number, contesto: number): void;
  /** `falta`: hay algo que se perdería si se fuera la luz. `cupo`: el disco aceptó lo último que se le dio. */
  alGuardar?(estado: { falta: boolean; cupo: boolean }): void;
  /** Si ya se sabe qué había quedado de la vez anterior. */
  alRecordar?(pudo: boolean): void;
  /** La nube ya no acepta el que se trae, aunque aquí parezca nuevo: alguien atrasó el reloj. */
  pedirOtroPase?(): Promise<unknown> | undefined;
  /** Una venta que la nube no acepta, la primera vez. */
  alNegar?(venta: Lote, error: unknown): void;
}

/** Lo que esta computadora le escribe a la tienda: primero al diario y de ahí a la nube, en orden y uno por uno. */
export class Salida {
  private readonly opciones: Opciones;
  private readonly lotes = new Map<string, EnCamino>();
  /** Con lo que distingue a cada cambio: un lote puede cambiar mientras se guarda, y entonces se guarda otra vez. */
  private readonly sinGuardar = new Map<EnCamino, symbol>();
  private readonly porTachar = new Set<string>();
  private relojDeTachar: ReturnType<typeof setTimeout> | undefined;
  /** Cuándo se vuelve a mandar lo que la nube no aceptó. */
  private readonly reintentos = new Map<EnCamino, number>();
  private relojDeReintentos: ReturnType<typeof setTimeout> | undefined;
  private escribiendo: Promise<void>;
  private seguimiento: Seguimiento | null = null;
  private ultimaClave = 0;
  private cupo = true;
  private corriendo = false;
  cerrada = false;
  private despertar = () => {};
  private readonly alContestarse = new Set<() => void>();
  private readonly dejarConexion: () => void;
  /** Lo que quedó de la vez anterior ya está aquí. */
  readonly lista: Promise<void>;

  constructor(opciones: Opciones) {
    this.opciones = opciones;
    this.dejarConexion = opciones.conexion.alCambiar(() => this.despertar());
    this.lista = this.recordar();
    this.escribiendo = this.lista;
  }

  private async recordar(): Promise<void> {
    const limite = performance.now() + LEER_MS.paraAbrir;
    let anteriores = await this.leerDiario();
    while (!anteriores && performance.now() < limite) {
      await pausa(LEER_MS.cada);
      anteriores = await this.leerDiario();
    }
    if (anteriores) {
      const nuevos = [...this.lotes];
      this.lotes.clear();
      for (const lote of anteriores) this.lotes.set(lote.clave, ponerEnCamino(lote, 'recordado'));
      for (const [clave, lote] of nuevos) this.lotes.set(clave, lote);
    } else void this.recordarDespues();
    void this.correr();
  }

  private async leerDiario(): Promise<Lote[] | null> {
    try {
      const lotes = (await this.opciones.diario?.leer()) ?? [];
      const momentos = lotes.map(({ clave, lugar = clave }) => momentoDe(lugar));
      this.ultimaClave = momentos.reduce((a, b) => Math.max(a, b), this.ultimaClave);
      return lotes;
    } catch (error) {
      console.error('[diario] no se pudo leer:', error);
      return null;
    }
  }

  /** Lo de antes se forma detrás de lo que se haya escrito mientras tanto. */
  private async recordarDespues(): Promise<void> {
    this.opciones.alRecordar?.(false);
    let anteriores: Lote[] | null = null;
    while (!anteriores) {
      await pausa(LEER_MS.despues);
      if (this.cerrada) return;
      anteriores = await this.leerDiario();
    }
    this.opciones.alRecordar?.(true);
    const faltan = anteriores.filter(({ clave }) => !this.lotes.has(clave) && !this.porTachar.has(clave));
    this.formar(faltan.map((lote) => ponerEnCamino(lote, 'enVuelo')));
  }

  /** En el orden en que salen. */
  enCamino(): EnCamino[] {
    return [...this.lotes.values()];
  }

  buscar(clave: string): EnCamino | undefined {
    return this.lotes.get(clave);
  }

  seguir(seguimiento: Seguimiento): void {
    this.seguimiento = seguimiento;
  }

  /**
   * Los lotes de lo que se cambió de corrido: los guarda todos o ninguno. Si uno de los que ya iban en `con` no vale,
   * estos tampoco.
   */
  mandar(lotes: readonly Pick<Lote, 'escrituras' | 'sellos'>[], con: readonly string[] = []): EnCamino[] {
    let anteriores = con;
    const nuevos = lotes.map((lote) => {
      const clave = this.nuevaClave();
      const nuevo = ponerEnCamino({ ...lote, clave, ...(anteriores.length > 0 && { con: anteriores }) });
      if (lote.sellos.length > 0) anteriores = [clave];
      return nuevo;
    });
    for (const lote of nuevos) {
      this.lotes.set(lote.clave, lote);
      this.sinGuardar.set(lote, Symbol());
    }
    this.contarLoGuardado();
    this.apuntar();
    return nuevos;
  }

  /** Pone unos campos de un documento que no es de los que la tienda dibuja: un correo, una computadora. */
  poner(campo: string, id: string, campos: object): void {
    this.mandar([{ escrituras: [{ campo, id, operacion: ponerCampos(campos) }], sellos: [] }]);
  }

  /** Ya no hace falta recordarlos. */
  tachar(lotes: readonly EnCamino[]): void {
    for (const lote of lotes) {
      this.lotes.delete(lote.clave);
      this.sinGuardar.delete(lote);
      this.porTachar.add(lote.clave);
    }
    this.relojDeTachar ??= setTimeout(() => this.apuntar(), TACHAR_CADA_MS);
  }

  /** Algo de él cambió: se guarda otra vez. */
  reescribir(lote: EnCamino): void {
    this.sinGuardar.set(lote, Symbol());
    this.apuntar();
  }

  async guardado(): Promise<Guardado> {
    // Antes de cerrarse: recordado de más, al abrir sin internet se vería doble.
    if (this.porTachar.size > 0) this.apuntar();
    await this.escribiendo;
    const faltan = this.sinDisco();
    if (faltan.length === 0) return 'disco';
    if (this.opciones.conexion.enLinea())
      await Promise.race([this.contestado(faltan), pausa(ESPERA_SIN_DISCO_MS)]);
    return faltan.some(sinContestar) ? 'memoria' : 'nube';
  }

  /**
   * Termina cuando la nube ya contestó por todos esos lotes; sin decir cuáles, por los que hay hasta ahora. A lo que no
   * acepta no se le espera.
   */
  async contestado(cuales?: readonly EnCamino[]): Promise<void> {
    await this.lista;
    const lotes = cuales ?? this.enCamino();
    while (lotes.some(porMandar)) {
      await new Promise<void>((seguir) => this.alContestarse.add(seguir));
    }
  }

  /** Cómo está ese documento en la nube: null si ya no está, nada si no se pudo saber. */
  async leer(campo: string, id: string): Promise<Record<string, unknown> | null | undefined> {
    const { db, tiendaId } = this.opciones;
    const pregunta = this.conPase(() => getDoc(doc(db, 'tiendas', tiendaId, campo, id)));
    const documento = await aTiempo(pregunta, PACIENCIA_MS.primera).catch(() => undefined);
    return documento && (documento.data() ?? null);
  }

  /** La de demostración se vuelve la propia. Dos computadoras pueden pedirlo a la vez: empieza una sola vez. */
  empezarTienda(): Promise<void> {
    const { db, tiendaId } = this.opciones;
    const entorno = doc(db, 'tiendas', tiendaId, 'entorno', 'estado');
    return runTransaction(db, async (transaccion) => {
      if ((await transaccion.get(entorno)).data()?.iniciado === true) return;
      transaccion.set(entorno, { iniciado: true, iniciadoEn: serverTimestamp() });
    });
  }

  cerrar(): void {
    this.cerrada = true;
    clearTimeout(this.relojDeTachar);
    clearTimeout(this.relojDeReintentos);
    this.dejarConexion();
    this.despertar();
  }

  /** Dice cuándo se hizo y crece siempre, aunque atrasen el reloj: en ese orden salen. */
  private nuevaClave(): string {
    this.ultimaClave = Math.max(Date.now(), this.ultimaClave + 1);
    return `${this.ultimaClave.toString(36).padStart(9, '0')}-${crypto.randomUUID().slice(0, 8)}`;
  }

  private apuntar(): void {
    clearTimeout(this.relojDeTachar);
    this.relojDeTachar = undefined;
    this.escribiendo = this.escribiendo.then(() => this.escribir());
    void this.escribiendo.then(() => this.correr());
  }

  private async escribir(): Promise<void> {
    const { diario } = this.opciones;
    const lotes = [...this.sinGuardar];
    const tachar = [...this.porTachar];
    if (!diario || lotes.length + tachar.length === 0) return;
    const guardar = () =>
      diario.guardar(
        lotes.map(([lote]) => soloElLote(lote)),
        tachar,
      );
    try {
      // La primera vez pudo encontrar cerrado el diario.
      await guardar().catch(guardar);
      for (const [lote, cambio] of lotes)
        if (this.sinGuardar.get(lote) === cambio) this.sinGuardar.delete(lote);
      for (const clave of tachar) this.porTachar.delete(clave);
      this.cupo = true;
    } catch (error) {
      console.error('[diario] no se pudo escribir en esta computadora:', error);
      this.cupo = false;
      this.relojDeTachar ??= setTimeout(() => this.apuntar(), TACHAR_CADA_MS);
    }
    this.contarLoGuardado();
  }

  private sinDisco(): EnCamino[] {
    return [...this.sinGuardar.keys()].filter(sinContestar);
  }

  private contarLoGuardado(): void {
    this.opciones.alGuardar?.({ falta: this.sinDisco().length > 0, cupo: this.cupo });
  }

  private async correr(): Promise<void> {
    if (this.corriendo) return;
    this.corriendo = true;
    let reintento = REINTENTO_MS.primero;
    let paciencia = PACIENCIA_MS.primera;
    while (!this.cerrada) {
      const lote = this.elQueSigue();
      if (!lote) break;
      // Primero al disco: si la luz se va con el lote en camino, aquí se sabe qué iba.
      await this.escribiendo;
      if (!this.opciones.conexion.enLinea()) {
        await this.descansar();
        continue;
      }
      if (lote.fase === 'formado') lote.fase = 'enVuelo';
      const pesa = lote.escrituras.length > ESCRITURAS_DE_UNA_VENTA;
      const espera = this.descansar(pesa ? PACIENCIA_MS.maxima : paciencia);
      try {
        const entregas = await Promise.race([this.conPase(() => entregar(lote, this.opciones)), espera]);
        this.despertar();
        paciencia = entregas ? PACIENCIA_MS.primera : Math.min(paciencia * 2, PACIENCIA_MS.maxima);
        const negada = entregas?.find((entrega) => entrega.que === 'negada');
        if (negada) this.detener(lote, negada.error);
        else if (entregas) this.anotarRespuesta(lote, entregas);
        if (entregas && reintento > REINTENTO_MS.primero) this.opciones.conexion.avisarQueVolvio?.();
        reintento = REINTENTO_MS.primero;
      } catch (error) {
        const maximo = esNegativa(error) ? REINTENTO_MS.conNegativa : REINTENTO_MS.sinRespuesta;
        await this.descansar(Math.min(reintento, maximo));
        reintento = Math.min(reintento * 2, REINTENTO_MS.conNegativa);
      }
    }
    this.corriendo = false;
  }

  private async conPase<T>(pedir: () => Promise<T>): Promise<T> {
    try {
      return await pedir();
    } catch (error) {
      if ((error as ErrorDeNube).code !== 'unauthenticated') throw error;
      await this.opciones.pedirOtroPase?.();
      return pedir();
    }
  }

  /**
   * Los detenidos que deja atrás se forman otra vez, con los que los necesitan: en el diario todo va en el orden en que
   * le llega a la nube.
   */
  private elQueSigue(): EnCamino | undefined {
    const ahora = performance.now();
    const detenidos: EnCamino[] = [];
    let sigue: EnCamino | undefined;
    for (const lote of this.enCamino().filter(sinContestar)) {
      const espera = (this.reintentos.get(lote) ?? ahora) > ahora;
      if (espera || detenidos.some((otro) => loNecesita(lote, otro))) {
        lote.fase = 'detenido';
        detenidos.push(lote);
        continue;
      }
      if (lote.fase === 'detenido') lote.fase = 'formado';
      if (!sigue) {
        if (detenidos.length === 0) return lote;
        sigue = lote;
      }
    }
    if (sigue) {
      this.formar(detenidos);
      return sigue;
    }
    clearTimeout(this.relojDeReintentos);
    if (detenidos.length > 0) {
      const falta = Math.min(...this.reintentos.values()) - ahora;
      this.relojDeReintentos = setTimeout(() => void this.correr(), falta);
      this.avisarQueContesto(); // a los detenidos no se les espera
    }
    return undefined;
  }

  private formar(lotes: readonly EnCamino[]): void {
    for (const lote of lotes) {
      lote.lugar = this.nuevaClave();
      this.lotes.delete(lote.clave);
      this.lotes.set(lote.clave, lote);
      this.sinGuardar.set(lote, Symbol());
    }
    this.mostrar(() => this.seguimiento?.alFormarse(lotes));
    this.apuntar();
  }

  /** Se queda entera: sin ella, la tienda tendría lo que bajó del estante y no lo que se cobró. */
  private detener(venta: EnCamino, error: unknown): void {
    this.reintentos.set(venta, performance.now() + REINTENTO_MS.conNegativa);
    if (!venta.negada) this.opciones.alNegar?.(venta, error);
    venta.negada = true;
    const esperan = conLosSuyos(this.enCamino(), venta, loNecesita);
    for (const lote of esperan) lote.fase = 'detenido';
    this.formar(esperan);
    this.avisarQueContesto();
  }

  private anotarRespuesta(lote: EnCamino, entregas: readonly Entrega[]): void {
    const perdida = entregas.find((entrega) => entrega.que === 'perdido');
    const caen = perdida ? conLosSuyos(this.enCamino(), lote, sinElNoVale) : [lote];
    const apenasLlega = entregas.some((entrega) => entrega.que === 'llego' && !entrega.yaEstaba);
    const losDemasNoSalieron = lote.fase === 'recordado' && apenasLlega;
    for (const uno of caen) {
      uno.fase = 'contestado';
      this.reintentos.delete(uno);
    }
    // Salen en orden: si este apenas llegó, los que el diario tenía detrás nunca habían salido.
    const sinSalir = this.enCamino().filter(({ fase }) => losDemasNoSalieron && fase === 'recordado');
    for (const otro of sinSalir) otro.fase = 'formado';
    const horas = entregas.flatMap((entrega) => (entrega.que === 'llego' ? entrega.hora : []));
    if (horas.length > 0) lote.hora = Math.min(...horas);
    this.mostrar(() => {
      // Un correo o el nombre de una computadora no se dibujan: nadie más los espera.
      if (!lote.escrituras.some(esDeLaTienda)) this.tachar(caen);
      else if (perdida) this.seguimiento?.alPerder(perdida.sello, caen);
      else this.seguimiento?.alContestar(lote, entregas);
      this.seguimiento?.revisar(sinSalir);
    });
    this.contarLoGuardado();
    this.avisarQueContesto();
  }

  /** Quien espera la respuesta no puede quedarse esperando porque algo falló al mostrarla. */
  private mostrar(hacer: () => void): void {
    try {
      hacer();
    } catch (error) {
      console.error('[diario] no se pudo mostrar lo que contestó la nube:', error);
    }
  }

  private avisarQueContesto(): void {
    for (const seguir of this.alContestarse) seguir();
    this.alContestarse.clear();
  }

  /** Hasta que pase ese rato o cambie la conexión. */
  private descansar(ms?: number): Promise<void> {
    return new Promise((seguir) => {
      const reloj = ms === undefined ? undefined : setTimeout(seguir, ms);
      this.despertar = () => {
        clearTimeout(reloj);
        seguir();
      };
    });
  }
}

/** Solo los registros de la tienda tienen un lugar en su lista. */
export const esDeLaTienda = ({ orden }: Escritura): boolean => orden !== undefined;

const pausa = (ms: number) => new Promise((seguir) => setTimeout(seguir, ms));
