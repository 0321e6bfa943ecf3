import { cambiarDicho, type Dicho } from './dicho.ts';
import type { Resolucion } from './resolverEntidad.ts';
import { textoParaBuscar } from './textoBusqueda.ts';

/** "600", "2.5": una cifra con su punto es una sola. */
const numerosDe = (texto: string): readonly string[] => texto.match(/\d+(?:[.,]\d+)*/g) ?? [];
const PALABRA = /\d+(?:[.,]\d+)*\p{L}*|\p{L}[\p{L}\d]*/gu;
const empiezaConCifra = (palabra: string): boolean => /^\d/.test(palabra);

/** Lo demás queda como se escribió: "23.50" sigue siendo veintitrés cincuenta. */
function sinNumeros(texto: string, nombre: string): string {
  const escritas = [...texto.matchAll(PALABRA)];
  const palabras = escritas.map(([palabra]) =>
    empiezaConCifra(palabra) ? palabra : textoParaBuscar(palabra),
  );
  const raices = textoParaBuscar(nombre)
    .split(' ')
    .filter((palabra) => palabra.length >= 3 && !/\d/.test(palabra))
    .map((palabra) => palabra.slice(0, 4));
  const esDelNombre = (palabra: string) =>
    palabra.length >= 3 &&
    raices.some((raiz) => palabra.startsWith(raiz) || (palabra.length >= 4 && raiz.startsWith(palabra)));

  const suyos = numerosDe(nombre).map((numero) =>
    palabras.findIndex(
      (palabra, i) =>
        numerosDe(palabra)[0] === numero &&
        palabras
          .slice(Math.max(0, i - 3), i)
          .some((previa) => esDelNombre(previa) || (empiezaConCifra(previa) && previa !== palabra)),
    ),
  );
  return suyos
    .filter((donde) => donde >= 0)
    .sort((a, b) => b - a)
    .reduce((queda, donde) => {
      const { index, 0: palabra } = escritas[donde]!;
      const hasta = index + numerosDe(palabra)[0]!.length;
      return `${queda.slice(0, index)} ${queda.slice(hasta)}`;
    }, texto);
}

/** En "dame 3 cocas de 600", el 600 es de la Coca-Cola 600 ml: solo el 3 es una cantidad. */
export function sinNumerosDeLosNombres(dicho: Dicho, nombres: readonly string[]): Dicho {
  const conNumeros = nombres.filter((nombre) => numerosDe(nombre).length > 0);
  if (conNumeros.length === 0) return dicho;
  return cambiarDicho(dicho, (texto) => {
    // Pueden ser cientos de productos, y casi ninguno tiene un número que se haya dicho.
    const dichos = new Set(numerosDe(texto));
    return conNumeros
      .filter((nombre) => numerosDe(nombre).some((numero) => dichos.has(numero)))
      .reduce(sinNumeros, texto.normalize());
  });
}

/** Lo mismo con el producto que se encontró o, mientras no se sepa cuál es, con todos los que pueden ser. */
export const sinNumerosDeLosProductos = (
  { uno, opciones }: Pick<Resolucion, 'uno' | 'opciones'>,
  dicho: Dicho | null,
): Dicho | null =>
  dicho &&
  sinNumerosDeLosNombres(
    dicho,
    (uno ? [uno] : opciones).map(({ nombre }) => nombre),
  );
