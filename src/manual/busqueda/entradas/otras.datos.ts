import { pasoClic, pasoPestana } from '../../guia/pasos.ts';
import { deSeccion } from './deSeccion.ts';

export const ENTRADAS_DE_RESUMEN = deSeccion('resumen', [
  {
    id: 'res-ponte',
    tipo: 'accion',
    titulo: 'Ponte al corriente',
    k: 'dias sin sistema ventas pasadas apuntar dias anteriores',
    pasos: [],
    destino: { ancla: 'ponte' },
  },
]);

export const ENTRADAS_DE_EMPLEADOS = deSeccion('empleados', [
  {
    id: 'eq-crear',
    tipo: 'accion',
    titulo: 'Crear acceso para un empleado',
    k: 'nuevo empleado usuario contrasena permisos',
    pasos: [pasoClic('eq-crear', 'Crear nuevo acceso')],
    falta:
      'Primero crea tu acceso de dueño con «Crear mi acceso de dueño»; después ya puedes crear los de tu equipo.',
  },
  {
    id: 'eq-hoy',
    tipo: 'sub',
    titulo: 'Lo que pasó hoy en la caja',
    k: 'hoy actividad empleados',
    pasos: [pasoPestana('hoy', 'Hoy')],
  },
  {
    id: 'eq-turnos',
    tipo: 'historial',
    titulo: 'Turnos y cortes de cada empleado',
    k: 'aperturas cierres cortes de caja historial',
    pasos: [pasoPestana('turnos', 'Turnos y cortes')],
  },
  {
    id: 'eq-seguridad',
    tipo: 'sub',
    titulo: 'Seguridad del equipo',
    k: 'intentos fallidos bloqueos contrasenas',
    pasos: [pasoPestana('seguridad', 'Seguridad')],
  },
  {
    id: 'eq-avisos',
    tipo: 'sub',
    titulo: 'Avisos por correo',
    k: 'correo notificaciones abrir cerrar caja',
    pasos: [pasoPestana('avisos', 'Avisos por correo')],
  },
]);

export const ENTRADAS_DE_SUCURSALES = deSeccion('sucursales', [
  {
    id: 'suc-llave',
    tipo: 'sub',
    titulo: 'Llave de la tienda',
    k: 'otra computadora conectar sucursal copiar llave',
    pasos: [],
  },
]);
