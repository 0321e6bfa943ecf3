/*
 * Mounts the hook inside a real shop and saves two people's permissions in a row, to check that
 * the second save keeps the first.
 */
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import { crearTienda } from '../tienda/tienda.ts';
import { useGuardarPermisos } from './useGuardarPermisos.ts';
import { ProveedorDeTienda } from './useStore.tsx';

/**
 * Ficha leaves the hook's function here so the test can call it from outside the component.
 */
let guardar: ReturnType<typeof useGuardarPermisos>;
function Ficha() {
  guardar = useGuardarPermisos();
  return null;
}

test('guardar lo que puede una persona no borra lo que acaba de guardarse de otra', () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  const tienda = crearTienda(crearFuenteDePrueba(), crearComputadoraDePrueba());
  act(() =>
    createRoot(document.body).render(
      <ProveedorDeTienda tienda={tienda}>
        <Ficha />
      </ProveedorDeTienda>,
    ),
  );
  // Both saves share one act, using the function from the same render; a map captured while
  // drawing would lose ana.
  act(() => {
    guardar('ana', ['caja', 'inventado']);
    guardar('eva', null);
  });
  expect(tienda.valor().config.equipo.permisos).toEqual({ ana: ['caja'], eva: [] });
});
