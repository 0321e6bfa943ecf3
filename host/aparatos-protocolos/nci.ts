import type { AvisoDeBascula } from './lecturas.ts';

/**
 * El renglón de estado de una NCI: "S" y dos o tres bytes que siempre caen entre "0" y "?".
 * Llega después del peso; leído como texto, "S00" parecería 0 kg.
 */
export function leerEstadoNci(texto: string): AvisoDeBascula | null {
  const crudo = texto.trim();
  if (!/^S[0-?]{2,3}$/.test(crudo)) return null;
  const tiene = (lugar: 1 | 2, bit: number) => (crudo.charCodeAt(lugar) & bit) !== 0;
  const enMovimiento = tiene(1, 1);
  return {
    kg: null,
    estable: !enMovimiento,
    estado: true,
    aviso: tiene(2, 2) ? 'sobrecarga' : tiene(2, 1) ? 'negativo' : enMovimiento ? 'movimiento' : null,
    cero: tiene(1, 2),
    crudo,
  };
}
