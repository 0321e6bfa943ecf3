import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_MERCANCIA: TemaDelManual = {
  id: 'mercancia',
  titulo: 'Mercancía y mermas',
  desc: 'Lo que llega, lo que se pierde y lo que se cuenta',
  tutoriales: [],
};
