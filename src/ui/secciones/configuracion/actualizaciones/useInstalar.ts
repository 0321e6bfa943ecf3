/*
 * Hook that offers the install action together with the reason that blocks it, if there is one;
 * the reason is worked out on render and again through a callback handed to instalarActualizacion.
 */
import { useRef, useState } from 'react';
import { instalarActualizacion } from '../../../../state/actualizaciones/instalar.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { motivoParaNoInstalar } from './motivoParaNoInstalar.ts';

/** Instala cuando nada a medias lo impide, y dice qué lo impide. */
export function useInstalar() {
  const abierto = useStore((t) => ({ carrito: t.carrito, cobroEnCurso: t.cobroEnCurso }));
  const loUltimo = useRef(abierto);
  loUltimo.current = abierto;
  const [instalando, setInstalando] = useState(false);
  const impedimento = motivoParaNoInstalar(abierto);

  return {
    impedimento,
    instalando,
    async instalar(): Promise<void> {
      if (impedimento || instalando) return;
      setInstalando(true);
      // Reads the ref instead of `abierto`, which is fixed in this closure, so a sale opened after
      // the click still counts.
      await instalarActualizacion(() => motivoParaNoInstalar(loUltimo.current));
      setInstalando(false);
    },
  };
}
