import { recordarUltima } from '../../base/alDia.ts';
import type { Puede } from '../../reglas/configuracion/secciones.ts';
import { buscarEntradas } from '../busqueda/buscarEntradas.ts';
import { Indice } from '../busqueda/indice.ts';
import type { ResultadoDeBusqueda } from '../busqueda/tipos.ts';
import { entradasDelManual } from './entradasDelManual.ts';
import { temasVisibles } from './temasVisibles.ts';

const LAS_PRIMERAS = 3;

const indiceDe = recordarUltima(
  (esDueno: boolean, puede: Puede) => new Indice(entradasDelManual(temasVisibles(esDueno, puede))),
);

/** Las explicaciones que mejor responden a ese texto; cada una lleva al Manual, con todas a la vista. */
export const buscarEnElManual = (texto: string, esDueno: boolean, puede: Puede): ResultadoDeBusqueda[] =>
  buscarEntradas(indiceDe(esDueno, puede), texto, LAS_PRIMERAS).map(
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
