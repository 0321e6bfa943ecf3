import 'fake-indexeddb/auto';
import { expect, test } from 'vitest';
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

interface Caso {
  que: string;
  /** Antes de que se cuente, y después. */
  vende: readonly [antes: number, despues: number];
  cuenta: number;
  /** Ana, que contó, se apaga antes de que lleguen las ventas de Luis. */
  apagada?: boolean;
  /** Luis también contó, después que Ana. */
  otroCuenta?: number;
  /** El arroz es de una versión que no anotaba cuándo se escribía. */
  deAntes?: boolean;
  queda: number;
  merma?: number;
}

/** Hay 49 a $5 cada uno, y dos cajas que los venden. */
async function abrirConArroz(deAntes = false) {
  const ana = await prender('ana');
  const { id } = ana.t().altaProducto({
    ...{ nombre: 'Arroz', stock: 49, categoria: 'abarrotes', unidad: 'kg', precio: 10, costo: 5 },
  })!;
  ana.t().abrirCaja(500);
  await ana.entregar();
  if (deAntes) {
    const ruta = `tiendas/${tiendaId}/productos/${id}`;
    const { __hora, __llego, __lote, ...datos } = nube.leer(ruta)!;
    nube.escribir(ruta, { ...datos, nombre: 'Arroz de antes' });
    await esperarA(() => ana.t().getProducto(id)?.nombre === 'Arroz de antes', 'el arroz de antes');
  }
  const luis = await prender('luis');
  const vender = (cuantos: number, fia: { clienteId?: string | undefined } = {}) => {
    if (cuantos === 0) return;
    luis.t().agregar(luis.t().getProducto(id)!, cuantos);
    const monto = luis.t().totales.subtotal;
    luis.t().cobrar({ pagos: [{ metodo: fia.clienteId ? 'fiado' : 'efectivo', monto }], ...fia });
    luis.t().ticketCobrado();
  };
  return { ana, luis, id, vender };
}

test.each<Caso>([
  { que: 'no faltaba nada', vende: [5, 0], cuenta: 44, queda: 44 },
  { que: 'la que contó se apagó', vende: [5, 0], cuenta: 44, apagada: true, queda: 44 },
  { que: 'sí faltaban dos', vende: [5, 0], cuenta: 42, queda: 42, merma: 10 },
  { que: 'se vendió después de contar', vende: [0, 5], cuenta: 44, queda: 39, merma: 25 },
  { que: 'se vendió antes y después', vende: [5, 3], cuenta: 44, queda: 41 },
  {
    que: 'no se había movido desde la versión anterior',
    vende: [5, 0],
    cuenta: 44,
    deAntes: true,
    queda: 44,
  },
  { que: 'otra caja lo contó al último', vende: [5, 0], cuenta: 44, otroCuenta: 44, queda: 39, merma: 25 },
])('lo que se contó sin ver lo vendido en otra caja se corrige al llegar: $que', async (caso) => {
  const abierta = await abrirConArroz(caso.deAntes);
  const { luis, id, vender } = abierta;
  let { ana } = abierta;
  await luis.ponerEnLinea(false);
  const pasar = (ms: number) => {
    for (const { medio } of [ana, luis]) medio.pasar(ms);
  };

  pasar(MINUTO_MS);
  vender(caso.vende[0]);
  pasar(MINUTO_MS);
  const prod = ana.t().getProducto(id)!;
  const vista = ana.t().verExistencia(prod);
  const c = { ...evaluarConteo({ prod, tecleado: caso.cuenta, motivoId: 'faltante' }), vista };
  // Contar una repisa entera toma un rato.
  pasar(MINUTO_MS);
  vender(caso.vende[1]);
  pasar(MINUTO_MS);
  expect(ana.t().registrarConteos([{ prod, c }], { accion: 'Arroz' })).toBe(1);
  pasar(MINUTO_MS);
  if (caso.otroCuenta !== undefined) luis.t().ajustarExistencia(id, caso.otroCuenta);
  await ana.entregar();
  if (caso.apagada) await apagar(ana);
  await luis.ponerEnLinea(true);
  await luis.entregar();
  if (caso.apagada) ana = await prender('ana', { vez: 2 });

  const hay = ({ t }: Equipo) => t().getProducto(id)?.stock;
  const seRevisa = async () => {
    await esperarA(() => ana.t().ventas.length > 0 && ana.repo.alCorriente(), 'las ventas de Luis');
    ana.medio.pasar(3000);
  };
  await seRevisa();
  // Una sola vez, aunque se le vaya la luz enseguida.
  await apagar(ana);
  ana = await prender('ana', { vez: 3 });
  await seRevisa();
  await esperarA(() => hay(luis) === hay(ana), 'que Luis vea lo mismo');
  expect(hay(ana)).toBe(caso.queda);
  expect(ana.t().mermas.map(({ perdida }) => perdida)).toEqual(caso.merma ? [caso.merma] : []);
  const correcciones = ana
    .t()
    .movimientos.filter(({ detalle }) => detalle?.startsWith('Otra caja ya lo había'));
  expect(correcciones).toHaveLength(caso.queda === 39 ? 0 : 1);
});

