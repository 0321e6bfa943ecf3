/*
 * Opens a whole repository with no internet and checks what it shows, sets aside or writes when
 * documents reach it by different ways. `abrirCaja` plays the other side of the oido: it answers
 * each question from the records in `hay`, and a collection set to null stays unanswered until the
 * test calls `llegar`. The tests then compare the published data with the ids set aside and the
 * writes waiting in the salida. Answers are published on timers, so a test that sends something
 * later has to wait for it with `vi.waitFor`.
 */
import type { Firestore } from '@firebase/firestore/lite';
import { expect, test, vi } from 'vitest';
import { COLECCIONES_LISTA } from '../../base/colecciones.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDeNube } from '../nucleo/fuente.ts';
import type { DocumentoEscuchado, Pedido } from '../oyente/mensajes.ts';
import { crearOido } from '../oyente/oido.ts';
import { crearTienda } from '../tienda/tienda.ts';
import type { Lote } from './diario.ts';
import type { Retrato } from './foto.ts';
import { crearRepositorio } from './nube.ts';
import { Salida } from './salida.ts';
import type { Alrededores } from './tipos.ts';

const HOY = new Date(2026, 11, 21, 10);

type Registro = Record<string, unknown>;

/**
 * `hora` is 1 unless given, so a test that passes 2 sends something later than what the till
 * opened with.
 */
const documento = (id: string, valor: Registro, hora = 1): DocumentoEscuchado => ({
  id,
  valor: { ...valor },
  orden: 0,
  hora,
  lote: undefined,
  seFue: false,
});

/** Una caja sin internet a la que se le dice a mano lo que llega. De lo que es null todavía no se le contesta. */
async function abrirCaja(
  hay: Partial<Record<Coleccion, readonly Registro[] | null>>,
  { lotes = [], ...alrededores }: { lotes?: Lote[] } & Partial<Alrededores> = {},
) {
  const preguntas = new Map<string, number>();
  // The answer waits for a microtask, so it never arrives inside the very call that asked.
  const { oido, recibir } = crearOido((pedido) => queueMicrotask(() => contestar(pedido)));
  const llega = (id: number, documentos: DocumentoEscuchado[], sigue = false) =>
    recibir(() => ({
      tipo: 'llego',
      partes: [{ id, documentos, deLaNube: false, esLaUltima: true }],
      sigue,
    }));
  function contestar(pedido: Pedido): void {
    if (pedido.tipo === 'dejar') return;
    const { ruta, donde = [] } = pedido.pregunta;
    // The third step of the path is the collection and the fourth, if there is one, a single
    // document: `a/t1/ventas/v1` gives ventas and v1. A record without an id, like the caja, goes
    // by `actual`.
    const [, , campo = '', uno] = ruta.split('/');
    const todos =
      campo === 'entorno'
        ? [documento('estado', { iniciado: true })]
        : (hay[campo as Coleccion] ?? []).map((valor) => documento(String(valor.id ?? 'actual'), valor));
    const documentos = todos.filter(({ id }) => !uno || id === uno);
    // A single reading is answered at once even when the collection is null, in that case with no
    // documents; only listening is left waiting.
    if (pedido.tipo === 'leer') {
      recibir(() => ({ tipo: 'leido', id: pedido.id, respuesta: { documentos, deLaNube: false } }));
      return;
    }
    // Keeps the last question asked for each collection, which is the one `llegar` answers later.
    preguntas.set(campo, pedido.id);
    // Las ventas se preguntan de dos maneras; con una basta.
    if (donde.some(([cual]) => cual === 'fiado')) llega(pedido.id, []);
    else if (hay[campo as Coleccion] !== null) llega(pedido.id, documentos);
  }

  const conexion = { enLinea: () => false, alCambiar: () => () => {} };
  // With the connection always down, what is written stays on its way and a test can read it
  // there. The diary gives back the lotes of the test and keeps nothing new.
  const salida = new Salida({
    db: {} as Firestore,
    tiendaId: 't1',
    conexion,
    ahora: () => HOY.getTime(),
    alSaberLaHora() {},
    diario: { leer: async () => lotes, guardar: async () => {} },
  });
  const apartados: string[] = [];
  // What a test passes in `alrededores` goes last and replaces the defaults, such as
  // `ventasPorRevisar`. Because `recibidas` says it has had every collection, answers from the
  // local copy are enough to open.
  const repo = crearRepositorio('t1', {} as ConfigTienda, oido, {
    conexion,
    salida,
    ahora: () => HOY.getTime(),
    recibidas: { tiene: () => true, anotar() {}, copia: () => 'la de siempre' },
    ventasPorRevisar: [],
    guardarRechazadas() {},
    apartar: (campo, id) => void apartados.push(`${campo}/${id}`),
    ...alrededores,
  });
  // The till counts as open when it has stopped loading and lacks exactly the collections left at
  // null, no more and no fewer.
  const tardan = Object.keys(hay).filter((campo) => hay[campo as Coleccion] === null);
  const abierta = () => expect(repo.leer()).toMatchObject({ cargando: false, faltan: new Set(tardan) });
  await vi.waitFor(abierta, { timeout: 15_000 });
  return {
    repo,
    salida,
    apartados,
    ids: (campo: 'productos' | 'ventas') => repo.leer().datos[campo].map(({ id }) => id),
    llegar: (campo: Coleccion, ...documentos: DocumentoEscuchado[]) =>
      llega(preguntas.get(campo) as number, documentos),
    /** Con algo más que la nube mandó junto y todavía no llega: no se muestra hasta tenerlo todo. */
    async llegarAMedias(campo: Coleccion, ...documentos: DocumentoEscuchado[]) {
      // `sigue` announces more of the same answer, so publishing is put off until another aviso
      // arrives without it.
      llega(preguntas.get(campo) as number, documentos, true);
      await vi.waitFor(() => expect(oido.aMedias()).toBe(true));
    },
  };
}

