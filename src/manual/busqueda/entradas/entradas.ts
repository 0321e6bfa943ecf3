import { ENTRADAS_DE_ABASTECIMIENTO } from './abastecimiento.datos.ts';
import type { EntradaFija } from './deSeccion.ts';
import { ENTRADAS_DIARIAS } from './diarias.datos.ts';
import { ENTRADAS_DE_FIADO } from './fiado.datos.ts';
import { ENTRADAS_DE_FLUJO_DE_CAJA, ENTRADAS_DE_HISTORIAL } from './flujoDeCaja.datos.ts';
import { ENTRADAS_DE_INVENTARIO } from './inventario.datos.ts';
import {
  ENTRADAS_DE_EMPLEADOS,
  ENTRADAS_DE_RESUMEN,
  ENTRADAS_DE_SUCURSALES,
  ENTRADAS_DEL_MANUAL,
} from './otras.datos.ts';
import { ENTRADAS_DE_PUNTO_DE_VENTA } from './pos.datos.ts';
import { ENTRADAS_DE_REPORTES } from './reportes.datos.ts';

/** Todo lo que se hace o se ve y tiene nombre propio. */
export const ENTRADAS_DE_ACCION: readonly EntradaFija[] = [
  ...ENTRADAS_DE_INVENTARIO,
  ...ENTRADAS_DE_PUNTO_DE_VENTA,
  ...ENTRADAS_DE_FIADO,
  ...ENTRADAS_DE_ABASTECIMIENTO,
  ...ENTRADAS_DE_FLUJO_DE_CAJA,
  ...ENTRADAS_DE_REPORTES,
  ...ENTRADAS_DE_RESUMEN,
  ...ENTRADAS_DE_EMPLEADOS,
  ...ENTRADAS_DE_SUCURSALES,
  ...ENTRADAS_DEL_MANUAL,
  ...ENTRADAS_DE_HISTORIAL,
  ...ENTRADAS_DIARIAS,
];

/** Con qué más se busca una sección: en Empleados se le pone otra contraseña a quien la olvidó. */
export const CLAVES_DE_SECCION: ReadonlyMap<string, string> = new Map([
  ['empleados', 'contrasena olvide olvido'],
  ['fiado', 'quien me debe deben'],
]);

/** Cómo se pide una sección, además de por su nombre y lo que ella dice de sí misma. */
export const DICHO_DE_SECCION: ReadonlyMap<string, string> = new Map([
  ['resumen', 'inicio hoy como voy cuanto vendi gane llevo'],
  ['pos', 'vender mostrador cobrar cobrarle cobro venta hacerle atender no deja puedo'],
  ['fiado', 'dinero apuntar anotar fiar fie fiarle vecino vecina cuaderno apuntame apunteme cuanto'],
  ['inventario', 'mis productos mercancia cuanto queda tengo'],
  [
    'reportes',
    'ventas vendi gane ganancia ayer hoy semana mes cuanto quien debe deben lunes martes miercoles jueves viernes sabado domingo',
  ],
  ['empleados', 'mi gente muchachos ayudantes cajera correr despedir quitar'],
  [
    'manual',
    'como se usa ayuda tutorial aprender enseñar explicar instrucciones no entiendo empiezo empezar hago hacer primero',
  ],
  ['sucursales', 'otra tienda'],
  [
    'cuenta',
    'cambiar mi contraseña correo cerrar sesión salir irme cuanto vendi yo mis ventas olvide olvido clave acuerdo no hoy ayer semana',
  ],
]);

/** Lo que se ofrece antes de escribir nada. */
export const LO_MAS_USADO: readonly string[] = [
  'inv-nuevo',
  'inv-reabastecer',
  'inv-merma',
  'fc-corte',
  'pos-devolucion',
  'rp-comparar',
];
