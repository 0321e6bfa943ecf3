/*
 * Builds the manual's topic on promotions. Most explanations go through enUnaPromocion, which
 * opens an example promotion with a shared script, adds the steps of the case and closes the
 * example at the end, so those steps can click and type in the form freely. 'promo-quitar' works
 * on the page instead: it goes to the promotions tab and comes back.
 */
import { GUION_NUEVA_PROMOCION, PASOS_CERRAR_EJEMPLO } from '../../tutoriales/comunes/herramientas.ts';
import { enOtraPestana } from '../../tutoriales/comunes/secciones.ts';
import {
  alumbrarEn,
  buscado,
  campoEnVentana,
  clicEn,
  entradaDeCampo,
  enVentana,
  escribirEn,
} from '../../tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { conPermiso } from './conPermiso.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

/** Una promoción de ejemplo, que al final no se guarda. */
const enUnaPromocion = (...pasos: readonly PasoDeTutorial[]) =>
  conPermiso([...GUION_NUEVA_PROMOCION, ...pasos, ...PASOS_CERRAR_EJEMPLO]);

/**
 * enOtraPestana receives this tab as the way in and PRODUCTOS as the way back, so 'promo-quitar'
 * leaves the inventory on its products.
 */
const PROMOCIONES = '[data-guia=tab-promociones]';
const PRODUCTOS = '[data-guia=tab-productos]';
/**
 * Looked up on the page, inside .inv-promos, and not in a window. With no promotion there is no
 * such button, and sino explains it while pointing at the whole section.
 */
const QUITAR = buscado('.inv-promos .res-boton', 'Quitar');

const IDEAS = enVentana('.pm-ideas');
/**
 * The only idea that gets clicked, in 'promo-2x1'. It is searched inside .pm-ideas so that a chip
 * elsewhere in the form cannot match.
 */
const DOS_POR_UNO = enVentana('.pm-ideas .mv-chip', '2x1');
/**
 * The summary of what the customer pays and what the shop earns. It is a condition where a step is
 * about the result, but in 'promo-fechas' it is spread with opcional: true, because that closing
 * text does not depend on it.
 */
const RESULTADO = enVentana('.mv-resumen');
/**
 * Takes the 3 of the example "tres por cincuenta": with the 50 typed later, each piece comes to
 * about 16.67 pesos.
 */
const CUANTO_COMPRA = enVentana('[aria-label="Cuánto compra"]');
const QUE_GANA = enVentana('[aria-label="Qué gana el cliente"]');
const PAGA_MENOS = enVentana('.mv-pestana', 'Paga menos');
/**
 * Lights the whole field and serves as the condition; the typing of 50 goes to entradaDeCampo with
 * the same label. If the label changes, both have to change.
 */
const POR_UN_PRECIO = campoEnVentana('Todo lo que compra, por');
const CUANDO_APLICA = enVentana('.mv-paso', 'Cuándo aplica');
const CADA_SEMANA = enVentana('.mv-chip', 'Cada semana');
/**
 * The box with its label. The click goes to the checkbox searched inside it through dentro, so
 * another checkbox in the form is not switched by mistake, and the hours that follow are lit as
 * optional.
 */
const HORARIO = enVentana('.pm-casilla', 'Solo en un horario');
/** El de lo que compra el cliente dice el nombre del producto. */
const OTRO_REGALO = enVentana('.pm-renglon .ic-producto-boton', 'Cambiar');
/**
 * The same "Cambiar" text as OTRO_REGALO, but on the whole row: the button is what gets clicked,
 * the row is what gets lit. It is still the focus after choosing, to show the gift in its place.
 */
const REGALO = enVentana('.pm-renglon', 'Cambiar');

/**
 * The same row is condition, focus and click, so the step applies only if that row exists.
 * 'promo-regalo' tries n = 1 and keeps n = 0 in sino: with two or more products it takes the
 * second, with a single one it takes that one, and with an empty list neither condition holds.
 */
const elegirRegalo = (n: number): PasoDeTutorial => ({
  si: enVentana('.prow', undefined, { n }),
  di: 'Elijo este, como ejemplo.',
  foco: enVentana('.prow', undefined, { n }),
  durante: [clicEn('elijo', enVentana('.prow', undefined, { n }))],
});

/**
 * In 'promo-cantidad' and 'promo-regalo' the order of steps is part of the example, as each one
 * works on what the previous click left on screen. The steps in 'promo-crear' only point, so the
 * form keeps the state the opening script gave it.
 */
