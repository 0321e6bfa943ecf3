/*
 * Asks for the quantity of a product, which can come from a quick option, the scale or the
 * keyboard. The three paths end in alCambiar, and the text itself lives in the parent, which
 * returns it as cantidad. Only the scale path marks its value as weighed; the other two count as
 * written by hand and keep later weights from replacing it.
 */
import type { RefObject } from 'react';
import { escribirCantidad, formatearCantidad } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad } from '../../../../base/tipos/comunes.ts';
import { unidadBaseProducto } from '../../../../reglas/productos/unidades.ts';
import { cantidadPedida, faltaSuPunto } from '../../../../reglas/ventas/formasDeVenta.ts';
import { PesoDeBascula } from '../../../compartido/surtido/PesoDeBascula.tsx';
import { useMarcarAlEntrar } from '../../../componentes/comunes/useMarcarAlEntrar.ts';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Opciones } from '../../../componentes/controles/Opciones.tsx';
import { cantidadBreve, TEXTOS_DE_MEDIDA } from './formas.datos.ts';

interface Propiedades {
  campo: RefObject<HTMLInputElement | null>;
  prod: Producto;
  libre: Cantidad;
  cantidad: string;
  /** La persona la escribió: el peso de la báscula ya no la cambia. */
  aMano: boolean;
  /**
   * The parent turns it off once no product is being asked for; the scale also needs a product
   * sold by the kilo.
   */
  escuchar: boolean;
  /**
   * Set for products without a fixed price: it hides the quick quantities and leaves the initial
   * focus to the amount.
   */
  sinAtajos: boolean;
  /**
   * Leaving out deLaBascula means the person chose the value.
   */
  alCambiar: (cantidad: string, deLaBascula?: boolean) => void;
  /**
   * Goes up to the parent, which then refuses a weighed quantity but still takes one written by
   * hand.
   */
  alFallarBascula: (falla: boolean) => void;
}

export function PorCantidad(propiedades: Propiedades) {
  const { campo, prod, libre, cantidad, aMano, escuchar, sinAtajos, alCambiar, alFallarBascula } =
    propiedades;
  const base = unidadBaseProducto(prod);
  const textos = TEXTOS_DE_MEDIDA[base];
  const alEntrar = useMarcarAlEntrar({ value: cantidad });
  // The number, not the text, marks the quick option: "0.50" also lights up 0.5.
  const pedida = cantidadPedida(cantidad);
  // With 1 kg left only 0.25, 0.5 and 1 are offered; with less than the smallest, the whole group
  // disappears.
  const rapidas = textos.rapidas.filter((n) => n <= libre);
  return (
    <>
      {!sinAtajos && rapidas.length > 0 && (
        <Opciones
          nombre="Cantidades rápidas"
          elegida={String(pedida)}
          alElegir={(texto) => {
            alCambiar(texto);
            // Lo que sigue es Enter, o teclear otra.
            campo.current?.focus();
          }}
          opciones={rapidas.map((n) => ({ id: String(n), label: cantidadBreve(n, base) }))}
        />
      )}
      <PesoDeBascula
        activo={base === 'kilo' && escuchar}
        solo={!aMano}
        onTomar={(kilos) => alCambiar(escribirCantidad(kilos), true)}
        alFallar={alFallarBascula}
      />
      <Campo
        label={textos.campo}
        hint={`Disponible: ${formatearCantidad(libre, base)}`}
        error={faltaSuPunto(cantidad) && 'Le falta su punto, como en 0.5.'}
      >
        <input
          ref={campo}
          className="input input-lg"
          // biome-ignore lint/a11y/noAutofocus: se acaba de elegir; sin precio fijo, primero se dice cuánto se cobra
          autoFocus={!sinAtajos}
          type="number"
          min={0}
          step={textos.paso}
          inputMode="decimal"
          value={cantidad}
          onChange={(e) => alCambiar(e.target.value)}
          {...alEntrar}
        />
      </Campo>
      {pedida > libre && <Ficha tono="warn">Solo quedan {formatearCantidad(libre, base)}</Ficha>}
    </>
  );
}
