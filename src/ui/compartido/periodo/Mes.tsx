import { type KeyboardEvent, type ReactNode, useMemo } from 'react';
import { MESES } from '../../../base/calendario.ts';
import { claveDia, diaLocal, sumarDias } from '../../../base/fechas.ts';
import { fechaConDiaYAnio } from '../../../base/formatos.ts';
import { LETRAS_SEMANA, semanasDelMes } from '../../../reglas/periodo/calendario.ts';
import { semanaDelAnio } from '../../../reglas/periodo/periodo.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconChevronDerecha, IconChevronIzquierda } from '../../componentes/iconos/iconos.ts';
import './Mes.css';

/** Cómo se ve un día del mes; lo que no se diga, no. */
export interface DiaDelMes {
  elegido?: boolean;
  /** Donde empieza o termina lo elegido. */
  extremo?: boolean;
  /** Todavía se está eligiendo. */
  pendiente?: boolean;
  /** Un punto: ese día ya tiene algo. */
  apuntado?: boolean;
  disabled?: boolean;
  ayuda?: string;
}

export interface PropiedadesDeMes {
  /** Cualquier día del mes que se ve. */
  mes: Date;
  /** Recibe el día 1. */
  alCambiarMes: (mes: Date) => void;
  estadoDe: (dia: Date, clave: string) => DiaDelMes;
  alElegir: (dia: Date, clave: string) => void;
  /** El mes más lejano al que se llega. */
  ultimo?: Date;
  /** Más bajo, para una ventana que lleva otras cosas. */
  compacto?: boolean;
  /** Los días elegidos son un tramo y se ven unidos. */
  corrido?: boolean;
  /** Con la columna S, que elige la semana completa, y los días vecinos que la completan. */
  alElegirSemana?: (lunes: Date, domingo: Date) => void;
  /** Para los tutoriales que buscan cierto calendario. */
  claseDeDia?: string;
}

const PASOS: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 };

const mesDe = (fecha: Date) => fecha.getFullYear() * 12 + fecha.getMonth();

/** Un mes con sus días, de lunes a domingo. Quién está elegido y qué pasa al tocarlo lo dice la pantalla. */
export function Mes(propiedades: PropiedadesDeMes) {
  const { mes, alCambiarMes, ultimo, compacto, corrido, alElegirSemana } = propiedades;
  const semanas = useMemo(() => semanasDelMes(mes), [mes]);
  const hoy = claveDia(new Date());
  const mover = (meses: number) => alCambiarMes(diaLocal(mes.getFullYear(), mes.getMonth() + meses, 1));

  const moverFoco = (evento: KeyboardEvent<HTMLDivElement>) => {
    const dias = [...evento.currentTarget.querySelectorAll<HTMLButtonElement>('.ag-dia')];
    const actual = dias.indexOf(evento.target as HTMLButtonElement);
    const paso = PASOS[evento.key];
    if (actual < 0 || !paso) return;
    let destino = actual + paso;
    while (dias[destino]?.disabled) destino += paso;
    evento.preventDefault();
    dias[destino]?.focus();
  };
  const nombre = `${MESES[mes.getMonth()]} de ${mes.getFullYear()}`;

  return (
    <div className="mes" data-compacto={compacto || undefined}>
      <div className="mes-barra">
        <Boton tipo="mini" icono={IconChevronIzquierda} nombre="Mes anterior" onClick={() => mover(-1)} />
        <strong className="ag-cal-mes" aria-live="polite">
          {nombre}
        </strong>
        <Boton
          tipo="mini"
          icono={IconChevronDerecha}
          nombre="Mes siguiente"
          disabled={ultimo !== undefined && mesDe(mes) >= mesDe(ultimo)}
          onClick={() => mover(1)}
        />
      </div>
      {/* biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar como cuadrícula */}
      <div
        className="ag-cal-rejilla"
        role="group"
        aria-label={nombre}
        data-corrido={corrido || undefined}
        data-semanas={alElegirSemana ? '' : undefined}
        onKeyDown={moverFoco}
      >
        {alElegirSemana && <span />}
        {LETRAS_SEMANA.map((letra, lugar) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: son siempre los mismos siete
          <span key={lugar} aria-hidden="true">
            {letra}
          </span>
        ))}
        {semanas
          .filter((semana) => alElegirSemana || semana.some((dia) => mesDe(dia) === mesDe(mes)))
          .map((semana) => (
            <Semana key={claveDia(semana[0]!)} lunes={semana[0]!} alElegir={alElegirSemana}>
              {semana.map((dia) =>
                alElegirSemana || mesDe(dia) === mesDe(mes) ? (
                  <Dia key={claveDia(dia)} dia={dia} hoy={hoy} {...propiedades} />
                ) : (
                  <span key={claveDia(dia)} />
                ),
              )}
            </Semana>
          ))}
      </div>
    </div>
  );
}

function Dia({
  dia,
  hoy,
  mes,
  estadoDe,
  alElegir,
  claseDeDia = '',
}: PropiedadesDeMes & { dia: Date; hoy: string }) {
  const clave = claveDia(dia);
  const { elegido = false, extremo, pendiente, apuntado, disabled, ayuda } = estadoDe(dia, clave);
  return (
    <button
      type="button"
      className={`ag-dia ${claseDeDia}`.trim()}
      title={ayuda}
      aria-label={fechaConDiaYAnio(dia)}
      aria-pressed={elegido}
      aria-current={clave === hoy ? 'date' : undefined}
      data-hoy={clave === hoy || undefined}
      data-fuera={mesDe(dia) !== mesDe(mes) || undefined}
      data-sel={elegido || undefined}
      data-extremo={extremo || undefined}
      data-temp={pendiente || undefined}
      data-apuntado={apuntado || undefined}
      data-enter-quita=""
      disabled={disabled}
      onClick={() => alElegir(dia, clave)}
    >
      {dia.getDate()}
    </button>
  );
}

interface PropiedadesDeSemana {
  lunes: Date;
  alElegir: PropiedadesDeMes['alElegirSemana'];
  children: ReactNode;
}

const Semana = ({ lunes, alElegir, children }: PropiedadesDeSemana) => (
  <>
    {alElegir && (
      <button
        type="button"
        className="mes-semana"
        title="Elegir la semana completa"
        onClick={() => alElegir(lunes, sumarDias(lunes, 6))}
      >
        S{semanaDelAnio(lunes)}
      </button>
    )}
    {children}
  </>
);
