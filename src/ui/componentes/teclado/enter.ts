import { capaDeArriba } from '../capas/pilaDeCapas.ts';
import { pitidoDeError } from '../lector/pitido.ts';
import { hayQueEsperar } from './porLlegar.ts';

/** Nadie lee lo que acaba de llegar y le contesta en menos, ni da dos Enter así de seguidos queriendo. */
export const LEER_MS = 150;
/** Quien aprieta una tecla tras otra así de rápido ya sabía qué iba a abrir la primera, por más que tarde en verse. */
const DE_MEMORIA_MS = 400;
/** Quien no se detiene ni esto sigue creyéndose en otra ventana. */
const EN_OTRA_VENTANA_MS = 1000;

/** Cuándo llegó o se fue algo. */
let cambio = Number.NEGATIVE_INFINITY;
/** Desde entonces, o desde el último Enter, se hizo algo más: quien escribe sabe a qué le da Enter. */
let siguio = false;
/** La última tecla que hizo algo. */
let tecla = Number.NEGATIVE_INFINITY;
let anterior = Number.NEGATIVE_INFINITY;
let ultimo = Number.NEGATIVE_INFINITY;
/** La última cifra que nadie tomó, o el Enter que la siguió. */
let cifraPerdida = Number.NEGATIVE_INFINITY;
/** Alguien tomó la tecla de antes: las cifras que se perdieron ya no cuentan. */
let tomada = false;

/**
 * Lo que pasa ahora lo hizo una tecla o un clic, o ya se había pedido. Lo que React deja para después corre en un mensaje,
 * que no es de nadie.
 */
export const alguienLoPidio = (): boolean => window.event instanceof UIEvent || hayQueEsperar();

/** Llegó o se fue algo que hay que ver antes de darle Enter. `deMemoria`: quien lo abrió pudo saber qué sigue. */
export function cambiarEnter(deMemoria = true): void {
  cambio = performance.now();
  siguio = false;
  if (!deMemoria) tecla = Number.NEGATIVE_INFINITY;
}

/** Quien pasó un código, o de un campo al siguiente, ya sabe a qué le da Enter. Olvidarlo cuesta, cuando más, otro Enter. */
export function yaSiguio(): void {
  siguio = true;
  tomada = true;
}

/** Ni el campo, ni un botón, ni la sección, ni un atajo la quisieron. */
export function nadieLaTomo({ key, timeStamp: hora }: KeyboardEvent): void {
  tomada = false;
  if (/^\d$/.test(key)) cifraPerdida = hora;
}

/** Lo que pasó entre los dos últimos: quien da uno tras otro viene contestando o se impacienta. */
export const entreEnters = (): number => ultimo - anterior;

const escribeRenglones = (lugar: EventTarget | null): boolean =>
  lugar instanceof HTMLTextAreaElement || (lugar instanceof HTMLElement && lugar.isContentEditable);

/**
 * El que se sostiene, el que rebotó y el que se dio sin ver lo que acaba de llegar. También el espacio o el Enter de quien
 * se cree en otra ventana: lo que tecleaba no cayó en ningún campo, y aquí contestaría algo. Cuenta la hora en que se
 * apretó: una computadora ocupada entrega tarde lo que ya traía.
 */
export function esEnterDeMas({ key, repeat, target, timeStamp: hora }: KeyboardEvent): boolean {
  if (tomada) cifraPerdida = Number.NEGATIVE_INFINITY;
  const contesta = key === 'Enter' || key === ' ';
  if (contesta && hora - cifraPerdida < EN_OTRA_VENTANA_MS && capaDeArriba()) {
    if (!repeat) pitidoDeError();
    cifraPerdida = hora;
    return true;
  }
  tomada = true;
  if (key === 'Enter') {
    const haceRenglon = escribeRenglones(target);
    if (repeat) return !haceRenglon;
    [anterior, ultimo] = [ultimo, hora];
    const loVio = hora - cambio >= LEER_MS || hora - tecla < DE_MEMORIA_MS;
    if (!siguio && !haceRenglon && !(loVio && entreEnters() >= LEER_MS)) return true;
    // Ya contestó lo que había llegado.
    cambio = Number.NEGATIVE_INFINITY;
  }
  siguio = key !== 'Enter';
  tecla = hora;
  return false;
}
