export interface TeclaDeRafaga {
  /** El carácter que produjo. */
  key: string;
  /** La tecla física. */
  code: string;
  /** Milisegundos del reloj de la página. */
  t: number;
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

export function analizarRafaga(teclas: readonly TeclaDeRafaga[]): AnalisisDeRafaga {
  const digitos = teclas.map(({ code }) => digitoFisico(code));
  const deDigito = digitos.filter((digito) => digito !== undefined).length;
  const desajustadas = teclas.filter(({ key }, i) => digitos[i] !== undefined && digitos[i] !== key).length;
  const pausas = teclas.slice(1).map(({ t }, i) => t - teclas[i]!.t);
  const numerico = teclas.length > 0 && deDigito === teclas.length;
  return {
    texto: teclas.map(({ key }) => key).join(''),
    sugerido: teclas.map(({ key }, i) => digitos[i] ?? key).join(''),
    numerico,
    desajustadas,
    layoutMal: numerico && desajustadas > deDigito / 2,
    msPorTecla: pausas.length ? Math.round(pausas.reduce((a, b) => a + b, 0) / pausas.length) : 0,
    pausaMax: Math.round(Math.max(0, ...pausas)),
    largo: teclas.length,
  };
}
