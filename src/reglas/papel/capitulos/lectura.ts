import type { Capitulo } from './capitulo.ts';

export const LECTURA: Capitulo = {
  grupo: 'Lectura del periodo',
  partes: {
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
  },
};
