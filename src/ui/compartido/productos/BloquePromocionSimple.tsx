/*
 * Draws the collapsible section that attaches one simple promotion to a product. It keeps no draft
 * of its own: each control sends a partial change through setPromo and is drawn again from the
 * promo that comes back. The header opens the body, the body offers the types, and the chosen type
 * decides which fields appear, followed by those of its validity period. Typed numbers travel as
 * the raw text of the input, and the verdict on them arrives ready-made in revision, shown at the
 * bottom as a problem or as a summary.
 */
import { useEffect, useRef } from 'react';
import { MESES } from '../../../base/calendario.ts';
import { mayusculaInicial } from '../../../base/texto.ts';
import {
  MEDIDAS_GRANEL,
  type MedidaDeGranel,
  type MedidaGranel,
  type ParteDeMedida,
  type ParteId,
  type PreciosPorParte,
} from '../../../reglas/productos/preciosPorParte.ts';
import {
  MODOS_VIGENCIA,
  ORDINALES_SEMANA,
  type TipoPromoSimple,
} from '../../../reglas/promociones/formaSimple.datos.ts';
import type {
  PromoSimple,
  revisarPromoSimple,
  VentaSencilla,
} from '../../../reglas/promociones/formaSimple.ts';
import type { Vigencia } from '../../../reglas/promociones/vigencia.ts';
import { Campo, Entrada } from '../../componentes/controles/Campo.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { Chips } from '../../componentes/controles/Opciones.tsx';
import { OpcionesConNota } from '../../componentes/controles/OpcionesConNota.tsx';
import { Pregunta } from '../../componentes/controles/Pregunta.tsx';
import { Selector } from '../../componentes/controles/Selector.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { IconChevron, IconPercent } from '../../componentes/iconos/iconos.ts';
import { DiasDeLaSemana } from '../periodo/DiasDeLaSemana.tsx';
import './BloquePromocionSimple.css';
import { CampoDia } from '../../componentes/controles/CampoDia.tsx';

export interface PropiedadesDePromocionSimple {
  abierta: boolean;
  onAlternar: () => void;
  promo: PromoSimple;
  /**
   * Receives only the keys that change, so the rest of the promo has to survive the merge.
   * vigencia counts as one key and must be sent whole.
   */
  setPromo: (cambios: Partial<PromoSimple>) => void;
  /** Las que se ofrecen según cómo se vende. */
  tipos: readonly TipoPromoSimple[];
  venta: VentaSencilla;
  /**
   * Read only when venta is 'suelto'. With null there, 'precio' is asked per piece and the types
   * that need a measure draw no fields.
   */
  medida: MedidaGranel | null;
  precios: PreciosPorParte;
  /**
   * Empty, an object with problema, or one with texto and cuando; the body tells the last two
   * apart by whether the key problema exists.
   */
  revision: ReturnType<typeof revisarPromoSimple>;
}

/** Una promoción común para el producto que se está dando de alta. Se guarda con él. */
export function BloquePromocionSimple(propiedades: PropiedadesDePromocionSimple) {
  const { abierta, onAlternar, promo, setPromo, tipos } = propiedades;
  // Undefined when nothing is chosen, and also when the chosen type is not among those offered.
  // The header then says 'Opcional' and the fields stay hidden, but promo.tipo itself is not
  // touched.
  const tipo = tipos.find(({ id }) => id === promo.tipo);
  return (
    <section className="promo-simple">
      <button type="button" className="ap-promos-boton" aria-expanded={abierta} onClick={onAlternar}>
        <IconPercent />
        <strong>Promociones</strong>
        <span>{tipo?.etiqueta ?? 'Opcional'}</span>
        <IconChevron />
      </button>
      {abierta && <CuerpoDePromocion {...propiedades} tipo={tipo} setPromo={setPromo} />}
    </section>
  );
}

type PropiedadesDelCuerpo = PropiedadesDePromocionSimple & { tipo: TipoPromoSimple | undefined };

