/*
 * Offers the pending requests as a searchable list, and only while the derived request is null. An
 * id that is no longer pending derives to null as well, so the question comes back instead of
 * acting on a stale choice.
 */
import { ElegirDeLista } from '../../ui/compartido/guiado/campos/Buscadores.tsx';
import type { PasoFlujo } from '../../ui/compartido/guiado/tipos.ts';
import type { DatosSolicitud, SolicitudDerivada } from './solicitud.ts';

export const PASOS_SOLICITUD: readonly PasoFlujo<DatosSolicitud, SolicitudDerivada>[] = [
  {
    id: 'pedido',
    titulo: '¿Cuál quitas?',
    ayuda: 'Lo que pidieron los clientes y no había.',
    aplica: (_, { s }) => !s,
    completo: (_, { s }) => s !== null,
    Campo: ({ datos, set, d: { lista }, opciones }) => (
      <ElegirDeLista
        clave="solicitudId"
        lista={lista}
        candidatos={opciones}
        vacio="No encontré ninguno con ese nombre."
        detalle={({ veces }) => `Lo pidieron ${veces > 1 ? `${veces} veces` : '1 vez'}`}
        datos={datos}
        set={set}
      />
    ),
  },
];
