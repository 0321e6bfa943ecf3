/*
 * Registers new products and edits existing ones, keeping names and barcodes unique and leaving a
 * trace in the log. Edits pass through a check that yields a clean patch or rejects it, and
 * accepted patches are then written together. The batch edit builds on that same pair of steps and
 * adds movements and history entries afterwards, reading the products as they ended up. The open
 * tickets are consulted so that a product's unit does not change while it sits in one.
 */
import { recortarTexto } from '../../base/contacto.ts';
import { leerNumero, redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import { iguales } from '../../base/iguales.ts';
import { claveDeNombre } from '../../base/repetidos.ts';
import { normalizarTexto } from '../../base/texto.ts';
import type { CambioCampo } from '../../base/tipos/actividad.ts';
import type { Producto, ProductoNuevo } from '../../base/tipos/catalogo.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import { renglonCambio, renglonesDeEdicion } from '../../reglas/historial/renglones.ts';
import { limpiarCambios } from '../../reglas/productos/cambios.ts';
import { primeraCompra } from '../../reglas/productos/primeraCompra.ts';
import { unidadBaseProducto } from '../../reglas/productos/unidades.ts';
import { alFrente } from '../documento/listas.ts';
import { consulta, derivar } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Bitacora } from './bitacora.ts';
import type { Tickets } from './tickets.ts';

export type Catalogo = ReturnType<typeof crearCatalogo>;

interface Dominios {
  bitacora: Bitacora;
  tickets: Tickets;
}

/**
 * Limit for the list of recently sold products.
 */
const MAX_RECIENTES = 8;

