import { DE_58_MM, DE_80_MM, DE_HOJAS_O_ETIQUETAS, DE_TICKETS } from './impresoras.datos.ts';

const dice = (texto: string, pedazos: readonly RegExp[]) => pedazos.some((pedazo) => pedazo.test(texto));

/** En la duda, no: una impresora de hojas nunca se ofrece sola para los tickets. */
export function pareceTicketera({ nombre = '', controlador = '' }): boolean {
  const texto = `${nombre} ${controlador}`;
  return dice(texto, DE_TICKETS) && !dice(texto, DE_HOJAS_O_ETIQUETAS);
}

export function papelPorNombre(...textos: string[]): '58' | '80' | null {
  const texto = textos.join(' ');
  if (dice(texto, DE_58_MM)) return '58';
  return dice(texto, DE_80_MM) ? '80' : null;
}
