import { useEffect } from 'react';
import { EN_BANCO } from '../../state/banco.ts';
import {
  iniciarTourDeSeccion,
  ponerPerfilDeTutorial,
  tourVisto,
  useHayTour,
  useTutorialActivo,
} from '../../state/tutorial/tutorial.ts';
import { hayCapaAbierta } from '../piezas/capas/hayCapaAbierta.ts';

const PRIMERA_ESPERA_MS = 1400;
const OTRA_ESPERA_MS = 1500;

/** La primera vez que alguien abre una sección, su recorrido empieza solo, cuando no estorba. */
export function useTourAutomatico(modulo: string, perfil: string | undefined, libre: boolean): void {
  const hay = useHayTour(modulo);
  const corriendo = useTutorialActivo();

  useEffect(() => {
    ponerPerfilDeTutorial(perfil);
    if (EN_BANCO || !libre || corriendo || !hay || tourVisto(modulo)) return;
    const intentar = () => {
      if (hayCapaAbierta('guia-aro')) reloj = setTimeout(intentar, OTRA_ESPERA_MS);
      else if (document.querySelector(`.page[data-pagina="${modulo}"]`)) iniciarTourDeSeccion(modulo);
    };
    let reloj = setTimeout(intentar, PRIMERA_ESPERA_MS);
    return () => clearTimeout(reloj);
  }, [modulo, perfil, libre, corriendo, hay]);
}
