/*
 * Exercises the loss window through its buttons and fields against a test store, then checks both
 * the screen and the recorded losses. One case follows a single product by pieces, one leaves for
 * a stock count, and one records several products under a shared cause. The data under test is the
 * module's product list, handed to a new store in each opening.
 */
import { expect, test, vi } from 'vitest';
import { producto } from '../../../../reglas/proveedores/ejemplos.prueba.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import {
  boton,
  campo,
  dibujar,
  escanear,
  escribir,
  textos,
  tocar,
} from '../../../componentes/pruebas/dibujar.tsx';
import { DeclararMerma } from './DeclararMerma.tsx';

const PRODUCTOS = [
  producto({ id: 'j', nombre: 'Jitomate', unidad: 'kg', stock: 4, costo: 16, precio: 26 }),
  producto({ id: 'l', nombre: 'Leche', codigo: '0750000000017', stock: 12, costo: 20 }),
  producto({ id: 'q', nombre: 'Queso', codigo: '0750000000024', stock: 5, costo: 90 }),
];

function abrir() {
  const tienda = abrirTienda({ productos: PRODUCTOS });
  const onClose = vi.fn();
  const onIr = vi.fn();
  dibujar(tienda.con(<DeclararMerma open onClose={onClose} onIr={onIr} />));
  return { ...tienda, onClose, onIr };
}
/**
 * Titles of windows whose backdrop is not inert, so one that is present but disabled does not
 * count as open.
 */
const abiertas = () => textos('.scrim:not([inert]) h3');

test('se pierden piezas de algo que va por kilo y se sigue con otro producto', async () => {
  const { t, onClose, onIr, alDia } = abrir();
  tocar(boton('Jitomate'));
  escribir(campo('Cantidad, en jitomates'), '6');
  // Tocar la medida que ya estaba no borra lo escrito.
  tocar(boton('Jitomates'));
  tocar(boton('Se echó a perder'));
  // Six pieces are taken as 0.9 kg, and 0.9 × 16 of cost gives 14.40. The sale price of 26 plays
  // no part.
  expect(textos('.mv-total dd')).toEqual(['≈ $14.40']);
  tocar(boton('Apartar para intercambio'));
  expect(onIr).toHaveBeenCalledWith('intercambio', 'j', 0.9);
  // El Enter del lector no aprieta el botón que tiene el foco.
  boton('Registrar merma').focus();
  escanear('0750000000017');
  // The scan ends in Enter while the register button has the focus, so a loss here would mean the
  // scanner had pressed it.
  expect(t().mermas).toEqual([]);
  tocar(boton('Registrar y seguir con otro'));
  await alDia();
  expect(t().mermas).toMatchObject([
    { productoId: 'j', cantidad: 0.9, perdida: 14.4, motivo: 'Se echó a perder', aprox: true },
  ]);
  expect(onClose).not.toHaveBeenCalled();
  // The product chooser is back, under its own title, and the outer window was never closed.
  expect(abiertas()).toEqual(['Registrar merma']);
});

test('si no era una merma y se va a contar, lo escrito no se pierde sin preguntar', () => {
  const { onIr } = abrir();
  tocar(boton('Jitomate'));
  escribir(campo('Cantidad, en jitomates'), '6');
  tocar(boton('Pesar o contar'));
  expect(onIr).not.toHaveBeenCalled();
  // A count takes no amount from the loss, so leaving asks first; the exchange above receives the
  // 0.9 and leaves at once.
  expect(textos('.modal-mini p')).toEqual(['Lo que escribiste de esta merma se pierde.']);
  tocar(boton('Salir'));
  expect(onIr.mock.calls).toEqual([['conteo', 'j']]);
});

test('de varios se pierde por una sola causa, y lo que sobra no se guarda', async () => {
  const { t, onClose, alDia } = abrir();
  tocar(document.querySelector<HTMLElement>('[role="switch"]')!);
  escanear('0750000000017');
  escanear('0750000000024');
  tocar(boton('Continuar'));
  escribir(campo('Cuánto se perdió de Leche'), '13');
  tocar(boton('Otro'));
  escribir(campo('Qué pasó'), 'Se inundó ');
  expect(textos('.pie-falta')).toEqual(['Leche: Solo puedes descontar 12 pz.']);
  // Replaces the rejected 13 with the 12 that are free.
  tocar(document.querySelector<HTMLElement>('[aria-label="Todo lo que hay de Leche"]')!);
  tocar(boton('Registrar merma'));
  expect(abiertas()).toContain('A Queso no le pusiste cuánto se perdió');
  tocar(boton('Guardar'));
  await alDia();
  // Queso, left blank, produces no record. Leche loses 12 × 20 = 240, and the trailing space of
  // the typed cause is gone.
  expect(t().mermas).toMatchObject([{ productoId: 'l', cantidad: 12, perdida: 240, motivo: 'Se inundó' }]);
  expect(onClose).toHaveBeenCalledOnce();
});
