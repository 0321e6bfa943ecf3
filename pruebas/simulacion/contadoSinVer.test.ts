/*
 * Checks that a stock count made without knowing what another register did ends up as the real
 * stock, with no more loss recorded than there was. A helper sets up one product and two registers
 * on a test cloud, and wraps their actions so that simulated time moves on as they act. The
 * table's cases start with the second register offline; the shared body then reconnects it, lets
 * corrections settle and compares stock and losses, before and after restarting both. The
 * remaining tests cover sales that arrive late, lost acknowledgements and writes accepted in part.
 */
import 'fake-indexeddb/auto';
import { expect, test } from 'vitest';
import { iguales } from '../../src/base/iguales.ts';
import type { ExistenciaVista } from '../../src/base/tipos/existencias.ts';
import { evaluarConteo } from '../../src/reglas/existencias/conteos.ts';
import {
  decirLoQueSobro,
  leerReabasto,
  pedidoDeReabasto,
  reabastoVacio,
} from '../../src/reglas/proveedores/borradorDeReabasto.ts';
import { pagoVacio } from '../../src/reglas/proveedores/pagoReabasto.ts';
import { type Equipo, esperarA } from './equipo.ts';
import { apagar, nube, prender, tiendaId } from './tiendaDePrueba.ts';

const MINUTO_MS = 60_000;

type Tienda = Awaited<ReturnType<typeof abrirConArroz>>;

