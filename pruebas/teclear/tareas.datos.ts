/*
 * Turns a shop errand into two things: changes to the Libro, where it has any, and the keystrokes
 * that should bring the program to the same figures. The book is updated before a key is pressed,
 * so amounts typed later come from it and from the Azar passed in, and the same seed gives the
 * same steps. State carries over from task to task: an open ticket, debts and changed prices stay
 * in the book. A string step is typed straight through; a pair first waits until the focused text
 * starts with its first half.
 */
import { VALORES_DE_DENOMINACION } from '../../src/reglas/configuracion/denominaciones.ts';
import type { Azar } from '../../src/reglas/demo/azar.ts';
import type { Libro } from './libro.ts';
import type { Paso } from './persona.ts';
import { CLIENTES } from './tienda.ts';

const PIEZAS = ['refresco', 'jugo', 'papas', 'leche'];
const SUELTO = ['queso', 'frijol'];
/**
 * Must stay equal to the code of jugo in PRODUCTOS, because the book records jugo while the keys
 * carry this number.
 */
const CODIGO_DEL_JUGO = '4000000000006';
const FONDO = 300;

/**
 * Takes as many of each value as fit and passes the rest on. If 500 and 200 came first, 900 would
 * give "1 Enter 2 Enter" and then "0 Enter" for the others; the zeros are typed too, so that each
 * field gets its Enter.
 */
const contar = (pesos: number): string => {
  let falta = pesos;
  return VALORES_DE_DENOMINACION.map((valor) => {
    const piezas = Math.floor(falta / valor);
    falta -= piezas * valor;
    return `${piezas} Enter`;
  }).join(' ');
};

/**
 * Lo que se hace en una tienda, de memoria: lo apunta en el libro y contesta con qué teclas. Lo que va de corrido guarda
 * algo solo con su última tecla, para poder arrepentirse antes. Una tarea nueva es un renglón.
 */
