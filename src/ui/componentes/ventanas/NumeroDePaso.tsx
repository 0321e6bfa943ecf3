import { IconCheck } from '../iconos/iconos.ts';
import './NumeroDePaso.css';

/** Qué paso es, o una palomita si ya se contestó. */
export const NumeroDePaso = ({ paso, hecho }: { paso: number; hecho?: boolean }) => (
  <b className="numero-de-paso" data-hecho={hecho || undefined}>
    {hecho ? <IconCheck size={15} /> : paso}
  </b>
);
