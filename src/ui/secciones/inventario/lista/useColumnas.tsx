/*
 * Defines the columns of the product table as a memoized array of cell renderers. Each cell
 * combines the product of its row with two sources: the margin and withdrawal data passed in by
 * the list, and the settings and privacy helpers read from the store. Cost and margin go through
 * the store's hiding function, while public and wholesale prices are written as they are. The
 * buttons in the last column hand the product id back to the caller's callbacks.
 */
import { useMemo } from 'react';
import { aCentavos, aPesos } from '../../../../base/dinero.ts';
import { formatearPesos } from '../../../../base/formatos.ts';
import { promoActiva } from '../../../../base/mostrador.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { margenEntero, precioParaMargen } from '../../../../reglas/configuracion/margenes.ts';
import { semaforoStock } from '../../../../reglas/existencias/semaforoStock.ts';
import { cantidadDeProducto, unidadCorta } from '../../../../reglas/productos/unidades.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useTareas } from '../../../compartido/tareas/useTareas.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Rotulo } from '../../../componentes/dinero/Cifra.tsx';
import type { ColumnaDeTabla } from '../../../componentes/listas/Tabla.tsx';
import type { AbrirModal } from '../useInventario.ts';
import type { ProductosDeInventario } from './useProductosDeInventario.ts';

/**
 * Picks its fields from the result of useProductosDeInventario, so the list can spread that whole
 * object in and a change of type there shows up here.
 */
interface Opciones extends Pick<ProductosDeInventario, 'bajoMargen' | 'hastaAgotar' | 'margenObjetivo'> {
  abrirModal: AbrirModal;
  abrirFicha: (productoId: IdDe<'producto'>) => void;
}

export function useColumnas(opciones: Opciones): readonly ColumnaDeTabla<Producto>[] {
  const { bajoMargen, hastaAgotar, margenObjetivo, abrirModal, abrirFicha } = opciones;
  const { nombreCategoria, umbrales, discreto, oculta } = useStore((t) => ({
    nombreCategoria: t.nombreCategoria,
    umbrales: t.config.inventario,
    discreto: t.discreto,
    oculta: t.oculta,
  }));
  const { puedeHacer } = useTareas();
  // The cells close over all these values, so each one has to be in the dependency list: leaving
  // out umbrales, for example, would keep painting the stock dots with the old thresholds. As long
  // as none changes, the table receives the same array.
  return useMemo(
    () => [
      {
        titulo: 'Producto',
        // Empty parts are dropped before joining, so a product without sub does not end in a loose
        // separator. The code is the exception: its absence is spelled out.
        celda: (p) => (
          <>
            <strong className="inv-nombre" title={p.nombre}>
              {p.nombre}
            </strong>
            <small>
              {[p.codigo || 'Sin código', nombreCategoria(p.categoria), p.sub].filter(Boolean).join(' · ')}
            </small>
          </>
        ),
      },
      {
        titulo: 'Existencia',
        // The equivalence in packages needs contiene above zero, since it is the divisor. With a
        // stock of 30 and packages of 24 it shows 1.25.
        celda: (p) => {
          const { color, texto } = semaforoStock(p, umbrales);
          return (
            <>
              <strong className="inv-existencia">
                <span className="stock-punto" title={texto} style={{ background: color }} />
                {cantidadDeProducto(p.stock, p)}
              </strong>
              {p.empaque && p.empaque.contiene > 0 && (
                <small>
                  ≈ {(p.stock / p.empaque.contiene).toFixed(2)} {p.empaque.nombre.toLowerCase()}
                </small>
              )}
            </>
          );
        },
      },
      { titulo: 'Costo', celda: (p) => oculta(formatearPesos(p.costo)) },
      {
        titulo: 'Precio al público',
        // A product being sold until it runs out has its id in the hastaAgotar map, even when the
        // amount kept is 0. That is why has decides whether the chip appears and get just supplies
        // the amount.
        celda: (p) => (
          <>
            <Rotulo tamano="renglon">{formatearPesos(p.precio)}</Rotulo>
            {promoActiva(p.promo) && (
              <Ficha tono="ok" enColumna>
                {p.promo?.etiqueta}
              </Ficha>
            )}
            {hastaAgotar.has(p.id) && (
              <span data-agotar={p.id}>
                <Ficha tono="warn" enColumna>
                  {textoHastaAgotar(p, hastaAgotar.get(p.id) ?? 0)}
                </Ficha>
              </span>
            )}
          </>
        ),
      },
      {
        titulo: 'Mayoreo',
        // mayoreo is taken out under its own name and the remaining fields stay in p, which is
        // what unidadCorta needs to write the unit. Products without a wholesale price show a
        // dash.
        celda: ({ mayoreo, ...p }) =>
          mayoreo ? (
            <>
              {formatearPesos(mayoreo.precio)}
              <small>
                desde {mayoreo.desde} {unidadCorta(p)}
              </small>
            </>
          ) : (
            '—'
          ),
      },
      {
        titulo: 'Margen',
        celda: (p) => {
          // Leaves before anything is computed: the percentage, the profit per unit and the
          // suggested price would each let someone work out the cost.
          if (discreto) return oculta('');
          const bajo = bajoMargen.has(p.id);
          // Subtracts in centavos and goes back to pesos, so that decimal fractions leave no
          // residue: a price of 12.50 and a cost of 9.80 are 1250 − 980 = 270, that is 2.70.
          const deja = formatearPesos(aPesos(aCentavos(p.precio) - aCentavos(p.costo)));
          // A low margin swaps the profit per unit for the price that would reach the target. The
          // data-bajo attribute becomes undefined when the margin is fine, and React then leaves
          // it out of the element.
          return (
            <span className="inv-margen" data-bajo={bajo || undefined}>
              <strong>{margenEntero(p, margenObjetivo)}%</strong>
              <small>
                {bajo
                  ? `Cóbralo a ${formatearPesos(precioParaMargen(p.costo, margenObjetivo))}`
                  : `${deja} / ${unidadCorta(p)}`}
              </small>
            </span>
          );
        },
      },
      {
        titulo: 'Acciones',
        sinTitulo: true,
        // Editing depends on the 'editar' task, whereas the details button is there for everybody.
        // The product name goes in the aria-label because the visible text repeats in each row.
        celda: ({ id, nombre }) => (
          <span className="inv-botones">
            {puedeHacer('editar') && (
              <Boton tipo="renglon" aria-label={`Editar ${nombre}`} onClick={() => abrirModal('editar', id)}>
                Editar
              </Boton>
            )}
            <Boton
              tipo="renglon-discreto"
              aria-label={`Ver detalles de ${nombre}`}
              onClick={() => abrirFicha(id)}
            >
              Ver detalles
            </Boton>
          </span>
        ),
      },
    ],
    [
      bajoMargen,
      hastaAgotar,
      margenObjetivo,
      abrirModal,
      abrirFicha,
      nombreCategoria,
      umbrales,
      discreto,
      oculta,
      puedeHacer,
    ],
  );
}

/**
 * With nothing kept in the warehouse, the amount is left out instead of announcing a zero.
 */
const textoHastaAgotar = (p: Producto, guardado: number): string =>
  guardado > 0 ? `Hasta agotar · ${cantidadDeProducto(guardado, p)} en almacén` : 'Hasta agotar';
