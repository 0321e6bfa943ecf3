import { recortarTexto } from '../../base/contacto.ts';
import {
  aCentavos,
  aPesos,
  importeDeCantidad,
  leerNumero,
  redondearCantidad,
  redondearPesos,
} from '../../base/dinero.ts';
import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import { etiquetaPromo, leerNxM } from '../../base/mostrador.ts';
import { normalizarTexto } from '../../base/texto.ts';
import type { CambioCampo } from '../../base/tipos/actividad.ts';
import type { Producto, ProductoNuevo, PromoProducto, UltimaCompra } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos } from '../../base/tipos/comunes.ts';
import type { Promocion } from '../../base/tipos/promociones.ts';
import { renglonCambio, renglonesDeEdicion } from '../../reglas/historial/renglones.ts';
import { limpiarCambios } from '../../reglas/productos/cambios.ts';
import { productoDeFila, type RenglonImportado } from '../../reglas/productos/importacion.ts';
import { unidadBaseProducto } from '../../reglas/productos/unidades.ts';
import { nombreDePromocion } from '../../reglas/promociones/nombre.ts';
import { finDePeriodoPromo } from '../../reglas/ventas/periodoPromo.ts';
import { iguales } from '../repositorio/iguales.ts';
import { alFrente } from '../repositorio/listas.ts';
import { consulta, derivar } from '../tienda/derivar.ts';
import type { Nucleo } from '../tienda/nucleo.ts';
import type { Bitacora } from './bitacora.ts';
import type { Categorias } from './categorias.ts';
import type { Tickets } from './tickets.ts';

export type Catalogo = ReturnType<typeof crearCatalogo>;

interface Dominios {
  bitacora: Bitacora;
  categorias: Categorias;
  tickets: Tickets;
}

const MAX_RECIENTES = 8;

