import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import type { Venta } from '../../../base/tipos/ventas.ts';
import type { TareaDe } from '../../../reglas/configuracion/tareas.datos.ts';
import { seEligeCuanto } from '../../../reglas/ventas/mostrador.ts';
import { useAterrizar } from '../../../state/navegacion/useAterrizar.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useLectorDeProductos } from '../../compartido/productos/useLectorDeProductos.ts';
import { useRechazarLectura } from '../../compartido/productos/useRechazarLectura.ts';
import { useTareas } from '../../compartido/tareas/useTareas.ts';
import { esCampoEditable } from '../../componentes/comunes/campos.ts';
import { Cabecera } from './Cabecera.tsx';
import { CajaCerrada } from './CajaCerrada.tsx';
import { Catalogo, type ManijaDelCatalogo } from './catalogo/Catalogo.tsx';
import { PanelDeCobro } from './cobro/PanelDeCobro.tsx';
import { VISTA_PAGO, VISTA_VENTA, type Vista } from './mostrador.datos.ts';
import { conElAsistente } from './teclas.ts';
import type { LineaConProducto } from './tickets/RenglonDelTicket.tsx';
import { Tickets } from './tickets/Tickets.tsx';
import { useFondoApagado } from './useFondoApagado.ts';
import { useNumerosQuietos } from './useNumerosQuietos.ts';
import { type VentanaDelMostrador, VentanasDelMostrador } from './VentanasDelMostrador.tsx';
import './PuntoDeVenta.css';

