/*
 * Turns the arguments the model sent for money actions (prices, debts, supplier payments,
 * expenses, the cash drawer, returns) into the starting data of a guided flow. Handlers take the
 * store, the arguments and what the person said, which may be null. Most resolve who or what is
 * meant, narrow the text to that subject, check the figures against it and finish in abrirFlujo. A
 * figure the words don't support becomes null and the flow still opens. Order matters where a
 * later check, such as pagaTodo, uses a figure already settled.
 */
import { leerMonto, redondearPesos } from '../../../base/dinero.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { cifraDicha } from '../../../reglas/palabras/cifraDicha.ts';
import { type Dicho, loPendiente, numeroDicho } from '../../../reglas/palabras/dicho.ts';
import { numerosDichos } from '../../../reglas/palabras/numerosDichos.ts';
import { resolverEntidad } from '../../../reglas/palabras/resolverEntidad.ts';
import { numeroFinito, numeroPositivo, valorUtil } from '../../../reglas/palabras/valorUtil.ts';
import { unaDe } from '../../../ui/compartido/guiado/lecturas.ts';
import { registrosBorrables } from '../../flujos/eliminar.ts';
import { abrirFlujo } from '../abrirFlujo.ts';
import type { Argumentos, Manejador } from '../tipos.ts';
import {
  contradiceLoDicho,
  diceQueDebe,
  diceQueDevolvioDinero,
  diceQueNoHaPagado,
  pideSubirOBajar,
  sinLoQueNoSePide,
  vaAlReves,
} from './contradicciones.ts';
import {
  loDichoDe,
  noEsElPrecio,
  noEsLoPagado,
  seDijoDe,
  sinFechas,
  sinLoQueDebe,
} from './deQueEsCadaCifra.ts';
import { cifra, cuantoDe, laQueSeDijo, leerProducto, notaDicha, pagaTodo, siNo } from './lecturas.ts';

/** "Ponla a 20", de una que está en 18, y el modelo mandó un ajuste de 2: el 20 sí se dijo. */
function precioCompleto(producto: Producto, ajuste: number, dicho: Dicho): number | null {
  // The sum counts only if it is positive, whole and among the numbers of the pending text. Digits
  // in the product's name are ruled out: for one called "Jabón 20", hearing 20 may just be hearing
  // its name.
  const precio = redondearPesos(producto.precio + ajuste);
  const sirve =
    precio > 0 &&
    Number.isInteger(precio) &&
    !producto.nombre.match(/\d+/g)?.map(Number).includes(precio) &&
    numerosDichos(loPendiente(dicho)).has(precio);
  return sirve ? precio : null;
}

/** "Súbele 2", de una que está en 18, y el modelo mandó que quede en 20: los 2 sí se dijeron. */
function ajusteDicho(producto: Producto, precioNuevo: number, limpio: Dicho, dicho: Dicho): number | null {
  // Going from 18 to 20 gives 2, which is then looked up in the text. When both prices are equal
  // the difference is 0, and it becomes null so that no empty adjustment is proposed.
  const ajuste = numeroDicho(redondearPesos(precioNuevo - producto.precio) || null, limpio);
  return ajuste === null || contradiceLoDicho(ajuste, true, dicho) ? null : ajuste;
}

/** Ni el día en que se pagó, ni lo que faltó, ni lo de cada billete. */
function montoDicho(valor: unknown, dicho: Dicho | null): number | null {
  // Dates are blanked only in the text cifra reads: in "el 24 me pagó 300" it no longer finds the
  // 24. noEsLoPagado gets the full text, because it judges a figure by the words around it.
  const monto = cifra(valor, sinFechas(dicho));
  return noEsLoPagado(monto, dicho) ? null : monto;
}

/**
 * Expenses and income share these fields and differ in the direction the money should move. If the
 * words point the other way only the amount is dropped; category, note and recurrence still reach
 * the flow.
 */
const gastoOIngreso = (a: Argumentos, dicho: Dicho | null, haciaDonde: 'entra' | 'sale') => ({
  categoria: a.categoria,
  descripcion: notaDicha(a.descripcion, dicho),
  monto: vaAlReves(haciaDonde, dicho) ? null : montoDicho(a.monto, dicho),
  recurrente: siNo(a.recurrente),
});

/**
 * Most endings are left open so that "monedas" or "transferencia" match too. The boundary after
 * "codi" keeps "codigo" from counting as a transfer.
 */
const METODOS = {
  efectivo: /\b(?:efectivo|billete|moneda|cambio)/,
  tarjeta: /\b(?:tarjeta|terminal)/,
  transferencia: /\b(?:transf|deposit|spei|codi\b|banco)/,
};

