import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import { useDeferredValue, useEffect, useRef, useState } from 'react';
import type { Dicho } from '../../reglas/palabras/dicho.ts';
import { prepararNombres } from '../../reglas/palabras/resolverEntidad.ts';
import { useAtajo } from '../../state/atajos/atajosDePanel.ts';
import type { AccionIA } from '../../state/ia/tipos.ts';
import { porTurnos } from '../../state/porTurnos.ts';
import { useStore, useTiendaAhora } from '../../state/publicar/useStore.tsx';
import { EnPantalla } from '../../ui/piezas/capas/EnPantalla.ts';
import { hayCapaAbierta } from '../../ui/piezas/capas/hayCapaAbierta.ts';
import { useEscape } from '../../ui/piezas/capas/useEscape.ts';
import { esCampoEditable } from '../../ui/piezas/comunes/campos.ts';
import { Boton } from '../../ui/piezas/controles/Boton.tsx';
import { IconList, IconTrash, IconX } from '../../ui/piezas/iconos/iconos.ts';
import { RESORTE } from '../../ui/piezas/movimiento/presets.datos.ts';
import { DialogoGuiado } from '../../ui/temas/guiado/DialogoGuiado.tsx';
import type { Candidato, DatosDeFlujo, FlujoGuiado, ResultadoFlujo } from '../../ui/temas/guiado/tipos.ts';
import { noSeHizo } from '../../ui/temas/guiado/tipos.ts';
import { ETIQUETAS_ESTADO } from '../charla/fases.datos.ts';
import { useChatAsistente } from '../charla/useChatAsistente.ts';
import { despacharHerramienta } from '../despachador/despachar.ts';
import { GRUPOS_HERRAMIENTAS, type HerramientaMenu } from '../despachador/menu.datos.ts';
import { FLUJOS } from '../flujos/indice.ts';
import { CampoDePregunta } from './CampoDePregunta.tsx';
import { EstrellaAsistente, type ModoDeEstrella } from './EstrellaAsistente.tsx';
import { Bienvenida, Historial } from './Historial.tsx';
import { MenuHerramientas } from './MenuHerramientas.tsx';
import { PanelMesa } from './PanelMesa.tsx';
import { PanelTabla } from './PanelTabla.tsx';
import './Asistente.css';

const CUANTAS_HERRAMIENTAS = GRUPOS_HERRAMIENTAS.flatMap(({ herramientas }) => herramientas).length;

const PEDIDO_DEMOSTRACION =
  'En una gráfica de dona colócame los productos que más se han vendido hoy, cuánta ganancia han dejado, y también dame los 5 productos que no se han vendido para nada.';

/** Lo que tarda en irse una tarea antes de que se abra la siguiente. */
const ENTRE_TAREAS_MS = 350;

/** En una ventana chica la tabla va encima del chat (`PanelAlLado.css`). */
const TAPA_EL_CHAT = '(max-width: 1099px)';

interface TareaAbierta {
  clave: string;
  flujo: FlujoGuiado;
  previo: DatosDeFlujo;
  opciones: readonly Candidato[];
  confirmar: boolean;
}

