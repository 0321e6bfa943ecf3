import { mkdirSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const TEMA = 'TarviFondo';

/**
 * Antes de su primer cuadro, Chromium pinta la ventana del color del escritorio: un destello blanco.
 * Este tema de GTK, solo para su proceso, la hace nacer del color del programa.
 */
export function entornoConFondo(carpeta: string, fondo: string): NodeJS.ProcessEnv {
  for (const version of ['gtk-3.0', 'gtk-4.0']) {
    const lugar = join(carpeta, 'marco/themes', TEMA, version);
    mkdirSync(lugar, { recursive: true });
    writeFileSync(join(lugar, 'gtk.css'), `* { background-color: ${fondo}; color: #888; }\n`);
  }
  const compartidas = process.env.XDG_DATA_DIRS || `/usr/local/share${delimiter}/usr/share`;
  return {
    ...process.env,
    GTK_THEME: TEMA,
    XDG_DATA_DIRS: `${join(carpeta, 'marco')}${delimiter}${compartidas}`,
  };
}
