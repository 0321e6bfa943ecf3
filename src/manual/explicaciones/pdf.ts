import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_PDF: TemaDelManual = {
  id: 'pdf',
  titulo: 'Reportes en PDF',
  desc: 'La exportación común y el taller avanzado',
  tutoriales: [],
};
