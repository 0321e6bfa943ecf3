import { analizarRafaga, esCodigoDeBarras, type TeclaDeRafaga } from './rafaga.ts';

/*
 * Un lector lleva un paso, y una persona no. El paso se oye en las últimas teclas, y lo que se sale de él no es del lector.
 */

/** Lo que puede tardar una tecla sin que se note, por rápido que sea el lector. */
export const SIN_ATRASO_MS = 45;
/** Lo más que se atrasa una tecla de un código, y lo que se le espera a la que falte. */
export const ATRASO_MS = 180;
/** Lo que puede tardar su Enter. Después de un descanso así, todo empieza de nuevo. */
export const DESCANSO_MS = 250;
/** Nadie aprieta así de seguido tres teclas. */
const DE_MAQUINA_MS = 30;
/** Nadie teclea a este paso un código entero. */
const PASO_MS = 58;
/** A este, quizá: el código tiene que traer la cifra que lo comprueba. */
const PASO_COMPROBADO_MS = 75;
const LARGO_MINIMO = 6;

const pausasDe = (teclas: readonly TeclaDeRafaga[]): number[] =>
  teclas.slice(1).map(({ t }, i) => t - teclas[i]!.t);

/** La pausa de en medio de las últimas cinco: una tecla que se atrasó no la cambia. */
function pasoDe(teclas: readonly TeclaDeRafaga[]): number {
  const pausas = pausasDe(teclas.slice(-6)).sort((a, b) => a - b);
  return pausas[pausas.length >> 1] ?? 0;
}

/** Lo más que puede tardar la tecla que les sigue, si es del mismo lector. */
export const loQueCabe = (teclas: readonly TeclaDeRafaga[]): number =>
  Math.max(SIN_ATRASO_MS, 1.6 * pasoDe(teclas));

export const esDeMaquina = (teclas: readonly TeclaDeRafaga[]): boolean =>
  pausasDe(teclas.slice(-6)).some(
    (pausa, i, pausas) => pausa <= DE_MAQUINA_MS && pausas[i + 1]! <= DE_MAQUINA_MS,
  );

/** Dónde empieza cada trozo que va al mismo paso. */
function trozosDe(pausas: readonly number[], cabe: number, desde: number): number[] {
  const inicios = [desde, ...pausas.flatMap((pausa, i) => (i >= desde && pausa > cabe ? [i + 1] : []))];
  const [larga = 0, otra = 0] = pausas.slice(inicios.at(-1)).sort((a, b) => b - a);
  const lugar = pausas.lastIndexOf(larga) + 1;
  // Alguien tecleó casi al paso de un lector lento.
  const seNota = larga > SIN_ATRASO_MS && larga > 1.2 * otra;
  return seNota && pausas.length + 1 - lugar >= LARGO_MINIMO ? [...inicios, lugar] : inicios;
}

/** Las que mandó el lector, si lo último que se apretó es un código. `suEnter`: lo que tardó en llegar. */
export function delLector<T extends TeclaDeRafaga>(teclas: readonly T[], suEnter = 0): readonly T[] {
  const paso = pasoDe(teclas);
  const cabe = loQueCabe(teclas);
  const conPrisa = paso > SIN_ATRASO_MS;
  if (paso > PASO_COMPROBADO_MS || suEnter > (conPrisa ? cabe : DESCANSO_MS)) return [];

  const pausas = pausasDe(teclas);
  const descanso = pausas.findLastIndex((pausa) => pausa > ATRASO_MS) + 1;
  const trozos = trozosDe(pausas, cabe, descanso);
  const ultimo = trozos.at(-1)!;
  // Una tecla atrasada también parte un código. Dos pueden apretarse como una; tres, no: esas eran del lector.
  const entero = trozos.findLast((inicio, i) => i === 0 || inicio - trozos[i - 1]! < 3)!;
  const principios = [entero, ultimo, trozos.at(-2) ?? ultimo];
  // A un paso que también es de personas, las que midan un código.
  const medidos = paso > DE_MAQUINA_MS ? [13, 12, 14].map((largo) => teclas.length - largo) : [];
  const comprobado = [...principios, ...medidos.filter((desde) => desde >= Math.min(...principios))].find(
    (desde) => esCodigoDeBarras(analizarRafaga(teclas.slice(desde)).sugerido),
  );
  if (comprobado !== undefined) return teclas.slice(comprobado);
  // El resto de un código partido no es otro código.
  if (paso > PASO_MS || esDeMaquina(teclas.slice(0, descanso))) return [];
  const desde = (conPrisa ? [ultimo] : principios).find((inicio) => teclas.length - inicio >= LARGO_MINIMO);
  return desde === undefined ? [] : teclas.slice(desde);
}
