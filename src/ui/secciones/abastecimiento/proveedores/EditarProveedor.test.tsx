/*
 * Exercises the supplier window against a test store: refused saves, leaving with and without
 * changes, deletion from here and from elsewhere, and suppliers that share a name. Each case opens
 * a store with a few suppliers, draws the window inside it, acts through the visible fields and
 * buttons, and then checks the notices, the onClose calls or the stored data. Most cases keep the
 * window open with a mock onClose; Ventana is there for the one that needs it to close for real.
 */
import { useState } from 'react';
import { expect, it, vi } from 'vitest';
import type { Proveedor } from '../../../../base/tipos/proveedores.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { campo, dibujar, escribir, teclear, tocar, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { EditarProveedor } from './EditarProveedor.tsx';

// Runs once for a new supplier and once for an existing one, because guardar takes a different
// branch for each and both must leave the window open.
it.each([null, 'pv1'])('lo que la tienda todavía no puede guardar se queda escrito (%s)', (proveedorId) => {
  const proveedores = [{ id: 'pv1', nombre: 'El Manantial' } as Proveedor];
  const tienda = abrirTienda({ proveedores }, { faltan: () => new Set(['recepciones']) });
  const onClose = vi.fn();
  // The store's own action instead of a mock, so that the refusal comes from the store when a new
  // supplier is saved.
  const { altaProveedor } = tienda.t();
  dibujar(
    tienda.con(
      <EditarProveedor
        open
        proveedorId={proveedorId}
        onAlta={altaProveedor}
        onCreado={vi.fn()}
        onClose={onClose}
      />,
    ),
  );
  escribir(campo('Nombre'), 'La Espiga');
  tocar(uno('.modal-f .btn-primary'));
  expect(tienda.avisos()).toEqual([expect.stringContaining('todavía están llegando')]);
  // Escape after the refused save shows that the draft survived: the window asks before leaving,
  // and onClose has not run either for the save or for the key.
  teclear('Escape');
  expect(document.body.textContent).toContain('¿Salir sin guardar?');
  expect(onClose).not.toHaveBeenCalled();
});

it('sin nada escrito, o con todo como estaba, se sale sin preguntar', () => {
  const tienda = abrirTienda();
  const onClose = vi.fn();
  dibujar(
    tienda.con(
      <EditarProveedor open proveedorId={null} onAlta={vi.fn()} onCreado={vi.fn()} onClose={onClose} />,
    ),
  );
  teclear('Escape');
  expect(onClose).toHaveBeenCalledTimes(1);
  // Tapping the same day twice adds it and takes it out again, so the draft ends equal to how it
  // started and Escape has nothing to ask about.
  for (const _ of ['pasa los lunes', 'ya no']) tocar(uno('.opts .opt'));
  teclear('Escape');
  // Reaches two because the mock onClose does not change open, so the window is still there for
  // the second Escape.
  expect(onClose).toHaveBeenCalledTimes(2);
});

it('si otra computadora elimina al proveedor que se está editando, lo dice y se cierra', async () => {
  const tienda = abrirTienda({ proveedores: [{ id: 'pv1', nombre: 'El Manantial' } as Proveedor] });
  const onClose = vi.fn();
  dibujar(
    tienda.con(
      <EditarProveedor open proveedorId="pv1" onAlta={vi.fn()} onCreado={vi.fn()} onClose={onClose} />,
    ),
  );
  escribir(campo('Nombre'), 'La Espiga');
  // The deletion arrives as a change to the list, without going through the window's own delete
  // button.
  tienda.llega('proveedores', (lista) => lista.map((p) => ({ ...p, eliminado: true })));
  await tienda.alDia();
  expect(onClose).toHaveBeenCalledTimes(1);
  // The notice names 'El Manantial' although the field already says 'La Espiga': it uses the name
  // as first shown, not the draft.
  expect(tienda.avisos()).toEqual([expect.stringContaining('El Manantial se eliminó en otra computadora')]);
});

/**
 * Closes for real and drops the id to null in the same step, as Proveedores does. With a mock
 * onClose, open would stay true after the deletion and the window would take it for one made on
 * another computer.
 */
function Ventana() {
  const [abierta, setAbierta] = useState(true);
  return (
    <EditarProveedor
      open={abierta}
      proveedorId={abierta ? 'pv1' : null}
      onAlta={vi.fn()}
      onCreado={vi.fn()}
      onClose={() => setAbierta(false)}
    />
  );
}

it('al eliminarlo aquí solo avisa que se eliminó', async () => {
  const tienda = abrirTienda({ proveedores: [{ id: 'pv1', nombre: 'El Manantial' } as Proveedor] });
  dibujar(tienda.con(<Ventana />));
  tocar(uno('.prov-eliminar'));
  tocar(uno('.modal-f .btn-peligro, .modal-f .btn-danger'));
  await tienda.alDia();
  // Compares the whole list of notices, so an extra one about another computer would fail the
  // test.
  expect(tienda.avisos()).toEqual(['Proveedor eliminado']);
});

it('al que dos cajas agregaron dos veces se le sigue cambiando el teléfono', () => {
  const nombre = 'El Manantial';
  const tienda = abrirTienda({ proveedores: ['pv1', 'pv2'].map((id) => ({ id, nombre }) as Proveedor) });
  dibujar(
    tienda.con(
      <EditarProveedor open proveedorId="pv1" onAlta={vi.fn()} onCreado={vi.fn()} onClose={vi.fn()} />,
    ),
  );
  // Only the phone changes, so the repeated name is not held against the save and the button stays
  // enabled.
  escribir(campo('Teléfono'), '5512345678');
  tocar(uno('.modal-f .btn-primary'));
  expect(tienda.t().proveedores[0]).toMatchObject({ telefono: '5512345678' });
});
