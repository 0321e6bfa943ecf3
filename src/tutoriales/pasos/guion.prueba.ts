import { normalizarTexto } from '../../base/texto.ts';
import type { PasoDeTutorial } from './tipos.ts';

/** Cada paso y lo que se diría en su lugar. */
const todos = (paso: PasoDeTutorial): PasoDeTutorial[] => [paso, ...(paso.sino ? todos(paso.sino) : [])];

/** Lo que se puede saber de un guion sin abrir la pantalla: señas que no suenan, marcas que nadie pone, cifras. */
export function fallasDeGuion(pasos: readonly PasoDeTutorial[]): string[] {
  const fallas: string[] = [];
  const marcas = new Set<string>();
  for (const paso of pasos.flatMap(todos)) {
    const { di = '', durante = [], tras = [], cuando, limpia, marca } = paso;
    const anotar = (que: string) => fallas.push(`«${di}»: ${que}`);
    if (!di.trim()) anotar('no dice nada');
    if (/\d/.test(di.replace(/\bF\d+\b/g, ''))) anotar('las cifras se dicen con letra');

    const frase = normalizarTexto(di);
    let ultimo = 0;
    for (const { en } of [...durante, ...tras]) {
      if (en === undefined) continue;
      const lugar = frase.indexOf(normalizarTexto(en));
      if (lugar < 0) anotar(`no dice "${en}"`);
      else if (/[a-z]/.test(frase[lugar - 1] ?? '')) anotar(`"${en}" suena antes, dentro de otra palabra`);
      else if (lugar < ultimo) anotar(`"${en}" se dice antes que la seña anterior`);
      ultimo = Math.max(ultimo, lugar);
    }

    const exigir = (pedida: string | undefined) => {
      if (pedida !== undefined && !marcas.has(pedida)) anotar(`nadie puso antes la marca "${pedida}"`);
    };
    exigir(cuando);
    if (marca !== undefined) marcas.add(marca);
    // Un paso puede dejar como estaba lo que él mismo movió.
    exigir(limpia);
  }
  return fallas;
}
