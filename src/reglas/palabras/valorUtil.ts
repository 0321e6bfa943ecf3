import { sinAcentos } from '../../base/texto.ts';
import { PALABRAS_DE_RELLENO, RELLENOS } from './relleno.datos.ts';
import { textoParaBuscar } from './textoBusqueda.ts';

/** Cómo se lee un valor que escribió un modelo: puede ser cualquier cosa. */

export function esRelleno(texto: string): boolean {
  if (RELLENOS.has(texto.trim().toLowerCase())) return true;
  return textoParaBuscar(texto)
    .split(' ')
    .filter((palabra) => palabra && !PALABRAS_DE_RELLENO.has(palabra))
    .every((palabra) => RELLENOS.has(palabra));
}

/** El texto, o vacío si no dice nada. */
export function valorUtil(valor: unknown): string {
  if (typeof valor === 'number' && Number.isFinite(valor)) return String(valor);
  if (typeof valor !== 'string') return '';
  const texto = valor.trim();
  return /[a-z0-9]/.test(sinAcentos(texto)) && !esRelleno(texto) ? texto : '';
}

/** Un texto en blanco no es un cero. */
export function numeroFinito(valor: unknown): number | null {
  if (typeof valor !== 'number' && (typeof valor !== 'string' || !valor.trim())) return null;
  const numero = Number(valor);
  return Number.isFinite(numero) ? numero : null;
}

export function numeroPositivo(valor: unknown): number | null {
  const numero = numeroFinito(valor);
  return numero !== null && numero > 0 ? numero : null;
}
