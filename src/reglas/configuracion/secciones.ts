import type { IdPermiso } from './permisos.datos.ts';

interface FilaDeSeccion {
  id: string;
  nombre: string;
  desc: string;
  /** Página de márgenes angostos. */
  tight?: true;
  /** La pantalla dibuja su propia barra de arriba. */
  sinTopbar?: true;
}

const MENU = [
  { id: 'resumen', nombre: 'Resumen y estadísticas', desc: 'Todo tu negocio en una pantalla' },
  { id: 'pos', nombre: 'Punto de venta', desc: 'Cobrar al cliente', tight: true, sinTopbar: true },
  { id: 'fiado', nombre: 'Fiado', desc: 'La libreta de deudas' },
  { id: 'inventario', nombre: 'Inventario', desc: 'Lo que hay en la tienda' },
  {
    id: 'abastecimiento',
    nombre: 'Abastecimiento',
    desc: 'Qué falta traer, a quién se le compra y qué te pidieron',
  },
  { id: 'flujo-caja', nombre: 'Flujo de caja', desc: 'Por dónde entró y salió el dinero' },
  { id: 'reportes', nombre: 'Reportes', desc: 'Cómo va el negocio' },
  { id: 'empleados', nombre: 'Empleados', desc: 'Quién atiende, sus turnos y sus cortes' },
  { id: 'manual', nombre: 'Manual', desc: 'Cómo se hace cada cosa en Tarvi, explicado con voz' },
] as const satisfies readonly FilaDeSeccion[];

export type IdSeccion = (typeof MENU)[number]['id'] | 'sucursales' | 'configuracion' | 'cuenta';

export interface Seccion extends FilaDeSeccion {
  id: IdSeccion;
}

/** En el orden del menú y del buscador. */
export const SECCIONES_DEL_MENU: readonly Seccion[] = MENU;

export const SECCION_SUCURSALES: Seccion = {
  id: 'sucursales',
  nombre: 'Más sucursales',
  desc: 'La llave de tu tienda y las computadoras donde está abierta',
};
export const SECCION_CONFIGURACION: Seccion = {
  id: 'configuracion',
  nombre: 'Configuración',
  desc: 'Los números con los que trabaja el sistema',
};
export const SECCION_CUENTA: Seccion = {
  id: 'cuenta',
  nombre: 'Mi cuenta',
  desc: 'Tu nombre, tu contraseña y tus cortes de caja',
};

export const SECCIONES: readonly Seccion[] = [
  ...SECCIONES_DEL_MENU,
  SECCION_SUCURSALES,
  SECCION_CONFIGURACION,
  SECCION_CUENTA,
];

export const MODULOS_DEL_DUENO: readonly string[] = ['empleados', 'sucursales'];

export const PERMISO_DE_MODULO: ReadonlyMap<string, IdPermiso> = new Map([
  ['resumen', 'reportes'],
  ['reportes', 'reportes'],
  ['configuracion', 'configuracion'],
]);

export type Puede = (permiso: IdPermiso) => boolean;

export function puedeVerModulo(modulo: string, esDueno: boolean, puede: Puede = () => false): boolean {
  if (!SECCIONES.some((s) => s.id === modulo)) return false;
  // El dueño lleva sus datos en la configuración, no en "Mi cuenta".
  if (esDueno) return modulo !== 'cuenta';
  if (MODULOS_DEL_DUENO.includes(modulo)) return false;
  const permiso = PERMISO_DE_MODULO.get(modulo);
  return !permiso || puede(permiso);
}

export interface QuienPasa {
  esDueno: boolean;
  puede: Puede;
  cobroEnCurso: boolean;
}

/** Por qué no se puede pasar de una sección a otra en este momento, o null. */
export function porQueNoPasa(
  modulo: string,
  actual: string,
  { esDueno, puede, cobroEnCurso }: QuienPasa,
): string | null {
  if (!puedeVerModulo(modulo, esDueno, puede))
    return MODULOS_DEL_DUENO.includes(modulo)
      ? 'Esta sección es solo del dueño.'
      : 'No tienes permiso para esta sección. Pídeselo al dueño.';
  return cobroEnCurso && modulo !== actual
    ? 'Termina el cobro que tienes abierto antes de cambiar de módulo.'
    : null;
}

export const seccionInicial = (esDueno: boolean): IdSeccion => (esDueno ? 'resumen' : 'pos');

/** Lo que va al pie del menú: una entrada principal y, a veces, otra. */
export function seccionesAlPie(
  esDueno: boolean,
  puede?: Puede,
): { principal: Seccion; extra: Seccion | null } {
  if (esDueno) return { principal: SECCION_CONFIGURACION, extra: SECCION_SUCURSALES };
  const configura = puedeVerModulo('configuracion', false, puede);
  return { principal: SECCION_CUENTA, extra: configura ? SECCION_CONFIGURACION : null };
}

/** Las secciones a las que esta persona puede ir, en el orden del menú y luego las del pie. */
export const seccionesVisibles = (esDueno: boolean, puede?: Puede): Seccion[] =>
  SECCIONES.filter((s) => puedeVerModulo(s.id, esDueno, puede));