test('quien cuenta justo al volver el internet ve el estante sin lo vendido, aunque las ventas lleguen después', async () => {
  const { ana, luis, id, vender } = await abrirConArroz();
  const hay = () => ana.t().getProducto(id)?.stock;
  const clienteId = luis.t().altaCliente({ nombre: 'Rosa' })?.id;
  await luis.entregar();
  await esperarA(() => ana.t().clientes.length === 1 && ana.repo.alCorriente(), 'a Rosa');
  await ana.ponerEnLinea(false);
  vender(5, { clienteId });
  await luis.entregar();
  for (const { medio } of [ana, luis]) medio.pasar(MINUTO_MS);

  let mandarVentas = () => {};
  const ventas = new Promise<void>((seguir) => {
    mandarVentas = seguir;
  });
  nube.demorar((ruta) => (ruta.endsWith('/ventas') ? ventas : undefined));
  await ana.ponerEnLinea(true);
  await esperarA(() => hay() === 44, 'lo que quedó');
  expect(ana.t().ventas).toEqual([]);
  ana.t().ajustarExistencia(id, 44);
  mandarVentas();
  await esperarA(() => ana.t().ventas.length > 0 && ana.repo.alCorriente(), 'las ventas de Luis');
  ana.medio.pasar(3000);
  expect(hay()).toBe(44);

  // La venta se vuelve a escribir al pagarla, y no por eso acaba de llegar.
  luis.t().abonar(clienteId!, 20);
  await luis.entregar();
  await esperarA(() => ana.t().ventas[0]?.cobrado === 20 && ana.repo.alCorriente(), 'lo que pagó Rosa');
  ana.medio.pasar(3000);
  expect(hay()).toBe(44);
});

test.each<{ que: string; vende: Caso['vende']; alGuardar: boolean; sobrante: string | null; queda: number }>([
  { que: 'llegó antes de guardar', vende: [5, 0], alGuardar: true, sobrante: '44', queda: 54 },
  { que: 'y se vendió después de pesar', vende: [5, 2], alGuardar: true, sobrante: '44', queda: 52 },
  { que: 'llegó después de guardar', vende: [5, 2], alGuardar: false, sobrante: '44', queda: 52 },
  { que: 'parecía cuadrar', vende: [5, 0], alGuardar: false, sobrante: '49', queda: 59 },
  { que: 'no quedaba nada', vende: [49, 0], alGuardar: false, sobrante: null, queda: 10 },
])(
  'lo que se pesa al llegar un pedido también se corrige con lo vendido en otra caja: $que',
  async (caso) => {
    const { ana, luis, id, vender } = await abrirConArroz();
    const prod = () => ana.t().getProducto(id)!;
    const pasar = () => {
      for (const { medio } of [ana, luis]) medio.pasar(MINUTO_MS);
    };
    const llega = async () => {
      await luis.ponerEnLinea(true);
      await luis.entregar();
      await esperarA(() => ana.t().ventas.length > 0 && ana.repo.alCorriente(), 'las ventas de Luis');
    };
    await luis.ponerEnLinea(false);
    vender(caso.vende[0]);
    pasar();
    const { sobrante } = caso;
    const sobro = { sobra: sobrante === null ? 'no' : 'si', sobrante } as const;
    const pago = { ...pagoVacio(), generado: { on: true, monto: null } };
    const llegaron = { ...reabastoVacio(), llego: '10', total: '50', pago };
    const escrito = { ...llegaron, ...decirLoQueSobro(llegaron, sobro, ana.t().verExistencia(prod())) };
    pasar();
    vender(caso.vende[1]);
    pasar();
    if (caso.alGuardar) await llega();
    const cajon = { cajaAbierta: true, enCaja: 500, ahora: ana.medio.ahora() };
    const leido = leerReabasto(escrito, { ...ana.t(), ...cajon, prod: prod() });
    if (caso.alGuardar) expect(leido).toMatchObject({ quedaran: caso.queda, merma: 0 });
    ana.t().recibirPedido(pedidoDeReabasto(prod(), escrito, leido));
    await ana.entregar();
    if (!caso.alGuardar) await llega();
    ana.medio.pasar(3000);
    expect(prod().stock).toBe(caso.queda);
    expect(ana.t().mermas).toEqual([]);
  },
);

test('el aviso de lo que se corrigió dice todo lo vendido, aunque llegue en partes', async () => {
  const { ana, luis, id, vender } = await abrirConArroz();
  const rosa = await prender('rosa');
  await luis.ponerEnLinea(false);
  await rosa.ponerEnLinea(false);
  vender(18);
  rosa.t().agregar(rosa.t().getProducto(id)!, 4);
  rosa.t().cobrar({ pagos: [{ metodo: 'efectivo', monto: rosa.t().totales.subtotal }] });
  ana.medio.pasar(MINUTO_MS);
  ana.t().ajustarExistencia(id, 27);
  await ana.entregar();
  for (const [i, caja] of [luis, rosa].entries()) {
    await caja.ponerEnLinea(true);
    await caja.entregar();
    await esperarA(() => ana.t().ventas.length > i && ana.repo.alCorriente(), `lo de ${caja.nombre}`);
    ana.medio.pasar(3000);
  }
  const avisos = () => ana.t().toasts.map(({ texto }) => texto);
  await expect.poll(avisos).toContainEqual(expect.stringContaining('ya había vendido 22 de Arroz'));
  expect(ana.t().getProducto(id)?.stock).toBe(27);
});
