import { type PointerEvent, useEffect, useRef, useState } from 'react';

const ANTES_DE_ABRIR_MS = 90;

/** El menú se abre al pasar el puntero por el riel y se cierra al salir de él. */
export function useMenuAlPasar() {
  const [encima, setEncima] = useState(false);

  // Quien va directo a un icono lo aprieta antes de que el menú lo tape.
  const porAbrir = useRef<ReturnType<typeof setTimeout>>(undefined);
  const abrirPronto = () => {
    porAbrir.current = setTimeout(() => setEncima(true), ANTES_DE_ABRIR_MS);
  };
  const cerrar = () => {
    clearTimeout(porAbrir.current);
    setEncima(false);
  };
  useEffect(() => () => clearTimeout(porAbrir.current), []);

  // Una ventana que se cierra descubre al puntero donde estaba: el menú espera a que alguien lo mueva.
  const salio = useRef<{ x: number; y: number } | null>(null);
  const descubierto = useRef(false);
  return {
    encima,
    cerrar,
    puntero: {
      onPointerEnter({ clientX, clientY }: PointerEvent) {
        descubierto.current = salio.current?.x === clientX && salio.current.y === clientY;
        if (!descubierto.current) abrirPronto();
      },
      onPointerMove() {
        if (!descubierto.current) return;
        descubierto.current = false;
        abrirPronto();
      },
      onPointerLeave({ clientX, clientY }: PointerEvent) {
        salio.current = { x: clientX, y: clientY };
        descubierto.current = false;
        cerrar();
      },
    },
  };
}
