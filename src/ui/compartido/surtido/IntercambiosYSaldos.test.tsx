/*
 * Exercises IntercambiosYSaldos against a test store, pressing the same buttons a user would and
 * then checking both the screen and the stored data. Each test starts from abrir, which seeds two
 * exchanges set aside and one already done that left a balance of 30 in the shop's favour. Store
 * actions are followed by alDia before their results are checked.
 */
import { expect, test, vi } from 'vitest';
import { DIA_MS } from '../../../base/fechas.ts';
import type { Acceso } from '../../../base/tipos/accesos.ts';
import type { Baja } from '../../../base/tipos/existencias.ts';
import { intercambio, producto } from '../../../reglas/proveedores/ejemplos.prueba.ts';
import type { Semillas } from '../../../state/nucleo/fuente.ts';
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
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { IntercambiosYSaldos } from './IntercambiosYSaldos.tsx';

/**
 * The extra second puts the moment just past the full number of days, so hace(7) is shown as 7
 * days and does not fall short.
 */
const hace = (dias: number) => Date.now() - dias * DIA_MS - 1000;

function abrir(mas: Partial<Semillas> = {}) {
  // The products and exchanges come after the spread, so a test can add bajas or accesos but
  // cannot replace these seeds.
  const tienda = abrirTienda({
    ...mas,
    productos: [producto(), producto({ id: 'papas', nombre: 'Papas' })],
    intercambios: [
      intercambio({ id: 'viejo', creado: hace(7) }),
      intercambio({ id: 'nuevo', creado: hace(6), proveedorId: 'sur' }),
      intercambio({ id: 'saldo', estado: 'hecho', hechoEn: 1, plan: { aFavor: 30, textos: [] } }),
    ],
  });
  dibujar(tienda.con(<IntercambiosYSaldos />));
  return tienda;
}

test('lo apartado avisa a la semana, y se cierra regresándolo o pasándolo a merma', async () => {
  const { t, avisos, alDia } = abrir();
  // Only one of the two cards carries the warning, which places the threshold above 6 days and at
  // most at 7.
  expect(textos('.por-resolver .chip')).toEqual(['7 días', '6 días']);
  expect(textos('.por-resolver-aviso')).toHaveLength(1);
  tocar(boton('Regresar al estante'));
  await alDia();
  tocar(boton('Ya no lo cambió'));
  expect(uno('.por-resolver > strong').textContent).toBe('Pasará a merma por $60.00.');
  tocar(boton('Pasar a merma'));
  await alDia();
  expect(avisos()).toEqual(['Regresó al estante.', 'Pasó a merma.']);
  // One exchange went back into stock and the other became a single merma, so both ways out are
  // checked in the store as well as in the notices.
  expect([t().getProducto('refresco')?.stock, t().mermas.length]).toEqual([16, 1]);
  // With both exchanges settled, only the heading of the balance is left.
  expect(textos('.por-resolver h4')).toEqual(['Refrescos del Norte te debe']);
});

test('lo apartado que ya no se vende regresa a la bodega, no al estante', async () => {
  // Goes through unknown because the object has just some of the fields of a Baja.
  const bajas = [{ id: 'bj', productoId: 'refresco', activa: true, salidas: [] }] as unknown as Baja[];
  const { avisos, alDia } = abrir({ bajas });
  tocar(boton('Regresar al estante'));
  await alDia();
  expect(avisos()).toEqual(['Regresó a «Aún en almacén», en Dar de baja.']);
});

test('un saldo se paga en partes, nunca de más, y desaparece al quedar pagado', async () => {
  const { t, avisos, alDia } = abrir();
  // Fills in the payment but does not submit it, so a test can look at the form before pressing
  // the last button.
  const pagar = (monto: string) => {
    tocar(boton('Ya me pagó'));
    escribir(uno('.por-resolver-cobro input'), monto);
    tocar(boton('Fuera del cajón'));
  };
  pagar('40');
  // 40 is more than the 30 owed: the form says so and blocks the button. Correcting it to 25
  // leaves 5, and paying those 5 removes the card.
  expect(uno('.por-resolver-cobro + p').textContent).toBe('Solo te debe $30.00.');
  expect(boton('Apuntar el pago').disabled).toBe(true);
  escribir(uno('.por-resolver-cobro input'), '25');
  tocar(boton('Apuntar el pago'));
  await alDia();
  expect(uno('.por-resolver .rotulo').textContent).toBe('$5.00');
  pagar('5');
  tocar(boton('Apuntar el pago'));
  await alDia();
  expect(avisos()).toEqual(['Pago apuntado.', 'Pago apuntado.']);
  // Both payments were marked as outside the drawer, so no cash movement may exist.
  expect([document.querySelector('.por-resolver .rotulo'), t().movsCaja.length]).toEqual([null, 0]);
});

test('al elegir lo que se recibe, lo que se teclea es cuánto llega', async () => {
  const { alDia } = abrir();
  tocar(boton('Hacer intercambio'));
  expect(document.activeElement).toBe(campo('¿Cuánto le entregas?'));
  tocar(uno('.ic-elegido'));
  // El trato ya se fue de la pantalla: al volver se dibuja de nuevo.
  await vi.waitFor(() => expect(document.querySelector('.ic-elegido')).toBeNull());
  tocar(boton('Papas'));
  await alDia();
  // The focus has moved from the quantity handed over to the quantity received, so typing straight
  // after choosing lands in the right field.
  expect(document.activeElement).toBe(campo('¿Cuánto recibes?'));
  // Having chosen a product already counts as captured work, so Escape asks before discarding it.
  teclear('Escape');
  expect(uno('.modal-mini').textContent).toContain('Lo que escribiste de este intercambio se pierde.');
});

test('quien no puede hacerlo ve lo pendiente, sin los botones', () => {
  const luis = { id: 'a1', nombre: 'Luis', rol: 'empleado', activo: true, tieneContrasena: true };
  abrir({ accesos: [luis as Acceso] });
  // Two exchanges and one balance: an employee sees all three headings, but no buttons.
  expect(textos('.por-resolver h4')).toHaveLength(3);
  expect(textos('.por-resolver button')).toEqual([]);
});
