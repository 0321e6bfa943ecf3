/*
 * Draws a month where taps set a single day or a range, stored as two day keys in datos. The
 * stored values are read back on each render to paint the range and word the hint, so the only
 * local state is the month on view. Days after today are disabled.
 */
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { claveDia } from '../../../../base/fechas.ts';
import { Mes } from '../../periodo/Mes.tsx';
import { diasDelRango, inicioDeHoy, leerDiaISO, textoDeRango } from '../lecturas.ts';
import type { ConDatos } from './Textos.tsx';
import './Elegir.css';

export interface PropiedadesDeCalendarioRango extends ConDatos {
  claveDesde?: string;
  claveHasta?: string;
}

/** Un día, o del primero al último que se toquen. */
export function CalendarioRango(propiedades: PropiedadesDeCalendarioRango) {
  const { datos, set, claveDesde = 'desde', claveHasta = 'hasta' } = propiedades;
  const lugar = useRef<HTMLDivElement>(null);
  const desde = leerDiaISO(datos[claveDesde]);
  const hasta = leerDiaISO(datos[claveHasta]);
  // The month opens on the stored start, or on today if there is none. The initializer runs once,
  // so later taps do not move the month by themselves.
  const [mes, setMes] = useState(() => desde ?? inicioDeHoy());
  useEffect(() => {
    lugar.current?.scrollIntoView({ block: 'nearest' });
  }, []);

  const primero = desde && claveDia(desde);
  // With only a start stored, the range is that one day.
  const ultimo = hasta ? claveDia(hasta) : primero;
  const elegir = (_: Date, dia: string) => {
    // A second, different day completes the range only while it is a single day. With the 12th
    // chosen, tapping the 9th gives 9 to 12, because sort puts the keys in order. Tapping the 20th
    // next starts over with 20 to 20, since both ends already differ.
    const faltaElOtro = primero && primero === ultimo && dia !== primero;
    const [inicio, fin] = faltaElOtro ? [primero, dia].sort() : [dia, dia];
    set({ [claveDesde]: inicio, [claveHasta]: fin });
  };
  // Enter toca el día; no es "siguiente".
  const quedarse = (evento: KeyboardEvent) => evento.key === 'Enter' && evento.stopPropagation();
  const dias = diasDelRango(desde, hasta);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: solo detiene la tecla
    <div ref={lugar} onKeyDown={quedarse}>
      <Mes
        corrido
        mes={mes}
        alCambiarMes={setMes}
        ultimo={inicioDeHoy()}
        alElegir={elegir}
        estadoDe={(dia, clave) => ({
          disabled: dia > inicioDeHoy(),
          elegido: Boolean(primero && ultimo && clave >= primero && clave <= ultimo),
          extremo: clave === primero || clave === ultimo,
        })}
      />
      <p className="ag-pista" aria-live="polite">
        {dias > 0 ? (
          <>
            <strong>{textoDeRango(datos[claveDesde], datos[claveHasta])}</strong>
            {dias === 1 ? ' · Toca otro día si quieres un intervalo.' : ` · ${dias} días`}
          </>
        ) : (
          'Toca un día. Para un intervalo, toca también el último.'
        )}
      </p>
    </div>
  );
}
