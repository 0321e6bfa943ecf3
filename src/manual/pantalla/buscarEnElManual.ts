import type { Puede } from '../../reglas/configuracion/secciones.ts';
import { tokensDe } from '../../reglas/palabras/singular.ts';
import { textoParaBuscar } from '../../reglas/palabras/textoBusqueda.ts';
import { PALABRAS_VACIAS } from '../../reglas/palabras/vacias.datos.ts';
import { enSeguida } from '../../state/conDescansos.ts';
import { buscarEntradas } from '../busqueda/buscarEntradas.ts';
import type { Indice } from '../busqueda/indice.ts';
import { esVacia } from '../busqueda/prepararEntrada.ts';
import type { ResultadoDeBusqueda } from '../busqueda/tipos.ts';
import { LO_QUE_SE_VENDE, MULETILLAS } from '../explicaciones/dichos.datos.ts';
import { type EntradaDelManual, indiceDelManual } from './indiceDelManual.ts';
import { temasVisibles } from './temasVisibles.ts';

const LAS_PRIMERAS = 3;

/** Las explicaciones que mejor responden a ese texto; cada una lleva al Manual, con todas a la vista. */
export async function buscarEnElManual(
  texto: string,
  esDueno: boolean,
  puede: Puede,
): Promise<ResultadoDeBusqueda[]> {
  const indice = await indiceDelManual(temasVisibles(esDueno, puede)).porPartes(enSeguida);
  const conTodas = hallar(indice, texto);
  return conTodas.length > 0 ? conTodas : conUnaMenos(indice, texto);
}

const hallar = (indice: Indice<EntradaDelManual>, buscado: string): ResultadoDeBusqueda[] =>
  buscarEntradas(indice, buscado, LAS_PRIMERAS).map(({ puntos, entrada: { id, tipo, titulo, k, tema } }) => ({
    puntos,
    entrada: {
      id,
      tipo,
      titulo,
      k,
      modulo: 'manual',
      ruta: ['Manual', tema.titulo],
      pasos: [],
      destino: { modulo: 'manual', buscado },
    },
  }));

/** Solas no dicen qué pasó: "hacer", "poner", "la leche". */
const SUELTAS: ReadonlySet<string> = new Set(
  tokensDe(
    `${LO_QUE_SE_VENDE} ${MULETILLAS} no si hacer hice hago poner puse pongo dar di doy tener tengo mas menos algo otro cliente`,
  ),
);

/** "Tiré un yogur": ninguna explicación habla del yogur, pero sí de lo que se tira. */
function conUnaMenos(indice: Indice<EntradaDelManual>, texto: string): ResultadoDeBusqueda[] {
  const palabras = texto.split(/\s+/).filter((palabra) => {
    const escrita = textoParaBuscar(palabra);
    return escrita && !esVacia(escrita) && !PALABRAS_VACIAS.has(escrita);
  });
  const halladas = palabras
    .map((_, i) => palabras.toSpliced(i, 1).join(' '))
    .filter((buscado) => diceQuePaso(indice, tokensDe(buscado)))
    .flatMap((buscado) => hallar(indice, buscado))
    .sort((a, b) => b.puntos - a.puntos);
  const mejores = new Map<string, ResultadoDeBusqueda>();
  for (const hallada of halladas)
    if (!mejores.has(hallada.entrada.id)) mejores.set(hallada.entrada.id, hallada);
  return [...mejores.values()].slice(0, LAS_PRIMERAS);
}

/** Con una palabra menos casi todo se le parece a algo: un nombre o un producto que no están no se explican. */
const diceQuePaso = ({ titulos, claves, sinonimos }: Indice, palabras: readonly string[]): boolean =>
  palabras.some((palabra) => !SUELTAS.has(palabra)) &&
  palabras.every((palabra) => [titulos, claves, sinonimos].some((suyas) => suyas.conoce(palabra)));
