/*
 * Shows the log of stock and money movements that are not sales, with a filter by type. Movements,
 * products and the discreet flag come from the store; the chosen filter is local state, set either
 * by the selector or by a navigation request. Columns, filter options and rows are memoized from
 * those values. The type table decides the label, the tone and whether an amount reveals a cost,
 * which discreet mode then covers.
 */
import { useMemo, useState } from 'react';
import { fechaBreve, formatearHora, formatearPesos, OCULTO } from '../../../../base/formatos.ts';
import { compararNombres } from '../../../../base/orden.ts';
import type { Movimiento } from '../../../../base/tipos/actividad.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { cantidadDeProducto, unidadesDeCatalogo } from '../../../../reglas/productos/unidades.ts';
import { useAterrizar } from '../../../../state/navegacion/useAterrizar.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Selector } from '../../../componentes/controles/Selector.tsx';
import { Vacio } from '../../../componentes/datos/Vacio.tsx';
import { IconClock } from '../../../componentes/iconos/iconos.ts';
import { type ColumnaDeTabla, Tabla } from '../../../componentes/listas/Tabla.tsx';
import { esTipoDeMovimiento, tipoMovimiento } from './tiposDeMovimiento.datos.ts';
import './HistorialMovimientosCaja.css';

const TODOS = 'todos';

/** En modo discreto un costo no se ve en ninguna parte, tampoco dentro de una frase. */
const columnas = (productos: readonly Producto[], discreto: boolean): ColumnaDeTabla<Movimiento>[] => {
  const deQue = unidadesDeCatalogo(productos);
  // Decides per row whether money is covered: discreet mode must be on and the type must be marked
  // alCosto. A type unknown to the table counts as alCosto too, so its amounts are covered rather
  // than shown.
  const seTapa = ({ tipo }: Movimiento) => discreto && !!tipoMovimiento(tipo).alCosto;
  return [
    {
      titulo: 'Cuándo',
      celda: ({ fecha }) => (
        <>
          {fechaBreve(fecha)}
          <small>{formatearHora(fecha)}</small>
        </>
      ),
    },
    {
      titulo: 'Tipo',
      lado: 'izquierda',
      celda: ({ tipo }) => (
        <Ficha enColumna tono={tipoMovimiento(tipo).tono}>
          {tipoMovimiento(tipo).label}
        </Ficha>
      ),
    },
    { titulo: 'Producto', lado: 'izquierda', crece: 1, celda: ({ nombre }) => <strong>{nombre}</strong> },
    {
      titulo: 'Detalle',
      lado: 'izquierda',
      crece: 2,
      // The whole detail is replaced as soon as it contains a "$", because the cost sits inside
      // the sentence. A detail without that sign stays readable even in discreet mode.
      celda: (m) => (seTapa(m) && m.detalle?.includes('$') ? OCULTO : m.detalle),
    },
    {
      titulo: 'Cantidad',
      // The loose comparison catches both null and undefined, so a quantity of 0 is still printed
      // as a quantity and not as a dash.
      celda: (m) => (m.cantidad == null ? '—' : cantidadDeProducto(m.cantidad, deQue(m))),
    },
    {
      titulo: 'Monto',
      // A covered amount also loses its negative tone, since the colour alone would still tell
      // that the figure is below zero.
      tono: (m) => ((m.monto ?? 0) < 0 && !seTapa(m) ? 'neg' : undefined),
      celda: (m) => (m.monto == null ? '—' : seTapa(m) ? OCULTO : formatearPesos(m.monto)),
    },
    { titulo: 'Quién', ancho: 120, celda: ({ empleado }) => empleado || '—' },
  ];
};

/** Todo lo que movió inventario o dinero sin ser venta, con quién lo hizo. */
export function HistorialMovimientosCaja() {
  const movimientos = useStore((t) => t.movimientos);
  const productos = useStore((t) => t.productos);
  const discreto = useStore((t) => t.discreto);
  const suyas = useMemo(() => columnas(productos, discreto), [productos, discreto]);
  const [filtro, setFiltro] = useState(TODOS);
  // A request with no filter, or with one that is not in the type table, returns null and leaves
  // the current filter alone. Only a known type replaces it.
  useAterrizar('flujo-caja', ({ filtro: pedido }) => {
    if (!esTipoDeMovimiento(pedido)) return null;
    setFiltro(pedido ?? TODOS);
    return true;
  });

  const opciones = useMemo(() => opcionesDeFiltro(movimientos, filtro), [movimientos, filtro]);
  const filas = useMemo(
    () => (filtro === TODOS ? movimientos : movimientos.filter(({ tipo }) => tipo === filtro)),
    [movimientos, filtro],
  );
  return (
    <section className="movs">
      <header>
        <div>
          <h3>Todo lo que entró y salió sin ser venta</h3>
          <small>Mercancía nueva, mermas, altas y cambios de precio, con quién los hizo.</small>
        </div>
        <div data-guia="fc-filtro">
          <Selector
            etiqueta="Qué movimientos ver"
            ancho={240}
            value={filtro}
            onChange={setFiltro}
            opciones={opciones}
          />
        </div>
      </header>
      <Tabla
        key={filtro}
        className="movs-tabla"
        nombre="Movimientos"
        entrada
        columnas={suyas}
        filas={filas}
        clave={({ id }) => id}
        vacio={
          movimientos.length > 0 ? (
            <Vacio icon={<IconClock size={40} />} title="Todavía no hay movimientos de este tipo">
              Elige «Todos» para ver los demás.
            </Vacio>
          ) : (
            <Vacio icon={<IconClock size={40} />} title="Todavía no hay movimientos">
              Aquí se registra todo lo que mueve inventario o dinero sin ser una venta: reabastecimientos,
              mermas, altas, cambios de precio y pagos de mercancía.
            </Vacio>
          )
        }
      />
    </section>
  );
}

/** Las clases que hay, y la elegida aunque todavía no haya ninguno. */
function opcionesDeFiltro(movimientos: readonly Movimiento[], elegida: string) {
  // The chosen type is seeded with 0 so the selector still has an option for its value. With
  // filter "merma" and no such entries, the list includes "Merma (0)".
  const cuantos = new Map<string, number>(elegida === TODOS ? [] : [[elegida, 0]]);
  // Two "reabasto" and one "merma" with filter "merma" go from {merma: 0} to {merma: 1, reabasto:
  // 2}; the seed never adds to the count.
  for (const { tipo } of movimientos) cuantos.set(tipo, (cuantos.get(tipo) ?? 0) + 1);
  const presentes = [...cuantos]
    .map(([tipo, n]) => ({ value: tipo, label: `${tipoMovimiento(tipo).label} (${n})` }))
    .sort((a, b) => compararNombres(a.label, b.label));
  return [{ value: TODOS, label: `Todos (${movimientos.length})` }, ...presentes];
}
