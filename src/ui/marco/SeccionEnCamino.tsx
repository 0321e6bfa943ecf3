import { Vacio } from '../piezas/datos/Vacio.tsx';

/** Lo que se ve en una sección mientras su pantalla no llega. */
export const SeccionEnCamino = () => (
  <Vacio title="Esta parte está en camino">Muy pronto vas a poder usarla.</Vacio>
);
