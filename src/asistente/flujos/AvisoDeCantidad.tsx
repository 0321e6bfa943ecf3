import { type ConUnidad, unidadBaseProducto, unidadDe } from '../../reglas/productos/unidades.ts';
import { AvisoDePaso } from '../../ui/temas/guiado/campos/Lineas.tsx';
import { leerCantidad, numeroEscrito } from '../../ui/temas/guiado/lecturas.ts';

/** Por qué no se puede seguir con lo escrito: no es un número, o parte algo que no se parte. */
export function AvisoDeCantidad({ escrito, producto }: { escrito: string; producto: ConUnidad | null }) {
  if (!escrito.trim() || leerCantidad(escrito, producto) !== null) return null;
  return (
    <AvisoDePaso alto>
      {numeroEscrito(escrito) === null
        ? 'Escribe solo el número.'
        : `Se cuenta en ${unidadDe(unidadBaseProducto(producto)).label.toLowerCase()}: la cantidad va entera.`}
    </AvisoDePaso>
  );
}
