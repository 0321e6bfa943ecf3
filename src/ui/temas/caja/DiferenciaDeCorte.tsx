import { formatearPesos } from '../../../base/formatos.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';

/** Cómo salió un corte: la palabra y el monto van juntos, con su color. */
export function DiferenciaDeCorte({ diferencia }: { diferencia: Pesos | null | undefined }) {
  if (diferencia == null) return <span className="corte-diferencia">contado a ciegas</span>;
  if (diferencia === 0) return <span className="corte-diferencia pos">cuadró</span>;
  return (
    <span className={`corte-diferencia ${diferencia > 0 ? 'warn' : 'neg'}`}>
      {diferencia > 0 ? 'sobraron' : 'faltaron'} {formatearPesos(Math.abs(diferencia))}
    </span>
  );
}
