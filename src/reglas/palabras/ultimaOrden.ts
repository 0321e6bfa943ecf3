import { type Dicho, loPendiente } from './dicho.ts';
import { NUMEROS_EN_PALABRAS } from './numerosEnPalabras.datos.ts';
import { numerosEnPalabras } from './numerosEnPalabras.ts';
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
  const sigue = CORRIGE.test(texto) || /\blo mismo\b/.test(texto) || verbos.every(hablaDeLoDeAntes);
  return !sigue && palabras.some(puedeSerNombre);
}

/** "Fueron 350", sin más, puede ser lo que faltaba decir. */
const PARA_CORREGIR =
  /^(?:(?:ay|bueno) )*(?:no|perdon|digo|mejor|mas bien|que) (?:(?:no|digo|mejor|en|a|es|era|son|eran|sean|fue|fueron) )*/;
const DE_UNA_CIFRA = /^(?:\d+|y|con|pesos?|varos|centavos)$/;

/** "Mejor 350". "La de 600" dice cuál, y no cuánto. */
const soloCorrigeLaCifra = (texto: string): boolean =>
  PARA_CORREGIR.test(texto) &&
  texto
    .replace(PARA_CORREGIR, '')
    .split(' ')
    .every((palabra) => DE_UNA_CIFRA.test(palabra) || NUMEROS_EN_PALABRAS.has(palabra));

/** Sin las que dicen cuál: "de 600". */
function cuantasCifras(dicho: string): number {
  const texto = dicho.replace(/\bde \d+/g, ' ');
  const enLetras = numerosEnPalabras(textoParaBuscar(texto).split(' '));
  return (texto.match(/\d+(?:[.,]\d+)*/g)?.length ?? 0) + enLetras.length;
}

/**
 * En "pagué 300 de luz", que no se autorizó, y luego "Lupita me abonó", nadie dijo cuánto abonó. Y si luego es "perdón,
 * fueron 350", los 300 ya no valen.
 */
export function soloLaUltimaOrden(dicho: Dicho | null): Dicho | null {
  if (!dicho) return null;
  const texto = textoParaBuscar(dicho.ultimo);
  const cambiaLaUnica =
    soloCorrigeLaCifra(texto) && cuantasCifras(loPendiente(dicho)) - cuantasCifras(dicho.ultimo) === 1;
  return cambiaLaUnica || esOtraOrden(texto) ? { ...dicho, sinHacer: dicho.ultimo } : dicho;
}
