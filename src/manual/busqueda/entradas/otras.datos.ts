/*
 * Gathers the entries of four sections with few of their own: summary, employees, manual and
 * branches. Each list goes through deSeccion with its section id and is exported apart, so that
 * ENTRADAS_DE_ACCION can place it where it wants. No row names a tarea, so none receives a permiso
 * or a destino from TAREAS; whatever an entry needs beyond its section is written in the row.
 */
import { pasoClic, pasoPestana } from '../../guia/pasos.ts';
import { deSeccion } from './deSeccion.ts';

/**
 * With no steps to follow, the destination does the work: ancla names the place inside the
 * summary. Without destino the entry would hold nothing but its section.
 */
export const ENTRADAS_DE_RESUMEN = deSeccion('resumen', [
  {
    id: 'res-ponte',
    tipo: 'accion',
    titulo: 'Ponte al corriente',
    k: 'dias sin sistema ventas pasadas apuntar dias anteriores',
    dicho: 'libreta cuaderno no anote antes viejas atrasado dias fui luz se fue',
    pasos: [],
    destino: { modulo: 'resumen', ancla: 'ponte' },
  },
]);

/**
 * Apart from creating an access, each entry just opens a tab. eq-crear carries falta because the
 * owner's own access has to exist before the team's can be created.
 */
export const ENTRADAS_DE_EMPLEADOS = deSeccion('empleados', [
  {
    id: 'eq-crear',
    tipo: 'accion',
    titulo: 'Crear acceso para un empleado',
    k: 'nuevo empleado usuario contrasena permisos',
    dicho:
      'agregar contratar contrate alguien muchacho muchacha ayudante hijo esposa cajera dar darle permiso cambiar clave poner alta sobrino hija primo hermano hermana quitar quitarle entro trabajar',
    pasos: [pasoClic('eq-crear', 'Crear nuevo acceso')],
    falta:
      'Primero crea tu acceso de dueño con «Crear mi acceso de dueño»; después ya puedes crear los de tu equipo.',
  },
  {
    id: 'eq-hoy',
    tipo: 'sub',
    titulo: 'Lo que pasó hoy en la caja',
    k: 'hoy actividad empleados',
    dicho: 'que hizo vendio cajera muchacho quien cobro revisar venta saco tomo agarro dinero quedo',
    pasos: [pasoPestana('hoy', 'Hoy')],
  },
  {
    id: 'eq-turnos',
    tipo: 'historial',
    titulo: 'Turnos y cortes de cada empleado',
    k: 'aperturas cierres cortes de caja historial',
    dicho:
      'quien abrio cerro falto dinero cajera muchacho cuanto vendio pasado ayer hora entrada salida llego',
    pasos: [pasoPestana('turnos', 'Turnos y cortes')],
  },
  {
    id: 'eq-seguridad',
    tipo: 'sub',
    titulo: 'Seguridad del equipo',
    k: 'intentos fallidos bloqueos contrasenas',
    dicho: 'cambiar olvide olvido perdi quien entro incorrecta no entrar',
    pasos: [pasoPestana('seguridad', 'Seguridad')],
  },
  {
    id: 'eq-avisos',
    tipo: 'sub',
    titulo: 'Avisos por correo',
    k: 'correo notificaciones abrir cerrar caja',
    dicho: 'avisarme avisame me llegue mensaje email',
    pasos: [pasoPestana('avisos', 'Avisos por correo')],
  },
]);

/**
 * Empty pasos is deliberate data, not a gap: the section itself is the answer.
 */
export const ENTRADAS_DEL_MANUAL = deSeccion('manual', [
  {
    id: 'manual-uso',
    tipo: 'sub',
    titulo: 'Cómo uso Tarvi',
    k: 'usar programa sistema',
    pasos: [],
  },
]);

/**
 * Also without steps, so it leads to the section and no further. The words cover both a second
 * shop and a lost or replaced device.
 */
export const ENTRADAS_DE_SUCURSALES = deSeccion('sucursales', [
  {
    id: 'suc-llave',
    tipo: 'sub',
    titulo: 'Llave de la tienda',
    k: 'otra computadora conectar sucursal copiar llave',
    dicho: 'otra tienda segunda caja poner agregar abrir perdi celular clave cambiar nueva compu pasar todo',
    pasos: [],
  },
]);
