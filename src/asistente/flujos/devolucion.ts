/*
 * Defines the guided flow for taking something back without looking up its ticket. The answers are
 * kept as text and choices; derivar turns them into products, quantities and pesos, and the steps,
 * the summary, the objection and the run work from that result. A cash refund and an exchange
 * exclude each other there, so switching from one to the other does not mix their amounts. The
 * store has the last word, and ejecutar reports what it recorded or that nothing was done.
 */
import { redondearPesos } from '../../base/dinero.ts';
import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { DevolucionSencilla } from '../../base/tipos/devoluciones.ts';
import { regresaDeMas } from '../../reglas/clientes/devolucionSencilla.ts';
import { precioDeCantidad } from '../../reglas/existencias/valor.ts';
import { cantidadDeProducto, unidadSiSeMide } from '../../reglas/productos/unidades.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { idDe, leerCantidad, leerDecimal, textoDe, unaDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, type RenglonResumen, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { DESTINOS_DEVOLUCION, PASOS_DEVOLUCION } from './devolucion.pasos.tsx';

export type DatosDevolucionGuiada = {
  productoId: IdDe<'producto'> | null;
  /**
   * Kept as typed; derivar reads it, because whether it is valid depends on the product.
   */
  cantidad: string;
  destino: DevolucionSencilla['destino'] | null;
  motivo: string;
  /** null hasta que se contesta. */
  devolvioDinero: boolean | null;
  /** Vacío, lo que vale. */
  monto: string;
  /**
   * Counts only while destino is 'cambio'; it may still hold an old answer under another
   * destination.
   */
  tipoCambio: 'igual' | 'otro' | null;
  cambioProductoId: IdDe<'producto'> | null;
  cambioCantidad: string;
};

export interface DevolucionDerivada {
  p: Producto | null;
  n: Cantidad;
  /** Lo que vale a precio de hoy. */
  sugerido: Pesos;
  /** Lo que se le regresa en dinero. */
  monto: Pesos;
  /** Por qué no se le puede regresar tanto. */
  deMas: string | null;
  /** Lo que se lleva en su lugar, si no es uno igual. */
  nuevo: Producto | null;
  nNuevo: Cantidad;
  /**
   * How much of nuevo can be handed over, or 0 without one; objecion compares nNuevo with it.
   */
  libreNuevo: Cantidad;
  /** Lo que le falta pagar; negativo, lo que se le da. */
  diferencia: Pesos;
  /** El cajón no debería tener tanto. */
  corto: string | null;
}

function derivar(datos: DatosDevolucionGuiada, ctx: ContextoFlujo): DevolucionDerivada {
  const buscar = (buscado: string | null) => ctx.productos.find(({ id }) => id === buscado) ?? null;
  const p = buscar(datos.productoId);
  // A quantity that cannot be read becomes 0, which the steps treat as not answered.
  const n = leerCantidad(datos.cantidad, p) ?? 0;
  const sugerido = precioDeCantidad(p, n);

  // Si se cambió de respuesta, lo que se contestó de la anterior ya no cuenta.
  const esCambio = datos.destino === 'cambio';
  // A blank monto means the full value: 2 Refresco at $18 give 36. A typed 0 is not blank, so it
  // is not replaced by sugerido.
  const escrito = datos.monto.trim() ? redondearPesos(leerDecimal(datos.monto)) : sugerido;
  const monto = !esCambio && datos.devolvioDinero ? escrito : 0;
  const nuevo = esCambio && datos.tipoCambio === 'otro' ? buscar(datos.cambioProductoId) : null;
  const nNuevo = nuevo ? (leerCantidad(datos.cambioCantidad, nuevo) ?? 0) : 0;
  // Waits for a usable quantity; otherwise the whole value returned would look like money owed to
  // the customer. 3 Papas at $15 against 2 Refresco at $18 give 45 - 36 = 9 to collect, and a
  // single one gives 15 - 36 = -21 to hand back.
  const diferencia = p && nNuevo > 0 ? redondearPesos(precioDeCantidad(nuevo, nNuevo) - sugerido) : 0;
  // corto is asked about the cash that leaves the drawer. In an exchange that is diferencia with
  // its sign turned, so -21 becomes 21, while a customer who pays 9 is passed as -9.
  return {
    p,
    n,
    sugerido,
    monto,
    deMas: regresaDeMas(monto, sugerido),
    nuevo,
    nNuevo,
    libreNuevo: nuevo ? ctx.disponible(nuevo.id) : 0,
    diferencia,
    corto: ctx.avisoCajonCorto(esCambio ? -diferencia : monto),
  };
}

/** "2 de Refresco", "0.5 kg de Queso". */
const cuantoDe = (cantidad: Cantidad, producto: Producto): string =>
  `${escribirCantidad(cantidad)}${unidadSiSeMide(producto)} de ${producto.nombre}`;

