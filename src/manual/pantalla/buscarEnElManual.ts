import type { Puede } from '../../reglas/configuracion/secciones.ts';
import { enSeguida } from '../../state/porTurnos.ts';
import { buscarEntradas } from '../busqueda/buscarEntradas.ts';
import type { ResultadoDeBusqueda } from '../busqueda/tipos.ts';
import { indiceDelManual } from './indiceDelManual.ts';
import { temasVisibles } from './temasVisibles.ts';

const LAS_PRIMERAS = 3;

/** Las explicaciones que mejor responden a ese texto; cada una lleva al Manual, con todas a la vista. */
export async function buscarEnElManual(
  texto: string,
  esDueno: boolean,
  puede: Puede,
): Promise<ResultadoDeBusqueda[]> {
  const indice = await indiceDelManual(temasVisibles(esDueno, puede)).porPartes(enSeguida);
  return buscarEntradas(indice, texto, LAS_PRIMERAS).map(
    ({ puntos, entrada: { id, tipo, titulo, k, tema } }) => ({
      puntos,
      entrada: {
        id,
        tipo,
        titulo,
        k,
        modulo: 'manual',
        ruta: ['Manual', tema.titulo],
        pasos: [],
        destino: { modulo: 'manual', buscado: texto },
      },
    }),
  );
}
