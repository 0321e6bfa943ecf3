/*
 * Joins the chat, its side panel, the tools menu and the guided dialog, and decides which of them
 * is in view. Each tool request goes through despachar, which either returns a plain result or
 * opens a task. At most one task is open at a time, and the menu and side panel stay hidden
 * meanwhile. When a task ends, its result is noted in the conversation and, after a short pause,
 * the queue is asked to move on.
 */
import { AnimatePresence } from 'motion/react';
import { useEffect, useRef, useState } from 'react';
import type { Dicho } from '../../reglas/palabras/dicho.ts';
import { prepararNombres } from '../../reglas/palabras/resolverEntidad.ts';
import { useAtajo } from '../../state/atajos/atajosDePanel.ts';
import { conDescansos } from '../../state/conDescansos.ts';
import { enTiempoLibre } from '../../state/enTiempoLibre.ts';
import type { AccionIA } from '../../state/ia/tipos.ts';
import { useStore, useTiendaAhora } from '../../state/publicar/useStore.tsx';
import { DialogoGuiado } from '../../ui/compartido/guiado/DialogoGuiado.tsx';
import type {
  Candidato,
  DatosDeFlujo,
  FlujoGuiado,
  ResultadoFlujo,
} from '../../ui/compartido/guiado/tipos.ts';
import { noSeHizo } from '../../ui/compartido/guiado/tipos.ts';
import { capaDeArriba } from '../../ui/componentes/capas/pilaDeCapas.ts';
import { useEscape } from '../../ui/componentes/capas/useEscape.ts';
import { esCampoEditable } from '../../ui/componentes/comunes/campos.ts';
import { useChatAsistente } from '../charla/useChatAsistente.ts';
import { rechazoPorRegla } from '../despachador/abrirFlujo.ts';
import { despacharHerramienta } from '../despachador/despachar.ts';
import type { HerramientaMenu } from '../despachador/menu.datos.ts';
import { FLUJOS } from '../flujos/indice.ts';
import { Chat } from './Chat.tsx';
import { LoDeAlLado } from './LoDeAlLado.tsx';
import { MenuHerramientas } from './MenuHerramientas.tsx';
import { porQueNoPuede } from './permisoDeFlujo.ts';
import { volverAPreguntar } from './volverAPreguntar.ts';

const PEDIDO_DEMOSTRACION =
  'En una gráfica de dona colócame los productos que más se han vendido hoy, cuánta ganancia han dejado, y también dame los 5 productos que no se han vendido para nada.';

/** Lo que tarda en irse una tarea antes de que se abra la siguiente. */
const ENTRE_TAREAS_MS = 350;

/** En una ventana chica la tabla va encima del chat (`PanelAlLado.css`). */
const TAPA_EL_CHAT = '(max-width: 1099px)';

/**
 * All the dialog needs to start. With confirmar set the flow is only asking for a yes or no, which
 * also changes the wording when it is turned down.
 */
interface TareaAbierta {
  clave: string;
  flujo: FlujoGuiado;
  previo: DatosDeFlujo;
  opciones: readonly Candidato[];
  confirmar: boolean;
}

/** Cobra o escribe en otra parte: el Enter con que termine no puede ser el que autorice. */
const estaEnOtraCosa = (): boolean =>
  capaDeArriba() !== null || (esCampoEditable() && !document.activeElement?.closest('.chat-panel'));

/**
 * El chat con el asistente y lo que se abre desde él. No es una capa: con él abierto se sigue cobrando, y lo que se
 * escanea llega al ticket.
 */