function resumen(datos: DatosDevolucionGuiada, d: DevolucionDerivada): RenglonResumen[] {
  const { p, n, monto, nuevo, nNuevo, diferencia } = d;
  if (!p) return [];
  // Rows that do not apply keep their place with an empty valor, and motivo is shown only for
  // 'merma' even if one was written earlier.
  return [
    {
      clave: 'producto',
      etiqueta: 'Devolvieron',
      valor: n > 0 ? cuantoDe(n, p) : p.nombre,
      fuerte: true,
    },
    {
      clave: 'destino',
      etiqueta: 'Qué pasa',
      valor: DESTINOS_DEVOLUCION.find(({ id }) => id === datos.destino)?.titulo,
    },
    { clave: 'motivo', etiqueta: 'Motivo', valor: datos.destino === 'merma' ? datos.motivo : null },
    {
      clave: 'dinero',
      etiqueta: 'Sale del cajón',
      valor: monto > 0 ? formatearPesos(monto) : null,
      tono: 'warn',
    },
    { clave: 'nuevo', etiqueta: 'Se lleva', valor: nuevo && nNuevo > 0 ? cuantoDe(nNuevo, nuevo) : null },
    {
      clave: 'dif',
      etiqueta: diferencia > 0 ? 'Te paga' : 'Le das',
      valor: diferencia === 0 ? null : formatearPesos(Math.abs(diferencia)),
      tono: diferencia > 0 ? 'ok' : 'warn',
    },
    { clave: 'corto', etiqueta: 'Ojo', valor: d.corto, tono: 'warn' },
  ];
}

/** Un cliente trajo algo de vuelta, sin buscar su ticket. */
export const FLUJO_DEVOLUCION: FlujoGuiado<DatosDevolucionGuiada, DevolucionDerivada> = {
  id: 'devolucion',
  titulo: 'Devolución',
  rapido: false,
  exito: 'Devolución registrada',
  pasos: PASOS_DEVOLUCION,
  // previo may hold values of other types, so each field is converted or dropped. The typeof check
  // keeps a real false, which is an answer, apart from null, which makes the flow ask.
  inicial: (previo) => ({
    productoId: idDe(previo.productoId),
    cantidad: textoDe(previo.cantidad),
    destino: unaDe(previo.destino, ['merma', 'stock', 'cambio']),
    motivo: textoDe(previo.motivo),
    devolvioDinero: typeof previo.devolvioDinero === 'boolean' ? previo.devolvioDinero : null,
    monto: textoDe(previo.monto),
    tipoCambio: unaDe(previo.tipoCambio, ['igual', 'otro']),
    cambioProductoId: idDe(previo.cambioProductoId),
    cambioCantidad: textoDe(previo.cambioCantidad),
  }),
  derivar,
  resumen,
  objecion(_, { nuevo, nNuevo, libreNuevo }, { caja }) {
    // Checked before the stock, so with the caja closed this is the only objection given.
    if (!caja.abierta) return 'Sin caja abierta no se registran devoluciones. Abre la caja primero.';
    return nuevo && nNuevo > libreNuevo
      ? `Solo puedes entregar ${cantidadDeProducto(libreNuevo, nuevo)} de ${nuevo.nombre}.`
      : null;
  },
  ejecutar(tienda, { destino, motivo, tipoCambio }, { p, n, monto, nuevo, nNuevo }) {
    // Without a product or a destino the chain stops before touching the store. motivo and
    // tipoCambio are sent only for the destino they belong to, and devolvioDinero follows the
    // amount, not the answer, so it cannot be true with 0 pesos.
    const devolucion =
      p &&
      destino &&
      tienda.registrarDevolucion({
        productoId: p.id,
        cantidad: n,
        destino,
        motivo: destino === 'merma' ? motivo.trim() : '',
        devolvioDinero: monto > 0,
        montoDevuelto: monto,
        tipoCambio: destino === 'cambio' ? tipoCambio : null,
        cambioProductoId: nuevo?.id ?? null,
        cambioCantidad: nNuevo,
      });
    // Covers both a missing answer and a refusal by the store. Past this point p is known to
    // exist, which the message relies on.
    if (!devolucion) return noSeHizo('No se pudo registrar la devolución, así que no se tocó nada.');
    // The amounts in the message come from the recorded return and not from derivar, so they match
    // what the store registered.
    const { dineroFuera, dineroDentro } = devolucion;
    const salio = dineroFuera > 0 ? `; salieron ${formatearPesos(dineroFuera)} del cajón` : '';
    const entro = dineroDentro > 0 ? `; entraron ${formatearPesos(dineroDentro)} de diferencia` : '';
    return seHizo(`Listo: devolución de ${cuantoDe(n, p)} registrada${salio}${entro}.`, {
      modulo: 'inventario',
      productoId: p.id,
      etiqueta: p.nombre,
    });
  },
  hecho: (_, { p, n }) => (p ? cuantoDe(n, p) : ''),
};
