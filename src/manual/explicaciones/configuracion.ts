import type { TemaDelManual } from './crearExplicacion.ts';

export const TEMA_CONFIGURACION: TemaDelManual = {
  id: 'configuracion',
  titulo: 'Configuración y aparatos',
  desc: 'Ajustes, ticketera, cajón, báscula y respaldo',
  tutoriales: [],
};
