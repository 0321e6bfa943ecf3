/** Un error de la nube, con lo que la función contó de él. */
export interface ErrorDeNube {
  code?: string;
  message?: string;
  details?: { codigo?: unknown } & Record<string, unknown>;
}

/** La frase de una función, sin el "[403]" que se le pega al final. */
export const sinNumeroDeEstado = (frase = ''): string => frase.replace(/\s*\[\d{3}\]\s*$/, '');

export const codigoDelServicio = (error: unknown): string | null => {
  const codigo = (error as ErrorDeNube | null)?.details?.codigo;
  return typeof codigo === 'string' && codigo !== '' ? codigo : null;
};

/** Para contarlo a soporte. */
export const codigoDe = (error: unknown): string => {
  const { code, message } = (error ?? {}) as ErrorDeNube;
  return code ?? message ?? 'sin código';
};
