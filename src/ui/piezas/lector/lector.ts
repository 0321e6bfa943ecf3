import { ponerValorNativo } from '../comunes/campos.ts';
import { formarTecla, hayQueEsperar } from '../teclado/porLlegar.ts';
import {
  campoEnfocado,
  type FotoDeCampo,
  reescribirTeclas,
  restaurarCampo,
  seEscribeEn,
  todoElegido,
} from './campoDeRafaga.ts';
import {
  type AnalisisDeRafaga,
  analizarRafaga,
  digitoFisico,
  esCodigoDeBarras,
  type TeclaDeRafaga,
} from './rafaga.ts';

/** Entre dos teclas de un lector; nadie teclea así de rápido. */
export const ENTRE_TECLAS_MS = 45;
/** Lo que una lectura puede atrasarse en total: una computadora ocupada entrega teclas tarde. */
const PRESUPUESTO_LENTO_MS = 200;
const ULTIMA_TECLA_MS = 250;
/** Nadie aprieta así de seguido tres teclas: desde ahí es una máquina. */
const DE_MAQUINA_MS = 30;
export const LARGO_MINIMO_CODIGO = 6;
/** Un código de barras completo: de tantas cifras se le cree también a un lector lento. */
const LARGO_DE_BARRAS = 12;
const SIN_FINAL_MS = 4 * ENTRE_TECLAS_MS;
/** Una tecla que manda ("T", tarjeta; "2", Fiado) espera a la que seguiría en un código: nadie teclea dos así de seguido. */
const ORDEN_MS = 60;
/** Un cuadro: quien teclea no lo nota, y la cifra de un lector casi nunca alcanza a escribirse. */
const UN_CUADRO_MS = 16;

export const MENSAJE_TECLADO_CAMBIADO =
  'El lector sí leyó, pero el teclado de Windows está en otro idioma y las cifras llegan cambiadas. Ve a Configuración › Aparatos.';

const FINALES = new Set(['Enter', 'Tab']);

/** "humano": era alguien tecleando. "layout": sí era una lectura, con las cifras cambiadas. */
export type IntentoDeLectura = AnalisisDeRafaga & { veredicto: 'ok' | 'layout' | 'humano' };

export interface OpcionesDeLector {
  onScan: (codigo: string, analisis: AnalisisDeRafaga) => void;
  minLargo?: number;
  onLayout?: (analisis: AnalisisDeRafaga) => void;
  onIntento?: (intento: IntentoDeLectura) => void;
  /** Aquí no se esperan códigos: las cifras se ven al momento, hasta saber que las manda una máquina. */
  nadieEspera?: boolean;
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
 * El lector es un teclado muy rápido que termina en Enter. Lo que llega rápido se retiene; lo demás se escribe al
 * momento. Cuando el Enter dice que era una lectura, los campos vuelven a como estaban; si no lo era, lo retenido llega
 * a donde iba. Una tecla donde no se escribe es una orden: espera un instante, porque después no se puede deshacer.
 *
 * La hora es la de cada tecla, no la de atenderla: después de un rato ocupada, la página recibe juntas las que
 * alguien tecleó despacio.
 */
export class Lector {
  private teclas: TeclaDeRafaga[] = [];
  private soloCifras = true;
  private deMaquina = 0;
  private retenidas: KeyboardEvent[] = [];
  /** Cómo estaba cada campo al que le llegó algo. */
  private fotos: FotoDeCampo[] = [];
  /** Desde qué tecla pudo empezar el lector, si las de antes las tecleó alguien, y cómo estaba el campo. */
  private desdeElLector: { lugar: number; foto: FotoDeCampo | null } | null = null;
  private ultima = 0;
  private presupuesto = PRESUPUESTO_LENTO_MS;
  private finDeRapida = Number.NEGATIVE_INFINITY;
  /** Hasta cuándo un Enter todavía es de la lectura que ya terminó. */
  private finDeSusEnter = Number.NEGATIVE_INFINITY;
  private temprana = false;
  /** Entre dos teclas del lector de esta tienda, según su última lectura. */
  private ritmo = 0;
  private reloj: ReturnType<typeof setTimeout> | undefined;

  private readonly opciones: () => OpcionesDeLector;

  constructor(opciones: () => OpcionesDeLector) {
    this.opciones = opciones;
  }

  atender(evento: KeyboardEvent): void {
    const { key, code, timeStamp: t } = evento;
    if (TAPAN.some((capas) => capas.length > 0)) return;
    if (evento.ctrlKey || evento.altKey || evento.metaKey) this.soltar(t);
    else if (evento.repeat) this.soltar(t);
    else if (FINALES.has(key)) this.terminar(evento);
    else if (digitoFisico(code) !== undefined || key.length === 1) this.juntar(evento);
    else this.soltar(t);
  }

