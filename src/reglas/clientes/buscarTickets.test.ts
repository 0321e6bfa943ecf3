/*
 * Checks the ticket search from typed words to ranked results, then the doubt about whose ticket
 * it is and the texts that describe one. The index is built from the same sales that are searched,
 * because names come from the sold lines and just the codes from the catalogue. The shared sales
 * are listed newest first, an order the search relies on to stop early.
 */
import { expect, it } from 'vitest';
import { formatearHora } from '../../base/formatos.ts';
import {
  buscarTickets,
  diaYHora,
  indiceDeVendidos,
  metodosDeVentaTexto,
  puedeSerDeOtro,
} from './buscarTickets.ts';
import { cliente, HOY, hace, linea, producto, venta } from './ejemplos.prueba.ts';

const pan = linea({ productoId: 'pan', nombre: 'Pan dulce' });
const ventas = [
  venta({ id: 'pan', hora: hace(0), lineas: [pan] }),
  venta({ id: 'coca', hora: hace(1), lineas: [pan, linea()] }),
  venta({ id: 'mora con coca', hora: hace(2), clienteId: 'mora' }),
  venta({ id: 'mora', hora: hace(3), clienteId: 'mora', lineas: [pan] }),
];

const buscar = (consulta: string, datos: { dia?: string; limite?: number } = {}) =>
  buscarTickets({
    ventas,
    indice: indiceDeVendidos(ventas, [producto({ codigo: '7501' })]),
    clientes: [cliente()],
    consulta,
    ...datos,
  });

it('primero los tickets que tienen todo lo que el cliente recuerda', () => {
  const encontrados = buscar('Coca móra');
  expect(encontrados.map((c) => [c.venta.id, c.puntos, c.completo, [...c.marcadas]])).toEqual([
    ['mora con coca', 2, true, [0]],
    ['coca', 1, false, [1]],
    ['mora', 1, false, []],
  ]);
  expect(buscar('mora', { limite: 1 }).map((c) => c.venta.id)).toEqual(['mora con coca']);
  expect(buscar('7501').map((c) => c.venta.id)).toEqual(['coca', 'mora con coca']);
  expect(buscar('jabon')).toEqual([]);
});

it('por el nombre de un cliente salen sus tickets, no los de un producto que suena parecido', () => {
  const cheetos = linea({ productoId: 'cheetos', nombre: 'Cheetos' });
  const suyas = [venta({ id: 'otro', lineas: [cheetos] }), venta({ id: 'suyo', clienteId: 'beto' })];
  const clientes = [cliente({ id: 'beto', nombre: 'Beto' })];
  const encontrar = (consulta: string, quienes = clientes) =>
    buscarTickets({ ventas: suyas, indice: indiceDeVendidos(suyas, []), clientes: quienes, consulta });
  expect(encontrar('beto').map((c) => c.venta.id)).toEqual(['suyo']);
  // The same word with no such customer: the similar-sounding product is no longer filtered out.
  expect(encontrar('beto', []).map((c) => c.venta.id)).toEqual(['otro']);
});

// Each row overrides the newer and the older ticket. The doubt needs a debt on the first, equal
// points and a different customer. In the last row the name gives 2 points against 1, which
// settles it.
it.each([
  ['alguien lo debe y el que sigue se pagó', { clienteId: 'mora', fiado: 10 }, {}, 'coca', true],
  ['los dos son suyos', { clienteId: 'mora', fiado: 10 }, { clienteId: 'mora' }, 'coca', false],
  ['ya lo pagó', { clienteId: 'mora', fiado: 0 }, {}, 'coca', false],
  ['nadie lo debe', {}, { clienteId: 'mora', fiado: 10 }, 'coca', false],
  ['dijeron su nombre', { clienteId: 'mora', fiado: 10 }, {}, 'coca mora', false],
])('el ticket más nuevo puede ser de otro: %s', (_, nuevo, viejo, consulta, puede) => {
  const suyas = [venta({ id: 'nuevo', hora: hace(0), ...nuevo }), venta({ id: 'viejo', ...viejo })];
  const indice = indiceDeVendidos(suyas, []);
  const [primero, segundo] = buscarTickets({ ventas: suyas, indice, clientes: [cliente()], consulta });
  expect([primero!.venta.id, puedeSerDeOtro(primero!, segundo)]).toEqual(['nuevo', puede]);
});

it('sin consulta, los más nuevos o los de ese día', () => {
  // With no words, a ticket scores 0 out of 0 and counts as complete, so the limit alone cuts the
  // list.
  expect(buscar('', { limite: 2 }).map((c) => c.venta.id)).toEqual(['pan', 'coca']);
  expect(buscar(' ', { dia: '2026-04-08' }).map((c) => c.venta.id)).toEqual(['mora con coca']);
});

it('describe el ticket', () => {
  // The hour may be a Date, an object with toDate or missing, and a missing one must give an empty
  // text.
  const cuando = (hora: unknown) => diaYHora({ hora }, formatearHora, HOY);
  expect([cuando(hace(0)), cuando({ toDate: () => hace(1) }), cuando(hace(36)), cuando(undefined)]).toEqual([
    'Hoy · 12:00 p.m.',
    'Ayer · 12:00 p.m.',
    '5 de marzo · 12:00 p.m.',
    '',
  ]);
  const pagos = (['tarjeta', 'efectivo', 'tarjeta'] as const).map((metodo) => ({ metodo, monto: 1 }));
  expect(metodosDeVentaTexto({ pagos })).toBe('Tarjeta y Efectivo');
});
