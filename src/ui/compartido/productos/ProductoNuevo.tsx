/*
 * Draws the window that registers a product or puts a withdrawn one back on sale. For a new
 * product a practice question may come first, and the capture window stays closed while it is
 * shown. Alta then calls useProductoNuevo once and spreads its result over the sections, which
 * keep no form state of their own: they read f and send partial changes through escribir.
 * Quantity, cost and prices appear only once the base unit is known, because their labels and
 * fields depend on it.
 */
import { flushSync } from 'react-dom';
import { MEDIDAS_GRANEL } from '../../../reglas/productos/preciosPorParte.ts';
import { cuantasUnidades, unidadDe } from '../../../reglas/productos/unidades.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { Chips } from '../../componentes/controles/Opciones.tsx';
import { OpcionesConNota } from '../../componentes/controles/OpcionesConNota.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { IconBox, IconCheck, IconInfo, IconScale } from '../../componentes/iconos/iconos.ts';
import { Columna, Columnas } from '../../componentes/ventanas/Columnas.tsx';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { PrecioPorPiezaOTodo } from '../dinero/PrecioPorPiezaOTodo.tsx';
import { BloquePromocionSimple } from './BloquePromocionSimple.tsx';
import { CampoConUnidad } from './CampoConUnidad.tsx';
import { CampoDeCodigo } from './CampoDeCodigo.tsx';
import { CamposDeCategoria } from './CamposDeCategoria.tsx';
import { PreciosPorMedida } from './PreciosPorMedida.tsx';
import { SelectorDeProveedor } from './SelectorDeProveedor.tsx';
import { usePreguntaDePractica } from './usePreguntaDePractica.tsx';
import {
  type ProductoEnAlta,
  type PropiedadesDeProductoNuevo,
  useProductoNuevo,
} from './useProductoNuevo.ts';
import './ProductoNuevo.css';

/**
 * Texts for a new product; Alta picks these or VUELVE according to alta.vuelve.
 */
const NUEVO = {
  titulo: 'Producto nuevo',
  sub: 'Escribe el nombre y Tarvi acomoda lo demás. Todo se puede cambiar.',
  verbo: 'Guardar producto',
};
const VUELVE = {
  titulo: 'Poner en venta',
  sub: 'Tarvi ya sabe sus datos. Revísalos y cámbialos si hace falta.',
  verbo: 'Poner en venta',
};

/** Da de alta un producto, o vuelve a vender uno que se había dado de baja. */
export function ProductoNuevo(propiedades: PropiedadesDeProductoNuevo) {
  const { open, onClose, desdeBaja } = propiedades;
  // The practice question is skipped for a product coming back from a withdrawal. While it is
  // being asked, Alta receives open as false, which has to be written after the spread to win over
  // the original value.
  const [preguntando, pregunta] = usePreguntaDePractica(open && !desdeBaja, onClose);
  return (
    <>
      {pregunta}
      <Alta {...propiedades} open={open && !preguntando} />
    </>
  );
}

/**
 * Holds the one call to useProductoNuevo, so both columns and the promotion block work on the same
 * form. hayCaptura decides whether closing warns about lost text: with nothing captured, sePierde
 * is false.
 */
function Alta(propiedades: PropiedadesDeProductoNuevo) {
  const alta = useProductoNuevo(propiedades);
  const { titulo, sub, verbo } = alta.vuelve ? VUELVE : NUEVO;
  // base stays null until it is known how the product is sold. CuantoYACuanto relies on this
  // check, since it uses base without testing it, and the promotion block also waits for it.
  const completa = alta.base !== null;
  return (
    <VentanaDeCaptura
      open={propiedades.open}
      onClose={propiedades.onClose}
      sePierde={alta.hayCaptura && 'Lo que escribiste de este producto se pierde.'}
      wide
      title={titulo}
      sub={sub}
      verbo={verbo}
      icono={IconCheck}
      alGuardar={alta.guardar}
      falta={alta.falta}
    >
      <Columnas>
        <Columna>
          <QueEs {...alta} />
        </Columna>
        <Columna titulo="¿Cómo lo vendes?">
          {alta.vuelve ? <ComoSeVendia {...alta} /> : <ComoSeVende {...alta} />}
          {completa && <CuantoYACuanto {...alta} />}
        </Columna>
      </Columnas>
      {completa && alta.promo.tipos.length > 0 && (
        <BloquePromocionSimple
          {...alta.promo}
          venta={alta.f.venta}
          medida={alta.f.medida}
          precios={alta.f.precios}
        />
      )}
    </VentanaDeCaptura>
  );
}

