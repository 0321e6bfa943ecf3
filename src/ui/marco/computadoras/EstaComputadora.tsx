import { Fragment } from 'react';
import { useLeFaltaNombre } from '../../../state/dispositivos/dispositivosTienda.ts';
import { tiendaGuardada } from '../../../state/nube/recordada.ts';
import { ComputadoraDesactivada } from './ComputadoraDesactivada.tsx';
import { NuevaComputadora } from './NuevaComputadora.tsx';

/** Lo que la tienda sabe de esta computadora: su nombre, si la desactivaron y qué le mandaron decir. */
export function EstaComputadora({ bloqueada }: { bloqueada: boolean }) {
  const tiendaId = tiendaGuardada();
  const leFaltaNombre = useLeFaltaNombre();
  if (!tiendaId) return null;
  return (
    <Fragment key={tiendaId}>
      <NuevaComputadora tiendaId={tiendaId} bloqueada={bloqueada} />
      {/* Desde que se registra ya se le puede desactivar. */}
      {!leFaltaNombre && !bloqueada && <ComputadoraDesactivada tiendaId={tiendaId} />}
    </Fragment>
  );
}
