import * as m from 'motion/react-m';
import { lazy, Suspense, useEffect, useState } from 'react';
import { useAtajo } from '../state/atajos/atajosDePanel.ts';
import { enTiempoLibre } from '../state/enTiempoLibre.ts';
import { useStore } from '../state/publicar/useStore.tsx';
import { useTeclaDeAtajo } from '../ui/compartido/atajos/useTeclaDeAtajo.ts';
import { Tecla } from '../ui/componentes/controles/Boton.tsx';
import { IconChat } from '../ui/componentes/iconos/iconos.ts';
import { CURVA_PRINCIPAL } from '../ui/componentes/movimiento/presets.datos.ts';
import './PanelAsistente.css';

const Asistente = lazy(async () => ({ default: (await import('./panel/Asistente.tsx')).Asistente }));

/** Al abrir la tienda hay cosas más urgentes que cargar. */
const YA_SE_ASENTO_MS = 3000;

/** La puerta del asistente. Lo de adentro se carga al abrirlo o, si nadie lo abre, cuando la tienda ya se asentó. */
export function PanelAsistente() {
  const llegando = useStore((t) => t.llegando);
  const [abierto, setAbierto] = useState(false);
  const [cargado, setCargado] = useState(false);
  useEffect(() => {
    if (llegando) return;
    let dejar = () => {};
    const reloj = setTimeout(() => {
      dejar = enTiempoLibre(() => setCargado(true));
    }, YA_SE_ASENTO_MS);
    return () => {
      clearTimeout(reloj);
      dejar();
    };
  }, [llegando]);
  const abrir = (si: boolean) => {
    setAbierto(si);
    setCargado(true);
  };
  useAtajo('asistente', () => abrir(!abierto));

  return (
    // En su propio recuadro: suelto entre lo demás, abrirse haría revisar los estilos de toda la ventana.
    <div>
      {!abierto && <BotonDelAsistente alAbrir={() => abrir(true)} />}
      <Suspense>{cargado && <Asistente abierto={abierto} abrir={abrir} />}</Suspense>
    </div>
  );
}

/** Va en la barra de título: ahí nunca tapa "Cobrar". */
function BotonDelAsistente({ alAbrir }: { alAbrir: () => void }) {
  const tecla = useTeclaDeAtajo('asistente');
  return (
    <m.button
      type="button"
      className="chat-boton"
      title="Asistente de Tarvi"
      aria-label="Abrir el asistente"
      onClick={alAbrir}
      initial={{ opacity: 0, transform: 'translateY(12px)' }}
      animate={{ opacity: 1, transform: 'translateY(0px)', transitionEnd: { transform: 'none' } }}
      transition={{ duration: 0.32, ease: CURVA_PRINCIPAL }}
    >
      <IconChat />
      Chatbot
      {tecla && <Tecla>{tecla}</Tecla>}
    </m.button>
  );
}
