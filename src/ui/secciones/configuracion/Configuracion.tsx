import { PantallaActualizaciones } from './actualizaciones/PantallaActualizaciones';
import { ConfigAparatos } from './aparatos/ConfigAparatos';
import { PantallaRespaldos } from './respaldos/PantallaRespaldos';

export const Configuracion = () => (
  <>
    <ConfigAparatos />
    <PantallaRespaldos />
    <PantallaActualizaciones />
  </>
);
