import { deCorrido } from '../../base/deCorrido.ts';
import { enTiempoLibre } from '../../state/enTiempoLibre.ts';
import { porTurnos } from '../../state/porTurnos.ts';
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
  const hecha = preparadas.get(tut);
  if (hecha) return hecha;
  const { id, titulo, palabras, modulo } = tut;
  const entrada = prepararEntrada<EntradaDelManual>({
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
  preparadas.set(tut, entrada);
  return entrada;
}

function* agregarTodas(
  indice: Indice<EntradaDelManual>,
  temas: readonly TemaDelManual[],
): Generator<undefined, void> {
  for (const tema of temas) {
    for (const tut of tema.tutoriales) {
      indice.agregar(preparar(tut, tema));
      yield;
    }
  }
}

/** Las explicaciones de esos temas, como las encuentra el buscador. */
export function indiceDelManual(temas: readonly TemaDelManual[]) {
  const indice = new Indice<EntradaDelManual>();
  const trabajo = agregarTodas(indice, temas);
  return {
    /** Lo va haciendo mientras nadie usa la página, para que la primera letra no espere. Regresa cómo dejarlo. */
    adelantar(): () => void {
      let sigue = true;
      const dejar = enTiempoLibre(() => void porTurnos(trabajo, () => sigue));
      return () => {
        sigue = false;
        dejar();
      };
    },
    entero(): Indice<EntradaDelManual> {
      deCorrido(trabajo);
      return indice;
    },
  };
}