function CuerpoDePromocion({ tipo, tipos, revision, ...datos }: PropiedadesDelCuerpo) {
  const { promo, setPromo } = datos;
  const cuerpo = useRef<HTMLDivElement>(null);
  // The body is mounted only while the section is open, so the empty dependency list means one
  // scroll per opening. With 'nearest' nothing moves if it is already in view, and the optional
  // call tolerates an environment without scrollIntoView.
  useEffect(() => {
    // Sin llaves, React guardaría lo que contesta como su limpieza.
    cuerpo.current?.scrollIntoView?.({ block: 'nearest', behavior: 'smooth' });
  }, []);
  // Reporting the type already chosen sends null, which is how a promotion is removed. Validity
  // changes are spread over the current vigencia, so { dias: '7' } goes out with its modo and
  // inicio intact. The status region stays mounted even when empty, because screen readers
  // announce what changes inside an existing one.
  return (
    <div ref={cuerpo} className="promo-simple-cuerpo">
      <OpcionesConNota
        nombre="Qué promoción"
        columnas={4}
        elegida={tipo?.id ?? null}
        alElegir={(id) => setPromo({ tipo: id === tipo?.id ? null : id })}
        opciones={tipos.map(({ id, etiqueta, nota }) => ({ id, titulo: etiqueta, nota }))}
      />
      {tipo && (
        <>
          <DatosPromocionSimple {...datos} tipo={tipo.id} />
          <VigenciaPromocionSimple
            vigencia={promo.vigencia}
            poner={(cambios) => setPromo({ vigencia: { ...promo.vigencia, ...cambios } })}
          />
        </>
      )}
      <div role="status">
        {revision &&
          ('problema' in revision ? (
            <NotaDeEfecto tono="warn">{revision.problema}</NotaDeEfecto>
          ) : (
            <NotaDeEfecto>
              {revision.texto} <strong>{revision.cuando}</strong>
            </NotaDeEfecto>
          ))}
      </div>
    </div>
  );
}

type PropiedadesDeDatos = Pick<
  PropiedadesDelCuerpo,
  'promo' | 'setPromo' | 'venta' | 'medida' | 'precios'
> & {
  tipo: string;
};

function DatosPromocionSimple({ tipo, promo, setPromo, venta, medida, precios }: PropiedadesDeDatos) {
  // Reads and writes the same key of promo, so a field cannot show one value and change another.
  // On a number input the limits do not stop typing: text outside them still reaches setPromo.
  const numero = (label: string, campo: CampoDeNumero, limites: Limites, sufijo?: string) => (
    <Campo label={label}>
      <Entrada
        type="number"
        {...limites}
        sufijo={sufijo}
        value={promo[campo]}
        onChange={({ target }) => setPromo({ [campo]: target.value })}
      />
    </Campo>
  );
  // The package, special price and bulk price cases share promo.valor, and nothing here clears it
  // when the type changes.
  const dinero = (label: string) => (
    <Campo label={label}>
      <CampoDinero value={promo.valor} onChange={({ target }) => setPromo({ valor: target.value })} />
    </Campo>
  );
  const suelta = venta === 'suelto' && medida ? MEDIDAS_GRANEL[medida] : null;
  // Falls back to the first active part when the saved one is not active, and is undefined when
  // none is. The fallback is only for display: promo.parte changes when a chip is chosen.
  const parte = precios.activas.find(({ id }) => id === promo.parte) ?? precios.activas[0];
  // Changing the part also drops the gift, because the gifts on offer depend on it and the old one
  // could be larger than the new part.
  const deQueParte = (nombre: string) => (
    <PartesDePromo
      nombre={nombre}
      partes={precios.activas}
      elegida={parte?.id}
      alElegir={(id) => setPromo({ parte: id, regalo: null })}
    />
  );

  // The ranges sit one apart so both ends work: take 2 and pay 1, or take 99 and pay 98.
  if (tipo === 'nxm') {
    return (
      <div className="campos-juntos">
        {numero('Se lleva', 'lleva', { min: 2, max: 99 })}
        {numero('Paga', 'paga', { min: 1, max: 98 })}
      </div>
    );
  }
  if (tipo === 'descuento') return numero('Porcentaje de descuento', 'pct', { min: 1, max: 99 }, '%');
  if (tipo === 'paquete') {
    return (
      <div className="campos-juntos">
        {numero('Piezas por paquete', 'piezas', { min: 2 })}
        {dinero('Precio del paquete')}
      </div>
    );
  }
  // Must come before the guard below, which would return nothing for a product sold by the piece.
  if (tipo === 'precio' && !suelta) return dinero('Precio especial por pieza');
  // From here on a bulk measure and an active part are both required; the cases below read them
  // without checking again.
  if (!suelta || !parte) return null;
  if (tipo === 'precio') {
    return (
      <>
        {deQueParte('En qué medida')}
        {dinero(`Precio especial de ${parte.etiqueta.toLowerCase()}`)}
      </>
    );
  }
  if (tipo === 'regalo') {
    return (
      <>
        {deQueParte('Si lleva')}
        <PartesDePromo
          nombre="Se lleva gratis"
          partes={noMasGrandesQue(parte, suelta)}
          elegida={promo.regalo}
          alElegir={(regalo) => setPromo({ regalo })}
        />
      </>
    );
  }
  // Reached without testing tipo, so an id with no branch above also lands here. Steps of 0.5
  // counted from 0 accept 2.5 but mark 2.3 as invalid.
  return (
    <div className="campos-juntos">
      {numero(`Desde cuántos ${suelta.corta}`, 'desde', { min: 0, step: 0.5 }, suelta.corta)}
      {dinero(`Precio por ${suelta.singular}`)}
    </div>
  );
}

