/*
 * Writes the searchable entries for the cash section, in two lists. The first is written by hand:
 * its steps open a tab and, for the actions, go on to a button there. The second is worked out
 * from a table of movement types, one entry for each filter of the movements list. Both pass
 * through deSeccion while the module loads, so the shared tab steps and the table must come before
 * them.
 */
import { TAREAS } from '../../../reglas/configuracion/tareas.datos.ts';
import { pasoClic, pasoPestana, pasoSenalar } from '../../guia/pasos.ts';
import { deSeccion } from './deSeccion.ts';

/**
 * Exported because the daily entry fc-contar starts on this same tab. One step object is shared by
 * all the entries that use it, and deSeccion copies rows only one level deep, so changing it in
 * place would change them all.
 */
export const CORTE = pasoPestana('corte', 'Corte de caja');
/**
 * Goes first for the expense and income actions, since their buttons are looked for on this tab,
 * and stands alone for the entry that only opens it.
 */
const GASTOS = pasoPestana('gastos', 'Gastos e ingresos');
/**
 * The whole path of the general history, and the first step of each filtered one.
 */
const MOVIMIENTOS = pasoPestana('movimientos', 'Movimientos');

/** Cada tipo de movimiento que se puede dejar solo en la lista: su filtro, cómo se busca y otras palabras. */
const HISTORIALES = [
  ['merma', 'Historial de mermas', 'perdidas rotos caducados'],
  ['devolucion', 'Historial de devoluciones', 'regresos reembolsos'],
  ['reabasto', 'Historial de mercancía que entró', 'compras reabastecimientos surtido'],
  ['pago', 'Historial de pagos de mercancía', 'pagos a proveedores'],
  ['precio', 'Historial de cambios de precio', 'precios subio bajo'],
  ['ajuste', 'Historial de ajustes de existencia', 'conteos pesar contar'],
  ['promo', 'Historial de promociones', 'ofertas descuentos'],
  ['perdon', 'Deudas perdonadas', 'perdida fiado condonadas'],
] as const;

/**
 * fc-corte and fc-corte-tab start alike, but the first goes on to the button and takes its permiso
 * and destino from cerrar-caja, while the second stops at the tab. fc-gastos-tab has no tarea, so
 * it states its permiso by hand. LO_MAS_USADO names fc-corte by its id: rename both together.
 */
export const ENTRADAS_DE_FLUJO_DE_CAJA = deSeccion('flujo-caja', [
  {
    id: 'fc-abrir',
    tipo: 'accion',
    titulo: 'Abrir la caja',
    k: 'fondo inicial empezar el dia turno',
    dicho: 'comenzar iniciar tienda trabajar manana apertura cambio registradora',
    pasos: [CORTE, pasoClic('fc-abrir', TAREAS['abrir-caja'].nombre)],
    tarea: 'abrir-caja',
  },
  {
    id: 'fc-corte',
    tipo: 'accion',
    titulo: 'Hacer corte de caja',
    k: 'cerrar caja cierre arqueo contar dinero cuadrar cuadra fin del dia turno cambio',
    dicho:
      'hacer cuentas cerrar tienda terminar acabar noche contar caja cuadre saco corte ya me voy registradora no sale acabe termine trabajar',
    pasos: [CORTE, pasoClic('fc-corte', TAREAS['cerrar-caja'].nombre)],
    tarea: 'cerrar-caja',
  },
  {
    id: 'fc-sacar',
    tipo: 'accion',
    titulo: 'Sacar dinero del cajón',
    k: 'retiro pagar repartidor salida efectivo',
    dicho:
      'agarrar agarre saque tomar tome quitar llevar para mi gastar deposito banco pagarle proveedor gasolina compras mandado tengo mucho',
    pasos: [CORTE, pasoClic('fc-sacar', TAREAS.salida.nombre)],
    tarea: 'salida',
  },
  {
    id: 'fc-meter',
    tipo: 'accion',
    titulo: 'Meter dinero al cajón',
    k: 'cambio entrada efectivo morralla feria no hay',
    dicho: 'no hay tengo dar trae monedas billetes traje puse poner agregar banco cambio suelto',
    pasos: [CORTE, pasoClic('fc-meter', TAREAS.entrada.nombre)],
    tarea: 'entrada',
  },
  {
    id: 'fc-gasto',
    tipo: 'accion',
    titulo: 'Registrar un gasto',
    k: 'renta luz agua sueldo pago egreso pagar',
    dicho:
      'pague gas internet telefono gasolina empleado recibo anotar apuntar bolsas limpieza impuestos gaste sacar para muchacho muchacha di basura transporte pasaje cooperacion',
    pasos: [GASTOS, pasoClic('fc-gasto', TAREAS.gasto.nombre)],
    tarea: 'gasto',
  },
  {
    id: 'fc-ingreso',
    tipo: 'accion',
    titulo: 'Registrar un ingreso externo',
    k: 'recargas servicios entrada no es venta',
    dicho: 'telefono celular comision otro dinero entro prestamo anotar telcel movistar unefon bait saldo',
    pasos: [GASTOS, pasoClic('fc-ingreso', TAREAS.ingreso.nombre)],
    tarea: 'ingreso',
  },
  {
    id: 'fc-corte-tab',
    tipo: 'sub',
    titulo: 'Corte de caja',
    k: 'debería haber cajon cortes anteriores turno falta sobra',
    dicho:
      'cuanto tengo hay llevo dinero cuadra falta sobra faltante pasado ayer otro dia no corregir hice mal conte quien saco tomo agarro quedo',
    pasos: [CORTE],
  },
  {
    id: 'fc-gastos-tab',
    tipo: 'sub',
    titulo: 'Gastos e ingresos',
    k: 'gastos fijos recurrentes ingresos externos',
    dicho: 'cuanto gaste gasto mes en que se va dinero',
    pasos: [GASTOS],
    permiso: 'efectivo',
  },
  {
    id: 'fc-movimientos',
    tipo: 'historial',
    titulo: 'Movimientos',
    k: 'historial bitacora todo lo que se movio',
    dicho: 'paso entradas salidas',
    pasos: [MOVIMIENTOS],
  },
]);

/**
 * The filter makes both the id and the destination, so a repeated filter would repeat an id. The
 * merma row gives id mov-merma, k "perdidas rotos caducados movimientos registro" and the label
 * "Filtrado: mermas". "Deudas perdonadas" does not begin with "Historial de ", so its label keeps
 * the whole title. With no tarea to supply it, destino is written here.
 */
export const ENTRADAS_DE_HISTORIAL = deSeccion(
  'flujo-caja',
  HISTORIALES.map(([filtro, titulo, palabras]) => ({
    id: `mov-${filtro}`,
    tipo: 'historial',
    titulo,
    k: `${palabras} movimientos registro`,
    pasos: [MOVIMIENTOS, pasoSenalar('fc-filtro', `Filtrado: ${titulo.replace(/^Historial de /, '')}`)],
    destino: { modulo: 'flujo-caja', vista: 'movimientos', filtro },
  })),
);
