import type { Pesos } from '../../../base/tipos/comunes.ts';
import type { TonoDeCifra } from '../../componentes/dinero/Cifra.tsx';

/** Ganar es bueno y perder es malo; tapada no dice cuál. */
export const tonoDeGanancia = (ganancia: Pesos, discreto: boolean): TonoDeCifra | undefined =>
  discreto || ganancia === 0 ? undefined : ganancia > 0 ? 'pos' : 'neg';
