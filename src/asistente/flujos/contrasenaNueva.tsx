/*
 * Holds what a password typed twice needs: its empty state, its check and its pair of inputs,
 * along with the two ways of handing it over. The same check feeds the flow's mala and the notice
 * under the inputs, so what the user reads agrees with what blocks the step.
 */
import { revisarContrasena } from '../../reglas/accesos/campos.ts';
import type { OpcionGuiada } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoRotulado, type ConDatos } from '../../ui/compartido/guiado/campos/Textos.tsx';

/** Una contraseña que se teclea aquí, dos veces. Nunca se escribe en un registro ni pasa por la conversación. */
export type ContrasenaNueva = { c1: string; c2: string };

export const SIN_CONTRASENA: ContrasenaNueva = { c1: '', c2: '' };

/** Lo que está mal en ella, o null. */
export const revisarLasDos = ({ c1, c2 }: ContrasenaNueva): string | null =>
  revisarContrasena(c1) ?? (c1 === c2 ? null : 'Las dos no son iguales.');

/**
 * The ids are the values stored in modo, so a new option also needs its own branch in the step's
 * completo and in ejecutar.
 */
export const COMO_SE_LA_DAS: readonly OpcionGuiada<'fijar' | 'enviar'>[] = [
  { id: 'fijar', titulo: 'Yo le pongo la contraseña', detalle: 'Se la dices en persona' },
  {
    id: 'enviar',
    titulo: 'Mandarla a su correo',
    detalle: 'Le llega una temporal que tendrá que cambiar',
  },
];

interface PropiedadesDeCampo extends ConDatos {
  /**
   * Both the field that is read and the key that set writes, so each input touches only its own
   * half.
   */
  clave: keyof ContrasenaNueva;
  etiqueta: string;
  foco?: boolean;
}

const CampoContrasena = ({ datos, set, clave, etiqueta, foco = false }: PropiedadesDeCampo) => (
  <CampoRotulado etiqueta={etiqueta}>
    <input
      className="input"
      type="password"
      autoComplete="new-password"
      // biome-ignore lint/a11y/noAutofocus: es lo que se acaba de pedir
      autoFocus={foco}
      value={String(datos[clave] ?? '')}
      onChange={({ target }) => set({ [clave]: target.value })}
    />
  </CampoRotulado>
);

interface PropiedadesDeCampos extends ConDatos {
  datos: ContrasenaNueva;
  etiqueta: string;
}

export const CamposDeContrasena = ({ datos, set, etiqueta }: PropiedadesDeCampos) => {
  // Nothing is shown while c1 is empty. After that the rule for c1 speaks before the comparison:
  // 'abc' gives the minimum length message, and 'abcd' with c2 still blank already says that the
  // two differ.
  const mala = datos.c1 && revisarLasDos(datos);
  return (
    <>
      <div className="ag-juntos">
        <CampoContrasena foco clave="c1" etiqueta={etiqueta} datos={datos} set={set} />
        <CampoContrasena clave="c2" etiqueta="Repítela" datos={datos} set={set} />
      </div>
      {mala && <AvisoDePaso>{mala}</AvisoDePaso>}
    </>
  );
};
