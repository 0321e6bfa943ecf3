/*
 * Drives the stock actions of a store in memory and checks what remains in its lists, its toasts
 * and its history. A call to `abrir` builds a source and a store over it, and `beforeEach` leaves
 * one product, `arroz`, in a new pair before each test. Tests act through `t()` and call it again
 * to read the result, while `fuente` shows what was really saved. Products, lists or dates
 * captured before an action serve as the old view that another register or an open form would
 * still hold.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import type { Producto, Solicitud } from '../../base/tipos/catalogo.ts';
import { evaluarConteo } from '../../reglas/existencias/conteos.ts';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { REGLAS_FUSION } from '../documento/colecciones.datos.ts';
import { operacionDeDocumento } from '../documento/operaciones.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import type { Fuente, Semillas } from '../nucleo/fuente.ts';
import { crearTienda, type ValorTienda } from '../tienda/tienda.ts';

let t: () => ValorTienda;
let fuente: Fuente;
/**
 * Replaces `fuente` and `t` together, so `fuente.leer` looks at the same data the store writes.
 * Calling it again inside a test drops the previous store.
 */
const abrir = (semillas: Partial<Semillas>) => {
  fuente = crearFuenteDePrueba(semillas);
  t = crearTienda(fuente, crearComputadoraDePrueba()).valor;
};
const guardado = (id: string) => t().getProducto(id) as Producto;

beforeEach(() => abrir({ productos: [producto({ id: 'arroz', nombre: 'Arroz' })] }));

describe('cambiar un producto', () => {
  test('a uno de dos con el mismo código se le puede quitar', () => {
    const repetido = { codigo: '750' };
    abrir({ productos: ['a', 'b'].map((id) => producto({ id, nombre: id, ...repetido })) });
    expect(t().actualizarProducto('b', { codigo: null })).toBe(true);
    // `b` gave up 750 but `a` still has it, so taking it back is refused.
    expect(t().actualizarProducto('b', repetido)).toBe(false);
  });

  test('dos cambios en la misma lista: queda el último', () => {
    const prod = guardado('arroz');
    const parches = [{ precio: 30 }, { precio: 40, nombre: 'Arroz extra' }];
    // Both edits carry the same `prod`, read before either was applied. The second must land on
    // top of the first, so 30 gives way to 40 and both count.
    const ediciones = parches.map((parche) => ({ prod, parche, cambios: [] }));
    expect(t().editarProductos(ediciones, { ventana: 'Precios', accion: 'Subir' })).toBe(2);
    expect(guardado('arroz').precio).toBe(40);
  });

  test('un precio que después cambió una entrega no se revierte, y cada apartado se deshace por su lado', () => {
    const precio = { campo: 'Precio', antes: '$20.00', despues: '$30.00' };
    const edicion = { prod: guardado('arroz'), parche: { precio: 30 }, cambios: [precio] };
    t().editarProductos([edicion], { ventana: 'Precios', accion: 'Subir' });
    const { id } = t().historialCambios[0]!.renglones[0]!;
    const [norte, sur] = ['Norte', 'Sur'].map((nombre) => t().altaProveedor({ nombre })!);
    // The edit left the price at 30 and this delivery moves it to 32. The history row no longer
    // matches the product, so reverting it returns 0 and names the field.
    const entrega = { unidades: 5, totalPagado: 90, nuevoPrecio: 32, pagado: false };
    expect(t().reabastecer('arroz', { ...entrega, proveedorId: norte!.id })).not.toBeNull();
    expect(t().revertirCambios([id])).toBe(0);
    expect(t().toasts.at(-1)?.texto).toBe('Arroz: Precio cambió después.');

    const stock = guardado('arroz').stock;
    for (const proveedor of [norte!, sur!]) {
      t().apartarParaIntercambio({ prod: guardado('arroz'), cantidad: 2, proveedor });
    }
    // The newest entry comes first, so index 1 is Norte's, set aside before Sur's. Four pieces
    // left the shelf in total, and undoing this one returns 2, hence `stock - 2`.
    const elDeNorte = t().historialCambios[1]!.renglones[0]!;
    expect(t().revertirCambios([elDeNorte.id])).toBe(1);
    expect(guardado('arroz').stock).toBe(stock - 2);
    expect(t().intercambios).toMatchObject([{ proveedorNombre: 'Sur' }]);
  });

  test('un formulario abierto no regresa lo que otra caja cambió mientras tanto', () => {
    const prod = guardado('arroz');
    const deOtraCaja = { precio: 25, precioMedio: 12 };
    t().actualizarProducto('arroz', deOtraCaja);
    const { codigo, precio, minimo } = prod;
    // `codigo`, `precio` and `minimo` are sent just as the form first read them. Only the name
    // differs, so the 25 saved meanwhile must survive, and the null must not erase the 12 in
    // `precioMedio`.
    const parche = { nombre: 'Arroz extra', codigo, precio, precioMedio: null, minimo };
    t().editarProductos([{ prod, parche, cambios: [] }], { ventana: 'Editar productos', accion: 'Arroz' });
    expect(guardado('arroz')).toMatchObject({ nombre: 'Arroz extra', ...deOtraCaja });
  });

  test('no cambia cómo se cuenta mientras una devolución en revisión lo cuente como antes', () => {
    const enKilos = { inventario: { unidadBase: 'kilo', factorConversion: 1 }, stock: 2.5 } as const;
    // The 3 were counted in the old unit, so switching to kilos while the return is in `revision`
    // would change what they mean. The same change passes below once no return is seeded.
    const devolucion = { id: 'dv', estado: 'revision', productoId: 'arroz', cantidad: 3 };
    abrir({ productos: [producto({ id: 'arroz' })], devoluciones: [devolucion as never] });
    expect(t().actualizarProducto('arroz', enKilos)).toBe(false);
    abrir({ productos: [producto({ id: 'arroz' })] });
    expect(t().actualizarProducto('arroz', enKilos)).toBe(true);
    expect(guardado('arroz').stock).toBe(2.5);
  });
});

