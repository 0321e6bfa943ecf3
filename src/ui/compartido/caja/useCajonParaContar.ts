import { useEffect, useRef } from 'react';
import {
  abrirCajonDeDinero,
  cajonListo,
  hayPuenteAparatos,
  mensajeDeAparato,
} from '../../../state/aparatos/index.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { tutorialCorriendo } from '../../../state/tutorial/ejemplos.ts';

export interface OpcionesDelCajon {
  cajaAbierta: boolean;
  /** Deja escrito que el cajón se abrió sin vender. */
  registrar?: (motivo: 'corte') => unknown;
  avisar: (texto: string, tipo: 'bad') => void;
}

/** Abre el cajón una vez cada vez que se empieza a contar. */
export function useCajonParaContar(activo: boolean, opciones: OpcionesDelCajon): void {
  const ultimas = useRef(opciones);
  ultimas.current = opciones;

  useEffect(() => {
    const { cajaAbierta, registrar } = ultimas.current;
    const hayCajon = hayPuenteAparatos() && cajonListo();
    // Un tutorial enseña esta ventana sin que haya nada que contar.
    if (!activo || !cajaAbierta || !registrar || !hayCajon || tutorialCorriendo()) return;
    void abrirCajonDeDinero().then((resultado) => {
      if (resultado.ok) ultimas.current.registrar?.('corte');
      else {
        const porque = mensajeDeAparato(resultado);
        ultimas.current.avisar(`El cajón no abrió: ábrelo a mano para contar. ${porque}`, 'bad');
      }
    });
  }, [activo]);
}

export function useCajonAutomatico(activo: boolean): void {
  useCajonParaContar(
    activo,
    useStore((t) => ({
      cajaAbierta: t.caja.abierta,
      registrar: t.registrarAperturaCajon,
      avisar: t.toast,
    })),
  );
}
