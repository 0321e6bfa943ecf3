/*
 * Supplies the fixed help text for staff accounts and access, with plain strings as answers.
 */
import type { PreguntasDeSeccion } from './tipos.ts';

/**
 * Reaches the section through the 'empleados' key in preguntas.ts. The lockout answer spells out
 * its numbers, five attempts and three minutes, as words in a sentence; a change to the rule
 * itself won't alter them, so they must be edited by hand. «Más sucursales» is described here as
 * the owner's alone, and the notice on a deactivated computer sends people to the same name, so
 * the two texts should keep agreeing.
 */
export const PREGUNTAS_DE_EMPLEADOS: PreguntasDeSeccion = {
  titulo: 'Empleados y accesos',
  tips: [
    {
      q: '¿Cómo entra cada quien?',
      a: 'Con su propia contraseña, al abrir Tarvi. Así cada venta, cada corte y cada salida de dinero dicen quién los hizo.',
    },
    {
      q: '¿Cómo le doy acceso a un empleado?',
      a: 'Toca «Crear nuevo acceso», escribe su nombre y elige lo que puede hacer. Después dale su contraseña: la escriben ahí mismo o se la mandas a su correo.',
    },
    {
      q: '¿Puedo ver la contraseña de un empleado?',
      a: 'No, nadie puede. Si se le olvidó, toca su nombre en «Personas» y luego «Cambiar su contraseña».',
    },
    {
      q: '¿Qué pasa si alguien se equivoca de contraseña?',
      a: 'A los cinco intentos esa computadora se bloquea tres minutos y te avisamos por correo. Queda anotado en la pestaña «Seguridad».',
    },
    {
      q: '¿Qué puede hacer un empleado y qué no ve?',
      a: 'Lo que tú le permitas: toca su nombre y luego «Permisos». Esta sección y «Más sucursales» son solo del dueño.',
    },
    {
      q: '¿Qué avisos me llegan por correo?',
      a: 'Cuando un empleado abre la caja y cuando hace el corte, con lo que faltó o sobró. Los prendes y apagas en la pestaña «Avisos por correo».',
    },
    {
      q: '¿Se puede entrar sin internet?',
      a: 'Sí, con la misma contraseña, en una computadora donde esa persona ya haya entrado. Se cobra igual; crear accesos y cambiar contraseñas esperan a que vuelva.',
    },
    {
      q: '¿Cómo le quito el acceso a alguien?',
      a: 'Toca su nombre en «Personas» y luego «Quitar acceso». Ya no puede entrar, pero lo que hizo se conserva, y se lo puedes devolver.',
    },
  ],
};
