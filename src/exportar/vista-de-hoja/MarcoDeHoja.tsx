import { useLayoutEffect, useRef, useState } from 'react';
import './VistaDeLaHoja.css';

/** Una hoja carta, a 96 puntos por pulgada. */
const ANCHO = 816;
const ALTO = 1056;
const ALTO_MINIMO = 400;

const escalaPara = (ancho: number): number => Math.min(1.1, Math.max(0.3, (ancho - 8) / ANCHO));

/** La hoja tal cual, encogida o agrandada a lo que haya de ancho. */
export function MarcoDeHoja({ html }: { html: string }) {
  const caja = useRef<HTMLDivElement>(null);
  const [escala, setEscala] = useState(0.8);
  const [alto, setAlto] = useState(ALTO);
  useLayoutEffect(() => {
    const observada = caja.current;
    if (!observada) return;
    const medir = () => setEscala(escalaPara(observada.clientWidth));
    medir();
    const observador = new ResizeObserver(medir);
    observador.observe(observada);
    return () => observador.disconnect();
  }, []);
  return (
    <div className="hoja-caja" ref={caja}>
      <div style={{ width: ANCHO * escala, height: alto * escala }}>
        <iframe
          title="Vista de la hoja"
          // Sin programas: solo se mide.
          sandbox="allow-same-origin"
          srcDoc={html}
          style={{ width: ANCHO, height: alto, transform: `scale(${escala})` }}
          // Se mide hasta que su letra está puesta: con otra, los renglones se parten distinto.
          onLoad={async ({ currentTarget: { contentDocument: hoja } }) => {
            await hoja?.fonts?.ready;
            setAlto(Math.max(ALTO_MINIMO, hoja?.documentElement.scrollHeight ?? ALTO));
          }}
          scrolling="no"
        />
      </div>
    </div>
  );
}
