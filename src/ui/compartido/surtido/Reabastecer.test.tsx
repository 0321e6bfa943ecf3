/*
 * Drives the restocking window through a rendered store, typing and pressing as a shopkeeper
 * would, then checks both the text shown and what the store ends up holding. abrir builds the same
 * shop each time: a soda kept by the piece, rice, cheese sold loose by the kilo, two suppliers,
 * one exchange still to be settled and one settled with 40.50 in the shop's favour. The tests
 * cover the supplier's balance and exchange, a change of supplier, entry by keyboard alone, and
 * stock that is sitting in an open ticket. alDia is awaited before the saved stock is read.
 */
import { expect, test, vi } from 'vitest';
import { intercambio, producto, proveedor, recepcion } from '../../../reglas/proveedores/ejemplos.prueba.ts';
import { saldoPendiente } from '../../../reglas/proveedores/saldos.ts';
import { boton, dibujar, escribir, teclear, textos, tocar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { Reabastecer } from './Reabastecer.tsx';

const REFRESCO = producto({ proveedorId: 'norte', stock: 10 });
const ARROZ = producto({ id: 'arroz', nombre: 'Arroz', proveedorId: 'norte', codigo: '0750000000017' });
/**
 * With 6 kg in stock and a half-kilo price of 30, these figures feed the loss, leftover and
 * half-kilo sums checked in the last two tests.
 */
const QUESO = producto({
  id: 'queso',
  nombre: 'Queso',
  unidad: 'kg',
  granel: true,
  stock: 6,
  precioMedio: 30,
});
const SUR = proveedor({ id: 'sur', nombre: 'Dulces del Sur', diasCredito: 0 });

/**
 * Shared by the whole file, so abrir clears its calls first; otherwise toHaveBeenCalledOnce would
 * also count closings from an earlier test.
 */
const onClose = vi.fn();
function abrir(productoInicial: string | null) {
  onClose.mockClear();
  const tienda = abrirTienda({
    productos: [REFRESCO, ARROZ, QUESO],
    proveedores: [proveedor(), SUR],
    recepciones: [recepcion({ id: 'vieja', pagado: true, montoAbonado: 100 })],
    intercambios: [
      intercambio({ compraId: 'vieja' }),
      intercambio({ id: 'saldo', estado: 'hecho', hechoEn: 1, plan: { aFavor: 40.5, textos: [] } }),
    ],
  });
  dibujar(tienda.con(<Reabastecer open onClose={onClose} productoInicial={productoInicial} />));
  return tienda;
}
/** El campo con esa etiqueta en la ventana de hasta arriba. */
const campo = (etiqueta: string) =>
  [...document.querySelectorAll<HTMLLabelElement>('.scrim:not([inert]) label')]
    .findLast((l) => l.textContent?.startsWith(etiqueta))!
    .querySelector('input')!;
/**
 * Resolves in the next animation frame, so focus moves queued before it have run when the test
 * reads activeElement.
 */
const cuadro = () => new Promise((listo) => requestAnimationFrame(listo));

test('un pedido descuenta lo que el proveedor debe y atiende lo que tenía apartado', async () => {
  const { t, alDia } = abrir('refresco');
  escribir(campo('¿Cuántas piezas'), '24');
  escribir(campo('¿Cuánto costó todo'), '300');
  tocar(boton('Tomarlo en cuenta'));
  tocar(boton('Atenderlo'));
  escribir(campo('Por todo'), '75');
  tocar(boton('Sumar al pedido'));
  expect(uno('.mv-ficha').textContent).toContain('10 pz');
  // 10 in stock, 24 bought and the 6 that come back through the exchange make 40.
  expect(textos('.mv-resumen')[0]).toBe('Quedarán40 pz');
  tocar(campo('Crédito de proveedor'));
  // 300 less the 40.50 balance is 259.50; the remaining 15 of the 274.50 comes from the exchange
  // that was added to the order.
  expect(textos('.reab-efectos p')).toEqual([
    'Refrescos del Norte te descuenta $40.50.',
    expect.stringContaining('Le deberás $274.50 a Refrescos del Norte'),
  ]);
  tocar(boton('Reabastecer'));
  await alDia();

  expect(onClose).toHaveBeenCalledOnce();
  expect(t().getProducto('refresco')?.stock).toBe(40);
  expect(t().intercambios.map((i) => [i.estado, saldoPendiente(i)])).toEqual([
    ['hecho', 0],
    ['hecho', 0],
  ]);
  // Adds up what is unpaid over the receptions, so the old paid one must contribute nothing and
  // the new one must carry the whole 274.50.
  const debe = t().recepciones.reduce((suma, r) => suma + r.total - r.montoAbonado, 0);
  expect(debe).toBeCloseTo(274.5);
});

test('con otro proveedor el intercambio sale del pedido, y la decisión del saldo es de cada uno', () => {
  const { avisos } = abrir('refresco');
  tocar(boton('Tomarlo en cuenta'));
  tocar(boton('Atenderlo'));
  tocar(boton('Sumar al pedido'));
  const elegir = (nombre: string) => {
    tocar(uno('.sp .sel-btn'));
    tocar(
      [...document.querySelectorAll<HTMLElement>('[role="option"]')].find((o) =>
        o.textContent?.includes(nombre),
      )!,
    );
  };
  // The attended exchange belongs to the first supplier, so it leaves the order with a notice and
  // goes back to being a pending one, which can now only be skipped.
  elegir('Dulces del Sur');
  expect(avisos()).toEqual(['El intercambio con Refrescos del Norte ya no va en este pedido.']);
  expect(textos('.reab-avisos .franja p')).toEqual([
    'Tienes un intercambio pendiente: 6 pz de Refresco con Refrescos del Norte.',
  ]);
  expect(textos('.reab-avisos button')).toEqual(['Omitir']);
  // Coming back shows the balance as already accepted: that choice was kept for this supplier
  // while the other was selected.
  elegir('Refrescos del Norte');
  expect(textos('.reab-avisos strong')[0]).toBe('Se toma en cuenta lo que te debe Refrescos del Norte:');
});

test('lo suelto se recibe solo con el teclado', async () => {
  const { t, alDia } = abrir('queso');
  const enter = async () => {
    teclear('Enter');
    await cuadro();
  };
  // Writes into whatever holds the focus instead of looking a field up, so the test fails if Enter
  // leads to a different field.
  const escribirAqui = async (texto: string) => {
    escribir(document.activeElement as HTMLInputElement, texto);
    await enter();
  };
  await escribirAqui('5');
  await enter();
  await escribirAqui('2');
  // 6 kg were on record and 2 are left, so 4 kg are missing; 40 is their cost at 10 a kilo.
  expect(textos('.mv-nota')).toEqual(['Se apunta como merma: $40.00 a lo que te costó.']);
  // Lo que sale después de pesar no cambia lo que faltaba.
  t().registrarMerma('queso', 1, 'Se cayó');
  await alDia();
  await escribirAqui('400');
  await escribirAqui('100');
  // Con qué dinero se pagó lo dice quien lo marca, no quien nada más va pasando.
  await enter();
  expect(uno('.pie-estado').textContent).toBe('Di cómo se pagó.');
  tocar(document.activeElement as HTMLElement);
  await enter();
  expect(document.activeElement).toBe(boton('Reabastecer'));
  // 400 for 5 kg is 80 a kilo, so half a kilo costs 40 and selling it at 30 loses 10.
  expect(textos('.reab-efectos p')).toContain('Su medio en $30.00 (pierdes $10.00) no cambia.');
  tocar(boton('Reabastecer'));
  await alDia();
  // The 6 in stock fall to 5 with the kilo dropped midway, then 5 arrive and the 4 missing come
  // off: 6 again. Counting the drop as part of the shortage would give another figure.
  expect(t().getProducto('queso')).toMatchObject({ stock: 6, precio: 100 });
  expect(t().conteos).toMatchObject([{ dif: -4, motivo: 'Diferencia al reabastecer' }]);
});

test('después de «Sí» se escribe cuánto sobró, sin lo que está en un ticket: eso no es merma', async () => {
  const { t, alDia } = abrir('queso');
  t().agregar(t().getProducto('queso'), 1.5);
  await alDia();
  escribir(campo('¿Cuántos kilos'), '10');
  tocar(boton('Sí'));
  const sobraron = campo('Kilos que sobraron');
  expect(document.activeElement).toBe(sobraron);
  // The suggested leftover is 6 less the 1.5 kg in the ticket, since those are no longer on the
  // shelf to be weighed.
  expect(sobraron.value).toBe('4.5');
  escribir(sobraron, '4.25');
  escribir(campo('¿Cuánto costó todo'), '400');
  tocar(campo('Dinero generado'));
  expect(textos('.mv-resumen')[0]).toBe('Quedarán aproximadamente14.25 kg');
  tocar(boton('Reabastecer'));
  await alDia();
  // 4.25 left plus 10 received is the 14.25 announced; stock also keeps the 1.5 still in the
  // ticket, hence 15.75. Only 4.5 less 4.25 counts as loss.
  expect(t().getProducto('queso')?.stock).toBe(15.75);
  expect(t().mermas).toMatchObject([{ cantidad: 0.25 }]);
});
