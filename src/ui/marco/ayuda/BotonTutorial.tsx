import { iniciarTourDeSeccion, useHayTour, useTutorialActivo } from '../../../state/tutorial/tutorial.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconTutorial } from '../../componentes/iconos/iconos.ts';

/** Repite el recorrido con voz de una sección; sin recorrido no se dibuja. */
export function BotonTutorial({ modulo, soloIcono }: { modulo: string; soloIcono?: boolean }) {
  const hay = useHayTour(modulo);
  const activo = useTutorialActivo();
  if (!hay) return null;
  return (
    <Boton
      tipo="discreto"
      icono={IconTutorial}
      className="tut-boton"
      data-guia="tutorial"
      aria-label="Tutorial"
      title="Escuchar el tutorial de esta sección"
      // Mientras suena uno no obedece, pero no se apaga: a veces es justo lo alumbrado.
      aria-disabled={activo}
      onClick={() => iniciarTourDeSeccion(modulo, { repetir: true })}
    >
      {!soloIcono && 'Tutorial'}
    </Boton>
  );
}
