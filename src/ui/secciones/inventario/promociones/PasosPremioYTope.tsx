/*
 * Draws steps 2 and 3 of a promotion: what the customer gains and how many times per ticket. Prize
 * edits go through `poner`, which merges them into `premio`; limit edits go straight to `cambiar`.
 * The same steps serve one product or a whole list, and the absence of `alCambiarPremio` marks the
 * list: the prize is then fixed to the same product and the `_LOTE` options are offered. Amounts
 * are kept as the text that was typed.
 */
import type { PremioDePromo, Promocion } from '../../../../base/tipos/promociones.ts';
import { unidadBaseProducto, unidadCorta, unidadDe } from '../../../../reglas/productos/unidades.ts';
import {
  COBROS_DEL_PREMIO,
  COBROS_DEL_PREMIO_LOTE,
  REBAJAS_PROMO,
  REBAJAS_PROMO_LOTE,
} from '../../../../reglas/promociones/opciones.datos.ts';
import { productoDelPremio } from '../../../../reglas/promociones/promocion.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { CampoConUnidad } from '../../../compartido/productos/CampoConUnidad.tsx';
import { Campo, Entrada } from '../../../componentes/controles/Campo.tsx';
import { Chips } from '../../../componentes/controles/Opciones.tsx';
import { Segmentos } from '../../../componentes/controles/Segmentos.tsx';
import { CampoDinero } from '../../../componentes/dinero/CampoDinero.tsx';
import { TituloDePaso } from '../../../componentes/ventanas/Columnas.tsx';

/**
 * These ids are stored as `premio.forma`. `as const` keeps them as literal types, so the choice
 * can be passed to `poner` without a cast.
 */
const FORMAS = [
  { id: 'extra', label: 'Algo más' },
  { id: 'rebaja', label: 'Paga menos' },
] as const;
/**
 * These ids live just in the control. What is stored is the boolean `tope.limitada`: 'tope'
 * becomes true and 'todas' becomes false.
 */
const TOPES = [
  { id: 'todas', titulo: 'Todas las que junte' },
  { id: 'tope', titulo: 'Con tope por ticket' },
] as const;

interface Propiedades {
  promo: Promocion;
  cambiar: (cambios: Partial<Promocion>) => void;
  /** Cuáles pasos ya están contestados. */
  listos: readonly boolean[];
  /** Busca otro producto para lo que se lleva. Sin él siempre es del mismo: la promoción es para varios. */
  alCambiarPremio?: () => void;
  /** Se acaba de elegir qué se lleva: lo que sigue es cuánto. */
  recienElegido?: boolean;
}

/** Lo que gana el cliente, y cuántas veces. */
export function PasosPremioYTope(propiedades: Propiedades) {
  // `listos` counts from zero while the steps count from one, so step 2 reads `listos[1]` and step
  // 3 reads `listos[2]`.
  const { promo, cambiar, listos, alCambiarPremio, recienElegido } = propiedades;
  const { premio, tope } = promo;
  // The whole prize is sent with the change merged in. Switching from 'extra' to 'rebaja'
  // therefore carries along the quantity and charge already filled in, and they are there again on
  // switching back.
  const poner = (cambios: Partial<PremioDePromo>) => cambiar({ premio: { ...premio, ...cambios } });
  const pasos = { promo, poner, alCambiarPremio, recienElegido };
  return (
    <>
      <TituloDePaso paso={2} hecho={listos[1]}>
        Lo que se lleva
      </TituloDePaso>
      <Segmentos
        nombre="Qué gana el cliente"
        ancho
        opciones={FORMAS}
        elegida={premio.forma}
        alElegir={(forma) => poner({ forma })}
      />
      {premio.forma === 'extra' ? <AlgoMas {...pasos} /> : <PagaMenos {...pasos} />}
      <TituloDePaso paso={3} hecho={listos[2]}>
        Cuántas veces vale
      </TituloDePaso>
      <Chips
        nombre="Cuántas veces vale"
        chicos
        opciones={TOPES}
        elegida={tope.limitada ? 'tope' : 'todas'}
        alElegir={(id) => cambiar({ tope: { ...tope, limitada: id === 'tope' } })}
      />
      {tope.limitada && (
        <div className="pm-veces campos-chicos">
          <Entrada
            type="number"
            min={1}
            aria-label="Veces por ticket"
            value={tope.veces}
            onChange={({ target }) => cambiar({ tope: { ...tope, veces: target.value } })}
          />
          por ticket
        </div>
      )}
    </>
  );
}

/**
 * Picked from the parent's properties so both branches follow any change of type there. `poner`
 * takes the place of `cambiar`: a branch can alter the prize and nothing else in the promotion.
 */
interface PropiedadesDePremio extends Pick<Propiedades, 'promo' | 'alCambiarPremio' | 'recienElegido'> {
  poner: (cambios: Partial<PremioDePromo>) => void;
}

