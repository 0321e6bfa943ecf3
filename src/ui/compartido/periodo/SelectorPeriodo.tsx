/*
 * Shows the current period on a button and opens a panel to change it. Quick ranges report their
 * choice at once through elegir, while taps on the calendar or its week column just fill tramo, a
 * draft that the Elegir button confirms. Closing the panel also drops the draft, so reopening
 * starts again from the rango received as a prop.
 */
import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import { useRef, useState } from 'react';
import { aMedianoche } from '../../../base/fechas.ts';
import { type Tramo, tocarDia } from '../../../reglas/periodo/calendario.ts';
import {
  diasDelPeriodo,
  mismoDia,
  nombreRango,
  RANGOS_RAPIDOS,
  type RangoFechas,
  rangoDeDias,
} from '../../../reglas/periodo/periodo.ts';
import { useApretarFuera } from '../../componentes/capas/useApretarFuera.ts';
import { useEscape } from '../../componentes/capas/useEscape.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconChevron, IconClock } from '../../componentes/iconos/iconos.ts';
import { Mes } from './Mes.tsx';
import '../../componentes/controles/Opciones.css';
import './SelectorPeriodo.css';

/**
 * The component keeps no copy of rango: unless onChange leads to a new prop, the button goes on
 * showing the old period.
 */
export interface PropiedadesDePeriodo {
  rango: RangoFechas;
  onChange: (rango: RangoFechas) => void;
}

/**
 * Entry starts from this state and exit returns to it, so the panel leaves the way it came.
 */
const FUERA = { opacity: 0, transform: 'translateY(-6px)' };
const PASO = { duration: 0.18 };

export function SelectorPeriodo({ rango, onChange }: PropiedadesDePeriodo) {
  const control = useRef<HTMLDivElement>(null);
  const boton = useRef<HTMLButtonElement>(null);
  const [abierto, setAbierto] = useState(false);
  // While this is null no day has been touched, and the Elegir button stays disabled.
  const [tramo, setTramo] = useState<Tramo | null>(null);
  // Closing does not reset the month, so the panel reopens on the last one seen. At first it is
  // the current month, even if rango lies further back.
  const [mes, setMes] = useState(() => new Date());

  const ponerAbierto = (abrir: boolean) => {
    setAbierto(abrir);
    setTramo(null);
  };
  // Focus goes back to the button because the control that had it disappears with the panel.
  const elegir = (desde: Date, hasta: Date) => {
    onChange(rangoDeDias(desde, hasta));
    ponerAbierto(false);
    boton.current?.focus();
  };
  // A manual popover is not closed by the browser on Escape or an outside press, so this hook and
  // the next one do it.
  useEscape(abierto, () => {
    ponerAbierto(false);
    boton.current?.focus();
  });
  // Unlike Escape, this does not pull focus back to the button, so a press on another control can
  // keep it.
  useApretarFuera(control, abierto, () => {
    setAbierto(false);
    setTramo(null);
  });

  // Mientras no se toca nada, se marca el periodo que ya está puesto.
  const [desde, hasta] = tramo ?? [aMedianoche(rango.desde), rango.hasta];
  return (
    <div className="rango" ref={control}>
      <button
        ref={boton}
        type="button"
        className="rango-btn"
        title="Cambiar el periodo"
        aria-haspopup="dialog"
        aria-expanded={abierto}
        onClick={() => ponerAbierto(!abierto)}
      >
        <IconClock />
        <span>
          <small>Periodo</small>
          <strong>{nombreRango(rango, new Date())}</strong>
        </span>
        <IconChevron size={18} />
      </button>
      <AnimatePresence>
        {abierto && (
          <m.div
            ref={flotar}
            popover="manual"
            role="dialog"
            aria-label="Cambiar el periodo"
            className="rango-pop"
            initial={FUERA}
            animate={{ opacity: 1, transform: 'translateY(0px)', transition: PASO }}
            exit={{ ...FUERA, transition: PASO }}
          >
            <div className="rango-rapidos">
              {RANGOS_RAPIDOS.map(({ id, nombre, dias }) => (
                <button
                  key={id}
                  type="button"
                  className="cat cat-sm"
                  onClick={() => elegir(...dias(new Date()))}
                >
                  {nombre}
                </button>
              ))}
            </div>
            <Mes
              mes={mes}
              alCambiarMes={setMes}
              corrido
              claseDeDia="cal-d"
              estadoDe={(dia) => ({
                elegido: dia >= desde && dia <= hasta,
                pendiente: tramo?.some((extremo) => mismoDia(extremo, dia)),
                disabled: dia > new Date(),
              })}
              alElegir={(dia) => setTramo(tocarDia(tramo, dia))}
              alElegirSemana={(lunes, domingo) => setTramo([lunes, domingo])}
            />
            <div className="rango-pie">
              <p aria-live="polite">
                <Nota tramo={tramo} />
              </p>
              <Boton tipo="principal" disabled={!tramo} onClick={() => tramo && elegir(...tramo)}>
                Elegir
              </Boton>
            </div>
          </m.div>
        )}
      </AnimatePresence>
    </div>
  );
}

/** Sobre todo lo demás, sin que la página lo recorte. */
const flotar = (recuadro: HTMLElement | null) => {
  // A popover stays hidden until showPopover puts it in the top layer. React also calls the ref
  // with null on removal, and the optional call covers browsers without that method.
  recuadro?.showPopover?.();
};

function Nota({ tramo }: { tramo: Tramo | null }) {
  if (!tramo) return 'Toca un día. Para un intervalo, toca también el último. La columna S marca la semana.';
  const rango = { desde: tramo[0], hasta: tramo[1] };
  // A single day is already a complete period, so the second tap is offered as an option.
  const dias = diasDelPeriodo(rango);
  return (
    <>
      <strong>{nombreRango(rango, new Date())}</strong>
      {dias === 1 ? ' · Toca otro día si quieres un intervalo.' : ` · ${dias} días`}
    </>
  );
}
