/*
 * Defines the actions on products and their stock, and keeps by hand in libro what each one did to
 * the shelf, to losses and to money. The usual order is to ask the store first and write in libro
 * only if it accepted, so that a refused operation leaves no trace in either. Goods moved without
 * being recorded go only to libro, which is why counts use enElEstante and not the product's
 * stock.
 */
import { aCentavos, aMilesimas } from '../../../src/base/dinero.ts';
import type { Producto } from '../../../src/base/tipos/catalogo.ts';
import { evaluarConteo } from '../../../src/reglas/existencias/conteos.ts';
import { importe } from '../libro/apunte.ts';
import { sumar } from '../libro/cuentas.ts';
import { type Acciones, alguno, cuanto, type Mostrador, pesos } from './accion.ts';

function mermar({ t, azar, libro }: Mostrador): void {
  // The Set merges the two draws if they land on the same product, so it is not written off twice
  // in one go.
  const elegidos = new Set([alguno(t.productos, azar), alguno(t.productos, azar)]);
  // One time in five someone pays for the damage. The amount applies to each product: with two
  // products and 5 pesos, 10 come in.
  const loPaga = azar.numero() < 0.2 ? pesos(azar, 20) : 0;
  const lista = [...elegidos].flatMap((p) => (p ? [{ p, cantidad: cuanto(p, azar, 2) }] : []));
  const mermas = lista.map(({ p, cantidad }) => ({
    ...{ productoId: p.id, cantidad, motivo: 'Se rompió' },
    entra: loPaga,
  }));
  const [unica] = lista;
  // A single product with no payment takes the simple call; everything else goes through the one
  // for several, so both routes get used.
  const hecho =
    unica && lista.length === 1 && !loPaga
      ? t.registrarMerma(unica.p.id, unica.cantidad, 'Se rompió')
      : t.registrarMermas(mermas);
  if (!hecho) return;
  for (const { p, cantidad } of lista) {
    libro.estante(p.id, -cantidad);
    // The loss is the full cost of what broke. Whatever was paid for it is entered separately as
    // money in and is not subtracted here.
    libro.pierde(importe(p.costo, cantidad));
    libro.dinero('entrada', aCentavos(loPaga));
  }
}

/** Alguien se lo lleva, o aparece lo que estaba en otro lado: solo quien cuente se entera. */
function moverSinApuntar({ t, azar, libro, enElEstante }: Mostrador): void {
  const p = alguno(t.productos, azar);
  // Something can be taken away only if the shelf holds that much, so the real quantity does not
  // drop below zero; what turns up has no such limit. The store is not called.
  const cantidad = p ? cuanto(p, azar, 3) : 0;
  const aparece = azar.numero() < 0.2;
  if (p && (aparece || enElEstante(p.id) >= cantidad))
    sumar(libro.sinApuntar, p.id, aMilesimas(aparece ? cantidad : -cantidad));
}

function contar({ t, azar, libro, enElEstante }: Mostrador): void {
  const p = alguno(t.productos, azar);
  // Compares with null because an adjustment of 0 is a valid answer, and a plain truth check would
  // take it for a refusal.
  if (p && t.ajustarExistencia(p.id, enElEstante(p.id)) !== null)
    libro.cuenta(p, enElEstante(p.id), t.conteos);
}

function contarVarios({ t, azar, libro, enElEstante }: Mostrador): void {
  const motivoId = azar.numero() < 0.5 ? 'captura' : 'peso';
  const lista = t.productos.slice(0, azar.entero(1, 4)).map((prod) => {
    // What is typed is what is really there, so the difference found by evaluarConteo comes from
    // goods that moved unrecorded.
    const tecleado = enElEstante(prod.id);
    return { prod, tecleado, c: evaluarConteo({ prod, tecleado, motivoId }) };
  });
  if (!t.registrarConteos(lista, { accion: 'Conteo' })) return;
  // Un error de captura nunca estuvo en el estante: no es pérdida.
  for (const { prod, tecleado, c } of lista)
    libro.cuenta(prod, tecleado, t.conteos, c.dif === 0 || motivoId === 'peso');
}

function darDeBaja({ t, azar, libro }: Mostrador): void {
  const prod = alguno(t.productos, azar);
  const proveedor = alguno(t.proveedores, azar);
  const destino = alguno(['queda', 'desecho', 'devolucion'] as const, azar) ?? 'queda';
  const reserva = azar.numero() < 0.3 ? azar.entero(0, 9) : null;
  if (!prod || !proveedor) return;
  const motivo = 'Ya no se vende';
  const salida =
    destino === 'queda'
      ? null
      : { tipo: destino, cantidad: 1, motivo, valor: prod.costo, perdida: prod.costo };
  const hecho = t.registrarBaja({
    ...{ items: [{ prod, salida }], destino, proveedor, reserva },
    ventana: 'Dar de baja',
  });
  // A product that stays has no salida, so nothing left the shelf and there is nothing to enter.
  if (!hecho || !salida) return;
  libro.estante(prod.id, -1);
  // Thrown away, the unit is a loss at cost. Sent back, its cost waits in that supplier's pending
  // account instead.
  if (destino === 'desecho') libro.pierde(aCentavos(prod.costo));
  else libro.suma(`devuelto a ${proveedor.id}: pendiente`, aCentavos(prod.costo));
}

