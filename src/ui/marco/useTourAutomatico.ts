import { useCallback, useEffect, useRef } from 'react';
import { EN_BANCO } from '../../state/banco.ts';
import { useLeFaltaNombre } from '../../state/dispositivos/dispositivosTienda.ts';
import { estadoDeGuia, suscribirGuia } from '../../state/guia.ts';
import { navegacionPendiente, suscribirNavegacion } from '../../state/navegacion/navegacion.ts';
import { useStore } from '../../state/publicar/useStore.tsx';
import {
  estadoTutorial,
  iniciarTourDeSeccion,
  mandosDelTutorial,
  ponerPerfilDeTutorial,
  suscribirTutorial,
  tourVisto,
  useHayTour,
  useTutorialActivo,
} from '../../state/tutorial/tutorial.ts';
import { estaEnPantalla } from '../componentes/capas/EnPantalla.ts';
import { capaDeArriba } from '../componentes/capas/pilaDeCapas.ts';
import { oirTeclas } from '../componentes/teclado/teclado.ts';

declare global {
  /** Quien prueba el programa no quiere que le hablen: solo empiezan los que pide. */
  var __TARVI_SIN_TOURS: boolean | undefined;
}

const PRIMERA_ESPERA_MS = 1400;
const OTRA_ESPERA_MS = 1500;

export interface Momento {
  /** La persona que entró. */
  perfil: string | undefined;
  esDueno: boolean;
  /** Nada tapa la tienda. */
  lista: boolean;
  cobroEnCurso: boolean;
}

/** Mientras quita lo que puso, a veces en la sección a la que regresa. */
const seEstaDeteniendo = (): boolean => {
  const { activo, detenido } = estadoTutorial();
  return activo && detenido;
};

/**
 * Contesta si desde que se abrió esta sección hay algo que atender: lo que el buscador encontró, lo que se tocó en otra,
 * un cliente con productos o lo que se escribe. También si aquí se detuvo un tutorial: quien lo corta no quiere oír otro.
 */
function useVinoPorAlgo(modulo: string, perfil: string | undefined, lista: boolean): () => boolean {
  const porAlgo = useRef('');
  const conProductos = useStore((t) => t.carrito.length > 0);
  // Lo que se escribe para entrar todavía no es de ninguna.
  const aqui = lista ? `${modulo} ${perfil}` : '';
  useEffect(() => {
    // Al salir se olvida: quien regresa por su cuenta ya tiene tiempo.
    if (porAlgo.current !== aqui) porAlgo.current = '';
    const mirar = () => {
      const { modulo: destino, nonce: _, ...que } = navegacionPendiente() ?? {};
      if (Object.keys(que).length > 0) porAlgo.current = `${destino} ${perfil}`;
      else if (conProductos || estadoDeGuia().activo || seEstaDeteniendo()) porAlgo.current = aqui;
    };
    mirar();
    const dejar = [suscribirGuia, suscribirNavegacion, suscribirTutorial].map((suscribir) =>
      suscribir(mirar),
    );
    dejar.push(
      oirTeclas('todas', () => {
        porAlgo.current = aqui;
      }),
    );
    return () => {
      for (const soltar of dejar) soltar();
    };
  }, [aqui, perfil, conProductos]);
  return useCallback(() => porAlgo.current === aqui, [aqui]);
}

/** La primera vez que alguien abre una sección, su recorrido empieza solo, cuando no estorba. */
export function useTourAutomatico(
  modulo: string,
  { perfil, esDueno, cobroEnCurso, ...momento }: Momento,
): void {
  // La ventana que pide el nombre puede tardar en llegar, y el recorrido no dejaría escribir en ella.
  const leFaltaNombre = useLeFaltaNombre();
  const lista = momento.lista && !leFaltaNombre;
  const hay = useHayTour(modulo);
  const corriendo = useTutorialActivo();
  const vinoPorAlgo = useVinoPorAlgo(modulo, perfil, lista);

  // Si llega otra persona, o algo que atender antes, el recorrido escribiría sus ejemplos ahí.
  const anterior = useRef(perfil);
  useEffect(() => {
    if (!lista || anterior.current !== perfil) mandosDelTutorial()?.detener();
    anterior.current = perfil;
  }, [lista, perfil]);

  const libre = lista && !cobroEnCurso;
  useEffect(() => {
    ponerPerfilDeTutorial(perfil, esDueno);
    if (EN_BANCO || !libre || corriendo || !hay || tourVisto(modulo)) return;
    const intentar = () => {
      if (globalThis.__TARVI_SIN_TOURS || vinoPorAlgo()) return;
      if (capaDeArriba() || estaEnPantalla('buscador')) reloj = setTimeout(intentar, OTRA_ESPERA_MS);
      else if (document.querySelector(`.page[data-pagina="${modulo}"]`)) iniciarTourDeSeccion(modulo);
    };
    let reloj = setTimeout(intentar, PRIMERA_ESPERA_MS);
    return () => clearTimeout(reloj);
  }, [modulo, perfil, esDueno, libre, corriendo, hay, vinoPorAlgo]);
}
