/*
 * Summarises one finished cut in a strip: when it ran, who made it, whether the money matched, and
 * the buttons to print or mail it. The verdict comes from the shared closing rule and picks both
 * colour and wording.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Corte } from '../../../../base/tipos/caja.ts';
import { type Veredicto, veredictoDelCorte } from '../../../../reglas/caja/cierre.ts';
import { BotonImprimirCorte } from '../../../compartido/caja/BotonImprimirCorte.tsx';
import { LlegoDespues } from '../../../compartido/caja/LlegoDespues.tsx';
import { diaDeApertura, horarioDelCorte } from '../../../compartido/caja/textosDelCorte.ts';
import { Ficha, type TonoDeFicha } from '../../../componentes/controles/Ficha.tsx';
import { BotonCorreoCorte } from './BotonCorreoCorte.tsx';
import './UltimoCorte.css';

/**
 * The wording is a function because the amount is known only when rendering; "cuadra" ignores it.
 * A new verdict will not compile until it has an entry here.
 */
const FICHAS: Record<Veredicto, { tono: TonoDeFicha; texto: (monto: string) => string }> = {
  cuadra: { tono: 'ok', texto: () => 'Cuadró' },
  falta: { tono: 'bad', texto: (monto) => `Faltaron ${monto}` },
  sobra: { tono: 'warn', texto: (monto) => `Sobraron ${monto}` },
};

export function UltimoCorte({ corte }: { corte: Corte }) {
  // The wording already says which way the difference goes, so the sign is dropped below: a
  // diferencia of -35 judged "falta" reads "Faltaron $35.00".
  const { tono, texto } = FICHAS[veredictoDelCorte(corte)];
  return (
    <div className="fc-ultimo">
      <div>
        <strong>Último corte</strong>
        <small>
          {diaDeApertura(corte)} · {horarioDelCorte(corte)} · {corte.empleado}
        </small>
        <LlegoDespues corte={corte} />
      </div>
      <Ficha tono={tono}>{texto(formatearPesos(Math.abs(corte.diferencia)))}</Ficha>
      <BotonImprimirCorte corte={corte} chico />
      <BotonCorreoCorte corte={corte} />
    </div>
  );
}
