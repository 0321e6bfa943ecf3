/*
 * Exercises the window that asks how much of a product is taken, from the typed or weighed
 * quantity to what onConfirm and onAjustar receive. The scale is replaced by a function the tests
 * call themselves, and the rest of that module stays real. Each test opens the window with abrir,
 * acts through fields and buttons found by their visible text, and checks the button or the calls.
 * abrir has to come before poner, since the scale callback is only captured once the component
 * subscribes.
 */
import { act } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { PesoEnVivo } from '../../../../state/aparatos/index.ts';
import { ponerValorNativo } from '../../../componentes/comunes/campos.ts';
import { alObedecer, dibujar, teclear, tocar, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { ElegirFormaDeVenta } from './ElegirFormaDeVenta.tsx';

let pesar: (lectura: PesoEnVivo) => void;
vi.mock('../../../../state/aparatos', async (original) => ({
  ...(await original<object>()),
  useAparatosListos: () => ({ bascula: true }),
  escucharBascula: (alPeso: typeof pesar) => {
    pesar = alPeso;
    return () => {};
  },
}));

const onConfirm = vi.fn();
const onAjustar = vi.fn();
beforeEach(vi.clearAllMocks);

/**
 * The base product costs 100 per kilo with 5 in stock; datos overrides what a case needs. libre
 * goes apart from stock because part of the stock may already be in tickets.
 */
function abrir(datos: Partial<Producto> = {}, libre = 5): void {
  const prod = {
    id: 'q',
    nombre: 'Queso',
    precio: 100,
    unidad: 'kg',
    granel: true,
    stock: 5,
    ...datos,
  } as Producto;
  const nada = () => {};
  const hace = { onConfirm, onAjustar, dejaAjustar: () => true, onClose: nada, onForma: nada };
  dibujar(<ElegirFormaDeVenta prod={prod} libre={libre} {...hace} />);
}
const campo = (nombre: string) =>
  [...document.querySelectorAll('label')]
    .find((l) => l.textContent?.includes(nombre))!
    .querySelector('input')!;
const escribir = (nombre: string, texto: string) => act(() => ponerValorNativo(campo(nombre), texto));
/**
 * Matches part of the text and takes the first hit, so 'Agregar' finds the button whatever
 * quantity and amount follow it.
 */
const boton = (texto: string) =>
  [...document.querySelectorAll('button')].find((b) => b.textContent?.includes(texto)) as HTMLButtonElement;

/**
 * A stable reading without warnings unless mas says otherwise. act lets React finish its updates
 * before the next check.
 */
const poner = (kg: number | null, mas: Partial<PesoEnVivo> = {}) =>
  act(() => pesar({ kg, estable: true, aviso: null, ...mas }));

it.each(['sobrecarga', 'negativo'] as const)('con %s no se agrega lo que dijo la báscula', (aviso) => {
  abrir();
  poner(1.25);
  poner(null, { aviso, estable: false });
  // An unstable 31 neither replaces the 1.25 nor lifts the block left by the warning.
  poner(31, { estable: false });
  expect(campo('Kilos').value).toBe('1.25');
  expect(boton('Agregar').disabled).toBe(true);
  teclear('Enter');
  expect(onConfirm).not.toHaveBeenCalled();
  escribir('Kilos', '1.5');
  expect(boton('Agregar').disabled).toBe(false);
  // Emptying the field also counts as writing by hand, so the next 1.25 does not fall in alone and
  // has to be taken with the button.
  escribir('Kilos', '');
  poner(1.25);
  tocar(boton('Usar este peso'));
  expect(boton('Agregar 1.25 kg').disabled).toBe(false);
});

it('el peso de la báscula cae en los kilos hasta que alguien escribe otro', () => {
  abrir();
  poner(1.25);
  expect(campo('Kilos').value).toBe('1.25');
  escribir('Kilos', '1');
  poner(1.3);
  expect(campo('Kilos').value).toBe('1');
  tocar(boton('Usar este peso'));
  expect(campo('Kilos').value).toBe('1.3');
  poner(null, { estable: false, aviso: 'movimiento' });
  expect(uno('[data-bascula]').textContent).toBe('moviéndose…');
  tocar(boton('Agregar 1.3 kg · $130.00'));
  // The amount is null because it was sold by weight: 1.3 kg at 100 is only shown as $130.00, not
  // passed on.
  expect(onConfirm).toHaveBeenCalledWith(1.3, null);
});

it('lo que no tiene precio se vende diciendo cuánto lleva y cuánto se cobra', () => {
  abrir({ precio: 0 });
  escribir('Monto en pesos', '20');
  expect(boton('Agregar').disabled).toBe(true);
  escribir('Kilos', '0.5');
  // This figure is not accepted as an amount, so the charge stays at 0 and blocks the button even
  // with a valid 0.5 kg.
  escribir('Monto en pesos', '75010553');
  expect(boton('Agregar').disabled).toBe(true);
  escribir('Monto en pesos', '20');
  tocar(boton('Agregar 0.5 kg · $20.00'));
  expect(onConfirm).toHaveBeenCalledWith(0.5, 20);
});

it('antes de agregarlo dice lo que se va a cobrar, también con mayoreo', () => {
  abrir({ mayoreo: { desde: 3, precio: 90 } });
  escribir('Kilos', '4');
  // Four kilos pass the 3 that wholesale asks for: 4 × 90 = 360, not 400.
  expect(boton('Agregar').textContent).toContain('4 kg · $360.00');
});

it('por dinero dice cuánto es en la báscula, también arriba de un kilo', () => {
  abrir({ precio: 22 });
  tocar(boton('Por dinero'));
  escribir('Monto en pesos', '50');
  // 50 / 22 = 2.2727…, rounded to thousandths: 2.273 kg.
  expect(uno('.modal .chip-ok').textContent).toBe('$50.00 son 2.273 kg (2273 g)');
});

it('si el sistema dice que no hay, se cuenta el estante sin olvidar lo que ya va en el ticket', () => {
  abrir({ stock: 0.5 }, 0);
  tocar(boton('¿En el estante sí hay?'));
  act(() => ponerValorNativo(uno<HTMLInputElement>('.vender-corrige input'), '2'));
  tocar(boton('Corregir y seguir'));
  // Stock 0.5 with 0 free means 0.5 is already in tickets; the 2 counted on the shelf are added to
  // it.
  expect(onAjustar).toHaveBeenCalledWith(2.5);
});

it('"$" antes de la cifra dice que lo pide por dinero; detrás, no', async () => {
  abrir();
  // After a 2 with nothing selected the sign changes nothing. Had it switched modes, the Kilos
  // field would be gone on the second round, where the empty field does switch.
  for (const escrito of ['2', '']) {
    escribir('Kilos', escrito);
    teclear('$');
    await alObedecer();
  }
  escribir('Monto en pesos', '20');
  tocar(boton('Agregar 0.2 kg'));
  expect(onConfirm).toHaveBeenCalledWith(0.2, 20);
});

it('después de una cantidad rápida, Enter la agrega', () => {
  abrir();
  for (const [modo, rapida, nombre] of [
    ['Por peso', '500 g', 'Kilos'],
    ['Por dinero', '$50', 'Monto en pesos'],
  ] as const) {
    tocar(boton(modo));
    tocar(boton(rapida));
    expect(document.activeElement).toBe(campo(nombre));
    teclear('Enter');
  }
  // The mock does not close the window, so both modes run in one opening: 500 g goes without an
  // amount, and $50 at 100 per kilo gives 0.5 with its 50.
  expect(onConfirm.mock.calls).toEqual([
    [0.5, null],
    [0.5, 50],
  ]);
});
