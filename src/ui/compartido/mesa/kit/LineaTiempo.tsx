/*
 * Draws a list of events in the order they arrive, without sorting them, each with its moment,
 * title and optional figure and detail. The tone colours an event twice: through the --tono
 * variable on its row and through data-tono on its figure.
 */
import type { CSSProperties } from 'react';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import { leerPaleta } from '../../../componentes/grafica/paleta.ts';
import { SIN_NADA } from '../vacios.datos.ts';
import { Hueco } from '../vistas/marco.tsx';
import type { PropiedadesDeVista } from '../vistas/vista.ts';
import { TemaDelKit } from './TemaDelKit.tsx';

/** Lo que ha pasado, de lo más nuevo a lo más viejo. */
export function LineaTiempo({ datos, discreto, oculta }: PropiedadesDeVista<'linea_tiempo'>) {
  const { subtitulo, eventos, ocultos } = datos;
  const paleta = leerPaleta();
  // With no events the placeholder replaces everything, the subtitle and the count of hidden ones
  // included.
  if (eventos.length === 0) return <Hueco alto={120}>{SIN_NADA.linea_tiempo}</Hueco>;
  return (
    <TemaDelKit>
      {subtitulo && (
        <p>
          {subtitulo.etiqueta}:{' '}
          <b data-tono={subtitulo.tono}>{formatearValor(subtitulo.valor, subtitulo.formato)}</b>
        </p>
      )}
      <ol className="kit-linea">
        {eventos.map(({ cuando, titulo, detalle, valor, formato, sensible, tono }, i) => {
          // This text is only drawn when valor is not null, so an event worth 0 still shows its
          // figure.
          const texto = formatearValor(valor, formato);
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: dos cosas pueden pasar en el mismo minuto
            <li key={i} style={{ '--tono': paleta.tono(tono) } as CSSProperties}>
              <small>{cuando}</small>
              <span>{titulo}</span>
              {valor !== null && (
                <b data-tono={tono ?? undefined}>{discreto && sensible ? oculta(texto) : texto}</b>
              )}
              {detalle && <small>{detalle}</small>}
            </li>
          );
        })}
      </ol>
      {ocultos > 0 && <p className="kit-resto">y {ocultos} más antes.</p>}
    </TemaDelKit>
  );
}
