/*
 * Defines the keyboard shortcuts, their factory keys and the combinations that cannot be used.
 * Small builders, one set per group, fill in the fields that repeat, and ATAJOS gathers the
 * results in an order that decides who keeps a shared key. The lists of groups, factory keys and
 * configurable shortcuts are derived from ATAJOS when the module loads, so they must stay below
 * it. atajos.ts reads the table to check a combination, complete a saved map and find the action
 * for a key.
 */
import type { IdSeccion } from './secciones.ts';
import { destinoDe, type SolicitudDeNavegacion, type TareaPedible } from './solicitudes.ts';

/**
 * What every shortcut has, whatever it does. `id` is the key under which a chosen combination is
 * looked up in the saved map, so it must be unique, and renaming one makes the shortcut ignore the
 * saved choice and return to its factory key.
 */
interface FichaDeAtajo {
  id: string;
  grupo: string;
  nombre: string;
  desc: string;
  /** Combinación de fábrica; "" si no tiene. */
  tecla: string;
  /** También funciona con el chat del asistente abierto. */
  enPanel?: true;
}

/**
 * `tipo` says what the shortcut does and which extra fields come with it, so it has to be checked
 * before reading `modulo`, `destino` or `campo`. `tarea` is optional because 'ir-acerca' goes to a
 * screen without asking for a task; atajoDeTarea cannot find such a shortcut.
 */
export type Atajo = FichaDeAtajo &
  (
    | { tipo: 'modulo'; modulo: IdSeccion }
    | { tipo: 'destino'; destino: SolicitudDeNavegacion; tarea?: TareaPedible }
    | { tipo: 'panel' }
    | { tipo: 'ajuste'; seccion: 'ui'; campo: 'modoDiscreto' }
    | { tipo: 'rendimiento'; campo: 'vidrio' }
  );

/**
 * The data in the order the builders take it. The first three are all strings, so swapping two of
 * them compiles and only shows on the screen.
 */
type Ficha = [id: string, nombre: string, desc: string, tecla?: string];

/**
 * Returns builders that remember `grupo`, so no row has to repeat it. `ficha` is handed out too,
 * for shortcuts whose `tipo` has no builder of its own, such as 'modo-discreto'.
 */
const fichas = (grupo: string) => {
  // A missing key becomes "", so `tecla` is never undefined: 'conteo' is built with three values
  // and starts without a key.
  const ficha = ([id, nombre, desc, tecla = '']: Ficha): FichaDeAtajo => ({ id, grupo, nombre, desc, tecla });
  return {
    // ir('pos', 'ir-pos', 'Punto de venta', 'Cobrar al cliente', '1') takes 'pos' as the module
    // and the other four as the ficha, giving a shortcut of tipo 'modulo' with key '1'.
    ir: (modulo: IdSeccion, ...datos: Ficha): Atajo => ({ ...ficha(datos), tipo: 'modulo', modulo }),
    // Keeps the task as well as its destination, because atajoDeTarea searches by task, and the
    // two names can differ: 'promo' leads to the shortcut 'promocion'.
    abrir: (tarea: TareaPedible, ...datos: Ficha): Atajo => ({
      ...ficha(datos),
      tipo: 'destino',
      destino: destinoDe(tarea),
      tarea,
    }),
    // Both 'buscar' and 'asistente' are built here, so `tipo` alone does not tell them apart;
    // their `id` does.
    panel: (...datos: Ficha): Atajo => ({ ...ficha(datos), tipo: 'panel' }),
    ficha,
  };
};

const mover = fichas('Moverse por el sistema');
const estante = fichas('El estante');
const cajon = fichas('El cajón');
const asistente = fichas('El asistente');
const pantalla = fichas('La pantalla');

