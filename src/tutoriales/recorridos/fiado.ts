/*
 * Walks through the credit ledger in five stretches: the list and its totals, adding a customer, a
 * customer's card, registering a payment, and the full account. The three stretches that open a
 * window have the same shape: the first step clicks the button, the middle ones point inside the
 * window, and the last closes it without saving. That order lets each stretch start from the page
 * again. Sample values are typed into the forms, but the buttons that would save them are only
 * focused.
 */
import { enFichaDeCliente, FICHA_DE_CLIENTE, MONTOS_DE_ABONO } from '../comunes/secciones.ts';
import {
  alumbrarEn,
  buscado,
  campoEnVentana,
  clicEn,
  conEjemplo,
  datoDeResumen,
  entradaDeCampo,
  enVentana,
  escribirEn,
  pasoCerrarSinGuardar,
  siSePuede,
} from '../pasos/armar.ts';
import type { PasoDeTutorial, TourDeSeccion } from '../pasos/tipos.ts';

/**
 * The four totals are focused together first, then one by one as the narration reaches them, so
 * their order here follows the spoken order.
 */
const POR_COBRAR = datoDeResumen('Por cobrar');
const VENCIDO = datoDeResumen('Vencido');
const ABONOS = datoDeResumen('Abonos este mes');
/**
 * Lit on 'al final', inside the step that starts on ABONOS, which covers two totals with one
 * sentence.
 */
const POR_ATENDER = datoDeResumen('Requieren atención');

/**
 * Only the opening step depends on a customer card being present, and it goes through conEjemplo
 * with 'clientes' and a shorter sentence. The remaining steps carry no si, since they describe the
 * totals, the search box and the sort buttons.
 */
const PASOS_DE_LA_LIBRETA: readonly PasoDeTutorial[] = [
  conEjemplo(
    {
      si: FICHA_DE_CLIENTE,
      di: 'Esta es tu libreta de fiado: quién te debe, cuánto y desde cuándo. Es como la de papel, pero las cuentas se hacen solas.',
      foco: null,
    },
    'clientes',
    'Esta es tu libreta de fiado.',
  ),
  {
    di: 'Arriba hay cuatro cuentas. La primera es todo lo que te deben, y cuántos son.',
    foco: [POR_COBRAR, VENCIDO, ABONOS, POR_ATENDER],
    durante: [alumbrarEn('la primera', POR_COBRAR)],
  },
  {
    di: 'Vencido es lo que ya pasó de su fecha, o lleva muchos días sin abonar. Cuántos días son muchos, lo dices en Configuración.',
    foco: VENCIDO,
  },
  {
    di: 'Luego, lo que te han abonado este mes. Y al final, a quiénes hay que cobrarles primero.',
    foco: ABONOS,
    durante: [alumbrarEn('al final', POR_ATENDER)],
  },
  {
    di: 'Aquí buscas a cualquiera por su nombre o su teléfono, aunque no deba nada. Con Enter le registras un abono.',
    foco: '[aria-label="Buscar cliente por nombre o teléfono"]',
  },
  {
    di: 'Primero salen los más urgentes, que no siempre son los que deben más. También los puedes ordenar por cuánto deben, por días o por nombre.',
    foco: buscado('.fiado-linea .cat', undefined, { todos: true }),
  },
];

/**
 * Serves as the condition given to siSePuede, the focus of the first step and the target of its
 * click, so the three can't drift apart.
 */
const NUEVO = '[data-guia=fiado-nuevo]';
/**
 * Returns a partial step without di, meant to be spread next to a sentence. The focus takes the
 * whole field and the typing goes to its input. For example, ('Límite de fiado', 'trescientos',
 * '300') types 300 when 'trescientos' is spoken, so the en phrase has to occur in the di beside
 * it. A foco or durante written before the spread would be replaced.
 */
const escribirCampo = (campo: string, en: string, valor: string): PasoDeTutorial => ({
  foco: campoEnVentana(campo),
  durante: [escribirEn(en, entradaDeCampo(campo), valor)],
});

/**
 * Everything after the first step targets the window that its click opens, so that step has to
 * stay first. The promised payment date has its own si because that field may not be in the form.
 */
