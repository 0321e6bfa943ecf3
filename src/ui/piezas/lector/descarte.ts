import { campoEnfocado, type FotoDeCampo, reescribirTeclas, restaurarCampo } from './campoDeRafaga.ts';
import { digitoFisico } from './rafaga.ts';

const LARGO_DE_CODIGO = 6;
/** Lo que una lectura puede tardar: entre dos teclas y, además, de retraso en total. */
const ENTRE_TECLAS_MS = 45;
const RETRASO_MS = 200;
const ULTIMA_TECLA_MS = 250;
/** Nadie aprieta así de seguido dos veces: desde ahí es una máquina. */
const DE_MAQUINA_MS = 30;

/**
 * Separa una lectura de un monto tecleado de prisa. Quien cobra escribe "500" y Enter en medio segundo: sus
 * cifras se ven al momento y su Enter vale. Lo que pasó el lector se borra del campo, con su Enter.
 */
export class Descarte {
  private teclas = 0;
  private inicio = 0;
  private ultima = 0;
  private seguidas = 0;
  private retenido = '';
  private foto: FotoDeCampo | null = null;
  private reloj: ReturnType<typeof setTimeout> | undefined;

  private readonly alDescartar: () => void;

  constructor(alDescartar: () => void) {
    this.alDescartar = alDescartar;
  }

  atender(evento: KeyboardEvent): void {
    const { key, code, timeStamp: t } = evento;
    if (key === 'Enter' || key === 'Tab') this.terminar(evento);
    else if (key === 'Shift') return;
    else if (digitoFisico(code) === undefined || evento.repeat || evento.ctrlKey || evento.altKey) {
      this.soltar();
    } else this.juntar(evento, t);
  }

  /** Lo que se detuvo por venir de una máquina vuelve al campo: no terminó como lectura. */
  soltar(): void {
    clearTimeout(this.reloj);
    const { foto, retenido } = this;
    this.teclas = 0;
    this.seguidas = 0;
    this.retenido = '';
    this.foto = null;
    reescribirTeclas(foto, retenido);
  }

  private juntar(evento: KeyboardEvent, t: number): void {
    const pausa = t - this.ultima;
    if (this.teclas > 0 && pausa > ULTIMA_TECLA_MS) this.soltar();
    if (this.teclas === 0) {
      this.inicio = t;
      this.foto = campoEnfocado();
    } else if (pausa <= DE_MAQUINA_MS) this.seguidas++;
    this.teclas++;
    this.ultima = t;
    if (this.seguidas < 2) return;
    // Ya se sabe que es el lector: el resto del código ni se ve.
    detener(evento);
    this.retenido += evento.key;
    clearTimeout(this.reloj);
    this.reloj = setTimeout(() => this.soltar(), ULTIMA_TECLA_MS);
  }

  private terminar(evento: KeyboardEvent): void {
    const esLectura = this.esLectura(evento.timeStamp);
    // Pocas cifras no son un código: se quedan, pero el Enter de una máquina no termina nada.
    if (esLectura || this.retenido) detener(evento);
    if (!esLectura) {
      this.soltar();
      return;
    }
    const { foto } = this;
    this.retenido = '';
    this.soltar();
    restaurarCampo(foto);
    this.alDescartar();
  }

  private esLectura(t: number): boolean {
    const { teclas } = this;
    if (teclas < LARGO_DE_CODIGO || t - this.ultima > ULTIMA_TECLA_MS) return false;
    return this.ultima - this.inicio <= (teclas - 1) * ENTRE_TECLAS_MS + RETRASO_MS;
  }
}

function detener(evento: KeyboardEvent): void {
  evento.preventDefault();
  evento.stopPropagation();
}
