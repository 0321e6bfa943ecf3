/*
 * Builds a tour that suits two states of the same section: a shop still without passwords and one
 * that already has them. Both step lists are always in the tour, and the si conditions on their
 * steps decide which apply to the screen at hand. The example email and password are typed and
 * then erased, and the employee form is opened and closed without saving.
 */
import {
  BORRAR_ACCESO,
  campoConEtiqueta,
  escribirContrasenaEn,
  escribirCorreoEn,
  PANTALLA_PROTEGE_CAJA,
  repetirContrasenaEn,
} from '../comunes/ejemplos.ts';
import { CAMPO_NOMBRE_DEL_EMPLEADO, CREAR_ACCESO, PASO_NOMBRE_DEL_EMPLEADO } from '../comunes/secciones.ts';
import { buscado, campoEnVentana, clicEn, enVentana, pasoCerrarSinGuardar } from '../pasos/armar.ts';
import type { PasoDeTutorial, TourDeSeccion } from '../pasos/tipos.ts';

/**
 * Shared by the step that types the example email and the one that erases it.
 */
const CORREO = campoConEtiqueta('Tu correo');
/**
 * Focused while the password is typed and again when it is erased.
 */
const CONTRASENA = campoConEtiqueta('Tu contraseña');

/**
 * The closing map puts si first and spreads the step after it, so a step with its own si would
 * keep it. BORRAR_ACCESO serves twice: as deshaz from the first typed field on, and in the last
 * step as visible actions, copied with en set to 'borro' so the shared list stays unchanged.
 */
const PASOS_PROTEGER_LA_CAJA: readonly PasoDeTutorial[] = [
  {
    di: 'Primero se protege la caja con contraseñas. Cada quien entra con la suya, y lo que vende o saca queda a su nombre.',
    foco: PANTALLA_PROTEGE_CAJA,
  },
  {
    di: 'Se empieza por ti, que eres el dueño. Aquí va tu nombre, como quieres que lo vean los demás.',
    foco: campoConEtiqueta('Tu nombre'),
  },
  {
    marca: 'acceso-ejemplo',
    deshaz: BORRAR_ACCESO,
    di: 'El correo importa: ahí te aviso si abren o cierran la caja, y te mando un código si olvidas tu contraseña. Escribo uno de ejemplo.',
    foco: CORREO,
    durante: [escribirCorreoEn('escribo')],
  },
  {
    di: 'La contraseña va dos veces, para no equivocarte. Que sea fácil de recordar para ti, y difícil de adivinar para los demás.',
    foco: [CONTRASENA, campoConEtiqueta('Repítela')],
    durante: [escribirContrasenaEn('la contraseña'), repetirContrasenaEn('dos veces')],
  },
  {
    di: 'Con este botón la tienda queda protegida, y pide contraseña para entrar. Yo no lo aprieto. Después, aquí mismo le das la suya a cada empleado.',
    foco: buscado('.page button', 'Crear mi acceso'),
  },
  {
    limpia: 'acceso-ejemplo',
    di: 'Borro lo que escribí de ejemplo.',
    foco: [CORREO, CONTRASENA],
    durante: BORRAR_ACCESO.map((accion) => ({ ...accion, en: 'borro' })),
  },
].map((paso) => ({ si: PANTALLA_PROTEGE_CAJA, ...paso }));

/**
 * Said alone when the button is disabled, and followed by 'Lo abro.' when it can be clicked.
 */
const CREARLE_ACCESO = 'A cada empleado le das su propia contraseña con este botón.';
/**
 * For example, 'hoy' gives [data-guia=tab-hoy].
 */
const pestana = (id: string) => `[data-guia=tab-${id}]`;

/**
 * The form steps require the employee name field, so they drop out when the button was disabled
 * and nothing opened. They must stay right after the click, with the closing step last, because
 * the tabs and people that follow belong to the page behind the form.
 */
const PASOS_DEL_EQUIPO: readonly PasoDeTutorial[] = [
  {
    si: '.eq-datos',
    di: 'Arriba ves cuántas personas tienen acceso, quién está trabajando, los cortes de hoy y cuánto ha faltado o sobrado en el mes.',
    foco: '.eq-datos',
  },
  {
    si: `${CREAR_ACCESO}:enabled`,
    di: `${CREARLE_ACCESO} Lo abro.`,
    foco: CREAR_ACCESO,
    durante: [clicEn('lo abro', CREAR_ACCESO)],
    // Sin internet no se puede abrir.
    sino: { si: CREAR_ACCESO, di: CREARLE_ACCESO, foco: CREAR_ACCESO },
  },
  ...[
    PASO_NOMBRE_DEL_EMPLEADO,
    {
      di: 'Luego, qué puede hacer. Empieza con cobrar, fiar y apuntar merma. Lo delicado, como ver ganancias o sacar dinero, lo decides tú.',
      foco: enVentana('.perm-presets', undefined, { opcional: true }),
    },
    {
      di: 'El teléfono y el correo son opcionales. Con el correo puede recuperar su contraseña, que va al final. Este acceso no lo creo.',
      foco: [campoEnVentana('Teléfono'), campoEnVentana('Correo')],
    },
    pasoCerrarSinGuardar(),
  ].map((paso) => ({ si: CAMPO_NOMBRE_DEL_EMPLEADO, ...paso })),
  {
    si: pestana('personas'),
    di: 'En estas pestañas están las personas, lo que pasó hoy en la caja, los turnos, la seguridad y los avisos que te llegan por correo.',
    foco: ['personas', 'hoy', 'turnos', 'seguridad', 'avisos'].map(pestana),
  },
  {
    si: '.eq-personas',
    di: 'De cada persona ves qué puede hacer y cuánto ha vendido. Si la abres, está todo lo que hizo, con su día y su hora.',
    foco: '.eq-personas',
  },
];

/** Sin contraseñas, la sección enseña a ponerlas; con ellas, a la gente. */
export const TOUR_EMPLEADOS: TourDeSeccion = {
  titulo: 'Empleados',
  pasos: [
    {
      di: 'Aquí ves quién atiende, qué puede hacer cada quien y qué hizo. Así sabes quién vendió y si el corte cuadró, aunque no estés.',
      foco: null,
    },
    ...PASOS_PROTEGER_LA_CAJA,
    ...PASOS_DEL_EQUIPO,
    {
      di: 'Si te vas unos días, deja un encargado. Puede casi todo, menos dar accesos, cambiar permisos o ver la llave. Y lo que haga queda apuntado.',
      foco: null,
    },
  ],
};
