/*
 * Lets the user mark products within a category and open a sheet about them, or about the category
 * as a whole. The marked ids belong to the parent; here they are turned into a title, a button
 * label and the request passed to `abrir`. Both exits extend the current route with a final
 * 'taller' step.
 */
import { contarCon } from '../../../base/texto.ts';
import { nombreDeQuien, productosDeCategoria } from '../../../reglas/taller/quienes.ts';
import type { EntradaDeRuta } from '../../../reglas/taller/tipos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { SelectorDeEntidades } from '../../../ui/compartido/taller/SelectorDeEntidades.tsx';
import { Boton } from '../../../ui/componentes/controles/Boton.tsx';
import { Cabeza, PieDeEleccion, type PropiedadesDeElegir } from './piezas.tsx';

/** Más nombres que estos no caben en un título. */
export const NOMBRES_EN_TITULO = 3;

/** `categoria` sin id son todos los productos. */
export function ElegirProductos(propiedades: PropiedadesDeElegir & { categoria: EntradaDeRuta }) {
  const { categoria, elegidos, setElegidos, ruta, abrir } = propiedades;
  const tienda = useStore();
  // Looks up no more than the first three names. The button label uses `nombres[0]` when exactly
  // one product is marked.
  const nombres = elegidos.slice(0, NOMBRES_EN_TITULO).map((id) => nombreDeQuien(tienda, 'producto', id));
  const cuantos = contarCon(elegidos.length, 'producto');
  // Three marked products give their names joined by commas; a fourth replaces the names with the
  // count.
  const titulo = elegidos.length > NOMBRES_EN_TITULO ? cuantos : nombres.join(', ');
  // The whole category travels as a single key, not as a list of its products: category `7`
  // becomes `cat:7`. The same key is used to count the products shown on the button.
  const clave = `cat:${categoria.id}`;
  return (
    <>
      <Cabeza titulo={categoria.nombre}>
        Marca uno o varios productos. Con varios, cada gráfica puede llevarlos juntos o uno por uno.
      </Cabeza>
      <SelectorDeEntidades
        fuente="producto"
        ids={elegidos}
        onCambiar={setElegidos}
        categoriaFija={categoria.id || null}
      />
      <PieDeEleccion
        continuar={elegidos.length ? `Continuar con ${elegidos.length === 1 ? nombres[0] : cuantos}` : ''}
        alContinuar={() =>
          abrir({ titulo, fuente: 'producto', ids: [...elegidos] }, [
            ...ruta,
            { tipo: 'taller', id: 'p', nombre: titulo },
          ])
        }
      >
        {categoria.id && (
          <Boton
            onClick={() =>
              abrir({ titulo: `Toda la categoría ${categoria.nombre}`, fuente: 'categoria', ids: [clave] }, [
                ...ruta,
                { tipo: 'taller', id: 'cat', nombre: 'Toda la categoría' },
              ])
            }
          >
            Usar toda la categoría ({productosDeCategoria(tienda, clave).length})
          </Boton>
        )}
      </PieDeEleccion>
    </>
  );
}
