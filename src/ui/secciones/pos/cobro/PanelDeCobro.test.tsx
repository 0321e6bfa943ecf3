/*
 * Draws the point-of-sale screen over a test store and checks the payment panel from outside,
 * through clicks, key presses and DOM queries. Each test opens the till and adds one 50-peso
 * product before drawing, then opens the panel with Cobrar. The cases cover leaving the panel,
 * amounts that must not charge, and arrow keys in the customer list.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { salirDelPrograma } from '../../../componentes/capas/salirDelPrograma.ts';
import {
  boton,
  campo,
  dibujar,
  escribir,
  teclear,
  tocar,
  uno,
} from '../../../componentes/pruebas/dibujar.tsx';
import { PuntoDeVenta } from '../PuntoDeVenta.tsx';

const PAN = { id: 'p', nombre: 'Pan', unidad: 'pieza', precio: 50, stock: 9 } as Producto;
const cobrando = () => document.querySelector('.pago') !== null;
/**
 * Scrims marked inert are skipped, so a small dialog lying under another layer does not count as a
 * question being asked.
 */
const preguntando = () => document.querySelector('.scrim:not([inert]) .modal-mini') !== null;

const cerrarTarvi = vi.fn();
/**
 * The keys are both the test titles and the value of `cual`. `salio` compares against 'la equis
 * del programa', so renaming that key means changing it there too.
 */
const SALIDAS = {
  Escape: () => void teclear('Escape'),
  'la equis del cobro': () => tocar(uno('.pago [aria-label="Cerrar"]')),
  'la equis del programa': () => act(() => salirDelPrograma(cerrarTarvi)),
};

test.each(Object.entries(SALIDAS))(
  '%s deja enseguida un monto; a un cliente nuevo, lo pregunta',
  async (cual, salir) => {
    const { t, con, alDia } = abrirTienda({ productos: [PAN] });
    t().abrirCaja(500);
    t().agregar(PAN);
    dibujar(con(<PuntoDeVenta />));
    const cobrar = async () => {
      // The program exit only calls the mock and leaves the panel open, so the second round must
      // not look for Cobrar again in that case.
      if (!cobrando()) tocar(boton('Cobrar'));
      await alDia();
    };
    const salio = () => (cual === 'la equis del programa' ? cerrarTarvi.mock.calls.length > 0 : !cobrando());

    await cobrar();
    escribir(campo('Monto recibido'), '100');
    salir();
    expect([preguntando(), salio()]).toEqual([false, true]);

    // In the program case the first round already called the mock; without clearing it, `salio`
    // would be true before the second exit.
    cerrarTarvi.mockClear();
    await cobrar();
    tocar(boton('Fiado'));
    await alDia();
    tocar(boton('Cliente nuevo'));
    escribir(campo('Teléfono (WhatsApp)'), '5512345678');
    salir();
    expect([preguntando(), salio()]).toEqual([true, false]);
    tocar(boton('Seguir aquí'));
    expect(campo('Teléfono (WhatsApp)').value).toContain('55');
    salir();
    tocar(boton('Salir'));
    expect(salio()).toBe(true);
  },
);

test.each(['Efectivo', 'Tarjeta', 'Fiado'])(
  'con %s, un monto que no puede ser no cobra nada',
  async (metodo) => {
    const ana = { id: 'a', nombre: 'Ana', deuda: 0, limite: 500, movimientos: [] } as never;
    const { t, con, alDia } = abrirTienda({ productos: [PAN], clientes: [ana] });
    t().abrirCaja(500);
    t().agregar(PAN);
    dibujar(con(<PuntoDeVenta />));
    tocar(boton('Cobrar'));
    await alDia();
    tocar(boton(metodo));
    await alDia();
    if (metodo === 'Fiado') tocar(boton('Ana'));
    const monto = uno<HTMLInputElement>('.pago-caja input');
    escribir(monto, '7501055310241');
    monto.focus();
    // Repeated Enter must not get through either: the first could fill in or confirm something
    // that the next ones would then charge.
    for (let i = 0; i < 3; i++) teclear('Enter');
    expect(monto.value).toBe('7501055310241');
    expect(uno('.pago-monto .field-error').textContent).toBe('Es demasiado: revisa la cifra.');
    expect([uno('.pago-btn').matches(':disabled'), t().ventas.length]).toEqual([true, 0]);
    // The same panel recovers without reopening: 50 pays the 50-peso product in full, so one Enter
    // closes the sale, also under Fiado, where Ana is already chosen.
    escribir(monto, '50');
    teclear('Enter');
    expect(t().ventas).toHaveLength(1);
    // El cursor vuelve un cuadro después; sin esperarlo, llegaría cuando la prueba ya cerró la página.
    await act(() => vi.waitFor(() => expect(document.activeElement).toBe(uno('.buscador-input'))));
  },
);

test('las flechas pasan por los clientes de uno en uno, y a los lados también se corrige lo escrito', async () => {
  const clientes = ['Ana 1', 'Ana 2', 'Ana 3', 'Ana 4', 'Ana 5'].map(
    (nombre, i) =>
      ({ id: nombre, nombre, telefono: '', deuda: 50 - i, limite: 500, movimientos: [] }) as never,
  );
  const { t, con, alDia } = abrirTienda({ productos: [PAN], clientes });
  t().abrirCaja(500);
  t().agregar(PAN);
  dibujar(con(<PuntoDeVenta />));
  tocar(boton('Cobrar'));
  await alDia();
  tocar(boton('Fiado'));
  await alDia();
  const buscador = campo('Buscar cliente de la libreta');
  buscador.focus();
  escribir(buscador, 'ana');
  const alApretar = (flecha: string) => {
    teclear(`Arrow${flecha}`);
    return uno('.cli[data-marcada] > span').textContent;
  };
  // Starting from Ana 1, Right advances from Ana 2 to Ana 3, but Left leaves Ana 2 marked, and the
  // second Up at the top stays on Ana 1 instead of wrapping.
  const camino = ['Down', 'Right', 'Up', 'Left', 'Up', 'Up'];
  expect(camino.map(alApretar)).toEqual(['Ana 2', 'Ana 3', 'Ana 2', 'Ana 2', 'Ana 1', 'Ana 1']);
});
