/*
 * Draws today's timeline of sign-ins, register movements and security events. The rules layer
 * merges the separate store lists into one line of entries, and this component turns each entry
 * into a row with a mark, a tone and, where there is one, an amount. With no entries, an
 * explanatory empty state replaces the panel.
 */
import { useMemo } from 'react';
import { formatearHora, formatearPesos } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import { lineaDeHoy, type SucesoDeHoy } from '../../../reglas/accesos/lineaDeHoy.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { DiferenciaDeCorte } from '../../compartido/caja/DiferenciaDeCorte.tsx';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Panel } from '../../componentes/datos/Panel.tsx';
import { Suceso, Sucesos, type TonoDeSuceso } from '../../componentes/datos/Sucesos.tsx';
import { Vacio } from '../../componentes/datos/Vacio.tsx';
import { IconClock } from '../../componentes/iconos/iconos.ts';

/**
 * Partial on purpose of its type: a kind of event without an entry here falls back to a plain
 * bullet when drawn.
 */
const ICONOS_DE_LINEA: { [T in SucesoDeHoy['tipo']]?: string } = {
  entrada: '→',
  salida: '←',
  abrio: '◷',
  corte: '✓',
};

/**
 * Kinds missing from this table get an undefined tone, so the row is left without one.
 */
const TONOS: { [T in SucesoDeHoy['tipo']]?: TonoDeSuceso } = {
  entrada: 'bien',
  abrio: 'bien',
  corte: 'fuerte',
  'seg-bloqueo': 'mal',
};

export function LoQuePasoHoy() {
  const datos = useStore((t) => ({
    sesiones: t.sesiones,
    cortes: t.cortes,
    movsCaja: t.movsCaja,
    eventosAcceso: t.eventosAcceso,
    caja: t.caja,
  }));
  const ahora = useAhora();
  // The current time is an input as well as the data, since it decides which day counts as today;
  // a page left open past midnight moves on when the clock hook updates.
  const linea = useMemo(() => lineaDeHoy(datos, ahora), [datos, ahora]);
  if (linea.length === 0)
    return (
      <Vacio icon={<IconClock />} title="Hoy todavía no pasa nada">
        Aquí aparecerá cada entrada al sistema, cada apertura y corte de caja y cada salida de dinero, con la
        hora y quién fue.
      </Vacio>
    );
  // A row with a closing shows its difference and skips the amount. Otherwise the amount is
  // compared with undefined rather than tested for truth, so an opening with 0 pesos still shows
  // its figure. The row key joins time, kind, person and text, because entries are not given an id
  // here.
  return (
    <Panel titulo="Lo que pasó hoy" accion={<span>{contarCon(linea.length, 'movimiento')}</span>}>
      <Sucesos enLinea>
        {linea.map(({ hora, tipo, quien, texto, monto, detalle, corte }) => (
          <Suceso
            key={`${hora.getTime()} ${tipo} ${quien} ${texto}`}
            cuando={formatearHora(hora)}
            marca={ICONOS_DE_LINEA[tipo] ?? '•'}
            tono={TONOS[tipo]}
            className={`eq-${tipo}`}
          >
            <strong>{quien || 'Alguien'}</strong> {texto}
            {corte ? (
              <>
                {' '}
                · <DiferenciaDeCorte diferencia={corte.diferencia} />
              </>
            ) : (
              monto !== undefined && (
                <>
                  {' '}
                  ·{' '}
                  <strong data-juicio={tipo === 'salida' ? 'neg' : undefined}>{formatearPesos(monto)}</strong>
                </>
              )
            )}
            {detalle && <small> · {detalle}</small>}
          </Suceso>
        ))}
      </Sucesos>
    </Panel>
  );
}
