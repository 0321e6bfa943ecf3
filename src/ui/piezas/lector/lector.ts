import { campoEnfocado, type FotoDeCampo, reescribirTeclas, restaurarCampo } from './campoDeRafaga.ts';
import { type AnalisisDeRafaga, analizarRafaga, digitoFisico, type TeclaDeRafaga } from './rafaga.ts';

/** Entre dos teclas de un lector; nadie teclea así de rápido. */
export const ENTRE_TECLAS_MS = 45;
/** Lo que una lectura puede atrasarse en total: una computadora ocupada entrega teclas tarde. */
const PRESUPUESTO_LENTO_MS = 200;
const ULTIMA_TECLA_MS = 250;
export const LARGO_MINIMO_CODIGO = 6;
const SIN_FINAL_MS = 4 * ENTRE_TECLAS_MS;

export const MENSAJE_TECLADO_CAMBIADO =
  'El lector sí leyó, pero el teclado de Windows está en otro idioma y las cifras llegan cambiadas. Ve a Configuración › Lector de código de barras.';

const MODIFICADORAS = new Set(['Shift', 'Control', 'Alt', 'AltGraph', 'Meta', 'CapsLock']);
const FINALES = new Set(['Enter', 'Tab']);

/** "humano": era alguien tecleando. "layout": sí era una lectura, con las cifras cambiadas. */
export type IntentoDeLectura = AnalisisDeRafaga & { veredicto: 'ok' | 'layout' | 'humano' };

export interface OpcionesDeLector {
  onScan: (codigo: string, analisis: AnalisisDeRafaga) => void;
  minLargo?: number;
  onLayout?: (analisis: AnalisisDeRafaga) => void;
  onIntento?: (intento: IntentoDeLectura) => void;
}

/**
 * Tapan la tienda (hay que entrar, o la computadora está dada de baja): nada de lo que se lea es para ella. Son listas
 * vivas: preguntarles en cada tecla no recorre la página.
 */
const TAPAN = ['cc-velo', 'portada'].map((clase) => document.getElementsByClassName(clase));

let enCurso = false;
/** Si se está juntando una lectura: sus dígitos no son atajos. */
export const rafagaEnCurso = (): boolean => enCurso;

/**
 * El lector es un teclado muy rápido que termina en Enter. Los dígitos se retienen mientras llegan rápido; si
 * al final no era una lectura, vuelven al campo donde se tecleaba.
 *
 * La hora es la de cada tecla, no la de atenderla: después de un rato ocupada, la página recibe juntas las que
 * alguien tecleó despacio.
 */
export class Lector {
  private teclas: TeclaDeRafaga[] = [];
  private foto: FotoDeCampo | null = null;
  private ultimoDigito = 0;
  private rapida = false;
  private presupuesto = PRESUPUESTO_LENTO_MS;
  private finDeRapida = Number.NEGATIVE_INFINITY;
  private temprana = false;
  private reloj: ReturnType<typeof setTimeout> | undefined;

  private readonly opciones: () => OpcionesDeLector;

  constructor(opciones: () => OpcionesDeLector) {
    this.opciones = opciones;
  }

  atender(evento: KeyboardEvent): void {
    const { key, code, timeStamp: t } = evento;
    if (TAPAN.some((capas) => capas.length > 0)) return;
    if (evento.ctrlKey || evento.altKey || evento.metaKey) this.soltar(t);
    else if (MODIFICADORAS.has(key)) return;
    else if (evento.repeat) this.soltar(t);
    else if (FINALES.has(key)) this.terminar(evento);
    else if (digitoFisico(code) !== undefined) this.juntar(evento);
    else this.soltar(t);
  }

  /** Devuelve lo retenido al campo: ya no va a ser una lectura. */
  soltar(t: number): void {
    if (this.rapida) this.finDeRapida = t;
    const retenido = this.teclas.slice(1).map(({ key }) => key);
    const foto = this.foto;
    this.limpiar();
    reescribirTeclas(foto, retenido.join(''));
  }

  private juntar(evento: KeyboardEvent): void {
    const { key, code, timeStamp: t } = evento;
    const enfocado = this.teclas.length ? campoEnfocado() : null;
    if (enfocado && enfocado.campo !== this.foto?.campo) this.soltar(t);

    if (this.teclas.length && this.cabe(t - this.ultimoDigito)) {
      this.rapida = true;
      enCurso = true;
      tragar(evento);
      this.teclas.push({ key, code, t });
    } else {
      this.soltar(t);
      this.foto = campoEnfocado();
      this.temprana = t - this.finDeRapida <= ULTIMA_TECLA_MS;
      this.teclas = [{ key, code, t }];
    }
    this.ultimoDigito = t;
    clearTimeout(this.reloj);
    if (this.rapida) this.reloj = setTimeout(() => this.soltar(t + SIN_FINAL_MS), SIN_FINAL_MS);
  }

  private terminar(evento: KeyboardEvent): void {
    if (this.teclas.length === 0) return;
    const { onScan, onLayout, onIntento, minLargo = LARGO_MINIMO_CODIGO } = this.opciones();
    const analisis = analizarRafaga(this.teclas);
    const esLectura =
      this.rapida &&
      !this.temprana &&
      analisis.numerico &&
      analisis.largo >= minLargo &&
      evento.timeStamp - this.ultimoDigito <= ULTIMA_TECLA_MS;
    // El Enter de un lector nunca aprieta el botón que tenga el foco; el de quien teclea "12" de prisa sí vale.
    if (this.rapida && (esLectura || analisis.msPorTecla <= ENTRE_TECLAS_MS)) tragar(evento);
    if (!esLectura) {
      this.soltar(evento.timeStamp);
      onIntento?.({ ...analisis, veredicto: 'humano' });
      return;
    }
    const foto = this.foto;
    this.limpiar();
    restaurarCampo(foto);
    onIntento?.({ ...analisis, veredicto: analisis.layoutMal ? 'layout' : 'ok' });
    if (analisis.layoutMal) onLayout?.(analisis);
    else onScan(analisis.texto, analisis);
  }

  /** Si la pausa todavía es de un lector; una lenta gasta del presupuesto. */
  private cabe(pausa: number): boolean {
    const exceso = Math.max(0, pausa - ENTRE_TECLAS_MS);
    if (exceso > this.presupuesto) return false;
    this.presupuesto -= exceso;
    return true;
  }

  private limpiar(): void {
    this.teclas = [];
    this.foto = null;
    this.rapida = false;
    this.temprana = false;
    this.presupuesto = PRESUPUESTO_LENTO_MS;
    enCurso = false;
    clearTimeout(this.reloj);
  }
}

function tragar(evento: KeyboardEvent): void {
  evento.preventDefault();
  evento.stopPropagation();
}
