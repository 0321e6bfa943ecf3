import { diaLocal } from '../../base/fechas.ts';
import type { Escucha } from './escuchas.ts';
import type { Alcance, Conexion } from './tipos.ts';

/** Mientras no se sabe nada de ellas: ni las de un turno que otra caja abrió con el reloj adelantado. */
export const NINGUNA_CARGADA: Alcance = { desde: new Date(8.64e15), cargando: false };

/** Un tramo de meses con su propia escucha. Van seguidos, del más nuevo al más viejo. */
interface Tramo {
  desde: Date;
  escucha: Oida | null;
}

type Oida = Pick<Escucha, 'respondio' | 'recibida' | 'cierta'>;

interface Espera {
  desde: Date;
  seguir(): void;
  reloj: ReturnType<typeof setTimeout>;
}

interface Opciones {
  hoy: Date;
  /** Desde cuándo se traen sin que nadie las pida. */
  inicio: Date;
  conexion: Conexion;
  /** El primer día en que la tienda vendió algo, si ya se sabe. */
  primerDia(): Date | null;
  /**
   * Empieza a traer las ventas de ese tramo; sin `hasta`, también las que se hagan. `exigente`: no basta con lo que
   * había en la copia local.
   */
  abrir(desde: Date, hasta: Date | null, alLlegar: () => void, exigente: boolean): Oida;
  /** Si la nube sigue ahí: una que se calla no avisa. */
  contesta(): Promise<boolean>;
  publicar(alcance: Alcance): void;
}

/** Lo que se espera a la nube por ventas viejas: cien mil tardan más de un minuto en llegar. */
const PACIENCIA_MS = 5 * 60_000;
/** Cada cuánto se le pregunta a la nube si sigue ahí. Darla por perdida toma otro tanto. */
const SIN_NOTICIAS_MS = 10_000;

/** Años de ventas en una sola respuesta congelan la página hasta que el programa la da por colgada. */
const MESES_POR_TRAMO = 6;

/** Siempre los mismos: la copia local tarda mucho más en contestar algo que nunca se le ha preguntado. */
const DIAS_EN_QUE_EMPIEZA = [22, 15, 8, 1];

/** Desde cuándo están cargadas las ventas. Se puede ampliar hacia atrás, trayendo solo lo que falta. */
export class CargaDeVentas {
  private readonly tramos: Tramo[] = [];
  private readonly esperan = new Set<Espera>();
  private readonly opciones: Opciones;
  private publicada = NINGUNA_CARGADA;
  /** Ya está lo que se trae solo. */
  private empezada = false;
  /** Lo más viejo que alguien pidió; se llega por partes. */
  private meta: Date | null = null;
  private readonly dejarConexion: () => void;

  constructor(opciones: Opciones) {
    this.opciones = opciones;
    this.dejarConexion = opciones.conexion.alCambiar(() => this.revisar());
  }

  /** Las recientes, de un golpe. */
  async traerTodas(): Promise<void> {
    await this.abrir(this.opciones.inicio, false);
    this.terminar();
  }

  /** Las recientes por semanas, de la más nueva a la más vieja: cada vuelta trae una. */
  async *porSemanas(): AsyncGenerator<void> {
    for (const desde of semanasHasta(this.opciones.inicio, this.opciones.hoy)) {
      await this.abrir(desde, false);
      yield;
    }
    this.terminar();
  }

  private terminar(): void {
    this.empezada = true;
    for (const { desde } of this.esperan) this.abrirHasta(desde);
    this.revisar();
  }

  ampliar(fecha: Date): Promise<void> {
    const desde = diaLocal(fecha.getFullYear(), fecha.getMonth(), 1);
    if (this.empezada) this.abrirHasta(desde);
    return new Promise((seguir) => {
      const reloj = setTimeout(() => this.soltar(espera), PACIENCIA_MS);
      const espera: Espera = { desde, seguir, reloj };
      this.esperan.add(espera);
      this.revisar();
      void this.soltarSiCalla(espera);
    });
  }

