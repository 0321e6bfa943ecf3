/*
 * Lets the user pick a source and then mark metrics from that source's catalogue, narrowed by a
 * search box. Picks live in the parent, while the search text is local. Marks therefore survive a
 * search that hides their boxes. Each mark or unmark sends the parent a whole new list of metric
 * ids.
 */
import { useState } from 'react';
import { agrupar } from '../../../../base/agrupar.ts';
import { normalizarTexto } from '../../../../base/texto.ts';
import type { DatosElegidos } from '../../../../reglas/taller/asistente.ts';
import { FUENTES_TALLER, METRICAS_TALLER } from '../../../../reglas/taller/catalogos.datos.ts';
import type { FuenteTaller } from '../../../../reglas/taller/tipos.ts';
import { marcarConEnter } from '../../../componentes/comunes/campos.ts';
import { Entrada } from '../../../componentes/controles/Campo.tsx';
import { Casilla } from '../../../componentes/controles/Casilla.tsx';
import { ChipDeOpcion } from '../../../componentes/controles/Opciones.tsx';
import { IconLupa } from '../../../componentes/iconos/iconos.ts';

interface Propiedades {
  elegidos: DatosElegidos;
  elegir: (cambios: Partial<DatosElegidos>) => void;
  editando: boolean;
  /**
   * Kept apart from elegir so that the parent can decide what else must change along with the
   * source; the metrics on offer are looked up by source.
   */
  alCambiarFuente: (fuente: FuenteTaller) => void;
}

export function PasoQue({ elegidos: { fuente, metricas }, elegir, editando, alCambiarFuente }: Propiedades) {
  const [texto, setTexto] = useState('');
  const buscado = normalizarTexto(texto);
  // The group is searched together with the name, so typing a group's name brings up its metrics.
  // An empty search matches everything.
  const coinciden = METRICAS_TALLER[fuente].filter(({ nombre, grupo }) =>
    normalizarTexto(`${nombre} ${grupo}`).includes(buscado),
  );
  // The Set matters for the Enter key, which calls this with true for the first match even if it
  // is already marked: ['a', 'b'] plus a stays ['a', 'b']. Enter can therefore mark but not
  // unmark. With no match there is no action to run.
  const marcar = (id: string, si: boolean) =>
    elegir({ metricas: si ? [...new Set([...metricas, id])] : metricas.filter((otra) => otra !== id) });
  return (
    <>
      <section>
        <h4>¿De qué?</h4>
        <div className="ta-chips">
          {FUENTES_TALLER.map(({ id, nombre }) => (
            <ChipDeOpcion key={id} elegido={id === fuente} onClick={() => alCambiarFuente(id)}>
              {nombre}
            </ChipDeOpcion>
          ))}
        </div>
      </section>
      <section>
        <h4>
          ¿Qué quieres ver?{' '}
          {editando && <small>(opcional: si eliges algo, se agrega a lo que ya lleva)</small>}
        </h4>
        <Entrada
          icono={IconLupa}
          autoFocus
          aria-label="Buscar qué ver"
          placeholder="Buscar: mermas, existencia, surtido, ganancia…"
          value={texto}
          onChange={({ target }) => setTexto(target.value)}
          onKeyDown={marcarConEnter(coinciden[0] && (() => marcar(coinciden[0]!.id, true)))}
        />
        {coinciden.length === 0 && <p>Nada coincide con «{texto.trim()}».</p>}
        {[...agrupar(coinciden, ({ grupo }) => grupo)].map(([grupo, suyas]) => (
          <div key={grupo}>
            <h5>{grupo}</h5>
            <div className="ta-metricas">
              {suyas.map(({ id, nombre, estimada }) => (
                <Casilla
                  key={id}
                  className="ta-metrica"
                  on={metricas.includes(id)}
                  titulo={nombre}
                  nota={estimada && 'estimada'}
                  onChange={(marcada) => marcar(id, marcada)}
                />
              ))}
            </div>
          </div>
        ))}
      </section>
    </>
  );
}
