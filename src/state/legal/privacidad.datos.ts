/*
 * Holds the privacy notice as plain data, with no logic beyond filling in the responsible party,
 * the address, the contact mail and the name of the settings switch. Those values are put into the
 * strings once, when the module loads, so they must already be settled in the identity module. The
 * notice is the first of the documents that must be accepted, and its section titles and
 * paragraphs go into the fingerprint kept with each acceptance. Since the responsible party
 * appears in a section, two builds with different identity settings give different fingerprints
 * for the same version.
 */
import { CORREO_PRIVACIDAD } from '../direcciones.ts';
import type { TextoLegal } from './documentos.ts';
import {
  DOMICILIO_LEGAL,
  FECHA_AVISO_PRIVACIDAD,
  OPCION_USO_ASISTENTE,
  RAZON_SOCIAL,
} from './identidadLegal.ts';

/**
 * A string in `parrafos` is one paragraph and a nested array is a list; the fingerprint joins list
 * items with one line break and everything else with two, so turning one into the other changes
 * it. Raise `version` when users must accept again: a stored '1' against this '2' makes the notice
 * pending, while a changed text under the same number only changes the fingerprint. `cambios`
 * tells what is new and stays out of the fingerprint. The date has its own constant, so moving it
 * leaves the terms and the licences alone.
 */
