import type { DocumentoLegal } from '../../base/tipos/puente.ts';

/** Un documento legal con lo que se dice de él al pedir que se acepte. */
export interface TextoLegal extends DocumentoLegal {
  id: string;
  /** "He leído y acepto el…", "los…", "las…". */
  articulo: 'el' | 'los' | 'las';
  resumen: string;
  /** Qué cambió en esta versión, para quien ya había aceptado otra. */
  cambios: string;
  /** Lo esencial, en renglones "Etiqueta: texto". */
  simplificado?: string[];
}

/** Lo que de verdad se acepta: si cambia una palabra, cambia la huella. */
export const textoCanonico = (documento: TextoLegal): string =>
  [
    documento.titulo,
    `Versión ${documento.version}`,
    documento.fecha,
    documento.intro,
    ...(documento.simplificado ?? []),
    ...documento.secciones.flatMap(({ titulo, parrafos }) => [
      titulo,
      ...parrafos.map((parrafo) => (Array.isArray(parrafo) ? parrafo.join('\n') : parrafo)),
    ]),
  ]
    .filter(Boolean)
    .join('\n\n');

/** En hexadecimal. */
export async function sha256(texto: string): Promise<string> {
  const resumen = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(texto));
  return [...new Uint8Array(resumen)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
}

export const huellaDe = (documento: TextoLegal): Promise<string> => sha256(textoCanonico(documento));