  private async soltarSiCalla(espera: Espera): Promise<void> {
    do await new Promise((seguir) => setTimeout(seguir, SIN_NOTICIAS_MS));
    while (this.esperan.has(espera) && (await this.opciones.contesta()));
    this.soltar(espera);
  }

  /** Desde cuándo se escuchan, o se van a escuchar. */
  abiertaDesde(): Date {
    const ultimo = this.empezada ? (this.tramos.at(-1)?.desde as Date) : this.opciones.inicio;
    return this.meta && this.meta < ultimo ? this.meta : ultimo;
  }

  cerrar(): void {
    this.dejarConexion();
    for (const espera of this.esperan) this.soltar(espera);
  }

  private abrirHasta(desde: Date): void {
    if (!this.meta || desde < this.meta) this.meta = desde;
    this.seguir();
  }

  private get faltaPedir(): boolean {
    const ultimo = this.tramos.at(-1);
    return this.empezada && this.meta !== null && ultimo !== undefined && this.meta < ultimo.desde;
  }

  /** Pide el siguiente tramo cuando el anterior ya llegó; sin internet basta con lo que había en esta computadora. */
  private seguir(): void {
    const ultimo = this.tramos.at(-1);
    if (!this.faltaPedir || !this.meta || !ultimo) return;
    if (!llego(ultimo) && (this.opciones.conexion.enLinea() || !ultimo.escucha?.respondio)) return;
    const inicio = diaLocal(ultimo.desde.getFullYear(), ultimo.desde.getMonth() - MESES_POR_TRAMO, 1);
    const primerDia = this.opciones.primerDia();
    const esElUltimo = inicio <= this.meta || !primerDia || inicio <= primerDia;
    void this.abrir(esElUltimo ? this.meta : inicio, true);
  }

  private abrir(desde: Date, exigente: boolean): Promise<void> {
    const tramo: Tramo = { desde, escucha: null };
    const hasta = this.tramos.at(-1)?.desde ?? null;
    this.tramos.push(tramo);
    return new Promise((seguir) => {
      const alLlegar = () => {
        this.revisar();
        seguir();
      };
      tramo.escucha = this.opciones.abrir(desde, hasta, alLlegar, exigente);
    });
  }

  private soltar(espera: Espera): void {
    clearTimeout(espera.reloj);
    this.esperan.delete(espera);
    espera.seguir();
  }

  /** Después de publicar lo que llegó. */
  revisar(): void {
    this.seguir();
    const enLinea = this.opciones.conexion.enLinea();
    const falta = this.tramos.findIndex((tramo) => !llego(tramo));
    const completos = falta < 0 ? this.tramos : this.tramos.slice(0, falta);
    // Sin internet basta con que la copia haya contestado: con lo que se venda desde hoy se puede hacer un corte.
    const contesto = this.tramos[0]?.escucha?.recibida === true;
    const sinTramos = contesto ? this.opciones.hoy : NINGUNA_CARGADA.desde;
    const desde = completos.at(-1)?.desde ?? sinTramos;
    const cargando = enLinea && (falta >= 0 || !this.empezada);
    if (desde.getTime() !== this.publicada.desde.getTime() || cargando !== this.publicada.cargando) {
      this.publicada = { desde, cargando };
      this.opciones.publicar(this.publicada);
    }
    // Sin internet no llegará más que la copia local: quien esperaba sigue con ella, pero no se dice que están todas.
    const esTodo =
      !enLinea && this.empezada && !this.faltaPedir && this.tramos.every(({ escucha }) => escucha?.respondio);
    for (const espera of this.esperan) if (esTodo || desde <= espera.desde) this.soltar(espera);
  }
}

/** Todas sus ventas ya están, y se ven. */
const llego = ({ escucha }: Tramo): boolean => escucha?.recibida === true && escucha.cierta;

/** De la más nueva a la más vieja. */
function* semanasHasta(inicio: Date, hoy: Date): Iterable<Date> {
  for (let mes = 0; ; mes++) {
    for (const dia of DIAS_EN_QUE_EMPIEZA) {
      const desde = diaLocal(hoy.getFullYear(), hoy.getMonth() - mes, dia);
      if (desde < inicio) return;
      if (desde <= hoy) yield desde;
    }
  }
}
