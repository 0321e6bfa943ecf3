import type { FlujoGuiado } from '../../ui/temas/guiado/tipos.ts';

/** Lo que se compra, se cuenta y se vende. */
export const FLUJOS_DE_MERCANCIA: readonly FlujoGuiado[] = [];
