/*
 * Puts the tickets on screen together with the strip of waiting ones, and connects their tools to
 * the store. The store's pantalla list gives which tickets are shown and in what order; the
 * current one brings its own cart and totals, while the others are looked up in espera and valued
 * with verTicket. The waiting list is what remains in espera with products and off the screen, and
 * it feeds both the strip and each card's menu. Deleting a ticket with products goes through
 * alBorrar so it can be confirmed, while an empty one is dropped at once.
 */
import { memo, useMemo, useRef, useState } from 'react';
import type { Venta } from '../../../../base/tipos/ventas.ts';
import { TAREAS } from '../../../../reglas/configuracion/tareas.datos.ts';
import { ticketsSoloEnEspera } from '../../../../reglas/ventas/tickets.ts';
import {
  mensajeDeAparato,
  reimprimirUltimoTicket,
  useAparatosListos,
  useUltimoTicket,
} from '../../../../state/aparatos/index.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useTeclaDeTarea } from '../../../compartido/atajos/useTeclaDeAtajo.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { IconEspera, IconImprimir, IconTrash } from '../../../componentes/iconos/iconos.ts';
import { CambioDeLaVenta } from './CambioDeLaVenta.tsx';
import { MenuDeTicket } from './MenuDeTicket.tsx';
import type { TicketPendiente } from './pendientes.ts';
import type { LineaConProducto } from './RenglonDelTicket.tsx';
import { TarjetaDeTicket, type TicketEnPantalla } from './TarjetaDeTicket.tsx';
import { TicketsPendientes } from './TicketsPendientes.tsx';
import './Tickets.css';

/**
 * Whatever isn't taken out by Tickets is spread onto every card: uidUltimo, alCambiarPrecio and
 * alCobrar.
 */
interface Propiedades {
  /** Se está cobrando. */
  pausados: boolean;
  uidUltimo: string | null;
  /** La venta recién cobrada, mientras hay que dar su cambio. */
  conCambio: Venta | null;
  alCambiarPrecio: (datos: LineaConProducto) => void;
  /** Pide confirmar que se borra un ticket con productos. */
  alBorrar: (id: string) => void;
  alCobrar: () => void;
}

/** Los tickets en pantalla, uno o dos, y la barra de los que esperan. */
export const Tickets = memo(({ pausados, conCambio, alBorrar, ...resto }: Propiedades) => {
  const tickets = useTicketsEnPantalla();
  const pendientes = useTicketsPendientes();
  // Also true when the only other ticket is the one on screen beside this one, because that one is
  // kept in espera too.
  const conNumero = useStore((t) => t.espera.length > 0);
  const retomar = useStore((t) => t.retomarEspera);
  // The rest of the component takes this as exactly two: the other ticket is simply the first with
  // a different id.
  const dos = tickets.length > 1;
  // Un ticket que vuelve a la pantalla con productos no deja lugar adentro.
  const cambioArriba = dos || tickets.some((t) => t.carrito.length > 0);
  // A lone ticket with nothing waiting is just "Ticket"; once there is another to confuse it with,
  // the number appears, as in "Ticket 2".
  const nombreDe = ({ n }: { n: number }) => (conNumero || dos ? `Ticket ${n}` : 'Ticket');

  return (
    <section className="venta" aria-label="Tickets" inert={pausados}>
      {conCambio && cambioArriba && <CambioDeLaVenta venta={conCambio} />}
      <div className="tk-fila">
        {tickets.map((ticket) => {
          // Undefined with a single ticket. The tools then get null and an empty name, and that
          // null is how they know they are alone.
          const otro = tickets.find((t) => t.id !== ticket.id);
          return (
            <TarjetaDeTicket
              key={ticket.id}
              ticket={ticket}
              nombre={nombreDe(ticket)}
              dos={dos}
              conCambio={cambioArriba ? null : conCambio}
              herramientas={
                <Herramientas
                  id={ticket.id}
                  vacio={ticket.carrito.length === 0}
                  nombre={nombreDe(ticket)}
                  otro={otro?.id ?? null}
                  nombreDelOtro={otro ? nombreDe(otro) : ''}
                  pendientes={pendientes}
                  alBorrar={alBorrar}
                />
              }
              {...resto}
            />
          );
        })}
      </div>
      <TicketsPendientes
        lista={pendientes}
        conTecla={tickets.some((t) => t.activo && t.carrito.length === 0)}
        retomar={retomar}
        borrar={alBorrar}
      />
    </section>
  );
});

function useTicketsEnPantalla(): TicketEnPantalla[] {
  const { ticket, carrito, totales, espera, pantalla, verTicket } = useStore((t) => ({
    ticket: t.ticket,
    carrito: t.carrito,
    totales: t.totales,
    espera: t.espera,
    pantalla: t.pantalla,
    verTicket: t.verTicket,
  }));
  // Each parked ticket is valued again whenever one of these references changes, and keeps its
  // object otherwise.
  return useMemo(
    () =>
      pantalla.flatMap((id): TicketEnPantalla[] => {
        // The current ticket is checked first because its lines live in carrito and its totals are
        // already worked out; verTicket isn't needed for it.
        if (id === ticket.id) return [{ ...ticket, activo: true, carrito, totales }];
        const apartado = espera.find((t) => t.id === id);
        // An id in pantalla that is no longer in espera yields an empty list, so flatMap skips it
        // instead of drawing a broken card.
        return apartado ? [{ id, n: apartado.n, activo: false, ...verTicket(apartado.lineas) }] : [];
      }),
    [ticket, carrito, totales, espera, pantalla, verTicket],
  );
}

