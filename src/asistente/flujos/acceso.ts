/*
 * Creates an access for a new person and then settles how the password reaches them. Raw answers
 * are normalised and validated into a derived view, which the steps, the summary and the objection
 * read; execution sends the validated copy to the service. The password goes in a second call
 * because it needs the id returned by the first. A failure in that second call is told in the
 * message and does not undo the creation.
 */
import type { AccesoEnSesion, RolAcceso } from '../../base/tipos/accesos.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import { NOMBRES_ROL, ROLES_ACCESO } from '../../reglas/accesos/accesos.datos.ts';
import { type DatosDeAcceso, validarAcceso } from '../../reglas/accesos/campos.ts';
import { llamarAcceso } from '../../state/accesos/accesosNube.ts';
import { sesionActual } from '../../state/sesion/sesion.ts';
import { textoDe, unaDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_ACCESO } from './acceso.pasos.tsx';
import { type ContrasenaNueva, revisarLasDos, SIN_CONTRASENA } from './contrasenaNueva.tsx';

export type DatosAcceso = ContrasenaNueva & {
  nombre: string;
  rol: RolAcceso | null;
  telefono: string;
  correo: string;
  /** Cómo recibe su contraseña. */
  clave: 'fijar' | 'enviar' | 'despues' | null;
};

export interface AccesoDerivado {
  persona: DatosDeAcceso;
  /** Sus datos como se mandan, si ya están bien. */
  listos: DatosDeAcceso | null;
  /** Lo primero que hay que corregir en ellos. */
  motivo: string | null;
  malaClave: string | null;
}

/**
 * listos and motivo come from one validation: a valid person gives data and no reason. With an
 * empty name motivo stays null even if validation fails, so no complaint shows before there is a
 * name. An unset role is validated as 'empleado', while datos.rol stays null and keeps its
 * question pending.
 */
function derivar(datos: DatosAcceso): AccesoDerivado {
  const persona: DatosDeAcceso = {
    nombre: textoDe(datos.nombre),
    telefono: textoDe(datos.telefono),
    correo: textoDe(datos.correo),
    rol: datos.rol === 'dueno' ? 'dueno' : 'empleado',
  };
  const revision = validarAcceso(persona);
  return {
    persona,
    listos: revision.ok ? revision.datos : null,
    motivo: revision.ok || !persona.nombre ? null : revision.motivo,
    malaClave: datos.clave === 'fijar' ? revisarLasDos(datos) : null,
  };
}

/** Con el acceso ya creado, cómo le llega su contraseña. Si no se pudo, el acceso se queda y se dice. */
async function darContrasena(
  { clave, c1 }: DatosAcceso,
  quien: { sesion: string; accesoId: IdDe<'acceso'> },
  avisar: (texto: string) => void,
): Promise<string> {
  // malaClave is computed in derivar for this choice alone, and the password step stays pending
  // while it holds a message; c1 is the value sent.
  if (clave === 'fijar') {
    avisar('Guardando la contraseña…');
    const fijada = await llamarAcceso('fijarContrasena', { ...quien, contrasena: c1 });
    return fijada.ok
      ? 'Ya tiene su contraseña: díctasela en persona.'
      : `Pero la contraseña no se guardó (${fijada.motivo}); pónsela desde su ficha.`;
  }
  if (clave === 'enviar') {
    avisar('Mandando la contraseña…');
    const enviada = await llamarAcceso('enviarContrasena', quien);
    return enviada.ok
      ? `Su contraseña temporal va en camino a ${enviada.correo}.`
      : `Pero no se pudo mandar la contraseña (${enviada.motivo}).`;
  }
  return 'Ponle su contraseña desde su ficha en Empleados.';
}

/**
 * The fallback covers a role returned by the service that has no entry in NOMBRES_ROL.
 */
const comoRol = ({ rol }: AccesoEnSesion): string => NOMBRES_ROL[rol] ?? 'empleado';

const COMO: Record<NonNullable<DatosAcceso['clave']>, string> = {
  fijar: 'La pones tú',
  enviar: 'Va a su correo',
  despues: 'Después',
};

/** Alguien nuevo que va a entrar a la caja con su propia contraseña. */
export const FLUJO_ACCESO: FlujoGuiado<DatosAcceso, AccesoDerivado> = {
  id: 'acceso',
  titulo: 'Crear un acceso',
  rapido: false,
  exito: 'Acceso creado',
  pasos: PASOS_ACCESO,
  // Preset values are read here, and a role outside ROLES_ACCESO becomes null so that it gets
  // asked. clave starts as null whatever was preset, which leaves the password choice to its step.
  inicial: ({ nombre, rol, telefono, correo }) => ({
    ...SIN_CONTRASENA,
    nombre: textoDe(nombre),
    rol: unaDe(rol, ROLES_ACCESO),
    telefono: textoDe(telefono),
    correo: textoDe(correo),
    clave: null,
  }),
  derivar,
  resumen: ({ rol, clave }, { persona }) => [
    { clave: 'nombre', etiqueta: 'Persona', valor: persona.nombre, fuerte: true },
    { clave: 'rol', etiqueta: 'Permiso', valor: rol && NOMBRES_ROL[rol] },
    { clave: 'telefono', etiqueta: 'Teléfono', valor: persona.telefono },
    { clave: 'correo', etiqueta: 'Correo', valor: persona.correo },
    { clave: 'contrasena', etiqueta: 'Contraseña', valor: clave && COMO[clave] },
  ],
  objecion: (_, { motivo }) => motivo,
  async ejecutar(_, datos, { listos }, { avisar }) {
    // The token and listos are checked before any call, so this exit leaves nothing created.
    const sesion = sesionActual()?.token;
    if (!sesion || !listos) {
      return noSeHizo(
        'Para crear accesos hace falta internet y haber entrado con tu contraseña de dueño. No se creó nada.',
      );
    }
    avisar('Creando el acceso…');
    const creado = await llamarAcceso('crear', { sesion, ...listos });
    if (!creado.ok) return noSeHizo(`No se creó el acceso: ${creado.motivo}`);
    const { acceso } = creado;
    // Reached with the access already created, hence seHizo below even when the returned sentence
    // reports that the password failed.
    const suContrasena = await darContrasena(datos, { sesion, accesoId: acceso.id }, avisar);
    return seHizo(`Listo: ${acceso.nombre} ya tiene acceso como ${comoRol(acceso)}. ${suContrasena}`, {
      modulo: 'empleados',
      etiqueta: acceso.nombre,
    });
  },
  hecho: (_, { persona }) => persona.nombre,
};