const PASOS_CLIENTE_NUEVO = siSePuede(NUEVO, 'cliente-nuevo', [
  {
    di: 'Para fiarle a alguien por primera vez, toca Cliente nuevo. Lo abro y lo lleno de ejemplo.',
    foco: NUEVO,
    durante: [clicEn('lo abro', NUEVO)],
  },
  {
    di: 'Primero su nombre, o como le dices. Escribo Doña Chela.',
    ...escribirCampo('Nombre o apodo', 'escribo', 'Doña Chela'),
  },
  {
    di: 'Si hay dos que se llaman igual, una referencia los distingue. Pongo que vive junto a la tortillería.',
    ...escribirCampo('Referencia', 'pongo', 'Junto a la tortillería'),
  },
  {
    di: 'El WhatsApp es opcional. Van los diez números, sin nada antes. Con él le recuerdas su cuenta o le mandas su recibo de un toque.',
    ...escribirCampo('Teléfono', 'los diez números', '5512345678'),
  },
  {
    di: 'Su límite es lo más que le fías. Pongo trescientos pesos. Si se pasa, te aviso al cobrar y tú decides.',
    ...escribirCampo('Límite de fiado', 'trescientos', '300'),
  },
  {
    si: campoEnVentana('Quedó de pagar'),
    di: 'Si te dice que paga el viernes, aquí pones ese día. Si no, yo cuento los días que lleva sin abonar.',
    foco: campoEnVentana('Quedó de pagar'),
  },
  {
    di: 'Con Agregar a la libreta ya le puedes fiar. A ella no la agrego, era de ejemplo.',
    foco: enVentana('button', 'Agregar a la libreta'),
  },
  pasoCerrarSinGuardar(),
]);

/**
 * Both condition and focus of its step, which explains the reminder but never clicks it, so
 * WhatsApp isn't opened.
 */
const RECORDAR = enFichaDeCliente('.btn-wa');

/**
 * These steps need a customer card on screen, so an empty ledger skips them. Each focuses one part
 * of the card and moves the light to a smaller piece when the sentence names it.
 */
const PASOS_DE_LA_FICHA: readonly PasoDeTutorial[] = [
  {
    si: FICHA_DE_CLIENTE,
    di: 'Cada cliente tiene su ficha. Arriba está su nombre y su teléfono.',
    foco: FICHA_DE_CLIENTE,
    durante: [alumbrarEn('arriba', enFichaDeCliente('.ficha-identidad'))],
  },
  {
    si: FICHA_DE_CLIENTE,
    di: 'Luego, lo que te debe. La barra dice qué tan cerca está de su límite: verde va bien, ámbar ya casi, y rojo se pasó o va atrasado.',
    foco: enFichaDeCliente('.ficha-saldo'),
    durante: [alumbrarEn('la barra', enFichaDeCliente('.bar'))],
  },
  {
    si: FICHA_DE_CLIENTE,
    di: 'Abajo está su límite y cómo va. Y también cuándo abonó por última vez, o qué día quedó de pagar.',
    foco: enFichaDeCliente('.ficha-limite'),
    durante: [alumbrarEn('cuándo abonó', enFichaDeCliente('.ficha-ultimo'))],
  },
  {
    si: RECORDAR,
    di: 'Con Recordar se abre WhatsApp con un mensaje amable y lo que te debe. Tú lo lees y lo mandas: yo nunca mando nada solo.',
    foco: RECORDAR,
  },
];

/**
 * Opens the payment window from the card, and decides through siSePuede whether the payment
 * stretch applies.
 */
const ABONAR = enFichaDeCliente('.ficha-abonar');
const COMO_QUEDA = enVentana('.abono-resumen');
/**
 * Finds a payment method by its visible label. The tour picks Transferencia first and ends on
 * Efectivo, following the sentence.
 */
const formaDeAbono = (nombre: string) => enVentana('.fiado-metodos .opt', nombre);