test('un conteo guarda lo que de verdad quedó, aunque se vendiera después de evaluarlo', () => {
  const prod = guardado('arroz');
  // `vista` keeps the stock seen when the count was evaluated. With 10 on record and 8 typed the
  // difference is -2; one piece then breaks, leaving 9, and applying -2 to that gives 7 rather
  // than the typed 8.
  const c = { ...evaluarConteo({ prod, tecleado: 8, motivoId: 'merma' }), vista: t().verExistencia(prod) };
  t().registrarMerma('arroz', 1, 'Se rompió');
  t().registrarConteos([{ prod, c }], { accion: 'Arroz' });
  expect(guardado('arroz').stock).toBe(7);
  expect(t().conteos[0]).toMatchObject({ dif: -2, final: 7 });
});

test('lo que se contó antes de un pedido se corrige sin colas de decimales', () => {
  abrir({ productos: [producto({ id: 'queso', unidad: 'kg', granel: true, stock: 0.1 })] });
  // `base` is what was counted before the goods arrived: 0.1 is corrected by 0.2 to 0.3, then 1
  // comes in. Plain floating point gives 0.30000000000000004 for that first sum, and `toBe` would
  // reject such a tail.
  t().recibirPedido({
    items: [{ productoId: 'queso', unidades: 1, total: 90, base: 0.3 }],
    pagos: { montos: { generado: 90 } },
  });
  expect(guardado('queso').stock).toBe(1.3);
  expect(t().conteos[0]).toMatchObject({ sistema: 0.1, dif: 0.2, final: 0.3 });
});

