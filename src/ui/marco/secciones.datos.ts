/*
 * Describes the sections of the app as plain data: an ordered list for the menu and three entries
 * kept apart from it. They all share one shape, so the same code can handle a section from either
 * place.
 */
import {
  IconBook,
  IconBox,
  IconCart,
  IconCash,
  IconChart,
  IconGear,
  IconManual,
  type Icono,
  IconResumen,
  IconSucursales,
  IconTruck,
  IconUsers,
} from '../iconos/iconos';

export interface Seccion {
  /**
   * Tells sections apart; the icon can't, because two of them share one.
   */
  readonly id: string;
  readonly nombre: string;
  readonly desc: string;
  /**
   * Holds the icon itself, not a drawn element, so whoever shows the section decides how to render
   * it.
   */
  readonly icon: Icono;
}

/** En el orden del riel, del menú y del buscador. */
export const SECCIONES_DEL_MENU: readonly Seccion[] = [
  {
    id: 'resumen',
    nombre: 'Resumen y estadísticas',
    desc: 'Todo tu negocio en una pantalla',
    icon: IconResumen,
  },
  { id: 'pos', nombre: 'Punto de venta', desc: 'Cobrar al cliente', icon: IconCart },
  { id: 'fiado', nombre: 'Fiado', desc: 'La libreta de deudas', icon: IconBook },
  { id: 'inventario', nombre: 'Inventario', desc: 'Lo que hay en la tienda', icon: IconBox },
  {
    id: 'abastecimiento',
    nombre: 'Abastecimiento',
    desc: 'Qué falta traer, a quién se le compra y qué te pidieron',
    icon: IconTruck,
  },
  {
    id: 'flujo-caja',
    nombre: 'Flujo de caja',
    desc: 'Por dónde entró y salió el dinero',
    icon: IconCash,
  },
  { id: 'reportes', nombre: 'Reportes', desc: 'Cómo va el negocio', icon: IconChart },
  { id: 'empleados', nombre: 'Empleados', desc: 'Quién atiende, sus turnos y sus cortes', icon: IconUsers },
  {
    id: 'manual',
    nombre: 'Manual',
    desc: 'Cómo se hace cada cosa en Tarvi, explicado con voz',
    icon: IconManual,
  },
];

/**
 * Outside the list, so code that walks the menu doesn't find it and has to name it.
 */
export const SECCION_SUCURSALES: Seccion = {
  id: 'sucursales',
  nombre: 'Más sucursales',
  desc: 'La llave de tu tienda y las computadoras donde está abierta',
  icon: IconSucursales,
};

/**
 * Its id is the same text usePrimerArranque hands to puede before offering step 2.
 */
export const SECCION_CONFIGURACION: Seccion = {
  id: 'configuracion',
  nombre: 'Configuración',
  desc: 'Los números con los que trabaja el sistema',
  icon: IconGear,
};

/**
 * Uses the same icon as "empleados"; only the id and the texts differ.
 */
export const SECCION_CUENTA: Seccion = {
  id: 'cuenta',
  nombre: 'Mi cuenta',
  desc: 'Tu nombre, tu contraseña y tus cortes de caja',
  icon: IconUsers,
};
