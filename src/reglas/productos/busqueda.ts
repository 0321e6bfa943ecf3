import { esRegistro } from '../../base/registro.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { distanciaAcotada, toleranciaPorLargo } from '../palabras/distancia.ts';
import { claveFonetica, textoParaBuscar } from '../palabras/textoBusqueda.ts';

/** Con menos resultados que estos también se busca por cómo suena. */
export const UMBRAL_DIFUSO = 5;
/** Productos en la rejilla del mostrador. */
export const TOPE_REJILLA = 12;

const LIMITE = 60;

/** Lo que se necesita de un producto para encontrarlo. */
export interface Buscable {
  nombre: string;
  sub?: string | null;
  codigo?: string | null;
}

export interface EntradaIndiceProducto<P extends Buscable = Producto> {
  p: P;
  /** Nombre y subcategoría como se comparan. */
  nombre: string;
  junto: string;
  palabras: string[];
  /** Cómo suena cada palabra; null en las que empiezan con cifra o no suenan. */
  sonidos: (string | null)[];
  codigo: string;
}

/** Los registros se reemplazan, nunca se cambian por dentro: uno nuevo pide entrada nueva. */
const entradas = new WeakMap<object, EntradaIndiceProducto<Buscable>>();

/** Lo que no suena a nada ("h") tampoco tiene clave: una vacía se parecería a todo. */
const sonidoDe = (palabra: string): string | null =>
  /^\d/.test(palabra) ? null : claveFonetica(palabra) || null;

/**
 * El índice de una lista de productos. Armarlo otra vez después de cambiar uno cuesta poco:
 * las entradas de los demás se conservan.
 */
export function indiceDeBusqueda<P extends Buscable>(productos: readonly P[]): EntradaIndiceProducto<P>[] {
  const sonidosVistos = new Map<string, string | null>();
  const sonido = (palabra: string) => {
    let clave = sonidosVistos.get(palabra);
    if (clave === undefined) {
      clave = sonidoDe(palabra);
      sonidosVistos.set(palabra, clave);
    }
    return clave;
  };
  return productos.filter(esRegistro).map((p) => {
    const guardada = entradas.get(p);
    if (guardada) return guardada as EntradaIndiceProducto<P>;
    const nombre = textoParaBuscar(`${p.nombre ?? ''} ${p.sub ?? ''}`);
    const palabras = nombre.split(' ').filter(Boolean);
    const entrada = {
      p,
      nombre,
      junto: palabras.join(''),
      palabras,
      sonidos: palabras.map(sonido),
      codigo: String(p.codigo ?? ''),
    };
    entradas.set(p, entrada);
    return entrada;
  });
}

/** Cuánto se aparta un sonido buscado de una palabra; null si se aparta demasiado. */
function distanciaDeSonidos(clave: string, sonido: string, tolerancia: number): number | null {
  if (sonido.startsWith(clave)) return 0;
  if (tolerancia === 0) return null;
  let distancia = distanciaAcotada(clave, sonido, tolerancia);
  if (sonido.length > clave.length) {
    distancia = Math.min(distancia, distanciaAcotada(clave, sonido.slice(0, clave.length), tolerancia));
  }
  return distancia <= tolerancia ? distancia : null;
}

const laMenor = (a: number | null, b: number | null) => (a === null ? b : b === null ? a : Math.min(a, b));

function menorDistancia(sonidos: readonly (string | null)[], medir: (sonido: string) => number | null) {
  let menor: number | null = null;
  for (const sonido of sonidos) {
    if (sonido !== null) menor = laMenor(menor, medir(sonido));
    if (menor === 0) return 0;
  }
  return menor;
}

/** La palabra de la entrada que más se parece a un sonido buscado: sus faltas, o null si ninguna. */
export function distanciaFonetica(
  clave: string,
  entrada: Pick<EntradaIndiceProducto, 'sonidos'>,
): number | null {
  const tolerancia = toleranciaPorLargo(clave);
  return menorDistancia(entrada.sonidos, (sonido) => distanciaDeSonidos(clave, sonido, tolerancia));
}

