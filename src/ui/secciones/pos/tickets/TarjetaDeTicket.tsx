/*
 * Draws one ticket as a card: header with tools, its lines or an empty message, promotion notices
 * and the footer with total and charge button. Lines and amounts come already computed in
 * ticket.totales; the actions come from the store. With two cards on screen only one is active,
 * and touching the other selects it before the touched control acts. Only the active card shows
 * promotion notices and marks the line that obeys the keys.
 */
import { memo, type ReactNode } from 'react';
import { formatearPesos, pesosConSigno } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { LineaTicket, Venta } from '../../../../base/tipos/ventas.ts';
import type { TotalesTicket } from '../../../../reglas/ventas/carrito.ts';
import { lineaDeLasTeclas } from '../../../../reglas/ventas/mostrador.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Tecla } from '../../../componentes/controles/Boton.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { Vacio } from '../../../componentes/datos/Vacio.tsx';
import { Rotulo } from '../../../componentes/dinero/Cifra.tsx';
import { CambioDeLaVenta } from './CambioDeLaVenta.tsx';
import { LineasDelTicket } from './LineasDelTicket.tsx';
import type { LineaConProducto } from './RenglonDelTicket.tsx';
import './TarjetaDeTicket.css';

/**
 * One shape for the current ticket and for the one beside it, so the card doesn't need to know
 * where each was kept.
 */
export interface TicketEnPantalla {
  id: string;
  n: number;
  /** Es el que se está atendiendo. */
  activo: boolean;
  carrito: readonly LineaTicket[];
  totales: TotalesTicket;
}

interface Propiedades {
  ticket: TicketEnPantalla;
  nombre: string;
  /** Hay dos tickets en pantalla. */
  dos: boolean;
  /**
   * Ignored on the card that isn't active, where no line is marked as last.
   */
  uidUltimo: string | null;
  /** Con el ticket vacío, en él se lee el cambio de la venta anterior. */
  conCambio: Venta | null;
  herramientas: ReactNode;
  /**
   * Reaches the rows as setDesc, and only if the person may change prices.
   */
  alCambiarPrecio: (datos: LineaConProducto) => void;
  alCobrar: () => void;
}

export function TarjetaDeTicket(propiedades: Propiedades) {
  const { ticket, nombre, dos, uidUltimo, conCambio, herramientas } = propiedades;
  const { alCambiarPrecio, alCobrar } = propiedades;
  const { activo, carrito, totales } = ticket;
  // Everything except seleccionarTicket is spread onto LineasDelTicket, so these names must match
  // its props.
  const { seleccionarTicket, ...tienda } = useStore((t) => ({
    getProducto: t.getProducto,
    disponible: t.disponible,
    setCantidad: t.setCantidad,
    quitarLinea: t.quitarLinea,
    seleccionarTicket: t.seleccionarTicket,
  }));
  // Without this permission the rows receive null and don't draw the price button at all, instead
  // of showing it disabled.
  const puedePrecio = useStore((t) => t.puede('precioCaja'));
  // Decides three things at once: the empty message, the column headings and whether the charge
  // button works.
  const vacio = carrito.length === 0;

  // Lo que se toque en el otro ticket ya obra sobre él. Va en captura: antes que el botón.
  const atender = () => {
    // A click and a keyboard focus can both arrive here, and an active ticket has no need to be
    // selected again. Focus counts only when it is visible, which leaves pointer presses to the
    // click.
    if (!activo) seleccionarTicket(ticket.id);
  };
  return (
    <section
      className="tk"
      aria-label={nombre}
      data-seleccionado={dos && activo ? '' : undefined}
      data-apagado={dos && !activo ? '' : undefined}
      onClickCapture={atender}
      // El ratón espera al clic: si la tarjeta se despliega antes, el botón se le mueve.
      onFocusCapture={({ target }) => target.matches(':focus-visible') && atender()}
    >
      <div className={activo ? 'toldo' : 'toldo toldo-apagado'} />
      <header className="tk-cab">
        <h3>
          {nombre} {dos && activo && <span className="solo-lectores">, el que se cobra</span>}
        </h3>
        <span className="tk-cuantos">{contarCon(totales.articulos, 'producto')}</span>
        <span className="tk-herramientas">{herramientas}</span>
      </header>
      {vacio ? (
        <div className="tk-vacio">
          <TicketVacio apagado={dos && !activo} conCambio={conCambio} />
        </div>
      ) : (
        <>
          <div className="tk-columnas" aria-hidden="true">
            <span>Producto</span>
            <span>Cantidad</span>
            <span className="tk-col-precio">Precio</span>
            <span>Importe</span>
          </div>
          <div className="tk-lineas">
            <LineasDelTicket
              {...tienda}
              carrito={carrito}
              precios={totales.precios}
              activo={activo}
              uidUltimo={(activo && lineaDeLasTeclas(carrito, uidUltimo)?.uid) || null}
              setDesc={puedePrecio ? alCambiarPrecio : null}
            />
          </div>
        </>
      )}
      {activo && <AvisosDePromocion />}
      <Pie totales={totales} activo={activo} vacio={vacio} alCobrar={alCobrar} />
    </section>
  );
}

