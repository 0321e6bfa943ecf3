import { useState } from 'react';
import { dispositivoLocal } from '../../../state/dispositivos/dispositivosTienda.ts';
import { tiendaGuardada } from '../../../state/nube/recordada.ts';
import { ComputadoraDesactivada } from './ComputadoraDesactivada.tsx';
import { NuevaComputadora } from './NuevaComputadora.tsx';

/** Lo que la tienda sabe de esta computadora: su nombre, si la desactivaron y qué le mandaron decir. */
export function EstaComputadora({ bloqueada }: { bloqueada: boolean }) {
  const tiendaId = tiendaGuardada();
  // Desde que se registra ya se le puede desactivar.
  const [, setRegistradas] = useState(0);
  if (!tiendaId) return null;
  const { id } = dispositivoLocal(tiendaId) ?? {};
  return (
    <>
      <NuevaComputadora
        key={tiendaId}
        tiendaId={tiendaId}
        bloqueada={bloqueada}
        alRegistrar={() => setRegistradas((n) => n + 1)}
      />
      {id && !bloqueada && <ComputadoraDesactivada key={id} tiendaId={tiendaId} />}
    </>
  );
}
