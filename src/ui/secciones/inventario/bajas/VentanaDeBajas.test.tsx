/*
 * Drives the whole withdrawals window against a test store, through its buttons, fields and a
 * simulated scanner. One test follows a single product through a partial return and back to the
 * storage list; the other discards two products at once with amounts masked. Both check the texts
 * on screen and the records left in the store, so they cover the form, the rules and the saving
 * together.
 */
import { expect, test, vi } from 'vitest';
import { CONFIG_INICIAL } from '../../../../reglas/configuracion/ajustes.datos.ts';
import { producto, proveedor } from '../../../../reglas/proveedores/ejemplos.prueba.ts';
import { navegacionPendiente, terminarNavegacion } from '../../../../state/navegacion/navegacion.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import {
  boton,
  campo,
  dibujar,
  escanear,
  escribir,
  teclear,
  textos,
  tocar,
  uno,
} from '../../../componentes/pruebas/dibujar.tsx';
import { VentanaDeBajas } from './VentanaDeBajas.tsx';

/**
 * The figures are chosen to be told apart: Vela is worth 10 × 12 = 120 and Cerillos 5 × 2 = 10.
 * Their suppliers differ, so the list of both has none in common.
 */
const PRODUCTOS = [
  producto({ id: 'v', nombre: 'Vela', codigo: '0750000000017', stock: 10, costo: 12, proveedorId: 'norte' }),
  producto({ id: 'c', nombre: 'Cerillos', codigo: '0750000000024', stock: 5, costo: 2, proveedorId: 'sur' }),
];

/**
 * The supplier "sur" is marked as deleted, which makes it useless for a return although Cerillos
 * still points to it.
 */
function abrir({ modoDiscreto = false } = {}) {
  const tienda = abrirTienda({
    productos: PRODUCTOS,
    proveedores: [proveedor(), proveedor({ id: 'sur', nombre: 'Sur', eliminado: true })],
    config: { ...CONFIG_INICIAL, ui: { ...CONFIG_INICIAL.ui, modoDiscreto } } as never,
  });
  const onClose = vi.fn();
  const onPonerEnVenta = vi.fn();
  const ventana = (open: boolean) =>
    tienda.con(
      <VentanaDeBajas
        open={open}
        productoId={null}
        vistaInicial="elegir"
        onClose={onClose}
        onPonerEnVenta={onPonerEnVenta}
      />,
    );
  const dibujarla = dibujar(ventana(true));
  return {
    ...tienda,
    onPonerEnVenta,
    // Draws the window closed and then open on the same store, so what was saved remains while the
    // window begins again.
    volverAAbrir() {
      dibujarla(ventana(false));
      dibujarla(ventana(true));
    },
  };
}
/**
 * Skips inert layers, so with a confirmation on top it finds the button of the window that can be
 * used.
 */
const principal = () => uno('.scrim:not([inert]) .btn-primary');

test('lo que se devuelve queda esperando al proveedor, y lo demás sigue en la bodega', async () => {
  const { t, alDia, volverAAbrir, onPonerEnVenta } = abrir();
  tocar(boton('Vela'));
  tocar(boton('Lo devuelvo al proveedor'));
  escribir(campo('¿Cuántas piezas salen?'), '4');
  tocar(principal());
  await alDia();
  const [devolucion] = t().devolucionesProveedor;
  // Four pieces at 12 give 48.
  expect(devolucion).toMatchObject({ proveedorId: 'norte', valor: 48, renglones: [{ cantidad: 4 }] });
  expect(navegacionPendiente()).toMatchObject({ modulo: 'abastecimiento', devolucionId: devolucion!.id });
  // Ends the navigation that saving the return requested, before the window is used again.
  terminarNavegacion();

  volverAAbrir();
  tocar(boton('Aún en almacén (1)'));
  // Of 10 pieces 4 left, and the 6 that stay are worth 6 × 12 = 72.
  expect(textos('[data-baja="v"] small')).toEqual([
    expect.stringContaining('Hay 6 pz · vale $72.00 · desde'),
  ]);
  tocar(boton('Poner en venta'));
  expect(onPonerEnVenta).toHaveBeenCalledWith(t().bajas[0], 6);
  tocar(boton('Darle salida'));
  // The option to keep the stock is gone because Vela already has an active withdrawal.
  expect(textos('.ap-forma strong')).toEqual(['Lo desecho', 'Lo devuelvo al proveedor']);
  tocar(boton('Lo desecho'));
  escribir(campo('¿Cuántas piezas salen?'), '2');
  teclear('Escape');
  expect(uno('.modal-mini').textContent).toContain('Lo que escribiste de esta salida se pierde.');
});

test('de varios se desecha todo, y en modo discreto no se sabe cuánto se pierde', async () => {
  const { t, alDia } = abrir({ modoDiscreto: true });
  tocar(uno('[role="switch"]'));
  escanear('0750000000017');
  escanear('0750000000024');
  tocar(boton('Continuar'));
  expect(document.activeElement).toBe(boton('Se queda en inventario'));
  tocar(boton('Lo devuelvo al proveedor'));
  // Son de dos proveedores, y a uno ya no se le compra.
  expect(textos('.pie-falta')).toEqual(['Elige a qué proveedor se los devuelves.']);
  tocar(boton('Lo desecho'));
  expect(textos('[data-lote] td:last-child')).toEqual(['•••', '•••']);
  tocar(boton('Caducado'));
  // The scan arrives with the save button focused, and must not open the confirmation as a press
  // of that button would.
  principal().focus();
  escanear('0750000000017');
  expect(document.querySelector('.modal-mini')).toBeNull();
  tocar(principal());
  expect(textos('.modal-mini p')).toEqual([
    '2 productos dejan de venderse y de reabastecerse.',
    '•••',
    'Tarvi guarda su registro en «Aún en almacén».',
  ]);
  tocar(uno('.modal-mini .btn-primary'));
  await alDia();
  expect(t().productos.map(({ stock }) => stock)).toEqual([0, 0]);
  // Cerillos comes first here, with 10, although Vela was scanned before it.
  expect(t().mermas.map(({ perdida, motivo }) => [perdida, motivo])).toEqual([
    [10, 'Caducado'],
    [120, 'Caducado'],
  ]);
});
