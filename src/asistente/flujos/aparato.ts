/*
 * Takes a request for the ticket printer or the cash drawer from a chosen action to a closing
 * message. `inicial` filters the requested action, `derivar` finds the sale and the cash cut it
 * may need, and `objecion` checks the desktop bridge, then the device, then that there is
 * something to print. `ejecutar` picks the device call from a table keyed by action and turns its
 * result into success or failure text. The last ticket is not part of the derived data: the
 * summary and the objection read it from the device state each time they run.
 */
import { fechaYHora, formatearHora, formatearPesos } from '../../base/formatos.ts';
import type { ResultadoAparato } from '../../base/tipos/aparatos.ts';
import type { Corte } from '../../base/tipos/caja.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import {
  abrirCajonDeDinero,
  hayPuenteAparatos,
  imprimirCopia,
  imprimirCorte,
  leerAjustesAparatos,
  mensajeDeAparato,
  queFaltaAlAparato,
  reimprimirUltimoTicket,
  ultimoTicket,
} from '../../state/aparatos/index.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { unaDe } from '../../ui/compartido/guiado/lecturas.ts';
import {
  type ExtraDeEjecucion,
  type FlujoGuiado,
  noSeHizo,
  type RenglonResumen,
  seHizo,
} from '../../ui/compartido/guiado/tipos.ts';
import { ACCIONES_APARATO, type AccionAparato } from './aparato.datos.ts';
import { PASOS_APARATO, queVenta } from './aparato.pasos.tsx';

export type DatosAparato = {
  accion: AccionAparato | null;
  ventaId: IdDe<'venta'> | null;
};

export interface AparatoDerivado {
  /** Las que se ofrecen para sacar una copia. */
  ventas: readonly Venta[];
  /**
   * Null until `ventaId` matches one of the offered sales; a sale outside that short list is not
   * found even if its id exists.
   */
  venta: Venta | null;
  corte: Corte | null;
}

const VENTAS_A_LA_VISTA = 12;
const DONDE_SE_CONECTA = 'Se conecta en Configuración › Aparatos.';

const tituloDe = (accion: AccionAparato | null): string =>
  ACCIONES_APARATO.find(({ id }) => id === accion)?.titulo ?? '';

/**
 * Without an action there is nothing to summarise. Otherwise there are two rows: what will be
 * done, and one detail that depends on the action.
 */
function resumen({ accion }: DatosAparato, { venta, corte }: AparatoDerivado): RenglonResumen[] {
  if (!accion) return [];
  const seHace: RenglonResumen = {
    clave: 'accion',
    etiqueta: 'Se hace',
    valor: tituloDe(accion),
    fuerte: true,
  };
  const ultimo = ultimoTicket();
  // All four entries are built on every call, whatever the action, so each must tolerate a missing
  // sale or cut; `&&` then leaves the value null. A cut with only one of its two times uses that
  // one for both ends of the range.
  const deCada: Record<AccionAparato, Omit<RenglonResumen, 'clave'>> = {
    imprimir_ticket: { etiqueta: 'Venta', valor: ultimo && formatearPesos(ultimo.venta.total) },
    reimprimir_ticket: { etiqueta: 'Venta', valor: venta && queVenta(venta) },
    imprimir_corte: {
      etiqueta: 'Corte',
      valor:
        corte && `${fechaYHora(corte.desde ?? corte.hasta)} a ${formatearHora(corte.hasta ?? corte.desde)}`,
    },
    abrir_cajon: { etiqueta: 'Ojo', valor: 'No registra venta; queda anotado quién lo abrió' },
  };
  // The second row keeps the key 'venta' for all the actions, including the cut and the drawer.
  return [seHace, { clave: 'venta', ...deCada[accion] }];
}

/** Lo que le falta al cajón o a la ticketera. */
function faltaAlAparato(accion: AccionAparato, { caja }: Pick<ContextoFlujo, 'caja'>): string | null {
  const { cajon, ticketera } = leerAjustesAparatos();
  // The drawer branch returns before the printer is looked at, so an inactive printer in the
  // settings does not by itself stop the drawer from opening here.
  if (accion === 'abrir_cajon') {
    if (!cajon.activo) return `No hay ningún cajón conectado a esta computadora. ${DONDE_SE_CONECTA}`;
    const falta = queFaltaAlAparato('cajon');
    if (falta) return falta;
    // An open till is required because the opening is noted in the current shift.
    return caja.abierta
      ? null
      : 'La caja está cerrada. Ábrela primero: cada vez que se abre el cajón sin venta queda anotado en el turno.';
  }
  if (!ticketera.activa) return `No hay ninguna ticketera conectada a esta computadora. ${DONDE_SE_CONECTA}`;
  const falta = queFaltaAlAparato('ticketera');
  // When nothing is missing the falsy value passes through, so the prefix is added only to a real
  // reason.
  return falta && `La ticketera está a medio conectar. ${falta}`;
}

/**
 * The order decides which reason the user reads: a device that is not ready hides the fact that
 * there is also nothing to print.
 */
