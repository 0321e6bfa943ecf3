import { act, type ReactNode } from 'react';
import { CONFIG_INICIAL } from '../../../reglas/configuracion/ajustes.datos';
import { ProveedorDeTienda } from '../../../state/publicar/useStore';
import { datosVacios } from '../../../state/repositorio/colecciones.datos';
import { crearFuenteEnMemoria, type Semillas } from '../../../state/tienda/fuente';
import { crearMedioDePrueba } from '../../../state/tienda/medio.prueba';
import { crearTienda } from '../../../state/tienda/tienda';

/** Una tienda en memoria para dibujar una pantalla con ella. */
export function abrirTienda(semillas: Partial<Semillas> = {}) {
  const medio = crearMedioDePrueba();
  const tienda = crearTienda(crearFuenteEnMemoria({ ...datosVacios(CONFIG_INICIAL), ...semillas }), medio);
  tienda.empezar();
  return {
    medio,
    t: tienda.valor,
    avisos: () => tienda.valor().toasts.map(({ texto }) => texto),
    /** Lo que la tienda cambió ya se ve en la pantalla. */
    alDia: () => act(async () => {}),
    con: (contenido: ReactNode) => <ProveedorDeTienda tienda={tienda}>{contenido}</ProveedorDeTienda>,
  };
}