export const TEMA_PROMOCIONES: TemaDelManual = {
  id: 'promociones',
  titulo: 'Promociones',
  desc: 'Dos por uno, precios por cantidad y regalos',
  tutoriales: [
    crearExplicacion(
      'promo-crear',
      'Crear una promoción',
      'inventario',
      'promocion oferta 2x1 3x2 descuento hago hacer poner rebaja',
      enUnaPromocion(
        {
          si: IDEAS,
          di: 'Arriba están las de siempre: dos por uno, tres por dos, el segundo a mitad de precio. Tocas una y se llena todo.',
          foco: IDEAS,
        },
        {
          si: QUE_GANA,
          di: 'O la armas paso por paso: qué compra el cliente, qué gana, cuántas veces vale y cuándo aplica.',
          foco: enVentana('.mv-col'),
          durante: [alumbrarEn('qué gana', QUE_GANA), alumbrarEn('cuándo aplica', CUANDO_APLICA)],
        },
        {
          si: RESULTADO,
          di: 'De este lado ves lo que paga el cliente, y si ganas o pierdes. La caja lo cobra sola. Si hay dos promociones, vale la que más le ahorra.',
          foco: RESULTADO,
        },
      ),
    ),
    crearExplicacion(
      'promo-quitar',
      'Quitar una promoción',
      'inventario',
      'quitar promocion terminar oferta quito cancelar borrar pausar',
      conPermiso(
        enOtraPestana(
          { pestana: PROMOCIONES, di: 'Entro a la pestaña Promociones.' },
          { pestana: PRODUCTOS, di: 'Regreso a los productos.' },
          {
            si: QUITAR,
            di: 'Cada una tiene su botón para quitarla o pausarla. Y si le pusiste fecha, se termina sola ese día.',
            foco: QUITAR,
            sino: {
              di: 'Cada promoción tiene aquí su botón para pausarla o borrarla. Y si le pusiste fecha, se termina sola ese día.',
              foco: '.inv-promos',
            },
          },
        ),
      ),
    ),
    crearExplicacion(
      'promo-2x1',
      'Hacer un dos por uno',
      'inventario',
      '2x1 promocion oferta gratis lleva paga hago dos 3x2',
      enUnaPromocion(
        {
          si: IDEAS,
          di: 'Ya viene hecha: toco dos por uno, y se llena todo.',
          foco: IDEAS,
          durante: [clicEn('toco', DOS_POR_UNO)],
        },
        {
          si: RESULTADO,
          di: 'Aquí ves lo que paga el cliente, y si ganas o pierdes con la venta. La caja lo cobra sola, y el ticket dice cuánto se ahorró.',
          foco: RESULTADO,
        },
      ),
    ),
    crearExplicacion(
      'promo-cantidad',
      'Poner un precio por cantidad',
      'inventario',
      'tres por cincuenta varios precio cantidad promocion oferta pongo paquete llevando',
      enUnaPromocion(
        {
          si: CUANTO_COMPRA,
          di: 'Vamos a dar tres por cincuenta pesos. Primero, cuántos compra: escribo tres.',
          foco: CUANTO_COMPRA,
          durante: [escribirEn('escribo', CUANTO_COMPRA, '3')],
        },
        {
          si: PAGA_MENOS,
          di: 'Luego, qué gana. Toco Paga menos, y elijo Todo por un precio.',
          foco: QUE_GANA,
          durante: [clicEn('toco', PAGA_MENOS), clicEn('elijo', enVentana('.mv-chip', 'Todo por un precio'))],
        },
        {
          si: POR_UN_PRECIO,
          di: 'Escribo cincuenta. De este lado ves lo que te deja, y así lo va a cobrar la caja.',
          foco: POR_UN_PRECIO,
          durante: [
            escribirEn('escribo', entradaDeCampo('Todo lo que compra, por'), '50'),
            alumbrarEn('lo que te deja', RESULTADO),
          ],
        },
      ),
    ),
    crearExplicacion(
      'promo-regalo',
      'Regalar otro producto',
      'inventario',
      'regalo gratis promocion oferta regalar doy otro diferente lleva',
      enUnaPromocion(
        {
          si: OTRO_REGALO,
          di: 'Lo que se lleva puede ser otro producto, y gratis. Toco Cambiar para elegirlo.',
          foco: REGALO,
          durante: [clicEn('toco', OTRO_REGALO)],
        },
        { ...elegirRegalo(1), sino: elegirRegalo(0) },
        {
          si: RESULTADO,
          di: 'El regalo entra solo al ticket, en cero pesos, y se descuenta de lo que tienes. Si quitan lo que compraron, también se va.',
          foco: REGALO,
          durante: [alumbrarEn('se descuenta', RESULTADO)],
        },
      ),
    ),
    crearExplicacion(
      'promo-fechas',
      'Cuándo empieza y termina una promoción',
      'inventario',
      'fecha dias horario promocion oferta hora fin de semana pongo dura temporada',
      enUnaPromocion(
        {
          si: CADA_SEMANA,
          di: 'Puede valer unos días, cada año, cada mes, o hasta que la quites. Toco Cada semana, y eliges qué días.',
          foco: CUANDO_APLICA,
          durante: [
            clicEn('toco', CADA_SEMANA),
            alumbrarEn('qué días', enVentana('.mv-col', undefined, { n: 1 })),
          ],
        },
        {
          si: HORARIO,
          di: 'Si nada más vale a ciertas horas, prendo Solo en un horario, y dices de qué hora a qué hora.',
          foco: HORARIO,
          durante: [
            clicEn('prendo', buscado('input[type="checkbox"]', undefined, { dentro: HORARIO })),
            alumbrarEn('de qué hora', enVentana('.pm-manual', undefined, { opcional: true })),
          ],
        },
        {
          di: 'Cuando una promoción está por terminar, te aviso en el inventario.',
          foco: { ...RESULTADO, opcional: true },
        },
      ),
    ),
  ],
};
