/** Nombres de los días y los meses, y cómo se leen en una frase. */

/** De lunes a domingo; `id` es el número que da la fecha, con el domingo en 0. */
export const DIAS_SEMANA = [
  { id: 1, corto: 'Lun', nombre: 'lunes' },
  { id: 2, corto: 'Mar', nombre: 'martes' },
  { id: 3, corto: 'Mié', nombre: 'miércoles' },
  { id: 4, corto: 'Jue', nombre: 'jueves' },
  { id: 5, corto: 'Vie', nombre: 'viernes' },
  { id: 6, corto: 'Sáb', nombre: 'sábado' },
  { id: 0, corto: 'Dom', nombre: 'domingo' },
] as const;

export const MESES = [
  'enero',
  'febrero',
  'marzo',
  'abril',
  'mayo',
  'junio',
  'julio',
  'agosto',
  'septiembre',
  'octubre',
  'noviembre',
  'diciembre',
] as const;

/** "5 de marzo". */
export const diaDeMes = (fecha: Date): string => `${fecha.getDate()} de ${MESES[fecha.getMonth()]}`;
