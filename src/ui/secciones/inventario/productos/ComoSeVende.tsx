/*
 * Edits how a product is sold: its unit, prices, cost, margin, wholesale price and quick access at
 * the till. Everything shown comes from the draft `f`, and every change goes back through
 * `cambiar`; the saved product serves only to tell whether the unit is being changed. Price and
 * margin feed each other: a new price, cost or unit discards the requested margin, and typing a
 * margin rewrites the draft from the cost. Below those fields, a note says what the sale leaves or
 * loses.
 */
import { cifraPositiva } from '../../../../base/dinero.ts';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { UnidadBase } from '../../../../base/tipos/comunes.ts';
import { avisoDeMargen, avisosDeMargen } from '../../../../reglas/productos/avisosDeMargen.ts';
import {
  aplicarMargenAlFormulario,
  type BorradorProducto,
  margenDelFormulario,
  margenRedondeado,
  precioBaseDelFormulario,
  tienePreciosPorUnidad,
  vaSinPreciosFijos,
} from '../../../../reglas/productos/edicion.ts';
import { preciosPorParte } from '../../../../reglas/productos/preciosPorParte.ts';
import {
  cantidadDeProducto,
  cuantasUnidades,
  unidadBaseProducto,
  unidadDe,
} from '../../../../reglas/productos/unidades.ts';
import { CampoConUnidad } from '../../../compartido/productos/CampoConUnidad.tsx';
import { PreciosPorMedida } from '../../../compartido/productos/PreciosPorMedida.tsx';
import { Campo, Entrada } from '../../../componentes/controles/Campo.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { ChipDeOpcion, Chips } from '../../../componentes/controles/Opciones.tsx';
import { CampoDinero } from '../../../componentes/dinero/CampoDinero.tsx';
import type { EdicionDeProducto } from './useEdicionDeProducto.ts';

/**
 * Metres are offered only to a product whose saved unit is already the metre; the other three are
 * offered to all.
 */
const BASES: readonly { id: UnidadBase; titulo: string }[] = [
  { id: 'pieza', titulo: 'Por pieza' },
  { id: 'kilo', titulo: 'Kilos' },
  { id: 'litro', titulo: 'Litros' },
  { id: 'metro', titulo: 'Metros' },
];