/** Lo que no se pagó en efectivo no entra al cajón: tiene que haberse dicho, aunque fuera en el mensaje de antes. */
const metodoDicho = (metodo: unknown, dicho: Dicho | null): unknown => {
  // With no text to check against, the model's method passes unchanged. Otherwise the latest
  // message is tried first and the pending text only when that yields nothing, so a correction
  // made now outranks what was said earlier.
  if (!dicho) return metodo;
  const seDijo = (texto: string) => laQueSeDijo(METODOS, metodo, texto);
  return seDijo(dicho.ultimo) ?? seDijo(loPendiente(dicho));
};

export const DE_DINERO = {
  actualizar_precio(tienda, a, dicho) {
    const { cual, productoId, limpio } = leerProducto(tienda, a.producto, dicho, { compartida: true });
    // An adjustment of 0 changes nothing, so it becomes null and can't trigger the fallback below.
    const mandado = numeroFinito(a.ajuste) || null;
    const enCuanto = numeroPositivo(a.precio_nuevo);
    const siSeDijo = (valor: number | null, esAjuste: boolean) =>
      valor === null || contradiceLoDicho(valor, esAjuste, dicho) ? null : valor;
    // Each figure must pass two checks: being found in the text without the product, and not
    // contradicting what was said in its role as adjustment or final price.
    let ajuste = siSeDijo(numeroDicho(mandado, limpio), true);
    let precioNuevo = siSeDijo(numeroDicho(enCuanto, limpio), false);
    // In "me cuesta 30" the 30 was said, but as a cost, so it can't become the selling price.
    if (precioNuevo !== null && noEsElPrecio(precioNuevo, dicho)) precioNuevo = null;
    // Last resort for when the model swapped the two roles. It needs a single resolved product,
    // since both conversions start from its current price. A sent adjustment is tried as a full
    // price; a sent price is tried as an adjustment only if the words ask to raise or lower.
    if (ajuste === null && precioNuevo === null && cual.uno && limpio && dicho) {
      if (mandado) precioNuevo = precioCompleto(cual.uno, mandado, limpio);
      else if (enCuanto && pideSubirOBajar(dicho)) ajuste = ajusteDicho(cual.uno, enCuanto, limpio, dicho);
    }
    return abrirFlujo(tienda, 'precio', { productoId, ajuste, precioNuevo }, cual);
  },

  abonar_deuda(tienda, a, dicho) {
    const quien = resolverEntidad(tienda.clientes, a.cliente, 'cliente', dicho, true);
    // Parts about other customers go first, then the debt figures. In "María me abonó 300 y Juan
    // 200", Juan is left with 200. If no customer was resolved, loDichoDe returns the text whole.
    const suyo = sinLoQueDebe(loDichoDe(tienda.clientes, quien.uno, dicho));
    const monto = diceQueDebe(dicho) ? null : montoDicho(a.monto, suyo);
    // Runs after monto is settled, because paying everything is decided with that amount in hand,
    // and on the full text rather than the narrowed one.
    const todo = pagaTodo(a.todo, monto, dicho);
    const previo = { clienteId: quien.id, monto, todo, metodo: metodoDicho(a.metodo, dicho) };
    return abrirFlujo(tienda, 'abono', previo, quien);
  },

  perdonar_deuda(tienda, a, dicho) {
    const quien = resolverEntidad(tienda.clientes, a.cliente, 'cliente', dicho, true);
    const modo = unaDe(a.modo, ['absorber', 'poner']);
    // Figures of 0 and 1 are ignored; larger ones could be a part of the debt.
    const dichas = dicho ? [...numerosDichos(dicho.ultimo)].filter((cuanto) => cuanto > 1) : [];
    // For a debt of 300, "perdónale 100" leaves 100 without a match and brings up the note. If 300
    // was said as well, the note stays away.
    const esParte = quien.uno && dichas.length > 0 && !dichas.includes(quien.uno.deuda);
    const nota = esParte ? 'Una deuda se perdona completa, no una parte.' : quien.nota;
    // The new nota must come after the spread, or the one in quien would overwrite it. The flow
    // opens either way.
    return abrirFlujo(tienda, 'perdonar', { clienteId: quien.id, modo }, { ...quien, nota });
  },

  pagar_proveedor(tienda, a, dicho) {
    // The supplier is looked up in the text without what is not being asked for, while the amount
    // below starts from the full text.
    const quien = resolverEntidad(
      tienda.proveedores,
      a.proveedor,
      'proveedor',
      sinLoQueNoSePide(dicho),
      true,
    );
    const suyo = sinLoQueDebe(loDichoDe(tienda.proveedores, quien.uno, dicho));
    const monto = diceQueNoHaPagado(dicho) ? null : montoDicho(a.monto, suyo);
    const previo = { proveedorId: quien.id, monto, todo: pagaTodo(a.todo, monto, dicho) };
    return abrirFlujo(tienda, 'pago_proveedor', previo, quien);
  },

  registrar_gasto: (tienda, a, dicho) => abrirFlujo(tienda, 'gasto', gastoOIngreso(a, dicho, 'sale')),

  registrar_ingreso(tienda, a, dicho) {
    const alCajon = { recurrente: false, metodoPago: 'efectivo', alCajon: true };
    // Spreading false adds nothing, so the drawer fields appear only when al_cajon is exactly
    // true. They go last to override the recurrence read from the arguments.
    const previo = { ...gastoOIngreso(a, dicho, 'entra'), ...(a.al_cajon === true && alCajon) };
    return abrirFlujo(tienda, 'ingreso', previo);
  },

  abrir_caja: (tienda, a, dicho) => abrirFlujo(tienda, 'abrir_caja', { fondo: cifra(a.fondo, dicho) }),

  cerrar_caja: (tienda) => abrirFlujo(tienda, 'corte_caja'),

  sacar_efectivo: (tienda, a, dicho) =>
    abrirFlujo(tienda, 'salida', {
      monto: vaAlReves('sale', dicho) ? null : montoDicho(a.monto, dicho),
      motivo: notaDicha(a.motivo, dicho),
      clase: a.clase,
    }),

  registrar_devolucion(tienda, a, dicho) {
    const { cual, productoId, limpio } = leerProducto(tienda, a.producto, dicho);
    // The replacement product is read only if one was named; its own cleaned text is later used to
    // count its units.
    const otro = valorUtil(a.cambio_por)
      ? leerProducto(tienda, a.cambio_por, dicho, { estricto: true })
      : null;
    const nuevo = otro?.productoId ?? null;
    // The exchange fields depend on a replacement with an id; without one they carry no product or
    // quantity. devolvioDinero stays null unless the words mention money given back, even if the
    // model sent an answer.
    const previo = {
      productoId,
      cantidad: cuantoDe(cual, a.cantidad, limpio, dicho),
      destino: unaDe(a.destino, ['merma', 'stock', 'cambio']),
      motivo: notaDicha(a.motivo, dicho),
      devolvioDinero: diceQueDevolvioDinero(dicho) ? siNo(a.devolvio_dinero) : null,
      monto: cifra(a.monto, limpio),
      tipoCambio: nuevo && 'otro',
      cambioProductoId: nuevo,
      cambioCantidad: otro && nuevo && cuantoDe(otro.cual, a.cambio_cantidad, otro.limpio, dicho),
    };
    return abrirFlujo(tienda, 'devolucion', previo, cual);
  },

  eliminar_registro(tienda, a, dicho) {
    const que = unaDe(a.que, ['proveedor', 'gasto', 'ingreso']);
    // The kind decides which list is searched, so without it the flow starts with nothing chosen.
    if (!que) return abrirFlujo(tienda, 'eliminar');
    const cual = resolverEntidad(registrosBorrables(tienda, que), a.cual, que, sinLoQueNoSePide(dicho), true);
    return abrirFlujo(tienda, 'eliminar', { que, id: cual.id }, cual);
  },

  apuntar_dia_anterior(tienda, a, dicho) {
    // Sales of 0 count as not given, while a profit of 0 is kept as a possible figure.
    const vendido = cifraDicha(leerMonto(a.vendido) || null, dicho);
    const ganancia = cifraDicha(leerMonto(a.ganancia), dicho);
    // A figure is discarded when the word just before it belongs to something else. In "vendí 2500
    // y gané 600", 600 is refused as sales because "gané" precedes it, and 2500 is refused as
    // profit because of "vendí".
    return abrirFlujo(tienda, 'dia_anterior', {
      fecha: typeof a.fecha === 'string' && /^\d{4}-\d{2}-\d{2}$/.test(a.fecha) ? a.fecha : '',
      vendido: seDijoDe(vendido, /\b(?:gan|gast|pagu)\w*$/, dicho) ? '' : (vendido ?? ''),
      ganancia: seDijoDe(ganancia, /\b(?:vend|gast|pagu)\w*$/, dicho) ? '' : (ganancia ?? ''),
    });
  },
} satisfies Record<string, Manejador>;