/** Solo lo que movió mercancía cambia las cuentas; un precio que regresa, no. */
function revertir({ t, azar, libro, enSusManos }: Mostrador): void {
  const entrada = alguno(t.historialCambios.slice(0, 20), azar);
  const renglon = entrada?.renglones[0];
  const { listas = [], devolucion, regreso } = renglon?.deshacer ?? {};
  // Entries in the intercambios list are exempt from the in-hand check; every other record touched
  // must be in this computer's hands.
  if (!renglon || !listas.every((l) => l.lista === 'intercambios' || enSusManos(l))) return;
  // Both records are looked up before reverting, while the store still shows them as they were;
  // their quantities and values are needed afterwards.
  const apartado = t.intercambios.find((i) => listas.some(({ id }) => id === i.id));
  const devuelta = t.devolucionesProveedor.find((d) => d.id === devolucion?.id);
  if (!t.revertirCambios([renglon.id]) || !regreso) return;
  // Goods go back to the shelf in the quantity that was set aside, or in the one given by regreso
  // if there was no exchange. With 3 set aside, the shelf gains 3 and the apartado account drops
  // by the same amount.
  libro.estante(regreso.productoId, apartado?.cantidad ?? regreso.cantidad);
  if (apartado) libro.suma(`apartado de ${apartado.productoId}`, -aMilesimas(apartado.cantidad));
  for (const { productoId, valor } of devuelta?.renglones ?? [])
    if (productoId === devolucion?.productoId)
      libro.suma(`devuelto a ${devuelta?.proveedorId}: pendiente`, -aCentavos(valor));
}

/**
 * These are functions because each kind of promotion puts the drawn value in a different shape,
 * and 3x2 ignores it.
 */
const PROMOCIONES = [
  (valor: number) => ({ tipo: 'descuento', valor }),
  (valor: number) => ({ tipo: 'precio', valor }),
  () => ({ tipo: '3x2' }),
  (valor: number) => ({ tipo: 'paquete', piezas: 2, valor }),
];

const editar = (prod: Producto, precio: number) => ({
  prod,
  parche: { precio },
  cambios: [{ campo: 'Precio', antes: `$${prod.precio}`, despues: `$${precio}` }],
});

