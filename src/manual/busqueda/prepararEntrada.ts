import { singular, tokensDe } from '../../reglas/palabras/singular.ts';
import { sinonimosDe } from '../../reglas/palabras/sinonimos.ts';
import { textoParaBuscar } from '../../reglas/palabras/textoBusqueda.ts';
import { PALABRAS_VACIAS_BUSQUEDA } from '../../reglas/palabras/vacias.datos.ts';
import type { EntradaDeBusqueda, Preparada } from './tipos.ts';

/** No dice qué se busca. Recibe la palabra como se escribió: "mis" lo es y su singular también. */
export const esVacia = (palabra: string): boolean =>
  PALABRAS_VACIAS_BUSQUEDA.has(palabra) || PALABRAS_VACIAS_BUSQUEDA.has(singular(palabra));

/** Con sinónimos se encuentra también lo que se llama de otro modo; un producto solo se llama como se llama. */
export function prepararEntrada<E extends EntradaDeBusqueda>(entrada: E, conSinonimos = true): Preparada<E> {
  const escritas = textoParaBuscar(entrada.titulo).split(' ').filter(Boolean);
  const titulo = escritas.map(singular);
  const clave = tokensDe(`${entrada.k} ${entrada.ruta.join(' ')}`);
  const sinonimos = conSinonimos ? sinonimosDe(new Set([...titulo, ...clave])) : [];
  return {
    ...entrada,
    _tit: titulo,
    _clave: clave,
    _sin: sinonimos,
    _norm: titulo.join(' '),
    _largo: escritas.filter((palabra) => !esVacia(palabra)).length,
  };
}
