import { crearValorVivo } from './valorVivo.ts';

/** Hay un cliente pagando: la ventana de cobro está a la vista, aunque todavía no entre ni un peso. */
export const cobroAbierto = crearValorVivo(() => false);
