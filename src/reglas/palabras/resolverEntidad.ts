import { unaVezPorCada } from '../../base/unaVezPorCada.ts';
import { conciliarNombre } from './conciliarNombre.ts';
import { seDescarto } from './descartado.ts';
import type { Dicho } from './dicho.ts';
import { nombraAAlguien, pideOtraMedida, puedeSerNombre } from './otroDelQueSeHabla.ts';
import { lasQueDistinguen, normalizarParaBuscar, palabrasDeBusqueda } from './palabrasDeBusqueda.ts';
import { singular } from './singular.ts';
import { PALABRAS_VACIAS_BUSQUEDA } from './vacias.datos.ts';
import { valorUtil } from './valorUtil.ts';

/** De quién o de qué se habla: un registro de la tienda que se busca por su nombre. */
export interface Nombrado {
  id: string;
  nombre: string;
  codigo?: string | null;
}

export interface Resolucion<T extends Nombrado = Nombrado> {
  id: string | null;
  uno?: T;
  /** Entre cuáles escoger. */
  opciones: { id: string; nombre: string }[];
  /** Qué decirle a la persona. */
  nota: string | null;
}

/** Con más empatados que estos no se sabe nada de cuál es. */
const TOPE_PARECIDOS = 8;
const LETRAS_MINIMAS = 3;

interface Preparado<T extends Nombrado = Nombrado> {
  registro: T;
  texto: string;
  palabras: string[];
  distinguen: string[];
}

const prepararNombre = unaVezPorCada((registro: Nombrado): Preparado => {
  const texto = normalizarParaBuscar(registro.nombre);
  const palabras = texto.split(' ').filter(Boolean);
  return { registro, texto, palabras, distinguen: lasQueDistinguen(palabras) };
});

const listasPreparadas = new WeakMap<readonly Nombrado[], readonly Preparado[]>();

/** Buscarlos uno por uno en cada pasada costaría más que compararlos. */
function prepararLista<T extends Nombrado>(lista: readonly T[]): readonly Preparado<T>[] {
  const suya = listasPreparadas.get(lista) ?? lista.map(prepararNombre);
  listasPreparadas.set(lista, suya);
  return suya as readonly Preparado<T>[];
}

/** En una tienda grande son miles: por pasos, antes de la primera pregunta. */
export function* prepararNombres(registros: readonly Nombrado[]): Generator<undefined, void> {
  const suyos: Preparado[] = [];
  for (const registro of registros) {
    suyos.push(prepararNombre(registro));
    yield;
  }
  listasPreparadas.set(registros, suyos);
}

/** Los que tienen ese código, los que se llaman así o, si no hay, los que traen todas sus palabras. */
export function buscarExacto<T extends Nombrado>(lista: readonly T[], termino: string): T[] {
  const buscado = normalizarParaBuscar(termino);
  if (!buscado) return [];
  if (/^\d{6,}$/.test(buscado)) {
    const conEseCodigo = lista.filter(({ codigo }) => codigo === buscado);
    if (conEseCodigo.length > 0) return conEseCodigo;
  }
  // El singular es el principio de la palabra: quien la trae completa también lo trae.
  const palabras = palabrasDeBusqueda(termino).map(singular);
  const iguales: T[] = [];
  const conTodas: T[] = [];
  for (const { registro, texto } of prepararLista(lista)) {
    if (texto === buscado) iguales.push(registro);
    else if (palabras.every((palabra) => texto.includes(palabra))) conTodas.push(registro);
  }
  return iguales.length > 0 ? iguales : conTodas;
}

const coinciden = (dicha: string, suya: string): boolean =>
  suya.startsWith(dicha) || (suya.length >= 4 && dicha.startsWith(suya));

const laTrae = ({ palabras }: Preparado, dicha: string): boolean =>
  palabras.some((suya) => coinciden(dicha, suya));

/** En "la de 600" y "coca 600" el número dice cuál es; en "pagué 600", no. */
const esUnaCantidad = (palabra: string, previa = ''): boolean =>
  /^\d{1,5}$/.test(palabra) && !/^(?:de|la)$/.test(previa) && !puedeSerNombre(previa);

/** Ni "que" es el principio de un queso, ni "para" el de un paracetamol. */
function palabrasLargas(texto: string): string[] {
  const palabras = normalizarParaBuscar(texto).split(' ');
  return lasQueDistinguen(palabras.filter((palabra, i) => !esUnaCantidad(palabra, palabras[i - 1]))).filter(
    (palabra) => palabra.length >= LETRAS_MINIMAS && !PALABRAS_VACIAS_BUSQUEDA.has(palabra),
  );
}

/** Junta los que más palabras comparten con lo dicho. */
function crearBusqueda<T extends Nombrado>(termino: string) {
  const dichas = palabrasLargas(termino);
  let mejores: T[] = [];
  let masPalabras = 1;
  return {
    mirar(uno: Preparado<T>): void {
      let compartidas = 0;
      for (const dicha of dichas) if (laTrae(uno, dicha)) compartidas += 1;
      if (compartidas < masPalabras) return;
      if (compartidas > masPalabras) mejores = [];
      masPalabras = compartidas;
      mejores.push(uno.registro);
    },
    hallados: (): T[] => (mejores.length > TOPE_PARECIDOS ? [] : mejores),
  };
}

/** Lo último que se adelantó en cada lista. */
const adelantadas = new WeakMap<readonly Nombrado[], { termino: string; hallados: Nombrado[] }>();

