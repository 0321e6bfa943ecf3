/** Cómo se le escribe a la voz, que es de España, lo que debe sonar como en México. */

const SUENA = {
  enter: 'énter',
  excel: 'éxel',
  pdf: 'pe de efe',
  ticket: 'tíquet',
  tickets: 'tíquets',
  ticketera: 'tiquetera',
  whatsapp: 'guátsap',
  windows: 'uíndous',
};
const CON_ACENTO = { a: 'á', e: 'é', i: 'í', o: 'ó', u: 'ú' };

/** Al volumen normal recorta las muestras más fuertes. */
const VOLUMEN = 50;

const escribirComoSuena = (frase) =>
  frase
    // Cada comilla es una pausa larga.
    .replace(/[«»]/g, '')
    .replace(/\s*\+\s*/g, ' ')
    .replace(/\bF(?=\d)/g, 'efe ')
    .replace(/\p{L}+/gu, (palabra) => SUENA[palabra.toLowerCase()] ?? palabra)
    // "arroz" con s se leería "árros".
    .replace(/(?<![\p{L}])([a-zñ]*[aeiou][a-zñ]*)([aeiou])z(?!\p{L})/giu, (_, antes, vocal) => {
      return `${antes}${CON_ACENTO[vocal]}s`;
    })
    .replace(/z|c(?=[eiéí])/g, 's')
    .replace(/Z|C(?=[eiéí])/g, 'S');

export const pronunciar = (frase) => {
  const texto = escribirComoSuena(frase).replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  return `<volume level="${VOLUMEN}">${texto}</volume>`;
};