  /** Ya no va a ser una lectura: lo retenido llega a donde iba. */
  private soltar(t: number): void {
    if (this.esDeMaquina()) this.finDeRapida = t;
    this.devolver();
    this.limpiar();
  }

  private juntar(evento: KeyboardEvent): void {
    const { key, code, shiftKey: shift, timeStamp: t } = evento;
    const esCifra = digitoFisico(code) !== undefined;
    // El campo de antes ya no es de lo que se teclee.
    const foto = hayQueEsperar() ? null : campoEnfocado();
    const pausa = t - this.ultima;
    // De un código que ya se dio por perdido, lo que la computadora entregó tarde se pierde también.
    if (this.teclas.length === 0 && pausa <= ENTRE_TECLAS_MS && t <= this.finDeSusEnter) {
      this.ultima = t;
      tragar(evento);
      return;
    }
    // Con la página ocupada su reloj todavía no suena: la orden se obedece antes que el código que la sigue.
    if (this.deMaquina < 2 && pausa >= this.esperaDeOrden()) this.devolver();
    if (this.teclas.length > 0 && !this.sigue(pausa, esCifra, foto)) this.soltar(t);

    if (this.teclas.length === 0) {
      // Ningún código empieza con un espacio, y un botón apretado con él no se puede volver a apretar desde aquí.
      if (key === ' ') return;
      this.soloCifras = esCifra;
      this.temprana = t - this.finDeRapida <= ULTIMA_TECLA_MS;
    } else {
      this.soloCifras &&= esCifra;
      if (pausa <= DE_MAQUINA_MS) this.deMaquina++;
      else if (pausa > ENTRE_TECLAS_MS && this.deMaquina === 0)
        this.desdeElLector = { lugar: this.teclas.length, foto };
    }
    if (foto && !this.fotos.some(({ campo }) => campo === foto.campo))
      this.fotos.push({ ...foto, elegido: todoElegido(foto) });
    this.teclas.push({ key, code, t, shift });
    this.ultima = t;

    const seEscribe = foto !== null && seEscribeEn(foto.campo, key);
    // En el buscador del mostrador casi todas son de un lector: escribirla y borrarla atrasaría al producto.
    const casiSeguroEsLectura = esCifra && foto?.campo.dataset.esperaLecturas !== undefined;
    if (this.debeRetener(pausa, seEscribe, casiSeguroEsLectura)) {
      enCurso = true;
      tragar(evento);
      this.retenidas.push(evento);
      this.esperarLaQueSigue(seEscribe);
    } else this.devolver();
  }

  /** Si la tecla puede ser de la misma lectura. Una pausa lenta gasta del presupuesto, que tecleando letras no hay. */
  private sigue(pausa: number, esCifra: boolean, foto: FotoDeCampo | null): boolean {
    const exceso = Math.max(0, pausa - ENTRE_TECLAS_MS);
    if (exceso === 0 || (this.retenidas.length > 0 && pausa < this.esperaDeOrden())) return true;
    // Entre una y otra alguien cambió de campo. Si no estaba en ninguno, la pantalla le puso el suyo.
    if (foto && this.fotos.length > 0 && !this.fotos.some(({ campo }) => campo === foto.campo)) return false;
    const deCifras = this.soloCifras && esCifra;
    if (exceso > this.presupuesto || !(deCifras || this.deMaquina >= 2)) return false;
    this.presupuesto -= exceso;
    return true;
  }

  private debeRetener(pausa: number, seEscribe: boolean, casiSeguroEsLectura: boolean): boolean {
    if (this.teclas.length === 1) return !seEscribe || casiSeguroEsLectura;
    if (this.deMaquina >= 2) return true;
    // Donde no se escribe, mientras siga la ráfaga: la cifra de un código que se atrasa no cambia de sección.
    if (!seEscribe) return true;
    if (pausa > ENTRE_TECLAS_MS) return false;
    return this.retenidas.length > 0 || (this.soloCifras && !this.opciones().nadieEspera);
  }

  /** De un lector lento, lo que tarde el suyo. */
  private esperaDeOrden(): number {
    return Math.max(ORDEN_MS, 1.5 * this.ritmo);
  }

  private esperarLaQueSigue(seEscribe: boolean): void {
    clearTimeout(this.reloj);
    if (this.deMaquina >= 2) this.reloj = setTimeout(() => this.quedarseSinFinal(), SIN_FINAL_MS);
    else if (seEscribe && this.teclas.length === 1)
      this.reloj = setTimeout(() => this.devolver(), UN_CUADRO_MS);
    else {
      const escrita = seEscribe && this.teclas.length > 1 && this.soloCifras;
      this.reloj = setTimeout(() => this.devolver(), escrita ? ENTRE_TECLAS_MS : this.esperaDeOrden());
    }
  }

