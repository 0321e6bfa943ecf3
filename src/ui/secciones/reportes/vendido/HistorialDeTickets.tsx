/*
 * Lists the tickets of a date range in a table that grows on demand, with a column for printing a
 * copy where a printer is ready. The outer component asks for the older history, computes the
 * sales of the range and chooses between a waiting message, the table and an empty notice. The
 * table keeps how many rows are visible, and the copy column comes from a hook that returns no
 * columns when printing is not possible. Nothing is sorted here, so the rows keep the order in
 * which the store returns the sales.
 */
import { useState } from 'react';
import { fechaDiaMes, formatearHora, formatearPesos, OCULTO } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Venta } from '../../../../base/tipos/ventas.ts';
import type { RangoFechas } from '../../../../reglas/periodo/periodo.ts';
import {
  hayPuenteAparatos,
  imprimirCopia,
  mensajeDeAparato,
  ticketeraLista,
  useAjustesAparatos,
} from '../../../../state/aparatos/index.ts';
import { useStore, useTiendaAhora } from '../../../../state/publicar/useStore.tsx';
import { tonoDeGanancia } from '../../../compartido/dinero/tonoDeGanancia.ts';
import { useCalculoDeTienda } from '../../../compartido/mesa/vistas/useCalculoDeTienda.ts';
import { useHistorialDesde } from '../../../compartido/periodo/useHistorialDesde.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Panel } from '../../../componentes/datos/Panel.tsx';
import { IconImprimir } from '../../../componentes/iconos/iconos.ts';
import { type ColumnaDeTabla, Tabla } from '../../../componentes/listas/Tabla.tsx';

/**
 * The first page. Each press of the button adds twice this, so the visible rows go 12, 36, 60.
 */
const FILAS_INICIALES_TICKETS = 12;
const NOMBRES_A_LA_VISTA = 2;

/** Los tickets del periodo, del más nuevo al más viejo. */
export function HistorialDeTickets({ rango }: { rango: RangoFechas }) {
  const { desde, hasta } = rango;
  // Holds the waiting message while older sales are on their way and is falsy otherwise. It also
  // holds back the empty notice, which would be premature until they arrive.
  const faltan = useHistorialDesde(desde, 'Trayendo los tickets de ese periodo…');
  // Does two jobs: it names the calculation and it keys the table, so choosing another range
  // starts again at 12 rows.
  const pedido = `tickets ${desde.getTime()} ${hasta.getTime()}`;
  const ventas = useCalculoDeTienda(pedido, (tienda) => {
    // While loading, alcance.desde is the point from which the history is taken as complete; sales
    // earlier than that are left out until loading ends.
    const alcance = tienda.historialVentas;
    const ventas = tienda.ventasEnRango(desde, hasta);
    // Mientras llegan las viejas ya se ven las nuevas. Las fiadas se adelantan, y parecería que no hubo más.
    return alcance?.cargando ? ventas.filter(({ hora }) => hora >= alcance.desde) : ventas;
  });
  return (
    <Panel className="rp-tickets" alRas>
      {faltan && (
        <p className="rp-nada" role="status">
          {faltan}
        </p>
      )}
      {ventas.length > 0 ? (
        <Tickets key={pedido} ventas={ventas} />
      ) : (
        !faltan && (
          <p className="rp-nada">
            No hay tickets en este periodo. Cuando cobres una venta, aparecerá aquí con su detalle.
          </p>
        )
      )}
    </Panel>
  );
}

