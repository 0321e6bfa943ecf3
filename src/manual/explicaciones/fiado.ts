/*
 * Holds the spoken lessons about the credit ledger: adding clients, taking payments, reading an
 * account and chasing debts. Each lesson is a list of steps that pair a sentence with the element
 * to frame and with actions cued by words of that sentence. The selectors at the top are shared
 * between lessons, and enLaCuenta builds the ones that open an account, point at one button and
 * close again. Lessons that open a window finish with a closing step, so the next one doesn't
 * start behind it. Steps that depend on what is on screen carry a condition, and some an
 * alternative.
 */
import {
  enFichaDeCliente,
  FICHA_DE_CLIENTE,
  PASO_REGISTRAR_ABONO,
  PASO_VER_CUENTA,
} from '../../tutoriales/comunes/secciones.ts';
import {
  alumbrarEn,
  buscado,
  campoEnVentana,
  cerrarEn,
  clicEn,
  conEjemplo,
  datoDeResumen,
  entradaDeCampo,
  enVentana,
  escribirEn,
  PASO_CERRAR_SI_HAY_VENTANA,
  pasoCerrarSinGuardar,
  siSePuede,
} from '../../tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

/**
 * Used three times in the same lesson: as the element siSePuede is given, as the frame and as the
 * click. Keeping one constant makes sure all three speak of the same button.
 */
const NUEVO = '[data-guia=fiado-nuevo]';
/**
 * Found by its accessible label, so rewording that label on the screen means changing it here too.
 * The search lesson types into it a name taken from a .ficha-nombre on screen, not a fixed one, so
 * that it works with the clients the shop has. Emptying this field is both the lesson's second
 * step and its deshaz.
 */
const BUSCADOR = '[aria-label="Buscar cliente por nombre o teléfono"]';
const ORDENES = buscado('.fiado-linea .cat', undefined, { todos: true });
/**
 * This is also the way back. The lesson presents urgency as the ledger's order, and both the last
 * step and the deshaz of the previous one click here to restore it.
 */
const URGENCIA = buscado('.fiado-linea .cat', 'Urgencia');
/**
 * Clicking it changes the order of the list, so its step sets the mark 'orden'. The step that
 * restores the order has cuando and limpia with that same name, and the three must be renamed
 * together. The client search does the same with 'busqueda'.
 */
const CUANTO_DEBE = buscado('.fiado-linea .cat', 'Cuánto debe');

/**
 * Does two jobs in the payment lessons. As a condition it shows that the payment window is really
 * open before the lesson talks about amounts, and as a target it is lit when the voice says what
 * is still owed. In 'abono-parcial' the lesson types 50 first and lights this afterwards, so the
 * summary already reflects the amount.
 */
const COMO_QUEDA = enVentana('.abono-resumen');
/**
 * The whole group of payment methods, used as condition and frame. A single option is picked with
 * the function below.
 */
const FORMAS = enVentana('.fiado-metodos');
/**
 * Searches inside the same group by the visible name. The transfer lesson clicks Transferencia and
 * then Efectivo, in that order, so the form is left on cash when it is closed.
 */
const formaDeAbono = (nombre: string) => enVentana('.fiado-metodos .opt', nombre);

/**
 * Optional because a client without a phone number has the button for adding one in its place. It
 * is only lit, not clicked: the sentence promises that WhatsApp won't be opened now.
 */
const RECORDAR = buscado('.btn-wa', undefined, { opcional: true });
/**
 * In 'telefono-cliente' this is tested before looking for any client card. The order matters: a
 * client without a phone also has a card, so asking for the card first would say that the phone is
 * already there. Only when neither is found does the last branch simulate clients and click this
 * button on the example.
 */
const PONER_TELEFONO = buscado('.btn-tel');
/**
 * Needed for the middle branch of 'telefono-cliente', where the clients already have a phone and
 * the number is changed from their account. The other lessons open the account with the shared
 * step PASO_VER_CUENTA.
 */