/** Los productos: darlos de alta y cambiarlos. */
export function crearCatalogo(nucleo: Nucleo, { bitacora, tickets }: Dominios) {
  const { estaComputadora, cambiar, leer, toast, rechazar, producto } = nucleo;
  const { registrarMovimiento } = bitacora.acciones;

  // Walks the sales in list order and collects distinct products. `_productos` is not read, but
  // listing it as a source makes the result refresh when a product changes, since `producto` looks
  // it up on its own.
  const recientes = derivar(
    () => [nucleo.ventas(), nucleo.productos(), tickets.fueraDeVenta()],
    (ventas, _productos, fuera) => {
      const vistos = new Set<string>();
      const lista: Producto[] = [];
      for (const venta of ventas) {
        for (const { productoId } of venta.lineas) {
          if (vistos.has(productoId)) continue;
          // Marked even if the product turns out to be missing or out of sale, so later lines skip
          // it at once.
          vistos.add(productoId);
          const vendido = producto(productoId);
          if (vendido && !fuera.has(productoId)) lista.push(vendido);
        }
        // Checked after a whole sale, so the list may overshoot: 7 collected plus a sale with 3
        // new ones gives 10, and the slice returns 8.
        if (lista.length >= MAX_RECIENTES) break;
      }
      return lista.slice(0, MAX_RECIENTES);
    },
  );

  /** Por qué ese nombre o ese código no se pueden usar; null si están libres. */
  function repetido(nombre: unknown, codigo: unknown, menos: string | null = null): string | null {
    // A patch that touches neither name nor code arrives here as undefined twice and leaves with
    // null, without walking the products.
    const clave = typeof nombre === 'string' ? normalizarTexto(nombre) : '';
    const barras = recortarTexto(codigo);
    if (!clave && !barras) return null;
    for (const p of nucleo.productos()) {
      // `menos` is the product being edited; without this skip it would clash with itself.
      if (p.id === menos) continue;
      if (clave && claveDeNombre(p) === clave) return `Ya tienes «${p.nombre}» en tu inventario.`;
      if (barras && p.codigo?.trim() === barras) return `Ese código ya es de «${p.nombre}».`;
    }
    return null;
  }

  // Returns the stored product, or null after showing why not. `pesaje` is split off so it ends up
  // inside the last purchase and not as a field of the product.
  function altaProducto({ pesaje, ...datos }: ProductoNuevo): Producto | null {
    const nombre = recortarTexto(datos.nombre);
    const problema = nombre ? repetido(nombre, datos.codigo) : 'El producto necesita un nombre.';
    if (problema) {
      rechazar(problema);
      return null;
    }
    // Unreadable input becomes 0, and so does a negative: -3 is stored as 0.
    const noNegativo = (valor: unknown) => Math.max(0, leerNumero(valor) ?? 0);
    const stock = redondearCantidad(noNegativo(datos.stock));
    const costo = redondearPesos(noNegativo(datos.costo));
    const ultimaCompra = { ...primeraCompra(stock, costo, estaComputadora.ahora()), ...pesaje };
    // Order matters: `ventaDiaria` is a default that `datos` may replace, while the fields after
    // the spread replace the raw input with their cleaned values.
    const nuevo = {
      ventaDiaria: 0,
      ...datos,
      id: estaComputadora.uid('p'),
      nombre,
      stock,
      costo,
      precio: redondearPesos(noNegativo(datos.precio)),
      minimo: noNegativo(datos.minimo),
      ultimaCompra,
    } as Producto;
    cambiar('productos', (lista) => alFrente(lista, nuevo));

    const peso = pesaje
      ? ` · pesó ${escribirCantidad(pesaje.pesado)} de ${escribirCantidad(pesaje.declarado)} declarados`
      : '';
    // The amount is the total of the first purchase, and the quantity is the rounded stock, so the
    // log agrees with what was stored.
    registrarMovimiento({
      tipo: 'alta',
      productoId: nuevo.id,
      nombre,
      cantidad: stock,
      unidad: nuevo.unidad,
      monto: ultimaCompra.total,
      detalle: `alta de producto a ${formatearPesos(costo)} de costo${peso}`,
    });
    bitacora.apuntar('Producto nuevo', nombre, [
      renglonCambio({
        productoId: nuevo.id,
        nombre,
        campo: 'Alta',
        antes: 'No existía',
        despues: `${escribirCantidad(stock)} a ${formatearPesos(nuevo.precio)}`,
        ahora: estaComputadora.ahora().getTime(),
        motivoNo: 'Un producto no se borra: se quita con «Dar de baja».',
      }),
    ]);
    toast(`${nombre} dado de alta`);
    return nuevo;
  }

  /** Lo que falta atender de un producto está contado en la unidad de hoy. */
  function faltaAtender({ id, nombre }: Producto): string | null {
    const antesDe = 'antes de cambiar cómo se cuenta.';
    // Checks run from open tickets to suppliers to returns under review, and only the first
    // obstacle is reported. Quantities in those places would change meaning if the unit did.
    if (tickets.enTickets(id) > 0) return `${nombre} está en un ticket abierto: cóbralo o quítalo ${antesDe}`;
    const conProveedor =
      leer('intercambios').some((i) => i.estado === 'pendiente' && i.productoId === id) ||
      leer('devolucionesProveedor').some(
        (d) => d.estado === 'pendiente' && d.renglones.some((r) => r.productoId === id),
      );
    if (conProveedor) return `${nombre} está pendiente con un proveedor: atiéndelo ${antesDe}`;
    return leer('devoluciones').some((d) => d.estado === 'revision' && d.productoId === id)
      ? `${nombre} tiene una devolución en revisión: di a dónde va ${antesDe}`
      : null;
  }

  /** Lo que se le puede escribir de esos cambios, o null si se rechazan. */
  function revisarCambios(id: IdDe<'producto'>, cambios: Partial<Producto>): Partial<Producto> | null {
    // An unknown product gives null without a message; the other refusals explain themselves.
    const actual = producto(id);
    if (!actual) return null;
    const parche = limpiarCambios(cambios);
    // The product as it would be after the patch, needed because the base unit is worked out from
    // the whole product.
    const queda = { ...actual, ...parche };
    const cambiaUnidad = unidadBaseProducto(actual) !== unidadBaseProducto(queda);
    // The product's pending matters are looked at only when its base unit changes; a price edit
    // goes through with an open ticket.
    const problema =
      repetido(parche.nombre, parche.codigo, id) ?? (cambiaUnidad ? faltaAtender(actual) : null);
    if (problema) {
      rechazar(problema);
      return null;
    }
    // Lo demás que mueve la existencia tiene su propia acción.
    if (!cambiaUnidad) delete parche.stock;
    return parche;
  }

  /** Cambios ya revisados, de uno o de miles de productos, en una sola escritura. */
  function escribirCambios(parches: ReadonlyMap<string, Partial<Producto>>): void {
    if (parches.size === 0) return;
    for (const [id, parche] of parches) {
      // The cast relies on callers passing ids that `revisarCambios` has already found.
      const p = producto(id) as Producto;
      const queda = { ...p, ...parche };
      const [antes, despues] = [unidadBaseProducto(p), unidadBaseProducto(queda)];
      if (antes === despues) continue;
      // Logged before the write below, while `p` still holds the old stock and unit for the
      // "había" part.
      registrarMovimiento({
        tipo: 'unidad',
        productoId: id,
        nombre: p.nombre,
        detalle: `de ${antes} a ${despues}: había ${escribirCantidad(p.stock)} y hay ${escribirCantidad(queda.stock)}`,
      });
    }
    nucleo.cambiarProductos([...parches.keys()], (p) => ({ ...p, ...parches.get(p.id) }));
  }

  // True means accepted, even if cleaning left nothing to change in the patch.
  function actualizarProducto(id: IdDe<'producto'>, cambios: Partial<Producto>): boolean {
    const parche = revisarCambios(id, cambios);
    if (parche) escribirCambios(new Map([[id, parche]]));
    return parche !== null;
  }

  /** Las ediciones que se aceptaron, escritas juntas. */
  function actualizarVarios<E extends { prod: Producto; parche: Partial<Producto> }>(
    ediciones: readonly E[],
  ): E[] {
    // Patches accepted but not yet written.
    const parches = new Map<string, Partial<Producto>>();
    // The filter also does the work: it goes in order, and each edit is checked against what
    // earlier ones have already written.
    const guardadas = ediciones.filter(({ prod, parche }) => {
      const { id } = prod;
      // Keeps only fields that differ from what the person saw. `stock` always passes this step,
      // and `revisarCambios` drops it unless the unit changes.
      const revisado = revisarCambios(id, loQueCambio(prod, parche));
      if (!revisado) return false;
      // Merges with any earlier patch, so two edits of the same product in one batch both survive.
      parches.set(id, { ...parches.get(id), ...revisado });
      // Un nombre o un código nuevo se escribe enseguida: los que siguen se revisan contra él.
      if ('nombre' in revisado || 'codigo' in revisado) {
        // If two rows take the same new name, the first is written here and the second is then
        // rejected as repeated. Clearing afterwards keeps these patches from being written again
        // at the end.
        escribirCambios(parches);
        parches.clear();
      }
      return true;
    });
    escribirCambios(parches);
    return guardadas;
  }

  // `parche` is what gets written, while `cambios` only feeds the log texts. Returns how many
  // edits were accepted; with 0, nothing is logged or announced.
  function editarProductos(
    ediciones: readonly { prod: Producto; parche: Partial<Producto>; cambios: readonly CambioCampo[] }[],
    { ventana, accion }: { ventana: string; accion: string },
  ): number {
    const guardadas = actualizarVarios(ediciones);
    if (guardadas.length === 0) return 0;
    const ahora = estaComputadora.ahora().getTime();
    bitacora.registrarMovimientos(
      guardadas.map(({ prod, cambios }) => ({
        tipo: 'edicion',
        productoId: prod.id,
        nombre: prod.nombre,
        detalle: cambios.map((c) => `${c.campo}: ${c.antes} → ${c.despues}`).join(' · '),
      })),
    );
    // Comes after the write because `quedo` must be the product as it was left, which can differ
    // from the edit requested.
    bitacora.apuntar(
      ventana,
      accion,
      guardadas.flatMap(({ prod, cambios }) =>
        renglonesDeEdicion(prod, cambios, { ahora, quedo: producto(prod.id) }),
      ),
    );
    const unica = guardadas.length === 1 ? producto(guardadas[0]!.prod.id) : null;
    toast(unica ? `${unica.nombre} guardado` : `${guardadas.length} productos guardados`);
    return guardadas.length;
  }

  return {
    valores: { productos: nucleo.productos, recientes },
    consultas: { getProducto: consulta(() => [nucleo.productos()], producto) },
    acciones: { altaProducto, actualizarProducto, editarProductos },
  };
}

/** Un formulario trae todos los campos. Los que la persona no tocó pudo cambiarlos otra caja mientras tanto. */
const loQueCambio = (visto: Producto, parche: Partial<Producto>): Partial<Producto> =>
  Object.fromEntries(
    Object.entries(parche).filter(
      ([campo, valor]) =>
        campo === 'stock' || !iguales(sinNada(visto[campo as keyof Producto]), sinNada(valor)),
    ),
  );

/** Un dato vacío, en null o ausente es lo mismo: nadie lo cambió. */
const sinNada = (valor: unknown): unknown => (valor === '' ? null : (valor ?? null));
