/*
 * Draws the questions for registering a new product and lists them in the order they are asked.
 * The components keep no state: they read the raw answers in `datos`, hand changes back through
 * `set`, and take computed figures such as cost or margin from `d`, which `derivar` in producto.ts
 * works out. PASOS_PRODUCTO joins every question to a `completo` test that decides whether it is
 * answered. A figure shown on screen and the test that lets the user past it therefore come from
 * the same derived value.
 */
import {
  escribirPesos,
  formatearCantidad,
  formatearPesos,
  formatearPorcentaje,
} from '../../base/formatos.ts';
import { plural } from '../../base/texto.ts';
import { cuantosDe } from '../../reglas/productos/unidades.ts';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoDecimal, CampoPesos, CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { AvisoDeCantidad } from './AvisoDeCantidad.tsx';
import { ElegirCategoria } from './ElegirCategoria.tsx';
import type { DatosProducto, ProductoDerivado } from './producto.ts';

/**
 * The answers and derived types come in through `import type`, which is erased when compiled, so
 * producto.ts can import the step list from here without a circular import at run time.
 */
type Paso = PropiedadesDePaso<DatosProducto, ProductoDerivado>;

/**
 * The notice appears when `gemelo` is set, the same condition that keeps this step incomplete in
 * PASOS_PRODUCTO, so it explains why the user can't go on.
 */
const ComoSeLlama = ({ datos, set, d: { gemelo } }: Paso) => (
  <>
    <CampoTexto
      foco
      clave="nombre"
      etiqueta="Nombre del producto"
      pista="Por ejemplo: refresco de toronja 600 ml, o jitomate saladet."
      placeholder="Nombre"
      datos={datos}
      set={set}
    />
    {gemelo && (
      <AvisoDePaso alto>
        Ya tienes <strong>{gemelo.nombre}</strong> en el catálogo. Si es el mismo, no lo des de alta otra vez:
        resúrtelo y así no se le parte el historial de ventas.
      </AvisoDePaso>
    )}
  </>
);

/**
 * `set` receives just the field that changed; the category is stored by its id, which `resumen`
 * later looks up among the active categories to show a name.
 */
const EnQueCategoria = ({ datos, set, ctx }: Paso) => (
  <ElegirCategoria ctx={ctx} valor={datos.categoria} alElegir={(categoria) => set({ categoria })} />
);

/**
 * The ids are the exact values of `DatosProducto['unidad']`. They decide more than a label: the
 * minimum that triggers a warning, the way quantities are read and formatted, and the sale modes
 * saved with the product all depend on them.
 */
const ComoSeVende = ({ datos, set }: Paso) => (
  <ElegirUna
    columnas={2}
    valor={datos.unidad}
    onElegir={(unidad) => set({ unidad })}
    opciones={[
      { id: 'pieza', titulo: 'Por pieza', detalle: 'Refrescos, latas, paquetes' },
      { id: 'kg', titulo: 'Por kilo', detalle: 'Fruta, verdura, granos' },
    ]}
  />
);

/**
 * Gives the singular noun for labels, with anything other than 'kg' read as a piece. CuandoAvisar
 * passes the result on to `plural` and `cuantosDe`, so it has to stay a bare singular word.
 */
const cadaUna = ({ unidad }: DatosProducto) => (unidad === 'kg' ? 'kilo' : 'pieza');

/**
 * The cost row waits for a `costo` above zero, which `derivar` produces once there are units to
 * divide the total by: 12 pieces for $100 show $8.33. AvisoDeCantidad gets the text as typed, not
 * the parsed number.
 */
const LoQueLlego = ({ datos, set, d: { costo } }: Paso) => (
  <>
    <div className="ag-juntos">
      <CampoDecimal
        foco
        clave="stock"
        etiqueta={datos.unidad === 'kg' ? 'Kilos que llegaron' : 'Piezas que llegaron'}
        placeholder="0"
        datos={datos}
        set={set}
      />
      <CampoPesos clave="total" etiqueta="Total pagado" datos={datos} set={set} />
    </div>
    <AvisoDeCantidad escrito={datos.stock} producto={datos} />
    {costo > 0 && (
      <BloqueDatos>
        <RenglonDato etiqueta={`Te cuesta cada ${cadaUna(datos)}`} valor={formatearPesos(costo)} tono="ok" />
      </BloqueDatos>
    )}
  </>
);

/**
 * The price field is handed a copy of `datos` where a null price is replaced by the suggested one.
 * The stored answer stays null, so the suggestion keeps following the cost until somebody types.
 * The replacement uses `??` and not `||`: a field the user has emptied holds '' and must stay
 * empty instead of filling itself again.
 */
function AComoSeVende({ datos, set, d }: Paso) {
  const { precio, costo, sugerido, objetivo, margen, ganancia, bajoCosto, bajoObjetivo } = d;
  // Being below cost outranks being below the target, both in the colour of the margin and in the
  // notices, so just one of the two warnings is on screen at a time. Margin and profit wait for a
  // price and a cost, because without either they would mean nothing.
  return (
    <>
      <CampoPesos
        foco
        clave="precio"
        etiqueta={`Precio por ${cadaUna(datos)}`}
        pista={`Sugerido ${formatearPesos(sugerido)} para tu objetivo del ${objetivo}%.`}
        datos={{ ...datos, precio: datos.precio ?? (sugerido > 0 ? escribirPesos(sugerido) : '') }}
        set={set}
      />
      {precio > 0 && costo > 0 && (
        <BloqueDatos>
          <RenglonDato
            etiqueta="Margen"
            valor={formatearPorcentaje(margen)}
            tono={bajoCosto ? 'bad' : bajoObjetivo ? 'warn' : 'ok'}
          />
          <RenglonDato
            etiqueta="Si vendes todo lo que entró"
            valor={formatearPesos(ganancia)}
            tono={ganancia > 0 ? 'ok' : 'bad'}
          />
        </BloqueDatos>
      )}
      {bajoCosto && (
        <AvisoDePaso alto>
          {formatearPesos(precio)} está por debajo de lo que te cuesta ({formatearPesos(costo)}). Perderías
          dinero en cada venta.
        </AvisoDePaso>
      )}
      {bajoObjetivo && !bajoCosto && (
        <AvisoDePaso>
          Tu objetivo es {objetivo}%. Para llegar tendrías que cobrarlo a {formatearPesos(sugerido)}.
        </AvisoDePaso>
      )}
    </>
  );
}