/** Hay 49 kg a $5, y dos cajas que los mueven. Entre una cosa y otra pasa un minuto. */
async function abrirConArroz(hay = 49) {
  const primera = await prender('ana');
  const { id } = primera.t().altaProducto({
    ...{ nombre: 'Arroz', stock: hay, categoria: 'abarrotes', unidad: 'kg', precio: 10, costo: 5 },
  })!;
  primera.t().abrirCaja(500);
  await primera.entregar();
  // The second register starts after the first has delivered, so the product and the open till are
  // already in the cloud for it.
  const equipos: Record<string, Equipo> = { ana: primera, luis: await prender('luis') };

  const pasar = (ms = MINUTO_MS) => {
    for (const { computadora } of Object.values(equipos)) computadora.pasar(ms);
  };
  const caja = (quien: string) => {
    // Looked up on every call, because seReinicia puts a new machine under the same name; a kept
    // reference would point at the one that was shut down.
    const equipo = () => equipos[quien] as Equipo;
    const t = () => equipo().t();
    const prod = () => t().getProducto(id)!;
    const ver = () => t().verExistencia(prod());
    // The action has already run when its result gets here. It must have been accepted, and the
    // minute that follows on all the clocks keeps successive actions apart in time.
    const hecho = (seHizo: unknown) => {
      expect(seHizo).toBeTruthy();
      pasar();
    };
    return {
      t,
      prod,
      /** Cuenta ahora, y lo guarda después. */
      empiezaAContar() {
        const vista = ver();
        pasar();
        return vista;
      },
      // Moves this register's clock alone, unlike pasar, which moves them all by the same amount.
      adelantaSuReloj: () => equipo().computadora.moverHora(60 * MINUTO_MS),
      seVa: () => equipo().ponerEnLinea(false),
      async vuelve() {
        await equipo().ponerEnLinea(true);
        await seVeLoMismo();
      },
      vende(cuantos: number, clienteId?: string) {
        t().agregar(prod(), cuantos);
        const monto = t().totales.subtotal;
        hecho(t().cobrar({ pagos: [{ metodo: clienteId ? 'fiado' : 'efectivo', monto }], clienteId }));
        t().ticketCobrado();
      },
      /** Ya recibió parte del pago: lo que contesta termina de cobrar. */
      empiezaACobrar(cuantos: number) {
        // The ticket is filled now but charged when the returned function is called, so the stock
        // can drop below the quantity on the ticket in between.
        t().agregar(prod(), cuantos);
        t().setCobroEnCurso(true);
        return () => {
          hecho(t().cobrar({ pagos: [{ metodo: 'efectivo', monto: t().totales.subtotal }] }));
          t().setCobroEnCurso(false);
          t().ticketCobrado();
        };
      },
      // The rice goes out as the replacement for another product, so its stock drops through a
      // return and no sale explains it.
      entregaACambio(cuantos: number) {
        const frijol = t().altaProducto({ nombre: 'Frijol', precio: 10 })!;
        const cambio = { tipoCambio: 'otro', cambioProductoId: id, cambioCantidad: cuantos };
        hecho(t().registrarDevolucion({ productoId: frijol.id, cantidad: 1, destino: 'cambio', ...cambio }));
      },
      tira: (cuantos: number) => hecho(t().registrarMerma(id, cuantos, 'Se mojó')),
      // With no vista the count is looked at and saved at the same moment. Passing an earlier one
      // keeps what the register showed when the counting began.
      cuenta(real: number, vista: ExistenciaVista = ver()) {
        const c = { ...evaluarConteo({ prod: prod(), tecleado: real, motivoId: 'faltante' }), vista };
        hecho(t().registrarConteos([{ prod: prod(), c: { ...c, problema: null } }], { accion: 'Arroz' }));
      },
      /** Dice cuánto sobró (null, nada) y se queda con la ventana abierta. */
      pesaLoQueSobra(sobrante: number | null) {
        // With 44 the answer is 'si' and '44'; with null it is 'no', and the empty text becomes
        // null.
        const sobro = {
          sobra: sobrante === null ? 'no' : 'si',
          sobrante: `${sobrante ?? ''}` || null,
        } as const;
        const pago = { ...pagoVacio(), generado: { on: true, monto: null } };
        // 10 kg for 50 is the same 5 per kilo as the opening cost, so losses are still worth 5 a
        // kilo afterwards.
        const llegaron = { ...reabastoVacio(), llego: '10', total: '50', pago };
        const escrito = { ...llegaron, ...decirLoQueSobro(llegaron, sobro, ver()) };
        pasar();
        // What was typed stays fixed in escrito, but the shop is read anew each time, so the
        // result takes in whatever arrived while the window was open.
        const leer = () =>
          leerReabasto(escrito, {
            ...t(),
            ...{ prod: prod(), cajaAbierta: true, enCaja: 500, ahora: equipo().computadora.ahora() },
          });
        return { leer, recibe10: () => hecho(t().recibirPedido(pedidoDeReabasto(prod(), escrito, leer()))) };
      },
      daDeBaja: () =>
        hecho(t().registrarBaja({ items: [{ prod: prod() }], destino: 'queda', ventana: 'Dar de baja' })),
      poneEnVenta: (real: number, vista = ver()) =>
        hecho(t().ponerEnVenta(t().bajas[0]!, {}, { real, vista })),
      async seReinicia(vez: number) {
        await apagar(equipo());
        equipos[quien] = await prender(quien, { vez });
      },
    };
  };

  /** Todo llegó a todas. */
  async function seVeLoMismo() {
    // Registers without a connection are left out; they could not catch up and the wait below
    // would not end.
    const cajas = Object.values(equipos).filter(({ enLinea }) => enLinea());
    for (const equipo of cajas) await equipo.entregar();
    const datos = ({ repo }: Equipo) => {
      const { productos, ventas, movimientos, conteos, mermas } = repo.leer().datos;
      return [productos, ventas, movimientos, conteos, mermas];
    };
    const lista = () =>
      cajas.every(({ repo }) => repo.alCorriente()) &&
      cajas.every((equipo) => iguales(datos(equipo), datos(cajas[0]!)));
    await esperarA(lista, 'que todas vean lo mismo');
  }
  /** Y cada una tuvo su rato para corregir. */
  async function seAcomoda() {
    // A correction is itself a change that the other registers must receive and may answer, hence
    // several rounds with three seconds of simulated time between them.
    for (let vuelta = 0; vuelta < 3; vuelta++) {
      await seVeLoMismo();
      pasar(3000);
    }
    await seVeLoMismo();
  }
  async function llegaOtra(quien: string) {
    // Joining equipos makes the newcomer's clock advance with the rest and includes it in the
    // comparison of seVeLoMismo.
    equipos[quien] = await prender(quien);
    return caja(quien);
  }
  return { id, ana: caja('ana'), luis: caja('luis'), llegaOtra, seVeLoMismo, seAcomoda };
}

/**
 * One row of the table: hay is the opening stock, 49 if absent, and queda the final one. merma is
 * money at cost, not kilos, and counts as 0 when absent.
 */
interface Caso {
  que: string;
  hay?: number;
  hacen(tienda: Tienda): Promise<void>;
  queda: number;
  /** Lo que de verdad se perdió. */
  merma?: number;
}

