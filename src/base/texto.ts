/** Minúsculas sin acentos: "Café" → "cafe", "Ñ" → "n". */
export const sinAcentos = (texto = ''): string =>
  texto
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase();

/** Clave para comparar nombres: dos nombres con la misma clave son el mismo. */
export const normalizarTexto = (texto = ''): string => sinAcentos(texto).trim().replace(/\s+/g, ' ');

const AGUDAS: Record<string, string> = { á: 'a', é: 'e', í: 'i', ó: 'o', ú: 'u' };

function pluralDePalabra(s: string): string {
  // "Cajas" ya son varias; "mes", no.
  if (/[aeiouáéíóú].*[aeiou]s$/.test(s)) return s;
  if (/[aeiouáéíóú]$/.test(s)) return `${s}s`;
  if (s.endsWith('z')) return `${s.slice(0, -1)}ces`;
  return `${s.replace(/([áéíóú])([nslr])$/, (_, vocal: string, final: string) => AGUDAS[vocal] + final)}es`;
}

/** "media tapa" → "medias tapas"; de lo que explica al nombre no cambia nada: "bolsa de medio" → "bolsas de medio". */
export const plural = (nombre: string): string =>
  nombre
    .toLowerCase()
    .replace(/^.+?(?= (?:de|del|con|para|sin) | \d|$)/, (suyo) =>
      suyo.split(' ').map(pluralDePalabra).join(' '),
    );

/** "1 producto", "3 cajones". Lo que no sigue la regla se dice: `contarCon(2, 'ticket', 'tickets')`. */
export const contarCon = (n: number, sustantivo: string, varios = plural(sustantivo)): string =>
  `${n} ${n === 1 ? sustantivo.toLowerCase() : varios}`;

export function iniciales(nombre: string): string {
  const palabras = nombre.split(' ').filter((p) => p.length > 2);
  if (palabras.length === 0) return nombre.slice(0, 2).toUpperCase();
  return palabras
    .slice(0, 2)
    .map((p) => p.charAt(0))
    .join('')
    .toUpperCase();
}

export const mayusculaInicial = (texto: string): string => texto.charAt(0).toUpperCase() + texto.slice(1);

/** Para seguir una frase con algo que empezaba otra. */
export const minusculaInicial = (texto: string): string => texto.charAt(0).toLowerCase() + texto.slice(1);

/** "Cobro", "Cobro y Caja", "Cobro, Fiado y Caja". */
export const enumerar = (nombres: readonly string[]): string =>
  [nombres.slice(0, -1).join(', '), ...nombres.slice(-1)].filter(Boolean).join(' y ');
