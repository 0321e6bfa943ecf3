/*
 * Draws what sold, and what did not, in one date range: a ranking of products by money, a split by
 * category and a table of stock that stood still. The ticket count is looked at first, and with no
 * tickets one of two empty states takes the place of everything else. Otherwise the range becomes
 * a period that is spread into the two chart pieces, which carry only a description of what to
 * draw. The idle-stock table gets its rows here, from the store's products and summaries, the
 * products sold in the range and the current time.
 */
import { useMemo, useRef } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import { type CifrasDelRango, periodoDeRango } from '../../../../reglas/cifras/cifrasDelRango.ts';
import { productosDormidos } from '../../../../reglas/cifras/dormidos.ts';
import { textoYaConDevoluciones } from '../../../../reglas/clientes/efectoDevoluciones.ts';
import type { RangoFechas } from '../../../../reglas/periodo/periodo.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useConDescansos } from '../../../compartido/mesa/vistas/useConDescansos.ts';
import { VistaPieza } from '../../../compartido/mesa/vistas/VistaPieza.tsx';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Vacio } from '../../../componentes/datos/Vacio.tsx';
import { IconChart } from '../../../componentes/iconos/iconos.ts';
import { Tabla } from '../../../componentes/listas/Tabla.tsx';
import { PanelDeReporte } from '../PanelDeReporte.tsx';

/** Desde cuántos días parado pide atención. */
const MUCHOS_DIAS = 15;

export function QueSeVendio({ rango, cifras }: { rango: RangoFechas; cifras: CifrasDelRango }) {
  // Has to be asked before the plain zero-ticket case, which would match too: 0 tickets with 3
  // noted days stops here, while 0 tickets and 0 noted days goes on to the next message.
  if (cifras.tickets === 0 && cifras.diasApuntados > 0)
    return (
      <Vacio icon={<IconChart />} title="Sin detalle por producto">
        En este periodo solo hay días apuntados en Ponte al corriente. Sus cifras cuentan en los totales.
      </Vacio>
    );
  if (cifras.tickets === 0)
    return (
      <Vacio icon={<IconChart />} title="Sin ventas en este periodo">
        Cambia el rango de fechas arriba para ver otro periodo, o cobra un ticket en Punto de Venta y los
        números se llenarán solos.
      </Vacio>
    );
  const periodo = periodoDeRango(rango);
  return (
    <div className="rp-que">
      <PanelDeReporte titulo="Lo que más se vende" nota="Ordenado por dinero, no por piezas.">
        <VistaPieza
          pieza={{
            tipo: 'ranking',
            entidad: 'producto',
            metrica: 'ventas',
            orden: 'mas',
            limite: 6,
            vista: 'barras',
            ...periodo,
          }}
        />
      </PanelDeReporte>
      <PanelDeReporte
        titulo="Qué categoría vende más"
        nota={`${['Cuánto aporta cada una a lo vendido', textoYaConDevoluciones(cifras.dev)].filter(Boolean).join(', ')}.`}
      >
        <VistaPieza
          pieza={{ tipo: 'reparto', entidad: 'categoria', metrica: 'ventas', vista: 'dona', ...periodo }}
        />
      </PanelDeReporte>
      <DineroParado key={`${periodo.desde} ${periodo.hasta}`} vendidos={cifras.productos} />
    </div>
  );
}

/**
 * The parent keys this by the period's two ends, so another range mounts it afresh and the ref
 * below cannot show rows of the previous period.
 */
function DineroParado({ vendidos }: { vendidos: CifrasDelRango['productos'] }) {
  const oculta = useStore((t) => t.oculta);
  const { productos, resumenes } = useStore((t) => ({ productos: t.productos, resumenes: t.resumenes }));
  const ahora = useAhora('hora');
  // The memo hands the hook the same object until one of the four inputs changes. The hook can
  // answer with nothing, hence the optional access.
  const revisados = useConDescansos(
    useMemo(
      () => productosDormidos({ productos, resumenes }, vendidos, ahora),
      [productos, resumenes, vendidos, ahora],
    ),
  )?.datos;
  // Mientras se revisa lo que cambió se ve lo de antes.
  const ultimos = useRef(revisados);
  // Only a missing result is skipped. An empty list is truthy, so "nothing is idle" is kept like
  // any other answer and replaces older rows.
  if (revisados) ultimos.current = revisados;
  // Three outcomes follow: undefined means no result has arrived yet, an empty list means
  // everything sold, and rows go to the table.
  const dormidos = ultimos.current;
  return (
    <PanelDeReporte
      titulo="Dinero parado"
      nota="Lo que no se vendió en este periodo y tiene tu dinero encima."
      className="rp-parado"
    >
      {!dormidos ? (
        <p className="rp-nada">Revisando lo que no se vendió…</p>
      ) : dormidos.length === 0 ? (
        <p className="rp-nada">Todo se vendió al menos una vez en este periodo: no hay inventario dormido.</p>
      ) : (
        <Tabla
          nombre="Dinero parado"
          sinMarco
          filas={dormidos}
          clave={({ producto }) => producto.id}
          columnas={[
            {
              titulo: 'Producto',
              celda: ({ producto }) => (
                <>
                  <strong>{producto.nombre}</strong>
                  <small>{cantidadDeProducto(producto.stock, producto)} en existencia</small>
                </>
              ),
            },
            { titulo: 'Sin venderse', lado: 'izquierda', celda: (p) => <SinVenderse dias={p.diasParado} /> },
            { titulo: 'Invertido', celda: (p) => oculta(formatearPesos(p.parado)) },
          ]}
        />
      )}
    </PanelDeReporte>
  );
}

/**
 * Null means there is no last sale to count from, and it is dealt with before the number is used.
 * The threshold is strict: 0 reads "Hoy", 15 days keeps the neutral tone and 16 is the first to
 * warn.
 */
function SinVenderse({ dias }: { dias: number | null }) {
  if (dias === null) return <Ficha tono="bad">Nunca</Ficha>;
  return (
    <Ficha tono={dias > MUCHOS_DIAS ? 'warn' : undefined}>
      {dias === 0 ? 'Hoy' : contarCon(dias, 'día')}
    </Ficha>
  );
}
