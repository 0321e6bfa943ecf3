/*
 * Builds the settings topic of the Manual, from margins and colours to the ticket printer and the
 * backup. Nearly all its explanations have the same shape: a step that opens a group of settings,
 * then one or more steps that light a setting by its visible name and say what it changes. The
 * opening steps are created once and shared between explanations. Settings are found by the label
 * passed to the anchor helpers, so a label renamed on screen must be renamed here too. Devices get
 * an extra step that speaks differently depending on whether the device is already set up.
 */
import {
  anclaDeAjuste,
  anclaDeAjusteRequerida,
  clicEnGrupoDeAjustes,
  pasoAbrirGrupoDeAjustes,
  pasosBuscarUnAjuste,
} from '../../tutoriales/comunes/secciones.ts';
import { alumbrarEn, buscado } from '../../tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../tutoriales/pasos/tipos.ts';
import { crearExplicacion, type TemaDelManual } from './crearExplicacion.ts';

/**
 * The first argument is the group's internal id and the second the name people read, and the two
 * need not resemble each other: here 'usuario' is shown as Tu perfil. Changing the visible name
 * does not call for a new id.
 */
const ABRIR_PERFIL = pasoAbrirGrupoDeAjustes('usuario', 'Tu perfil');
/**
 * Shared by three explanations: discreet mode, forms of payment and rounding. The payment one
 * lights two settings at once by giving `foco` a list. The rounding one moves its light partway
 * through, from the switch to the number of cents at which a charge goes up: set to 50, a total of
 * 12.50 becomes 13.
 */
const ABRIR_COBRO = pasoAbrirGrupoDeAjustes('cobro', 'Cobro');
/**
 * Four explanations start with this same object, so a wording meant for just one of them needs its
 * own step. The stock colours light two limits together because they are read as a pair: with red
 * at 5 and amber at 10, five pieces left are red, six to ten are amber, and eleven are neither.
 */
const ABRIR_INVENTARIO = pasoAbrirGrupoDeAjustes('inventario', 'Precios e inventario');
/**
 * Opens the group for the two credit explanations. 'dias-rojo' covers two separate limits: days
 * without a payment, which turn the customer red, and a percentage of the credit limit, which
 * warns while selling. With 80 % and a limit of 500, the warning comes when the debt reaches 400.
 */
const ABRIR_FIADO = pasoAbrirGrupoDeAjustes('fiado', 'Fiado');
/**
 * A step, not a selector. The cash topic uses the same name for the button that opens the till, so
 * the two cannot be swapped when an explanation is moved from one topic to the other. This one
 * opens the Caja group of settings, for the usual opening cash and the notes to count.
 */
const ABRIR_CAJA = pasoAbrirGrupoDeAjustes('caja', 'Caja');
/**
 * The id is 'rendimiento' although the screen says Apariencia, because speed and looks live in the
 * same group. That is why both the slow computer and the colours start here, and why the first
 * also lights Tono when it mentions colours.
 */
const ABRIR_APARIENCIA = pasoAbrirGrupoDeAjustes('rendimiento', 'Apariencia');
/**
 * Starts the three explanations that connect a device and the one that shows their state.
 * Connecting goes first and testing after, since there is nothing to test until the device has
 * been found.
 */
const ABRIR_APARATOS = pasoAbrirGrupoDeAjustes('aparatos', 'Aparatos');
/**
 * The explanation that follows lights `.cfg-tecla`, a class and not a setting name, because it
 * speaks of any key in the list. The cue then moves to the button that restores them all.
 */
const ABRIR_ATAJOS = pasoAbrirGrupoDeAjustes('atajos', 'Atajos de teclado');
/**
 * Its explanation lights the whole body of the group, `.cfg-cuerpo`, so it does not depend on a
 * particular setting, whether or not there is a new version to install.
 */
const ABRIR_ACTUALIZACIONES = pasoAbrirGrupoDeAjustes('actualizaciones', 'Actualizaciones');
/**
 * Opens the group for the legal documents and for privacy. Both use cues to pass over several
 * settings within one sentence, and the cues are listed in the order in which the sentence names
 * them; if the sentence is rearranged, rearrange them as well.
 */
