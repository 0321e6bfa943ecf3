/*
 * Holds the terms of use as plain data, second in the list of documents to accept. The company
 * name and address are filled in when the module loads and appear only in the introduction; the
 * support mail appears only in the last section. If the build gives no name or address, the
 * bracketed pending text from the identity module is shown in their place. The sections lean on
 * the privacy notice by its title and describe how the program behaves offline, on updates and
 * when the terms change, so a change in that behaviour has to be carried over here.
 */
import { CORREO_SOPORTE } from '../direcciones.ts';
import type { TextoLegal } from './documentos.ts';
import { DOMICILIO_LEGAL, FECHA_DOCUMENTOS_LEGALES, RAZON_SOCIAL } from './identidadLegal.ts';

/**
 * The date is the constant shared with the licences page, and it is part of the fingerprint:
 * changing it there alters the fingerprint of these terms even if no paragraph is touched. It does
 * not make them pending, because that depends on `version`; someone who accepted '1' is asked
 * again only when the number here is different. When that happens, `cambios` is the field that
 * holds what changed; it is empty at this version. Keep strings as paragraphs and nested arrays as
 * lists, since the fingerprint joins them differently.
 */
export const TERMINOS_DE_USO: TextoLegal = {
  id: 'terminos',
  titulo: 'Términos y condiciones de uso',
  articulo: 'los',
  resumen: 'Lo que puedes esperar de Tarvi y lo que Tarvi espera de ti.',
  cambios: '',
  version: '1',
  fecha: FECHA_DOCUMENTOS_LEGALES,
  intro: `Estas son las reglas para usar Tarvi, un programa de ${RAZON_SOCIAL}, con domicilio en ${DOMICILIO_LEGAL}. Al aceptarlas, son un acuerdo entre tú y nosotros.`,
  secciones: [
    {
      id: 'que-es',
      titulo: 'Qué es Tarvi',
      parrafos: [
        'Tarvi es un programa de punto de venta para tiendas de barrio: sirve para cobrar y para llevar el inventario, el fiado y las cuentas del día, con o sin internet.',
      ],
    },
    {
      id: 'quien',
      titulo: 'Quién puede usarlo',
      parrafos: [
        'Personas mayores de edad que tienen una tienda o trabajan en ella con permiso del dueño o la dueña. Quien acepta estos términos por una tienda confirma que puede hacerlo.',
      ],
    },
    {
      id: 'licencia',
      titulo: 'Tu permiso de uso',
      parrafos: [
        'Puedes instalar y usar Tarvi en las computadoras de tu tienda. Este permiso es tuyo: no puedes venderlo, rentarlo ni pasarlo a otra persona.',
      ],
    },
    {
      id: 'cuenta',
      titulo: 'Contraseñas y llave de la tienda',
      parrafos: [
        'La llave de tu tienda abre tus datos en otra computadora, y cada contraseña entra en nombre de una persona. Cuídalas y no las compartas. Lo que se haga con ellas cuenta como hecho por tu tienda, salvo que nos avises a tiempo de que alguien las tiene.',
      ],
    },
    {
      id: 'tus-datos',
      titulo: 'Tus datos son tuyos',
      parrafos: [
        'Lo que registras en Tarvi te pertenece. Nos permites guardarlo y procesarlo para darte el servicio, como explica el Aviso de privacidad. Puedes guardar una copia cuando quieras.',
      ],
    },
    {
      id: 'responsabilidades',
      titulo: 'Lo que te toca a ti',
      parrafos: [
        [
          'Revisar que los precios, las existencias y los cobros sean correctos.',
          'Cumplir con tus impuestos y permisos. Tarvi te ayuda a llevar cuentas, pero no emite facturas ni hace declaraciones.',
          'Respetar a tus clientes: sus precios a la vista, sus promociones y sus datos.',
          'Usar el programa solo para fines legales.',
        ],
      ],
    },
    {
      id: 'no-se-permite',
      titulo: 'Lo que no se permite',
      parrafos: [
        [
          'Intentar entrar a los datos de otra tienda.',
          'Estorbar el servicio o probar sus defensas sin nuestro permiso por escrito.',
          'Copiar, modificar o vender el programa, salvo en lo que permitan las licencias de sus componentes libres.',
        ],
      ],
    },
    {
      id: 'internet',
      titulo: 'Internet y copias de seguridad',
      parrafos: [
        'Sin internet puedes seguir vendiendo: lo que registras se guarda en la computadora y se sube cuando vuelve la conexión. Hasta entonces solo existe ahí, así que no la apagues por mucho tiempo ni borres sus datos.',
        'Tarvi guarda copias en tu computadora. Te recomendamos guardar otra fuera de ella de vez en cuando.',
      ],
    },
    {
      id: 'actualizaciones',
      titulo: 'Actualizaciones',
      parrafos: [
        'Publicamos versiones nuevas para corregir fallas y mejorar el programa. Tarvi te avisa, y tú decides cuándo instalarlas. Una versión muy vieja puede dejar de conectarse a la nube.',
      ],
    },
    {
      id: 'disponibilidad',
      titulo: 'Si algo falla',
      parrafos: [
        'Trabajamos para que Tarvi funcione siempre, pero ningún programa está libre de fallas y la nube puede interrumpirse. Cuando pase, lo arreglaremos lo antes posible.',
        'Respondemos por los daños que causemos en la medida que marca la ley. No respondemos por lo que venga de datos mal escritos, de aparatos descompuestos o de un uso distinto al que explican estos términos. Nada aquí te quita los derechos que tienes como consumidor.',
      ],
    },
    {
      id: 'terminar',
      titulo: 'Dejar de usar Tarvi',
      parrafos: [
        'Puedes dejarlo cuando quieras. Si alguien incumple estos términos de forma grave, podemos suspender su acceso. Salvo que haya un riesgo para otras tiendas, te avisaremos antes para que guardes una copia de tus datos.',
      ],
    },
    {
      id: 'cambios',
      titulo: 'Cambios a estos términos',
      parrafos: [
        'Si los cambiamos, Tarvi te mostrará la versión nueva y te pedirá aceptarla antes de seguir.',
      ],
    },
    {
      id: 'ley',
      titulo: 'Ley, dudas y quejas',
      parrafos: [
        `Escríbenos a ${CORREO_SOPORTE}: casi todo se arregla platicando. También puedes acudir a la Procuraduría Federal del Consumidor. Estos términos se rigen por las leyes de los Estados Unidos Mexicanos.`,
      ],
    },
  ],
};
