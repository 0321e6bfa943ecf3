import { compararNombres, losPrimeros } from '../../base/orden.ts';
import { singular, tokensDe } from '../../reglas/palabras/singular.ts';
import { textoParaBuscar } from '../../reglas/palabras/textoBusqueda.ts';
import { LO_MAS_USADO } from './entradas/entradas.ts';
import { claveDe, type Indice, type Puntos } from './indice.ts';
import { esVacia, type Preparada } from './prepararEntrada.ts';
import { perdonarFaltas, puntuarPalabra } from './puntuarPalabra.ts';
import type { EntradaDeBusqueda, ResultadoDeBusqueda, TipoDeEntrada } from './tipos.ts';

/** Con lo mismo escrito, antes lo que se hace que lo que solo se ve. */
const PESO_DE_TIPO: Readonly<Record<TipoDeEntrada, number>> = {
  accion: 3,
  historial: 2.5,
  seccion: 2,
  sub: 1.5,
  ajuste: 1,
  producto: 0,
  cliente: 0,
  proveedor: 0,
  manual: 0,
};

/** Que los productos no dejen sin lugar a lo demás. */
const TOPE_POR_TIPO: ReadonlyMap<TipoDeEntrada, number> = new Map([
  ['producto', 4],
  ['cliente', 3],
  ['proveedor', 3],
]);

/** Las que solo preguntan, aunque lleven una falta: "le devo". */
function preguntanCon(texto: string): (palabra: string) => boolean {
  const palabras = tokensDe(texto);
  const juntas = new Set([...palabras, ...palabras.map(claveDe)]);
  return (palabra) => juntas.has(palabra) || (palabra.length >= 3 && juntas.has(claveDe(palabra)));
}

/** Lo que se pregunta de algo o de alguien por su nombre: "¿cuánto cuesta la coca?", "doña Mari ya pagó", "le debo a Bimbo". */
const LO_QUE_SE_PREGUNTA: readonly (readonly [TipoDeEntrada, ReturnType<typeof preguntanCon>])[] = [
  ['producto', preguntanCon('ya no cuanto cuanta cuesta vale precio queda hay tengo existencia')],
  [
    'cliente',
    preguntanCon(
      'ya no cuanto pago pagar debe deuda cuenta abono abonar vendi fie fiar fiado cobrar telefono',
    ),
  ],
  ['proveedor', preguntanCon('ya no cuanto debo pague pagar trajo vino viene llego telefono')],
];

/** Con menos, también se buscan palabras parecidas. */
const MINIMO_DE_RESULTADOS = 5;

/** Lo que mejor responde a un texto, empezando por lo mejor. Sin texto, lo más usado. */
export function buscarEntradas<E extends EntradaDeBusqueda>(
  indice: Indice<E>,
  texto: string,
  maximo = 9,
): ResultadoDeBusqueda<E>[] {
  const escritas = textoParaBuscar(texto).split(' ').filter(Boolean);
  if (escritas.length === 0) return loMasUsado(indice);

  const conSentido = escritas.filter((palabra) => !esVacia(palabra));
  const palabras = (conSentido.length > 0 ? conSentido : escritas).map(singular);
  const hallados = hallarTodas(indice, palabras);
  const nombrados = hallados.some(({ conFaltas }) => !conFaltas) ? [] : porSuNombre(indice, palabras);
  // Con "pagar pan" nadie preguntó por Paco.
  const seLesPregunta = LO_QUE_SE_PREGUNTA.filter(([, pregunta]) => palabras.some(pregunta));
  const parecidos = hallados.filter(
    ({ cual, conFaltas }) => !conFaltas || !seLesPregunta.some(([tipo]) => tipo === cual.tipo),
  );
  return [...losMejores(nombrados, maximo), ...losMejores(parecidos, maximo)]
    .slice(0, maximo)
    .map(({ cual, puntos }) => ({ entrada: cual.entrada, puntos }));
}

