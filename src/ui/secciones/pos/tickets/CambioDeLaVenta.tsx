import { formatearPesos } from '../../../../base/formatos.ts';
import type { Venta } from '../../../../base/tipos/ventas.ts';
import { efectivoEntregado } from '../../../../reglas/ventas/entregado.ts';
import { Rotulo } from '../../../componentes/dinero/Cifra.tsx';
import './CambioDeLaVenta.css';

/** Lo que hay que devolverle a quien acaba de pagar: se lee con el cajón ya abierto. */
export const CambioDeLaVenta = ({ venta }: { venta: Venta }) => (
  <div className="tk-cambio" role="status">
    <strong>Cambio</strong>{' '}
    <Rotulo tamano="cobro" tono="pos">
      {formatearPesos(venta.cambio)}
    </Rotulo>{' '}
    <span>· pagó {formatearPesos(efectivoEntregado(venta))}</span>
  </div>
);
