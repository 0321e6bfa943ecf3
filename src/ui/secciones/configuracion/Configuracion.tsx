import { PantallaActualizaciones } from './actualizaciones/PantallaActualizaciones.tsx';
import { ConfigAparatos } from './aparatos/ConfigAparatos.tsx';
import { PantallaRespaldos } from './respaldos/PantallaRespaldos.tsx';

export const Configuracion = () => (
  <>
    <ConfigAparatos />
    <PantallaRespaldos />
    <PantallaActualizaciones />
  </>
);
