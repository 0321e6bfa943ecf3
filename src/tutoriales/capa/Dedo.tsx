import { useLayoutEffect, useRef } from 'react';

/** La onda de un toque, en medio de lo que está alumbrado. */
export function Dedo() {
  const onda = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const luz = document.querySelector('.tut-luz')?.getBoundingClientRect();
    if (!luz || !onda.current) return;
    onda.current.style.left = `${luz.x + luz.width / 2}px`;
    onda.current.style.top = `${luz.y + luz.height / 2}px`;
    onda.current.hidden = false;
  }, []);
  return <div className="tut-dedo" ref={onda} hidden aria-hidden="true" />;
}
