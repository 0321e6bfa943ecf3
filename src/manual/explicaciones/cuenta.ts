/*
 * Builds the Manual topic on the store key and the other computers. Each explanation goes through
 * crearExplicacion with the module 'sucursales', so its steps stay as written, without the
 * closed-caja step that 'pos' gets in front. The steps are plain data put together when the module
 * loads. Renaming, messaging and deactivating share one step maker and differ in button label and
 * spoken text, while the two explanations about the key share a condition and its fallback.
 */
import { AGREGAR_OTRA_COMPUTADORA, LA_LLAVE, TUS_COMPUTADORAS } from '../../tutoriales/comunes/secciones.ts';
import { alumbrarEn, buscado } from '../../tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

/** La tienda de prueba no tiene llave. */
const YA_HAY_LLAVE = [LA_LLAVE, { sin: '.aviso-prueba' }];
/**
 * The fallback for both steps that test YA_HAY_LLAVE, so one edit here changes 'otra-compu' and
 * 'llave' together. It has no condition of its own, which makes it the end of the chain. It still
 * points at the place of the key, so the user learns where to look later.
 */
const AUN_SIN_LLAVE: PasoDeTutorial = {
  di: 'Aquí va a estar la llave de tu tienda. Sale cuando ya es la de verdad, no la de prueba.',
  foco: LA_LLAVE,
};

/** Lo que se hace con un botón de cada computadora. `di` dice "tocas". */
const enUnaComputadora = (boton: string, di: string): PasoDeTutorial => ({
  si: '.suc2-equipo',
  di,
  foco: TUS_COMPUTADORAS,
  // Los de la computadora que se está usando pueden estar apagados.
  durante: [alumbrarEn('tocas', buscado('.suc2-equipo-acc button:enabled', boton, { opcional: true }))],
  sino: {
    di: 'Aquí salen tus computadoras cuando abres la tienda en otra, con la llave. Les cambias el nombre, les mandas mensajes o las desactivas.',
    foco: TUS_COMPUTADORAS,
  },
});

/**
 * The text given to alumbrarEn has to appear in the step's `di`: 'escribes la llave' is there word
 * for word, and so is 'tocas' in the three texts passed to enUnaComputadora. The second step of
 * 'otra-compu' has no `si`, so it does not depend on the key. It spreads AGREGAR_OTRA_COMPUTADORA
 * to add `opcional` without touching the shared object. The ids 'otra-compu' and 'llave' are also
 * keys in DICHO_DE_EXPLICACION, so renaming one here alone loses its extra phrases.
 */
export const TEMA_CUENTA: TemaDelManual = {
  id: 'cuenta',
  titulo: 'Tu cuenta y sucursales',
  desc: 'La llave de la tienda y tus otras computadoras',
  tutoriales: [
    crearExplicacion(
      'otra-compu',
      'Usar Tarvi en otra computadora',
      'sucursales',
      'otra computadora sucursal llave conectar agregar agrego poner pongo abrir abro instalar instalo caja segunda',
      [
        {
          si: YA_HAY_LLAVE,
          di: 'Para abrir tu tienda en otra computadora hace falta la llave. Está aquí, y solo tú la ves.',
          foco: LA_LLAVE,
          sino: AUN_SIN_LLAVE,
        },
        {
          di: 'En la otra computadora instalas Tarvi, escribes la llave y le pones nombre. Ya comparten el inventario, la caja y la libreta.',
          foco: { ...AGREGAR_OTRA_COMPUTADORA, opcional: true },
          durante: [alumbrarEn('escribes la llave', buscado('.suc2-dos', undefined, { opcional: true }))],
        },
      ],
    ),
    crearExplicacion(
      'renombrar-compu',
      'Cambiarle el nombre a otra computadora',
      'sucursales',
      'cambio renombrar pongo poner llamar llama equipo caja',
      [
        enUnaComputadora(
          'Cambiar nombre',
          'En la computadora que quieras, tocas Cambiar nombre. No tienes que ir a la otra: lo toma sola.',
        ),
      ],
    ),
    crearExplicacion(
      'mensaje-compu',
      'Mandarle un mensaje a otra computadora',
      'sucursales',
      'mando enviar envio escribir escribo avisar aviso recado empleado pantalla caja',
      [
        enUnaComputadora(
          'Mandar mensaje',
          'Si quieres decirle algo a quien está en la otra, tocas Mandar mensaje. Le sale en la pantalla hasta que lo lee.',
        ),
      ],
    ),
    crearExplicacion(
      'desactivar-compu',
      'Desactivar una computadora',
      'sucursales',
      'quitar quito bloquear bloqueo robaron robo perdi apagar desactivo activar activo equipo',
      [
        enUnaComputadora(
          'Desactivar',
          'Si te la roban o ya no la usas, tocas Desactivar. Ya no cobra hasta que la actives otra vez. Si estaba a medio cobro, lo deja terminar.',
        ),
      ],
    ),
    crearExplicacion(
      'llave',
      'La llave de tu tienda',
      'sucursales',
      'clave ver veo donde esta perdi recuperar recupero guardar guardo codigo descompuso borro',
      [
        {
          si: YA_HAY_LLAVE,
          di: 'Con la llave recuperas todo si la computadora se descompone, y abres tu tienda en otra. Solo tú la ves. Apúntala y guárdala bien.',
          foco: LA_LLAVE,
          sino: AUN_SIN_LLAVE,
        },
      ],
    ),
  ],
};
