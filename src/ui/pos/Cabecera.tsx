/*
 * Draws the top bar of the point of sale: its actions, the help buttons and the clock. What the
 * bar offers depends on the store's permissions and on the connected devices, while returns and
 * missing items are handed to the parent through callbacks. The cash drawer button and the clock
 * keep their own state and timers, so their changes redraw only themselves.
 */
import { memo, useEffect, useRef, useState } from 'react';
import { fechaHoyLarga, formatearHora } from '../../base/formatos';
import { devolucionesEnRevision } from '../../reglas/clientes/devoluciones';
import { useStore } from '../../state/publicar/useStore';
import { BotonTutorial } from '../ayuda/BotonTutorial';
import { Boton } from '../controles/Boton';
import { Ficha } from '../controles/Ficha';
import { IconCajon, IconDevolucion, IconNota } from '../iconos/iconos';
import { abrirCajonDeDinero, mensajeDeAparato, useAparatosListos } from './aparatos';
import { BLOQUEO_CAJON_MS } from './mostrador.datos';
import { BotonAyuda } from './vecinos';

interface Propiedades {
  /**
   * Disables returns and missing items while a sale is being paid; the drawer button does not look
   * at it.
   */
  cobrando: boolean;
  alDevolver: () => void;
  alAnotarFaltante: () => void;
}

export const Cabecera = memo(({ cobrando, alDevolver, alAnotarFaltante }: Propiedades) => {
  const puedeDevolver = useStore((t) => t.puede('devoluciones'));
  const porRevisar = useStore((t) => devolucionesEnRevision(t.devoluciones).length);
  const { cajon } = useAparatosListos();
  return (
    <header className="pos-top">
      <h2>Punto de venta</h2>
      <div className="pos-top-acciones">
        {puedeDevolver && (
          <Boton
            tipo="discreto"
            icono={IconDevolucion}
            data-guia="pos-devolucion"
            disabled={cobrando}
            onClick={alDevolver}
          >
            Devolución
            {porRevisar > 0 && <Ficha tono="warn">{porRevisar} por revisar</Ficha>}
          </Boton>
        )}
        {cajon && <BotonDelCajon />}
        <Boton
          tipo="discreto"
          icono={IconNota}
          data-guia="pos-faltante"
          disabled={cobrando}
          onClick={alAnotarFaltante}
        >
          Anotar faltante
        </Boton>
        <BotonAyuda seccion="punto-de-venta" />
        <BotonTutorial modulo="pos" />
      </div>
      <FechaYHora />
    </header>
  );
});

/**
 * Opens the drawer and then rests for a while, so one intention does not open it twice. It is
 * mounted only while a drawer is ready.
 */
function BotonDelCajon() {
  const { abierta, registrarAperturaCajon, toast } = useStore((t) => ({
    abierta: t.caja.abierta,
    registrarAperturaCajon: t.registrarAperturaCajon,
    toast: t.toast,
  }));
  const [descansa, setDescansa] = useState(false);
  // El estado se pinta tarde para dos toques seguidos.
  const ocupado = useRef(false);
  const reloj = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Without this the rest could end after the button is gone.
  useEffect(() => () => clearTimeout(reloj.current), []);

  // The ref stops the next tap at once; the state only paints the button as disabled. They must
  // change together.
  const descansar = (si: boolean) => {
    ocupado.current = si;
    setDescansa(si);
  };
  const abrir = async () => {
    if (ocupado.current) return;
    if (!abierta) return toast('Abre la caja antes de abrir el cajón.', 'bad');
    // Locked before waiting for the device, or a second tap during the wait would send another
    // opening.
    descansar(true);
    const resultado = await abrirCajonDeDinero();
    if (!resultado.ok) {
      // A failed opening releases the button immediately so it can be tried again, and nothing is
      // noted in the shift.
      descansar(false);
      toast(`El cajón no abrió. ${mensajeDeAparato(resultado)}`, 'bad');
      return;
    }
    registrarAperturaCajon();
    toast('Cajón abierto. Quedó anotado en el turno.');
    // After a success the lock stays for BLOQUEO_CAJON_MS more.
    reloj.current = setTimeout(() => descansar(false), BLOQUEO_CAJON_MS);
  };

  return (
    <Boton
      tipo="discreto"
      icono={IconCajon}
      data-guia="pos-cajon"
      data-accion="abrir-cajon"
      disabled={descansa}
      onClick={abrir}
    >
      Abrir cajón
    </Boton>
  );
}

const UN_MINUTO = 60_000;

/** Cambia justo cuando cambia el minuto. */
function FechaYHora() {
  const [ahora, setAhora] = useState(() => new Date());
  useEffect(() => {
    // Waits for what is left of the minute plus 20 ms, to land just past the change. At 42.5
    // seconds that is 60_000 - 42_500 + 20 = 17_520 ms. Each tick stores the real time and
    // schedules the next, so delays do not add up.
    const reloj = setTimeout(() => setAhora(new Date()), UN_MINUTO - (ahora.getTime() % UN_MINUTO) + 20);
    return () => clearTimeout(reloj);
  }, [ahora]);
  return (
    <span className="pos-fecha">
      <span>{fechaHoyLarga(ahora)}</span>
      <span className="solo-lectores"> · </span>
      <span>{formatearHora(ahora)}</span>
    </span>
  );
}