test('lo apartado que el proveedor no cambió queda como merma, con su cantidad', () => {
  const proveedor = t().altaProveedor({ nombre: 'Norte' });
  t().apartarParaIntercambio({ prod: guardado('arroz'), cantidad: 4, proveedor });
  const apartado = t().intercambios[0]!;
  // The same object is passed twice; the second call finds it already settled and must not record
  // another loss. The 4 pieces left the shelf when set aside, so stock stays at 6 instead of
  // falling to 2.
  expect([t().intercambioSinCambio(apartado), t().intercambioSinCambio(apartado)]).toEqual([true, false]);
  expect(t().mermas).toMatchObject([
    { cantidad: 4, unidad: 'pieza', perdida: 40, motivo: 'El proveedor no lo cambió', sinExistencia: true },
  ]);
  expect(guardado('arroz').stock).toBe(6);
});

test('lo que el proveedor no aceptó regresa una sola vez', () => {
  const proveedor = t().altaProveedor({ nombre: 'Norte' });
  const salida = { tipo: 'devolucion', cantidad: 4, valor: 40 } as const;
  const items = [{ prod: guardado('arroz'), salida }];
  t().registrarBaja({ items, destino: 'devolucion', proveedor, ventana: 'Dar de baja' });
  const devolucion = t().devolucionesProveedor[0]!;
  expect(guardado('arroz').stock).toBe(6);
  // Stock goes from 10 to 6 and back to 10; a second rejection that also restored would give 14.
  // The write-off record stays active, with its `salidas` emptied.
  expect([t().rechazarDevolucion(devolucion), t().rechazarDevolucion(devolucion)]).toEqual([true, false]);
  expect(guardado('arroz').stock).toBe(10);
  expect(t().bajas).toMatchObject([{ activa: true, salidas: [] }]);
});

test('cambiar una categoría no guarda las que nadie tocó, ni las mueve de lugar', () => {
  const ids = () => t().categorias.map((c) => c.id);
  const deFabrica = ids();
  t().archivarCategoria('lacteos');
  const { id } = t().altaCategoria('Papelería') ?? {};
  t().renombrarCategoria('bebidas', 'Refrescos');
  // Only the two edited categories and the new one reach the source. Their order there does not
  // follow the order of the edits, since `bebidas` was renamed last and still comes first.
  expect(fuente.leer('categorias').map((c) => c.nombre)).toEqual([
    'Refrescos',
    'Lácteos y huevo',
    'Papelería',
  ]);
  expect(ids()).toEqual([...deFabrica, id]);
});

test('al archivar una categoría dice lo que pasa con su único producto', () => {
  // Taken from the store that `beforeEach` opened; the id still holds after `abrir` because
  // neither store is seeded with categories.
  const { id, nombre } = t().categorias[0]!;
  abrir({ productos: [producto({ id: 'arroz', nombre: 'Arroz', categoria: id })] });
  t().archivarCategoria(id);
  expect(t().toasts.at(-1)?.texto).toBe(`"${nombre}" archivada · su producto sigue ahí y en los reportes`);
});

test('lo que piden en dos cajas a la vez cuenta las dos veces', () => {
  const [ayer, hoy] = [new Date(2026, 3, 9), new Date(2026, 3, 10)];
  const chiles = { id: 's', texto: 'Chiles', clave: 'chiles', menciones: [hoy, ayer] } as Solicitud;
  abrir({ solicitudes: [chiles] });
  t().registrarSolicitud('chiles');
  const [anotada] = fuente.leer('solicitudes');
  const { menciones, veces, fecha } = t().solicitudes[0]!;
  const ahora = menciones[0] as Date;
  expect(menciones).toEqual([ahora, hoy, ayer]);
  expect([veces, fecha]).toEqual([3, ahora]);
  // The merge operation carries just the new mention, to be joined to the list, not the whole list
  // or a total. Two registers adding one each therefore both count, and `veces` and `fecha` follow
  // from the mentions.
  expect(operacionDeDocumento(REGLAS_FUSION.solicitudes, { ...chiles }, { ...anotada })).toEqual({
    tipo: 'fundir',
    cambios: [{ ruta: ['menciones'], op: 'unir', valor: [ahora] }],
  });
});
