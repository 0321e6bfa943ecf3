import { cuandoLlegue } from '../capas/enCamino.ts';
import { type Capa, capaDeArriba, nombreDeCapa } from '../capas/pilaDeCapas.ts';
import { Lector, type OpcionesDeLector, rafagaEnCurso } from './lector.ts';
import { pitidoDeError } from './pitido.ts';

/**
 * Una lectura es de lo que está hasta arriba al terminar: la ventana abierta o, si no hay, la sección. Si ahí nadie la
 * espera, suena y se pierde con su Enter, que apretaría algo.
 */
interface Escucha {
  capa: Capa | null;
  opciones: () => OpcionesDeLector;
}

const escuchas: Escucha[] = [];

/** Dice por qué se perdió un código. `ventana` es lo que hay que terminar antes; null si la sección no lee códigos. */
export type AvisoDeLecturaPerdida = (ventana: string | null) => void;
let avisar: AvisoDeLecturaPerdida = () => {};

/** `ventana`, si lo que lo impide no es una capa. */
export function perderLectura(ventana?: string): void {
  pitidoDeError();
  const capa = capaDeArriba();
  avisar(ventana ?? (capa && nombreDeCapa(capa)));
}
const perder = () => perderLectura();
const NADIE: OpcionesDeLector = { onScan: perder, onLayout: perder, nadieEspera: true };

const deTurno = (): OpcionesDeLector => {
  const capa = capaDeArriba();
  return escuchas.findLast((escucha) => escucha.capa === capa)?.opciones() ?? NADIE;
};

/** Quien aprieta F3 y escanea enseguida lo hace para la ventana que está por abrirse, no para el ticket. */
const lector = new Lector(() => ({
  ...deTurno(),
  onScan: (...lectura) => cuandoLlegue(() => deTurno().onScan(...lectura)),
  onLayout: (analisis) => cuandoLlegue(() => deTurno().onLayout?.(analisis)),
}));

const repartir = (evento: KeyboardEvent) => lector.atender(evento);

/** De una tecla que el lector se quedó, a nadie le sirve saber que se soltó: repartirlo atrasaría al producto. */
const callar = (evento: KeyboardEvent) => rafagaEnCurso() && evento.stopPropagation();

let atentos = 0;

/** El teclado se oye mientras haya quien lea, quien avise o una capa que cuidar. */
export function atenderTeclado(): () => void {
  if (atentos++ === 0) {
    // En captura: se decide antes de que el campo, el botón o un atajo vean la tecla.
    window.addEventListener('keydown', repartir, true);
    window.addEventListener('keyup', callar, true);
  }
  return () => {
    if (--atentos > 0) return;
    window.removeEventListener('keydown', repartir, true);
    window.removeEventListener('keyup', callar, true);
  };
}

export function escuchar(escucha: Escucha): () => void {
  const soltarTeclado = atenderTeclado();
  escuchas.push(escucha);
  return () => {
    escuchas.splice(escuchas.indexOf(escucha), 1);
    soltarTeclado();
  };
}

export function alPerderLecturas(aviso: AvisoDeLecturaPerdida): () => void {
  const soltarTeclado = atenderTeclado();
  avisar = aviso;
  return () => {
    avisar = () => {};
    soltarTeclado();
  };
}