/**
 * The dimmed version invites the person to select the card; the other explains how to add products
 * and puts the change of the last sale, if there is one, where the icon goes.
 */
const TicketVacio = ({ apagado, conCambio }: { apagado: boolean; conCambio: Venta | null }) =>
  apagado ? (
    <Vacio title="Ticket vacío">Tócalo para trabajar en este ticket.</Vacio>
  ) : (
    <Vacio icon={conCambio && <CambioDeLaVenta venta={conCambio} />} title="Tu venta está vacía">
      Pasa un producto con el lector o tócalo a la izquierda para agregarlo al ticket.
    </Vacio>
  );

function AvisosDePromocion() {
  // These notices come from the store and not from the ticket in the props, which is why the card
  // draws them only when active.
  const avisos = useStore((t) => t.avisosPromo);
  return avisos.length === 0 ? null : (
    <div className="tk-avisos" role="status">
      {avisos.map((texto) => (
        <NotaDeEfecto key={texto}>{texto}</NotaDeEfecto>
      ))}
    </div>
  );
}

interface PropiedadesDelPie {
  /**
   * The whole part of subtotal gives data-cifras: 1234.50 counts 4 digits, and from six digits on
   * it stays at 6.
   */
  totales: TotalesTicket;
  /**
   * Changes the look of the button and its Enter hint, but doesn't disable it: the other ticket
   * can be charged directly.
   */
  activo: boolean;
  vacio: boolean;
  alCobrar: () => void;
}

/**
 * With memo the footer is skipped while totales and alCobrar are the same references, so a parent
 * that creates alCobrar on each render would undo the saving.
 */
const Pie = memo(({ totales, activo, vacio, alCobrar }: PropiedadesDelPie) => {
  // The profit passes through this store function before it is shown, unlike the total, which is
  // always printed as it is.
  const oculta = useStore((t) => t.oculta);
  return (
    <footer className="venta-pie">
      <div className="corte" />
      {totales.ahorroC > 0 && (
        <p className="venta-ahorro">
          <span>
            Precio normal <s>{formatearPesos(totales.lista)}</s>
          </span>
          <span>
            Ahorro aplicado <strong>{pesosConSigno(-totales.ahorro)}</strong>
          </span>
        </p>
      )}
      <div className="venta-total" data-cifras={Math.min(6, String(Math.trunc(totales.subtotal)).length)}>
        <span className="venta-total-nombre">
          <strong>Total</strong>
          {totales.subtotalC > 0 && <small>Ganancia {oculta(formatearPesos(totales.ganancia))}</small>}
        </span>
        <Rotulo tamano="total">{formatearPesos(totales.subtotal)}</Rotulo>
      </div>
      <button
        type="button"
        className={activo ? 'btn-primary venta-cobrar' : 'res-boton venta-cobrar'}
        data-tamano="cobrar"
        disabled={vacio}
        onClick={(evento) => {
          // Enter ya es del panel: este botón no lo vuelve a recibir.
          evento.currentTarget.blur();
          // The card's onClickCapture has already run by now, so charging from the card that
          // wasn't active starts after its ticket was selected.
          alCobrar();
        }}
      >
        Cobrar {activo && <Tecla>Enter</Tecla>}
      </button>
    </footer>
  );
});
