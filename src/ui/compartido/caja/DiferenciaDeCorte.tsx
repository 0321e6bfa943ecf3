import { formatearPesos } from '../../../base/formatos.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';

/** Cómo salió un corte: la palabra y el monto van juntos, con su color. */
export function DiferenciaDeCorte({ diferencia }: { diferencia: Pesos | null | undefined }) {
  if (diferencia == null) return <small>contado a ciegas</small>;
  if (diferencia === 0) return <strong data-juicio="pos">cuadró</strong>;
  return (
    <strong data-juicio={diferencia > 0 ? 'warn' : 'neg'}>
      {diferencia > 0 ? 'sobraron' : 'faltaron'} {formatearPesos(Math.abs(diferencia))}
    </strong>
  );
}