type CampoDeNumero = 'lleva' | 'paga' | 'pct' | 'piezas' | 'desde';
interface Limites {
  min: number;
  max?: number;
  step?: number;
}

/**
 * A larger divisor is a smaller part: from divisor 2, those with 2 and 4 remain and 1 is left out.
 * It filters the parts of the measure, not the active prices, so a part without an active price
 * can still be the gift.
 */
const noMasGrandesQue = ({ divisor }: ParteDeMedida, { partes }: MedidaDeGranel) =>
  partes.filter((otra) => otra.divisor >= divisor);

interface PropiedadesDePartes {
  nombre: string;
  partes: readonly ParteDeMedida[];
  elegida: ParteId | null | undefined;
  alElegir: (id: ParteId) => void;
}

const PartesDePromo = ({ nombre, partes, elegida, alElegir }: PropiedadesDePartes) => (
  <Pregunta titulo={nombre}>
    <Chips
      nombre={nombre}
      opciones={partes.map(({ id, etiqueta }) => ({ id, titulo: etiqueta }))}
      elegida={elegida ?? null}
      alElegir={alElegir}
    />
  </Pregunta>
);

interface PropiedadesDeVigencia {
  vigencia: Vigencia;
  poner: (cambios: Partial<Vigencia>) => void;
}

/**
 * Switching mode sends only modo, so what was entered for another mode stays in vigencia, merely
 * hidden.
 */
function VigenciaPromocionSimple({ vigencia, poner }: PropiedadesDeVigencia) {
  const { modo, semana } = vigencia;
  // The yearly selectors store a position counted from zero, as text: the third week is '2' and
  // the first month in MESES is '0'. The day of the month is kept as typed, from 1.
  return (
    <>
      <Pregunta titulo="¿Cuándo aplica?">
        <Chips
          nombre="¿Cuándo aplica?"
          opciones={MODOS_VIGENCIA.map(({ id, etiqueta }) => ({ id, titulo: etiqueta }))}
          elegida={modo}
          alElegir={(id) => poner({ modo: id })}
        />
      </Pregunta>
      {modo === 'dias' && (
        <div className="campos-juntos">
          <Campo label="Empieza">
            <CampoDia value={vigencia.inicio} alElegir={(inicio) => poner({ inicio })} />
          </Campo>
          <Campo label="Dura">
            <Entrada
              type="number"
              min={1}
              max={366}
              sufijo="días"
              value={vigencia.dias}
              onChange={({ target }) => poner({ dias: target.value })}
            />
          </Campo>
        </div>
      )}
      {modo === 'semana' && (
        <DiasDeLaSemana elegidos={semana} onChange={(elegidos) => poner({ semana: elegidos })} />
      )}
      {modo === 'mes' && (
        <Campo label="Qué día del mes">
          <Entrada
            type="number"
            min={1}
            max={31}
            value={vigencia.diaMes}
            onChange={({ target }) => poner({ diaMes: target.value })}
          />
        </Campo>
      )}
      {modo === 'anio' && (
        <div className="campos-juntos">
          <Campo label="Qué semana">
            <Selector
              placeholder="Elige"
              value={vigencia.semanaMes}
              onChange={(semanaMes) => poner({ semanaMes })}
              opciones={ORDINALES_SEMANA.map((orden, i) => ({ value: String(i), label: `La ${orden}` }))}
            />
          </Campo>
          <Campo label="De qué mes">
            <Selector
              placeholder="Elige"
              value={vigencia.mes}
              onChange={(mes) => poner({ mes })}
              opciones={MESES.map((mes, i) => ({ value: String(i), label: mayusculaInicial(mes) }))}
            />
          </Campo>
        </div>
      )}
    </>
  );
}
