/*
 * Builds the search index of the manual's explanations, one at a time, so the work can be spread
 * out. Both ways of finishing it share one index and one generator: whichever is called continues
 * where the other left off, and the index is handed over only when the work is done.
 */
import { recordarUltima } from '../../base/alDia.ts';
import { deCorrido } from '../../base/deCorrido.ts';
import { conDescansos } from '../../state/conDescansos.ts';
import { TITULOS_DE_SECCION } from '../../tutoriales/comunes/titulos.ts';
import type { Explicacion } from '../../tutoriales/pasos/tipos.ts';
import { Indice } from '../busqueda/indice.ts';
import { type Preparada, prepararEntrada } from '../busqueda/prepararEntrada.ts';
import type { EntradaDeBusqueda } from '../busqueda/tipos.ts';
import type { TemaDelManual } from '../explicaciones/crearExplicacion.ts';
import { DICHO_DE_EXPLICACION, MULETILLAS } from '../explicaciones/dichos.datos.ts';

export interface EntradaDelManual extends EntradaDeBusqueda {
  tut: Explicacion;
  tema: TemaDelManual;
}

/**
 * The topic goes before the id, so explanation `b` of topic `a` becomes `a:b` and stays distinct
 * between topics. The filler words are added even when the explanation has no sayings of its own.
 */
const prepararExplicacion = (tut: Explicacion, tema: TemaDelManual): Preparada<EntradaDelManual> => {
  const { id, titulo, palabras, modulo } = tut;
  return prepararEntrada<EntradaDelManual>({
    id: `${tema.id}:${id}`,
    tipo: 'manual',
    titulo,
    k: `${palabras} ${tema.titulo}`,
    dicho: `${DICHO_DE_EXPLICACION.get(id) ?? ''} ${MULETILLAS}`,
    modulo: modulo ?? null,
    ruta: modulo ? [TITULOS_DE_SECCION[modulo]] : [],
    pasos: [],
    tut,
    tema,
  });
};

function* agregarTodas(
  indice: Indice<EntradaDelManual>,
  temas: readonly TemaDelManual[],
): Generator<undefined, void> {
  for (const tema of temas) {
    for (const tut of tema.tutoriales) {
      indice.agregar(prepararExplicacion(tut, tema));
      // Pausing after each explanation sets the smallest piece of work that can be interrupted.
      yield;
    }
  }
}

/**
 * Las explicaciones de esos temas, como las encuentra el buscador. Separar sus palabras no cabe en un cuadro: se hace una
 * vez y por partes, y solo quien no puede esperar lo termina de corrido.
 */
export const indiceDelManual = recordarUltima((temas: readonly TemaDelManual[]) => {
  const indice = new Indice<EntradaDelManual>();
  const trabajo = agregarTodas(indice, temas);
  return {
    async porPartes(cuando?: (seguir: () => void) => void): Promise<Indice<EntradaDelManual>> {
      // A finished generator has nothing left to give, so asking again adds no duplicates.
      await conDescansos(trabajo, undefined, cuando);
      return indice;
    },
    deCorrido(): Indice<EntradaDelManual> {
      // This calls the imported function, not the method itself: a method's name is not in scope
      // inside its body.
      deCorrido(trabajo);
      return indice;
    },
  };
});
