/*
 * Draws the form for one promotion, whose draft belongs to the parent: every edit leaves through
 * cambiar as a partial change and returns as promo. From that draft it derives an adjusted
 * version, queda, which feeds the checks, the step marks, the money example and the suggested
 * name. Edits are still written over the raw draft, so the adjustment never gets stored from here.
 * Picking a product is also handed to the parent, and the place being filled is remembered to put
 * the focus there on return.
 */
import { useMemo, useState } from 'react';
import type { ClaveDia } from '../../../../base/fechas.ts';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Promocion, RecordatorioPromo } from '../../../../base/tipos/promociones.ts';
import { unidadCorta } from '../../../../reglas/productos/unidades.ts';
import { nombreDePromocion } from '../../../../reglas/promociones/nombre.ts';
import {
  MAX_PRODUCTOS_PROMO,
  PROMOS_PREDEFINIDAS,
  type PresetPromo,
} from '../../../../reglas/promociones/opciones.datos.ts';
import { desdeLoMenos, porVecesDesdeUno } from '../../../../reglas/promociones/promocion.ts';
import {
  avisosSinCostos,
  type EjemploPromocion,
  notaDelRegalo,
  pasosListos,
  pierdeLaTienda,
  revisarPromocion,
} from '../../../../reglas/promociones/revision.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { CampoConUnidad } from '../../../compartido/productos/CampoConUnidad.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Campo, Entrada } from '../../../componentes/controles/Campo.tsx';
import { Casilla } from '../../../componentes/controles/Casilla.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { Chips } from '../../../componentes/controles/Opciones.tsx';
import { IconPercent, IconPlus, IconTrash } from '../../../componentes/iconos/iconos.ts';
import { Columna, Columnas, Resumen, TituloDePaso } from '../../../componentes/ventanas/Columnas.tsx';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { PasoCuandoAplica } from './PasoCuandoAplica.tsx';
import { PasosPremioYTope } from './PasosPremioYTope.tsx';
import type { ProductoPorElegir } from './Promociones.tsx';

interface Propiedades {
  open: boolean;
  promo: Promocion;
  /**
   * When false, the window gets no text about losing changes.
   */
  hayCaptura: boolean;
  hoy: ClaveDia;
  /**
   * Takes only the fields that change; nested ones such as compra or avisos must come whole, which
   * is why callers spread them first.
   */
  cambiar: (cambios: Partial<Promocion>) => void;
  alElegirProducto: (cual: ProductoPorElegir) => void;
  alGuardar: () => void;
  onClose: () => void;
}

