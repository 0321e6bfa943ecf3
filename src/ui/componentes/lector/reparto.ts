import { type Capa, capaDeArriba, deArriba, nombreDeCapa } from '../capas/pilaDeCapas.ts';
import { yaSiguio } from '../teclado/enter.ts';
import { alLlegar } from '../teclado/porLlegar.ts';
import { Lector, type OpcionesDeLector } from './lector.ts';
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
let avisar: AvisoDeLecturaPerdida | null = null;

/** `ventana`, si lo que lo impide no es una capa. */
export function perderLectura(ventana?: string): void {
  pitidoDeError();
  const capa = capaDeArriba();
  avisar?.(ventana ?? (capa && nombreDeCapa(capa)));
}
const perder = () => perderLectura();
const NADIE: OpcionesDeLector = { onScan: perder, onLayout: perder, nadieEspera: true };

const quienLee = (): OpcionesDeLector => {
  const capa = capaDeArriba();
  return escuchas.findLast((escucha) => escucha.capa === capa)?.opciones() ?? NADIE;
};

/** Quien aprieta F3 y escanea enseguida lo hace para la ventana que está por abrirse, no para el ticket. */
const lector = new Lector(() => ({
  ...quienLee(),
  onScan: (...lectura) =>
    alLlegar(() => {
      yaSiguio();
      deArriba('alLeer')?.();
      quienLee().onScan(...lectura);
    }),
  onLayout: (analisis) => alLlegar(() => quienLee().onLayout?.(analisis)),
}));

/** Se decide antes de que el campo, el botón o un atajo vean la tecla; si no hay quien lea, quien avise ni capa que cuidar, es de ellos. */
export function atenderLector(evento: KeyboardEvent): void {
  if (escuchas.length > 0 || avisar || capaDeArriba()) lector.atender(evento);
}

export function escuchar(escucha: Escucha): () => void {
  escuchas.push(escucha);
  return () => void escuchas.splice(escuchas.indexOf(escucha), 1);
}

export function alPerderLecturas(aviso: AvisoDeLecturaPerdida): () => void {
  avisar = aviso;
  return () => {
    avisar = null;
  };
}