  /** Quien escribe "5" y pasa el producto enseguida escribió una cantidad: no es parte del código. */
  private apartarLoTecleado(): void {
    if (!this.desdeElLector) return;
    const { lugar, foto } = this.desdeElLector;
    const esCodigo = (teclas: TeclaDeRafaga[]) => esCodigoDeBarras(analizarRafaga(teclas).sugerido);
    const delLector = this.teclas.slice(lugar);
    if (esCodigo(this.teclas) || !esCodigo(delLector)) return;
    this.teclas = delLector;
    this.fotos = foto ? [foto] : [];
  }

  /** Hay lectores que no mandan Enter: su código se queda en el buscador, pero no en un monto. */
  private quedarseSinFinal(): void {
    this.apartarLoTecleado();
    const analisis = analizarRafaga(this.teclas);
    if (this.opciones().nadieEspera && this.esLectura(this.ultima, analisis))
      this.leer(analisis, this.ultima + ULTIMA_TECLA_MS);
    else this.soltar(this.ultima + SIN_FINAL_MS);
  }

  private terminar(evento: KeyboardEvent): void {
    const { timeStamp: t } = evento;
    if (this.teclas.length === 0) {
      // Hay lectores que mandan dos: el segundo cobraría.
      if (t <= this.finDeSusEnter) tragar(evento);
      return;
    }
    this.apartarLoTecleado();
    const analisis = analizarRafaga(this.teclas);
    const esLectura = this.esLectura(t, analisis);
    // El Enter de un lector nunca aprieta el botón que tenga el foco; el de quien teclea "12" de prisa sí vale.
    if (esLectura || this.esDeMaquina()) tragar(evento);
    if (esLectura) {
      // Trajo su Enter: lo que siga, por pegado que venga, ya es de otro código.
      this.ultima = Number.NEGATIVE_INFINITY;
      this.leer(analisis, t + 2 * analisis.pausaTipica);
      return;
    }
    const { onIntento } = this.opciones();
    this.soltar(t);
    if (analisis.numerico) onIntento?.({ ...analisis, veredicto: 'humano' });
  }

  private leer(analisis: AnalisisDeRafaga, finDeSusEnter: number): void {
    const { onScan, onLayout, onIntento } = this.opciones();
    const { fotos } = this;
    this.finDeSusEnter = finDeSusEnter;
    this.ritmo = analisis.pausaTipica;
    this.limpiar();
    for (const foto of fotos) restaurarCampo(foto);
    const recibe = campoEnfocado()?.campo;
    if (recibe?.dataset.recibeCodigo !== undefined && !analisis.layoutMal) {
      // Quien pasa un código tras otro busca el último, no los dos juntos.
      if (recibe instanceof HTMLInputElement) ponerValorNativo(recibe, analisis.texto);
      else reescribirTeclas(campoEnfocado(), analisis.texto);
      return;
    }
    onIntento?.({ ...analisis, veredicto: analisis.layoutMal ? 'layout' : 'ok' });
    if (analisis.layoutMal) onLayout?.(analisis);
    else onScan(analisis.texto, analisis);
  }

  private esLectura(t: number, { largo, pausaTipica }: AnalisisDeRafaga): boolean {
    const { minLargo = LARGO_MINIMO_CODIGO, nadieEspera } = this.opciones();
    if (largo < minLargo || t - this.ultima > ULTIMA_TECLA_MS) return false;
    // El resto de un código partido no se toma por otro; donde se pierden, se pierde también.
    if (this.temprana && !nadieEspera) return false;
    return pausaTipica <= ENTRE_TECLAS_MS || (this.soloCifras && largo >= LARGO_DE_BARRAS);
  }

  private esDeMaquina(): boolean {
    return this.deMaquina >= 2 && analizarRafaga(this.teclas).pausaTipica <= ENTRE_TECLAS_MS;
  }

  /** Lo retenido llega a donde iba, en orden. La ráfaga sigue: su Enter dirá qué era. */
  private devolver(): void {
    clearTimeout(this.reloj);
    const { retenidas } = this;
    if (retenidas.length === 0) return;
    this.retenidas = [];
    enCurso = false;
    const aMedias = this.deMaquina >= 2;
    for (const tecla of retenidas) {
      // Las cifras de un código a medias no cambian de sección.
      const manda = !aMedias || digitoFisico(tecla.code) === undefined || campoEnfocado();
      if (manda || hayQueEsperar()) formarTecla(tecla);
    }
  }

  private limpiar(): void {
    this.teclas = [];
    this.retenidas = [];
    this.fotos = [];
    this.desdeElLector = null;
    this.deMaquina = 0;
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