export const AVISO_DE_PRIVACIDAD: TextoLegal = {
  id: 'privacidad',
  titulo: 'Aviso de privacidad',
  articulo: 'el',
  resumen: 'Qué datos guarda Tarvi, para qué los usa y cómo puedes verlos, corregirlos o borrarlos.',
  cambios: 'Lo escribimos de nuevo, más corto y con lo esencial al principio. No pedimos datos nuevos.',
  version: '2',
  fecha: FECHA_AVISO_PRIVACIDAD,
  simplificado: [
    `Responsable: ${RAZON_SOCIAL}, con domicilio en ${DOMICILIO_LEGAL}.`,
    'Datos que tratamos: tu nombre, correo y teléfono, los de tu equipo, y lo que registras de tu tienda, tus clientes y tus proveedores.',
    'Para qué: que puedas cobrar, llevar tu inventario y tus cuentas, tener una copia en la nube y recibir ayuda cuando algo falla.',
    `Cómo limitar su uso: apaga en Configuración lo que no quieras compartir o escribe a ${CORREO_PRIVACIDAD}.`,
    'Aviso de privacidad integral: es el documento completo; lo lees aquí mismo y, después, en Configuración › Acerca de Tarvi.',
  ],
  intro:
    'Este aviso explica qué hacemos con los datos personales que pasan por Tarvi, conforme a la Ley Federal de Protección de Datos Personales en Posesión de los Particulares.',
  secciones: [
    {
      id: 'en-breve',
      titulo: 'En breve',
      parrafos: [
        [
          'Los datos de tu tienda son tuyos. Los usamos para que Tarvi funcione, no para venderlos ni para hacer publicidad.',
          'Se guardan en tu computadora y en la nube, para que no los pierdas y para que tus demás computadoras los vean.',
          'Puedes pedir verlos, corregirlos o borrarlos cuando quieras.',
        ],
      ],
    },
    {
      id: 'responsable',
      titulo: 'Quién responde por tus datos',
      parrafos: [
        `El responsable es ${RAZON_SOCIAL}, con domicilio en ${DOMICILIO_LEGAL}.`,
        `Para todo lo que tenga que ver con tus datos personales, escribe a ${CORREO_PRIVACIDAD}.`,
      ],
    },
    {
      id: 'alcance',
      titulo: 'A quién se aplica',
      parrafos: [
        'A quien usa Tarvi: el dueño o la dueña de la tienda y las personas de su equipo. Las secciones «Las personas de tu equipo» y «Tus clientes y proveedores» explican qué pasa con los datos de los demás.',
      ],
    },
    {
      id: 'datos',
      titulo: 'Qué datos tratamos',
      parrafos: [
        [
          'De ti: nombre, correo electrónico y teléfono.',
          'De tu equipo: nombre, correo, teléfono, y a qué hora entró y salió cada persona.',
          'De tu tienda: su nombre, productos, precios, ventas, compras, gastos y cortes de caja.',
          'De tus clientes y proveedores: lo que tú escribes, como su nombre, su teléfono y lo que se deben.',
          'De tus computadoras: el nombre que les pones, la versión de Tarvi y la información técnica de las fallas.',
        ],
        'No pedimos datos personales sensibles, como los de salud, religión o preferencias políticas. Por favor no los escribas en las notas.',
        'Tarvi no guarda números de tarjeta: del pago con tarjeta solo anota el monto.',
      ],
    },
    {
      id: 'finalidades',
      titulo: 'Para qué los usamos',
      parrafos: [
        'Son necesarios para darte el servicio:',
        [
          'Registrar tus ventas, tu inventario, tu libreta de fiado y tus cuentas.',
          'Guardar una copia en la nube y llevarla a las demás computadoras de tu tienda.',
          'Reconocer a cada persona de tu equipo y proteger su entrada.',
          'Mandarte los avisos que pediste, como el corte de caja.',
          'Encontrar y corregir fallas, y contestarte cuando pides ayuda.',
        ],
        `No son necesarios, y puedes negarte sin perder nada: saber cuántas veces se usa el asistente, para mejorarlo. Se apaga en Configuración con la opción ${OPCION_USO_ASISTENTE}.`,
      ],
    },
    {
      id: 'consentimiento',
      titulo: 'Tu consentimiento',
      parrafos: [
        'Al marcar la casilla y aceptar, nos permites tratar tus datos como dice este aviso. Guardamos qué versión aceptaste, cuándo y desde qué computadora, para poder demostrarlo.',
        'Mientras no aceptes, Tarvi no nos envía reportes de fallas ni de aparatos.',
      ],
    },
    {
      id: 'proveedores',
      titulo: 'Quién más recibe datos',
      parrafos: [
        'Nos ayudan empresas que tratan los datos por encargo nuestro y solo para lo que les pedimos:',
        [
          'El servicio de nube donde se guardan los datos de tu tienda.',
          'El servicio que entrega los correos que manda Tarvi.',
          'El servicio de inteligencia artificial que contesta al asistente, solo cuando lo usas.',
        ],
        'Algunas tienen sus servidores fuera de México. No vendemos tus datos ni los compartimos para publicidad. Solo los entregaríamos a una autoridad que los pida como manda la ley.',
      ],
    },
    {
      id: 'limitar',
      titulo: 'Cómo limitar su uso',
      parrafos: [
        [
          `En Configuración puedes apagar la opción ${OPCION_USO_ASISTENTE}.`,
          'En Empleados puedes apagar los avisos por correo de la caja.',
          'Si no usas el asistente, no se envía nada al servicio de inteligencia artificial.',
          `Para cualquier otro límite, escribe a ${CORREO_PRIVACIDAD}.`,
        ],
      ],
    },
    {
      id: 'arco',
      titulo: 'Ver, corregir o borrar tus datos',
      parrafos: [
        'Tienes derecho a saber qué datos tuyos tenemos (acceso), a corregirlos (rectificación), a pedir que los borremos (cancelación) y a oponerte a un uso en particular (oposición).',
        `Escribe a ${CORREO_PRIVACIDAD} desde el correo con el que registraste tu tienda y dinos:`,
        [
          'Tu nombre y el nombre de tu tienda.',
          'Qué quieres: ver, corregir, borrar u oponerte, y sobre qué datos.',
          'Si pides corregir algo, cómo debe quedar.',
        ],
        'Si escribes desde otro correo, te pediremos algo para comprobar que eres tú. Te contestamos en un máximo de 20 días hábiles y, si procede, lo hacemos en los 15 días hábiles siguientes. No tiene costo.',
      ],
    },
    {
      id: 'revocar',
      titulo: 'Retirar tu consentimiento',
      parrafos: [
        `Puedes retirarlo cuando quieras, sin efectos hacia atrás: escribe a ${CORREO_PRIVACIDAD} con el asunto «Retirar mi consentimiento».`,
        'Sin los datos necesarios no podemos darte el servicio, así que tu tienda dejará de guardarse en la nube. Antes, guarda una copia desde Configuración.',
      ],
    },
    {
      id: 'autoridad',
      titulo: 'Si no te respondemos',
      parrafos: [
        'Si crees que no atendimos bien tu solicitud o que alguien usó mal tus datos, puedes acudir a la Secretaría Anticorrupción y Buen Gobierno, la autoridad que protege los datos personales en México.',
      ],
    },
    {
      id: 'automaticos',
      titulo: 'Datos que se reúnen solos',
      parrafos: [
        'Cuando algo falla, Tarvi arma un reporte con el mensaje del error, la pantalla donde pasó, la versión del programa y la tienda de la que viene.',
        'Tarvi guarda en tu computadora tus preferencias y una copia de tu tienda para trabajar sin internet. No usa rastreadores de publicidad.',
      ],
    },
    {
      id: 'automatizadas',
      titulo: 'Inteligencia artificial y decisiones automáticas',
      parrafos: [
        'El asistente contesta preguntas y prepara tareas, pero no decide por ti: nada se cambia en tu tienda sin que lo autorices.',
        'Los avisos que calcula Tarvi, como qué cliente va atrasado, son una ayuda. Ninguna decisión sobre una persona se toma sin que alguien la revise.',
      ],
    },
    {
      id: 'conservacion',
      titulo: 'Cuánto tiempo los guardamos',
      parrafos: [
        'Mientras uses Tarvi. Si pides que los borremos, lo hacemos, salvo lo que la ley nos obligue a conservar, que queda bloqueado hasta que venza su plazo.',
        'Las copias que guardaste en tu computadora son tuyas: bórralas tú cuando ya no las necesites.',
      ],
    },
    {
      id: 'seguridad',
      titulo: 'Cómo los cuidamos',
      parrafos: [
        [
          'Viajan cifrados entre tu computadora y la nube.',
          'Solo las computadoras vinculadas a tu tienda pueden leerlos.',
          'Nadie puede leer las contraseñas de tu equipo, tampoco nosotros.',
        ],
        'Si algo pusiera en riesgo tus datos de forma importante, te avisaremos para que puedas protegerte.',
      ],
    },
    {
      id: 'equipo',
      titulo: 'Las personas de tu equipo',
      parrafos: [
        'Si das acceso a otra persona, avísale que Tarvi registra su nombre, sus entradas y salidas, y lo que hace en la tienda. Puede ejercer sus derechos contigo o escribirnos.',
      ],
    },
    {
      id: 'clientes',
      titulo: 'Tus clientes y proveedores',
      parrafos: [
        'Tú decides qué escribes de ellos y para qué: ante la ley, el responsable de esos datos eres tú. Nosotros solo los guardamos por encargo tuyo.',
        'Anota solo lo que necesites, y si alguien te pide ver, corregir o borrar sus datos, atiéndelo. Si necesitas ayuda, escríbenos.',
      ],
    },
    {
      id: 'menores',
      titulo: 'Menores de edad',
      parrafos: [
        'Tarvi está hecho para mayores de edad. Si en tu tienda ayuda un menor, dale acceso solo con permiso de su madre, padre o tutor.',
      ],
    },
    {
      id: 'cambios',
      titulo: 'Cambios a este aviso',
      parrafos: [
        'Si cambiamos este aviso, Tarvi te lo mostrará al abrirse, con lo que cambió, y te pedirá que lo aceptes otra vez.',
      ],
    },
    {
      id: 'ley',
      titulo: 'Ley que se aplica',
      parrafos: [
        'Este aviso se rige por la Ley Federal de Protección de Datos Personales en Posesión de los Particulares y las demás leyes de los Estados Unidos Mexicanos.',
      ],
    },
  ],
};