/** Mide cuánto se aparta cada entrada de una palabra. Un sonido repetido en el catálogo se mide una vez. */
function medidorDePalabra(palabra: string): (entrada: EntradaIndiceProducto<Buscable>) => number | null {
  const clave = sonidoDe(palabra);
  const contiene = (e: EntradaIndiceProducto<Buscable>) => e.nombre.includes(palabra);
  if (clave === null) return (e) => (e.junto.includes(palabra) ? 0 : null);
  const tolerancia = toleranciaPorLargo(clave);
  const medidos = new Map<string, number | null>();
  const medir = (sonido: string) => {
    let distancia = medidos.get(sonido);
    if (distancia === undefined) {
      distancia = distanciaDeSonidos(clave, sonido, tolerancia);
      medidos.set(sonido, distancia);
    }
    return distancia;
  };
  return (e) => (contiene(e) ? 0 : menorDistancia(e.sonidos, medir));
}

function buscarPorSonido<P extends Buscable>(
  resto: readonly EntradaIndiceProducto<P>[],
  palabras: readonly string[],
): P[] {
  const medidores = palabras.map(medidorDePalabra);
  const parecidos: { p: P; faltas: number }[] = [];
  for (const entrada of resto) {
    let faltas: number | null = 0;
    for (const medir of medidores) {
      const distancia = medir(entrada);
      faltas = distancia === null ? null : faltas + distancia;
      if (faltas === null) break;
    }
    if (faltas !== null) parecidos.push({ p: entrada.p, faltas });
  }
  return parecidos.sort((a, b) => a.faltas - b.faltas).map((x) => x.p);
}

/**
 * Los productos que responden a lo tecleado, del mejor al peor: los que lo traen tal cual (primero
 * los que empiezan así), los que traen todas las palabras y, si son pocos, los que suenan parecido.
 */
export function buscarProductos<P extends Buscable>(
  indice: readonly EntradaIndiceProducto<P>[],
  texto: unknown,
  limite = LIMITE,
): P[] {
  const tecleado = String(texto ?? '').trim();
  const buscado = textoParaBuscar(tecleado);
  if (!buscado) return [];
  const palabras = buscado.split(' ');
  const junto = palabras.join('');

  // Lo que un nombre contiene también lo contiene sin espacios: basta con mirar `junto`.
  const loTrae = (e: EntradaIndiceProducto<P>) => e.junto.includes(junto) || e.codigo.includes(tecleado);
  const traeTodas = (e: EntradaIndiceProducto<P>) =>
    palabras.every((w) => e.junto.includes(w) || e.codigo.includes(w));
  const empiezan: P[] = [];
  const contienen: P[] = [];
  const conTodas: P[] = [];
  // Hay lectores que mandan el código entre asteriscos.
  const porPalabras = palabras.length > 1 || buscado !== tecleado;
  for (const entrada of indice) {
    if (loTrae(entrada)) {
      if (!entrada.nombre.startsWith(buscado)) contienen.push(entrada.p);
      // Nada de lo que falta puede quedar antes que estos.
      else if (empiezan.push(entrada.p) === limite) return empiezan;
    } else if (porPalabras && traeTodas(entrada)) conTodas.push(entrada.p);
  }

  const encontrados = [...empiezan, ...contienen, ...conTodas];
  const bastan = encontrados.length >= UMBRAL_DIFUSO || !/[a-z]/.test(buscado);
  if (!bastan) {
    const yaEstan = new Set(encontrados);
    const resto = indice.filter((e) => !yaEstan.has(e.p));
    encontrados.push(...buscarPorSonido(resto, palabras));
  }
  return encontrados.slice(0, limite);
}

export interface OpcionesDeRejilla<P> {
  tope?: number;
  oculto?: (producto: P) => boolean;
}

/** Los primeros de `lista`, completados con los de `relleno` que no estén ya ni se oculten. */
export function completarHasta<P extends { id: string }>(
  lista: readonly P[],
  relleno?: readonly P[] | null,
  { tope = TOPE_REJILLA, oculto }: OpcionesDeRejilla<P> = {},
): P[] {
  const rejilla = lista.filter(esRegistro).slice(0, tope) as P[];
  const puestos = new Set(rejilla.map((p) => p.id));
  for (const p of relleno ?? []) {
    if (rejilla.length >= tope) break;
    if (!esRegistro(p) || puestos.has(p.id) || oculto?.(p)) continue;
    puestos.add(p.id);
    rejilla.push(p);
  }
  return rejilla;
}
