/*
 * These tests drive the ticket rules through the request functions and compare each resulting
 * state with a compact string. A state holds one current ticket with its lines, a waiting list and
 * the ids in view, and most results feed the next call, so a wrong step shows up in the snapshots
 * that follow. The later cases cover the limit on waiting tickets, the block while a charge is
 * under way, and the rebuilding of saved tickets from damaged data.
 */
import { describe, expect, it } from 'vitest';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { EstadoTickets, LineaTicket } from '../../base/tipos/ventas.ts';
import {
  pedirEspera,
  pedirOcultar,
  pedirOtroTicket,
  pedirReemplazar,
  pedirRetomar,
  pedirSeleccionar,
  pedirTirar,
  type RespuestaDeTickets,
} from './pedirTickets.ts';
import { recuperarTickets, textoDeRecuperado } from './recuperarTickets.ts';
import { desecharTicket } from './tickets.ts';

/**
 * The line's uid equals the ticket id, so an assertion can tell whose lines ended up as current.
 */
const lineas = (de: string) => [{ uid: de, productoId: 'Pan', cantidad: 1 }] as LineaTicket[];
const peticion = (idNuevo: string, cobrando = false) => ({ ahora: 5, idNuevo, cobrando });
const solo: EstadoTickets = { ticket: { id: 'a', n: 1 }, lineas: lineas('a'), espera: [], pantalla: ['a'] };

/**
 * A refusal throws its own motivo, so an unexpected "no" fails the test with the reason in plain
 * sight.
 */
const estadoDe = (respuesta: RespuestaDeTickets): EstadoTickets => {
  if (!respuesta.ok) throw new Error(respuesta.motivo);
  return respuesta.estado;
};
/** "2:b* 1:a" — número e id de cada ticket; el asterisco es el actual y los corchetes, lo que está en pantalla. */
const foto = ({ ticket, espera, pantalla }: EstadoTickets) =>
  `${ticket.n}${ticket.id} [${pantalla}] ${espera.map((t) => `${t.n}${t.id}`).join(' ')}`.trim();

