import { movimientoReducido } from '../../state/apariencia/rendimientoVivo.ts';

/** Menos que esto parpadea en vez de leerse. Se cuenta desde que abrió la página. */
export const ARRANQUE_MINIMO_MS = 1300;
export const ARRANQUE_SALIDA_MS = 560;

let soltada = false;

/** Quita la pantalla de carga; `ya` es para los errores, que no pueden quedar tapados. Solo actúa una vez. */
export function soltarArranque(ya = false): void {
  if (soltada) return;
  soltada = true;
  const pantalla = document.getElementById('arranque');
  if (!pantalla) {
    dejarVer();
    return;
  }
  const espera = ya ? 0 : Math.max(0, ARRANQUE_MINIMO_MS - performance.now());
  const sinSalida = ya || movimientoReducido();
  const salir = () => {
    dejarVer();
    if (!sinSalida) pantalla.classList.add('arranque-sale');
    setTimeout(() => pantalla.remove(), sinSalida ? 0 : ARRANQUE_SALIDA_MS + 60);
  };
  if (espera > 0) setTimeout(salir, espera);
  else salir();
}

/** La barra de título y el fondo dejan los colores de la carga. */
const dejarVer = () => document.documentElement.removeAttribute('data-arranque');