/** Una promoción en cuatro pasos, con lo que paga el cliente y lo que deja a la vista. */
export function EditorPromocion(propiedades: Propiedades) {
  const { open, promo, hayCaptura, hoy, cambiar, alGuardar, onClose } = propiedades;
  // Lives here and not in the rows because it has to outlast the trip to the product picker, when
  // the form is off screen.
  const [buscado, setBuscado] = useState<ProductoPorElegir | null>(null);
  // Wraps the parent's callback of the same name: the steps below must use this one, or the place
  // is not remembered and the focus doesn't land on the new quantity.
  const alElegirProducto = (cual: ProductoPorElegir) => {
    setBuscado(cual);
    propiedades.alElegirProducto(cual);
  };
  const { getProducto, promociones, discreto } = useStore((t) => ({
    getProducto: t.getProducto,
    promociones: t.promociones,
    discreto: t.discreto,
  }));
  // What the promotion amounts to when it is counted by times. A kilo product stored with 0.01 is
  // shown as 1 while the promotion gives something extra or has a cap per ticket, and as 0.01
  // again once that is undone, because promo itself stays untouched.
  const queda = useMemo(() => porVecesDesdeUno(promo, getProducto), [promo, getProducto]);
  // Based on queda so that the problem blocking the save, the warnings and the example match the
  // quantities on screen. The other promotions and today's date also count, so a change in either
  // one checks it again.
  const revision = useMemo(
    () => revisarPromocion(queda, getProducto, promociones, hoy),
    [queda, getProducto, promociones, hoy],
  );
  // Read by position: index 0 marks the purchase step and index 3 the step of when it applies; the
  // whole list goes to the prize and cap steps.
  const listos = pasosListos(queda, getProducto);
  // Reminders are offered only for calendars that are neither permanent nor weekly.
  const { repite } = promo.cuando;
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      amplio
      glass
      title="Promoción"
      sub="Decide qué compra, qué se lleva y cuándo aplica."
      verbo="Guardar promoción"
      icono={IconPercent}
      alGuardar={alGuardar}
      falta={revision.problema}
      sePierde={hayCaptura && 'Lo que cambiaste de esta promoción se pierde.'}
      cancelar="Volver a la lista"
      alCancelar={onClose}
    >
      <Columnas ancha="primeras">
        <Columna>
          <IdeasRapidas
            ideas={PROMOS_PREDEFINIDAS}
            promo={promo}
            cambiar={(idea) => cambiar({ ...idea, compra: desdeLoMenos({ ...promo, ...idea }, getProducto) })}
          />
          <LoQueCompra {...{ promo, cambiar, alElegirProducto, buscado }} hecho={listos[0]} />
          <PasosPremioYTope
            {...{ promo, cambiar, listos }}
            recienElegido={buscado?.lado === 'premio'}
            alCambiarPremio={() => alElegirProducto({ lado: 'premio' })}
          />
        </Columna>
        <Columna>
          <PasoCuandoAplica {...{ promo, cambiar, hoy }} hecho={listos[3]} />
        </Columna>
        <Columna titulo="Así queda" fija>
          <AsiQueda ejemplo={revision.ejemplo} />
          {[revision.cuando, notaDelRegalo(promo)].map(
            (nota) =>
              nota && (
                <p key={nota} className="pm-nota">
                  {nota}
                </p>
              ),
          )}
          {(discreto ? avisosSinCostos(revision) : revision.avisos).map((aviso) => (
            <NotaDeEfecto key={aviso} tono="warn">
              {aviso}
            </NotaDeEfecto>
          ))}
          <Campo label="Nombre en el ticket" hint="Opcional.">
            <input
              className="input"
              maxLength={60}
              placeholder={nombreDePromocion({ ...queda, nombre: '' }, getProducto)}
              value={promo.nombre}
              onChange={({ target }) => cambiar({ nombre: target.value })}
            />
          </Campo>
          {repite !== 'siempre' && repite !== 'semana' && <Avisame promo={promo} cambiar={cambiar} />}
        </Columna>
      </Columnas>
    </VentanaDeCaptura>
  );
}

type PropiedadesDePaso = Pick<Propiedades, 'promo' | 'cambiar'>;

/** Llenan lo que compra y lo que se lleva; después se puede cambiar todo. */
export const IdeasRapidas = ({
  ideas,
  promo,
  cambiar,
}: PropiedadesDePaso & { ideas: readonly PresetPromo[] }) => (
  <Chips
    nombre="Ideas rápidas"
    className="pm-ideas"
    chicos
    opciones={ideas}
    alElegir={(id) => {
      // An idea touches the quantity of the first row and merges its prize over the current one;
      // chosen products and further rows stay. The editor then passes the result through
      // desdeLoMenos before storing it: '10 % menos' leaves 0.01 for a product sold by the kilo
      // and 1 for one sold by the piece.
      const idea = ideas.find((una) => una.id === id);
      if (!idea) return;
      cambiar({
        compra: promo.compra.map((c, i) => (i === 0 ? { ...c, cantidad: idea.compra } : c)),
        premio: { ...promo.premio, ...idea.premio },
      });
    }}
  />
);

interface PropiedadesDeCompra extends PropiedadesDePaso, Pick<Propiedades, 'alElegirProducto'> {
  /** El último que se fue a buscar: al volver se escribe cuánto de ese, que ya dice 1 y no se ve que falte. */
  buscado: ProductoPorElegir | null;
  hecho?: boolean;
}

