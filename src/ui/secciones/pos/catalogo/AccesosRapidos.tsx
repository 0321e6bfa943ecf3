/*
 * Shows the pinned products as a group of buttons, in the order received. Both when selling and
 * when arranging pins a touch calls the same alTocar, and the parent decides what it means; here
 * fijando changes the help, the icon and whether a sold-out button responds.
 */
import { memo } from 'react';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Rotulo } from '../../../componentes/dinero/Cifra.tsx';
import { IconX } from '../../../componentes/iconos/iconos.ts';
import { PrecioDelProducto } from './PrecioDelProducto.tsx';

interface Propiedades {
  fijos: readonly Producto[];
  fijando: boolean;
  alTocar: (producto: Producto) => void;
}

export const AccesosRapidos = memo(({ fijos, ...resto }: Propiedades) => (
  // biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar en cuadrícula
  <div className="pos-fijos" role="group" aria-label="Accesos rápidos">
    {resto.fijando && (
      <p>
        {fijos.length === 0
          ? 'Busca un producto abajo y tócalo para fijarlo aquí. Sirve para lo que no tiene código de barras.'
          : 'Toca un producto de la lista para fijarlo o quitarlo. Al terminar, «Listo».'}
      </p>
    )}
    {fijos.map((producto) => (
      <Acceso key={producto.id} producto={producto} {...resto} />
    ))}
  </div>
));

const Acceso = memo(({ producto, fijando, alTocar }: Omit<Propiedades, 'fijos'> & { producto: Producto }) => {
  // The selector returns yes or no, not the amount: going from 5 to 4 gives the same false, while
  // 1 to 0 flips it and disables the button during a sale.
  const agotado = useStore((t) => t.disponible(producto.id) <= 0);
  const ayuda = fijando
    ? `Quitar ${producto.nombre} de los accesos rápidos`
    : agotado
      ? 'Se acabó'
      : `Agregar ${producto.nombre}`;
  // A sold-out product stays touchable while fijando, since otherwise it could not be unpinned
  // until it was restocked.
  return (
    <button
      type="button"
      className="pos-fijo"
      title={ayuda}
      disabled={agotado && !fijando}
      onClick={() => alTocar(producto)}
    >
      <span className="pos-fijo-nombre">{producto.nombre}</span>
      {fijando ? (
        <IconX size={17} />
      ) : (
        <Rotulo tamano="renglon">
          <PrecioDelProducto producto={producto} />
        </Rotulo>
      )}
    </button>
  );
});
