import { crearValorVivo, useValorVivo } from '../../../state/valorVivo.ts';

export interface AvisoHecho {
  id: number;
  titulo: string;
  detalle: string;
}

export const AVISO_HECHO_MS = 2200;

const aviso = crearValorVivo<AvisoHecho | null>(() => null);
let ultimoId = 0;

export const useAvisoHecho = (): AvisoHecho | null => useValorVivo(aviso);

/** Algo quedó hecho: se dice un momento, en el centro. El nuevo toma el lugar del anterior. */
export function avisarHecho({ titulo, detalle }: { titulo: string; detalle?: string }): void {
  const limpio = typeof titulo === 'string' ? titulo.trim() : '';
  if (!limpio) return;
  ultimoId += 1;
  aviso.poner({ id: ultimoId, titulo: limpio, detalle: typeof detalle === 'string' ? detalle.trim() : '' });
}

/** Solo quita el que dice: el reloj de un aviso viejo no se lleva al nuevo. */
export function quitarAvisoHecho(id: number): void {
  if (aviso.ahora()?.id === id) aviso.poner(null);
}
