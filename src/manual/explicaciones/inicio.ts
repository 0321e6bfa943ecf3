/*
 * Gives the first lessons for someone new: moving around, finding things, controlling the voice,
 * working offline and telling the practice shop from the real one. Steps open the menu, type in
 * the search box or light up parts of the frame when certain words of the sentence are spoken.
 * What a lesson opens or types is put back later in the same lesson, or by its deshaz. Two lessons
 * also visit the keyboard settings through pasosEnConfiguracion, which receives one sentence that
 * announces the trip and another that gives the advice without it.
 */
import {
  ADELANTAR,
  BARRA,
  BUSCADOR_GENERAL,
  DEJAR_EL_BUSCADOR,
  PAUSA,
  RETROCEDER,
  TERMINAR,
} from '../../tutoriales/comunes/marco.ts';
import { anclaDeAjuste, pasosEnConfiguracion } from '../../tutoriales/comunes/secciones.ts';
import { alumbrarEn, buscado, escribirEn } from '../../tutoriales/pasos/armar.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

/**
 * The menu shows its names only when open, so lessons that point at its entries first use
 * menuAbierto: true. 'sin-internet' and 'demo' close it again with menuAbierto: false, the former
 * in its second step, on the word 'mensajes'.
 */
const MENU = '.rail';
/**
 * Builds the selector of one menu entry from its section key: 'pos' gives [data-guia=menu-pos].
 * The key is the internal one, not the name shown, so cash is 'flujo-caja'.
 */
const enElMenu = (seccion: string) => `[data-guia=menu-${seccion}]`;
/**
 * The part that gets framed. Typing goes to BUSCADOR_GENERAL instead, so the two are not
 * interchangeable.
 */
const BUSCADOR = '[data-guia=buscador]';
/**
 * Optional because the list of results depends on something having been typed. The first step of
 * the lesson writes 'registrar merma' before lighting it, and the second frames it while it is
 * still there. The last step reuses the actions of DEJAR_EL_BUSCADOR, adding the cue 'lo borro',
 * so the normal ending and the deshaz clean up in the same way.
 */
const RESULTADOS = buscado('.bg-lista', undefined, { opcional: true });
/**
 * Optional because the banner is absent in a real shop, and the second step of 'demo' frames it
 * without any condition. The first step does have one, written with the plain selector
 * '.aviso-prueba': if the banner is there it explains the practice shop, and otherwise its sino
 * says that what is recorded here counts and frames the page.
 */
const AVISO_DE_PRUEBA = buscado('.aviso-prueba', undefined, { opcional: true });

/**
 * All entries use 'manual' as their section, because they are about the program in general and not
 * one part of it. The steps for the settings are spread into 'menu', where they follow two steps
 * of its own, but make up the whole of 'teclas'. In 'sin-internet' the entry for branches is
 * optional, as the lesson must go on for someone whose menu lacks it. Two actions there share the
 * cue 'mensajes': one removes the frame and the other closes the menu.
 */
