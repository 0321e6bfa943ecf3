/*
 * Draws an editable text that flows around other elements of the sheet and, with ajustar on,
 * shrinks its letter to fit the box. The gaps from huecosDeTexto are laid out as floats ahead of
 * the text, so the lines wrap beside them. After layout an effect measures the box, saves a new
 * size through cambiar and decides whether to show the notice that not everything fits.
 */
import { type CSSProperties, useLayoutEffect, useRef, useState } from 'react';
import { LIENZO } from '../../../../reglas/taller/catalogos.datos.ts';
import { huecosDeTexto } from '../../../../reglas/taller/papel/geometria.ts';
import type { PropiedadesDeVistaDeElemento } from './partes.tsx';
import { TextoEditable } from './TextoEditable.tsx';

const TAM = 12;
const TAM_MINIMO = 6;
/** En papel, más chica no se lee. */
const TAM_MINIMO_IMPRESO = 7;
const PASO = 0.5;

const COLORES = { '': undefined, suave: 'var(--tx-apoyo)', acento: 'var(--em-0)' };

export function VistaTexto({ el, todos, activo, cambiar }: PropiedadesDeVistaDeElemento) {
  const recuadro = useRef<HTMLDivElement>(null);
  const { texto = '', tam = TAM, tamBase, ajustar, negrita, alinear = 'left', color = '', w, h } = el;
  const huecos = huecosDeTexto(el, todos);
  const [noCabe, setNoCabe] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: se mide otra vez con todo lo que cambia cuánto ocupa
  useLayoutEffect(() => {
    const lugar = recuadro.current;
    if (!lugar) return;
    const seSale = () => lugar.scrollHeight > lugar.clientHeight + 1;
    let cabe = tam;
    if (ajustar) {
      cabe = tamBase ?? tam;
      const probar = () => {
        lugar.style.fontSize = `${cabe}px`;
      };
      // Starts from tamBase, not from the last tam, so a letter shrunk earlier can grow back. With
      // tamBase 14 and a box that holds 12.5, it tries 14, 13.5 and 13 and stops at 12.5.
      for (probar(); cabe > TAM_MINIMO && seSale(); probar()) cabe -= PASO;
      // Saving tam runs the effect again, but that search ends on the same size and saves nothing
      // more.
      if (cabe !== tam) cambiar({ tam: cabe });
    }
    // The notice also appears when the text fits but needed a size below 7, such as 6.5.
    setNoCabe(seSale() || cabe < TAM_MINIMO_IMPRESO);
  }, [texto, w, h, tam, negrita, ajustar, tamBase, huecos.length]);

  const estilo: CSSProperties = {
    fontSize: tam,
    fontWeight: negrita ? 600 : 400,
    textAlign: alinear,
    color: COLORES[color],
  };
  return (
    <>
      <div className="lz-texto" ref={recuadro} style={estilo}>
        {huecos.map((hueco, i) => (
          <i
            // biome-ignore lint/suspicious/noArrayIndexKey: son lugares, no cosas
            key={i}
            style={{
              float: hueco.lado,
              width: hueco.w * LIENZO.unidad,
              height: hueco.h * LIENZO.unidad,
            }}
          />
        ))}
        <TextoEditable
          multilinea
          enVivo
          valor={texto}
          placeholder="Escribe aquí…"
          activo={activo}
          onCambiar={(nuevo) => nuevo !== texto && cambiar({ texto: nuevo })}
        />
      </div>
      {noCabe && <p className="lz-no-cabe">No cabe todo: agranda el cuadro o ajusta la letra.</p>}
    </>
  );
}
