import { type AvisoDeBascula, type PesoCrudo, soloAviso } from './lecturas.ts';

// Estado, rango, bruto o neto, movimiento, peso, unidad. El estado falta si es un espacio que se recortó.
const TRAMA = /^([ZOUETI ]?)1[GNT]([M ]) *(?:([+-]?\d+(?:\.\d+)?)|-{4,}) *(kg|lb|g|oz)?/i;

/** Estándar SMA: una respuesta por posiciones, como " 1G      1.250kg ". */
export function leerSma(texto: string): PesoCrudo | AvisoDeBascula | null {
  const partes = TRAMA.exec(texto.replace(/^\n/, ''));
  if (!partes) return null;
  const crudo = partes[0].trim();
  const estado = partes[1]?.toUpperCase();
  // No pudo ponerse en ceros porque se estaba moviendo.
  if (estado === 'E' || estado === 'T') return { ...soloAviso('movimiento', crudo), estado: true };
  if (estado === 'O' || partes[3] === undefined) return soloAviso('sobrecarga', crudo);
  if (estado === 'U') return soloAviso('negativo', crudo);
  return {
    valor: Number(partes[3]),
    unidad: (partes[4] ?? '').toLowerCase(),
    estable: partes[2]?.toUpperCase() !== 'M',
    aviso: null,
    crudo,
  };
}
