/*
 * Supplies the two questions of the password flow: which team member, and how they get the
 * password. Both steps work from the answers in datos and the values derived from them, persona
 * and mala, and write back through set. The first step drops out once a person is resolved, while
 * the second is always asked and stays unfinished until the chosen way has what it needs.
 */
import { esCorreoValido } from '../../reglas/accesos/campos.ts';
import { ElegirDeLista } from '../../ui/compartido/guiado/campos/Buscadores.tsx';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import type { ContrasenaDerivada, DatosContrasena } from './contrasena.ts';
import { CamposDeContrasena, COMO_SE_LA_DAS } from './contrasenaNueva.tsx';

type Paso = PropiedadesDePaso<DatosContrasena, ContrasenaDerivada>;

/**
 * An empty list leaves nobody to pick, so a notice takes its place and persona stays null, which
 * keeps the step unfinished.
 */
const DeQuien = ({ datos, set, ctx, opciones }: Paso) =>
  ctx.accesos.length > 0 ? (
    <ElegirDeLista clave="accesoId" lista={ctx.accesos} candidatos={opciones} datos={datos} set={set} />
  ) : (
    <AvisoDePaso alto>Todavía no has creado accesos para tu equipo.</AvisoDePaso>
  );

const ComoSeLaDas = ({ datos, set, d: { persona } }: Paso) => (
  <>
    <ElegirUna valor={datos.modo} onElegir={(modo) => set({ modo })} opciones={COMO_SE_LA_DAS} />
    {datos.modo === 'fijar' && <CamposDeContrasena etiqueta="Contraseña nueva" datos={datos} set={set} />}
    {datos.modo === 'enviar' && !esCorreoValido(persona?.correo) && (
      <AvisoDePaso alto>
        {persona?.nombre ?? 'Esa persona'} no tiene correo. Pónselo primero («el correo de … es …»).
      </AvisoDePaso>
    )}
  </>
);

export const PASOS_CONTRASENA: readonly PasoFlujo<DatosContrasena, ContrasenaDerivada>[] = [
  {
    id: 'persona',
    titulo: '¿De quién?',
    ayuda: 'La persona del equipo.',
    aplica: (_, { persona }) => !persona,
    completo: (_, { persona }) => persona !== null,
    Campo: DeQuien,
  },
  {
    id: 'contrasena',
    titulo: '¿Cómo le das su contraseña?',
    ayuda: 'Tú la escribes aquí, o se la mandamos a su correo. Yo nunca la veo.',
    aplica: () => true,
    // Each mode has its own test: 'abc' typed twice blocks 'fijar' and 'abcd' twice passes, while
    // 'enviar' looks only at the person's correo. Checking modo first matters because mala is also
    // null outside 'fijar'. A null modo fails both branches.
    completo: ({ modo }, { persona, mala }) =>
      modo === 'fijar' ? mala === null : modo === 'enviar' && esCorreoValido(persona?.correo),
    Campo: ComoSeLaDas,
  },
];
