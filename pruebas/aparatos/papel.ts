import { chromium } from 'playwright-core';
import { hallarChromium } from '../../plataforma/escritorio/chromium.mjs';
import type { PapelImpreso, RenglonDePapel } from '../../src/base/tipos/aparatos.ts';

/** Los puntos de una letra en una ticketera de verdad, y el tamaño con que Liberation Mono los llena. */
const ANCHO = 12;
const ALTO = 24;
const LETRA = 20;
const MARGEN = 16;
const IDEOGRAMA = '漢';

const ENTIDADES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;' };

/** Lo que no cabe en un renglón sigue en el de abajo, como en el papel: así se nota. */
function acomodar(renglon: RenglonDePapel, columnas: number): RenglonDePapel[] {
  const caben = renglon.grande ? Math.floor(columnas / 2) : columnas;
  const cuantos = Math.max(1, Math.ceil(renglon.texto.length / caben));
  return Array.from({ length: cuantos }, (_, i) => ({
    ...renglon,
    texto: renglon.texto.slice(i * caben, (i + 1) * caben),
  }));
}

/** El rollo tal como saldría de la impresora, letra por letra en su lugar. */
function dibujarPapel(papeles: readonly PapelImpreso[], columnas: number): string {
  const ancho = columnas * ANCHO;
  const partes: string[] = [];
  let y = MARGEN;
  for (const { lineas, cortes, chino } of papeles) {
    for (const { texto, alin, negrita, grande, alto } of lineas.flatMap((linea) =>
      acomodar(linea, columnas),
    )) {
      const [porAncho, porAlto] = [grande ? 2 : 1, grande || alto ? 2 : 1];
      const libre = ancho - texto.length * ANCHO * porAncho;
      const inicio = MARGEN + (alin === 'izq' ? 0 : alin === 'centro' ? libre / 2 : libre);
      [...texto].forEach((letra, i) => {
        if (letra === ' ') return;
        const x = inicio + i * ANCHO * porAncho;
        const base = y + ALTO * porAlto * 0.75;
        const vista = chino && letra > '~' ? IDEOGRAMA : (ENTIDADES[letra] ?? letra);
        const peso = negrita ? ' font-weight="700"' : '';
        partes.push(
          `<text transform="translate(${x} ${base}) scale(${porAncho} ${porAlto})"${peso}>${vista}</text>`,
        );
      });
      y += ALTO * porAlto;
    }
    if (cortes > 0)
      partes.push(`<path d="M0 ${y}h${ancho + 2 * MARGEN}" stroke="#888" stroke-dasharray="8 6"/>`);
  }
  const [w, h] = [ancho + 2 * MARGEN, y + MARGEN];
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" font-family="Liberation Mono" font-size="${LETRA}"><rect width="100%" height="100%" fill="#fffdf6"/>${partes.join('')}</svg>`;
}

/** Guarda el rollo como imagen PNG. */
export async function fotografiarPapel(
  papeles: readonly PapelImpreso[],
  columnas: number,
  archivo: string,
): Promise<void> {
  const navegador = await chromium.launch({
    executablePath: hallarChromium() ?? undefined,
    args: process.getuid?.() === 0 ? ['--no-sandbox'] : [],
  });
  try {
    const pagina = await navegador.newPage();
    await pagina.setContent(`<body style="margin:0">${dibujarPapel(papeles, columnas)}`);
    await pagina.locator('svg').screenshot({ path: archivo });
  } finally {
    await navegador.close();
  }
}
