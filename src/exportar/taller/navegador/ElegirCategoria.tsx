/*
 * First step for products: shows one card for all of them and one for each active category, and
 * passes the chosen step to `alElegir`, which extends the route. It keeps no state of its own.
 */
import { contarCon } from '../../../base/texto.ts';
import type { SeccionTaller } from '../../../reglas/taller/secciones.datos.ts';
import type { EntradaDeRuta } from '../../../reglas/taller/tipos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Cabeza, Tarjeta } from './piezas.tsx';

interface Propiedades {
  seccion: SeccionTaller;
  alElegir: (paso: EntradaDeRuta) => void;
}

/**
 * Serves both as the card's title and as the name of the route step, so the next screen shows the
 * same words.
 */
const TODOS = 'Todos los productos';

export function ElegirCategoria({ seccion, alElegir }: Propiedades) {
  const { productos, categorias } = useStore((t) => ({
    productos: t.productos,
    categorias: t.categoriasActivas,
  }));
  // Both kinds of card word their count with this. A category with subs adds them after a dot:
  // subs A and B end the note with ' · A, B'.
  const cuantos = (n: number) => contarCon(n, 'producto');
  return (
    <div className="nav-corre">
      <Cabeza titulo={seccion.nombre}>Elige una categoría, o mira todos los productos juntos.</Cabeza>
      <div className="nav-tarjetas">
        <Tarjeta
          titulo={TODOS}
          nota={cuantos(productos.length)}
          alTocar={() => alElegir({ tipo: 'categoria', id: '', nombre: TODOS })}
        />
        {categorias.map(({ id, nombre, subs }) => (
          <Tarjeta
            key={id}
            titulo={nombre}
            nota={[
              cuantos(productos.filter((p) => p.categoria === id).length),
              ...(subs?.length ? [subs.join(', ')] : []),
            ].join(' · ')}
            alTocar={() => alElegir({ tipo: 'categoria', id, nombre })}
          />
        ))}
      </div>
    </div>
  );
}