const ABRIR_ACERCA = pasoAbrirGrupoDeAjustes('acerca', 'Acerca de Tarvi');

/**
 * The backup does not use a shared opening step, because this entry is not there for everybody: it
 * is shown to the owner, in a shop used for real. Its first step looks for the entry, clicks the
 * group if it is there, and otherwise explains why it is missing while lighting the Tarvi heading
 * of the menu.
 */
const RESPALDO = '[data-guia=cfg-respaldo]';
/**
 * The button that starts every device connection, so the printer, the drawer and the scale all
 * light it first. It is also the fallback light in `pasoProbar`: with no device there is no test
 * to show, and the eye goes back to the button that would find one.
 */
const CONECTAR = anclaDeAjuste('Conectar mis aparatos');

/** Con el aparato puesto se enseña su prueba; sin él, se cuenta cómo va a ser. */
const pasoProbar = (ajuste: string, di: string, sinAparato: string): PasoDeTutorial => ({
  si: anclaDeAjusteRequerida(ajuste),
  di,
  foco: anclaDeAjuste(ajuste),
  sino: { di: sinAparato, foco: CONECTAR },
});

/**
 * Unlike the cash topic, whose explanations mostly pass through a helper, here the lists of steps
 * are written out, except in 'buscar-ajuste', which takes its whole list from
 * `pasosBuscarUnAjuste`. The search words are lowercase and without accents, with several forms of
 * the same verb side by side, such as poner and pongo, because one is not the beginning of the
 * other; keep that form when adding words. In the device explanations the last two texts of
 * `pasoProbar` are the same promise told twice, for now and for later, so change them together.
 */
