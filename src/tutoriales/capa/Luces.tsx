import { useEffect, useId, useRef } from 'react';
import { movimientoReducido } from '../../state/apariencia/rendimientoVivo.ts';
import { type Luz, type Rectangulo, suscribirLuces } from '../motor/luces.ts';
import { acercar, unirRectangulos } from './rectangulos.ts';

const MARGEN_DE_LUZ = 7;
const RADIO = 12;
/** Una diferencia menor no se ve: ya llegó. */
const CASI_NADA = 0.3;

const crecer = ({ x, y, w, h }: Rectangulo): Rectangulo => ({
  x: x - MARGEN_DE_LUZ,
  y: y - MARGEN_DE_LUZ,
  w: w + 2 * MARGEN_DE_LUZ,
  h: h + 2 * MARGEN_DE_LUZ,
});

const iguales = (unos: readonly Rectangulo[], otros: readonly Rectangulo[]): boolean =>
  unos.length === otros.length &&
  unos.every((uno, i) =>
    (['x', 'y', 'w', 'h'] as const).every((lado) => Math.abs(uno[lado] - otros[i]![lado]) < CASI_NADA),
  );

/** La sombra con sus huecos, y la lámpara alrededor de cada uno. Se mueven fuera de React, en cada cuadro. */
export function Luces() {
  const mascara = useId();
  const huecos = useRef<SVGGElement>(null);
  const luces = useRef<HTMLDivElement>(null);
  const sombra = useRef<SVGSVGElement>(null);

  useEffect(() => {
    let metas: Rectangulo[] = [];
    let dibujados: Rectangulo[] = [];
    let cuadro = 0;
    let antes = 0;

    const pintar = () => {
      dibujados.forEach(({ x, y, w, h }, i) => {
        const hueco = (huecos.current!.children[i] ??
          huecos.current!.appendChild(nuevoHueco())) as SVGRectElement;
        const luz = (luces.current!.children[i] ?? luces.current!.appendChild(nuevaLuz())) as HTMLElement;
        for (const [lado, valor] of Object.entries({ x, y, width: Math.max(0, w), height: Math.max(0, h) }))
          hueco.setAttribute(lado, String(valor));
        luz.style.transform = `translate(${x}px, ${y}px)`;
        luz.style.width = `${Math.max(0, w)}px`;
        luz.style.height = `${Math.max(0, h)}px`;
      });
      for (const lista of [huecos.current!, luces.current!])
        while (lista.children.length > dibujados.length) lista.lastElementChild!.remove();
    };
    const mover = (ahora: number) => {
      dibujados = movimientoReducido() ? metas : acercar(dibujados, metas, ahora - antes);
      antes = ahora;
      const llegaron = iguales(dibujados, metas);
      if (llegaron) dibujados = metas;
      pintar();
      cuadro = llegaron ? 0 : requestAnimationFrame(mover);
    };
    const alCambiar = (nuevas: readonly Luz[]) => {
      metas = unirRectangulos(nuevas.filter(({ propio }) => !propio).map(crecer));
      // Sin nada alumbrado se habla de toda la pantalla, y conviene verla.
      sombra.current!.toggleAttribute('data-suave', metas.length === 0);
      if (cuadro) return;
      antes = performance.now();
      cuadro = requestAnimationFrame(mover);
    };
    const dejar = suscribirLuces(alCambiar);
    return () => {
      dejar();
      cancelAnimationFrame(cuadro);
    };
  }, []);

  return (
    <>
      <svg className="tut-sombra" ref={sombra} data-suave="" aria-hidden="true">
        <mask id={mascara}>
          <rect width="100%" height="100%" fill="white" />
          <g ref={huecos} />
        </mask>
        <rect width="100%" height="100%" mask={`url(#${mascara})`} />
      </svg>
      <div className="tut-luces" ref={luces} aria-hidden="true" />
    </>
  );
}

function nuevoHueco(): SVGRectElement {
  const hueco = document.createElementNS('http://www.w3.org/2000/svg', 'rect');
  hueco.setAttribute('rx', String(RADIO));
  return hueco;
}

function nuevaLuz(): HTMLElement {
  const luz = document.createElement('div');
  luz.className = 'tut-luz';
  return luz;
}