/**
 * maxLength limits what the person types; a name set from code, such as an initial one, is not cut
 * by it.
 */
const LARGO_NOMBRE = 80;

/**
 * The name is recognised on leaving the field and on Enter. For Enter it runs in the capture phase
 * inside flushSync, so the new fields are already drawn when the key goes on to look for what is
 * missing: with "Jitomate" it finds the kilo quantity. The code may be left out for loose or
 * returning products. A typed code goes through escribir and a scanned one through leerCodigo,
 * because only typing counts as text that could be lost.
 */
const QueEs = ({ f, escribir, leerCodigo, vuelve, reconocido, dudoso, reconocerYa }: ProductoEnAlta) => (
  <>
    <Campo label="Nombre del producto">
      <input
        // biome-ignore lint/a11y/noAutofocus: la ventana se abrió para escribirlo
        autoFocus
        required
        className="input input-lg"
        maxLength={LARGO_NOMBRE}
        placeholder="Ej. Coca-Cola 2L, frijol, jitomate"
        autoComplete="off"
        value={f.nombre}
        onChange={({ target }) => escribir({ nombre: target.value })}
        onBlur={reconocerYa}
        // Antes de que Enter busque lo que falta: cómo se vende puede ya no faltar.
        onKeyDownCapture={({ key }) => key === 'Enter' && flushSync(reconocerYa)}
      />
    </Campo>
    {reconocido && (
      <p className="alta-reconocido" role="status">
        <IconInfo size={17} />
        {dudoso
          ? 'Este producto se vende de las dos formas: elige cómo lo vendes tú.'
          : 'Lo acomodé por el nombre. Revísalo y cámbialo si no te queda.'}
      </p>
    )}
    <CampoDeCodigo
      puedeFaltar={vuelve !== null || f.venta === 'suelto'}
      valor={f.codigo}
      onChange={(codigo) => escribir({ codigo })}
      alLeer={leerCodigo}
    />
    <div className="campos-juntos">
      <CamposDeCategoria categoria={f.categoria} sub={f.sub} onChange={escribir} />
    </div>
    <SelectorDeProveedor
      label="Proveedor (opcional)"
      valor={f.proveedorId}
      onChange={(proveedorId) => escribir({ proveedorId })}
    />
  </>
);

/**
 * Offers piece or loose, and kilo or litre only after loose is chosen. The measure labels come
 * from MEDIDAS_GRANEL, and "as const" keeps the ids as exact values instead of plain strings.
 */
const ComoSeVende = ({ f, escribir }: ProductoEnAlta) => (
  <>
    <OpcionesConNota
      nombre="Cómo se vende"
      columnas={2}
      pide
      claseDeOpcion="ap-forma"
      elegida={f.venta}
      alElegir={(venta) => escribir({ venta })}
      opciones={[
        { id: 'pieza', titulo: 'Por pieza', nota: 'Botellas, latas, bolsas de fábrica', icono: IconBox },
        { id: 'suelto', titulo: 'Suelto', nota: 'Se despacha por kilo o por litro', icono: IconScale },
      ]}
    />
    {f.venta === 'suelto' && (
      <Chips
        pide
        nombre="En qué se mide"
        opciones={(['kilo', 'litro'] as const).map((id) => ({ id, titulo: MEDIDAS_GRANEL[id].etiqueta }))}
        elegida={f.medida}
        alElegir={(medida) => escribir({ medida })}
      />
    )}
  </>
);

