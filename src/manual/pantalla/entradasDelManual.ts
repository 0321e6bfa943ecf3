import { enTiempoLibre } from '../../state/enTiempoLibre.ts';
import type { Explicacion } from '../../tutoriales/pasos/tipos.ts';
import { TITULOS_DE_SECCION } from '../../tutoriales/piezas/titulos.ts';
import { Indice } from '../busqueda/indice.ts';
import { type Preparada, prepararEntrada } from '../busqueda/prepararEntrada.ts';
import type { EntradaDeBusqueda } from '../busqueda/tipos.ts';
import type { TemaDelManual } from '../explicaciones/crearExplicacion.ts';
import { DICHO_DE_EXPLICACION } from '../explicaciones/dichos.datos.ts';

export interface EntradaDelManual extends EntradaDeBusqueda {
  tut: Explicacion;
  tema: TemaDelManual;
}

/** Separar sus palabras cuesta, y no cambian. */
const preparadas = new WeakMap<Explicacion, Preparada<EntradaDelManual>>();

function preparar(tut: Explicacion, tema: TemaDelManual): Preparada<EntradaDelManual> {
  const { id, titulo, palabras, modulo } = tut;
  return prepararEntrada<EntradaDelManual>({
    id: `${tema.id}:${id}`,
    tipo: 'manual',
    titulo,
    k: `${palabras} ${tema.titulo}`,
    dicho: DICHO_DE_EXPLICACION.get(id),
    modulo: modulo ?? null,
    ruta: modulo ? [TITULOS_DE_SECCION[modulo]] : [],
    pasos: [],
    tut,
    tema,
  });
}

/** Las explicaciones de esos temas, como las entiende el buscador. */
export const entradasDelManual = (temas: readonly TemaDelManual[]): Preparada<EntradaDelManual>[] =>
  temas.flatMap((tema) =>
    tema.tutoriales.map((tut) => {
      const entrada = preparadas.get(tut) ?? preparar(tut, tema);
      preparadas.set(tut, entrada);
      return entrada;
    }),
  );

/** Para que la primera letra no espere a que se separen las palabras de todas. Regresa cómo dejarlo. */
export function prepararBusqueda([primero, ...siguen]: readonly TemaDelManual[]): () => void {
  if (!primero) return () => {};
  let dejar = enTiempoLibre(() => {
    // También deja sabido cómo suena cada palabra.
    new Indice(entradasDelManual([primero]));
    dejar = prepararBusqueda(siguen);
  });
  return () => dejar();
}