/**
 * The quantity is asked for whatever the charge is. A percentage or a price is added below it when
 * the charge is 'pct' or 'fijo'; other charges show no further field.
 */
function AlgoMas({ promo, poner, alCambiarPremio, recienElegido }: PropiedadesDePremio) {
  const getProducto = useStore((t) => t.getProducto);
  const { premio, compra } = promo;
  // The product is resolved from the whole promotion, not read from `premio.productoId`, because a
  // prize may have no product of its own and mean the one being bought.
  const productoId = productoDelPremio(promo);
  const producto = getProducto(productoId ?? '');
  // Compares against the first purchased line alone. If the customer buys soda and papas and the
  // prize resolves to papas, the button shows that product's name, not 'Del mismo producto'.
  const delMismo = productoId === compra[0]?.productoId;
  return (
    <>
      <div className="pm-renglon">
        <CampoConUnidad
          autoFocus={recienElegido}
          corta={alCambiarPremio ? unidadCorta(producto) : ''}
          aria-label="Cuánto se lleva"
          value={premio.cantidad}
          onChange={({ target }) => poner({ cantidad: target.value })}
        />
        {alCambiarPremio ? (
          <button type="button" className="ic-producto-boton" onClick={alCambiarPremio}>
            <strong>{delMismo ? 'Del mismo producto' : (producto?.nombre ?? 'Elegir producto')}</strong>
            <small>Cambiar</small>
          </button>
        ) : (
          <span>Del mismo producto</span>
        )}
      </div>
      <Chips
        nombre="Cómo se cobra"
        chicos
        opciones={alCambiarPremio ? COBROS_DEL_PREMIO : COBROS_DEL_PREMIO_LOTE}
        elegida={premio.cobro}
        alElegir={(cobro) => poner({ cobro })}
      />
      {premio.cobro === 'pct' && <CampoPorcentaje valor={premio.pct} onChange={(pct) => poner({ pct })} />}
      {premio.cobro === 'fijo' && (
        <Dinero
          label={`A cuánto, por ${unidadDe(unidadBaseProducto(producto)).singular}`}
          valor={premio.precio}
          onChange={(precio) => poner({ precio })}
        />
      )}
    </>
  );
}

/**
 * `pct` and `precio` are the same fields that `AlgoMas` edits, so a price typed there as a fixed
 * charge appears here as the price per unit. `total` belongs to this branch alone.
 */
function PagaMenos({ promo, poner, alCambiarPremio }: PropiedadesDePremio) {
  // The purchased product is needed for its base unit, which names what the 'unidad' price applies
  // to.
  const comprado = useStore((t) => t.getProducto(promo.compra[0]?.productoId ?? ''));
  const { rebaja, pct, total, precio } = promo.premio;
  return (
    <>
      <Chips
        nombre="Cómo paga menos"
        chicos
        opciones={alCambiarPremio ? REBAJAS_PROMO : REBAJAS_PROMO_LOTE}
        elegida={rebaja}
        alElegir={(elegida) => poner({ rebaja: elegida })}
      />
      {rebaja === 'pct' && <CampoPorcentaje valor={pct} onChange={(nuevo) => poner({ pct: nuevo })} />}
      {rebaja === 'total' && (
        <Dinero label="Todo lo que compra, por" valor={total} onChange={(nuevo) => poner({ total: nuevo })} />
      )}
      {rebaja === 'unidad' && (
        <Dinero
          label={`Desde esa cantidad, cada ${unidadDe(unidadBaseProducto(comprado)).singular} a`}
          valor={precio}
          onChange={(nuevo) => poner({ precio: nuevo })}
        />
      )}
    </>
  );
}

/**
 * Text in and text out: an empty or half-typed amount can stay in the field while the person is
 * still writing, which a number could not represent.
 */
interface PropiedadesDeValor {
  valor: string;
  onChange: (valor: string) => void;
}

/**
 * `min` and `max` guide the arrows and the browser's validation, but do not stop typing: '150'
 * still reaches `onChange` as it is, so the range has to be checked on the promotion itself.
 */
const CampoPorcentaje = ({ valor, onChange }: PropiedadesDeValor) => (
  <Entrada
    type="number"
    min={1}
    max={99}
    aria-label="Porcentaje"
    sufijo="%"
    value={valor}
    onChange={({ target }) => onChange(target.value)}
  />
);

/**
 * Unwraps the input event so callers receive the text alone, with the same contract as
 * `CampoPorcentaje`.
 */
const Dinero = ({ label, valor, onChange }: PropiedadesDeValor & { label: string }) => (
  <Campo label={label}>
    <CampoDinero value={valor} onChange={({ target }) => onChange(target.value)} />
  </Campo>
);
