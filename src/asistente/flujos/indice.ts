import { FLUJO_CORTE } from '../../exportar/flujo-corte/flujoCorte.ts';
import { FLUJO_REPORTE } from '../../exportar/flujo-reporte/flujoReporte.ts';
import type { FlujoGuiado } from '../../ui/temas/guiado/tipos.ts';

/** Todo lo que se puede hacer paso por paso, en el orden en que se enseña. */
const TODOS: readonly FlujoGuiado[] = [FLUJO_REPORTE, FLUJO_CORTE];

/** Un mapa, porque el nombre con que se pide puede ser cualquiera. */
export const FLUJOS: ReadonlyMap<string, FlujoGuiado> = new Map(TODOS.map((flujo) => [flujo.id, flujo]));
