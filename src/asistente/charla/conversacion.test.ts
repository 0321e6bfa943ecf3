/*
 * Tests a conversation from the outside, with the model replaced by a list of prepared answers.
 * The helper conversar builds it with fake dependencies and returns it with the requests sent, the
 * orders dispatched and the texts shown. Each test sends text, waits for the turn to finish and
 * checks those records. Pending navigation and the tiendaCompleta flag live outside the
 * conversation, so they are put back between tests.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { asistenteIA } from '../../state/ia/asistenteIA.ts';
import type { AccionIA, FalloIA, PeticionChat, RespuestaIA } from '../../state/ia/tipos.ts';
import { navegacionPendiente, terminarNavegacion } from '../../state/navegacion/navegacion.ts';
import { rechazoPorRegla } from '../despachador/abrirFlujo.ts';
import type { ResultadoDespacho } from '../despachador/tipos.ts';
import { crearConversacion } from './conversacion.ts';
import { dichoReciente, nuevoMensaje } from './mensajes.ts';

const accion = (herramienta: string) => ({ herramienta, argumentos: {}, id: null });
/**
 * The spread goes first so that motivo, flujo and previo replace what the rejection brought. As
 * the default result of despachar, it is what halts a run of orders in the queue test.
 */
const GUIADO = {
  ...rechazoPorRegla('Te abro…'),
  motivo: 'guiado',
  flujo: 'x',
  previo: {},
} as ResultadoDespacho;
const LLEVAR: ResultadoDespacho = {
  ok: true,
  motivo: null,
  mensaje: 'Te llevo a Inventario.',
  destino: { modulo: 'inventario', etiqueta: 'Inventario' },
  opciones: [],
  navegar: true,
};

// Pending navigation is module state: without this, a destination left by one test would still be
// there in the next.
beforeEach(() => terminarNavegacion());
afterEach(() => vi.restoreAllMocks());

/**
 * Read each time the conversation asks for the summary, not when it is built; false makes that
 * summary null.
 */
let tiendaCompleta = true;

/** Una conversación en la que el modelo contesta esto, una respuesta por petición. */
function conversar(...respuestas: (Partial<Record<keyof RespuestaIA, unknown>> | FalloIA)[]) {
  const peticiones: PeticionChat[] = [];
  vi.spyOn(asistenteIA, 'chatear').mockImplementation(async (peticion) => {
    peticiones.push(peticion);
    // Answers are used up in order. The spread comes after ok: true, so a prepared failure keeps
    // its own ok: false, and once the list runs out the answer is a bare ok: true.
    return { ok: true, ...respuestas.shift() } as RespuestaIA;
  });
  const despachar = vi.fn((_: AccionIA) => GUIADO);
  const anotarUso = vi.fn();
  const charla = crearConversacion({
    despachar,
    anotarUso,
    leerResumen: async () => (tiendaCompleta ? {} : null),
    consultar: async () => ({ debe: 412 }),
    mientrasContesta: () => {},
    longitud: () => 'normal',
  });
  const { estado } = charla;
  return {
    ...charla,
    peticiones,
    despachar,
    anotarUso,
    // Reads the state at the moment of the call, so it can be used again after each turn.
    dichos: () => estado.ahora().mensajes.map(({ texto }) => texto),
    pedidas: () => despachar.mock.calls.map(([{ herramienta }]) => herramienta),
  };
}

it('la cifra de algo que ya se hizo no vale para otra cosa, y a quién se nombró sí', () => {
  const mensajes = [
    nuevoMensaje('usuario', 'María me abonó 300'),
    nuevoMensaje('asistente', 'Registré $300.00 de María.', { aplicado: true }),
    nuevoMensaje('usuario', 'y Juan también me abonó'),
  ];
  const { todo, sinHacer } = dichoReciente(mensajes);
  expect([todo, sinHacer]).toEqual(['María me abonó 300 y Juan también me abonó', 'y Juan también me abonó']);
});

