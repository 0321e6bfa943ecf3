import { useLayoutEffect, useRef } from 'react';
import { piezaDeElemento } from '../../../../reglas/taller/papel/piezaDeElemento.ts';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { VistaPieza } from '../../mesa/vistas/VistaPieza.tsx';
import type { PropiedadesDeVistaDeElemento } from './partes.tsx';

/** Un cuadro ya hecho. Si es más alto que su recuadro se achica entero, como en el papel: nada queda cortado. */
export function VistaDeCuadro({ el }: PropiedadesDeVistaDeElemento) {
  const pieza = piezaDeElemento(el, useAhora('hora'));
  const recuadro = useRef<HTMLDivElement>(null);
  const dibujo = useRef<HTMLDivElement>(null);
  const { w, h, mostrarTitulo } = el;

  // biome-ignore lint/correctness/useExhaustiveDependencies: con otra medida se empieza del tamaño natural
  useLayoutEffect(() => {
    const { current: lugar } = recuadro;
    const { current: contenido } = dibujo;
    if (!lugar || !contenido) return;
    let escala = 1;
    const ajustar = () => {
      const alto = lugar.getBoundingClientRect().height;
      if (alto === 0) return;
      const sobra = contenido.getBoundingClientRect().height / alto;
      // Solo se achica: más angosto o más ancho también cambia de alto, y no acabaría nunca.
      if (sobra > 1.01) escala /= sobra;
      contenido.style.zoom = String(escala);
    };
    contenido.style.zoom = '';
    const vigilante = new ResizeObserver(ajustar);
    vigilante.observe(contenido);
    return () => vigilante.disconnect();
  }, [w, h, mostrarTitulo]);

  return (
    pieza && (
      <div className="lz-pieza" ref={recuadro}>
        <div ref={dibujo}>
          <VistaPieza pieza={pieza} />
        </div>
      </div>
    )
  );
}