export const TEMA_CONFIGURACION: TemaDelManual = {
  id: 'configuracion',
  titulo: 'Configuración y aparatos',
  desc: 'Ajustes, ticketera, cajón, báscula y respaldo',
  tutoriales: [
    crearExplicacion(
      'margen-obj',
      'Poner tu margen objetivo',
      'configuracion',
      'margen objetivo meta ganancia porcentaje pongo cambiar cambio ganar gano cuanto',
      [
        ABRIR_INVENTARIO,
        {
          di: 'Tu margen objetivo es cuánto le quieres ganar a lo que vendes. Con él te sugiero los precios, y te digo qué productos te dejan menos.',
          foco: anclaDeAjusteRequerida('Tu margen objetivo'),
        },
      ],
    ),
    crearExplicacion(
      'semaforo',
      'El rojo y el ámbar de la existencia',
      'configuracion',
      'semaforo rojo amarillo existencia poca cambiar cambio aviso avisar pocas piezas acaba color',
      [
        ABRIR_INVENTARIO,
        {
          di: 'Aquí dices con cuántas piezas un producto se pone en rojo, porque ya casi se acaba, y hasta cuántas se queda en ámbar.',
          foco: [
            anclaDeAjusteRequerida('Rojo: quedan estas o menos'),
            anclaDeAjusteRequerida('Ámbar: hasta esta cantidad'),
          ],
        },
      ],
    ),
    crearExplicacion(
      'fondo',
      'Cambiar el fondo de caja',
      'configuracion',
      'fondo caja cambio inicial pongo poner feria siempre empiezo',
      [
        ABRIR_CAJA,
        {
          di: 'El fondo es el dinero con el que empiezas, para dar cambio. Pones el de siempre, y al abrir la caja ya viene escrito.',
          foco: anclaDeAjusteRequerida('Tu fondo de siempre'),
        },
      ],
    ),
    crearExplicacion(
      'discreto',
      'Tapar costos y ganancias',
      'configuracion',
      'modo discreto ocultar privacidad clientes tapo esconder escondo oculto no vean',
      [
        ABRIR_COBRO,
        {
          di: 'Con el modo discreto se tapan los costos y lo que ganas, en toda la pantalla. Así nadie los ve si se asoma.',
          foco: anclaDeAjusteRequerida('Modo discreto'),
        },
      ],
    ),
    crearExplicacion(
      'lento',
      'Si tu computadora va lenta',
      'configuracion',
      'lento rapido esencial apariencia rendimiento colores tarda traba hacer hago rapida quitar animaciones',
      [
        ABRIR_APARIENCIA,
        {
          di: 'Escoge Esencial o, si es muy viejita, Ultra rendimiento. Se quitan los adornos y todo va más rápido. Los colores se cambian en Tono.',
          foco: anclaDeAjusteRequerida('Aspecto'),
          durante: [alumbrarEn('los colores', anclaDeAjusteRequerida('Tono'))],
        },
      ],
    ),
    crearExplicacion(
      'ticketera',
      'Conectar una ticketera',
      'configuracion',
      'ticketera impresora ticket imprimir conectar instalar usb red bluetooth conecto instalo poner pongo no imprime papel rollo',
      [
        ABRIR_APARATOS,
        {
          di: 'Enciende la ticketera y toca este botón. La busco por cable, en tu red y por Bluetooth. Si le falta instalarse, también te ayudo.',
          foco: CONECTAR,
        },
        pasoProbar(
          'Probar la ticketera',
          'Con Imprimir prueba sale una hoja, y te pregunto cómo la ves. Si salió mal, pruebo de otra forma. Si nada sirve, le aviso a soporte.',
          'Cuando la encuentro, imprimo una hoja y te pregunto cómo la ves. Si salió mal, pruebo de otra forma. Si nada sirve, le aviso a soporte.',
        ),
        {
          di: 'Esto de abajo es para un técnico, por si hay que ponerle algo a mano.',
          foco: anclaDeAjuste('Para un técnico'),
        },
      ],
    ),
    crearExplicacion(
      'cajon-cfg',
      'Conectar el cajón de dinero',
      'configuracion',
      'cajon dinero gaveta conectar abrir conecto instalar instalo poner pongo no abre',
      [
        ABRIR_APARATOS,
        {
          di: 'Casi todos los cajones se enchufan a la ticketera, con un cable como de teléfono. Toca este botón, y cuando te pregunte, di que sí tienes.',
          foco: CONECTAR,
        },
        pasoProbar(
          'Probar el cajón',
          'Aquí lo pruebas. Si no se abre, me dices, y lo intento de otra forma. Después se abre solo cuando cobras en efectivo.',
          'Luego lo probamos. Si no se abre, me dices, y lo intento de otra forma. Después se abre solo cuando cobras en efectivo.',
        ),
      ],
    ),
    crearExplicacion(
      'bascula',
      'Conectar una báscula',
      'configuracion',
      'bascula peso kilo conectar gramos libras conecto instalar instalo poner pongo pesar no pesa',
      [
        ABRIR_APARATOS,
        {
          di: 'Conecta la báscula con su cable de datos, enciéndela y toca este botón. Pruebo las marcas más comunes hasta encontrar la tuya.',
          foco: CONECTAR,
        },
        pasoProbar(
          'Probar la báscula',
          'Con Leer el peso te pregunto si es el que marca. Si no, escribes el bueno y lo corrijo. Al vender por kilo, el peso entra solo.',
          'Luego leo el peso y te pregunto si es el que marca. Si no, escribes el bueno y lo corrijo. Al vender por kilo, el peso entra solo.',
        ),
      ],
    ),
    crearExplicacion(
      'atajos',
      'Cambiar las teclas',
      'configuracion',
      'atajos teclas teclado f2 f3 cambio tecla rapida poner pongo otra',
      [
        ABRIR_ATAJOS,
        {
          di: 'Tocas Cambiar y aprietas la tecla que quieras. Si te arrepientes, con el botón de abajo quedan como venían.',
          foco: '.cfg-tecla',
          durante: [alumbrarEn('con el botón', anclaDeAjusteRequerida('Restablecer todos los atajos'))],
        },
      ],
    ),
    crearExplicacion(
      'respaldo',
      'Respaldar o restaurar tu tienda',
      'configuracion',
      'respaldo copia restaurar usb memoria guardar guardo hacer hago recuperar recupero perdi datos',
      [
        {
          si: RESPALDO,
          haz: [clicEnGrupoDeAjustes('respaldo')],
          di: 'Abro Respaldo.',
          foco: RESPALDO,
          sino: {
            di: 'Aquí va a estar Respaldo cuando uses tu tienda de verdad. Solo lo ve el dueño.',
            foco: buscado('.cfg-nav-g', 'Tarvi'),
          },
        },
        {
          di: 'Cada día, y en cada corte, se guarda una copia en esta computadora. Guarda tú otra en una memoria, por si se descompone.',
          foco: anclaDeAjuste('Respaldo de tu información'),
        },
        {
          di: 'Si restauras una copia, la tienda regresa a como estaba ese día.',
          foco: anclaDeAjuste('Restaurar una copia'),
        },
      ],
    ),
    crearExplicacion(
      'actualizar',
      'Instalar una actualización',
      'configuracion',
      'actualizar version nueva instalar actualizo instalo tarvi novedades',
      [
        ABRIR_ACTUALIZACIONES,
        {
          di: 'Si hay una versión nueva, aquí ves qué trae y la instalas de un toque. Nunca te interrumpe a medio cobro. Abajo está lo que trajo cada una.',
          foco: '.cfg-cuerpo',
        },
      ],
    ),
    crearExplicacion(
      'nombre-negocio',
      'Cambiar el nombre de tu tienda',
      'configuracion',
      'cambio negocio poner pongo llamar llama ticket menu',
      [
        ABRIR_PERFIL,
        {
          di: 'Así se llama tu tienda en el menú y en los tickets. Lo cambias, y abajo sale el botón para guardarlo.',
          foco: anclaDeAjuste('Nombre del negocio'),
        },
      ],
    ),
    crearExplicacion(
      'aceptar-tarjeta',
      'Aceptar tarjeta o transferencia',
      'configuracion',
      'acepto pago pagos recibir recibo cobrar cobro quitar quito terminal forma formas activar',
      [
        ABRIR_COBRO,
        {
          di: 'Aquí dices si te pueden pagar con tarjeta o por transferencia. Lo que apagues ya no sale al cobrar.',
          foco: [anclaDeAjuste('Tarjeta'), anclaDeAjuste('Transferencia')],
        },
      ],
    ),
    crearExplicacion(
      'redondeo-auto',
      'Que cada cobro se redondee solo',
      'configuracion',
      'redondear redondeo centavos peso cobrar automatico quitar quito',
      [
        ABRIR_COBRO,
        {
          di: 'Si lo prendes, cada cobro empieza ya redondeado. También dices desde cuántos centavos se sube al peso que sigue.',
          foco: anclaDeAjuste('Redondear al peso'),
          durante: [alumbrarEn('desde cuántos', anclaDeAjuste('Desde cuántos centavos'))],
        },
      ],
    ),
    crearExplicacion(
      'dias-mercancia',
      'Para cuántos días pedir mercancía',
      'configuracion',
      'pido surtir surto comprar compro lista semana quincena proveedor cuanto',
      [
        ABRIR_INVENTARIO,
        {
          di: 'Con siete, la lista de compra te pide lo que vendes en una semana. Si tu proveedor viene cada quince días, pon quince.',
          foco: anclaDeAjuste('Para cuántos días quieres tener mercancía'),
        },
      ],
    ),
    crearExplicacion(
      'nueva-categoria',
      'Agregar una categoría',
      'configuracion',
      'agrego crear creo nueva poner pongo tipo pasillo producto',
      [
        ABRIR_INVENTARIO,
        {
          di: 'Escribes su nombre y la agregas. También se crea sola, cuando das de alta un producto con una categoría nueva.',
          foco: anclaDeAjuste('Agregar una categoría'),
        },
      ],
    ),
    crearExplicacion(
      'limite-nuevo',
      'El límite de fiado de un cliente nuevo',
      'configuracion',
      'poner pongo cambiar cambio tope credito cuanto fiar fio',
      [
        ABRIR_FIADO,
        {
          di: 'Es hasta cuánto le fías a alguien que apenas apuntas. Después, en su cuenta, le pones más o menos a cada quien.',
          foco: anclaDeAjuste('Límite para un cliente nuevo'),
        },
      ],
    ),
    crearExplicacion(
      'dias-rojo',
      'Cuándo se pone en rojo un cliente',
      'configuracion',
      'dias atrasado atrasa debe abonar pagar paga aviso avisar fiado vencido limite cambiar cambio',
      [
        ABRIR_FIADO,
        {
          di: 'Si pasa estos días sin abonar, se pone en rojo y sale en Requieren atención. Y cuando ya va a llegar a su límite, te aviso al fiarle.',
          foco: anclaDeAjuste('Días sin abonar para marcar en rojo'),
          durante: [alumbrarEn('y cuando', anclaDeAjuste('Avisar al llegar a este % de su límite'))],
        },
      ],
    ),
    crearExplicacion(
      'billetes',
      'Qué billetes y monedas cuentas',
      'configuracion',
      'contar cuento corte caja quitar quito denominaciones cambio',
      [
        ABRIR_CAJA,
        {
          di: 'Apaga los billetes y las monedas que nunca te llegan. Así, en el corte, cuentas menos cosas.',
          foco: anclaDeAjuste('Qué billetes y monedas cuentas'),
        },
      ],
    ),
    crearExplicacion(
      'tono',
      'Cambiar los colores de Tarvi',
      'configuracion',
      'cambio color tono oscuro claro negro blanco pantalla tema poner pongo',
      [
        ABRIR_APARIENCIA,
        {
          di: 'Hay cuatro tonos: el de siempre, oscuro, neutro y claro. Escoge el que menos te canse. Cambia luego luego, y solo en esta computadora.',
          foco: anclaDeAjuste('Tono'),
        },
        {
          di: '¿La letra se te hace chica? Aprieta Control y el signo de más, y todo se ve más grande. Con Control y el cero vuelve a como estaba.',
          foco: anclaDeAjuste('Letra más grande'),
        },
      ],
    ),
    crearExplicacion(
      'legales',
      'Ver los documentos legales',
      'configuracion',
      'veo leer leo terminos contrato condiciones soporte contacto hablar llamar ayuda acepte',
      [
        ABRIR_ACERCA,
        {
          di: 'Aquí está el correo de soporte, por si algo falla. También cómo preguntar por tus datos, y los documentos que aceptaste al instalar.',
          foco: anclaDeAjuste('Soporte'),
          durante: [
            alumbrarEn('cómo preguntar', anclaDeAjuste('Privacidad y tus datos')),
            alumbrarEn('los documentos', anclaDeAjuste('Documentos legales')),
          ],
        },
      ],
    ),
    crearExplicacion(
      'privacidad',
      'Tus datos y tu privacidad',
      'configuracion',
      'borrar borro ver veo corregir corrijo informacion personal aviso derechos consentimiento',
      [
        ABRIR_ACERCA,
        {
          di: 'Esto es lo más importante del aviso de privacidad: qué datos tuyos se guardan y para qué.',
          foco: anclaDeAjuste('Lo esencial del aviso de privacidad'),
        },
        {
          di: 'Puedes pedir tus datos, corregirlos o borrarlos, y también retirar tu permiso. No te cuesta. Y si no te responden, aquí dice a quién acudir.',
          foco: anclaDeAjuste('Ver, corregir o borrar tus datos'),
          durante: [
            alumbrarEn('retirar', anclaDeAjuste('Retirar tu consentimiento')),
            alumbrarEn('si no te responden', anclaDeAjuste('Si no te respondemos')),
          ],
        },
      ],
    ),
    crearExplicacion(
      'estado-aparatos',
      'Saber si tus aparatos funcionan',
      'configuracion',
      'se revisar reviso ver veo ticketera impresora cajon bascula falla sirve conectado estado',
      [
        ABRIR_APARATOS,
        {
          di: 'Aquí ves qué encontré en esta computadora y si cada cosa funciona. Si algo falla, soporte se entera solo.',
          foco: anclaDeAjuste('Estado de tus aparatos'),
        },
      ],
    ),
    crearExplicacion(
      'buscar-ajuste',
      'Encontrar un ajuste',
      'configuracion',
      'buscar ajuste configuracion donde esta busco encuentro cambiar cambio',
      pasosBuscarUnAjuste('margen', 'Lo borro, y queda como estaba.'),
    ),
  ],
};
