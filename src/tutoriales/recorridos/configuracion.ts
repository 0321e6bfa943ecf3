/*
 * Builds the guided walk through the settings screen as a list of steps, each with spoken text,
 * targets to focus and timed highlights. pasoGrupoDeAjustes produces the steps that visit a
 * settings group: it clicks the group open in haz, focuses its navigation entry and the body, and
 * ties phrases of the sentence to setting titles. Order matters for restoring the screen: the
 * cobro step sets the mark cfg-grupo with a deshaz that returns to usuario, and the acerca step
 * names the same mark in limpia and makes that click itself in tras. No step clicks or types into
 * a setting.
 */
import { anclaDeAjuste, clicEnGrupoDeAjustes, pasosBuscarUnAjuste } from '../comunes/secciones.ts';
import { alumbrarEn, buscado } from '../pasos/armar.ts';
import type { PasoDeTutorial, TourDeSeccion } from '../pasos/tipos.ts';

/**
 * The panel where the open group's settings are shown. Group steps focus it together with the
 * group's own navigation entry, so id 'caja' gives [data-guia=cfg-caja] plus this selector. A
 * step's extra object is spread last in pasoGrupoDeAjustes, which means a foco, di or durante
 * passed there would replace the generated one instead of adding to it; the present callers pass
 * only marca, deshaz, si, limpia and tras.
 */
const CUERPO = '.cfg-cuerpo';
/**
 * Counts from zero in the order the navigation shows its blocks: bloque(0) is lit on 'lo de tu
 * negocio', bloque(1) on 'lo de esta computadora' and bloque(2) on 'lo del programa', so
 * reordering those blocks means reordering these calls. The undefined leaves out the text filter,
 * and opcional marks a block that may be absent. The same pairing of phrase and target drives the
 * group steps, where [titulos].flat() lets one phrase light one title or several: 'Tono' becomes
 * ['Tono'], while 'quítale animaciones' keeps both of its titles. Each key repeats words of di, so
 * rewording a sentence means updating its keys.
 */
const bloque = (n: number) => buscado('.cfg-nav-g', undefined, { n, opcional: true });

/** Abre un grupo y alumbra cada ajuste cuando la frase lo nombra: `{ 'quién atiende': 'Quién atiende' }`. */
const pasoGrupoDeAjustes = (
  id: string,
  di: string,
  ajustes: Readonly<Record<string, string | readonly string[]>> = {},
  extra?: PasoDeTutorial,
): PasoDeTutorial => ({
  haz: [clicEnGrupoDeAjustes(id)],
  di,
  foco: [`[data-guia=cfg-${id}]`, CUERPO],
  durante: Object.entries(ajustes).map(([palabras, titulos]) =>
    alumbrarEn(palabras, [titulos].flat().map(anclaDeAjuste)),
  ),
  ...extra,
});

