/*
 * Builds the Manual topic on staff: passwords, permissions, activity, turns and email notices.
 * What many steps say depends on whether the store already has passwords. They test for something
 * on the page, such as the list of people, a tab or an enabled button, and their `sino` explains
 * what to do first. That fallback is often primeroTuAcceso, which carries its own condition and so
 * applies just while the protect screen is there. Each explanation uses the module 'empleados', so
 * crearExplicacion passes the steps through unchanged.
 */
import {
  campoConEtiqueta,
  PANTALLA_PROTEGE_CAJA,
  PASOS_ACCESO_DE_EJEMPLO,
} from '../../tutoriales/comunes/ejemplos.ts';
import {
  CAMPO_NOMBRE_DEL_EMPLEADO,
  CREAR_ACCESO,
  PASO_NOMBRE_DEL_EMPLEADO,
} from '../../tutoriales/comunes/secciones.ts';
import {
  alumbrarEn,
  buscado,
  clicEn,
  enVentana,
  pasoCerrarSinGuardar,
} from '../../tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

/**
 * Serves as both `si` and `foco` in 'permisos' and 'lo-que-hizo', so the step that talks about
 * touching a person is chosen when there is a list to light up. Without the list, those steps fall
 * back to primeroTuAcceso, each with its own sentence.
 */
const PERSONAS = '.eq-personas';
/**
 * A CSS selector list: the comma means either the people list or the page's h2 will match. It is
 * for steps without a `si`, such as the two in 'encargado' and the last one in 'proteger', which
 * are told with or without a list and still need something to point at. It repeats the class held
 * in PERSONAS, so a change to that class has to be made in both.
 */
const PERSONAS_O_TITULO = '.eq-personas, .page h2';
/**
 * pestana('avisos') gives [data-guia=tab-avisos]. The value goes unquoted, so an id has to be made
 * of plain identifier characters; a space or a dot would make the selector invalid.
 * 'pestanas-empleados' passes this function straight to map, which also hands over the index and
 * the array. They are ignored because there is one parameter, but a second one added here would
 * start receiving 0, 1, 2 and so on.
 */
const pestana = (id: string) => `[data-guia=tab-${id}]`;

/** Mientras la tienda no tiene contraseñas. `di` dice "este botón". */
const primeroTuAcceso = (di: string): PasoDeTutorial => ({
  si: PANTALLA_PROTEGE_CAJA,
  di,
  foco: PANTALLA_PROTEGE_CAJA,
  durante: [alumbrarEn('este botón', buscado('.page button', 'Crear mi acceso'))],
});

/**
 * In 'acceso' the order of the tests matters. An enabled CREAR_ACCESO gets the click; failing
 * that, the protect screen gets primeroTuAcceso; the bare CREAR_ACCESO comes last, so it catches
 * the button that is present but disabled and blames the internet. The later steps about the form
 * test CAMPO_NOMBRE_DEL_EMPLEADO, and pasoCerrarSinGuardar is spread first so that this `si` wins.
 * In 'turnos-empleado', `marca`, `cuando` and `limpia` must hold the same word: the `sino` sets no
 * mark, so "Regreso a las personas" belongs to the path that entered the tab.
 */
