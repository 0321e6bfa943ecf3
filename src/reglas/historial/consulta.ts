import { contarCon, sinAcentos } from '../../base/texto.ts';
import type { EntradaHistorial, RenglonCambio } from '../../base/tipos/actividad.ts';
import { unaVezPorCada } from '../../base/unaVezPorCada.ts';
import { delMasNuevo } from './reversion.ts';

export const ventanasDelHistorial = (historial: readonly EntradaHistorial[]): string[] => [
  ...new Set(historial.map((e) => e.ventana)),
];

/** En qué se busca un renglón. Los acentos se quitan una vez, no en cada tecla. */
const textoDe = unaVezPorCada(({ nombre, campo, antes, despues }: RenglonCambio) =>
  sinAcentos(`${nombre} ${campo} ${antes} ${despues}`),
);

/** Las entradas de una ventana que hablan de lo buscado, del más nuevo al más viejo. */
export function filtrarHistorial(
  historial: readonly EntradaHistorial[],
  { ventana = '', texto = '' }: { ventana?: string; texto?: string } = {},
): EntradaHistorial[] {
  const buscado = sinAcentos(texto).trim();
  return delMasNuevo(historial).flatMap((entrada) => {
    if (ventana && entrada.ventana !== ventana) return [];
    if (!buscado || sinAcentos(entrada.accion).includes(buscado))
      return entrada.renglones.length > 0 ? entrada : [];
    const renglones = entrada.renglones.filter((r) => textoDe(r).includes(buscado));
    return renglones.length > 0 ? { ...entrada, renglones } : [];
  });
}

/** "3 cambios, 1 revertido". */
export function textoDeCambios({ renglones }: EntradaHistorial): string {
  const revertidos = renglones.filter((r) => r.revertido).length;
  const cambios = contarCon(renglones.length, 'cambio');
  if (revertidos === 0) return cambios;
  return `${cambios}, ${contarCon(revertidos, 'revertido')}`;
}