/** Lo primero que pasa es que Luis se queda sin internet. */
test.each<Caso>([
  {
    que: 'no faltaba nada',
    // Ana's register still says 49, so her 44 looks like 5 kg missing until the sale arrives and
    // explains them.
    async hacen({ ana, luis }) {
      luis.vende(5);
      ana.cuenta(44);
    },
    queda: 44,
  },
  {
    que: 'sí faltaban dos',
    // Her count looks 7 kg short, but 5 were sold: 49 - 5 - 42 leaves 2 really missing, and 2 x 5
    // = 10.
    async hacen({ ana, luis }) {
      luis.vende(5);
      ana.cuenta(42);
    },
    queda: 42,
    merma: 10,
  },
  {
    que: 'se vendió antes y después de contar',
    // The first sale is already inside the 44 she counted and must not be taken off again; the 3
    // kg sold afterwards must, giving 41.
    async hacen({ ana, luis }) {
      luis.vende(5);
      ana.cuenta(44);
      luis.vende(3);
    },
    queda: 41,
  },
  {
    que: 'no se había movido desde una versión que no anotaba la hora',
    async hacen({ id, ana, luis }) {
      const ruta = `tiendas/${tiendaId}/productos/${id}`;
      // The product is written back without these three marks. The new name is there so that the
      // wait below can tell when that copy has reached Ana.
      const { __hora, __llego, __lote, ...datos } = nube.leer(ruta)!;
      nube.escribir(ruta, { ...datos, nombre: 'Arroz de antes' });
      await esperarA(() => ana.prod().nombre === 'Arroz de antes', 'el arroz de antes');
      luis.vende(5);
      ana.cuenta(44);
    },
    queda: 44,
  },
  {
    que: 'contó una, y luego la otra',
    // Both find the same 2 kg missing, so the loss must be 10 and not 20.
    async hacen({ ana, luis }) {
      luis.vende(5);
      ana.cuenta(42);
      luis.cuenta(42);
    },
    queda: 42,
    merma: 10,
  },
  {
    que: 'dos lo corrigieron a la vez',
    // 49 - 5 - 3 = 41, but the two sales reach Ana separately: Eva reconnects here and Luis in the
    // shared body, so her count has to be corrected twice.
    async hacen({ ana, luis, llegaOtra }) {
      const eva = await llegaOtra('eva');
      await eva.seVa();
      luis.vende(5);
      eva.vende(3);
      ana.cuenta(41);
      await eva.vuelve();
    },
    queda: 41,
  },
  {
    que: 'la que contó se apagó, y luego contó otra vez',
    // Of the 49, 5 were sold and 43 remain at the second count, so 1 kg is lost. The restart falls
    // between two counts that both await the same unseen sale.
    async hacen({ ana, luis }) {
      luis.vende(5);
      ana.cuenta(44);
      await ana.seReinicia(2);
      ana.cuenta(43);
    },
    queda: 43,
    merma: 5,
  },
  {
    que: 'se tiró, se recibió y parecía cuadrar',
    // Ana's screen also says 49, so her count shows no difference, although 49 - 4 + 10 = 55
    // should be there.
    async hacen({ ana, luis }) {
      luis.tira(4);
      luis.pesaLoQueSobra(45).recibe10();
      ana.cuenta(49);
    },
    queda: 49,
    // Los 4 que tiró Luis, y 6 que faltaban.
    merma: 50,
  },
  {
    que: 'se vendió todo y llegó más: no quedaba nada',
    hay: 5,
    // The 5 sold explain the count of zero, and the 10 received later must survive the correction.
    async hacen({ ana, luis }) {
      luis.vende(5);
      ana.cuenta(0);
      luis.pesaLoQueSobra(null).recibe10();
    },
    queda: 10,
  },
  {
    que: 'se contó, se pesó al llegar más, y lo vendido se supo antes de guardar',
    async hacen({ ana, luis }) {
      luis.vende(5);
      ana.cuenta(44);
      const pesado = ana.pesaLoQueSobra(44);
      await luis.vuelve();
      // Luis's 5 kg became known after the weighing, yet the open draft must still give 44 + 10 =
      // 54 and no loss.
      expect(pesado.leer()).toMatchObject({ quedaran: 54, merma: 0 });
      pesado.recibe10();
    },
    queda: 54,
  },
  {
    que: 'se pesó al llegar más, se vendió otro poco, y todo se supo después',
    // The weighing already includes the first sale but not the second, which happens before the
    // delivery is saved: 44 - 2 + 10 = 52.
    async hacen({ ana, luis }) {
      luis.vende(5);
      const pesado = ana.pesaLoQueSobra(44);
      luis.vende(2);
      pesado.recibe10();
    },
    queda: 52,
  },
  {
    que: 'se entregó a cambio de otra cosa',
    async hacen({ ana, luis }) {
      luis.entregaACambio(2);
      ana.cuenta(47);
    },
    queda: 47,
  },
  {
    que: 'se cobró más de lo que decía el sistema, y se contó sin verlo',
    hay: 5,
    // Ana's sale leaves 3 in the system while Luis has 5 on an open ticket, which he charges
    // offline. The count of 1 comes last and stands, with no loss.
    async hacen({ ana, luis, seVeLoMismo }) {
      await luis.vuelve();
      const cobra = luis.empiezaACobrar(5);
      ana.vende(2);
      await seVeLoMismo();
      await luis.seVa();
      cobra();
      ana.cuenta(1);
    },
    queda: 1,
  },
  {
    que: 'se contó, y después se cobró más de lo que decía el sistema',
    hay: 5,
    // Here the count comes first: from 5, Ana sells 2 and Luis charges 5 with 3 left. The stock
    // must end at 0, not at -2.
    async hacen({ ana, luis, seVeLoMismo }) {
      await luis.vuelve();
      ana.cuenta(5);
      const cobra = luis.empiezaACobrar(5);
      ana.vende(2);
      await seVeLoMismo();
      cobra();
    },
    queda: 0,
  },
  {
    que: 'se contó otra vez en cuanto volvió el internet',
    // The second count comes before seAcomoda has given time for corrections; it must neither undo
    // them nor have the 5 kg taken off twice.
    async hacen({ ana, luis }) {
      luis.vende(5);
      ana.cuenta(44);
      await luis.vuelve();
      ana.cuenta(44);
    },
    queda: 44,
  },
  {
    que: 'lo que se empezó a contar antes se guardó al último',
    // Ana's view still says 49. Luis has already recorded the 5 missing kilos, 25 in money, and
    // saving her count last must not record them again.
    async hacen({ ana, luis }) {
      const alContar = ana.empiezaAContar();
      await luis.vuelve();
      luis.cuenta(44);
      ana.cuenta(44, alContar);
    },
    queda: 44,
    merma: 25,
  },
  {
    que: 'una tiene adelantado el reloj, y lo que contó la otra llegó después',
    // By the clocks, Ana's 49 is later than both of Luis's counts. His 46 must win all the same,
    // leaving 3 kg lost, 15 in money.
    async hacen({ ana, luis, seVeLoMismo }) {
      ana.adelantaSuReloj();
      ana.cuenta(49);
      await seVeLoMismo();
      luis.cuenta(49);
      await luis.vuelve();
      luis.cuenta(46);
    },
    queda: 46,
    merma: 15,
  },
  {
    que: 'volvió a la venta mientras se vendía',
    // The 49 were counted before Luis sold 2, so the product has to return to sale with 47 even
    // though it is saved after that sale arrives.
    async hacen({ ana, luis }) {
      ana.daDeBaja();
      const alContar = ana.empiezaAContar();
      luis.vende(2);
      await luis.vuelve();
      ana.poneEnVenta(49, alContar);
    },
    queda: 47,
  },
])('lo que se contó sin ver lo que hizo otra caja termina siendo lo que hay: $que', async (caso) => {
  const tienda = await abrirConArroz(caso.hay);
  const { ana, luis, seAcomoda } = tienda;
  await luis.seVa();
  await caso.hacen(tienda);
  await luis.vuelve();
  await seAcomoda();
  // Reading Ana alone is enough, since seAcomoda ends with the registers holding equal products
  // and losses.
  const como = () => [ana.prod().stock, ana.t().mermas.reduce((suma, { perdida }) => suma + perdida, 0)];
  expect(como()).toEqual([caso.queda, caso.merma ?? 0]);
  // Una sola vez: quien abre de nuevo lo vuelve a mirar todo.
  await ana.seReinicia(8);
  await luis.seReinicia(9);
  await seAcomoda();
  expect(como()).toEqual([caso.queda, caso.merma ?? 0]);
});