/** En una tienda grande tarda: se busca por pasos mientras el modelo contesta, y ya contestado no se espera. */
export function* adelantarBusqueda(lista: readonly Nombrado[], termino: string): Generator<undefined, void> {
  yield* prepararNombres(lista);
  const busqueda = crearBusqueda(termino);
  for (const uno of prepararLista(lista)) {
    busqueda.mirar(uno);
    yield;
  }
  adelantadas.set(lista, { termino, hallados: busqueda.hallados() });
}

export function buscarParecido<T extends Nombrado>(lista: readonly T[], termino: string): T[] {
  const adelantada = adelantadas.get(lista);
  if (adelantada?.termino === termino) return adelantada.hallados as T[];
  const busqueda = crearBusqueda<T>(termino);
  for (const uno of prepararLista(lista)) busqueda.mirar(uno);
  return busqueda.hallados();
}

/** En "no fue Rosa, fue Rosario" se habla de Rosario. */
function losNombrados<T extends Nombrado>(lista: readonly T[], dicho: string): T[] {
  const sirve = ({ nombre }: T) => !seDescarto(nombre, dicho);
  const parecidos = buscarParecido(lista, dicho);
  if (parecidos.length === 0 || parecidos.some(sirve)) return parecidos.filter(sirve);
  const loDemas = palabrasDeBusqueda(dicho).filter((palabra) => !seDescarto(palabra, dicho));
  return buscarParecido(lista, loDemas.join(' ')).filter(sirve);
}

/** En "unas papas y un jabón zote", las papas también se nombraron, aunque el jabón comparta más palabras. */
function seNombraronAparte(
  registros: readonly Nombrado[],
  nombrados: readonly Nombrado[],
  dicho: string,
): boolean {
  const deOtros = palabrasLargas(dicho).filter(
    (dicha) => !/^\d/.test(dicha) && !nombrados.some((otro) => laTrae(prepararNombre(otro), dicha)),
  );
  return registros.every((uno) => deOtros.some((dicha) => laTrae(prepararNombre(uno), dicha)));
}

/** Se nombró algo de esa lista, o se leyó su código, aunque no se sepa qué. */
export function mencionaAlguno(lista: readonly Nombrado[], dicho: string): boolean {
  const dichas = palabrasDeBusqueda(dicho);
  const junto = dichas.join('');
  const largas = dichas.filter((palabra) => palabra.length >= 3);
  const seDijo = (suya: string) =>
    suya.length >= (/\d/.test(suya) ? 2 : 3) &&
    (junto.includes(suya) ||
      (suya.length >= 3 && largas.some((dicha) => suya.includes(dicha) || dicha.includes(suya))));
  return prepararLista(lista).some(
    ({ registro, distinguen }) =>
      distinguen.some(seDijo) || (registro.codigo && dichas.includes(registro.codigo)),
  );
}

/** "Ningún cliente", "ninguna persona del equipo". */
const ningun = (sustantivo: string): string =>
  `${sustantivo.split(' ')[0]!.endsWith('a') ? 'ninguna' : 'ningún'} ${sustantivo}`;

const comoOpciones = (lista: readonly Nombrado[]) => lista.map(({ id, nombre }) => ({ id, nombre }));

/**
 * El registro que nombró el modelo, si también lo nombró la persona; si no, entre cuáles escoger.
 * Lo que ella dijo en su último mensaje gana: el modelo solo escoge entre los que caben ahí.
 */
export function resolverEntidad<T extends Nombrado>(
  lista: readonly T[],
  nombreDelModelo: unknown,
  sustantivo: string,
  dicho: Dicho | null,
  estricto = false,
): Resolucion<T> {
  const sinSaber = (opciones: readonly T[] = [], nota: string | null = null): Resolucion<T> => ({
    id: null,
    opciones: comoOpciones(opciones),
    nota,
  });
  const util = valorUtil(nombreDelModelo);
  const nombre = util && dicho ? conciliarNombre(util, dicho.todo, estricto) : util;
  const exactos = nombre ? buscarExacto(lista, nombre) : [];

  const ultimo = dicho?.ultimo ?? '';
  const nombrados = losNombrados(lista, ultimo);
  if (nombrados.length > 0) {
    const losDemas = exactos.filter((uno) => !nombrados.includes(uno));
    if (exactos.length === 0 || !seNombraronAparte(losDemas, nombrados, ultimo)) return sinSaber(nombrados);
  }
  if (!nombre) return sinSaber();
  if (estricto && dicho && !conciliarNombre(util, ultimo, true) && nombraAAlguien(ultimo)) return sinSaber();
  if (!estricto && dicho && !mencionaAlguno(lista, dicho.todo)) return sinSaber();

  const [uno] = exactos;
  if (!uno) {
    const parecidos = buscarParecido(lista, nombre);
    return parecidos.length > 0
      ? sinSaber(parecidos, `No tengo ${ningun(sustantivo)} que se llame "${nombre}", pero sí estos.`)
      : sinSaber([], `No encontré ${ningun(sustantivo)} que se llame "${nombre}".`);
  }
  if (dicho && (pideOtraMedida(uno.nombre, ultimo) || seDescarto(uno.nombre, ultimo)))
    return sinSaber(nombrados);
  if (exactos.length > 1) return sinSaber(exactos, `Hay ${exactos.length} que coinciden con "${nombre}".`);
  return { id: uno.id, uno, opciones: [], nota: null };
}