const PASOS_DE_UN_ABONO = siSePuede(ABONAR, 'abono', [
  {
    di: 'Cuando te paga, toca Registrar abono. Lo abro.',
    foco: ABONAR,
    durante: [clicEn('lo abro', ABONAR)],
  },
  { di: 'Aquí ves cuánto debe, y en cuánto va a quedar.', foco: COMO_QUEDA },
  {
    di: 'Te da cincuenta pesos, y escribo cincuenta. Mira cómo baja lo que debe. Y aquí apuntas qué día paga lo demás.',
    foco: campoEnVentana('Monto recibido'),
    durante: [
      escribirEn('escribo', entradaDeCampo('Monto recibido'), '50'),
      alumbrarEn('mira cómo baja', COMO_QUEDA),
      alumbrarEn('qué día', { ...campoEnVentana('Paga lo demás'), opcional: true }),
    ],
  },
  {
    di: 'Estos botones ponen la cantidad por ti. Con Todo paga la cuenta completa. Lo toco, y ya no debe nada.',
    foco: MONTOS_DE_ABONO,
    durante: [clicEn('lo toco', enVentana('.opt', 'Todo')), alumbrarEn('no debe nada', COMO_QUEDA)],
  },
  {
    di: 'También dices cómo te pagó. Si fue con tarjeta o transferencia, el dinero llega al banco. En efectivo entra al cajón, y cuenta en tu corte.',
    foco: enVentana('.fiado-metodos'),
    durante: [
      clicEn('transferencia', formaDeAbono('Transferencia')),
      clicEn('en efectivo', formaDeAbono('Efectivo')),
    ],
  },
  {
    di: 'El abono paga primero lo más viejo que se llevó. Al registrarlo le puedes mandar su recibo. Este no lo registro.',
    foco: enVentana('button', 'Registrar abono'),
  },
  pasoCerrarSinGuardar(),
]);

/**
 * The text is needed besides the class, since .res-boton is a general button style.
 */
const VER_CUENTA = enFichaDeCliente('.res-boton', 'Ver cuenta');
const ACCIONES = enVentana('.fiado-acciones');
/**
 * Limits the search to the account window's action bar, so the same label elsewhere on the page
 * can't match.
 */
const deLaCuenta = (texto: string) => enVentana('.fiado-acciones button', texto);
/** No todos pueden. */
const PERDONAR = deLaCuenta('Perdonar deuda');
/**
 * Shared by both versions of the actions step, so each of these phrases must appear in both
 * sentences. The forgiving action is added only to the version whose si finds PERDONAR.
 */
const AL_NOMBRARLAS = [
  alumbrarEn('en pdf', deLaCuenta('Guardar PDF')),
  alumbrarEn('una devolución', deLaCuenta('Hacer devolución')),
  alumbrarEn('sus datos', deLaCuenta('Editar datos')),
];

/**
 * When PERDONAR is missing, the sino version leaves debt forgiveness out of the sentence, so a
 * user without that button never hears about it.
 */
const PASOS_DE_LA_CUENTA = siSePuede(VER_CUENTA, 'cuenta', [
  {
    di: 'Si te pregunta qué se ha llevado, toca Ver cuenta. La abro.',
    foco: VER_CUENTA,
    durante: [clicEn('la abro', VER_CUENTA)],
  },
  {
    di: 'Arriba está lo que debe ahorita, todo lo que le has fiado y todo lo que te ha pagado.',
    foco: enVentana('.fiado-cuenta'),
  },
  {
    si: PERDONAR,
    di: 'Puedes darle su cuenta en PDF o por WhatsApp. También hacer una devolución, cambiar sus datos, o perdonarle lo que debe.',
    foco: ACCIONES,
    durante: [...AL_NOMBRARLAS, alumbrarEn('perdonarle', PERDONAR)],
    sino: {
      di: 'Puedes darle su cuenta en PDF o por WhatsApp. También hacer una devolución, o cambiar sus datos.',
      foco: ACCIONES,
      durante: AL_NOMBRARLAS,
    },
  },
  {
    di: 'Abajo está cada vez que se llevó algo y cada abono, con su fecha. Si un abono quedó mal, ahí se corrige. Nada se borra.',
    foco: enVentana('.fiado-tit'),
  },
  pasoCerrarSinGuardar(),
]);

/** La libreta, un cliente nuevo, un abono y una cuenta: nada queda apuntado. */
export const TOUR_FIADO: TourDeSeccion = {
  titulo: 'Fiado',
  pasos: [
    ...PASOS_DE_LA_LIBRETA,
    ...PASOS_CLIENTE_NUEVO,
    ...PASOS_DE_LA_FICHA,
    ...PASOS_DE_UN_ABONO,
    ...PASOS_DE_LA_CUENTA,
  ],
};
