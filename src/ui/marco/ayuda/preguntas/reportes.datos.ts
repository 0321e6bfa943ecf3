/*
 * Supplies the fixed help text for the reports section, with plain strings as answers.
 */
import type { PreguntasDeSeccion } from './tipos.ts';

/**
 * Reaches the section through the 'reportes' key in preguntas.ts. Two answers state formulas in
 * words and have to match the figures on screen: net profit is the profit on goods sold, minus
 * losses and expenses, plus income that isn't a sale; the average ticket is the amount sold
 * divided by the number of tickets, so 1,000 over 20 tickets gives 50. Debts are described as
 * today's totals, outside the chosen period.
 */
export const PREGUNTAS_DE_REPORTES: PreguntasDeSeccion = {
  titulo: 'Reportes',
  tips: [
    {
      q: '¿De qué días son estas cifras?',
      a: 'Del periodo que dice arriba. Toca el calendario para elegir otro: hoy, la semana, el mes o los días que quieras.',
    },
    {
      q: '¿Cómo comparo dos periodos?',
      a: 'Toca «Comparar periodos» y elige el A y el B. Empieza con el que estabas viendo contra el anterior.',
    },
    {
      q: '¿Cómo guardo o imprimo un reporte?',
      a: 'Toca «Exportar a PDF», elige qué incluye y guárdalo: ese archivo se imprime o se manda. Con «Excel» salen las cifras en una hoja, para tu contador.',
    },
    {
      q: '¿Qué es la ganancia neta?',
      a: 'Lo que de verdad te quedó: la ganancia de lo vendido, menos las mermas y los gastos, más los ingresos que no son venta.',
    },
    {
      q: '¿Qué es el dinero parado?',
      a: 'Lo que pagaste por mercancía que no se vendió en el periodo. Sirve para saber qué ya no te conviene traer, o qué poner en promoción.',
    },
    {
      q: '¿Qué hay en «Lo vendido, producto por producto»?',
      a: 'Cuánto se vendió de cada producto, cuánto costó y cuánto te dejó. Toca un renglón para ver su ficha. Tiene su propio calendario.',
    },
    {
      q: '¿Por qué hay cifras que no cambian con el periodo?',
      a: 'Lo que te deben y lo que debes a proveedores es lo de hoy, en total: no depende de los días que elijas. Está aparte, en «Lo que está pendiente».',
    },
    {
      q: '¿Qué es el ticket promedio?',
      a: 'Lo que deja cada cliente: lo vendido entre el número de tickets. Si sube, cada quien se lleva más.',
    },
  ],
};
