import { useCallback, useEffect, useRef } from 'react';
import { EN_BANCO } from '../../state/banco.ts';
import { estadoDeGuia, suscribirGuia } from '../../state/guia.ts';
import { navegacionPendiente, suscribirNavegacion } from '../../state/navegacion/navegacion.ts';
import { useTiendaAhora } from '../../state/publicar/useStore.tsx';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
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
import { estaEnPantalla } from '../piezas/capas/EnPantalla.ts';
import { capaDeArriba } from '../piezas/capas/pilaDeCapas.ts';
import { esCampoDeTexto } from '../piezas/comunes/campos.ts';
import { oirTeclas } from '../piezas/teclado/teclado.ts';

declare global {
  /** Quien prueba el programa no quiere que le hablen: solo empiezan los que pide. */
  var __TARVI_SIN_TOURS: boolean | undefined;
}

const PRIMERA_ESPERA_MS = 1400;
const OTRA_ESPERA_MS = 1500;

interface Momento {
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
 * Contesta si a esta sección se vino por algo: lo que el buscador encontró, o lo que se tocó en otra. Es lo que se quiere
 * ver, a veces con un cliente esperando. También si aquí se detuvo un tutorial: quien lo corta no quiere oír otro.
 */
function useVinoPorAlgo(modulo: string, perfil: string | undefined): () => boolean {
  const porAlgo = useRef('');
  const aqui = `${modulo} ${perfil}`;
  useEffect(() => {
    // Al salir se olvida: quien regresa por su cuenta ya tiene tiempo.
    if (porAlgo.current !== aqui) porAlgo.current = '';
    const mirar = () => {
      const { modulo: destino, nonce: _, ...que } = navegacionPendiente() ?? {};
      if (Object.keys(que).length > 0) porAlgo.current = `${destino} ${perfil}`;
      else if (estadoDeGuia().activo || seEstaDeteniendo()) porAlgo.current = aqui;
    };
    mirar();
    const dejar = [suscribirGuia, suscribirNavegacion, suscribirTutorial].map((suscribir) =>
      suscribir(mirar),
    );
    return () => {
      for (const soltar of dejar) soltar();
    };
  }, [aqui, perfil]);
  return useCallback(() => porAlgo.current === aqui, [aqui]);
}

/** Quien escribe o ya tiene productos de un cliente no se puede detener a oír: se espera a que termine. */
const estaAMedias = ({ carrito }: Pick<ValorTienda, 'carrito'>): boolean => {
  const { activeElement: enfocado } = document;
  return carrito.length > 0 || (esCampoDeTexto(enfocado) && enfocado.value !== '');
};

/** La primera vez que alguien abre una sección, su recorrido empieza solo, cuando no estorba. */
export function useTourAutomatico(modulo: string, { perfil, esDueno, lista, cobroEnCurso }: Momento): void {
  const hay = useHayTour(modulo);
  const corriendo = useTutorialActivo();
  const vinoPorAlgo = useVinoPorAlgo(modulo, perfil);
  const tienda = useTiendaAhora();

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
      const ocupada = capaDeArriba() || estaEnPantalla('buscador') || estaAMedias(tienda());
      if (ocupada) reloj = setTimeout(intentar, OTRA_ESPERA_MS);
      else if (document.querySelector(`.page[data-pagina="${modulo}"]`)) iniciarTourDeSeccion(modulo);
    };
    let reloj = setTimeout(intentar, PRIMERA_ESPERA_MS);
    // Entre una palabra y otra el campo está vacío un momento.
    const otraTecla = () => {
      clearTimeout(reloj);
      reloj = setTimeout(intentar, PRIMERA_ESPERA_MS);
    };
    const dejarDeOir = oirTeclas('todas', otraTecla);
    return () => {
      clearTimeout(reloj);
      dejarDeOir();
    };
  }, [modulo, perfil, esDueno, libre, corriendo, hay, vinoPorAlgo, tienda]);
}
