/*
 * Summarizes an evaluated count: what the system had, what there really is, the difference and the
 * resulting stock. It computes nothing about the stock itself; the figures come in the evaluation
 * and are written here in its base unit. Below go the remaining explanatory sentences and, if
 * there is one, the notice about the last purchase.
 */
import { formatearCantidad, formatearPesos, OCULTO } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad } from '../../../../base/tipos/comunes.ts';
import {
  avisoDeUltimaCompra,
  type EvaluacionConteo,
  textosDeConteo,
} from '../../../../reglas/existencias/conteos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useTaparDinero } from '../../../compartido/dinero/useTaparDinero.ts';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { type RenglonDeResumen, Resumen } from '../../../componentes/ventanas/Columnas.tsx';

/** Lo que decía el sistema contra lo que hay, y lo que se pierde si falta. */
export function AsiQuedaElConteo({ prod, c }: { prod: Producto; c: EvaluacionConteo }) {
  const oculta = useStore((t) => t.oculta);
  const tapar = useTaparDinero();
  // Every quantity is written in the base of the count, so the rows can be compared with each
  // other.
  const escribir = (cantidad: Cantidad) => formatearCantidad(cantidad, c.base);
  // May come back as OCULTO. In that case the red tone is dropped further down, since it makes
  // sense next to a visible amount.
  const perdida = oculta(formatearPesos(c.perdida));
  const aviso = avisoDeUltimaCompra(prod, c);
  return (
    <>
      <Resumen
        renglones={[
          { nombre: 'El sistema decía', valor: escribir(c.referencia) },
          { nombre: 'Hay de verdad', valor: c.real === null ? '—' : escribir(c.real) },
          diferencia(c),
        ]}
        total={{ nombre: 'Después', valor: c.real === null ? '—' : escribir(c.final) }}
        junto={
          c.perdida > 0
            ? [{ nombre: 'Pérdida al costo', valor: perdida, tono: perdida === OCULTO ? undefined : 'neg' }]
            : []
        }
      />
      {/* La primera frase ya la dice el resumen. */}
      {textosDeConteo(c)
        .slice(1)
        .map((frase) => (
          <p key={frase} className="mov-nota">
            {tapar(frase)}
          </p>
        ))}
      {aviso && <NotaDeEfecto tono="warn">{aviso}</NotaDeEfecto>}
    </>
  );
}

/**
 * The sign goes into the label and the number is written without it: −3 reads "Faltan 3" in red
 * and 2 reads "Sobran 2" as a warning.
 */
function diferencia({ real, dif, cuadra, base }: EvaluacionConteo): RenglonDeResumen {
  // A zero difference is not enough to say that it matches: before anything is written real is
  // null, and then a dash is shown.
  if (dif === 0) {
    return cuadra && real !== null
      ? { nombre: 'Diferencia', valor: 'Cuadra', tono: 'pos' }
      : { nombre: 'Diferencia', valor: '—' };
  }
  const valor = formatearCantidad(Math.abs(dif), base);
  return dif < 0 ? { nombre: 'Faltan', valor, tono: 'neg' } : { nombre: 'Sobran', valor, tono: 'warn' };
}
