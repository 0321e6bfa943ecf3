import { ponerValorNativo } from '../comunes/campos.ts';
import { formarTecla, hayQueEsperar, olvidarTeclas } from '../teclado/porLlegar.ts';
import {
  campoEnfocado,
  esDeNumeros,
  fotografiar,
  quitarLoEscrito,
  reescribirTeclas,
  seEscribeEn,
} from './campoDeRafaga.ts';
import { type AnalisisDeRafaga, analizarRafaga, digitoFisico, type TeclaDeRafaga } from './rafaga.ts';
import { ATRASO_MS, DESCANSO_MS, delLector, esDeMaquina, loQueCabe, SIN_ATRASO_MS } from './ritmo.ts';

/** Una tecla que manda ("T", tarjeta; "2", Fiado) espera a la que seguiría en un código. */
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

interface TeclaAnotada extends TeclaDeRafaga {
  evento: KeyboardEvent;
  retenida: boolean;
}

/**
 * El lector es un teclado que termina en Enter. Su ritmo dice desde qué tecla es suyo (`ritmo.ts`): lo de antes lo
 * tecleó alguien, y así se queda. Lo que llega rápido se retiene; lo demás se escribe al momento. Cuando el Enter dice
 * que era una lectura, los campos vuelven a como estaban antes de ella; si no lo era, lo retenido llega a donde iba. Una
 * tecla donde no se escribe es una orden: espera un instante, porque después no se puede deshacer.
 *
 * La hora es la de cada tecla, no la de atenderla: después de un rato ocupada, la página recibe juntas las que
 * alguien tecleó despacio.
 */
export class Lector {
  /** Las que se han apretado desde el último descanso. */
  private teclas: TeclaAnotada[] = [];
  private ultima = Number.NEGATIVE_INFINITY;
  /** Hasta cuándo un Enter todavía es del código que ya terminó. */
  private finDeSusEnter = Number.NEGATIVE_INFINITY;
  private reloj: ReturnType<typeof setTimeout> | undefined;

  private readonly opciones: () => OpcionesDeLector;

  constructor(opciones: () => OpcionesDeLector) {
    this.opciones = opciones;
  }

  atender(evento: KeyboardEvent): void {
    const { key, code } = evento;
    if (TAPAN.some((capas) => capas.length > 0)) return;
    if (evento.ctrlKey || evento.altKey || evento.metaKey || evento.repeat) this.soltar();
    else if (FINALES.has(key)) this.terminar(evento);
    else if (digitoFisico(code) !== undefined || key.length === 1) this.juntar(evento);
    else this.soltar();
  }

  /** Lo que siga, por pegado que venga, ya es de otra cosa. */
  private soltar(): void {
    this.entregar();
    this.teclas = [];
    this.ultima = Number.NEGATIVE_INFINITY;
  }

  private juntar(evento: KeyboardEvent): void {
    const { key, code, shiftKey: shift, timeStamp: t } = evento;
    const pausa = t - this.ultima;
    // De un código que ya se dio por terminado, lo que la computadora entregó tarde se pierde.
    if (this.teclas.length === 0 && pausa <= SIN_ATRASO_MS && t <= this.finDeSusEnter) {
      this.ultima = t;
      tragar(evento);
      return;
    }
    this.finDeSusEnter = Number.NEGATIVE_INFINITY;
    if (pausa > DESCANSO_MS) this.soltar();
    // Ningún código empieza con un espacio, y un botón apretado con él no se puede volver a apretar desde aquí.
    if (this.teclas.length === 0 && key === ' ') return;

    const tecla = { key, code, t, shift, evento };
    const espera = this.cuantoEspera(tecla, pausa);
    if (espera === 0) {
      this.entregar();
      fotografiar(evento);
    }
    this.teclas.push({ ...tecla, retenida: espera > 0 });
    this.ultima = t;
    if (espera === 0) return;
    enCurso = true;
    tragar(evento);
    clearTimeout(this.reloj);
    // En dos pasos: lo que una computadora ocupada traía atrasado llega antes que el segundo.
    this.reloj = setTimeout(() => {
      this.reloj = setTimeout(() => this.alCallar(), espera / 2);
    }, espera / 2);
  }

  private cuantoEspera(tecla: TeclaDeRafaga, pausa: number): number {
    const teclas = [...this.teclas, tecla];
    if (esDeMaquina(teclas) || delLector(teclas).length > 0) return ATRASO_MS;
    const campo = hayQueEsperar() ? undefined : campoEnfocado()?.campo;
    if (!campo || !seEscribeEn(campo, tecla.key)) return ORDEN_MS;
    if (digitoFisico(tecla.code) === undefined) return 0;
    if (pausa <= SIN_ATRASO_MS) return ORDEN_MS;
    // En el buscador del mostrador casi todas son de un lector: escribirla y borrarla atrasaría al producto.
    return campo.dataset.esperaLecturas === undefined ? 0 : UN_CUADRO_MS;
  }

  /** Hay lectores que no mandan Enter: su código se queda en un buscador, pero no en un monto. */
  private alCallar(): void {
    const codigo = delLector(this.teclas);
    const campo = campoEnfocado()?.campo;
    const seQueda = campo && !esDeNumeros(campo) && !this.opciones().nadieEspera;
    if (seQueda || codigo.length === 0) this.entregar();
    else {
      this.finDeSusEnter = this.ultima + DESCANSO_MS;
      this.leer(codigo);
    }
  }

  private terminar(evento: KeyboardEvent): void {
    const { timeStamp: t } = evento;
    const { teclas } = this;
    const suEnter = t - this.ultima;
    const codigo = delLector(teclas, suEnter);
    // El Enter de un lector nunca aprieta el botón que tenga el foco; el de quien teclea "12" de prisa sí vale.
    const deMaquina = esDeMaquina(teclas) && suEnter <= SIN_ATRASO_MS;
    if (codigo.length > 0 || deMaquina || t <= this.finDeSusEnter) {
      tragar(evento);
      // Hay lectores que mandan dos: el segundo cobraría.
      this.finDeSusEnter = t + loQueCabe(teclas);
    }
    if (codigo.length > 0) this.leer(codigo);
    this.soltar();
    const analisis = analizarRafaga(teclas);
    if (codigo.length === 0 && analisis.numerico)
      this.opciones().onIntento?.({ ...analisis, veredicto: 'humano' });
  }

  private leer(codigo: readonly TeclaAnotada[]): void {
    const { onScan, onLayout, onIntento } = this.opciones();
    const analisis = analizarRafaga(codigo);
    const suyas = codigo.map(({ evento }) => evento);
    olvidarTeclas(suyas);
    quitarLoEscrito(suyas);
    this.teclas = this.teclas.slice(0, -codigo.length);
    this.entregar();
    this.teclas = [];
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

  /** Lo retenido llega a donde iba, en orden. Su Enter todavía puede decir que era una lectura. */
  private entregar(): void {
    clearTimeout(this.reloj);
    enCurso = false;
    const aMedias = esDeMaquina(this.teclas);
    for (const tecla of this.teclas) {
      if (!tecla.retenida) continue;
      tecla.retenida = false;
      // Las cifras de un código a medias no cambian de sección.
      const manda = !aMedias || digitoFisico(tecla.code) === undefined || campoEnfocado();
      if (manda || hayQueEsperar()) formarTecla(tecla.evento);
    }
  }
}

function tragar(evento: KeyboardEvent): void {
  evento.preventDefault();
  evento.stopPropagation();
}
