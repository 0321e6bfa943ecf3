/** Colores escritos como texto: "rgb(10, 20, 30)", "rgba(10, 20, 30, 0.4)" o "#0a141e". */

export type Canales = readonly [rojo: number, verde: number, azul: number];
export type ColorLeido = readonly [rojo: number, verde: number, azul: number, opacidad: number];

export const GRIS: Canales = [128, 128, 128];

export const escribirRgba = (canales: readonly number[], opacidad: number): string =>
  `rgba(${canales.slice(0, 3).join(', ')}, ${opacidad})`;

/** Opaco va como `rgb`; con transparencia, como `rgba`. */
export const escribirColor = (canales: Canales, opacidad = 1): string =>
  opacidad >= 1 ? `rgb(${canales.join(', ')})` : escribirRgba(canales, opacidad);

/** Los números que trae un color, también "rgb(10 20 30 / .5)". */
export const numerosDe = (color: string): number[] =>
  (color.match(/-?\d*\.?\d+(?:e-?\d+)?/g) ?? []).map(Number);

/** El mismo color con esa opacidad; lo que no es un color escrito así se queda como está. */
export function conAlfa<T>(color: T, opacidad: number): T | string {
  if (typeof color !== 'string') return color;
  const partes = /^rgba?\((.*)\)$/
    .exec(color.trim())?.[1]
    ?.split(/[\s,/]+/)
    .filter(Boolean);
  if (partes) {
    const canales = partes.slice(0, 3).map(Number);
    return canales.length === 3 && canales.every(Number.isFinite) ? escribirRgba(canales, opacidad) : color;
  }
  const hexa = /^#([\da-f]{2})([\da-f]{2})([\da-f]{2})/i.exec(color);
  return hexa
    ? escribirRgba(
        hexa.slice(1).map((par) => Number.parseInt(par, 16)),
        opacidad,
      )
    : color;
}

export function leerColor(color: unknown): ColorLeido | null {
  const opaco = conAlfa(color, 1);
  if (typeof color !== 'string' || typeof opaco !== 'string' || !opaco.startsWith('rgba(')) return null;
  const [rojo, verde, azul] = numerosDe(opaco);
  if (rojo === undefined || verde === undefined || azul === undefined) return null;
  const partes = color.startsWith('rgba(') ? color.slice(5, -1).split(',') : [];
  const opacidad = partes.length === 4 ? Number(partes[3]) : 1;
  return [rojo, verde, azul, Number.isFinite(opacidad) ? opacidad : 1];
}

/** Un color con transparencia puesto sobre otro, ya opaco. */
export function mezclar(color: string, sobre: string): string {
  const [arriba, abajo] = [leerColor(color), leerColor(sobre)];
  if (!arriba || !abajo) return color;
  const canal = (i: 0 | 1 | 2) => Math.round(arriba[i] * arriba[3] + abajo[i] * (1 - arriba[3]));
  return escribirColor([canal(0), canal(1), canal(2)]);
}

/** Cuánta luz da, de 0 a 1, como la nota el ojo. */
export function luzDe(color: string): number {
  const canales = (leerColor(color) ?? GRIS).slice(0, 3).map((canal) => {
    const parte = canal / 255;
    return parte <= 0.04045 ? parte / 12.92 : ((parte + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * canales[0]! + 0.7152 * canales[1]! + 0.0722 * canales[2]!;
}

/** Cuánto se distinguen dos colores opacos: de 1, nada, a 21. */
export function contraste(uno: string, otro: string): number {
  const luces = [luzDe(uno), luzDe(otro)];
  return (Math.max(...luces) + 0.05) / (Math.min(...luces) + 0.05);
}
