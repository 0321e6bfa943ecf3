import { useLayoutEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { EN_BANCO } from '../state/banco.ts';
import { ponerRecorridos, useTutorial } from '../state/tutorial/tutorial.ts';
import { Barra } from './capa/Barra.tsx';
import { Dedo } from './capa/Dedo.tsx';
import { Luces } from './capa/Luces.tsx';
import { MANDOS } from './motor/corredor.ts';
import { correrExplicacion } from './motor/explicaciones.ts';
import { heredarProgreso, iniciarTour, vistoPor } from './progreso.ts';
import { hayTour } from './recorridos/indice.ts';
import { duracionDeFrase } from './voz/grabaciones.ts';
import './capa/Tutorial.css';

// Desde aquí cada sección sabe si tiene recorrido.
ponerRecorridos({
  hay: hayTour,
  vistoPor,
  heredar: heredarProgreso,
  iniciar: (modulo, perfil, opciones) => void iniciarTour(modulo, perfil, opciones),
  mandos: MANDOS,
});

// Para correrlos todos y ver qué dejan.
if (EN_BANCO)
  Object.assign(globalThis, { tutorialDelBanco: { iniciarTour, correrExplicacion, duracionDeFrase } });

/** Lo que se ve de un tutorial, encima de todo. */
export function CapaDeTutorial() {
  const { activo, clic } = useTutorial();
  return activo && createPortal(<Capa clic={clic} />, document.body);
}

function Capa({ clic }: { clic: number }) {
  const capa = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const suya = capa.current!;
    suya.showPopover?.();
    // Una lista que se despliega queda encima de todo: la capa se vuelve a poner sobre ella.
    const subir = (evento: Event) => {
      if (evento.target === suya || (evento as ToggleEvent).newState !== 'open') return;
      suya.hidePopover();
      suya.showPopover();
    };
    document.addEventListener('toggle', subir, true);
    return () => document.removeEventListener('toggle', subir, true);
  }, []);

  return (
    <div className="tut-capa" popover="manual" ref={capa}>
      <div className="tut-fondo">
        <div className="tut-velo velo-de-tienda" />
        <Luces />
      </div>
      {clic > 0 && <Dedo key={clic} />}
      <Barra />
    </div>
  );
}
