/*
 * Supplies the fixed help text for the credit book, with plain strings as answers.
 */
import type { PreguntasDeSeccion } from './tipos.ts';

/**
 * Reaches the section through the 'fiado' key in preguntas.ts, although its heading reads «Libreta
 * de fiado». «¿Cómo vendo fiado?» is also asked in the point of sale list; there the answer starts
 * at the checkout, while here it first sends the reader to that screen, so a change to the steps
 * touches both. «Ver cuenta» and «Editar datos» are likewise quoted in two answers, one about the
 * limit and one about the customer's details.
 */
export const PREGUNTAS_DE_FIADO: PreguntasDeSeccion = {
  titulo: 'Libreta de fiado',
  tips: [
    {
      q: '¿Cómo registro un abono?',
      a: 'Escribe el nombre del cliente y dale Enter, o toca «Registrar abono» en su ficha. Escribe cuánto te dio: su deuda baja al momento.',
    },
    {
      q: '¿Qué es el límite de fiado?',
      a: 'Lo más que le prestas a ese cliente. Cuando una venta lo pasa, la caja te avisa y tú decides si le fías.',
    },
    {
      q: '¿Cómo vendo fiado?',
      a: 'En el Punto de venta, al cobrar, elige «Fiado» y busca al cliente. Lo que se llevó queda apuntado aquí, en su cuenta.',
    },
    {
      q: '¿Puede pagar una parte y deber lo demás?',
      a: 'Sí. Escribe en «Monto recibido» lo que te dio y, si quieres, en «Paga lo demás el» el día en que quedó. Si se pasa, su ficha te lo dice.',
    },
    {
      q: '¿Cómo veo quién me debe más?',
      a: 'Toca «Cuánto debe» sobre las fichas. Con «Urgencia» van primero los que pasaron su límite o están atrasados.',
    },
    {
      q: '¿Qué hago si un cliente pasó su límite?',
      a: 'Su ficha se marca en rojo. Recuérdale su saldo o recíbele un abono; si le tienes confianza, sube su límite en «Ver cuenta», «Editar datos».',
    },
    {
      q: '¿Cómo le recuerdo a un cliente que me debe?',
      a: 'Toca «Recordar» en su ficha: se abre WhatsApp con el mensaje escrito y tú lo mandas. Si dice «Añadir número», guarda primero su teléfono.',
    },
    {
      q: '¿Cómo cambio los datos de un cliente?',
      a: 'Toca «Ver cuenta» y luego «Editar datos»: ahí están su nombre, su teléfono, su límite y el día en que quedó de pagar.',
    },
  ],
};
