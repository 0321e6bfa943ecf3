import type { EntradaFija } from './deSeccion.ts';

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
];
