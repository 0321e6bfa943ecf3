import type { PaletaGrafica } from '../../../base/tipos/grafica.ts';

/** Cuánto se aparta del acento cada color de una serie, en grados: los vecinos se distinguen. */
const DESFASES_TONO = [0, 150, 45, 230, 300, 95, 190, 20] as const;
const GIRO_POR_VUELTA = 25.2;

/** Tono en grados; saturación y luz de 0 a 1. */
function aHsl(rojo: number, verde: number, azul: number): [tono: number, saturacion: number, luz: number] {
  const [r, g, b] = [rojo / 255, verde / 255, azul / 255];
  const [mayor, menor] = [Math.max(r, g, b), Math.min(r, g, b)];
  const rango = mayor - menor;
  const luz = (mayor + menor) / 2;
  if (rango === 0) return [0, 0, luz];
  const sexto = mayor === r ? (g - b) / rango : mayor === g ? (b - r) / rango + 2 : (r - g) / rango + 4;
  return [sexto * 60, rango / (1 - Math.abs(2 * luz - 1)), luz];
}

/** Un color por serie, todos parientes del acento del tema. */
export function paletaDeSeries(paleta: PaletaGrafica, cuantas: number): string[] {
  const [rojo, verde, azul] = (paleta.acento.match(/\d*\.?\d+/g) ?? []).map(Number);
  if (rojo === undefined || verde === undefined || azul === undefined) {
    const sueltos = [paleta.acento, ...paleta.tintas].filter(Boolean);
    return Array.from({ length: cuantas }, (_, i) => sueltos[i % sueltos.length] ?? paleta.texto);
  }
  const [tono, saturacion, luz] = aHsl(rojo, verde, azul);
  const porcentaje = (parte: number) => `${Math.round(parte * 100)}%`;
  const viva = porcentaje(Math.min(0.8, Math.max(0.45, saturacion)));
  return Array.from({ length: cuantas }, (_, i) => {
    const vuelta = Math.floor(i / DESFASES_TONO.length) * GIRO_POR_VUELTA;
    const suyo = tono + DESFASES_TONO[i % DESFASES_TONO.length]! + vuelta;
    return `hsl(${Math.round((suyo + 360) % 360)}, ${viva}, ${porcentaje(luz)})`;
  });
}
