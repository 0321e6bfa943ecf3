export interface Pregunta {
  q: string;
  a: string;
}

export interface PreguntasDeSeccion {
  titulo: string;
  tips: readonly Pregunta[];
}

/** Las dudas de siempre, por sección. La respuesta dice qué apretar y qué pasa después. */
export const PREGUNTAS_FRECUENTES: ReadonlyMap<string, PreguntasDeSeccion> = new Map([
  [
    'punto-de-venta',
    {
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
          a: 'Toca «Devolución» arriba, busca el ticket y marca lo que regresan. Tarvi acomoda el dinero y la existencia.',
        },
        {
          q: '¿Qué pasa si la caja está cerrada?',
          a: 'No se puede cobrar. Toca «Abrir caja», escribe con cuánto dinero empiezas y listo.',
        },
        {
          q: 'Teclas que ahorran tiempo',
          a: 'Enter cobra o agrega lo marcado, las flechas eligen, Escape borra la búsqueda, + y − cambian la cantidad del último producto, y Ctrl + E deja el ticket en espera.',
        },
      ],
    },
  ],
  [
    'fiado',
    {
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
    },
  ],
]);
