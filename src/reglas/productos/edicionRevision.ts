/*
 * Reviews an edited product and returns the text of the first problem found, or null when it can
 * be saved. The form holds typed text, and the context holds the saved product and the figures it
 * is compared with. Control goes through one small check per section of the form, from name and
 * code to quick access, and stops at the first that answers with text. Several checks compare
 * against the saved product, so what was already there is not objected to again. Nothing is
 * modified here.
 */
import {
  cantidadPositiva,
  cifraPositiva,
  enterosSiPieza,
  leerNumero,
  pesosPositivos,
} from '../../base/dinero.ts';
import { claveDeNombre, otroConCodigo, otroConNombre } from '../../base/repetidos.ts';
import { normalizarTexto } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, UnidadBase } from '../../base/tipos/comunes.ts';
import {
  type BorradorProducto,
  type FormaEnBorrador,
  MAX_ACCESOS_RAPIDOS,
  parcheDeBorrador,
  precioBaseDelFormulario,
  precioParaMargenDelFormulario,
  presentacionVacia,
  vaSinPreciosFijos,
} from './edicion.ts';
import { parteQueEstorba } from './preciosAparte.ts';
import { cuantasUnidades, unidadBaseProducto } from './unidades.ts';

/**
 * Batch editing passes an empty productos and zeros for apartado and fijos, which leaves the
 * checks that depend on them with nothing to object to.
 */
export interface ContextoDeRevision {
  /**
   * The product as it is saved, before the edit. Name, code, unit and quick access are measured
   * against it to know what really changed.
   */
  prod: Producto;
  /** Contra quiénes se comparan el nombre y el código. */
  productos: readonly Producto[];
  /** Lo que llevan de él los tickets abiertos. */
  apartado: Cantidad;
  /** Cuántos accesos rápidos hay ahora. */
  fijos: number;
}

/** Lo primero que le falta al formulario, o null si ya se puede guardar. */
export function validarFormularioProducto(f: BorradorProducto, contexto: ContextoDeRevision): string | null {
  // A check returns null to let the next one run, so the order here decides which message is shown
  // when several things are wrong. A check that returned an empty string instead of null would cut
  // the chain, since ?? skips just null and undefined.
  return (
    revisarQueEs(f, contexto) ??
    revisarUnidad(f, contexto) ??
    revisarPrecios(f, contexto) ??
    revisarMayoreo(f) ??
    (noNegativo(f.minimo) ? null : 'Escribe el mínimo con números.') ??
    revisarEmpaque(f) ??
    revisarFormas(f.formas, f.base) ??
    revisarAcceso(f, contexto)
  );
}

/**
 * Text that cannot be read as a number becomes -1 and fails, while 0 passes.
 */
const noNegativo = (texto: string): boolean => (leerNumero(texto) ?? -1) >= 0;

/**
 * "sopa12.50" y "leche 112.50": un precio tecleado en el nombre. "Refresco 600" pudo ser "Refresco 60"; "Pan2x1" y
 * "Leche1.5L" no son precios.
 */
const CIFRA_PEGADA = /^(\D(?!\d+([.,]\d)?\p{L})[$.,]?\d|\d(\$|[.,]?\d[.,]?)\d)/u;

/** La cifra que se escribió pegada al nombre que ya tenía. */
function cifraEnElNombre(nombre: string, antes: string): string | undefined {
  // The slice starts at the last character of the old name so that the pattern sees the joint.
  // From "sopa" to "sopa12.50" it tests "a12.50", which matches, and the figure returned is
  // "12.50". With an empty old name, slice(-1) leaves a single character, too short for the
  // pattern, so a new product is not stopped here.
  const pegada = nombre.startsWith(antes) && CIFRA_PEGADA.test(nombre.slice(antes.length - 1));
  return pegada ? nombre.slice(antes.length).split(' ')[0] : undefined;
}

function revisarQueEs({ nombre, codigo }: BorradorProducto, { prod, productos }: ContextoDeRevision) {
  if (!nombre.trim()) return 'El producto necesita un nombre.';
  const cifra = cifraEnElNombre(nombre, prod.nombre);
  if (cifra) return `El ${cifra} quedó en el nombre: quítalo de ahí o sepáralo con un espacio.`;
  // Dos cajas sin internet pudieron dar de alta lo mismo: a cada uno se le sigue cambiando lo demás.
  const otroNombre = normalizarTexto(nombre) !== claveDeNombre(prod);
  const tocayo = otroNombre && otroConNombre(productos, nombre, prod.id);
  if (tocayo) return `Ya hay otro producto que se llama «${tocayo.nombre}».`;
  // Both sides are trimmed, so added spaces do not count as a new code.
  const otroCodigo = codigo.trim() !== (prod.codigo ?? '').trim();
  const suyo = otroCodigo && otroConCodigo(productos, codigo, prod.id);
  return suyo ? `Ese código ya es de ${suyo.nombre}.` : null;
}

