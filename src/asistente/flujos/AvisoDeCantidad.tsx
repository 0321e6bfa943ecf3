import { type ConUnidad, unidadBaseProducto, unidadDe } from '../../reglas/productos/unidades.ts';
import { AvisoDePaso } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { leerCantidad, numeroEscrito } from '../../ui/compartido/guiado/lecturas.ts';

/** Con lo escrito no se puede seguir: parte algo que no se parte. */
export const AvisoDeCantidad = ({ escrito, producto }: { escrito: string; producto: ConUnidad | null }) =>
  numeroEscrito(escrito) !== null &&
  leerCantidad(escrito, producto) === null && (
    <AvisoDePaso alto>
      Se cuenta en {unidadDe(unidadBaseProducto(producto)).label.toLowerCase()}: la cantidad va entera.
    </AvisoDePaso>
  );