describe('tickets en espera', () => {
  it('aparta el actual, abre uno nuevo y regresa al primero', () => {
    const apartado = estadoDe(pedirEspera(solo, peticion('b')));
    // The new ticket gets 2 because the waiting one still holds 1.
    expect(foto(apartado)).toBe('2b [b] 1a');
    expect(apartado.lineas).toEqual([]);
    const retomado = estadoDe(pedirRetomar(apartado, null, peticion('c')));
    // Ticket b vanishes instead of waiting: it was empty and is no longer in view.
    expect(foto(retomado)).toBe('1a [a]');
    expect(retomado.lineas).toEqual(lineas('a'));
  });

  it('con dos en pantalla, apartar o tirar el actual deja al otro', () => {
    // A ticket just opened has no lines, so b is given some here; without them it would be dropped
    // as soon as it left the view.
    const dos = { ...estadoDe(pedirOtroTicket(solo, null, peticion('b'))), lineas: lineas('b') };
    expect(foto(dos)).toBe('2b [a,b] 1a');
    expect(foto(estadoDe(pedirSeleccionar(dos, 'a', peticion('c'))))).toBe('1a [a,b] 2b');
    expect(foto(estadoDe(pedirEspera(dos, peticion('c'))))).toBe('1a [a] 2b');
    expect(foto(estadoDe(pedirOcultar(dos, 'a', peticion('c'))))).toBe('2b [b] 1a');
    // c takes the place of a in the view, and its number is 3 because 1 and 2 are both waiting.
    expect(foto(estadoDe(pedirReemplazar(dos, 'a', null, peticion('c'))))).toBe('3c [c,b] 1a 2b');
    expect(foto(desecharTicket(dos, 'b', { ahora: 5 }))).toBe('1a [a]');
    // Once b is the only ticket left, its number goes back from 2 to 1.
    expect(foto(estadoDe(pedirTirar(dos, 'a', peticion('c'))))).toBe('1b [b]');
  });

  it('caben cinco; el sexto se queda donde está', () => {
    let estado = solo;
    // After the loop a to e are waiting, numbered 1 to 5, and f is current with lines.
    for (const id of ['b', 'c', 'd', 'e', 'f']) {
      estado = { ...estadoDe(pedirEspera(estado, peticion(id))), lineas: lineas(id) };
    }
    const yaNoCaben = { ok: false, motivo: 'Ya hay 5 tickets en espera. Retoma o descarta uno primero.' };
    expect(pedirEspera(estado, peticion('g'))).toEqual(yaNoCaben);
    expect(pedirReemplazar(estado, 'f', null, peticion('g'))).toEqual(yaNoCaben);
    // Retaking still works at the limit because it is a swap: b leaves the waiting list and f
    // enters it, so the count stays at five.
    expect(foto(estadoDe(pedirRetomar(estado, 'b', peticion('g'))))).toBe('2b [b] 1a 3c 4d 5e 6f');
  });

  it('a medio cobro no se mueven, pero el cobrado sí se cierra', () => {
    const estado = estadoDe(pedirOtroTicket(solo, null, peticion('b')));
    const cobrando = peticion('c', true);
    const respuestas = [
      pedirEspera(solo, cobrando),
      pedirRetomar(estado, 'a', cobrando),
      pedirSeleccionar(estado, 'a', cobrando),
      pedirOtroTicket(solo, null, cobrando),
      pedirReemplazar(estado, 'a', null, cobrando),
      pedirOcultar(estado, 'a', cobrando),
      pedirTirar(estado, 'a', cobrando),
    ];
    for (const respuesta of respuestas) {
      expect(respuesta).toMatchObject({
        ok: false,
        motivo: expect.stringMatching(/^Termina el cobro antes de /),
      });
    }
    // desecharTicket is called directly, without the request layer that refuses during a charge.
    expect(desecharTicket(solo, 'a', { ahora: 5 })).toEqual({ ...solo, lineas: [] });
    // With an empty ticket the answer speaks of the emptiness, even though a charge is flagged.
    expect(pedirEspera({ ...solo, lineas: [] }, cobrando)).toMatchObject({
      motivo: expect.stringMatching(/vacío/),
    });
  });
});

it('al volver solo quedan los renglones que la tienda puede surtir', () => {
  // Stock is 3: a takes 2 and e takes 1, which leaves nothing for the 2 of b or the 1 of f.
  const buscar = (id: string) => (id === 'Pan' ? ({ id, stock: 3 } as Producto) : undefined);
  const l = (uid: unknown, cantidad: unknown, productoId = 'Pan') => ({ uid, productoId, cantidad });
  const estado = recuperarTickets(
    {
      carrito: [l('a', 2), l('b', 2), l('c', 1, 'Nada'), l(7, 1), l('d', 'x'), null],
      espera: [
        { id: 'x', n: 1, desde: 9, lineas: [l('e', 1)] },
        { lineas: [l('f', 1)] },
        // Ya se cobró: ni vuelve ni aparta existencia.
        { lineas: [l('l_g', 0.5), l('h', 0.5)] },
        'basura',
      ],
    },
    { buscar, hayVenta: (id) => id === 'v_g', ahora: 5, nuevoId: (prefijo) => `${prefijo}_1` },
  );
  expect(estado.lineas.map((x) => x.uid)).toEqual(['a']);
  // The waiting ticket keeps its 1, so the recovered current one, with its fresh id, becomes 2.
  expect(foto(estado)).toBe('2tk_1 [tk_1] 1x');
  expect(textoDeRecuperado(estado)).toBe(
    'Recuperé el ticket que estaba abierto (1 producto) y 1 en espera de antes de que se cerrara Tarvi. Revísalo antes de cobrar.',
  );
  expect(textoDeRecuperado({ lineas: [], espera: [] })).toBeNull();
});
