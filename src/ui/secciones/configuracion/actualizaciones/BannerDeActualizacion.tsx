/*
 * Shows the offered version above the section and carries one tap through download and
 * installation. The tap records a request for that version; when the phase reaches 'lista', an
 * effect consumes the request and installs, unless a window is open. Phase, request and
 * postponement live in the shared update state, so the banner only reads them and calls its
 * actions. The inner component turns the phase into a message and a button, and keeps just whether
 * the notes are unfolded.
 */
import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import { useEffect, useState } from 'react';
import type { FaseActualizacion, VersionNueva } from '../../../../base/tipos/actualizaciones.ts';
import {
  type Actualizaciones,
  buscarActualizacion,
  olvidarPedidoDeInstalacion,
  pedirInstalacion,
  posponerAvisoDeActualizacion,
  useActualizaciones,
  useAvisoDeActualizacion,
} from '../../../../state/actualizaciones/actualizaciones.ts';
import { capaDeArriba } from '../../../componentes/capas/pilaDeCapas.ts';
import { salirDelPrograma } from '../../../componentes/capas/salirDelPrograma.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Barra } from '../../../componentes/datos/Datos.tsx';
import { IconChevron, IconDescargar, IconX } from '../../../componentes/iconos/iconos.ts';
import { CURVA_PRINCIPAL } from '../../../componentes/movimiento/presets.datos.ts';
import { tamanoDelInstalador } from './formatos.ts';
import { ListasDeCambios } from './ListasDeCambios.tsx';
import { useInstalar } from './useInstalar.ts';
import './BannerDeActualizacion.css';

const CON_BANNER: readonly FaseActualizacion[] = [
  'buscando',
  'disponible',
  'descargando',
  'lista',
  'instalando',
  'error',
];
const NOVEDADES = 'Conoce sus novedades y mejoras. Tus datos no se tocan: solo cambia el programa.';

/** Ofrece la versión nueva arriba de la sección, sin taparla; con un toque la baja y la instala cuando se pueda. */
export function BannerDeActualizacion() {
  const estado = useActualizaciones();
  const { pedida, ocultaHasta } = useAvisoDeActualizacion();
  const { impedimento, instalando, instalar } = useInstalar();
  const { fase, nueva } = estado;

  // True only if the ready version is the very one requested: a request for 1.1.0 does not install
  // 1.2.0. Without a request, the banner stays on 'lista' and waits for the button.
  const leToca = fase === 'lista' && nueva !== null && pedida === nueva.version && !instalando;
  // biome-ignore lint/correctness/useExhaustiveDependencies: se decide una vez, al quedar lista
  useEffect(() => {
    if (!leToca) return;
    // The request is spent before deciding whether to install. If an open window stops it now,
    // closing that window later does not restart the program by surprise.
    olvidarPedidoDeInstalacion();
    // Con una ventana abierta hay algo a medio escribir: que decida la persona.
    if (!capaDeArriba()) void instalar();
  }, [leToca]);

  // A postponed banner stays hidden until ocultaHasta, except while installing, when the program
  // is about to close and the person has to know. Keeping the null check inside this constant lets
  // TypeScript treat nueva as present in the JSX below.
  const visible =
    nueva !== null && CON_BANNER.includes(fase) && (fase === 'instalando' || ocultaHasta <= Date.now());
  return (
    <AnimatePresence>
      {visible && (
        <Banner
          estado={estado}
          nueva={nueva}
          impedimento={impedimento}
          instalando={instalando}
          alInstalar={instalar}
        />
      )}
    </AnimatePresence>
  );
}

interface PropiedadesDeBanner {
  /**
   * Passed whole because error and progreso matter only in some phases.
   */
  estado: Actualizaciones;
  nueva: VersionNueva;
  /**
   * The reason it cannot be installed now, already worded for the screen, or null when nothing
   * prevents it.
   */
  impedimento: string | null;
  instalando: boolean;
  alInstalar: () => void;
}

