import type { Dicho } from './dicho.ts';
import { puedeSerNombre } from './otroDelQueSeHabla.ts';
import { textoParaBuscar } from './textoBusqueda.ts';
import { esVerboDeTienda } from './verbosDeTienda.ts';

const CORRIGE =
  /^(?:(?:ay|ah|oye|bueno) )*(?:no|si|mejor|mas bien|digo|perdon|que)\b(?! (?:hay|tengo|queda|h[ae]|me|le|se)\b)/;

/** "Apúntalo" habla de algo que ya se dijo. */
const hablaDeLoDeAntes = (verbo: string): boolean => /.{3}l[ao]s?$/.test(verbo);

/** Dice qué hacer y con qué o con quién. "No, la de 2 litros", "fueron 3" y "apúntaselo a Rosa" siguen con lo de antes. */
function esOtraOrden(texto: string): boolean {
  const palabras = texto.split(' ');
  const verbos = palabras.filter(esVerboDeTienda);
  return !CORRIGE.test(texto) && !verbos.every(hablaDeLoDeAntes) && palabras.some(puedeSerNombre);
}

/** En "pagué 300 de luz", que no se autorizó, y luego "Lupita me abonó", nadie dijo cuánto abonó. */
export const soloLaUltimaOrden = (dicho: Dicho | null): Dicho | null =>
  dicho && esOtraOrden(textoParaBuscar(dicho.ultimo)) ? { ...dicho, sinHacer: dicho.ultimo } : dicho;