/** Donde se cobra. Todo se puede hacer con el teclado y el lector. */
export function PuntoDeVenta() {
  const abierta = useStore((t) => t.caja.abierta);
  const sinAcceso = useStore((t) => t.protegido && t.sesion === null);
  const dos = useStore((t) => t.pantalla.length > 1);
  const hayVenta = useStore((t) => t.carrito.length > 0);
  const ticket = useStore((t) => t.ticket.id);
  const persona = useStore((t) => t.sesion?.acceso.id);
  const agregar = useStore((t) => t.agregar);
  const { dejaPasar } = useTareas();

  const [vista, setVista] = useState<Vista>(VISTA_VENTA);
  const [ventana, setVentana] = useState<VentanaDelMostrador | null>(null);
  /** El renglón que se agregó al último. */
  const [uidUltimo, setUidUltimo] = useState<string | null>(null);
  /** La venta recién cobrada, si hay que dar cambio. */
  const [conCambio, setConCambio] = useState<Venta | null>(null);
  const catalogo = useRef<ManijaDelCatalogo>(null);
  // Si otra computadora la cierra a media venta, el Enter que venía para cobrar no abre otro turno.
  const llegando = useRef(true);
  useEffect(() => {
    // El que se preparó con la caja abierta se entera de que ya se cerró hasta que se ve.
    const cuadro = requestAnimationFrame(() => {
      llegando.current = sinAcceso;
    });
    return () => cancelAnimationFrame(cuadro);
  }, [sinAcceso]);
  const cobrando = vista === VISTA_PAGO;
  const apagado = useFondoApagado(cobrando);
  const despejado = ventana === null && !sinAcceso;

  const cobrar = useCallback(() => setVista(VISTA_PAGO), []);
  const dejarDeCobrar = useCallback(() => {
    catalogo.current?.recibirCursor(true);
    setVista(VISTA_VENTA);
  }, []);
  // Otra caja vendió lo último que llevaba el ticket: ya no hay nada que cobrar, ni cambio que dar.
  useLayoutEffect(() => {
    if (cobrando && !hayVenta) dejarDeCobrar();
  }, [cobrando, hayVenta, dejarDeCobrar]);
  const alTerminar = useCallback(
    (venta: Venta) => {
      dejarDeCobrar();
      setConCambio(venta.cambio > 0 ? venta : null);
      catalogo.current?.limpiar(true);
    },
    [dejarDeCobrar],
  );
  const alAgregado = useCallback((uid: string | null) => {
    if (uid) setUidUltimo(uid);
    setConCambio(null);
  }, []);
  const olvidarCambio = useCallback(() => setConCambio(null), []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: el cambio lo da quien cobró
  useLayoutEffect(olvidarCambio, [persona]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: lo que se buscaba era para ese ticket, y de quien lo atendía
  useLayoutEffect(() => {
    catalogo.current?.limpiar();
    setUidUltimo(null);
  }, [ticket, persona]);
  const cerrar = useCallback(() => setVentana(null), []);
  const alAgregar = useCallback((producto: Producto) => alAgregado(agregar(producto)), [agregar, alAgregado]);
  const elegirCuanto = useCallback(({ id }: Producto) => setVentana({ tipo: 'cuanto', productoId: id }), []);
  const cambiarPrecio = useCallback(
    (renglon: LineaConProducto) => setVentana({ tipo: 'precio', renglon }),
    [],
  );
  const borrar = useCallback((ticketId: IdDe<'ticket'>) => {
    catalogo.current?.limpiar();
    setVentana({ tipo: 'borrar', ticketId });
  }, []);
  const devolver = useCallback(() => {
    if (dejaPasar('devolucion')) setVentana({ tipo: 'devolucion' });
  }, [dejaPasar]);
  const anotarFaltante = useCallback(() => setVentana({ tipo: 'faltante' }), []);

  /** Una cantidad a medio escribir vale desde ahora: después borraría lo que se acaba de pasar, o se perdería. */
  const dejarDeEscribir = () => {
    if (esCampoEditable() && !conElAsistente()) catalogo.current?.recibirCursor();
  };

  useAterrizaje({ cobrando, alLlegar: dejarDeEscribir, alCobrar: cobrar, alDevolver: devolver });
  useNumerosQuietos();
  useLecturasDelMostrador(abierta && !cobrando && despejado, {
    alLeer: () => {
      dejarDeEscribir();
      catalogo.current?.limpiar();
    },
    alElegirCuanto: elegirCuanto,
    alAgregado,
  });

  return (
    <div className={abierta ? 'pos' : 'pos pos-cerrado'} data-dos={abierta && dos ? '' : undefined}>
      {abierta ? (
        <>
          <Cabecera pausada={apagado} alDevolver={devolver} alAnotarFaltante={anotarFaltante} />
          <Catalogo
            ref={catalogo}
            pausado={apagado}
            activo={!cobrando && despejado}
            uidUltimo={uidUltimo}
            alAgregar={alAgregar}
            alElegirCuanto={elegirCuanto}
            alCambiarCantidad={alAgregado}
            alCobrar={hayVenta ? cobrar : null}
          />
          <Tickets
            pausados={apagado}
            uidUltimo={uidUltimo}
            conCambio={conCambio}
            alCambiarPrecio={cambiarPrecio}
            alBorrar={borrar}
            alCobrar={cobrar}
          />
        </>
      ) : (
        <CajaCerrada
          // Quien entra con su contraseña también viene llegando.
          key={String(sinAcceso)}
          llegando={llegando.current}
          activo={despejado}
          alAbrir={() => dejaPasar('abrir-caja') && setVentana({ tipo: 'apertura' })}
        />
      )}
      {cobrando && <PanelDeCobro visible={abierta} alSalir={dejarDeCobrar} alTerminar={alTerminar} />}
      <VentanasDelMostrador
        ventana={ventana}
        cerrar={cerrar}
        alAgregado={alAgregado}
        alDevolver={olvidarCambio}
      />
    </div>
  );
}

interface PropiedadesDeAterrizaje {
  cobrando: boolean;
  alLlegar: () => void;
  alCobrar: () => void;
  alDevolver: () => void;
}

/** Lo que un atajo, el buscador o un aviso pide hacer aquí. */
function useAterrizaje({ cobrando, alLlegar, alCobrar, alDevolver }: PropiedadesDeAterrizaje) {
  const { hayVenta, ponerEnEspera, retomarEspera } = useStore((t) => ({
    hayVenta: t.carrito.length > 0,
    ponerEnEspera: t.ponerEnEspera,
    retomarEspera: t.retomarEspera,
  }));
  const alPedir: Record<TareaDe<'pos'>, () => void> = {
    cobro: () => hayVenta && alCobrar(),
    espera: () => (hayVenta ? ponerEnEspera() : retomarEspera()),
    devolucion: alDevolver,
  };
  useAterrizar('pos', ({ accion }) => {
    if (!accion) return false;
    // A medio cobro no se mueve el ticket: la petición se da por atendida.
    if (cobrando) return true;
    alLlegar();
    alPedir[accion]();
    return true;
  });
}

interface AlLeerUnCodigo {
  alLeer: () => void;
  alElegirCuanto: (producto: Producto) => void;
  alAgregado: (uid: string | null) => void;
}

/** Un producto escaneado entra al ticket sin tocar nada; lo que no se puede, suena. */
function useLecturasDelMostrador(activo: boolean, { alLeer, alElegirCuanto, alAgregado }: AlLeerUnCodigo) {
  const { fueraDeVenta, productoConCodigo, agregarPorCodigo } = useStore((t) => ({
    fueraDeVenta: t.fueraDeVenta,
    productoConCodigo: t.productoConCodigo,
    agregarPorCodigo: t.agregarPorCodigo,
  }));
  const rechazar = useRechazarLectura();
  const leer = (codigo: string) => {
    const producto = productoConCodigo(codigo);
    if (!producto || fueraDeVenta.has(producto.id)) return rechazar(`Código no reconocido: ${codigo}`);
    alLeer();
    if (seEligeCuanto(producto, { porCodigo: true })) return alElegirCuanto(producto);
    alAgregado(agregarPorCodigo(codigo));
  };
  useLectorDeProductos(leer, activo);
}
