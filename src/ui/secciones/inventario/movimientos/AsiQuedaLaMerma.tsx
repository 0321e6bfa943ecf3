/*
 * Shows the effect of a stock write-off before it is saved: current stock, what is deducted, what
 * remains and the loss at cost. The quantities and money come already worked out in the reading r;
 * here just the remaining stock is subtracted. Notes underneath explain a capped amount, a product
 * without cost and the chosen reason.
 */
import { redondearCantidad } from '../../../../base/dinero.ts';
import { formatearPesos, OCULTO } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad } from '../../../../base/tipos/comunes.ts';
import type { LecturaDeMerma } from '../../../../reglas/existencias/borradorDeMerma.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { textoDeMerma } from '../../../compartido/surtido/UnidadesDeMerma.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { Resumen } from '../../../componentes/ventanas/Columnas.tsx';

interface Propiedades {
  prod: Producto;
  /**
   * Used in the notice for a capped amount, where it is the quantity that gets deducted; the
   * "Ahora" row shows the whole stock instead.
   */
  libre: Cantidad;
  r: LecturaDeMerma;
}

/** Lo que va a quedar en el estante y lo que se pierde. */
export function AsiQuedaLaMerma({ prod, libre, r }: Propiedades) {
  const oculta = useStore((t) => t.oculta);
  const { calculo, motivo, dinero } = r;
  const { cantidad, aprox, topada } = calculo;
  // Until there is a quantity, results are a dash and not a zero. With a stock of 10 and a
  // deduction of 3 the text is 7, or "≈ 7" when the deduction is approximate.
  const siHay = (texto: string) => (cantidad > 0 ? `${aprox ? '≈ ' : ''}${texto}` : '—');
  // If the amount is hidden, the total prints the mask on its own, without the ≈ sign and without
  // the red tone. With no quantity, it goes through siHay and stays a dash.
  const perdida = oculta(formatearPesos(dinero.perdida));
  // The remaining stock is rounded after subtracting because decimals leave residues: 1 − 0.9
  // gives 0.09999999999999998 in floating point.
  return (
    <>
      <Resumen
        renglones={[
          { nombre: 'Ahora', valor: cantidadDeProducto(prod.stock, prod) },
          { nombre: 'Se descuenta', valor: textoDeMerma(calculo) },
          {
            nombre: 'Después',
            valor: siHay(cantidadDeProducto(redondearCantidad(prod.stock - cantidad), prod)),
          },
          ...(dinero.entra > 0
            ? [{ nombre: 'Pones en el cajón', valor: oculta(formatearPesos(dinero.entra)) }]
            : []),
        ]}
        total={{
          nombre: 'Pérdida al costo',
          valor: perdida === OCULTO && cantidad > 0 ? perdida : siHay(perdida),
          tono: dinero.perdida > 0 && perdida !== OCULTO ? 'neg' : undefined,
        }}
      />
      {topada && (
        <NotaDeEfecto tono="warn">
          Tarvi calculaba que solo quedaban {cantidadDeProducto(libre, prod)}: se descuenta eso.
        </NotaDeEfecto>
      )}
      {cantidad > 0 && dinero.perdida === 0 && dinero.entra === 0 && (
        <p className="mov-nota">
          Este producto no tiene costo registrado: baja la existencia, pero no se calcula pérdida.
        </p>
      )}
      {motivo && (
        <p className="mov-nota">
          {motivo.id === 'otro'
            ? 'Quedará registrado con lo que escribas.'
            : (motivo.nota ?? `Quedará registrado con el motivo «${motivo.texto}».`)}
        </p>
      )}
    </>
  );
}
