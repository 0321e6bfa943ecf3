/*
 * Puts together the sold-products section: heading, period selector, summary figures and product
 * list. The range belongs to the caller and comes back through setRango, and it drives both the
 * request for older history and a single calculation. That calculation yields the summary and the
 * effect of returns, which are then handed down to the figures and the list. The list sits inside
 * SinPrisa with a placeholder, while the figures are drawn directly.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { efectoDeDevoluciones } from '../../../../reglas/clientes/efectoDevoluciones.ts';
import { nombreRango, type RangoFechas } from '../../../../reglas/periodo/periodo.ts';
import { useCalculoDeTienda } from '../../../compartido/mesa/vistas/useCalculoDeTienda.ts';
import { frasePeriodo } from '../../../compartido/mesa/vistas/vista.ts';
import { SelectorPeriodo } from '../../../compartido/periodo/SelectorPeriodo.tsx';
import { useHistorialDesde } from '../../../compartido/periodo/useHistorialDesde.ts';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { EsperaDeGrafica } from '../../../componentes/grafica/GraficaMesa.tsx';
import { SinPrisa } from '../../../componentes/grafica/SinPrisa.tsx';
import { CifrasDeLoVendido } from './CifrasDeLoVendido.tsx';
import { ListaDeVendidos } from './ListaDeVendidos.tsx';

interface Propiedades {
  /** El de esta parte, que no es el de la página. */
  rango: RangoFechas;
  /**
   * This component keeps no copy of the range, so a choice takes effect only when the caller
   * passes the new one back.
   */
  setRango: (rango: RangoFechas) => void;
  abrirFicha: (productoId: IdDe<'producto'>) => void;
}

/** Lo que ya cambió de manos, en el periodo que se elija aquí. */
export function ProductosVendidos({ rango, setRango, abrirFicha }: Propiedades) {
  const { desde, hasta } = rango;
  // A waiting message or something falsy. The figures are drawn either way, so they can still
  // change while it is visible.
  const faltan = useHistorialDesde(desde);
  // Both ends of the range are in the name, so changing either one asks for a different result.
  // Sales and returns are read from the same store in one go, which keeps them consistent with
  // each other.
  const { resumen, dev } = useCalculoDeTienda(`vendido ${desde.getTime()} ${hasta.getTime()}`, (tienda) => ({
    resumen: tienda.resumenVendido(desde, hasta),
    dev: efectoDeDevoluciones(tienda.devoluciones, desde, hasta),
  }));
  // Shared by the introduction and the ticket note, so both describe the period with the same
  // words. The current time is part of it because the name of a range can depend on today.
  const frase = frasePeriodo(nombreRango(rango, useAhora('hora')));
  return (
    <section className="res-seccion" aria-labelledby="rp-vendido-titulo">
      <header className="rp-vendido-cabeza">
        <div>
          <h3 id="rp-vendido-titulo">Lo vendido, producto por producto</h3>
          <p>
            Lo que <strong>salió vendido</strong> {frase}: no lo que hay en el estante, sino lo que ya cambió
            de manos.
          </p>
        </div>
        <SelectorPeriodo rango={rango} onChange={setRango} />
      </header>
      {faltan && <p role="status">{faltan}</p>}
      <CifrasDeLoVendido
        resumen={resumen}
        dev={dev}
        nota={`${contarCon(resumen.tickets, 'ticket', 'tickets')} ${frase}`}
        apuntado={formatearPesos(resumen.vendidoApuntado)}
      />
      <SinPrisa espera={<EsperaDeGrafica alto={500} />}>
        <ListaDeVendidos resumen={resumen} abrirFicha={abrirFicha} />
      </SinPrisa>
    </section>
  );
}
