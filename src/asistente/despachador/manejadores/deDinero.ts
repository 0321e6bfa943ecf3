import { leerMonto, redondearPesos } from '../../../base/dinero.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { cifraDicha } from '../../../reglas/palabras/cifraDicha.ts';
import { type Dicho, dondeSeDicenCifras, numeroDicho, textoDicho } from '../../../reglas/palabras/dicho.ts';
import { numerosDichos } from '../../../reglas/palabras/numerosDichos.ts';
import { resolverEntidad } from '../../../reglas/palabras/resolverEntidad.ts';
import { numeroFinito, valorUtil } from '../../../reglas/palabras/valorUtil.ts';
import { unaDe } from '../../../ui/temas/guiado/lecturas.ts';
import { registrosBorrables } from '../../flujos/eliminar.ts';
import { abrirFlujo } from '../abrirFlujo.ts';
import type { Argumentos, Manejador } from '../tipos.ts';
import { contradiceLoDicho, diceQueDebe } from './contradicciones.ts';
import { cifra, leerProducto, pagaTodo, siNo } from './lecturas.ts';

/** "Ponla a 20", de una que está en 18, y el modelo mandó un ajuste de 2: el 20 sí se dijo. */
function precioCompleto(producto: Producto, ajuste: number, dicho: Dicho): number | null {
  const precio = redondearPesos(producto.precio + ajuste);
  const sirve =
    precio > 0 &&
    Number.isInteger(precio) &&
    !producto.nombre.match(/\d+/g)?.map(Number).includes(precio) &&
    numerosDichos(dondeSeDicenCifras(dicho)).has(precio);
  return sirve ? precio : null;
}

const gastoOIngreso = (a: Argumentos, dicho: Dicho | null) => ({
  categoria: a.categoria,
  descripcion: textoDicho(a.descripcion, dicho),
  monto: cifra(a.monto, dicho),
  recurrente: siNo(a.recurrente),
});

export const DE_DINERO = {
  actualizar_precio(tienda, a, dicho) {
    const { cual, productoId, limpio } = leerProducto(tienda, a.producto, dicho);
    const mandado = numeroFinito(a.ajuste) || null;
    const siSeDijo = (valor: number | null, esAjuste: boolean) =>
      valor === null || contradiceLoDicho(valor, esAjuste, dicho) ? null : valor;
    const ajuste = siSeDijo(numeroDicho(mandado, limpio), true);
    let precioNuevo = siSeDijo(cifra(a.precio_nuevo, limpio), false);
    if (ajuste === null && precioNuevo === null && cual.uno && mandado && limpio)
      precioNuevo = precioCompleto(cual.uno, mandado, limpio);
    return abrirFlujo(tienda, 'precio', { productoId, ajuste, precioNuevo }, cual);
  },

  abonar_deuda(tienda, a, dicho) {
    const quien = resolverEntidad(tienda.clientes, a.cliente, 'cliente', dicho, true);
    const monto = diceQueDebe(dicho) ? null : cifra(a.monto, dicho);
    const todo = pagaTodo(a.todo, monto, dicho);
    const previo = { clienteId: quien.id, monto, todo, metodo: a.metodo };
    return abrirFlujo(tienda, 'abono', previo, quien);
  },

  perdonar_deuda(tienda, a, dicho) {
    const quien = resolverEntidad(tienda.clientes, a.cliente, 'cliente', dicho, true);
    const modo = unaDe(a.modo, ['absorber', 'poner']);
    return abrirFlujo(tienda, 'perdonar', { clienteId: quien.id, modo }, quien);
  },

  pagar_proveedor(tienda, a, dicho) {
    const quien = resolverEntidad(tienda.proveedores, a.proveedor, 'proveedor', dicho, true);
    const monto = cifra(a.monto, dicho);
    const previo = { proveedorId: quien.id, monto, todo: pagaTodo(a.todo, monto, dicho) };
    return abrirFlujo(tienda, 'pago_proveedor', previo, quien);
  },

  registrar_gasto: (tienda, a, dicho) => abrirFlujo(tienda, 'gasto', gastoOIngreso(a, dicho)),

  registrar_ingreso(tienda, a, dicho) {
    const alCajon = { recurrente: false, metodoPago: 'efectivo', alCajon: true };
    const previo = { ...gastoOIngreso(a, dicho), ...(a.al_cajon === true && alCajon) };
    return abrirFlujo(tienda, 'ingreso', previo);
  },

  abrir_caja: (tienda, a, dicho) => abrirFlujo(tienda, 'abrir_caja', { fondo: cifra(a.fondo, dicho) }),

  cerrar_caja: (tienda) => abrirFlujo(tienda, 'corte_caja'),

  sacar_efectivo: (tienda, a, dicho) =>
    abrirFlujo(tienda, 'salida', {
      monto: cifra(a.monto, dicho),
      motivo: textoDicho(a.motivo, dicho),
      clase: a.clase,
    }),

  registrar_devolucion(tienda, a, dicho) {
    const { cual, productoId, limpio } = leerProducto(tienda, a.producto, dicho);
    const nuevo = valorUtil(a.cambio_por)
      ? resolverEntidad(tienda.productos, a.cambio_por, 'producto', dicho, true).id
      : null;
    const previo = {
      productoId,
      cantidad: cifra(a.cantidad, limpio),
      destino: unaDe(a.destino, ['merma', 'stock', 'cambio']),
      motivo: textoDicho(a.motivo, limpio),
      devolvioDinero: siNo(a.devolvio_dinero),
      monto: cifra(a.monto, limpio),
      tipoCambio: nuevo && 'otro',
      cambioProductoId: nuevo,
      cambioCantidad: nuevo && cifra(a.cambio_cantidad, limpio),
    };
    return abrirFlujo(tienda, 'devolucion', previo, cual);
  },

  eliminar_registro(tienda, a, dicho) {
    const que = unaDe(a.que, ['proveedor', 'gasto', 'ingreso']);
    if (!que) return abrirFlujo(tienda, 'eliminar');
    const cual = resolverEntidad(registrosBorrables(tienda, que), a.cual, que, dicho, true);
    return abrirFlujo(tienda, 'eliminar', { que, id: cual.id }, cual);
  },

  apuntar_dia_anterior(tienda, a, dicho) {
    const vendido = leerMonto(a.vendido) || null;
    return abrirFlujo(tienda, 'dia_anterior', {
      fecha: typeof a.fecha === 'string' && /^\d{4}-\d{2}-\d{2}$/.test(a.fecha) ? a.fecha : '',
      vendido: cifraDicha(vendido, dicho) ?? '',
      ganancia: cifraDicha(leerMonto(a.ganancia), dicho) ?? '',
    });
  },
} satisfies Record<string, Manejador>;