const VER_CUENTA = enFichaDeCliente('.res-boton', 'Ver cuenta');
/**
 * Lives in the account window, so it can be clicked only after VER_CUENTA has opened it; the cues
 * 'abro' and 'toco' follow that order in the sentence. The 'limite' lesson passes the same label
 * to enLaCuenta as text, so renaming the button affects both places.
 */
const EDITAR_DATOS = enVentana('button', 'Editar datos');
/**
 * Condition and typing target of the step that follows the three branches, whichever of them led
 * to the phone field. The digits typed match the ones spoken: 55 1, 234, 5678, ten in all. The
 * following step closes the window without saving them.
 */
const ENTRADA_DE_TELEFONO = enVentana('input[type="tel"]');

/** Abre la cuenta de un cliente y enseña uno de sus botones. `sino` es para quien no lo tiene. */
const enLaCuenta = (
  boton: string,
  di: string,
  sino?: string,
  extra?: Partial<PasoDeTutorial>,
): readonly PasoDeTutorial[] => [
  PASO_VER_CUENTA,
  {
    si: enVentana('button', boton),
    di,
    foco: enVentana('button', boton),
    ...(sino && { sino: { di: sino, foco: enVentana('.fiado-acciones') } }),
    ...extra,
  },
  PASO_CERRAR_SI_HAY_VENTANA,
];

/**
 * The order of arguments in each entry is id, title, section, search words and steps. The ids are
 * used by the tests' question table, and the search words mix forms such as 'agregar' and 'agrego'
 * because people ask in both ways. In enLaCuenta, sino is added only when there is a text for it,
 * and extra is spread last, so it can replace anything before it. That is why 'estado-cuenta-pdf'
 * passes undefined as its third argument: it has no alternative sentence but does need its own
 * durante. Cues must keep matching the words of di when a sentence is reworded.
 */