/**
 * The branch looks at `minimoAuto`, which depends on daily sales alone, and not at `minimo`.
 * Testing `minimo` would make the manual field vanish as soon as its first valid digit was typed.
 * When both answers exist the row shows `minimo`, where the typed figure wins over the automatic
 * one.
 */
const CuandoAvisar = ({ datos, set, d: { minimoAuto, minimo } }: Paso) => {
  const unidad = cadaUna(datos);
  // `cuantos` opens both the question and the hint, so it is asked for by unit to agree with the
  // noun that follows.
  const cuantos = cuantosDe(unidad);
  return (
    <>
      <CampoDecimal
        foco
        clave="ventaDiaria"
        etiqueta={`¿${cuantos} ${plural(unidad)} crees que vendes al día?`}
        pista="De aquí sale cuándo avisarte y cuánto pedir la próxima vez."
        placeholder="No lo sé todavía"
        datos={datos}
        set={set}
      />
      {minimoAuto > 0 ? (
        <BloqueDatos>
          <RenglonDato
            etiqueta="Te avisaré cuando queden menos de"
            valor={formatearCantidad(minimo, datos.unidad)}
            tono="ok"
          />
        </BloqueDatos>
      ) : (
        <>
          <CampoDecimal
            clave="minimo"
            etiqueta="O dime tú el mínimo"
            pista={`${cuantos} quedan cuando quieres que te avise.`}
            placeholder="0"
            datos={datos}
            set={set}
          />
          {minimo <= 0 && (
            <AvisoDePaso>
              Sin ninguno de los dos, este producto no te avisará nunca de que se está acabando.
            </AvisoDePaso>
          )}
        </>
      )}
    </>
  );
};

/**
 * The array order is the order of the questions, and later ones lean on earlier ones: the price
 * step needs the cost from the purchase step, and quantities need the unit. The ids are also what
 * the tests expect in the list of missing steps, for example 'categoria' or 'compra'.
 */
export const PASOS_PRODUCTO: readonly PasoFlujo<DatosProducto, ProductoDerivado>[] = [
  {
    id: 'nombre',
    titulo: '¿Cómo se llama?',
    ayuda: 'Escríbelo como lo vas a buscar después, con su tamaño o su marca.',
    aplica: () => true,
    // Reads the derived name, already passed through `textoDe`, and not the raw text. One letter
    // is too short, and a name already in the catalogue blocks the step however long it is.
    completo: (_, { nombre, gemelo }) => nombre.length >= 2 && !gemelo,
    Campo: ComoSeLlama,
  },
  {
    id: 'categoria',
    titulo: '¿En qué categoría va?',
    ayuda: 'Elige una. Si no está la que buscas, créala aquí mismo.',
    aplica: () => true,
    // The category has no derived counterpart, so this reads the raw answer; `inicial` leaves it
    // as '', which means it has to be chosen even when the flow opens with other data filled in.
    completo: ({ categoria }) => categoria !== '',
    Campo: EnQueCategoria,
  },
  {
    id: 'unidad',
    titulo: '¿Cómo se lo vendes al cliente?',
    ayuda: 'Por pieza se cuenta de una en una; por kilo se pesa y admite medios y cuartos.',
    aplica: () => true,
    // There is nothing to wait for, since `inicial` starts the unit at 'pieza' unless it was given
    // 'kg'.
    completo: () => true,
    Campo: ComoSeVende,
  },
  {
    id: 'compra',
    titulo: '¿Cuánto llegó y cuánto te costó?',
    ayuda: 'Con flete y cualquier extra: todo eso es parte de lo que te cuesta cada pieza.',
    aplica: () => true,
    // Both figures must be positive because the unit cost is one divided by the other, and the
    // suggested price is built on that cost.
    completo: (_, { unidades, total }) => unidades > 0 && total > 0,
    Campo: LoQueLlego,
  },
  {
    id: 'precio',
    titulo: '¿A cómo lo vendes?',
    ayuda: 'Ya viene el precio que cumple tu margen objetivo. Cámbialo si tienes otro en mente.',
    aplica: () => true,
    // An untouched suggestion counts as an answer, because the derived price equals it. A price
    // below cost stops here, while one that merely misses the target margin gets a notice and goes
    // through.
    completo: (_, { precio, bajoCosto }) => precio > 0 && !bajoCosto,
    Campo: AComoSeVende,
  },
  {
    id: 'aviso',
    titulo: '¿Cuándo te aviso de que se acaba?',
    ayuda: 'A ojo basta: se corrige solo conforme vayas vendiendo.',
    aplica: () => true,
    // Both answers are optional: with neither, `minimo` stays at 0 and the component warns that no
    // alert will come.
    completo: () => true,
    Campo: CuandoAvisar,
  },
];
