/*
 * Lays out the closing of a cash register shift as a ticket to be signed: heading, what was sold,
 * the cash in the drawer, money taken out, and the signature line. armarTicketCorte settles dates
 * and names first and then joins the blocks from loVendido, elCajon and lasSalidas, each of which
 * returns its own lines. The amounts come from the Corte and from cuentaDelCajon; here they are
 * chosen, labelled and formatted.
 */
import { fechaYHora, formatearPesos, horaVistaDesde } from '../../base/formatos.ts';
import { METODOS_DE_PAGO, NOMBRE_METODO_TICKET } from '../../base/metodosPago.ts';
import { contarCon } from '../../base/texto.ts';
import type { DocumentoTicket, RenglonTicket } from '../../base/tipos/aparatos.ts';
import type { Corte, MovimientoCaja } from '../../base/tipos/caja.ts';
import { cuentaDelCajon } from '../../reglas/caja/cuentaDelCajon.ts';
import { centro, ESPACIO, fechaValida, item, par, REGLA, si, texto, titulo, total } from './renglones.ts';

const SALIDAS_QUE_CABEN = 30;
const FIRMA = '_'.repeat(22);

/** El corte como lo firma quien cerró. */
export function armarTicketCorte(corte: Corte, { negocio }: { negocio?: string } = {}): DocumentoTicket {
  const desde = fechaValida(corte.desde, new Date());
  // Must follow desde, its fallback: a closing without a readable end prints the start time twice
  // instead of a made-up end.
  const hasta = fechaValida(corte.hasta, desde);
  const abrio = corte.empleado?.trim() ?? '';
  // Trimmed like abrio, so a stray space doesn't make one person look like two; Cerró is printed
  // only when the names differ.
  const cerro = corte.cerroNombre?.trim() ?? '';
  const movimientos = corte.movimientos ?? [];
  // The first count isn't a correction: three counts give 2, while a missing or empty list counts
  // as one and gives 0.
  const correcciones = (corte.conteos?.length || 1) - 1;
  const sinVenta = movimientos.filter(({ tipo, clase }) => tipo === 'apertura' && !clase).length;

  // queda is compared with null rather than tested for truth, so leaving 0 in the drawer still
  // prints both lines.
  return {
    lineas: [
      titulo(negocio || 'Corte de caja'),
      ...si(negocio, centro('CORTE DE CAJA')),
      centro(`${fechaYHora(desde)} a ${horaVistaDesde(desde, hasta)}`),
      ...si(abrio, centro(`Abrió: ${abrio}`)),
      ...si(cerro && cerro !== abrio, centro(`Cerró: ${cerro}`)),
      REGLA,
      ...loVendido(corte),
      REGLA,
      ...elCajon(corte),
      ...si(correcciones > 0, texto(`El conteo se corrigió ${contarCon(correcciones, 'vez')}.`)),
      ...si(corte.ciego, texto('Contado a ciegas.')),
      ...si(
        corte.queda != null,
        REGLA,
        par('Se deja en el cajón', formatearPesos(corte.queda)),
        par('Se retira', formatearPesos(corte.retirado)),
      ),
      ...lasSalidas(movimientos),
      ...si(sinVenta > 0, texto(`El cajón se abrió sin venta ${contarCon(sinVenta, 'vez')}.`)),
      ESPACIO,
      centro('Firma de quien cerró'),
      ESPACIO,
      centro(FIRMA),
    ],
  };
}

function loVendido({ tickets, vendido, porMetodo, devuelto }: Corte): RenglonTicket[] {
  return [
    par('Tickets', String(tickets || 0)),
    par('Vendido', formatearPesos(vendido)),
    ...METODOS_DE_PAGO.flatMap((metodo) => {
      // Methods print in the order of METODOS_DE_PAGO, and one with no amount, or with zero, takes
      // up no line.
      const monto = porMetodo?.[metodo] ?? 0;
      return si(monto > 0, par(`  ${NOMBRE_METODO_TICKET[metodo]}`, formatearPesos(monto)));
    }),
    ...si(devuelto > 0, par('  Devuelto (ya restado)', formatearPesos(devuelto))),
  ];
}

function elCajon(corte: Corte): RenglonTicket[] {
  // A missing difference is read as 0 and prints Cuadró.
  const diferencia = corte.diferencia || 0;
  // The word carries the sign and the amount goes without it: -50 prints FALTAN with 50.
  const veredicto = diferencia === 0 ? 'Cuadró' : diferencia < 0 ? 'FALTAN' : 'SOBRAN';
  return [
    texto('EFECTIVO DEL CAJÓN'),
    ...cuentaDelCajon(corte, 'papel').map(({ parte, nombre, monto }) =>
      (parte === 'esperado' ? total : par)(nombre, formatearPesos(monto)),
    ),
    par('Se contó', formatearPesos(corte.contado)),
    par(veredicto, formatearPesos(Math.abs(diferencia))),
  ];
}

function lasSalidas(movimientos: readonly MovimientoCaja[]): RenglonTicket[] {
  // Only withdrawals above zero count, both for the list and for the remainder.
  const salidas = movimientos.filter(({ tipo, monto }) => tipo === 'salida' && monto > 0);
  // With no withdrawals the rule and heading disappear too. With 34, thirty are listed and the
  // last line says "y 4 más"; a blank motivo prints as Salida.
  return si(
    salidas.length > 0,
    REGLA,
    texto('SALIDAS DEL TURNO'),
    ...salidas
      .slice(0, SALIDAS_QUE_CABEN)
      .map(({ motivo, monto }) => item(motivo?.trim() ? motivo : 'Salida', '', formatearPesos(monto))),
    ...si(salidas.length > SALIDAS_QUE_CABEN, texto(`y ${salidas.length - SALIDAS_QUE_CABEN} más`)),
  );
}
