import { Fragment, useEffect, useLayoutEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { abreSinEscribir } from '../reglas/configuracion/atajos.ts';
import { movimientoReducido } from '../state/apariencia/rendimientoVivo.ts';
import { cancelarGuia, TIEMPOS_DE_GUIA, useGuia } from '../state/guia.ts';
import { useTiendaAhora } from '../state/publicar/useStore.tsx';
import { EnPantalla } from '../ui/componentes/capas/EnPantalla.ts';
import { useEnLaPila } from '../ui/componentes/capas/pilaDeCapas.ts';
import { Tecla } from '../ui/componentes/controles/Boton.tsx';
import { IconCheck } from '../ui/componentes/iconos/iconos.ts';
import { seguirAro } from './guia/aro.ts';
import { cuidarCamino } from './guia/cuidarCamino.ts';
import './guia/Guia.css';

/** Mientras el guía camina: la sombra, el aro sobre lo que señala y, arriba, por dónde va. */
export function CapaDeGuia() {
  const { activo, saliendo, ruta, paso, rotulo, clic } = useGuia();

  const tienda = useTiendaAhora();
  const camina = activo && !saliendo;
  const velo = useRef<HTMLDivElement>(null);
  useEnLaPila(camina, { capa: velo });
  useEffect(() => {
    if (camina) return cuidarCamino((tecla) => abreSinEscribir(tienda().config.atajos, tecla));
  }, [camina, tienda]);

  if (!activo) return null;
  return createPortal(
    <div className="guia" data-saliendo={saliendo || undefined}>
      <EnPantalla cosa="guia" />
      <div ref={velo} className="velo-de-tienda guia-velo" inert={saliendo} onPointerDown={cancelarGuia} />
      <Aro rotulo={rotulo} clic={clic} />
      {ruta.length > 0 && (
        <div className="guia-ruta" role="status" aria-live="polite">
          <EnPantalla cosa="ruta" />
          {ruta.map((nombre, i) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: dos pasos pueden llamarse igual, y no cambian de lugar
            <Fragment key={i}>
              {i > 0 && (
                <span className="guia-sep" aria-hidden="true">
                  ›
                </span>
              )}
              <span
                className="guia-paso"
                data-hecho={i < paso || undefined}
                data-ahora={i === paso || undefined}
              >
                {i < paso && <IconCheck size={16} />}
                {nombre}
              </span>
            </Fragment>
          ))}
          <span className="guia-esc">
            <Tecla>Esc</Tecla> para detener
          </span>
        </div>
      )}
    </div>,
    document.body,
  );
}

/** Lo que el aro deja libre alrededor de lo que señala. */
const AIRE = 5;
/** Con menos lugar arriba, el letrero va abajo. */
const LUGAR_ARRIBA = 80;
const ORILLA = 10;

/** El letrero va centrado sobre el aro, pero no se sale de la ventana. */
function acomodarLetrero(letrero: HTMLElement | null, centro: number): void {
  if (!letrero) return;
  const margen = letrero.offsetWidth / 2 + ORILLA;
  const dentro = Math.min(Math.max(centro, margen), innerWidth - margen);
  letrero.style.setProperty('--corrido', `${dentro - centro}px`);
}

/** Su lugar cambia en cada cuadro: se escribe directo, sin volver a dibujar. */
function Aro({ rotulo, clic }: { rotulo: string; clic: number }) {
  const aro = useRef<HTMLDivElement>(null);
  const letrero = useRef<HTMLSpanElement>(null);
  const centro = useRef(0);

  useLayoutEffect(
    () =>
      seguirAro(({ x, y, w, h }, alInstante) => {
        const { style, dataset } = aro.current!;
        const cerrado = w === 0 && h === 0;
        const aire = cerrado ? 0 : AIRE;
        const salta = alInstante || !style.width || movimientoReducido();
        style.transitionDuration = salta ? '0ms' : `${TIEMPOS_DE_GUIA.vuelo}ms`;
        style.translate = `${x - aire}px ${y - aire}px`;
        style.width = `${w + 2 * aire}px`;
        style.height = `${h + 2 * aire}px`;
        dataset.cerrado = String(cerrado);
        dataset.abajo = String(y < LUGAR_ARRIBA);
        centro.current = x + w / 2;
        acomodarLetrero(letrero.current, centro.current);
      }),
    [],
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: otro letrero tiene otro ancho
  useLayoutEffect(() => acomodarLetrero(letrero.current, centro.current), [rotulo]);

  return (
    <div ref={aro} className="guia-aro" aria-hidden="true">
      {clic > 0 && <span key={clic} className="guia-clic" />}
      {rotulo && (
        <span ref={letrero} className="guia-tag">
          {rotulo}
        </span>
      )}
    </div>
  );
}