function LoQueCompra({ promo, cambiar, alElegirProducto, buscado, hecho }: PropiedadesDeCompra) {
  // The raw rows, used for writing. The list below draws the adjusted rows but edits these by
  // index, so both must keep the same order and length. Typing in row 1 replaces only the quantity
  // of compra[1].
  const { compra } = promo;
  const getProducto = useStore((t) => t.getProducto);
  return (
    <>
      <TituloDePaso paso={1} hecho={hecho}>
        Lo que compra el cliente
      </TituloDePaso>
      {porVecesDesdeUno(promo, getProducto).compra.map(({ productoId, cantidad }, i) => {
        // A row may have no product yet; the button then reads 'Elegir producto' and the unit is
        // worked out without one.
        const producto = getProducto(productoId ?? '');
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: un renglón puede no tener producto todavía
          <div key={i} className="pm-renglon">
            <CampoConUnidad
              autoFocus={buscado?.lado === 'compra' && buscado.i === i}
              corta={unidadCorta(producto)}
              aria-label="Cuánto compra"
              value={cantidad}
              onChange={({ target }) =>
                cambiar({ compra: compra.map((c, j) => (j === i ? { ...c, cantidad: target.value } : c)) })
              }
            />
            <button
              type="button"
              className="ic-producto-boton"
              onClick={() => alElegirProducto({ lado: 'compra', i })}
            >
              <strong>{producto?.nombre ?? 'Elegir producto'}</strong>
            </button>
            {compra.length > 1 && (
              <Boton
                tipo="mini"
                icono={IconTrash}
                nombre="Quitar producto"
                onClick={() => cambiar({ compra: compra.filter((_, j) => j !== i) })}
              />
            )}
          </div>
        );
      })}
      {compra.length < MAX_PRODUCTOS_PROMO && (
        <Boton
          tipo="renglon-discreto"
          icono={IconPlus}
          className="pm-otro"
          onClick={() => {
            // The row is added before the picker opens, so the chosen product has somewhere to go.
            cambiar({ compra: [...compra, { productoId: null, cantidad: '1' }] });
            // compra is still the list from before the addition, so its length is the index of the
            // new row: with two rows, the new one is 2.
            alElegirProducto({ lado: 'compra', i: compra.length });
          }}
        >
          Agregar otro producto
        </Boton>
      )}
    </>
  );
}

function AsiQueda({ ejemplo }: { ejemplo: EjemploPromocion | null }) {
  const { oculta, discreto } = useStore((t) => ({ oculta: t.oculta, discreto: t.discreto }));
  // Without an example there are no amounts to show, so a dash takes the place of each.
  const ver = (cual: 'normal' | 'paga' | 'ahorro') => (ejemplo ? formatearPesos(ejemplo[cual]) : '—');
  // Tapada la cifra, tampoco se dice si pierde.
  const pierde = ejemplo !== null && pierdeLaTienda(ejemplo) && !discreto;
  // The sign is carried by the label and not by the number: a deja of -12 reads 'Pierdes' with 12.
  // In discreet mode the label stays 'Te deja', since changing it would reveal the loss even with
  // the figure covered. Without a known cost the total is a dash.
  return (
    <Resumen
      renglones={[
        { nombre: 'Normalmente', valor: ver('normal') },
        {
          nombre: 'Con la promoción',
          valor: ver('paga'),
          tono: ejemplo && ejemplo.ahorro > 0 ? 'pos' : undefined,
        },
        { nombre: 'El cliente ahorra', valor: ver('ahorro') },
      ]}
      total={{
        nombre: pierde ? 'Pierdes' : 'Te deja',
        valor: ejemplo && !ejemplo.sinCosto ? oculta(formatearPesos(Math.abs(ejemplo.deja))) : '—',
        tono: pierde ? 'neg' : undefined,
      }}
    />
  );
}

/**
 * The ids are also the keys of promo.avisos, so they can't be renamed on their own.
 */
const RECORDATORIOS = [
  { id: 'inicio', titulo: 'Antes de empezar' },
  { id: 'fin', titulo: 'Antes de terminar' },
] as const;

/**
 * Each box rewrites only its own reminder; the spread keeps the other one, because cambiar
 * receives avisos whole.
 */
const Avisame = ({ promo: { avisos }, cambiar }: PropiedadesDePaso) => (
  <div className="pm-avisos">
    <h5 className="field-etiqueta">Avísame</h5>
    {RECORDATORIOS.map(({ id, titulo }) => (
      <CampoAviso
        key={id}
        titulo={titulo}
        aviso={avisos[id]}
        onChange={(aviso) => cambiar({ avisos: { ...avisos, [id]: aviso } })}
      />
    ))}
  </div>
);

interface PropiedadesDeAviso {
  titulo: string;
  /**
   * Turning it off changes only on, so the days typed earlier are still there when it is turned
   * back on.
   */
  aviso: RecordatorioPromo;
  onChange: (aviso: RecordatorioPromo) => void;
}

const CampoAviso = ({ titulo, aviso, onChange }: PropiedadesDeAviso) => (
  <Casilla
    suelta
    className="pm-casilla"
    titulo={titulo}
    on={aviso.on}
    onChange={(on) => onChange({ ...aviso, on })}
    campo={
      aviso.on && (
        <Entrada
          type="number"
          min={0}
          max={60}
          aria-label={`Días ${titulo.toLowerCase()}`}
          sufijo="días"
          value={aviso.dias}
          onChange={({ target }) => onChange({ ...aviso, dias: target.value })}
        />
      )
    }
  />
);
