import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { AxeResults, RunOptions } from 'axe-core';
import type { Page } from 'playwright-core';
import { TONOS } from '../../src/state/apariencia/apariencia.datos.ts';

const AXE = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

const GRAVES = ['serious', 'critical'];

/** El botón de un selector se llama como lo que se elige; lo elegido, que es su texto, se dice aparte. */
const TODO: RunOptions = { rules: { 'label-content-name-mismatch': { enabled: false } } };

/** El contraste depende de la paleta; lo demás es igual en todas. */
const SOLO_COLORES: RunOptions = { runOnly: { type: 'rule', values: ['color-contrast'] } };

/**
 * Lo que en la pantalla, como está, le cierra el paso a alguien: un botón sin nombre, un texto que no se
 * distingue. Un renglón por cada cosa, y ninguno si todo está bien en las cuatro paletas.
 */
export async function revisarAccesibilidad(pagina: Page): Promise<string[]> {
  if (!(await pagina.evaluate(() => 'axe' in globalThis))) await pagina.evaluate(AXE);
  const hallazgos = new Set<string>();
  const paleta = await pagina.evaluate(() => document.documentElement.dataset.tema);
  for (const [i, { id }] of TONOS.entries()) {
    const resultado = await pagina.evaluate(
      async ([tono, opciones]) => {
        document.documentElement.dataset.tema = tono;
        // Un color a medio cambiar no es el que se ve.
        for (const animacion of document.getAnimations()) {
          if (Number.isFinite(animacion.effect?.getComputedTiming().endTime)) animacion.finish();
        }
        const { axe } = globalThis as unknown as { axe: typeof import('axe-core') };
        return (await axe.run(document, { resultTypes: ['violations'], ...opciones })) as AxeResults;
      },
      [id, i === 0 ? TODO : SOLO_COLORES] as const,
    );
    for (const { id: regla, impact, nodes } of resultado.violations) {
      if (!GRAVES.includes(impact ?? '')) continue;
      for (const { target, any } of nodes) {
        hallazgos.add(`${regla} (${id}): ${target.join(' ')} ${any[0]?.message ?? ''}`);
      }
    }
  }
  await pagina.evaluate((tono) => {
    if (tono) document.documentElement.dataset.tema = tono;
  }, paleta);
  return [...hallazgos];
}
