import { useState } from 'react';

/** Prepara una ventana justo cuando se abre, antes de dibujarla. */
export function useAlAbrir(open: boolean, preparar: () => void): void {
  const [abierta, setAbierta] = useState(false);
  if (open === abierta) return;
  setAbierta(open);
  if (open) preparar();
}
