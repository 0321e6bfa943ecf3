/*
 * Exercises the promotions tab as a person would, by clicks, keys and the barcode scanner, and
 * then looks at both the screen and the store. The cases cover building a promotion, typing its
 * dates, applying one to several products, merging with a change made at another register and
 * asking before work is lost. Each case opens its own shop, with the clock held on one day. Saves
 * are followed by `alDia` before their outcome is checked.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { promo } from '../../../../reglas/promociones/ejemplos.prueba.ts';
import { producto } from '../../../../reglas/proveedores/ejemplos.prueba.ts';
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
import { Promociones } from './Promociones.tsx';

/**
 * The amounts are chosen to give different outcomes. Soda earns 3 per piece, so 2x1 loses money;
 * Papas earns 15, enough to bear a discount; Bolsa costs the customer 0, so no discount can lower
 * it.
 */
const PRODUCTOS = [
  producto({ id: 'soda', nombre: 'Soda', codigo: '0750000000017', precio: 18, costo: 15 }),
  producto({ id: 'papas', nombre: 'Papas', codigo: '0750000000024', precio: 20, costo: 5 }),
  producto({ id: 'bolsa', nombre: 'Bolsa', codigo: '0750000000031', precio: 0, costo: 0 }),
];

// Months count from zero, so this is 10 March 2026 at noon. The dates picked below start on the
// 12th, which is what places a promotion among the scheduled ones.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 2, 10, 12) });
});
// `void` discards the value returned by `useRealTimers`, so the hook returns nothing.
afterEach(() => void vi.useRealTimers());

function abrir() {
  const tienda = abrirTienda({ productos: PRODUCTOS });
  dibujar(tienda.con(<Promociones />));
  return tienda;
}
/**
 * What the footer says is still missing; an empty text means the promotion can be saved.
 */
const falta = () => uno('.pie-estado').textContent;
/**
 * Compares the full text, so asking for 2 does not land on 12 or 20.
 */
const dia = (numero: number) =>
  tocar([...document.querySelectorAll<HTMLElement>('.ag-dia')].find((d) => d.textContent === `${numero}`)!);
/**
 * Searches inside the quick ideas alone, since the same words could appear in another button.
 */
const idea = (titulo: string) =>
  tocar(
    [...document.querySelectorAll<HTMLElement>('.pm-ideas button')].find((b) => b.textContent === titulo)!,
  );

test('se arma con el lector, dice cuánto pierde y queda entre las programadas', async () => {
  const tienda = abrir();
  tocar(boton('Nueva promoción'));
  // Leaving the finder before choosing a product closes everything with no question, as there is
  // nothing to lose yet.
  teclear('Escape');
  expect(document.querySelector('.scrim:not([inert])')).toBeNull();
  expect(uno('.empty h3').textContent).toBe('Todavía no tienes promociones');

  tocar(boton('Nueva promoción'));
  escanear('0750000000017');
  idea('3 por un precio');
  expect(falta()).toBe('Escribe en cuánto deja todo.');
  idea('2x1');
  expect(falta()).toBe('Elige las fechas en el calendario.');
  // Two sodas at 18 are normally 36; the customer pays 18 and saves 18. They cost the shop 30,
  // hence the 12 that is lost.
  expect(textos('.mv-resumen dd')).toEqual(['$36.00', '$18.00', '$18.00', '$12.00']);
  tocar(boton('De corrido'));
  // The later day is clicked first on purpose: the range still runs from the 12th to the 20th.
  dia(20);
  dia(12);
  expect(uno('.mv-nota').textContent).toBe('Pierdes $12.00 cada vez que se aplica.');
  tocar(boton('Guardar promoción'));
  await tienda.alDia();
  expect(tienda.avisos()).toEqual(['Promoción guardada.']);
  expect(textos('.inv-promos h3')).toEqual(['Programadas 1']);
  expect(textos('.inv-promos .renglon-texto')).toEqual(['2x1 en SodaDel 12 al 20 de marzo.']);

  // Three more days move the end from the 20th to the 23rd and leave the start alone. Pausing then
  // changes the group, not the dates.
  tocar(boton('Extender'));
  escribir(campo('Días'), '3');
  tocar(uno('.inv-promo-pregunta [type="submit"]'));
  tocar(boton('Pausar'));
  await tienda.alDia();
  expect(tienda.t().promociones).toMatchObject([{ pausada: true }]);
  expect(textos('.inv-promos h3, .inv-promos small')).toEqual(['Pausadas 1', 'Del 12 al 23 de marzo.']);
});

// Both ends belong to the range, so 12 to 14 presses three days. Enter also moves the focus on to
// the name.
test('las fechas escritas quedan puestas con Enter, sin apretar Agregar', () => {
  abrir();
  tocar(boton('Nueva promoción'));
  escanear('0750000000017');
  idea('2x1');
  escribir(campo('Desde'), '2026-03-12');
  escribir(campo('Hasta'), '2026-03-14');
  campo('Hasta').focus();
  teclear('Enter');
  expect(falta()).toBe('');
  expect(textos('.ag-dia[aria-pressed="true"]')).toEqual(['12', '13', '14']);
  expect(document.activeElement).toBe(campo('Nombre en el ticket'));
});

