/*
 * Tells which addresses receive the notices about employees opening or closing the register, and
 * offers a switch for each notice. The addresses are derived from the access records and the
 * store's own email, so they can't be edited here. A switch writes to the configuration as soon as
 * it is flipped, with no draft or save button in between.
 */
import { correosDelDueno } from '../../../reglas/caja/avisosDueno.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { FilaDeAjuste } from '../../componentes/controles/Ajustes.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { Interruptor } from '../../componentes/controles/Interruptor.tsx';
import { Panel } from '../../componentes/datos/Panel.tsx';

/**
 * Each campo is a key of the 'equipo' settings section. The const assertion keeps them as literal
 * types, which is what allows equipo[campo] to be type-checked; a new notice needs its matching
 * setting.
 */
const AVISOS = [
  {
    campo: 'avisarApertura',
    titulo: 'Cuando un empleado abre la caja',
    sub: 'A qué hora y con cuánto dinero de fondo',
    etiqueta: 'Avisar al abrir',
  },
  {
    campo: 'avisarCierre',
    titulo: 'Cuando un empleado cierra la caja',
    sub: 'El corte completo: si hizo otros cortes, salidas, con cuánto terminó, si sobró o faltó',
    etiqueta: 'Avisar al cerrar',
  },
] as const;

export function AvisosAlDueno() {
  const { accesos, config, guardarConfig } = useStore((t) => ({
    accesos: t.accesos,
    config: t.config,
    guardarConfig: t.guardarConfig,
  }));
  // A notice is on unless its setting is exactly false, so a store that has no value for it yet
  // shows it as on. Flipping a switch sends just that one field.
  const { equipo, identidad } = config;
  // An empty result changes the text to a warning and adds a note on how to set an owner's email.
  // The switches remain usable in that case.
  const correos = correosDelDueno(accesos, identidad.correo);
  return (
    <Panel alRas>
      <div className="eq-avisos">
        <p>
          Cuando un <strong>empleado</strong> abre o cierra la caja, le escribimos a{' '}
          {correos.length > 0 ? (
            <strong>{correos.join(', ')}</strong>
          ) : (
            <strong data-juicio="warn">nadie: ningún dueño tiene correo</strong>
          )}
          . Lo que hace un <strong>dueño</strong> no se avisa: si abres tú la caja, no te llega correo. Si
          alguien bloquea la entrada con contraseñas equivocadas, el correo llega siempre.
        </p>
        {correos.length === 0 && (
          <NotaDeEfecto tono="warn">
            Ponle correo a tu acceso de dueño (en «Personas», tu ficha › Editar datos) para recibir estos
            avisos.
          </NotaDeEfecto>
        )}
      </div>
      {AVISOS.map(({ campo, titulo, sub, etiqueta }) => (
        <FilaDeAjuste key={campo} titulo={titulo} sub={sub}>
          <Interruptor
            on={equipo[campo] !== false}
            onChange={(on) => guardarConfig('equipo', { [campo]: on })}
            etiqueta={etiqueta}
          />
        </FilaDeAjuste>
      ))}
    </Panel>
  );
}
