/*
 * Defines the guided flow that gives a team member a new password, either typed here or mailed as
 * a temporary one. The answers are turned into persona and mala by derivar, and the steps, the
 * summary, the objection and the run read those instead of searching again. Running it takes a
 * session token and a resolved person; after that the service decides, and its motivo becomes part
 * of the message when it refuses.
 */
import type { Acceso } from '../../base/tipos/accesos.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import { llamarAcceso } from '../../state/accesos/accesosNube.ts';
import { sesionActual } from '../../state/sesion/sesion.ts';
import { idDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_CONTRASENA } from './contrasena.pasos.tsx';
import { type ContrasenaNueva, revisarLasDos, SIN_CONTRASENA } from './contrasenaNueva.tsx';

export type DatosContrasena = ContrasenaNueva & {
  accesoId: IdDe<'acceso'> | null;
  modo: 'fijar' | 'enviar' | null;
};

export interface ContrasenaDerivada {
  persona: Acceso | null;
  /** Lo que está mal en la contraseña que se teclea aquí. */
  mala: string | null;
}

/** Una contraseña nueva para alguien del equipo. */
export const FLUJO_CONTRASENA: FlujoGuiado<DatosContrasena, ContrasenaDerivada> = {
  id: 'contrasena',
  titulo: 'Contraseña de tu equipo',
  rapido: false,
  exito: 'Contraseña lista',
  pasos: PASOS_CONTRASENA,
  // Only accesoId is taken from what is already known; modo and both password fields start
  // unanswered whatever else is passed in.
  inicial: ({ accesoId }) => ({ ...SIN_CONTRASENA, accesoId: idDe(accesoId), modo: null }),
  // A null persona means either that nobody was chosen or that the id is not among accesos. Text
  // left in c1 and c2 after switching to 'enviar' is not checked, so it cannot hold the flow back.
  derivar: (datos, { accesos }) => ({
    persona: accesos.find(({ id }) => id === datos.accesoId) ?? null,
    mala: datos.modo === 'fijar' ? revisarLasDos(datos) : null,
  }),
  resumen: ({ modo }, { persona }) =>
    persona
      ? [
          { clave: 'persona', etiqueta: 'Persona', valor: persona.nombre, fuerte: true },
          {
            clave: 'contrasena',
            etiqueta: 'Contraseña',
            valor: modo && (modo === 'fijar' ? 'La pones tú' : `Va a ${persona.correo}`),
          },
        ]
      : [],
  // The comparison is strict because activo may be absent: only an explicit false raises the
  // objection.
  objecion: (_, { persona }) =>
    persona?.activo === false ? `${persona.nombre} no tiene acceso. Devuélveselo primero.` : null,
  async ejecutar(_, { modo, c1 }, { persona }, { avisar }) {
    const sesion = sesionActual()?.token;
    // The session can end after the questions were answered, so it is read at the moment of
    // running. Returning before any call is what makes "No se cambió nada" true.
    if (!sesion || !persona) {
      return noSeHizo(
        'Para esto hace falta internet y haber entrado con tu contraseña de dueño. No se cambió nada.',
      );
    }
    const { id: accesoId, nombre } = persona;
    const hecho = (mensaje: string) => seHizo(mensaje, { modulo: 'empleados', etiqueta: nombre });
    avisar('Guardando…');
    if (modo === 'fijar') {
      // Only c1 travels; c2 exists to be compared with it in revisarLasDos.
      const fijada = await llamarAcceso('fijarContrasena', { sesion, accesoId, contrasena: c1 });
      return fijada.ok
        ? hecho(`Listo: ${nombre} ya tiene su contraseña nueva. Díctasela en persona.`)
        : noSeHizo(`No se guardó la contraseña: ${fijada.motivo}`);
    }
    // Whatever is not 'fijar' ends up here, so this relies on the step's completo having demanded
    // an explicit 'enviar'.
    const enviada = await llamarAcceso('enviarContrasena', { sesion, accesoId });
    // The correo reported by the service goes into the message, and persona.correo fills in when
    // it reports none.
    return enviada.ok
      ? hecho(
          `Listo: la contraseña temporal de ${nombre} va en camino a ${enviada.correo || persona.correo}.`,
        )
      : noSeHizo(`No se pudo mandar la contraseña: ${enviada.motivo}`);
  },
  hecho: (_, { persona }) => persona?.nombre ?? '',
};