export const TEMA_INICIO: TemaDelManual = {
  id: 'inicio',
  titulo: 'Primeros pasos',
  desc: 'Cómo moverte por Tarvi',
  tutoriales: [
    crearExplicacion(
      'menu',
      'Moverte por las secciones',
      'manual',
      'menu izquierda secciones navegar ir entro entrar abro abrir cambio cambiar voy',
      [
        {
          di: 'Todas las secciones están en este menú. Le pasas el ratón y se abre, con sus nombres.',
          foco: MENU,
          durante: [{ en: 'se abre', menuAbierto: true }, alumbrarEn('con sus nombres', '.cajon')],
        },
        {
          di: 'Para entrar a una, la tocas. Toco Inventario, y ya estamos ahí.',
          foco: enElMenu('inventario'),
          durante: [{ en: 'toco', menu: 'inventario' }],
        },
        ...pasosEnConfiguracion(
          'atajos',
          'Muchas tienen también su número en el teclado. Cuál es cuál está en Configuración. Te llevo.',
          'Muchas tienen también su número en el teclado. Con el uno, por ejemplo, vas al Punto de venta.',
          [
            {
              di: 'Aquí está la tecla de cada una: la del Punto de venta, la del Inventario. Si no te acomoda, la cambias.',
              durante: [
                alumbrarEn('la del punto', anclaDeAjuste('Punto de venta')),
                alumbrarEn('la del inventario', anclaDeAjuste('Inventario')),
              ],
            },
          ],
        ),
      ],
    ),
    crearExplicacion(
      'buscador',
      'Encontrar cualquier cosa con el buscador',
      'manual',
      'buscar encontrar ctrl k donde esta busco encuentro hallo hallar veo ver algo cosa boton',
      [
        {
          marca: 'buscador',
          deshaz: DEJAR_EL_BUSCADOR,
          di: 'Aquí arriba escribes lo que quieres hacer. También se abre con Control y K. Escribo registrar merma, y mira: ahí está.',
          foco: BUSCADOR,
          durante: [
            escribirEn('escribo', BUSCADOR_GENERAL, 'registrar merma'),
            alumbrarEn('ahí está', RESULTADOS),
          ],
        },
        {
          di: 'Aunque lo escribas mal, lo encuentro. También busco productos y clientes. Tocas lo que querías y te llevo, para que te aprendas el camino.',
          foco: RESULTADOS,
          durante: [alumbrarEn('tocas', buscado('.bg-op', undefined, { opcional: true }))],
        },
        {
          limpia: 'buscador',
          di: 'Lo borro, y queda como estaba.',
          foco: BUSCADOR,
          durante: DEJAR_EL_BUSCADOR.map((accion) => ({ ...accion, en: 'lo borro' })),
        },
      ],
    ),
    crearExplicacion(
      'tutorial',
      'Volver a escuchar el tutorial de una sección',
      'manual',
      'repetir explicacion boton tutorial ayuda repito oir oigo otra vez escucho ver explicar',
      [
        {
          di: 'Cada sección tiene arriba este botón. Lo tocas, y te la vuelvo a explicar desde el principio.',
          foco: '[data-guia=tutorial]',
        },
        {
          di: 'Mientras hablo, aquí me controlas. La barra espaciadora me pausa, la flecha derecha me adelanta, y con Escape terminamos.',
          foco: BARRA,
          durante: [
            alumbrarEn('me pausa', PAUSA),
            alumbrarEn('me adelanta', ADELANTAR),
            alumbrarEn('con escape', TERMINAR),
          ],
        },
      ],
    ),
    crearExplicacion(
      'sin-internet',
      'Trabajar sin internet',
      'manual',
      'offline sin red internet se fue vender vendo cobrar cobro usar wifi conexion no hay',
      [
        {
          di: 'Si se va el internet, tú sigues: cobras, fías y cierras la caja. Todo se guarda en esta computadora, y se sube solo cuando regresa.',
          foco: MENU,
          durante: [
            { en: 'tú sigues', menuAbierto: true },
            alumbrarEn('cobras', enElMenu('pos')),
            alumbrarEn('fías', enElMenu('fiado')),
            alumbrarEn('cierras', enElMenu('flujo-caja')),
          ],
        },
        {
          di: 'El internet solo hace falta para abrir la tienda en otra computadora, y para mandar correos o mensajes.',
          foco: null,
          durante: [
            alumbrarEn('en otra', buscado(enElMenu('sucursales'), undefined, { opcional: true })),
            { en: 'mensajes', foco: null },
            { en: 'mensajes', menuAbierto: false },
          ],
        },
      ],
    ),
    crearExplicacion(
      'teclas',
      'Las teclas que más te sirven',
      'manual',
      'teclas atajos teclado f2 f3 f4 enter escape rapido usar uso sin mouse raton',
      pasosEnConfiguracion(
        'atajos',
        'En Punto de venta, con Enter cobras, y con más y menos cambias cuántos lleva. Las demás teclas están en Configuración. Te llevo.',
        'F2 es para un producto nuevo, F3 para lo que llegó y F4 para una merma. En Punto de venta, con Enter cobras. Y con Escape cierras cualquier ventana.',
        [
          {
            di: 'Estas sirven en cualquier sección. F2 es para un producto nuevo, F3 para la mercancía que llegó y F4 para una merma.',
            durante: [
              alumbrarEn('F2', anclaDeAjuste('Dar de alta un producto')),
              alumbrarEn('F3', anclaDeAjuste('Registrar mercancía que llegó')),
              alumbrarEn('F4', anclaDeAjuste('Declarar una merma')),
            ],
          },
          {
            di: 'Con Control y K abres el buscador. Con Escape cierras cualquier ventana sin guardar. Y si quieres otra tecla, aquí la cambias.',
            foco: anclaDeAjuste('Abrir el buscador general'),
            durante: [alumbrarEn('el buscador', BUSCADOR), alumbrarEn('aquí la cambias', '.cfg-cuerpo')],
          },
        ],
      ),
    ),
    crearExplicacion(
      'herramienta-tutorial',
      'Pausar, regresar o adelantar una explicación',
      'manual',
      'parar paro detener quitar callar callo pauso repetir repito saltar salto terminar tutorial voz',
      [
        {
          di: 'Esta es mi barra. Se encoge para no taparte. Si le pasas el ratón, salen sus botones.',
          foco: BARRA,
        },
        {
          di: 'La barra espaciadora me pausa, y con ella sigo. La flecha izquierda repite, la derecha adelanta, y con Escape terminamos.',
          foco: BARRA,
          durante: [
            alumbrarEn('me pausa', PAUSA),
            alumbrarEn('la flecha izquierda', RETROCEDER),
            alumbrarEn('la derecha', ADELANTAR),
            alumbrarEn('con escape', TERMINAR),
          ],
        },
      ],
    ),
    crearExplicacion(
      'demo',
      'La tienda de prueba y tu tienda de verdad',
      'manual',
      'demostracion practicar practico ejemplo datos inventados ficticios empezar empiezo cero vacia real quitar quito borrar borro',
      [
        {
          si: '.aviso-prueba',
          di: 'Esta es la tienda de prueba. Todo es inventado, para que practiques sin miedo. Con Empezar pasas a la tuya, que está vacía.',
          foco: AVISO_DE_PRUEBA,
          durante: [
            alumbrarEn('con empezar', buscado('.aviso-prueba button', 'Empezar', { opcional: true })),
          ],
          sino: {
            di: 'Esta ya es tu tienda de verdad. Lo que vendes, lo que fías y lo que apuntas aquí, cuenta.',
            foco: '.page',
          },
        },
        {
          di: 'Lo que hagas en la tienda de prueba nunca se mezcla con lo de verdad.',
          foco: AVISO_DE_PRUEBA,
        },
        {
          di: 'Para empezar la tuya, das de alta tus productos en Inventario. Luego abres la caja en Punto de venta, y ya puedes cobrar.',
          foco: MENU,
          durante: [
            { en: 'para empezar', menuAbierto: true },
            alumbrarEn('en inventario', enElMenu('inventario')),
            alumbrarEn('en punto de venta', enElMenu('pos')),
            { en: 'ya puedes', menuAbierto: false },
          ],
        },
      ],
    ),
  ],
};
