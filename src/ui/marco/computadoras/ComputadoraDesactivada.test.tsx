/*
 * Checks that deactivating a computer in the middle of a checkout covers the screen only after
 * that checkout has ended. The device listener is replaced by one that reports the computer as
 * deactivated straight away, and fake timers drive the wait.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import type { Dispositivo } from '../../../base/tipos/accesos.ts';
import { CONFIG_INICIAL } from '../../../reglas/configuracion/ajustes.datos.ts';
import { cobroAbierto } from '../../../state/cobroAbierto.ts';
import { datosVacios } from '../../../state/documento/colecciones.datos.ts';
import { crearComputadoraDePrueba } from '../../../state/nucleo/estaComputadora.prueba.ts';
import { crearFuenteEnMemoria } from '../../../state/nucleo/fuente.ts';
import { ProveedorDeTienda } from '../../../state/publicar/useStore.tsx';
import { crearTienda } from '../../../state/tienda/tienda.ts';
import { dibujar } from '../../componentes/pruebas/dibujar.tsx';
import { ComputadoraDesactivada } from './ComputadoraDesactivada.tsx';

// Spreading the original module keeps its other functions real; only the listener is replaced.
vi.mock('../../../state/dispositivos/dispositivosTienda.ts', async (original) => ({
  ...(await original<object>()),
  // Calls back at once and returns an empty function, which the component's effect uses as its
  // cleanup.
  escucharMiDispositivo: (_: string, avisar: (mia: Partial<Dispositivo>) => void) => {
    avisar({ id: 'caja', nombre: 'Caja de la entrada', desactivada: true });
    return () => {};
  },
}));

const velo = () => document.querySelector('.cc-velo');

it('quien está cobrando termina con su cliente, y después se tapa todo', () => {
  const tienda = crearTienda(crearFuenteEnMemoria(datosVacios(CONFIG_INICIAL)), crearComputadoraDePrueba());
  tienda.empezar();
  vi.useFakeTimers();
  // Set before drawing, so the very first render already finds a customer being served.
  cobroAbierto.poner(true);
  dibujar(
    <ProveedorDeTienda tienda={tienda}>
      <ComputadoraDesactivada tiendaId="t" />
    </ProveedorDeTienda>,
  );
  expect(velo()).toBeNull();
  act(() => cobroAbierto.poner(false));
  expect(velo()).toBeNull(); // falta que lea el cambio
  // Inside act, so the state changes set off by the timers are rendered before the last check.
  act(() => vi.advanceTimersByTime(10_000));
  vi.useRealTimers();
  expect(velo()?.textContent).toContain('La tienda principal desactivó Caja de la entrada');
});
