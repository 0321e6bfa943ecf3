import type { Explicacion } from '../../tutoriales/pasos/tipos.ts';
import { TITULOS_DE_SECCION } from '../../tutoriales/piezas/titulos.ts';
import { prepararEntrada } from '../busqueda/prepararEntrada.ts';
import type { EntradaDeBusqueda, Preparada } from '../busqueda/tipos.ts';
import type { TemaDelManual } from '../explicaciones/crearExplicacion.ts';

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
      return { ...entrada, tema };
    }),
  );