function objecion({ accion }: DatosAparato, { ventas, corte }: AparatoDerivado, ctx: ContextoFlujo) {
  // Comes before the action check, so outside the desktop application the objection appears even
  // when no action has been chosen.
  if (!hayPuenteAparatos()) return 'La ticketera y el cajón solo se usan desde la aplicación de escritorio.';
  if (!accion) return null;
  const falta = faltaAlAparato(accion, ctx);
  if (falta) return falta;
  if (accion === 'imprimir_ticket' && !ultimoTicket())
    return 'Todavía no hay una venta cobrada en esta sesión que imprimir.';
  if (accion === 'reimprimir_ticket' && ventas.length === 0)
    return 'Todavía no hay ninguna venta que reimprimir.';
  return accion === 'imprimir_corte' && !corte ? 'Todavía no hay ningún corte cerrado que imprimir.' : null;
}

/**
 * The opening is recorded only after the device answers ok; a drawer that failed to open leaves no
 * entry in the shift. The store is requested after the wait, not before it.
 */
async function abrirCajon({ storeActual }: ExtraDeEjecucion): Promise<ResultadoAparato> {
  const resultado = await abrirCajonDeDinero();
  if (resultado.ok) storeActual().registrarAperturaCajon();
  return resultado;
}

const TICKET_SIN_IMPRIMIR = 'El ticket no se imprimió';

/**
 * `bien` is placed after "Listo: " and `mal` opens its own sentence, hence the lower and upper
 * case. Neither ends in a full stop because `ejecutar` adds it.
 */
const AL_TERMINAR: Record<AccionAparato, { bien: string; mal: string }> = {
  imprimir_ticket: { bien: 'mandé el ticket a la ticketera', mal: TICKET_SIN_IMPRIMIR },
  reimprimir_ticket: { bien: 'mandé la copia del ticket a la ticketera', mal: TICKET_SIN_IMPRIMIR },
  imprimir_corte: { bien: 'mandé el corte a la ticketera', mal: 'El corte no se imprimió' },
  abrir_cajon: { bien: 'abrí el cajón y lo dejé anotado en el turno', mal: 'El cajón no abrió' },
};

/** Lo que se le pide a la ticketera o al cajón de esta computadora. */
export const FLUJO_APARATO: FlujoGuiado<DatosAparato, AparatoDerivado> = {
  id: 'aparato',
  titulo: 'Ticketera y cajón',
  rapido: true,
  exito: 'Hecho',
  pasos: PASOS_APARATO,
  // The sale starts as null even if the request brings one, so a reprint depends on the choice
  // made in the steps.
  inicial: ({ accion }) => ({
    accion: unaDe(
      accion,
      ACCIONES_APARATO.map(({ id }) => id),
    ),
    ventaId: null,
  }),
  derivar({ ventaId }, ctx) {
    const ventas = ctx.ventas.slice(0, VENTAS_A_LA_VISTA);
    // An unknown or null `ventaId` gives a null sale, and an empty list of cuts gives a null cut;
    // `objecion` relies on that null to refuse printing a cut.
    return { ventas, venta: ventas.find(({ id }) => id === ventaId) ?? null, corte: ctx.cortes[0] ?? null };
  },
  resumen,
  objecion,
  async ejecutar(tienda, { accion }, { venta, corte }, extra) {
    if (!accion) return noSeHizo('No me dijiste qué hacer.');
    // The table holds functions, not promises, so building it touches no device and only the
    // selected entry runs.
    const hacer: Record<AccionAparato, () => Promise<ResultadoAparato>> = {
      imprimir_ticket: () => reimprimirUltimoTicket(),
      reimprimir_ticket: () => imprimirCopia(venta, tienda),
      imprimir_corte: () => imprimirCorte(corte, { negocio: tienda.config.identidad.negocio }),
      abrir_cajon: () => abrirCajon(extra),
    };
    // Sent before the wait so the user sees progress while the device responds.
    extra.avisar(accion === 'abrir_cajon' ? 'Abriendo el cajón…' : 'Imprimiendo…');
    const resultado = await hacer[accion]();
    const { bien, mal } = AL_TERMINAR[accion];
    // Only a failure appends the device's own explanation, giving "El cajón no abrió. " followed
    // by the reason.
    return resultado.ok ? seHizo(`Listo: ${bien}.`) : noSeHizo(`${mal}. ${mensajeDeAparato(resultado)}`);
  },
  hecho: ({ accion }) => tituloDe(accion),
  // The texts are built before one is selected by action, so the reprint entry needs its generic
  // wording for when no sale is chosen.
  propuesta({ accion }, { venta }) {
    if (!accion) return '';
    return {
      imprimir_ticket: 'imprimir el ticket de la última venta',
      reimprimir_ticket: venta
        ? `reimprimir el ticket de ${formatearPesos(venta.total)} de ${fechaYHora(venta.hora)}`
        : 'reimprimir un ticket',
      imprimir_corte: 'imprimir el último corte de caja',
      abrir_cajon: 'abrir el cajón de dinero (queda anotado en el turno)',
    }[accion];
  },
};
