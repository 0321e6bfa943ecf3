import { FLUJO_CORTE } from '../../exportar/flujo-corte/flujoCorte.ts';
import type { FlujoGuiado } from '../../ui/temas/guiado/tipos.ts';

/** Lo que entra, sale o se debe. */
export const FLUJOS_DE_DINERO: readonly FlujoGuiado[] = [FLUJO_CORTE];
