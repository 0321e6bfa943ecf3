/*
 * Offers three ways to decide how much cash stays in the drawer: the opening fund, nothing, or a
 * typed amount. The parent owns both the choice and the typed text, and this component reports
 * changes through the two setters. repartoDelCierre says whether the count covers the fund, which
 * decides what can be chosen and what is shown as chosen.
 */
import { formatearPesos } from '../../../base/formatos.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import { type OpcionDeCierre, repartoDelCierre } from '../../../reglas/caja/cierre.ts';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { type OpcionConNota, OpcionesConNota } from '../../componentes/controles/OpcionesConNota.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';

export interface PropiedadesDeOpcionesDeCierre {
  /** Lo contado. */
  total: Pesos;
  /** Con el que se abrió el turno. */
  fondo: Pesos;
  opcion: OpcionDeCierre;
  setOpcion: (opcion: OpcionDeCierre) => void;
  /**
   * Kept as raw text and passed to repartoDelCierre as escrito.
   */
  personalizado: string;
  setPersonalizado: (escrito: string) => void;
}

/** Cuánto se queda en el cajón para mañana. */
export function OpcionesDeCierre(propiedades: PropiedadesDeOpcionesDeCierre) {
  const { total, fondo, opcion, setOpcion, personalizado, setPersonalizado } = propiedades;
  const { alcanzaElFondo } = repartoDelCierre(total, { opcion, fondo, escrito: personalizado });
  // With a fund of zero the note does not speak of a shortage.
  const faltaFondo = fondo > 0 && !alcanzaElFondo;
  const opciones: OpcionConNota<OpcionDeCierre>[] = [
    {
      id: 'fondo',
      titulo: `Dejar fondo base (${formatearPesos(fondo)})`,
      nota: faltaFondo
        ? 'No alcanza: contaste menos que el fondo con el que abriste.'
        : 'Se retira la ganancia del día y queda el mismo fondo con el que abriste.',
      disabled: !alcanzaElFondo,
    },
    {
      id: 'todo',
      titulo: 'Retirar todo',
      nota: 'El cajón arranca mañana en $0.00 y habrá que ponerle fondo.',
    },
    { id: 'personalizado', titulo: 'Monto personalizado', nota: 'Tú decides cuánto se queda.' },
  ];
  // Say 300 was counted, the fund is 500 and alcanzaElFondo is false: if opcion is still 'fondo',
  // elegida becomes null and pide true, so the user has to pick. With a total of zero the given
  // opcion stays marked and nothing is demanded.
  return (
    <div className="cierre-opciones">
      <OpcionesConNota
        nombre="Cuánto se queda en el cajón"
        claseDeOpcion="cierre-op"
        opciones={opciones}
        // Si ya se contó y el fondo de siempre no alcanza, falta decir cuánto se queda.
        pide={total > 0 && !alcanzaElFondo}
        elegida={total > 0 && opcion === 'fondo' && !alcanzaElFondo ? null : opcion}
        alElegir={setOpcion}
      />
      {opcion === 'personalizado' && (
        <Campo label="¿Cuánto se queda en el cajón?" hint="Con esto arranca la próxima apertura.">
          <CampoDinero
            // Se acaba de elegir.
            autoFocus
            value={personalizado}
            onChange={(e) => setPersonalizado(e.target.value)}
          />
        </Campo>
      )}
    </div>
  );
}
