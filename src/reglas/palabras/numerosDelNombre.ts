import { cambiarDicho, type Dicho } from './dicho.ts';
import type { Resolucion } from './resolverEntidad.ts';
import { textoParaBuscar } from './textoBusqueda.ts';

const empiezaConCifra = (palabra: string): boolean => /^\d/.test(palabra);

function sinNumeros(texto: string, nombre: string): string {
  const numeros = nombre.match(/\d+/g);
  const palabras = textoParaBuscar(texto).split(' ');
  if (!numeros || !palabras[0]) return texto;

  const raices = textoParaBuscar(nombre)
    .split(' ')
    .filter((palabra) => palabra.length >= 3 && !/\d/.test(palabra))
    .map((palabra) => palabra.slice(0, 4));
  const esDelNombre = (palabra: string) =>
    palabra.length >= 3 &&
    raices.some((raiz) => palabra.startsWith(raiz) || (palabra.length >= 4 && raiz.startsWith(palabra)));

  for (const numero of numeros) {
    const suyo = new RegExp(`^${numero}(?!\\d)`);
    const donde = palabras.findIndex(
      (palabra, i) =>
        suyo.test(palabra) &&
        palabras
          .slice(Math.max(0, i - 3), i)
          .some((previa) => esDelNombre(previa) || (empiezaConCifra(previa) && previa !== palabra)),
    );
    if (donde >= 0) palabras[donde] = palabras[donde]!.replace(suyo, ' ');
  }
  return palabras.join(' ');
}

/** En "dame 3 cocas de 600", el 600 es de la Coca-Cola 600 ml: solo el 3 es una cantidad. */
export const sinNumerosDelNombre = (dicho: Dicho, nombre: string): Dicho =>
  cambiarDicho(dicho, (texto) => sinNumeros(texto, nombre));

/** Lo mismo con el producto que se encontró o, mientras no se sepa cuál es, con todos los que pueden ser. */
export function sinNumerosDeLosProductos(
  { uno, opciones }: Pick<Resolucion, 'uno' | 'opciones'>,
  dicho: Dicho | null,
): Dicho | null {
  const productos = uno ? [uno] : opciones;
  return dicho && productos.reduce((limpio, { nombre }) => sinNumerosDelNombre(limpio, nombre), dicho);
}
