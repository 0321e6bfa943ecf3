/*
 * Draws the button that puts the report of one cash cut in the mail queue. The recipient is worked
 * out on each render from the settings and the owner's address, and that one value decides both
 * the tooltip and whether a tap queues anything. A timer, not the queue's answer, decides how long
 * the button looks busy.
 */
import { useEffect, useRef, useState } from 'react';
import type { Corte } from '../../../../base/tipos/caja.ts';
import { cartaDelCorte, correoParaReportes } from '../../../../reglas/caja/textoCorte.ts';
import { encolarCorreo } from '../../../../state/correos/colaDeCorreos.ts';
import { correoPropietario } from '../../../../state/nube/tienda.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { IconSend } from '../../../componentes/iconos/iconos.ts';

/** Tocarlo tres veces seguidas manda un solo correo. */
const DESCANSO_MS = 1400;

export interface PropiedadesDeCorreo {
  corte: Corte | null | undefined;
  /** Grande y solo, para quien contó a ciegas. */
  desnudo?: boolean;
}

export function BotonCorreoCorte({ corte, desnudo = false }: PropiedadesDeCorreo) {
  const { config, toast } = useStore((t) => ({ config: t.config, toast: t.toast }));
  const [enviando, setEnviando] = useState(false);
  const reloj = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Leaving the screen drops only the timer: mail already handed to the queue is not cancelled,
  // and its toast can still come.
  useEffect(() => () => clearTimeout(reloj.current), []);
  // This exit comes after the hooks because React needs them called in the same order whether or
  // not there is a cut.
  if (!corte) return null;

  const para = correoParaReportes(config, correoPropietario());
  const mandar = () => {
    if (!para) return toast('Configura tu correo en la sección Usuario para recibir reportes', 'bad');
    setEnviando(true);
    reloj.current = setTimeout(() => setEnviando(false), DESCANSO_MS);
    // The first handler covers a queue that answers, with its own reason when it says no; the
    // second covers a rejected promise, which brings no reason to show.
    encolarCorreo({ para, ...cartaDelCorte(corte, config.identidad.negocio) }).then(
      (respuesta) =>
        respuesta.ok ? toast('Reporte encolado: va en camino.') : toast(respuesta.motivo, 'bad'),
      () => toast('No se pudo dejar el reporte en cola.', 'bad'),
    );
  };
  return (
    <Boton
      tipo={desnudo ? 'principal' : 'renglon'}
      icono={IconSend}
      title={
        para
          ? `Manda el corte a ${para}. Sale solo, aunque ahora no haya internet.`
          : 'Escribe tu correo en Configuración › Usuario'
      }
      ocupado={enviando}
      textoOcupado="Enviando..."
      onClick={mandar}
    >
      {desnudo ? 'Enviar Reporte de Cierre' : 'Mandar por correo'}
    </Boton>
  );
}