/** Todos los ajustes, de un grupo en otro, sin cambiar ninguno. */
export const TOUR_CONFIGURACION: TourDeSeccion = {
  titulo: 'Configuración',
  pasos: [
    {
      di: 'Aquí pones Tarvi a tu modo. Primero está lo de tu negocio, luego lo de esta computadora y al final lo del programa. De este lado lo cambias.',
      foco: buscado('.cfg-nav-i', undefined, { todos: true }),
      durante: [
        alumbrarEn('lo de tu negocio', bloque(0)),
        alumbrarEn('lo de esta computadora', bloque(1)),
        alumbrarEn('lo del programa', bloque(2)),
        alumbrarEn('de este lado', CUERPO),
      ],
    },
    ...pasosBuscarUnAjuste('fondo', 'Lo borro, y te enseño cada parte.'),
    pasoGrupoDeAjustes(
      'usuario',
      'En Tu perfil va el nombre de tu negocio, que sale en el menú y en los tickets. También quién atiende, el teléfono y el correo.',
      {
        'el nombre': 'Nombre del negocio',
        'quién atiende': 'Quién atiende',
        'el teléfono': 'Teléfono de contacto',
        'el correo': 'Correo de contacto',
      },
    ),
    pasoGrupoDeAjustes(
      'cobro',
      'En Cobro dices si aceptas tarjeta y transferencia, y si redondeas, y desde cuántos centavos. El modo discreto esconde lo que ganas.',
      {
        tarjeta: 'Tarjeta',
        transferencia: 'Transferencia',
        redondeas: 'Redondear al peso',
        'desde cuántos': 'Desde cuántos centavos',
        'el modo discreto': 'Modo discreto',
      },
      // Al terminar se queda en el primero, como al entrar.
      { marca: 'cfg-grupo', deshaz: [clicEnGrupoDeAjustes('usuario')] },
    ),
    pasoGrupoDeAjustes(
      'inventario',
      'Aquí dices cuánto quieres ganarle, con cuántas piezas te aviso en rojo o en ámbar, para cuántos días te surtes y tus categorías.',
      {
        'cuánto quieres ganarle': 'Tu margen objetivo',
        'en rojo': 'Rojo: quedan estas o menos',
        'en ámbar': 'Ámbar: hasta esta cantidad',
        'para cuántos días': 'Para cuántos días quieres tener mercancía',
        'tus categorías': 'Agregar una categoría',
      },
    ),
    pasoGrupoDeAjustes(
      'fiado',
      'En Fiado pones hasta cuánto le fías a alguien nuevo, a los cuántos días sin abonar se pone en rojo, y cuándo te aviso que llega a su límite.',
      {
        'hasta cuánto': 'Límite para un cliente nuevo',
        'a los cuántos días': 'Días sin abonar para marcar en rojo',
        'cuándo te aviso': 'Avisar al llegar a este % de su límite',
      },
    ),
    pasoGrupoDeAjustes(
      'caja',
      'En Caja va tu fondo de siempre. Con el corte a ciegas, quien cuenta no ve cuánto debería haber. Y escoges qué billetes y monedas cuentas.',
      {
        'tu fondo': 'Tu fondo de siempre',
        'el corte a ciegas': 'Corte a ciegas',
        'qué billetes': 'Qué billetes y monedas cuentas',
      },
    ),
    pasoGrupoDeAjustes(
      'rendimiento',
      'Aquí escoges el aspecto y el tono. Si esta computadora va lenta, quítale animaciones y brillos. Yo te aviso cuando la sienta lenta.',
      {
        'el aspecto': 'Aspecto',
        'el tono': 'Tono',
        'quítale animaciones': ['Animaciones', 'Sombras y brillos'],
        'te aviso': 'Avisarme si detecta lentitud',
      },
    ),
    pasoGrupoDeAjustes(
      'aparatos',
      'Con este botón conectas la ticketera, el cajón y la báscula: yo los busco y los preparo. Abajo ves cómo están. Si algo falla, le aviso a soporte.',
      { 'este botón': 'Conectar mis aparatos', 'abajo ves': 'Estado de tus aparatos' },
    ),
    pasoGrupoDeAjustes(
      'atajos',
      'Estos son los atajos de teclado. F2, por ejemplo, abre un producto nuevo. Para cambiar uno, tocas Cambiar y aprietas la tecla que quieras.',
    ),
    pasoGrupoDeAjustes(
      'respaldo',
      'Cada día y en cada corte guardo una copia de tu tienda. Llévala también en una memoria. Si restauras una copia, la tienda regresa a ese día.',
      {
        'guardo una copia': 'Copia en esta computadora',
        'en una memoria': 'Copia en una memoria USB',
        'si restauras': 'Restaurar una copia',
      },
      // Está solo en una tienda con nube, y solo lo ve su dueño.
      { si: '[data-guia=cfg-respaldo]' },
    ),
    pasoGrupoDeAjustes(
      'actualizaciones',
      'Cuando hay una versión nueva, aquí ves qué trae y la instalas de un toque. Nunca te interrumpe a medio cobro.',
      { 'una versión nueva': 'Versión nueva' },
    ),
    pasoGrupoDeAjustes(
      'acerca',
      'Y aquí está cómo hablar con soporte, cómo cuidamos tus datos y los documentos legales.',
      {
        soporte: 'Soporte',
        'tus datos': 'Privacidad y tus datos',
        'los documentos': 'Documentos legales',
      },
      { limpia: 'cfg-grupo', tras: [clicEnGrupoDeAjustes('usuario')] },
    ),
    {
      di: 'Si cambias un número, abajo sale el botón para guardarlo, y un punto te dice dónde falta. La apariencia y los aparatos se guardan solos.',
      foco: null,
    },
  ],
};
