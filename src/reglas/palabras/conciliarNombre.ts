import { mayusculaInicial } from '../../base/texto.ts';
import { NUMEROS_EN_PALABRAS } from './numerosEnPalabras.datos.ts';
import { compartenPalabra, normalizarParaBuscar } from './palabrasDeBusqueda.ts';
import { singular } from './singular.ts';
import { claveFonetica, textoParaBuscar } from './textoBusqueda.ts';
import { PALABRAS_VACIAS, PALABRAS_VACIAS_BUSQUEDA } from './vacias.datos.ts';

/** "Gonzales" es González. Las cifras no suenan: 1100 y 10 tendrían la misma clave. */
const suenanIgual = (a: string, b: string): boolean =>
  !/\d/.test(a + b) && a.length >= 3 && claveFonetica(a) === claveFonetica(b);

/** "Cien" no es el principio de Cienfuegos, ni "para" el de Paraíso. */
const puedeAbreviar = (dicha: string): boolean =>
  dicha.length >= 4 && !NUMEROS_EN_PALABRAS.has(dicha) && !PALABRAS_VACIAS_BUSQUEDA.has(dicha);

const soloFaltaLaMedida = (dicha: string, palabra: string): boolean =>
  /^\d+$/.test(dicha) && /^\d+[a-z]+$/.test(palabra) && Number.parseInt(palabra, 10) === Number(dicha);

/**
 * La palabra de un nombre, como se dijo: completa, o solo su principio. Quien dice "Mari" pudo hablar de
 * María o de Marisol, y entonces se busca "Mari". Al revés no vale: Mariana no es María.
 */
function comoSeDijo(palabra: string, dichas: readonly string[]): string | null {
  const buscada = textoParaBuscar(palabra);
  const completa = dichas.some(
    (dicha) => dicha === buscada || singular(dicha) === singular(buscada) || suenanIgual(dicha, buscada),
  );
  if (completa) return palabra;
  const principio = dichas.find(
    (dicha) => (puedeAbreviar(dicha) && buscada.startsWith(dicha)) || soloFaltaLaMedida(dicha, buscada),
  );
  return principio ? mayusculaInicial(principio) : null;
}

/** El nombre sin las palabras que nadie dijo, o null si no queda ninguna que lo distinga. */
function soloLoDicho(nombre: string, dicho: string): string | null {
  const dichas = [...textoParaBuscar(dicho).split(' '), ...normalizarParaBuscar(dicho).split(' ')];
  const palabras = nombre.split(/[^\p{L}\p{N}]+/u).filter(Boolean);
  const quedan: string[] = [];
  // De atrás para adelante: un "de la" solo se queda si también se queda lo que le sigue.
  let sigue = false;
  for (const palabra of palabras.toReversed()) {
    const enlace = PALABRAS_VACIAS.has(textoParaBuscar(palabra));
    const dicha: string | null = enlace && !sigue ? null : comoSeDijo(palabra, dichas);
    sigue = dicha !== null;
    if (dicha !== null) quedan.unshift(dicha);
  }
  if (quedan.length === 0) return null;
  return quedan.join(' ') === palabras.join(' ') ? nombre : quedan.join(' ');
}

/**
 * El nombre que dio el modelo, hasta donde lo respaldan las palabras de la persona; null si no lo dijo.
 * Estricto, para la gente y los nombres nuevos: un apellido inventado se quita. Si no, basta con una palabra.
 */
export const conciliarNombre = (nombre: string, dicho: string, estricto: boolean): string | null =>
  estricto ? soloLoDicho(nombre, dicho) : compartenPalabra(nombre, dicho) ? nombre : null;
