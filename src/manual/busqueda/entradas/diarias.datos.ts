import { TAREAS } from '../../../reglas/configuracion/tareas.datos.ts';
import { pasoClic } from '../../guia/pasos.ts';
import { deSeccion, type EntradaFija } from './deSeccion.ts';
import { CORTE } from './flujoDeCaja.datos.ts';

/** Lo que se hace todos los días y no empieza en un botón que se llame así. */
export const ENTRADAS_DIARIAS: readonly EntradaFija[] = [
  {
    id: 'pos-cobrar',
    tipo: 'accion',
    titulo: 'Cobrar una venta',
    k: 'vender cobrarle atender mostrador',
    dicho: 'vendo vende hacer hacerle fiado fiar fie ticket cuenta no deja puedo',
    modulo: 'pos',
    pasos: [],
  },
  {
    id: 'sesion-cerrar',
    tipo: 'sub',
    titulo: 'Cerrar sesión',
    k: 'salir cambiar usuario',
    dicho: 'salirme salgo irme ya me voy de entrar entre otro otra persona sistema programa',
    modulo: null,
    pasos: [{ sel: '.rail-persona', rotulo: 'Pulsa tu nombre, abajo en el menú', haz: 'señalar' }],
    conContrasenas: true,
  },
  ...deSeccion('inventario', [
    {
      id: 'inv-recibir',
      tipo: 'accion',
      titulo: 'Recibir mercancía',
      k: 'ya llego llegaron entrega pedido',
      pasos: [pasoClic('inv-reabastecer', TAREAS.reabastecer.nombre)],
      tarea: 'reabastecer',
    },
  ]),
  ...deSeccion('flujo-caja', [
    {
      id: 'fc-contar',
      tipo: 'accion',
      titulo: 'Contar el dinero',
      k: 'caja cajon efectivo',
      pasos: [CORTE, pasoClic('fc-corte', TAREAS['cerrar-caja'].nombre)],
      tarea: 'cerrar-caja',
    },
  ]),
];
