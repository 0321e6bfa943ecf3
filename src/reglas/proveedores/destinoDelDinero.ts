/** El dinero que da un proveedor entra al cajón o se guarda aparte. */
export type DestinoDelDinero = 'cajon' | 'fuera';

export function problemaDelDestino(destino: DestinoDelDinero | null, cajaAbierta: boolean): string | null {
  if (!destino) return 'Di a dónde entró ese dinero.';
  return destino === 'cajon' && !cajaAbierta
    ? 'La caja está cerrada: elige «Fuera del cajón» o ábrela primero.'
    : null;
}

export const textoDelDestino = (destino: DestinoDelDinero | null, monto: string): string =>
  destino === 'cajon' ? `Entran ${monto} al cajón.` : `Te da ${monto} y no pasan por el cajón.`;
