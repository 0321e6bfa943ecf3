/*
 * Holds the assistant's notice as plain data in the shape shared by the legal documents, so the
 * same code can compute its fingerprint and compare its version. The date and the name of the
 * settings option come from shared constants, so changing either one also changes this text.
 */
import type { TextoLegal } from './documentos.ts';
import { FECHA_DOCUMENTOS_LEGALES, OPCION_USO_ASISTENTE } from './identidadLegal.ts';

/**
 * Title, version, date, intro and sections enter the fingerprint; the summary, the article and the
 * ids do not. Whether a document must be accepted again is decided by comparing version alone, so
 * rewording a paragraph changes the fingerprint without asking anyone again.
 */
export const AVISO_DE_IA: TextoLegal = {
  id: 'asistente',
  titulo: 'Uso del asistente de inteligencia artificial',
  articulo: 'el',
  resumen:
    'Qué hace el asistente, qué se le envía cuando lo usas y por qué conviene revisar lo que contesta.',
  cambios: '',
  version: '1',
  fecha: FECHA_DOCUMENTOS_LEGALES,
  intro: 'El asistente contesta preguntas sobre tu tienda y te ayuda con tareas. Usarlo es opcional.',
  secciones: [
    {
      id: 'que-hace',
      titulo: 'Qué hace',
      parrafos: [
        'Lee las cifras de tu tienda para contestarte, explica tus reportes y prepara tareas, como registrar una merma. Antes de cambiar algo, te enseña qué va a hacer y espera tu autorización.',
      ],
    },
    {
      id: 'que-se-envia',
      titulo: 'Qué se envía',
      parrafos: [
        'Solo cuando lo usas, tu pregunta y los datos de tu tienda que hacen falta para contestarla viajan a un servicio de inteligencia artificial en la nube. No escribas contraseñas ni datos delicados de otras personas.',
      ],
    },
    {
      id: 'puede-equivocarse',
      titulo: 'Puede equivocarse',
      parrafos: [
        'A veces contesta con seguridad algo que no es cierto. Revisa las cifras importantes en su pantalla antes de decidir. No sustituye a tu contador ni a un abogado.',
      ],
    },
    {
      id: 'quien-lo-usa',
      titulo: 'Quién puede usarlo',
      parrafos: [
        'El dueño o la dueña, y las personas de su equipo a las que les dé ese permiso. El asistente no les enseña cifras que no pueden ver en sus pantallas.',
      ],
    },
    {
      id: 'cuanto-se-usa',
      titulo: 'Cuánto se usa',
      parrafos: [
        `Contamos cuántas preguntas se hacen, nunca lo que dicen, para mejorar el servicio. Puedes apagarlo en Configuración con la opción ${OPCION_USO_ASISTENTE}.`,
      ],
    },
  ],
};
