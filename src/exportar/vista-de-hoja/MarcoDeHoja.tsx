import { useEffect, useRef, useState } from 'react';
import { vistaPrevia } from '../../base/hoja/plantilla.ts';
import type { ReportePorPasos } from '../../base/tipos/reporte.ts';
import { conDescansos, enSeguida } from '../../state/conDescansos.ts';
import './VistaDeLaHoja.css';

/** Una hoja carta, a 96 puntos por pulgada. */
const ANCHO = 816;
const ALTO = 1056;
const ALTO_MINIMO = 400;

const escalaPara = (ancho: number): number => Math.min(1.1, Math.max(0.3, (ancho - 8) / ANCHO));

interface PropiedadesDeMarco {
  reporte: ReportePorPasos;
  alFallar: (error: unknown) => void;
}

/** La hoja tal cual, encogida o agrandada a lo que haya de ancho. Se ve desde que empieza a componerse. */
export function MarcoDeHoja({ reporte, alFallar }: PropiedadesDeMarco) {
  const recuadro = useRef<HTMLDivElement>(null);
  const marco = useRef<HTMLIFrameElement>(null);
  const [escala, setEscala] = useState(0.8);
  const [alto, setAlto] = useState(ALTO);
  useEffect(() => {
    const observada = recuadro.current;
    if (!observada) return;
    const observador = new ResizeObserver(() => setEscala(escalaPara(observada.clientWidth)));
    observador.observe(observada);
    return () => observador.disconnect();
  }, []);
  useEffect(() => {
    const hoja = marco.current?.contentDocument;
    if (!hoja) return;
    let sigue = true;
    // Crece mientras se escribe, y lo que nadie ha visto se mide hasta que se dibuja.
    const observador = new ResizeObserver(() =>
      setAlto(Math.max(ALTO_MINIMO, Math.ceil(hoja.documentElement.getBoundingClientRect().height))),
    );
    const seguirla = () => observador.observe(hoja.documentElement);
    // Poner el marco, abrir la hoja y escribirla, con un descanso entre cada cosa: de corrido detienen la ventana.
    enSeguida(() => {
      if (!sigue) return;
      conDescansos(escribir(hoja, vistaPrevia(reporte), seguirla), () => sigue, enSeguida).catch(
        (error) => sigue && alFallar(error),
      );
    });
    return () => {
      sigue = false;
      observador.disconnect();
    };
  }, [reporte, alFallar]);
  return (
    <div className="hoja-caja" ref={recuadro}>
      <div style={{ width: ANCHO * escala, height: alto * escala }}>
        <iframe
          ref={marco}
          title="Vista de la hoja"
          // Sin programas: solo se escribe en ella y se mide.
          sandbox="allow-same-origin"
          style={{ width: ANCHO, height: alto, transform: `scale(${escala})` }}
          scrolling="no"
        />
      </div>
    </div>
  );
}

function* escribir(
  hoja: Document,
  trozos: Iterable<string>,
  alEmpezar: () => void,
): Generator<undefined, void> {
  hoja.open();
  let empezo = false;
  try {
    yield;
    for (const trozo of trozos) {
      hoja.write(trozo);
      if (!empezo) alEmpezar();
      empezo = true;
      yield;
    }
  } finally {
    hoja.close();
  }
}
