/*
 * Draws one month as rows made of a week button and seven day buttons, and keeps no selection of
 * its own: month, range and stretch all come in as props. Pressing a day sends the result of
 * tocarDia through alElegirTramo, while a week button sends the first and last day of its row. The
 * highlight follows the stretch when there is one and the range otherwise. Arrow keys move the
 * focus between days without choosing anything.
 */
import { type KeyboardEvent, useMemo } from 'react';
import { diaDeMes } from '../../../base/calendario.ts';
import { aMedianoche, diaLocal, sumarDias } from '../../../base/fechas.ts';
import { LETRAS_SEMANA, semanasDelMes, type Tramo, tocarDia } from '../../../reglas/periodo/calendario.ts';
import { MESES_PERIODO, mismoDia, type RangoFechas, semanaDelAnio } from '../../../reglas/periodo/periodo.ts';
import { Boton } from '../../piezas/controles/Boton.tsx';
import { IconChevronDerecha, IconChevronIzquierda } from '../../piezas/iconos/iconos.ts';

export interface PropiedadesDeCalendario {
  mes: Date;
  alCambiarMes: (mes: Date) => void;
  rango: RangoFechas;
  /** Lo que se va eligiendo; mientras no hay nada, se marca el rango. */
  tramo: Tramo | null;
  alElegirTramo: (tramo: Tramo) => void;
}

/**
 * Offsets within the flat list of day buttons: a row holds seven of them, so up and down jump by
 * 7.
 */
const PASOS: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 };

export function Calendario({ mes, alCambiarMes, rango, tramo, alElegirTramo }: PropiedadesDeCalendario) {
  // The memo compares the Date by identity, so a new object for the same month computes the weeks
  // again.
  const semanas = useMemo(() => semanasDelMes(mes), [mes]);
  const hoy = aMedianoche(new Date());
  // The start goes back to midnight because cells are compared with >=: a range starting at 15:00
  // would otherwise leave out a first day dated 00:00. The end can keep its hour, since a later
  // hour still includes that day.
  const [desde, hasta] = tramo ?? [aMedianoche(rango.desde), rango.hasta];
  const elegido = (dia: Date) => dia >= desde && dia <= hasta;
  // Day 1 exists in every month, so going forward from 31 January cannot spill past February.
  const moverMes = (meses: number) => alCambiarMes(diaLocal(mes.getFullYear(), mes.getMonth() + meses, 1));

  const moverFoco = (evento: KeyboardEvent<HTMLDivElement>) => {
    const dias = [...evento.currentTarget.querySelectorAll<HTMLButtonElement>('.cal-d')];
    // Any other key adds NaN, which finds no button. The .cal-d check is still needed: from a week
    // button indexOf gives -1, and the right arrow would land on index 0.
    const destino =
      dias[dias.indexOf(evento.target as HTMLButtonElement) + (PASOS[evento.key] ?? Number.NaN)];
    if (!destino || !(evento.target as Element).matches('.cal-d')) return;
    evento.preventDefault();
    destino.focus();
  };

  // The data attributes use `|| undefined` because React would write a false one as "false", which
  // a presence selector still matches. data-fin closes the highlight in each row: a stretch from
  // the third cell of one week to the second of the next marks that first row's last cell and the
  // second row's second.
  return (
    <>
      <div className="cal-mes">
        <Boton tipo="mini" icono={IconChevronIzquierda} nombre="Mes anterior" onClick={() => moverMes(-1)} />
        <strong>
          {MESES_PERIODO[mes.getMonth()]} {mes.getFullYear()}
        </strong>
        <Boton tipo="mini" icono={IconChevronDerecha} nombre="Mes siguiente" onClick={() => moverMes(1)} />
      </div>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: las flechas solo cambian de botón */}
      <div className="cal" onKeyDown={moverFoco}>
        <span />
        {LETRAS_SEMANA.map((letra, dia) => (
          <span key={sumarDias(semanas[0]![0]!, dia).getDay()} className="cal-letra">
            {letra}
          </span>
        ))}
        {semanas.map((semana) => (
          <Semana
            key={semana[0]!.getTime()}
            lunes={semana[0]!}
            alElegir={() => alElegirTramo([semana[0]!, semana[6]!])}
          >
            {semana.map((dia, i) => (
              <button
                key={dia.getTime()}
                type="button"
                className="cal-d"
                aria-label={diaDeMes(dia)}
                aria-current={mismoDia(dia, hoy) ? 'date' : undefined}
                data-fuera={dia.getMonth() !== mes.getMonth() || undefined}
                data-sel={elegido(dia) || undefined}
                data-fin={(elegido(dia) && !(semana[i + 1] && elegido(semana[i + 1]!))) || undefined}
                data-temp={(tramo?.some((extremo) => mismoDia(extremo, dia)) ?? false) || undefined}
                disabled={dia > hoy}
                onClick={() => alElegirTramo(tocarDia(tramo, dia))}
              >
                {dia.getDate()}
              </button>
            ))}
          </Semana>
        ))}
      </div>
    </>
  );
}

interface PropiedadesDeSemana {
  lunes: Date;
  alElegir: () => void;
  children: React.ReactNode;
}

/**
 * Returns a fragment so the week button and its days stay direct children of the .cal container,
 * like the header cells.
 */
const Semana = ({ lunes, alElegir, children }: PropiedadesDeSemana) => (
  <>
    <button type="button" className="cal-semana" title="Elegir la semana completa" onClick={alElegir}>
      S{semanaDelAnio(lunes)}
    </button>
    {children}
  </>
);