test('lo que otra caja vendió se sigue viendo aunque aquí se venda antes de que la pantalla lo muestre', async () => {
  const arroz = { id: 'arroz', nombre: 'Arroz', stock: 10 };
  const { repo, llegar, llegarAMedias } = await abrirCaja({ productos: [arroz] });
  const stock = () => repo.leer().datos.productos[0]?.stock;
  await llegarAMedias('productos', documento('arroz', { ...arroz, stock: 7 }, 2));
  expect(stock()).toBe(10);
  // The list given here still says 10, so the sale leaves 9 in it, while 7 has already arrived.
  // The result has to be 6, that is 7 less the one sold here: keeping the 9 would lose the three
  // sold at the other till.
  repo.cambiar('productos', (lista) => lista.map((p) => ({ ...p, stock: p.stock - 1 })));
  llegar('ventas');
  await vi.waitFor(() => expect(stock()).toBe(6));
  repo.cerrar();
});

test.each([
  ['abierto con su reloj', -60_000],
  ['abierto por otra caja, con el reloj adelantado', 10 * 60_000],
])('un turno %s se suma cuando ya se sabe de las ventas, aunque no haya', async (_, ms) => {
  // One shift starts a minute before the till's clock, at 9:59, and the other ten minutes after
  // it, at 10:10.
  const desde = new Date(HOY.getTime() + ms);
  const { repo, llegar } = await abrirCaja({ caja: [{ abierta: true, fondo: 500, desde }], ventas: null });
  const { valor } = crearTienda(crearFuenteDeNube(repo), crearComputadoraDePrueba({ ahora: HOY }));
  // While ventas has not answered, the shift is not added up and closing gives null instead of a
  // difference worked out without its sales.
  expect([valor().turnoSumado, valor().cerrarCaja(500)]).toEqual([false, null]);
  // An empty answer is enough: with no sales, the 500 counted equals the 500 of the fondo and the
  // difference is 0.
  llegar('ventas');
  await vi.waitFor(() => expect(valor().cerrarCaja(500)).toMatchObject({ diferencia: 0 }));
  repo.cerrar();
});

/**
 * Carries both `fecha` and `hora`, so the same list serves records that date their entries by
 * either one.
 */
const UNA = [{ fecha: HOY, hora: HOY }];
/** Aquello sin lo que un registro no se puede leer, y lo que puede faltarle pero no ser otra cosa. */
const REGISTROS: Partial<Record<Coleccion, readonly [indispensable: Registro, opcional?: Registro]>> = {
  productos: [{ nombre: 'Arroz' }],
  clientes: [{ nombre: 'Rosa', movimientos: UNA }],
  categorias: [{ nombre: 'Abarrotes' }, { subs: ['Granos'] }],
  solicitudes: [{ menciones: [HOY] }],
  ventas: [
    { hora: HOY, lineas: [{}], pagos: [{}] },
    { cobros: UNA, sesion: HOY },
  ],
  mermas: [{ hora: HOY }],
  cancelaciones: [{ hora: HOY }],
  devoluciones: [{ hora: HOY }, { efecto: [{}], plan: {}, sesion: HOY }],
  gastos: [{ fechaRegistro: HOY }, { fechaInicio: HOY, pausas: [{ desde: HOY, hasta: null }] }],
  ingresos: [{ fechaRegistro: HOY }, { fechaInicio: HOY, pausas: [{ desde: HOY, hasta: null }] }],
  proveedores: [{ nombre: 'Bimbo' }],
  recepciones: [
    { fecha: HOY, fechaLimitePago: HOY },
    { abonos: UNA, ajustes: UNA },
  ],
  movimientos: [{ fecha: HOY }],
  cortes: [{ hasta: HOY }, { desde: HOY, movimientos: UNA, conteos: UNA }],
  movsCaja: [{ hora: HOY }, { sesion: HOY }],
  eventosAcceso: [{ hora: HOY }],
  sesiones: [{ entrada: HOY }, { salida: HOY }],
  intercambios: [{}, { plan: {}, cobros: [{}] }],
  promociones: [{ compra: [{}], premio: {}, tope: {}, cuando: { horario: {} } }],
  bajas: [{ salidas: [{}] }, { foto: {} }],
  devolucionesProveedor: [{ renglones: [{}] }],
  historialCambios: [{ renglones: [{}] }],
  restauraciones: [{ copia: HOY, empezo: HOY, avance: HOY }, { termino: HOY }],
};

