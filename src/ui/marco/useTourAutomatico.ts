import { useEffect, useRef } from 'react';
import { EN_BANCO } from '../../state/banco.ts';
import {
  iniciarTourDeSeccion,
  mandosDelTutorial,
  ponerPerfilDeTutorial,
  tourVisto,
  useHayTour,
  useTutorialActivo,
} from '../../state/tutorial/tutorial.ts';
import { hayCapaAbierta } from '../piezas/capas/hayCapaAbierta.ts';

declare global {
  /** Quien prueba el programa no quiere que le hablen: solo empiezan los que pide. */
  var __TARVI_SIN_TOURS: boolean | undefined;
}

const PRIMERA_ESPERA_MS = 1400;
const OTRA_ESPERA_MS = 1500;

interface Momento {
  /** La persona que entró. */
  perfil: string | undefined;
  /** Nada tapa la tienda. */
  lista: boolean;
  cobroEnCurso: boolean;
}

/** La primera vez que alguien abre una sección, su recorrido empieza solo, cuando no estorba. */
export function useTourAutomatico(modulo: string, { perfil, lista, cobroEnCurso }: Momento): void {
  const hay = useHayTour(modulo);
  const corriendo = useTutorialActivo();

  // Si llega otra persona, o algo que atender antes, el recorrido escribiría sus ejemplos ahí.
  const anterior = useRef(perfil);
  useEffect(() => {
    if (!lista || anterior.current !== perfil) mandosDelTutorial()?.detener();
    anterior.current = perfil;
  }, [lista, perfil]);

  const libre = lista && !cobroEnCurso;
  useEffect(() => {
    ponerPerfilDeTutorial(perfil);
    if (EN_BANCO || !libre || corriendo || !hay || tourVisto(modulo)) return;
    const intentar = () => {
      if (globalThis.__TARVI_SIN_TOURS) return;
      if (hayCapaAbierta('guia-aro')) reloj = setTimeout(intentar, OTRA_ESPERA_MS);
      else if (document.querySelector(`.page[data-pagina="${modulo}"]`)) iniciarTourDeSeccion(modulo);
    };
    let reloj = setTimeout(intentar, PRIMERA_ESPERA_MS);
    return () => clearTimeout(reloj);
  }, [modulo, perfil, libre, corriendo, hay]);
}
