import { frase } from '../../../base/hoja/texto.ts';
import { sinAcentos } from '../../../base/texto.ts';
import type { BloqueLectura } from '../../../base/tipos/reporte.ts';

/** Lo que contesta el asistente viene de fuera: se imprime solo lo que se entiende, y cada cosa con su tope. */

export interface LecturaPartida {
  panorama: string;
  bloques: BloqueLectura[];
}

const LARGO = { respuesta: 20_000, panorama: 420, respuestaSuelta: 700, titulo: 64, nota: 320 };
const NOTAS = 6;

/** "RIESGO: El fiado creció | Tres clientes deben más de su límite." */
const RENGLON_LECTURA = /^\s*(?:•\s*)?(panorama|hallazgo|riesgo|acci[oó]n|oportunidad)\s*[:.\-–—]\s*(.*)$/i;

const CLASE_DE_ETIQUETA: Readonly<Record<string, BloqueLectura['clase']>> = {
  hallazgo: 'hallazgo',
  oportunidad: 'hallazgo',
  riesgo: 'riesgo',
  accion: 'accion',
};

export function acortarTexto(texto: string, largo: number): string {
  const seguido = texto.replace(/\s+/g, ' ').trim();
  return seguido.length > largo ? `${seguido.slice(0, largo - 1).trimEnd()}…` : seguido;
}

/** Un modelo a veces adorna: en papel saldrían los asteriscos y las etiquetas. */
const sinMarcado = (texto: string): string =>
  texto
    .replace(/<\/?[a-z][^<>]*>/gi, '')
    .replace(/\*\*|__|`/g, '')
    .replace(/^[ \t]*(?:#+|[*-])[ \t]+/gm, '');

export function partirLectura(respuesta: string): LecturaPartida {
  const texto = sinMarcado(respuesta.slice(0, LARGO.respuesta)).normalize();
  const panorama: string[] = [];
  const bloques: BloqueLectura[] = [];
  for (const renglon of texto.split(/[\r\n]+/)) {
    const [, escrita = '', dicho] = RENGLON_LECTURA.exec(renglon) ?? [];
    const limpio = frase(dicho);
    if (!limpio) continue;
    const clase = CLASE_DE_ETIQUETA[sinAcentos(escrita)];
    if (!clase) panorama.push(acortarTexto(limpio, LARGO.panorama));
    else {
      const nota = partirNota(limpio);
      if (nota.texto) bloques.push({ clase, ...nota });
    }
  }
  if (panorama.length === 0 && bloques.length === 0)
    return { panorama: acortarTexto(frase(texto), LARGO.respuestaSuelta), bloques };
  return { panorama: panorama.join(' '), bloques: bloques.slice(0, NOTAS) };
}

/** "Título | texto", "Título — texto" o solo el texto. */
export function partirNota(nota: string): { titulo: string; texto: string } {
  const [, titulo = '', texto = nota] =
    /^([^|]{2,70})\|\s*(.*)$/.exec(nota) ?? /^(.{2,60}?)\s+[—–]\s+(.+)$/.exec(nota) ?? [];
  return { titulo: acortarTexto(titulo, LARGO.titulo), texto: acortarTexto(texto, LARGO.nota) };
}
