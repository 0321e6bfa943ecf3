/*
 * Draws the questions for putting a promotion on a product or removing it: which product, what
 * deal and for how long. QuePromocion is the centre: it offers the deals, asks for their figures
 * through DeCuanto and shows at once what the customer pays and what the shop keeps. The sums come
 * from `derivar` in promocion.ts, and the components just report answers through `set`.
 * PASOS_PROMOCION decides which questions apply, since a known product or a removal makes some of
 * them pointless.
 */
import { formatearPesos } from '../../base/formatos.ts';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoDecimal, CampoPesos } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { OPCIONES_DE_VIGENCIA } from './promocion.datos.ts';
import type { DatosPromocion, PromocionDerivada } from './promocion.ts';
import { QueProducto } from './QueProducto.tsx';

type Paso = PropiedadesDePaso<DatosPromocion, PromocionDerivada>;

/** Lo que esa promoción necesita saber. */
function DeCuanto({ datos, set, d: { prod, tipo, unidad } }: Paso) {
  // Shared by all the fields below. The package case spreads it twice and then sets `foco={false}`
  // on the second field; that override has to follow the spread, or both would claim the focus.
  const campo = { foco: true, datos, set };
  if (tipo === 'precio') {
    return (
      <CampoPesos
        {...campo}
        clave="valor"
        etiqueta={`Precio especial por ${unidad}`}
        pista={`El normal es ${formatearPesos(prod?.precio)}.`}
      />
    );
  }
  if (tipo === 'descuento') {
    return (
      <CampoDecimal
        seEscribe="porcentaje"
        {...campo}
        clave="valor"
        etiqueta="Porcentaje de descuento"
        pista="Solo el número: 15 es un 15%."
        placeholder="0"
      />
    );
  }
  // What remains, 2x1, 3x2, removal or no choice yet, needs no figure, so no field is drawn.
  if (tipo !== 'paquete') return null;
  return (
    <div className="ag-juntos">
      <CampoDecimal {...campo} clave="piezas" etiqueta="Cuántas piezas" placeholder="3" />
      <CampoPesos {...campo} foco={false} clave="valor" etiqueta="Por un total de" />
    </div>
  );
}

/**
 * Takes the step's props whole, because DeCuanto needs the same set passed down.
 */
function QuePromocion(paso: Paso) {
  const { set, d } = paso;
  const {
    prod,
    opciones,
    tipo: elegida,
    quitar,
    pierden,
    noSeSuman,
    valido,
    efectivo,
    dejaria,
    bajoCosto,
    unidad,
  } = d;
  // Choosing another deal clears `valor`, as one field serves as price, percentage or package
  // total: a 15 typed as a percentage would otherwise turn into a price of $15. The key on
  // DeCuanto remounts its fields for the new deal. A deal that doesn't lower the price blocks the
  // step, while one below cost just warns. The loss is shown through `Math.abs` because its label
  // already says it is a loss.
  return (
    <>
      <ElegirUna
        columnas={2}
        valor={elegida}
        onElegir={(tipo) => set({ tipo, valor: '' })}
        opciones={opciones}
      />
      <DeCuanto key={elegida} {...paso} />
      {valido && !quitar && (
        <BloqueDatos>
          <RenglonDato
            etiqueta={`Al cliente le sale cada ${unidad}`}
            valor={formatearPesos(efectivo)}
            tono="ok"
          />
          <RenglonDato
            etiqueta={bajoCosto ? `Pierdes por ${unidad}` : 'Aun así te deja'}
            valor={formatearPesos(Math.abs(dejaria))}
            tono={bajoCosto ? 'bad' : 'ok'}
          />
        </BloqueDatos>
      )}
      {quitar && pierden && <AvisoDePaso>También se quita en {pierden}.</AvisoDePaso>}
      {valido && !quitar && noSeSuman && <AvisoDePaso>{noSeSuman}</AvisoDePaso>}
      {efectivo !== null && !valido && (
        <AvisoDePaso alto>Esa promoción no le baja el precio al cliente.</AvisoDePaso>
      )}
      {valido && bajoCosto && (
        <AvisoDePaso>
          Queda por debajo de lo que te cuesta ({formatearPesos(prod?.costo)}). A veces es a propósito —un
          gancho, algo por caducar— pero conviene saberlo.
        </AvisoDePaso>
      )}
    </>
  );
}

/**
 * A removal has no end date, so it gets a sentence and no options. The step list skips this
 * question for removals anyway; the text covers it being drawn regardless.
 */
const HastaCuando = ({ datos, set, d: { prod, quitar } }: Paso) =>
  quitar ? (
    <p className="ag-pista">
      La promoción se quita hoy: vuelve a {formatearPesos(prod?.precio)}. Aquí no hay nada que elegir.
    </p>
  ) : (
    <ElegirUna
      columnas={2}
      valor={datos.vigencia}
      onElegir={(vigencia) => set({ vigencia })}
      opciones={OPCIONES_DE_VIGENCIA}
    />
  );

export const PASOS_PROMOCION: readonly PasoFlujo<DatosPromocion, PromocionDerivada>[] = [
  {
    id: 'producto',
    titulo: '¿A qué producto?',
    ayuda: 'Toca el que quieres promocionar.',
    // Drops out as soon as a product is known, so a flow opened from a product goes straight to
    // the deal.
    aplica: (_, { prod }) => !prod,
    completo: (_, { prod }) => prod !== null,
    Campo: QueProducto,
  },
  {
    id: 'tipo',
    titulo: '¿Qué promoción le pones?',
    ayuda: 'Al elegirla te digo a cuánto le sale la pieza al cliente.',
    aplica: () => true,
    // `valido` also covers a removal, which needs no figure at all.
    completo: (_, { valido }) => valido,
    Campo: QuePromocion,
  },
  {
    id: 'vigencia',
    titulo: '¿Hasta cuándo?',
    ayuda: 'Una promoción que nadie apaga se queda puesta meses y se come el margen sin avisar.',
    aplica: ({ tipo }) => tipo !== 'quitar',
    // 'siempre' is preset by `inicial`, so this question never holds the flow back.
    completo: () => true,
    Campo: HastaCuando,
  },
];
