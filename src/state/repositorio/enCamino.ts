import type { Lote } from './diario.ts';

/** Un lote que sigue en el diario. */
export interface EnCamino extends Lote {
  fase: Fase;
  /** Cuándo lo aplicó la nube. Puede saberse antes de que conteste: un documento dice con qué lote se escribió. */
  hora: number | null;
}

type Fase =
  | 'formado'
  /** Ya se mandó, o pudo mandarse antes de un apagón, y no se sabe si llegó. */
  | 'enVuelo'
  /** Igual, pero al abrir estaba en el diario: si apenas llega, los que siguen de ahí nunca habían salido. */
  | 'recordado'
  /** La nube no lo aceptó, o necesita uno así: sale más tarde, y nadie más lo espera. */
  | 'detenido'
  /** La nube ya contestó por él. */
  | 'contestado';

export const ponerEnCamino = (lote: Lote, fase: Fase = 'formado'): EnCamino => ({
  ...lote,
  fase,
  hora: null,
});

export const soloElLote = ({ fase, hora, ...lote }: EnCamino): Lote => lote;

/** Lo que llega de la nube puede traerlo ya, o no. */
export const enDuda = ({ fase, hora }: Pick<EnCamino, 'fase' | 'hora'>): boolean =>
  hora === null && (fase === 'enVuelo' || fase === 'recordado');

export const sinContestar = ({ fase }: EnCamino): boolean => fase !== 'contestado';
export const porMandar = (lote: EnCamino): boolean => sinContestar(lote) && lote.fase !== 'detenido';

type Depende = (lote: Lote, otro: Lote) => boolean;

export const sinElNoVale: Depende = (lote, otro) => lote.con?.includes(otro.clave) === true;

/** No vale sin él, o le cambia algo a lo que él crea: al crearse, se borraría. */
export const loNecesita: Depende = (lote, otro) =>
  sinElNoVale(lote, otro) ||
  otro.escrituras.some(
    ({ operacion, campo, id }) =>
      operacion.tipo === 'crear' && lote.escrituras.some((una) => una.campo === campo && una.id === id),
  );

/** Ese lote y los que dependen de él, en orden. */
export function conLosSuyos(fila: readonly EnCamino[], primero: EnCamino, depende: Depende): EnCamino[] {
  const suyos = [primero];
  for (const lote of fila) {
    const esOtro = lote !== primero && sinContestar(lote);
    if (esOtro && suyos.some((otro) => depende(lote, otro))) suyos.push(lote);
  }
  return suyos;
}
