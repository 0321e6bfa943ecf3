/*
 * Serves categories, clients and suppliers with one screen: ready-made lists on top when the
 * section has them, and a selector below. A list opens through `abrirOpcion` and ignores what is
 * marked; the marked ids go to `abrir` with a title made from their names. The selection itself is
 * held by the parent.
 */
import { nombreDeQuien } from '../../../reglas/taller/quienes.ts';
import type { OpcionDeSeccion, SeccionTaller } from '../../../reglas/taller/secciones.datos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { SelectorDeEntidades } from '../../../ui/compartido/taller/SelectorDeEntidades.tsx';
import { NOMBRES_EN_TITULO } from './ElegirProductos.tsx';
import { Cabeza, PieDeEleccion, type PropiedadesDeElegir, Tarjeta } from './piezas.tsx';

/**
 * The keys are the values of `seccion.elegir` that lead to this screen, and `as const` keeps each
 * `fuente` as an exact literal instead of a plain string. A new kind needs an entry here and a
 * case in the browser's switch.
 */
const QUIENES = {
  categorias: { fuente: 'categoria', cuales: 'las categorías' },
  clientes: { fuente: 'cliente', cuales: 'los clientes' },
  proveedores: { fuente: 'proveedor', cuales: 'los proveedores' },
} as const;

interface Propiedades extends PropiedadesDeElegir {
  seccion: SeccionTaller;
  quienes: keyof typeof QUIENES;
  abrirOpcion: (opcion: OpcionDeSeccion) => void;
}

export function ElegirQuienes(propiedades: Propiedades) {
  const { seccion, quienes, abrirOpcion, elegidos, setElegidos, ruta, abrir } = propiedades;
  const { fuente, cuales } = QUIENES[quienes];
  const tienda = useStore();
  // Up to three names are joined by commas; with 4 marked the title is '4 elegidos'. The sheet and
  // its route step share this title.
  const titulo =
    elegidos.length > NOMBRES_EN_TITULO
      ? `${elegidos.length} elegidos`
      : elegidos.map((id) => nombreDeQuien(tienda, fuente, id)).join(', ');
  return (
    <>
      <Cabeza titulo={seccion.nombre} />
      {seccion.opciones.length > 0 && (
        <section className="nav-listas">
          <h4>Listas ya hechas</h4>
          <div className="nav-tarjetas">
            {seccion.opciones.map((opcion) => (
              <Tarjeta
                key={opcion.id}
                titulo={opcion.nombre}
                nota="Una tabla lista para acomodar"
                alTocar={() => abrirOpcion(opcion)}
              />
            ))}
          </div>
        </section>
      )}
      <h4 className="nav-o-elige">O elige {cuales}</h4>
      <SelectorDeEntidades fuente={fuente} ids={elegidos} onCambiar={setElegidos} />
      <PieDeEleccion
        continuar={elegidos.length ? `Continuar con ${elegidos.length}` : ''}
        alContinuar={() =>
          abrir({ titulo, fuente, ids: [...elegidos] }, [
            ...ruta,
            { tipo: 'taller', id: 'e', nombre: titulo },
          ])
        }
      />
    </>
  );
}
