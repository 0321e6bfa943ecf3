import { formatearPesos } from '../../../../base/formatos.ts';
import type { Venta } from '../../../../base/tipos/ventas.ts';
import { Rotulo } from '../../../piezas/dinero/Cifra.tsx';
import './CambioDeLaVenta.css';

/** Lo que hay que devolverle a quien acaba de pagar: se lee con el cajón ya abierto. */
export const CambioDeLaVenta = ({ venta: { cambio, recibido } }: { venta: Venta }) => (
  <div className="tk-cambio" role="status">
    <strong>Cambio</strong>{' '}
    <Rotulo tamano="cobro" tono="pos">
      {formatearPesos(cambio)}
    </Rotulo>{' '}
    <span>· pagó {formatearPesos(recibido)}</span>
  </div>
);
