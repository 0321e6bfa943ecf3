import * as m from 'motion/react-m';
import { useMemo, useState } from 'react';
import { formatearCantidad, formatearHora, formatearPesos } from '../../../../base/formatos.ts';
import type { Movimiento } from '../../../../base/tipos/actividad.ts';
import type { SolicitudPendiente } from '../../../../state/navegacion/navegacion.ts';
import { useAterrizar } from '../../../../state/navegacion/useAterrizar.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useListaProgresiva } from '../../../piezas/comunes/useListaProgresiva.ts';
import { Ficha } from '../../../piezas/controles/Ficha.tsx';
import { Selector } from '../../../piezas/controles/Selector.tsx';
import { Vacio } from '../../../piezas/datos/Vacio.tsx';
import { IconClock } from '../../../piezas/iconos/iconos.ts';
import { esTipoDeMovimiento, tipoMovimiento } from './tiposDeMovimiento.datos.ts';
import './HistorialMovimientosCaja.css';

const TODOS = 'todos';
const FILAS_ANIMADAS = 30;
const RETRASO_MAXIMO = 0.3;

const diaCorto = new Intl.DateTimeFormat('es-MX', { day: '2-digit', month: 'short' });

/** Todo lo que movió inventario o dinero sin ser venta, con quién lo hizo. */
export function HistorialMovimientosCaja() {
  const movimientos = useStore((t) => t.movimientos);
  const [filtro, setFiltro] = useState(TODOS);
  useAterrizar('flujo-caja', ({ filtro: pedido }: SolicitudPendiente) => {
    if (!esTipoDeMovimiento(pedido)) return null;
    setFiltro(pedido ?? TODOS);
    return true;
  });

  const opciones = useMemo(() => opcionesDeFiltro(movimientos), [movimientos]);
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
      {filas.length === 0 ? (
        <Vacio icon={<IconClock size={40} />} title="Todavía no hay movimientos">
          Aquí se registra todo lo que mueve inventario o dinero sin ser una venta: reabastecimientos, mermas,
          altas, cambios de precio y pagos de mercancía.
        </Vacio>
      ) : (
        <TablaDeMovimientos key={filtro} filas={filas} />
      )}
    </section>
  );
}

function opcionesDeFiltro(movimientos: readonly Movimiento[]) {
  const cuantos = new Map<string, number>();
  for (const { tipo } of movimientos) cuantos.set(tipo, (cuantos.get(tipo) ?? 0) + 1);
  const presentes = [...cuantos]
    .map(([tipo, n]) => ({ value: tipo, label: `${tipoMovimiento(tipo).label} (${n})` }))
    .sort((a, b) => a.label.localeCompare(b.label, 'es'));
  return [{ value: TODOS, label: `Todos (${movimientos.length})` }, ...presentes];
}

function TablaDeMovimientos({ filas }: { filas: readonly Movimiento[] }) {
  const aLaVista = useListaProgresiva(filas.length);
  return (
    <div className="tabla-panel">
      <table className="table movs-tabla">
        <thead>
          <tr>
            <th>Cuándo</th>
            <th>Tipo</th>
            <th>Producto</th>
            <th>Detalle</th>
            <th>Cantidad</th>
            <th>Monto</th>
            <th>Quién</th>
          </tr>
        </thead>
        <tbody>
          {filas.slice(0, aLaVista).map((movimiento, n) =>
            n < FILAS_ANIMADAS ? (
              <m.tr
                key={movimiento.id}
                initial={{ opacity: 0, transform: 'translateY(-4px)' }}
                animate={{ opacity: 1, transform: 'translateY(0px)', transitionEnd: { transform: 'none' } }}
                transition={{ duration: 0.2, delay: Math.min(n * 0.02, RETRASO_MAXIMO) }}
              >
                <Celdas movimiento={movimiento} />
              </m.tr>
            ) : (
              <tr key={movimiento.id}>
                <Celdas movimiento={movimiento} />
              </tr>
            ),
          )}
        </tbody>
      </table>
    </div>
  );
}

function Celdas({ movimiento }: { movimiento: Movimiento }) {
  const { fecha, tipo, nombre, detalle, cantidad, unidad, monto, empleado } = movimiento;
  const { label, tono } = tipoMovimiento(tipo);
  return (
    <>
      <td>
        {diaCorto.format(fecha)}
        <small>{formatearHora(fecha)}</small>
      </td>
      <td>
        <Ficha tono={tono}>{label}</Ficha>
      </td>
      <td>
        <strong>{nombre}</strong>
      </td>
      <td>{detalle}</td>
      <td>{cantidad == null ? '—' : formatearCantidad(cantidad, unidad)}</td>
      <td data-negativo={(monto ?? 0) < 0 || undefined}>{monto == null ? '—' : formatearPesos(monto)}</td>
      <td>{empleado}</td>
    </>
  );
}
