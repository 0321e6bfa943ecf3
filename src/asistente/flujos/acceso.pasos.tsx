/*
 * Builds the questions for giving someone access: name, permission, contact details and how the
 * password reaches them. The fields write raw answers through set, while completion leans on
 * derived values, so validation stays out of the inputs. Name and permission are skipped when
 * already known; contact and password are asked regardless. The email can be filled in at either
 * of the last two steps, both writing the same key.
 */
import { useState } from 'react';
import { esCorreoValido } from '../../reglas/accesos/campos.ts';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { OPCIONES_DE_ROL } from '../edicion/registros/empleado.ts';
import type { AccesoDerivado, DatosAcceso } from './acceso.ts';
import { CamposDeContrasena, COMO_SE_LA_DAS } from './contrasenaNueva.tsx';

type Paso = PropiedadesDePaso<DatosAcceso, AccesoDerivado>;

const QuePermiso = ({ datos, set }: Paso) => (
  <ElegirUna columnas={2} valor={datos.rol} onElegir={(rol) => set({ rol })} opciones={OPCIONES_DE_ROL} />
);

/**
 * Serves both the optional contact question and the password step. The spread comes first, so the
 * fixed key, mode and placeholder win over anything passed in.
 */
const CampoCorreo = ({
  datos,
  set,
  ...resto
}: Pick<Paso, 'datos' | 'set'> & { etiqueta: string; foco?: boolean }) => (
  <CampoTexto {...resto} clave="correo" modo="email" placeholder="maria@gmail.com" datos={datos} set={set} />
);

const Contacto = ({ datos, set, d: { motivo } }: Paso) => (
  <>
    <CampoTexto
      foco
      clave="telefono"
      etiqueta="Teléfono (opcional)"
      modo="numeric"
      placeholder="555 123 4567"
      datos={datos}
      set={set}
    />
    <CampoCorreo etiqueta="Correo (opcional)" datos={datos} set={set} />
    {motivo && <AvisoDePaso alto>{motivo}</AvisoDePaso>}
  </>
);

/**
 * useState without its setter keeps the answer from the first render. Starting with no email,
 * typing a valid address makes persona.correo valid but sinCorreo stays true, so the input does
 * not unmount mid-typing.
 */
function ComoSeLaDas({ datos, set, d: { persona, motivo } }: Paso) {
  // Aquí no se puede regresar un paso: si faltaba, se escribe en este, y el campo se queda.
  const [sinCorreo] = useState(!esCorreoValido(persona.correo));
  return (
    <>
      <ElegirUna
        valor={datos.clave}
        onElegir={(clave) => set({ clave })}
        opciones={[
          ...COMO_SE_LA_DAS,
          { id: 'despues', titulo: 'Después', detalle: 'Se la pones desde su ficha en Empleados' },
        ]}
      />
      {datos.clave === 'fijar' && <CamposDeContrasena etiqueta="Contraseña" datos={datos} set={set} />}
      {datos.clave === 'enviar' && sinCorreo && (
        <CampoCorreo foco etiqueta="Para mandársela hace falta su correo" datos={datos} set={set} />
      )}
      {motivo && <AvisoDePaso alto>{motivo}</AvisoDePaso>}
    </>
  );
}

export const PASOS_ACCESO: readonly PasoFlujo<DatosAcceso, AccesoDerivado>[] = [
  {
    id: 'nombre',
    titulo: '¿Cómo se llama?',
    ayuda: 'La persona que va a entrar a la caja con su propia contraseña.',
    aplica: (_, { persona }) => !persona.nombre,
    completo: (_, { persona }) => persona.nombre !== '',
    Campo: ({ datos, set }) => (
      <CampoTexto foco clave="nombre" etiqueta="Nombre" placeholder="María López" datos={datos} set={set} />
    ),
  },
  {
    id: 'rol',
    titulo: '¿Qué permiso le das?',
    ayuda: 'Un empleado cobra, fía, surte y hace cortes, pero no ve costos, ganancias ni reportes.',
    aplica: ({ rol }) => !rol,
    completo: ({ rol }) => rol !== null,
    Campo: QuePermiso,
  },
  {
    id: 'contacto',
    titulo: '¿Su teléfono y correo?',
    ayuda: 'Opcionales. Con el correo podrá recuperar su contraseña y se la puedes mandar ahí.',
    aplica: () => true,
    // listos covers the whole person, so a nine-digit phone blocks here, while both fields left
    // blank pass once there is a name.
    completo: (_, { listos }) => listos !== null,
    Campo: Contacto,
  },
  {
    id: 'contrasena',
    titulo: '¿Cómo le das su contraseña?',
    ayuda: 'Tú la escribes aquí, o se la mandamos a su correo. Yo nunca la veo.',
    aplica: () => true,
    // Leaving it for later needs nothing else; setting it now needs malaClave to be null; sending
    // it needs a valid email, even though the contact step accepts a blank one. With clave still
    // null none of the three holds.
    completo: ({ clave }, { persona, malaClave }) =>
      clave === 'despues' ||
      (clave === 'fijar' && !malaClave) ||
      (clave === 'enviar' && esCorreoValido(persona.correo)),
    Campo: ComoSeLaDas,
  },
];
