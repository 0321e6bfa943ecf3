/*
 * Shows one figure for A and for B with the difference between them, all of it computed from the
 * props; the comparison itself is left to `diferenciaAB`.
 */
import { OCULTO } from '../../../../base/formatos.ts';
import { type CifraAB, diferenciaAB } from '../../../../reglas/cifras/comparacion.ts';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import { Rotulo } from '../../../componentes/dinero/Cifra.tsx';
import { Letra } from './Letra.tsx';

interface PropiedadesDeTarjetaAB extends CifraAB {
  titulo: string;
  /**
   * Hides both amounts, the difference and the note, for figures that discreet mode must not show.
   */
  tapado?: boolean;
  nota?: string;
}

/** Una cifra en los dos periodos y quién salió mejor. */
export function TarjetaCifraAB({ titulo, tapado = false, nota, ...cifra }: PropiedadesDeTarjetaAB) {
  const { a, b, formato = 'dinero' } = cifra;
  const escribir = (valor: number) => (tapado ? OCULTO : formatearValor(valor, formato));
  // `mejor` is null when neither side is to be judged, and then no mark is set; true gives 'pos'
  // and false 'neg'. A covered card loses the mark too, as its colour would reveal the direction.
  const { mejor, texto } = diferenciaAB(cifra);
  return (
    <article className="card rp-ab-cifra">
      <h4>{titulo}</h4>
      <p>
        <Letra de="A" />
        <Rotulo tamano="tarjeta">{escribir(a)}</Rotulo>
      </p>
      <p>
        <Letra de="B" />
        <Rotulo tamano="renglon">{escribir(b)}</Rotulo>
      </p>
      <small
        className="rp-ab-diferencia"
        data-juicio={tapado || mejor === null ? undefined : mejor ? 'pos' : 'neg'}
      >
        {tapado ? 'Oculto por el modo discreto' : texto}
      </small>
      {nota && !tapado && <small>{nota}</small>}
    </article>
  );
}