function Tickets({ ventas }: { ventas: readonly Venta[] }) {
  const discreto = useStore((t) => t.discreto);
  const [cuantos, setCuantos] = useState(FILAS_INICIALES_TICKETS);
  const copia = useColumnaDeCopia();
  // Can drop below zero, which simply hides the button. With 30 tickets it is 18 at first, and
  // after one press 30 - 36 = -6.
  const faltan = ventas.length - cuantos;
  return (
    <>
      <Tabla
        nombre="Tickets"
        sinMarco
        filas={ventas.slice(0, cuantos)}
        clave={({ id }) => id}
        columnas={[
          {
            titulo: 'Cuándo',
            celda: ({ hora }) => (
              <>
                {fechaDiaMes(hora)}
                <small>{formatearHora(hora)}</small>
              </>
            ),
          },
          {
            titulo: 'Artículos',
            lado: 'izquierda',
            crece: 1,
            // The count covers every line, the names only the first two: a ticket with 3 lines
            // reads "3 productos", then two names and an ellipsis.
            celda: ({ lineas }) => (
              <>
                {contarCon(lineas.length, 'producto')}
                <small>
                  {lineas
                    .slice(0, NOMBRES_A_LA_VISTA)
                    .map(({ nombre }) => nombre)
                    .join(', ')}
                  {lineas.length > NOMBRES_A_LA_VISTA && '…'}
                </small>
              </>
            ),
          },
          {
            titulo: 'Pago',
            // One chip per payment, so a ticket paid partly on credit shows both portions. The
            // method is the key, which relies on its appearing once per ticket.
            celda: ({ pagos }) =>
              pagos.map(({ metodo, monto }) => (
                <Ficha key={metodo} tono={metodo === 'fiado' ? 'warn' : undefined}>
                  {metodo} {formatearPesos(monto)}
                </Ficha>
              )),
          },
          { titulo: 'Total', celda: ({ total }) => <strong>{formatearPesos(total)}</strong> },
          {
            titulo: 'Ganancia',
            // Discreet mode goes to the tone as well as to the text, since colour alone could tell
            // a gain from a loss.
            tono: ({ ganancia }) => tonoDeGanancia(ganancia, discreto),
            celda: ({ ganancia }) => (discreto ? OCULTO : formatearPesos(ganancia)),
          },
          ...copia,
        ]}
      />
      {faltan > 0 && (
        <Boton
          className="rp-mas"
          data-accion="mas-tickets"
          onClick={() => setCuantos(cuantos + 2 * FILAS_INICIALES_TICKETS)}
        >
          Ver más tickets ({faltan} más)
        </Boton>
      )}
    </>
  );
}

/** Solo donde hay con qué imprimir; una copia a la vez. */
function useColumnaDeCopia(): ColumnaDeTabla<Venta>[] {
  // A getter, not a snapshot: it is called at the moment of use, so the code after the wait works
  // with the store as it is by then.
  const tienda = useTiendaAhora();
  const ajustes = useAjustesAparatos();
  const [imprimiendo, setImprimiendo] = useState<string | null>(null);
  // Stays below the hooks, which React needs to run in the same order on every render. The empty
  // array spreads into the table as no column at all.
  if (!hayPuenteAparatos() || !ticketeraLista(ajustes)) return [];

  const imprimir = async (venta: Venta) => {
    // A press during a print does nothing, in addition to the buttons being disabled.
    if (imprimiendo) return;
    // Keeps the ticket's id instead of a flag, so the list can tell which row is printing.
    setImprimiendo(venta.id);
    const resultado = await imprimirCopia(venta, tienda());
    // Released before the outcome is announced, on success and on a reported failure alike, so
    // another copy can be tried.
    setImprimiendo(null);
    const { toast } = tienda();
    if (resultado.ok) toast('Copia del ticket impresa');
    else toast(`El ticket no se imprimió. ${mensajeDeAparato(resultado)}`, 'bad');
  };
  return [
    {
      titulo: 'Copia',
      sinTitulo: true,
      // While one copy prints, the button is disabled on each row, but only the row whose id
      // matches changes its label.
      celda: (venta) => (
        <Boton
          tipo="renglon-discreto"
          icono={IconImprimir}
          data-accion="reimprimir-ticket"
          disabled={imprimiendo !== null}
          onClick={() => imprimir(venta)}
        >
          {imprimiendo === venta.id ? 'Imprimiendo…' : 'Imprimir copia'}
        </Boton>
      ),
    },
  ];
}
