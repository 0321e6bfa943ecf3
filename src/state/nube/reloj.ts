import { guardarLocal, leerLocal } from '../memoriaLocal.ts';

/*
 * Una computadora de mostrador puede traer la hora mal por años. Cada una aprende de la nube cuánto, y lo recuerda
 * para cuando no hay internet.
 */

const CLAVE = 'tarvi.reloj.desfase';
/** Menos que esto no le importa a una tienda, y corregirlo a cada rato haría brincar la hora. */
const TOLERANCIA_MS = 2_000;

let desfase = Number(leerLocal(CLAVE)) || 0;

/** La hora de la nube, hasta donde esta computadora sabe. */
export const ahoraEnLaNube = (): number => Date.now() + desfase;

/** La nube hizo algo a las `deLaNube`, entre que salió de aquí y que se contestó. */
export function aprenderLaHora(deLaNube: number, salio: number, contesto: number): void {
  const medido = deLaNube - (salio + contesto) / 2;
  const duda = (contesto - salio) / 2 + TOLERANCIA_MS;
  if (Math.abs(medido - desfase) <= duda) return;
  desfase = Math.abs(medido) <= duda ? 0 : Math.round(medido);
  guardarLocal(CLAVE, desfase === 0 ? null : String(desfase));
}
