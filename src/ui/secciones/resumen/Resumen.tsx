import { SeccionEnCamino } from '../../marco/SeccionEnCamino.tsx';
import { PonteAlCorriente } from './PonteAlCorriente.tsx';

export const Resumen = () => (
  <>
    <PonteAlCorriente />
    <SeccionEnCamino />
  </>
);