function revisarUnidad({ base, existencia }: BorradorProducto, { prod, apartado }: ContextoDeRevision) {
  // With the same unit, existencia is not looked at, whatever it holds.
  if (base === unidadBaseProducto(prod)) return null;
  if (apartado > 0) {
    return 'Está en un ticket abierto: cóbralo o quítalo antes de cambiar cómo se vende.';
  }
  if (!noNegativo(existencia)) {
    return `Di ${cuantasUnidades(base).toLowerCase()} tienes ahora.`;
  }
  // The stock has to be stated again in the new unit; by this point its text has passed
  // noNegativo, so 0 is accepted.
  return enterosSiPieza(base, Number(existencia)) ? null : 'Las piezas van en enteros.';
}

function revisarPrecios(f: BorradorProducto, { prod }: ContextoDeRevision): string | null {
  if (precioBaseDelFormulario(f) === null && !vaSinPreciosFijos(f)) return 'Escribe el precio al público.';
  // A blank cost is allowed; the check applies once something is written.
  if (f.costo.trim() && !noNegativo(f.costo)) return 'Escribe lo que te cuesta con números.';
  const sinPrecio = f.margen?.trim() && precioParaMargenDelFormulario(f.costo, f.margen) === null;
  if (sinPrecio) return 'El margen va de 0 a menos de 100 %.';
  // The patch is laid over the saved product so the check sees it as it would end up. That patch
  // is discarded afterwards, so its time can be 0.
  return parteQueEstorba(prod, { ...prod, ...parcheDeBorrador(prod, f, { ahora: 0 }) });
}

function revisarMayoreo(f: BorradorProducto): string | null {
  // With wholesale switched off, whatever remains in its boxes is ignored.
  if (!f.mayoreo.on) return null;
  const desde = cifraPositiva(f.mayoreo.desde);
  if (desde === null) return 'Di desde cuántas va el mayoreo.';
  if (!enterosSiPieza(f.base, desde)) return 'El mayoreo va desde piezas enteras.';
  const precio = pesosPositivos(f.mayoreo.precio);
  if (precio === null) return 'Escribe el precio de mayoreo.';
  const normal = precioBaseDelFormulario(f);
  // Without a normal price there is nothing to compare with. Equality is refused: against a price
  // of 9, wholesale at 9 fails and 8.99 passes.
  return normal !== null && precio >= normal
    ? 'El mayoreo tiene que ser más barato que el precio normal.'
    : null;
}

function revisarEmpaque({ base, empaqueNombre, empaqueContiene }: BorradorProducto): string | null {
  const nombre = empaqueNombre.trim();
  // Both boxes blank means there is no package; filling one makes the other required.
  if (!nombre && !empaqueContiene.trim()) return null;
  if (!nombre) return 'Di cómo se llama lo que trae varias: caja, cartón, costal.';
  const contiene = cifraPositiva(empaqueContiene);
  if (contiene === null) return `Di cuánto trae: ${nombre}.`;
  if (contiene <= 1) return `${nombre} tiene que traer más de una.`;
  return enterosSiPieza(base, contiene) ? null : `Lo que trae: ${nombre} va en enteros.`;
}

function revisarFormas(formas: readonly FormaEnBorrador[], base: UnidadBase): string | null {
  const nombres = new Set<string>();
  for (const forma of formas) {
    // An empty row is skipped, so a form that was added and left blank does not block saving.
    if (presentacionVacia(forma)) continue;
    const nombre = forma.nombre.trim();
    if (!nombre) return 'A una forma de venta le falta el nombre.';
    // Names are compared in normalized form, but the message shows the name as typed.
    const clave = normalizarTexto(nombre);
    if (nombres.has(clave)) return `Hay dos formas que se llaman «${nombre}».`;
    nombres.add(clave);
    if (cantidadPositiva(forma.cantidad) === null) return `${nombre}: di cuánto lleva.`;
    if (!enterosSiPieza(base, Number(forma.cantidad))) return `${nombre}: en piezas va en enteros.`;
    if (pesosPositivos(forma.precio) === null) return `${nombre}: di a cómo la das.`;
  }
  return null;
}

/**
 * A product that already has quick access is not stopped when the counter is full, because it
 * takes no new place. The check looks at one product at a time; for a batch,
 * problemaDeAccesosRapidos adds up the whole selection.
 */
const revisarAcceso = ({ fijo }: BorradorProducto, { prod, fijos }: ContextoDeRevision): string | null =>
  fijo && !prod.fijo && fijos >= MAX_ACCESOS_RAPIDOS
    ? `Caben ${MAX_ACCESOS_RAPIDOS} accesos rápidos: quita uno en la caja.`
    : null;
