/*
 * Draws the pickers for the two periods being compared, plus a row of shortcuts that work B out
 * from A. It keeps no state: both ranges come from the parent, and each choice goes back through
 * the matching setter.
 */
import { RANGOS_B } from '../../../../reglas/cifras/comparacion.ts';
import type { RangoFechas } from '../../../../reglas/periodo/periodo.ts';
import { SelectorPeriodo } from '../../../compartido/periodo/SelectorPeriodo.tsx';
import { ChipDeOpcion } from '../../../componentes/controles/Opciones.tsx';
import { Letra } from './Letra.tsx';

interface PropiedadesDeSelectorAB {
  rangoA: RangoFechas;
  setRangoA: (rango: RangoFechas) => void;
  rangoB: RangoFechas;
  setRangoB: (rango: RangoFechas) => void;
}

/**
 * A shortcut calls its `rango` function with the A of the current render. B is set once, at the
 * click: moving A later leaves B as it was until a shortcut or B's own picker changes it.
 */
export const SelectorPeriodosAB = ({ rangoA, setRangoA, rangoB, setRangoB }: PropiedadesDeSelectorAB) => (
  <div className="rp-ab">
    <div className="rp-ab-periodo">
      <span>
        <Letra de="A" /> Periodo A
      </span>
      <SelectorPeriodo rango={rangoA} onChange={setRangoA} />
    </div>
    <span className="rp-ab-contra">contra</span>
    <div className="rp-ab-periodo">
      <span>
        <Letra de="B" /> Periodo B
      </span>
      <SelectorPeriodo rango={rangoB} onChange={setRangoB} />
    </div>
    <div className="rp-ab-atajos">
      <span>B rápido:</span>
      {RANGOS_B.map(({ nombre, rango }) => (
        <ChipDeOpcion key={nombre} onClick={() => setRangoB(rango(rangoA))}>
          {nombre}
        </ChipDeOpcion>
      ))}
    </div>
  </div>
);