it('un sí breve manda otra vez la pregunta que esperaba, y en pantalla sigue siendo un sí', async () => {
  const charla = conversar({ texto: '¿Te lo digo?', motivoFin: 'confirmar_externo' }, { texto: 'Soleado' });
  await charla.enviarTexto('¿Cómo está el clima?');
  // The spaces are trimmed for the screen, where Sí. appears, but the request carries the earlier
  // question as its last message, now with externoAutorizado true.
  await charla.enviarTexto(' Sí. ');
  expect(charla.dichos()).toEqual(['¿Cómo está el clima?', '¿Te lo digo?', 'Sí.', 'Soleado']);
  expect(charla.peticiones[1]).toMatchObject({ externoAutorizado: true });
  expect(charla.peticiones[1]?.mensajes.at(-1)?.texto).toBe('¿Cómo está el clima?');
});

it('si la tienda no termina de llegar lo dice, y no pregunta con cifras a medias', async () => {
  tiendaCompleta = false;
  // Registered before the checks so the flag is restored even if one of them fails.
  onTestFinished(() => {
    tiendaCompleta = true;
  });
  const charla = conversar();
  await charla.enviarTexto('¿Cuánto vendí hoy?');
  expect(charla.dichos().at(-1)).toContain('todavía están llegando');
  expect(charla.peticiones).toEqual([]);
});

it('otra pregunta en vez del sí no autoriza nada', async () => {
  const charla = conversar(
    { texto: '¿Te lo digo?', motivoFin: 'confirmar_externo' },
    { texto: 'a' },
    { texto: 'b' },
  );
  // The permission lasts one turn. The second message spends it without granting it, so the final
  // sí answers a plain a and travels as ordinary text.
  for (const texto of ['¿El clima?', 'mejor dime cuánto vendí', 'sí']) await charla.enviarTexto(texto);
  expect(charla.peticiones.map((p) => [p.externoAutorizado, p.mensajes.at(-1)?.texto])).toEqual([
    [false, '¿El clima?'],
    [false, 'mejor dime cuánto vendí'],
    [false, 'sí'],
  ]);
});

it('lo que el modelo pide consultar vuelve con la misma pregunta, una sola vez', async () => {
  const consulta = { nombre: 'consultar_movimientos_entidad', argumentos: { nombre: 'Mari' } };
  // The second answer asks for a lookup again but also brings text. The text is shown and no third
  // request goes out, while the costs 1 and 2 are noted separately.
  const otra = { tipo: 'requiere_consulta', consulta, texto: 'Debe $412.' };
  const charla = conversar({ tipo: 'requiere_consulta', consulta, costo: 1 }, { ...otra, costo: 2 });
  await charla.enviarTexto('¿Cuánto debe Mari?');
  expect(charla.peticiones[1]?.consultaResuelta).toEqual({ ...consulta, resultado: { debe: 412 } });
  expect(charla.dichos().at(-1)).toBe('Debe $412.');
  expect(charla.anotarUso.mock.calls).toEqual([[1], [2]]);
});

it('de varias órdenes se hacen cuatro, y cada tarea espera a la anterior', async () => {
  const ordenesExtra = ['b', 'c', 'd', 'e', 'f'].map(accion);
  const charla = conversar({ texto: 'no se lee', accion: accion('a'), ordenesExtra });
  // Order a is rejected, b navigates and c falls back to the guided default. A rejection and a
  // navigation let the queue go on; the guided task stops it.
  charla.despachar.mockReturnValueOnce(rechazoPorRegla('No se puede')).mockReturnValueOnce(LLEVAR);
  await charla.enviarTexto('haz varias cosas');
  expect(charla.pedidas()).toEqual(['a', 'b', 'c']);
  expect(charla.dichos()).toEqual(['haz varias cosas', 'No se puede', 'Te llevo a Inventario.', 'Te abro…']);
  expect(navegacionPendiente()).toMatchObject({ modulo: 'inventario' });
  // Six orders came in and four are kept: a, b and c have run, d waits for this first call, and e
  // and f are dropped, so the second call finds nothing.
  expect([charla.avanzarCola(), charla.avanzarCola()]).toEqual([true, false]);
  expect(charla.pedidas().at(-1)).toBe('d');
});

