import { ponerValorNativo } from '../comunes/campos.ts';
import { campoEnfocado, type FotoDeCampo, reescribirTeclas, restaurarCampo } from './campoDeRafaga.ts';
import { type AnalisisDeRafaga, analizarRafaga, digitoFisico, type TeclaDeRafaga } from './rafaga.ts';

/** Entre dos teclas de un lector; nadie teclea así de rápido. */
export const ENTRE_TECLAS_MS = 45;
/** Lo que una lectura puede atrasarse en total: una computadora ocupada entrega teclas tarde. */
const PRESUPUESTO_LENTO_MS = 200;
const ULTIMA_TECLA_MS = 250;
/** Nadie aprieta así de seguido tres teclas: desde ahí es una máquina. */
const DE_MAQUINA_MS = 30;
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
  /** Aquí se escriben montos de prisa: las cifras se ven al momento, hasta saber que las manda una máquina. */
  sinRetener?: boolean;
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
 * El lector es un teclado muy rápido que termina en Enter. Sus teclas se retienen mientras llegan rápido; si al final
 * no era una lectura, vuelven al campo donde se tecleaba. Las cifras se retienen desde la segunda; con letras, que se
 * teclean más de prisa, hasta que la velocidad es de máquina.
 *
 * La hora es la de cada tecla, no la de atenderla: después de un rato ocupada, la página recibe juntas las que
 * alguien tecleó despacio.
 */
export class Lector {
  private teclas: TeclaDeRafaga[] = [];
  private soloCifras = true;
  private deMaquina = 0;
  /** Cuántas de las últimas teclas no llegaron a su campo. */
  private retenidas = 0;
  private foto: FotoDeCampo | null = null;
  private ultima = 0;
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
    else if (digitoFisico(code) !== undefined || key.length === 1) this.juntar(evento);
    else this.soltar(t);
  }

  /** Devuelve lo retenido al campo: ya no va a ser una lectura. */
  soltar(t: number): void {
    // Quien teclea "12" y escanea enseguida no partió ningún código.
    const deLector = this.deMaquina > 0 || analizarRafaga(this.teclas).msPorTecla <= ENTRE_TECLAS_MS;
    if (this.retenidas > 0 && deLector) this.finDeRapida = t;
    const retenido = this.teclas.slice(this.teclas.length - this.retenidas).map(({ key }) => key);
    const foto = this.foto;
    this.limpiar();
    reescribirTeclas(foto, retenido.join(''));
  }

  private juntar(evento: KeyboardEvent): void {
    const { key, code, timeStamp: t } = evento;
    const esCifra = digitoFisico(code) !== undefined;
    const enfocado = this.teclas.length ? campoEnfocado() : null;
    if (enfocado && enfocado.campo !== this.foto?.campo) this.soltar(t);

    const pausa = t - this.ultima;
    if (this.teclas.length && this.cabe(pausa)) {
      this.soloCifras &&= esCifra;
      if (pausa <= DE_MAQUINA_MS) this.deMaquina++;
      // Una letra tecleada de prisa tras unas cifras: primero vuelven ellas, para no cambiar el orden.
      if (!this.debeRetener() && this.retenidas > 0) this.soltar(t);
    } else this.soltar(t);

    if (this.teclas.length === 0) {
      this.foto = campoEnfocado();
      this.soloCifras = esCifra;
      this.temprana = t - this.finDeRapida <= ULTIMA_TECLA_MS;
    } else if (this.debeRetener()) {
      enCurso = true;
      tragar(evento);
      this.retenidas++;
    }
    this.teclas.push({ key, code, t });
    this.ultima = t;
    clearTimeout(this.reloj);
    if (this.retenidas > 0) this.reloj = setTimeout(() => this.soltar(t + SIN_FINAL_MS), SIN_FINAL_MS);
  }

  private debeRetener(): boolean {
    return this.deMaquina >= 2 || (this.soloCifras && !this.opciones().sinRetener);
  }

  private terminar(evento: KeyboardEvent): void {
    if (this.teclas.length === 0) return;
    const { onScan, onLayout, onIntento } = this.opciones();
    const analisis = analizarRafaga(this.teclas);
    const esLectura = this.esLectura(evento.timeStamp, analisis);
    // El Enter de un lector nunca aprieta el botón que tenga el foco; el de quien teclea "12" de prisa sí vale.
    if (esLectura || (this.retenidas > 0 && analisis.msPorTecla <= ENTRE_TECLAS_MS)) tragar(evento);
    if (!esLectura) {
      this.soltar(evento.timeStamp);
      if (analisis.numerico) onIntento?.({ ...analisis, veredicto: 'humano' });
      return;
    }
    const foto = this.foto;
    if (foto?.campo.dataset.recibeCodigo !== undefined && !analisis.layoutMal) {
      this.soltar(evento.timeStamp);
      // Quien pasa un código tras otro busca el último, no los dos juntos.
      if (foto.campo instanceof HTMLInputElement) ponerValorNativo(foto.campo, analisis.texto);
      return;
    }
    this.limpiar();
    restaurarCampo(foto);
    onIntento?.({ ...analisis, veredicto: analisis.layoutMal ? 'layout' : 'ok' });
    if (analisis.layoutMal) onLayout?.(analisis);
    else onScan(analisis.texto, analisis);
  }

  private esLectura(t: number, { largo, msPorTecla }: AnalisisDeRafaga): boolean {
    const { minLargo = LARGO_MINIMO_CODIGO, sinRetener } = this.opciones();
    if (largo < minLargo || t - this.ultima > ULTIMA_TECLA_MS) return false;
    // El resto de un código partido no se toma por otro; donde se pierden, se pierde también.
    if (this.temprana && !sinRetener) return false;
    return this.soloCifras || (this.deMaquina >= 2 && msPorTecla <= ENTRE_TECLAS_MS);
  }

  /** Si la pausa todavía es de un lector; una lenta gasta del presupuesto, que con letras no hay. */
  private cabe(pausa: number): boolean {
    const exceso = Math.max(0, pausa - ENTRE_TECLAS_MS);
    if (exceso > (this.soloCifras ? this.presupuesto : 0)) return false;
    this.presupuesto -= exceso;
    return true;
  }

  private limpiar(): void {
    this.teclas = [];
    this.deMaquina = 0;
    this.retenidas = 0;
    this.foto = null;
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
