import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { datosVacios } from '../documento/colecciones.datos.ts';
import { crearFuenteEnMemoria, type Fuente, type Semillas } from './fuente.ts';

/** Una tienda recién abierta, con nada más que esos datos. */
export const crearFuenteDePrueba = (semillas: Partial<Semillas> = {}): Fuente =>
  crearFuenteEnMemoria({ ...datosVacios(CONFIG_INICIAL), ...semillas });
