/*
 * Lets a step pick one record by its id, either a product or an entry of a given list. Both
 * pickers read the typed text from datos.__busca and the current choice from datos[clave], narrow
 * the records, cut them with aLaVista and hand them to Resultados, which draws the buttons. A pick
 * goes back through set, so no state is held here and the caller must render again with the new
 * datos. The product picker also accepts a scanned code, which skips the search text and the
 * visible list.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import { sinAcentos } from '../../../../base/texto.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { buscarProductos, indiceDeBusqueda } from '../../../../reglas/productos/busqueda.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import { useTiendaAhora } from '../../../../state/publicar/useStore.tsx';
import { MENSAJE_TECLADO_CAMBIADO } from '../../../componentes/lector/lector.ts';
import { useLectorDeCodigos } from '../../../componentes/lector/useLectorDeCodigos.ts';
import { useRechazarLectura } from '../../productos/useRechazarLectura.ts';
import type { ContextoFlujo } from '../contexto.ts';
import { textoDe } from '../lecturas.ts';
import type { Candidato } from '../tipos.ts';
import { ElegirUna, type OpcionGuiada } from './Elegir.tsx';
import { CampoTexto, type ConDatos } from './Textos.tsx';

/** Más que estas no se leen de un vistazo: para eso se busca. */
const A_LA_VISTA = 8;
/** Con menos, todo cabe y buscar estorba. */
const PARA_BUSCAR = 6;

/** Los primeros, y siempre el elegido: al vaciar la búsqueda se tiene que seguir viendo. */
function aLaVista<T extends Candidato>(lista: readonly T[], elegido: unknown): readonly T[] {
  // findIndex gives -1 when the chosen record is not in lista, and -1 also passes the test below,
  // so that case just shows the first eight.
  const suyo = lista.findIndex(({ id }) => id === elegido);
  // With the choice at index 11, the result is that record followed by indexes 0 to 6, still eight
  // in total. At index 7 it is already inside the first eight and the order stays as it was.
  return suyo < A_LA_VISTA ? lista.slice(0, A_LA_VISTA) : [lista[suyo]!, ...lista.slice(0, A_LA_VISTA - 1)];
}

interface PropiedadesDeResultados extends ConDatos {
  clave: string;
  opciones: readonly OpcionGuiada[];
  vacio: string;
}

/**
 * Choosing writes the id and blanks __busca in the same set call, so the list goes back to its
 * unfiltered form with the choice still in it.
 */
const Resultados = ({ datos, set, clave, opciones, vacio }: PropiedadesDeResultados) =>
  opciones.length === 0 ? (
    <p className="ag-pista">{vacio}</p>
  ) : (
    <ElegirUna
      opciones={opciones}
      valor={datos[clave]}
      onElegir={(id) => set({ [clave]: id, __busca: '' })}
    />
  );

export interface PropiedadesDeElegirProducto extends ConDatos {
  ctx: Pick<ContextoFlujo, 'productos'>;
  clave?: string;
  /** Entre los que se dudó. */
  candidatos?: readonly Candidato[];
  /**
   * Applies to scanned products, to searches and to the full list. The untyped list of candidatos
   * does not go through it.
   */
  filtro?: (producto: Producto) => boolean;
}