test('la misma para varios: lo que falta a todos se dice una vez y se guardan solo los listos', async () => {
  const tienda = abrir();
  tocar(boton('Nueva promoción'));
  tocar(uno('[aria-label="Seleccionar varios productos"]'));
  tocar(boton('Seleccionar los 3'));
  tocar(boton('Continuar'));
  // No percentage has been typed, so the three products share the same problem: the footer says it
  // and no row repeats it.
  tocar(boton('Paga menos'));
  expect(falta()).toBe('El descuento va de 1 a 99 %.');
  expect(document.querySelector('.lote-problema')).toBeNull();
  // With 10 % in place Soda and Papas are ready. Bolsa stays at 0 after the discount, so the
  // problem is no longer common and the footer names the product.
  escribir(campo('Porcentaje'), '10');
  tocar(boton('Hasta que la quite'));
  expect(textos('[data-mal]')).toHaveLength(1);
  expect(falta()).toBe('Bolsa: Esa promoción no le baja el precio al cliente.');
  tocar(uno('[aria-label="Quitar Bolsa de la lista"]'));
  tocar(boton('Quitar de la lista'));
  tocar(boton('Crear promociones'));
  await tienda.alDia();
  // Each product ends up with a promotion of its own, while the history gains a single entry with
  // two lines because they were saved together.
  const { promociones, historialCambios } = tienda.t();
  expect(promociones.map((p) => p.compra)).toEqual([
    [{ productoId: 'soda', cantidad: '1' }],
    [{ productoId: 'papas', cantidad: '1' }],
  ]);
  expect(historialCambios.map(({ renglones }) => renglones.length)).toEqual([2]);
  expect(textos('.inv-promos h3')).toEqual(['Vigentes 2']);
});

// Here just the name is edited, so the pause and the limit that arrive in the meantime must
// survive the save.
test('lo que otra caja le cambia a una promoción mientras aquí se edita se queda', async () => {
  const previa = promo('2 soda', {}, { id: 'de-la-soda' });
  const tienda = abrirTienda({ productos: PRODUCTOS, promociones: [previa] });
  dibujar(tienda.con(<Promociones />));
  tocar(boton('Editar'));
  escribir(campo('Nombre en el ticket'), 'Viernes de soda');
  // Plays the part of the other register by writing straight to the store while the editor is
  // open. It still carries the old name, so the final one has to come from the edit.
  tienda.t().guardarPromocion({ ...previa, pausada: true, tope: { limitada: true, veces: '3' } });
  await tienda.alDia();
  tocar(boton('Guardar promoción'));
  await tienda.alDia();
  expect(tienda.t().promociones).toMatchObject([
    { nombre: 'Viernes de soda', pausada: true, tope: { limitada: true, veces: '3' } },
  ]);
});

const DE_LA_PROMOCION = 'Lo que cambiaste de esta promoción se pierde.';

// Each row gives a title, the steps that leave a window open with nothing to lose, and the warning
// expected once something is changed.
test.each<[string, () => void, string]>([
  [
    'guardada',
    () => {
      // The name goes away from 'Viernes' and comes back, which must count as no change at all.
      tocar(boton('Editar'));
      escribir(campo('Nombre en el ticket'), 'Martes');
      escribir(campo('Nombre en el ticket'), 'Viernes');
    },
    DE_LA_PROMOCION,
  ],
  [
    'nueva, recién elegido su producto',
    () => {
      tocar(boton('Nueva promoción'));
      escanear('0750000000017');
    },
    DE_LA_PROMOCION,
  ],
  [
    'nueva, recién elegidos varios',
    () => {
      tocar(boton('Nueva promoción'));
      tocar(uno('[aria-label="Seleccionar varios productos"]'));
      tocar(boton('Seleccionar los 3'));
      tocar(boton('Continuar'));
    },
    'Lo que escribiste en esta lista se pierde.',
  ],
])('al salir pregunta si algo cambió; si se dejó como estaba, no: %s', (_, abrirla, sePierde) => {
  const previa = promo('2 soda', {}, { nombre: 'Viernes' });
  dibujar(abrirTienda({ productos: PRODUCTOS, promociones: [previa] }).con(<Promociones />));
  abrirla();
  // The starting amount is read, not assumed, because a stored promotion and a new one need not
  // begin with the same quantity.
  const compra = campo('Cuánto compra').value;
  escribir(campo('Cuánto compra'), '3');
  teclear('Escape');
  expect(textos('.modal-mini p')).toEqual([sePierde]);
  tocar(boton('Seguir aquí'));
  // Typing the first amount back undoes the change, so this second Escape closes without asking.
  escribir(campo('Cuánto compra'), compra);
  teclear('Escape');
  expect(document.querySelector('.scrim:not([inert])')).toBeNull();
});
