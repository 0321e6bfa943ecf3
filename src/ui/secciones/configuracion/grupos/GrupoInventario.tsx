/*
 * Stacks the margin, shelf and category groups; GrupoCategorias gets no draft because it works
 * directly on the store.
 */
import { GrupoCategorias } from './GrupoCategorias.tsx';
import { GrupoEstante } from './GrupoEstante.tsx';
import { GrupoMargen } from './GrupoMargen.tsx';
import type { PropiedadesDeApartado } from './tipos.ts';

export const GrupoInventario = (apartado: PropiedadesDeApartado) => (
  <>
    <GrupoMargen {...apartado} />
    <GrupoEstante {...apartado} />
    <GrupoCategorias />
  </>
);
