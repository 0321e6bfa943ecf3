import type * as Cuentas from '../../src/reglas/taller/cuentas.ts';
import type * as Series from '../../src/reglas/taller/series.ts';
import type { ElementoLienzo } from '../../src/reglas/taller/tipos.ts';
import type * as Descansos from '../../src/state/conDescansos.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from '../ayudas/programa.ts';

declare const tiendaDelBanco: () => ValorTienda;
declare const tallerDelBanco: () => Promise<typeof Cuentas & typeof Series & typeof Descansos>;

/** Cuarenta productos en una gráfica del taller: lo que había de cada uno, día por día, en el último año. */
const GRAFICA = {
  tipo: 'grafica',
  forma: 'lineas',
  agrupar: 'dia',
  periodos: [{ id: 'p', tipo: 'personalizado', desde: '', hasta: '', nombre: '' }],
  series: [{ id: 's', fuente: 'producto', metrica: 'existencia', ids: [], juntar: false, filtros: {} }],
} as unknown as ElementoLienzo;

/** Cuánto tarda en tener los números de esa gráfica. */
export const sumarUnAnio = ({ pagina }: Programa): Promise<number> =>
  pagina.evaluate(async (grafica) => {
    const { abrirCuentas, pasosDeElemento, conDescansos } = await tallerDelBanco();
    const hace = (dias: number) => new Date(Date.now() - dias * 86_400_000);
    const dia = (dias: number) => hace(dias).toLocaleDateString('en-CA');
    // Traer las ventas de ese año se mide aparte.
    await tiendaDelBanco().asegurarHistorial(hace(365));
    const tienda = tiendaDelBanco();
    grafica.periodos[0]!.desde = dia(364);
    grafica.periodos[0]!.hasta = dia(0);
    grafica.series[0]!.ids = tienda.productos.slice(0, 40).map((producto) => producto.id);

    const inicio = performance.now();
    const datos = await conDescansos(pasosDeElemento(abrirCuentas(tienda, new Date()), grafica));
    if (datos?.series.length !== 40 || datos.etiquetas.length !== 365)
      throw new Error('La gráfica salió incompleta.');
    return performance.now() - inicio;
  }, GRAFICA);