export function Asistente({ abierto, abrir }: { abierto: boolean; abrir: (abierto: boolean) => void }) {
  const tienda = useTiendaAhora();
  const cajaAbierta = useStore((t) => t.caja.abierta);
  const [menu, setMenu] = useState(false);
  const [tarea, setTarea] = useState<TareaAbierta | null>(null);
  /** La respuesta llegó mientras la persona hacía otra cosa: se abre cuando vuelva al chat. */
  const [porAtender, setPorAtender] = useState<{ pedida: TareaAbierta; quitarAviso: () => void } | null>(
    null,
  );
  // Kept here because Chat unmounts when the panel closes, and in a ref so that typing redraws
  // nothing.
  const borrador = useRef('');

  /** Por aquí pasa cada herramienta, la pida el modelo o el menú. */
  const despachar = (accion: AccionIA, dicho: Dicho | null) => {
    const pedido = despacharHerramienta(tienda(), accion, { dicho });
    // The rules are checked before the dialog opens, with the data known so far. The dialog gets
    // the same check through impedimento, since its data may have changed by then.
    const impedimento = 'flujo' in pedido ? porQueNoPuede(tienda(), pedido.flujo, pedido.previo) : null;
    const resultado = impedimento ? rechazoPorRegla(impedimento) : pedido;
    const flujo = 'flujo' in resultado && FLUJOS.get(resultado.flujo);
    if (flujo) {
      const { previo, opciones, motivo } = resultado;
      // The time makes the key differ between two openings of the same flow, so the dialog mounts
      // afresh instead of keeping the earlier answers.
      const clave = `${flujo.id}-${Date.now()}`;
      const pedida = { clave, flujo, previo, opciones, confirmar: motivo === 'confirmar' };
      // Only requests that come with something said can wait. The menu passes null, so its choices
      // open at once even if a field elsewhere has the focus.
      if (dicho && estaEnOtraCosa()) {
        const quitarAviso = tienda().toast(
          'El asistente ya tiene lo que pediste. Vuelve a él cuando puedas.',
        );
        setPorAtender({ pedida, quitarAviso });
      } else {
        setTarea(pedida);
        setMenu(false);
        abrir(true);
      }
    }
    return resultado;
  };
  const charla = useChatAsistente(despachar);
  const { avanzarCola } = charla;

  useEffect(() => {
    if (!abierto) return;
    // Warms up the product names in idle time. Closing the panel both cancels a start still
    // pending and makes sigue false, so work already under way can stop at its next rest.
    let sigue = true;
    // Primero se ve el panel.
    const dejar = enTiempoLibre(() => void conDescansos(prepararNombres(tienda().productos), () => sigue));
    return () => {
      sigue = false;
      dejar();
    };
  }, [abierto, tienda]);

  const enTarea = tarea !== null;
  useEffect(() => {
    if (enTarea) return;
    // Runs on mount and each time a task closes. If another task opens within the 350 ms, the
    // cleanup drops the timer and the queue waits for that one to end.
    const reloj = setTimeout(avanzarCola, ENTRE_TAREAS_MS);
    return () => clearTimeout(reloj);
  }, [enTarea, avanzarCola]);

  // Peels off one thing per Escape: first the menu, then a table that covers the chat, last the
  // panel. With a table open in a 1000 px window, the first Escape closes the table and the second
  // the chat; at 1200 px the table covers nothing and the first one closes the chat.
  const cerrarLoDeEncima = () => {
    if (menu) setMenu(false);
    else if (charla.estado.ahora().tablaAbierta && matchMedia(TAPA_EL_CHAT).matches) {
      charla.cerrarTabla();
      volverAPreguntar();
    } else abrir(false);
  };
  useEscape(abierto && !enTarea, cerrarLoDeEncima);
  useAtajo('demostracion-ia', () => {
    setTarea(null);
    setMenu(false);
    abrir(true);
    void charla.enviarTexto(PEDIDO_DEMOSTRACION);
  });

  // Called whenever focus enters or moves within the chat, so with nothing waiting it has to do
  // nothing.
  const atender = () => {
    if (!porAtender) return;
    porAtender.quitarAviso();
    setTarea(porAtender.pedida);
    setPorAtender(null);
    setMenu(false);
  };
  // Finishing and cancelling both end here. Clearing the task is also what starts the pause before
  // the queue moves on.
  const terminarTarea = (resultado: ResultadoFlujo) => {
    setTarea(null);
    charla.anotarResultado(resultado);
  };
  // A menu choice has no call id and nothing said. Its arguments are copied, so the shared
  // catalogue entry is not the object handed on.
  const elegir = ({ herramienta, argumentos }: HerramientaMenu) => {
    const resultado = despachar({ herramienta, argumentos: { ...argumentos }, id: null }, null);
    // A flow reports later, through terminarTarea. Noting it here as well would put it in the
    // conversation before it had happened.
    if ('flujo' in resultado) return;
    setMenu(false);
    charla.anotarResultado(resultado);
  };

  return (
    <>
      {tarea && (
        <DialogoGuiado
          key={tarea.clave}
          flujo={tarea.flujo}
          previo={tarea.previo}
          opciones={tarea.opciones}
          confirmar={tarea.confirmar}
          impedimento={(datos) => porQueNoPuede(tienda(), tarea.flujo.id, datos)}
          onTerminar={terminarTarea}
          onCancelar={() =>
            terminarTarea(
              noSeHizo(
                tarea.confirmar ? 'Rechazaste el cambio: no se tocó nada.' : 'Cancelado: no se guardó nada.',
              ),
            )
          }
        />
      )}
      <LoDeAlLado charla={charla} aLaVista={abierto && !enTarea && !menu} />
      <AnimatePresence>
        {abierto && menu && !enTarea && (
          <MenuHerramientas
            charla={charla}
            cajaAbierta={cajaAbierta}
            alElegir={elegir}
            alCerrar={() => setMenu(false)}
          />
        )}
      </AnimatePresence>
      <AnimatePresence>
        {abierto && (
          <Chat
            charla={charla}
            borrador={borrador}
            enTarea={enTarea}
            menu={menu}
            alTocarHerramientas={() => setMenu(!menu)}
            alEntrar={atender}
            onClose={() => abrir(false)}
          />
        )}
      </AnimatePresence>
    </>
  );
}
