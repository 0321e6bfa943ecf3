/*
 * Lists what can be found in the supply section: its tabs and the actions inside them. Each entry
 * joins the words that lead to it with the steps that reach it on screen. When the index is built,
 * entries whose permission the person lacks are left out, and the labels of the steps form the
 * path shown under the title.
 */
import { pasoClic, pasoPestana } from '../../guia/pasos.ts';
import { deSeccion } from './deSeccion.ts';

/**
 * The same step object serves four entries, so changing it changes the way to all of them.
 */
const PROVEEDORES = pasoPestana('proveedores', 'Proveedores');

/**
 * Each id must be unique among all the fixed entries: their prepared form is kept by id, and a
 * repeated one would get the words of the first. Those without permiso are found by whoever can
 * see the section.
 */
export const ENTRADAS_DE_ABASTECIMIENTO = deSeccion('abastecimiento', [
  {
    id: 'abas-surtir',
    tipo: 'sub',
    titulo: 'Por surtir',
    k: 'que falta traer se acaba pedir agotado lista comprar',
    dicho:
      'comprar hace falta faltan acabo acabando queda poco surtido mandado central abastos pedirle pedido tengo sin existencia agotaron agoto ya no hay',
    pasos: [pasoPestana('surtir', 'Por surtir')],
  },
  {
    id: 'abas-proveedores',
    tipo: 'sub',
    titulo: 'Proveedores',
    k: 'a quien le compro lo que le debo pagar proveedor',
    dicho: 'debo deuda pagarle pague telefono quien vende trae cuanto ya no vino llego',
    pasos: [PROVEEDORES],
    permiso: 'proveedores',
  },
  {
    id: 'abas-proveedor-nuevo',
    tipo: 'accion',
    titulo: 'Nuevo proveedor',
    k: 'alta proveedor agregar distribuidor',
    dicho: 'anotar apuntar dar registrar otro marca',
    pasos: [PROVEEDORES, pasoClic('abas-proveedor-nuevo', 'Nuevo proveedor')],
    permiso: 'proveedores',
  },
  {
    id: 'abas-intercambio',
    tipo: 'accion',
    titulo: 'Intercambio con el proveedor',
    k: 'cambio apartar me lo cambia defectuoso',
    dicho: 'producto salio mal malo echado perder caducado descompuesto roto cambien reponer',
    pasos: [PROVEEDORES],
    tarea: 'intercambio',
    pideDestino: true,
  },
  {
    id: 'abas-devolucion',
    tipo: 'sub',
    titulo: 'Devoluciones al proveedor',
    k: 'regresar mercancia proveedor por atender',
    dicho: 'devolver regresarle devolverle producto malo',
    pasos: [PROVEEDORES],
    permiso: 'proveedores',
  },
  {
    id: 'abas-pidieron',
    tipo: 'sub',
    titulo: 'Lo que me pidieron',
    k: 'faltantes solicitudes clientes pidieron no tenia piden',
    dicho: 'buscan buscaron preguntan preguntaron no tengo quieren gente algo pidio',
    pasos: [pasoPestana('pidieron', 'Lo que me pidieron')],
  },
]);
