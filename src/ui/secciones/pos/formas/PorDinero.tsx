/*
 * Asks for an amount in pesos, typed or picked from the quick ones, and says how much product it
 * buys. The text lives in the parent and comes back as monto; here it is only read as a number to
 * mark the quick option and feed Equivale. Without a fixed price there is no equivalence, since
 * the money does not determine the quantity.
 */
import type { RefObject } from 'react';
import { aMilesimas, cifraPositiva, pesosPorCantidad } from '../../../../base/dinero.ts';
import { formatearCantidad, formatearPesos } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos } from '../../../../base/tipos/comunes.ts';
import { unidadBaseProducto } from '../../../../reglas/productos/unidades.ts';
import { cantidadPorDinero } from '../../../../reglas/ventas/formasDeVenta.ts';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Opciones } from '../../../componentes/controles/Opciones.tsx';
import { CampoDinero } from '../../../componentes/dinero/CampoDinero.tsx';
import { MONTOS_RAPIDOS, TEXTOS_DE_MEDIDA } from './formas.datos.ts';

interface Propiedades {
  campo: RefObject<HTMLInputElement | null>;
  prod: Producto;
  libre: Cantidad;
  monto: string;
  /** El dinero es el precio, no una medida de cuánto se lleva. */
  sinPrecio: boolean;
  alCambiar: (monto: string) => void;
}

/** "Deme veinte pesos de queso." */
export function PorDinero({ campo, prod, libre, monto, sinPrecio, alCambiar }: Propiedades) {
  // null while there is no usable positive figure: no quick amount is marked and no equivalence is
  // shown.
  const pesos = cifraPositiva(monto);
  return (
    <>
      <Opciones
        nombre="Montos rápidos"
        elegida={pesos === null ? null : String(pesos)}
        alElegir={(cuanto) => {
          alCambiar(cuanto);
          // Lo que sigue es Enter, o teclear otro.
          campo.current?.focus();
        }}
        opciones={MONTOS_RAPIDOS.map((m) => ({ id: String(m), label: `$${m}` }))}
      />
      <Campo label="Monto en pesos">
        <CampoDinero
          ref={campo}
          // Se acaba de elegir "Por dinero".
          autoFocus
          value={monto}
          onChange={(e) => alCambiar(e.target.value)}
        />
      </Campo>
      {pesos !== null && !sinPrecio && <Equivale prod={prod} libre={libre} pesos={pesos} />}
    </>
  );
}

/**
 * Converts with cantidadPorDinero, the same rule the parent uses for the quantity it confirms, so
 * both agree. The order matters: first money that buys nothing, then more than is left, and only
 * then the equivalence.
 */
function Equivale({ prod, libre, pesos }: { prod: Producto; libre: Cantidad; pesos: Pesos }) {
  const base = unidadBaseProducto(prod);
  const lleva = cantidadPorDinero(prod, pesos);
  const dinero = formatearPesos(pesos);
  if (lleva <= 0) return <Ficha tono="warn">No alcanza ni para una pieza.</Ficha>;
  if (lleva > libre) {
    // Says how far the stock reaches in money: with 2 kg left at 22, an amount of 50 is answered
    // with $44.00.
    const vale = formatearPesos(pesosPorCantidad(prod.precio, libre));
    return (
      <Ficha tono="warn">
        No alcanza: con {formatearCantidad(libre, base)} son {vale}
      </Ficha>
    );
  }
  // Metres and pieces have no small unit, so they go without the parenthesis; 2.273 kg adds (2273
  // g).
  const { chica } = TEXTOS_DE_MEDIDA[base];
  return (
    <Ficha tono="ok">
      {dinero} son {formatearCantidad(lleva, base)}
      {chica && ` (${aMilesimas(lleva)} ${chica})`}
    </Ficha>
  );
}
