export interface TeclaDeRafaga {
  /** El carácter que produjo. */
  key: string;
  /** La tecla física. */
  code: string;
  /** Milisegundos del reloj de la página. */
  t: number;
  shift?: boolean;
}

export interface AnalisisDeRafaga {
  texto: string;
  /** Los dígitos de las teclas físicas, sin importar el idioma del teclado. */
  sugerido: string;
  numerico: boolean;
  desajustadas: number;
  /** El teclado de Windows está en otro idioma y cambia las cifras. */
  layoutMal: boolean;
  msPorTecla: number;
  pausaMax: number;
  largo: number;
}

const CODIGO_TECLA_DIGITO = /^(?:Digit|Numpad)(\d)$/;

export const digitoFisico = (code: string): string | undefined => CODIGO_TECLA_DIGITO.exec(code)?.[1];

/** Un código de barras impreso lleva al final la cifra que comprueba las demás. */
export function esCodigoDeBarras(texto: string): boolean {
  if (!/^(?:\d{8}|\d{12,14})$/.test(texto)) return false;
  const suma = [...texto].reverse().reduce((total, cifra, i) => total + Number(cifra) * (i % 2 ? 3 : 1), 0);
  return suma % 10 === 0;
}

export function analizarRafaga(teclas: readonly TeclaDeRafaga[]): AnalisisDeRafaga {
  const digitos = teclas.map(({ code }) => digitoFisico(code));
  // Con Shift apretado sin querer salen signos, pero las teclas eran las cifras.
  const conShift = teclas.every(({ shift }, i) => shift && digitos[i] !== undefined);
  // Con las mayúsculas fijas, la "A" que manda el lector llega como "a".
  const escritas = teclas.map(({ key, shift }, i) =>
    conShift ? digitos[i]! : shift ? key.toUpperCase() : key,
  );
  const deDigito = digitos.filter((digito) => digito !== undefined).length;
  const desajustadas = escritas.filter((key, i) => digitos[i] !== undefined && digitos[i] !== key).length;
  const pausas = teclas.slice(1).map(({ t }, i) => t - teclas[i]!.t);
  const numerico = teclas.length > 0 && deDigito === teclas.length;
  return {
    texto: escritas.join(''),
    sugerido: escritas.map((key, i) => digitos[i] ?? key).join(''),
    numerico,
    desajustadas,
    layoutMal: numerico && desajustadas > deDigito / 2,
    msPorTecla: pausas.length ? Math.round(pausas.reduce((a, b) => a + b, 0) / pausas.length) : 0,
    pausaMax: Math.round(Math.max(0, ...pausas)),
    largo: teclas.length,
  };
}