/** Lo que tiene todas las palabras, como se escribieron o parecidas, con sus puntos y sin orden. */
function hallarTodas<E extends EntradaDeBusqueda>(
  indice: Indice<E>,
  palabras: readonly string[],
): Hallada<E>[] {
  const frase = palabras.join(' ');
  const porPalabra = palabras.map((palabra, i) => {
    const puntos = indice.hoja(i);
    puntuarPalabra(indice, palabra, puntos);
    return puntos;
  });
  const hallados: Hallada<E>[] = [];
  const hallar = (sumas: Puntos, yaEstan?: Puntos): void => {
    sumar(porPalabra, sumas);
    for (let lugar = 0; lugar < sumas.length; lugar++) {
      if (sumas[lugar] === 0 || yaEstan?.[lugar]) continue;
      const cual = indice.entradas[lugar]!;
      const puntos = sumas[lugar]! + puntosDeMas(cual, frase, palabras.length);
      hallados.push({ cual, puntos, conFaltas: yaEstan !== undefined });
    }
  };
  const completas = indice.hoja(palabras.length);
  hallar(completas);
  if (hallados.length < MINIMO_DE_RESULTADOS) {
    for (const [i, palabra] of palabras.entries())
      perdonarFaltas(indice, palabra, porPalabra[i]!, i === palabras.length - 1);
    hallar(indice.hoja(palabras.length + 1), completas);
  }
  return hallados;
}

/** Nada tiene todas las palabras como se escribieron: queda de quién, o de qué, se preguntó. Su nombre no lleva faltas. */
const porSuNombre = <E extends EntradaDeBusqueda>(
  indice: Indice<E>,
  palabras: readonly string[],
): Hallada<E>[] =>
  LO_QUE_SE_PREGUNTA.flatMap(([tipo, pregunta]) => {
    // Nadie se llama "proveedor".
    const nombre = palabras.filter((palabra) => palabra !== tipo && !pregunta(palabra));
    if (nombre.length === 0 || nombre.length === palabras.length) return [];
    return hallarTodas(indice, nombre).filter(({ cual, conFaltas }) => cual.tipo === tipo && !conFaltas);
  });

interface Hallada<E extends EntradaDeBusqueda> {
  cual: Preparada<E>;
  puntos: number;
  /** Alguna palabra solo se le parece. */
  conFaltas: boolean;
}

function loMasUsado<E extends EntradaDeBusqueda>({ entradas }: Indice<E>): ResultadoDeBusqueda<E>[] {
  const fijas = entradas.filter(({ tipo }) => !TOPE_POR_TIPO.has(tipo)).map(({ entrada }) => entrada);
  return LO_MAS_USADO.flatMap((id) => fijas.find((entrada) => entrada.id === id) ?? []).map((entrada) => ({
    entrada,
    puntos: 0,
  }));
}

/** Tienen que estar todas las palabras: si falta una, nada. */
function sumar([primera, ...demas]: readonly Puntos[], sumas: Puntos): void {
  sumas.set(primera!);
  for (const puntos of demas)
    for (let i = 0; i < sumas.length; i++) sumas[i] = sumas[i] && puntos[i] ? sumas[i]! + puntos[i]! : 0;
}

function puntosDeMas({ norm, largo, tipo }: Preparada, frase: string, cuantas: number): number {
  const donde = norm.indexOf(frase);
  const porFrase = donde === 0 ? 8 : donde > 0 ? 4 : 0;
  return porFrase + 4 * Math.min(1, cuantas / Math.max(1, largo)) + PESO_DE_TIPO[tipo];
}

type Comparable = Hallada<EntradaDeBusqueda>;

const porPuntos = (a: Comparable, b: Comparable): number =>
  b.puntos - a.puntos || compararNombres(a.cual.titulo, b.cual.titulo);

/** "co" está en miles de productos: se apartan los mejores de cada tipo, sin ordenarlos a todos. */
function losMejores<E extends EntradaDeBusqueda>(
  hallados: readonly Hallada<E>[],
  maximo: number,
): Hallada<E>[] {
  const sinTope = hallados.filter(({ cual }) => !TOPE_POR_TIPO.has(cual.tipo));
  const conTope = [...TOPE_POR_TIPO].flatMap(([tipo, tope]) =>
    losPrimeros(
      hallados.filter(({ cual }) => cual.tipo === tipo),
      porPuntos,
      tope,
    ),
  );
  return [...sinTope, ...conTope].sort(porPuntos).slice(0, maximo);
}
