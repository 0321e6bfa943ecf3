import { EJEMPLOS_DE_PRODUCTO } from '../../reglas/tutorial/ejemplos.datos.ts';
import { buscado, escribirEn } from '../pasos/armar.ts';
import type {
  AccionDeTutorial,
  AccionEnFrase,
  Buscado,
  ObjetivoDeTutorial,
  PasoDeTutorial,
} from '../pasos/tipos.ts';

const nombreDeEjemplo = (tipo: keyof typeof EJEMPLOS_DE_PRODUCTO) =>
  EJEMPLOS_DE_PRODUCTO[tipo](new Date()).nombre;

/** Cómo se le dice a cada producto de ejemplo, y el nombre con que aparece. */
export const EJEMPLOS_POR_TIPO = {
  granel: { que: 'un producto que se vende por kilo', nombre: nombreDeEjemplo('granel') },
  formas: { que: 'un producto que se vende de varias formas', nombre: nombreDeEjemplo('formas') },
};

export const graficaDentro = (dentro: ObjetivoDeTutorial): Buscado =>
  buscado('.mesa-grafica', undefined, { dentro });

/** La rebanada de cada forma de pago, cuando la frase la nombra. */
export const rebanadasDePago = (en: ObjetivoDeTutorial): AccionEnFrase[] =>
  ['Efectivo', 'Tarjeta', 'Transferencia', 'Fiado'].map((nombre) => ({
    en: nombre,
    serie: { en, nombre, opcional: true },
  }));

const conVentas = (paso: PasoDeTutorial, entrada: string): PasoDeTutorial => ({
  ...paso,
  di: `${entrada} ${paso.di ?? ''}`,
  haz: [{ simula: 'ventas' }, ...(paso.haz ?? [])],
});

/** Un paso que habla de una gráfica. Si no está dibujada (`si`) es que no hay ventas: primero pone unas de ejemplo. */
export const conVentasDeEjemplo = (paso: PasoDeTutorial, si: ObjetivoDeTutorial): PasoDeTutorial => ({
  ...paso,
  si,
  sino: {
    ...conVentas(paso, 'Aún no tienes ventas: pongo una semana de ejemplo, que no se guarda.'),
    si: { nohay: 'ventas' },
    sino: conVentas(paso, 'Aquí aún no hay ventas: pongo unas de ejemplo, que no se guardan.'),
  },
});

export const PANTALLA_PROTEGE_CAJA: Buscado = buscado('.page h2', 'Protege tu caja');
export const campoConEtiqueta = (texto: string): Buscado => buscado('label.field', texto);
export const entradaConEtiqueta = (texto: string): Buscado =>
  buscado('input', undefined, { dentro: campoConEtiqueta(texto) });

const CORREO = entradaConEtiqueta('Tu correo');
const CONTRASENA = entradaConEtiqueta('Tu contraseña');
const REPETIDA = entradaConEtiqueta('Repítela');
const CONTRASENA_DE_EJEMPLO = 'MiTienda2580';

export const escribirCorreoEn = (cuando: string) => escribirEn(cuando, CORREO, 'mitienda@ejemplo.mx');
export const escribirContrasenaEn = (cuando: string) => escribirEn(cuando, CONTRASENA, CONTRASENA_DE_EJEMPLO);
export const repetirContrasenaEn = (cuando: string) => escribirEn(cuando, REPETIDA, CONTRASENA_DE_EJEMPLO);

/** Deja como estaba lo que se escribió para crear el acceso del dueño: su correo ya venía puesto. */
export const BORRAR_ACCESO: readonly AccionDeTutorial[] = [CORREO, CONTRASENA, REPETIDA].map((escribe) => ({
  escribe,
  valor: { comoEstaba: true },
}));

/** La primera pantalla de Empleados, cuando la tienda todavía no tiene contraseñas. */
export const PASOS_ACCESO_DE_EJEMPLO: readonly PasoDeTutorial[] = [
  {
    si: PANTALLA_PROTEGE_CAJA,
    marca: 'acceso-ejemplo',
    deshaz: BORRAR_ACCESO,
    di: 'Escribo un correo de ejemplo: ahí te llegan los avisos de la caja. Luego la contraseña, y otra vez para no equivocarse.',
    foco: [campoConEtiqueta('Tu correo'), campoConEtiqueta('Tu contraseña'), campoConEtiqueta('Repítela')],
    durante: [
      escribirCorreoEn('un correo'),
      escribirContrasenaEn('la contraseña'),
      repetirContrasenaEn('otra vez'),
    ],
  },
  {
    cuando: 'acceso-ejemplo',
    limpia: 'acceso-ejemplo',
    di: 'Con este botón la tienda queda protegida. Yo no lo aprieto: borro lo que escribí.',
    foco: buscado('.page button', 'Crear mi acceso'),
    durante: BORRAR_ACCESO.map((accion) => ({ ...accion, en: 'borro' })),
  },
];
