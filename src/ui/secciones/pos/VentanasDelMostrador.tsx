/*
 * Draws the windows that can cover the counter and turns their answers into store actions. A
 * single ventana value picks the open one: a child gets its data or a true flag when tipo matches,
 * and null or false otherwise. The parent owns that value, so windows ask to be closed through
 * cerrar. Prices and quantities pass through local handlers that write first and close afterwards.
 */
import { memo } from 'react';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { AperturaDeCaja } from '../../compartido/caja/AperturaDeCaja.tsx';
import { DialogoDevolucion } from '../../compartido/devoluciones/DialogoDevolucion.tsx';
import { useTareas } from '../../compartido/tareas/useTareas.ts';
import { CambiarPrecioEnTicket, type PrecioAcordado } from './formas/CambiarPrecioEnTicket.tsx';
import { ElegirFormaDeVenta } from './formas/ElegirFormaDeVenta.tsx';
import { AnotarFaltante } from './tickets/AnotarFaltante.tsx';
import { BorrarTicket } from './tickets/BorrarTicket.tsx';
import type { LineaConProducto } from './tickets/RenglonDelTicket.tsx';

/** La que tapa el mostrador: una a la vez. */
export type VentanaDelMostrador =
  | { tipo: 'cuanto'; productoId: IdDe<'producto'> }
  | { tipo: 'precio'; renglon: LineaConProducto }
  | { tipo: 'borrar'; ticketId: IdDe<'ticket'> }
  | { tipo: 'faltante' | 'apertura' | 'devolucion' };

interface Propiedades {
  ventana: VentanaDelMostrador | null;
  cerrar: () => void;
  /** Desde una ventana se agregó algo a ese renglón; null si no se pudo. */
  alAgregado: (uid: string | null) => void;
  /** Quedó registrada una devolución. */
  alDevolver?: () => void;
}

export const VentanasDelMostrador = memo(({ ventana, cerrar, alAgregado, alDevolver }: Propiedades) => {
  const { setPrecioManual, setTotalPactado, registrarSolicitud, abrirCaja } = useStore((t) => ({
    setPrecioManual: t.setPrecioManual,
    setTotalPactado: t.setTotalPactado,
    registrarSolicitud: t.registrarSolicitud,
    abrirCaja: t.abrirCaja,
  }));
  // Null both with no window and with one of another tipo; that null is what keeps the price
  // window without data and acordar from writing.
  const renglon = ventana?.tipo === 'precio' ? ventana.renglon : null;

  const acordar = ({ modo, valor }: PrecioAcordado) => {
    if (renglon && modo === 'todo') setTotalPactado(renglon.linea.uid, valor);
    else if (renglon) setPrecioManual(renglon.linea.uid, valor);
    cerrar();
  };
  return (
    <>
      <Cuanto
        productoId={ventana?.tipo === 'cuanto' ? ventana.productoId : null}
        cerrar={cerrar}
        alAgregado={alAgregado}
      />
      <CambiarPrecioEnTicket data={renglon} onClose={cerrar} onOk={acordar} />
      <BorrarTicket id={ventana?.tipo === 'borrar' ? ventana.ticketId : null} onClose={cerrar} />
      <AnotarFaltante open={ventana?.tipo === 'faltante'} onClose={cerrar} onOk={registrarSolicitud} />
      <DialogoDevolucion open={ventana?.tipo === 'devolucion'} onClose={cerrar} alDevolver={alDevolver} />
      <AperturaDeCaja open={ventana?.tipo === 'apertura'} onClose={cerrar} onOk={abrirCaja} />
    </>
  );
});

type PropiedadesDeCuanto = Pick<Propiedades, 'cerrar' | 'alAgregado'> & {
  productoId: IdDe<'producto'> | null;
};

/**
 * Stays mounted while other windows are open, with productoId null, so the selectors need their
 * fallbacks of null and 0. Its subscriptions to product and stock live here, so they do not make
 * the parent render.
 */
function Cuanto({ productoId, cerrar, alAgregado }: PropiedadesDeCuanto) {
  const prod = useStore((t) => (productoId && t.getProducto(productoId)) || null);
  const libre = useStore((t) => (productoId ? t.disponible(productoId) : 0));
  const agregar = useStore((t) => t.agregar);
  const ajustarExistencia = useStore((t) => t.ajustarExistencia);
  const { dejaPasar } = useTareas();

  // The result of adding, a uid or null, is reported before closing, and a null closes the window
  // too. If the id no longer finds a product, nothing is added, reported or closed.
  const poner = (hacer: (producto: Producto) => string | null) => {
    if (!prod) return;
    alAgregado(hacer(prod));
    cerrar();
  };
  // Adding goes through poner and therefore closes. Correcting the stock does not: onAjustar hands
  // back the result of ajustarExistencia and leaves the window open. A forma is added with
  // quantity 0, the choice travelling in the options.
  return (
    <ElegirFormaDeVenta
      prod={prod}
      libre={libre}
      onClose={cerrar}
      onConfirm={(cantidad, montoFijo) => poner((p) => agregar(p, cantidad, { montoFijo }))}
      onForma={(forma) => poner((p) => agregar(p, 0, { forma }))}
      dejaAjustar={() => dejaPasar('conteo')}
      onAjustar={(real) => (productoId ? ajustarExistencia(productoId, real, { origen: 'venta' }) : null)}
    />
  );
}
