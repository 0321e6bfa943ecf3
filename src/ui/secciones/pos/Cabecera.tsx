/*
 * Draws the bar above the sales counter, with the return, cash drawer, missing item and help
 * buttons beside the date and time. The parent receives the return and missing item clicks through
 * callbacks, while the drawer button does its own work against the device bridge and the store.
 * The return button depends on a permission and carries a count of returns under review when there
 * are any. The clock is a separate memoised component, so its ticking does not redraw the buttons.
 */
import { memo, useEffect, useRef, useState } from 'react';
import { fechaHoyLarga, formatearHora } from '../../../base/formatos.ts';
import { devolucionesEnRevision } from '../../../reglas/clientes/devoluciones.ts';
import { TAREAS } from '../../../reglas/configuracion/tareas.datos.ts';
import {
  abrirCajonDeDinero,
  hayPuenteAparatos,
  mensajeDeAparato,
  useAparatosListos,
} from '../../../state/aparatos/index.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { EnPantalla } from '../../componentes/capas/EnPantalla.ts';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Ficha } from '../../componentes/controles/Ficha.tsx';
import { IconCajon, IconDevolucion, IconNota } from '../../componentes/iconos/iconos.ts';
import { BotonAyuda } from '../../marco/ayuda/BotonAyuda.tsx';
import { BotonTutorial } from '../../marco/ayuda/BotonTutorial.tsx';
import { BLOQUEO_CAJON_MS } from './mostrador.datos.ts';

interface Propiedades {
  /** Se está cobrando. */
  pausada: boolean;
  alDevolver: () => void;
  alAnotarFaltante: () => void;
}

export const Cabecera = memo(({ pausada, alDevolver, alAnotarFaltante }: Propiedades) => {
  const puedeDevolver = useStore((t) => t.puede('devoluciones'));
  const porRevisar = useStore((t) => devolucionesEnRevision(t.devoluciones).length);
  // The drawer button needs both this flag and a device bridge; with either missing it is not
  // mounted at all.
  const { cajon } = useAparatosListos();
  // `inert` takes the whole bar out of reach of pointer and focus while a payment is under way, so
  // no button needs its own check.
  return (
    <header className="pos-top" inert={pausada}>
      <EnPantalla cosa="mostrador" />
      <h2>Punto de venta</h2>
      <div className="pos-top-lado">
        <div className="pos-top-acciones">
          {puedeDevolver && (
            <Boton tipo="discreto" icono={IconDevolucion} data-guia="pos-devolucion" onClick={alDevolver}>
              {TAREAS.devolucion.nombre}
              {porRevisar > 0 && (
                <Ficha tono="warn">
                  {porRevisar} <span>por revisar</span>
                </Ficha>
              )}
            </Boton>
          )}
          {cajon && hayPuenteAparatos() && <BotonDelCajon />}
          <Boton tipo="discreto" icono={IconNota} data-guia="pos-faltante" onClick={alAnotarFaltante}>
            Anotar faltante
          </Boton>
          <BotonAyuda seccion="punto-de-venta" soloIcono />
          <BotonTutorial modulo="pos" soloIcono />
        </div>
        <FechaYHora />
      </div>
    </header>
  );
});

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
  // Unmounting during the rest period cancels the pending timer. Before the first opening the ref
  // is undefined, which clearTimeout accepts.
  useEffect(() => () => clearTimeout(reloj.current), []);

  // Moves both locks together: the ref stops a second call at once, and the state paints the
  // button as disabled.
  const descansar = (si: boolean) => {
    ocupado.current = si;
    setDescansa(si);
  };
  const abrir = async () => {
    if (ocupado.current) return;
    // Checked before taking the lock, so this early exit has nothing to release.
    if (!abierta) return toast('Abre la caja antes de abrir el cajón.', 'bad');
    // Must come before the await, or a second tap could send another opening while the device is
    // still answering.
    descansar(true);
    const resultado = await abrirCajonDeDinero();
    if (!resultado.ok) {
      // A failure releases the lock at once, so the person can retry without waiting out the rest
      // period.
      descansar(false);
      toast(`El cajón no abrió. ${mensajeDeAparato(resultado)}`, 'bad');
      return;
    }
    // The opening is recorded only after the device reports success; a failed attempt leaves no
    // entry.
    registrarAperturaCajon();
    toast('Cajón abierto. Quedó anotado en el turno.');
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

/** Escribir una fecha tarda más que todo lo demás de la cabecera: solo cuando cambia el minuto. */
const FechaYHora = memo(() => {
  // With no props, memo stops redraws coming from the bar, which leaves this hook as what
  // refreshes the text.
  const ahora = useAhora();
  return (
    <span className="pos-fecha">
      <span>{fechaHoyLarga(ahora)}</span>
      <span className="solo-lectores"> · </span>
      <span>{formatearHora(ahora)}</span>
    </span>
  );
});