/** Su existencia, sus ventas y sus mermas ya están contadas así. */
const ComoSeVendia = ({ base }: ProductoEnAlta) => (
  <p className="alta-nota">
    Se sigue vendiendo <strong>por {unidadDe(base).singular}</strong>. Para cambiarlo, edítalo cuando ya esté
    en venta.
  </p>
);

/**
 * Asks how much there is, what it cost and its price. React applies autoFocus only when a field
 * mounts, so the key forces a new mount once the person chooses: touching "Por pieza" changes it
 * from '' to 'pieza' and the cursor moves there. A mere proposal leaves the key at '' and the
 * cursor where it was. The typed quantity survives the remount because it lives in f.cantidad.
 */
function CuantoYACuanto(alta: ProductoEnAlta) {
  const { f, escribir, base, eligioVenta, costo, costoTecleado } = alta;
  // The full unit name labels the cost, and the short one goes inside the quantity field.
  const { singular, corta } = unidadDe(base);
  return (
    <>
      <Campo label={`¿${cuantasUnidades(base)} tienes?`}>
        <CampoConUnidad
          // Al elegir cómo se vende, lo que sigue es decir cuánto hay; lo propuesto no mueve el cursor.
          key={eligioVenta ? base : ''}
          autoFocus={eligioVenta}
          required
          corta={corta}
          entera={base === 'pieza'}
          value={f.cantidad}
          onChange={({ target }) => escribir({ cantidad: target.value })}
        />
      </Campo>
      <PrecioPorPiezaOTodo
        titulo="Costo con el proveedor"
        unidad={singular}
        {...costoTecleado}
        valor={costo}
        onCambio={(nuevo) => escribir({ costo: nuevo })}
      />
      {f.venta === 'suelto' ? <PreciosDeLoSuelto {...alta} /> : <PrecioPorUnidad {...alta} />}
    </>
  );
}

/**
 * A single price with its margin notes below. The hook gets campoDePrecio as a ref so it can move
 * the focus here, as when a scan replaces the kilo prices with this field. Each note uses its text
 * as key, so two margins must not share the same text.
 */
function PrecioPorUnidad({ f, escribir, campoDePrecio, margenes }: ProductoEnAlta) {
  // Margin texts pass through this store function before being shown, here and in
  // PreciosDeLoSuelto.
  const oculta = useStore((t) => t.oculta);
  return (
    <>
      <Campo label="Precio al público">
        <CampoDinero
          ref={campoDePrecio}
          required
          className="input-lg"
          value={f.precio}
          onChange={({ target }) => escribir({ precio: target.value })}
        />
      </Campo>
      {margenes.map(({ texto, pierde }) => (
        <NotaDeEfecto key={texto} tono={pierde ? 'warn' : undefined}>
          {oculta(texto)}
        </NotaDeEfecto>
      ))}
    </>
  );
}

/**
 * Prices by measure for loose goods. The name precios covers two shapes: f.precios is the computed
 * result that gets drawn, while escribir({ precios }) takes the raw entries per measure, the same
 * kind of object as entradas. When f.precios.libre is set, the closing note explains that there
 * are no fixed prices and so no margin.
 */
function PreciosDeLoSuelto({ f, escribir, entradas, margenes }: ProductoEnAlta) {
  const oculta = useStore((t) => t.oculta);
  return (
    <div className="alta-precios">
      <span className="field-etiqueta">Precio al público</span>
      <PreciosPorMedida
        precios={f.precios}
        entradas={entradas}
        onChange={(precios) => escribir({ precios })}
        notaDe={(parte) => {
          // Pairs the margin with its measure by id. A measure without a margin returns null and
          // its row shows no note.
          const margen = margenes.find(({ id }) => id === parte);
          return margen ? { texto: oculta(margen.corto), pierde: margen.pierde } : null;
        }}
      />
      <p className="alta-nota">
        {f.precios.libre
          ? 'Sin precios fijos: este producto se vende por lo que pida el cliente, 24, 56 o 12 pesos. Sin precios fijos no se puede calcular cuánto te deja.'
          : 'También tendrá habilitada la opción de vender por la cantidad que quiera: 23, 45, 90 pesos, etc.'}
      </p>
    </div>
  );
}
