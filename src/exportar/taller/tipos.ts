import type { ContextoDeHoja, ElementoLienzo, EntradaDeRuta } from '../../reglas/taller/tipos.ts';

/** Lo que no se pida es de toda la tienda. */
export interface PeticionDeHoja extends Partial<ContextoDeHoja> {
  titulo?: string;
}

/** Abre una hoja nueva, con lo que ya lleve. */
export type AbrirHoja = (
  peticion: PeticionDeHoja,
  ruta: EntradaDeRuta[],
  elementos?: ElementoLienzo[],
) => void;
