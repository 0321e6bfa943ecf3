/*
 * Turns the workshop tree into a printable document. The tree is flattened in reading order, and
 * each node becomes sections: a heading for a folder, ordinary report sections for a common node,
 * canvas pieces for a sheet. The work is a generator driven by conDescansos, and the sections
 * gather in a shared array that later sheets consult to know how much room is left above them.
 * Accounts and clock are opened once, so the whole document speaks of the same moment.
 */
import { generadoEl } from '../../../base/hoja/generado.ts';
import type {
  DocumentoReporte,
  ElementoHoja,
  SeccionLienzo,
  SeccionReporte,
  SeccionTitulo,
} from '../../../base/tipos/reporte.ts';
import { armarReporte } from '../../../reglas/papel/armarReporte.ts';
import type { DatosDeReporte } from '../../../reglas/papel/cifrasDelReporte.ts';
import type { IdSeccionReporte } from '../../../reglas/papel/secciones.datos.ts';
import { aplanarArbol, SIN_TITULO } from '../../../reglas/taller/arbol.ts';
import { abrirCuentas, type CuentasTaller, type DatosDeTaller } from '../../../reglas/taller/cuentas.ts';
import { altoPegadoArriba, lugarEnPagina } from '../../../reglas/taller/papel/encoger.ts';
import { ALTO_MAXIMO_TROZO, partirLienzo, recuadroEnPapel } from '../../../reglas/taller/papel/geometria.ts';
import { resolverPeriodoTaller } from '../../../reglas/taller/periodos.ts';
import type { ElementoLienzo, HojaTaller, NodoComun, NodoTaller } from '../../../reglas/taller/tipos.ts';
import { conDescansos } from '../../../state/conDescansos.ts';
import { type ElementoPuesto, elementoAPapel, type MediosDePapel, vaAlPapel } from './elementoAPapel.ts';

type TiendaQueImprime = DatosDeTaller & DatosDeReporte;

/**
 * verCifras is left out so that the caller cannot set it; it is taken from the store's permission
 * further down.
 */
export interface OpcionesDeTaller extends Omit<MediosDePapel, 'verCifras'> {
  /** Vacío: "Reporte a la medida". */
  titulo?: string;
  ahora?: Date;
}

/** El árbol del taller como documento para imprimir, en el orden en que se lee. Mientras, se puede seguir vendiendo. */
export async function componerDocumentoTaller(
  tienda: TiendaQueImprime,
  arbol: readonly NodoTaller[],
  { titulo = '', ahora = new Date(), ...medios }: OpcionesDeTaller,
): Promise<DocumentoReporte> {
  const secciones: SeccionReporte[] = [];
  // Fills secciones as it advances, so it has to finish before the document is returned.
  await conDescansos(componer(secciones, tienda, arbol, ahora, medios));
  return {
    tienda: tienda.config.identidad.negocio || 'Mi tienda',
    rotulo: titulo.trim() || 'Reporte a la medida',
    periodo: '',
    detallePeriodo: '',
    generado: generadoEl(ahora),
    secciones,
  };
}

function* componer(
  secciones: SeccionReporte[],
  tienda: TiendaQueImprime,
  arbol: readonly NodoTaller[],
  ahora: Date,
  medios: Omit<MediosDePapel, 'verCifras'>,
): Generator<void, void> {
  const cuentas = abrirCuentas(tienda, ahora);
  const conPermiso = { ...medios, verCifras: tienda.puede('verCifras') };
  for (const { nodo, nivel } of aplanarArbol(arbol)) {
    if (nodo.tipo === 'carpeta') secciones.push(tituloDeCarpeta(nodo, nivel + 1));
    if (nodo.tipo === 'comun') secciones.push(...comunAPapel(tienda, nodo, ahora));
    // altoPegadoArriba is evaluated before this sheet is pushed, so it sees just what comes
    // earlier. Changing the order of the pushes changes how sheets are scaled.
    if (nodo.tipo === 'pieza')
      secciones.push(...(yield* hojaAPapel(cuentas, nodo, conPermiso, altoPegadoArriba(secciones))));
    // A resting point after each node, on top of those inside the elements.
    yield;
  }
}

/**
 * Depth stops at 4, so a folder six levels down prints with the same heading level as one at four.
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

function* hojaAPapel(
  cuentas: CuentasTaller,
  hoja: HojaTaller,
  medios: MediosDePapel,
  arriba: number,
): Generator<void, SeccionLienzo[]> {
  const todos = hoja.lienzo?.elementos ?? [];
  const titulo = hoja.mostrarTitulo === false ? '' : (hoja.titulo?.trim() ?? '');
  // Unknown types are dropped first, since they have no converter. Elements that cannot be split
  // are then capped to the tallest piece allowed, because partirLienzo could not cut them across
  // pages.
  const puestos = todos
    .filter(vaAlPapel)
    .map((elemento): ElementoPuesto => ({ ...recuadroEnPapel(elemento), elemento }))
    .map((puesto) =>
      sePuedePartir(puesto.elemento) ? puesto : { ...puesto, h: Math.min(puesto.h, ALTO_MAXIMO_TROZO) },
    );

  const secciones: SeccionLienzo[] = [];
  for (const [i, trozo] of partirLienzo(puestos).entries()) {
    // Just the first piece shares its page with what came before and carries the title. The rest
    // are measured as starting their own page.
    const { escala, enOtraPagina } =
      i === 0 ? lugarEnPagina(trozo.alto, arriba, titulo) : lugarEnPagina(trozo.alto);
    const elementos: ElementoHoja[] = [];
    for (const puesto of trozo.elementos)
      elementos.push(yield* elementoAPapel(cuentas, ensanchado(puesto, 1 / escala), todos, medios));
    // Optional fields are added by spreading, so they are absent rather than undefined when they
    // don't apply.
    secciones.push({
      tipo: 'lienzo',
      ...(i === 0 && { titulo }),
      ...((i > 0 || enOtraPagina) && { saltoAntes: true }),
      ...(escala < 1 && { escala }),
      alto: trozo.alto,
      elementos,
    });
  }
  return secciones;
}

/** Una lista puede seguir en otra página; un dibujo no. */
const sePuedePartir = ({ tipo }: ElementoLienzo): boolean =>
  tipo === 'tabla' || tipo === 'lista' || tipo === 'texto';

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
  // A period that doesn't resolve, such as one with empty dates, prints nothing for this node.
  if (!rango) return [];
  const pedido = {
    periodo: { titulo: rango.nombre, detalle: '', rango: () => rango },
    incluye: [contenido as IdSeccionReporte],
  };
  // grupo is removed by destructuring. A section's own note wins, and the period's name fills in
  // where there is none, so a section with a note of its own doesn't show the period there.
  return armarReporte(tienda, pedido, { ahora }).secciones.map(({ grupo: _, ...seccion }, i) => ({
    ...seccion,
    ...(i === 0 && titulo?.trim() && { titulo: titulo.trim() }),
    nota: ('nota' in seccion && seccion.nota) || rango.nombre,
  }));
}
