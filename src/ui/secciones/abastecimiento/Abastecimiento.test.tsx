/*
 * Mounts the supply section's screens over a test shop and drives them as a user would: typing,
 * tapping and then reading the resulting text. Each case seeds its own shop through abrirTienda or
 * abrirTiendaComoEmpleado and draws one component inside it. Where an action goes through the
 * store, the test waits on tienda.alDia() before it looks at the screen again. Cases that start
 * from a shortcut leave a navigation request with pedirNavegacion, either before drawing, so that
 * the screen finds it on mounting, or afterwards inside act.
 */
import { act } from 'react';
import { expect, it, onTestFinished, vi } from 'vitest';
import type { Solicitud } from '../../../base/tipos/catalogo.ts';
import type { Proveedor } from '../../../base/tipos/proveedores.ts';
import { intercambio, producto } from '../../../reglas/proveedores/ejemplos.prueba.ts';
import { navegacionPendiente, pedirNavegacion } from '../../../state/navegacion/navegacion.ts';
import { abrirTienda, abrirTiendaComoEmpleado } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import {
  boton,
  campo,
  dibujar,
  escribir,
  teclear,
  textos,
  tocar,
  uno,
} from '../../componentes/pruebas/dibujar.tsx';
import { LoQueMePidieron } from './pidieron/LoQueMePidieron.tsx';
import { EntregasDeProveedor } from './proveedores/EntregasDeProveedor.tsx';
import { Proveedores } from './proveedores/Proveedores.tsx';
import { PorSurtir } from './surtir/PorSurtir.tsx';

const proveedor = (id: string, nombre: string): Proveedor => ({
  id,
  nombre,
  telefono: '5550102247',
  diasCredito: 0,
  diasVisita: [],
  notas: '',
});

it('lo que piden tres veces se puede dar de alta; lo descartado vuelve a empezar', async () => {
  const tienda = abrirTienda({ solicitudes: [] });
  // Only Date is faked, set to the shop's own clock, so the period chosen on screen and the stored
  // mentions share the same day. Timers stay real.
  vi.useFakeTimers({ toFake: ['Date'], now: tienda.computadora.ahora() });
  // Registered before anything can fail, so a broken expectation does not leave the fake clock on
  // for the next test.
  onTestFinished(() => void vi.useRealTimers());
  dibujar(tienda.con(<LoQueMePidieron />));
  const pedir = async (que: string) => {
    escribir(campo('Producto que buscó el cliente'), que);
    tocar(boton('Anotar'));
    await tienda.alDia();
  };
  // Three spellings that differ in case, inner spaces and a trailing space must end up in one row
  // with three mentions, not in three rows.
  for (const que of ['Pan dulce', 'pan  dulce ', 'PAN DULCE']) await pedir(que);
  expect(textos('.abas-solicitud .chip')).toEqual(['3 veces']);
  tocar(boton('Dar de alta'));
  expect(campo('Nombre').value).toBe('Pan dulce');
  // Cancelling creates no product, so the request stays unresolved and its row is still there to
  // be discarded below.
  tocar(boton('Cancelar'));

  tocar(uno('[aria-label="Descartar Pan dulce"]'));
  tocar(boton('Sí, quitarlo'));
  // Asking again after discarding counts from 1; the three earlier mentions are not added to give
  // 4.
  await pedir('pan dulce');
  expect(textos('.abas-solicitud .chip')).toEqual(['1 vez']);
});

it('lo que se anota se ve aunque estuvieran a la vista los días de antes', async () => {
  const tienda = abrirTienda({ solicitudes: [] });
  vi.useFakeTimers({ toFake: ['Date'], now: tienda.computadora.ahora() });
  onTestFinished(() => void vi.useRealTimers());
  dibujar(tienda.con(<LoQueMePidieron />));
  // The screen was drawn with yesterday's range, which does not move by itself. Both clocks have
  // to advance: the shop's, and the Date that the component reads.
  tienda.computadora.pasar(24 * 3_600_000);
  vi.setSystemTime(tienda.computadora.ahora());
  escribir(campo('Producto que buscó el cliente'), 'Pan dulce');
  tocar(boton('Anotar'));
  await tienda.alDia();
  expect(textos('.abas-solicitud strong')).toEqual(['Pan dulce']);
});

// The two rows reach the product by different routes. The first has no productoId and matches by
// name despite the capitals; in the second the name differs, so only productoId links them, and
// resuelto must stop counting because stock is 0.
it.each<[string, string, Partial<Solicitud>]>([
  ['de lo que se vende', 'Sprite 600ML', {}],
  ['de lo que se dio de alta aquí', 'Refresco Sprite', { resuelto: true, productoId: 'sprite' }],
])(
  '%s y se acabó se registra la entrada; al llegar, lo que pidan vuelve a empezar',
  async (_, nombre, alta) => {
    // Months count from 0, so 3 is April: the mentions fall on 8, 9 and 10 April 2026.
    const dias = [8, 9, 10].map((dia) => new Date(2026, 3, dia));
    const sprite = { id: 's', texto: 'Sprite 600ml', clave: 'sprite 600ml', menciones: dias } as Solicitud;
    const semillas = {
      productos: [producto({ id: 'sprite', nombre, stock: 0 })],
      solicitudes: [{ ...sprite, ...alta }],
    };
    const [desde] = dias;
    // Left pending before drawing so that the screen widens its period back to the first mention.
    // With the initial range of today alone, the three mentions would not add up.
    pedirNavegacion({ modulo: 'abastecimiento', vista: 'pidieron', desde });
    const tienda = abrirTienda(semillas);
    dibujar(tienda.con(<LoQueMePidieron />));
    expect(textos('.abas-solicitud .res-boton')).toEqual(['Registrar entrada']);
    tocar(boton('Registrar entrada'));
    expect(uno('[role="dialog"]').textContent).toContain(nombre);

    // The store is changed from outside any screen event, so act lets React apply the update
    // before the test goes on.
    act(() => void tienda.t().reabastecer('sprite', { unidades: 12, totalPagado: 120 }));
    await tienda.alDia();
    expect(textos('.abas-solicitud')).toEqual([]);
    tienda.t().registrarSolicitud('sprite 600ml');
    // The new request comes first with one mention, while the old one keeps its 3 and is marked as
    // discarded by the restocking.
    expect(tienda.t().solicitudes.map(({ veces, descartado }) => [veces, descartado])).toEqual([
      [1, false],
      [3, true],
    ]);
  },
);