export const TAREAS: Readonly<Record<string, (libro: Libro, azar: Azar) => Paso[]>> = {
  'vender con el lector'(libro, azar) {
    const lleva = [azar.elemento(PIEZAS), azar.elemento(PIEZAS)];
    for (const producto of lleva) libro.poner(producto);
    libro.cobrar();
    return [...lleva.map((producto) => `1 *${producto}`), '1 Enter $5000 Enter'];
  },
  'vender por nombre'(libro, azar) {
    const producto = azar.elemento(PIEZAS);
    libro.poner(producto);
    libro.cobrar();
    return [`1 ${producto} Enter`, '1 Enter Enter Enter'];
  },
  'vender por número'(libro) {
    libro.poner('jugo');
    libro.cobrar();
    return [`1 ${CODIGO_DEL_JUGO} Enter`, '1 Enter $5000 Enter'];
  },
  'vender por peso'(libro, azar) {
    const producto = azar.elemento(SUELTO);
    // Typed in kilos: 350 becomes 0.35, and for queso at 150 the book adds 52.50.
    const gramos = azar.elemento([350, 150, 500, 750, 1250]);
    libro.poner(producto, gramos);
    libro.cobrar();
    return [`1 ${producto} Enter ${gramos / 1000} Enter`, '1 Enter $5000 Enter'];
  },
  fiar(libro, azar) {
    const [producto, quien] = [azar.elemento(PIEZAS), azar.elemento(CLIENTES)];
    libro.poner(producto);
    libro.cobrar(quien);
    return [`1 *${producto}`, `1 Enter f ${quien} Enter`, ['Abono de ahora', 'Enter']];
  },
  'atender a otro mientras'(libro, azar) {
    const [suyo, deOtro] = [azar.elemento(PIEZAS), azar.elemento(PIEZAS)];
    libro.poner(suyo);
    const retomar = libro.apartar();
    libro.poner(deOtro);
    libro.cobrar();
    // Has to come after the other customer's cobrar: retomar replaces the current lines, so
    // calling it earlier would drop deOtro from the book.
    retomar();
    libro.cobrar();
    return [
      `1 ${suyo} Enter`,
      'Ctrl+E',
      `${deOtro} Enter`,
      '1 Enter $5000 Enter',
      'Ctrl+E',
      '1 Enter Enter Enter',
    ];
  },
  'dejar algo en el ticket'(libro, azar) {
    // Nothing is charged here, so the next sale includes it: papas at 17 left open and a leche at
    // 27 make a ticket of 44.
    const producto = azar.elemento(PIEZAS);
    libro.poner(producto);
    return [`1 *${producto}`];
  },
  'ir a ver algo y volver': () => ['3', '1'],
  'cerrar la caja y abrirla'(libro) {
    // cortar returns what the drawer held before resetting it to FONDO, and that is the amount to
    // count. With 296 in the drawer, below 300, one more question is answered.
    const hay = libro.cortar(FONDO);
    return [
      `F7 ${contar(hay)}`,
      ...(hay < FONDO ? [['Retirar todo', 'Enter'] as const] : []),
      ['Cerrar la caja', 'Enter'],
      ['Entendido', 'Enter'],
      `F6 $${FONDO} Enter`,
    ];
  },
  'retirar dinero'(libro, azar) {
    const pesos = azar.entero(1, 9);
    libro.dinero(-pesos);
    return [`F8 Tab Tab Enter $${pesos} Enter Enter Enter`];
  },
  'recibir mercancía'(libro, azar) {
    const producto = azar.elemento(PIEZAS);
    const piezas = azar.entero(2, 48);
    libro.surtir(producto, piezas);
    return [`F3 ${producto} Enter ${piezas} Enter $${piezas * 10} Enter Enter Space Enter Enter`];
  },
  'apuntar una merma'(libro, azar) {
    const producto = azar.elemento(PIEZAS);
    const piezas = azar.entero(1, 3);
    libro.surtir(producto, -piezas);
    return [`F4 ${producto} Enter ${piezas} Enter Enter Enter`];
  },
  'apuntar un gasto'(libro, azar) {
    // Whole and half pesos: a draw of 25 gives 12.5, typed as $12.50.
    const pesos = azar.entero(2, 40) / 2;
    libro.gastar(pesos);
    libro.dinero(-pesos);
    return [`F9 $${pesos.toFixed(2)} Enter recibo Enter Enter Enter Enter`];
  },
  'corregir un precio'(libro, azar) {
    const producto = azar.elemento(PIEZAS);
    // Otro: sin cambios no hay qué guardar.
    const precio = libro.precioDe(producto) + azar.entero(1, 5);
    // The book prices its lines when it adds them up, so a ticket still open changes with this
    // too.
    libro.cambiarPrecio(producto, precio);
    return [
      `3 *${producto} Enter Enter $${precio}`,
      ['Precio al público', 'Enter Enter Enter Enter Enter Enter'],
    ];
  },
  'recibir un abono'(libro, azar) {
    const [quien, debe] = azar.elemento(libro.deudores) ?? [];
    // With no debtors there is nothing to pay off, so the task sells on credit instead and later
    // runs have a debt to find.
    if (!quien || !debe) return TAREAS.fiar!(libro, azar);
    const pesos = azar.entero(1, Math.floor(debe));
    libro.abonar(quien, pesos);
    return [`2 ${quien} Enter $${pesos} Enter`];
  },
  'recibir una devolución'(libro) {
    libro.poner('jabon');
    libro.cobrar();
    // Just the soap's price goes back, even if the ticket held more. Its stock stays reduced,
    // since the answer below is that it is waste.
    libro.dinero(-libro.precioDe('jabon'));
    return [
      '1 jabon Enter',
      '1 Enter Enter Enter',
      'Ctrl+K devolucion Enter',
      ['Productos que recuerdes', '*jabon Enter'],
      ['jabon', 'Enter'],
      ['¿Cuántas piezas trajo?', '1 Enter'],
      ['Estaba caducado', 'Enter'],
      ['Es merma', 'Enter'],
      ['Le devuelvo el dinero', 'Enter'],
      ['Registrar devolución', 'Enter'],
      // Si el ticket traía algo más, sigue abierto.
      'Escape',
    ];
  },
};
