import { type Capa, capaDeArriba, nombreDeCapa } from '../capas/pilaDeCapas.ts';
import { Lector, rafagaEnCurso } from './lector.ts';
import { pitidoDeError } from './pitido.ts';

/**
 * Una lectura es de lo que está hasta arriba: la ventana abierta o, si no hay, la sección. Si ahí nadie la espera, suena
 * y se pierde con su Enter, que apretaría algo.
 */
interface Escucha {
  capa: Capa | null;
  lector: Lector;
}

const escuchas: Escucha[] = [];

/** Dice por qué se perdió un código. `ventana` es lo que hay que terminar antes; null si la sección no lee códigos. */
export type AvisoDeLecturaPerdida = (ventana: string | null) => void;
let avisar: AvisoDeLecturaPerdida = () => {};

const perder = () => {
  pitidoDeError();
  const capa = capaDeArriba();
  avisar(capa && nombreDeCapa(capa));
};
const sinDueno = new Lector(() => ({ onScan: perder, onLayout: perder, sinRetener: true }));

let ultimo: Lector | null = null;

function repartir(evento: KeyboardEvent): void {
  const capa = capaDeArriba();
  const deTurno = escuchas.findLast((escucha) => escucha.capa === capa)?.lector ?? sinDueno;
  // Se abrió o se cerró algo a media lectura: lo que iba para uno no se junta con lo del otro.
  if (ultimo !== deTurno) ultimo?.soltar(evento.timeStamp);
  ultimo = deTurno;
  deTurno.atender(evento);
}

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
    escucha.lector.soltar(performance.now());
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