/** Si dos atajos comparten tecla, se queda con ella el que va antes. */
export const ATAJOS: readonly Atajo[] = [
  mover.ir('resumen', 'ir-resumen', 'Resumen y estadísticas', 'Tu negocio de un vistazo', '8'),
  mover.ir('pos', 'ir-pos', 'Punto de venta', 'Cobrar al cliente', '1'),
  mover.ir('fiado', 'ir-fiado', 'Fiado', 'La libreta de deudas', '2'),
  mover.ir('inventario', 'ir-inventario', 'Inventario', 'Lo que hay en la tienda', '3'),
  mover.ir('abastecimiento', 'ir-abastecimiento', 'Abastecimiento', 'Qué falta traer', '4'),
  mover.ir('flujo-caja', 'ir-flujo-caja', 'Flujo de caja', 'Entradas y salidas de dinero', '5'),
  mover.ir('reportes', 'ir-reportes', 'Reportes', 'Cómo va el negocio', '6'),
  mover.ir('configuracion', 'ir-configuracion', 'Configuración', 'Esta pantalla', '0'),
  {
    ...mover.ficha(['ir-acerca', 'Acerca de Tarvi', 'Contacto y privacidad']),
    tipo: 'destino',
    destino: { modulo: 'configuracion', vista: 'acerca' },
  },
  mover.panel('buscar', 'Abrir el buscador general', 'La caja de arriba', 'Ctrl+K'),

  estante.abrir('nuevo', 'producto-nuevo', 'Dar de alta un producto', 'Producto nuevo', 'F2'),
  estante.abrir('importar', 'importar-productos', 'Importar productos de Excel', 'De un archivo'),
  estante.abrir('reabastecer', 'reabastecer', 'Registrar mercancía que llegó', 'Costo y pago', 'F3'),
  estante.abrir('merma', 'merma', 'Declarar una merma', 'Lo roto o caducado', 'F4'),
  estante.abrir('conteo', 'conteo', 'Pesar o contar', 'Lo que hay'),
  estante.abrir('baja', 'dar-baja', 'Dar de baja un producto', 'Ya no se vende'),
  estante.abrir('intercambio', 'intercambio', 'Intercambio con proveedor', 'Lo que te cambia'),
  estante.abrir('categorias', 'categorias', 'Categorías', 'Renombrar'),
  estante.abrir('historial', 'historial-cambios', 'Historial de cambios', 'Ver y revertir'),
  estante.abrir('promo', 'promocion', 'Poner o quitar una promoción', 'Precio especial', 'F5'),

  cajon.abrir('espera', 'ticket-espera', 'Ticket en espera', 'Apartarlo o retomarlo', 'Ctrl+E'),
  cajon.abrir('abrir-caja', 'abrir-caja', 'Abrir la caja', 'Con su fondo', 'F6'),
  cajon.abrir('cerrar-caja', 'cerrar-caja', 'Cerrar la caja', 'Contar y cuadrar', 'F7'),
  cajon.abrir('salida', 'sacar-efectivo', 'Sacar dinero del cajón', 'Pago, gasto o retiro', 'F8'),
  cajon.abrir('entrada', 'meter-efectivo', 'Meter dinero al cajón', 'Para tener cambio'),
  cajon.abrir('gasto', 'gasto', 'Registrar un gasto', 'Renta, luz, sueldos', 'F9'),
  cajon.abrir('ingreso', 'ingreso', 'Registrar un ingreso que no es venta', 'Recargas y servicios', 'F10'),

  { ...asistente.panel('asistente', 'Abrir o cerrar el asistente', 'Preguntas', 'F1'), enPanel: true },

  {
    ...pantalla.ficha(['modo-discreto', 'Tapar costos y ganancias', 'Modo discreto', 'Ctrl+D']),
    tipo: 'ajuste',
    seccion: 'ui',
    campo: 'modoDiscreto',
  },
  {
    ...pantalla.ficha(['efecto-vidrio', 'Efecto vidrio', 'Desenfoque']),
    tipo: 'rendimiento',
    campo: 'vidrio',
  },
];

/** Los que alguien puede cambiar: la tecla del asistente no se ofrece. */
export const ATAJOS_CONFIGURABLES: readonly Atajo[] = ATAJOS.filter(({ id }) => id !== 'asistente');

/**
 * A Set keeps the order of first appearance, so the groups come out as they do in ATAJOS. It
 * includes the assistant's group, which has no row in ATAJOS_CONFIGURABLES.
 */
export const GRUPOS_DE_ATAJOS: readonly string[] = [...new Set(ATAJOS.map((a) => a.grupo))];

/**
 * From id to factory key, with "" for those that have none, so every action has an entry.
 */
export const ATAJOS_DE_FABRICA: Readonly<Record<string, string>> = Object.fromEntries(
  ATAJOS.map((a) => [a.id, a.tecla]),
);

/**
 * One explanation shared by the four zoom combinations. Its "−" is a typographic sign for reading;
 * the map key 'Ctrl+-' uses the plain hyphen.
 */
const ZOOM = 'Ctrl+0, Ctrl+= y Ctrl+− son el zoom de la ventana.';

/** Las que nunca pueden ser atajo, con lo que se le explica a quien las elige. */
export const COMBOS_RESERVADOS: ReadonlyMap<string, string> = new Map([
  ['Escape', 'Escape cierra las ventanas y cancela lo que esté a medias.'],
  ['Enter', 'Enter cobra en el mostrador y confirma en cada ventana.'],
  ['Tab', 'Tab recorre los campos de la pantalla.'],
  ['Shift+Tab', 'Shift+Tab recorre los campos de regreso.'],
  ['Backspace', 'Backspace borra lo que se está escribiendo.'],
  ['Delete', 'Suprimir borra lo que se está escribiendo.'],
  ['F11', 'F11 se la queda Windows para la pantalla completa.'],
  ['F12', 'F12 se la queda el sistema para sus herramientas.'],
  ['Ctrl+R', 'Ctrl+R recarga la ventana: a media venta se perdería el ticket.'],
  ['Ctrl+Shift+R', 'Ctrl+Shift+R recarga la ventana.'],
  ['Alt+F4', 'Alt+F4 cierra la ventana de la aplicación.'],
  ['Ctrl+W', 'Ctrl+W cierra la ventana de la aplicación.'],
  ['Ctrl+Q', 'Ctrl+Q cierra la aplicación entera.'],
  ['Ctrl+Shift+I', 'Ctrl+Shift+I abre las herramientas del sistema.'],
  ['Ctrl+0', ZOOM],
  ['Ctrl+=', ZOOM],
  ['Ctrl++', ZOOM],
  ['Ctrl+-', ZOOM],
]);

/** Solas mueven la pantalla o el cursor: no pueden usarse sin Ctrl. */
export const TECLAS_CON_CTRL: ReadonlySet<string> = new Set([
  'Espacio',
  'Arriba',
  'Abajo',
  'Izquierda',
  'Derecha',
  'Home',
  'End',
  'PageUp',
  'PageDown',
  'Insert',
]);
