/**
 * Holds the help questions of four sections as fixed text and hands them out through a map keyed
 * by section id. A lookup by id yields one entry, with the heading to show and the questions under
 * it, and an id that isn't a key yields undefined, so a caller has to handle that case. Answers
 * are finished strings here: nothing is computed from settings, and shortcuts such as Ctrl + E are
 * written out literally. The map and its lists are read-only to the type checker, which stops
 * edits at compile time but freezes nothing at run time.
 */
export interface Pregunta {
  /**
   * The question in the shopkeeper's words, or a plain statement such as «Teclas que ahorran
   * tiempo». It is unique within its section but not across the map: «¿Cómo vendo fiado?» stands
   * under both 'punto-de-venta' and 'fiado', and «Llegó mercancía, ¿cómo la registro?» under both
   * 'inventario' and 'abastecimiento', with different answers each time. Anything that needs one
   * identifier per question across sections has to combine the section id with this text.
   */
  q: string;
  /**
   * The whole answer, ready to show without any substitution. Button and tab names go between « »
   * exactly as the shopkeeper should look for them, so renaming a control means correcting the
   * answers that quote it. Limits are typed into the prose too: «Desde tres peticiones» and «un
   * día o menos» follow no constant, and changing such a rule elsewhere leaves the sentence as it
   * was until someone edits it.
   */
  a: string;
}

/**
 * One section's help, the value stored under each key of the map. The id isn't repeated inside, so
 * code that is handed only this object can't tell which section it came from. The same two fields
 * exist in the types under preguntas/, but there an answer may also be a function; an entry of
 * this shape fits that wider type, while one with a function answer doesn't fit here.
 */
export interface PreguntasDeSeccion {
  /**
   * The heading for people, kept apart from the key because the two can differ: the key 'fiado'
   * carries «Libreta de fiado», and 'punto-de-venta' carries «Punto de venta». Rewording it leaves
   * lookups alone, whereas changing a key breaks whoever asks for the old one.
   */
  titulo: string;
  /**
   * The questions in the order they are written, which is the only order they have, as no field
   * ranks them. In 'punto-de-venta' the list opens with finding a product and ends with the
   * time-saving keys, so a new question belongs where a reader would meet it rather than simply at
   * the end. The readonly array rejects push or sort on the shared list at compile time; code that
   * wants another order has to copy it first.
   */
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
    'inventario',
    {
      titulo: 'Inventario',
      tips: [
        {
          q: '¿Cómo agrego un producto?',
          a: 'Toca «Producto nuevo», pasa su código por el lector y escribe nombre, precio y costo. Si ya los tienes en una hoja, tráelos con «Ver herramientas», «Importar de Excel».',
        },
        {
          q: '¿Qué dicen los colores de la existencia?',
          a: 'Rojo: queda muy poco o se agotó. Ámbar: va bajando. Verde: bien surtido. Desde cuánto cambia cada color lo decides en Configuración, en los ajustes de inventario.',
        },
        {
          q: 'Llegó mercancía, ¿cómo la registro?',
          a: 'Toca «Reabastecer», elige el producto y escribe cuánto llegó y cuánto costó. La existencia sube, y el costo queda en el promedio de lo que ya tenías y lo que llegó.',
        },
        {
          q: '¿Qué hago con lo que se rompió o caducó?',
          a: 'Toca «Registrar merma», elige el producto, escribe cuánto se perdió y por qué. Sale de la existencia, y la pérdida cuenta en tus reportes.',
        },
        {
          q: 'Conté y no cuadra con lo que dice Tarvi',
          a: 'Toca «Pesar o contar», escribe lo que hay de verdad y elige el motivo. La existencia queda como la contaste, y el conteo se guarda.',
        },
        {
          q: '¿Puedo cambiar varios productos a la vez?',
          a: 'Sí. Toca «Editar productos», marca los que quieras y cambia cada renglón, o usa «Aplicar a todos» para ponerles lo mismo.',
        },
        {
          q: '¿Qué pasa cuando doy de baja un producto?',
          a: 'Ya no se puede vender, pero no se borra: sus ventas siguen en tus reportes. Está en «Ver herramientas», «Dar de baja», y ahí dices qué pasa con lo que queda.',
        },
        {
          q: '¿Cómo vuelvo a vender algo que di de baja?',
          a: 'En «Ver herramientas», «Dar de baja», pasa a «Aún en almacén» y toca «Poner en venta». Vuelve a salir en la caja.',
        },
        {
          q: 'Me equivoqué al cambiar un producto, ¿lo deshago?',
          a: 'Sí. En «Ver herramientas», «Historial de cambios», marca el cambio y toca «Revertir». El producto regresa a como estaba.',
        },
        {
          q: '¿Cómo hago una promoción?',
          a: 'En la pestaña «Promociones» toca «Nueva promoción», elige el producto, lo que se lleva el cliente y los días. La caja la aplica sola.',
        },
        {
          q: '¿Qué es un margen bajo?',
          a: 'Que el producto te deja menos del porcentaje que pusiste como objetivo. Toca «Revisar productos» en el aviso para ver cuáles son y subirles el precio.',
        },
        {
          q: '¿Sirve el lector en esta pantalla?',
          a: 'Sí. Pasa un producto y la lista te lo enseña. Dentro de las ventanas, el lector lo elige o lo agrega.',
        },
        {
          q: '¿Cómo tapo costos y ganancias?',
          a: 'Con el modo discreto, Ctrl + D. Costos, ganancias y márgenes dejan de verse hasta que lo quites con las mismas teclas.',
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
  [
    'abastecimiento',
    {
      titulo: 'Abastecimiento',
      tips: [
        {
          q: '¿Cómo sé qué comprar?',
          a: 'En «Por surtir» está la lista de compra: lo que bajó de su mínimo, cuánto pedir y a qué proveedor. Se arma sola con lo que vendes.',
        },
        {
          q: 'Llegó mercancía, ¿cómo la registro?',
          a: 'Toca «Registrar entrada» en el renglón del producto y escribe cuánto llegó, cuánto costó y cómo lo pagas. La existencia sube al momento.',
        },
        {
          q: '¿Qué son los urgentes?',
          a: 'Los que, al paso que los vendes, alcanzan para un día o menos. En la lista dicen «Hoy mismo».',
        },
        {
          q: '¿Cómo agrego un proveedor?',
          a: 'En «Proveedores» toca «Nuevo proveedor» y escribe su nombre. Si pones los días en que pasa, la lista de compra te dice cuándo viene.',
        },
        {
          q: '¿Cómo le pago a un proveedor?',
          a: 'En «Proveedores» elígelo y toca «Registrar pago». Escribe cuánto le das y de dónde sale el dinero: lo que le debes baja al momento.',
        },
        {
          q: '¿Qué es «Lo que me pidieron»?',
          a: 'Lo que buscaron tus clientes y no tenías. Anótalo ahí, o desde la caja con «Anotar faltante», y Tarvi cuenta cuántas veces lo piden.',
        },
        {
          q: '¿Cuándo conviene vender algo que me piden?',
          a: 'Desde tres peticiones Tarvi te lo señala. Toca «Dar de alta» en su renglón y queda como producto tuyo.',
        },
        {
          q: '¿Marcar la lista de compra cambia mi inventario?',
          a: 'No. La marca es para que sepas qué ya conseguiste. La existencia sube cuando tocas «Registrar entrada».',
        },
      ],
    },
  ],
]);
