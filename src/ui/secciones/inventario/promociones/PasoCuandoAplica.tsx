/*
 * Draws step 4 of a promotion: when it repeats and whether it is held to certain hours. It keeps
 * no state of its own: values are read from `promo.cuando`, and a change in a control goes back to
 * the parent through `cambiar`, together with the part of the schedule that was not touched. The
 * calendar stays out of sight while the repetition is 'siempre'.
 */
import type { ClaveDia } from '../../../../base/fechas.ts';
import type { CalendarioPromo, Promocion } from '../../../../base/tipos/promociones.ts';
import { REPETICIONES_PROMO } from '../../../../reglas/promociones/opciones.datos.ts';
import { Casilla } from '../../../componentes/controles/Casilla.tsx';
import { Chips } from '../../../componentes/controles/Opciones.tsx';
import { TituloDePaso } from '../../../componentes/ventanas/Columnas.tsx';
import { CalendarioPromocion } from './CalendarioPromocion.tsx';

interface Propiedades {
  promo: Promocion;
  cambiar: (cambios: Partial<Promocion>) => void;
  hoy: ClaveDia;
  hecho?: boolean;
}

export function PasoCuandoAplica({ promo: { cuando }, cambiar, hoy, hecho }: Propiedades) {
  // `cambiar` replaces whole top-level fields, so the rest of `cuando` has to travel along;
  // sending just `{ repite }` would lose the hours.
  const poner = (cambios: Partial<CalendarioPromo>) => cambiar({ cuando: { ...cuando, ...cambios } });
  const { horario } = cuando;
  // Serves both ends of the range. The computed key replaces the end named by `cual`, so a new
  // 'de' leaves 'a' as it was.
  const hora = (label: string, cual: 'de' | 'a') => (
    <input
      type="time"
      className="input"
      aria-label={label}
      value={horario[cual]}
      onChange={({ target }) => poner({ horario: { ...horario, [cual]: target.value } })}
    />
  );
  return (
    <>
      <TituloDePaso paso={4} hecho={hecho}>
        Cuándo aplica
      </TituloDePaso>
      <Chips
        nombre="Cuándo aplica"
        opciones={REPETICIONES_PROMO}
        elegida={cuando.repite}
        alElegir={(repite) => poner({ repite })}
      />
      {cuando.repite !== 'siempre' && <CalendarioPromocion cuando={cuando} onChange={poner} hoy={hoy} />}
      <Casilla
        suelta
        className="pm-casilla"
        titulo="Solo en un horario"
        on={horario.on}
        onChange={(on) => poner({ horario: { ...horario, on } })}
      >
        {horario.on && (
          <div className="pm-manual campos-chicos">
            {hora('Desde la hora', 'de')}a{hora('Hasta la hora', 'a')}
          </div>
        )}
      </Casilla>
    </>
  );
}
