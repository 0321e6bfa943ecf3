/*
 * Draws a button for each form in which a product is sold, with its quantity and price, and passes
 * the chosen form whole to alElegir. A form larger than what is left stays in view but disabled,
 * with the reason in place of its price.
 */
import { aMilesimas } from '../../../../base/dinero.ts';
import { formatearCantidad, formatearPesos } from '../../../../base/formatos.ts';
import type { FormaVenta } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad, UnidadBase } from '../../../../base/tipos/comunes.ts';

interface Propiedades {
  formas: readonly FormaVenta[];
  base: UnidadBase;
  libre: Cantidad;
  alElegir: (forma: FormaVenta) => void;
}

export const FormasDeVenta = ({ formas, base, libre, alElegir }: Propiedades) => (
  // biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar en cuadrícula
  <div className="vender-formas" role="group" aria-label="Formas de venta">
    {formas.map((forma) => {
      // Both sides are compared in thousandths: a form of 0.25 with 0.2 left is 250 against 200
      // and is disabled. One that takes exactly what is left still goes through.
      const alcanza = aMilesimas(forma.cantidadBase) <= aMilesimas(libre);
      return (
        <button
          key={forma.id}
          type="button"
          className="vender-forma"
          title={alcanza ? `Agregar ${forma.nombre}` : 'No alcanza con lo que queda'}
          disabled={!alcanza}
          onClick={() => alElegir(forma)}
        >
          <strong>{forma.nombre}</strong>
          <small>
            {forma.aprox && '≈ '}
            {formatearCantidad(forma.cantidadBase, base)}
          </small>
          {alcanza ? (
            <span className="prow-price">{formatearPesos(forma.precio)}</span>
          ) : (
            <small>No alcanza</small>
          )}
        </button>
      );
    })}
  </div>
);
