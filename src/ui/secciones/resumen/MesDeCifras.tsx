/*
 * Draws one month as a grid of day buttons, starting on Monday, for choosing the day whose past
 * figures will be written down. It keeps no state: the parent owns the month, the chosen day and
 * the recorded figures, and hears about changes through two callbacks. Days are identified by the
 * text key from claveDia, which links the recorded map, the check on whether a day is allowed and
 * the current choice.
 */
import { claveDia, diaLocal } from '../../../base/fechas.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { CifrasDeUnDia } from '../../../reglas/caja/cifrasPrevias.ts';
import { LETRAS_SEMANA } from '../../../reglas/periodo/calendario.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Boton } from '../../piezas/controles/Boton.tsx';
import { IconChevronDerecha, IconChevronIzquierda } from '../../piezas/iconos/iconos.ts';

/**
 * Both formatters live at module level so they are built once instead of on each render.
 */
const mesYAnio = new Intl.DateTimeFormat('es-MX', { month: 'long', year: 'numeric' });
const diaLargo = new Intl.DateTimeFormat('es-MX', { dateStyle: 'full' });

export const nombreDelDia = (dia: Date): string => diaLargo.format(dia);

/** Lunes es 0. */
const diaLunesPrimero = (dia: Date): number => (dia.getDay() + 6) % 7;

interface PropiedadesDeMes {
  /** El día 1. */
  mes: Date;
  /**
   * Receives day 1 of the neighbouring month, which keeps the rule stated for mes.
   */
  alCambiarMes: (mes: Date) => void;
  elegido: string | null;
  /**
   * Keyed by the claveDia text; a key built another way would not be found.
   */
  apuntados: ReadonlyMap<string, CifrasDeUnDia>;
  /** Por qué no se pueden apuntar las cifras de ese día. */
  revisar: (clave: string) => string | null;
  /**
   * Also called for a blocked day that already has figures, so the receiver must handle that case.
   */
  alElegir: (clave: string) => void;
}

export function MesDeCifras({ mes, alCambiarMes, elegido, apuntados, revisar, alElegir }: PropiedadesDeMes) {
  const oculta = useStore((t) => t.oculta);
  const [anio, numero] = [mes.getFullYear(), mes.getMonth()];
  const hoy = new Date();
  // Disables the forward button on the current month, so stepping ahead stops there.
  const esEsteMes = anio === hoy.getFullYear() && numero === hoy.getMonth();
  // Day 0 of the next month is the last day of this one: for February 2026 the call is (2026, 2,
  // 0), which lands on 28 February and gives 28.
  const cuantos = diaLocal(anio, numero + 1, 0).getDate();
  const dias = Array.from({ length: cuantos }, (_, i) => diaLocal(anio, numero, i + 1));

  // A blocking reason takes precedence over recorded figures in the tooltip. Amounts go through
  // oculta, so the tooltip follows the store's hiding rule as well.
  const ayuda = (clave: string, motivo: string | null) => {
    const cifras = apuntados.get(clave);
    if (motivo) return motivo;
    return cifras ? `Apuntado: ${oculta(formatearPesos(cifras.vendido))} vendidos` : 'Sin cifras: apúntalas';
  };

  return (
    <>
      <div className="ponte-barra">
        <Boton
          tipo="mini"
          icono={IconChevronIzquierda}
          nombre="Mes anterior"
          onClick={() => alCambiarMes(diaLocal(anio, numero - 1, 1))}
        />
        <strong className="ag-cal-mes">{mesYAnio.format(mes)}</strong>
        <Boton
          tipo="mini"
          icono={IconChevronDerecha}
          nombre="Mes siguiente"
          disabled={esEsteMes}
          onClick={() => alCambiarMes(diaLocal(anio, numero + 1, 1))}
        />
      </div>
      <div className="ag-cal-rejilla">
        {LETRAS_SEMANA.map((letra, lugar) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: son siempre los mismos siete
          <span key={lugar} aria-hidden="true">
            {letra}
          </span>
        ))}
        {dias.map((dia, lugar) => {
          const clave = claveDia(dia);
          // A reason alone does not disable the button: a day that already has figures stays
          // clickable. Only the first day gets a grid column, and the rest flow after it; a month
          // starting on Sunday gives 6 + 1, the seventh column.
          const motivo = revisar(clave);
          return (
            <button
              key={clave}
              type="button"
              className="ag-dia"
              style={lugar === 0 ? { gridColumnStart: diaLunesPrimero(dia) + 1 } : undefined}
              title={ayuda(clave, motivo)}
              aria-label={nombreDelDia(dia)}
              aria-pressed={clave === elegido}
              data-apuntado={apuntados.has(clave) || undefined}
              data-extremo={clave === elegido || undefined}
              data-hoy={clave === claveDia(hoy) || undefined}
              disabled={motivo !== null && !apuntados.has(clave)}
              onClick={() => alElegir(clave)}
            >
              {dia.getDate()}
            </button>
          );
        })}
      </div>
    </>
  );
}
