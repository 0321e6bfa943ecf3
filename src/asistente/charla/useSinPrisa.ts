import { useDeferredValue } from 'react';
import { useValorVivo } from '../../state/valorVivo.ts';
import type { Conversacion, EstadoDeConversacion } from './conversacion.ts';

/**
 * La conversación, para lo que puede esperar al siguiente cuadro: al abrir, primero se ve dónde escribir (null), y al
 * preguntar, primero se vacía el campo.
 */
export const useSinPrisa = ({ estado }: Conversacion): EstadoDeConversacion | null =>
  useDeferredValue(useValorVivo(estado), null);
