/*
 * Edits the calendar of a promotion without keeping a copy of it: taps on the month, weekday
 * choices and typed dates each produce a new calendar that goes out through onChange and comes
 * back as cuando. Local state holds just the visible month, the way of choosing, and the first end
 * of a range still waiting for its second. Weekly promotions swap the date controls for weekday
 * ones, while the month stays visible in both cases.
 */
import { useState } from 'react';
import { type ClaveDia, deClaveDia, fechaDeClaveDia } from '../../../../base/fechas.ts';
import type { CalendarioPromo } from '../../../../base/tipos/promociones.ts';
import { aplicaElDia } from '../../../../reglas/promociones/calendario.ts';
import {
  agregarRango,
  alternarDia,
  primerDiaPorVer,
  quitarFechas,
} from '../../../../reglas/promociones/elegirDias.ts';
import { DiasDeLaSemana } from '../../../compartido/periodo/DiasDeLaSemana.tsx';
import { Mes } from '../../../compartido/periodo/Mes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { CampoDia } from '../../../componentes/controles/CampoDia.tsx';
import { Segmentos } from '../../../componentes/controles/Segmentos.tsx';

const MANERAS = [
  { id: 'sueltos', label: 'Días sueltos' },
  { id: 'corrido', label: 'De corrido' },
] as const;

interface Propiedades {
  cuando: CalendarioPromo;
  onChange: (cuando: CalendarioPromo) => void;
  hoy: ClaveDia;
}

/** Los días en que aplica una promoción, tocados en el mes o escritos de una fecha a otra. */
export function CalendarioPromocion({ cuando, onChange, hoy }: Propiedades) {
  // The initializer runs on mount alone, so later edits to cuando don't make the visible month
  // jump.
  const [mes, setMes] = useState(() => deClaveDia(primerDiaPorVer(cuando, hoy)));
  const [deCorrido, setDeCorrido] = useState(false);
  /** El primer toque de un tramo. */
  const [primero, setPrimero] = useState<ClaveDia | null>(null);
  const porSemana = cuando.repite === 'semana';
  // deCorrido may still be true after switching to weekly; this keeps range taps and the pending
  // mark off there.
  const enTramo = deCorrido && !porSemana;

  const tocar = (dia: ClaveDia) => {
    if (!enTramo) return onChange(alternarDia(cuando, dia));
    // The first tap only stores the day; the second clears it and sends both. Tapping the 3rd and
    // then the 7th calls onChange once, with the 3rd to the 7th. The ends are passed in tap order,
    // so an earlier second day arrives as the last argument.
    setPrimero(primero ? null : dia);
    if (primero) onChange(agregarRango(cuando, primero, dia, hoy));
  };
  return (
    <>
      {!porSemana && (
        <Segmentos
          nombre="Cómo eliges las fechas"
          ancho
          opciones={MANERAS}
          elegida={deCorrido ? 'corrido' : 'sueltos'}
          alElegir={(id) => {
            setDeCorrido(id === 'corrido');
            // Dropping the half-made range keeps an old first day from pairing with a tap made
            // after the mode changes.
            setPrimero(null);
          }}
        />
      )}
      <div className="pm-mes">
        <Mes
          compacto
          mes={mes}
          alCambiarMes={setMes}
          estadoDe={(_, dia) => ({
            elegido: aplicaElDia(cuando, dia),
            pendiente: enTramo && dia === primero,
            disabled: dia < hoy,
          })}
          alElegir={(_, dia) => tocar(dia)}
        />
      </div>
      {porSemana ? (
        <DiasDeLaSemana elegidos={cuando.semana} onChange={(semana) => onChange({ ...cuando, semana })} />
      ) : (
        <>
          <div className="pm-pista">
            <p role="status">{pista(enTramo, primero)}</p>
            {cuando.dias.length > 0 && (
              <Boton
                tipo="renglon-discreto"
                disabled={cuando.dias.every((dia) => dia < hoy)}
                onClick={() => onChange(quitarFechas(cuando, hoy))}
              >
                Quitar las fechas
              </Boton>
            )}
          </div>
          <FechasEscritas
            hoy={hoy}
            alAgregar={(desde, hasta) => onChange(agregarRango(cuando, desde, hasta, hoy))}
          />
        </>
      )}
    </>
  );
}

function pista(enTramo: boolean, primero: ClaveDia | null): string {
  // Checked first because a leftover first day means nothing outside range mode.
  if (!enTramo) return 'Toca un día para ponerlo o quitarlo.';
  return primero ? 'Toca el último día.' : 'Toca el primer día.';
}

interface PropiedadesDeFechas {
  hoy: ClaveDia;
  alAgregar: (desde: ClaveDia, hasta: ClaveDia) => void;
}

function FechasEscritas({ hoy, alAgregar }: PropiedadesDeFechas) {
  const [desde, setDesde] = useState('');
  const [hasta, setHasta] = useState('');
  // Gates both the button and Enter: without a valid start date nothing is added.
  const seSabeDesde = fechaDeClaveDia(desde) !== null;
  const agregar = () => {
    // An empty end makes a one-day range: the 5th alone is sent as the 5th to the 5th.
    alAgregar(desde, hasta || desde);
    setDesde('');
    setHasta('');
  };
  return (
    <div className="pm-manual campos-chicos">
      <CampoDia aria-label="Desde" min={hoy} value={desde} alElegir={setDesde} />
      al
      <CampoDia
        aria-label="Hasta"
        min={desde || hoy}
        value={hasta}
        alElegir={setHasta}
        // Antes de que Enter pase a lo que sigue: ya escritas, se dan por puestas.
        onKeyDownCapture={({ key }) => key === 'Enter' && seSabeDesde && agregar()}
      />
      <Boton tipo="renglon" disabled={!seSabeDesde} onClick={agregar}>
        Agregar
      </Boton>
    </div>
  );
}