/** Cobra o escribe en otra parte: el Enter con que termine no puede ser el que autorice. */
const estaEnOtraCosa = (): boolean =>
  hayCapaAbierta() || (esCampoEditable() && !document.activeElement?.closest('.chat-panel'));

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
  const [porAtender, setPorAtender] = useState<TareaAbierta | null>(null);
  const borrador = useRef('');

  /** Por aquí pasa cada herramienta, la pida el modelo o el menú. */
  const despachar = (accion: AccionIA, dicho: Dicho | null) => {
    const resultado = despacharHerramienta(tienda(), accion, { dicho });
    const flujo = 'flujo' in resultado && FLUJOS.get(resultado.flujo);
    if (flujo) {
      const { previo, opciones, motivo } = resultado;
      const clave = `${flujo.id}-${Date.now()}`;
      const pedida = { clave, flujo, previo, opciones, confirmar: motivo === 'confirmar' };
      if (dicho && estaEnOtraCosa()) {
        setPorAtender(pedida);
        tienda().toast('El asistente ya tiene lo que pediste. Vuelve a él cuando puedas.');
      } else {
        setTarea(pedida);
        setMenu(false);
        abrir(true);
      }
    }
    return resultado;
  };
  const chat = useChatAsistente(despachar);
  const { avanzarCola, ocupado } = chat;

  useEffect(() => {
    if (!abierto) return;
    let sigue = true;
    void porTurnos(prepararNombres(tienda().productos), () => sigue);
    return () => {
      sigue = false;
    };
  }, [abierto, tienda]);

  const enTarea = tarea !== null;
  useEffect(() => {
    if (enTarea) return;
    const reloj = setTimeout(avanzarCola, ENTRE_TAREAS_MS);
    return () => clearTimeout(reloj);
  }, [enTarea, avanzarCola]);

  const cerrarLoDeEncima = () => {
    if (menu) setMenu(false);
    else if (chat.tablaAbierta && matchMedia(TAPA_EL_CHAT).matches) chat.cerrarTabla();
    else abrir(false);
  };
  useEscape(abierto && !enTarea, cerrarLoDeEncima);
  useAtajo('demostracion-ia', () => {
    setTarea(null);
    setMenu(false);
    abrir(true);
    void chat.enviarTexto(PEDIDO_DEMOSTRACION);
  });

  const atender = () => {
    if (!porAtender) return;
    setTarea(porAtender);
    setPorAtender(null);
    setMenu(false);
  };
  const terminarTarea = (resultado: ResultadoFlujo) => {
    setTarea(null);
    chat.anotarResultado(resultado);
  };
  const elegir = ({ herramienta, argumentos }: HerramientaMenu) => {
    const resultado = despachar({ herramienta, argumentos: { ...argumentos }, id: null }, null);
    if ('flujo' in resultado) return;
    setMenu(false);
    chat.anotarResultado(resultado);
  };

  // Al preguntar, el campo se vacía en el acto; lo demás puede esperar al siguiente cuadro.
  const mensajes = useDeferredValue(chat.mensajes);
  const modo = useDeferredValue<ModoDeEstrella>(
    chat.fase === 'armando' ? 'armando' : ocupado ? 'activa' : 'quieta',
  );
  const estado = ocupado ? 'pensando' : 'espera';
  return (
    <>
      {tarea && (
        <DialogoGuiado
          key={tarea.clave}
          flujo={tarea.flujo}
          previo={tarea.previo}
          opciones={tarea.opciones}
          confirmar={tarea.confirmar}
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
      <AnimatePresence mode="wait">
        {abierto && !enTarea && !menu && chat.mesaAbierta && (
          <PanelMesa key={chat.mesaAbierta.id} mesa={chat.mesaAbierta} alCerrar={chat.cerrarMesa} />
        )}
        {abierto && !enTarea && !menu && chat.tablaAbierta && (
          <PanelTabla key="tabla" {...chat.tablaAbierta} alCerrar={chat.cerrarTabla} />
        )}
      </AnimatePresence>
      <AnimatePresence>
        {abierto && menu && !enTarea && (
          <MenuHerramientas
            cajaAbierta={cajaAbierta}
            deshabilitado={ocupado}
            alElegir={elegir}
            alCerrar={() => setMenu(false)}
          />
        )}
      </AnimatePresence>
      <AnimatePresence>
        {abierto && (
          <m.div
            className="chat-panel"
            role="dialog"
            aria-label="Asistente de Tarvi"
            data-guiado={enTarea || undefined}
            onFocusCapture={atender}
            initial={{ opacity: 0, transform: 'translateX(28px) scale(0.985)' }}
            animate={{
              opacity: 1,
              transform: 'translateX(0px) scale(1)',
              transition: RESORTE,
              transitionEnd: { transform: 'none' },
            }}
            exit={{ opacity: 0, transform: 'translateX(20px) scale(0.99)', transition: { duration: 0.14 } }}
          >
            <EnPantalla cosa="asistente" />
            <header>
              <EstrellaAsistente tamano={20} modo={modo} />
              <div>
                <h3>Asistente</h3>
                <small>Pregúntale por tu negocio</small>
              </div>
              <span className="chat-estado" role="status" data-estado={estado}>
                {ETIQUETAS_ESTADO[estado]}
              </span>
              <Boton
                tipo="mini"
                icono={IconX}
                nombre="Cerrar"
                title="Cerrar (Esc)"
                onClick={() => abrir(false)}
              />
            </header>
            <Boton
              className="chat-herramientas"
              icono={IconList}
              aria-expanded={menu}
              disabled={enTarea}
              onClick={() => setMenu(!menu)}
            >
              Herramientas <small>{CUANTAS_HERRAMIENTAS}</small>
            </Boton>
            {mensajes.length > 0 ? (
              <Historial mensajes={mensajes} fase={chat.fase} modo={modo} alIr={chat.irA} />
            ) : (
              <Bienvenida apagada={ocupado || enTarea} alPreguntar={chat.enviarTexto} />
            )}
            <footer>
              <CampoDePregunta
                borrador={borrador}
                enTarea={enTarea}
                ocupado={ocupado}
                sinFoco={menu}
                alEnviar={chat.enviarTexto}
              />
              {mensajes.length > 0 && (
                <Boton
                  tipo="renglon-discreto"
                  icono={IconTrash}
                  title="Empezar de cero"
                  onClick={chat.limpiarConversacion}
                >
                  Empezar de cero
                </Boton>
              )}
            </footer>
          </m.div>
        )}
      </AnimatePresence>
    </>
  );
}
