/*
 * Shows a row of figures, each with its change against a reference period. The change is worked
 * out apart from the markup, as a text and a tone. In discreet mode a sensitive figure is masked
 * and loses its comparison too, since that would reveal its size.
 */
import { formatearValor, unDecimal } from '../../../../reglas/piezas/formatos.ts';
import type { CifraCalculada, MetricaPieza, TonoPieza } from '../../../../reglas/piezas/tipos.ts';
import { Rotulo } from '../../../componentes/dinero/Cifra.tsx';
import type { PropiedadesDeVista } from './vista.ts';

interface Variacion {
  texto: string;
  tono: TonoPieza;
}

/** Cuánto cambió una cifra. Que baje el costo es bueno; que baje lo demás, malo. */
export function variacionContra(
  valor: number,
  referencia: number | null,
  metrica: MetricaPieza,
): Variacion | null {
  if (referencia === null) return null;
  // A zero reference has no percentage, so it is answered before the division.
  if (referencia === 0) return { texto: valor === 0 ? 'igual' : 'antes en cero', tono: 'neutro' };
  // Dividing by the absolute value keeps the sign right for negative references: from -50 to -25
  // gives +50, a rise.
  const cambio = ((valor - referencia) / Math.abs(referencia)) * 100;
  if (Math.abs(cambio) < 0.5) return { texto: 'casi igual', tono: 'neutro' };
  // A cost going from 200 to 180 changes by -10, which counts as better and gets the tone 'bien'.
  const mejora = metrica === 'costo' ? cambio < 0 : cambio > 0;
  return {
    texto: `${cambio > 0 ? '+' : '−'}${unDecimal(Math.abs(cambio))}%`,
    tono: mejora ? 'bien' : 'mal',
  };
}

export const VistaCifras = ({ datos, discreto, oculta }: PropiedadesDeVista<'cifras'>) => (
  <div className="mesa-cifras">
    {datos.valores.map((cifra) => {
      const tapada = discreto && cifra.sensible;
      const valor = formatearValor(cifra.valor, cifra.formato);
      return (
        <div key={cifra.metrica}>
          <span>{cifra.etiqueta}</span>
          <Rotulo tamano="tarjeta">{tapada ? oculta(valor) : valor}</Rotulo>
          {!tapada && cifra.referencia !== null && <Contra cifra={cifra} periodo={datos.comparar} />}
        </div>
      );
    })}
  </div>
);

function Contra({ cifra, periodo }: { cifra: CifraCalculada; periodo: string | null }) {
  const cambio = variacionContra(cifra.valor, cifra.referencia, cifra.metrica);
  return (
    <small>
      {periodo}: {formatearValor(cifra.referencia, cifra.formato)}
      {cambio && (
        <>
          {' · '}
          <b data-tono={cambio.tono}>{cambio.texto}</b>
        </>
      )}
    </small>
  );
}
