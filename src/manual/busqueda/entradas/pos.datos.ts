/*
 * Writes the searchable entries for the sales counter apart from charging a sale, which is among
 * the daily entries. Steps either press a button or only point at it. Some of those buttons show
 * only in certain conditions, and their rows carry a falta text that says which. Only the return
 * takes permiso and destino from a task; the others state their own limits.
 */
import { TAREAS } from '../../../reglas/configuracion/tareas.datos.ts';
import { pasoClic, pasoSenalar } from '../../guia/pasos.ts';
import { deSeccion } from './deSeccion.ts';

/**
 * The falta texts repeat conditions decided by the counter's screen, so they must change along
 * with it. By those texts, holding a ticket needs products in it while reprinting needs it empty,
 * so the two are not offered at once. pos-fijos is kept for the owner through soloDelDueno, not
 * through a permiso. LO_MAS_USADO names pos-devolucion by its id.
 */
export const ENTRADAS_DE_PUNTO_DE_VENTA = deSeccion('pos', [
  {
    id: 'pos-devolucion',
    tipo: 'accion',
    titulo: 'Devolución de un cliente',
    k: 'regresar producto reembolso cambio ticket devolver dinero equivoque',
    dicho:
      'regresaron regreso devolvieron me trajeron algo no le gusto salio mal equivocado equivoque cancelar borrar venta cobre mal cobrar de mas doble otro quiero',
    pasos: [pasoClic('pos-devolucion', TAREAS.devolucion.nombre)],
    tarea: 'devolucion',
  },
  {
    id: 'pos-faltante',
    tipo: 'accion',
    titulo: 'Anotar un faltante',
    k: 'me pidieron no tenia encargo apuntar',
    dicho: 'no tengo hubo anotar apuntar lo buscaron preguntaron algo pidio pidieron',
    pasos: [pasoClic('pos-faltante', 'Anotar faltante')],
  },
  {
    id: 'pos-fijos',
    tipo: 'accion',
    titulo: 'Accesos rápidos de la caja',
    k: 'favoritos fijos botones productos sin codigo',
    dicho: 'boton rapido fijar poner producto barras no tiene',
    pasos: [pasoClic('pos-fijos', 'Accesos rápidos')],
    soloDelDueno: true,
  },
  {
    id: 'pos-cajon',
    tipo: 'accion',
    titulo: 'Abrir el cajón de dinero',
    k: 'cajon gaveta abrir sin venta cambio',
    dicho: 'no abre sin cobrar cambiar billete registradora caja',
    pasos: [pasoSenalar('pos-cajon', 'Abrir cajón')],
    falta:
      '«Abrir cajón» sale en la caja cuando hay un cajón de dinero conectado a esta computadora (Configuración › Aparatos).',
  },
  {
    id: 'pos-espera',
    tipo: 'accion',
    titulo: 'Ticket en espera',
    k: 'apartar ticket otro cliente retomar pausar',
    dicho:
      'dejar pendiente guardar venta cuenta olvido algo ahorita regresa atender otro fila poner cartera fue dinero',
    pasos: [pasoSenalar('pos-espera', 'En espera')],
    falta: '«En espera» sale arriba del ticket cuando el ticket tiene productos.',
  },
  {
    id: 'pos-imprimir',
    tipo: 'accion',
    titulo: 'Imprimir el último ticket',
    k: 'ticketera impresora comprobante',
    dicho:
      'dar nota recibo copia otra vez reimprimir sacar volver ticket no sale quiere pide cliente factura su',
    pasos: [pasoSenalar('pos-imprimir', 'Imprimir ticket')],
    falta: '«Imprimir ticket» sale con una ticketera conectada, después de cobrar y con el ticket vacío.',
  },
]);
