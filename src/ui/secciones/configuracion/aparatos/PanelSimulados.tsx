/*
 * Drives simulated devices through the same bridge object the real ones use. In one direction it
 * sends a weight and its condition to the simulated scale; in the other it receives each printed
 * job through alPapel and redraws the latest as plain text, replacing the one before.
 */
import { useEffect, useState } from 'react';
import type { PapelImpreso } from '../../../../base/tipos/aparatos.ts';
import { puenteAparatos } from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';

type Trabajo = PapelImpreso & { bytes?: number };

/**
 * Columns of the preview at normal size; a large line is counted as half, 16.
 */
const ANCHO = 32;

const enTexto = ({ lineas }: Trabajo): string =>
  lineas
    .map(({ texto, alin, grande }) => {
      // Space left on the line, which is then halved for centring. A centred «HOLA» leaves 32 - 4
      // = 28, so 14 spaces; in large type it leaves 16 - 4 = 12, so 6. Other alignments get none,
      // and text longer than the line gives a negative number that Math.max turns into 0, as
      // repeat throws on negatives.
      const libre = alin === 'centro' ? (grande ? ANCHO / 2 : ANCHO) - texto.length : 0;
      return ' '.repeat(Math.max(0, Math.floor(libre / 2))) + texto;
    })
    .join('\n');

/** Para desarrollar sin aparatos: mueve la báscula que no existe y enseña lo que imprimió la ticketera. */
export function PanelSimulados() {
  // Kept as text so that half-typed values such as «0.» survive in the field; it becomes a number
  // on sending.
  const [kg, setKg] = useState('0.385');
  const [papel, setPapel] = useState<Trabajo | null>(null);
  useEffect(() => puenteAparatos()?.alPapel(setPapel), []);
  // Text that isn't a number, such as «0,385» with a comma, is sent as 0. The button's flags are
  // added to the weight, so «Muda» and «Moviéndose» send it as well.
  const simular = (como: { estable?: boolean; muda?: boolean }) =>
    void puenteAparatos()?.simular({ kg: Number(kg) || 0, ...como });

  return (
    <GrupoDeAjustes titulo="Aparatos simulados (solo en desarrollo)">
      <FilaDeAjuste titulo="Peso en la báscula simulada" sub="COM91 · manda el peso sola">
        <div className="apa-botones">
          <input
            className="input"
            style={{ width: 90 }}
            aria-label="Peso en la báscula simulada"
            value={kg}
            onChange={({ target }) => setKg(target.value)}
          />
          <Boton onClick={() => simular({})}>Poner</Boton>
          <Boton onClick={() => simular({ estable: false })}>Moviéndose</Boton>
          <Boton onClick={() => simular({ muda: true })}>Muda</Boton>
        </div>
      </FilaDeAjuste>
      <FilaDeAjuste
        titulo="Lo que imprimió la ticketera simulada"
        sub={
          papel
            ? [
                papel.cortes ? 'Cortó el papel' : 'Sin corte',
                papel.pulsos.length ? 'abrió el cajón' : 'no abrió el cajón',
                `${papel.bytes ?? 0} bytes`,
              ].join(' · ')
            : 'COM92 · 127.0.0.1:9100 · «Ticketera simulada (Windows)»'
        }
      />
      {papel && <pre className="apa-papel">{enTexto(papel)}</pre>}
    </GrupoDeAjustes>
  );
}