export const TEMA_EMPLEADOS: TemaDelManual = {
  id: 'empleados',
  titulo: 'Empleados',
  desc: 'Accesos, permisos y lo que hizo cada quien',
  tutoriales: [
    crearExplicacion(
      'proteger',
      'Proteger la caja con contraseña',
      'empleados',
      'contrasena acceso dueño proteger seguridad poner pongo clave cuidar cuido robar',
      [
        {
          si: PANTALLA_PROTEGE_CAJA,
          di: 'Aquí le pones contraseña a la caja. Se empieza por ti, que eres el dueño. Primero va tu nombre, como quieres que lo vean los demás.',
          foco: PANTALLA_PROTEGE_CAJA,
          durante: [alumbrarEn('tu nombre', campoConEtiqueta('Tu nombre'))],
        },
        ...PASOS_ACCESO_DE_EJEMPLO,
        {
          di: 'Con la caja protegida, cada quien entra con su contraseña. Y cada venta, cada corte y cada cambio queda a su nombre.',
          foco: PERSONAS_O_TITULO,
        },
      ],
    ),
    crearExplicacion(
      'acceso',
      'Darle acceso a un empleado',
      'empleados',
      'empleado acceso nuevo crear usuario cajero doy dar agregar agrego contrasena contratar ayudante',
      [
        {
          si: `${CREAR_ACCESO}:enabled`,
          di: 'A cada empleado le das su propia contraseña. Toco Crear nuevo acceso.',
          foco: CREAR_ACCESO,
          durante: [clicEn('toco', CREAR_ACCESO)],
          sino: {
            ...primeroTuAcceso(
              'Primero creas tu acceso, el de dueño, con este botón. Después, aquí mismo, le das el suyo a cada empleado.',
            ),
            sino: {
              si: CREAR_ACCESO,
              di: 'Con este botón le das su contraseña a cada empleado. Ahorita no se puede, porque hace falta internet.',
              foco: CREAR_ACCESO,
            },
          },
        },
        PASO_NOMBRE_DEL_EMPLEADO,
        {
          si: CAMPO_NOMBRE_DEL_EMPLEADO,
          di: 'Luego, qué puede hacer. Ya viene con cobrar, fiar y apuntar merma. Tú le pones o le quitas. Al final va su contraseña.',
          foco: enVentana('.perm-presets', undefined, { opcional: true }),
        },
        { ...pasoCerrarSinGuardar(), si: CAMPO_NOMBRE_DEL_EMPLEADO },
      ],
    ),
    crearExplicacion(
      'permisos',
      'Cambiar los permisos de alguien',
      'empleados',
      'permisos que puede hacer encargado control cambio quitar quito dar doy empleado dejar dejo prohibir',
      [
        {
          si: PERSONAS,
          di: 'Tocas a la persona y se abre su ficha. Ahí está el botón de Permisos, y se los cambias cuando quieras.',
          foco: PERSONAS,
          sino: primeroTuAcceso(
            'Cada empleado tiene sus propios permisos. Para dárselos, primero creas tu acceso de dueño, con este botón.',
          ),
        },
        {
          di: 'A quien le tengas confianza le puedes dejar casi todo. Dar accesos, cambiar permisos y ver la llave, eso nada más tú.',
          foco: PERSONAS_O_TITULO,
        },
      ],
    ),
    crearExplicacion(
      'lo-que-hizo',
      'Ver lo que hizo un empleado',
      'empleados',
      'que hizo historial empleado actividad veo revisar reviso vigilar vendio quien',
      [
        {
          si: PERSONAS,
          di: 'Tocas a la persona, y en Lo que hizo está cada venta, cada corte, cada merma y cada cambio, con su día y su hora.',
          foco: PERSONAS,
          sino: primeroTuAcceso(
            'Cuando cada quien entre con su contraseña, aquí ves lo que hizo y a qué hora. Empieza por crear la tuya, con este botón.',
          ),
        },
      ],
    ),
    crearExplicacion(
      'avisos',
      'Recibir avisos de la caja por correo',
      'empleados',
      'avisos correo email caja abrir cerrar recibo avisar avisen mandar notificaciones abren cierran',
      [
        {
          si: pestana('avisos'),
          di: 'Abro Avisos por correo. Ahí dices si quieres que te escriba cuando un empleado abre la caja, o cuando la cierra.',
          foco: pestana('avisos'),
          durante: [
            clicEn('abro', pestana('avisos')),
            alumbrarEn('ahí dices', buscado('.page .ajuste', undefined, { todos: true, opcional: true })),
          ],
          sino: {
            si: PANTALLA_PROTEGE_CAJA,
            di: 'Al crear tu acceso de dueño pones aquí tu correo. Ahí te escribo cuando un empleado abre o cierra la caja.',
            foco: campoConEtiqueta('Tu correo'),
          },
        },
      ],
    ),
    crearExplicacion(
      'pestanas-empleados',
      'Lo que ves en Empleados',
      'empleados',
      'empleados pestañas hoy turnos seguridad avisos',
      [
        {
          si: pestana('personas'),
          di: 'Aquí ves a las personas, lo que pasó hoy en la caja, los turnos de cada quien, la seguridad y los avisos que te llegan por correo.',
          foco: ['personas', 'hoy', 'turnos', 'seguridad', 'avisos'].map(pestana),
          durante: [
            alumbrarEn('a las personas', pestana('personas')),
            alumbrarEn('lo que pasó', pestana('hoy')),
            alumbrarEn('los turnos', pestana('turnos')),
            alumbrarEn('la seguridad', pestana('seguridad')),
            alumbrarEn('los avisos', pestana('avisos')),
          ],
          sino: primeroTuAcceso(
            'Aquí vas a ver a tu gente, sus turnos y lo que pasa en la caja. Para eso, primero creas tu acceso con este botón.',
          ),
        },
      ],
    ),
    crearExplicacion(
      'turnos-empleado',
      'Los turnos y cortes de cada empleado',
      'empleados',
      'turno corte ver veo falto sobro dinero faltante cuadro vendio cuanto quien',
      [
        {
          si: pestana('turnos'),
          marca: 'turnos',
          deshaz: [{ clic: pestana('personas') }],
          di: 'Entro a Turnos y cortes. Ahí está cuánto vendió cada quien en su turno, y si le faltó o le sobró dinero.',
          foco: pestana('turnos'),
          durante: [clicEn('entro', pestana('turnos'))],
          sino: primeroTuAcceso(
            'Los turnos salen cuando cada quien entra con su contraseña. Empieza por crear la tuya, con este botón.',
          ),
        },
        {
          cuando: 'turnos',
          limpia: 'turnos',
          di: 'Regreso a las personas.',
          foco: pestana('personas'),
          durante: [clicEn('regreso', pestana('personas'))],
        },
      ],
    ),
    crearExplicacion(
      'encargado',
      'Dejar a un encargado cuando te ausentas',
      'empleados',
      'dejo vacaciones salgo salir viaje confianza permisos todo sin mi me voy no estoy',
      [
        {
          di: 'Si te vas unos días, deja a alguien de confianza. Puede cobrar, fiar, surtir y hacer el corte. Si quieres, hasta ver las ganancias.',
          foco: PERSONAS_O_TITULO,
        },
        {
          di: 'Dar accesos, cambiar permisos y la llave siguen siendo tuyos. Y todo lo que haga queda en Lo que hizo, con su día y su hora.',
          foco: PERSONAS_O_TITULO,
        },
      ],
    ),
    crearExplicacion(
      'mi-cuenta',
      'Mi cuenta, si eres empleado',
      'empleados',
      'cambiar cambio contrasena nombre ver veo mis cortes ventas perfil',
      [
        {
          di: 'Cuando entra un empleado, aquí abajo le sale Mi cuenta. Ahí cambia su nombre y su contraseña, y ve sus cortes y lo que ha vendido.',
          foco: '.rail-foot',
        },
      ],
    ),
  ],
};
