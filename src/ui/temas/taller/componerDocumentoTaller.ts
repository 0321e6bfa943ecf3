/*
 * Turns the workshop tree into a printable document by walking it depth first and appending
 * sections to a single list. Folders become titles, pieces become one or more canvas sections, and
 * common nodes go through armarReporte. The order matters beyond reading: the scale of a canvas
 * depends on the sections already placed before it.
 */
import { generadoEl } from '../../../base/hoja/generado.ts';
import type { DocumentoReporte, SeccionReporte, SeccionTitulo } from '../../../base/tipos/reporte.ts';
import { armarReporte } from '../../../reglas/reporte/armarReporte.ts';
import type { DatosDeReporte } from '../../../reglas/reporte/cifrasDelReporte.ts';
import type { IdSeccionReporte } from '../../../reglas/reporte/secciones.datos.ts';
import { SIN_TITULO } from '../../../reglas/taller/arbol.ts';
import { abrirCuentas, type CuentasTaller, type DatosDeTaller } from '../../../reglas/taller/cuentas.ts';
import { altoPegadoArriba, escalaParaCompartir } from '../../../reglas/taller/papel/encoger.ts';
import { cajaEnPapel, partirLienzo } from '../../../reglas/taller/papel/geometria.ts';
import { resolverPeriodoTaller } from '../../../reglas/taller/periodos.ts';
import type { HojaTaller, NodoComun, NodoTaller } from '../../../reglas/taller/tipos.ts';
import { type ElementoPuesto, elementoAPapel, type MediosDePapel, vaAlPapel } from './elementoAPapel.ts';

type TiendaQueImprime = DatosDeTaller & DatosDeReporte;

export interface OpcionesDeTaller extends Omit<MediosDePapel, 'verCifras'> {
  /** Vacío: "Reporte a la medida". */
  titulo?: string;
  ahora?: Date;
}

/** El árbol del taller como documento para imprimir, en el orden en que se lee. */
export function componerDocumentoTaller(
  tienda: TiendaQueImprime,
  arbol: readonly NodoTaller[],
  { titulo = '', ahora = new Date(), ...medios }: OpcionesDeTaller,
): DocumentoReporte {
  // The same instant serves the accounts, the periods and the generated date, so the sections
  // cannot disagree about what "now" is.
  const cuentas = abrirCuentas(tienda, ahora);
  const paraElementos = { ...medios, verCifras: tienda.puede('verCifras') };

  const secciones: SeccionReporte[] = [];
  // A folder's title goes in before its children, which sit one level deeper. Nodes of any other
  // type add nothing.
  const agregar = (nodo: NodoTaller, nivel: number): void => {
    if (nodo.tipo === 'carpeta') {
      secciones.push(tituloDeCarpeta(nodo, nivel));
      for (const hijo of nodo.hijos ?? []) agregar(hijo, nivel + 1);
    } else if (nodo.tipo === 'pieza') {
      // altoPegadoArriba reads the list before this sheet is added, so it measures only what
      // precedes it.
      secciones.push(...hojaAPapel(cuentas, nodo, paraElementos, altoPegadoArriba(secciones)));
    } else if (nodo.tipo === 'comun') {
      secciones.push(...comunAPapel(tienda, nodo, ahora));
    }
  };
  for (const nodo of arbol) agregar(nodo, 1);
  return {
    tienda: tienda.config.identidad.negocio || 'Mi tienda',
    rotulo: titulo.trim() || 'Reporte a la medida',
    periodo: '',
    detallePeriodo: '',
    generado: generadoEl(ahora),
    secciones,
  };
}

/**
 * Depth is unlimited in the tree but titles stop at level 4: a folder six levels down still prints
 * as 4.
 */
const tituloDeCarpeta = (
  { titulo, intro }: { titulo: string; intro?: string },
  nivel: number,
): SeccionTitulo => ({
  tipo: 'titulo',
  nivel: Math.min(4, nivel) as SeccionTitulo['nivel'],
  texto: titulo?.trim() || SIN_TITULO,
  intro: intro?.trim() ?? '',
});

function hojaAPapel(
  cuentas: CuentasTaller,
  hoja: HojaTaller,
  medios: MediosDePapel,
  arriba: number,
): SeccionReporte[] {
  // Elements that do not print are filtered out of the layout, yet the full list still reaches
  // elementoAPapel.
  const todos = hoja.lienzo?.elementos ?? [];
  // Only an explicit false hides the title; leaving the setting undefined shows it.
  const titulo = hoja.mostrarTitulo === false ? '' : (hoja.titulo?.trim() ?? '');
  const puestos = todos
    .filter(vaAlPapel)
    .map((elemento): ElementoPuesto => ({ ...cajaEnPapel(elemento), elemento }));
  return partirLienzo(puestos).map(({ elementos, alto }, i) => {
    // Only the first part can share a page with what is above, so only it may shrink; the rest
    // start after a page break at full size. Shrinking would also narrow the sheet, so x and w are
    // divided by the scale beforehand: at 0.8 they grow 1.25 times, and x 8, w 20 become 10 and
    // 25.
    const escala = i === 0 ? escalaParaCompartir(alto, arriba, titulo !== '') : 1;
    return {
      tipo: 'lienzo',
      ...(i === 0 ? { titulo } : { saltoAntes: true }),
      ...(escala < 1 && { escala }),
      alto,
      elementos: elementos.map((puesto) =>
        elementoAPapel(cuentas, ensanchado(puesto, 1 / escala), todos, medios),
      ),
    };
  });
}

/** Una hoja encogida sigue yendo de orilla a orilla. */
const ensanchado = (puesto: ElementoPuesto, veces: number): ElementoPuesto => ({
  ...puesto,
  x: Math.round(puesto.x * veces),
  w: Math.round(puesto.w * veces),
});

/** Cada sección común dice de cuándo es: en el taller no hay un solo periodo para todo. */
function comunAPapel(
  tienda: TiendaQueImprime,
  { titulo, contenido, periodo }: NodoComun,
  ahora: Date,
): SeccionReporte[] {
  const rango = resolverPeriodoTaller(periodo, ahora);
  // A period that cannot be resolved leaves the section out altogether.
  if (!rango) return [];
  const pedido = {
    periodo: { titulo: rango.nombre, detalle: '', rango: () => rango },
    incluye: [contenido as IdSeccionReporte],
  };
  // The node's own title replaces only that of the first section. Each section without a note gets
  // the period's name instead.
  return armarReporte(tienda, pedido, { ahora }).secciones.map(({ grupo: _, ...seccion }, i) => ({
    ...seccion,
    ...(i === 0 && titulo?.trim() && { titulo: titulo.trim() }),
    nota: ('nota' in seccion && seccion.nota) || rango.nombre,
  }));
}
