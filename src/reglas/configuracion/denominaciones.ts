import { aCentavos, aPesos } from '../../base/dinero.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';

export interface Denominacion {
  valor: Pesos;
  tipo: 'billete' | 'moneda';
}

export const DENOMINACIONES: readonly Denominacion[] = [
  ...[1000, 500, 200, 100, 50, 20].map((valor) => ({ valor, tipo: 'billete' as const })),
  ...[10, 5, 2, 1, 0.5].map((valor) => ({ valor, tipo: 'moneda' as const })),
];

export const VALORES_DE_DENOMINACION: readonly Pesos[] = DENOMINACIONES.map((d) => d.valor);

/** "$1000", "50¢". */
export const etiquetaDenominacion = (valor: Pesos): string =>
  valor >= 1 ? `$${valor}` : `${aCentavos(valor)}¢`;

/** Cuántas piezas escribió quien cuenta; 0 si no empieza con un número entero. */
export const piezasEscritas = (escrito: unknown): number =>
  Number(/^\s*(\d+)/.exec(String(escrito ?? ''))?.[1] ?? 0);

/** Pesos de un cajón contado: cuántas piezas hay de cada denominación. */
export const totalArqueo = (
  conteo: Readonly<Record<string, unknown>> | null | undefined,
  denominaciones: readonly Pesos[],
): Pesos =>
  aPesos(denominaciones.reduce((suma, d) => suma + aCentavos(d) * piezasEscritas(conteo?.[String(d)]), 0));
