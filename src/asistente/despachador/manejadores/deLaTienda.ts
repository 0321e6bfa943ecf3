/*
 * Starts the everyday store flows: customers and suppliers, reminders, the current ticket,
 * reports, appearance, devices and moving between screens. Most handlers check the arguments
 * against the person's words and pass the result to abrirFlujo. The ticket handler also reads the
 * cart, to work out what remains after a removal. Opening a screen is the exception: it starts no
 * flow and returns either a refusal or a destination.
 */
import { redondearCantidad } from '../../../base/dinero.ts';
import { porQueNoPasa } from '../../../reglas/configuracion/secciones.ts';
import { nombreDicho, telefonoDicho, textoDicho } from '../../../reglas/palabras/dicho.ts';
import { resolverEntidad } from '../../../reglas/palabras/resolverEntidad.ts';
import { valorUtil } from '../../../reglas/palabras/valorUtil.ts';
import { unaDe } from '../../../ui/compartido/guiado/lecturas.ts';
import { ACCIONES_APARATO } from '../../flujos/aparato.datos.ts';
import { lineaSuelta, lineasDe } from '../../flujos/leerTicket.ts';
import { abrirFlujo, rechazoPorRegla } from '../abrirFlujo.ts';
import { buscarPantalla } from '../pantallas.ts';
import type { Manejador } from '../tipos.ts';
import { quitaDelTicket, seDejaEnEso, sonPesos, vaciaElTicket } from './contradicciones.ts';
import { cifra, cuantoDe, laQueSeDijo, leerProducto } from './lecturas.ts';

/**
 * "mes" is closed on both sides so that "mesa" doesn't count, while "semana" is left open and also
 * accepts "semanal".
 */
const PERIODOS = { hoy: /\bhoy\b/, ayer: /\bayer\b/, semana: /\bsemana/, mes: /\bmes\b/ };
const TONOS = { oscuro: /\boscur/, neutro: /\bneutr/, claro: /\bclar/ };

export const DE_LA_TIENDA = {
  alta_cliente: (tienda, a, dicho) =>
    abrirFlujo(tienda, 'cliente', {
      nombre: nombreDicho(a.nombre, dicho),
      telefono: telefonoDicho(a.telefono, dicho),
      limite: cifra(a.limite, dicho),
    }),

  alta_proveedor: (tienda, a, dicho) =>
    abrirFlujo(tienda, 'proveedor', {
      nombre: nombreDicho(a.nombre, dicho),
      telefono: telefonoDicho(a.telefono, dicho),
      diasCredito: cifra(a.dias_credito, dicho),
    }),

  recordar_cobro(tienda, a, dicho) {
    const quien = resolverEntidad(tienda.clientes, a.cliente, 'cliente', dicho, true);
    return abrirFlujo(tienda, 'recordar', { clienteId: quien.id }, quien);
  },

  armar_ticket(tienda, a, dicho) {
    const espera = unaDe(a.espera, ['poner', 'retomar']);
    // Holding or retrieving a ticket, and emptying it, concern the whole ticket, so they are
    // settled before any product is looked up.
    if (espera) return abrirFlujo(tienda, 'ticket', { espera });
    if (vaciaElTicket(a.vaciar, dicho)) return abrirFlujo(tienda, 'ticket', { vaciar: true });
    const { cual, productoId, limpio } = leerProducto(tienda, a.producto, dicho);
    const quitar = quitaDelTicket(a.quitar, dicho);
    const pedidos = cuantoDe(cual, a.cantidad, limpio, dicho);
    // The same number can be units or money. If it is money, 20 moves to pesos and cantidad stays
    // null, which also keeps it out of the subtraction below.
    const enPesos = sonPesos(pedidos, dicho);
    const cantidad = enPesos ? null : pedidos;
    // De las tres que lleva se quita una: se queda con dos.
    const lleva = lineaSuelta(lineasDe(tienda.carrito, productoId ?? ''))?.cantidad ?? 0;
    // Only a partial removal is turned into an exact remaining count. If no quantity was given, or
    // it reaches what the cart holds, quitar travels on to the flow instead.
    if (quitar && cantidad && cantidad < lleva) {
      // Quantities can have decimals, and 0.3 - 0.1 gives 0.19999999999999998 in floating point,
      // hence the rounding.
      const quedan = redondearCantidad(lleva - cantidad);
      return abrirFlujo(tienda, 'ticket', { productoId, cantidad: quedan, exacta: true }, cual);
    }
    const previo = {
      productoId,
      cantidad,
      precio: cifra(a.precio, limpio),
      pesos: enPesos ? pedidos : cifra(a.pesos, limpio),
      forma: textoDicho(a.forma, dicho),
      exacta: seDejaEnEso(a.exacta, dicho),
      quitar,
    };
    return abrirFlujo(tienda, 'ticket', previo, cual);
  },

  generar_reporte_pdf: (tienda, a, dicho) =>
    abrirFlujo(tienda, 'reporte_pdf', {
      periodo: laQueSeDijo(PERIODOS, a.periodo, dicho?.ultimo) ?? a.periodo,
    }),

  mandar_corte: (tienda) => abrirFlujo(tienda, 'mandar_corte'),

  // A tone found in the latest message outranks the model's. "sistema" has no pattern in TONOS, so
  // it comes in through the list of accepted values.
  cambiar_apariencia: (tienda, a, dicho) =>
    abrirFlujo(tienda, 'apariencia', {
      tono:
        laQueSeDijo(TONOS, a.tono, dicho?.ultimo) ?? unaDe(a.tono, ['sistema', 'oscuro', 'neutro', 'claro']),
      aspecto: unaDe(a.aspecto, ['sistema', 'esencial', 'ultra']),
    }),

  usar_aparato(tienda, a) {
    const accion = unaDe(
      a.accion,
      ACCIONES_APARATO.map(({ id }) => id),
    );
    return abrirFlujo(tienda, 'aparato', { accion });
  },

  abrir_pantalla(tienda, a) {
    const pedida = valorUtil(a.pantalla);
    // The checks go from missing name to unknown screen to store rule, because each needs the
    // result of the one before. Each refusal carries its own explanation.
    if (!pedida) return rechazoPorRegla('¿A qué pantalla quieres que te lleve?');
    const pantalla = buscarPantalla(pedida);
    if (!pantalla) return rechazoPorRegla('No conozco esa pantalla. Dime el nombre como sale en el menú.');
    const { destino, nombre } = pantalla;
    // Un cobro solo puede estar abierto en el punto de venta.
    const motivo = porQueNoPasa(destino.modulo, 'pos', tienda);
    if (motivo) return rechazoPorRegla(motivo);
    // Reached only once no rule objects. The answer is built here with navegar set, and the
    // screen's name doubles as the label of the destination.
    return {
      ok: true,
      motivo: null,
      mensaje: `Te llevo a ${nombre}.`,
      destino: { ...destino, etiqueta: nombre },
      opciones: [],
      navegar: true,
    };
  },
} satisfies Record<string, Manejador>;
