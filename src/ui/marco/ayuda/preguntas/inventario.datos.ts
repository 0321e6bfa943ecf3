/*
 * Supplies the help text for the inventory section. Its answers are plain strings except the last,
 * which is a function because it names a keyboard shortcut that depends on the shop.
 */
import type { PreguntasDeSeccion } from './tipos.ts';

/**
 * Reaches the section through the 'inventario' key in preguntas.ts. Whoever reads an answer from
 * this list has to check whether it is a string or a function before showing it. «Ver
 * herramientas» opens the path in several answers, so renaming it means correcting each of them.
 */
export const PREGUNTAS_DE_INVENTARIO: PreguntasDeSeccion = {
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
      // Runs when the answer is asked for, not when the module loads, so it names the key the shop
      // has at that moment.
      a: (teclaDe) => {
        // The id has to match the one the shortcut is registered under; the parameter is a plain
        // string, so the compiler won't catch a misspelling.
        const tecla = teclaDe('modo-discreto');
        // Both halves are chosen together so that the way to turn it on and the way to turn it off
        // agree. With the key «Ctrl + D» the pair is that key and «con las mismas teclas»; with no
        // key assigned, it points to the settings page and «ahí mismo».
        const [donde, como] = tecla
          ? [tecla, 'con las mismas teclas']
          : ['en Configuración › Cobro', 'ahí mismo'];
        // With «Ctrl + D» this reads «Con el modo discreto, Ctrl + D. … hasta que lo quites con
        // las mismas teclas.» Both fragments sit before a full stop, so neither carries its own.
        return `Con el modo discreto, ${donde}. Costos, ganancias y márgenes dejan de verse hasta que lo quites ${como}.`;
      },
    },
  ],
};