export const TEMA_FIADO: TemaDelManual = {
  id: 'fiado',
  titulo: 'Fiado',
  desc: 'La libreta: clientes, abonos y cobranza',
  tutoriales: [
    crearExplicacion(
      'cliente',
      'Agregar un cliente a la libreta',
      'fiado',
      'cliente nuevo agregar libreta fiado apuntar apunto agrego registrar registro dar alta',
      siSePuede(NUEVO, 'cliente-nuevo', [
        {
          di: 'Arriba de la libreta, toco Cliente nuevo.',
          foco: NUEVO,
          durante: [clicEn('toco', NUEVO)],
        },
        {
          di: 'Escribo su nombre, o como le dices: Doña Lupe. Si hay otra que se llama igual, le pones algo que la distinga: la de la esquina.',
          foco: [campoEnVentana('Nombre o apodo'), campoEnVentana('Referencia')],
          durante: [
            escribirEn('doña', entradaDeCampo('Nombre o apodo'), 'Doña Lupe'),
            escribirEn('la de la esquina', entradaDeCampo('Referencia'), 'La de la esquina'),
          ],
        },
        {
          di: 'Con su WhatsApp le recuerdas lo que debe. Y el límite es hasta cuánto le fías: pongo trescientos pesos.',
          foco: [campoEnVentana('Teléfono'), campoEnVentana('Límite de fiado')],
          durante: [
            escribirEn('WhatsApp', entradaDeCampo('Teléfono'), '5512345678'),
            escribirEn('trescientos', entradaDeCampo('Límite de fiado'), '300'),
          ],
        },
        pasoCerrarSinGuardar(),
      ]),
    ),
    crearExplicacion(
      'abono',
      'Registrar un abono',
      'fiado',
      'abono pago abonar pago fiado cobrar deuda recibir recibo paga cobro',
      [
        PASO_REGISTRAR_ABONO,
        {
          si: COMO_QUEDA,
          di: 'Escribes lo que te dio, o tocas una cantidad. Si paga la cuenta completa, toco Todo, y ya no debe nada.',
          foco: campoEnVentana('Monto recibido'),
          durante: [
            alumbrarEn('una cantidad', enVentana('.opts', 'Todo')),
            clicEn('toco', enVentana('.opt', 'Todo')),
            alumbrarEn('ya no debe', COMO_QUEDA),
          ],
        },
        {
          si: FORMAS,
          di: 'También dices cómo te pagó. Solo el efectivo entra al cajón, y para eso la caja tiene que estar abierta.',
          foco: FORMAS,
          durante: [clicEn('el efectivo', formaDeAbono('Efectivo'))],
        },
        {
          si: COMO_QUEDA,
          di: 'El abono paga primero lo más viejo que se llevó. Con este botón queda apuntado.',
          foco: enVentana('button', 'Registrar abono'),
        },
        PASO_CERRAR_SI_HAY_VENTANA,
      ],
    ),
    crearExplicacion(
      'cuenta',
      'Ver la cuenta de un cliente',
      'fiado',
      'estado de cuenta historial cliente movimientos veo debe compro',
      [
        PASO_VER_CUENTA,
        {
          si: enVentana('.fiado-tit'),
          di: 'Aquí está cada vez que se llevó algo, con sus productos, y cada abono con su fecha.',
          foco: enVentana('.fiado-tit'),
        },
        {
          si: enVentana('button', 'Guardar PDF'),
          di: 'Si te la pide, se la das en PDF, o se la mandas por WhatsApp.',
          foco: enVentana('button', 'Guardar PDF'),
          durante: [
            alumbrarEn('por whatsapp', enVentana('button', 'Mandar por WhatsApp', { opcional: true })),
          ],
        },
        PASO_CERRAR_SI_HAY_VENTANA,
      ],
    ),
    crearExplicacion(
      'recordar',
      'Mandar un recordatorio por WhatsApp',
      'fiado',
      'recordar cobrar whatsapp mensaje recordatorio mando cobro recuerdo',
      [
        conEjemplo(
          {
            si: FICHA_DE_CLIENTE,
            di: 'En la ficha del cliente, Recordar abre WhatsApp con el mensaje ya escrito. Tú lo lees y lo mandas desde tu número. Ahorita no lo abro.',
            foco: FICHA_DE_CLIENTE,
            durante: [alumbrarEn('recordar', RECORDAR)],
          },
          'clientes',
          'En su ficha, Recordar abre WhatsApp con el mensaje ya escrito.',
        ),
        {
          si: PONER_TELEFONO,
          di: 'Si no tienes su teléfono, en su lugar dice Añadir número. Lo pones ahí mismo.',
          foco: PONER_TELEFONO,
        },
      ],
    ),
    crearExplicacion(
      'corregir-abono',
      'Corregir un abono mal escrito',
      'fiado',
      'corregir abono error equivocado corrijo mal cambiar',
      enLaCuenta(
        'Corregir abono',
        'Junto a cada abono está Corregir abono. Pones la cantidad buena y por qué. El primero no se borra: queda apuntado que se corrigió.',
        'Aquí no sale Corregir abono: o todavía no ha abonado, o te falta el permiso del dueño.',
      ),
    ),
    crearExplicacion(
      'perdonar',
      'Perdonar una deuda',
      'fiado',
      'perdonar deuda condonar olvidar perdono borrar',
      enLaCuenta(
        'Perdonar deuda',
        'Con Perdonar deuda ya no debe nada. Te pregunto quién la paga: si la tienda la pierde, o si alguien pone ese dinero.',
        'Para perdonar una deuda hace falta permiso del dueño. Con él, aquí te sale Perdonar deuda.',
      ),
    ),
    crearExplicacion(
      'limite',
      'Cambiar el límite de un cliente',
      'fiado',
      'limite credito tope cliente subir cambio subo bajar fiar',
      enLaCuenta(
        'Editar datos',
        'En Editar datos cambias hasta cuánto le fías. También su teléfono, y el día que quedó de pagar.',
      ),
    ),
    crearExplicacion(
      'buscar-cliente',
      'Buscar a un cliente',
      'fiado',
      'encontrar encuentro busco nombre telefono persona libreta',
      [
        conEjemplo(
          {
            si: buscado('.ficha-nombre'),
            marca: 'busqueda',
            deshaz: [{ escribe: BUSCADOR, valor: '' }],
            di: 'Escribo aquí el principio de su nombre. También sirve parte de su teléfono. Quedan solo los que se parecen, aunque ya no deban nada.',
            foco: BUSCADOR,
            durante: [
              escribirEn('escribo', BUSCADOR, { de: buscado('.ficha-nombre') }),
              alumbrarEn('quedan solo', buscado('.fiado-clientes', undefined, { opcional: true })),
            ],
          },
          'clientes',
          'Escribo su nombre, y quedan solo los que se parecen.',
        ),
        {
          cuando: 'busqueda',
          limpia: 'busqueda',
          di: 'Lo borro, y están todos otra vez. La tecla Escape hace lo mismo.',
          foco: BUSCADOR,
          durante: [{ en: 'borro', escribe: BUSCADOR, valor: '' }],
        },
      ],
    ),
    crearExplicacion(
      'ordenar-libreta',
      'Ordenar la libreta',
      'fiado',
      'ordeno orden lista clientes quien debe mas primero urgente cobrar',
      [
        {
          di: 'La libreta va por urgencia: primero los que se pasaron de su límite o llevan más sin abonar, aunque deban poquito.',
          foco: ORDENES,
          durante: [alumbrarEn('urgencia', URGENCIA)],
        },
        {
          si: CUANTO_DEBE,
          marca: 'orden',
          deshaz: [{ clic: URGENCIA }],
          di: 'Si toco Cuánto debe, arriba quedan los que deben más.',
          foco: CUANTO_DEBE,
          durante: [
            clicEn('toco', CUANTO_DEBE),
            alumbrarEn('arriba', { ...FICHA_DE_CLIENTE, opcional: true }),
          ],
        },
        {
          cuando: 'orden',
          limpia: 'orden',
          di: 'La regreso a como estaba.',
          foco: URGENCIA,
          durante: [clicEn('regreso', URGENCIA)],
        },
      ],
    ),
    crearExplicacion(
      'abono-parcial',
      'Recibir un abono de una parte',
      'fiado',
      'abona pago paga poco mitad cuenta deuda resto queda debiendo despues',
      [
        PASO_REGISTRAR_ABONO,
        {
          si: COMO_QUEDA,
          di: 'Si te da cincuenta pesos, escribo cincuenta. Aquí ves lo que se queda debiendo. Y acá apuntas qué día paga lo demás.',
          foco: campoEnVentana('Monto recibido'),
          durante: [
            escribirEn('escribo', entradaDeCampo('Monto recibido'), '50'),
            alumbrarEn('aquí ves', COMO_QUEDA),
            alumbrarEn('acá', { ...campoEnVentana('Paga lo demás'), opcional: true }),
          ],
        },
        PASO_CERRAR_SI_HAY_VENTANA,
      ],
    ),
    crearExplicacion(
      'abono-transferencia',
      'Recibir un abono por transferencia',
      'fiado',
      'abona pago pagar paga fiado deuda banco deposito tarjeta cliente',
      [
        PASO_REGISTRAR_ABONO,
        {
          si: FORMAS,
          di: 'Toco Transferencia. Ese dinero llega al banco: no entra al cajón ni cuenta en el corte, y se puede apuntar con la caja cerrada. Regreso a Efectivo.',
          foco: FORMAS,
          durante: [
            clicEn('toco', formaDeAbono('Transferencia')),
            clicEn('regreso', formaDeAbono('Efectivo')),
          ],
        },
        PASO_CERRAR_SI_HAY_VENTANA,
      ],
    ),
    crearExplicacion(
      'telefono-cliente',
      'Agregar el teléfono de un cliente',
      'fiado',
      'telefono whatsapp cliente numero agregar añadir agrego pongo cambiar cambio',
      [
        {
          si: PONER_TELEFONO,
          di: 'Al que no tiene teléfono, su ficha le pone Añadir número. Lo toco.',
          foco: PONER_TELEFONO,
          durante: [clicEn('lo toco', PONER_TELEFONO)],
          sino: {
            si: FICHA_DE_CLIENTE,
            di: 'Estos clientes ya tienen teléfono. Para cambiarlo abro Ver cuenta, y luego toco Editar datos.',
            foco: VER_CUENTA,
            durante: [clicEn('abro', VER_CUENTA), clicEn('toco', EDITAR_DATOS)],
            sino: {
              haz: [{ simula: 'clientes' }],
              di: 'Nadie te debe todavía. Pongo un cliente de ejemplo, que no se guarda. Como no tiene teléfono, toco Añadir número.',
              foco: PONER_TELEFONO,
              durante: [clicEn('toco', PONER_TELEFONO)],
            },
          },
        },
        {
          si: ENTRADA_DE_TELEFONO,
          di: 'Van los diez números, con su lada: cinco cinco uno, dos tres cuatro, cinco seis siete ocho. Con él le mandas recordatorios por WhatsApp.',
          foco: campoEnVentana('Teléfono (WhatsApp)'),
          durante: [escribirEn('cinco cinco', ENTRADA_DE_TELEFONO, '5512345678')],
        },
        {
          si: '.scrim',
          di: 'Este no lo guardo: cierro la ventana. Después lo cambias en su cuenta, con Editar datos.',
          foco: enVentana('[aria-label="Cerrar"]'),
          durante: [cerrarEn('cierro')],
        },
        PASO_CERRAR_SI_HAY_VENTANA,
      ],
    ),
    crearExplicacion(
      'estado-cuenta-pdf',
      'Sacar el estado de cuenta de un cliente',
      'fiado',
      'imprimir imprimo saco pdf mandar mando whatsapp hoja cuanto debe fiado deuda',
      enLaCuenta(
        'Guardar PDF',
        'Con Guardar PDF sale su cuenta en una hoja, para imprimirla o dársela. Y si tienes su teléfono, se la mandas escrita por WhatsApp.',
        undefined,
        {
          durante: [
            alumbrarEn('se la mandas', enVentana('button', 'Mandar por WhatsApp', { opcional: true })),
          ],
        },
      ),
    ),
    crearExplicacion(
      'devolucion-fiado',
      'Devolver algo que se llevó fiado',
      'fiado',
      'devolucion devuelve regresa regresar regreso producto cliente cuenta deuda',
      enLaCuenta(
        'Hacer devolución',
        'Con Hacer devolución escoges qué regresó. Lo que valía se le descuenta primero de lo que debe de esa compra.',
      ),
    ),
    crearExplicacion(
      'leer-ficha',
      'Leer la ficha de un cliente',
      'fiado',
      'tarjeta colores barra verde amarillo rojo que significa cuanto debe limite',
      [
        conEjemplo(
          {
            si: FICHA_DE_CLIENTE,
            di: 'Arriba está su nombre, y lo que debe. La barra dice qué tan cerca va de su límite: verde va bien, ámbar ya casi, rojo se pasó o va atrasado.',
            foco: FICHA_DE_CLIENTE,
            durante: [alumbrarEn('la barra', enFichaDeCliente('.bar'))],
          },
          'clientes',
          'La barra dice qué tan cerca va de su límite.',
        ),
        {
          si: FICHA_DE_CLIENTE,
          di: 'Abajo dice cómo va con su límite. Y junto, cuándo abonó por última vez, o qué día quedó de pagar.',
          foco: enFichaDeCliente('.ficha-limite'),
          durante: [alumbrarEn('cuándo abonó', enFichaDeCliente('.ficha-ultimo'))],
        },
      ],
    ),
    crearExplicacion(
      'cifras-fiado',
      'Qué es «vencido» y «requieren atención»',
      'fiado',
      'cuanto me deben total por cobrar atrasado significa cifras cuentas arriba quien debe',
      [
        {
          di: 'Por cobrar es todo lo que te deben. Vencido es la parte que ya pasó de su fecha, o que lleva muchos días sin abonos.',
          foco: datoDeResumen('Por cobrar'),
          durante: [alumbrarEn('vencido', datoDeResumen('Vencido'))],
        },
        {
          di: 'Luego, lo que te abonaron este mes. Y en Requieren atención, los que se pasaron de su límite o van atrasados. A ellos cóbrales primero.',
          foco: datoDeResumen('Abonos este mes'),
          durante: [alumbrarEn('requieren', datoDeResumen('Requieren atención'))],
        },
      ],
    ),
  ],
};
