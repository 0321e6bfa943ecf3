import { flushSync } from 'react-dom';
import {
  suscribirNavegacion,
  suscribirPantallas,
  vienePantalla,
  vieneVentana,
} from '../../../state/navegacion/navegacion.ts';
import { trasPintar } from '../comunes/trasPintar.ts';
import { entregarTecla } from './entregarTecla.ts';

/** Lo que se tecleó o se escaneó para algo que ya se pidió y todavía no se ve, en orden. */
const fila: (KeyboardEvent | (() => void))[] = [];
/** Lo anterior pudo cambiar la pantalla: lo que sigue es de lo que se vea. */
let dibujando = false;
let caminatas = 0;

const vieneAlgo = (): boolean => caminatas > 0 || vienePantalla() || vieneVentana();

/** Lo que se apriete ahora no es de lo que se ve. */
export const hayQueEsperar = (): boolean => dibujando || fila.length > 0 || vieneAlgo();

/** Solo falta una sección: los botones que no son de la página siguen ahí. */
export const soloVieneSeccion = (): boolean =>
  !dibujando && fila.length === 0 && caminatas === 0 && !vieneVentana();

function seguir(): void {
  while (fila.length > 0 && !dibujando && !vieneAlgo()) {
    const formada = fila.shift()!;
    const [sigue] = fila;
    const escribe = sigue instanceof KeyboardEvent && sigue.key.length === 1;
    if (typeof formada === 'function') {
      // Va primero: lo que un código abre o cierra lo pidió quien lo pasó.
      alPintar();
      flushSync(formada);
    } else if (entregarTecla(formada) || (sigue && !escribe)) alPintar();
  }
}

function alPintar(): void {
  if (dibujando) return;
  dibujando = true;
  const yaSeVe = () => {
    dibujando = false;
    seguir();
  };
  // Si nadie se formó detrás, la tecla que sigue llega cuando la página ya cambió.
  queueMicrotask(() => (fila.length > 0 ? trasPintar(yaSeVe) : yaSeVe()));
}

// Lo que llega termina de acomodarse, con su cursor, antes de que le toque la primera.
const revisar = () => {
  if (fila.length > 0 && !vieneAlgo()) alPintar();
};
suscribirNavegacion(revisar);
suscribirPantallas(revisar);

/** La tecla espera a que le toque; si no viene nada, le toca en el momento. */
export function formarTecla(tecla: KeyboardEvent): void {
  fila.push(tecla);
  seguir();
}

/** Hace eso en cuanto se ve lo que la persona ya pidió; si no viene nada, en el momento. */
export function alLlegar(hacer: () => void): void {
  if (hayQueEsperar()) fila.push(hacer);
  else hacer();
  seguir();
}

/**
 * Lo que se había adelantado ya no es de nadie: se tomó otro camino, o esas teclas eran de un código. Un producto que se
 * pasó sí se vende.
 */
export function olvidarTeclas(cuales: readonly unknown[] = fila): void {
  const quedan = fila.filter((formada) => typeof formada === 'function' || !cuales.includes(formada));
  fila.splice(0, fila.length, ...quedan);
}

/** Para quien abre las pantallas de otros, como el guía. Contesta cómo decir que ya llegó. */
export function ponerEnCamino(): () => void {
  caminatas++;
  return () => {
    caminatas--;
    revisar();
  };
}
