import { useUltimoTicket } from '../../state/aparatos';

/** Los aparatos, como los usa el mostrador. Sin nada conectado no ofrece sus botones. */
export {
  abrirCajonDeDinero,
  aparatosAlCobrar,
  escucharBascula,
  type FallaAlCobrar,
  mensajeDeAparato,
  type PesoEnVivo,
  reimprimirUltimoTicket,
  useAparatosListos,
} from '../../state/aparatos';

/** Si hay una venta que volver a imprimir. */
export const useHayUltimoTicket = (): boolean => useUltimoTicket() !== null;