/** Pasar un producto por el lector es elegirlo, esté donde esté el cursor. */
export function ElegirProducto(propiedades: PropiedadesDeElegirProducto) {
  const { datos, set, ctx, clave = 'productoId', candidatos = [], filtro = () => true } = propiedades;
  const buscado = textoDe(datos.__busca);
  const tienda = useTiendaAhora();
  const rechazar = useRechazarLectura();
  useLectorDeCodigos(
    (codigo) => {
      // The store is asked inside the handler, at the moment of the reading. The code is looked up
      // in the whole store, so a product outside candidatos can be picked this way.
      const leido = tienda().productoConCodigo(codigo);
      // Two failures are told apart below: a known product that filtro turns down is named, and an
      // unknown code is repeated back.
      if (leido && filtro(leido)) set({ [clave]: leido.id, __busca: '' });
      else
        rechazar(
          leido ? `Aquí no se puede elegir ${leido.nombre}.` : `Ese código no está dado de alta: ${codigo}`,
        );
    },
    { onLayout: () => rechazar(MENSAJE_TECLADO_CAMBIADO) },
  );

  // Quien dudaba pudo pasar otro por el lector.
  const dudados = new Set([...candidatos.map(({ id }) => id), datos[clave]]);
  // While nothing is typed and there are candidatos, only those and the current choice are
  // offered. Typing one letter widens the search to everything filtro accepts, so a wrong set of
  // candidatos is not a dead end.
  const sirve = !buscado && candidatos.length > 0 ? ({ id }: Producto) => dudados.has(id) : filtro;
  const todos = ctx.productos.filter(sirve);
  // The index is built from the already narrowed products, so a search cannot bring back one that
  // filtro left out.
  const lista = buscado ? buscarProductos(indiceDeBusqueda(todos), buscado, A_LA_VISTA) : todos;
  return (
    <>
      {(candidatos.length === 0 || candidatos.length > PARA_BUSCAR) && (
        <CampoTexto
          foco
          busca
          clave="__busca"
          datos={datos}
          set={set}
          etiqueta="Busca el producto"
          placeholder="Escribe parte del nombre"
        />
      )}
      <Resultados
        datos={datos}
        set={set}
        clave={clave}
        opciones={aLaVista(lista, datos[clave]).map((producto) => ({
          id: producto.id,
          titulo: producto.nombre,
          detalle: `Quedan ${cantidadDeProducto(producto.stock, producto)} · a ${formatearPesos(producto.precio)}`,
        }))}
        vacio={
          ctx.productos.length > 0
            ? 'No hay ningún producto que coincida con eso.'
            : 'Todavía no hay productos. Cierra esto y empieza por «Agregar producto».'
        }
      />
    </>
  );
}

export interface PropiedadesDeElegirDeLista<T extends Candidato> extends ConDatos {
  clave: string;
  lista: readonly T[];
  candidatos?: readonly Candidato[];
  /**
   * Optional second line of each button; without it the button shows just the name.
   */
  detalle?: (registro: T) => string;
  etiqueta?: string;
  /** Cuando ninguno se llama así; si no son personas, con sus palabras. */
  vacio?: string;
}

export function ElegirDeLista<T extends Candidato>(propiedades: PropiedadesDeElegirDeLista<T>) {
  const { datos, set, clave, lista, candidatos = [], detalle } = propiedades;
  // The default hides whether the caller gave its own vacio, which is why propiedades.vacio is
  // looked at again below: an empty lista with no text from the caller gets a different message
  // from a search without matches.
  const { etiqueta = 'Busca por nombre', vacio = 'No encontré a nadie con ese nombre.' } = propiedades;
  const buscado = sinAcentos(textoDe(datos.__busca));
  // Candidatos carry less than a full T, so each is looked up in lista by id. Their order is kept,
  // and one that is no longer in lista drops out through the empty array.
  const deCandidatos = candidatos.flatMap(({ id }) => lista.find((registro) => registro.id === id) ?? []);
  // Both the name and the typed text go through sinAcentos, so accents do not prevent a match.
  // With nothing typed, includes accepts every name and the whole starting list passes.
  const hallados = (!buscado && candidatos.length > 0 ? deCandidatos : lista).filter(({ nombre }) =>
    sinAcentos(nombre).includes(buscado),
  );
  return (
    <>
      {lista.length > PARA_BUSCAR && (
        <CampoTexto
          foco
          busca
          clave="__busca"
          datos={datos}
          set={set}
          etiqueta={etiqueta}
          placeholder="Escribe parte del nombre"
        />
      )}
      <Resultados
        datos={datos}
        set={set}
        clave={clave}
        opciones={aLaVista(hallados, datos[clave]).map((registro) => ({
          id: registro.id,
          titulo: registro.nombre,
          detalle: detalle?.(registro),
        }))}
        vacio={lista.length > 0 || propiedades.vacio ? vacio : 'Todavía no hay nadie en esta lista.'}
      />
    </>
  );
}