/**
 * A single shared empty array: a new one on each pass would look like a changed prop to the
 * memoized tools.
 */
const NINGUNO: TicketPendiente[] = [];

/** Los apartados con productos que no están en pantalla. */
function useTicketsPendientes(): TicketPendiente[] {
  const espera = useStore((t) => t.espera);
  const pantalla = useStore((t) => t.pantalla);
  // Memoized because the list is a dependency of the totals further down; it changes only with
  // espera or pantalla.
  const apartados = useMemo(() => ticketsSoloEnEspera({ espera, pantalla }), [espera, pantalla]);
  // Sus precios dependen de lo demás del mostrador; sin apartados no hay nada que seguir.
  const verTicket = useStore((t) => (apartados.length > 0 ? t.verTicket : null));
  // verTicket is a dependency too, so the totals are worked out again when the store publishes
  // another one, even if the parked lines are the same.
  return useMemo(
    () =>
      verTicket
        ? apartados.map(({ id, n, desde, lineas }) => ({
            id,
            nombre: `Ticket ${n}`,
            desde,
            total: verTicket(lineas).totales.subtotal,
          }))
        : NINGUNO,
    [apartados, verTicket],
  );
}

/**
 * Receives plain values such as vacio and nombre instead of the whole ticket, so adding a second
 * product to a card doesn't redraw its tools.
 */
interface PropiedadesDeHerramientas {
  id: string;
  vacio: boolean;
  nombre: string;
  /** El id del otro ticket en pantalla, o null. */
  otro: string | null;
  nombreDelOtro: string;
  pendientes: readonly TicketPendiente[];
  alBorrar: (id: string) => void;
}

const Herramientas = memo((propiedades: PropiedadesDeHerramientas) => {
  // What is offered depends on vacio and otro: alone and empty, reprint the last sale; alone with
  // products, put it on hold; with two on screen, hide this one. The delete button stays in all
  // three but is disabled for a lone empty ticket, where there is nothing to remove.
  const { id, vacio, nombre, otro, nombreDelOtro, pendientes, alBorrar } = propiedades;
  const acciones = useStore((t) => ({
    ponerEnEspera: t.ponerEnEspera,
    ocultarTicket: t.ocultarTicket,
    agregarTicket: t.agregarTicket,
    reemplazarTicket: t.reemplazarTicket,
    tirarTicket: t.tirarTicket,
  }));
  // The key is looked up by task, so the hint on the button follows whatever key that task has.
  const teclaDeEspera = useTeclaDeTarea('espera');
  const dos = otro !== null;
  return (
    <>
      {vacio && !dos && <BotonImprimir />}
      {!vacio && !dos && (
        <Boton
          tipo="renglon-discreto"
          icono={IconEspera}
          tecla={teclaDeEspera}
          data-guia="pos-espera"
          title="Aparta este ticket para atender a otro cliente; lo retomas cuando vuelva"
          onClick={() => acciones.ponerEnEspera()}
        >
          {TAREAS.espera.nombre}
        </Boton>
      )}
      {dos && (
        <Boton
          tipo="renglon-discreto"
          title="Lo quita de la pantalla: si lleva productos, queda pendiente"
          onClick={() => acciones.ocultarTicket(id)}
        >
          Ocultar
        </Boton>
      )}
      <MenuDeTicket
        nombre={nombre}
        dos={dos}
        otro={nombreDelOtro}
        pendientes={pendientes}
        onAgregar={(apartado) => acciones.agregarTicket(apartado)}
        onNuevoEnElOtro={() => otro && acciones.reemplazarTicket(otro)}
        onReemplazar={(apartado) => acciones.reemplazarTicket(id, apartado)}
      />
      <Boton
        tipo="mini"
        icono={IconTrash}
        nombre={`Borrar ${nombre}`}
        title="Borrar este ticket"
        className="tk-basura"
        disabled={vacio && !dos}
        onClick={() => (vacio ? acciones.tirarTicket(id) : alBorrar(id))}
      />
    </>
  );
});

/** Vuelve a imprimir la última venta: el cliente regresó por su ticket. */
function BotonImprimir() {
  const toast = useStore((t) => t.toast);
  // Only asks whether there is a last ticket; the printing call takes no argument and finds it on
  // its own.
  const hayTicket = useUltimoTicket() !== null;
  const { ticketera } = useAparatosListos();
  const [ocupado, setOcupado] = useState(false);
  // Backs up ocupado: the state reaches the button only on the next render, while the ref changes
  // immediately.
  const imprimiendo = useRef(false);
  // Must stay below the hooks, which React needs to run in the same order on every render, even
  // when nothing is drawn.
  if (!hayTicket || !ticketera) return null;

  const imprimir = async () => {
    // A second click that arrives before the button is drawn as disabled stops here, so one print
    // runs at a time.
    if (imprimiendo.current) return;
    imprimiendo.current = true;
    setOcupado(true);
    // The button stays disabled with "Imprimiendo…" until this answers.
    const resultado = await reimprimirUltimoTicket();
    imprimiendo.current = false;
    setOcupado(false);
    // A failed print comes back as a result and not as an exception here, and mensajeDeAparato
    // turns it into the text of the notice.
    if (resultado.ok) toast('Ticket impreso');
    else toast(`El ticket no se imprimió. ${mensajeDeAparato(resultado)}`, 'bad');
  };
  return (
    <Boton
      tipo="renglon-discreto"
      icono={IconImprimir}
      data-guia="pos-imprimir"
      title="Imprime el ticket de la última venta cobrada"
      disabled={ocupado}
      onClick={imprimir}
    >
      {ocupado ? 'Imprimiendo…' : 'Imprimir ticket'}
    </Boton>
  );
}
