/*
 * Keeps an editable draft of the store settings apart from the saved ones. Edits touch the draft
 * alone; the sections that differ from the saved settings are worked out from both, and saving
 * sends just those sections to the store.
 */
import { useMemo, useState } from 'react';
import {
  type BorradorConfig,
  borradorDe,
  ponerAlDia,
  type SeccionDeAjustes,
  seccionesSucias,
} from '../../../reglas/configuracion/borrador.ts';
import { sanearSeccion } from '../../../reglas/configuracion/sanear.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

export type PonerAjuste = <S extends SeccionDeAjustes, C extends keyof BorradorConfig[S]>(
  seccion: S,
  campo: C,
  valor: BorradorConfig[S][C],
) => void;

/** Los ajustes de la tienda mientras se cambian: nada manda hasta guardarlos. */
export function useBorrador() {
  const { config, guardarConfig, toast } = useStore((t) => ({
    config: t.config,
    guardarConfig: t.guardarConfig,
    toast: t.toast,
  }));
  const [guardado, setGuardado] = useState(config);
  const [borrador, setBorrador] = useState(() => borradorDe(config));
  // Setting state during render makes React render again at once, before the children see a stale
  // draft. Recording the new config first is what ends the loop, and the merge needs the draft,
  // the old config and the new one.
  if (guardado !== config) {
    setGuardado(config);
    setBorrador(ponerAlDia(borrador, guardado, config));
  }
  const sucias = useMemo(() => seccionesSucias(borrador, config), [borrador, config]);

  const poner: PonerAjuste = (seccion, campo, valor) =>
    setBorrador((actual) => ({ ...actual, [seccion]: { ...actual[seccion], [campo]: valor } }));

  // The filter also does the saving: guardarConfig runs for each changed section, and its result
  // decides whether that section counts as saved. If none was accepted, the draft stays untouched
  // and no toast appears.
  const guardar = () => {
    // Lo que la tienda rechaza se queda por guardar.
    const guardadas = sucias.filter((seccion) => guardarConfig(seccion, borrador[seccion] as never));
    if (guardadas.length === 0) return;
    // "050" se guarda como 50: el campo lo enseña aunque antes ya dijera 50.
    const comoQuedo = guardadas.map((seccion) => [
      seccion,
      sanearSeccion(seccion, { ...config[seccion], ...borrador[seccion] } as never, config[seccion]),
    ]);
    setBorrador((actual) => ({ ...actual, ...Object.fromEntries(comoQuedo) }));
    toast(
      guardadas.length === 1
        ? 'Ajuste guardado · manda de aquí en adelante'
        : `${guardadas.length} ajustes guardados · mandan de aquí en adelante`,
    );
  };

  return {
    borrador,
    guardado: config,
    sucias,
    poner,
    guardar,
    descartar: () => setBorrador(borradorDe(config)),
  };
}
