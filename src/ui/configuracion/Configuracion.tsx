/*
 * Draws the backups screen first and the updates screen below it, passing no props to either.
 */
import { PantallaActualizaciones } from './actualizaciones/PantallaActualizaciones';
import { PantallaRespaldos } from './respaldos/PantallaRespaldos';

export const Configuracion = () => (
  <>
    <PantallaRespaldos />
    <PantallaActualizaciones />
  </>
);
