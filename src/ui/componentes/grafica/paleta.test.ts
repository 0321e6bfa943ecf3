/*
 * Checks how palettes are measured, cached and queried, with a fake `getComputedStyle` standing in
 * for the theme. The tests share the module's caches, so the one that changes the root's theme
 * puts it back.
 */
import { expect, it, vi } from 'vitest';
import { leerPaleta, leerPaletaDeTema } from './paleta.ts';

const raiz = document.documentElement;

const OSCURO: Record<string, string> = {
  '--em-1': 'rgb(95, 224, 146)',
  '--tx-tenue': 'rgb(118, 154, 137)',
  '--tinta-2': 'rgb(255, 196, 77)',
  '--grafica-brillo': '55',
  '--grafica-relieve': '1',
};
const CLARO: typeof OSCURO = { ...OSCURO, '--em-1': 'rgb(10, 116, 70)' };

// El documento de las pruebas no resuelve las variables del tema.
vi.stubGlobal('getComputedStyle', (elemento: HTMLElement) => {
  // Finds the theme on the root or on the hidden wrapper that `medirPaleta` adds, so both ways of
  // choosing one are covered.
  const variables = elemento.closest('[data-tema="claro"]') ? CLARO : OSCURO;
  // "var(--em-1)" without its first four characters and its last is "--em-1"; an unlisted variable
  // gives no numbers and ends up grey.
  return {
    color: variables[elemento.style.color.slice(4, -1)] ?? '',
    getPropertyValue: (variable: string) => variables[variable] ?? '',
  };
});

it('se mide de la pantalla y solo otra vez cuando cambia la apariencia', () => {
  const oscura = leerPaleta();
  expect(oscura.acento).toBe('rgb(95, 224, 146)');
  expect(leerPaleta()).toBe(oscura);

  raiz.dataset.tema = 'claro';
  expect(leerPaleta().acento).toBe('rgb(10, 116, 70)');
  delete raiz.dataset.tema;
});

it('la del papel es la clara y sin acabados, se vea la que se vea', () => {
  expect(leerPaletaDeTema()).toMatchObject({ acento: 'rgb(10, 116, 70)', brillo: 0, relieve: 0 });
  // The 55 of the theme is cut to the maximum of 40.
  expect(leerPaleta()).toMatchObject({ brillo: 40, relieve: 1 });
  expect(document.body.childElementCount).toBe(0);
});

it('da cualquier color con transparencia, y las tintas dan la vuelta', () => {
  const paleta = leerPaleta();
  expect(paleta.alfa('tenue', 0.3)).toBe('rgba(118, 154, 137, 0.3)');
  expect(paleta.alfa('tenue')).toBe('rgb(118, 154, 137)');
  // There are six inks: 7 % 6 = 1, the second one.
  expect(paleta.tintaAlfa(7)).toBe('rgb(255, 196, 77)');
  expect(paleta.tono('neutro')).toBe(paleta.tenue);
});