/** Los productos y lo que hay de cada uno. */
export const ALMACEN: Acciones = {
  'alta de producto': {
    peso: 2,
    hacer({ t, azar, libro }) {
      // Stock is drawn on its own first, because the same figure has to go to the store and to
      // libro.
      const stock = azar.entero(0, 50);
      const nuevo = t.altaProducto({
        ...{ nombre: `Producto ${azar.entero(1, 9999)}`, codigo: `${azar.entero(1000, 9999)}` },
        ...{ categoria: 'abarrotes', unidad: 'pieza', stock },
        ...{ precio: pesos(azar, 60), costo: pesos(azar, 40) },
      });
      if (nuevo) libro.estante(nuevo.id, stock);
    },
  },
  'traer productos de una hoja': {
    peso: 1,
    hacer({ t, azar, libro }) {
      const nombre = `De la hoja ${azar.entero(1, 9999)}`;
      const existencia = azar.entero(0, 30);
      // The two rows share a new category and differ only in the end of their names, so one import
      // has to deal with the same missing category twice.
      const fila = (cual: string) => ({
        ...{ renglon: 1, estado: 'nuevo' as const, errores: [], avisos: [], nombre: `${nombre} ${cual}` },
        ...{ codigo: '', precio: 20.5, costo: 11.25, existencia, minimo: null, unidad: 'pieza' as const },
        ...{ categoriaId: null, categoriaNueva: 'Papelería' },
      });
      // The import returns only how many entered, not which ones. The new products are those whose
      // id was not there before.
      const previos = new Set(t.productos.map((p) => p.id));
      if (t.importarProductos([fila('A'), fila('B')]) !== 2) throw new Error('No entraron los de la hoja.');
      for (const p of t.productos) if (!previos.has(p.id)) libro.estante(p.id, existencia);
    },
  },
  'cambiar un precio': {
    peso: 3,
    hacer({ t, azar }) {
      const producto = alguno(t.productos, azar);
      if (producto) t.actualizarProducto(producto.id, { precio: pesos(azar, 60) });
    },
  },
  'editar varios productos': {
    peso: 2,
    hacer({ t, azar }) {
      const ediciones = t.productos.slice(0, azar.entero(1, 5)).map((prod) => editar(prod, pesos(azar, 60)));
      t.editarProductos(ediciones, { ventana: 'Editar productos', accion: 'Precio' });
    },
  },
  'poner una promoción': {
    peso: 2,
    hacer({ t, azar }) {
      const producto = alguno(t.productos, azar);
      // The kind, its value and the choice to remove are drawn even when there is no product, so
      // the numbers spent do not depend on the list.
      const promo = azar.elemento(PROMOCIONES)(azar.entero(5, 40));
      const quitar = azar.numero() < 0.3;
      if (!producto) return;
      t.configurarPromocion(producto.id, quitar ? null : { ...promo, vigencia: 'siempre', activa: true });
    },
  },
  'promoción de dos productos': {
    peso: 1,
    hacer({ t, azar }) {
      const [compra, regalo] = [alguno(t.productos, azar), alguno(t.productos, azar)];
      const puesta = alguno(t.promociones, azar);
      const que = azar.numero();
      // With a promotion at hand, below 0.3 it is removed and from 0.3 to 0.5 its pause is
      // switched. In the remaining cases a new one is created, provided there are fewer than 6.
      if (puesta && que < 0.3) t.quitarPromocion(puesta);
      else if (puesta && que < 0.5) t.guardarPromocion({ ...puesta, pausada: !puesta.pausada }, 'Pausar');
      else if (compra && regalo && t.promociones.length < 6) {
        t.guardarPromocion({
          ...{ id: `pr_${azar.entero(1, 1e9)}`, nombre: '', pausada: false, creada: '2026-07-20' },
          compra: [{ productoId: compra.id, cantidad: '2' }],
          premio: {
            ...{ forma: 'extra', productoId: regalo.id, cantidad: '1', cobro: 'mitad' },
            ...{ pct: '', precio: '', rebaja: 'pct', total: '' },
          },
          tope: { limitada: false, veces: '1' },
          cuando: {
            ...{ repite: 'siempre', dias: [], semana: [], desde: '2026-07-01' },
            horario: { on: false, de: '', a: '' },
          },
          avisos: { inicio: { on: false, dias: '1' }, fin: { on: false, dias: '1' } },
        });
      }
    },
  },
  mermar: { peso: 4, hacer: mermar },
  'mover algo sin apuntarlo': { peso: 4, hacer: moverSinApuntar },
  contar: { peso: 4, hacer: contar },
  'contar varios': { peso: 2, hacer: contarVarios },
  'dar de baja': { peso: 3, hacer: darDeBaja },
  'ver el aviso de una baja': {
    peso: 1,
    hacer({ t, azar }) {
      const baja = alguno(t.bajas, azar);
      if (baja) t.marcarBajaAvisada(baja);
    },
  },
  'poner en venta': {
    peso: 3,
    hacer({ t, azar, libro, enElEstante }) {
      const baja = alguno(
        t.bajas.filter((b) => b.activa),
        azar,
      );
      // The baja may refer to a product that is no longer in the list; then there is no shelf to
      // count and nothing is done.
      const p = t.productos.find(({ id }) => id === baja?.productoId);
      if (!baja || !p) return;
      const real = enElEstante(p.id);
      // Putting a product back on sale includes a count, so libro records it the same way as
      // contar does.
      if (t.ponerEnVenta(baja, {}, { real })) libro.cuenta(p, real, t.conteos);
    },
  },
  'alta de categoría': {
    peso: 1,
    // With only 30 possible names, repeated ones come up and the store also gets asked for
    // categories it already has.
    hacer: ({ t, azar }) => void t.altaCategoria(`Categoría ${azar.entero(1, 30)}`),
  },
  'cambiar una categoría': {
    peso: 2,
    hacer({ t, azar }) {
      const categoria = alguno(t.categorias, azar);
      const otro = `Otro nombre ${azar.entero(1, 30)}`;
      // Chooses between renaming, switching hidden on or off, and renaming the first subcategory.
      // A category without subcategories does nothing in the third case.
      const que = azar.entero(0, 2);
      if (!categoria) return;
      if (que === 0) t.renombrarCategoria(categoria.id, otro);
      else if (que === 1) t.archivarCategoria(categoria.id, !categoria.oculta);
      else if (categoria.subs?.[0]) t.renombrarSubcategoria(categoria.id, categoria.subs[0], otro);
    },
  },
  'revertir un cambio': { peso: 2, hacer: revertir },
};
