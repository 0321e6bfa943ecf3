/*
 * Puts one promotion on many products at once. The steps at the top edit a single template; from
 * it one promotion per product is derived and checked against the stored ones and today's date,
 * and the result feeds that product's row. Nothing derived is kept as state, so a change in the
 * template or in the list refreshes the rows. On saving, the finished rows are given their own ids
 * and go to the store in one call.
 */
import { type ReactNode, useMemo } from 'react';
import type { ClaveDia } from '../../../../base/fechas.ts';
import { formatearPesos, pesosConSigno } from '../../../../base/formatos.ts';
import { uid } from '../../../../base/ids.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { Promocion } from '../../../../base/tipos/promociones.ts';
import { PROMOS_PREDEFINIDAS_LOTE } from '../../../../reglas/promociones/opciones.datos.ts';
import { promosPorProducto } from '../../../../reglas/promociones/promocion.ts';
import {
  avisosSinCostos,
  type EjemploPromocion,
  pasosListos,
  pierdeLaTienda,
  revisarPromocion,
} from '../../../../reglas/promociones/revision.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { CampoConUnidad } from '../../../compartido/productos/CampoConUnidad.tsx';
import { ListaDeVarios, type PropiedadesDeVarios } from '../../../compartido/productos/ListaDeVarios.tsx';
import type { ColumnaDeLote } from '../../../compartido/productos/TablaDeLote.tsx';
import { IconPercent } from '../../../componentes/iconos/iconos.ts';
import { Columna, Columnas, TituloDePaso } from '../../../componentes/ventanas/Columnas.tsx';
import { IdeasRapidas } from './EditorPromocion.tsx';
import { PasoCuandoAplica } from './PasoCuandoAplica.tsx';
import { PasosPremioYTope } from './PasosPremioYTope.tsx';

interface Propiedades extends PropiedadesDeVarios {
  /** La promoción que se repite en cada producto. */
  plantilla: Promocion;
  hayCaptura: boolean;
  hoy: ClaveDia;
  cambiar: (cambios: Partial<Promocion>) => void;
}

/**
 * Same order as the array returned by `celdas`; a column moved here has to be moved there too.
 */
const COLUMNAS: readonly ColumnaDeLote[] = [
  { titulo: 'Precio', num: true, ancho: 100 },
  { titulo: 'Normalmente', num: true, ancho: 110 },
  { titulo: 'Con la promoción', num: true, ancho: 140 },
  { titulo: 'Te deja', num: true, ancho: 110 },
];

