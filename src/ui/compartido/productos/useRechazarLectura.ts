import { useStore } from '../../../state/publicar/useStore.tsx';
import { pitidoDeError } from '../../componentes/lector/pitido.ts';

/** Dice por qué no sirvió un código. Suena: quien escanea no está mirando la pantalla. */
export function useRechazarLectura(): (motivo: string) => void {
  const toast = useStore((t) => t.toast);
  return (motivo) => {
    toast(motivo, 'bad');
    pitidoDeError();
  };
}