/** En qué se cuenta, a cómo se da, cuánto deja y si se toca en la caja. */
export function ComoSeVende({ prod, f, cambiar }: EdicionDeProducto) {
  // The unit already saved, as opposed to `f.base`, the one being chosen. While they differ, the
  // existing stock cannot be read in the new unit, so the form asks for the quantity again.
  const actual = unidadBaseProducto(prod);
  // Taken from the draft, so the field units and the wholesale label change as soon as another
  // chip is chosen.
  const { corta, singular } = unidadDe(f.base);
  /** Otro precio o costo deja otro margen: el que se pidió ya no vale. */
  const cambiarCuenta = (cambio: Partial<BorradorProducto>) => cambiar({ ...cambio, margen: null });
  // A null `f.margen` means the margin shown is calculated; text means someone asked for it. With
  // a cost of 6, typing 50 sets the price to 6 / (1 - 0.50) = 12.00. The field needs a positive
  // cost, and leaving it blank returns it to calculated on blur, not before, so it can be emptied
  // and retyped. The switches and the margin use the function form of `cambiar` to start from the
  // latest draft.
  return (
    <>
      <Chips
        nombre="Cómo se vende"
        opciones={BASES.filter(({ id }) => id !== 'metro' || actual === 'metro')}
        elegida={f.base}
        alElegir={(base) => cambiarCuenta({ base })}
      />
      {f.base !== actual && (
        <>
          <NotaDeEfecto tono="warn">
            Lo que hay ({cantidadDeProducto(prod.stock, prod)}) no se puede leer en la unidad nueva.
          </NotaDeEfecto>
          <Campo label={`¿${cuantasUnidades(f.base)} tienes ahora?`}>
            <CampoConUnidad
              corta={corta}
              value={f.existencia}
              onChange={({ target }) => cambiar({ existencia: target.value })}
            />
          </Campo>
        </>
      )}
      {tienePreciosPorUnidad(f) ? (
        <PreciosPorMedida
          precios={preciosPorParte(f.base, f.precios)}
          entradas={f.precios}
          onChange={(precios) => cambiarCuenta({ precios })}
        />
      ) : (
        <Campo label="Precio al público">
          <CampoDinero value={f.precio} onChange={({ target }) => cambiarCuenta({ precio: target.value })} />
        </Campo>
      )}
      <div className="campos-juntos">
        <Campo label="Costo proveedor">
          <CampoDinero value={f.costo} onChange={({ target }) => cambiarCuenta({ costo: target.value })} />
        </Campo>
        <Campo label="Margen">
          <Entrada
            type="number"
            min={0}
            max={99}
            step="any"
            sufijo="%"
            aria-label="Margen de ganancia"
            data-calculado={f.margen === null ? '' : undefined}
            disabled={cifraPositiva(f.costo) === null || vaSinPreciosFijos(f)}
            value={margenDelFormulario(f)}
            onChange={({ target }) => cambiar((antes) => aplicarMargenAlFormulario(antes, target.value))}
            onBlur={() => f.margen?.trim() === '' && cambiar({ margen: null })}
          />
        </Campo>
      </div>
      <LoQueDeja f={f} />
      <ChipDeOpcion
        elegido={f.mayoreo.on}
        onClick={() => cambiar(({ mayoreo }) => ({ mayoreo: { ...mayoreo, on: !mayoreo.on } }))}
      >
        Precio de mayoreo
      </ChipDeOpcion>
      {f.mayoreo.on && (
        <div className="campos-juntos">
          <Campo label="Desde">
            <CampoConUnidad
              corta={corta}
              value={f.mayoreo.desde}
              onChange={({ target }) => cambiar({ mayoreo: { ...f.mayoreo, desde: target.value } })}
            />
          </Campo>
          <Campo label={`Precio por ${singular}`}>
            <CampoDinero
              value={f.mayoreo.precio}
              onChange={({ target }) => cambiar({ mayoreo: { ...f.mayoreo, precio: target.value } })}
            />
          </Campo>
        </div>
      )}
      <ChipDeOpcion elegido={f.fijo} onClick={() => cambiar(({ fijo }) => ({ fijo: !fijo }))}>
        Acceso rápido en la caja
      </ChipDeOpcion>
    </>
  );
}

/**
 * Chooses a single note, in this order: the missing cost, nothing if there is no notice to give, a
 * portion that loses money, and last the result at the base price.
 */
function LoQueDeja({ f }: { f: BorradorProducto }) {
  const costo = cifraPositiva(f.costo);
  // Without a positive cost there is no margin to calculate and its field is disabled, so the note
  // tells how to enable it.
  if (costo === null) {
    return <p className="edicion-nota">Escribe el costo con el proveedor y podrás poner el margen.</p>;
  }
  const precio = precioBaseDelFormulario(f);
  // Judges the base price alone; the portions are looked at further down.
  const aviso = avisoDeMargen({ precio, costo, unidad: unidadDe(f.base).singular });
  if (!aviso) return null;
  // El medio o el cuarto pueden perder aunque el kilo deje.
  const precios = preciosPorParte(f.base, f.precios);
  // Compares each portion's price with its share of the cost. With a kilo costing 6 and sold at
  // 10, half a kilo costs 3; priced at 2 it loses 1.00 although the whole kilo leaves 4.
  const partes = avisosDeMargen({ venta: 'suelto', medida: f.base, precio, precios, costo });
  const perdida = partes.find(({ pierde }) => pierde);
  // A loss in one portion takes the place of the general note, which could otherwise say that the
  // product leaves a profit.
  if (perdida) return <NotaDeEfecto tono="warn">{perdida.texto}</NotaDeEfecto>;
  // Null both when the margin is calculated and when its field is blank; in those cases the
  // general notice is shown. A requested margin is repeated next to the price it produced, as in
  // $12.00 and 50 %.
  const margen = f.margen?.trim() ? margenRedondeado(f) : null;
  return (
    <NotaDeEfecto tono={aviso.pierde ? 'warn' : undefined}>
      {margen === null ? aviso.texto : `Lo vendes en ${formatearPesos(precio)} y queda en ${margen} %.`}
    </NotaDeEfecto>
  );
}
