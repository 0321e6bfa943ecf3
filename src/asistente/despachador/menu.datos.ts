/*
 * Describes the tool menu as plain data: six groups, each with an ordered list of entries built by
 * una. An entry joins the name of a tool with its label and icon and, where needed, the state the
 * till must be in and some arguments already filled in. Nothing is run or checked here: whoever
 * reads the list has to apply the caja condition and pass the argumentos along.
 */
import {
  IconArrowDown,
  IconBook,
  IconBox,
  IconCart,
  IconCash,
  IconChat,
  IconClock,
  IconEdit,
  IconFile,
  IconList,
  IconLock,
  IconMenos,
  IconNoHay,
  type Icono,
  IconPaleta,
  IconPercent,
  IconPlus,
  IconScale,
  IconSend,
  IconTag,
  IconTarjeta,
  IconTrash,
  IconTruck,
  IconUsers,
  IconX,
} from '../../ui/componentes/iconos/iconos.ts';

/**
 * The tool name does not identify an entry. In the caja group registrar_ingreso appears twice: as
 * "Meter dinero al cajón", with the till open and al_cajon set to true, and as "Registrar un
 * ingreso", with neither. A key or a search by herramienta alone would confuse the two.
 */
export interface HerramientaMenu {
  /**
   * It is a plain string, so the compiler does not catch a misspelled tool. The names are of the
   * same kind that reescribirAccion compares and returns, such as 'abrir_caja' or 'editar_dato'.
   */
  herramienta: string;
  nombre: string;
  /**
   * Icons repeat, as IconTag does for "Cambiar un precio" and "Nueva categoría", so the label has
   * to tell the entries apart.
   */
  icono: Icono;
  /** Cómo tiene que estar la caja para usarla. */
  caja?: 'abierta' | 'cerrada';
  /**
   * What choosing the entry already settles, so it need not be asked again. When absent, the entry
   * presets nothing.
   */
  argumentos?: Readonly<Record<string, unknown>>;
}

export interface GrupoHerramientas {
  /**
   * Different in each of the six groups, so it can serve as a key; nombre is the text for people.
   */
  id: string;
  nombre: string;
  herramientas: readonly HerramientaMenu[];
}

/**
 * With mas left out, the spread of {} adds no keys, so caja and argumentos are really absent
 * rather than set to undefined. Pick limits the fourth parameter to those two, which keeps a
 * literal written there from replacing the tool, the label or the icon.
 */
const una = (
  herramienta: string,
  nombre: string,
  icono: Icono,
  mas: Pick<HerramientaMenu, 'caja' | 'argumentos'> = {},
): HerramientaMenu => ({ herramienta, nombre, icono, ...mas });

/** El menú de herramientas: lo mismo que se le puede pedir al asistente, sin escribirlo. */
export const GRUPOS_HERRAMIENTAS: readonly GrupoHerramientas[] = [
  {
    id: 'inventario',
    nombre: 'Inventario',
    herramientas: [
      una('alta_producto', 'Agregar producto', IconPlus),
      una('reabastecer', 'Reabastecer', IconTruck),
      una('actualizar_precio', 'Cambiar un precio', IconTag),
      una('configurar_promocion', 'Poner una promoción', IconPercent),
      una('registrar_merma', 'Declarar merma', IconTrash),
      una('registrar_faltante', 'Anotar lo que buscaron', IconList),
      una('quitar_pedido', 'Quitar de lo que me pidieron', IconNoHay),
      una('contar_existencia', 'Contar lo que hay', IconScale),
      una('crear_categoria', 'Nueva categoría', IconTag),
      una('forma_de_venta', 'Formas de venta', IconPercent),
    ],
  },
  {
    id: 'mostrador',
    nombre: 'Mostrador',
    herramientas: [
      una('armar_ticket', 'Armar el ticket', IconCart, { caja: 'abierta' }),
      una('registrar_devolucion', 'Registrar una devolución', IconBox, { caja: 'abierta' }),
    ],
  },
  {
    id: 'fiado',
    nombre: 'Fiado y proveedores',
    herramientas: [
      una('alta_cliente', 'Nuevo cliente de fiado', IconBook),
      una('abonar_deuda', 'Recibir un abono', IconTarjeta, { caja: 'abierta' }),
      una('perdonar_deuda', 'Perdonar una deuda', IconBook),
      una('alta_proveedor', 'Nuevo proveedor', IconUsers),
      una('pagar_proveedor', 'Pagarle a un proveedor', IconTarjeta),
      una('recordar_cobro', 'Recordatorio por WhatsApp', IconChat),
    ],
  },
  {
    id: 'caja',
    nombre: 'Caja y dinero',
    herramientas: [
      una('abrir_caja', 'Abrir la caja', IconLock, { caja: 'cerrada' }),
      una('cerrar_caja', 'Corte de caja', IconCash, { caja: 'abierta' }),
      una('sacar_efectivo', 'Sacar efectivo', IconMenos, { caja: 'abierta' }),
      una('registrar_ingreso', 'Meter dinero al cajón', IconPlus, {
        caja: 'abierta',
        argumentos: { al_cajon: true },
      }),
      una('mandar_corte', 'Mandarme el corte por correo', IconSend),
      una('registrar_gasto', 'Registrar un gasto', IconArrowDown),
      una('registrar_ingreso', 'Registrar un ingreso', IconPlus),
    ],
  },
  {
    id: 'reportes',
    nombre: 'Reportes',
    herramientas: [
      una('generar_reporte_pdf', 'Crear reporte en PDF', IconFile),
      una('apuntar_dia_anterior', 'Ponte al corriente', IconClock),
    ],
  },
  {
    id: 'sistema',
    nombre: 'Tienda y sistema',
    herramientas: [
      una('editar_dato', 'Cambiar un dato', IconEdit),
      una('crear_acceso', 'Crear acceso de empleado', IconUsers),
      una('cambiar_apariencia', 'Cambiar colores y aspecto', IconPaleta),
      una('contrasena_empleado', 'Contraseña de un empleado', IconLock),
      una('eliminar_registro', 'Borrar un registro', IconTrash),
      una('usar_aparato', 'Imprimir ticket o corte, abrir cajón', IconFile),
      una('actualizar_sistema', 'Actualizar el sistema', IconArrowDown),
      una('cerrar_sesion', 'Cerrar sesión', IconX),
    ],
  },
];
