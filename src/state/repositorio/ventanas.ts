import { diaLocal } from '../../base/fechas.ts';
import type { Conexion, Ventana } from './tipos.ts';

/** Un tramo de meses con su propia escucha. Van seguidos, del más nuevo al más viejo. */
interface Tramo {
  desde: Date;
  recibido: boolean;
  /** Ya dio al menos lo que había guardado en esta computadora. */
  respondio(): boolean;
}

interface Espera {
  desde: Date;
  seguir(): void;
  reloj: ReturnType<typeof setTimeout>;
}

interface Opciones {
  inicio: Date;
  conexion: Conexion;
  /** Empieza a traer las ventas de ese tramo; sin `hasta`, también las que se hagan. Entrega cómo saber si ya contestó algo. */
  abrir(desde: Date, hasta: Date | null, alLlegar: () => void): () => boolean;
  publicar(ventana: Ventana): void;
}

/** Lo que se espera a la nube por ventas viejas: cien mil tardan más de un minuto en llegar. */
const PACIENCIA_MS = 5 * 60_000;

/** Desde cuándo están cargadas las ventas. Se puede ampliar hacia atrás, trayendo solo lo que falta. */
export class Ventanas {
  private readonly tramos: Tramo[] = [];
  private readonly esperan = new Set<Espera>();
  private readonly opciones: Opciones;
  private publicada: Ventana;
  private readonly dejarConexion: () => void;

  constructor(opciones: Opciones) {
    this.opciones = opciones;
    this.publicada = { desde: opciones.inicio, cargando: false };
    this.dejarConexion = opciones.conexion.alCambiar(() => this.revisar());
  }

  empezar(): void {
    this.abrir(this.opciones.inicio);
  }

  ampliar(fecha: Date): Promise<void> {
    const desde = diaLocal(fecha.getFullYear(), fecha.getMonth(), 1);
    if (!this.tramos.some((tramo) => tramo.desde <= desde)) this.abrir(desde);
    return new Promise((seguir) => {
      const reloj = setTimeout(() => this.soltar(espera), PACIENCIA_MS);
      const espera: Espera = { desde, seguir, reloj };
      this.esperan.add(espera);
      this.revisar();
    });
  }

  /** Desde cuándo se escuchan, aunque todavía no hayan llegado. */
  abiertaDesde(): Date {
    return this.tramos.at(-1)?.desde ?? this.opciones.inicio;
  }

  cerrar(): void {
    this.dejarConexion();
    for (const espera of this.esperan) this.soltar(espera);
  }

  private abrir(desde: Date): void {
    const tramo: Tramo = { desde, recibido: false, respondio: () => false };
    const hasta = this.tramos.at(-1)?.desde ?? null;
    this.tramos.push(tramo);
    tramo.respondio = this.opciones.abrir(desde, hasta, () => {
      tramo.recibido = true;
      this.revisar();
    });
  }

  private soltar(espera: Espera): void {
    clearTimeout(espera.reloj);
    this.esperan.delete(espera);
    espera.seguir();
  }

  /** Después de publicar lo que llegó. */
  revisar(): void {
    const enLinea = this.opciones.conexion.enLinea();
    const falta = this.tramos.findIndex((tramo) => !tramo.recibido);
    const completos = falta < 0 ? this.tramos : this.tramos.slice(0, falta);
    const desde = completos.at(-1)?.desde ?? this.opciones.inicio;
    const cargando = falta > 0 && enLinea;
    if (desde.getTime() !== this.publicada.desde.getTime() || cargando !== this.publicada.cargando) {
      this.publicada = { desde, cargando };
      this.opciones.publicar(this.publicada);
    }
    // Sin internet no llegará más que la copia local: quien esperaba sigue con ella, pero la ventana no dice que
    // está completa.
    const esTodo = !enLinea && this.tramos.every((tramo) => tramo.respondio());
    for (const espera of this.esperan) if (esTodo || desde <= espera.desde) this.soltar(espera);
  }
}
