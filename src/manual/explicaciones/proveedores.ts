/*
 * Builds the manual's topic on suppliers and purchases. Explanations about one supplier go through
 * enSuFicha, which opens the suppliers tab and then a supplier before the steps of the case; the
 * others start from a tab or from the list. Where conPermiso is used, it wraps only the steps that
 * register, pay or edit, and not the ones that lead there. Steps that depend on a supplier's data
 * have a fallback text in sino where that data may be absent.
 */
import {
  GUION_PAGAR_PROVEEDOR,
  GUION_PROVEEDOR_NUEVO,
  PAGAR_AL_PROVEEDOR,
  PASO_FILTRAR_PROVEEDORES,
} from '../../tutoriales/comunes/proveedores.ts';
import {
  anclaDeAjusteRequerida,
  PASO_ABRIR_PROVEEDOR,
  PASO_PESTANA_PROVEEDORES,
  pasosEnConfiguracion,
} from '../../tutoriales/comunes/secciones.ts';
import { alumbrarEn, buscado, clicEn, datoDeResumen } from '../../tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { conPermiso } from './conPermiso.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

/**
 * Clicked at the start of both 'lista-compra' and 'dias-visita', because .abas-principal is lit
 * right after as the content of this tab.
 */
const SURTIR = '[data-guia=tab-surtir]';
const PIDIERON = '[data-guia=tab-pidieron]';
/**
 * ^= compares the start of the label, so it finds the box whatever follows "Ya lo tengo". It is
 * pointed at and never clicked here, so the purchase list stays as it was.
 */
const YA_LO_TENGO = '[aria-label^="Ya lo tengo"]';
/**
 * Tested together with YA_LO_TENGO in an array, since the first text speaks of both. If this
 * button is not there, sino tests the box alone and says only the half that still applies.
 */
const REGISTRAR_ENTRADA = buscado('.res-boton', 'Registrar entrada');
/**
 * Only lit, inside the supplier's header, so the explanation changes no data. Its step is the one
 * wrapped in conPermiso; reaching the supplier stays outside.
 */
const EDITAR = buscado('.prov-cabeza .res-boton', 'Editar');
/**
 * Its absence is read as a supplier without a phone number: sino then points at the header and
 * says when the button will appear. The button is not clicked, so no conversation is opened.
 */
const ESCRIBIRLE = '.prov-cabeza .btn-wa';
const LISTA = buscado('.prov-item', undefined, { todos: true });
/**
 * Clicked only in 'devolver-proveedor', after entering the suppliers tab. That first step is a
 * copy of PASO_PESTANA_PROVEEDORES with another di, so its remaining properties stay as they are
 * for the other explanations.
 */
const POR_ATENDER = '.prov-atender';

/** La ficha de un proveedor, ya abierta. */
const enSuFicha = (...pasos: readonly PasoDeTutorial[]): readonly PasoDeTutorial[] => [
  PASO_PESTANA_PROVEEDORES,
  PASO_ABRIR_PROVEEDOR,
  ...pasos,
];

/** `di` dice "toco". */
const pestanaDeSuFicha = (id: string, di: string): PasoDeTutorial => {
  // The .prov-detalle prefix is needed: with id 'productos' the rest reads
  // [data-guia=tab-productos], the same mark the promotions topic uses for the inventory's tab.
  // The ids used are entregas, pagos and productos. Besides "toco", di must contain "ahí", as the
  // second cue lights the table on that word.
  const pestana = `.prov-detalle [data-guia=tab-${id}]`;
  return {
    si: pestana,
    di,
    foco: pestana,
    durante: [clicEn('toco', pestana), alumbrarEn('ahí', '.prov-detalle .prov-tabla')],
  };
};

/**
 * Separates the first step so that 'pagar-proveedor' can add a sino to a copy of it, for a
 * supplier who is owed nothing; the others follow unchanged. The ! used there only satisfies the
 * type checker: if the script were empty, the spread would add nothing and just the sino would be
 * left. The split is by position, so the step that presses the pay button must stay first in the
 * shared script.
 */
const [PASO_TOCAR_PAGAR, ...PASOS_DE_PAGO] = GUION_PAGAR_PROVEEDOR;