function Banner({ estado, nueva, impedimento, instalando, alInstalar }: PropiedadesDeBanner) {
  const { fase, error, progreso } = estado;
  const [conNotas, setConNotas] = useState(false);
  // Rounded down so that 99.9 reads as 99 and 100 appears only at the end. Before the first
  // progress report it is 0.
  const porcentaje = Math.floor(progreso?.porcentaje ?? 0);
  // Empty when the size is zero, and then the button says just 'Instalar' without the separator.
  const peso = tamanoDelInstalador(nueva.descarga);
  const ofrecer = { texto: peso ? `Instalar · ${peso}` : 'Instalar', tocar: () => void pedirInstalacion() };

  // Phases without an entry, 'disponible' and 'buscando', fall back to NOVEDADES. An impediment
  // replaces the ready message, and an error with an empty message also gets the general text,
  // which is why it uses ||.
  const textos: Partial<Record<FaseActualizacion, string>> = {
    descargando: `Descargando… ${porcentaje} %. Puedes seguir vendiendo mientras tanto.`,
    lista: impedimento ?? 'Lista para instalar. Tarvi se cierra y vuelve a abrir solo en un momento.',
    instalando: 'Instalando… Tarvi se cerrará y volverá a abrir solo.',
    error: error?.mensaje || 'La descarga no terminó. Vuelve a intentarlo.',
  };
  // A phase missing here, such as 'instalando', draws no button. While searching, the offer keeps
  // its label but is disabled, so the banner does not change shape during a check.
  const botones: Partial<
    Record<FaseActualizacion, { texto: string; apagado?: boolean; tocar?: () => void }>
  > = {
    disponible: ofrecer,
    buscando: { ...ofrecer, apagado: true },
    descargando: { texto: 'Descargando…', apagado: true },
    lista: {
      texto: 'Instalar y reiniciar',
      apagado: impedimento !== null || instalando,
      // Unlike the automatic path, a tap is allowed with a window open: salirDelPrograma asks
      // about unsaved text first and receives the install as the step to follow.
      tocar: () => salirDelPrograma(alInstalar),
    },
    error: { texto: 'Reintentar', tocar: () => void buscarActualizacion() },
  };
  const boton = botones[fase];
  // In 'lista' the message is a warning only when something blocks the install. The attribute is
  // left out entirely when false, so CSS can select by its presence.
  const advierte = fase === 'error' || (fase === 'lista' && impedimento !== null);

  return (
    <m.aside
      role="status"
      aria-live="polite"
      className="actualizacion"
      data-fase={fase}
      initial={{ opacity: 0, transform: 'translateY(-10px)' }}
      animate={{ opacity: 1, transform: 'translateY(0px)' }}
      exit={{ opacity: 0, transform: 'translateY(-10px)' }}
      transition={{ duration: 0.22, ease: CURVA_PRINCIPAL }}
    >
      <div className="actualizacion-linea">
        <IconDescargar size={20} />
        <p>
          <strong>Nueva actualización · Tarvi {nueva.version}</strong>
          <span data-advierte={advierte || undefined}>{textos[fase] ?? NOVEDADES}</span>
        </p>
        {fase !== 'instalando' && (
          <Boton tipo="renglon-discreto" aria-expanded={conNotas} onClick={() => setConNotas(!conNotas)}>
            {conNotas ? 'Ocultar' : 'Ver novedades'}
            <IconChevron size={16} />
          </Boton>
        )}
        {boton && (
          <Boton tipo="renglon" disabled={boton.apagado} onClick={boton.tocar}>
            {boton.texto}
          </Boton>
        )}
        {fase !== 'instalando' && (
          <Boton
            tipo="mini"
            icono={IconX}
            title="Recordármelo en 10 minutos"
            aria-label="Ocultar el aviso por 10 minutos"
            onClick={() => {
              // Fold the notes too, so they are not still open if the banner comes back before
              // this component has left the screen.
              setConNotas(false);
              posponerAvisoDeActualizacion();
            }}
          />
        )}
      </div>
      {fase === 'descargando' && <Barra nivel={porcentaje / 100} grueso={3} />}
      {conNotas && fase !== 'instalando' && <Novedades nueva={nueva} />}
    </m.aside>
  );
}

/**
 * A version marked as not visible shows the general sentence even if it brings notes.
 */
function Novedades({ nueva: { visible, notas } }: { nueva: VersionNueva }) {
  if (!visible || !notas) {
    return <div className="actualizacion-notas">Mejoras internas de funcionamiento y estabilidad.</div>;
  }
  return (
    <div className="actualizacion-notas">
      {notas.titulo && <strong>{notas.titulo}</strong>}
      <ListasDeCambios notas={notas} titulos={['Lo nuevo', 'Lo que se arregló']} />
    </div>
  );
}
