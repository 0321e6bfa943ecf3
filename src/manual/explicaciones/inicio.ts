import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_INICIO: TemaDelManual = {
  id: 'inicio',
  titulo: 'Primeros pasos',
  desc: 'Cómo moverte por Tarvi',
  tutoriales: [],
};
