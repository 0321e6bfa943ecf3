/*
 * Prepares a sheet on which other rows can measure. enUnaHoja saves a document with the elements
 * its caller chooses, opens it through the menus, waits for the page to calm down, runs the
 * measure and goes back. conDeTodo is a ready-made filling that turns product ids into a varied
 * set of elements.
 */
import { CUADROS_HECHOS, FORMAS_GRAFICA } from '../../src/reglas/taller/catalogos.datos.ts';
import { nuevaSerie, nuevoElemento } from '../../src/reglas/taller/crear.ts';
import type { DocumentoTaller, ElementoLienzo } from '../../src/reglas/taller/tipos.ts';
import type { guardarDocumentoTaller } from '../../src/state/taller.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from '../ayudas/programa.ts';
import { trabajoMasLargo } from './tareasLargas.ts';

declare const tiendaDelBanco: () => ValorTienda;
/**
 * Like the store, this is reached inside the page; it is asynchronous, so it must be awaited
 * before saving.
 */
declare const tallerDelBanco: () => Promise<{ guardarDocumentoTaller: typeof guardarDocumentoTaller }>;

const ENTRE_MEDIDAS_MS = 3000;
const CUADRO_EN_CALMA_MS = 50;
const VECES = 40;

/** Mide algo en una hoja del taller, de seis productos y con lo que se le ponga, ya dibujado. */
export async function enUnaHoja(
  programa: Programa,
  llenar: (ids: string[]) => ElementoLienzo[],
  medir: () => Promise<number>,
): Promise<number> {
  const { pagina } = programa;
  const ids = await pagina.evaluate(() =>
    tiendaDelBanco()
      .productos.slice(0, 6)
      .map(({ id }) => id),
  );
  const documento: DocumentoTaller = {
    arbol: [],
    titulo: '',
    taller: {
      id: null,
      titulo: 'Hoja del banco',
      lienzo: { elementos: llenar(ids) },
      contexto: { fuente: 'producto', ids },
      ruta: [],
      cambios: true,
    },
  };
  // The document has to be saved before the screen that shows it is opened.
  await pagina.evaluate(async (doc) => (await tallerDelBanco()).guardarDocumentoTaller(doc), documento);
  await pagina.locator('.rail [data-modulo="reportes"]').click();
  await pagina.getByRole('button', { name: 'Exportar a PDF' }).click();
  await pagina.getByRole('tab', { name: 'Exportación avanzada' }).click();
  await esperarCalma(programa);
  const medida = await medir();
  // Going back is not part of the measure, and lets the next run enter by the same path.
  await pagina.getByRole('button', { name: 'Regresar' }).click();
  return medida;
}

/** Una tienda grande recién abierta sigue un rato sacando lo suyo, y eso se mide aparte. */
async function esperarCalma(programa: Programa): Promise<void> {
  // Calm means a three-second window with no stretch of work of 50 ms or more. After 40 windows,
  // about two minutes, it stops waiting and the measure goes ahead anyway.
  for (let vez = 0; vez < VECES; vez++) {
    const ocupada = await trabajoMasLargo(programa, () => programa.pagina.waitForTimeout(ENTRE_MEDIDAS_MS));
    if (ocupada < CUADRO_EN_CALMA_MS) return;
  }
}

/** Con de todo: doce gráficas, tablas, cuadros ya hechos, una lista y un texto. */
export function conDeTodo(ids: string[]): ElementoLienzo[] {
  const MEDIA = { w: 34, h: 24 };
  // Two columns, filled left to right: element 5 goes to x 38, y 52. Rows are 26 apart and
  // elements 24 high, so they never overlap.
  const lugar = (i: number) => ({ x: i % 2 ? 38 : 0, y: 26 * Math.floor(i / 2), ...MEDIA });
  const vendido = () => [nuevaSerie('producto', 'vendido', ids)];
  const clases: Partial<ElementoLienzo>[] = [
    ...[...FORMAS_GRAFICA, ...FORMAS_GRAFICA.slice(0, 5)].map(({ id }) => ({
      tipo: 'grafica' as const,
      forma: id,
      series: vendido(),
    })),
    { tipo: 'tabla', series: vendido() },
    { tipo: 'tabla', series: vendido(), agrupar: 'semana' },
    ...CUADROS_HECHOS.slice(0, 4).map(({ pieza }) => ({ tipo: 'pieza' as const, pieza })),
    { tipo: 'lista', registro: 'ventas', fuente: 'producto', ids },
    { tipo: 'texto', texto: 'Lo que más se vendió en la semana. '.repeat(20) },
  ];
  // The place is spread last, so it wins over any position or size a class might bring.
  return clases.map((clase, i) => nuevoElemento(clase.tipo!, 0, { ...clase, ...lugar(i) }));
}
