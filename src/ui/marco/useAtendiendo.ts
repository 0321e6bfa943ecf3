import { useEffect, useState } from 'react';
import { cobroAbierto } from '../../state/cobroAbierto.ts';
import { useStore } from '../../state/publicar/useStore.tsx';
import { useValorVivo } from '../../state/valorVivo.ts';

/** Lo que da tiempo a leer el cambio y entregarlo. */
const LEER_CAMBIO_MS = 10_000;

/** Hay un cliente pagando o esperando su cambio: lo que tape la tienda espera a que se vaya. */
export function useAtendiendo(): boolean {
  const { cobroEnCurso, sinTicket } = useStore((t) => ({
    cobroEnCurso: t.cobroEnCurso,
    sinTicket: t.carrito.length === 0,
  }));
  const pagando = useValorVivo(cobroAbierto) || cobroEnCurso;
  const [conCambio, setConCambio] = useState(false);
  useEffect(() => {
    if (pagando) {
      setConCambio(true);
      return;
    }
    const reloj = setTimeout(() => setConCambio(false), LEER_CAMBIO_MS);
    return () => clearTimeout(reloj);
  }, [pagando]);
  return pagando || (conCambio && sinTicket);
}