test.each([
  ['lo que ya se ve', false],
  ['lo que se veía antes', true],
])(
  'quien cuenta justo al volver el internet acierta aunque las ventas lleguen después: %s',
  async (_, antes) => {
    const { ana, luis, seVeLoMismo, seAcomoda } = await abrirConArroz();
    const clienteId = luis.t().altaCliente({ nombre: 'Rosa' })?.id;
    await seVeLoMismo();
    await ana.seVa();
    luis.vende(5, clienteId);
    // This view is from before reconnecting, when her register still showed 49.
    const alVolver = ana.empiezaAContar();
    let mandarVentas = () => {};
    const ventas = new Promise<void>((seguir) => {
      mandarVentas = seguir;
    });
    // Holds back just the routes ending in /ventas, so the stock of 44 reaches Ana before the sale
    // that explains it.
    nube.demorar((ruta) => (ruta.endsWith('/ventas') ? ventas : undefined));
    // Not awaited yet: it finishes when both registers match, which cannot happen until
    // mandarVentas releases the sales.
    const vuelve = ana.vuelve();
    await esperarA(() => ana.prod().stock === 44, 'lo que quedó');
    expect(ana.t().ventas).toEqual([]);
    ana.cuenta(44, antes ? alVolver : undefined);
    mandarVentas();
    await vuelve;
    await seAcomoda();
    expect([ana.prod().stock, ana.t().mermas]).toEqual([44, []]);

    // La venta se vuelve a escribir al pagarla, y no por eso acaba de llegar.
    luis.t().abonar(clienteId!, 20);
    await seAcomoda();
    await luis.seReinicia(2);
    await seAcomoda();
    expect(ana.t().ventas[0]?.cobrado).toBe(20);
    expect(ana.prod().stock).toBe(44);
  },
);

