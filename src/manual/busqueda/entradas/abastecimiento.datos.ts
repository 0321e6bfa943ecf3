import { pasoClic, pasoPestana } from '../../guia/pasos.ts';
import { deSeccion } from './deSeccion.ts';

const PROVEEDORES = pasoPestana('proveedores', 'Proveedores');

export const ENTRADAS_DE_ABASTECIMIENTO = deSeccion('abastecimiento', [
  {
    id: 'abas-surtir',
    tipo: 'sub',
    titulo: 'Por surtir',
    k: 'que falta traer se acaba pedir agotado lista',
    pasos: [pasoPestana('surtir', 'Por surtir')],
  },
  {
    id: 'abas-proveedores',
    tipo: 'sub',
    titulo: 'Proveedores',
    k: 'a quien le compro lo que le debo pagar proveedor',
    pasos: [PROVEEDORES],
    permiso: 'proveedores',
  },
  {
    id: 'abas-proveedor-nuevo',
    tipo: 'accion',
    titulo: 'Nuevo proveedor',
    k: 'alta proveedor agregar distribuidor',
    pasos: [PROVEEDORES, pasoClic('abas-proveedor-nuevo', 'Nuevo proveedor')],
    permiso: 'proveedores',
  },
  {
    id: 'abas-intercambio',
    tipo: 'accion',
    titulo: 'Intercambio con el proveedor',
    k: 'cambio apartar me lo cambia defectuoso',
    pasos: [PROVEEDORES],
    destino: { vista: 'proveedores', accion: 'intercambio' },
    pideDestino: true,
    permiso: 'bajas',
  },
  {
    id: 'abas-devolucion',
    tipo: 'sub',
    titulo: 'Devoluciones al proveedor',
    k: 'regresar mercancia proveedor por atender',
    pasos: [PROVEEDORES],
    permiso: 'proveedores',
  },
  {
    id: 'abas-pidieron',
    tipo: 'sub',
    titulo: 'Lo que me pidieron',
    k: 'faltantes solicitudes clientes pidieron no tenia piden',
    pasos: [pasoPestana('pidieron', 'Lo que me pidieron')],
  },
]);
