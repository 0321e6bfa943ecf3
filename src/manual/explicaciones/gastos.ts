/*
 * Teaches how to record money that goes out or comes in apart from sales, and how to review it
 * later. Most lessons go through enGastos, which enters the expenses tab, runs the steps given and
 * returns to the cash count, all under conPermiso. Taking money out for the owner is the
 * exception: it happens on the cash count itself, so it uses enElCorte. The lessons that fill in
 * the form close it without saving, so the sample amounts are not recorded.
 */
import { SACAR } from '../../tutoriales/comunes/corte.ts';
import { enOtraPestana, REGRESO_AL_CORTE } from '../../tutoriales/comunes/secciones.ts';
import {
  alumbrarEn,
  clicEn,
  enVentana,
  escribirEn,
  pasoCerrarSinGuardar,
  preguntaEnVentana,
} from '../../tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { conPermiso } from './conPermiso.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';
import { enElCorte } from './enElCorte.ts';

/**
 * Opens the expense form. Everything looked up with enVentana below depends on this having been
 * clicked first.
 */
const GASTO = '[data-guia=fc-gasto]';
/**
 * Shared by the two lessons that type an amount. What is typed has to equal what is said: 650 for
 * 'seiscientos cincuenta' and 3500 for 'tres mil quinientos'.
 */
const CUANTO = enVentana('[aria-label="Cuánto"]');
/**
 * Chips share one class, so the text tells this one from a category such as Luz. In 'gasto-fijo'
 * it is clicked before 'Cada cuánto' is lit, because how often it repeats is asked about an
 * expense already marked as repeating.
 */
const SE_REPITE = enVentana('.mv-chip', 'Se repite');

/** Entra a la pestaña de gastos, enseña algo y regresa. */
const enGastos = (...pasos: readonly PasoDeTutorial[]) =>
  conPermiso(
    enOtraPestana(
      { pestana: '[data-guia=tab-gastos]', di: 'Entro a la pestaña de gastos e ingresos.' },
      REGRESO_AL_CORTE,
      ...pasos,
    ),
  );

/**
 * Kept apart because two lessons begin with it. It leaves the form open, so whoever uses it must
 * also include pasoCerrarSinGuardar before enGastos goes back to the cash count.
 */
const PASO_REGISTRAR_GASTO: PasoDeTutorial = {
  di: 'Toco Registrar gasto.',
  foco: GASTO,
  durante: [clicEn('toco', GASTO)],
};

/**
 * Every entry names 'flujo-caja' as its section, even though the topic id is 'gastos'. Pausing and
 * deleting are only described over the list, with no clicks, so the shop's real expenses stay as
 * they are. In 'gasto' the closing remark about net profit comes after the form is closed and has
 * a null foco, since it speaks of no element in particular. The tests expect exactly seven
 * explanations here.
 */