/** La misma promoción en muchos productos: en cada uno, más de lo mismo o un precio más bajo. */
export function PromocionParaVarios(propiedades: Propiedades) {
  const { plantilla, ids, hayCaptura, hoy, cambiar, setIds, onCerrar, onVacia } = propiedades;
  const { getProducto, promociones, oculta, discreto, guardarPromocion, toast } = useStore((t) => ({
    getProducto: t.getProducto,
    promociones: t.promociones,
    oculta: t.oculta,
    discreto: t.discreto,
    guardarPromocion: t.guardarPromocion,
    toast: t.toast,
  }));
  // The review covers the whole list, so it is repeated when one of its inputs changes and not on
  // each render. `hoy` is among them because the review takes the date into account.
  const { revisiones, problemaDeTodos } = useMemo(() => {
    // The copies borrow the template's id while they are just being reviewed. Drawing new ids here
    // would change them on each recalculation; the final ones are assigned on saving.
    const promos = promosPorProducto(plantilla, ids, () => plantilla.id, getProducto);
    // The results are paired with `ids` by position further down, so this relies on one promotion
    // per id, in the same order.
    const lista = promos.map((promo) => ({
      promo,
      ...revisarPromocion(promo, getProducto, promociones, hoy),
    }));
    // A set tells whether all rows share one answer. Three rows lacking the percentage give one
    // message and size 1, so it is shown once; one good row (null) and one bad row give size 2, so
    // each row speaks for itself. If all are fine the shared answer is null, and an empty list
    // also ends in null.
    const problemas = new Set(lista.map(({ problema }) => problema));
    return {
      revisiones: new Map(lista.map((revision, i) => [ids[i], revision])),
      // Lo que les falta a todos se dice una vez, y no en cada renglón.
      problemaDeTodos: problemas.size === 1 ? [...problemas][0] : null,
    };
  }, [plantilla, ids, getProducto, promociones, hoy]);
  // Progress is measured on the template, not on the rows, so a step can be marked as done while
  // some product still has a problem.
  const listos = pasosListos(plantilla, getProducto);
  const pasos = { promo: plantilla, cambiar };

  return (
    <ListaDeVarios
      titulo="Promoción para varios productos"
      sub="La misma promoción en cada uno. Un precio fijo, un paquete o regalar otro producto se arman una por una."
      {...{ ids, setIds, onCerrar, onVacia }}
      sinBajas
      columnas={COLUMNAS}
      verbo="Crear promociones"
      Icono={IconPercent}
      hayCaptura={hayCaptura}
      problemaGeneral={problemaDeTodos}
      filaDe={(p) => {
        // Looked up by product id. A product with no review gets a row that is not done and
        // carries no promotion, so there is nothing of it to save.
        const revision = revisiones.get(p.id);
        if (!revision) return { hecho: false, problema: 'Revisa este producto.', celdas: [], promo: null };
        const { promo, problema, ejemplo } = revision;
        // With `discreto` on, the notes pass through `avisosSinCostos`, in line with `celdas`,
        // which then also holds back the loss colour.
        const avisos = discreto ? avisosSinCostos(revision) : revision.avisos;
        // `hecho` looks at the row's own problem even when the shared message hides it, so a row
        // with no visible complaint can still be unfinished.
        return {
          promo,
          hecho: !problema,
          problema: problemaDeTodos ? null : problema,
          notas: avisos.map((texto) => ({ texto, tono: 'warn' as const })),
          celdas: celdas(p, ejemplo, { oculta, discreto }),
        };
      }}
      onGuardar={(hechas) => {
        // Rows without a promotion drop out through the empty array. The others stop sharing the
        // template's id here: each takes a new one, without which they would be the same promotion
        // to the store.
        const promos = hechas.flatMap(({ promo }) =>
          promo ? { ...promo, id: uid('pm'), nombre: promo.nombre.trim() } : [],
        );
        // A refused save leaves the window open with the list as it was; the notice and the
        // closing come after success.
        if (!guardarPromocion(promos)) return;
        toast('Promociones guardadas.');
        onCerrar();
      }}
      arriba={
        <Columnas>
          <Columna>
            <IdeasRapidas ideas={PROMOS_PREDEFINIDAS_LOTE} {...pasos} />
            <TituloDePaso paso={1} hecho={listos[0]}>
              Lo que compra el cliente
            </TituloDePaso>
            <div className="pm-renglon">
              <CampoConUnidad
                corta=""
                aria-label="Cuánto compra"
                value={plantilla.compra[0]?.cantidad ?? ''}
                onChange={({ target }) =>
                  cambiar({ compra: plantilla.compra.map((c) => ({ ...c, cantidad: target.value })) })
                }
              />
              <span>De cada producto de la lista</span>
            </div>
            <PasosPremioYTope {...pasos} listos={listos} />
          </Columna>
          <Columna>
            <PasoCuandoAplica {...pasos} hoy={hoy} hecho={listos[3]} />
          </Columna>
        </Columnas>
      }
    />
  );
}

/**
 * `oculta` receives text that is already formatted, so it is applied last, after the sign has been
 * decided.
 */
interface DeCelda {
  oculta: (texto: string) => string;
  discreto: boolean;
}

/**
 * Without an example there is still a price to show, and the other three cells are dashes to keep
 * the row as wide as `COLUMNAS`.
 */
function celdas(p: Producto, ejemplo: EjemploPromocion | null, { oculta, discreto }: DeCelda): ReactNode[] {
  const precio = formatearPesos(p.precio);
  if (!ejemplo) return [precio, '—', '—', '—'];
  const { normal, paga, ahorro, deja, sinCosto } = ejemplo;
  // The colour alone would give the loss away, so it is withheld in `discreto` even though the
  // amount itself goes through `oculta`.
  const pierde = pierdeLaTienda(ejemplo) && !discreto;
  // A result of -12 is formatted with its sign; 0 and above take the plain format.
  const dejaEnPesos = deja < 0 ? pesosConSigno(deja) : formatearPesos(deja);
  // Elements placed in an array need a `key` for React, while plain strings do not. With
  // `sinCosto` the last cell is a dash, since what is left over cannot be told without a cost.
  return [
    precio,
    formatearPesos(normal),
    <strong key="paga" data-tono={ahorro > 0 ? 'pos' : undefined}>
      {formatearPesos(paga)}
    </strong>,
    <span key="deja" data-tono={pierde ? 'neg' : undefined}>
      {sinCosto ? '—' : oculta(dejaEnPesos)}
    </span>,
  ];
}