it('sin productos, la lista de compra no dice que todo está surtido: invita a registrar el primero', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<PorSurtir />));
  // A function rather than a stored value, because the text is read again after the product is
  // added.
  const lista = () => uno('.abas-principal').textContent;
  expect(lista()).not.toContain('Todo surtido');
  tocar(boton('Registrar producto'));
  expect(navegacionPendiente()).toMatchObject({ modulo: 'inventario', accion: 'nuevo' });

  tienda.t().altaProducto({ nombre: 'Jabón Zote', precio: 18, stock: 90 });
  await tienda.alDia();
  expect(lista()).toContain('Todo surtido');
});

it('lo que se iba a apuntar como merma llega al intercambio con su cantidad', () => {
  // The product is sold by kg, so the quantity 0.9 travels in kilos: the field shows 0.9 and the
  // summary shows 0.9 × 1000 = 900 g.
  const tienda = abrirTienda({ productos: [producto({ id: 'q', nombre: 'Queso', unidad: 'kg', stock: 5 })] });
  pedirNavegacion({
    modulo: 'abastecimiento',
    vista: 'proveedores',
    accion: 'intercambio',
    productoId: 'q',
    cantidad: 0.9,
  });
  dibujar(tienda.con(<Proveedores />));
  expect(campo('Peso, en kilos o gramos').value).toBe('0.9');
  expect(textos('.mv-resumen dd')).toContain('900 g');
});

it('la búsqueda no cierra al proveedor que se ve, y un teléfono a medias no borra el suyo', async () => {
  const tienda = abrirTienda({
    proveedores: [proveedor('uno', 'Abarrotera'), proveedor('dos', 'Lácteos del Valle')],
  });
  dibujar(tienda.con(<Proveedores />));
  tocar(boton('Lácteos del Valle'));
  // Typing narrows the search without changing the open supplier; only Enter moves to the match.
  escribir(campo('Buscar proveedor por nombre'), 'abarro');
  expect(uno('.prov-detalle h3').textContent).toBe('Lácteos del Valle');
  campo('Buscar proveedor por nombre').focus();
  teclear('Enter');
  expect(uno('.prov-detalle h3').textContent).toBe('Abarrotera');
  escribir(campo('Buscar proveedor por nombre'), '');
  tocar(boton('Lácteos del Valle'));

  tocar(boton('Editar'));
  // Apart from case and the trailing space this is the other supplier's name, so saving is blocked
  // as a duplicate.
  escribir(campo('Nombre'), 'ABARROTERA ');
  expect(boton('Guardar datos').disabled).toBe(true);
  escribir(campo('Nombre'), 'Lácteos');
  // Nine digits against the ten already stored: the new name is saved, the old telephone survives
  // and a notice explains why.
  escribir(campo('Teléfono'), '55 5010 224');
  tocar(boton('Guardar datos'));
  await tienda.alDia();
  expect(tienda.t().proveedores[1]).toMatchObject({ nombre: 'Lácteos', telefono: '5550102247' });
  expect(tienda.avisos()).toContain('No guardé el teléfono: revisa que esté completo.');
});

it('un proveedor nuevo se ve en la lista aunque se buscara otro', async () => {
  const tienda = abrirTienda({ proveedores: [proveedor('uno', 'Abarrotera')] });
  dibujar(tienda.con(<Proveedores />));
  // This search would hide the new supplier, so saving has to empty it as well as open the new
  // record.
  escribir(campo('Buscar proveedor por nombre'), 'abarro');
  tocar(boton('Nuevo proveedor'));
  escribir(campo('Nombre'), 'Panadería Lupita');
  tocar(boton('Guardar proveedor'));
  await tienda.alDia();
  expect(campo('Buscar proveedor por nombre').value).toBe('');
  expect(uno('.prov-detalle h3').textContent).toBe('Panadería Lupita');
});

it('sin permiso, el atajo del intercambio dice cuál falta y no abre nada', () => {
  const tienda = abrirTiendaComoEmpleado(['proveedores']);
  dibujar(tienda.con(<Proveedores />));
  // The request arrives with the screen already mounted, hence act. The employee may see suppliers
  // but lacks the permission for exchanges.
  act(() => pedirNavegacion({ modulo: 'abastecimiento', accion: 'intercambio' }));
  expect(tienda.avisos()).toEqual([
    'No tienes permiso para «Dar de baja e intercambios». Pídeselo al dueño.',
  ]);
  expect(document.querySelector('[role="dialog"]')).toBeNull();
});

it('una devolución que dejó saldo dice cuánto quedó a favor', () => {
  const deDevolucion = { plan: { aFavor: 50, textos: [] }, devolucion: true };
  const cerrado = intercambio({ estado: 'hecho', nombre: 'Arroz', proveedorId: 'uno', ...deDevolucion });
  dibujar(abrirTienda({ intercambios: [cerrado] }).con(<EntregasDeProveedor proveedorId="uno" />));
  expect(document.body.textContent).toContain('Arroz: Devolución: quedó $50.00 a tu favor.');
});
