import type { CajonParaPagar } from '../../../reglas/proveedores/pagoDelPedido.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

/** Si se puede pagar con dinero del cajón, y con cuánto. */
export const useCajonParaPagar = (): CajonParaPagar =>
  useStore(({ caja, resumenCaja }) => ({
    cajaAbierta: caja.abierta,
    enCaja: caja.abierta ? resumenCaja.esperado : 0,
  }));
