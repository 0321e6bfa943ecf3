/*
 * Turns the assistant's reading, or the reason there is none, into one section, and adds nothing
 * when the report carries no analysis.
 */
import { capitulo } from './capitulo.ts';

export const LECTURA = capitulo('Lectura del periodo', {
  lectura({ analisis }) {
    if (!analisis) return [];
    const { panorama = '', bloques = [], motivo } = analisis;
    return [
      {
        tipo: 'analisis',
        titulo: 'Qué pasó en este periodo',
        ...(!motivo && { nota: 'Escrito por el asistente' }),
        panorama,
        bloques,
        motivo,
      },
    ];
  },
});
