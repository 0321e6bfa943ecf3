import type { FlujoGuiado } from '../../ui/temas/guiado/tipos.ts';
import { FLUJO_CONTRASENA } from './contrasena.ts';

/** Quién entra a la tienda y con qué. */
export const FLUJOS_DE_LA_CUENTA: readonly FlujoGuiado[] = [FLUJO_CONTRASENA];
