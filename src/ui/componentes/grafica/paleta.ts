/*
 * Turns the theme's CSS variables into plain colour text that charts can use. A hidden probe
 * element is put in the document, each variable is read through its computed colour, and the
 * channels are closed over by the functions of the finished palette. The screen palette is kept
 * until the root's appearance attributes change; palettes asked for by theme name are kept apart,
 * one per name. Without a document, everything is grey.
 */
import type { PaletaGrafica, RolDePaleta } from '../../../base/tipos/grafica.ts';
import { type Canales, escribirColor, escribirRgba, GRIS, numerosDe } from './colores.ts';

/**
 * `ROLES` comes from these keys, so a role added here is measured and appears in the palette
 * without further changes.
 */
export const TOKENS_PALETA: Readonly<Record<RolDePaleta, string>> = {
  acento: '--em-1',
  acentoAlto: '--em-0',
  texto: '--tx',
  texto2: '--tx-2',
  apoyo: '--tx-apoyo',
  tenue: '--tx-tenue',
  linea: '--ln-1',
  linea2: '--ln-2',
  fondo: '--ob-2',
  fondoAlto: '--ob-5',
  hondo: '--ob-3',
  bien: '--sem-bien',
  pendiente: '--sem-pendiente',
  mal: '--sem-mal',
  info: '--sem-info',
};

export const TINTAS_PALETA = ['--tinta-1', '--tinta-2', '--tinta-3', '--tinta-4', '--tinta-5', '--tinta-6'];

const FUENTE = '"Inter Variable", Inter, system-ui, sans-serif';
const BRILLO_MAXIMO = 40;
const SOMBRA_DE_SIEMPRE = 'rgba(0, 0, 0, 0.5)';

interface Medidas {
  canales: Readonly<Record<RolDePaleta, Canales>>;
  tintas: readonly Canales[];
  fuente: string;
  brillo: number;
  relieve: 0 | 1;
  sombraRelieve: string;
}

const ROLES = Object.keys(TOKENS_PALETA) as RolDePaleta[];
const porRol = <T>(valor: (rol: RolDePaleta) => T) =>
  Object.fromEntries(ROLES.map((rol) => [rol, valor(rol)])) as Record<RolDePaleta, T>;

/**
 * Keeps the channels instead of finished text, so `alfa` and `tintaAlfa` can write any opacity
 * later without measuring again.
 */
function armarPaleta({ canales, tintas, ...resto }: Medidas): PaletaGrafica {
  const alfa = (rol: RolDePaleta, opacidad = 1) => escribirColor(canales[rol] ?? GRIS, opacidad);
  return {
    ...porRol((rol) => alfa(rol)),
    ...resto,
    tintas: tintas.map((tinta) => escribirColor(tinta)),
    alfa,
    // Inks count from 0 and wrap around: with six, 6 gives the first again. An index that finds
    // nothing, such as a negative one, gives grey.
    tintaAlfa: (numero, opacidad) => escribirColor(tintas[numero % tintas.length] ?? GRIS, opacidad),
    tono: (nombre) =>
      nombre === 'bien' || nombre === 'pendiente' || nombre === 'mal' ? alfa(nombre) : alfa('tenue'),
  };
}

/** La que se usa donde no hay página de la cual medir. */
export function paletaGris(): PaletaGrafica {
  const gris = escribirColor(GRIS);
  return {
    ...porRol(() => gris),
    tintas: TINTAS_PALETA.map(() => gris),
    alfa: () => gris,
    tintaAlfa: () => gris,
    tono: () => gris,
    fuente: 'sans-serif',
    brillo: 0,
    relieve: 0,
    sombraRelieve: gris,
  };
}

/** Los canales de una variable del tema, leídos de un elemento que la usa; su opacidad se pierde. */
export function leerToken(variable: string, sonda: HTMLElement): Canales {
  const [rojo, verde, azul] = numerosDelToken(variable, sonda);
  return rojo === undefined || verde === undefined || azul === undefined ? GRIS : [rojo, verde, azul];
}

function numerosDelToken(variable: string, sonda: HTMLElement): number[] {
  // A value the browser rejects leaves the previous one in place; clearing first keeps one
  // variable's colour from passing for another's.
  sonda.style.color = '';
  sonda.style.color = `var(${variable})`;
  return numerosDe(getComputedStyle(sonda).color);
}

/**
 * A missing attribute counts as empty, so the light theme alone gives "claro||". Anything else
 * that alters the measured colours must join this key, or the old palette stays.
 */
const claveDeApariencia = (): string => {
  const { tema = '', sombras = '', aspecto = '' } = document.documentElement.dataset;
  return [tema, sombras, aspecto].join('|');
};

let enPantalla: { clave: string; paleta: PaletaGrafica } | null = null;
const porTema = new Map<string, PaletaGrafica>();

/** Sin tema, la de la pantalla: se mide otra vez solo cuando cambia la apariencia. */
export function medirPaleta(tema?: string): PaletaGrafica {
  const clave = claveDeApariencia();
  if (!tema && enPantalla?.clave === clave) return enPantalla.paleta;

  // A hidden element still has a computed colour, but it must be in the document to get the
  // theme's variables. The theme goes on the wrapper, so the probe inside inherits that theme's
  // values.
  const lugar = document.createElement('div');
  lugar.hidden = true;
  if (tema) lugar.dataset.tema = tema;
  const sonda = lugar.appendChild(document.createElement('span'));
  document.body.append(lugar);
  const paleta = armarPaleta({
    canales: porRol((rol) => leerToken(TOKENS_PALETA[rol], sonda)),
    tintas: TINTAS_PALETA.map((variable) => leerToken(variable, sonda)),
    fuente: FUENTE,
    ...(tema ? SIN_ACABADOS : medirAcabados(sonda)),
  });
  // Only after `armarPaleta`: its arguments read the probe while it is still attached.
  lugar.remove();
  if (!tema) enPantalla = { clave, paleta };
  return paleta;
}

const SIN_ACABADOS = { brillo: 0, relieve: 0, sombraRelieve: SOMBRA_DE_SIEMPRE } as const;

function medirAcabados(sonda: HTMLElement): Pick<Medidas, 'brillo' | 'relieve' | 'sombraRelieve'> {
  const raiz = getComputedStyle(document.documentElement);
  const numero = (variable: string) => Number.parseFloat(raiz.getPropertyValue(variable)) || 0;
  // Absent or unreadable counts as 0; 55 stays at 40 and -5 at 0.
  const brillo = Math.min(BRILLO_MAXIMO, Math.max(0, numero('--grafica-brillo')));
  // Without relief the brightness is still kept; only the shadow goes back to the fixed one.
  if (numero('--grafica-relieve') <= 0) return { ...SIN_ACABADOS, brillo };
  const sombra = numerosDelToken('--crema-sombra-honda', sonda);
  return {
    brillo,
    relieve: 1,
    sombraRelieve: sombra.length >= 3 ? escribirRgba(sombra, sombra[3] ?? 1) : SOMBRA_DE_SIEMPRE,
  };
}

/** Los colores que se ven ahora. */
export const leerPaleta = (): PaletaGrafica =>
  typeof document === 'undefined' ? paletaGris() : medirPaleta();

/** Los de una paleta con nombre, se vea la que se vea: el papel siempre usa la clara. */
export function leerPaletaDeTema(tema = 'claro'): PaletaGrafica {
  if (typeof document === 'undefined') return paletaGris();
  // Measured once per name and kept while the page lives, whatever the screen's appearance does.
  const medida = porTema.get(tema) ?? medirPaleta(tema);
  porTema.set(tema, medida);
  return medida;
}
