/*
 * Finds settings and configurable shortcuts from what someone types. The index is built once, on
 * load, with accents already removed; each search cleans its text the same way and filters that
 * index.
 */
import { sinAcentos } from '../../base/texto.ts';
import { AJUSTES_BUSCABLES, type AjusteBuscable } from './ajustesBuscables.datos.ts';
import type { IdApartado } from './apartados.datos.ts';
import { ATAJOS_CONFIGURABLES } from './atajos.datos.ts';

const MAXIMO = 12;

export interface AjusteEncontrado extends AjusteBuscable {
  /** Es la tecla de una acción, no un ajuste. */
  atajo?: true;
}

/**
 * Shortcuts go last, so they are the first to fall outside the limit.
 */
const INDICE = [
  ...AJUSTES_BUSCABLES,
  ...ATAJOS_CONFIGURABLES.map(
    ({ nombre, desc }): AjusteEncontrado => ({
      s: 'atajos',
      t: nombre,
      k: `atajo tecla ${desc}`,
      atajo: true,
    }),
  ),
].map((ajuste: AjusteEncontrado) => ({ ajuste, texto: sinAcentos(`${ajuste.t} ${ajuste.k}`) }));

/** Los que tienen todas las palabras, en cualquier orden. */
export function buscarAjustes(texto: string, presentes: readonly IdApartado[]): AjusteEncontrado[] {
  // filter(Boolean) drops the empty pieces left by outer spaces; an empty word would match every
  // row.
  const palabras = sinAcentos(texto).split(/\s+/).filter(Boolean);
  if (palabras.length === 0) return [];
  return INDICE.filter(
    (fila) => presentes.includes(fila.ajuste.s) && palabras.every((palabra) => fila.texto.includes(palabra)),
  )
    .slice(0, MAXIMO)
    .map(({ ajuste }) => ajuste);
}
