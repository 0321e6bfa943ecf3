import { useEffect, useState } from 'react';
import { esRegistro } from '../../../../base/registro.ts';
import type { Pago } from '../../../../base/tipos/ventas.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { tomarBorrador } from '../../../../state/recuperacion/recuperado.ts';
import { anotarBorrador } from '../../../../state/recuperacion/registro.ts';

interface CobroAMedias {
  ticket: string;
  pagos: readonly Pago[];
  redondear: boolean;
}

/**
 * Lo que ya entró de un ticket, y si se redondea. Si la página se cae a medio cobro vuelve con él: el dinero ya está en
 * la caja, y cobrarlo otra vez sería cobrarlo doble.
 */
export function usePagosRecibidos(redondeoAuto: boolean) {
  // Con otros renglones u otro total ya es otro ticket.
  const ticket = useStore((t) => [t.totales.subtotalC, ...t.carrito.map(({ uid }) => uid)].join());
  const [inicial] = useState((): Omit<CobroAMedias, 'ticket'> => {
    const guardado = tomarBorrador('cobro');
    const esDeEste = esRegistro(guardado) && guardado.ticket === ticket;
    return esDeEste ? (guardado as unknown as CobroAMedias) : { pagos: [], redondear: redondeoAuto };
  });
  const [pagos, setPagos] = useState(inicial.pagos);
  const [redondear, setRedondear] = useState(inicial.redondear);

  // biome-ignore lint/correctness/useExhaustiveDependencies: el ticket no cambia desde que entra dinero hasta que se cobra
  useEffect(() => {
    if (pagos.length === 0) return;
    anotarBorrador('cobro', { ticket, pagos, redondear } satisfies CobroAMedias);
    return () => anotarBorrador('cobro');
  }, [pagos, redondear]);

  return { pagos, setPagos, redondear, setRedondear };
}
