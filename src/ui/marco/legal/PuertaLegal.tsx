import { faltaAceptar, useRegistroLegal, vistaPreviaLegal } from '../../../state/legal/aceptacion.ts';
import { AceptacionLegal } from './AceptacionLegal.tsx';

export const usePorAceptar = (): boolean => faltaAceptar(useRegistroLegal()) || vistaPreviaLegal();

/** Va fuera de la tienda: si esta se monta de nuevo al identificarse la computadora, lo marcado no se pierde. */
export const PuertaLegal = () => (usePorAceptar() ? <AceptacionLegal /> : null);
