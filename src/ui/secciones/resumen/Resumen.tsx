import { SeccionEnCamino } from '../../marco/SeccionEnCamino';
import { PonteAlCorriente } from './PonteAlCorriente';

export const Resumen = () => (
  <>
    <PonteAlCorriente />
    <SeccionEnCamino />
  </>
);
