/*
 * Gathers the per-section help lists into one object keyed by section id and derives the type of
 * valid ids from it, so adding an entry extends that type as well.
 */
import { PREGUNTAS_DE_ABASTECIMIENTO } from './abastecimiento.datos.ts';
import { PREGUNTAS_DE_EMPLEADOS } from './empleados.datos.ts';
import { PREGUNTAS_DE_FIADO } from './fiado.datos.ts';
import { PREGUNTAS_DE_FLUJO_DE_CAJA } from './flujoDeCaja.datos.ts';
import { PREGUNTAS_DE_INVENTARIO } from './inventario.datos.ts';
import { PREGUNTAS_DE_PUNTO_DE_VENTA } from './puntoDeVenta.datos.ts';
import { PREGUNTAS_DE_REPORTES } from './reportes.datos.ts';
import type { PreguntasDeSeccion } from './tipos.ts';

/** Las dudas de siempre, por sección. La respuesta dice qué apretar y qué pasa después. */
export const PREGUNTAS_FRECUENTES = {
  'punto-de-venta': PREGUNTAS_DE_PUNTO_DE_VENTA,
  inventario: PREGUNTAS_DE_INVENTARIO,
  fiado: PREGUNTAS_DE_FIADO,
  empleados: PREGUNTAS_DE_EMPLEADOS,
  abastecimiento: PREGUNTAS_DE_ABASTECIMIENTO,
  'flujo-caja': PREGUNTAS_DE_FLUJO_DE_CAJA,
  reportes: PREGUNTAS_DE_REPORTES,
} satisfies Record<string, PreguntasDeSeccion>;

/**
 * Stays a union of the exact keys because the object uses satisfies; annotating it as
 * Record<string, …> would widen this to string and let misspelled ids through.
 */
export type SeccionConAyuda = keyof typeof PREGUNTAS_FRECUENTES;
