import type { FormaDeCobroSaldo } from '../../base/tipos/proveedores.ts';

/** Días apartado desde los que se avisa que lleva tiempo sin resolverse. */
export const DIAS_AVISO_APARTADO = 7;

/** Formas en que un proveedor deja un saldo a favor en vez de dar el dinero en el momento. */
export const FORMAS_SALDO = ['aparte', 'siguiente', 'cuenta'] as const;

export const TEXTOS_COBRO_SALDO: Record<FormaDeCobroSaldo, string> = {
  aparte: 'te lo paga aparte',
  siguiente: 'se descuenta de tu siguiente compra',
};