it.each<[string, Parameters<typeof conversar>[0], string]>([
  ['un fallo', { ok: false, codigo: 'x', error: 'Revisa tu internet.' }, 'Revisa tu internet.'],
  ['un texto que no es texto', { texto: { a: 1 }, mesa: { piezas: 'x' }, accion: [] }, 'No pude contestar.'],
  ['nada', {}, 'No pude contestar.'],
])('%s se dice y la conversación sigue', async (_, respuesta, frase) => {
  const charla = conversar(respuesta, { texto: 'ya' });
  await charla.enviarTexto('hola');
  // Whatever shape the bad answer has, ocupado must go back to false, or the next question could
  // not be sent.
  expect(charla.estado.ahora()).toMatchObject({ ocupado: false, fase: null });
  expect(charla.estado.ahora().mensajes.at(-1)).toMatchObject({ texto: frase, fallo: true });
  await charla.enviarTexto('¿y ahora?');
  expect(charla.dichos().at(-1)).toBe('ya');
});

it('los adornos con que escribe el modelo no se ven, y su tabla se arma igual', async () => {
  const texto =
    '## Hoy\n\nVan **$120.00**, de la tarjeta ****1234.\n\n# | **Producto**\n--- | ---\n1 | **Coca**';
  const mesa = { titulo: '**Hoy**', piezas: [{ tipo: 'nota', texto: '### Ojo con el **fiado**' }] };
  const charla = conversar({ texto }, { mesa });
  await charla.enviarTexto('tabla');
  // The asterisks before 1234 are not a bold pair and survive, while the heading marks and real
  // bold go. The table leaves the message and opens separately, keeping # as a column name.
  expect(charla.dichos().at(-1)).toBe('Hoy\n\nVan $120.00, de la tarjeta ****1234.');
  expect(charla.estado.ahora().tablaAbierta?.tabla).toEqual({
    columnas: ['#', 'Producto'],
    filas: [['1', 'Coca']],
  });
  await charla.enviarTexto('mesa');
  expect(charla.estado.ahora().mesaAbierta).toMatchObject({
    titulo: 'Hoy',
    piezas: [{ tipo: 'nota', texto: 'Ojo con el fiado' }],
  });
});

it('una mesa toma el lugar de la tabla, y la tabla el de la mesa', async () => {
  // Of three pieces one survives: the note whose text is an object and the null are dropped, and
  // cifras stays without its invalid vista.
  const mesa = { titulo: 'Hoy', piezas: [{ tipo: 'nota', texto: {} }, { tipo: 'cifras', vista: {} }, null] };
  const tabla = { texto: '| a | b |\n| c | d |' };
  const charla = conversar(tabla, { mesa }, tabla);
  const abierto = () => [
    charla.estado.ahora().tablaAbierta?.titulo,
    charla.estado.ahora().mesaAbierta?.piezas,
  ];
  await charla.enviarTexto('tabla');
  expect(abierto()).toEqual(['As · 1', undefined]);
  await charla.enviarTexto('mesa');
  expect(abierto()).toEqual([undefined, [{ tipo: 'cifras' }]]);
  expect(charla.dichos().at(-1)).toBe('Te lo dejé a la izquierda: Hoy.');
  await charla.enviarTexto('tabla');
  expect(abierto()).toEqual(['As · 1', undefined]);
});

it('lo que llega cuando la persona ya salió solo anota lo que costó', async () => {
  const charla = conversar({ accion: accion('abrir_pantalla'), ordenesExtra: [accion('b')], costo: 3 });
  const pregunta = charla.enviarTexto('llévame');
  // One microtask lets the turn get under way, so terminar lands in the middle of it, before the
  // answer has been handled.
  await Promise.resolve();
  charla.terminar();
  await pregunta;
  expect(charla.anotarUso).toHaveBeenCalledWith(3);
  expect(charla.despachar).not.toHaveBeenCalled();
  // The extra order b must not remain queued either, or it could run after the person has left.
  expect(charla.avanzarCola()).toBe(false);
});
