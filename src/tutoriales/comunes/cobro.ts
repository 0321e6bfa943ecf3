/*
 * Builds the steps that walk a shopkeeper through the charge window, from the click that opens it
 * to the way back to cash. The constants name what a step lights up or clicks, and the script uses
 * them in sentence order: amount, change, bills, card, credit, cash. PASO_COBRAR has to come first
 * because the later targets live in the window it opens. The 'agregue' mark ties the script
 * together: the first step asks for it directly and the rest get it through trasMarca.
 */
import { alumbrarEn, clicEn, enVentana, escribirEn, trasMarca } from '../pasos/armar.ts';
import type { Buscado, PasoDeTutorial } from '../pasos/tipos.ts';
import { COBRAR_TICKET } from './ticket.ts';

export const FORMAS_DE_PAGO: Buscado = enVentana('[aria-label="Forma de pago"] .opt', undefined, {
  todos: true,
});
export const formaDePago = (nombre: string): Buscado =>
  enVentana('[aria-label="Forma de pago"] .opt', nombre);
export const MONTO_RECIBIDO: Buscado = enVentana('[aria-label="Monto recibido"]');
/**
 * The :not leaves out the exact amount button, so this target lands on a bill.
 */
export const PRIMER_BILLETE: Buscado = enVentana('.pago-billetes button:not(.opt-exacto)');

const CAMBIO = enVentana('.cifra', 'Cambio');
const EXACTO = enVentana('.opt-exacto');
const TARJETA = formaDePago('Tarjeta');
const FIADO = formaDePago('Fiado');

/**
 * Shared by both versions of the card step. Each spreads it and adds its own si and di: the one
 * that names the keys E, T, R and F lists three forms in its condition, while the fallback asks
 * just for Tarjeta and names no letters.
 */
const TOCAR_TARJETA: PasoDeTutorial = { foco: FORMAS_DE_PAGO, durante: [clicEn('toco', TARJETA)] };

/**
 * It carries its own cuando because it sits outside the list that goes through trasMarca. The
 * words 'lo abro' are also in di, which ties the click to that moment of the sentence, so both
 * must change together.
 */
export const PASO_COBRAR: PasoDeTutorial = {
  cuando: 'agregue',
  di: 'Cuando ya está todo, tocas Cobrar, o la tecla Enter. Lo abro para que veas la ventana.',
  foco: COBRAR_TICKET,
  durante: [clicEn('lo abro', COBRAR_TICKET)],
};

/** Deja abierta la ventana de cobro, en efectivo. Se salta si no hubo qué cobrar (la marca "agregue"). */
export const GUION_VENTANA_DE_COBRO: readonly PasoDeTutorial[] = [
  PASO_COBRAR,
  ...[
    {
      di: 'Aquí ves el total, con cuánto paga y su cambio. Lo que te dio se escribe aquí. Si es un billete de quinientos, pongo quinientos.',
      foco: [enVentana('.cifra', 'Total'), MONTO_RECIBIDO, CAMBIO],
      durante: [
        alumbrarEn('se escribe', MONTO_RECIBIDO),
        // Con tres de casi cualquier cosa todavía sobra: el paso que sigue enseña el cambio.
        escribirEn('pongo quinientos', MONTO_RECIBIDO, '500'),
      ],
    },
    { di: 'El cambio sale solo. No hay que hacer la cuenta de cabeza.', foco: CAMBIO },
    {
      di: 'Estos botones son los billetes de siempre. Monto exacto es para cuando no das cambio. Y Redondear sube la cuenta al peso.',
      foco: enVentana('.pago-billetes'),
      durante: [
        alumbrarEn('monto exacto', EXACTO),
        clicEn('no das cambio', EXACTO),
        alumbrarEn('redondear', enVentana('.redondeo-boton')),
      ],
    },
    {
      ...TOCAR_TARJETA,
      si: [TARJETA, formaDePago('Transferencia'), FIADO],
      di: 'Aquí dices cómo te pagaron. Cada forma tiene su tecla: E, T, R y F. Toco tarjeta.',
      sino: {
        ...TOCAR_TARJETA,
        si: TARJETA,
        di: 'Aquí dices cómo te pagaron. Cada forma tiene su tecla, escrita a un lado. Toco tarjeta.',
      },
    },
    {
      si: TARJETA,
      di: 'Con tarjeta o transferencia no hay cambio: ese dinero llega al banco, no al cajón. Por eso el corte cuenta solo el efectivo.',
      foco: TARJETA,
    },
    {
      si: FIADO,
      di: 'Si te pide que se lo apuntes, tocas Fiado. Dices a quién: lo buscas en tu libreta o lo apuntas ahí mismo. También puede dejarte una parte.',
      foco: FIADO,
      durante: [
        clicEn('fiado', FIADO),
        alumbrarEn('a quién', [
          enVentana('[aria-label="Buscar cliente de la libreta"]', undefined, { opcional: true }),
          enVentana('.cli-grid', undefined, { opcional: true }),
        ]),
      ],
    },
    {
      di: 'Regreso a efectivo. Con el botón de abajo termina la venta: baja lo que se llevó y se abre el cajón. Esta no la cobro.',
      foco: formaDePago('Efectivo'),
      durante: [
        clicEn('a efectivo', formaDePago('Efectivo')),
        alumbrarEn('el botón de abajo', enVentana('.pago-btn')),
      ],
    },
  ].map((paso) => trasMarca('agregue', paso)),
];
