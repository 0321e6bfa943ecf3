const ORDINALES = [
  'primer',
  'segundo',
  'tercer',
  'cuarto',
  'quinto',
  'sexto',
  'séptimo',
  'octavo',
  'noveno',
  'décimo',
] as const;

/** "un segundo dispositivo"; después del décimo, "un otro" se lee mejor que "un undécimo". */
export const ordinal = (numero: number): string => ORDINALES[numero - 1] ?? 'otro';

/** La llave tapada: solo se leen sus últimas cuatro letras, para reconocerla. */
export const ocultarLlave = (llave: string): string =>
  llave.slice(0, -4).replace(/[A-Z0-9]/g, '•') + llave.slice(-4);

/** El primer "Computadora N" libre para la que acaba de llegar. */
export function nombreParaOtra(computadoras: readonly { nombre?: string }[]): string {
  const tomados = new Set(computadoras.map(({ nombre }) => nombre?.toLowerCase()));
  let numero = computadoras.length + 1;
  while (tomados.has(`computadora ${numero}`)) numero++;
  return `Computadora ${numero}`;
}
