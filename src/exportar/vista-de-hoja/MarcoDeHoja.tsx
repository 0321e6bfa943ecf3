import { type CSSProperties, useEffect, useRef, useState } from 'react';
import { vistaPrevia } from '../../base/hoja/plantilla.ts';
import type { ReportePorPasos } from '../../base/tipos/reporte.ts';
import { enSeguida, porTurnos } from '../../state/porTurnos.ts';
import { ponerMarco } from './marcos.ts';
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
  const caja = useRef<HTMLDivElement>(null);
  const lugar = useRef<HTMLDivElement>(null);
  const [escala, setEscala] = useState(0.8);
  const [alto, setAlto] = useState(ALTO);
  useEffect(() => {
    const observada = caja.current;
    if (!observada) return;
    const observador = new ResizeObserver(() => setEscala(escalaPara(observada.clientWidth)));
    observador.observe(observada);
    return () => observador.disconnect();
  }, []);
  useEffect(() => {
    if (!lugar.current) return;
    const { marco, abierto } = ponerMarco(lugar.current);
    let sigue = true;
    let minimo = ALTO;
    const medir = () => {
      const hoja = marco.contentDocument?.documentElement;
      if (hoja) setAlto(Math.max(minimo, Math.ceil(hoja.getBoundingClientRect().height)));
    };
    // Crece mientras se escribe, y lo que nadie ha visto se mide hasta que se dibuja.
    const observador = new ResizeObserver(medir);
    const componer = async () => {
      await abierto;
      const hoja = marco.contentDocument;
      if (!sigue || !hoja) return;
      const seguirla = () => observador.observe(hoja.documentElement);
      await porTurnos(escribir(hoja, vistaPrevia(reporte), seguirla), () => sigue, enSeguida);
      if (!sigue) return;
      // Se encoge hasta saber que no llena la página: antes, la ventana brincaría mientras se escribe.
      minimo = ALTO_MINIMO;
      medir();
    };
    componer().catch((error) => sigue && alFallar(error));
    return () => {
      sigue = false;
      observador.disconnect();
      marco.remove();
    };
  }, [reporte, alFallar]);
  const medidas = { '--ancho': `${ANCHO}px`, '--alto': `${alto}px`, '--escala': escala } as CSSProperties;
  return (
    <div className="hoja-caja" ref={caja}>
      <div ref={lugar} style={medidas} />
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