/**
 * 'lista-compra' ends outside this section: pasosEnConfiguracion leads to the setting for how many
 * days of stock to keep, and its example is 7, which makes the list ask for a week's sales.
 * 'proveedor-nuevo' and 'filtrar-proveedores' use PASO_PESTANA_PROVEEDORES without enSuFicha,
 * because they work on the list and need no supplier open. 'dias-visita' does everything in one
 * step, so its text on the supplier's data comes before the word "entro", which starts the click.
 */
export const TEMA_PROVEEDORES: TemaDelManual = {
  id: 'proveedores',
  titulo: 'Proveedores y compras',
  desc: 'Qué traer, a quién y cuánto le debes',
  tutoriales: [
    crearExplicacion(
      'lista-compra',
      'Saber qué hay que surtir',
      'abastecimiento',
      'surtir comprar lista compra que falta pedir compro pido traer resurtir mandado',
      [
        {
          di: 'Entro a Por surtir. Aquí está la lista de compra, que se hace sola con lo que vendes cada día.',
          foco: SURTIR,
          durante: [clicEn('entro', SURTIR), alumbrarEn('la lista', '.abas-principal')],
        },
        {
          si: [YA_LO_TENGO, REGISTRAR_ENTRADA],
          di: 'Lo que ya conseguiste lo marcas en su cuadrito. Y cuando llega a la tienda, tocas Registrar entrada y pones lo que costó.',
          foco: YA_LO_TENGO,
          durante: [alumbrarEn('registrar entrada', REGISTRAR_ENTRADA)],
          // No a todos les toca recibir mercancía.
          sino: {
            si: YA_LO_TENGO,
            di: 'Lo que ya conseguiste lo marcas en su cuadrito.',
            foco: YA_LO_TENGO,
          },
        },
        ...pasosEnConfiguracion(
          'inventario',
          'También puedes decir para cuántos días quieres que te alcance. Eso está en Configuración. Te llevo.',
          null,
          [
            {
              di: 'Es este. Si pones siete, la lista te pide lo que vendes en una semana.',
              foco: anclaDeAjusteRequerida('Para cuántos días quieres tener mercancía'),
            },
          ],
        ),
      ],
    ),
    crearExplicacion(
      'proveedor-nuevo',
      'Dar de alta un proveedor',
      'abastecimiento',
      'proveedor nuevo alta agregar agrego registrar distribuidor',
      [PASO_PESTANA_PROVEEDORES, ...conPermiso(GUION_PROVEEDOR_NUEVO)],
    ),
    crearExplicacion(
      'pagar-proveedor',
      'Pagarle a un proveedor',
      'abastecimiento',
      'pagar proveedor deuda abono proveedor pago debo liquidar',
      enSuFicha(
        ...conPermiso([
          {
            ...PASO_TOCAR_PAGAR!,
            sino: {
              si: PAGAR_AL_PROVEEDOR,
              di: 'A este no le debes nada. Cuando le debas, se prende su botón Registrar pago, y ahí pones cuánto le das.',
              foco: PAGAR_AL_PROVEEDOR,
            },
          },
          ...PASOS_DE_PAGO,
        ]),
      ),
    ),
    crearExplicacion(
      'pidieron',
      'Ver lo que te pidieron',
      'abastecimiento',
      'pidieron faltantes clientes buscaron no tenia piden preguntan veo anotar me algo',
      [
        {
          di: 'Entro a Lo que me pidieron.',
          foco: PIDIERON,
          durante: [clicEn('entro', PIDIERON)],
        },
        {
          di: 'Cuando te pidan algo que no tienes, lo escribes aquí, y yo cuento las veces. Lo que más te piden es lo que conviene empezar a vender.',
          foco: '[aria-label="Producto que buscó el cliente"]',
          durante: [alumbrarEn('lo que más', datoDeResumen('El más pedido'))],
        },
      ],
    ),
    crearExplicacion(
      'entregas-proveedor',
      'Ver lo que te ha entregado un proveedor',
      'abastecimiento',
      'entregas entrego trajo compras recibi veo cuando debo vence',
      enSuFicha(
        pestanaDeSuFicha(
          'entregas',
          'Toco Entregas. Ahí está qué día te surtió, cuánto costó y cuánto le falta por pagar. Si ya se venció, también lo dice.',
        ),
      ),
    ),
    crearExplicacion(
      'pagos-proveedor',
      'Ver lo que le has pagado a un proveedor',
      'abastecimiento',
      'pagos pague abonos historial veo cuanto di',
      enSuFicha(
        pestanaDeSuFicha(
          'pagos',
          'Toco Pagos. Ahí está lo que le has dado después de cada entrega, con su fecha.',
        ),
      ),
    ),
    crearExplicacion(
      'productos-proveedor',
      'Ver qué le compras a cada proveedor',
      'abastecimiento',
      'productos surte trae compro quien vende veo lista',
      enSuFicha(
        pestanaDeSuFicha(
          'productos',
          'Toco Productos. Ahí está lo que te trae, y si te lo subió. Quién surte cada cosa lo dices en Editar productos, en Inventario.',
        ),
      ),
    ),
    crearExplicacion(
      'whatsapp-proveedor',
      'Escribirle a un proveedor',
      'abastecimiento',
      'whatsapp mensaje escribo mandar pedido hablar telefono llamar contactar',
      enSuFicha({
        si: ESCRIBIRLE,
        di: 'Con el botón de WhatsApp se abre su conversación, por ejemplo para hacerle el pedido. El mensaje lo escribes y lo mandas tú.',
        foco: ESCRIBIRLE,
        sino: {
          si: '.prov-cabeza',
          di: 'Este todavía no tiene teléfono. Cuando se lo pongas, aquí sale el botón de WhatsApp para escribirle.',
          foco: '.prov-cabeza',
        },
      }),
    ),
    crearExplicacion(
      'editar-proveedor',
      'Cambiar los datos de un proveedor',
      'abastecimiento',
      'editar telefono nombre cambio corregir dias credito visita datos',
      enSuFicha(
        ...conPermiso([
          {
            si: EDITAR,
            marca: 'editar-proveedor',
            di: 'Con Editar le cambias el nombre, el teléfono, los días que te da para pagarle y los días que pasa.',
            foco: EDITAR,
          },
        ]),
      ),
    ),
    crearExplicacion(
      'filtrar-proveedores',
      'Ver solo a los proveedores que les debes',
      'abastecimiento',
      'debo deuda filtrar quien buscar lista veo pendientes',
      [PASO_PESTANA_PROVEEDORES, PASO_FILTRAR_PROVEEDORES],
    ),
    crearExplicacion(
      'te-deben-proveedor',
      'Lo que un proveedor te debe a ti',
      'abastecimiento',
      'saldo favor deben debe cambio devolucion dinero me quedo',
      [
        PASO_PESTANA_PROVEEDORES,
        {
          di: 'Aquí está lo que te deben tus proveedores: algo que no te cambiaron completo, o que les regresaste.',
          foco: datoDeResumen('Te deben'),
        },
        {
          di: 'La próxima vez que le compres a ese proveedor, te recuerdo que tienes ese dinero a favor, para que lo uses.',
          foco: LISTA,
        },
      ],
    ),
    crearExplicacion(
      'devolver-proveedor',
      'Devolverle mercancía al proveedor',
      'abastecimiento',
      'devolucion devuelvo regresar regreso devolver caducado no se vendio',
      [
        {
          ...PASO_PESTANA_PROVEEDORES,
          di: 'Se empieza en Inventario: das de baja el producto y eliges que lo devuelves. Luego queda pendiente aquí, en Proveedores. Entro.',
        },
        {
          di: 'Lo encuentras en Por atender. Cuando el proveedor te responda, apuntas qué te dio, y yo te digo si perdiste algo.',
          foco: POR_ATENDER,
          durante: [clicEn('por atender', POR_ATENDER)],
        },
      ],
    ),
    crearExplicacion(
      'dias-visita',
      'Que Tarvi te avise cuando viene un proveedor',
      'abastecimiento',
      'visita dias pasa aviso recordar avisar cuando llega hoy toca',
      [
        {
          di: 'En los datos de cada proveedor marcas qué días pasa. Ese día su ficha dice Pasa hoy. Entro a Por surtir, y ahí ves qué pedirle.',
          foco: SURTIR,
          durante: [clicEn('entro', SURTIR), alumbrarEn('qué pedirle', '.abas-principal')],
        },
      ],
    ),
  ],
};
