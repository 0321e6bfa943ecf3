/*
 * Supplies the fixed help text for the restocking section, with plain strings as answers.
 */
import type { PreguntasDeSeccion } from './tipos.ts';

/**
 * Reaches the section through the 'abastecimiento' key in preguntas.ts. Several answers lean on
 * the same control: «Registrar entrada» is what raises the stock, and the last answer repeats it
 * to explain that ticking the shopping list changes nothing. If that button is renamed, both
 * answers need the new name. The thresholds quoted, one day or less for urgent goods and three
 * requests for a suggestion, are prose and follow no setting.
 */
export const PREGUNTAS_DE_ABASTECIMIENTO: PreguntasDeSeccion = {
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
};
