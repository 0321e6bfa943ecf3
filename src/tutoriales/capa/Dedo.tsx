import { useLayoutEffect, useRef } from 'react';
import { medirLuces } from '../motor/luces.ts';

/** La onda de un toque, en medio de lo que está alumbrado. */
export function Dedo() {
  const onda = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const [luz] = medirLuces();
    if (!luz || !onda.current) return;
    onda.current.style.left = `${luz.x + luz.w / 2}px`;
    onda.current.style.top = `${luz.y + luz.h / 2}px`;
    onda.current.hidden = false;
  }, []);
  return <div className="tut-dedo" ref={onda} hidden aria-hidden="true" />;
}
