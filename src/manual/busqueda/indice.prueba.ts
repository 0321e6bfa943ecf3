import { deCorrido } from '../../base/deCorrido.ts';
import { AJUSTES_BUSCABLES } from '../../reglas/configuracion/ajustesBuscables.datos.ts';
import { seccionesVisibles } from '../../reglas/configuracion/secciones.ts';
import { construirIndice, type DatosDelIndice } from './construirIndice.ts';
import type { Indice } from './indice.ts';

/** Todo lo que encuentra el dueño de una tienda propia con esos datos; con `puede`, lo que encuentra un empleado. */
export function indiceDe({ puede, ...datos }: Partial<DatosDelIndice>): Indice {
  const esDueno = !puede;
  const modulos = seccionesVisibles(esDueno, puede);
  const deLaTienda = { esDueno, protegido: true, conRespaldos: esDueno };
  return deCorrido(construirIndice({ modulos, puede, ...deLaTienda, ajustes: AJUSTES_BUSCABLES, ...datos }));
}