/** Los productos: darlos de alta, traerlos de una hoja, cambiarlos y ponerles promoción. */
export function crearCatalogo(nucleo: Nucleo, { bitacora, categorias, tickets }: Dominios) {
  const { medio, cambiar, leer, toast, rechazar, producto } = nucleo;
  const { registrarMovimiento } = bitacora.acciones;

  const recientes = derivar(
    () => [nucleo.ventas(), nucleo.productos(), tickets.fueraDeVenta()],
    (ventas, _productos, fuera) => {
      const vistos = new Set<string>();
      const lista: Producto[] = [];
      for (const venta of ventas) {
        for (const { productoId } of venta.lineas) {
          if (vistos.has(productoId)) continue;
          vistos.add(productoId);
          const vendido = producto(productoId);
          if (vendido && !fuera.has(productoId)) lista.push(vendido);
        }
        if (lista.length >= MAX_RECIENTES) break;
      }
      return lista.slice(0, MAX_RECIENTES);
    },
  );

  /** Por qué ese nombre o ese código no se pueden usar; null si están libres. */
  function repetido(nombre: unknown, codigo: unknown, menos: string | null = null): string | null {
    const clave = typeof nombre === 'string' ? normalizarTexto(nombre) : '';
    const barras = recortarTexto(codigo);
    if (!clave && !barras) return null;
    for (const p of nucleo.productos()) {
      if (p.id === menos) continue;
      if (clave && normalizarTexto(p.nombre) === clave) return `Ya tienes «${p.nombre}» en tu inventario.`;
      if (barras && p.codigo?.trim() === barras) return `Ese código ya es de «${p.nombre}».`;
    }
    return null;
  }

  const primeraCompra = (unidades: Cantidad, costo: Pesos): UltimaCompra => ({
    fecha: medio.ahora(),
    unidades,
    costoUnitario: costo,
    total: aPesos(importeDeCantidad(aCentavos(costo), unidades)),
  });

  function altaProducto({ pesaje, ...datos }: ProductoNuevo): Producto | null {
    const nombre = recortarTexto(datos.nombre);
    const problema = nombre ? repetido(nombre, datos.codigo) : 'El producto necesita un nombre.';
    if (problema) {
      rechazar(problema);
      return null;
    }
    const noNegativo = (valor: unknown) => Math.max(0, leerNumero(valor) ?? 0);
    const stock = redondearCantidad(noNegativo(datos.stock));
    const costo = redondearPesos(noNegativo(datos.costo));
    const ultimaCompra = { ...primeraCompra(stock, costo), ...pesaje };
    const nuevo = {
      ventaDiaria: 0,
      ...datos,
      id: medio.uid('p'),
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
        ahora: medio.ahora().getTime(),
        motivoNo: 'Un producto no se borra: se quita con «Dar de baja».',
      }),
    ]);
    toast(`${nombre} dado de alta`);
    return nuevo;
  }

  function importarProductos(filas: readonly RenglonImportado[], porDefecto: string | null = null): number {
    const nuevas = Array.isArray(filas) ? filas.filter((f) => f.estado === 'nuevo') : [];
    if (nuevas.length === 0) return 0;
    const categoriaDe = categorias.paraImportar(nuevas, porDefecto);
    const productos = nuevas.map((fila) => {
      const { pesaje: _, ...datos } = productoDeFila(fila, categoriaDe(fila), nucleo.config());
      const stock = datos.stock ?? 0;
      const costo = datos.costo ?? 0;
      return {
        ventaDiaria: 0,
        ...datos,
        id: medio.uid('p'),
        minimo: leerNumero(datos.minimo) ?? 0,
        ultimaCompra: primeraCompra(stock, costo),
      } as Producto;
    });
    cambiar('productos', (lista) => alFrente(lista, ...productos));
    const conExistencia = productos.filter((p) => p.stock > 0);
    bitacora.registrarMovimientos(
      conExistencia.map((p) => ({
        tipo: 'alta',
        productoId: p.id,
        nombre: p.nombre,
        cantidad: p.stock,
        unidad: p.unidad,
        monto: p.ultimaCompra?.total ?? 0,
        detalle: 'importado desde una hoja de cálculo',
      })),
    );
    const cuantos = productos.length;
    toast(cuantos === 1 ? '1 producto importado' : `${cuantos} productos importados`);
    return cuantos;
  }

  /** Lo que falta atender de un producto está contado en la unidad de hoy. */
  function faltaAtender({ id, nombre }: Producto): string | null {
    const antesDe = 'antes de cambiar cómo se cuenta.';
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
  function revisarCambios(id: string, cambios: Partial<Producto>): Partial<Producto> | null {
    const actual = producto(id);
    if (!actual) return null;
    const parche = limpiarCambios(cambios);
    const queda = { ...actual, ...parche };
    const cambiaUnidad = unidadBaseProducto(actual) !== unidadBaseProducto(queda);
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
      const p = producto(id) as Producto;
      const queda = { ...p, ...parche };
      const [antes, despues] = [unidadBaseProducto(p), unidadBaseProducto(queda)];
      if (antes === despues) continue;
      registrarMovimiento({
        tipo: 'unidad',
        productoId: id,
        nombre: p.nombre,
        detalle: `de ${antes} a ${despues}: había ${escribirCantidad(p.stock)} y hay ${escribirCantidad(queda.stock)}`,
      });
    }
    nucleo.cambiarProductos([...parches.keys()], (p) => ({ ...p, ...parches.get(p.id) }));
  }

  function actualizarProducto(id: string, cambios: Partial<Producto>): boolean {
    const parche = revisarCambios(id, cambios);
    if (parche) escribirCambios(new Map([[id, parche]]));
    return parche !== null;
  }

  /** Las ediciones que se aceptaron, escritas juntas. */
  function actualizarVarios<E extends { prod: Producto; parche: Partial<Producto> }>(
    ediciones: readonly E[],
  ): E[] {
    const parches = new Map<string, Partial<Producto>>();
    const guardadas = ediciones.filter(({ prod, parche }) => {
      const { id } = prod;
      const revisado = revisarCambios(id, loQueCambio(prod, parche));
      if (!revisado) return false;
      parches.set(id, { ...parches.get(id), ...revisado });
      // Un nombre o un código nuevo se escribe enseguida: los que siguen se revisan contra él.
      if ('nombre' in revisado || 'codigo' in revisado) {
        escribirCambios(parches);
        parches.clear();
      }
      return true;
    });
    escribirCambios(parches);
    return guardadas;
  }

  function editarProductos(
    ediciones: readonly { prod: Producto; parche: Partial<Producto>; cambios: readonly CambioCampo[] }[],
    { ventana, accion }: { ventana: string; accion: string },
  ): number {
    const guardadas = actualizarVarios(ediciones);
    if (guardadas.length === 0) return 0;
    const ahora = medio.ahora().getTime();
    bitacora.registrarMovimientos(
      guardadas.map(({ prod, cambios }) => ({
        tipo: 'edicion',
        productoId: prod.id,
        nombre: prod.nombre,
        detalle: cambios.map((c) => `${c.campo}: ${c.antes} → ${c.despues}`).join(' · '),
      })),
    );
    bitacora.apuntar(
      ventana,
      accion,
      guardadas.flatMap(({ prod, cambios }) => renglonesDeEdicion(prod, cambios, { ahora })),
    );
    const unica = guardadas.length === 1 ? guardadas[0] : null;
    toast(unica ? `${unica.prod.nombre} guardado` : `${guardadas.length} productos guardados`);
    return guardadas.length;
  }

  function configurarPromocion(productoId: string, promo: PromoProducto | null): boolean {
    const p = producto(productoId);
    if (!p) return false;
    const lista = promo && limpiarPromo(promo);
    if (lista && !promoCompleta(lista)) {
      rechazar('A esa promoción le falta un dato: no se guardó.');
      return false;
    }
    const ahora = medio.ahora();
    const puesta = lista && {
      ...lista,
      desde: ahora.getTime(),
      hasta: finDePeriodoPromo(lista.vigencia, lista.dias, ahora.getTime()),
    };
    nucleo.cambiarProducto(productoId, (actual) => ({ ...actual, promo: puesta }));
    const detalle = puesta ? `promoción: ${etiquetaPromo(puesta)}` : 'promoción retirada';
    registrarMovimiento({ tipo: 'promo', productoId, nombre: p.nombre, detalle });
    toast(puesta ? `Promoción activa en ${p.nombre}` : 'Promoción retirada');
    return true;
  }

  const cambioDePromocion = (promo: Promocion, previa: Promocion | null, antes: string, despues: string) =>
    renglonCambio({
      productoId: promo.id,
      nombre: promo.nombre || nombreDePromocion(promo, producto),
      campo: 'Promoción',
      antes,
      despues,
      ahora: medio.ahora().getTime(),
      deshacer: { listas: [{ lista: 'promociones', id: promo.id, antes: previa }] },
    });

  function guardarPromocion(promo: Promocion, accion = 'Guardar'): void {
    const previa = leer('promociones').find((p) => p.id === promo.id) ?? null;
    cambiar('promociones', (lista) =>
      previa ? lista.map((p) => (p.id === promo.id ? promo : p)) : [promo, ...lista],
    );
    const renglon = cambioDePromocion(promo, previa, previa ? 'Puesta' : 'Sin promoción', accion);
    bitacora.apuntar('Promociones', accion, [renglon]);
    registrarMovimiento({
      tipo: 'promo',
      productoId: promo.compra[0]?.productoId ?? null,
      nombre: renglon.nombre,
      detalle: `promoción: ${accion.toLowerCase()}`,
    });
  }

  function quitarPromocion(promo: Promocion): void {
    const previa = leer('promociones').find((p) => p.id === promo.id) ?? promo;
    cambiar('promociones', (lista) => lista.filter((p) => p.id !== promo.id));
    bitacora.apuntar('Promociones', 'Borrar', [cambioDePromocion(promo, previa, 'Puesta', 'Quitada')]);
  }

  return {
    valores: {
      productos: nucleo.productos,
      recientes,
      promociones: () => leer('promociones'),
    },
    consultas: {
      getProducto: consulta(() => [nucleo.productos()], producto),
    },
    acciones: {
      altaProducto,
      importarProductos,
      actualizarProducto,
      editarProductos,
      configurarPromocion,
      guardarPromocion,
      quitarPromocion,
    },
  };
}

/** Un formulario trae todos los campos. Los que la persona no tocó pudo cambiarlos otra caja mientras tanto. */
const loQueCambio = (visto: Producto, parche: Partial<Producto>): Partial<Producto> =>
  Object.fromEntries(
    Object.entries(parche).filter(
      ([campo, valor]) => campo === 'stock' || !iguales(visto[campo as keyof Producto], valor),
    ),
  );

const limpiarPromo = (promo: PromoProducto): PromoProducto => ({
  ...promo,
  valor: Math.max(0, redondearPesos(leerNumero(promo.valor) ?? 0)),
  piezas: Math.max(0, Math.round(leerNumero(promo.piezas) ?? 0)),
});

function promoCompleta({ tipo, valor = 0, piezas = 0 }: PromoProducto): boolean {
  if (leerNxM(tipo)) return true;
  if (tipo === 'precio') return valor > 0;
  if (tipo === 'descuento') return valor > 0 && valor < 100;
  return tipo === 'paquete' && piezas >= 2 && valor > 0;
}
