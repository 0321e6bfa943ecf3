import { createPrivateKey, createPublicKey, sign } from 'node:crypto';
import { gunzipSync } from 'node:zlib';
import { compararVersiones } from './actualizaciones-nucleo.ts';

/**
 * Lo que usa quien publica una versión. Vive junto a las reglas con las que la tienda la revisa, para que
 * firmar y verificar no se separen nunca.
 */

export type Paso = 'parche' | 'menor' | 'mayor';

export function siguienteVersion(version: string, paso: Paso = 'parche'): string {
  compararVersiones(version, version);
  const [mayor = 0, menor = 0, parche = 0] = version.split('.').map(Number);
  if (paso === 'mayor') return `${mayor + 1}.0.0`;
  if (paso === 'menor') return `${mayor}.${menor + 1}.0`;
  return `${mayor}.${menor}.${parche + 1}`;
}

export const firmar = (bytes: Uint8Array, llavePrivada: string): string =>
  sign(null, bytes, createPrivateKey(llavePrivada)).toString('base64');

/** La pareja pública de una llave privada: prueba que no se está firmando con otra. */
export const publicaDe = (llavePrivada: string): string =>
  createPublicKey(createPrivateKey(llavePrivada)).export({ type: 'spki', format: 'pem' }).toString();

export function mismaLlave(una: string, otra: string): boolean {
  const bytesDe = (pem: string) => createPublicKey(pem).export({ type: 'spki', format: 'der' });
  try {
    return bytesDe(una).equals(bytesDe(otra));
  } catch {
    return false;
  }
}

/** El instalador cortado en bloques, cada uno con su resumen. */
export interface Blockmap {
  files: { checksums: string[]; sizes: number[] }[];
}

export function leerBlockmap(comprimido: Uint8Array): Blockmap {
  const mapa = JSON.parse(gunzipSync(comprimido).toString('utf8'));
  if (!Array.isArray(mapa?.files) || mapa.files.length === 0) throw new Error('blockmap sin archivos');
  return mapa;
}

/** Bytes que baja quien tiene el instalador viejo: los bloques que no estaban en él. */
export function descargaDiferencial(viejo: Blockmap, nuevo: Blockmap): number {
  const conocidos = new Set(viejo.files.flatMap((archivo) => archivo.checksums));
  let total = 0;
  for (const { checksums, sizes } of nuevo.files)
    for (const [i, bloque] of checksums.entries()) if (!conocidos.has(bloque)) total += sizes[i] ?? 0;
  return total;
}

/** El mismo peso en la pantalla y al publicar. */
export function pesoLegible(bytes: number): string {
  if (!Number.isFinite(bytes) || bytes < 0) return '—';
  if (bytes < 1024) return `${bytes} B`;
  if (bytes < 1024 ** 2) return `${Math.round(bytes / 1024)} KB`;
  return `${(bytes / 1024 ** 2).toFixed(1)} MB`;
}
