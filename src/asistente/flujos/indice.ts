import type { FlujoGuiado } from '../../ui/compartido/guiado/tipos.ts';
import { FLUJOS_DE_DINERO } from './deDinero.ts';
import { FLUJOS_DE_LA_CUENTA } from './deLaCuenta.ts';
import { FLUJOS_DE_LA_TIENDA } from './deLaTienda.ts';
import { FLUJOS_DE_MERCANCIA } from './deMercancia.ts';

/** Todo lo que se puede hacer paso por paso. */
const TODOS: readonly FlujoGuiado[] = [
  ...FLUJOS_DE_MERCANCIA,
  ...FLUJOS_DE_DINERO,
  ...FLUJOS_DE_LA_TIENDA,
  ...FLUJOS_DE_LA_CUENTA,
];

/** Un mapa, porque el nombre con que se pide puede ser cualquiera. */
export const FLUJOS: ReadonlyMap<string, FlujoGuiado> = new Map(TODOS.map((flujo) => [flujo.id, flujo]));
