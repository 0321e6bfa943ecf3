import { act, type ReactNode } from 'react';
import { ProveedorDeTienda } from '../../../state/publicar/useStore.tsx';
import { crearFuenteDePrueba } from '../../../state/tienda/fuente.prueba.ts';
import type { Semillas } from '../../../state/tienda/fuente.ts';
import { crearMedioDePrueba } from '../../../state/tienda/medio.prueba.ts';
import { crearTienda } from '../../../state/tienda/tienda.ts';

/** Una tienda en memoria para dibujar una pantalla con ella. */
export function abrirTienda(semillas: Partial<Semillas> = {}) {
  const medio = crearMedioDePrueba();
  const tienda = crearTienda(crearFuenteDePrueba(semillas), medio);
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
