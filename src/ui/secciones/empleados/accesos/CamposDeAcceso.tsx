/*
 * Holds the fields that describe a person of the team, shared by the dialogs that create and edit
 * an access. The draft lives in the parent: each field sends back only its own key through poner,
 * and the parent merges it. The flag nueva switches the labels and hints to those of a first
 * capture, and disabled freezes the form while still showing its values.
 */
import type { Acceso, RolAcceso } from '../../../../base/tipos/accesos.ts';
import { NOMBRES_ROL, ROLES_ACCESO } from '../../../../reglas/accesos/accesos.datos.ts';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { CampoTelefono } from '../../../componentes/controles/CampoTelefono.tsx';
import { Opciones } from '../../../componentes/controles/Opciones.tsx';
import { Pregunta } from '../../../componentes/controles/Pregunta.tsx';
import './Accesos.css';

/**
 * Optional data is kept as empty text rather than undefined, so each input always has a string as
 * its value and stays controlled by React.
 */
export interface BorradorDePersona {
  nombre: string;
  telefono: string;
  correo: string;
  rol: RolAcceso;
}

/**
 * Starting draft for someone new; the role begins as employee, so owner rights have to be chosen
 * explicitly.
 */
export const PERSONA_NUEVA: BorradorDePersona = { nombre: '', telefono: '', correo: '', rol: 'empleado' };

/**
 * Keeps only the editable fields of a stored access and turns a missing phone or email into empty
 * text. Two drafts can then be compared without telling "absent" from "empty".
 */
export const borradorDePersona = ({ nombre, telefono, correo, rol }: Acceso): BorradorDePersona => ({
  nombre,
  telefono: telefono || '',
  correo: correo || '',
  rol,
});

interface PropiedadesDeCampos {
  persona: BorradorDePersona;
  /**
   * Receives only what changed, never the whole draft. The edit dialog relies on this to know
   * which fields were touched.
   */
  poner: (cambios: Partial<BorradorDePersona>) => void;
  /** Con sus pistas: es la primera vez que se llena. */
  nueva?: boolean;
  /**
   * Freezes the role options too, since each option carries the flag; it also hides the hints and
   * the example texts of phone and email.
   */
  disabled?: boolean;
}

/** Quién es una persona del equipo, en dos columnas. */
export function CamposDeAcceso({ persona, poner, nueva, disabled }: PropiedadesDeCampos) {
  const { nombre, telefono, correo, rol } = persona;
  // Shown only while creating. It points to the permissions editor that the create dialog places
  // below these fields for an employee.
  const notaDelRol =
    rol === 'dueno' ? 'Verá y podrá cambiar todo, como tú.' : 'Elige abajo lo que puede hacer.';
  // Apagado, un ejemplo parecería lo que se guardó.
  const ejemplo = (texto: string) => (disabled ? undefined : texto);
  return (
    <div className="acc-campos">
      <Campo label={nueva ? 'Nombre del empleado' : 'Nombre'}>
        <input
          className="input"
          // biome-ignore lint/a11y/noAutofocus: es lo primero que se llena
          autoFocus
          placeholder={nueva ? 'Rocío Domínguez' : undefined}
          disabled={disabled}
          value={nombre}
          onChange={({ target }) => poner({ nombre: target.value })}
        />
      </Campo>
      <Pregunta titulo={nueva ? 'Es' : 'Permiso'} hint={nueva && !disabled && notaDelRol}>
        <Opciones
          columnas={2}
          nombre={nueva ? 'Es' : 'Permiso'}
          opciones={ROLES_ACCESO.toReversed().map((id) => ({ id, label: NOMBRES_ROL[id], disabled }))}
          elegida={rol}
          alElegir={(elegido) => poner({ rol: elegido })}
        />
      </Pregunta>
      <Campo label="Teléfono (opcional)">
        <CampoTelefono
          placeholder={ejemplo('477 123 4567')}
          disabled={disabled}
          value={telefono}
          onChange={({ target }) => poner({ telefono: target.value })}
        />
      </Campo>
      <Campo
        label="Correo (opcional)"
        hint={nueva && !disabled && 'Con él podrá recuperar su contraseña, y se la puedes mandar ahí.'}
      >
        <input
          className="input"
          type="email"
          spellCheck={false}
          placeholder={ejemplo('nombre@correo.mx')}
          disabled={disabled}
          value={correo}
          onChange={({ target }) => poner({ correo: target.value })}
        />
      </Campo>
    </div>
  );
}
