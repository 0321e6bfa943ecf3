/*
 * Draws the first screen, with one card per section. The card's header enters the section, while
 * its chips are shortcuts that may skip a screen: a category goes straight to its products and an
 * option opens its sheet at once. Moves go through `entrar` and sheets through `abrirOpcion`, both
 * supplied by the parent.
 */
import { SECCIONES_REPORTE } from '../../../reglas/papel/secciones.datos.ts';
import {
  type OpcionDeSeccion,
  SECCIONES_TALLER,
  type SeccionTaller,
} from '../../../reglas/taller/secciones.datos.ts';
import type { EntradaDeRuta } from '../../../reglas/taller/tipos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { ChipDeOpcion } from '../../../ui/componentes/controles/Opciones.tsx';
import { AzulejoIcono } from '../../../ui/componentes/datos/Datos.tsx';
import {
  IconBook,
  IconBox,
  IconCajon,
  IconCash,
  IconChevronDerecha,
  IconFile,
  type Icono,
  IconPlus,
  IconTag,
  IconTruck,
} from '../../../ui/componentes/iconos/iconos.ts';
import { Cabeza, pasoDeSeccion } from './piezas.tsx';

/**
 * Looked up by section id. The keys are plain strings, so the compiler does not warn about a
 * section without an icon; `Seccion` then falls back to the file icon.
 */
const ICONOS: Record<string, Icono> = {
  economia: IconCash,
  productos: IconBox,
  categorias: IconTag,
  inventario: IconBox,
  clientes: IconBook,
  proveedores: IconTruck,
  caja: IconCajon,
  comun: IconFile,
  blanco: IconPlus,
};

/**
 * Caps on the shortcut chips, not on the content: with 12 categories the card shows the first 8,
 * and the other 4 are reached by entering the section.
 */
const CATEGORIAS_A_LA_VISTA = 8;
/**
 * Counted after 'lectura' is filtered out, so that section does not use up one of the six places.
 */
const SECCIONES_A_LA_VISTA = 6;

interface Propiedades {
  entrar: (ruta: EntradaDeRuta[]) => void;
  abrirOpcion: (seccion: SeccionTaller, opcion: OpcionDeSeccion) => void;
}

export const PrimerNivel = (propiedades: Propiedades) => (
  <div className="nav-corre">
    <Cabeza titulo="¿Qué quieres poner en tu PDF?">
      Elige una sección. Cada cosa que elijas se abre en su propia pantalla, hasta llegar a la hoja donde lo
      armas.
    </Cabeza>
    <div className="nav-secciones">
      {SECCIONES_TALLER.map((seccion) => (
        <Seccion key={seccion.id} seccion={seccion} {...propiedades} />
      ))}
    </div>
  </div>
);

/**
 * The groups of chips are independent conditions, so one card may show several of them. The
 * 'Elegir…' chip appears for sections that pick something other than products, which have category
 * chips instead.
 */
function Seccion({ seccion, entrar, abrirOpcion }: Propiedades & { seccion: SeccionTaller }) {
  const Dibujo = ICONOS[seccion.id] ?? IconFile;
  // Shared by the header, the common report chips and 'Elegir…'. Pressing a report chip therefore
  // only enters the section; nothing is added to the PDF until a card is pressed there.
  const entrarAqui = () => entrar([pasoDeSeccion(seccion)]);
  return (
    <article className="card nav-seccion">
      <button type="button" className="ta-seccion-cab" onClick={entrarAqui}>
        <AzulejoIcono>
          <Dibujo />
        </AzulejoIcono>
        <span>
          <strong>{seccion.nombre}</strong>
          <small>{seccion.desc}</small>
        </span>
        <IconChevronDerecha size={18} />
      </button>
      <div className="nav-chips">
        {seccion.elegir === 'productos' && <ChipsDeCategorias seccion={seccion} entrar={entrar} />}
        {seccion.comun &&
          SECCIONES_REPORTE.filter(({ id }) => id !== 'lectura')
            .slice(0, SECCIONES_A_LA_VISTA)
            .map(({ id, titulo }) => (
              <ChipDeOpcion key={id} onClick={entrarAqui}>
                {titulo}
              </ChipDeOpcion>
            ))}
        {seccion.opciones.map((opcion) => (
          <ChipDeOpcion key={opcion.id} onClick={() => abrirOpcion(seccion, opcion)}>
            {opcion.nombre}
          </ChipDeOpcion>
        ))}
        {seccion.elegir && seccion.elegir !== 'productos' && (
          <ChipDeOpcion data-punteado="" onClick={entrarAqui}>
            Elegir…
          </ChipDeOpcion>
        )}
      </div>
    </article>
  );
}

/**
 * Each chip builds a route of two steps, section and category, so the browser goes directly to the
 * product selector and the category screen is skipped.
 */
function ChipsDeCategorias({ seccion, entrar }: Pick<Propiedades, 'entrar'> & { seccion: SeccionTaller }) {
  const categorias = useStore((t) => t.categoriasActivas);
  return categorias.slice(0, CATEGORIAS_A_LA_VISTA).map(({ id, nombre }) => (
    <ChipDeOpcion
      key={id}
      onClick={() => entrar([pasoDeSeccion(seccion), { tipo: 'categoria', id, nombre }])}
    >
      {nombre}
    </ChipDeOpcion>
  ));
}