test('lo que se cuenta de algo que la nube guardó sin poder avisar se corrige con lo que hizo otra caja', async () => {
  const cajas = [await prender('ana'), await prender('luis')] as const;
  const [ana, luis] = cajas;
  const pasar = (ms = MINUTO_MS) => {
    for (const { computadora } of cajas) computadora.pasar(ms);
  };
  // The cloud keeps what it is sent but its answer is lost, so the next wait looks in the cloud
  // itself instead of waiting for Ana's delivery.
  nube.estorbar(() => ({ perder: true }));
  const { id } = ana.t().altaProducto({
    ...{ nombre: 'Arroz', stock: 49, categoria: 'abarrotes', unidad: 'kg', precio: 10, costo: 5 },
  })!;
  await esperarA(() => nube.leer(`tiendas/${tiendaId}/productos/${id}`) !== null, 'el arroz en la nube');
  await ana.ponerEnLinea(false);
  nube.estorbar();
  await esperarA(() => luis.t().getProducto(id) !== undefined, 'el arroz en la otra caja');
  pasar();
  luis.t().registrarMerma(id, 5, 'Se mojó');
  pasar();
  // Ana adjusts to 44 offline, without having seen the 5 kg Luis threw away, so to her register
  // they are simply missing.
  ana.t().ajustarExistencia(id, 44);
  await ana.ponerEnLinea(true);
  for (let vuelta = 0; vuelta < 4; vuelta++) {
    for (const equipo of cajas) await equipo.entregar();
    await esperarA(() => cajas.every(({ repo }) => repo.alCorriente()), 'las dos');
    pasar(3000);
  }
  for (const { t } of cajas) {
    expect(t().getProducto(id)?.stock).toBe(44);
    // Luis's loss must be the one that remains; a second entry would mean the same 5 kg were
    // written off twice.
    expect(t().mermas.map(({ motivo }) => motivo)).toEqual(['Se mojó']);
  }
});

test('si la nube recibe algo por partes, lo que movió el estante no llega después que la existencia', async () => {
  const { id, luis, seVeLoMismo } = await abrirConArroz();
  // Refusing the return alone splits the change: its movement and the new stock still get through.
  nube.permitir(({ escribe, ruta }) => !(escribe && ruta.includes('/devoluciones/')));
  luis.t().registrarDevolucion({ productoId: id, cantidad: 3, destino: 'stock' });
  await seVeLoMismo();
  nube.permitir();
  const llego = (ruta: string) => nube.leer<{ __hora: string }>(`tiendas/${tiendaId}/${ruta}`)!.__hora;
  const [{ id: renglon } = { id: '' }] = luis.t().movimientos;
  // If the stock arrived first, a register counting in between would see a changed figure with no
  // movement to account for it.
  expect(llego(`movimientos/${renglon}`) <= llego(`productos/${id}`)).toBe(true);
});