test('un registro que no se puede leer se aparta, y la tienda abre con todo lo demás', async () => {
  const hay: Partial<Record<Coleccion, Registro[]>> = {};
  const seVen: string[] = [];
  const seApartan: string[] = [];
  for (const [campo, [indispensable, opcional = {}]] of Object.entries(REGISTROS)) {
    const sano: Registro = { ...indispensable, ...opcional };
    const poner = (id: string, cambio: Registro, donde: string[]) => {
      hay[campo as Coleccion] = [...(hay[campo as Coleccion] ?? []), { ...sano, ...cambio, id }];
      donde.push(`${campo}/${id}`);
    };
    poner('sano', {}, seVen);
    // Each field gives two damaged records, one without it and one with another type. For
    // categorias, `sano` and `sin subs` are seen, while `sin nombre` and the two of another type
    // are set aside.
    for (const nombre in sano) {
      poner(`sin ${nombre}`, { [nombre]: undefined }, nombre in indispensable ? seApartan : seVen);
      // The replacement must differ in type from the healthy value: a text becomes 5, and anything
      // else becomes the text `x`.
      poner(`${nombre} es otra cosa`, { [nombre]: typeof sano[nombre] === 'string' ? 5 : 'x' }, seApartan);
    }
  }
  const { repo, apartados } = await abrirCaja(hay);
  const { datos } = repo.leer();
  const vistos = COLECCIONES_LISTA.flatMap((campo) => datos[campo].map(({ id }) => `${campo}/${id}`));
  // Both sides are sorted because only which records appear matters, not their order.
  expect(vistos.sort()).toEqual(seVen.sort());
  expect(apartados.sort()).toEqual(seApartan.sort());
  repo.cerrar();
});

test('lo apartado se queda en la nube como está, y se ve cuando alguien lo arregla', async () => {
  const mala = { id: 'mala', lineas: [], pagos: [] };
  const { repo, salida, ids, llegar } = await abrirCaja({
    ventas: [mala, { ...mala, id: 'buena', hora: HOY }],
    caja: [{ abierta: true, desde: 'ayer' }],
  });
  // An opening date that is text makes the caja unreadable, so it shows as closed even though the
  // record says `abierta`.
  expect(repo.leer().datos.caja.abierta).toBe(false);
  // The new list leaves out buena, which was visible, so its removal is written along with the
  // creation of nueva. The one set aside was not in the list either, but its absence must not be
  // taken as a deletion.
  repo.cambiar('ventas', () => [{ ...mala, id: 'nueva', hora: HOY } as unknown as Venta]);
  await repo.guardado();
  const escritas = salida.enCamino().flatMap(({ escrituras }) => escrituras.map(({ id }) => id));
  expect(escritas.sort()).toEqual(['buena', 'nueva']);
  llegar('ventas', documento('mala', { ...mala, hora: HOY }, 2));
  await vi.waitFor(() => expect(ids('ventas')).toContain('mala'));
  repo.cerrar();
});

test('tampoco entra por la foto, por un ticket que se quedó abierto ni por el diario', async () => {
  // Each way in gets a record lacking something indispensable: the foto a product without a name,
  // the open ticket a sale with only its id, and the diary the creation of another sale like that.
  const malos: Retrato[] = [{ id: 'sin nombre', valor: { id: 'sin nombre' }, orden: 0, hora: 1 }];
  const { repo, ids } = await abrirCaja(
    { ventas: [{ id: 'abierta' }] },
    {
      foto: { hay: async () => true, leer: async () => malos, actualizar() {} },
      ventasPorRevisar: ['abierta'],
      lotes: [
        {
          clave: '1',
          sellos: [],
          escrituras: [
            { campo: 'ventas', id: 'v1', orden: 0, operacion: { tipo: 'crear', datos: { id: 'v1' } } },
          ],
        },
      ],
    },
  );
  expect([...ids('productos'), ...ids('ventas')]).toEqual([]);
  // Changing the list afterwards must still work and must not bring back the product left out.
  repo.cambiar('productos', () => [{ id: 'pan', nombre: 'Pan' } as Producto]);
  expect(ids('productos')).toEqual(['pan']);
  repo.cerrar();
});
