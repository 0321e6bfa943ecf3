/*
 * Supplies the help text for the point of sale. Its answers are plain strings except the one about
 * keys, which is a function because one of the shortcuts it names depends on the shop.
 */
import type { PreguntasDeSeccion } from './tipos.ts';

/**
 * Reaches the section through the 'punto-de-venta' key in preguntas.ts. The list follows a sale:
 * finding and weighing goods, adjusting the price, charging, then returns and a closed till, with
 * the keys last.
 */
export const PREGUNTAS_DE_PUNTO_DE_VENTA: PreguntasDeSeccion = {
  titulo: 'Punto de venta',
  tips: [
    {
      q: '¿Cómo encuentro un producto?',
      a: 'Escribe el principio de su nombre o su código en la búsqueda, elige una categoría, o pásalo por el lector: entra solo al ticket.',
    },
    {
      q: '¿Cómo vendo algo por peso?',
      a: 'Toca el producto y escribe los kilos, o elige «Por dinero» y escribe cuánto quiere gastar el cliente. Tarvi calcula lo demás.',
    },
    {
      q: '¿Para qué sirve «Anotar faltante»?',
      a: 'Para apuntar lo que te pidieron y no tenías. Se junta en Abastecimiento, y ahí ves qué te conviene traer.',
    },
    {
      q: '¿Puedo cambiar el precio de un producto en el ticket?',
      a: 'Sí. Toca la etiqueta de su renglón y escribe el precio por pieza o por todo. Solo cambia en esa venta.',
    },
    {
      q: '¿Cómo cobro?',
      a: 'Aprieta Enter con la búsqueda vacía, o el botón «Cobrar». Elige cómo te pagan, escribe lo que recibes y Tarvi te dice el cambio.',
    },
    {
      q: '¿Se puede pagar con dos formas de pago?',
      a: 'Sí. Escribe lo que te dan con la primera forma y Tarvi deja lo que falta para la siguiente.',
    },
    {
      q: '¿Cómo vendo fiado?',
      a: 'Al cobrar elige «Fiado» y busca al cliente, o dalo de alta ahí mismo. La deuda queda en su cuenta de la libreta.',
    },
    {
      q: '¿Cómo hago una devolución?',
      a: 'Toca «Devolución» arriba, busca el ticket y marca lo que regresan. Tarvi acomoda el dinero y la existencia. Si cobraste con la forma de pago equivocada, devuélvelo igual y cóbralo otra vez.',
    },
    {
      q: '¿Qué pasa si la caja está cerrada?',
      a: 'No se puede cobrar. Toca «Abrir caja», escribe con cuánto dinero empiezas y listo.',
    },
    {
      q: 'Teclas que ahorran tiempo',
      // Only the hold-ticket key is looked up; Enter, the arrows, Escape, + and − are written into
      // the text. The fallback after || covers a shop with no key for it. Both options must work
      // as the subject of «deja»: with «Ctrl + E» it reads «y Ctrl + E deja el ticket en espera»,
      // and without a key «y el botón «En espera» deja el ticket en espera».
      a: (teclaDe) =>
        `Enter cobra o agrega lo marcado, las flechas eligen, Escape borra la búsqueda, + y − cambian la cantidad del último producto, y ${teclaDe('ticket-espera') || 'el botón «En espera»'} deja el ticket en espera. Donde hay que elegir una respuesta, su primera letra llega a ella.`,
    },
  ],
};
