/*
 * Listens for this computer's own device record and turns it into one of two things on screen: a
 * message from the shop that can be acknowledged, or a full cover that stops work while the
 * computer is deactivated. The record enters through a single listener and lives in the outer
 * component's state; the cover receives it and never changes it. Reactivating from the cover only
 * sends the request, so the cover depends on what the listener delivers next. Someone in the
 * middle of a checkout is left to finish first.
 */
import { AnimatePresence } from 'motion/react';
import { useEffect, useState } from 'react';
import { contarCon } from '../../../base/texto.ts';
import type { Dispositivo } from '../../../base/tipos/accesos.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import {
  avisoPendiente,
  cambiarDispositivo,
  escucharMiDispositivo,
  ventasPorMandar,
} from '../../../state/dispositivos/dispositivosTienda.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Franja } from '../../componentes/avisos/Franja.tsx';
import { EnPantalla } from '../../componentes/capas/EnPantalla.ts';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconLock, IconSend } from '../../componentes/iconos/iconos.ts';
import { useTeclas } from '../../componentes/teclado/useTeclas.ts';
import { Portada } from '../Portada.tsx';
import { useAtendiendo } from '../useAtendiendo.ts';
import './Computadoras.css';

/** Lo que el dueño le manda a esta computadora: un mensaje, o que deje de cobrar. */
export function ComputadoraDesactivada({ tiendaId }: { tiendaId: string }) {
  const { protegido, sesion, usuario } = useStore((t) => ({
    protegido: t.protegido,
    sesion: t.sesion,
    usuario: t.usuario,
  }));
  const atendiendo = useAtendiendo();
  const [mia, setMia] = useState<Dispositivo | null>(null);
  // The function the listener returns becomes the effect's cleanup, so a change of shop or an
  // unmount ends the old subscription. This hook has to stay above the early return, since hooks
  // must run in the same order on each render.
  useEffect(() => escucharMiDispositivo(tiendaId, setMia), [tiendaId]);
  // Primero se entra; y quien está cobrando termina.
  if (!mia || (protegido && !sesion)) return null;
  const aviso = avisoPendiente(mia);
  // Strict comparison, so a record without the flag counts as active. Deactivated while serving
  // gives false, and a pending message can still show; once serving ends it turns true, and the
  // cover takes the message's place.
  const tapada = mia.desactivada === true && !atendiendo;
  // AnimatePresence stays mounted while its child comes and goes, which it needs in order to play
  // an exit animation.
  return (
    <>
      <AnimatePresence>{tapada && <Velo mia={mia} tiendaId={tiendaId} />}</AnimatePresence>
      {aviso && !tapada && (
        <div className="aviso-de-la-tienda" role="status">
          <Franja
            icono={IconSend}
            fuerte={`Mensaje de ${aviso.de || 'la tienda principal'}:`}
            botones={
              <Boton
                onClick={() =>
                  cambiarDispositivo(tiendaId, mia.id, {
                    avisoVisto: aviso.id,
                    avisoVistoPor: usuario.nombre || null,
                  })
                }
              >
                Entendido
              </Boton>
            }
          >
            {' '}
            {aviso.texto}
          </Franja>
        </div>
      )}
    </>
  );
}

function Velo({ mia, tiendaId }: { mia: Dispositivo; tiendaId: string }) {
  const { esDueno, toast, sesion } = useStore((t) => ({
    esDueno: t.esDueno,
    toast: t.toast,
    sesion: t.sesion,
  }));
  const [ocupado, setOcupado] = useState(false);
  useAhora('segundo'); // la que iba en camino todavía pudo llegar
  // Read during render rather than kept in state, so each tick of the clock above picks up the
  // current count. At 0 the paragraph is left out; 1 gives «Queda» and 3 gives «Quedan».
  const porMandar = ventasPorMandar(tiendaId);

  // Nada llega a la tienda que está debajo.
  useTeclas('todas', true, (evento) => {
    // Keys pressed inside the cover keep their default action; otherwise Enter or Space couldn't
    // press the reactivate button.
    if (!(evento.target instanceof Element && evento.target.closest('.cc-velo'))) evento.preventDefault();
  });

  // Success only shows a toast and doesn't lift the cover, because the deactivated flag belongs to
  // the record held by the parent. A refusal shows the reason it came with.
  const activar = async () => {
    setOcupado(true);
    // The token is undefined when there is no session, so the request can go out without one.
    const datos = { sesion: sesion?.token, computadoraId: mia.id };
    const respuesta = await llamarAcceso('reactivarComputadora', datos);
    setOcupado(false);
    if (respuesta.ok) toast('Computadora activada de nuevo.');
    else toast(respuesta.motivo, 'bad');
  };
  return (
    <Portada alerta className="scrim cc-velo" nombre="Esta computadora está desactivada">
      <EnPantalla cosa="ventana" />
      <div className="portada-cuerpo">
        <IconLock size={26} className="computadora-icono" />
        <div>
          <h2>Esta computadora está desactivada</h2>
          <p>
            La tienda principal desactivó {mia.nombre || 'esta computadora'}
            {mia.desactivadaPor && ` (lo hizo ${mia.desactivadaPor})`}. Mientras tanto no se puede cobrar ni
            cambiar nada desde aquí. Las demás computadoras siguen funcionando.
          </p>
        </div>
        {porMandar > 0 && (
          <p>
            {porMandar === 1 ? 'Queda' : 'Quedan'} {contarCon(porMandar, 'venta')} por mandar a la nube. Todo
            sigue guardado aquí y sale solo cuando se active.
          </p>
        )}
        {esDueno ? (
          <Boton
            tipo="principal"
            tamano="entrada"
            ocupado={ocupado}
            textoOcupado="Activando…"
            onClick={activar}
          >
            Volver a activarla
          </Boton>
        ) : (
          <p className="portada-nota">Pídele al dueño que la vuelva a activar desde «Más sucursales».</p>
        )}
      </div>
    </Portada>
  );
}
