import { lista } from './texto.ts';

/** Cómo caben una tabla y unas cifras en su recuadro de una hoja del taller: igual en pantalla que en papel. */

const LETRA_DE_TABLA = 9.5;
/** Más chica que esta parte de la suya, la letra ya no se lee. */
const LETRA_MINIMA = 0.68;
/** Lo que ocupa una letra, en promedio. */
const POR_LETRA = 5.4;
const POR_LETRA_DE_ENCABEZADO = 6.6;
const ENTRE_COLUMNAS = 10;

/** Uno corto va en un renglón; uno largo se reparte en dos, que nunca quedan parejos. */
const UN_RENGLON = 18;
const largoDeEncabezado = (largo: number): number =>
  largo <= UN_RENGLON ? largo : Math.max(UN_RENGLON, largo * 0.65);

/** De un nombre basta el principio; un importe sin su final es otro importe. */
const BASTA_DE_UN_NOMBRE = 9;
const EMPIEZA_EN_CIFRA = /^[-−+]?\$?\d/;
const loQueNoSeCorta = (texto: string): number =>
  EMPIEZA_EN_CIFRA.test(texto)
    ? texto.length * POR_LETRA
    : Math.min(texto.length, BASTA_DE_UN_NOMBRE) * POR_LETRA_DE_ENCABEZADO;

interface TablaPorAcomodar {
  columnas: readonly unknown[];
  filas: readonly (readonly unknown[])[];
  total?: readonly unknown[] | null;
}

export interface TablaAcomodada {
  /** De cada columna, qué parte de la tabla; vacío si no hay lugar. */
  anchos: string[];
  /** Qué parte de su letra de siempre; 1 si no hizo falta achicarla. */
  letra: number;
  /** Sin achicar la letra, cuántas veces lo que ella mide ocupa lo que no se corta. */
  pide: number;
}

/** Cada columna, lo que pide su texto más largo. Si no caben, ceden los nombres; si ni así, la letra. */
export function acomodarTabla({ columnas, filas, total }: TablaPorAcomodar, ancho: number): TablaAcomodada {
  const pedidos = lista(columnas).map((encabezado, i) => {
    const celdas = [...lista(filas), lista(total)].map((fila) => String(fila[i] ?? ''));
    const deEncabezado = largoDeEncabezado(String(encabezado ?? '').length) * POR_LETRA_DE_ENCABEZADO;
    const entero = Math.max(0, ...celdas.map(loQueNoSeCorta));
    const pide = Math.max(entero, deEncabezado, ...celdas.map((celda) => celda.length * POR_LETRA));
    return { i, minimo: entero + ENTRE_COLUMNAS, mas: pide - entero };
  });
  const minimos = pedidos.reduce((suma, { minimo }) => suma + minimo, 0);
  const escala = Math.min(1, Math.max(LETRA_MINIMA, ancho / minimos));
  let [queda, faltan] = [Math.max(0, ancho / escala - minimos), pedidos.length];
  const suyos: number[] = [];
  for (const { i, minimo, mas } of pedidos.toSorted((a, b) => a.mas - b.mas)) {
    const extra = Math.min(mas, queda / faltan);
    suyos[i] = minimo + extra;
    queda -= extra;
    faltan--;
  }
  const usado = suyos.reduce((suma, suyo) => suma + suyo, 0);
  return {
    anchos: ancho > 0 ? suyos.map((suyo) => `${((suyo / usado) * 100).toFixed(2)}%`) : [],
    letra: Math.floor(escala * 100) / 100,
    pide: Math.ceil(minimos / LETRA_DE_TABLA),
  };
}

const LETRA_DE_CIFRA = 18;
const LETRA_MINIMA_DE_CIFRA = 7;
const ALTO_DE_ETIQUETA = 14;

/** En cuántas columnas se lee más grande la cifra más larga: muchas cifras en poco ancho van en varios renglones. */
export function acomodarCifras(
  valores: readonly string[],
  ancho: number,
  alto: number,
): { columnas: number; letra: number } {
  const largo = Math.max(1, ...valores.map((valor) => String(valor).length));
  const formas = valores.map((_, i) => {
    const renglones = i + 1;
    const columnas = Math.ceil(valores.length / renglones);
    const porAncho = (ancho / columnas - 20) / (largo * 0.6);
    const porAlto = (alto / renglones - ALTO_DE_ETIQUETA) / 1.45;
    return { columnas, letra: Math.floor(Math.min(LETRA_DE_CIFRA, porAncho, porAlto) * 2) / 2 };
  });
  const mejor = formas.reduce((una, otra) => (otra.letra > una.letra ? otra : una));
  return { ...mejor, letra: Math.max(LETRA_MINIMA_DE_CIFRA, mejor.letra) };
}