export const TEMA_GASTOS: TemaDelManual = {
  id: 'gastos',
  titulo: 'Gastos e ingresos',
  desc: 'Renta, luz, sueldos y lo que entra por fuera',
  tutoriales: [
    crearExplicacion(
      'gasto',
      'Registrar un gasto',
      'flujo-caja',
      'gasto renta luz sueldo pagar recibo apuntar apunto registro agregar pago agua pague gaste gas gasolina telefono',
      enGastos(
        PASO_REGISTRAR_GASTO,
        {
          di: 'Llegó la luz: escribo seiscientos cincuenta pesos. Su categoría es Luz. Y apunto qué fue, para acordarme.',
          foco: CUANTO,
          durante: [
            escribirEn('escribo', CUANTO, '650'),
            clicEn('su categoría', enVentana('.mv-chip', 'Luz')),
            escribirEn('apunto', enVentana('[aria-label="Descripción"]'), 'Recibo de luz'),
          ],
        },
        {
          di: 'También dices cómo lo pagaste. Si tomaste el dinero del cajón, se resta del corte, y así cuadra.',
          foco: preguntaEnVentana('Con qué lo pagaste'),
          durante: [alumbrarEn('si tomaste', preguntaEnVentana('Lo sacaste del cajón'))],
        },
        {
          di: 'Si lo pagas cada mes, como la renta, marcas Se repite. Desde ahí se apunta solo.',
          foco: SE_REPITE,
          durante: [clicEn('marcas', SE_REPITE)],
        },
        pasoCerrarSinGuardar(),
        {
          di: 'Los gastos se restan hasta el final, en la ganancia neta. No le suben el costo a tu mercancía.',
          foco: null,
        },
      ),
    ),
    crearExplicacion(
      'ingreso',
      'Registrar un ingreso externo',
      'flujo-caja',
      'ingreso externo dinero entra fuera no venta apuntar apunto registro recargas comision gane recibi me dieron',
      enGastos({
        di: 'Con Registrar ingreso externo apuntas el dinero que entra sin vender mercancía: lo que te dejan las recargas, un servicio, o un cuarto que rentas.',
        foco: '[data-guia=fc-ingreso]',
      }),
    ),
    crearExplicacion(
      'gasto-fijo',
      'Apuntar un gasto que se repite cada mes',
      'flujo-caja',
      'apunto registrar fijo renta sueldo internet mensual semana siempre pagar pago',
      enGastos(
        PASO_REGISTRAR_GASTO,
        {
          di: 'Escribo la renta: tres mil quinientos pesos. Marco Se repite, y dices cada cuánto la pagas. De ahí en adelante se cuenta sola.',
          foco: CUANTO,
          durante: [
            escribirEn('escribo', CUANTO, '3500'),
            clicEn('marco', SE_REPITE),
            alumbrarEn('cada cuánto', preguntaEnVentana('Cada cuánto')),
          ],
        },
        pasoCerrarSinGuardar(),
      ),
    ),
    crearExplicacion(
      'pausar-gasto',
      'Pausar un gasto fijo',
      'flujo-caja',
      'pauso quitar quito detener parar dejar de pagar repite cancelar mensual ya no pago',
      enGastos(
        {
          di: 'Aquí están tus gastos, por categoría. Tocas una para abrirla. El que se repite trae su botón Pausar.',
          foco: '.fc-dos',
        },
        {
          di: 'Ya pausado, deja de contar desde hoy. Lo que pagaste antes no se borra. Y si vuelve, tocas Reactivar.',
          foco: '.fc-dos',
        },
      ),
    ),
    crearExplicacion(
      'borrar-gasto',
      'Borrar un gasto mal apuntado',
      'flujo-caja',
      'borro quitar quito eliminar equivoque error corregir corrijo cancelar',
      enGastos(
        {
          di: 'Aquí están tus gastos, por categoría. Tocas una para abrirla, y con el bote de basura borras el que está mal.',
          foco: '.fc-dos',
        },
        {
          di: 'Si ese dinero salió del cajón, también se corrige la cuenta de la caja. Pero si ya hiciste el corte, ese gasto ya no se borra.',
          foco: '.fc-dos',
        },
      ),
    ),
    crearExplicacion(
      'retiro',
      'Sacar dinero para ti',
      'flujo-caja',
      'saco retirar retiro tomar agarrar ganancia dueño mio mi sueldo caja cajon llevar',
      enElCorte(SACAR, {
        di: 'Tocas Sacar dinero y escoges Retiro del dueño. Baja lo que hay en el cajón, pero no cuenta como gasto: es ganancia que ya tenías.',
        foco: SACAR,
      }),
    ),
    crearExplicacion(
      'gastos-periodo',
      'Ver tus gastos de otro mes',
      'flujo-caja',
      'veo cuanto gaste gasto pasado fechas semana año dia anterior periodo',
      enGastos({
        di: 'Aquí escoges qué días ver: una semana, el mes pasado, o los que quieras. Abajo cambian las cuentas y la lista.',
        foco: '.fc-barra-rango',
      }),
    ),
  ],
};
