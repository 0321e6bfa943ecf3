import { diaLocal } from '../../base/fechas.ts';
import type { Conexion, Ventana } from './tipos.ts';

interface EscuchaDeVentana {
  cancelar(): void;
}

interface Abierta {
  desde: Date;
  escucha: EscuchaDeVentana | null;
  recibida: boolean;
  /** Quienes esperan a que llegue. */
  esperan: (() => void)[];
  reloj?: ReturnType<typeof setTimeout>;
}

interface Opciones {
  inicio: Date;
  conexion: Conexion;
  abrir(desde: Date, inicial: boolean, alLlegar: () => void): EscuchaDeVentana;
  soltar(escucha: EscuchaDeVentana): void;
  publicar(ventana: Ventana): void;
}

/** Lo que se espera a la nube por ventas viejas: cien mil tardan más de un minuto en llegar. */
const PACIENCIA_MS = 5 * 60_000;

/** Desde cuándo están cargadas las ventas. Se puede ampliar hacia atrás; nunca se encoge. */
export class Ventanas {
  private abiertas: Abierta[] = [];
  private readonly opciones: Opciones;
  private publicada: Ventana;
  private readonly dejarConexion: () => void;

  constructor(opciones: Opciones) {
    this.opciones = opciones;
    this.publicada = { desde: opciones.inicio, cargando: false };
    this.dejarConexion = opciones.conexion.alCambiar(() => {
      // Sin internet no llegará nada más: quien esperaba sigue, pero la ventana no dice que está completa.
      if (!opciones.conexion.enLinea()) for (const ventana of this.abiertas) this.soltarEspera(ventana);
      this.publicar();
    });
  }

  empezar(): void {
    this.abrir(this.opciones.inicio, true);
  }

  ampliar(fecha: Date): Promise<void> {
    const desde = diaLocal(fecha.getFullYear(), fecha.getMonth(), 1);
    const ventana = this.abiertas.find((v) => v.desde <= desde) ?? this.abrir(desde, false);
    if (ventana.recibida || !this.opciones.conexion.enLinea()) return Promise.resolve();
    return new Promise((seguir) => {
      ventana.esperan.push(seguir);
      ventana.reloj ??= setTimeout(() => this.soltarEspera(ventana), PACIENCIA_MS);
    });
  }

  cerrar(): void {
    this.dejarConexion();
    for (const ventana of this.abiertas) this.soltarEspera(ventana);
    this.abiertas = [];
  }

  private abrir(desde: Date, inicial: boolean): Abierta {
    const ventana: Abierta = { desde, escucha: null, recibida: false, esperan: [] };
    this.abiertas.push(ventana);
    if (!inicial) this.publicar();
    ventana.escucha = this.opciones.abrir(desde, inicial, () => this.llego(ventana));
    return ventana;
  }

  private soltarEspera(ventana: Abierta): void {
    clearTimeout(ventana.reloj);
    ventana.reloj = undefined;
    for (const seguir of ventana.esperan.splice(0)) seguir();
  }

  private llego(ventana: Abierta): void {
    ventana.recibida = true;
    const sobran = this.abiertas.filter((v) => v !== ventana && v.desde >= ventana.desde);
    this.abiertas = this.abiertas.filter((v) => !sobran.includes(v));
    for (const otra of sobran) {
      this.soltarEspera(otra);
      if (otra.escucha) this.opciones.soltar(otra.escucha);
    }
    this.publicar();
    this.soltarEspera(ventana);
  }

  private publicar(): void {
    const recibidas = this.abiertas.filter((v) => v.recibida).map((v) => v.desde.getTime());
    const desde = recibidas.length > 0 ? new Date(Math.min(...recibidas)) : this.opciones.inicio;
    const faltan = this.abiertas.some((v) => !v.recibida && v.desde < desde);
    const cargando = faltan && this.opciones.conexion.enLinea();
    if (desde.getTime() === this.publicada.desde.getTime() && cargando === this.publicada.cargando) return;
    this.publicada = { desde, cargando };
    this.opciones.publicar(this.publicada);
  }
}
